#pragma once

#include "game/app_core/singleton.h"
#include "game/research/topics/research_topic_status.h"

namespace game {

struct ResearchNodeStatus;

// Whether the player's level and departments open a topic. With `checkNextResearchDeptLevel`, the research department
// counts as one level higher.
struct ResearchTopicValidator {
  static bool IsLockedByLevel(const ResearchTopicDataEntry& row);
  static bool IsLockedByDepartment(const ResearchTopicDataEntry& row, bool checkNextResearchDeptLevel);
  static bool IsValid(const ResearchTopicDataEntry& row, bool checkNextResearchDeptLevel);
};

// Unlocks the research topics, measures their progress, and levels up or resets a finished tree.
class ResearchTopicManager : public Singleton<ResearchTopicManager> {
 public:
  void StartResearchData();
  void OnPostInitialization();
  void UpdateStatusForAllResearchTreeNodes();
  void UpdateTopicStateByUnlockStatus(ResearchTopicStatus& topicStatus);
  void UpdateAllTopicStatesByUnlockStatus();

  bool IsResearchTopicValid(const std::string& researchTopicId, bool checkNextResearchDeptLevel = false) const;
  bool IsResearchTopicActive(const std::string& researchTopicId) const;
  bool IsAnyResearchTopicActive() const;
  bool IsAnyTopicAvailable() const;
  bool ResearchTopicIsOrHasBeenActive(const std::string& researchTopicId) const;

  // How much of the longest path that can still be reached is done; -1 for an unknown topic.
  int GetTreeCompletionPercentage(const std::string& topicId) const;
  int GetActiveMaxPathLength(const std::string& topicId) const;
  // The completed nodes of the whole tree, and all of them.
  std::pair<float, float> GetTreeAbsoluteCompletion(const std::string& topicId) const;
  int GetTreeAbsoluteCompletionPercentage(const std::string& topicId) const;
  bool AreAllEndNodesCompleted(const std::string& topicId) const;
  bool AreAllEndNodeRewardsClaimedForTopic(const std::string& topicId) const;
  // With level-up off: whether nothing is left to research or claim in the tree.
  bool IsReadyForReset(const std::string& topicId) const;

  void LevelUpTree(const std::string& topicId);
  void ResetCompleteTree(const std::string& topicId);
  void ResetTree(const std::string& topicId);

  // The topics whose level-up the topics screen has yet to show.
  void AddTopicAsRecentlyReset(const std::string& topicId) { _recentlyReset.insert(topicId); }
  void RemoveTopicAsRecentlyReset(const std::string& topicId) { _recentlyReset.erase(topicId); }
  bool HasTopicBeenRecentlyReset(const std::string& topicId) const;

  Routine OpenResearchTreeSceneByTopicId(std::string topicId);

  // The profile's records, by topic id.
  static OrderedMap<std::string, std::shared_ptr<ProfileResearchTopicData>>& ProcessingTopics();

  bool TreeLevelUpEnabled = true;
  bool AreTreesReplayable = true;
  bool LockByPathEnabled = false;
  OrderedMap<std::string, std::shared_ptr<ResearchTopicStatus>> researchTopicStatus;
  OrderedMap<std::string, std::vector<std::shared_ptr<ResearchNodeStatus>>> TopicNodeList;
  // Carries the topic id.
  Event<const std::string&> OnTreeReset;

 private:
  std::shared_ptr<ResearchTopicStatus> TopicForQuery(const std::string& topicId) const;
  // The saved record of a topic that is to start again; null for an unknown topic.
  std::shared_ptr<ProfileResearchTopicData> RecordToRestart(const std::string& topicId);
  void Restart(ResearchTopicStatus& topic, ProfileResearchTopicData& record);

  std::set<std::string> _recentlyReset;
};

}  // namespace game
