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
// A longer leap is that of a machine's clock that was wrong before, in milliseconds.
constexpr int64_t kLongestAbsence = int64_t{60} * 24 * 60 * 60 * 1000;

int64_t Recall(std::string_view key) {
  return ParseInt64(Slot<Storage>().Data().Get(kSection, key).value_or("")).value_or(0);
}

void Remember(std::string_view key, int64_t value) { Slot<Storage>().Data().Set(kSection, key, std::to_string(value)); }

}  // namespace

void ServerClock::Observe() {
  if (!_latest) {
    _latest = Recall(kLastServedKey);
    _offset = Recall(kOffsetKey);
  }
  const int64_t machine = Slot<Clock>().UtcNow().ToUnixMilliseconds();
  const int64_t behind = std::max<int64_t>(*_latest - machine, 0);
  const int64_t sinceLatest = machine + _offset - *_latest;
  const bool wasPutRight = behind < _offset && (behind == 0 || sinceLatest > kLongestAbsence);
  if (sinceLatest < 0 || wasPutRight) {
    _offset = behind;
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
