#pragma once

#include "engine/base/date_time.h"

namespace game {

// A clock that may not know the time yet.
class ITimeSource {
 public:
  virtual ~ITimeSource() = default;
  virtual bool IsTimeKnown() const = 0;
  virtual engine::DateTime GetCurrentTimeUTC() const = 0;
};

}  // namespace game
