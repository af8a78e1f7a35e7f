/*
 * Takes the game from the consent dialog to the first scene: consent, SDK start, game state,
 * social sign-in, then the scene load. Each stage is a routine awaited by the one before it, and
 * VorluSDKInitialized turns true only at the end, which is what IsReady reports to the relays. The
 * wait for the game state retries a limited number of times behind a canvas and then leaves
 * further retries to the player through a pop-up. It also owns the loading overlay, which several
 * callers can hold at once through a counter.
 */
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/content_data/localization/localization.h"
#include "game/maker_sdk/nexaro.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/analytics/game_analytics.h"
#include "game/services/consent/didomi_sdk_controller.h"
#include "game/services/platform/social_manager.h"
#include "game/services/social/social_user_manager.h"

namespace game {
namespace {

// Time given to the Hide animation before the canvas is shown again or switched off.
constexpr float kCanvasAnimationSeconds = 0.2f;

}  // namespace

void VorluSDKInitializer::Describe(Fields& fields) {
  Singleton::Describe(fields);
  // Optional because ShowDidomiAndInitialize looks the object up by its tag when it is not set.
  OPTIONAL_FIELDS(fields, _sdkObject);
  FIELDS(fields, _initialManagers, _initialManagersPrefab, _retryingConnectionCanvasContainer,
         _retryingConnectionCanvasPrefab, _loadingContainer, _loadingPrefab);
  fields.Add("_maxGameStateRetryAttemps", MaxGameStateRetryAttemps);
  fields.Add("_gameStateWaitTime", GameStateWaitTime);
}

bool VorluSDKInitializer::IsReady() { return Instance() && Instance()->VorluSDKInitialized; }

void VorluSDKInitializer::OnAwake() {
  KeepAcrossLoads(object);
  KeepAcrossLoads(_initialManagers);
}

void VorluSDKInitializer::OnStart() { StartRoutine(ShowDidomiAndInitialize()); }

Routine VorluSDKInitializer::ShowDidomiAndInitialize() {
  DidomiSdkController::Instance()->InitDidomi();
  const auto answer = DidomiSdkController::Instance()->ShowAndWaitForUserSelection();
  co_await answer;
  // The result is read only after the wait, and InitializeSDK hands it to the advertising SDK, so
  // consent has to come first.
  hasUserConsent = answer->result;
  if (!_sdkObject) _sdkObject = FindWithTag("VorluSdk");
  // Without an SDK object nothing is initialized, and IsReady stays false.
  if (_sdkObject) co_await InitializeSDK();
}

Routine VorluSDKInitializer::InitializeSDK() {
  // Subscribes before the SDK starts, so that callbacks raised during its start are not missed.
  VorluEventsListener::Instance()->Init();
  Nexaro::Receiver()->Initialize();
  GameAnalytics::Initialize();
  ApplovinSdkController::Instance()->Initialize(hasUserConsent);
  // Has to precede the wait, which shows and hides the retry canvas made here.
  MakeOverlays();
  co_await WaitForGameStateCoroutine();

  SocialManager::Instance()->Init();
  SocialManager::Instance()->login();
  co_await SocialManager::Instance()->WaitForSignIn();
  // A merge still in progress holds back the ready flag and the next scene.
  co_await WaitWhile(IsMergeActive);

  VorluSDKInitialized = true;
  Slot<World>().LoadScene(NextScene);
}

void VorluSDKInitializer::MakeOverlays() {
  // Switched off before the canvas is created inside, so it does not flash up. For the same reason
  // the searches below have to include inactive objects.
  _retryingConnectionCanvasContainer->SetActive(false);
  const auto canvas = Instantiate(_retryingConnectionCanvasPrefab, _retryingConnectionCanvasContainer);
  _retryingConnectionCanvasAnimator = canvas->GetComponentInChildren<Animator>(Search::IncludeInactive);
  _retryingCanvasText = canvas->GetComponentInChildren<Text>(Search::IncludeInactive);

  _loadingContainer->SetActive(false);
  Instantiate(_loadingPrefab, _loadingContainer);
  _loadingOverlayCounter = 0;
}

void VorluSDKInitializer::RequestGameState() { Nexaro::Instance()->RequestUserData(); }

// IsReady is false for the length of the wait. Flags still set in the events listener end the wait
// at once, so reset them first if fresh data is needed.
Routine VorluSDKInitializer::ReinitializeWaitForUserData() {
  VorluSDKInitialized = false;
  co_await WaitForGameStateCoroutine();
  VorluSDKInitialized = true;
}

Routine VorluSDKInitializer::WaitForGameStateCoroutine() {
  // Started without waiting, to clear a canvas left from before while the attempts begin.
  StartRoutine(HideRetryingCanvas());
  co_await RetryUntilReady();
  if (IsGameStateReady()) {
    if (PopUps().IsAnyActivePopUp()) PopUps().CloseCurrentPopUp();
    co_await HideRetryingCanvas();
  } else {
    co_await HideRetryingCanvas();
    // The attempts are used up. From here the wait has no limit and ends only when the game state
    // arrives, be it from a late answer or from the player's retry.
    ShowRetryGameStateErrorPopUp();
    while (!IsGameStateReady()) co_await EndOfFrame();
    co_await CloseRetryGameStateErrorPopUp();
  }
  VorluEventsListener::Instance()->ResetGameStateError();
  // Lets the next wait show the pop-up again.
  _showRetryPopUpDisplayed = false;
}

// Each attempt first waits GameStateWaitTime and only then sends a request, so an answer already
// on its way gets its chance. After the last request there is no further wait here; the caller
// takes over.
Routine VorluSDKInitializer::RetryUntilReady() {
  for (int attempt = 0; attempt < MaxGameStateRetryAttemps && !IsGameStateReady(); ++attempt) {
    for (float waited = 0; waited < GameStateWaitTime;) {
      // Unscaled time keeps the wait running while the game's time scale is zero.
      waited += Time().unscaledDelta;
      if (IsMergeActive()) {
        co_await HideRetryingCanvas();
        co_await WaitWhile(IsMergeActive);
        // Time spent on a merge does not count: the attempts and the current wait both start over.
        attempt = 0;
        waited = 0;
      }
      if (IsGameStateReady()) co_return;
      co_await EndOfFrame();
    }
    if (IsGameStateReady()) co_return;
    co_await ShowRetryingCanvas(Translate(Localization::Constants().StepDownloadProfile));
    while (!VorluEventsListener::Instance()->NexaroInitCompleted()) co_await EndOfFrame();
    // Reached only after the SDK has completed its own initialization, a wait without a time
    // limit.
    RequestGameState();
    co_await EndOfFrame();
  }
}

void VorluSDKInitializer::ShowRetryGameStateErrorPopUp() {
  if (_showRetryPopUpDisplayed) return;
  _showRetryPopUpDisplayed = true;
  auto model = std::make_shared<SmallPopUpNotCloseModel>();
  model->titleTextKey = Localization::Constants().ConnectionErrorKey;
  model->secondaryTitleKey = Localization::Constants().ConnectionErrorSubtitleKey;
  model->descriptionTextKey = Localization::Constants().ConnectionErrorDescriptionKey;
  model->buttonAcceptTextKey = Localization::Constants().RetryKey;
  // Accepting only sends a new request; the loop in WaitForGameStateCoroutine notices the answer.
  model->onAcceptAction = {this, &VorluSDKInitializer::RequestGameState};
  PopUps().ShowPopUp(model);
}

Routine VorluSDKInitializer::CloseRetryGameStateErrorPopUp() {
  // The game state may have overtaken the pop-up's load.
  co_await WaitWhile([] { return PopUpManager::Instance() && PopUps().IsAnyPopUpRequestedForLoadingNow(); });
  // Fetched again after the wait, because the manager may have gone in the meantime.
  const auto popUps = PopUpManager::Instance();
  if (const auto popUp = popUps ? popUps->GetPopupControllerOfType(PopUpSceneIndex::BaseSmallPopUpNotClose) : nullptr) {
    popUps->ClosePopup(popUp);
  }
}

void VorluSDKInitializer::DestroyInitialManagers() {
  if (!_initialManagers) return;
  // Stops the routines before the objects are destroyed, those on inactive children included.
  for (const auto& component : _initialManagers->GetComponentsInChildren<Component>(Search::IncludeInactive)) {
    component->StopAllRoutines();
  }
  Destroy(_initialManagers);
}

void VorluSDKInitializer::InstanceInitialManagers() {
  // Overwrites the pointer, so call DestroyInitialManagers first or the previous object lives on,
  // out of reach.
  _initialManagers = Instantiate(_initialManagersPrefab);
  KeepAcrossLoads(_initialManagers);
}

// A hidden canvas is simply switched on. A visible one is hidden and shown again, so that the
// player notices a new attempt.
Routine VorluSDKInitializer::ShowRetryingCanvas(std::string text) {
  if (_retryingCanvasText) _retryingCanvasText->SetText(text);
  if (!_retryingConnectionCanvasContainer->IsActiveSelf()) {
    _retryingConnectionCanvasContainer->SetActive(true);
    co_return;
  }
  _retryingConnectionCanvasAnimator->SetTrigger("Hide");
  co_await WaitSeconds(kCanvasAnimationSeconds);
  _retryingConnectionCanvasAnimator->SetTrigger("Show");
}

Routine VorluSDKInitializer::HideRetryingCanvas() {
  // Makes the call harmless when the canvas is already hidden, as on the first wait.
  if (!_retryingConnectionCanvasContainer->IsActiveSelf()) co_return;
  _retryingConnectionCanvasAnimator->SetTrigger("Hide");
  co_await WaitSeconds(kCanvasAnimationSeconds);
  _retryingConnectionCanvasContainer->SetActive(false);
}

void VorluSDKInitializer::ShowServerLoadingOverlay() {
  ++_loadingOverlayCounter;
  // Only the first holder switches the overlay on. After two shows and one hide the counter is 1
  // and the overlay stays.
  if (_loadingOverlayCounter == 1) _loadingContainer->SetActive(true);
}

void VorluSDKInitializer::HideServerLoadingOverlay() {
  // Stops at 0, so a surplus hide cannot cancel a later show.
  _loadingOverlayCounter = std::max(_loadingOverlayCounter - 1, 0);
  if (_loadingOverlayCounter == 0) _loadingContainer->SetActive(false);
}

// Drops every holder at once. A hide that arrives later from one of them finds 0 and stays there,
// but it would release an overlay shown since.
void VorluSDKInitializer::ResetServerLoadingOverlay() {
  _loadingOverlayCounter = 0;
  _loadingContainer->SetActive(false);
}

}  // namespace game
