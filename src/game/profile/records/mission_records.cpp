/*
 * Lists the saved members of the mission and disaster records, and answers questions about a
 * disaster's stage and its completed missions. Records of running missions list the shared base
 * members first, through the base's own Describe, and then add theirs. A disaster refers to its
 * missions by pointer, and each of those can turn its design row into a story-mission row.
 */
#include "game/profile/records/mission_records.h"

#include "game/content_data/store/data_manager.h"

namespace game {

void ProfileMissionData::Describe(Fields& fields) { FIELDS(fields, repeatTimes, nextTimeToRepeatTicks, missionState); }

void ProfilePassiveMissionData::Describe(Fields& fields) { FIELDS(fields, passiveMissionState); }

void ProfileProgressiveMissionData::Describe(Fields& fields) { FIELDS(fields, missionState); }

// Not virtual, so a call through a base pointer lists only these members; each derived record has
// to call it explicitly.
void ProfileMissionDataBase::Describe(Fields& fields) {
  FIELDS(fields, id);
  // A stored list of five ids comes back as those five and four times kNoStaff.
  DescribeStaffSlots(fields, staffIds, kStaffSlots);
  FIELDS(fields, totalStaffSkillBonusFactor, totalEmpathySkillBonusFactor);
}

void ProfileActiveMissionData::Describe(Fields& fields) {
  ProfileMissionDataBase::Describe(fields);
  FIELDS(fields, displayedIterations, initialAmount, startedTime, objectiveProgress);
}

void ProfileProcessingPassiveMissionData::Describe(Fields& fields) {
  ProfileMissionDataBase::Describe(fields);
  FIELDS(fields, startTime, roomNumber);
}

void ProfileActiveSecondaryMissionData::Describe(Fields& fields) {
  ProfileMissionDataBase::Describe(fields);
  FIELDS(fields, initialAmount, objectiveProgress, missionState, textToUseNumber, operation1Number, operation2Number,
         operation3Number, runningTimer, startDate, endDate);
}

void ProfileActiveDailyMissionData::Describe(Fields& fields) {
  ProfileMissionDataBase::Describe(fields);
  FIELDS(fields, initialAmount, objectiveProgress, missionState);
}

void ProfileActiveGrindMissionData::Describe(Fields& fields) {
  ProfileMissionDataBase::Describe(fields);
  FIELDS(fields, initialAmount, objectiveProgress, missionState, textToUseNumber, operation1Number, operation2Number,
         operation3Number, startTime, roomNumber, departmentType, roomState, endCycletime, grindMaxTimeWaiting);
}

void ProfileActiveProgressiveMissionData::Describe(Fields& fields) {
  ProfileMissionDataBase::Describe(fields);
  FIELDS(fields, initialAmount, objectiveProgress, missionState, startTime);
}

std::shared_ptr<MissionDataEntry> DisasterMissionStatus::GetMissionDataEntriesData() const {
  const auto source = Design().DisasterMissionDataMap.Get(missionDataID);
  if (!source) return nullptr;
  auto row = std::make_shared<MissionDataEntry>();
  // These casts copy whole groups of shared fields, so a field added to a group comes along by
  // itself. A field declared outside them needs its own line below, or it keeps the new row's
  // default.
  static_cast<ObjectiveFields&>(*row) = *source;
  static_cast<StaffRequirementFields&>(*row) = *source;
  static_cast<MissionRewardFields&>(*row) = *source;
  row->entryid = source->entryid;
  row->missiontitle = source->missiontitle;
  row->missiondescription = source->missiondescription;
  row->successdescription = source->successdescription;
  row->successtitle = source->successtitle;
  row->missiongraphic = source->missiongraphic;
  row->difficulty = source->difficulty;
  row->eventtrackingid = source->eventtrackingid;
  return row;
}

void DisasterMissionStatus::Describe(Fields& fields) {
  FIELDS(fields, id, missionState, missionDataID, profileActiveData);
}

bool DisasterStatus::IsDisasterInList() const {
  // Relies on the declaration order of DisasterState: a state inserted between these two would
  // count as listed.
  return status >= DisasterState::InPreparation && status <= DisasterState::WaitingForFailureConfirmation;
}

bool DisasterStatus::IsDisasterFinished() const {
  // WaitingForReputation counts neither as finished nor as listed.
  return status == DisasterState::CompletedSuccesfully || status == DisasterState::CompletedWithFailure;
}

int DisasterStatus::GetMissionsCompleted() const {
  // A mission in CompletedWaitPrize does not count yet: Completed, CompletedWaitPrize and Killed
  // together give 1. The list must hold no null pointers, since each one is followed.
  return static_cast<int>(
      std::ranges::count(currentMissionStatuses, MissionStates::Completed, &DisasterMissionStatus::missionState));
}

void DisasterStatus::Describe(Fields& fields) {
  FIELDS(fields, id, status, preparationTimeEnding, disasterTimeEnding, currentMissionindex, currentMissionStatuses,
         startNarratives, failureEndNarratives, successEndNarratives);
}

}  // namespace game
