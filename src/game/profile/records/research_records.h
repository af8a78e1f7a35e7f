#pragma once

#include "game/profile/records/saved_values.h"

namespace game {

NAMED_ENUM(ResearchNodeStates, Dormant, InList, Processing, CompletedWaitPrize, Completed, LockedByPath, LastNodeLocked,
           LastNodeAvailable);
NAMED_ENUM(ResearchTopicStates, Dormant, InList, Processing, Completed, PathCompleted);

// The progress of one research node.
struct ProfileResearchNodeData {
  static constexpr int kStaffSlots = 3;

  ProfileResearchNodeData() = default;
  ProfileResearchNodeData(std::string nodeId, ResearchNodeStates state) : id(std::move(nodeId)), nodeState(state) {}

  std::string id;
  std::vector<int> staffIds = std::vector<int>(kStaffSlots, kNoStaff);
  ResearchNodeStates nodeState = ResearchNodeStates::Dormant;
  bool lastNodeRewardClaimed = false;  // The reward at the end of this node's branch.

  void Describe(Fields& fields);
};

// The progress of one research topic.
struct ProfileResearchTopicData {
  std::string id;
  std::vector<std::string> currentCompletedPath;
  int treeLevel = 1;
  ResearchTopicStates state = ResearchTopicStates::Dormant;
  int timesActive = 0;
  bool hasBeenReset = false;

  void Describe(Fields& fields);
};

}  // namespace game
