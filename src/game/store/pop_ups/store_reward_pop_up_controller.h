#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/store/pop_ups/reward_display_controller.h"

namespace game {

class MissionCompleteScreenLogic;
struct StoreRewardPopUpModel;

// Shows what a purchase gave, one prize after another. No mission completes meanwhile.
class StoreRewardPopUpController : public PopUpController {
 public:
  // The guided steps that lead to a skin just won.
  static void SkinsHamburgerVododo();
  static void SkinsOnCloseLastVododo();

  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void SetNextStoreReward();
  void onContinueAction();

 private:
  bool HasNextReward() const { return _rewardIdx < _storeRewards.size(); }

  Ref<MissionCompleteScreenLogic> _missionCompleteScreenLogic;
  std::vector<StoreRewardEntry> _storeRewards;
  size_t _rewardIdx = 0;
  bool _hasPerkBonus = false;
};

}  // namespace game
