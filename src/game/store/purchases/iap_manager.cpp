/*
 * Takes a real-money purchase from the request to the credited and confirmed package. The platform
 * store answers through the callbacks bound in OnAwake; a paid product goes through
 * ProcessPurchase to GivePurchasedItems, which asks the backend for the credits and parks a
 * Delivery until Settle has matched the answers. Finish then gives the rewards, confirms the
 * purchase at the store, and records and saves it. While _requestedProductId is set, an overlay
 * covers the screen for that product, and UncoverScreen takes it down. Purchases that arrive
 * before the game is ready are queued until onGameInitializationReady.
 */
#include "game/store/purchases/iap_manager.h"

#include "engine/base/device.h"
#include "engine/base/text.h"
#include "game/app_core/popups/popup_utilities.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/consistency/profile_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/localization/localization.h"
#include "game/maker_sdk/nexaro.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/analytics/game_analytics.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/economy/top_up_manager.h"

namespace game {

namespace {

using providers::PlatformStore;
using providers::PurchaseFailureReason;

void ReportError(const std::string& message) {
  GameLog::IAPLog(message);
  GameAnalytics::NewErrorEvent(GAErrorSeverity::Error, message);
}

// Empty for a reason without a text of its own.
std::string ErrorKeyOf(PurchaseFailureReason reason) {
  const LocalizationConstants& keys = Localization::Constants();
  // UserCancelled has no case either; OnPurchaseFailed tells it apart from the other reasons that
  // end in the default.
  switch (reason) {
    case PurchaseFailureReason::PurchasingUnavailable: return keys.IAPErrorPurchasingUnavailable;
    case PurchaseFailureReason::ExistingPurchasePending: return keys.IAPErrorPurchasePending;
    case PurchaseFailureReason::ProductUnavailable: return keys.IAPErrorProductUnavailable;
    case PurchaseFailureReason::SignatureInvalid: return keys.IAPErrorSignatureInvalid;
    case PurchaseFailureReason::PaymentDeclined: return keys.IAPErrorPaymentDeclined;
    default: return "";
  }
}

// A receipt token is taken to mean that the player has paid: the popup then gets the restart text,
// and true where the other callers here pass false.
void ShowUnexplainedFailure(const IAPManager::Product& product) {
  const bool wasCharged = !product.receiptToken.empty();
  ReportError(Format("[IAPManager] Purchase failed. Product: '{0}'. {1}", product.storeSpecificId,
                     wasCharged ? "Receipt is valid, so player must have been charged.Forcing the application to be "
                                  "restarted to restore purchase"
                                : "Receipt is invalid, so show a generic error message"));
  const LocalizationConstants& keys = Localization::Constants();
  TransactionsHelper::ShowErrorPopUp(wasCharged ? keys.IAPErrorOtherRestart : keys.IAPErrorOther, wasCharged);
}

// Entries that share a stock count the purchase once.
void CountLimitedStock(const IAPManager::Product& product) {
  ExtendedEntries entries = GameStore::GetOffersForSkuId(product.id);
  if (entries.empty()) entries = GameStore::GetOffersForSkuId(product.storeSpecificId);
  std::set<std::string> counted;
  for (const auto& entry : entries) {
    const auto stock = entry->Offer ? entry->Offer->StockOffer : nullptr;
    // The insert stands last in the test, so an id is recorded only for a limited stock. With
    // entries of stocks A, A and B, the second A fails to insert, and Purchase runs once for A and
    // once for B.
    if (!stock || !stock->IsLimitedStock || !counted.insert(stock->UniqueId).second) continue;
    stock->Purchase(entry->Offer.get());
    GameLog::IAPLog("[IAPManager] Offer " + stock->UniqueId + " done");
  }
}

bool IsNewRecruit(const PackageEntity& entity) {
  const auto item = PackageItemExtensions::ToMissionRewardType(entity) == MissionRewardType::Staff
                        ? GameData::Items()->Find(entity.id)
                        : nullptr;
  return item && !StaffHelper::IsStaffOwned(item->Name());
}

// The profile's side of a purchase that no screen waits for, as after a restart. There may be no hospital yet to hire
// for, so a recruit is taken on from the inventory.
void GiveUnattended(const Package& package) {
  std::vector<PackageEntity> others = package.Entities;
  // Recruits are sorted out before CheckForStaff. Once taken on they would count as owned, stay in
  // this list and be given a second time as mission rewards.
  std::erase_if(others, IsNewRecruit);
  ProfileData::CheckForStaff();
  MissionManager::Instance()->GiveIAPPackageRewards(others);
}

}  // namespace

void IAPManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _iapInitializationConfig);
  OPTIONAL_FIELDS(fields, _answerTimeLimit);
}

void IAPManager::OnAwake() {
  KeepAcrossLoads(object);
  // Bound before Initialize, so that an answer given during that call already finds its handler.
  PlatformStore& platform = Slot<PlatformStore>();
  platform.onInitialized.Add(this, &IAPManager::OnInitialized);
  platform.onInitializeFailed.Add(this, &IAPManager::OnInitializeFailed);
  platform.onPurchased.Add(this, &IAPManager::ProcessPurchase);
  platform.onPurchaseFailed.Add(this, &IAPManager::OnPurchaseFailed);
  std::vector<Product> products;
  for (const IAPConfig& config : _iapInitializationConfig)
    products.push_back({.id = config.Iapid, .type = config.ProductType});
  platform.Initialize(std::move(products));
}

void IAPManager::OnInitialized() {
  GameLog::IAPLog("[IAPManager] Initialization succesful.");
  // Set before the event, since a listener that looks up a product would be refused while this is
  // false.
  _isInitialized = true;
  OnIsInitializedStateChange();
}

void IAPManager::OnInitializeFailed(providers::InitializationFailureReason reason) {
  ReportError("[IAPManager] Initialization failed. InitializationFailureReason:" + EnumName(reason));
}

// Both texts stay until the next call. Credit and Finish read them when they run, so they must be
// set before the purchase starts, as HandlePackagePurchase does.
void IAPManager::UpdateCurrentIAPReason(const std::string& reason, const std::string& detail) {
  _currentIapReason = reason;
  _currentIapDetailedReason = detail;
}

// Gives a copy of the store's entry. An unknown id and a store that is not ready both give
// nullopt, but only the second is reported here, so the caller has to deal with the first.
std::optional<IAPManager::Product> IAPManager::GetProductInformationByID(const std::string& productId) const {
  if (!_isInitialized) {
    ReportError("[IAPManager] GetProductInformationByID FAIL. Not initialized.");
    return std::nullopt;
  }
  const std::vector<Product>& products = Slot<PlatformStore>().Products();
  const auto found = std::ranges::find(products, productId, &Product::id);
  return found == products.end() ? std::nullopt : std::optional(*found);
}

void IAPManager::PurchaseProductByID(const std::string& productId) {
  if (!_isInitialized) return ReportError("[IAPManager] BuyProductID FAIL. Not initialized.");
  const std::optional<Product> product = GetProductInformationByID(productId);
  if (!product) {
    TransactionsHelper::ShowErrorPopUp(Localization::Constants().IAPErrorOther, false);
    return ReportError("[IAPManager] BuyProductID: FAIL. Not purchasing product, since it was not found");
  }
  if (!product->availableToPurchase) {
    TransactionsHelper::ShowErrorPopUp(Localization::Constants().IAPErrorProductUnavailable, false);
    return ReportError(
        "[IAPManager] BuyProductID: FAIL. Not purchasing product, since it is not available for purchase");
  }
  GameLog::IAPLog(Format("[IAPManager] Purchasing product asychronously: '{0}'", productId));
  // Ends the wait for an earlier request, so that its overlay is hidden and its routine does not
  // run on beside the new one. The new id is set before the store is asked, because the handlers
  // of the answer compare against it.
  UncoverScreen();
  _requestedProductId = productId;
  _cover = StartRoutine(CoverScreen());
  Slot<PlatformStore>().InitiatePurchase(productId);
}

// The limit is for a store or a backend that does not answer, not for a player who takes time to.
Routine IAPManager::CoverScreen() {
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  // Only frames without the store's own purchase screen count. A frame adds at most one second, so
  // a stall cannot use up the limit: with a limit of 30, a first frame of 40 seconds still leaves
  // 29.
  for (float waited = 0; waited < _answerTimeLimit; co_await NextFrame()) {
    if (!Slot<PlatformStore>().IsPurchaseVisible()) waited += std::min(Time().unscaledDelta, 1.0f);
  }
  // The purchase still counts, but its screen may be gone by then.
  OnProcessPurchaseSuccess = {};
  // Finish falls back to GiveUnattended for a delivery without a callback, so a late answer still
  // brings the rewards.
  for (Delivery& delivery : _deliveries) delivery.onSuccess = {};
  UncoverScreen();
  PopupUtilities::ShowErrorPopup("Store/Purchase_Late_Title", "Store/Purchase_Late",
                                 Localization::Constants().ConfirmKey);
}

void IAPManager::UncoverScreen() {
  // Emptying the id is both test and reset: with no request open, the call returns without
  // touching the overlay, so several paths may call it, even twice in a row.
  if (std::exchange(_requestedProductId, {}).empty()) return;
  _cover.Stop();
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

void IAPManager::RestorePurchases() const {
  if (!_isInitialized) return GameLog::IAPLog("[IAPManager] RestorePurchases FAIL. Not initialized.");
  ReportError("[IAPManager] RestorePurchases FAIL. Not supported on this platform. Current = " +
              Slot<Device>().operatingSystem);
}

void IAPManager::ProcessPurchase(const Product& purchase) {
  GameLog::IAPLog(Format("[IAPManager] Process purchase Event Args. Product: '{0}', TransactionId: {1}",
                         purchase.storeSpecificId, purchase.transactionId));
  // Granting saves the profile, so it must wait until that has been loaded.
  if (IsGameReady()) {
    GivePurchasedItems(purchase);
    return;
  }
  GameLog::IAPLog(
      "[IAPManager] Processed purchased item when game is not ready to handle it. Purchase will be queued until game "
      "is initialized.");
  _queuedValidatedPurchases.push_back(purchase);
}

void IAPManager::onGameInitializationReady() {
  // Runs from the back, so that erasing an entry moves only those already handled: with three
  // queued, erasing index 2 leaves 0 and 1 in place. An entry whose package is unknown stays
  // queued.
  for (auto i = std::ssize(_queuedValidatedPurchases) - 1; i >= 0; --i) {
    if (GivePurchasedItems(_queuedValidatedPurchases[i]))
      _queuedValidatedPurchases.erase(_queuedValidatedPurchases.begin() + i);
  }
}

bool IAPManager::GivePurchasedItems(const Product& purchase) {
  const auto package = GameData::IAPs()->Find(purchase.id);
  if (!package) {
    ReportError(Format("[IAPManager] ProcessPurchase: FAIL. Unrecognized product: '{0}'", purchase.id));
    UncoverScreen();
    return false;
  }
  Delivery delivery{.purchase = purchase, .package = package};
  // The callback belongs to the product that the player is waiting for; another purchase leaves it
  // alone and finishes without one. Taking it out of the member ties it to this one delivery.
  if (purchase.id == _requestedProductId) delivery.onSuccess = std::exchange(OnProcessPurchaseSuccess, {});
  for (PackageEntity entity : package->Entities) {
    // The entity is a copy, so the package keeps its plain amount while the promoted one is
    // credited and remembered. If a promotion turns 100 into 150, Settle waits for a change of
    // 150.
    entity.amount = GamePromotions::GetPackageItemPromotionAmount(purchase.id, entity);
    if (Credit(entity, purchase)) delivery.unanswered.push_back(entity);
  }
  if (delivery.unanswered.empty()) {
    Finish(delivery);
  } else {
    // Deliveries share one subscription; with a second, a single answer could settle two credits.
    Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated.AddUnique(this, &IAPManager::OnPlayerDataUpdated);
    _deliveries.push_back(std::move(delivery));
  }
  return true;
}

bool IAPManager::Credit(const PackageEntity& entity, const Product& purchase) {
  const auto credit = [&]<class Update>(const auto& wrapper, Event<const Update&>& onSuccess) {
    if (!wrapper || entity.amount == 0) return false;
    // The answer may come after this method has returned, which is fine for onSuccess, as it
    // refers to a member event and not to a local. The event is emptied before it is called, so a
    // handler that a listener sets meanwhile is kept for the next credit.
    wrapper->Balance(entity.amount, PlayerDataUpdateReasons::IAP, Constants::ZELT_STORE, _currentIapReason,
                     purchase.transactionId,
                     {this, [&onSuccess](const Update& update) { std::exchange(onSuccess, {})(update); }});
    return true;
  };
  switch (entity.Type()) {
    case GameDataType::CURRENCY: return credit(GameData::Currencies()->Item(entity.id), OnCurrencyPurchaseSuccess);
    case GameDataType::ITEM: return credit(GameData::Items()->Item(entity.id), OnItemPurchaseSuccess);
    case GameDataType::GACHA: return credit(GameData::Gachas()->Item(entity.id), OnGachaPurchaseSuccess);
    default: return false;
  }
}

void IAPManager::OnPlayerDataUpdated(const std::string& reason, const PlayerDataUpdatedData& update) {
  if (reason != PlayerDataUpdateReasons::IAP) return;
  // The sum is what Settle compares with the amount asked for: a delta of 60 with an overflow of
  // 40 answers a credit of 100.
  for (const PlayerCurrency& line : update.currencies) Settle(true, line.id, line.delta + line.overflow);
  for (const PlayerItem& line : update.items) Settle(false, line.id, line.delta + line.overflow);
}

// An answer does not name its purchase. It goes to the latest that fits, since an older one may have been lost.
void IAPManager::Settle(bool isCurrency, int id, int change) {
  // Items and gachas are both sought among the item lines; the type test keeps a currency and an
  // item with the same id apart.
  const auto isAnswered = [&](const PackageEntity& entity) {
    return (entity.Type() == GameDataType::CURRENCY) == isCurrency && entity.id == id && entity.amount == change;
  };
  for (auto i = std::ssize(_deliveries) - 1; i >= 0; --i) {
    std::vector<PackageEntity>& unanswered = _deliveries[i].unanswered;
    const auto answered = std::ranges::find_if(unanswered, isAnswered);
    if (answered == unanswered.end()) continue;
    // One line settles one entity, so a package that holds the same item and amount twice needs
    // two answers.
    unanswered.erase(answered);
    if (!unanswered.empty()) return;
    // Moved out and erased before Finish, whose callbacks may start another purchase and so change
    // _deliveries.
    const Delivery delivery = std::move(_deliveries[i]);
    _deliveries.erase(_deliveries.begin() + i);
    return Finish(delivery);
  }
}

void IAPManager::Finish(const Delivery& delivery) {
  const Product& purchase = delivery.purchase;
  CountLimitedStock(purchase);
  // There is no callback if the player was not waiting for this product, or if CoverScreen has
  // given up on it.
  if (delivery.onSuccess) {
    delivery.onSuccess(delivery.package->packageId, delivery.package->Entities);
  } else {
    GiveUnattended(*delivery.package);
  }
  // Comes after the rewards: until this call the platform store keeps the purchase, so a run that
  // ends earlier leaves it pending.
  Slot<PlatformStore>().ConfirmPendingPurchase(purchase.transactionId);
  GameLog::IAPLog(Format("[IAPManager] ProcessPurchase: PASS. Product: '{0}'", purchase.id));

  AnalyticsManager::IAPPurchasedEvent(purchase.id, purchase.transactionId, purchase.receiptToken, _currentIapReason,
                                      Constants::ZELT_STORE, purchase.localizedPrice, purchase.isoCurrencyCode, {},
                                      _currentIapDetailedReason);
  GameAnalytics::NewBusinessEvent(purchase.isoCurrencyCode, Hundredths(purchase.localizedPrice),
                                  purchase.storeSpecificId, purchase.id, _currentIapReason);
  Profile().PurchasedIAP = true;
  SaveProfile();
  // An older purchase that finishes now must not lift the overlay of a different product.
  if (purchase.id == _requestedProductId) UncoverScreen();
}

void IAPManager::OnPurchaseFailed(const Product& product, PurchaseFailureReason reason) {
  ReportError(Format("[IAPManager] Purchase failed. Product: '{0}', PurchaseFailureReason: {1}",
                     product.storeSpecificId, EnumName(reason)));
  // Not every purchase sets its own.
  if (product.id == _requestedProductId) OnProcessPurchaseSuccess = {};
  UncoverScreen();
  if (const std::string key = ErrorKeyOf(reason); !key.empty()) {
    TransactionsHelper::ShowErrorPopUp(key, false);
  } else if (reason != PurchaseFailureReason::UserCancelled) {
    ShowUnexplainedFailure(product);
  }
  ReportError("[IAPManager] OnPurchaseFailed trying to track IAP Failed event. Product sku: " +
              product.storeSpecificId);
  InstallAttribution::SendEvent("af_purchaseFailed", {{"Id", product.storeSpecificId}});
}

// Works on the text, so no floating-point rounding comes in. The fraction is padded to two digits
// and then cut: "4.9" gives 490, "5" gives 500 and "4.999" gives 499. A text that ParseInt cannot
// read gives 0.
int IAPManager::Hundredths(std::string_view price) {
  const std::vector<std::string> parts = Split(price, '.');
  const std::string fraction = PadRight(parts.size() > 1 ? parts[1] : "", 2, '0').substr(0, 2);
  return ParseInt(parts[0] + fraction).value_or(0);
}

}  // namespace game
