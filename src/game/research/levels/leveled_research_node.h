#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/research/levels/leveled_game_boost.h"
#include "game/research/levels/research_tree_level_manager.h"

namespace game {

struct ResearchTopicStatus;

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

  // 0 without a topic.
  int CurrentLevel() const;
  // Whether the level lies beyond the table's last.
  bool OnInfiniteScale() const;
  // The row in force: the level's own, or beyond the table the one that is repeated.
  RowPtr<TreeLevelScaleDataEntry> TreeLevelScaleMap() const;

 private:
  int Scaled(ResearchTreeScale scale, int base, int i = 0) const;
  std::vector<int> ScaledEach(ResearchTreeScale scale, std::vector<int> values) const;

  RowPtr<ResearchNodesDataEntry> _row;  // Empty for an unknown node, never null.
  std::shared_ptr<ResearchTopicStatus> _topic;
};

}  // namespace game
