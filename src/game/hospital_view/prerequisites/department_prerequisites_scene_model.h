#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class DepartmentPrerequisiteValidationLogic;
class ExpansionFloorRoom;

// Opens the list of a department's prerequisites.
struct DepartmentPrerequisitesSceneModel : SceneModel {
  DepartmentPrerequisitesSceneModel() : SceneModel(SceneIndexEnum::PrerequisitesScene) {}

  RowPtr<DepartmentDataEntry> CurrentDepartmentConfigData;
  std::shared_ptr<DepartmentPrerequisiteValidationLogic> PrerequisiteValidator;
  int DepartmentInstanceToCheck = 0;
};

// Opens the prerequisites of a new floor, with the offer to build it.
struct HospitalFloorPrerequisitesSceneModel : DepartmentPrerequisitesSceneModel {
  explicit HospitalFloorPrerequisitesSceneModel(Ref<ExpansionFloorRoom> roomBehavior) : RoomBehavior(roomBehavior) {
    sceneIndex = SceneIndexEnum::FloorExpansionPrerequisitesScene;
  }

  Ref<ExpansionFloorRoom> RoomBehavior;
};

}  // namespace game
