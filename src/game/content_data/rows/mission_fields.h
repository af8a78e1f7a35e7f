#pragma once

#include "game/content_data/rows/mission_enums.h"
#include "game/prelude.h"

namespace game {

// What a mission or an achievement measures, and its target.
struct ObjectiveFields {
  ObjectiveFamily objectivefamily{};
  std::string objectiveid;
  ObjectiveAmountType objectiveamounttype{};
  ObjectiveAmountDirection objectiveamountdirection{};
  int objectiveamount = 0;

  void Describe(Fields& fields);
};

// The staff that a task needs: parallel arrays with one element per slot.
struct StaffRequirementFields {
  std::vector<std::string> staff;  // StaffCategory names; ends at "NONE".
  std::vector<int> staffenergyrequired;
  std::vector<std::string> staffskillrequired;  // TrainingItemTypes names, or "NONE".
  std::vector<int> staffskilllevelrequired;

  void Describe(Fields& fields);
};

// What a mission pays: parallel arrays of MissionRewardType names and of amounts or item ids.
struct MissionRewardFields {
  std::vector<std::string> missionrewardtype;
  std::vector<std::string> missionrewardamount;

  void Describe(Fields& fields);
};

}  // namespace game
