#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace game {

struct LoopedEventSystemData;

// The event that the loop, or a season, puts on a given day.
struct LoopedCycle {
  // `now` is the device's local time. Nothing if the configuration gives no dates.
  static std::optional<LoopedCycle> At(const LoopedEventSystemData& loop, DateTime now);

  std::string BaseId() const { return fmt::format("E00{}", number); }

  int number = 1;
  DateTime start;
  DateTime end;
  // Whether the event's row takes these dates.
  bool applies = false;
};

}  // namespace game
