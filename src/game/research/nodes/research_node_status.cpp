#include "game/research/nodes/research_node_status.h"

#include "game/content_data/rows/research_rows.h"
#include "game/profile/local_profile_data.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/topics/research_topic_manager.h"

namespace game {
namespace {

// The parents that exist.
std::vector<std::shared_ptr<ResearchNodeStatus>> ParentsOf(const ResearchNodeStatus& node) {
  std::vector<std::shared_ptr<ResearchNodeStatus>> parents;
  if (!node.researchNodeData) return parents;
  for (const std::string& id : node.researchNodeData->nodedependencyid) {
    if (auto parent = ResearchNodeManager::Instance()->researchNodeStatus.Get(id)) parents.push_back(std::move(parent));
  }
  return parents;
}

}  // namespace

ResearchNodeStatus::ResearchNodeStatus(RowPtr<ResearchNodesDataEntry> row) : id(row->entryid), researchNodeData(row) {
  for (size_t slot = 0; slot < row->staff.size() && row->staff[slot] != "NONE"; ++slot) {
    const std::string skill = ItemOr<std::string>(row->staffskillrequired, slot, "NONE");
    staffNeeded.push_back({EnumFromText<StaffCategory>(row->staff[slot]).value_or(StaffCategory::NONE),
                           EnumFromText<TrainingItemTypes>(skill).value_or(TrainingItemTypes::Max),
                           ItemOr(row->staffenergyrequired, slot, 0), ItemOr(row->staffskilllevelrequired, slot, 0)});
  }
}

bool ResearchNodeStatus::IsRoot() const {
  return researchNodeData && ItemOr<std::string>(researchNodeData->nodedependencyid, 0, "NONE") == "NONE";
}

bool ResearchNodeStatus::AreAllParentsLockedByPath() const {
  return !IsRoot() && std::ranges::all_of(ParentsOf(*this), &ResearchNodeStatus::IsLockedByPath);
}

bool ResearchNodeStatus::IsAnyParentCompleted() const {
  return IsRoot() || std::ranges::any_of(ParentsOf(*this), &ResearchNodeStatus::IsResearchCompleted);
}

int ResearchNodeStatus::Level() const {
  const auto topic =
      researchNodeData ? ResearchTopicManager::Instance()->researchTopicStatus.Get(researchNodeData->topicid) : nullptr;
  return topic ? topic->treeLevel : 0;
}

void ResearchNodeStatus::UpdateNodeState(ResearchNodeStates newState) {
  researchNodeState = newState;
  Profile().changeResearchNodeState(id, *this);
}

}  // namespace game
