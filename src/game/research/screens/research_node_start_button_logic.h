#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/research/nodes/research_node_status.h"

namespace game {

class ResearchDetailsMainCanvasLogic;
class ResearchDetailsSceneController;
struct GameBoostStatus;

// The one button that starts a research node, shows it running, and claims it.
class ResearchNodeStartButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<ResearchDetailsMainCanvasLogic> controller, std::shared_ptr<ProfileResearchNodeData> nodeData,
            std::shared_ptr<ResearchNodeStatus> nodeStatus, Ref<ResearchDetailsSceneController> mainSceneController);
  void UpdateButtonState();
  void OnButtonClick();

 private:
  void CheckBoostState();
  // Staff with energy, and research items.
  bool HasResources() const;
  bool CanAffordResearch() const;
  void ShowFace(const Ref<Object>& face);
  // Updates the tree, and keeps the player on the screen while it celebrates.
  void BeginSequence();
  Routine StartNodeBoost();
  void ShowReputationGained();
  Routine ClaimNode();

  Ref<Object> _available, _inProgress, _claimReady;
  Ref<Text> _inProgressTime, _researchCostText;
  Ref<Slider> _progressBar;
  Ref<Animator> _boostDescriptionAnimator, _requirementsDescriptionAnimator, _buttonAnimator;
  Ref<Button> _button;

  Ref<ResearchDetailsMainCanvasLogic> _controller;
  Ref<ResearchDetailsSceneController> _mainSceneController;
  std::shared_ptr<ProfileResearchNodeData> _nodeProfileData;
  std::shared_ptr<ResearchNodeStatus> _nodeStatus;
  RowPtr<GameBoostsDataEntry> _boostData;
  std::shared_ptr<GameBoostStatus> _boostStatus;
  bool _boostIsActive = false;
  bool _boostCompleted = false;  // Once set it stays, also after the claim has ended the boost.
};

}  // namespace game
