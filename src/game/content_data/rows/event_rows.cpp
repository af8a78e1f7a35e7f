/*
 * Describes the live event rows to a Fields object; missions and conditions extend shared structs,
 * so they run the base descriptions before their own list.
 */
#include "game/content_data/rows/event_rows.h"

namespace game {

void EventScheduleDataEntry::Describe(Fields& fields) {
  FIELDS(fields, id, startdate, enddate, narrativeids, missionidtostart, abvariant, grantedstaffid);
}

void EventRewardsByTierDataEntry::Describe(Fields& fields) {
  FIELDS(fields, eventid, id, score, titleid, descriptionid, missionrewardtype, missionrewardamount,
         rewardinstanceidonduplicate, rewardhospital);
}

// The member is spelled departmentId here but departmentid in EventMissionDataEntry, and each list
// has to follow its own struct.
void EventDepartmentDataEntry::Describe(Fields& fields) {
  FIELDS(fields, eventid, departmentId, evonumber, missionstonextevo, releasetime, namelocalizedkey, assetname,
         assetbundlename, buildingdelay, staffpopulationassetname, staffpopulationassetbundlename);
}

// Here missiongraphic is plain text, while DisasterMissionDataEntry holds it as a MissionGraphic
// value.
void EventMissionDataEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  StaffRequirementFields::Describe(fields);
  MissionRewardFields::Describe(fields);
  FIELDS(fields, eventid, departmentid, releasetime, orderid, entryid, missiontitle, missiondescription,
         successdescription, successsubtitle, successtitle, conditionid, missiongraphic, difficulty, eventtrackingid);
}

// Only the hint key is added here, so a member that ConditionDataEntry describes becomes part of
// event conditions too.
void EventConditionDataEntry::Describe(Fields& fields) {
  ConditionDataEntry::Describe(fields);
  FIELDS(fields, conditionhintkey);
}

}  // namespace game
