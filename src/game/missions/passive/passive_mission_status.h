#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/mission_records.h"

namespace game {

// The run-time state of one passive mission.
struct PassiveMissionStatus {
  // Whether the mission has a room and staff, which it keeps until its claim.
  bool IsUnderWay() const {
    return passiveMissionState == PassiveMissionStates::Processing ||
           passiveMissionState == PassiveMissionStates::CompletedWaitPrize;
  }
  bool IsClaimableOrClaimed() const {
    return passiveMissionState == PassiveMissionStates::CompletedWaitPrize ||
           passiveMissionState == PassiveMissionStates::Killed;
  }

  std::string id;
  PassiveMissionStates passiveMissionState = PassiveMissionStates::Dormant;
  RowPtr<PassiveMissionEntry> passiveMissionData;
  std::vector<RowPtr<NarrativeDataEntry>> startNarratives;
  std::vector<RowPtr<NarrativeDataEntry>> endNarratives;
  RowPtr<ConditionDataEntry> missionCondition;
  TimeSpan cycleTime;
};

}  // namespace game
