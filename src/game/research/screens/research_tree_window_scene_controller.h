#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/research/screens/research_scene_models.h"
#include "game/research/screens/research_tree_item.h"

namespace game {

class CustomSFXController;

// Draws one topic's tree: a card for each node, and a reward card at the end of each branch.
class ResearchTreeWindowSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnFocus() override;
  void OnBackTransition() override;
  // Goes back, unless the screen is about to leave by itself.
  void GoingToBackTransition();
  // Works the topic's states out again, and saves them.
  void TriggerUpdateAllResearchTree();

  // By node id.
  OrderedMap<std::string, Ref<ResearchTreeItem>> ResearchTreeItems;

 private:
  void SetUpCard(Ref<ResearchTreeItem> card, std::shared_ptr<ResearchNodeStatus> node, bool isRewardNode);
  Ref<ResearchTreeItem> AddCard(Ref<ResearchTreeItem> parent, std::shared_ptr<ResearchNodeStatus> node,
                                bool isRewardNode);
  void DrawResearchTree(Ref<ResearchTreeItem> parent);
  void SetInitialPositionForNodes(Ref<ResearchTreeItem> parent, Ref<ResearchTreeItem> child);
  bool HasRewardLeft(const ResearchNodeStatus& endNode) const;
  void DrawConnections();
  void ScrollToNextStep();
  void UpdateAllResearchTreeNodes(const std::string& topicId);
  void GoBackToResearchTopicsListScene();
  Routine LeaveAfterClaim();

  Ref<Text> _titleLabel;
  Ref<Image> _topicPicture;
  Ref<RectTransform> _treeContainer;
  float _xPadding = 0;
  Ref<ResearchTreeItem> _firstNode;
  Ref<Animator> sceneIntroAnimator;
  Ref<CustomSFXController> backTransitionClickSfx;
  Ref<Object> loadingBg;

  std::shared_ptr<ResearchTreeWindowSceneModel> _MySceneModel;
  bool _backTransitionLocked = false;
};

}  // namespace game
