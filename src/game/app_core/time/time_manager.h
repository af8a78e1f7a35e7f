#pragma once

#include "game/app_core/singleton.h"
#include "game/app_core/time/time_source.h"

namespace game {

// The clock that every timer reads: the last server time, advanced by real frame time. It asks the server again when
// that becomes doubtful, and stands still while the server cannot be reached.
class TimeManager : public Singleton<TimeManager>, public ITimeSource {
 public:
  void Describe(Fields& fields) override;

  // In UTC; year 1 until the first server time arrives.
  DateTime CurrentTime() const { return _currentTime; }
  // Short for Instance()->CurrentTime().
  static DateTime Now() { return Instance()->CurrentTime(); }
  // The current time in Unix milliseconds.
  int64_t getTimeStamp() const { return _currentTime.ToUnixMilliseconds(); }

  void setTimeFromServer(DateTime time);
  // Starts the clock.
  void startUpdate();

  bool IsTimeKnown() const override { return IsServerTimeKnown; }
  DateTime GetCurrentTimeUTC() const override { return CurrentTime(); }

  bool IsServerTimeKnown = false;
  // While false, a needed check of the server time waits.
  bool CanCheckConnection = false;
  Action onConnectionErrorMessageShown;
  Action onServerTimeUpdated;

 protected:
  void OnCreate() override {}
  void OnAppFocus(bool focused) override;
  void OnAppPause(bool paused) override;

 private:
  Routine updateTime();
  Routine testConnection();
  void Advance(float seconds);
  void ForceUpdateSoon();

  float _minutesToForceUpdate = 10;
  float _testConnectionTime = 3;
  float _timeRecheckConnection = 0.5f;
  DateTime _currentTime{0, DateTimeKind::Utc};
  DateTime _lastUpdateTime;
  bool _forceTimeUpdate = false;
  bool _waitingForRetry = false;
};

}  // namespace game
