#pragma once

#include "game/content_data/rows/mission_enums.h"
#include "game/prelude.h"

namespace game {

// A staff training event.
struct StaffTrainingEventDataEntry {
  std::string id;
  bool enabled = false;
  int priority = 0;
  int minPlayerLevel = 0;
  std::vector<std::string> requiredMissions;
  int nextMissionCooldown = 0;  // Seconds; negative for the default.
  int duration = 0;             // Days.
  std::string titleKey;
  std::vector<std::string> stepIds;
  std::vector<std::string> introNarrativeIds;

  void Describe(Fields& fields);
};

// One step of a staff training event: missions that end in a staff member.
struct StaffTrainingEventStepDataEntry {
  std::string id;
  std::string staffName;        // A staff type id.
  int nextMissionCooldown = 0;  // Seconds; negative for the event's.
  std::vector<std::string> missionIds;

  void Describe(Fields& fields);
};

// One mission of a staff training event.
struct StaffTrainingEventMissionDataEntry {
  std::string id;
  ObjectiveFamily objectiveFamily{};
  std::string objectiveId;
  ObjectiveAmountType objectiveAmountType{};
  ObjectiveAmountDirection objectiveAmountDirection{};
  int objectiveAmount = 0;
  std::string objectiveMissionConfigId;  // Empty: the mission's id serves.
  MissionGraphic missionGraphic{};
  std::string missionTitle;
  std::string missionDescription;
  std::string successDescription;
  int difficulty = 0;
  std::vector<std::string> staff;
  std::vector<int> staffEnergyRequired;
  std::vector<std::string> staffSkillRequired;
  std::vector<int> staffSkillLevelRequired;
  std::string hospitalId;  // "EVENT_HOSPITAL" for the running live event's; empty for the one on screen.
  std::vector<std::string> missionRewardType;
  std::vector<std::string> missionRewardAmount;
  std::string eventTrackingId;
  std::vector<std::string> startNarrative;
  std::vector<std::string> endNarrative;

  void Describe(Fields& fields);
};

}  // namespace game
