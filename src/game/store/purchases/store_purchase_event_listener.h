#pragma once

#include "game/content_data/rows/item_enums.h"
#include "game/store/purchases/purchases_template.h"

namespace game {

class StoreContentLogic;
struct StoreRecruitmentSceneModel;

// The screen's side of a purchase: prizes, pop-ups and the reveal. One listener lives with the managers and one in the
// store, and exactly one of those enabled acts, so that no prize is lost or given twice.
class StorePurchaseEventListener : public PurchasesTemplate {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override;
  void OnDisable() override;
  bool IsInCharge() const;
  bool IsInFront() const;

  void OnEntryPurchase(std::shared_ptr<StoreOffer> offer);
  void HandleGetMoreCurrency(CurrencyTypes currency);
  void HandlePackagePurchase(const Package& package) override { HandleIAPOfferSuccess(package); }
  void HandleDepartmentPurchase(const GameItem& item) override;
  void HandleConsumablePurchase(const GameItem& item) override;
  void HandleGachaPurchase(const std::shared_ptr<GameGacha>& /*gacha*/) override { UnlockTabs(); }
  void HandleCurrencyPurchase(const GameCurrency& currency) override;
  void HandleStaffPurchase(const GameItem& item) override;
  void HandleDepartmentUnlockPurchase(const GameItem& item) override;
  void HandleOnGachaResolve(const PlayerDataUpdatedData& update, const GameGacha& gacha) override;
  void HandleOnDuplicateResolve(const PlayerDataUpdatedData& update,
                                const PlayerDataUpdatedData& duplicateUpdate) override;
  void HandleIAPOfferSuccess(const Package& package) override;
  void GoToGachaScene(const std::shared_ptr<StoreRecruitmentSceneModel>& model);
  void SetOrigin(StoreRecruitmentSceneModel& model) const;
  void UnlockTabs();

  // Unset outside the store.
  Ref<StoreContentLogic> _storeContentLogic;
  std::shared_ptr<StoreOffer> _offer;
};

}  // namespace game
