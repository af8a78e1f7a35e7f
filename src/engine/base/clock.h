#pragma once

#include <optional>

#include "engine/base/date_time.h"

namespace engine {

// The device's clock, reached as `Slot<Clock>()`. It follows the system's until `Simulate` is called.
class Clock {
 public:
  Clock();

  // From now on time stands at the given UTC moment, in a fixed time zone, and moves only through `Advance`.
  void Simulate(DateTime utcNow, TimeSpan utcOffset = {});
  bool IsSimulated() const { return _simulatedOffset.has_value(); }

  // Moves the date and the monotonic time on; a real clock stays that far ahead of the system's.
  void Advance(TimeSpan span);

  DateTime UtcNow() const;
  // The local date and time.
  DateTime Now() const;
  DateTime Today() const { return Now().Date(); }

  // Local time minus UTC at the given UTC moment.
  TimeSpan UtcOffset(DateTime utc) const;
  TimeSpan UtcOffset() const { return UtcOffset(UtcNow()); }

  // The time since this clock was made, also while the machine slept. Setting the system's date does not affect it.
  TimeSpan Monotonic() const;

 private:
  TimeSpan _createdAt;
  TimeSpan _advanced;
  DateTime _simulatedStart;
  std::optional<TimeSpan> _simulatedOffset;
};

// Measures time on the device's monotonic clock.
class Stopwatch {
 public:
  static Stopwatch StartNew();

  void Start();
  void Stop();
  void Reset() { *this = {}; }
  void Restart() { *this = StartNew(); }

  bool IsRunning() const { return _runningSince.has_value(); }
  TimeSpan Elapsed() const;

 private:
  TimeSpan _accumulated;
  std::optional<TimeSpan> _runningSince;
};

}  // namespace engine
