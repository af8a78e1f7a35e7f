#include "game/research/nodes/research_node_manager.h"

#include "engine/assets/localization.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/naming.h"
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/levels/leveled_research_node.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/reputation_handler.h"

namespace game {
namespace {

using State = ResearchNodeStates;

void ChangeState(ResearchNodeStatus& node, State state, std::string_view logFormat) {
  GameLog::LogFormat(logFormat, node.id, node.researchNodeState);
  node.UpdateNodeState(state);
}

bool HasSavedState(const std::string& id, State state) {
  const auto record = ResearchNodeManager::ProcessingResearch().Get(id);
  return record && record->nodeState == state;
}

void RefreshIndicator() {
  if (const auto indicator = BoostIndicatorManager::Instance()) indicator->UpdateBoostStatus();
}

// Rooms and idle staff belong to the view of the member's own hospital.
Ref<HospitalMainViewController> ViewOf(const std::string& hospitalId, Ref<HospitalMainViewController> fallback) {
  return HospitalPresenter::RunningHospitals().Get(hospitalId, fallback);
}

}  // namespace

OrderedMap<std::string, std::shared_ptr<ProfileResearchNodeData>>& ResearchNodeManager::ProcessingResearch() {
  return Profile().ListResearchNodes;
}

void ResearchNodeManager::StartResearchData() {
  for (const auto& [id, row] : Design().ResearchNodesDataMap) {
    researchNodeStatus.Set(id, std::make_shared<ResearchNodeStatus>(row));
  }
  ProcessingResearch().RemoveIf([](const std::string&, const auto& record) { return !record; });
  for (const auto& record : ProcessingResearch().Values()) {
    record->staffIds.resize(ProfileResearchNodeData::kStaffSlots, kNoStaff);
    if (const auto node = researchNodeStatus.Get(record->id)) RestoreNode(*node, *record);
  }
  GameBoostsManager::Instance()->OnGameBoostEnd.AddUnique(this, &ResearchNodeManager::UpdateNodeStateOnBoostExpiration);
}

void ResearchNodeManager::RestoreNode(ResearchNodeStatus& node, const ProfileResearchNodeData& record) {
  const auto boost = GameBoostsManager::Instance()->GetGameBoostById(node.researchNodeData->boostid, node.Level());
  const bool ranOut = record.nodeState == State::Processing && boost && boost->HasStarted() && boost->HasExpired();
  node.UpdateNodeState(ranOut ? State::CompletedWaitPrize : record.nodeState);
  if (!node.IsResearchRunningOrWaiting()) return;
  for (const int staffId : record.staffIds) {
    if (staffId >= 1) UsedStaffManager::Instance()->Add(staffId, StaffAssignationType::ResearchNode, record.id);
  }
}

void ResearchNodeManager::OnPostInitialization() {
  for (const auto& [id, node] : researchNodeStatus) {
    for (const std::string& parentId : node->researchNodeData->nodedependencyid) {
      const auto parent = researchNodeStatus.Get(parentId);
      if (!parent) continue;
      // Every walk of a tree is recursive, so a link that would close a circle is left out.
      if (LeadsTo(*node, *parent)) {
        GameLog::LogErrorFormat("Research node {0} cannot follow {1}, which follows it", id, parentId);
      } else {
        parent->nextNodeId.push_back(id);
      }
    }
  }
}

bool ResearchNodeManager::LeadsTo(const ResearchNodeStatus& from, const ResearchNodeStatus& to) const {
  return &from == &to || std::ranges::any_of(from.nextNodeId, [&](const std::string& id) {
    return LeadsTo(*researchNodeStatus.At(id), to);
  });
}

void ResearchNodeManager::UpdateTreeByTopicId(const std::string& topicId, bool saveToProfile) {
  const auto topics = ResearchTopicManager::Instance();
  const auto topic = topics->researchTopicStatus.Get(topicId);
  if (!topic) {
    return GameLog::LogErrorFormat("Unable to update tree for topic with di {0} because it doesn't exists", topicId);
  }
  UpdateTreeByRootId(topic->researchTopicData->rootnodeid, topics->LockByPathEnabled);
  OnUpdatedResearchTree(topicId);
  if (saveToProfile) SaveProfile();
}

void ResearchNodeManager::UpdateTreeByRootId(const std::string& rootNodeId, bool lockByPath) {
  const auto node = researchNodeStatus.Get(rootNodeId);
  if (!node) return;
  UpdateOwnState(*node, lockByPath);
  UpdateStateFromParents(*node, lockByPath);
  for (const std::string& child : node->nextNodeId) UpdateTreeByRootId(child, lockByPath);
}

void ResearchNodeManager::UpdateOwnState(ResearchNodeStatus& node, bool lockByPath) {
  const bool isDormant = node.researchNodeState == State::Dormant;
  if (!ResearchTopicManager::Instance()->IsResearchTopicValid(node.researchNodeData->topicid)) {
    if (isDormant) return;
    ChangeState(node, State::Dormant,
                "Node with id: {0} has been set to Dormant because is not valid. Previous state: {1}");
  } else if (node.IsRoot() && isDormant) {
    ChangeState(node, State::InList,
                "Node with id {0} has been set to [InList] because it doesn't have parents. Previous state: {1}");
  } else if (lockByPath) {
    if (!node.AreAllParentsLockedByPath() || node.IsLockedByPath()) return;
    ChangeState(
        node, State::LockedByPath,
        "Node with id {0} has been set to [LockedByPath] because all their parents are locked. Previous state: {1}");
  } else if (node.IsLockedByPath()) {
    node.UpdateNodeState(node.IsAnyParentCompleted() ? State::InList : State::Dormant);
  }
}

void ResearchNodeManager::UpdateStateFromParents(ResearchNodeStatus& node, bool lockByPath) {
  for (const std::string& parentId : node.researchNodeData->nodedependencyid) {
    const auto parent = researchNodeStatus.Get(parentId);
    const bool isReached = parentId == "NONE" || (parent && parent->IsResearchCompleted());
    if (isReached && node.researchNodeState == State::Dormant) {
      return ChangeState(
          node, State::InList,
          "Node with id {0} has been set to [InList] because previous node is completed. Previous state: {1}");
    }
    if (lockByPath && IsCurrentNodeLockedByPath(parent.get(), node)) return node.UpdateNodeState(State::LockedByPath);
  }
}

bool ResearchNodeManager::IsCurrentNodeLockedByPath(const ResearchNodeStatus* parentNode,
                                                    const ResearchNodeStatus& nodeToCheck) const {
  return parentNode && std::ranges::any_of(parentNode->nextNodeId, [&](const std::string& id) {
           const auto sibling = researchNodeStatus.Get(id);
           return id != nodeToCheck.id && sibling && (sibling->IsResearchRunning() || sibling->IsResearchEnded());
         });
}

std::shared_ptr<ResearchTopicStatus> ResearchNodeManager::TopicOrError(const ResearchNodeStatus& node) const {
  const std::string& topicId = node.researchNodeData->topicid;
  auto topic = ResearchTopicManager::Instance()->researchTopicStatus.Get(topicId);
  if (!topic) {
    GameLog::LogErrorFormat(
        "Research node contains incorrect research topic id, couldn't find research topic with id {0}", topicId);
  }
  return topic;
}

bool ResearchNodeManager::StartResearchNode(const ProfileResearchNodeData& researchNodeData) {
  const auto node = researchNodeStatus.Get(researchNodeData.id);
  const auto topic = node ? TopicOrError(*node) : nullptr;
  if (!topic) return false;
  const ResearchNodesDataEntry& row = *node->researchNodeData;
  if (!HasStaffAndEnergy(researchNodeData) || !HasEnoughResources(row) || !HasEnoughCurrency(row)) {
    GameLog::LogWarning(
        "Trying to start a research node without meeting the staff, energy, currency or resource conditions");
    return false;
  }
  node->UpdateNodeState(State::Processing);
  topic->UpdateTopicState(ResearchTopicStates::Processing);

  const LeveledResearchNode leveled(node->id);
  const std::string location = Format("{0} - {1} ", Translate(topic->researchTopicData->title), Translate(row.title));
  EmployStaff(researchNodeData, leveled.StaffEnergyRequired(true), location);
  for (const auto& [type, amount] : ResearchHelper::ByResourceType(leveled.ResourceAmountRequired())) {
    ResearchHelper::Item(type)->Balance(-amount, "Item Used", location, "Research");
  }
  GameData::Currencies()->Item(CurrencyTypes::SoftCurrency)->Balance(-leveled.CurrencyCost(), "Research", location);
  ReputationHandler::UpdateReputation(GetReputationRewardForNode(row), true, PlayerDataUpdateReasons::Collection,
                                      node->id, "Research Reward");
  SaveProfile();
  return true;
}

void ResearchNodeManager::EmployStaff(const ProfileResearchNodeData& record, const std::vector<int>& energies,
                                      const std::string& location) {
  for (size_t slot = 0; slot < record.staffIds.size(); ++slot) {
    const int staffId = record.staffIds[slot];
    const auto staff = staffId >= 0 ? Profile().GetStaffProfileDataByID(staffId) : nullptr;
    if (!staff) continue;
    UsedStaffManager::Instance()->Add(staffId, StaffAssignationType::ResearchNode, record.id, location, true);
    if (slot < energies.size()) staff->updateEnergy(static_cast<float>(-energies[slot]));
    if (const auto room = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId)) {
      ViewOf(room->HospitalId, hospitalController)->RemoveStaffFromDepartment(room->RoomNumber, staffId);
    }
    if (const auto view = ViewOf(staff->InHospitalId, hospitalController)) {
      view->staffEnergyRegenerator->onStaffAssignedToTask(staff);
    }
  }
}

bool ResearchNodeManager::ClaimResearchNode(ProfileResearchNodeData& researchNodeData) {
  const auto node = researchNodeStatus.Get(researchNodeData.id);
  const auto topic = node ? TopicOrError(*node) : nullptr;
  if (!topic) return false;
  const std::string& boostId = node->researchNodeData->boostid;
  if (!GameBoostsManager::Instance()->IsGameBoostCompleted(boostId) &&
      researchNodeData.nodeState != State::CompletedWaitPrize) {
    GameLog::LogErrorFormat("Boost {0} associated to research node {1} isn't completed", boostId, node->id);
    return false;
  }
  GameBoostsManager::Instance()->EndCompletedGameBoost(boostId);
  topic->UpdateTopicState(node->IsLeaf() ? ResearchTopicStates::PathCompleted : ResearchTopicStates::Completed);
  node->UpdateNodeState(State::Completed);
  topic->AddCompletedNode(node->id);
  for (const std::string& child : node->nextNodeId) AddTreeNodeAsRecentlyUnlocked(child);

  for (int& slot : researchNodeData.staffIds) {
    const int staffId = std::exchange(slot, kNoStaff);
    if (staffId < 0) continue;
    UsedStaffManager::Instance()->Remove(staffId, StaffAssignationType::ResearchNode);
    const auto staff = Profile().GetStaffProfileDataByID(staffId);
    const auto view = staff ? ViewOf(staff->InHospitalId, hospitalController) : nullptr;
    if (view) view->staffEnergyRegenerator->onStaffUnassignedFromTask(staff);
  }
  OnResearchNodeClaim(node->id);
  SaveProfile();
  RefreshIndicator();
  return true;
}

void ResearchNodeManager::UpdateNodeStateOnBoostExpiration(const std::shared_ptr<GameBoostStatus>& boost) {
  const auto record = GetFirstRunningOrWaitingForClaimResearchNode();
  const auto node = boost->linkedNode();
  if (record && node && record->id == node->id && boost->HasExpired()) node->UpdateNodeState(State::CompletedWaitPrize);
  RefreshIndicator();
}

void ResearchNodeManager::CheckResearchCompletion() {
  const auto boosts = GameBoostsManager::Instance();
  for (const auto& [id, record] : ProcessingResearch()) {
    const auto node = researchNodeStatus.Get(record->id);
    if (!node || !node->IsResearchRunning()) continue;
    const std::string& boostId = node->researchNodeData->boostid;
    const auto running = boosts->GetFirstActiveGameBoost(true);
    const bool ranOut =
        running && running->boostData && running->boostData->entryid == boostId && running->HasExpired();
    if (ranOut || boosts->IsGameBoostCompleted(boostId)) node->UpdateNodeState(State::CompletedWaitPrize);
  }
}

bool ResearchNodeManager::HasStaffAndEnergy(const ProfileResearchNodeData& researchNodeData) const {
  const auto node = researchNodeStatus.Get(researchNodeData.id);
  if (!node) return false;
  const LeveledResearchNode leveled(node->id);
  return MissionManager::hasStaffAndEnergy(researchNodeData.staffIds, node->researchNodeData->staff,
                                           leveled.StaffEnergyRequired(false),
                                           node->researchNodeData->staffskillrequired, leveled.StaffSkillLevel());
}

bool ResearchNodeManager::HasEnoughResources(const ResearchNodesDataEntry& nodeData) const {
  const auto needed = ResearchHelper::ByResourceType(LeveledResearchNode(nodeData.entryid).ResourceAmountRequired());
  return std::ranges::all_of(
      needed, [](const auto& need) { return ResearchHelper::Item(need.first)->CurrentAmount() >= need.second; });
}

bool ResearchNodeManager::HasEnoughCurrency(const ResearchNodesDataEntry& nodeData) const {
  return BalanceOf(CurrencyTypes::SoftCurrency) >= LeveledResearchNode(nodeData.entryid).CurrencyCost();
}

bool ResearchNodeManager::CanStartResearch(const ResearchNodesDataEntry& nodeData) const {
  const auto record = ProcessingResearch().Get(nodeData.entryid);
  return record && HasStaffAndEnergy(*record) && HasEnoughResources(nodeData) && HasEnoughCurrency(nodeData);
}

int ResearchNodeManager::GetReputationRewardForNode(const ResearchNodesDataEntry& nodeData) const {
  const auto consumables = ConsumableManager::Instance();
  const auto reward = static_cast<float>(LeveledResearchNode(nodeData.entryid).ReputationReward());
  return CeilToInt(consumables->IsCampaignEffectActive() ? reward * consumables->GetCampaignEffectAmount() : reward);
}

std::shared_ptr<ProfileResearchNodeData> ResearchNodeManager::GetFirstRunningOrWaitingForClaimResearchNode() const {
  for (const auto& [id, record] : ProcessingResearch()) {
    if (!record || !researchNodeStatus.Contains(record->id)) continue;
    if (record->nodeState == State::Processing || record->nodeState == State::CompletedWaitPrize) return record;
  }
  return nullptr;
}

bool ResearchNodeManager::IsResearchNodeActive(const std::string& id) const {
  return HasSavedState(id, State::Processing);
}

bool ResearchNodeManager::IsResearchNodeCompleted(const std::string& id) const {
  return HasSavedState(id, State::Completed);
}

bool ResearchNodeManager::IsStaffAssignedToResearch(int staffId) const {
  return UsedStaffManager::Instance()->IsBusy(staffId, StaffAssignationType::ResearchNode);
}

RowPtr<ResearchNodesDataEntry> ResearchNodeManager::GetRunningResearchDataOfStaff(int staffID) const {
  RowPtr<ResearchNodesDataEntry> found;
  if (!IsStaffAssignedToResearch(staffID)) return found;
  for (const auto& [id, record] : ProcessingResearch()) {
    const auto node = researchNodeStatus.Get(record->id);
    // The slots of a study that was never started, or is over, may still name the member.
    const bool isUnderWay = node && node->IsResearchRunningOrWaiting();
    if (isUnderWay && std::ranges::count(record->staffIds, staffID)) found = node->researchNodeData;
  }
  return found;
}

bool ResearchNodeManager::HasTreeNodeBeenRecentlyUnlocked(const std::string& nodeId) const {
  return researchNodeStatus.Contains(nodeId) && _recentlyUnlocked.contains(nodeId);
}

}  // namespace game
