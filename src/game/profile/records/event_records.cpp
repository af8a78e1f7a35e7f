/*
 * Lists the saved fields of the live event and staff training records, and finds mission states by
 * id. Active and passive missions live in separate maps, so the same id can have a state in each.
 */
#include "game/profile/records/event_records.h"

#include "game/profile/profile_support.h"

namespace game {

void EventDepartmentProfileStatus::Describe(Fields& fields) {
  FIELDS(fields, id, currentEvo, upgrading, isPassiveMissionActive, upgradeStartTime);
}

// Tests only for presence and adds nothing, so ask this before MissionStateOf, which creates a
// missing record and makes later answers true.
bool MissionEventProfileData::HasMissionState(const std::string& missionId, bool passive) const {
  return passive ? EventPassiveMissionStates.Contains(missionId) : EventMissionStates.Contains(missionId);
}

// The reference leads into the record itself, so assigning to it changes the saved state. It must
// not outlive that record.
MissionStates& MissionEventProfileData::MissionStateOf(const std::string& missionId) {
  return profile_support::RecordAt(EventMissionStates, missionId).missionState;
}

// Even a mere read through this adds a record for an unknown mission.
PassiveMissionStates& MissionEventProfileData::PassiveMissionStateOf(const std::string& missionId) {
  return profile_support::RecordAt(EventPassiveMissionStates, missionId).passiveMissionState;
}

void MissionEventProfileData::Describe(Fields& fields) {
  FIELDS(fields, SeenCurrentEventNarrative, SeenEventEndDialog, EventEarnedRewards, SeenTodayEventStartPopUp,
         EventMissionStates, EventPassiveMissionStates, ListPassiveMissions, ListMissions, LockedMissions,
         EventDepartments, EventScore);
}

void StaffTrainingEventProfileData::Describe(Fields& fields) {
  FIELDS(fields, eventState, currentStepIndex, currentStepMissionIndex, currentMissionId, currentStepMissionState,
         currentActiveMissionData, currentStepPassiveMissionState, currentPassiveMissionData, animateMissionComplete,
         animateStepComplete, eventStartTime, lastMissionStartTime, lastMissionCompleteTime, requireCooldown,
         nextMissionCooldownCompleteNotificationId, hasSeenIntroNarrative, introNarratives);
}

}  // namespace game
