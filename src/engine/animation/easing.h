#pragma once

#include "engine/base/enum_names.h"

namespace engine {

// How a movement spreads over its time. Step holds the first value and jumps at the end.
NAMED_ENUM(Ease, Linear, Step, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
           InBack, OutBack, OutBounce, OutElastic);

// The eased fraction: exactly 0 at or before 0, exactly 1 at or after 1.
float ApplyEase(Ease ease, float fraction);

}  // namespace engine
