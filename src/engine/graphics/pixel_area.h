#pragma once

#include "engine/base/geometry.h"

namespace engine {

// A rectangle of pixels, from `first` up to but not including `end`.
struct PixelArea {
  Vec2i Size() const { return end - first; }
  bool IsEmpty() const { return end.x <= first.x || end.y <= first.y; }
  int Count() const { return IsEmpty() ? 0 : Size().x * Size().y; }
  bool Holds(PixelArea other) const {
    return first.x <= other.first.x && first.y <= other.first.y && end.x >= other.end.x && end.y >= other.end.y;
  }
  PixelArea Within(PixelArea other) const { return {glm::max(first, other.first), glm::min(end, other.end)}; }

  Vec2i first{0};
  Vec2i end{0};
};

}  // namespace engine
