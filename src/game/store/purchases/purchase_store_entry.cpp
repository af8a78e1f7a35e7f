/*
 * Passes the offer of a store button on to PurchaseTransactionsHandler, and keeps the purchase
 * events in one shared slot, so that listeners subscribe once and not to each button.
 */
#include "game/store/purchases/purchase_store_entry.h"

#include "game/store/store_support.h"

namespace game {

namespace {

struct PurchaseEvents {
  Event<std::shared_ptr<StoreOffer>> entryPurchase;
  PurchaseTransactionsHandler::GachaAction gachaResolve;
  PurchaseTransactionsHandler::DuplicateAction duplicateResolve;
  Event<CurrencyTypes> getMoreCurrency;
};

}  // namespace

Event<std::shared_ptr<StoreOffer>>& PurchaseStoreEntry::OnEntryPurchase() {
  return Slot<PurchaseEvents>().entryPurchase;
}

PurchaseTransactionsHandler::GachaAction& PurchaseStoreEntry::OnGachaResolve() {
  return Slot<PurchaseEvents>().gachaResolve;
}

PurchaseTransactionsHandler::DuplicateAction& PurchaseStoreEntry::OnDuplicateResolve() {
  return Slot<PurchaseEvents>().duplicateResolve;
}

Event<CurrencyTypes>& PurchaseStoreEntry::OnGetMoreCurrency() { return Slot<PurchaseEvents>().getMoreCurrency; }

void PurchaseStoreEntry::Describe(Fields& fields) {
  Component::Describe(fields);
  using OwnOfferStep = void (PurchaseStoreEntry::*)();
  // Each name also has a static overload that takes an offer; the cast picks the member one, which
  // uses the button's own offer.
  fields.Method("ExecutePurchase", this, static_cast<OwnOfferStep>(&PurchaseStoreEntry::ExecutePurchase));
  fields.Method("GetMoreCurrency", this, static_cast<OwnOfferStep>(&PurchaseStoreEntry::GetMoreCurrency));
}

void PurchaseStoreEntry::ExecutePurchase(std::shared_ptr<StoreOffer> offer) {
  if (!offer) return;
  // The trigger holds the offer itself and names no owner, so it does not depend on the button.
  // The event is looked up when the trigger fires.
  PurchaseTransactionsHandler::PurchaseEntry(offer, {kNoOwner, [offer] { OnEntryPurchase()(offer); }}, OnGachaResolve(),
                                             OnDuplicateResolve());
}

void PurchaseStoreEntry::GetMoreCurrency(std::shared_ptr<StoreOffer> offer) {
  // A null offer, or one without a bundle, raises no event.
  if (const auto bundle = offer ? store::BundleOf(*offer) : nullptr)
    OnGetMoreCurrency()(store::PriceOf(*bundle).currency);
}

}  // namespace game
