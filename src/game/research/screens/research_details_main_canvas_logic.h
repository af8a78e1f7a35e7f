/*
 * Declares the canvas that a research details scene sets up through Init for a single node. The
 * widgets are listed in Describe, while the last four members are run-time state: Init fills in
 * the controller, status and record, and ContinueDynamicUpdate manages the routine handle.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/research/nodes/research_node_status.h"
#include "game/research/screens/research_scene_models.h"

namespace game {

class ResearchDetailsSceneController;
class ResearchNodeStartButtonLogic;
class ResearchResourceController;
class ResearchStaffController;

// Shows a node's texts, boost and requirements, and keeps the requirement marks up to date.
class ResearchDetailsMainCanvasLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<ResearchDetailsSceneController> controller, std::shared_ptr<ResearchDetailSceneModel> researchModel);

  void UpdateResearchNodeRequirementStatus();
  void SetRewardWithBonuses();
  bool IsCurrentResearchInProgress() const { return _researchNodeStatus && _researchNodeStatus->IsResearchRunning(); }
  // Means waiting for the claim. A node in the Completed state gives false, and so does a canvas
  // whose Init has not found a node.
  bool IsCurrentResearchCompleted() const { return _researchNodeStatus && _researchNodeStatus->IsWaitingForClaim(); }
  // Mind the flag: true stops the refresh, and false starts it or lets it go on.
  void ContinueDynamicUpdate(bool stop);
  void OnBackButton();

  std::shared_ptr<ResearchDetailSceneModel> SceneModel;

 private:
  void EnsureSavedRecords();
  void UpdateStaticDescription();
  void DescribeBoost();
  void UpdateStaffRequirements();
  Routine DynamicUpdate();
  Routine TutorialHighlightSequence();

  Ref<Image> _topicPicture;
  Ref<Text> _researchTitle, _researchDescription, _boostTitle, _boostDescription, _boostPercentage, _boostTime,
      _rewardAmount;
  Ref<Image> _boostIcon;
  // DescribeBoost picks from these by the boost's gameboosttype.
  std::vector<PicturePtr> _boostIcons;
  Ref<ResearchNodeStartButtonLogic> _startButton;
  Ref<ResearchStaffController> _researchStaffController;
  Ref<Object> _noStaffNeeded, _reputationBoostIcon;
  Ref<TextGradient> _reputationBoostTextEffect;
  Ref<ResearchResourceController> _resourceController;
  Ref<Object> _staffRequirementSuccess, _staffRequirementFailed, _resourcesRequirementSuccess,
      _resourcesRequirementFailed;
  Ref<Animator> _canvasBoostAnimator;

  Ref<ResearchDetailsSceneController> _researchController;
  std::shared_ptr<ResearchNodeStatus> _researchNodeStatus;
  // The node's saved record. While it is null, UpdateResearchNodeRequirementStatus does nothing.
  std::shared_ptr<ProfileResearchNodeData> _activeResearchData;
  RoutineHandle _dynamicUpdate;
};

}  // namespace game
