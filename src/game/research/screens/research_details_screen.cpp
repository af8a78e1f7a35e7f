/*
 * Runs the research details screen from the scene down to the single staff slot and resource item.
 * InitSequence passes the model to the canvas, whose Init prepares the saved records and then sets
 * up the start button, the staff slots and the resource grid, in that order. The staff slots work
 * directly on the staffIds of the saved record. A staff choice, a closed offer pop-up, a return of
 * focus and a timer all lead to UpdateResearchNodeRequirementStatus, which is where the
 * requirement marks are set.
 */
#include "engine/assets/localization.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/naming.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/levels/leveled_research_node.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_details_main_canvas_logic.h"
#include "game/research/screens/research_details_scene_controller.h"
#include "game/research/screens/research_helper.h"
#include "game/research/screens/research_node_start_button_logic.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/pop_ups/store_pop_up_models.h"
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
  // The target needs both parts: the highlight to show and the button whose press ends it.
  if (!highlight || !button) return;
  highlight->RequestHighlightNoStep();
  button->onClick.Add(highlight, [highlight, stageWhenPressed] {
    int& stage = Profile().SeenResearchDetailsHighlightSequence;
    // Keeps the larger stage, so presses in an unexpected order cannot move the sequence back:
    // max(3, 2) stays 3.
    stage = std::max(stage, stageWhenPressed);
    highlight->DisableHighlightNoStep();
  });
}

}  // namespace

void ResearchDetailsSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _uiLogic, _sceneIntroAnimator);
}

Routine ResearchDetailsSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  // A second call must not set up the canvas again, as that would fill the resource grid twice.
  if (IsInitialized) co_return;
  _researchModel = std::dynamic_pointer_cast<ResearchDetailSceneModel>(model);
  // The rest of the method reads through _researchModel, so a missing or unsuitable model is
  // replaced by a default one.
  if (!_researchModel) _researchModel = std::make_shared<ResearchDetailSceneModel>();
  Scenes().ToggleLastSceneCamera(this, false);
  if (_uiLogic) {
    _uiLogic->Init(this, _researchModel);
  } else {
    GameLog::LogError("ResearchDetailsMainCanvasLogic is unassigned, null reference error.");
  }
  ResearchHelper::SetUpTopBars(_researchModel->sceneController, "ResearchDetailSceneModel");
  _sceneIntroAnimator->SetEnabled(true);
  co_await SceneController::InitSequence(_researchModel);
}

void ResearchDetailsSceneController::OnFocus() {
  SceneController::OnFocus();
  // Staff or items may have changed while another scene had the focus, and this shows it without
  // waiting for the timer.
  _uiLogic->UpdateResearchNodeRequirementStatus();
  PlayerTopBarLogic::Instance()->ToggleResourceItemsInfo(true);
}

void ResearchDetailsSceneController::OnBackTransition() {
  // Once DisableBackTransition has been called, a back press gives neither a sound nor a
  // transition.
  if (_backTransitionDisabled) return;
  PlaySound(AudioEventsType::ButtonCancel);
  SceneController::OnBackTransition();
}

Routine ResearchDetailsSceneController::OnDispose() {
  _uiLogic->SetActive(false);
  // Pairs with the Add in ResearchDetailsMainCanvasLogic::Init. The owner and the method must be
  // the same in both calls for the handler to be found.
  ConsumableManager::Instance()->campaignEndAction.Remove(_uiLogic,
                                                          &ResearchDetailsMainCanvasLogic::SetRewardWithBonuses);
  ToggleTopBarInteractions(true);
  co_await SceneController::OnDispose();
}

void ResearchDetailsSceneController::ToggleTopBarInteractions(bool enable) {
  if (_researchModel && _researchModel->sceneController) PlayerTopBarLogic::Instance()->ToggleButtons(enable);
}

// Binds the node's staff requirements to the saved staff ids, shows a card for each active slot
// and then reports the change once. The canvas passes canChangeStaff as true only for a node that
// is InList.
void ResearchStaffController::Init(std::shared_ptr<ResearchNodeStatus> status,
                                   Ref<HospitalMainViewController> hospitalController, Action onStaffUpdateButtonLogic,
                                   std::shared_ptr<ProfileResearchNodeData> researchData, bool canChangeStaff) {
  std::vector<StaffCategory> categories;
  std::vector<TrainingItemTypes> stats;
  for (const ResearchStaffRequirement& need : status->staffNeeded) {
    // The record has room for kStaffSlots ids, so requirements beyond that number are dropped.
    if (categories.size() == ProfileResearchNodeData::kStaffSlots) break;
    categories.push_back(need.category);
    stats.push_back(need.skill);
  }
  // The address of the record's own staffIds is passed, so the slots share the list that gets
  // saved.
  BindTask(categories, stats, {researchData, &researchData->staffIds});
  // Hides all the cards first, since the loop below shows only those of the active slots.
  for (const auto& card : _staffCardsCreated) card->SetActive(false);

  for (int slot = 0; slot < _activeSlots; ++slot) {
    // A reference, so that clearing the id below changes the saved record itself.
    int& staffId = researchData->staffIds[slot];
    // Someone chosen earlier may have been sent on a mission since, and then the slot is emptied.
    // When the staff can't be changed, the saved id is kept as it is.
    if (canChangeStaff && staffId != kNoStaff && MissionManager::isStaffAssigned(staffId)) staffId = kNoStaff;
    // Reached by a dormant node with an empty slot. The node is moved to InList, so the next empty
    // slot no longer meets this condition and the profile is saved once.
    if (!canChangeStaff && staffId == kNoStaff && status->researchNodeState == ResearchNodeStates::Dormant) {
      GameLog::LogError("Research node is in list but is in dormant state, fix the state");
      status->UpdateNodeState(ResearchNodeStates::InList);
      SaveProfile();
    }
    StaffSlotSetup setup = SetupForSlot(slot);
    // An empty slot stays open to a press even when canChangeStaff is false, which includes a node
    // that was moved to InList just above. A filled slot of a running node does not react.
    setup.hasCollision = canChangeStaff || staffId == kNoStaff;
    // A null pointer tells the card that nobody is in the slot.
    setup.currentStaffData = staffId == kNoStaff ? nullptr : Profile().GetStaffProfileDataByID(staffId);
    setup.hospitalController = hospitalController;
    _staffCardsCreated[slot]->SetActive(true);
    _staffCardsCreated[slot]->initForSelection(std::move(setup));
  }
  _onStaffChanged = std::move(onStaffUpdateButtonLogic);
  // Called after the loop, so the canvas tests the requirements with all the active slots filled
  // in.
  _onStaffChanged();
}

void ResearchStaffController::onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData) {
  // The base class takes in the choice first; the callback would otherwise check the requirements
  // against the former staff.
  BaseStaffController::onStaffSelected(slot, std::move(staffData));
  _onStaffChanged();
}

void ResearchResourceItemController::Describe(Fields& fields) {
  FIELDS(fields, _itemQuantity, _itemIcon, _resourceIcons, _resourceStateAnimator);
  METHODS(fields, OnButtonClick);
}

// Stores the canvas, type and amount before the first RefreshQuantity, which reads all three.
// After that, a change of the item's balance triggers the refresh.
void ResearchResourceItemController::Init(Ref<ResearchDetailsMainCanvasLogic> canvasLogic, ResearchResourceType type,
                                          int quantityNeeded) {
  _canvasLogic = canvasLogic;
  _resourceType = type;
  _quantityNeeded = quantityNeeded;
  object->name = Conventions::ResearchItemId(type);
  _itemIcon->SetPicture(PictureFor(_resourceIcons, type));
  _itemQuantity->SetText(Constants::GetCultureLocalizedAmount(quantityNeeded));
  RefreshQuantity();
  ResearchHelper::Item(type)->OnBalanceChanged.Add(this, &ResearchResourceItemController::RefreshQuantity);
}

void ResearchResourceItemController::RefreshQuantity() {
  // Research that runs or waits for its claim counts as paid, whatever is left in stock. Before
  // that the stock is compared: with 5 needed, 5 is enough and 4 is not.
  const bool isPaid = _canvasLogic->IsCurrentResearchInProgress() || _canvasLogic->IsCurrentResearchCompleted();
  _hasEnoughQuantity = isPaid || ResearchHelper::Item(_resourceType)->CurrentAmount() >= _quantityNeeded;
  _resourceStateAnimator->SetBool("Unavailable", !_hasEnoughQuantity);
}

void ResearchResourceItemController::OnButtonClick() {
  // The offer is only for an item that is short; with enough in stock a press does nothing.
  if (_hasEnoughQuantity) return;
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto model = std::make_shared<ResourcesOfferPopUpModel>();
  model->titleTextKey = ResourcesOfferPopUpTitle;
  ResearchHelper::InsertResearchOffers(*model);
  model->onForceCloseAction = {_canvasLogic, &ResearchDetailsMainCanvasLogic::UpdateResearchNodeRequirementStatus};
  // Both ways out of the pop-up refresh the marks, and declining also closes it. The assignment
  // has to come before the Add, which it would otherwise overwrite.
  model->onDeclineAction = model->onForceCloseAction;
  model->onDeclineAction.Add(PopUpManager::CloseCurrentAction());
  PopUps().ShowPopUp(model);
}

void ResearchResourceController::Describe(Fields& fields) { FIELDS(fields, _resourceGrid, _resourceItemPrefab); }

void ResearchResourceController::Init(Ref<ResearchDetailsMainCanvasLogic> canvasLogic,
                                      const std::vector<int>& resourceAmount) {
  // Creates one item for each entry and clears nothing beforehand, so a second call would add a
  // second set to the grid.
  for (const auto& [type, amount] : ResearchHelper::ByResourceType(resourceAmount)) {
    Instantiate<ResearchResourceItemController>(_resourceItemPrefab, _resourceGrid)->Init(canvasLogic, type, amount);
  }
}

void ResearchDetailsMainCanvasLogic::Describe(Fields& fields) {
  FIELDS(fields, _topicPicture, _researchTitle, _researchDescription, _boostTitle, _boostDescription, _boostPercentage,
         _boostTime, _rewardAmount, _boostIcon, _boostIcons, _startButton, _researchStaffController, _noStaffNeeded,
         _reputationBoostIcon, _reputationBoostTextEffect, _resourceController, _staffRequirementSuccess,
         _staffRequirementFailed, _resourcesRequirementSuccess, _resourcesRequirementFailed, _canvasBoostAnimator);
  METHODS(fields, OnBackButton);
}

void ResearchDetailsMainCanvasLogic::Init(Ref<ResearchDetailsSceneController> controller,
                                          std::shared_ptr<ResearchDetailSceneModel> researchModel) {
  _researchController = controller;
  SceneModel = std::move(researchModel);
  _researchNodeStatus = ResearchNodeManager::Instance()->researchNodeStatus.Get(SceneModel->nodeId);
  // Without a node there is nothing to show: _activeResearchData has not been set and the refresh
  // routine is not started.
  if (!_researchNodeStatus) return GameLog::LogErrorFormat("Research node with id: {0} not found.", SceneModel->nodeId);
  EnsureSavedRecords();
  if (!_startButton) {
    return GameLog::LogError("Missing ResearchNodeStartButtonLogic component assignation. Script won't work properly!");
  }
  // The button gets the same record and status that the canvas reads, so both judge the node by
  // the same state.
  _startButton->Init(this, _activeResearchData, _researchNodeStatus, controller);
  UpdateStaticDescription();
  ContinueDynamicUpdate(false);
  ConsumableManager::Instance()->campaignEndAction.Add(this, &ResearchDetailsMainCanvasLogic::SetRewardWithBonuses);

  const int stage = Profile().SeenResearchDetailsHighlightSequence;
  // An unfinished sequence (stage 1 or 2) goes on when the screen is opened again. At stage 3 a
  // request from the model still runs it, but just for the start button.
  if (stage == kStaffHighlighted || stage == kStaffSlotPressed || SceneModel->RequestTutorialHighlightSequence) {
    StartRoutine(TutorialHighlightSequence());
  }
}

void ResearchDetailsMainCanvasLogic::EnsureSavedRecords() {
  const ResearchNodeStatus& node = *_researchNodeStatus;
  const std::string& topicId = node.researchNodeData->topicid;
  // The topic needs a record of its own beside the node's; a new one starts with nothing but its
  // id filled in.
  if (!ResearchTopicManager::ProcessingTopics().Get(topicId)) {
    Profile().saveResearchTopicProfileData(
        topicId, std::make_shared<ProfileResearchTopicData>(ProfileResearchTopicData{.id = topicId}));
  }
  if (!ResearchNodeManager::ProcessingResearch().Get(node.id)) {
    // A new record starts in the node's present state, so the saved and the run-time state agree
    // from the beginning.
    Profile().saveResearchNodeProfileData(node.id,
                                          std::make_shared<ProfileResearchNodeData>(node.id, node.researchNodeState));
  }
  _activeResearchData = ResearchNodeManager::ProcessingResearch().Get(node.id);
}

void ResearchDetailsMainCanvasLogic::UpdateStaticDescription() {
  const ResearchNodeStatus& node = *_researchNodeStatus;
  _topicPicture->SetPicture(ResearchHelper::PictureOfTopic(node.researchNodeData->topicid));
  _researchTitle->SetText(Translate(node.researchNodeData->title));
  _researchDescription->SetText(Translate(node.researchNodeData->description));
  SetRewardWithBonuses();

  // This call already runs UpdateResearchNodeRequirementStatus through the callback, so the saved
  // record and the start button must have been set up before it.
  _researchStaffController->Init(_researchNodeStatus, SceneModel->sceneController,
                                 {this, &ResearchDetailsMainCanvasLogic::UpdateResearchNodeRequirementStatus},
                                 _activeResearchData, node.researchNodeState == ResearchNodeStates::InList);
  _researchStaffController->SetActive(!node.staffNeeded.empty());
  _noStaffNeeded->SetActive(node.staffNeeded.empty());
  DescribeBoost();
  // The items ask the canvas at once whether the research is paid for, which needs
  // _researchNodeStatus to be set.
  _resourceController->Init(this, LeveledResearchNode(node.id).ResourceAmountRequired());
}

void ResearchDetailsMainCanvasLogic::DescribeBoost() {
  const auto boost = Design().BoostsDataMap.Get(_researchNodeStatus->researchNodeData->boostid);
  if (!boost) return;
  const LeveledResearchNode leveled(_researchNodeStatus->id);
  _boostTitle->SetText(Translate(boost->name));
  _boostDescription->SetText(Translate(boost->desc));
  // If there is no picture for the boost type, the icon keeps the one it has.
  if (const PicturePtr icon = PictureFor(_boostIcons, boost->gameboosttype)) _boostIcon->SetPicture(icon);
  _boostPercentage->SetText(Format("{0:0%}", leveled.GameBoostPercent()));
  Constants::formatTimeAndSetText(_boostTime, TimeSpan::FromMinutes(leveled.GameBoostTime()));
  // The trigger is the name of the enum value, so the animator needs a trigger of the same name
  // for each boost type in use.
  _canvasBoostAnimator->SetTrigger(EnumName(boost->gameboosttype));
}

// Called while the screen is set up and again when a campaign ends. The second call brings back
// the white text and hides the effect and the icon.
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
  if (!_activeResearchData) return;
  const auto nodes = ResearchNodeManager::Instance();
  // Must precede the button, the staff and the marks, which would otherwise be drawn from the
  // state before completion.
  nodes->CheckResearchCompletion();
  _startButton->UpdateButtonState();
  UpdateStaffRequirements();

  const ResearchNodeStates state = _researchNodeStatus->researchNodeState;
  // In the other states both marks are set to success without a test. If a node needs 5 items and
  // 2 are left after the start, a test would report a lack that no longer matters.
  const bool isTested = state == ResearchNodeStates::InList || state == ResearchNodeStates::Dormant ||
                        state == ResearchNodeStates::Completed;
  const bool hasStaff = !isTested || nodes->HasStaffAndEnergy(*_activeResearchData);
  const bool hasItems = !isTested || nodes->HasEnoughResources(*_researchNodeStatus->researchNodeData);
  _staffRequirementSuccess->SetActive(hasStaff);
  _staffRequirementFailed->SetActive(!hasStaff);
  _resourcesRequirementSuccess->SetActive(hasItems);
  _resourcesRequirementFailed->SetActive(!hasItems);
  // From the start of the research until the claim, the staff cards no longer react to presses.
  if (_researchNodeStatus->IsResearchRunningOrWaiting()) _researchStaffController->deactiveCollisions();
}

void ResearchDetailsMainCanvasLogic::ContinueDynamicUpdate(bool stop) {
  if (stop) return _dynamicUpdate.Stop();
  // The test keeps it to one routine, even if the update is asked to continue several times.
  if (!_dynamicUpdate.IsRunning()) _dynamicUpdate = StartRoutine(DynamicUpdate());
}

Routine ResearchDetailsMainCanvasLogic::DynamicUpdate() {
  while (true) {
    // Refreshes before the first wait, so a restarted routine brings the marks up to date
    // immediately.
    UpdateResearchNodeRequirementStatus();
    co_await WaitSeconds(kRefreshSeconds);
  }
}

Routine ResearchDetailsMainCanvasLogic::TutorialHighlightSequence() {
  if (Profile().SeenResearchDetailsHighlightSequence <= kStaffHighlighted) {
    // Stored before any press, so that leaving the screen at this point lets Init resume the
    // sequence next time.
    Profile().SeenResearchDetailsHighlightSequence = kStaffHighlighted;
    for (const auto& slot : _researchStaffController->GetComponentsInChildren<StaffSlotController>()) {
      HighlightUntilPressed(*slot, kStaffSlotPressed);
    }
  }
  // Staff and items may take a while to gather, so the routine waits here and highlights the start
  // button only once the node can be started.
  co_await WaitUntil(
      [this] { return ResearchNodeManager::Instance()->CanStartResearch(*_researchNodeStatus->researchNodeData); });
  HighlightUntilPressed(*_startButton, kStartPressed);
}

void ResearchDetailsMainCanvasLogic::OnBackButton() {
  if (_researchController) _researchController->OnBackTransition();
}

}  // namespace game
