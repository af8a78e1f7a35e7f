/*
 * Displays offers that can run out: a staff member until owned, and offers limited by time or
 * stock. A limited display wraps another display, which shows the item itself; it starts the
 * timer, then the stock, then the inner display, and only then works out whether the offer is sold
 * out. Subclasses choose where the timer's dates come from through StartTimer. After a purchase
 * the sold-out state is worked out again.
 */
#include "game/store/offers/limited_info_displays.h"

#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/offers/offer_parts.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/store_support.h"

namespace game {

namespace {

struct SpecialOfferEvents {
  Event<> timeEnds;
};

}  // namespace

void StoreOfferStaffInfoDisplay::Describe(Fields& fields) {
  StoreOfferSoldOutInfoDisplay::Describe(fields);
  FIELDS(fields, OnPurchaseSuccess);
  OPTIONAL_FIELDS(fields, _staffInfoCard);
}

void StoreOfferStaffInfoDisplay::OnInitialize() {
  const auto bundle = store::BundleOf(*_offer);
  const auto item = bundle && bundle->Items.size() == 1 ? bundle->Items.front().Item() : nullptr;
  if (!item) return;
  _staffData = Design().StaffConfigurationDataMap.Get(item->Name());
  if (_staffData && _staffInfoCard) {
    // The card gets a copy, so that the offer's own icon can replace the photo without changing
    // the row that _staffData points to. An empty icon name or bundle keeps the row's value.
    const auto shown = std::make_shared<StaffDataEntry>(*_staffData);
    if (!_offer->IconName.empty()) shown->photoassetname = _offer->IconName;
    if (!_offer->IconBundle.empty()) shown->photoassetabpackage = _offer->IconBundle;
    _staffInfoCard->SetStaffInfo(-1, shown, false);
  }
  CheckIfSoldOut();
}

void StoreOfferStaffInfoDisplay::OnValidEntryPurchase() {
  OnPurchaseSuccess();
  CheckIfSoldOut();
}

bool StoreOfferStaffInfoDisplay::CheckIfSoldOut() {
  // Without a staff row this passes false, so an offer whose item could not be matched is not
  // marked as sold out.
  return SetSoldOut(_staffData && StaffHelper::IsStaffOwned(_staffData->stafftypeid));
}

void StoreOfferLimitedInfoDisplay::Describe(Fields& fields) {
  StoreOfferSoldOutInfoDisplay::Describe(fields);
  FIELDS(fields, _limitedTimeDisplay, _stockDisplay);
  OPTIONAL_FIELDS(fields, _storeOfferInfoDisplay);
}

void StoreOfferLimitedInfoDisplay::OnInitialize() {
  // StartTimer comes first so that it runs even for an offer without LimitedTimeOffer. The stock
  // display is told whether the time is left unshown, which is also the case when a limit exists
  // but ShowLimitedTime is off.
  const bool showsTime = StartTimer() && _offer->LimitedTimeOffer && _offer->LimitedTimeOffer->ShowLimitedTime;
  _hasStockLimit = _stockDisplay->Initialize(*_offer, !showsTime);
  for (const auto& display : GetComponentsInChildren<StoreOfferInfoDisplay>(Search::IncludeInactive)) {
    // The search can return this display as well, so it is skipped; a display named by the scene
    // is kept.
    if (!_storeOfferInfoDisplay && display != this) _storeOfferInfoDisplay = display;
  }
  // A scene can name this display itself. ShowInfo and CheckIfSoldOut would then call themselves
  // without end, so the reference is dropped and the offer goes on without an inner display.
  if (_storeOfferInfoDisplay == this) {
    GameLog::LogErrorFormat("Recursive reference to event info display on {0}", object->name);
    _storeOfferInfoDisplay = nullptr;
  }
  // Has to come before CheckIfSoldOut, which asks the inner display for its own state.
  if (_storeOfferInfoDisplay) _storeOfferInfoDisplay->Initialize(_offer);
  CheckIfSoldOut();
}

void StoreOfferLimitedInfoDisplay::OnValidEntryPurchase() {
  // A real-money purchase has been counted by the purchase manager.
  if (_hasStockLimit && store::BundleOf(*_offer)) _stockDisplay->UpdateStock(true, *_offer);
  CheckIfSoldOut();
}

void StoreOfferLimitedInfoDisplay::ShowInfo() {
  if (_storeOfferInfoDisplay) _storeOfferInfoDisplay->ShowInfo();
}

bool StoreOfferLimitedInfoDisplay::CheckIfSoldOut() {
  // Once sold out, the answer stays true and the stock is no longer refreshed.
  if (SoldOut) return true;
  if (_hasStockLimit) _stockDisplay->UpdateStock(false, *_offer);
  // Null when there is no inner display or it is of a kind that can't sell out; then the stock
  // alone decides.
  const auto inner = _storeOfferInfoDisplay.As<StoreOfferSoldOutInfoDisplay>();
  return SetSoldOut((_hasStockLimit && _stockDisplay->SoldOut()) || (inner && inner->CheckIfSoldOut()));
}

bool StoreOfferEventInfoDisplay::StartTimer() {
  return _limitedTimeDisplay->Initialize(*_offer, {this, [this] { TimeOut = true; }});
}

// Belongs to no single display: StartTimer passes this same event to the timer, so listeners need
// no reference to the offer that ended.
Event<>& StoreOfferSpecialInfoDisplay::OnSpecialOfferTimeEnds() { return Slot<SpecialOfferEvents>().timeEnds; }

bool StoreOfferSpecialInfoDisplay::StartTimer() {
  const auto tab = _offer->Entry()->ParentTab();
  // Without a tab of many entries and its cycle data there is no end date, so the timer is hidden
  // and the offer counts as having no time limit.
  const auto cycles = tab && tab->HasManyEntries() ? tab->SpecialOffersTabInfo : nullptr;
  if (!cycles) {
    _limitedTimeDisplay->HideTimer();
    return false;
  }
  // The end follows from the current cycle's start: one begun on 1 May with a length of 7 days
  // ends on 8 May.
  const DateTime start = cycles->CurrentSpecialOfferStartDateTime();
  return _limitedTimeDisplay->Initialize(start, start + cycles->DaysForSpecialOfferCycle(), OnSpecialOfferTimeEnds());
}

void StoreOfferSpecialInfoDisplay::OnValidEntryPurchase() {
  // Runs first so that the stock and the sold-out state are up to date before the description is
  // set.
  StoreOfferLimitedInfoDisplay::OnValidEntryPurchase();
  if (const auto display = GetComponent<StoreOfferDisplay>()) display->SetOfferDescription(true);
}

}  // namespace game
