#pragma once

#include "game/content_data/rows/department_enums.h"

namespace game {

// Opens the hospital view.
struct HospitalMainViewModel : SceneModel {
  HospitalMainViewModel() { sceneIndex = SceneIndexEnum::HospitalMainView; }

  // When it has one entry for each slot, the grid starts with these rooms.
  std::vector<DepartmentType> departmentsTypeList;
  bool ShowEpisodeCollectionOnLoad = false;
};

}  // namespace game
