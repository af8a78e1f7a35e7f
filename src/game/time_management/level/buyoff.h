#pragma once

#include "game/content_data/rows/remote_config_rows.h"
#include "game/prelude.h"

namespace engine {
class Graphic;
class Text;
}  // namespace engine

namespace game::nursery {

class BuyoffAnimationManager;
class Machine;
class TimeManagementRequests;
class TMVFXParticleManager;

// The button that serves every waiting baby at once, for hard currency. Each use in a level has its own price.
class TMBuyoff : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const TimeManagementConfig& config, std::shared_ptr<const MissionData> level);
  void OnBuyoff();
  void SetBlockClicks(bool value);
  // Makes the next use free.
  void SetFreeUse();
  void SetBuyoffNotAvaiable();
  void NotEnoughCurrency() { onNotEnoughCurrency(); }
  bool IsBuyOffInProgress() const;
  // Whether the level was started without the backend's data, and the price that it would then ask.
  static bool IsDirectScene();
  void UpdateDirectScenePrice();

  // A tutorial has paused the level until the button is tapped.
  bool waitingForBuyoff = false;
  int rushesUsed = 0;
  Action onBuyOff, onNotEnoughCurrency;

 private:
  bool CanServe() const;
  void Purchase();
  void OnPurchased();
  void TryDoBuyoff();
  void CountPaidUse();
  void UpdatePrice();
  void SetPrice(int gems);
  void SetGrey(bool grey);

  Ref<Text> priceText;
  Ref<Graphic> background, icon;
  Ref<Object> starAnchor;
  Ref<TimeManagementRequests> tmRequests;
  std::vector<Ref<Machine>> machines;
  Ref<BuyoffAnimationManager> buyoffAnimationManager;
  Ref<TMVFXParticleManager> tmVFXParticleManager;

  std::shared_ptr<const MissionData> currentMission;
  // The names of the backend items still on offer, the next one first.
  std::deque<std::string> buyOffList;
  int maxRushes = 0;
  int buyoffPrice = 0;
  bool buyOffValid = false;
  bool blockClicks = false;
  bool buyOffPurchaseInProgress = false;
  bool freeUse = false;
};

}  // namespace game::nursery
