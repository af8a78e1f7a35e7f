#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/mission_fields.h"
#include "game/prelude.h"

namespace game {

// The side from which a research node's branch is drawn.
NAMED_ENUM(NodeBranchConfiguration, None = 0, Right = 2, TopRight = 4, BottomRight = 8, Left = 16, TopLeft = 32,
           BottomLeft = 64, Top = 128, Bottom = 256);

// A research tree.
struct ResearchTopicDataEntry {
  std::string entryid;
  std::string title;
  int playerlevelunlock = 0;
  std::vector<std::string> departmenttypeunlock;  // DepartmentType names or numbers; "NONE" is skipped.
  std::vector<int> departmentlevelunlock;
  std::string rootnodeid;
  std::vector<std::string> endnodeids;  // The two reward arrays are parallel to it.
  std::vector<std::string> rewardtypes;
  std::vector<std::string> rewardamounts;

  void Describe(Fields& fields);
};

// A node of a research tree, with its costs at tree level 0.
struct ResearchNodesDataEntry : StaffRequirementFields {
  std::string entryid;
  std::string title;
  std::string description;
  std::vector<std::string> nodedependencyid;  // The first element is the parent.
  int currencycost = 0;
  std::vector<int> resourceamountrequired;  // One per kind of resource.
  int reputationreward = 0;
  std::string boostid;
  std::vector<std::string> nodebranchconfiguration;  // The first element is a NodeBranchConfiguration name.
  std::string topicid;

  void Describe(Fields& fields);
};

// How the costs and effects of a replayed tree grow.
struct TreeLevelScaleDataEntry {
  static constexpr int LevelRepeatToken = 9999;    // The row added for each level beyond the last.
  static constexpr int StatCapLevelToken = 10000;  // The row that no scaled value exceeds.

  int treelevel = 0;
  float staffenergy = 0;
  std::vector<float> staffskilllevel;
  float currencycost = 0;
  std::vector<float> resourceamountrequired;
  float reputationreward = 0;
  std::vector<std::string> gameboosttype;
  std::vector<float> gameboostpercent;  // One per GameBoostType.
  std::vector<float> gameboosttime;

  void Describe(Fields& fields);
};

// A timed boost.
struct GameBoostsDataEntry {
  std::string entryid;
  std::string name;
  std::string desc;
  std::string boosttypedesc;
  GameBoostType gameboosttype{};
  float timespan = 0;  // Minutes.
  float effectmultiplier = 0;
  int boosttier = 0;

  void Describe(Fields& fields);
};

}  // namespace game
