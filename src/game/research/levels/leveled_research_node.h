#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/research/levels/leveled_game_boost.h"
#include "game/research/levels/research_tree_level_manager.h"

namespace game {

// A research node's costs and effects at the level that its topic has now.
class LeveledResearchNode {
 public:
  explicit LeveledResearchNode(const std::string& nodeId);

  // By staff slot.
  std::vector<int> StaffEnergyRequired(bool applyPerk) const;
  std::vector<int> StaffSkillLevel() const;
  // By ResearchResourceType.
  std::vector<int> ResourceAmountRequired() const;
  int CurrencyCost() const;
  int ReputationReward() const;
  float GameBoostPercent() const;
  // In minutes.
  float GameBoostTime() const;

  int CurrentLevel = 0;

 private:
  int Scaled(ResearchTreeScale scale, int base, int i = 0) const;
  std::vector<int> ScaledEach(ResearchTreeScale scale, std::vector<int> values) const;

  RowPtr<ResearchNodesDataEntry> _row;  // Empty for an unknown node, never null.
};

}  // namespace game
