#pragma once

#include "engine/base/numbers.h"

namespace game::nursery {

// The share of `duration` that has passed, from 0 to 1. What takes no time is complete.
inline float Progress(float elapsed, float duration) { return duration > 0 ? engine::Clamp01(elapsed / duration) : 1; }

// Such as "1:05".
inline std::string MinutesAndSeconds(int seconds) { return fmt::format("{}:{:02}", seconds / 60, seconds % 60); }

}  // namespace game::nursery
