#pragma once

#include "game/content_data/rows/item_enums.h"
#include "game/store/purchases/purchase_transactions_handler.h"

namespace game {

// The purchase button of an offer, and the events through which the store hears of every purchase.
class PurchaseStoreEntry : public Component {
 public:
  static Event<std::shared_ptr<StoreOffer>>& OnEntryPurchase();
  static PurchaseTransactionsHandler::GachaAction& OnGachaResolve();
  static PurchaseTransactionsHandler::DuplicateAction& OnDuplicateResolve();
  static Event<CurrencyTypes>& OnGetMoreCurrency();

  void Describe(Fields& fields) override;
  void Initialize(std::shared_ptr<StoreOffer> offer) { _offer = std::move(offer); }
  void ExecutePurchase() { ExecutePurchase(_offer); }
  void GetMoreCurrency() { GetMoreCurrency(_offer); }
  static void ExecutePurchase(std::shared_ptr<StoreOffer> offer);
  // Asks for more of the currency that the offer costs.
  static void GetMoreCurrency(std::shared_ptr<StoreOffer> offer);

 private:
  std::shared_ptr<StoreOffer> _offer;
};

}  // namespace game
