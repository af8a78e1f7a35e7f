/*
 * Builds the window of one research tree and keeps its cards up to date. Starting at the root
 * card, it adds a card for each following node, depth first, and a reward card after an end node
 * that still has one to give. Lines are drawn in a second pass, when ResearchTreeItems, the map
 * from node id to card that the methods share, is complete. Later updates initialize the same
 * cards again. Claiming a reward can lock the way back, wait a moment and then leave.
 */
#include "game/research/screens/research_tree_window_scene_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/scroll_view.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/scene_sounds.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/topics/research_topic_manager.h"

namespace game {
namespace {

constexpr float kLeaveAfterClaimSeconds = 1.5f;

// The reward at the end of a branch is drawn as one more node, which only this screen knows.
std::shared_ptr<ResearchNodeStatus> RewardNodeAfter(const ResearchNodeStatus& endNode) {
  const auto row = std::make_shared<ResearchNodesDataEntry>();
  // The suffix gives the reward a key of its own beside its end node: node "a" gets the reward
  // "a_price".
  row->entryid = endNode.id + "_price";
  // The card reads the end node's id from the first entry here, both to look up the reward and to
  // claim it, so the list must not be empty.
  row->nodedependencyid = {endNode.id};
  row->nodebranchconfiguration = {EnumName(NodeBranchConfiguration::Right)};
  row->topicid = endNode.researchNodeData->topicid;
  auto reward = std::make_shared<ResearchNodeStatus>(row);
  // The path lock is tested first, so a branch not taken never offers its reward as available.
  reward->researchNodeState = endNode.IsLockedByPath()        ? ResearchNodeStates::LockedByPath
                              : endNode.IsResearchCompleted() ? ResearchNodeStates::LastNodeAvailable
                                                              : ResearchNodeStates::LastNodeLocked;
  return reward;
}

}  // namespace

void ResearchTreeWindowSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _titleLabel, _topicPicture, _treeContainer, _xPadding, _firstNode, sceneIntroAnimator,
         backTransitionClickSfx, loadingBg);
  METHODS(fields, GoingToBackTransition, TriggerUpdateAllResearchTree);
}

Routine ResearchTreeWindowSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  loadingBg->SetActive(true);
  _MySceneModel = std::dynamic_pointer_cast<ResearchTreeWindowSceneModel>(model);
  if (!_MySceneModel || !_MySceneModel->researchTopicStatus) {
    GameLog::LogError("Unable to finish scene loading for ResearchTreeWindow because ResearchTopicStatus is null");
    co_return;
  }
  const auto topic = _MySceneModel->researchTopicStatus->researchTopicData;
  const auto nodes = ResearchNodeManager::Instance();
  _titleLabel->SetText(Translate(topic->title));
  _topicPicture->SetPicture(ResearchHelper::PictureOfTopic(topic->entryid));
  Scenes().ToggleLastSceneCamera(this, false);
  ResearchHelper::SetUpTopBars(_MySceneModel->hospitalMainView, "ResearchTreeWindowSceneController");

  if (const auto root = nodes->researchNodeStatus.Get(topic->rootnodeid)) {
    SetUpCard(_firstNode, root, false);
    DrawResearchTree(_firstNode);
  } else {
    GameLog::LogErrorFormat("Research node with id: {0} not found.", topic->rootnodeid);
    _firstNode->SetActive(false);
  }
  co_await NextFrame();
  // Waits until all cards exist, because a node may have several parents and one of them may be
  // created after it.
  DrawConnections();
  ScrollToNextStep();
  co_await NextFrame();
  // These marks may go only after the cards and lines are drawn, since both read them to choose
  // the unlock animation. Removed earlier, new nodes would appear as already open; left in place,
  // they would play again at the next visit.
  for (const auto& [id, card] : ResearchTreeItems) nodes->RemoveTreeNodeAsRecentlyUnlocked(id);
  co_await SceneController::InitSequence(model);
  // Subscribed last, so an update can't redraw cards while the tree is still being built.
  nodes->OnUpdatedResearchTree.Add(this, &ResearchTreeWindowSceneController::UpdateAllResearchTreeNodes);
  sceneIntroAnimator->SetEnabled(true);
  co_await EndOfFrame();
  loadingBg->SetActive(false);
}

// Serves new cards and refreshed ones alike. Entering the id in the map is also what stops
// DrawResearchTree from making a second card for the node.
void ResearchTreeWindowSceneController::SetUpCard(Ref<ResearchTreeItem> card, std::shared_ptr<ResearchNodeStatus> node,
                                                  bool isRewardNode) {
  card->object->name = node->id;
  ResearchTreeItems.Set(node->id, card);
  card->Initialize(this, node, _MySceneModel->hospitalMainView, isRewardNode,
                   {this, &ResearchTreeWindowSceneController::GoBackToResearchTopicsListScene});
}

Ref<ResearchTreeItem> ResearchTreeWindowSceneController::AddCard(Ref<ResearchTreeItem> parent,
                                                                 std::shared_ptr<ResearchNodeStatus> node,
                                                                 bool isRewardNode) {
  const auto card = Instantiate<ResearchTreeItem>(parent, parent->object->Parent());
  // The new card is made from its parent's, so its lines are cleared before it is set up as a node
  // of its own.
  card->ResetConnections();
  SetUpCard(card, std::move(node), isRewardNode);
  // Needs the node set by SetUpCard and a parent already in place, and must come before the width
  // is measured.
  SetInitialPositionForNodes(parent, card);
  const float right = RectOf(card)->ScreenRect().Max().x - _treeContainer->ScreenRect().x;
  // Widens the container to reach the card's right edge plus the padding. An edge at 1500 in a
  // container starting at 100 gives 1400, and with a padding of 50 a width of at least 1450; a
  // container that is wider already keeps its width.
  _treeContainer->SetWidth(std::max(_treeContainer->Width(), right + _xPadding));
  return card;
}

void ResearchTreeWindowSceneController::DrawResearchTree(Ref<ResearchTreeItem> parent) {
  const std::shared_ptr<ResearchNodeStatus> node = parent->NodeStatus;
  parent->ResetConnections();
  for (const std::string& id : node->nextNodeId) {
    // A node reached through a second parent already has its card. As cards are registered before
    // their children are visited, this also ends the recursion if the data forms a loop.
    if (ResearchTreeItems.Contains(id)) {
      GameLog::LogWarningFormat("Skipping node with id {0} because it was already configured", id);
    } else {
      DrawResearchTree(AddCard(parent, ResearchNodeManager::Instance()->researchNodeStatus.At(id), false));
    }
  }
  if (node->IsLeaf() && HasRewardLeft(*node)) AddCard(parent, RewardNodeAfter(*node), true);
}

void ResearchTreeWindowSceneController::SetInitialPositionForNodes(Ref<ResearchTreeItem> parent,
                                                                   Ref<ResearchTreeItem> child) {
  const ResearchNodeStatus& node = *child->NodeStatus;
  // The direction at index 0 belongs to the first parent, so placing the card beside another one
  // would use the wrong side.
  if (node.researchNodeData->nodedependencyid.at(0) != parent->NodeStatus->id) {
    GameLog::LogWarningFormat("Skipping set position for node {0} because parent is not the first one", node.id);
  } else if (BranchDirection(node, 0) == NodeBranchConfiguration::None) {
    GameLog::LogWarningFormat("Position direction for child {0} and parent {1} must not be an empty value", node.id,
                              parent->NodeStatus->id);
  } else {
    parent->ConnectNode(child);
  }
}

// Only a tree that levels up and starts again pays its rewards more than once.
bool ResearchTreeWindowSceneController::HasRewardLeft(const ResearchNodeStatus& endNode) const {
  const auto topics = ResearchTopicManager::Instance();
  const auto record = ResearchNodeManager::ProcessingResearch().Get(endNode.id);
  // Without a record nothing has been claimed yet. Past this line a claimed reward is gone, and
  // while levels are disabled a topic that was reset offers none either, even if this record is
  // unclaimed.
  if (!record || (topics->TreeLevelUpEnabled && topics->AreTreesReplayable)) return true;
  return !record->lastNodeRewardClaimed &&
         (topics->TreeLevelUpEnabled || !_MySceneModel->researchTopicStatus->HasBeenReset());
}

void ResearchTreeWindowSceneController::DrawConnections() {
  for (const auto& [id, card] : ResearchTreeItems) {
    const std::vector<std::string>& parents = card->NodeStatus->researchNodeData->nodedependencyid;
    for (size_t i = 0; i < parents.size(); ++i) {
      const auto parent = ResearchTreeItems.Get(parents[i]);
      if (!parent) continue;
      // The index ties each parent to its own direction. A node with parents A and B and
      // directions Right and BottomRight lights A's right line and B's lower right one.
      const NodeBranchConfiguration direction = BranchDirection(*card->NodeStatus, i);
      parent->SetActiveConnection(direction);
      parent->LightConnection(card, direction);
    }
  }
}

// A tree is wider than the screen, and what can be done next may be at its far end.
void ResearchTreeWindowSceneController::ScrollToNextStep() {
  for (const auto& [id, card] : ResearchTreeItems) {
    const ResearchNodeStates state = card->NodeStatus->researchNodeState;
    // The first match in the map's order wins, and without one the view stays where it is.
    if (state != ResearchNodeStates::InList && state != ResearchNodeStates::LastNodeAvailable) continue;
    return _treeContainer->GetComponentInParent<ScrollView>()->ScrollTo(RectOf(card));
  }
}

void ResearchTreeWindowSceneController::UpdateAllResearchTreeNodes(const std::string& topicId) {
  // Skips other topics, and also the wait before leaving, when the cards should stay as they were
  // at the claim.
  if (_backTransitionLocked || topicId != _MySceneModel->researchTopicStatus->id) return;
  for (const auto& card : ResearchTreeItems.Values()) SetUpCard(card, card->NodeStatus, card->IsRewardNode);
}

void ResearchTreeWindowSceneController::GoBackToResearchTopicsListScene() {
  ResearchNodeManager::Instance()->OnUpdatedResearchTree.RemoveAll(this);
  // Keeps the player's own step back from running during the wait, which would otherwise be
  // followed by a second one from LeaveAfterClaim.
  _backTransitionLocked = true;
  StartRoutine(LeaveAfterClaim());
}

Routine ResearchTreeWindowSceneController::LeaveAfterClaim() {
  co_await WaitSeconds(kLeaveAfterClaimSeconds);
  // A step back closes whatever is on top, and something may have opened meanwhile.
  co_await WaitUntil([this] {
    return Scenes().IsAvailableForTransition() && Scenes().GetLastSceneControllerOnScreen() == this &&
           !PopUps().IsAnyActivePopUp();
  });
  // Released before leaving, because OnBackTransition may return without doing anything, and the
  // player must then be able to go back by hand.
  _backTransitionLocked = false;
  OnBackTransition();
}

void ResearchTreeWindowSceneController::TriggerUpdateAllResearchTree() {
  ResearchNodeManager::Instance()->UpdateTreeByTopicId(_MySceneModel->researchTopicStatus->id, true);
}

void ResearchTreeWindowSceneController::GoingToBackTransition() {
  if (!_backTransitionLocked) OnBackTransition();
}

// Takes one step per call: an open popup is closed first, then this scene if it lies on the
// additive stack, and only otherwise is the topic list loaded. Calls before the scene is ready or
// during a transition are dropped.
void ResearchTreeWindowSceneController::OnBackTransition() {
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;
  backTransitionClickSfx->PlaySFX();
  if (PopUps().IsAnyActivePopUp()) {
    PopUps().CloseCurrentPopUp(true);
  } else if (Scenes().IsSceneIndexOnAdditiveStack(SceneIndexEnum::MedicalResearchScene)) {
    Scenes().CloseCurrentAdditiveScene();
  } else {
    const auto model = std::make_shared<ResearchTopicsWindowSceneModel>();
    model->hospitalMainView = _MySceneModel->hospitalMainView;
    Scenes().AddSceneAsync(model);
  }
}

void ResearchTreeWindowSceneController::OnFocus() {
  SceneController::OnFocus();
  // The model is null until InitSequence has set it, and stays so if it was given a model of
  // another type.
  if (_MySceneModel) ResearchHelper::SetUpTopBars(_MySceneModel->hospitalMainView, "ResearchTreeWindowSceneController");
}

}  // namespace game
