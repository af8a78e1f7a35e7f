/*
 * Lets a few offers be bought from a pop-up. A controller's Init hands its model's entries to
 * cells through Fill, and a cell's init reads the bundle and price, then draws them. A click
 * compares that price with the current balance: too little closes the pop-up and opens the store,
 * with the same model to be shown again afterwards, while enough leads to processOfferPurchase,
 * where the concrete cell buys and reports in its own way. _entry and _bundle carry the offer from
 * setup to purchase, so configureOfferData has to run before the rest.
 */
#include "game/store/pop_ups/offer_pop_ups.h"

#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/profile_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/store_pictures.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/purchases/reason_details_handler.h"
#include "game/store/scene/store_scene_model.h"
#include "game/store/store_support.h"

namespace game {

namespace {

// Fills as many cells as there are entries, and hides the others.
void Fill(const std::vector<Ref<StoreOfferPopUpItem>>& cells, const ExtendedEntries& entries,
          Ref<PopUpController> owner) {
  for (size_t i = 0; i < cells.size(); ++i) {
    // Activation comes first because an inactive cell does not take its bundle. With 3 cells and 2
    // entries, cells 0 and 1 are filled and cell 2 is hidden; entries beyond the last cell are not
    // shown.
    cells[i]->SetActive(i < entries.size());
    if (i < entries.size()) cells[i]->init(entries[i], owner);
  }
}

void LogMissingResourceOffer(const ExtendedEntry& entry) {
  GameLog::LogErrorFormat("Couldn't find resource offer with id {0}", entry.Id);
}

}  // namespace

void StoreOfferPopUpItem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _offerContainer, _offerNameText, _offerPriceText, _quantityValue, _offerImage, _offerCurrencyImage,
         _isHighlighted);
  OPTIONAL_FIELDS(fields, _offerHighlightObj, _descriptionText);
  METHODS(fields, onOfferClick);
}

// The order matters: configureOfferData may already report to the pop-up, and showOffer writes the
// title, amount and cost that it stored. It can run again on the same cell, as OnUpdate does when
// a promotion ends.
void StoreOfferPopUpItem::init(std::shared_ptr<ExtendedEntry> entry, Ref<PopUpController> popUpController) {
  _entry = std::move(entry);
  _popUpController = popUpController;
  configureOfferData();
  showOffer();
}

bool StoreOfferPopUpItem::TakeBundle() {
  // An entry without an offer resets _bundle to null, which is what onOfferClick tests.
  _bundle = _entry->Offer ? store::BundleOf(*_entry->Offer) : nullptr;
  if (!_bundle || _bundle->Items.empty()) return false;
  object->name = "Offer_" + _bundle->Name();
  _bundle->BundlePrice(_cost, _costType);
  // Remembers that the price just read came with an override, so that OnUpdate knows to watch for
  // its end.
  _isPromoted = GamePromotions::GetBundlePriceOverride(_bundle->Id()).has_value();
  _titleKey = _entry->Label;
  // Only the first item of the bundle supplies the displayed amount.
  _amount = _bundle->Items.front().Amount;
  LoadPicture(_offerImage, _entry->Offer->IconName, _entry->Offer->IconBundle);
  return true;
}

// A promotion that ends or is used up takes its price with it.
void StoreOfferPopUpItem::OnUpdate() {
  // Going through init again reads the price anew and refreshes _isPromoted in TakeBundle, so the
  // reload is not repeated every frame.
  if (_isPromoted && !GamePromotions::GetBundlePriceOverride(_bundle->Id())) init(_entry, _popUpController);
}

void StoreOfferPopUpItem::showOffer() {
  store::WriteTerm(_offerNameText, _titleKey);
  _quantityValue->SetText(Constants::GetCultureLocalizedAmount(_amount));
  _offerPriceText->SetText(Constants::GetCultureLocalizedAmount(_cost));
  _offerCurrencyImage->SetPicture(CurrencySpriteConfig::Get().GetSprite(_costType));
  ShowPart(_offerHighlightObj, _isHighlighted);
}

void StoreOfferPopUpItem::checkOfferState() {
  // A balance equal to the cost is enough: with a cost of 50, a balance of 50 is Buyable and 49 is
  // NotCashEnough.
  _offerState = _cost > FetchBalanceOf(_costType) ? StoreOfferState::NotCashEnough : StoreOfferState::Buyable;
}

void StoreOfferPopUpItem::onOfferClick() {
  // There is no bundle if setup stopped before finding one, and such a cell ignores clicks.
  if (!_bundle) return;
  PlaySound(AudioEventsType::ButtonAccept_D);
  // The state is worked out at the click rather than at setup, because the balance may have
  // changed while the pop-up was open.
  checkOfferState();
  if (_offerState == StoreOfferState::NotCashEnough) return _popUpController->onNotEnoughCurrencyForOffer(_costType);
  processOfferPurchase();
}

// The base only plays the sound. Overrides call it first and then make the purchase themselves.
void StoreOfferPopUpItem::processOfferPurchase() { PlaySound(AudioEventsType::ButtonOnPurchase); }

void StoreOfferPopUpItemConsumable::Describe(Fields& fields) {
  StoreOfferPopUpItem::Describe(fields);
  OPTIONAL_FIELDS(fields, _offerDurationContainer, _offerEffectAmountContainer, _offerDurationText,
                  _offerEffectAmountText, _offerDurationImage, _offerEffectAmountImage);
}

void StoreOfferPopUpItemConsumable::configureOfferData() {
  const auto offer = _entry->Offer;
  if (!isActiveOnScene() || !offer) return;
  const bool hasPrerequisites = EntryExtensions::GetSalePrerequisites(*_entry).has_value();
  // TakeBundle has to be the first operand, since the requirements check dereferences the _bundle
  // it sets. Entries without sale prerequisites skip that check.
  if (!TakeBundle() || (hasPrerequisites && !OfferRequirementsChecker(offer).MeetsRequirements(*_bundle))) {
    return _offerContainer->SetActive(false);
  }
  _item = _bundle->Items.front().Item();
  // Added as unique because init can run again on this cell, which would otherwise subscribe it a
  // second time.
  if (_item) _item->OnBalanceChanged.AddUnique(this, &StoreOfferPopUpItemConsumable::RefreshOwnedAmount);

  // An offer without consumable data gets a default ConsumableInfo, so the lines below need no
  // separate case for it.
  const ConsumableInfo info = offer->ConsumableOffer ? *offer->ConsumableOffer : ConsumableInfo();
  ShowPart(_offerDurationContainer, info.Duration > 0);
  WriteLabel(_offerDurationText, store::MinutesText(info.Duration));
  ShowPart(_offerEffectAmountContainer, info.EffectAmount > 0);
  WriteLabel(_offerEffectAmountText, ShortestText(info.EffectAmount));
  for (const Ref<Image>& icon : {_offerDurationImage, _offerEffectAmountImage}) {
    if (icon) icon->SetPicture(ConsumableTypeIcons::Effects().GetSprite(info.ConsumableType));
  }
  _consumableType = info.ConsumableType;
  // Shows the owned amount at once instead of waiting for the first balance change; it reads the
  // _consumableType set just above.
  RefreshOwnedAmount();
}

void StoreOfferPopUpItemConsumable::RefreshOwnedAmount() {
  // The owned amount is displayed only by a StoreOfferPopUpController; in another kind of pop-up
  // the cast gives null and nothing is written.
  const auto popUp = _popUpController.As<StoreOfferPopUpController>();
  if (popUp) popUp->setOfferCurrentAmountOwned(ConsumableManager::Instance()->GetEnergyItemAmount(_consumableType));
}

void StoreOfferPopUpItemConsumable::OnDisable() {
  if (_item) _item->OnBalanceChanged.RemoveAll(this);
}

void StoreOfferPopUpItemConsumable::processOfferPurchase() {
  StoreOfferPopUpItem::processOfferPurchase();
  // Captures the offer and amount by value and not the cell, so the callback does not depend on
  // the cell still existing when it runs.
  const auto onBought = [offer = _entry->Offer, amount = _amount] {
    if (const auto& info = offer->ConsumableOffer) {
      ConsumableManager::Instance()->OnConsumableReceived(info->ConsumableType, amount, info->EffectAmount,
                                                          info->Duration, true);
    }
    const auto prize = StoreOfferExtensions::ToStoreRewardModel(*offer);
    prize->hasPerkBonus = false;
    prize->perkBonusItemAmount = amount;
    PopUps().ShowPopUp(prize);
  };
  _bundle->Buy(PlayerDataUpdateReasons::ItemBought, Constants::ZELT_STAFFSCREEN, ReasonDetailsHandler::Fetch(*_bundle),
               {}, nullptr, {kNoOwner, onBought});
  SaveProfile();
}

void ResourceOfferPopUpItem::configureOfferData() {
  if (!isActiveOnScene()) return;
  // A missing bundle is logged, whereas an inactive cell above is passed over silently.
  if (!TakeBundle()) return LogMissingResourceOffer(*_entry);
  store::WriteTerm(_descriptionText, _entry->Offer->DescriptionKey);
}

void ResourceOfferPopUpItem::showOffer() {
  StoreOfferPopUpItem::showOffer();
  // The base has just rewritten the plain amount, so 250 becomes "x250" and a repeated call does
  // not pile up prefixes.
  _quantityValue->SetText("x" + _quantityValue->GetText());
}

void ResourceOfferPopUpItem::processOfferPurchase() {
  StoreOfferPopUpItem::processOfferPurchase();
  const auto onBought = [offer = _entry->Offer] {
    PopUps().ShowPopUp(StoreOfferExtensions::ToStoreRewardModel(*offer));
  };
  _bundle->Buy(PlayerDataUpdateReasons::ItemBought, Constants::ZELT_STORE, ReasonDetailsHandler::Fetch(*_bundle), {},
               nullptr, {kNoOwner, onBought});
}

void ResourceGachaOfferPopUpItem::configureOfferData() {
  if (!ExtendedEntryExtensions::ContainsGacha(*_entry)) return LogMissingResourceOffer(*_entry);
  ResourceOfferPopUpItem::configureOfferData();
  // Set after the parent call, because TakeBundle has filled _amount from the bundle's first item.
  _amount = 1;
}

// NOLINTBEGIN(bugprone-parent-virtual-call): a box shows no quantity, and is opened rather than just bought.
void ResourceGachaOfferPopUpItem::showOffer() {
  StoreOfferPopUpItem::showOffer();
  _quantityValue->SetActive(false);
}

void ResourceGachaOfferPopUpItem::processOfferPurchase() {
  StoreOfferPopUpItem::processOfferPurchase();
  // Holds its own reference to the pop-up and tests it before closing, as the pop-up may be gone
  // by the time the box is opened.
  const auto onOpened = [popUp = _popUpController](const PlayerDataUpdatedData& update, const GameGachaContent&) {
    Scenes().AddSceneAsync(Parser::ToGachaModel(update));
    if (popUp) popUp->CloseSelf();
  };
  _bundle->BuyAndOpenGacha(PlayerDataUpdateReasons::ItemBought, Constants::ZELT_STORE,
                           ReasonDetailsHandler::Fetch(*_bundle), {}, nullptr, {}, {kNoOwner, onOpened});
}
// NOLINTEND(bugprone-parent-virtual-call)

void OfferPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  // Kept so that the same pop-up can be shown again after a trip to the store.
  _model = model;
  if (!model->titleTextKey.empty()) store::WriteTerm(_titleText, model->titleTextKey);
  // A model without a handler leaves the one already set in the controller.
  if (model->onDeclineAction) _onDeclineAction = model->onDeclineAction;
  if (model->onForceCloseAction) _onForceCloseAction = model->onForceCloseAction;
}

void OfferPopUpController::onNotEnoughCurrencyForOffer(CurrencyTypes currency) {
  CloseSelf();
  // Only the consumable pop-up's model carries a hospital controller; for the resources pop-up the
  // cast gives null and nullptr is passed on.
  const auto consumables = std::dynamic_pointer_cast<StoreOfferPopUpModel>(_model);
  // The callback copies the model pointer, because this controller has already been asked to close
  // and must not be needed for reopening.
  OpenStoreFor(currency, consumables ? consumables->HospitalController : nullptr,
               {kNoOwner, [model = _model] { PopUps().ShowPopUp(model); }});
}

void StoreOfferPopUpController::Describe(Fields& fields) {
  OfferPopUpController::Describe(fields);
  FIELDS(fields, offerItems, offerCurrentAmountOwned);
}

void StoreOfferPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  OfferPopUpController::Init(model);
  // The reference cast throws std::bad_cast if the model is of another type.
  Fill(offerItems, dynamic_cast<StoreOfferPopUpModel&>(*model).storeEntries, this);
}

void StoreOfferPopUpController::setOfferCurrentAmountOwned(int amount) {
  offerCurrentAmountOwned->SetText(std::to_string(amount));
}

void ResourcesOfferPopUpController::Describe(Fields& fields) {
  OfferPopUpController::Describe(fields);
  FIELDS(fields, _resourceOfferItems, _resourceGachaOfferItems);
}

void ResourcesOfferPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  OfferPopUpController::Init(model);
  // Boxes and plain resources use different cells. Entries keep their relative order within each
  // group: box A, plain B, box C gives A, C and B.
  ExtendedEntries boxes, plain;
  for (const auto& entry : dynamic_cast<ResourcesOfferPopUpModel&>(*model).storeEntries) {
    (ExtendedEntryExtensions::ContainsGacha(*entry) ? boxes : plain).push_back(entry);
  }
  Fill(_resourceGachaOfferItems, boxes, this);
  Fill(_resourceOfferItems, plain, this);
}

}  // namespace game
