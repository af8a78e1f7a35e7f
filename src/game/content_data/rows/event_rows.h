#pragma once

#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/narrative_rows.h"
#include "game/prelude.h"

namespace game {

// A scheduled live event. Building the looped schedule rewrites its id and dates.
struct EventScheduleDataEntry {
  std::string id;
  std::string startdate;
  std::string enddate;
  std::vector<std::string> narrativeids;
  std::string missionidtostart;
  std::string abvariant;  // The bundle variant that is active while the event runs.
  std::string grantedstaffid;

  void Describe(Fields& fields);
};

// A milestone of a live event's score.
struct EventRewardsByTierDataEntry {
  std::string eventid;
  std::string id;
  int score = 0;
  std::string titleid;
  std::string descriptionid;
  std::string missionrewardtype;
  std::string missionrewardamount;
  std::string rewardinstanceidonduplicate;  // Paid instead when the item is already owned.
  std::string rewardhospital;

  void Describe(Fields& fields);
};

// One evolution of a department of the event hospital.
struct EventDepartmentDataEntry {
  std::string eventid;
  std::string departmentId;
  int evonumber = 0;
  int missionstonextevo = 0;
  float releasetime = 0;  // Event hours after the event's start.
  std::string namelocalizedkey;
  std::string assetname;
  std::string assetbundlename;
  int buildingdelay = 0;  // Seconds.
  std::string staffpopulationassetname;
  std::string staffpopulationassetbundlename;

  void Describe(Fields& fields);
};

// A mission offered by a department of the event hospital.
struct EventMissionDataEntry : ObjectiveFields, StaffRequirementFields, MissionRewardFields {
  std::string eventid;
  std::string departmentid;
  float releasetime = 0;  // Event hours after the department's release.
  int orderid = 0;
  std::string entryid;
  std::string missiontitle;
  std::string missiondescription;
  std::string successdescription;
  std::string successsubtitle;
  std::string successtitle;
  std::string conditionid;
  std::string missiongraphic;
  int difficulty = 0;
  std::string eventtrackingid;

  void Describe(Fields& fields);
};

// What unlocks an event mission, with the hint shown while it is locked.
struct EventConditionDataEntry : ConditionDataEntry {
  std::string conditionhintkey;

  void Describe(Fields& fields);
};

}  // namespace game
