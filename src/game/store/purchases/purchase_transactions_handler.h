#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/store/purchases/purchases_template.h"

namespace game {

// Carries a store purchase out at the backend, and fires its trigger once it has taken effect. The latest purchase
// replaces the one before.
class PurchaseTransactionsHandler : public PurchasesTemplate {
 public:
  using GachaAction = Event<const PlayerDataUpdatedData&, const GameGacha&>;
  // Gets the box's update, and that of the compensation for a staff member already hired.
  using DuplicateAction = Event<const PlayerDataUpdatedData&, const PlayerDataUpdatedData&>;

  // Made at first use, and kept for the rest of the run.
  static Ref<PurchaseTransactionsHandler> Handler();
  static void PurchaseEntry(std::shared_ptr<StoreOffer> offer, Action PurchaseTrigger, GachaAction OnGachaResolve,
                            DuplicateAction OnDuplicateResolve);

 private:
  void HandleDepartmentPurchase(const GameItem& item) override;
  void HandleConsumablePurchase(const GameItem& item) override;
  void HandleGachaPurchase(const std::shared_ptr<GameGacha>& gacha) override;
  void HandleCurrencyPurchase(const GameCurrency& currency) override;
  void HandleStaffPurchase(const GameItem& item) override;
  void HandleDepartmentUnlockPurchase(const GameItem& item) override;
  void HandleOnGachaResolve(const PlayerDataUpdatedData& update, const GameGacha& gacha) override;
  void HandleIAPOfferSuccess(const Package& /*package*/) override { _TriggerPurchaseEvent(); }
  void Buy(const std::shared_ptr<PerkItem>& perkItem, Action beforeTrigger = {});
  std::shared_ptr<PerkItem> PerkItemIn(const std::string& hospitalId) const;
  Routine PlaceOnceInHospital(DepartmentType type);

  std::shared_ptr<StoreOffer> _offer;
  Action _TriggerPurchaseEvent;
  GachaAction _onGachaResolve;
  DuplicateAction _onDuplicateResolve;
};

}  // namespace game
