/*
 * Runs an operation as a series of parts, going from the brief to a part and back until the last
 * one leads to the score. selectOperation starts a part through SelectedOperationRoutine,
 * ShowPartResult puts up its result screen, and finishOperationPart closes it, counts it in
 * _finishOperations and chooses what comes next. _selectedOperation is the index of the running
 * part, or -1 between parts, and guards against starting or ending one twice. Pausing treats
 * quick-time events apart from the clock, and the back button picks its action from what is on
 * screen.
 */
#include "game/surgery/flow/brief_scene_controller.h"

#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/operation_qte_hud_logic.h"
#include "game/surgery/screens/brief_screen_logic.h"
#include "game/surgery/screens/end_operation_screen_logic.h"
#include "game/surgery/screens/pause_screen_logic.h"
#include "game/surgery/screens/score_screen_logic.h"
#include "game/surgery/screens/unlock_reward_screen_logic.h"

namespace game {

int BriefSceneController::MainThread() {
  const auto hospital = ActiveHospital();
  return ProfileManager::Instance()->GetMainNarrativeThread(hospital ? hospital->hospitalId : "");
}

std::string BriefSceneController::TranslateWithNames(std::string_view term) {
  return Constants::ParsePlayerAndHospitalName(Design().getDefaultHospitalId(), Translate(term));
}

bool BriefSceneController::IsToolUnavailable(OperationToolEntries tool) const {
  return Holds(_model->toolsToDeactivateOnHud, tool);
}

int BriefSceneController::getDifficulty() const { return _model->difficulty; }

OperationTypes BriefSceneController::GetOperationType() const { return _model->operationType; }

const std::string& BriefSceneController::GetOperationEntryId() const { return _model->operationEntryId; }

bool BriefSceneController::inEndScreens() const {
  return _endScreen->IsShown() || _failScreen->IsShown() || _scoreScreen->CanvasActive() ||
         _unlockRewardScreen->IsShown();
}

// The brief screen stays active until the end of SelectedOperationRoutine, so the fade into a part
// does not count as being inside it.
bool BriefSceneController::IsInsidePart() const { return !_briefScreen->IsActiveSelf() && !inEndScreens(); }

bool BriefSceneController::IsBeginner() const { return MainThread() <= HudLogic->MissionCapForFeedback; }

// The brief

void BriefSceneController::ShowDescription(size_t index) {
  // An index past the end leaves the text alone. That can happen when finishOperationPart asks for
  // the one after the last.
  if (index < _descriptions.size()) _descriptionText->SetText(TranslateWithNames(_descriptions[index]));
}

void BriefSceneController::ShowLifeAndTime(int life, float seconds) {
  _lifeText->SetText(std::to_string(life));
  _timeText->SetText(Constants::formatTime(TimeSpan::FromSeconds(seconds)));
}

void BriefSceneController::ManageHypotermy(bool state) {
  const int bonus = state ? Constants::ADDITIONAL_LIFES_PER_HYPOTERMY : 0;
  // Only the label changes here; the life kept by HudLogic stays as it is.
  _lifeText->SetText(std::to_string(HudLogic->GetRemainingLifePoints() + bonus));
}

void BriefSceneController::ManageTopBarHud(bool show) {
  const auto topBar = PlayerTopBarLogic::Instance();
  topBar->ToggleTopBar(show);
  if (!show) return;
  topBar->ToggleHospitalInfo(false);
  topBar->ToggleReputationInfo(false);
}

// Starting and ending a part

void BriefSceneController::selectOperation(int number) {
  // The position in the list is the part's index: with 4, 7, 9 in it, number 7 starts part 1. An
  // unknown number, a press before IsInitialized or one during a part is ignored.
  const auto found = std::ranges::find(_operationScreensOrdered, number);
  if (found == _operationScreensOrdered.end() || !IsInitialized || _selectedOperation >= 0) return;
  PlaySound(AudioEventsType::ButtonAccept_F);
  StartRoutine(SelectedOperationRoutine(static_cast<int>(found - _operationScreensOrdered.begin())));
}

Routine BriefSceneController::SelectedOperationRoutine(int index) {
  const Ref<Image> fade = _briefScreen->FadeBackground;
  _isInSelectedOperationTransition = true;
  fade->SetActive(true);
  // Set before the first wait, so that selectOperation refuses another press during the fade.
  _selectedOperation = index;
  ButtonOfPart(index).buttonsSelectionObject->SetActive(true);
  // Once active, the effect carries over to later parts, so no second consumable is used. The item
  // is asked for only if hypothermyOn says so.
  if (!IsHypothermicActive && _briefScreen->hypothermyOn() &&
      _briefScreen->SetConsumableInUse(ConsumableType::Hypothermy)) {
    IsHypothermicActive = true;
    GameLog::Log("Hypothermy consumable activated for this operation!");
    HudLogic->ActivateConsumableFeedback(ConsumableType::Hypothermy, true);
  }

  co_await WaitSeconds(_briefScreen->ButtonSelectionInLength);
  Tween::Tint(fade->object, fade->color.WithAlpha(1), 0.5f);
  co_await WaitSeconds(0.75f);

  // The part is set up only after the fade has had time to cover the brief screen.
  operationController = _surgeryControlers[index];
  operationController->Init(this);
  HudLogic->SetActive(true);
  QteContainer->SetActive(true);
  HudLogic->RefreshLife(this);
  // One clock serves all the parts: the first starts it, and later ones carry on from what was
  // left.
  if (_firstOperation) {
    _firstOperation = false;
    HudLogic->StartTimer(this);
    _briefScreen->HideStoreAndBackButtons();
    AnalyticsManager::GameSurgeryStart(_model->operationEntryId, _surgeryDifficulty, _model->missionTypeIdentifier,
                                       EnumName(_model->operationType));
  } else {
    HudLogic->ResumeTimer();
  }
  fade->color.a = 0;
  fade->SetActive(false);
  _briefScreen->SetActive(false);
  _isInSelectedOperationTransition = false;
}

void BriefSceneController::ShowEndOperationScreen() { ShowPartResult(_endScreen, true); }

void BriefSceneController::ShowFailOperationScreen() {
  // The touch, the alert and the effects are ended first, so that none of them lives on behind the
  // fail screen.
  if (const auto stage = HudLogic->CurrentStage()) stage->DropTouch();
  HudLogic->hideQteAlert();
  VFXManager::Instance()->StopAllActiveVFX();
  ShowPartResult(_failScreen, false);
}

void BriefSceneController::ShowPartResult(const Ref<EndOperationScreenLogic>& screen, bool won) {
  // A part ends once, though its last step and its last life can go in the same moment.
  if (_selectedOperation < 0 || inEndScreens()) return;
  _pauseScreen->ToggleMenu(false);
  IsPaused = false;
  HudLogic->PauseTimer(false);
  // The part is not counted yet, hence the + 1: in an operation of three, the last part has two
  // finished before it, and 2 + 1 >= 3 marks it as final.
  screen->ShowEndOperationScreen(*_operations[_selectedOperation], won, _finishOperations + 1 >= _operations.size());
}

void BriefSceneController::finishOperationPart(bool exitedOperation) {
  // The result screen has to be hidden before this is called, or nothing happens.
  if (inEndScreens()) return;
  // Leaving in the middle of a quick-time event keeps what it has cost so far.
  if (operationController && operationController->IsPlayingQte) HudLogic->TakeLifeFrom(*QteHud);
  _briefScreen->SetActive(true);
  // _finishOperations goes up only further down, so + 1 gives the next part's description.
  ShowDescription(_finishOperations + 1);
  ClosePart();
  ++_finishOperations;
  if (IsHypothermicActive) _briefScreen->LockHypothermyState();
  // Read after any cost of the quick-time event has been taken, because that cost may be what
  // loses the operation.
  const int life = HudLogic->GetRemainingLifePoints();
  const float timeLeft = HudLogic->getRemainingTime();
  ShowLifeAndTime(life, timeLeft);

  _ragequit = exitedOperation;
  const bool lost = exitedOperation || timeLeft <= 0 || life <= 0;
  // While parts are left the player returns to the brief, but leaving, or running out of time or
  // life, goes to the score at once.
  if (!lost && _finishOperations < _operations.size()) {
    PlayBriefSceneMusic();
    _buttonsAnimator->SetInteger("BriefInSelected", static_cast<int>(_operations.size()));
    return;
  }
  _descriptionDialogue->SetActive(false);
  _briefTitle->SetActive(false);
  _briefScreen->SetConsumableButtonsActivation(false);
  ShowScoreScreen(!lost);
}

void BriefSceneController::ClosePart() {
  // No part is running when the player leaves from the brief, so all the buttons go.
  if (_selectedOperation < 0) {
    _buttonsAnimator->SetEnabled(false);
    for (const OperationScreens& button : _operationScreens) button.operationButton->SetActive(false);
  } else {
    const OperationScreens& button = ButtonOfPart(_selectedOperation);
    button.buttonsSelectionObject->SetActive(false);
    button.buttonsFinish->SetActive(true);
    button.buttonsHighlight->SetActive(false);
    button.operationButton->SetActive(false);
    _surgeryControlers[_selectedOperation]->SetActive(false);
  }
  // From here on selectOperation accepts a new part.
  _selectedOperation = -1;
  HudLogic->hideMessage();
  HudLogic->SetActive(false);
  QteHud->SetActive(false);
  QteContainer->SetActive(false);

  // Beginners are led through in order: only the first unfinished part lights up.
  for (size_t i = 0; i < _operations.size() && IsBeginner(); ++i) {
    if (ButtonOfPart(i).buttonsFinish->IsActiveSelf()) continue;
    ButtonOfPart(i).buttonsHighlight->SetActive(true);
    break;
  }
}

void BriefSceneController::ShowUnlockRewardsScreen() { _unlockRewardScreen->ShowUnlockedRewardScreen(); }

void BriefSceneController::OnGoToHospital() { _scoreScreen->OnGoToHospital(); }

// Pausing

void BriefSceneController::pauseOperation() {
  IsPaused = true;
  _pauseScreen->ToggleMenu(true);
  if (const auto stage = HudLogic->CurrentStage()) stage->DropTouch();
  operationController->pauseQteAlert();
  // Within a quick-time event the clock is left alone and the event itself is paused.
  if (operationController->IsPlayingQte) {
    // A countdown still running would resume the event behind the pause menu. Ending it by force
    // resumes the event at once, and pauseQte then stops it again.
    if (_countdownRoutine.IsRunning()) forceEndCountdown();
    operationController->pauseQte();
  } else {
    HudLogic->PauseTimer(false);
  }
}

void BriefSceneController::resumeOperation() {
  IsPaused = false;
  if (_selectedOperation < 0) return;
  operationController->resumeQteAlert();
  // The player gets a countdown before the event goes on, and its end calls resumeQte.
  if (operationController->IsPlayingQte) return showCountdown();
  HudLogic->ResumeTimer();
  // A stage that holds the clock needs it stopped again after the general resume.
  if (const auto stage = HudLogic->CurrentStage(); stage && stage->HoldsClock()) HudLogic->PauseTimer(true);
}

void BriefSceneController::showCountdown() {
  // Stopped first, so that two countdowns never run together.
  _countdownRoutine.Stop();
  _countdownRoutine = StartRoutine(showCountdownRoutine());
}

Routine BriefSceneController::showCountdownRoutine() {
  _countdownCanvas->SetActive(true);
  _countdownCanvas->SetTrigger("Play");
  co_await WaitSeconds(_countdownTime);
  _countdownCanvas->SetActive(false);
  operationController->resumeQte();
}

void BriefSceneController::forceEndCountdown() {
  _countdownRoutine.Stop();
  _countdownCanvas->ResetTrigger("Play");
  _countdownCanvas->SetActive(false);
  resumeQteFast();
}

void BriefSceneController::resumeQteFast() {
  if (operationController) operationController->resumeQte();
}

void BriefSceneController::OnAppPause(bool paused) {
  if (!paused || !IsInsidePart() || IsPaused) return;
  // An event paused with no countdown running is held by the tutorial and is left that way; during
  // a countdown the game is paused as usual.
  const bool tutorialHoldsQte = operationController->isQtePaused() && !_countdownRoutine.IsRunning();
  if (operationController->IsPlayingQte ? !tutorialHoldsQte : !HudLogic->IsPaused) pauseOperation();
}

void BriefSceneController::OnConnectionError() {
  if (!HudLogic->IsPaused && HudLogic->CurrentStage() && IsInsidePart()) pauseOperation();
}

// Leaving

void BriefSceneController::OnBackTransition() {
  if (_isInSelectedOperationTransition || WebRequestManager::Instance()->ServerIsOffline) return;
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  if (IsInsidePart() && !IsPaused) return HudLogic->showPauseScreen();
  if (PopUps().IsAnyActivePopUp()) return PopUps().CloseCurrentPopUp();
  // Reached inside a part only when it is already paused, so back means resume.
  if (IsInsidePart()) return _pauseScreen->OnResumeButton();

  if (_endScreen->IsShown()) return _endScreen->OnContinueButton();
  if (_failScreen->IsShown()) return _failScreen->OnContinueButton();
  if (_scoreScreen->CanvasActive()) return _scoreScreen->OnGoToHospital();
  if (_unlockRewardScreen->IsShown()) return _unlockRewardScreen->OnContinueButton();
  // Once a part is finished, leaving loses the operation, so the player is asked first.
  if (_finishOperations > 0) return OnTryToExitOperation();
  if (_briefScreen->IsBackButtonShown()) return _briefScreen->OnBackButton();
  AskToCloseApplication();
}

void BriefSceneController::OnTryToExitOperation() {
  if (PopUps().IsAnyActivePopUp() || PopUps().IsAnyPopUpRequestedForLoadingNow()) return;
  const auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = Localization::Constants().WarningKey;
  model->secondaryTitleKey = Localization::Constants().ExitOperationKey;
  model->descriptionTextKey = Localization::Constants().ExitSurgeryDescription;
  model->buttonAcceptTextKey = Localization::Constants().ConfirmKey;
  model->buttonDeniedTextKey = Localization::Constants().CancelKey;
  // ConfirmExit closes the pop-up itself before it moves on to the score.
  model->closeOnAccept = false;
  model->onAcceptAction = {this, &BriefSceneController::ConfirmExit};
  model->onDeclineAction = {_briefScreen, &BriefScreenLogic::OnExitDecline};
  PopUps().ShowPopUp(model);
}

void BriefSceneController::ConfirmExit() {
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  PopUps().CloseCurrentPopUp();
  _pauseScreen->ToggleMenu(false);
  // Works with or without a running part, since ClosePart handles both. The exit counts as a loss
  // whatever life and time are left.
  finishOperationPart(true);
}

void BriefSceneController::AskToCloseApplication() {
  const auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = _closeAppTitleKey;
  model->secondaryTitleKey = _closeAppSecondaryTitleKey;
  model->descriptionTextKey = _closeAppDescriptionKey;
  model->buttonAcceptTextKey = _closeAppConfirmKey;
  model->buttonDeniedTextKey = _closeAppDenyKey;
  model->onAcceptAction = [] { Slot<World>().RequestQuit(); };
  model->onDeclineAction = PopUpManager::CloseCurrentAction();
  PopUps().ShowPopUp(model);
}

// Music

void BriefSceneController::OnLiveLow() {
  if (inEndScreens()) return;
  HudLogic->ShowEndlessFeedback();
  PlayWarningMusic();
}

void BriefSceneController::PlayWarningMusic() {
  IsPlayingWarningMusic = true;
  AudioManager::Instance()->PlayMusic(_warningMusic, true);
}

bool BriefSceneController::TryReplayWarningMusic() {
  // A result of true means the warning music has been started again, so a caller can leave the
  // music alone.
  if (IsPlayingWarningMusic) PlayWarningMusic();
  return IsPlayingWarningMusic;
}

void BriefSceneController::PlayBriefSceneMusic() { AudioManager::Instance()->PlayMusic(_briefMusic, true); }

}  // namespace game
