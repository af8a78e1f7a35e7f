/*
 * Fills a store offer's cell by handing the offer to whichever parts the cell has, then adding
 * icon, promotion, discount and description itself. StoreOfferDisplay::Initialize is the entry
 * point and may run again on the same object: OnUpdate calls it once the remembered promotion
 * stops being valid, so that the parts are written anew. EditorDefinedOfferHandler instead starts
 * from ids set in a scene, finds that entry in the backend's tabs and passes its perk offer to the
 * IOfferInitializer on its own object. If the perk is to be returned, it also waits for the
 * bundle's next balance change to undo it.
 */
#include "game/store/offers/store_offer_display.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/app_core/widgets/touch_buttons.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/maker_sdk/nexaro.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/offers/promotion_presenter.h"
#include "game/store/offers/purchase_entry_confirmation_display.h"
#include "game/store/offers/store_offer_info_display.h"
#include "game/store/purchases/purchase_store_entry.h"
#include "game/store/store_support.h"

namespace game {

// False for an offer without consumable data, so callers need not test ConsumableOffer first.
bool IsBuilderOffer(const StoreOffer& offer) {
  return offer.ConsumableOffer && offer.ConsumableOffer->ConsumableType == ConsumableType::BuilderConsumable;
}

void StoreOfferDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _highlight, _storeOfferDescription, _storeOfferIcon, _discountStiker, _discountPercentage,
                  _loadingTextLabel);
  // The keys given here differ from the member names, so renaming a member must leave its key as
  // it is.
  fields.Optional("_entryLabel", Label);
  fields.Optional("_entrySpecialOfferDisplay", SpecialOfferDisplay);
  fields.Optional("_offerAmount", OfferAmount);
  fields.Optional("_offerPrice", OfferPrice);
  fields.Optional("_storeOfferInfoDisplay", OfferInfoDisplay);
  fields.Optional("_purchaseConfirmation", PurchaseConfirmation);
  fields.Optional("_purchaseEntryHandler", PurchaseEntryHandler);
}

// A null offer still reaches Label and SpecialOfferDisplay, then the method stops, since
// everything after that reads the offer. SetOfferDescription has to follow
// OfferAmount->Initialize, because for an offer that is no consumable it puts the amount part's
// AmountText into the description.
void StoreOfferDisplay::Initialize(std::shared_ptr<StoreOffer> offer, GamePerks /*perk*/) {
  _storeOffer = offer;
  if (Label) Label->Initialize(offer, GamePerks::None);
  if (SpecialOfferDisplay) SpecialOfferDisplay->Initialize(offer, GamePerks::None);
  if (!offer) return;
  SetOfferImage();
  if (OfferPrice) OfferPrice->Initialize(offer, offer->PerksId);
  if (OfferAmount) OfferAmount->Initialize(offer, offer->PerksId);
  // An info display set in the template wins. Otherwise one on the same object is looked up and
  // kept for later calls.
  if (!OfferInfoDisplay) OfferInfoDisplay = GetComponent<StoreOfferInfoDisplay>();
  if (OfferInfoDisplay) OfferInfoDisplay->Initialize(offer);
  ShowPromotion();
  if (PurchaseConfirmation) PurchaseConfirmation->Initialize(offer);
  if (PurchaseEntryHandler) PurchaseEntryHandler->Initialize(offer);
  ShowDiscount();
  SetOfferDescription(false);
}

// The shared runner loads it, since a tray fills its offers while it is still hidden.
void StoreOfferDisplay::SetOfferImage() {
  if (_storeOfferIcon && _storeOffer && !_storeOffer->IconName.empty()) CoroutineUtils::Start(LoadOfferImage());
}

Routine StoreOfferDisplay::LoadOfferImage() {
  const std::string bundle =
      _storeOffer->IconBundle.empty() ? AssetLoaderAsyncOperation::NULL_AB_NAME : _storeOffer->IconBundle;
  ShowPart(_loadingTextLabel);
  // The icon stays hidden during the wait, so a reused cell does not show the previous offer's
  // picture beside the loading label.
  ShowPart(_storeOfferIcon, false);
  co_await AssetLoaderAsyncOperation::LoadAssetOntoImage(_storeOfferIcon, _storeOffer->IconName, bundle);
  ShowPart(_loadingTextLabel, false);
  ShowPart(_storeOfferIcon);
}

void StoreOfferDisplay::ShowPromotion() {
  const PromotionsHelper& promotions = Nexaro::Instance()->Promotions;
  const auto bundle = store::BundleOf(*_storeOffer);
  const auto package = store::PackageOf(*_storeOffer);
  // Cleared first, since an offer with neither bundle nor package would otherwise keep the
  // promotion of an earlier call. If both exist, the package's promotion replaces the bundle's.
  _promotion = nullptr;
  if (bundle) _promotion = promotions.GetBundlePromotion(bundle->Id());
  if (package) _promotion = promotions.GetPackagePromotion(package->packageId);
  // Dropping an invalid promotion here also stops OnUpdate from initializing the cell again on the
  // next frame.
  if (!GamePromotions::IsValid(_promotion)) _promotion = nullptr;

  const auto presenter = GetComponentInChildren<PromotionPresenter>(Search::IncludeInactive);
  // Null is passed on too, so the presenter hears that a bundle's promotion is gone.
  if (presenter && bundle) presenter->SetForPromotion(_promotion);
}

// A promotion that ends or is used up takes its price with it.
void StoreOfferDisplay::OnUpdate() {
  if (_promotion && !GamePromotions::IsValid(_promotion)) Initialize(_storeOffer);
}

void StoreOfferDisplay::ShowDiscount() {
  const auto package = store::PackageOf(*_storeOffer);
  if (!package || package->discountLabel.empty() || package->discountLabel == "0%") return;
  if (!_discountStiker || !_discountPercentage) return;
  _discountStiker->SetActive(false);
  // A label of "20%" is shown as "+20%".
  _discountPercentage->SetText("+" + package->discountLabel);
}

void StoreOfferDisplay::SetOfferDescription(bool overrideBuilderActive) {
  if (!_storeOfferDescription) return;
  const bool isBuilder = IsBuilderOffer(*_storeOffer);
  const auto button = GetComponent<SingleTouchButton>();
  // The override comes before the manager's answer, so a caller can show the purchased state
  // without the effect being reported as active. Without a SingleTouchButton on this object the
  // ordinary description is written instead.
  if (isBuilder && button && (overrideBuilderActive || ConsumableManager::Instance()->IsBuilderEffectActive())) {
    _storeOfferDescription->SetText(TryTranslate("General/Purchased").value_or("Purchased"));
    button->interactable = false;
    return;
  }

  // The order must match the placeholders in the translated text. A builder with an EffectAmount
  // of 0.25 gives 25 first and its duration second; another consumable gives its duration alone.
  std::vector<FormatArg> values;
  if (const auto& info = _storeOffer->ConsumableOffer) {
    if (isBuilder) values.push_back(info->EffectAmount * 100);
    values.push_back(store::MinutesText(info->Duration, true));
  } else if (OfferAmount) {
    values.push_back(OfferAmount->AmountText);
  }
  const std::string& key = _storeOffer->DescriptionKey;
  _storeOfferDescription->SetText(key.empty() ? "" : FormatList(Translate(key), values));
}

void StoreOfferDisplay::ToggleHighlight(bool shown) { ShowPart(_highlight, shown); }

void EditorDefinedOffer::Describe(Fields& fields) {
  FIELDS(fields, _setOnAwake, _tabType, _store, _perk, _entryId, _returnPerkAfterPurchase);
}

// The first tab of the store that has the focus id wins; null means that none has it.
std::shared_ptr<ExtendedTab> EditorDefinedOfferHandler::FindTab() const {
  for (const auto& tab : GameStore::GetStoreTabs(DefinedOffer._store)) {
    if (tab->HasFocusID(DefinedOffer._tabType)) return tab;
  }
  return nullptr;
}

// The id alone is not enough: the entry must also be listed in the tab this handler points to.
bool EditorDefinedOfferHandler::MatchesEntry(const ExtendedEntry& entry) const {
  const auto tab = FindTab();
  return tab && entry.Id == DefinedOffer._entryId &&
         !EntryExtensions::FilterById(tab->ExtendedEntries, entry.Id).empty();
}

void EditorDefinedOfferHandler::OnCreate() {
  // Without _setOnAwake no tab is looked up, and the null ends the method just as a missing tab
  // does.
  const auto tab = DefinedOffer._setOnAwake ? FindTab() : nullptr;
  if (!tab || tab->ExtendedEntries.empty()) return;
  const ExtendedEntries found = EntryExtensions::FilterById(tab->ExtendedEntries, DefinedOffer._entryId);
  if (found.empty() || !found.front()->Offer) return GameTrace::LogError("Entry not found", ToJson(DefinedOffer));

  _perkOffer = found.front()->Offer->GetPerkOffer(DefinedOffer._perk);
  if (const auto bundle = store::BundleOf(*_perkOffer); bundle && DefinedOffer._returnPerkAfterPurchase) {
    bundle->AppliedPerk =
        GameBundleExtensions::GetBundlePerkItem(*bundle, "", DefinedOffer._perk, PlayerDataUpdateReasons::Gift);
    // Subscribed only when there is a bundle, which is why ReturnPerk uses the bundle without a
    // null check.
    bundle->OnBalanceChanged.Add(this, &EditorDefinedOfferHandler::ReturnPerk);
  }
  if (const auto initializer = OfferInitializer()) initializer->Initialize(_perkOffer, DefinedOffer._perk);
}

// Runs for one balance change only, as it removes its own subscription at the end.
void EditorDefinedOfferHandler::ReturnPerk() {
  _perkOffer->RestorePerk();
  const auto bundle = store::BundleOf(*_perkOffer);
  bundle->AppliedPerk = nullptr;
  bundle->OnBalanceChanged.RemoveAll(this);
}

}  // namespace game
