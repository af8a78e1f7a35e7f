#pragma once

#include "engine/base/geometry.h"

namespace engine {

// A box along the axes.
struct Bounds {
  // The smallest box around the points after a transform; an empty box at the origin if there are none.
  static Bounds Around(std::span<const Vec3> points, const Mat4& transform = Mat4(1));

  Vec3 Center() const { return (min + max) * 0.5f; }
  Vec3 Size() const { return max - min; }
  // Edges count as inside.
  bool Contains(Vec2 point) const {
    return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
  }
  bool Contains(Vec3 point) const { return Contains(Vec2(point)) && point.z >= min.z && point.z <= max.z; }

  Vec3 min{0};
  Vec3 max{0};
};

// A rectangle's corners in the x-y plane, anticlockwise from the smallest.
inline std::array<Vec3, 4> CornersOf(Rect rect) {
  return {Vec3(rect.Min(), 0), Vec3(rect.Max().x, rect.y, 0), Vec3(rect.Max(), 0), Vec3(rect.x, rect.Max().y, 0)};
}

}  // namespace engine
