/*
 * Asks the backend for its time and uses the answer both as proof of a connection and as the new
 * clock value. The callbacks set up in OnCreate store a result and count it. connectionTest waits
 * for that count to move, then sets ServerIsOffline and hands a good time on to TimeManager.
 */
#include "game/app_core/time/web_request_manager.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/maker_sdk/nexaro.h"
#include "game/services/social/social_user_manager.h"

namespace game {

void WebRequestManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  fields.Add("_pingErrorTime", PingErrorTime);
}

void WebRequestManager::OnCreate() {
  auto& answers = Nexaro::Instance()->ServerTimeCallbacks;
  answers.OnServerTimeRequestSuccess.Add(this, [this](int64_t time) {
    GameLog::LogFormat("[WebRequestManager] Server time is: {0}", time);
    _serverTimeRequestFailed = false;
    _vorluSDKServerTime = time;
    ++_answersReceived;
  });
  answers.OnServerTimeRequestFailed.Add(this, [this](const NexaroErrorMessage& error) {
    GameLog::LogErrorFormat("[WebRequestManager] Server failed to retrieve with error: {0}", error.message);
    _serverTimeRequestFailed = true;
    ++_answersReceived;
  });
}

void WebRequestManager::OnUpdate() {
  // ServerTime is -1 until the first answer, and the check keeps that marker from being counted up
  // into a false time.
  if (ServerTime > 0) ServerTime += TruncateToInt(Time().unscaledDelta * 1000);
}

Routine WebRequestManager::connectionTest() {
  co_await WaitUntil([] { return Slot<World>().IsFocused(); });
  co_await WaitSeconds(0.1f);
  co_await WaitWhile([] { return SocialUserManager::InLoginProcess(); });
  // The waits above can outlast this object, so its members must not be touched before this check.
  if (!IsAlive()) co_return;

  // Read before the request goes out. An answer delivered during the call itself would otherwise
  // go unnoticed, and the test would run into its time limit.
  const int answersBefore = _answersReceived;
  Nexaro::Instance()->RequestServerTime();
  // This frame's time passed before the request, and may be a whole pause.
  const float askedAt = Time().unscaledNow;
  for (; _answersReceived == answersBefore; co_await NextFrame()) {
    // Covers silence only: a reported failure also raises the count, which ends the loop and is
    // handled below.
    if (Time().unscaledNow - askedAt > PingErrorTime) {
      GameLog::LogError("[WebRequestManager] - Network rechability status: Unknown, ping exceded: True");
      ServerIsOffline = true;
      co_return;
    }
  }

  if (_serverTimeRequestFailed) {
    ServerIsOffline = true;
    co_return;
  }
  // TimeManager runs onServerTimeUpdated inside this call, while ServerIsOffline still holds the
  // result of the previous test.
  SetServerTime(_vorluSDKServerTime);
  ServerIsOffline = false;
  GameLog::Log("[WebRequestManager] - Server connection OK");
}

// Sets both clocks together. Assigning ServerTime directly would leave TimeManager on its old
// time.
void WebRequestManager::SetServerTime(int64_t milliseconds) {
  ServerTime = milliseconds;
  TimeManager::Instance()->setTimeFromServer(DateTime::FromUnixMilliseconds(milliseconds));
}

// Before the first answer, the -1 in ServerTime comes out as 1969-12-31_23-59-59.
std::string WebRequestManager::ServerTimeStamp() const {
  return DateTime::FromUnixMilliseconds(ServerTime).ToString("yyyy-MM-dd_HH-mm-ss");
}

void WebRequestManager::ShowResponseErrorPopUp() {
  InitializationManager::Instance()->HideServerLoadingOverlay();
  const auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = Localization::Constants().WarningKey;
  model->secondaryTitleKey = Localization::Constants().IAPErrorPopUpSubtitle;
  model->descriptionTextKey = Localization::Constants().IAPErrorOtherRestart;
  model->buttonAcceptTextKey = Localization::Constants().ConfirmKey;
  // Closing the pop-up quits just as accepting it does, so the player cannot dismiss it and play
  // on.
  model->onAcceptAction = model->onForceCloseAction = [] { Slot<World>().RequestQuit(); };
  PopUps().ShowPopUp(model);
}

}  // namespace game
