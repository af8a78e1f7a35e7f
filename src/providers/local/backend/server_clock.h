#pragma once

#include "engine/base/date_time.h"

namespace providers {

// The embedded server's time, in Unix milliseconds. It follows the machine's clock, but never goes back with it: what
// that loses is added to an offset, which outlasts the run and goes once the machine's clock has been put right.
class ServerClock {
 public:
  // Looks at the machine's clock. Called every frame, so that no time is lost when that is set back.
  void Observe();
  // Also remembers the time as served, for the next run.
  int64_t Now();

 private:
  std::optional<int64_t> _latest;
  int64_t _offset = 0;
  // On the clock that nobody can set. While the game runs, the server's time moves on at least as far as that one.
  engine::TimeSpan _observedAt;
};

}  // namespace providers
