#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/popups/pop_up_model.h"

namespace game {

class HospitalMainViewController;

// An advert with a reward; the opener owns the cool-down and the reward.
struct RewardVideoPopUpModel : PopUpModel {
  RewardVideoPopUpModel() : PopUpModel(PopUpSceneIndex::RewardVideoPopUp) {}

  Ref<HospitalMainViewController> SceneController;
  Action OnAdStartCb;
  std::function<TimeSpan()> GetCooldownCb;
  std::function<int()> GetRewardsGivenCb;
  Action OnAdFinishCb;
};

// An advert that starts a game boost.
struct VideoAdRewardedGameBoostPopUpModel : RewardVideoPopUpModel {
  VideoAdRewardedGameBoostPopUpModel() { popUpIndex = PopUpSceneIndex::VideoAdRewardedGameBoostPopUp; }

  std::string GameBoostId;
  int GameBoostLevel = 0;
  std::function<bool()> IsAvailable;
};

// The list of rewarded adverts on offer.
struct RewardAdsPopupModel : PopUpModel {
  RewardAdsPopupModel() : PopUpModel(PopUpSceneIndex::RewardAdsPopUp) {}
};

}  // namespace game
