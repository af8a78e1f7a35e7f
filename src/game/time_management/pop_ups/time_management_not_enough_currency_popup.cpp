/*
 * Offers packages of hard currency and starts the purchase of the one that is picked. `Init`
 * stores the package ids and listens for the store becoming ready. `UpdateData` then matches the
 * slots to the ids and switches between the offers and the state without them. A press travels
 * from the slot's `onBuy` to `OnBuy`, which passes the slot's product id to the store. The balance
 * label has its own subscription, held while the panel is enabled.
 */
#include "game/time_management/pop_ups/time_management_not_enough_currency_popup.h"

#include "engine/base/text.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/maker_sdk/data/packages.h"
#include "game/store/purchases/iap_manager.h"
#include "game/time_management/pop_ups/hard_currency.h"

namespace game {

void TimeManagementNotEnoughCurrencySlot::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _itemNameText, _priceText, _amountText, _icon);
  METHODS(fields, OnBuyButton);
}

void TimeManagementNotEnoughCurrencySlot::Setup(const ExtendedEntry& entry, const Package& package,
                                                std::string productId, std::string price) {
  iapId = std::move(productId);
  _itemNameText->SetTerm(entry.Label);
  _priceText->SetText(std::move(price));
  // Shows the amount of the first entity only. The package must have one, which `TryUpdateSlot`
  // checks before it calls here.
  _amountText->SetText("x" + Constants::GetCultureLocalizedAmount(package.Entities.front().amount));
  if (const auto& offer = entry.Offer) LoadPicture(_icon, offer->IconName, offer->IconBundle);
}

void TimeManagementNotEnoughCurrencyPopup::Describe(Fields& fields) {
  ScalingPanel::Describe(fields);
  FIELDS(fields, _slotPrefab, _slotsContainer, hardCurrencyText, hardCurrencyContainer, _stateInitialized,
         _stateNotInitialized);
  METHODS(fields, OnClose);
}

void TimeManagementNotEnoughCurrencyPopup::Init(const std::vector<std::string>& packagesId) {
  _packagesId = packagesId;
  // `AddUnique` keeps a repeated `Init` from subscribing a second time.
  if (const auto purchases = IAPManager::Instance())
    purchases->OnIsInitializedStateChange.AddUnique(this, &TimeManagementNotEnoughCurrencyPopup::UpdateData);
  // Called directly too, as the store may be ready already, with no further change to wait for.
  UpdateData();
}

void TimeManagementNotEnoughCurrencyPopup::Show(Action onThisClose, bool hideCurrencyContainer) {
  StartShowing();
  customOnClosed = onThisClose;
  hardCurrencyContainer->SetActive(!hideCurrencyContainer);
}

void TimeManagementNotEnoughCurrencyPopup::OnClose() {
  // A press during an animation is dropped, since it would restart the hide curve.
  if (!IsAnimating()) Close();
}

void TimeManagementNotEnoughCurrencyPopup::OnEnable() {
  // Read afresh, because changes made while the panel was disabled were not heard.
  UpdateCurrencyAmount(nursery::HardCurrencyBalance());
  if (const auto currency = nursery::HardCurrency())
    currency->OnBalanceChanged.Add(this, [this] { UpdateCurrencyAmount(nursery::HardCurrencyBalanceAfterUpdate()); });
}

void TimeManagementNotEnoughCurrencyPopup::OnDisable() {
  // The counterpart of `OnEnable`. Without it, each new showing would add another listener.
  if (const auto currency = nursery::HardCurrency()) currency->OnBalanceChanged.RemoveAll(this);
}

void TimeManagementNotEnoughCurrencyPopup::UpdateCurrencyAmount(int balance) {
  hardCurrencyText->SetText(Constants::GetCultureLocalizedAmount(balance));
}

void TimeManagementNotEnoughCurrencyPopup::UpdateData() {
  UpdateCurrencyAmount(nursery::HardCurrencyBalance());
  const bool hasOffers = TryUpdatePackagesInfo();
  // Just one of the two states is active at a time, depending on whether a slot could be built.
  _stateInitialized->SetActive(hasOffers);
  _stateNotInitialized->SetActive(!hasOffers);
}

bool TimeManagementNotEnoughCurrencyPopup::TryUpdatePackagesInfo() {
  if (_packagesId.empty()) {
    GameLog::LogError("Packages id list is null or empty.");
    return false;
  }
  // Has to come before the loop, because `TryUpdateSlot` uses the manager without a test of its
  // own.
  if (!IAPManager::Instance() || !IAPManager::Instance()->IsInitialized()) {
    GameLog::LogError("IAP manager is not initialized.");
    return false;
  }
  // Counts the slots filled so far and so is also the index of the next one. An id that fails does
  // not advance it: if the second of three ids is bad, the first and third fill slots 0 and 1 with
  // no gap.
  size_t built = 0;
  for (size_t index = 0; index < _packagesId.size(); ++index) {
    const std::string& id = _packagesId[index];
    // Text that is not a number is treated like an unknown id: it is logged and skipped, and the
    // remaining ids are still tried.
    const std::optional<int> number = ParseInt(id);
    const auto entry = number ? GameStore::GetEntryByPackageId(*number) : nullptr;
    if (!entry) {
      GameLog::LogErrorFormat("Invalid package entry id '{0}' at index {1}.", id, index);
    } else if (const auto package = EntryExtensions::GetPackageFromEntry(*entry); !package) {
      GameLog::LogErrorFormat("Invalid package id '{0}' at index {1}.", id, index);
    } else if (TryUpdateSlot(built, *entry, *package)) {
      ++built;
    }
  }
  // Drops what is left over from a longer list. With three slots from before and one filled now,
  // the last two are destroyed.
  for (; _slots.size() > built; _slots.pop_back()) Destroy(_slots.back()->object);
  return built > 0;
}

// `index` is either a slot to reuse or one past the last, in which case a slot is created. The
// checks come first, so a package that fails neither adds a slot nor changes one.
bool TimeManagementNotEnoughCurrencyPopup::TryUpdateSlot(size_t index, const ExtendedEntry& entry,
                                                         const Package& package) {
  if (package.Entities.empty()) {
    GameLog::LogErrorFormat("Missing items in package with id {0}.", package.id);
    return false;
  }
  const auto product = IAPManager::Instance()->GetProductInformationByID(package.packageId);
  if (!product) {
    GameLog::LogErrorFormat("Invalid IAP package id '{0}'.", package.packageId);
    return false;
  }
  if (index == _slots.size())
    _slots.push_back(Instantiate<TimeManagementNotEnoughCurrencySlot>(_slotPrefab, _slotsContainer));
  _slots[index]->Setup(entry, package, product->id, product->localizedPriceString);
  // A reused slot already has this handler. Adding it twice would make one press start two
  // purchases.
  _slots[index]->onBuy.AddUnique(this, &TimeManagementNotEnoughCurrencyPopup::OnBuy);
  return true;
}

void TimeManagementNotEnoughCurrencyPopup::OnBuy(TimeManagementNotEnoughCurrencySlot& slot) {
  // Presses are ignored while the panel unfolds or folds away.
  if (IsAnimating()) return;
  IAPManager::Instance()->UpdateCurrentIAPReason(Constants::REASON_NORMAL_IAP, "");
  // Relies on the manager that `TryUpdatePackagesInfo` found before it built the slot.
  IAPManager::Instance()->PurchaseProductByID(slot.iapId);
}

}  // namespace game
