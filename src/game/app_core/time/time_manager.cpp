#include "game/app_core/time/time_manager.h"

#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/web_request_manager.h"

namespace game {

void TimeManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _minutesToForceUpdate, _testConnectionTime, _timeRecheckConnection);
}

void TimeManager::setTimeFromServer(DateTime time) {
  _currentTime = _lastUpdateTime = time;
  _forceTimeUpdate = false;
  _waitingForRetry = false;
  IsServerTimeKnown = true;
  onServerTimeUpdated();
}

void TimeManager::startUpdate() { StartRoutine(updateTime()); }

Routine TimeManager::updateTime() {
  const auto initialization = InitializationManager::Instance();
  // The clock moves by whole milliseconds. Without the rest of each frame it would gain 2% at 60 frames a second, and
  // the hospital would stand still after every check until the server's time had caught up.
  constexpr float kMillisecond = 0.001f;
  float rest = 0;
  for (;; co_await NextFrame()) {
    if (_waitingForRetry) {
      // A scene change takes the pop-up away, and with it the only way to start the clock again.
      if (initialization->IsRetryPopUpDisplayed()) continue;
      _waitingForRetry = false;
      _forceTimeUpdate = true;
    } else if (!_forceTimeUpdate) {
      // The rest may be negative, and must not make a very short frame look like time running backwards.
      float seconds = Time().unscaledDelta;
      if (seconds > kMillisecond) seconds += rest;
      rest = seconds - static_cast<float>(TimeSpan::FromSeconds(seconds).TotalSeconds());
      Advance(seconds);
    } else if (CanCheckConnection) {
      initialization->ShowServerLoadingOverlay();
      co_await testConnection();
      _forceTimeUpdate = false;
      if (WebRequestManager::Instance()->ServerIsOffline) {
        onConnectionErrorMessageShown();
        initialization->ShowRetryConnectionErrorPopUp(false);
        _waitingForRetry = true;
      }
      initialization->HideServerLoadingOverlay();
    }
  }
}

void TimeManager::Advance(float seconds) {
  const DateTime next = _currentTime + TimeSpan::FromSeconds(seconds);
  if (seconds < 0 || next - _lastUpdateTime >= TimeSpan::FromMinutes(_minutesToForceUpdate)) {
    _forceTimeUpdate = true;
  } else {
    _currentTime = next;
  }
}

Routine TimeManager::testConnection() {
  const auto web = WebRequestManager::Instance();
  const float startTime = Time().unscaledNow;
  while (Time().unscaledNow - startTime < _testConnectionTime) {
    co_await web->connectionTest();
    if (!web->ServerIsOffline) co_return;
    co_await WaitSeconds(_timeRecheckConnection);
  }
}

void TimeManager::OnAppFocus(bool focused) {
  if (focused) ForceUpdateSoon();
}

void TimeManager::OnAppPause(bool paused) {
  if (!paused) ForceUpdateSoon();
}

void TimeManager::ForceUpdateSoon() {
  CallLater(1, [this] { _forceTimeUpdate = true; });
}

}  // namespace game
