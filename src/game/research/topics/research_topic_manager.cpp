/*
 * Builds a run-time status for each topic row, lays the player's saved records over it, and
 * answers questions about unlocking and progress from the two together. StartResearchData must run
 * first, and OnPostInitialization after the node manager has its nodes, since it sorts those by
 * topic. Run-time status and profile record hold separate copies of the state, level and completed
 * path, so changes are made to both. Levelling up and resetting share one route: get the record,
 * put the tree back, mark the topic, then raise OnTreeReset.
 */
#include "game/research/topics/research_topic_manager.h"

#include "engine/base/text.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/profile_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_scene_models.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {
namespace {

// Callers test the result for null, which stands for an id without a status.
std::shared_ptr<ResearchNodeStatus> NodeOf(const std::string& id) {
  return ResearchNodeManager::Instance()->researchNodeStatus.Get(id);
}

// A missing row, or text that doesn't parse as a boolean, counts as off.
bool IsSwitchedOn(GeneralDataEntriesId id) {
  const auto row = Design().GeneralDataMap.Get(id);
  return row && ParseBool(row->stringvalue).value_or(false);
}

// A whole of zero or less gives 0, which also avoids dividing by zero. For example, 3 of 7 is
// 42.86 and becomes 43.
int Percentage(float part, float whole) { return whole > 0 ? RoundHalfAwayToInt(part / whole * 100) : 0; }

// The length in nodes of the longest path down from a node.
int FindMaxThroughAllNodes(const std::string& nodeId) {
  const auto node = NodeOf(nodeId);
  if (!node) return 0;
  int longest = 0;
  // A leaf has no children to raise `longest`, so it returns 1, and an unknown child adds 0. A
  // root over branches of 2 and 4 nodes gives 1 + 4 = 5. The links must not form a loop, or the
  // recursion wouldn't end.
  for (const std::string& child : node->nextNodeId) longest = std::max(longest, FindMaxThroughAllNodes(child));
  return 1 + longest;
}

// The same, through what has been completed and what follows it.
int FindMaxThroughActivePath(const std::string& nodeId, bool parentIsCompleted, bool lastCompleted) {
  const auto node = NodeOf(nodeId);
  if (!node) return 0;
  const bool isCompleted = node->IsResearchCompleted();
  // Nothing is done yet, so every branch is still open and the plain search gives the answer.
  if (node->IsRoot() && !isCompleted) return FindMaxThroughAllNodes(nodeId);
  if (!isCompleted && !parentIsCompleted && !lastCompleted) return 1;
  int longest = 0;
  for (const std::string& child : node->nextNodeId) {
    // The third argument turns on below the first open node that follows a completed one and stays
    // on from there, so the nodes further down are counted too. With a completed root, an open
    // child and an open grandchild, the child gets (true, false) and the grandchild (false, true),
    // which gives 3.
    longest = std::max(
        longest, FindMaxThroughActivePath(child, isCompleted, lastCompleted || (!isCompleted && parentIsCompleted)));
  }
  return 1 + longest;
}

// Works from the leaves up. A node that two branches share is visited once for each of them.
void ResetAllNodes(const std::string& rootNode) {
  const auto node = NodeOf(rootNode);
  if (!node) return;
  for (const std::string& child : node->nextNodeId) ResetAllNodes(child);
  node->UpdateNodeState(ResearchNodeStates::Dormant);
}

}  // namespace

// Read from the saved record, not from this status. Only ResetCompleteTree sets the flag here, and
// a topic without a record has not been reset.
bool ResearchTopicStatus::HasBeenReset() const {
  const auto record = ResearchTopicManager::ProcessingTopics().Get(id);
  return record && record->hasBeenReset;
}

void ResearchTopicStatus::UpdateTopicState(ResearchTopicStates newState) {
  // Set before the call below, because the profile is handed this whole status.
  state = newState;
  Profile().changeResearchTopicState(id, *this);
}

void ResearchTopicStatus::AddCompletedNode(const std::string& nodeId) {
  // A node already on the path ends the call here, without a save. The order of the path matters:
  // GetActiveMaxPathLength takes its last entry as the furthest point reached.
  if (std::ranges::count(currentCompletedPath, nodeId)) return;
  currentCompletedPath.push_back(nodeId);
  const auto record = ResearchTopicManager::ProcessingTopics().Get(id);
  // The record has its own list, so it gets its own check for duplicates.
  if (record && !std::ranges::count(record->currentCompletedPath, nodeId))
    record->currentCompletedPath.push_back(nodeId);
  SaveProfile();
}

// Reaching the unlock level exactly is enough: with an unlock level of 5, level 4 is locked and
// level 5 is not.
bool ResearchTopicValidator::IsLockedByLevel(const ResearchTopicDataEntry& row) {
  return PlayerLevel() < row.playerlevelunlock;
}

// The two lists of the row belong together by index: entry i names a department and the level it
// needs. The first requirement that isn't met locks the topic.
bool ResearchTopicValidator::IsLockedByDepartment(const ResearchTopicDataEntry& row, bool checkNextResearchDeptLevel) {
  const auto& owned = Profile().DepartmentsOwned;
  for (size_t i = 0; i < row.departmenttypeunlock.size(); ++i) {
    const auto type = EnumFromText<DepartmentType>(row.departmenttypeunlock[i]).value_or(DepartmentType::NONE);
    // Text that names no department type sets no requirement.
    if (type == DepartmentType::NONE) continue;
    const auto department = std::ranges::find(owned, type, &ProfileDepartmentData::Type);
    if (department == owned.end()) return true;
    // With a research department at level 2 and a requirement of 3, the topic is locked, but with
    // the flag set it counts as 2 + 1 = 3 and opens.
    const int level =
        (*department)->Level + (checkNextResearchDeptLevel && type == DepartmentType::RESEARCH_DEPT ? 1 : 0);
    // A type without a matching level entry only has to be owned.
    if (i < row.departmentlevelunlock.size() && level < row.departmentlevelunlock[i]) return true;
  }
  return false;
}

bool ResearchTopicValidator::IsValid(const ResearchTopicDataEntry& row, bool checkNextResearchDeptLevel) {
  return !IsLockedByLevel(row) && !IsLockedByDepartment(row, checkNextResearchDeptLevel);
}

// Returns the profile's own map by reference, so a change made through it is a change to the
// profile.
OrderedMap<std::string, std::shared_ptr<ProfileResearchTopicData>>& ResearchTopicManager::ProcessingTopics() {
  return Profile().ListResearchTopics;
}

void ResearchTopicManager::StartResearchData() {
  TreeLevelUpEnabled = IsSwitchedOn(GeneralDataEntriesId::EnableTreeLevelUp);
  AreTreesReplayable = IsSwitchedOn(GeneralDataEntriesId::EnableResearchReplayability);
  LockByPathEnabled = IsSwitchedOn(GeneralDataEntriesId::EnableTreeLockByPath);
  // Each row gets a status before the records are read, as the loop below only fills in statuses
  // that exist. A topic without a record keeps the defaults: dormant, tree level 1, empty path.
  for (const auto& [id, row] : Design().ResearchTopicDataMap) {
    researchTopicStatus.Set(
        id, std::make_shared<ResearchTopicStatus>(ResearchTopicStatus{.id = id, .researchTopicData = row}));
  }
  for (const auto& record : ProcessingTopics().Values()) {
    if (!record || record->id.empty()) {
      GameLog::LogError("Unable to fetch data for item topic because id is null");
    } else if (const auto topic = researchTopicStatus.Get(record->id)) {
      topic->state = record->state;
      topic->treeLevel = record->treeLevel;
      topic->currentCompletedPath = record->currentCompletedPath;
      // Comes after the saved state is copied, because the check compares that state with the
      // unlock conditions.
      UpdateTopicStateByUnlockStatus(*topic);
    } else {
      GameLog::LogError("Unable to fetch data for item topic because id " + record->id + " was not found");
    }
  }
}

void ResearchTopicManager::OnPostInitialization() {
  UpdateStatusForAllResearchTreeNodes();
  for (const auto& [id, node] : ResearchNodeManager::Instance()->researchNodeStatus) {
    // Appends to the lists, so this must run once; a second run would enter each node again and
    // inflate the totals of GetTreeAbsoluteCompletion.
    TopicNodeList.GetOrAdd(node->researchNodeData->topicid).push_back(node);
  }
}

void ResearchTopicManager::UpdateStatusForAllResearchTreeNodes() {
  for (const auto& [id, topic] : researchTopicStatus) {
    // The topic's own state is settled before its nodes are updated. The save waits until the loop
    // is over and so covers all topics.
    UpdateTopicStateByUnlockStatus(*topic);
    ResearchNodeManager::Instance()->UpdateTreeByTopicId(id, false);
  }
  SaveProfile();
}

void ResearchTopicManager::UpdateTopicStateByUnlockStatus(ResearchTopicStatus& topicStatus) {
  const bool isValid = ResearchTopicValidator::IsValid(*topicStatus.researchTopicData, false);
  // Only two cases go on: an unlocked topic that is dormant moves to the list, and a locked one
  // that isn't dormant becomes dormant. An unlocked topic in Processing gives true != false and is
  // left alone.
  if (isValid != (topicStatus.state == ResearchTopicStates::Dormant)) return;
  topicStatus.UpdateTopicState(isValid ? ResearchTopicStates::InList : ResearchTopicStates::Dormant);
}

void ResearchTopicManager::UpdateAllTopicStatesByUnlockStatus() {
  for (const auto& [id, topic] : researchTopicStatus) UpdateTopicStateByUnlockStatus(*topic);
}

std::shared_ptr<ResearchTopicStatus> ResearchTopicManager::TopicForQuery(const std::string& topicId) const {
  auto topic = researchTopicStatus.Get(topicId);
  if (!topic) {
    GameLog::LogErrorFormat(
        "Unable to retrieve if research topic with id {0} is valid because it doesn't exists in researchTopicStatus "
        "dictionary",
        topicId);
  }
  return topic;
}

// Checks the unlock conditions afresh instead of reading the stored state.
bool ResearchTopicManager::IsResearchTopicValid(const std::string& researchTopicId,
                                                bool checkNextResearchDeptLevel) const {
  const auto topic = TopicForQuery(researchTopicId);
  return topic && ResearchTopicValidator::IsValid(*topic->researchTopicData, checkNextResearchDeptLevel);
}

bool ResearchTopicManager::IsResearchTopicActive(const std::string& researchTopicId) const {
  const auto topic = TopicForQuery(researchTopicId);
  return topic && topic->state == ResearchTopicStates::Processing;
}

bool ResearchTopicManager::IsAnyResearchTopicActive() const {
  return std::ranges::any_of(researchTopicStatus,
                             [this](const auto& entry) { return IsResearchTopicActive(entry.first); });
}

// Looks at unlock conditions only, so a topic that is already in progress counts as well.
bool ResearchTopicManager::IsAnyTopicAvailable() const {
  return std::ranges::any_of(researchTopicStatus,
                             [this](const auto& entry) { return IsResearchTopicValid(entry.first); });
}

bool ResearchTopicManager::ResearchTopicIsOrHasBeenActive(const std::string& researchTopicId) const {
  const auto record = ProcessingTopics().Get(researchTopicId);
  return record && record->timesActive > 0;
}

int ResearchTopicManager::GetTreeCompletionPercentage(const std::string& topicId) const {
  const auto topic = researchTopicStatus.Get(topicId);
  if (!topic) {
    GameLog::LogErrorFormat("Couldn't find completion percentage for topic with id {0}, topic doesn't exist", topicId);
    return -1;
  }
  // Blank ids on the path are not counted as done. With 3 nodes done and 2 more below the last,
  // the longest path is 5, and the result is 60.
  const auto done =
      std::ranges::count_if(topic->currentCompletedPath, [](const std::string& id) { return !id.empty(); });
  return Percentage(static_cast<float>(done), static_cast<float>(GetActiveMaxPathLength(topicId)));
}

int ResearchTopicManager::GetActiveMaxPathLength(const std::string& topicId) const {
  const auto topic = researchTopicStatus.Get(topicId);
  if (!topic) {
    GameLog::LogErrorFormat(
        "Unable to retrieve MaxPathLength for topic with id {0}. It wasn't found inside TopicStatusList", topicId);
    return -1;
  }
  const std::vector<std::string>& path = topic->currentCompletedPath;
  if (path.empty()) return FindMaxThroughActivePath(topic->researchTopicData->rootnodeid, false, false);
  // The last completed node is in both counts, hence the -1. A path of 3 whose last node has 2
  // more below it gives 3 + 3 - 1 = 5.
  return FindMaxThroughAllNodes(path.back()) + static_cast<int>(path.size()) - 1;
}

// Counts nodes on all branches, while GetTreeCompletionPercentage follows one path.
std::pair<float, float> ResearchTopicManager::GetTreeAbsoluteCompletion(const std::string& topicId) const {
  const auto nodes = TopicNodeList.Get(topicId);
  return {std::ranges::count_if(nodes, &ResearchNodeStatus::IsResearchCompleted), nodes.size()};
}

int ResearchTopicManager::GetTreeAbsoluteCompletionPercentage(const std::string& topicId) const {
  const auto [completed, total] = GetTreeAbsoluteCompletion(topicId);
  return Percentage(completed, total);
}

bool ResearchTopicManager::AreAllEndNodesCompleted(const std::string& topicId) const {
  const auto topic = researchTopicStatus.Get(topicId);
  return topic && std::ranges::all_of(topic->researchTopicData->endnodeids, [](const std::string& id) {
           const auto node = NodeOf(id);
           // An end node without a status doesn't hold the topic back.
           return !node || node->IsResearchCompleted();
         });
}

bool ResearchTopicManager::AreAllEndNodeRewardsClaimedForTopic(const std::string& topicId) const {
  const auto topic = researchTopicStatus.Get(topicId);
  return topic && std::ranges::all_of(topic->researchTopicData->endnodeids, [](const std::string& id) {
           const auto record = ResearchNodeManager::ProcessingResearch().Get(id);
           // Here a missing record counts as unclaimed, the opposite of the check for completed
           // end nodes.
           return record && record->lastNodeRewardClaimed;
         });
}

bool ResearchTopicManager::IsReadyForReset(const std::string& topicId) const {
  return !TreeLevelUpEnabled && AreAllEndNodesCompleted(topicId) && AreAllEndNodeRewardsClaimedForTopic(topicId);
}

std::shared_ptr<ProfileResearchTopicData> ResearchTopicManager::RecordToRestart(const std::string& topicId) {
  if (!researchTopicStatus.Contains(topicId)) {
    GameLog::LogErrorFormat("Coulnd't find topic with id {0}", topicId);
    return nullptr;
  }
  if (!ProcessingTopics().Get(topicId)) {
    // A known topic without a record gets a new one, so the callers can rely on null meaning an
    // unknown topic.
    GameLog::LogWarning("Trying to level up a topic that isn't active in profile");
    Profile().saveResearchTopicProfileData(topicId, std::make_shared<ProfileResearchTopicData>(ProfileResearchTopicData{
                                                        .id = topicId, .state = ResearchTopicStates::InList}));
  }
  return ProcessingTopics().Get(topicId);
}

void ResearchTopicManager::Restart(ResearchTopicStatus& topic, ProfileResearchTopicData& record) {
  if (AreTreesReplayable) {
    // Nodes and both paths are put back before UpdateTreeByTopicId runs below, so that it works on
    // the restarted tree. With replay off they stay as they are, but the topic is still marked and
    // its tree updated.
    ResetTree(topic.id);
    topic.UpdateTopicState(ResearchTopicStates::InList);
    topic.currentCompletedPath.clear();
    record.currentCompletedPath.clear();
  }
  AddTopicAsRecentlyReset(topic.id);
  ResearchNodeManager::Instance()->UpdateTreeByTopicId(topic.id, true);
}

void ResearchTopicManager::LevelUpTree(const std::string& topicId) {
  // With level-up off, RecordToRestart isn't called, so no record is created either.
  const auto record = TreeLevelUpEnabled ? RecordToRestart(topicId) : nullptr;
  if (!record) return;
  ResearchTopicStatus& topic = *researchTopicStatus.At(topicId);
  if (AreTreesReplayable) {
    ++topic.treeLevel;
    ++record->treeLevel;
  }
  Restart(topic, *record);
  // Sent after the increase, so it carries the new level. With replay off the level is unchanged.
  AnalyticsManager::ResearchTopicLevelUp(record->treeLevel, record->id);
  // Raised last, so listeners find the tree already restarted.
  OnTreeReset(topicId);
}

// Works whether or not level-up is enabled, and leaves the tree level as it is.
void ResearchTopicManager::ResetCompleteTree(const std::string& topicId) {
  const auto record = RecordToRestart(topicId);
  if (!record) return;
  record->hasBeenReset = true;
  Restart(*researchTopicStatus.At(topicId), *record);
  OnTreeReset(topicId);
}

// Touches the nodes only; Restart takes care of the topic's state and paths.
void ResearchTopicManager::ResetTree(const std::string& topicId) {
  if (const auto topic = researchTopicStatus.Get(topicId)) ResetAllNodes(topic->researchTopicData->rootnodeid);
}

bool ResearchTopicManager::HasTopicBeenRecentlyReset(const std::string& topicId) const {
  return researchTopicStatus.Contains(topicId) && _recentlyReset.contains(topicId);
}

// Takes the id by value, because a coroutine can outlive the caller's string.
Routine ResearchTopicManager::OpenResearchTreeSceneByTopicId(std::string topicId) {
  const auto model = std::make_shared<ResearchTreeWindowSceneModel>();
  model->researchTopicStatus = researchTopicStatus.Get(topicId);
  if (!model->researchTopicStatus) {
    GameLog::LogErrorFormat("Unable to open research tree scene for topic id {0} because it wasn't found", topicId);
    co_return;
  }
  model->hospitalMainView = ActiveHospital();
  co_await Scenes().AddSceneAsync(model);
}

}  // namespace game
