/*
 * Runs the disaster panel, which shows one of three windows for a hospital: the wait before a
 * disaster, the disaster itself, or the list of finished ones. The scene controller settles the
 * model and passes it to the main canvas, which reads the disaster manager's state and picks the
 * window. The tabs switch between the present disaster and the replays, and the canvas checks each
 * frame whether a preparation has turned into a disaster. The windows reach the hospital through
 * the canvas, so its model must be set before they are initialised.
 */
#include "game/mission_screens/disasters/disaster_panel.h"

#include "engine/assets/localization.h"
#include "engine/ui/toggle.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/disaster_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/mission_screens/disasters/disaster_progress.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/store/economy/reputation_handler.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

void ShowFraction(Text& label, Slider& bar, int done, int total) {
  label.SetText(fmt::format("{}/{}", done, total));
  // The test keeps a total of zero from being used as a divisor. With 3 done of 4 the label reads
  // "3/4" and the bar stands at three quarters.
  bar.SetValue(total > 0 ? Fraction(done, total) : 1);
}

void DisasterMainSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _uiLogic);
}

// Runs its body once per controller. A missing model, or one of another type, gives null in the
// cast and is replaced by a fresh one, and a model without a hospital gets the active one. This
// comes before the canvas is initialised, since the canvas takes its hospital from the model.
Routine DisasterMainSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  auto disasterModel = std::dynamic_pointer_cast<DisasterSceneModel>(model);
  if (!disasterModel) disasterModel = std::make_shared<DisasterSceneModel>();
  if (!disasterModel->sceneController) disasterModel->sceneController = ActiveHospital();
  sceneModel = disasterModel;
  _uiLogic->Init(this, disasterModel);
  CoverHospital(disasterModel->sceneController);
  IsInitialized = true;
}

Routine DisasterMainSceneController::OnPostLoading() {
  InputManager::Instance()->DeactivateInput(true);
  co_return;
}

void DisasterMainSceneController::OnFocus() {
  // The row is refreshed only while it is visible, so a panel that shows the waiting or replay
  // window skips this.
  if (const auto row = _uiLogic->DisasterUI()->MissionButtonPresenter(); row->IsActiveInHierarchy()) {
    row->checkForLockedState();
    row->UpdateMissionRequirementStatus(true);
  }
  MissionScreenController::OnFocus();
}

Routine DisasterMainSceneController::OnDispose() {
  // The canvas is hidden first, so it isn't on screen while the base class's disposal is awaited.
  _uiLogic->SetActive(false);
  co_await MissionScreenController::OnDispose();
}

bool DisasterMainSceneController::MustStayOpen() const {
  return _uiLogic->IsAnimatingRewards() || _uiLogic->DisasterUI()->IsStartingMission();
}

void DisasterCanvasToggle::Describe(Fields& fields) {
  FIELDS(fields, type);
  METHODS(fields, OnToggle);
}

void DisasterCanvasToggle::OnToggle(bool on) {
  // Changing tabs can report one toggle going off and another going on; only the latter switches
  // windows. Before Init the canvas is null and the event is ignored.
  if (on && _controllerCanvasLogic) _controllerCanvasLogic->SwitchDisasterPanel(type);
}

void DisasterMainCanvasLogic::Describe(Fields& fields) { FIELDS(fields, _preDisasterUi, _disasterUi, _replayUi); }

const std::string& DisasterMainCanvasLogic::HospitalId() const { return Hospital()->hospitalId; }

bool DisasterMainCanvasLogic::IsAnimatingRewards() const { return _disasterUi->IsAnimatingRewards(); }

void DisasterMainCanvasLogic::Init(Ref<DisasterMainSceneController> controller,
                                   std::shared_ptr<DisasterSceneModel> model) {
  _disasterController = controller;
  _disasterModel = std::move(model);
  // The state is refreshed before the tabs and the window below read it.
  DisasterManager::Instance()->RefreshDisasterState(HospitalId());
  // Inactive tabs are searched too, because the row that holds them may be hidden and still has to
  // be set up and perhaps shown.
  for (const auto& tab : GetComponentsInChildren<DisasterCanvasToggle>(Search::IncludeInactive)) {
    tab->Init(this);
    // With nothing to replay there is nothing to choose, so the whole row of tabs goes.
    if (tab->ToggleType() == DisasterWindowType::Replay)
      tab->object->Parent()->SetActive(DisasterManager::HasAnyCompletedDisaster(HospitalId()));
  }
  DisplayActiveDisasterWindow();
}

void DisasterMainCanvasLogic::SwitchDisasterPanel(DisasterWindowType target) {
  if (_activeDisasterWindowType == target) return;
  // The new type is stored before the tab is switched on. If that calls OnToggle, the nested call
  // finds the target already active and returns, so the window isn't built twice.
  _activeDisasterWindowType = target;
  // A lesson switches without a tap on the tab.
  for (const auto& tab : GetComponentsInChildren<DisasterCanvasToggle>()) {
    if (tab->ToggleType() == target) tab->GetComponent<Toggle>()->SetIsOn(true);
  }
  if (target == DisasterWindowType::Replay) return DisplayReplayWindow();
  DisplayActiveDisasterWindow();
}

void DisasterMainCanvasLogic::DisplayActiveDisasterWindow() {
  _replayUi->SetActive(false);
  // Used only when no disaster is current or a cooldown runs. Without a next disaster the waiting
  // window gets an empty id.
  const auto next = DisasterManager::GetNextDisaster(HospitalId());
  const auto current = DisasterManager::Instance()->currentHospitalDisasters.Get(HospitalId());
  // After a cooldown that ended unseen, the manager makes the next disaster current only in its next update.
  if (!current || DisasterManager::IsInInterDisasterColdown(HospitalId()))
    return DisplayPreDisasterWindow(next ? next->id : "");
  switch (current->status) {
    case DisasterState::InPreparation:
    case DisasterState::WaitingForReputation: return DisplayPreDisasterWindow(current->id);
    // For these two states the waiting and disaster windows stay as they were; only the replay
    // window has been hidden.
    case DisasterState::Unactive:
    case DisasterState::WaitingForFailureConfirmation: return;
    // Any status not named above gets the disaster window, and so would a status added to the enum
    // later.
    default:
      _preDisasterUi->SetActive(false);
      _disasterUi->SetActive(true);
      _disasterUi->Init(HospitalId(), current->id, this);
  }
}

void DisasterMainCanvasLogic::DisplayPreDisasterWindow(const std::string& disasterId) {
  _disasterUi->SetActive(false);
  _preDisasterUi->SetActive(true);
  // Init is needed at each showing, because hiding the window clears its _isInitialized flag and
  // stops its countdown.
  _preDisasterUi->Init(disasterId, this);
}

void DisasterMainCanvasLogic::DisplayReplayWindow() {
  _preDisasterUi->SetActive(false);
  _disasterUi->SetActive(false);
  _replayUi->SetActive(true);
  // Init appends rows without clearing the list, so the window must have been hidden since the
  // last call. SwitchDisasterPanel ensures this by ignoring a switch to the type already active.
  _replayUi->Init(this);
}

void DisasterMainCanvasLogic::Close() {
  // It is asked every frame; a back step at the wrong moment would go to another screen.
  if (!Scenes().IsAvailableForTransition() || Scenes().GetLastSceneControllerOnScreen() != _disasterController) return;
  _disasterController->OnBackTransition();
}

void DisasterMainCanvasLogic::OnUpdate() {
  // Init sets the controller and the model together, so this test also protects HospitalId(),
  // which reads the model.
  if (!_disasterController) return;
  const auto disasters = DisasterManager::Instance();
  if (disasters->HasDisasterPopUpInQueue()) return Close();
  // Testing for the waiting window keeps the disaster window from being set up again each frame
  // and leaves an open replay list alone.
  if (_preDisasterUi->IsActiveSelf() && disasters->GetCurrentDisasterMission(HospitalId()))
    DisplayActiveDisasterWindow();
}

void PreDisasterCanvasLogic::Describe(Fields& fields) {
  FIELDS(fields, _reputationLabel, _preDisasterDescription, _disasterRemainingTime, _reputationProgress,
         _regularContentPanel, _comingSoonPanel, _timerObjParent, _reputationObjParent, _rewardsObjParent,
         _reputationRequirementMetMarker);
}

void PreDisasterCanvasLogic::Init(const std::string& disasterID, Ref<DisasterMainCanvasLogic> canvas) {
  _canvasLogic = canvas;
  // An id without a row leaves this null, which hides the regular parts, shows the coming-soon
  // panel and keeps OnUpdate from touching the countdown.
  _disasterData = Design().DisasterConfigDataMap.Get(disasterID);
  for (const Ref<Object>& part : {_regularContentPanel, _timerObjParent, _rewardsObjParent, _reputationObjParent}) {
    part->SetActive(_disasterData != nullptr);
  }
  _comingSoonPanel->SetActive(!_disasterData);
  if (_disasterData) {
    MissionRewardHelper::ShowPlainRewards(GetComponentsInChildren<MissionRewardHelper>(Search::IncludeInactive),
                                          _disasterData->rewardtypes, _disasterData->rewardamounts);
    // Fills the texts at once, without waiting for the first OnUpdate.
    ShowCountdown();
  }
  if (DisasterManager::IsInInterDisasterColdown(canvas->HospitalId()))
    VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::DisasterTab);
  _isInitialized = true;
}

void PreDisasterCanvasLogic::OnUpdate() {
  if (_isInitialized && _disasterData) ShowCountdown();
}

// Shows the reputation reached, then the time left for whichever wait applies: the cooldown
// between disasters first, otherwise the current disaster's preparation. While a disaster waits
// for reputation there is no end time, so the timer is hidden.
void PreDisasterCanvasLogic::ShowCountdown() {
  const std::string& hospital = _canvasLogic->HospitalId();
  const auto showTimeUntil = [this](DateTime end) {
    _disasterRemainingTime->SetText(Constants::formatTime(end - TimeManager::Now(), true));
  };
  // With 300 reputation and a threshold of 500 this shows "300/500" and a bar at 0.6.
  ShowFraction(*_reputationLabel, *_reputationProgress, ReputationHandler::GetReputationCollected(),
               _disasterData->reputationthreshold);
  // The cooldown is tested first because a current disaster may still be recorded while it runs,
  // and that one's status must not decide what is shown.
  if (DisasterManager::IsInInterDisasterColdown(hospital)) {
    return showTimeUntil(Profile().InterDisasterGenerationColdownEndByHospital.Get(hospital));
  }
  const auto current = DisasterManager::Instance()->currentHospitalDisasters.Get(hospital);
  if (!current) return;
  const bool isPreparing = current->status == DisasterState::InPreparation;
  if (!isPreparing && current->status != DisasterState::WaitingForReputation) return;
  // Timer and marker go together: both show during preparation, and both are hidden while
  // reputation is still awaited.
  _timerObjParent->SetActive(isPreparing);
  _reputationRequirementMetMarker->SetActive(isPreparing);
  if (isPreparing) showTimeUntil(current->preparationTimeEnding);
}

void ReplayDisasterCanvasLogic::Init(Ref<DisasterMainCanvasLogic> canvas) {
  for (const auto& disaster : DisasterManager::GetAllCompletedDisasters(canvas->HospitalId())) {
    _instancedDisasterButtons.push_back(Instantiate<ReplayDisasterButtonLogic>(_disasterButtonPrefab, _contentParent));
    _instancedDisasterButtons.back()->Init(canvas->HospitalId(), disaster);
  }
}

void ReplayDisasterCanvasLogic::OnDisable() {
  // The exchange empties the member before anything is destroyed, so the next Init starts with an
  // empty list. Rows whose reference is already null are skipped.
  for (const auto& row : std::exchange(_instancedDisasterButtons, {})) {
    if (row) Destroy(row->object);
  }
}

void ReplayDisasterButtonLogic::Describe(Fields& fields) {
  FIELDS(fields, _disasterLabelText, _disasterReplayCostText, _completedLabel, _playAgainButton);
  METHODS(fields, ReplayDisaster);
}

void ReplayDisasterButtonLogic::Init(const std::string& hospitalId, std::shared_ptr<DisasterStatus> status) {
  _hospitalId = hospitalId;
  _disasterStatus = std::move(status);
  _disasterConfig = Design().DisasterConfigDataMap.Get(_disasterStatus->id);
  // A status can outlive its row in the design data. The button then hides itself, and it must
  // stay hidden, because CanAfford and ReplayDisaster read the row unchecked.
  if (!_disasterConfig) {
    GameLog::LogErrorFormat("The finished disaster {0} has no row", _disasterStatus->id);
    return SetActive(false);
  }
  _disasterLabelText->SetText(Translate(_disasterConfig->titlekey));
  _disasterReplayCostText->SetText(std::to_string(_disasterConfig->replaycost));

  const auto current = DisasterManager::Instance()->currentHospitalDisasters.Get(hospitalId);
  // Another disaster blocks a replay unless it still waits for reputation or a cooldown runs. One
  // in preparation outside a cooldown, for example, hides the replay button on each lost disaster.
  const bool isAnotherUnderWay = !DisasterManager::IsInInterDisasterColdown(hospitalId) && current &&
                                 current->status != DisasterState::WaitingForReputation;
  _completedLabel->SetActive(_disasterStatus->status == DisasterState::CompletedSuccesfully);
  _playAgainButton->SetActive(_disasterStatus->status == DisasterState::CompletedWithFailure && !isAnotherUnderWay);
  // A lost disaster that costs too much keeps its button, but it can't be pressed: at a cost of
  // 20, a balance of 20 is enough and 19 is not.
  _playAgainButton->interactable = CanAfford();
}

bool ReplayDisasterButtonLogic::CanAfford() const {
  return BalanceOf(CurrencyTypes::HardCurrency) >= _disasterConfig->replaycost;
}

void ReplayDisasterButtonLogic::ReplayDisaster() {
  // A replay replaces the saved status, and a second tap must not pay again.
  if (Profile().GetDisasterState(_hospitalId, _disasterConfig->id) != _disasterStatus) return;
  // The balance is checked again because the button's state was set in Init and the balance may
  // have changed since.
  if (!CanAfford()) return GameLog::Log("Not enough currency to replay!");
  GameData::Currencies()
      ->Item(CurrencyTypes::HardCurrency)
      ->Balance(-_disasterConfig->replaycost, PlayerDataUpdateReasons::Trade, "Disaster Replay Screen",
                _disasterConfig->id);
  DisasterManager::Instance()->StartDisasterPreparation(_hospitalId, _disasterStatus);
}

}  // namespace game
