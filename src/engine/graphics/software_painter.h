#pragma once

#include "engine/graphics/frame_plan.h"

namespace engine {

// Paints a draw list over an opaque bitmap as a graphics card would, with the same pixels on every machine. The list's
// images must not have been uploaded. SDL's software renderer does not serve for screenshots: it ignores quarter turns
// and rounds texture coordinates to whole pixels.
void PaintInSoftware(const DrawList& list, Bitmap& target);
// The same picture, painted as the window does it.
void PaintInSoftware(const FramePlan& plan, Bitmap& target);

}  // namespace engine
