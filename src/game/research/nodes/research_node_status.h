#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/profile/records/research_records.h"

namespace game {

// What one staff slot of a research node asks for.
struct ResearchStaffRequirement {
  StaffCategory category = StaffCategory::NONE;
  TrainingItemTypes skill = TrainingItemTypes::Max;
  int energy = 0;
  int skillLevel = 0;
};

// The run-time state of one research node.
struct ResearchNodeStatus {
  bool IsResearchCompleted() const { return researchNodeState == ResearchNodeStates::Completed; }
  bool IsResearchRunning() const { return researchNodeState == ResearchNodeStates::Processing; }
  bool IsResearchRunningOrWaiting() const {
    return IsResearchRunning() || researchNodeState == ResearchNodeStates::CompletedWaitPrize;
  }
  // The tree level of the node's topic.
  int Level() const;

  std::string id;
  std::vector<ResearchStaffRequirement> staffNeeded;
  ResearchNodeStates researchNodeState = ResearchNodeStates::Dormant;
  RowPtr<ResearchNodesDataEntry> researchNodeData;
  std::vector<std::string> nextNodeId;
};

}  // namespace game
