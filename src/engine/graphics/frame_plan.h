#pragma once

#include "engine/graphics/draw_list.h"

namespace engine {

// Triangles that are painted with one call.
struct PaintStep {
  bool operator==(const PaintStep& other) const;

  std::shared_ptr<CachedImage> image;
  std::uint32_t imageRevision = 0;
  DrawList::PixelRect clip;
  // None where the triangles are opaque, and simply replace what is below.
  std::optional<BlendMode> blend;
  // Whether every pixel shows exactly one of the image's, so that filtering would change nothing.
  bool pixelForPixel = false;
  std::vector<DrawList::FlatVertex> vertices;
};

// Two frames with equal plans look the same.
using FramePlan = std::vector<PaintStep>;

// The steps, back to front, that give the list's picture over black and leave out what opaque shapes hide. They cover
// the whole target, which need not be cleared first.
FramePlan PlanFrame(const DrawList& list, int width, int height);

}  // namespace engine
