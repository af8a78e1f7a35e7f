#pragma once

#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/item_enums.h"
#include "game/store/offers/offer_states.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

// The question inside an offer's cell before it is bought. At most one is open; real money is not asked about here.
class PurchaseEntryConfirmationDisplay : public Component {
 public:
  NAMED_MEMBER_ENUM(PurchaseState, Buyable, NotEnoughCash);

  // What is switched while the question is open in one state; a currency of Max stands for any.
  struct OfferStateActions : ToggleStateActions {
    void Describe(Fields& fields);

    PurchaseState _purchaseState = PurchaseState::Buyable;
    CurrencyTypes _currencyType = CurrencyTypes::Max;
  };

  static Event<Ref<PurchaseEntryConfirmationDisplay>>& OnConfirmationDisplay();

  void Describe(Fields& fields) override;
  void Initialize(std::shared_ptr<StoreOffer> offer);
  void DisplayConfirmation();
  void HideConfirmation(bool sendAnalytic);
  void CheckPurchaseState();
  void ToggleDisplay(bool show);

 private:
  void OnEnable() override;
  void OnDisable() override;
  void OnOtherDisplayed(Ref<PurchaseEntryConfirmationDisplay> shown);

  Ref<Object> _confirmationContainer;
  Ref<Text> _offerActionTitleText;
  Ref<Text> _notEnoughCurrencyText;
  std::vector<OfferStateActions> _onStateActions;
  std::shared_ptr<StoreOffer> _offer;
  int _cost = 0;
  CurrencyTypes currencyType = CurrencyTypes::Max;
  PurchaseState _purchaseState = PurchaseState::Buyable;
};

}  // namespace game
