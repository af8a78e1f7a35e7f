#pragma once

#include <optional>
#include <string_view>

namespace engine {

// How a movement spreads over its time. Content names these in any letter case.
enum class Ease {
  Linear,
  Step,  // holds the first value, then jumps at the end
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InBack,
  OutBack,
  OutBounce,
  OutElastic,
};

// The eased fraction: exactly 0 at or before 0, exactly 1 at or after 1.
float ApplyEase(Ease ease, float fraction);

std::optional<Ease> ParseEase(std::string_view name);

}  // namespace engine
