#pragma once

#include "game/app_core/singleton.h"

namespace game {

struct ResearchTopicStatus;

// Unlocks, completes and resets the research topics.
class ResearchTopicManager : public Singleton<ResearchTopicManager> {
 public:
  void StartResearchData();
  void OnPostInitialization();
  void UpdateStatusForAllResearchTreeNodes();
  bool IsResearchTopicValid(const std::string& researchTopicId, bool checkNextResearchDeptLevel = false);
  bool IsResearchTopicActive(const std::string& researchTopicId);
  bool IsAnyResearchTopicActive();
  int GetTreeCompletionPercentage(const std::string& topicId);

  bool treeReplayable = false;
  OrderedMap<std::string, std::shared_ptr<ResearchTopicStatus>> researchTopicStatus;
};

}  // namespace game
