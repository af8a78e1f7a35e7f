#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class HospitalMainViewController;
struct ProfileProcessingPassiveMissionData;

// The end of a season.
struct MissionSeasonEndPopUpModel : PopUpModel {
  MissionSeasonEndPopUpModel() : PopUpModel(PopUpSceneIndex::SeasonEndsPopUp) {}

  RowPtr<MissionSeasonsEntry> FinishedSeason;
  // Null when no season follows.
  RowPtr<MissionSeasonsEntry> NewSeason;
  bool EnabledFromDebugMenu = false;
};

// The reward of a step of the weekly challenge.
struct WeeklyChallengeRewardPopUpModel : PopUpModel {
  WeeklyChallengeRewardPopUpModel() : PopUpModel(PopUpSceneIndex::WeeklyChallengeRewardPopUpScene) {}

  int CashValue = 0;
  int GoldenHeartsValue = 0;
};

// The offer to finish a passive mission now.
struct RushPassiveMissionPopUpModel : PopUpModel {
  RushPassiveMissionPopUpModel() : PopUpModel(PopUpSceneIndex::RushPassiveMissionPopUp) {}
  // A model with the price and the times filled in; null when there is too little time left to rush.
  static std::shared_ptr<RushPassiveMissionPopUpModel> For(std::shared_ptr<ProfileProcessingPassiveMissionData> mission,
                                                           TimeSpan timePassed, TimeSpan timeTotal);

  int ValueForRushingPerHour = 0;
  CurrencyTypes ValueForRushingType{};
  float ProcessTotalTime = 0;
  TimeSpan ProcessRemainingTime;
  std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission;
  bool isEventMission = false;
  bool isTrainingEventMission = false;
  Ref<HospitalMainViewController> sceneController;
};

}  // namespace game
