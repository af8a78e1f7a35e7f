#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/mission_fields.h"
#include "game/prelude.h"

namespace game {

// A mission that occupies a free department for a time.
struct PassiveMissionEntry : StaffRequirementFields {
  std::string entryid;
  std::string title;
  std::string description;
  std::string claimdescription;
  DepartmentType departmenttype{};
  int mindepartmentlevel = 0;
  float time = 0;  // Minutes.
  std::vector<std::string> rewardstype;
  std::vector<std::string> rewardsamount;
  std::vector<std::string> startnarrative;
  std::vector<std::string> endnarrative;
  std::string conditionid;
  int difficulty = 0;
  bool ignorecontainer = false;
  std::string endnarrativesnippetid;
  int playerlevelrequired = 0;
  std::string eventtrackingid;
  std::string availableinhospitalid;

  void Describe(Fields& fields);
};

// A side task. Its texts are lists of variants, of which one index is drawn when it is offered.
struct SecondaryMissionDataEntry : ObjectiveFields, StaffRequirementFields, MissionRewardFields {
  std::string entryid;
  std::vector<std::string> missiontitle;
  std::vector<std::string> missiondescription;
  std::vector<std::string> successsubtitle;
  std::vector<std::string> successdescription;
  std::vector<std::string> successtitle;
  int difficulty = 0;
  int unlocklevel = 0;
  int dropofflevel = 0;  // No longer offered from this player level.
  std::vector<std::string> operationid1st;
  std::vector<std::string> operationid2nd;
  std::vector<std::string> operationid3rd;
  std::vector<std::string> briefdescription;
  bool repeatable = false;
  std::vector<std::string> missionidsprecondition;
  std::string availableinhospitalid;
  int timerminutes = 0;  // 0 or less: no time limit.

  void Describe(Fields& fields);
};

// How many side tasks are offered at once from a player level on.
struct SecondaryMissionConfigEntry {
  int minlevel = 0;
  int operationmissionsamount = 0;
  int managementmissionsamount = 0;
  int passivemissionsamount = 0;

  void Describe(Fields& fields);
};

// A repeatable surgery offered by a grind room.
struct GrindMissionsDataEntry : StaffRequirementFields, MissionRewardFields {
  std::string entryid;
  std::string missiontitle;
  std::string missiondescription;
  std::string successdescription;
  std::string successtitle;
  std::string objectiveid;
  int difficulty = 0;
  std::vector<std::string> operationid1st;
  std::vector<std::string> operationid2nd;
  std::vector<std::string> operationid3rd;
  std::vector<std::string> briefdescription;
  std::string roomidrequire;  // A DepartmentType name.
  std::string availableinhospitalid;

  void Describe(Fields& fields);
};

// An objective that must be met within a time limit.
struct ProgressiveMissionDataEntry : ObjectiveFields, MissionRewardFields {
  std::string entryid;
  std::string missionidrequired;
  int playerlevelrequired = 0;
  int minutestocomplete = 0;
  std::string availableinhospitalid;

  void Describe(Fields& fields);
};

// A daily mission.
struct DailyMissionDataEntry {
  std::string id;
  ObjectiveFamily objectiveFamily{};
  std::string objectiveId;
  ObjectiveAmountType objectiveAmountType{};
  ObjectiveAmountDirection objectiveAmountDirection{};
  int objectiveAmount = 0;
  std::string objectiveMissionConfigId;  // The surgery or grind configuration that its button opens.
  MissionGraphic missionGraphic{};
  std::string missionTitle;
  std::vector<std::string> missionDescription;  // Only the first element is shown.
  std::string successDescription;
  int difficulty = 0;
  std::vector<std::string> staff;
  std::vector<int> staffEnergyRequired;
  std::vector<std::string> staffSkillRequired;
  std::vector<int> staffSkillLevelRequired;
  std::string hospitalId;
  std::vector<std::string> missionRewardType;
  std::vector<std::string> missionRewardAmount;
  std::string eventTrackingId;
  std::vector<std::string> startNarrative;
  std::vector<std::string> endNarrative;

  void Describe(Fields& fields);
};

// The daily missions' member of the remote configuration.
struct DailyMissionConfigData {
  int minLevelRequired = 0;
  std::string requiredMission;
  int maxMissionPerDay = 0;
  int refreshMissionsHours = 0;

  void Describe(Fields& fields);
};

}  // namespace game
