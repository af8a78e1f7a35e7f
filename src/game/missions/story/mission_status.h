/*
 * Keeps the changing state of a story mission beside the content rows it depends on. A new status
 * starts Dormant, with its narrative unshown and its row pointers empty until they are filled in.
 */
#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/mission_records.h"

namespace game {

// The run-time state of one story mission.
struct MissionStatus {
  std::string id;
  int repeatTimes = 0;
  DateTime nextTimeToRepeat;
  MissionStates missionState = MissionStates::Dormant;
  RowPtr<MissionDataEntry> missionData;
  std::vector<RowPtr<NarrativeDataEntry>> missionNarratives;
  std::vector<RowPtr<NarrativeDataEntry>> missionEndNarratives;
  RowPtr<ConditionDataEntry> missionCondition;
  std::vector<RowPtr<GodVoiceDataEntry>> godVoices;
  bool hasShowNarrative = false;
};

}  // namespace game
