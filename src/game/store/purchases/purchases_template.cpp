/*
 * Sorts a purchase by what it holds: a bundle goes to the Handle method for the type of its item,
 * a package to IAPManager, and the subclass carries it out.
 */
#include "game/store/purchases/purchases_template.h"

#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/store/purchases/iap_manager.h"

namespace game {

void PurchasesTemplate::HandleBundlePurchase(const GameBundle& bundle) {
  // A bundle with no item, or with several, is passed over.
  if (bundle.Items.size() == 1) HandleSingleEntryBundles(bundle, bundle.Items.front());
}

void PurchasesTemplate::HandlePackagePurchase(const Package& package) {
  const auto purchases = IAPManager::Instance();
  // Set before the purchase starts, as IAPManager takes the callback when the paid product
  // arrives. The lambda holds its own copy of the package, which the caller may have dropped by
  // then.
  purchases->OnProcessPurchaseSuccess = {this, [this, package] { HandleIAPOfferSuccess(package); }};
  purchases->UpdateCurrentIAPReason(Constants::REASON_NORMAL_IAP, "");
  purchases->PurchaseProductByID(package.packageId);
}

void PurchasesTemplate::HandleSingleEntryBundles(const GameBundle& /*bundle*/, const GameBundleItem& content) {
  switch (GameBundleItemExtensions::ToItemType(content)) {
    case ItemTypeEnum::StaffCard: return HandleStaffPurchase(*content.Item());
    case ItemTypeEnum::ConsumableItem:
    case ItemTypeEnum::DirectTrainingCardItem: return HandleConsumablePurchase(*content.Item());
    case ItemTypeEnum::CurrencyType:
      if (const auto currency = content.Currency()) HandleCurrencyPurchase(*currency);
      return;
    case ItemTypeEnum::DepartmentInstance: return HandleDepartmentPurchase(*content.Item());
    case ItemTypeEnum::Gacha: return HandleGachaPurchase(content.Gacha());
    case ItemTypeEnum::DepartmentUnlock: return HandleDepartmentUnlockPurchase(*content.Item());
    default: return;
  }
}

}  // namespace game
