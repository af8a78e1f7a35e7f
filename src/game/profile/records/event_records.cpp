#include "game/profile/records/event_records.h"

#include "game/content_data/rows/narrative_rows.h"

namespace game {

void EventDepartmentProfileStatus::Describe(Fields& fields) {
  FIELDS(fields, id, currentEvo, upgrading, isPassiveMissionActive, upgradeStartTime);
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
