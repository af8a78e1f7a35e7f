#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

// Opens the hospital view.
struct HospitalMainViewModel : SceneModel {
  HospitalMainViewModel() : SceneModel(SceneIndexEnum::HospitalMainView) {}

  // When it has one entry for each slot, the grid starts with these rooms.
  std::vector<DepartmentType> departmentsTypeList;
  bool ShowEpisodeCollectionOnLoad = false;
};

}  // namespace game
