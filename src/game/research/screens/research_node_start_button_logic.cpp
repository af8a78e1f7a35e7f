/*
 * Takes one research node from its priced start through the running timer to the claim. Init binds
 * the node and its boost, UpdateButtonState chooses the face from their current state, and
 * OnButtonClick reads that state again before it launches a start or a claim as a coroutine. The
 * methods share _boostStatus and two flags, which CheckBoostState has to refresh before they are
 * read. Both coroutines first ask the node manager and lock the screen through BeginSequence after
 * it has agreed.
 */
#include "game/research/screens/research_node_start_button_logic.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/maker_sdk/nexaro_tracking.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/research/levels/leveled_research_node.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/research/screens/research_details_main_canvas_logic.h"
#include "game/research/screens/research_details_scene_controller.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/store/economy/top_up_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

// The routines wait this long after setting their animation trigger and before they change scenes.
// Longer values also keep the back transition and the top bar disabled for longer.
constexpr float kStartSeconds = 1.85f;
constexpr float kClaimSeconds = 0.85f;
constexpr float kRankUpDelaySeconds = 0.5f;
// By GameBoostType.
constexpr std::array kBoostSounds{AudioEventsType::BoostPatientsGenerator, AudioEventsType::BoostBeds,
                                  AudioEventsType::BoostBreakRoomEnergyRegen};

}  // namespace

void ResearchNodeStartButtonLogic::Describe(Fields& fields) {
  FIELDS(fields, _available, _inProgress, _claimReady, _inProgressTime, _researchCostText, _progressBar,
         _boostDescriptionAnimator, _requirementsDescriptionAnimator, _buttonAnimator, _button);
  METHODS(fields, OnButtonClick);
}

void ResearchNodeStartButtonLogic::Init(Ref<ResearchDetailsMainCanvasLogic> controller,
                                        std::shared_ptr<ProfileResearchNodeData> nodeData,
                                        std::shared_ptr<ResearchNodeStatus> nodeStatus,
                                        Ref<ResearchDetailsSceneController> mainSceneController) {
  // The profile record must not be null, because HasResources and both routines dereference it
  // without a test.
  _controller = controller;
  _nodeProfileData = std::move(nodeData);
  _nodeStatus = std::move(nodeStatus);
  _mainSceneController = mainSceneController;
  if (!_nodeStatus)
    return GameLog::LogError("Given ResearchNodeStatus nodeStatus is null or invalid, cannot continue.");
  _researchCostText->SetText(Constants::GetCultureLocalizedAmount(LeveledResearchNode(_nodeStatus->id).CurrencyCost()));
  // A boost row marks a usable setup: UpdateButtonState and OnButtonClick return at once while it
  // is null. The cost is set before this lookup, so it is shown even for a node whose boost is
  // unknown.
  _boostData = Design().BoostsDataMap.Get(_nodeStatus->researchNodeData->boostid);
  if (!_boostData) return GameLog::LogError("Given ResearchNodeStatus boost id is null or invalid, cannot continue.");

  UpdateButtonState();
  // Reads the flags that UpdateButtonState has just refreshed, so it has to follow that call. A
  // screen opened on a running or claimable node thus goes straight to the progress description,
  // without the start sequence.
  if ((_boostCompleted && _nodeStatus->IsWaitingForClaim()) || (_boostIsActive && _nodeStatus->IsResearchRunning())) {
    _boostDescriptionAnimator->SetTrigger("InProgress");
  }
}

void ResearchNodeStartButtonLogic::CheckBoostState() {
  const auto boosts = GameBoostsManager::Instance();
  _boostStatus = boosts->GetGameBoostById(_boostData->entryid, _nodeStatus->Level());
  // The |= keeps an earlier true. After a claim the node no longer waits, yet the flag still stops
  // OnButtonClick from starting it again.
  _boostCompleted |= boosts->IsGameBoostCompleted(_boostData->entryid) || _nodeStatus->IsWaitingForClaim();
  // Depends on the completed flag from the line above. A boost that is completed never counts as
  // active, even if its status is still valid.
  _boostIsActive = !_boostCompleted && _boostStatus && _boostStatus->IsValid();
}

bool ResearchNodeStartButtonLogic::HasResources() const {
  const auto nodes = ResearchNodeManager::Instance();
  return nodes->HasStaffAndEnergy(*_nodeProfileData) && nodes->HasEnoughResources(*_nodeStatus->researchNodeData);
}

// Kept apart from HasResources so that a lack of currency alone leaves the button tappable and the
// tap can lead to the top-up.
bool ResearchNodeStartButtonLogic::CanAffordResearch() const {
  return ResearchNodeManager::Instance()->HasEnoughCurrency(*_nodeStatus->researchNodeData);
}

void ResearchNodeStartButtonLogic::ShowFace(const Ref<Object>& face) {
  // Turns the other two faces off in the same pass, so one call is enough to switch between
  // states.
  for (const Ref<Object>& each : {_available, _inProgress, _claimReady}) each->SetActive(each == face);
}

void ResearchNodeStartButtonLogic::UpdateButtonState() {
  if (!_boostData) return;
  CheckBoostState();
  // On completion the animator keeps its last value instead of being set back to false.
  if (!_boostCompleted) _buttonAnimator->SetBool("InProgress", _boostIsActive);

  if (_nodeStatus->IsWaitingForClaim()) {
    _button->interactable = true;
    ShowFace(_claimReady);
    _progressBar->SetNormalizedValue(1);
    // The callback is the normal click handler, which checks the state again, so a late call
    // cannot claim a node that is no longer waiting.
    VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::ResearchClaim, "",
                                                    {this, &ResearchNodeStartButtonLogic::OnButtonClick});
  } else if (_boostIsActive && _nodeStatus->IsResearchRunning()) {
    _button->interactable = false;
    ShowFace(_inProgress);
    Constants::formatTimeAndSetText(_inProgressTime, _boostStatus->timeRemaining());
    // Both values are in minutes, and the bar shows the time elapsed. With a span of 60 and 45
    // minutes remaining, the value is 15 of 60, a quarter of the bar.
    _progressBar->SetMaxValue(_boostStatus->localTimeSpan());
    _progressBar->SetValue(_boostStatus->localTimeSpan() -
                           static_cast<float>(_boostStatus->timeRemaining().TotalMinutes()));
  } else if (!_boostCompleted && !_boostIsActive && _nodeStatus->researchNodeState == ResearchNodeStates::InList) {
    _button->interactable = HasResources();
    ShowFace(_available);
  } else if (_nodeStatus->IsLockedByPath()) {
    _button->interactable = false;
  }
}

void ResearchNodeStartButtonLogic::OnButtonClick() {
  if (!_boostData) return;
  CheckBoostState();
  if (_nodeStatus->IsWaitingForClaim()) {
    StartRoutine(ClaimNode());
    return;
  }
  // The claim case has been handled above, so a completed node that gets here has already been
  // claimed. What passes is a listed node with no boost running.
  if (_boostIsActive || _boostCompleted || _nodeStatus->researchNodeState != ResearchNodeStates::InList) return;
  // The top-up is offered when currency is the one thing missing. It asks for the same levelled
  // cost that Init wrote on the button, and the tap ends there; the player has to tap again to
  // start.
  if (HasResources() && !CanAffordResearch()) {
    TopUpManager::Instance()->ShowTopUp(LeveledResearchNode(_nodeStatus->id).CurrencyCost(),
                                        BalanceOf(CurrencyTypes::SoftCurrency), nullptr, false);
    return;
  }
  StartRoutine(StartNodeBoost());
}

// Both routines call this after the manager has accepted the start or claim, so a refusal leaves
// the controls usable. Disabling the button keeps a second tap from launching another routine
// during the wait.
void ResearchNodeStartButtonLogic::BeginSequence() {
  _controller->ContinueDynamicUpdate(false);
  _button->interactable = false;
  ResearchNodeManager::Instance()->UpdateTreeByTopicId(_nodeStatus->researchNodeData->topicid, true);
  _mainSceneController->DisableBackTransition();
  _mainSceneController->ToggleTopBarInteractions(false);
}

Routine ResearchNodeStartButtonLogic::StartNodeBoost() {
  const bool nodeStarted = ResearchNodeManager::Instance()->StartResearchNode(*_nodeProfileData);
  // The && means that no boost is started for a node that was refused, and the report below then
  // shows false for both.
  const bool boostStarted = nodeStarted && GameBoostsManager::Instance()->StartGameBoost(
                                               _boostData->entryid, _nodeStatus->Level(), _nodeStatus);
  if (!boostStarted) {
    NexaroTracking::Error(
        "Research node Error",
        Format("Node cannot be started, because one of this parameters are false:  StartResearchNode - {0}  "
               "or StartGameBoost - {1}",
               nodeStarted, boostStarted))
        .Track();
  }
  if (!nodeStarted) co_return;

  _controller->UpdateResearchNodeRequirementStatus();  // Closes the staff slots.
  BeginSequence();
  // The sound is looked up by position, so the array has to follow the order of GameBoostType. A
  // type beyond its end makes at() throw.
  PlaySound(kBoostSounds.at(static_cast<size_t>(_boostData->gameboosttype)));
  _boostDescriptionAnimator->SetTrigger("Start");
  co_await WaitSeconds(kStartSeconds);

  if (const auto indicator = BoostIndicatorManager::Instance()) indicator->UpdateBoostStatus();
  ShowReputationGained();
  if (Scenes().IsAnyAdditiveSceneActive()) Scenes().CloseAllAditiveScenesNoFocus();
}

void ResearchNodeStartButtonLogic::ShowReputationGained() {
  const auto hospital = _controller->SceneModel->sceneController;
  // Without a hospital or a rank view there is nothing to animate, and the rest of the start
  // sequence goes on.
  const auto rank = hospital ? PlayerTopBarLogic::Instance()->playerRank : nullptr;
  if (!rank) return;
  rank->RefreshAppareance(ResearchNodeManager::Instance()->GetReputationRewardForNode(*_nodeStatus->researchNodeData),
                          0);
  rank->GainLevelIfEarned();
  rank->InitializeBarValues();
  // The pop-up check is delayed past the rank animation: a length of 2 seconds gives a delay of
  // 2.5.
  hospital->CheckForQueuedRankUpPopUp(rank->animationLenght + kRankUpDelaySeconds);
}

Routine ResearchNodeStartButtonLogic::ClaimNode() {
  // A refused claim ends here, before anything is disabled or played.
  if (!ResearchNodeManager::Instance()->ClaimResearchNode(*_nodeProfileData)) co_return;
  BeginSequence();
  PlaySound(AudioEventsType::ButtonClaim);
  _requirementsDescriptionAnimator->SetTrigger("Done");
  co_await WaitSeconds(kClaimSeconds);
  _mainSceneController->ToggleTopBarInteractions(true);

  // A copy, because the id is still needed after the tree reset and across the awaits.
  const std::string topicId = _nodeStatus->researchNodeData->topicid;
  const auto topics = ResearchTopicManager::Instance();
  // If the claim has made the tree ready for a reset, the player goes to the topic list, where the
  // reset shows as a level-up. Otherwise the topic's tree opens again.
  if (topics->IsReadyForReset(topicId)) {
    topics->ResetCompleteTree(topicId);
    const auto model = std::make_shared<ResearchTopicsWindowSceneModel>();
    model->hospitalMainView = _controller->SceneModel->sceneController;
    co_await Scenes().AddSceneAsync(model);
  } else {
    co_await topics->OpenResearchTreeSceneByTopicId(topicId);
  }
  // The details scene is closed after the next one has been added and a frame has passed, so the
  // new scene is in place before this one goes.
  co_await NextFrame();
  Scenes().CloseAdditiveScene(_mainSceneController, false);
}

}  // namespace game
