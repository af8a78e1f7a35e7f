/*
 * Draws one card of a research tree, places it beside its parent, lights the lines to its children
 * and pays out the reward at the end of a branch. Initialize picks the state to draw and then
 * fills in either the node's details or its reward, so it must run before cards are connected,
 * which reads NodeStatus. Each card remembers its children by direction; when a line's animation
 * is nearly done, the state handler uses that to reveal the child. Clicks follow _nodeState, which
 * opens the details or claims the reward.
 */
#include "game/research/screens/research_tree_item.h"

#include "engine/assets/localization.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/missions/story/mission_manager.h"
#include "game/research/levels/leveled_research_node.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/screens/research_tree_window_scene_controller.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

using Direction = NodeBranchConfiguration;
using State = ResearchNodeStates;

constexpr const char* kTutorialNodeId = "008.001";
// Compared with the animator's normalizedTime, so 0.9 means that nine tenths of the line's clip
// have played.
constexpr float kUnlockAtShareOfLine = 0.9f;
constexpr float kRewardDelaySeconds = 0.25f;
constexpr float kUnlockSeconds = 0.5f;

// Tells which point of a child's card touches the parent. All three rightward directions end at
// the child's Left point: a child placed TopRight joins the parent's TopRight point with its own
// Left one. A direction not listed, such as None, is logged and treated as Left.
Direction OppositeOf(Direction direction) {
  switch (direction) {
    case Direction::Right:
    case Direction::TopRight:
    case Direction::BottomRight: return Direction::Left;
    case Direction::Top: return Direction::Bottom;
    case Direction::Bottom: return Direction::Top;
    default:
      GameLog::LogWarning("Unhandled opposite connection request " + EnumName(direction) +
                          ". Returning default state: Left");
      return Direction::Left;
  }
}

}  // namespace

// The names run parallel to the parents in nodedependencyid. With one name and two parents, index
// 0 is parsed and index 1 gives None; a name that can't be parsed gives None as well, so callers
// have a single missing case to handle.
Direction BranchDirection(const ResearchNodeStatus& node, size_t parentIndex) {
  const std::vector<std::string>& names = node.researchNodeData->nodebranchconfiguration;
  return parentIndex < names.size() ? EnumFromText<Direction>(names[parentIndex]).value_or(Direction::None)
                                    : Direction::None;
}

void NodeConnections::Reset() const {
  for (const auto& [direction, config] : configs) {
    // Left is the side on which a card meets its parent, not a line leading to a child, so it is
    // left as it is.
    if (direction == Direction::Left) continue;
    config.container->SetActive(false);
    connectionsAnimator->SetInteger(EnumName(direction), static_cast<int>(TreeConnectionState::None));
  }
}

void NodeStatesConfig::Describe(Fields& fields) {
  FIELDS(fields, statesAnimator, dormantState, inListState, CompletedState, lastNodeLocked, lastNodeAvailable,
         nodeUnlockedState, objectsToGreyoutOnCancelState);
}

// Turns on the group of the given state and turns off the others. The unlocked group is the
// exception, as a completed tree shows it in every state: InList with treeCompleted set shows both
// inListState and nodeUnlockedState.
void NodeStatesConfig::SetState(State state, bool treeCompleted) const {
  const std::pair<const std::vector<CanvasGroupConfig>&, bool> groups[] = {
      {dormantState, state == State::Dormant},
      {inListState, state == State::InList},
      {CompletedState, state == State::Completed},
      {lastNodeLocked, state == State::LastNodeLocked},
      {lastNodeAvailable, state == State::LastNodeAvailable},
      {nodeUnlockedState, state == State::Completed || treeCompleted}};
  // Hiding comes first, because a part may belong to several states.
  for (const bool showing : {false, true}) {
    // Take a part listed in both inListState and CompletedState, drawn as InList. A single pass
    // would show it for the first group and hide it again for the second; with two passes the
    // hiding is over before the showing starts.
    for (const auto& [parts, isShown] : groups) {
      if (isShown != showing) continue;
      for (const CanvasGroupConfig& part : parts) part.SetActive(isShown);
    }
  }
}

void ResearchTreeItem::Describe(Fields& fields) {
  FIELDS(fields, _titleLabel, _requiredStaffMembersAmount, _boostDuration, _boostIncreasePercent, _rewardAmountLabel,
         _requiredResourceIcons, _boostIconContainer, _rewardSpriteContainer, _boostIcons, _nodeConnections,
         _nodeStatesContainer);
  METHODS(fields, OnClick);
}

// Runs again on the same card whenever the tree is refreshed, so what it sets must bear repeating.
// It leaves _alreadyClaimed alone, which keeps a claimed reward from being claimed again after a
// refresh.
void ResearchTreeItem::Initialize(Ref<ResearchTreeWindowSceneController> controller,
                                  std::shared_ptr<ResearchNodeStatus> node,
                                  Ref<HospitalMainViewController> hospitalView, bool isRewardNode, Action goBackCb) {
  _controller = controller;
  NodeStatus = node;
  _hospitalMainView = hospitalView;
  IsRewardNode = isRewardNode;
  _goBackCb = std::move(goBackCb);
  _researchTopic = ResearchTopicManager::Instance()->researchTopicStatus.Get(node->researchNodeData->topicid);
  // A path lock overrides the node's own state: a reward becomes LastNodeLocked and an ordinary
  // node InList, which DrawState then greys out. Without the lock the node's state is taken
  // unchanged.
  _nodeState = !node->IsLockedByPath() ? node->researchNodeState : isRewardNode ? State::LastNodeLocked : State::InList;

  // Such a card is drawn Dormant until the line from its parent has lit up and reveals it. The
  // root has no incoming line and rewards are skipped by the line's trigger, so either would stay
  // Dormant if it were held back here.
  const bool unlocksSoon = !IsLastNodeState() && !node->IsRoot() &&
                           ResearchNodeManager::Instance()->HasTreeNodeBeenRecentlyUnlocked(node->id);
  DrawState(unlocksSoon ? State::Dormant : _nodeState);
  if (!isRewardNode) return DescribeNode();

  FetchRewardData();
  _titleLabel->SetText("");
  // Max stands for no valid reward. FetchRewardData has already logged the reason, and
  // ClaimTreeRewards refuses such a card.
  if (_rewardType == MissionRewardType::Max) return;
  _rewardSpriteContainer->SetPicture(MissionRewardConfig::GetSpriteForRewardType(_rewardType, _rewardAmountText, -1));
  _rewardAmountLabel->SetText(
      Constants::GetCultureLocalizedAmount(MissionManager::ParseRewardAmount(_rewardType, _rewardAmountText)));
}

bool ResearchTreeItem::IsLastNodeState() const {
  return _nodeState == State::LastNodeLocked || _nodeState == State::LastNodeAvailable;
}

// Applies only while trees don't level up; with levels enabled, a reset tree is drawn by the
// states of its nodes. A topic that wasn't found counts as not completed.
bool ResearchTreeItem::CanShowTreeCompletedState() const {
  return !ResearchTopicManager::Instance()->TreeLevelUpEnabled && _researchTopic && _researchTopic->HasBeenReset();
}

void ResearchTreeItem::DrawState(State state) {
  _nodeStatesContainer.SetState(state, CanShowTreeCompletedState());
  // Nodes locked by path share their parts with open cards or locked rewards, so this grey is what
  // tells them apart.
  _nodeStatesContainer.objectsToGreyoutOnCancelState->greyed = NodeStatus->IsLockedByPath();
}

void ResearchTreeItem::DescribeNode() {
  const ResearchNodesDataEntry& row = *NodeStatus->researchNodeData;
  _titleLabel->SetText(Translate(row.title));
  if (const auto boost = Design().BoostsDataMap.Get(row.boostid)) {
    const LeveledResearchNode leveled(row.entryid);
    _boostDuration->SetText(Constants::formatTime(TimeSpan::FromMinutes(leveled.GameBoostTime())));
    _boostIncreasePercent->SetText(Format("{0:0%}", leveled.GameBoostPercent()));
    _boostIconContainer->SetPicture(PictureFor(_boostIcons, boost->gameboosttype));
  }
  // Icons and amounts are matched by position, and an icon without a positive amount is hidden.
  // With three icons and amounts of 2 and 0, only the first shows; the missing third amount counts
  // as none.
  for (size_t i = 0; i < _requiredResourceIcons.size(); ++i) {
    _requiredResourceIcons[i]->SetActive(i < row.resourceamountrequired.size() && row.resourceamountrequired[i] > 0);
  }
  _requiredStaffMembersAmount->SetText(std::to_string(NodeStatus->staffNeeded.size()));
  if (row.entryid == kTutorialNodeId) {
    VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::ResearchNode, "", {this, [this] { OpenDetails(true); }});
  }
}

void ResearchTreeItem::FetchRewardData() {
  // Cleared first, so that each early return below leaves the card without a valid reward, even if
  // an earlier call had found one.
  _rewardType = MissionRewardType::Max;
  const std::string& endNodeId = NodeStatus->researchNodeData->nodedependencyid.at(0);
  if (!_researchTopic) {
    return GameLog::LogErrorFormat("Unable to give rewards because there is no topic info related to topic id: {0}",
                                   NodeStatus->researchNodeData->topicid);
  }
  const ResearchTopicDataEntry& topic = *_researchTopic->researchTopicData;
  // The end node's position in endnodeids also selects its reward: the node at index 1 takes
  // rewardtypes[1] and rewardamounts[1]. An id that isn't found gives an index equal to the size,
  // which the next test catches.
  const size_t index = std::ranges::find(topic.endnodeids, endNodeId) - topic.endnodeids.begin();
  if (index == topic.endnodeids.size()) {
    return GameLog::LogErrorFormat(
        "Unable to give rewards because end node id {0} wasn't found in research topic definition {1}", endNodeId,
        topic.entryid);
  }
  // "-1" marks a missing amount, whether the list is too short or the data says so. It keeps the
  // type at Max, so the reward counts as invalid.
  _rewardAmountText = index < topic.rewardamounts.size() ? topic.rewardamounts[index] : "-1";
  if (index < topic.rewardtypes.size() && _rewardAmountText != "-1") {
    _rewardType = EnumFromText<MissionRewardType>(topic.rewardtypes[index]).value_or(MissionRewardType::Max);
  }
  if (_rewardType == MissionRewardType::Max) {
    GameLog::LogErrorFormat("Unable to fetch data for reward. Invalid data found. Parent: {0}", endNodeId);
  }
}

void ResearchTreeItem::ConnectNode(Ref<ResearchTreeItem> child) {
  // Index 0, because a card with several parents is placed by its first one only.
  const Direction direction = BranchDirection(*child->NodeStatus, 0);
  const auto* from = _nodeConnections.configs.Find(direction);
  const auto* to = child->_nodeConnections.configs.Find(OppositeOf(direction));
  if (!from || !to) return GameLog::LogError("Unable to find config of type: " + EnumName(direction));
  const Ref<RectTransform> card = RectOf(child);
  // Shifts the card by the gap between the two points so that they coincide. With the card at x
  // 100, its point at 80 and the parent's point at 300, the card moves to 100 + 300 - 80 = 320,
  // which takes its point to 300.
  card->SetWorldPosition(card->WorldPosition() + from->connectionPoint->WorldPosition() -
                         to->connectionPoint->WorldPosition());
}

void ResearchTreeItem::LightConnection(Ref<ResearchTreeItem> child, Direction direction) {
  // Stored even when the line stays dark, since the animation's callback knows only a direction
  // and finds the child through this map.
  _childNodes.Set(direction, child);
  TreeConnectionState state = TreeConnectionState::None;
  if (NodeStatus->IsResearchEnded() && child->NodeStatus->IsPartOfCurrentUnlockedPath()) {
    const bool isNew = ResearchNodeManager::Instance()->HasTreeNodeBeenRecentlyUnlocked(child->NodeStatus->id);
    state = isNew ? TreeConnectionState::RecentlyUnlocked : TreeConnectionState::Unlocked;
  }
  // The animator has one integer per direction, named after it. A newly opened child to the right
  // sets "Right" to 1, one opened earlier sets it to 2, and a closed way sets it to 0.
  _nodeConnections.connectionsAnimator->SetInteger(EnumName(direction), static_cast<int>(state));
}

void ResearchTreeItem::SetActiveConnection(Direction direction) {
  const auto* config = _nodeConnections.configs.Find(direction);
  if (!config) return GameLog::LogError("Unable to find config of type: " + EnumName(direction));
  config->container->SetActive(true);
}

void ResearchTreeItem::TriggerUnlockAnimationForChildUsingConnection(Direction direction) {
  const Ref<ResearchTreeItem> child = _childNodes.Get(direction);
  // The manager runs the routine, so it isn't tied to this card or the window. That is why
  // WaitAndSetState checks its card after waiting.
  if (child && !child->IsLastNodeState())
    ResearchNodeManager::Instance()->StartRoutine(WaitAndSetState(child, State::InList));
}

Routine ResearchTreeItem::WaitAndSetState(Ref<ResearchTreeItem> card, State state) {
  if (state == State::LastNodeAvailable) {
    card->_nodeState = state;
    co_await WaitSeconds(kRewardDelaySeconds);
    if (card) card->_nodeStatesContainer.statesAnimator->SetTrigger("LastNodeAvailable");
    co_return;
  }
  // OnClick ignores Dormant, so the card takes no clicks until the animation time has passed and
  // InList is set.
  card->_nodeState = State::Dormant;
  card->_nodeStatesContainer.statesAnimator->SetTrigger("InList");
  co_await WaitSeconds(kUnlockSeconds);
  if (!card) co_return;
  card->_nodeState = State::InList;
  card->DrawState(State::InList);
}

void ResearchTreeItem::OnClick() {
  // A card of a branch not taken looks like an open one in grey, and shows its node too.
  if (_nodeState == State::InList || _nodeState == State::CompletedWaitPrize) OpenDetails(false);
  if (_nodeState == State::LastNodeAvailable) ClaimTreeRewards();
}

void ResearchTreeItem::OpenDetails(bool withHighlights) {
  const auto model = std::make_shared<ResearchDetailSceneModel>();
  model->sceneController = _hospitalMainView;
  model->nodeId = NodeStatus->id;
  model->RequestTutorialHighlightSequence = withHighlights;
  Scenes().AddSceneAsync(model, {.queueLoad = withHighlights});
}

void ResearchTreeItem::ClaimTreeRewards() {
  const std::string endNodeId = NodeStatus->researchNodeData->nodedependencyid.at(0);
  // The card stays in LastNodeAvailable after a claim, so this flag is what stops a second click
  // from paying again.
  if (_alreadyClaimed) return;
  if (_rewardType == MissionRewardType::Max)
    return GameLog::LogErrorFormat("Unable to claim invalid tree node. Parent: {0}", endNodeId);
  _alreadyClaimed = true;
  // HasRewardLeft reads this mark when the tree is next built, and so decides whether the reward
  // card appears again.
  if (const auto record = ResearchNodeManager::ProcessingResearch().Get(endNodeId))
    record->lastNodeRewardClaimed = true;
  ResearchNodeManager::Instance()->StartRoutine(WaitAndSetState(this, State::LastNodeAvailable));

  const auto topics = ResearchTopicManager::Instance();
  // The topic can't be null here: a reward type other than Max is set only after FetchRewardData
  // has found the topic.
  const std::string topicId = _researchTopic->id;
  // With levels enabled each claim raises the tree and leaves the window. Otherwise the window
  // closes only once the whole tree is ready for its reset, so rewards of other branches can still
  // be claimed. Leaving waits first, so the lines below still run on a live card.
  if (topics->TreeLevelUpEnabled) {
    topics->LevelUpTree(topicId);
    _goBackCb();
  } else if (topics->IsReadyForReset(topicId)) {
    topics->ResetCompleteTree(topicId);
    _goBackCb();
  }
  MissionManager::Instance()->GiveResearchTreeLevelUpReward(_rewardType, _rewardAmountText, topicId, NodeStatus->id);
  // RewardNodeAfter puts each reward to the Right of its end node, so it is the end node's right
  // line that has to vanish.
  if (const auto parent = _controller->ResearchTreeItems.Get(endNodeId)) {
    parent->_nodeConnections.connectionsAnimator->SetTrigger("RightDissapear");
  }
}

void ResearchTreeNodeConnectionStateHandler::OnStateUpdate(Animator& animator, const AnimatorStateInfo& state) {
  // Runs the exit step early. The real exit that follows finds _eventCalled set and does nothing,
  // while a state left before this point still unlocks the child through its exit.
  if (state.normalizedTime >= kUnlockAtShareOfLine) OnStateExit(animator, state);
}

void ResearchTreeNodeConnectionStateHandler::OnStateExit(Animator& animator, const AnimatorStateInfo& /*state*/) {
  if (_eventCalled) return;
  _eventCalled = true;
  animator.GetComponentInParent<ResearchTreeItem>()->TriggerUnlockAnimationForChildUsingConnection(_branchConnection);
}

}  // namespace game
