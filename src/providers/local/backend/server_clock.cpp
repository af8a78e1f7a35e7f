/*
 * Computes a time that follows the machine's clock plus an offset and does not fall behind what it
 * showed before. Each observation compares the machine's clock with the time the monotonic clock
 * says has passed, and corrects the offset if they disagree. The first one of a run starts from
 * stored values.
 */
#include "providers/local/backend/server_clock.h"

#include "engine/base/clock.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/storage/storage.h"

namespace providers {

using namespace engine;

namespace {

constexpr std::string_view kSection = "backend";
constexpr std::string_view kLastServedKey = "lastTimeServed";
constexpr std::string_view kOffsetKey = "clockOffset";
// In milliseconds. Two clocks that are read one after the other may differ by less than this.
constexpr int64_t kSmallestLeap = 1000;
// A longer leap of the machine's clock means that it was wrong before.
constexpr int64_t kLongestAbsence = int64_t{60} * 24 * 60 * 60 * 1000;

// A missing or unreadable entry counts as 0, so a first run simply takes over the machine's time.
int64_t Recall(std::string_view key) {
  return ParseInt64(Slot<Storage>().Data().Get(kSection, key).value_or("")).value_or(0);
}

void Remember(std::string_view key, int64_t value) { Slot<Storage>().Data().Set(kSection, key, std::to_string(value)); }

}  // namespace

void ServerClock::Observe() {
  const TimeSpan running = Slot<Clock>().Monotonic();
  if (!_latest) {
    _latest = Recall(kLastServedKey);
    _offset = Recall(kOffsetKey);
    _observedAt = running;
  }
  const int64_t passed = (running - std::exchange(_observedAt, running)).Ticks() / kTicksPerMillisecond;
  const int64_t expected = *_latest + passed;
  const int64_t machine = Slot<Clock>().UtcNow().ToUnixMilliseconds();
  const int64_t leap = machine + _offset - expected;
  const bool wasSetBack = leap < -kSmallestLeap || machine + _offset < *_latest;
  const bool wasPutRight = _offset > 0 && leap > kSmallestLeap && (machine >= *_latest || leap > kLongestAbsence);
  if (wasSetBack || wasPutRight) {
    // With the latest time at 10000, 500 passed and the machine at 4000, the offset becomes 6500
    // and the time 10500. If the machine then jumps to 20000, it is past the latest time, so the
    // offset drops to 0.
    _offset = std::max<int64_t>(expected - machine, 0);
    Remember(kOffsetKey, _offset);
  }
  _latest = machine + _offset;
}

int64_t ServerClock::Now() {
  Observe();
  Remember(kLastServedKey, *_latest);
  return *_latest;
}

}  // namespace providers
