#pragma once

#include "engine/base/ordered_map.h"
#include "game/app_core/singleton.h"

namespace game {

class LeveledResearchNode;

// What a tree level scales.
NAMED_ENUM(ResearchTreeScale, StaffEnergy, StaffSkillLevel, CurrencyCost, ResourceAmountRequired, ReputationReward,
           GameBoostPercent, GameBoostTime);

// Reads the table that makes a research tree dearer and stronger each time it is played again. `i` is the staff slot,
// resource type or boost type, for the scales that have a value for each.
class ResearchTreeLevelManager : public Singleton<ResearchTreeLevelManager> {
 public:
  void StartResearchData();

  // The share added at a level, or at the table's last level if that is lower.
  float GetCappedMultiplier(ResearchTreeScale scale, int currentLevel, int i = 0) const;
  // The share added for each level beyond the table's last.
  float GetRepeatMultiplier(ResearchTreeScale scale, int i = 0) const;
  // The whole share added at a level.
  float GetMultiplier(ResearchTreeScale scale, int level, int i = 0) const;
  float GetStatCap(ResearchTreeScale scale, int i = 0) const;

  int MaxTreeLevel = 0;
  // By node id.
  OrderedMap<std::string, std::shared_ptr<LeveledResearchNode>> LeveledResearchNodes;
};

}  // namespace game
