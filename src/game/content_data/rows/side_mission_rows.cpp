/*
 * Ties the JSON names of passive, secondary, grind, progressive and daily missions to their
 * members, for reading and writing alike. Rows built on shared field groups describe those groups
 * first and then their own fields. The daily mission uses no group and spells out its objective,
 * staff and rewards itself, in camel case.
 */
#include "game/content_data/rows/side_mission_rows.h"

namespace game {

// The base must be called by name, because this Describe hides it; otherwise the staff
// requirements would be neither read nor written. The rewards are the row's own two arrays, not
// MissionRewardFields.
void PassiveMissionEntry::Describe(Fields& fields) {
  StaffRequirementFields::Describe(fields);
  FIELDS(fields, entryid, title, description, claimdescription, departmenttype, mindepartmentlevel, time, rewardstype,
         rewardsamount, startnarrative, endnarrative, conditionid, difficulty, ignorecontainer, endnarrativesnippetid,
         playerlevelrequired, eventtrackingid, availableinhospitalid);
}

// One drawn index serves the lists of texts, so they need equal lengths. With dropofflevel 10,
// player level 9 is the last at which the task is offered.
void SecondaryMissionDataEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missiontitle, missiondescription, successsubtitle, successdescription, successtitle,
         difficulty, unlocklevel, dropofflevel, operationid1st, operationid2nd, operationid3rd, briefdescription,
         repeatable, missionidsprecondition, availableinhospitalid, timerminutes);
}

void SecondaryMissionConfigEntry::Describe(Fields& fields) {
  FIELDS(fields, minlevel, operationmissionsamount, managementmissionsamount, passivemissionsamount);
}

void GrindMissionsDataEntry::Describe(Fields& fields) {
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missiontitle, missiondescription, successdescription, successtitle, objectiveid, difficulty,
         operationid1st, operationid2nd, operationid3rd, briefdescription, roomidrequire, availableinhospitalid);
}

void ProgressiveMissionDataEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, entryid, missionidrequired, playerlevelrequired, minutestocomplete, availableinhospitalid);
}

// The names and their order match StaffTrainingEventMissionDataEntry, but missionDescription is a
// list here and a single string there.
void DailyMissionDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, objectiveFamily, objectiveId, objectiveAmountType, objectiveAmountDirection, objectiveAmount,
         objectiveMissionConfigId, missionGraphic, missionTitle, missionDescription, successDescription, difficulty,
         staff, staffEnergyRequired, staffSkillRequired, staffSkillLevelRequired, hospitalId, missionRewardType,
         missionRewardAmount, eventTrackingId, startNarrative, endNarrative);
}

void DailyMissionConfigData::Describe(Fields& fields) {
  FIELDS(fields, minLevelRequired, requiredMission, maxMissionPerDay, refreshMissionsHours);
}

}  // namespace game
