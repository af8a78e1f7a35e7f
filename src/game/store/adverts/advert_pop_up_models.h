#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace game {

class HospitalMainViewController;

// An advert with a reward; the opener owns the cool-down and the reward.
struct RewardVideoPopUpModel : PopUpModel {
  RewardVideoPopUpModel() { popUpSceneIndex = PopUpSceneIndex::RewardVideoPopUp; }

  Ref<HospitalMainViewController> SceneController;
  Action OnAdStartCb;
  std::function<TimeSpan()> GetCooldownCb;
  std::function<int()> GetRewardsGivenCb;
  Action OnAdFinishCb;
};

// The list of rewarded adverts on offer.
struct RewardAdsPopupModel : PopUpModel {
  RewardAdsPopupModel() { popUpSceneIndex = PopUpSceneIndex::RewardAdsPopUp; }
};

}  // namespace game
