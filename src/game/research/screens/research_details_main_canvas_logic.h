#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/content_data/rows/item_enums.h"
#include "game/research/nodes/research_node_status.h"
#include "game/research/screens/research_scene_models.h"
#include "game/staff/slots/base_staff_controller.h"

namespace game {

class ResearchDetailsMainCanvasLogic;
class ResearchDetailsSceneController;
class ResearchNodeStartButtonLogic;

// The row of a node's staff slots. A choice in a slot is a change of the saved record.
class ResearchStaffController : public BaseStaffController {
 public:
  void Init(std::shared_ptr<ResearchNodeStatus> status, Ref<HospitalMainViewController> hospitalController,
            Action onStaffUpdateButtonLogic, std::shared_ptr<ProfileResearchNodeData> researchData,
            bool canChangeStaff);
  void onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData) override;

 private:
  Action _onStaffChanged;
};

// One research item that a node needs; tapping a missing one offers it.
class ResearchResourceItemController : public Component {
 public:
  static constexpr const char* ResourcesOfferPopUpTitle = "Research/Resources_Offer_Title";

  void Describe(Fields& fields) override;
  void Init(Ref<ResearchDetailsMainCanvasLogic> canvasLogic, ResearchResourceType type, int quantityNeeded);
  void RefreshQuantity();
  void OnButtonClick();

 private:
  Ref<Text> _itemQuantity;
  Ref<Image> _itemIcon;
  std::vector<PicturePtr> _resourceIcons;
  Ref<Animator> _resourceStateAnimator;

  Ref<ResearchDetailsMainCanvasLogic> _canvasLogic;
  ResearchResourceType _resourceType = ResearchResourceType::MAX;
  int _quantityNeeded = 0;
  bool _hasEnoughQuantity = false;
};

// The row of a node's research items.
class ResearchResourceController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<ResearchDetailsMainCanvasLogic> canvasLogic, const std::vector<int>& resourceAmount);

 private:
  Ref<Object> _resourceGrid;
  Template _resourceItemPrefab;
};

// Shows a node's texts, boost and requirements, and keeps the requirement marks up to date.
class ResearchDetailsMainCanvasLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(Ref<ResearchDetailsSceneController> controller, std::shared_ptr<ResearchDetailSceneModel> researchModel);

  void UpdateResearchNodeRequirementStatus();
  void SetRewardWithBonuses();
  bool IsCurrentResearchInProgress() const { return _researchNodeStatus && _researchNodeStatus->IsResearchRunning(); }
  bool IsCurrentResearchCompleted() const { return _researchNodeStatus && _researchNodeStatus->IsWaitingForClaim(); }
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
  std::shared_ptr<ProfileResearchNodeData> _activeResearchData;
  RoutineHandle _dynamicUpdate;
};

}  // namespace game
