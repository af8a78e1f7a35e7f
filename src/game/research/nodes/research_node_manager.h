#pragma once

#include "game/app_core/singleton.h"
#include "game/research/nodes/research_node_status.h"

namespace game {

class HospitalMainViewController;
struct GameBoostStatus;
struct ResearchTopicStatus;

// Keeps the state of every research node, and starts, completes and claims them.
class ResearchNodeManager : public Singleton<ResearchNodeManager> {
 public:
  void StartResearchData();
  // Gives each node its children.
  void OnPostInitialization();
  void AssignHospitalController(Ref<HospitalMainViewController> controller) { hospitalController = controller; }

  void UpdateTreeByTopicId(const std::string& topicId, bool saveToProfile);
  void UpdateTreeByRootId(const std::string& rootNodeId, bool lockByPath);
  // Whether another branch below the parent has been taken.
  bool IsCurrentNodeLockedByPath(const ResearchNodeStatus* parentNode, const ResearchNodeStatus& nodeToCheck) const;

  // Takes the costs and the staff, and pays the reputation. The caller then starts the node's boost.
  bool StartResearchNode(const ProfileResearchNodeData& researchNodeData);
  // Frees the staff. The caller then updates the tree.
  bool ClaimResearchNode(ProfileResearchNodeData& researchNodeData);
  void CheckResearchCompletion();

  bool HasStaffAndEnergy(const ProfileResearchNodeData& researchNodeData) const;
  bool HasEnoughResources(const ResearchNodesDataEntry& nodeData) const;
  bool HasEnoughCurrency(const ResearchNodesDataEntry& nodeData) const;
  bool CanStartResearch(const ResearchNodesDataEntry& nodeData) const;
  int GetReputationRewardForNode(const ResearchNodesDataEntry& nodeData) const;

  std::shared_ptr<ProfileResearchNodeData> GetFirstRunningOrWaitingForClaimResearchNode() const;
  bool IsResearchNodeActive(const std::string& id) const;
  bool IsResearchNodeCompleted(const std::string& id) const;
  bool IsStaffAssignedToResearch(int staffId) const;
  RowPtr<ResearchNodesDataEntry> GetRunningResearchDataOfStaff(int staffID) const;

  // The nodes that a claim has made reachable and that the tree screen has yet to show unlocking.
  bool AddTreeNodeAsRecentlyUnlocked(const std::string& nodeId) { return _recentlyUnlocked.insert(nodeId).second; }
  void RemoveTreeNodeAsRecentlyUnlocked(const std::string& nodeId) { _recentlyUnlocked.erase(nodeId); }
  bool HasTreeNodeBeenRecentlyUnlocked(const std::string& nodeId) const;

  // The profile's records, by node id.
  static OrderedMap<std::string, std::shared_ptr<ProfileResearchNodeData>>& ProcessingResearch();

  OrderedMap<std::string, std::shared_ptr<ResearchNodeStatus>> researchNodeStatus;
  Ref<HospitalMainViewController> hospitalController;
  // Carries the topic id.
  Event<const std::string&> OnUpdatedResearchTree;
  // Carries the node id.
  Event<const std::string&> OnResearchNodeClaim;

 private:
  void RestoreNode(ResearchNodeStatus& node, const ProfileResearchNodeData& record);
  bool LeadsTo(const ResearchNodeStatus& from, const ResearchNodeStatus& to) const;
  void UpdateOwnState(ResearchNodeStatus& node, bool lockByPath);
  void UpdateStateFromParents(ResearchNodeStatus& node, bool lockByPath);
  void UpdateNodeStateOnBoostExpiration(const std::shared_ptr<GameBoostStatus>& boost);
  void EmployStaff(const ProfileResearchNodeData& record, const std::vector<int>& energies,
                   const std::string& location);
  std::shared_ptr<ResearchTopicStatus> TopicOrError(const ResearchNodeStatus& node) const;

  std::set<std::string> _recentlyUnlocked;
};

}  // namespace game
