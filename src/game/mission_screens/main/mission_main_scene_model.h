/*
 * Carries the hospital, the mission to select and the tab with which the mission screen opens.
 */
#pragma once

#include "game/app_core/scenes/scene_model.h"

namespace game {

class HospitalMainViewController;
struct ProfileActiveGrindMissionData;
struct ProfileActiveMissionData;
struct ProfileProcessingPassiveMissionData;

// Opens the mission screen.
struct MissionMainSceneModel : SceneModel {
  MissionMainSceneModel() : SceneModel(SceneIndexEnum::MissionMainScene) {}

  // If null, InitSequence fills in the active hospital.
  Ref<HospitalMainViewController> sceneController;
  std::shared_ptr<ProfileActiveMissionData> selectedMission;
  std::shared_ptr<ProfileProcessingPassiveMissionData> selectedPassiveMission;
  // Considered only if both missions above are null.
  std::shared_ptr<ProfileActiveGrindMissionData> selectedGrindMission;
  bool startWithTaskTabSelected = false;
};

}  // namespace game
