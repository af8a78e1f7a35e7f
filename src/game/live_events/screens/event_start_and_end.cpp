/*
 * Runs the two screens that frame a live event. Both fill the same story texts from the event they
 * pick: the start screen takes the latest event and shows either its first-time or its progress
 * part, and the end screen takes the previous event and shows the final score. From the start
 * screen the player goes to the story or the event world. The end screen claims the pending
 * rewards, waits for their pop-ups, resets the event's progress and only then leaves.
 */
#include "game/live_events/screens/event_start_and_end.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/scene_sounds.h"
#include "game/content_data/bundles/ab_packages_manager.h"
#include "game/live_events/event_support.h"
#include "game/live_events/rewards/event_rewards_manager.h"
#include "game/live_events/screens/event_time_and_progress_controller.h"
#include "game/meta_screens/world_map/world_map_hospitals_notifier.h"

namespace game {

using namespace live;

void EventStorySceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _introAnimator, _closeSfx, _eventTitleText, _eventSubtitleText);
  OPTIONAL_FIELDS(fields, _eventHistoryText);
}

void EventStorySceneController::setLocalization() {
  // Callers set _eventData first; without an event the labels keep what they had.
  if (!_eventData) return;
  const std::string& id = _eventData->status->Id;
  _eventTitleText->SetText(TranslateForEvent("Event_Title", id));
  _eventSubtitleText->SetText(TranslateForEvent("Event_Popup_subtitle", id));
  WriteLabel(_eventHistoryText, TranslateForEvent("Event_Popup_story", id));
}

Routine EventStorySceneController::OnPostLoading() {
  BlockGestures();
  co_await SceneController::OnPostLoading();
}

void EventStorySceneController::OnFocus() {
  BlockGestures();
  // Turns the camera of the scene below back on, which ShowNarrative switches off.
  Scenes().ToggleLastSceneCamera(this, true);
  SceneController::OnFocus();
}

void EventStorySceneController::Close() {
  _closeSfx->PlaySFX();
  Scenes().CloseAdditiveScene(this);
}

void EventStartSceneController::Describe(Fields& fields) {
  EventStorySceneController::Describe(fields);
  FIELDS(fields, _firstTimeContainer, _currentStatusController);
  METHODS(fields, GoToEventWorld, ShowRewardsInfoPopup, ShowNarrative);
}

// Both parts stay hidden until InitSequence knows whether the player has seen the story, and
// neither appears if there is no event.
void EventStartSceneController::OnCreate() {
  _firstTimeContainer->SetActive(false);
  _currentStatusController->SetActive(false);
}

Routine EventStartSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  sceneModel = model;
  // The screen may open before the event manager is ready, and the choice of event depends on it.
  co_await WaitUntil(IsEventManagerReady);
  _eventData = Events().LatestEvent();
  setLocalization();
  _introAnimator->SetEnabled(true);
  if (_eventData)
    (_eventData->SeenCurrentEventNarrative() ? _currentStatusController : _firstTimeContainer)->SetActive(true);
  co_await SceneController::InitSequence(model);
}

// Takes one layer at a time: an open pop-up is closed first and the screen stays. Over the world
// map, the hospital chosen for the event is selected again before the screen closes.
void EventStartSceneController::OnBackTransition() {
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;
  if (PopUps().IsAnyActivePopUp()) return PopUps().CloseCurrentPopUp(true);
  const MissionEventManager& events = Events();
  if (Scenes().IsCurrentSceneIndex(SceneIndexEnum::WorldMap) && events.SelectedEventHospitalData &&
      events.SelectedEventHospitalTransform) {
    WorldMapHospitalsNotifier::TriggerHospitalSelected(events.SelectedEventHospitalData->hospitalid,
                                                       events.SelectedEventHospitalTransform);
  }
  Close();
}

void EventStartSceneController::GoToEventWorld() {
  // With nowhere to go, because the player is already there or no event is active, the button acts
  // as the back key.
  if (Events().IsInEventWorld || !Events().IsAnyEventActive()) return OnBackTransition();
  if (Events().CurrentEvent->SeenCurrentEventNarrative()) return Events().ChangeGameWorld(true, false);
  // The story replaces this screen, so the screen is told to leave before the story is asked for.
  OnBackTransition();
  Events().ShowNarrative(true);
}

void EventStartSceneController::ShowRewardsInfoPopup() {
  const std::string package = ABPackagesManager::Constants::OnEventRewardInfoAB;
  const Action show = [] { PopUps().ShowPopUp(std::make_shared<PopUpModel>(PopUpSceneIndex::EventRewardsInfoPopUp)); };
  // The routine belongs to the event manager and the action captures nothing of this screen, so
  // the download may outlast it.
  Events().StartRoutine(ABPackagesManager::Instance()->AskForDownloadAssetBundlePackage(package, package, show, {}));
}

void EventStartSceneController::ShowNarrative() {
  if (!Events().IsAnyEventActive()) return OnBackTransition();
  // The cameras go dark behind the story; OnFocus restores the one of the scene below on return.
  ToggleCamerasOnOff(false);
  Scenes().ToggleLastSceneCamera(this, false);
  Events().ShowNarrative(true);
}

void EventStartCurrentStatusController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _eventProgressController);
}

void EventStartCurrentStatusController::Init() { _eventProgressController->Initialize(); }

void EventEndSceneController::Describe(Fields& fields) {
  EventStorySceneController::Describe(fields);
  FIELDS(fields, _eventEndContent, _finalScoreText);
  METHODS(fields, ClaimAllPendingRewards);
}

void EventEndSceneController::OnCreate() { _eventEndContent->SetActive(false); }

Routine EventEndSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  _eventData = Events().PreviousEvent;
  setLocalization();
  _introAnimator->SetEnabled(true);
  if (_eventData) {
    _finalScoreText->SetText(std::to_string(_eventData->playerProgress->Score()));
    // Shown only when there is an event to settle; otherwise OnCreate's hidden state remains.
    _eventEndContent->SetActive(true);
  } else {
    GameLog::LogError("Unable to start event end scene because there is no info about last event");
  }
  co_await SceneController::InitSequence(model);
}

// With no pop-up open this does nothing, so the player leaves through ClaimAllPendingRewards and
// cannot skip the payment.
void EventEndSceneController::OnBackTransition() {
  if (PopUps().IsAnyActivePopUp()) PopUps().CloseCurrentPopUp(true);
}

void EventEndSceneController::ClaimAllPendingRewards() {
  // The held handle makes a second press harmless: the claim and the departure are not started
  // twice.
  if (!_leaving) _leaving = StartRoutine(ClaimAndLeave());
}

Routine EventEndSceneController::ClaimAndLeave() {
  // A result of 0 means that no prize is on show, so the waits are skipped.
  if (_eventData && _eventData->ClaimAllPendingRewards() > 0) {
    co_await NextFrame();
    // A pop-up still loading is not active yet. Testing for both keeps the screen from leaving in
    // that gap.
    co_await WaitWhile([] { return PopUps().IsAnyPopUpRequestedForLoadingNow() || PopUps().IsAnyActivePopUp(); });
    co_await WaitSeconds(0.1f);
  }
  // Must follow the claim, which pays out from the progress that is reset here.
  if (_eventData) Events().ResetEventProgress(_eventData->status->Id);
  co_await TransitionsOver();
  if (Events().IsInEventWorld) {
    // Switching worlds takes the player out of the event hospital, so this path does not close the
    // screen itself.
    Events().ChangeGameWorld(true, false);
  } else {
    Close();
  }
}

}  // namespace game
