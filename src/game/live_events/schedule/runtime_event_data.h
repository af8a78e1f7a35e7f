#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace game {

// The identity and time window of one scheduled live event.
struct RuntimeEventStatus {
  bool HasStarted() const;
  bool HasExpired() const;
  bool IsActive() const { return HasStarted() && !HasExpired(); }
  TimeSpan RemainingTime() const;

  // The base id followed by the start date.
  std::string Id;
  std::string baseId;
  DateTime StartTime;
  DateTime EndTime;
};

// One scheduled live event with the player's progress in it.
struct RuntimeEventData {
  bool SeenCurrentEventNarrative() const;

  std::shared_ptr<RuntimeEventStatus> status;
};

}  // namespace game
