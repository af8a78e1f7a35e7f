/*
 * Lists the JSON fields of staff training events, their steps and their missions, which are linked
 * from the event downwards by lists of ids.
 */
#include "game/content_data/rows/staff_training_event_rows.h"

namespace game {

void StaffTrainingEventDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, enabled, priority, minPlayerLevel, requiredMissions, nextMissionCooldown, duration, titleKey,
         stepIds, introNarrativeIds);
}

// A negative cooldown falls back to the event's: -1 here and 3600 in the event give one hour.
void StaffTrainingEventStepDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, staffName, nextMissionCooldown, missionIds);
}

// While objectiveMissionConfigId is empty, id also names the configuration, so changing id changes
// which one is used.
void StaffTrainingEventMissionDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, objectiveFamily, objectiveId, objectiveAmountType, objectiveAmountDirection, objectiveAmount,
         objectiveMissionConfigId, missionGraphic, missionTitle, missionDescription, successDescription, difficulty,
         staff, staffEnergyRequired, staffSkillRequired, staffSkillLevelRequired, hospitalId, missionRewardType,
         missionRewardAmount, eventTrackingId, startNarrative, endNarrative);
}

}  // namespace game
