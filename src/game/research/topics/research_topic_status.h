#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/research_records.h"

namespace game {

// The run-time state of one research topic.
struct ResearchTopicStatus {
  bool HasBeenReset() const;
  // These two also change the saved record, if there is one.
  void UpdateTopicState(ResearchTopicStates newState);
  void AddCompletedNode(const std::string& nodeId);

  std::string id;
  int treeLevel = 1;
  std::vector<std::string> currentCompletedPath;
  ResearchTopicStates state = ResearchTopicStates::Dormant;
  RowPtr<ResearchTopicDataEntry> researchTopicData;
};

}  // namespace game
