#pragma once

#include "game/backend_bridge/bridge_fwd.h"
#include "game/prelude.h"

namespace game {

struct GameBundleItem;

// Sends a purchase to the step that suits what was bought. The backend's side and the screen's side both follow it.
class PurchasesTemplate : public Component {
 protected:
  // A bundle of several items is ignored.
  virtual void HandleBundlePurchase(const GameBundle& bundle);
  virtual void HandlePackagePurchase(const Package& package);
  virtual void HandleSingleEntryBundles(const GameBundle& bundle, const GameBundleItem& content);
  virtual void HandleDepartmentPurchase(const GameItem& item) = 0;
  virtual void HandleConsumablePurchase(const GameItem& item) = 0;
  virtual void HandleGachaPurchase(const std::shared_ptr<GameGacha>& gacha) = 0;
  virtual void HandleCurrencyPurchase(const GameCurrency& currency) = 0;
  virtual void HandleStaffPurchase(const GameItem& item) = 0;
  virtual void HandleDepartmentUnlockPurchase(const GameItem& item) = 0;
  virtual void HandleOnGachaResolve(const PlayerDataUpdatedData& /*update*/, const GameGacha& /*gacha*/) {}
  virtual void HandleOnDuplicateResolve(const PlayerDataUpdatedData& /*update*/,
                                        const PlayerDataUpdatedData& /*duplicateUpdate*/) {}
  virtual void HandleIAPOfferSuccess(const Package& /*package*/) {}
};

}  // namespace game
