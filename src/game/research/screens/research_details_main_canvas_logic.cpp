/*
 * Fills the details screen of one research node and keeps its requirement marks current. Init
 * finds the node's run-time status, makes sure it has a saved record, hands both to the start
 * button and the staff controller, draws the texts and starts a routine that repeats
 * UpdateResearchNodeRequirementStatus. The saved record has to exist before any of these parts is
 * set up, because they share it. The tutorial highlights run beside this as a second routine, with
 * their progress kept in the profile.
 */
#include "game/research/screens/research_details_main_canvas_logic.h"

#include "engine/assets/localization.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/levels/leveled_research_node.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_details_scene_controller.h"
#include "game/research/screens/research_helper.h"
#include "game/research/screens/research_node_start_button_logic.h"
#include "game/research/screens/research_resource_controller.h"
#include "game/research/screens/research_staff_controller.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/tutorial/highlights/button_highlight_controller.h"

namespace game {
namespace {

constexpr float kRefreshSeconds = 0.5f;

// The values of the profile's SeenResearchDetailsHighlightSequence.
constexpr int kStaffHighlighted = 1;
constexpr int kStaffSlotPressed = 2;
constexpr int kStartPressed = 3;

// Highlights a button until it is pressed, which takes the sequence to the given stage.
void HighlightUntilPressed(const Component& target, int stageWhenPressed) {
  const auto highlight = target.GetComponentInChildren<ButtonHighlightController>();
  const auto button = target.GetComponentInChildren<Button>();
  // Without both a highlight and a button among the target's children nothing is highlighted, and
  // the stage is left alone.
  if (!highlight || !button) return;
  highlight->RequestHighlightNoStep();
  button->onClick.Add(highlight, [highlight, stageWhenPressed] {
    int& stage = Profile().SeenResearchDetailsHighlightSequence;
    // The stage can only grow: with the start button already pressed (3), a later press on a staff
    // slot (2) leaves it at 3.
    stage = std::max(stage, stageWhenPressed);
    highlight->DisableHighlightNoStep();
  });
}

}  // namespace

void ResearchDetailsMainCanvasLogic::Describe(Fields& fields) {
  FIELDS(fields, _topicPicture, _researchTitle, _researchDescription, _boostTitle, _boostDescription, _boostPercentage,
         _boostTime, _rewardAmount, _boostIcon, _boostIcons, _startButton, _researchStaffController, _noStaffNeeded,
         _reputationBoostIcon, _reputationBoostTextEffect, _resourceController, _staffRequirementSuccess,
         _staffRequirementFailed, _resourcesRequirementSuccess, _resourcesRequirementFailed, _canvasBoostAnimator);
  METHODS(fields, OnBackButton);
}

// An unknown node id or a missing start button ends the set-up early, so neither the refresh
// routine nor the campaign subscription is started.
void ResearchDetailsMainCanvasLogic::Init(Ref<ResearchDetailsSceneController> controller,
                                          std::shared_ptr<ResearchDetailSceneModel> researchModel) {
  _researchController = controller;
  SceneModel = std::move(researchModel);
  _researchNodeStatus = ResearchNodeManager::Instance()->researchNodeStatus.Get(SceneModel->nodeId);
  if (!_researchNodeStatus) return GameLog::LogErrorFormat("Research node with id: {0} not found.", SceneModel->nodeId);
  // Sets _activeResearchData, which the start button and the staff controller are given below.
  EnsureSavedRecords();
  if (!_startButton) {
    return GameLog::LogError("Missing ResearchNodeStartButtonLogic component assignation. Script won't work properly!");
  }
  _startButton->Init(this, _activeResearchData, _researchNodeStatus, controller);
  UpdateStaticDescription();
  ContinueDynamicUpdate(false);
  // The reward has to lose its boosted look when the campaign ends while the screen is open.
  // ResearchDetailsSceneController::OnDispose removes this subscription.
  ConsumableManager::Instance()->campaignEndAction.Add(this, &ResearchDetailsMainCanvasLogic::SetRewardWithBonuses);

  const int stage = Profile().SeenResearchDetailsHighlightSequence;
  // Stages 1 and 2 are a sequence that was begun and not finished, so it resumes without being
  // asked. At stage 0 or 3 it runs only if the model requests it.
  if (stage == kStaffHighlighted || stage == kStaffSlotPressed || SceneModel->RequestTutorialHighlightSequence) {
    StartRoutine(TutorialHighlightSequence());
  }
}

void ResearchDetailsMainCanvasLogic::EnsureSavedRecords() {
  const ResearchNodeStatus& node = *_researchNodeStatus;
  const std::string& topicId = node.researchNodeData->topicid;
  if (!ResearchTopicManager::ProcessingTopics().Get(topicId)) {
    Profile().saveResearchTopicProfileData(
        topicId, std::make_shared<ProfileResearchTopicData>(ProfileResearchTopicData{.id = topicId}));
  }
  if (!ResearchNodeManager::ProcessingResearch().Get(node.id)) {
    Profile().saveResearchNodeProfileData(node.id,
                                          std::make_shared<ProfileResearchNodeData>(node.id, node.researchNodeState));
  }
  // Read back from the map, so that an old record and one just created are handled the same way
  // from here on.
  _activeResearchData = ResearchNodeManager::ProcessingResearch().Get(node.id);
}

void ResearchDetailsMainCanvasLogic::UpdateStaticDescription() {
  const ResearchNodeStatus& node = *_researchNodeStatus;
  _topicPicture->SetPicture(ResearchHelper::PictureOfTopic(node.researchNodeData->topicid));
  _researchTitle->SetText(Translate(node.researchNodeData->title));
  _researchDescription->SetText(Translate(node.researchNodeData->description));
  SetRewardWithBonuses();

  // The staff can be changed only while the node is InList. The controller calls the given
  // callback before its Init returns, so the first refresh of the marks happens here, ahead of the
  // routine; the start button must be ready by then.
  _researchStaffController->Init(_researchNodeStatus, SceneModel->sceneController,
                                 {this, &ResearchDetailsMainCanvasLogic::UpdateResearchNodeRequirementStatus},
                                 _activeResearchData, node.researchNodeState == ResearchNodeStates::InList);
  _researchStaffController->SetActive(!node.staffNeeded.empty());
  _noStaffNeeded->SetActive(node.staffNeeded.empty());
  DescribeBoost();
  _resourceController->Init(this, LeveledResearchNode(node.id).ResourceAmountRequired());
}

void ResearchDetailsMainCanvasLogic::DescribeBoost() {
  const auto boost = Design().BoostsDataMap.Get(_researchNodeStatus->researchNodeData->boostid);
  // A boostid without a row leaves the boost's texts, icon and animation as they were.
  if (!boost) return;
  const LeveledResearchNode leveled(_researchNodeStatus->id);
  _boostTitle->SetText(Translate(boost->name));
  _boostDescription->SetText(Translate(boost->desc));
  if (const PicturePtr icon = PictureFor(_boostIcons, boost->gameboosttype)) _boostIcon->SetPicture(icon);
  // The value is a fraction: 0.25 is shown as 25%.
  _boostPercentage->SetText(Format("{0:0%}", leveled.GameBoostPercent()));
  // The boost time is taken as minutes, so 90 stands for an hour and a half.
  Constants::formatTimeAndSetText(_boostTime, TimeSpan::FromMinutes(leveled.GameBoostTime()));
  _canvasBoostAnimator->SetTrigger(EnumName(boost->gameboosttype));
}

// Sets the colour, the effect and the icon in both cases, so the same call can put the boosted
// look on and take it off again.
void ResearchDetailsMainCanvasLogic::SetRewardWithBonuses() {
  const auto consumables = ConsumableManager::Instance();
  const bool isBoosted = consumables->IsCampaignEffectActive();
  _rewardAmount->color = isBoosted ? consumables->reputationBoostTextColor : Color::White();
  _reputationBoostTextEffect->SetEnabled(isBoosted);
  _reputationBoostIcon->SetActive(isBoosted);
  _rewardAmount->SetText(Constants::GetCultureLocalizedAmount(
      ResearchNodeManager::Instance()->GetReputationRewardForNode(*_researchNodeStatus->researchNodeData)));
}

void ResearchDetailsMainCanvasLogic::UpdateStaffRequirements() {
  const LeveledResearchNode leveled(_researchNodeStatus->id);
  _researchStaffController->RefreshStaffRequirements(
      IsCurrentResearchInProgress(), IsCurrentResearchCompleted(), leveled.StaffEnergyRequired(false),
      _researchNodeStatus->researchNodeData->staffskillrequired, leveled.StaffSkillLevel(), "");
}

void ResearchDetailsMainCanvasLogic::UpdateResearchNodeRequirementStatus() {
  // There is no record until Init has found the node, and then there is nothing to refresh.
  if (!_activeResearchData) return;
  const auto nodes = ResearchNodeManager::Instance();
  // Comes before the state is read, so that a completion registered here shows in this pass and
  // not half a second later.
  nodes->CheckResearchCompletion();
  _startButton->UpdateButtonState();
  UpdateStaffRequirements();

  const ResearchNodeStates state = _researchNodeStatus->researchNodeState;
  // A running node, one waiting for its claim and one locked by path are not tested and show both
  // marks as met. Otherwise a node that has used up its items would be marked as failed while it
  // runs.
  const bool isTested = state == ResearchNodeStates::InList || state == ResearchNodeStates::Dormant ||
                        state == ResearchNodeStates::Completed;
  const bool hasStaff = !isTested || nodes->HasStaffAndEnergy(*_activeResearchData);
  const bool hasItems = !isTested || nodes->HasEnoughResources(*_researchNodeStatus->researchNodeData);
  _staffRequirementSuccess->SetActive(hasStaff);
  _staffRequirementFailed->SetActive(!hasStaff);
  _resourcesRequirementSuccess->SetActive(hasItems);
  _resourcesRequirementFailed->SetActive(!hasItems);
  if (_researchNodeStatus->IsResearchRunningOrWaiting()) _researchStaffController->deactiveCollisions();
}

// Starting is ignored while the routine runs, so repeated calls do not stack up several refresh
// loops.
void ResearchDetailsMainCanvasLogic::ContinueDynamicUpdate(bool stop) {
  if (stop) return _dynamicUpdate.Stop();
  if (!_dynamicUpdate.IsRunning()) _dynamicUpdate = StartRoutine(DynamicUpdate());
}

Routine ResearchDetailsMainCanvasLogic::DynamicUpdate() {
  while (true) {
    UpdateResearchNodeRequirementStatus();
    co_await WaitSeconds(kRefreshSeconds);
  }
}

// Up to stage 1 the staff slots are highlighted first; from stage 2 on only the start button is
// left. That one waits until the research can really be started, so the highlight never points at
// a start that would be refused for lack of staff or items.
Routine ResearchDetailsMainCanvasLogic::TutorialHighlightSequence() {
  if (Profile().SeenResearchDetailsHighlightSequence <= kStaffHighlighted) {
    Profile().SeenResearchDetailsHighlightSequence = kStaffHighlighted;
    for (const auto& slot : _researchStaffController->GetComponentsInChildren<StaffSlotController>()) {
      HighlightUntilPressed(*slot, kStaffSlotPressed);
    }
  }
  co_await WaitUntil(
      [this] { return ResearchNodeManager::Instance()->CanStartResearch(*_researchNodeStatus->researchNodeData); });
  HighlightUntilPressed(*_startButton, kStartPressed);
}

void ResearchDetailsMainCanvasLogic::OnBackButton() {
  if (_researchController) _researchController->OnBackTransition();
}

}  // namespace game
