// The start-up's waits for the backend, the server overlay, and the pop-ups that go with them.

#include "engine/assets/localization.h"
#include "engine/base/device.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

// Failed tests repeat unseen for this long. With the one-second pause below, that makes about
// three quiet retries before the player sees a pop-up.
constexpr float kSilentRetrySeconds = 3;
constexpr float kRetryPauseSeconds = 1;

// Only fills a model in, so a caller can still set further fields, such as an index or a decline
// button, before passing it to Show.
template <class Model = SmallPopUpModel>
std::shared_ptr<Model> Message(std::string title, std::string subtitle, std::string description, std::string button,
                               Action onAccept) {
  const auto model = std::make_shared<Model>();
  model->titleTextKey = std::move(title);
  model->secondaryTitleKey = std::move(subtitle);
  model->descriptionTextKey = std::move(description);
  model->buttonAcceptTextKey = std::move(button);
  model->onAcceptAction = std::move(onAccept);
  return model;
}

// Hands the model back so that a caller can keep a weak pointer to it. Storing a shared pointer
// instead would keep the model alive after its pop-up has gone, and the expired() tests would then
// fail.
std::shared_ptr<PopUpModel> Show(std::shared_ptr<PopUpModel> model) {
  PopUps().ShowPopUp(model);
  return model;
}

// Pressing retry only runs `onRetry`; closing the pop-up is left to that callback.
std::shared_ptr<PopUpModel> ShowConnectionError(Action onRetry) {
  return Show(Message<SmallPopUpNotCloseModel>(
      Localization::Constants().ConnectionErrorKey, Localization::Constants().ConnectionErrorSubtitleKey,
      Localization::Constants().ConnectionErrorDescriptionKey, Localization::Constants().RetryKey, onRetry));
}

// Does nothing for a pop-up that has already gone. The reset makes expired() true at once, even if
// something still holds the model while it closes.
void CloseIfShown(std::weak_ptr<PopUpModel>& popUp) {
  if (const auto model = popUp.lock()) PopUps().ClosePopUpOf(model);
  popUp.reset();
}

}  // namespace

void InitializationManager::ShowServerLoadingOverlay() {
  GameLog::Log("[LOADER] SHOW SERVER LOADING OVERLAY: ");
  VorluSDKInitializer::Instance()->ShowServerLoadingOverlay();
}

void InitializationManager::HideServerLoadingOverlay() {
  GameLog::Log("[LOADER] HIDE SERVER LOADING OVERLAY: ");
  VorluSDKInitializer::Instance()->HideServerLoadingOverlay();
}

bool InitializationManager::IsServerLoadingOverlayShowing() const {
  return VorluSDKInitializer::Instance()->IsServerLoadingOverlayShowing();
}

// Runs timed attempts to get the game state, then falls back to the retry pop-up once they are
// used up. It ends only when the state is ready, whichever attempt or retry brought it.
Routine InitializationManager::WaitForGameStateCoroutine() {
  const auto sdk = VorluSDKInitializer::Instance();
  const auto listener = VorluEventsListener::Instance();

  for (int failedAttempts = 0; !IsGameStateReady(); co_await NextFrame()) {
    // The count is compared before it grows, so a limit of 3 allows four attempts, at counts 0 to
    // 3. From 4 on, the loop only polls and shows the pop-up.
    if (failedAttempts > sdk->MaxGameStateRetryAttemps) {
      // Its button is the only way on, so the pop-up shows even if the server itself answers.
      if (listener->GameStateErrorOcurred() && !IsRetryPopUpDisplayed()) {
        StartRoutine(sdk->HideRetryingCanvas());
        ReportCriticalError("Connection Error Triggered");
        // Passing true closes the pop-up after one test, whatever the result. If the error is
        // still flagged, a later pass opens it again.
        ShowRetryPopUp(true);
      }
      // The loop header still waits for the next frame, so this polls once a frame and does not
      // spin.
      continue;
    }

    GameLog::LogFormat(
        "Starting Reconnection Test... PlayerData status ({0}), PrivateSave status ({1}), GameData status {2}",
        listener->UserDataReady(), listener->ConfigReady(), listener->GameDataAvailable());
    // Started without being awaited, so that a slow test cannot hold the attempt beyond the
    // deadline below.
    StartRoutine(ReconnectionTest());
    const float deadline = Time().unscaledNow + WebRequestManager::Instance()->PingErrorTime;
    co_await WaitUntil([deadline] { return IsGameStateReady() || Time().unscaledNow > deadline; });
    if (IsGameStateReady()) break;
    ++failedAttempts;
    co_await sdk->ShowRetryingCanvas(Translate("Message_RetryingConnection"));
  }

  GameLog::Log("[LOADPROFILE] GameState successfully loaded");
  // The state can arrive while the retry pop-up is still open, so the current pop-up is closed
  // before the start-up goes on.
  if (PopUps().IsAnyActivePopUp()) PopUps().CloseCurrentPopUp();
  co_await sdk->HideRetryingCanvas();
}

// Asks for the player's data again only if the earlier request failed; otherwise it just tests the
// connection. The wait covers the test alone, so callers must check for the data separately.
Routine InitializationManager::ReconnectionTest() {
  const bool gameStateFailed = VorluEventsListener::Instance()->GameStateErrorOcurred();
  GameLog::LogFormat("OnReconnectRoutine VorluGameStateErrorOcurred = {0}", gameStateFailed);
  if (gameStateFailed) {
    GameLog::Log("[LOADPROFILE] Requesting GameState...");
    Nexaro::Instance()->RequestUserData();
    Nexaro::Instance()->UpdatePlayerData();
  }
  co_await WebRequestManager::Instance()->connectionTest();
}

Routine InitializationManager::initConnectionTest() {
  const auto web = WebRequestManager::Instance();
  co_await web->connectionTest();

  // Measures the quiet span. It starts after the first test, so the time that test took does not
  // count.
  float start = Time().unscaledNow;
  while (web->ServerIsOffline) {
    if (Time().unscaledNow - start >= kSilentRetrySeconds) {
      // Restarted when the pop-up opens, not when it is answered. After an answer that took five
      // seconds, another failed test brings the pop-up straight back.
      start = Time().unscaledNow;
      // Shared, because the pop-up's callback can outlive this pass of the loop and must not refer
      // to a local that has gone.
      const auto retryRequested = std::make_shared<bool>(false);
      // This pop-up is not stored in _retryPopUp, so IsRetryPopUpDisplayed does not count it.
      ShowConnectionError({this, [retryRequested] {
                             *retryRequested = true;
                             PopUps().CloseCurrentPopUp();
                           }});
      while (!*retryRequested) co_await NextFrame();
    }
    co_await WaitSeconds(kRetryPauseSeconds);
    co_await web->connectionTest();
  }
}

// The error is reported on every call, even when a pop-up is already open or the server answers.
void InitializationManager::ShowRetryConnectionErrorPopUp(bool closeOnAccept) {
  ReportCriticalError("Connection Error Triggered");
  if (!IsRetryPopUpDisplayed() && WebRequestManager::Instance()->ServerIsOffline) ShowRetryPopUp(closeOnAccept);
}

// Opens the pop-up without checking the server or an earlier pop-up; callers check what matters to
// them first.
void InitializationManager::ShowRetryPopUp(bool closeOnAccept) {
  _retryPopUp = ShowConnectionError({this, [this, closeOnAccept] { StartRoutine(OnReconnectRoutine(closeOnAccept)); }});
}

// The overlay calls must stay paired on every path, since one show without its hide would leave
// the overlay up.
Routine InitializationManager::OnReconnectRoutine(bool closeAlways) {
  ShowServerLoadingOverlay();
  co_await ReconnectionTest();
  // When the pop-up stays open, its button can start this routine again for another try.
  if (closeAlways || !WebRequestManager::Instance()->ServerIsOffline) CloseIfShown(_retryPopUp);
  HideServerLoadingOverlay();
}

// The flag is set at the first showing, so repeated version checks do not stack pop-ups.
void InitializationManager::showVersionOutdatedPopUp() {
  if (_appVersionErrorPopUpDisplayed) return;
  _appVersionErrorPopUpDisplayed = true;
  // Accepting opens the game's page in the Android store app and leaves the pop-up open, so the
  // player comes back to the same message.
  const auto model =
      Message(Localization::Constants().WarningKey, Localization::Constants().AppVersionErrorSubtitle,
              Localization::Constants().AppVersionErrorDesc, Localization::Constants().AppVersionButtonText,
              {this, [this] { Slot<Device>().OpenUrl("market://details?id=" + _packageIdentifier); }});
  model->popUpIndex = PopUpSceneIndex::GameVersionErrorPopUp;
  model->isError = true;
  Show(model);
}

// Accepting quits the game; HideABErrorPopUp is the way to withdraw the message without quitting.
void InitializationManager::ShowABErrorPopUp() {
  if (!_abErrorPopUp.expired()) return;
  const auto model =
      Message(Localization::Constants().AssetBundleErrorTitle, "", Localization::Constants().AssetBundleErrorDesc,
              Localization::Constants().ConfirmKey, [] { Slot<World>().RequestQuit(); });
  model->isError = true;
  _abErrorPopUp = Show(model);
}

void InitializationManager::HideABErrorPopUp() { CloseIfShown(_abErrorPopUp); }

// Gives way to any pop-up already open. Its retry button only closes it and starts no new request.
void InitializationManager::showABVersionRetrievalError() {
  if (PopUps().IsAnyActivePopUp() || !_abVersionRetrievalPopUp.expired()) return;
  _abVersionRetrievalPopUp = ShowConnectionError({this, &InitializationManager::hideABVersionRetrievalError});
}

void InitializationManager::hideABVersionRetrievalError() {
  if (PopUps().IsAnyActivePopUp()) CloseIfShown(_abVersionRetrievalPopUp);
}

void InitializationManager::DisplayExitGamePopUp() {
  // A reference, so that the assignment at the end updates the instance's own member and the next
  // call finds the question open.
  std::weak_ptr<PopUpModel>& question = Instance()->_exitPopUp;
  if (!question.expired()) return;

  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto model =
      Message(Localization::Constants().WarningKey, Localization::Constants().ExitGamePopUpTitle,
              Localization::Constants().ExitGamePopUpDescription, Localization::Constants().ConfirmKey, [] {
                PlaySound(AudioEventsType::ButtonSelectHospital);
                Slot<World>().RequestQuit();
              });
  model->buttonDeniedTextKey = Localization::Constants().CancelKey;
  model->onDeclineAction = [] {
    PlaySound(AudioEventsType::ButtonCancel);
    PopUps().CloseCurrentPopUp();
  };
  question = Show(model);
}

}  // namespace game
