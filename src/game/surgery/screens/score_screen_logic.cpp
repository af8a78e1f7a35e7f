/*
 * Fills the final score screen from the surgery's data and counts the figures up one after
 * another. ShowScoreScreen stores the data and starts the count-ups together with a routine that
 * only waits until they are over. While that routine runs, the button to the hospital skips to the
 * final figures. After that it leaves, by way of the unlocked rewards or possibly an advert. Init
 * must come first, as the controller supplies the result, the difficulty and the music.
 */
#include "game/surgery/screens/score_screen_logic.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/widgets/custom_tweener_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"

namespace game {
namespace {

// The first surgeries, as steps of the newcomers' funnel.
struct TutorialStep {
  // The step to report and the one before it in the funnel, looked up by mission.
  const char *missionId, *index, *name, *previousIndex, *previousName;
};
constexpr TutorialStep kTutorialSteps[] = {{"MI000", "040", "FirstSurgery", "031", "NameSelectStart"},
                                           {"MI001", "090", "SecondSurgery", "080", "BuildWard"},
                                           {"MI002", "140", "ThirdSurgery", "130", "AssignStaff"}};

// Returns null when analytics wants no tutorial check or the mission is not in the table, so
// callers can use the answer as a yes or no. The pointer leads into a constant table and stays
// valid.
const TutorialStep* FindTutorialStep(const std::string& missionId) {
  if (!AnalyticsManager::canCheckForTutorialStepVorlu()) return nullptr;
  const auto found = std::ranges::find(kTutorialSteps, missionId, &TutorialStep::missionId);
  return found == std::end(kTutorialSteps) ? nullptr : found;
}

// Adverts start above this level, so a player at level 2 sees none and one at level 3 may.
constexpr int kLastLevelWithoutAdverts = 2;

// Does nothing but wait. Its handle serves as the sign that the count-ups are still going.
Routine Last(float seconds) { co_await WaitSeconds(seconds); }

}  // namespace

void ScoreScreenLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _scoreAnimator, scoreScreenObj, scoreScreenCanvas, playAgainButtonObj, hrmValue, timeValue,
         mistakesValue, hrmFinalValue, timeFinalValue, mistakesFinalValue, scoringValue, scoringFinalValue,
         reputationValue, reputationVFXValue, _successParticleSystemParent, _failureParticleSystemParent,
         _successBanner, _failureBanner, _playerNameText, _playerRankView, _difficultyTitle, difficultyText,
         _difficultyValueText, _consumableInsuranceObj, _consumableCampaignObj, _reputationBoostTextEffect,
         _playSurgeryCompletedSFX, _elementsToDeactivate, _textAnimationDuration, _textInitialDelay, _timePointsDelay,
         _lifePointsDelay, _errorPointsDelay, _scoringPointsDelay, _finalScorePointsDelay, _reputationPointsDelay,
         _finalInteractionDelay);
  OPTIONAL_FIELDS(fields, _currentTimeText);
  METHODS(fields, OnGoToHospital, OnPlayAgainButton, ExecuteAnimationSkip);
}

void ScoreScreenLogic::Init(Ref<BriefSceneController> controller) {
  _sceneController = controller;
  for (const auto& elements : _elementsToDeactivate) elements->TryToDeactivate();
  ToggleMenu(false);
}

void ScoreScreenLogic::ToggleMenu(bool on) {
  scoreScreenObj->SetActive(on);
  scoreScreenCanvas->SetEnabled(on);
  // The controller's result is read only when the screen opens, so it must be settled by then.
  if (on) _scoreAnimator->SetBool("OperationFailed", !_sceneController->OperationWon);
}

bool ScoreScreenLogic::CanvasActive() const { return scoreScreenCanvas->IsActiveAndEnabled(); }

void ScoreScreenLogic::OnUpdate() {
  // The clock label is optional, and it is refreshed only while the canvas is visible.
  if (_currentTimeText && CanvasActive()) _currentTimeText->SetText(Format("{0:HH:mm}", Slot<Clock>().Now()));
}

void ScoreScreenLogic::ShowScoreScreen(std::shared_ptr<ProfileSurgeryData> data, bool hasUnlockedContent,
                                       bool isGrindingSurgery, bool insuranceEffect, bool campaignEffect,
                                       bool didRageQuit) {
  const auto audio = AudioManager::Instance();
  // Kept beyond this call, because the skip and the tutorial report read it later.
  _surgeryData = data;
  // Quitting switches to the failure music here. In the other cases the music already playing goes
  // on.
  if (didRageQuit) {
    audio->StopCurrentMusic(false);
    audio->PlayMusic(_sceneController->FailedSurgeryMusic, false, true, false);
  }
  _mustShowUnlockedScreen = hasUnlockedContent;
  playAgainButtonObj->SetActive(isGrindingSurgery);
  _playerNameText->SetText(Profile().PlayerName);
  hrmValue->SetText(std::to_string(data->finishLifePoints));
  // Rounded down, so 12.9 seconds left show as 12.
  timeValue->SetText(std::to_string(FloorToInt(data->timeLeft)));
  mistakesValue->SetText(std::to_string(data->errors));
  const DifficultyDataEntry& difficulty = *_sceneController->DifficultyData;
  difficultyText->SetText(Translate(_difficultyTitle) + ": " + Translate(difficulty.difficultynamekey));
  _difficultyValueText->SetText(fmt::format(" x{}", difficulty.difficultylevel));
  // The highlight depends on whether the boost is active now, while the campaign icon below
  // depends on the campaignEffect argument.
  if (ConsumableManager::Instance()->IsCampaignEffectActive()) {
    reputationValue->color = ConsumableManager::Instance()->reputationBoostTextColor;
    _reputationBoostTextEffect->SetActive(true);
  }

  // A failed surgery shows no campaign icon, even if the campaign was in effect.
  const bool campaignPaid = campaignEffect && !data->failed;
  _consumableInsuranceObj->SetActive(insuranceEffect);
  _consumableCampaignObj->SetActive(campaignPaid);
  // The shared parent stays visible if at least one of the two icons is, and goes when neither
  // applies.
  _consumableInsuranceObj->Parent()->SetActive(insuranceEffect || campaignPaid);

  ToggleMenu(true);
  StartCountUps();
  if (_playSurgeryCompletedSFX && !data->failed) audio->PlaySFX(AudioEventsType::SurgeryCompleted);
  _successBanner->SetActive(!data->failed);
  _failureBanner->SetActive(data->failed);
  for (const auto& particles : _successParticleSystemParent) particles->SetActive(!data->failed);
  for (const auto& particles : _failureParticleSystemParent) particles->SetActive(data->failed);
  // Starts the time that SendTutorialStep reports, for the surgeries in the table only.
  if (FindTutorialStep(_sceneController->GetOperationEntryId())) _tutorialStepStartTime = Slot<Clock>().UtcNow();
}

void ScoreScreenLogic::StartCountUps() {
  const ProfileSurgeryData& data = *_surgeryData;
  // The labels start at zero because their counts begin after different delays, and after a
  // failure some never count at all.
  for (const auto& label : {timeFinalValue, hrmFinalValue, mistakesFinalValue, scoringValue, scoringFinalValue,
                            reputationValue, reputationVFXValue}) {
    label->SetText("0");
  }
  const auto countUp = [this](const Ref<Text>& label, int target, float delay) {
    CustomTweenerManager::Instance()->ExecuteNumericTextAnimation(label, target, _textAnimationDuration, delay);
  };
  // The time score counts first and the rest are timed from this point. With an initial delay of 1
  // and a duration of 2, it is 3 seconds, and each later figure adds its own delay to that.
  const float afterTime = _textInitialDelay + _textAnimationDuration;
  countUp(timeFinalValue, data.timeFinalScore, _timePointsDelay + _textInitialDelay);
  countUp(hrmFinalValue, data.lifePointsFinalScore, _lifePointsDelay + afterTime);
  // After a failure the mistakes and both scoring figures stay at the zero set above.
  if (!data.failed) {
    // Shown as a deduction, so a stored 30 counts to -30.
    countUp(mistakesFinalValue, -data.mistakesFinalScore, _errorPointsDelay + afterTime);
    countUp(scoringValue, data.initialScore, _scoringPointsDelay + afterTime);
    countUp(scoringFinalValue, data.finalScore, _finalScorePointsDelay + afterTime);
    reputationVFXValue->SetText(std::to_string(data.reputationFinal));
  }
  countUp(reputationValue, data.reputationFinal, _reputationPointsDelay + afterTime);
  _playerRankView->RefreshAppareance(data.reputationFinal, _finalInteractionDelay + afterTime);
  // Marks the screen as animating for the same time that is given to the rank view. Until it ends,
  // OnGoToHospital skips instead of leaving.
  _animation = StartRoutine(Last(_finalInteractionDelay + afterTime));
}

void ScoreScreenLogic::ExecuteAnimationSkip() {
  // Nothing to skip once the wait is over. This also guarantees that the data exists, since only
  // StartCountUps starts the routine.
  if (!_animation.IsRunning()) return;
  _scoreAnimator->SetTrigger("ForceEnd");
  // The tweens must stop before the final figures are written, or they would overwrite them on the
  // next frame.
  CustomTweenerManager::Instance()->StopAllAnimations();
  const ProfileSurgeryData& data = *_surgeryData;
  const auto show = [](const Ref<Text>& label, int value) {
    label->SetText(Constants::GetCultureLocalizedAmount(value));
  };
  show(timeFinalValue, data.timeFinalScore);
  show(hrmFinalValue, data.lifePointsFinalScore);
  // Zero after a failure, as in the count-up, and negated otherwise.
  show(mistakesFinalValue, data.failed ? 0 : -data.mistakesFinalScore);
  show(scoringValue, data.initialScore);
  show(scoringFinalValue, data.finalScore);
  show(reputationValue, data.reputationFinal);
  _playerRankView->CancelAnimation();
  _playerRankView->SetCurrentPlayerLevelAndRank(0);
  // With the wait stopped, the next press of the hospital button leaves the screen.
  _animation.Stop();
}

void ScoreScreenLogic::OnGoToHospital() {
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  // The first press during the count-ups only completes them, and the click event below is not
  // sent for it.
  if (_animation.IsRunning()) return ExecuteAnimationSkip();
  SendTutorialStep();
  // Unlocked content comes first. On that path no advert is shown and the music is left playing.
  if (_mustShowUnlockedScreen) {
    ToggleMenu(false);
    _sceneController->ShowUnlockRewardsScreen();
  } else {
    AudioManager::Instance()->StopCurrentMusic(true);
    if (!Profile().PurchasedIAP && PlayerLevel() > kLastLevelWithoutAdverts) {
      ApplovinSdkController::Instance()->ShowInterstitialAd();
    }
    HospitalHelper::GoToHospital();
  }
  AnalyticsManager::UIElementClicked("SCOR_001");
}

// Reports the time from the opening of the score screen to leaving it. Surgeries outside the table
// send nothing.
void ScoreScreenLogic::SendTutorialStep() const {
  // The brief's back button leaves through here too, without a surgery.
  const TutorialStep* step = _surgeryData ? FindTutorialStep(_sceneController->GetOperationEntryId()) : nullptr;
  if (!step) return;
  AnalyticsManager::GeneralTutorialStepVorlu(step->index, step->name, step->previousIndex, step->previousName,
                                             Slot<Clock>().UtcNow() - _tutorialStepStartTime);
}

// Restarts the scene at once, without waiting for the count-ups to end.
void ScoreScreenLogic::OnPlayAgainButton() {
  AudioManager::Instance()->StopCurrentMusic(true);
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  Scenes().ResetScene();
}

}  // namespace game
