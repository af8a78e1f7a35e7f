#pragma once

#include "game/app_core/scenes/scene_model.h"

namespace game {

class DepartmentObjectLogic;
struct ProfileDepartmentData;

// Opens the perk screen of a department.
struct PerkSceneModel : SceneModel {
  PerkSceneModel() : SceneModel(SceneIndexEnum::PerkScene) {}

  std::shared_ptr<ProfileDepartmentData> DepartmentData;
  Ref<DepartmentObjectLogic> DepartmentLogic;
};

}  // namespace game
