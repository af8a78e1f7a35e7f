#pragma once

#include "game/backend_bridge/bridge_fwd.h"
#include "game/prelude.h"

namespace game {

class OfferPriceDisplay;
class StoreOfferDisplay;

// The reveal's button that buys the same box again. It hides itself when that cannot be done.
class RedoGachaButtonShortcut : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(std::shared_ptr<StoreOffer> offer, Action onRedoBuy);
  void OnGachaBuyShortcut();

 private:
  bool CanAfford() const;
  bool IsInTime() const;

  Ref<OfferPriceDisplay> _bundlePrice;
  std::shared_ptr<StoreOffer> _offer;
  Action OnRedoBuy;
};

// A recruitment box in the staff tray, bought without opening the store.
class StaffTrayGachaHandler : public Component {
 public:
  void Describe(Fields& fields) override;
  // Destroys its object if the offer is of another kind.
  void Initialize(std::shared_ptr<StoreOffer> storeOffer);
  void UpdateIcon();
  void UpdateCost();
  void OnGachaPressed();
  void BuyGacha();

 private:
  void AskToBuy();
  void OfferMoreCurrency();

  Ref<StoreOfferDisplay> _storeOfferDisplay;
  Ref<OfferPriceDisplay> _offerPrice;
  std::shared_ptr<StoreOffer> _storeOffer;
};

}  // namespace game
