/*
 * Reads the system's clocks, or a simulated one, and adds to either the time passed to Advance.
 * Stopwatch takes its readings from Clock::Monotonic, so it follows simulated time as well and is
 * unmoved by changes of the date.
 */
#include "engine/base/clock.h"

#include <ctime>

#include "engine/base/slot.h"

namespace engine {
namespace {

TimeSpan Read(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return TimeSpan(time.tv_sec * kTicksPerSecond + time.tv_nsec / (1'000'000'000 / kTicksPerSecond));
}

}  // namespace

Clock::Clock() : _createdAt(Read(CLOCK_BOOTTIME)) {}

void Clock::Simulate(DateTime utcNow, TimeSpan utcOffset) {
  // UtcNow adds `_advanced` again, so earlier advances are taken off here to begin exactly at the
  // given moment.
  _simulatedStart = utcNow.WithKind(DateTimeKind::Utc) - _advanced;
  _simulatedOffset = utcOffset;
}

void Clock::Advance(TimeSpan span) { _advanced += span; }

DateTime Clock::UtcNow() const {
  if (IsSimulated()) return _simulatedStart + _advanced;
  return DateTime::UnixEpoch() + Read(CLOCK_REALTIME) + _advanced;
}

DateTime Clock::Now() const {
  const DateTime utc = UtcNow();
  return (utc + UtcOffset(utc)).WithKind(DateTimeKind::Local);
}

TimeSpan Clock::UtcOffset(DateTime utc) const {
  if (IsSimulated()) return *_simulatedOffset;
  const std::time_t moment = utc.WithKind(DateTimeKind::Utc).ToUnixSeconds();
  std::tm local{};
  if (!localtime_r(&moment, &local)) return {};
  // Offsets of past centuries have odd seconds, which date texts cannot carry.
  return TimeSpan(local.tm_gmtoff / 60 * kTicksPerMinute);
}

TimeSpan Clock::Monotonic() const { return IsSimulated() ? _advanced : Read(CLOCK_BOOTTIME) - _createdAt + _advanced; }

Stopwatch Stopwatch::StartNew() {
  Stopwatch stopwatch;
  stopwatch.Start();
  return stopwatch;
}

void Stopwatch::Start() {
  // Starting a running stopwatch changes nothing, so the time since its first start is not lost.
  if (!IsRunning()) _runningSince = Slot<Clock>().Monotonic();
}

void Stopwatch::Stop() {
  // Elapsed must be read before the reset, since it adds the current run only while
  // `_runningSince` is set.
  _accumulated = Elapsed();
  _runningSince.reset();
}

TimeSpan Stopwatch::Elapsed() const {
  return IsRunning() ? _accumulated + (Slot<Clock>().Monotonic() - *_runningSince) : _accumulated;
}

}  // namespace engine
