#pragma once

#include "game/prelude.h"

namespace game {

class DepartmentObjectLogic;

// Opens the perk screen of a department.
struct PerkSceneModel : SceneModel {
  PerkSceneModel() { sceneIndex = SceneIndexEnum::PerkScene; }

  std::shared_ptr<ProfileDepartmentData> DepartmentData;
  Ref<DepartmentObjectLogic> DepartmentLogic;
};

}  // namespace game
