#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/research_records.h"

namespace game {

// The run-time state of one research topic.
struct ResearchTopicStatus {
  bool HasBeenReset() const;

  std::string id;
  int treeLevel = 1;
  std::vector<std::string> currentCompletedPath;
  ResearchTopicStates state = ResearchTopicStates::Dormant;
  RowPtr<ResearchTopicDataEntry> researchTopicData;
};

}  // namespace game
