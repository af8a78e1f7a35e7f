// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/content_data/store/data_manager.h"
#include "game/research/levels/leveled_game_boost.h"
#include "game/research/levels/research_tree_level_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/nodes/research_node_status.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/research/topics/research_topic_status.h"

namespace game {

// The result is 0 for every node. BoostIndicatorManager::UpdateBoostStatus passes it on to
// GetGameBoostById as the level of the boost it looks up.
int ResearchNodeStatus::Level() const {
  Pending("ResearchNodeStatus::Level");
  return 0;
}

void ResearchNodeManager::StartResearchData() {
  Pending("ResearchNodeManager::StartResearchData");
}

void ResearchNodeManager::OnPostInitialization() {
  Pending("ResearchNodeManager::OnPostInitialization");
}

void ResearchNodeManager::AssignHospitalController(Ref<HospitalMainViewController> controller) {
  Pending("ResearchNodeManager::AssignHospitalController");
}

// The empty pointer stands for no node that is running or waiting for its claim.
// BoostIndicatorManager::UpdateBoostStatus then takes its else branch, sets isAnyBoostActive to
// false and redraws the button with the research icon.
std::shared_ptr<ProfileResearchNodeData> ResearchNodeManager::GetFirstRunningOrWaitingForClaimResearchNode() {
  Pending("ResearchNodeManager::GetFirstRunningOrWaitingForClaimResearchNode");
  return {};
}

// The row pointer is empty whatever the staffID, so a caller has to test it before reading a field
// through it.
RowPtr<ResearchNodesDataEntry> ResearchNodeManager::GetRunningResearchDataOfStaff(int staffID) {
  Pending("ResearchNodeManager::GetRunningResearchDataOfStaff");
  return {};
}

bool ResearchTopicStatus::HasBeenReset() const {
  Pending("ResearchTopicStatus::HasBeenReset");
  return false;
}

void ResearchTopicManager::StartResearchData() {
  Pending("ResearchTopicManager::StartResearchData");
}

void ResearchTopicManager::OnPostInitialization() {
  Pending("ResearchTopicManager::OnPostInitialization");
}

void ResearchTopicManager::UpdateStatusForAllResearchTreeNodes() {
  Pending("ResearchTopicManager::UpdateStatusForAllResearchTreeNodes");
}

// Neither argument changes the result: a topic id gives false with or without
// checkNextResearchDeptLevel.
bool ResearchTopicManager::IsResearchTopicValid(const std::string& researchTopicId, bool checkNextResearchDeptLevel) {
  Pending("ResearchTopicManager::IsResearchTopicValid");
  return false;
}

bool ResearchTopicManager::IsResearchTopicActive(const std::string& researchTopicId) {
  Pending("ResearchTopicManager::IsResearchTopicActive");
  return false;
}

bool ResearchTopicManager::IsAnyResearchTopicActive() {
  Pending("ResearchTopicManager::IsAnyResearchTopicActive");
  return false;
}

// The result is 0 whatever the topicId, known or unknown.
int ResearchTopicManager::GetTreeCompletionPercentage(const std::string& topicId) {
  Pending("ResearchTopicManager::GetTreeCompletionPercentage");
  return 0;
}

void ResearchTreeLevelManager::StartResearchData() {
  Pending("ResearchTreeLevelManager::StartResearchData");
}

// The level does not enter into the result: levels 1 and 5 both give the effectmultiplier of the
// row that boostId names. The row is read without a test, so boostId has to be a key of
// BoostsDataMap.
float LeveledGameBoost::GameBoostPercent(int level) const {
  Pending("LeveledGameBoost::GameBoostPercent");
  return DataManager::Instance()->BoostsDataMap.At(boostId)->effectmultiplier;
}

// Reads timespan from the same row as GameBoostPercent, again whatever the level, and with the
// same need for a boostId that has a row.
float LeveledGameBoost::GameBoostTime(int level) const {
  return DataManager::Instance()->BoostsDataMap.At(boostId)->timespan;
}

void BoostIndicatorManager::CallIndicatorAction() {
  Pending("BoostIndicatorManager::CallIndicatorAction");
}

void BoostIndicatorManager::UpdateShowResearchButton() {
  Pending("BoostIndicatorManager::UpdateShowResearchButton");
}

void ResearchHelper::InsertResearchOffers(ResourcesOfferPopUpModel& model) {
  Pending("ResearchHelper::InsertResearchOffers");
}

}  // namespace game
