#pragma once

#include "game/app_core/scenes/scene_model.h"

namespace game {

class HospitalMainViewController;

// Opens the staff collection.
struct StaffCollectionSceneModel : SceneModel {
  StaffCollectionSceneModel() : SceneModel(SceneIndexEnum::StaffCollectionScene) {}

  Ref<HospitalMainViewController> hospitalController;
};

// Opens the hiring screen.
struct HRStaffCollectionSceneModel : SceneModel {
  HRStaffCollectionSceneModel() : SceneModel(SceneIndexEnum::HRScene) {}
};

}  // namespace game
