#pragma once

#include "game/prelude.h"

namespace game {

class HospitalMainViewController;

// Opens the staff collection.
struct StaffCollectionSceneModel : SceneModel {
  StaffCollectionSceneModel() { sceneIndex = SceneIndexEnum::StaffCollectionScene; }

  Ref<HospitalMainViewController> hospitalController;
};

// Opens the hiring screen.
struct HRStaffCollectionSceneModel : SceneModel {
  HRStaffCollectionSceneModel() { sceneIndex = SceneIndexEnum::HRScene; }
};

}  // namespace game
