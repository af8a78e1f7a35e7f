#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/research_rows.h"
#include "game/research/nodes/research_node_status.h"

namespace game {

class HospitalMainViewController;
class ResearchTreeWindowSceneController;
struct ResearchTopicStatus;

// What a connection's animator is told.
enum class TreeConnectionState { None, RecentlyUnlocked, Unlocked };

// The lines that can leave a card, and the points at which cards meet.
struct NodeConnections {
  struct NodeConfig {
    void Describe(Fields& fields) { FIELDS(fields, container, connectionPoint); }
    Ref<Object> container;
    Ref<RectTransform> connectionPoint;
  };

  void Describe(Fields& fields) { FIELDS(fields, connectionsAnimator, configs); }
  void Reset() const;

  Ref<Animator> connectionsAnimator;
  OrderedMap<NodeBranchConfiguration, NodeConfig> configs;
};

// The parts of a card that show in each state.
struct NodeStatesConfig {
  void Describe(Fields& fields);
  void SetState(ResearchNodeStates state, bool treeCompleted) const;

  Ref<Animator> statesAnimator;
  std::vector<CanvasGroupConfig> dormantState, inListState, CompletedState, lastNodeLocked, lastNodeAvailable,
      nodeUnlockedState;
  Ref<CanvasGroup> objectsToGreyoutOnCancelState;
};

// One card of a research tree: a node, or the reward at the end of a branch.
class ResearchTreeItem : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(Ref<ResearchTreeWindowSceneController> controller, std::shared_ptr<ResearchNodeStatus> node,
                  Ref<HospitalMainViewController> hospitalView, bool isRewardNode, Action goBackCb);

  void ResetConnections() { _nodeConnections.Reset(); }
  // Puts the child's card in its place beside this one.
  void ConnectNode(Ref<ResearchTreeItem> child);
  // Lights the line to a child if the way to it is open.
  void LightConnection(Ref<ResearchTreeItem> child, NodeBranchConfiguration direction);
  void SetActiveConnection(NodeBranchConfiguration direction);
  void TriggerUnlockAnimationForChildUsingConnection(NodeBranchConfiguration direction);
  void OnClick();

  std::shared_ptr<ResearchNodeStatus> NodeStatus;
  bool IsRewardNode = false;

 private:
  bool IsLastNodeState() const;
  bool CanShowTreeCompletedState() const;
  void DrawState(ResearchNodeStates state);
  void DescribeNode();
  void FetchRewardData();
  void OpenDetails(bool withHighlights);
  void ClaimTreeRewards();
  static Routine WaitAndSetState(Ref<ResearchTreeItem> card, ResearchNodeStates state);

  Ref<Text> _titleLabel, _requiredStaffMembersAmount, _boostDuration, _boostIncreasePercent, _rewardAmountLabel;
  std::vector<Ref<Object>> _requiredResourceIcons;
  Ref<Image> _boostIconContainer, _rewardSpriteContainer;
  std::vector<PicturePtr> _boostIcons;
  NodeConnections _nodeConnections;
  NodeStatesConfig _nodeStatesContainer;

  Ref<ResearchTreeWindowSceneController> _controller;
  Ref<HospitalMainViewController> _hospitalMainView;
  std::shared_ptr<ResearchTopicStatus> _researchTopic;
  OrderedMap<NodeBranchConfiguration, Ref<ResearchTreeItem>> _childNodes;
  ResearchNodeStates _nodeState = ResearchNodeStates::Dormant;  // As shown.
  MissionRewardType _rewardType = MissionRewardType::Max;
  std::string _rewardAmountText;
  Action _goBackCb;
  bool _alreadyClaimed = false;
};

// Unlocks the next card when the line to it has nearly lit up.
class ResearchTreeNodeConnectionStateHandler : public StateBehaviour {
 public:
  void Describe(Fields& fields) override { FIELDS(fields, _branchConnection); }
  void OnStateEnter(Animator& /*animator*/, const AnimatorStateInfo& /*state*/) override { _eventCalled = false; }
  void OnStateUpdate(Animator& animator, const AnimatorStateInfo& state) override;
  void OnStateExit(Animator& animator, const AnimatorStateInfo& state) override;

 private:
  NodeBranchConfiguration _branchConnection = NodeBranchConfiguration::None;
  bool _eventCalled = false;
};

// The direction of a node from its parent with this index; None if the row gives none.
NodeBranchConfiguration BranchDirection(const ResearchNodeStatus& node, size_t parentIndex);

}  // namespace game
