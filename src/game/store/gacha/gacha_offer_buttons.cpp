/*
 * Covers two ways to buy a box outside the store's own page: the button that repeats the last
 * purchase after a reveal, and the recruitment box in the staff tray. Both hold on to the offer
 * given to Initialize and hand it to PurchaseStoreEntry once the player commits. The redo button
 * checks price, stock and time up front and hides itself on failure. The tray box stays visible
 * and compares balance with cost at the press, so UpdateCost has to fill the price display before
 * OnGachaPressed reads it.
 */
#include "game/store/gacha/gacha_offer_buttons.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/localization/localization.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/purchases/purchase_store_entry.h"
#include "game/store/store_support.h"

namespace game {

void RedoGachaButtonShortcut::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _bundlePrice);
  METHODS(fields, OnGachaBuyShortcut);
}

void RedoGachaButtonShortcut::Initialize(std::shared_ptr<StoreOffer> offer, Action onRedoBuy) {
  if (!offer) return;
  // The offer is stored before the checks because CanAfford and IsInTime read it from the member.
  _offer = offer;
  OnRedoBuy = onRedoBuy;
  // An offer without stock data counts as unlimited.
  const bool inStock = !offer->StockOffer || offer->StockOffer->StockLeft() > 0;
  if (!CanAfford() || !inStock || !IsInTime()) return SetActive(false);
  _bundlePrice->Initialize(offer, offer->PerksId);
}

// An offer without a bundle counts as unaffordable, which hides the button. A balance equal to the
// price is enough.
bool RedoGachaButtonShortcut::CanAfford() const {
  const auto bundle = store::BundleOf(*_offer);
  if (!bundle) return false;
  const store::Price price = store::PriceOf(*bundle, _offer->PerksId);
  return FetchBalanceOf(price.currency) >= price.amount;
}

bool RedoGachaButtonShortcut::IsInTime() const {
  const auto& window = _offer->LimitedTimeOffer;
  // Without a window, or with one not marked as limited, the offer stays in time. Otherwise it
  // ends at the day change computed from the end date, and that instant itself is already too
  // late.
  return !window || !window->IsLimitedTime || store::DayChangeOn(window->EndDate) > TimeManager::Now();
}

void RedoGachaButtonShortcut::OnGachaBuyShortcut() {
  if (!_offer || !Scenes().IsAvailableForTransition()) return;
  // The callback runs before the scene closes, so the reveal can still read its cards.
  OnRedoBuy();
  Scenes().CloseCurrentAdditiveScene();
  // Time is checked again because the reveal may have stayed open past the end of the offer since
  // Initialize.
  if (IsInTime()) return PurchaseStoreEntry::ExecutePurchase(_offer);
  TransactionsHelper::ShowErrorPopUp(Localization::Constants().IAPErrorProductUnavailable, false);
}

void StaffTrayGachaHandler::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _storeOfferDisplay, _offerPrice);
  METHODS(fields, OnGachaPressed, BuyGacha);
}

// A null offer is refused like one of the wrong kind. On refusal the member stays null, which
// UpdateCost checks for.
void StaffTrayGachaHandler::Initialize(std::shared_ptr<StoreOffer> storeOffer) {
  if (!storeOffer || storeOffer->OfferType != StoreOfferType::Recruitment) {
    GameLog::LogError("Staff Tray only accepts recruitment");
    return Destroy(object);
  }
  _storeOfferDisplay->Initialize(storeOffer, GamePerks::None);
  _storeOffer = std::move(storeOffer);
}

void StaffTrayGachaHandler::UpdateIcon() { _storeOfferDisplay->SetOfferImage(); }

void StaffTrayGachaHandler::UpdateCost() {
  if (_storeOffer) _offerPrice->Initialize(_storeOffer, _storeOffer->PerksId);
}

void StaffTrayGachaHandler::OnGachaPressed() {
  // With a cost of 100, a balance of 100 leads to the question and 99 to the offer of more
  // currency.
  if (FetchBalanceOf(_offerPrice->Currency) < _offerPrice->Cost) {
    OfferMoreCurrency();
  } else {
    AskToBuy();
  }
}

void StaffTrayGachaHandler::BuyGacha() { PurchaseStoreEntry::ExecutePurchase(_storeOffer); }

void StaffTrayGachaHandler::AskToBuy() {
  const LocalizationConstants& keys = Localization::Constants();
  const auto question = std::make_shared<SmallPopUpModel>();
  question->titleTextKey = "General/Message_Confirm";  // The constant's own key may say "OK", which is no title.
  question->descriptionTextKey = keys.ConfirmBuyRecruitment;
  question->buttonAcceptTextKey = keys.BuyKey;
  question->buttonDeniedTextKey = keys.CancelKey;
  question->showWarningIcons = false;
  // The accept action starts with closing the popup itself, so the popup must not close a second
  // time on its own.
  question->closeOnAccept = false;
  // Both buttons first get the same closing action. The purchase is then added to accept alone, so
  // this assignment has to come before Add or it would overwrite the purchase.
  question->onAcceptAction = question->onDeclineAction = PopUpManager::CloseCurrentAction();
  question->onAcceptAction.Add(this, &StaffTrayGachaHandler::BuyGacha);
  PopUps().ShowPopUp(question);
}

// Soft currency goes straight to the top-up with the cost and the current balance. Hard currency
// gets a notice whose accept button leads to more currency. Other currencies are logged and
// nothing opens.
void StaffTrayGachaHandler::OfferMoreCurrency() {
  const CurrencyTypes currency = _offerPrice->Currency;
  if (currency == CurrencyTypes::SoftCurrency) {
    StaffTrayManager::Instance()->hideTray();
    TopUpManager::Instance()->ShowTopUp(_offerPrice->Cost, FetchBalanceOf(currency), nullptr, false);
    return;
  }
  if (currency != CurrencyTypes::HardCurrency) {
    return GameLog::LogError("The currency: " + EnumName(currency) + " has no messaged configured ");
  }
  const LocalizationConstants& keys = Localization::Constants();
  const auto notice = std::make_shared<SmallPopUpModel>();
  notice->titleTextKey = keys.NotEnoughHCTitleKey;
  notice->descriptionTextKey = keys.TransactionNotDoneDescKey;
  notice->buttonAcceptTextKey = keys.NotEnoughCurrencyKey;
  notice->onAcceptAction = {this, [this] {
                              PurchaseStoreEntry::GetMoreCurrency(_storeOffer);
                              StaffTrayManager::Instance()->hideTray();
                            }};
  PopUps().ShowPopUp(notice);
}

}  // namespace game
