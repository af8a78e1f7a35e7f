/*
 * Runs a level from its first frame to the return to the hospital. Each cause of a pause has its
 * own flag, and UpdatePause combines them and passes the outcome to the timer, requests, character
 * and stations. FinishLevel freezes and scores the level at once, but the result waits in
 * FinishLevelUpdate until the tutorial, the buyoff animation and the character's fade are over.
 * The flags isLevelFinished, isResultShown and isLeaving are never cleared, so each of these
 * stages happens once.
 */
#include "game/time_management/level/time_management_scene_controller.h"

#include "engine/base/numbers.h"
#include "engine/graphics/camera.h"
#include "engine/ui/text.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/effects/flights.h"
#include "game/time_management/level/buyoff.h"
#include "game/time_management/level/touch_manager.h"
#include "game/time_management/pop_ups/level_complete_popup.h"
#include "game/time_management/pop_ups/pause_screen_logic.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/stations/furniture.h"
#include "game/time_management/tutorial/time_management_tutorial_manager.h"
#include "game/time_management/widgets/level_widgets.h"

namespace game::nursery {

void TimeManagementSceneController::OnUpdate() {
  if (!IsInitialized) return;
  if (!missionConfig) {
    // Without a mission there is nothing to play, so the scene is left as soon as no other scene
    // is loading.
    if (!Scenes().IsLoading()) GoToHospital();
    return;
  }
  SceneController::OnUpdate();
  CheckForExternalPopups();
}

void TimeManagementSceneController::OnBackTransition() {
  if (isResultShown || isLeaving) return;
  TMAudioManager::PlaySFX(AudioEventsType::ButtonSelectSurgery);
  SetPausePopupActive(!pauseScreen->isToggled());
}

void TimeManagementSceneController::SetPausePopupActive(bool value) {
  pauseScreen->ToggleMenu(value);
  PausedByPausePopup(value);
}

void TimeManagementSceneController::SetPauseReason(bool& reason, bool value) {
  if (reason == value) return;
  reason = value;
  UpdatePause();
}

// The touch and animation settings come before the early return, because they can change while the
// level stays paused. If the pause screen opens during a buyoff, external becomes true and the
// animation freezes; when it closes, the animation goes on and the level remains paused by the
// buyoff.
void TimeManagementSceneController::UpdatePause() {
  const bool external =
      isPausedByNotEnoughHCPopup || isPausedByPausePopup || isPausedByRecipePopup || isPausedByExternalPopup;
  // A tutorial's own pause waits for a tap.
  touchManager->SetInteractable(!external && !isPausedByBuyOff);
  buyoffAnimationManager->paused = external || !isPausedByBuyOff;
  const bool paused = external || isPausedByTutorial || isPausedByBuyOff;
  if (isPaused == paused) return;
  isPaused = paused;
  gameTimer->SetPause(paused);
  tmRequests->SetPause(paused);
  characterManager->SetPause(paused);
  actionDropMachine->isGamePaused = paused;
  hiddenSupplyAnimator->SetFloat("AnimSpeed", paused ? 0 : 1);
  // Stations stay paused after the end of the level, even when the last pause reason is lifted.
  for (const auto& station : stations) station->SetPause(paused || isLevelFinished);
}

void TimeManagementSceneController::CheckForExternalPopups() {
  const auto popUps = PopUpManager::Instance();
  PausedByExternalPopup(popUps && (popUps->IsAnyActivePopUp() || popUps->IsAnyPopUpRequestedForLoadingNow()));
}

void TimeManagementSceneController::PausedByExternalPopup(bool value) {
  if (isPausedByExternalPopup == value) return;
  isPausedByExternalPopup = value;
  // The pause screen sets its own reason before UpdatePause sees that the external pop-up has
  // gone, so the level does not run for a moment in between. Going through SetPauseReason instead
  // would update the pause too early.
  if (!value && !isResultShown) SetPausePopupActive(true);
  UpdatePause();
}

void TimeManagementSceneController::ShowInGameRecipePopup(const std::string& recipe) {
  PausedByRecipePopup(true);
  shadowOverlay->Show();
  tutorialManager->ShowRecipePopup(recipe);
  tutorialManager->onRecipePopupClosed.AddUnique(this, &Self::OnInGameRecipePopupClosed);
}

void TimeManagementSceneController::OnInGameRecipePopupClosed() {
  if (!isResultShown) shadowOverlay->Hide();
  tutorialManager->onRecipePopupClosed.RemoveAll(this);
  // The level resumes only after a configured delay. If a second card opens within it, its handler
  // is attached again, so the delayed call finds it and keeps the pause; closing that card starts
  // a new delay.
  CallLater(config->globalSettings.closeRecipeUnpauseTime, [this] { OnIngameRecipePopupUnpause(); });
}

// Another card may have been opened meanwhile.
void TimeManagementSceneController::OnIngameRecipePopupUnpause() {
  PausedByRecipePopup(tutorialManager->onRecipePopupClosed.Contains(this, &Self::OnInGameRecipePopupClosed));
}

void TimeManagementSceneController::OnNotEnoughCurrency() {
  // The pause is lifted by the pop-up's onClosed handler, set in ConnectBuyoff.
  PausedByNotEnoughHC(true);
  notEnoughReuqtesPopup->Show({}, false);
  shadowOverlay->Show();
}

// Failed requests count as finished but earn nothing: with 3 finished, 2 succeeded and 1 happy,
// ScoreData gives 1 failed and 1 not perfect. The text shows the plain request points, without the
// difficulty multiplier or time bonus.
void TimeManagementSceneController::OnRequestFinished(OrderRequest& request) {
  if (isLevelFinished) return;
  ++score.finishedRequests;
  if (!request.Succeed) return;
  score.requestsScore += request.Score;
  ++score.succeedRequests;
  if (request.WasCustomerHappy) ++score.perfectSucceedRequests;
  scoreText->SetText(std::to_string(score.requestsScore));
}

void TimeManagementSceneController::FinishLevel() {
  if (isLeaving || isLevelFinished) return;
  // Set before anything is stopped, so that requests finishing from here on no longer change the
  // score.
  isLevelFinished = true;
  characterManager->movement_speed = 0;
  TMAudioManager::PlaySFX(AudioEventsType::MinigameCompleted);
  characterManager->PlayIdle();
  tmBuyoff->SetBlockClicks(true);
  gameTimer->StopTime();
  characterManager->isActive = false;
  tmRequests->FinisLevel();
  for (const auto& station : stations) {
    station->SetPause(true);
    if (const auto incubator = station.As<Incubator>()) incubator->onShowRecipe.RemoveAll(this);
  }
  const float secondsLeft = gameTimer->gameTime();
  score.remainingTime = RoundHalfEvenToInt(secondsLeft);
  // The bonus uses the unrounded seconds. With 12.5 seconds left and a multiplier of 3,
  // remainingTime is 12 but the bonus is 37.5, rounded to 38.
  score.timeBonusScore =
      RoundHalfEvenToInt(secondsLeft * static_cast<float>(config->scoringData.levelTimeLeftMultiplierPerSecond));
  SaveScore();
  AnalyticsManager::TimeManagementCompleteEvent(missionConfig->id, "Mission", secondsLeft, tmRequests->ordersFinished,
                                                score.levelFinalScore(), dataModel->playthroughs);

  tutorialManager->OnLevelEnded();
  tutorialManager->onTutorialCompleted.Add(this, &Self::FinishLevelUpdate);
  buyoffAnimationManager->onStartBuyoffRoutine.Add(this, &Self::FinishLevelUpdate);
  characterManager->onFadeInComplete.Add(this, [this] { CallLater(0.5f, [this] { FinishLevelUpdate(); }); });
  // The events above each try again when something they wait for has ended; this call covers the
  // case where nothing is left to wait for.
  FinishLevelUpdate();
}

void TimeManagementSceneController::SaveScore() {
  if (!ProfileManager::Instance()) return;
  // Saves this play's own score, not the capped mission total that goes to the analytics. With 80
  // from earlier, 50 now and a goal of 100, 50 is added here and 100 is reported.
  Profile().AddTimeManagementScore(dataModel->missionId, score.finalScore());
  Profile().IncreaseLevelCompleteCounter(dataModel->missionId);
  SaveProfile();
}

bool TimeManagementSceneController::CanLevelFinish() const {
  return tutorialManager->isTutorialFinished && !buyoffAnimationManager->animationActive() &&
         !characterManager->IsFading();
}

void TimeManagementSceneController::FinishLevelUpdate() {
  if (isResultShown || !CanLevelFinish()) return;
  isResultShown = true;
  ShowLevelCompletePopup();
}

void TimeManagementSceneController::ShowLevelCompletePopup() {
  shadowOverlay->Show();
  levelCompletePopup->Init(score, tmVFXManager);
  levelCompletePopup->Show();
  levelCompletePopup->onClosed.Add(this, &Self::GoToHospital);
}

// The level stays paused while it is left, so that it cannot still end and score.
void TimeManagementSceneController::OnExitMinigame() {
  TrackFailure();
  // Closes only the menu. SetPausePopupActive(false) would also clear the pause reason and let the
  // level run on.
  pauseScreen->ToggleMenu(false);
  tmRequests->onRequestFinished.RemoveAll(this);
  GoToHospital();
}

void TimeManagementSceneController::OnDebugWinMinigame() {
  if (const auto audio = AudioManager::Instance()) audio->StopCurrentMusic();
  score.requestsScore = dataModel->scoreNeeded;
  FinishLevel();
}

void TimeManagementSceneController::TrackFailure() const {
  if (!missionConfig) return;
  AnalyticsManager::TrackTimeManagementFailedEvent(missionConfig->id, "Mission", gameTimer->gameTime(),
                                                   tmRequests->ordersFinished, score.requestsScore,
                                                   dataModel->playthroughs);
}

void TimeManagementSceneController::GoToHospital() {
  if (isLeaving) return;
  isLeaving = true;
  // The camera is null if InitCommon never ran, and then there is no axis to restore.
  if (sortedCamera) sortedCamera->sortAxis = basicSortAxis;
  HospitalMainViewController::GoToHospital();
  if (const auto audio = AudioManager::Instance()) audio->StopCurrentMusic(true);
}

}  // namespace game::nursery
