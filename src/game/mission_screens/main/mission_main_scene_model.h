#pragma once

#include "game/prelude.h"

namespace game {

class HospitalMainViewController;

// Opens the mission screen.
struct MissionMainSceneModel : SceneModel {
  MissionMainSceneModel() { sceneIndex = SceneIndexEnum::MissionMainScene; }

  Ref<HospitalMainViewController> sceneController;
  std::shared_ptr<ProfileActiveMissionData> selectedMission;
  std::shared_ptr<ProfileProcessingPassiveMissionData> selectedPassiveMission;
  std::shared_ptr<ProfileActiveGrindMissionData> selectedGrindMission;
  bool startWithTaskTabSelected = false;
};

}  // namespace game
