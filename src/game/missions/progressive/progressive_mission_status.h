#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/mission_records.h"

namespace game {

// The run-time state of one progressive mission.
struct ProgressiveMissionStatus {
  std::string id;
  ProgressiveMissionStates missionState = ProgressiveMissionStates::Dormant;
  RowPtr<ProgressiveMissionDataEntry> missionData;
};

}  // namespace game
