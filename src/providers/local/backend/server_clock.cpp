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
  const int64_t now = Slot<Clock>().UtcNow().ToUnixMilliseconds() + _offset;
  if (now >= *_latest) {
    _latest = now;
  } else {
    _offset += *_latest - now;
    Remember(kOffsetKey, _offset);
  }
}

int64_t ServerClock::Now() {
  Observe();
  Remember(kLastServedKey, *_latest);
  return *_latest;
}

}  // namespace providers
