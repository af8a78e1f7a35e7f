#pragma once

#include "game/app_core/scenes/scene_model.h"

namespace game {

class HospitalMainViewController;

// Opens the staff collection.
struct StaffCollectionSceneModel : SceneModel {
  StaffCollectionSceneModel() : SceneModel(SceneIndexEnum::StaffCollectionScene) {}

  Ref<HospitalMainViewController> hospitalController;
};

// Opens the details of one owned staff member.
struct StaffMoreInfoSceneModel : SceneModel {
  explicit StaffMoreInfoSceneModel(int id = 0, Ref<HospitalMainViewController> hospital = nullptr)
      : SceneModel(SceneIndexEnum::StaffInfoScene), staffId(id), hospitalController(hospital) {}

  int staffId;
  Ref<HospitalMainViewController> hospitalController;
};

// Opens the hiring screen.
struct HRStaffCollectionSceneModel : SceneModel {
  HRStaffCollectionSceneModel() : SceneModel(SceneIndexEnum::HRScene) {}
};

}  // namespace game
