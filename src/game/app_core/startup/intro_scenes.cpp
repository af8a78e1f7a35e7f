/*
 * Carries the player from the logo to the hospital, by way of the opening film for a new player.
 * The logo scene has the managers loaded first, and after loading it chooses the next scene from
 * the profile. The film scene listens to the media player, and both the film's end and an error
 * lead into the same closing routine, so a broken film does not block the game. That routine shows
 * the text, reports the step and opens the hospital. The back button closes at most a pop-up in
 * the logo and idle scenes.
 */
#include "game/app_core/startup/intro_scenes.h"

#include "engine/animation/tween.h"
#include "engine/base/content.h"
#include "engine/base/device.h"
#include "engine/ui/text.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/game_initializer.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/meta_screens/video/media_player.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/social/social_user_manager.h"

namespace game {
namespace {

constexpr const char* c_introVideoPath = "streaming/Intro_960x540_v6.mp4";

// Returns the handle so that a caller may await the load or, as after the film, just start it.
RoutineHandle OpenHospital() {
  return Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
}

// While the game starts there is no scene to go back to.
void CloseOnlyAPopUp() {
  if (PopUps().IsAnyActivePopUp()) PopUps().CloseCurrentPopUp(true);
}

}  // namespace

void IntroSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, IntroLogos);
}

// Reached both when the scene is created and when the logo's animation enters its state. Once the
// manager exists, a further call does nothing.
void IntroSceneController::OnLogosAnimationEnd() {
  if (!InitializationManager::Instance()) StartRoutine(SingletonManagerSceneLogic::LoadSingletonScene());
}

// The given model is ignored and the base class gets an empty one, since this scene needs no data.
Routine IntroSceneController::InitSequence(std::shared_ptr<SceneModel> /*model*/) {
  if (!IsInitialized) co_await SceneController::InitSequence(std::make_shared<SceneModel>());
}

Routine IntroSceneController::OnPostLoading() {
  GameLog::Log("Intro scene OnPostLoading!");
  // While a merge is active, no scene is opened from here.
  if (IsMergeActive()) co_return;
  if (CanShowFTUEIntro()) {
    co_await Scenes().LoadSceneAsync(SceneIndexEnum::IntroVideo,
                                     std::make_shared<SceneModel>(SceneIndexEnum::IntroVideo));
  } else {
    co_await OpenHospital();
  }
}

void IntroSceneController::OnBackTransition() { CloseOnlyAPopUp(); }

// Both must hold: a narrative thread still at 0 and the profile's flag. A player at thread 1 goes
// straight to the hospital.
bool IntroSceneController::CanShowFTUEIntro() { return Profile().MainNarrativeThread == 0 && Profile().InitializeFTUE; }

void IntroLogosBehaviour::OnStateEnter(Animator& animator, const AnimatorStateInfo& /*state*/) {
  animator.GetComponentInParent<IntroSceneController>()->OnLogosAnimationEnd();
}

void IntroVideoSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _introTextContainer, _introText, _introTextFadeTime, _introTextFadeWaitStartTime,
         _introTextFadeWaitEndTime);
}

Routine IntroVideoSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  // The text stays hidden and fully transparent during the film, so that AfterVideo can fade it in
  // from nothing.
  _introTextContainer->SetActive(false);
  _tutorialStepStartTime = TimeManager::Now();
  _introText->color.a = 0;

  const auto player = MediaPlayer::Instance();
  // Both handlers are added before playback starts, so that an immediate failure is not missed.
  player->ErrorReceived.Add(this, &IntroVideoSceneController::OnVideoError);
  player->EndReached.Add(this, &IntroVideoSceneController::OnVideoEnd);
  player->PlayNew(Slot<Content>().PathOf(c_introVideoPath));
  co_await SceneController::InitSequence(model);
}

// Sends no analytics for the film step, but the text step that follows is still reported.
void IntroVideoSceneController::OnVideoError(const std::string& error) {
  GameLog::LogError("On error in media play, errorCode: " + error);
  StartRoutine(AfterVideo());
}

void IntroVideoSceneController::OnVideoEnd() {
  AnalyticsManager::GeneralTutorialStepVorlu("010", "Video", "000", "Initialisation",
                                             TimeManager::Now() - _tutorialStepStartTime);
  StartRoutine(AfterVideo());
}

// Shared by the film's end and its failure. Removing both handlers first keeps a later event from
// starting the routine, and loading the hospital, a second time.
Routine IntroVideoSceneController::AfterVideo() {
  MediaPlayer::Instance()->ErrorReceived.RemoveAll(this);
  MediaPlayer::Instance()->EndReached.RemoveAll(this);
  // The same field timed the film; from here it times the text, so OnVideoEnd must read it before
  // this routine starts.
  _tutorialStepStartTime = TimeManager::Now();
  Slot<Device>().screenMaySleep = true;
  TimeManager::Instance()->CanCheckConnection = true;
  _introTextContainer->SetActive(true);

  Tween::Alpha(_introText->object, 1, _introTextFadeTime).SetEase(Ease::InOutSine);
  // Counted from the start of the fade, not its end. With the default of 2 seconds for both, the
  // text begins to fade out as soon as it is fully visible.
  co_await WaitSeconds(_introTextFadeWaitStartTime);
  Tween::Alpha(_introText->object, 0, _introTextFadeTime).SetEase(Ease::InOutSine);
  // The extra tenth of a second lets the fade-out finish before the scene changes. With the
  // defaults the text takes about 4.1 seconds in all.
  co_await WaitSeconds(_introTextFadeWaitEndTime + 0.1f);

  AnalyticsManager::GeneralTutorialStepVorlu("020", "IntroScreen", "010", "Video",
                                             TimeManager::Now() - _tutorialStepStartTime);
  OpenHospital();
}

void IdleSceneController::OnBackTransition() { CloseOnlyAPopUp(); }

}  // namespace game
