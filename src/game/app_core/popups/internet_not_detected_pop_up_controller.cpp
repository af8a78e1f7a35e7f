/*
 * Keeps the lost-connection pop-up going until the server answers. Init fills the model with texts
 * and starts a countdown; the countdown's end and the accept button both lead to Reconnect, which
 * tests the connection. A failed test starts the countdown again, and a good one runs the model's
 * reconnect action and closes. Init has to come first, since the later steps read the model it
 * stores.
 */
#include "game/app_core/popups/internet_not_detected_pop_up_controller.h"

#include "engine/assets/localization.h"
#include "engine/base/clock.h"
#include "engine/ui/text.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/services/analytics/game_analytics.h"

namespace game {

void InternetNotDetectedPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _reconnectCountdownLabel, _reconnectLabel, _reconnectTime);
}

void InternetNotDetectedPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  _popUpModel = std::dynamic_pointer_cast<InternetNotConnectedPopUpModel>(model);
  if (!_popUpModel) throw std::invalid_argument("The lost-connection pop-up needs an InternetNotConnectedPopUpModel");
  InstallAttribution::SendEvent("LostConnectPopupShowed");

  // The model must be complete before the base Init, which copies its actions and texts and hides
  // the accept button if it has no action.
  _popUpModel->onAcceptAction = {this, &InternetNotDetectedPopUpController::Reconnect};
  // This replaces whatever lapse the opener set: with the defaults, 10 seconds instead of the
  // model's 5.
  _popUpModel->reconnectLapse = _reconnectTime;
  _popUpModel->titleTextKey = Localization::Constants().ConnectionErrorKey;
  _popUpModel->descriptionTextKey = Localization::Constants().NetworkErrorDescriptionKey;
  _popUpModel->buttonAcceptTextKey = Localization::Constants().RetryKey;
  _popUpModel->buttonDeniedTextKey = Localization::Constants().CancelKey;
  _popUpModel->reconnectCountdownMessage = Translate(Localization::Constants().RetryingKey);
  PopUpController::Init(model);

  _reconnectLabel->SetText(_popUpModel->reconnectCountdownMessage);
  StartCountdown();
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

void InternetNotDetectedPopUpController::StartCountdown() {
  const DateTime now = Slot<Clock>().UtcNow();
  _reconnectCountdownLabel->Init(now, now.AddSeconds(_popUpModel->reconnectLapse), {},
                                 {this, &InternetNotDetectedPopUpController::Reconnect}, true);
}

// Hosted by a manager, so that the overlay is hidden again even if the pop-up goes meanwhile.
void InternetNotDetectedPopUpController::Reconnect() {
  WebRequestManager::Instance()->StartRoutine(ReconnectRoutine());
}

Routine InternetNotDetectedPopUpController::ReconnectRoutine() {
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  _reconnectCountdownLabel->Finish(true);
  co_await WebRequestManager::Instance()->connectionTest();

  // The pop-up may have been destroyed during the test, so its members are touched only while it
  // is alive.
  if (IsAlive() && WebRequestManager::Instance()->ServerIsOffline) {
    StartCountdown();
  } else if (IsAlive()) {
    // The action is emptied as it is taken, so an overlapping retry cannot run it a second time.
    std::exchange(_popUpModel->onReconnectAction, {})();
    CloseSelf();
  }
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

}  // namespace game
