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
  ResearchNodeStatus() = default;
  explicit ResearchNodeStatus(RowPtr<ResearchNodesDataEntry> row);

  bool IsRoot() const;
  bool IsLeaf() const { return nextNodeId.empty(); }
  bool AreAllParentsLockedByPath() const;
  bool IsAnyParentCompleted() const;
  bool IsResearchEnded() const { return IsResearchCompleted() || IsWaitingForClaim(); }
  bool IsResearchCompleted() const { return researchNodeState == ResearchNodeStates::Completed; }
  bool IsResearchRunning() const { return researchNodeState == ResearchNodeStates::Processing; }
  bool IsWaitingForClaim() const { return researchNodeState == ResearchNodeStates::CompletedWaitPrize; }
  bool IsResearchRunningOrWaiting() const { return IsResearchRunning() || IsWaitingForClaim(); }
  bool IsLockedByPath() const { return researchNodeState == ResearchNodeStates::LockedByPath; }
  bool IsPartOfCurrentUnlockedPath() const {
    return researchNodeState != ResearchNodeStates::Dormant && !IsLockedByPath();
  }
  // The tree level of the node's topic.
  int Level() const;

  // Also changes the saved record, if there is one.
  void UpdateNodeState(ResearchNodeStates newState);

  std::string id;
  std::vector<ResearchStaffRequirement> staffNeeded;
  ResearchNodeStates researchNodeState = ResearchNodeStates::Dormant;
  RowPtr<ResearchNodesDataEntry> researchNodeData;
  std::vector<std::string> nextNodeId;
};

}  // namespace game
