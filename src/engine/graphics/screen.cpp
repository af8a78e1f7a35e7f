/*
 * Keeps the screen's size in points and the scale that leads from points to pixels. Resize writes
 * both together into one slot, where the size and density methods read them, so the reference size
 * holds until it is first called.
 */
#include "engine/graphics/screen.h"

#include "engine/base/slot.h"

namespace engine {
namespace {

struct ScreenState {
  Vec2 size{Screen::kReferenceWidth, Screen::kReferenceHeight};
  float pixelsPerPoint = 1;
  float pixelsPerInch = 96;
};

}  // namespace

Vec2 Screen::Size() { return Slot<ScreenState>().size; }

int Screen::Width() { return static_cast<int>(Size().x); }

int Screen::Height() { return static_cast<int>(Size().y); }

Rect Screen::SafeArea() { return {0, 0, Size().x, Size().y}; }

// The game is laid out for landscape in a window of any shape.
ScreenOrientation Screen::Orientation() { return ScreenOrientation::LandscapeLeft; }

float Screen::PixelsPerPoint() { return Slot<ScreenState>().pixelsPerPoint; }

float Screen::Dpi() { return Slot<ScreenState>().pixelsPerInch / PixelsPerPoint(); }

void Screen::Resize(int pixelWidth, int pixelHeight, float pixelsPerInch) {
  if (pixelWidth <= 0 || pixelHeight <= 0) return;
  const Vec2 pixels(pixelWidth, pixelHeight);
  // The smaller ratio wins, so neither side falls below its reference: 1024x768 gives min(0.8,
  // 1.07) = 0.8, and 768 / 0.8 = 960 points of height.
  const float scale = std::min(pixels.x / kReferenceWidth, pixels.y / kReferenceHeight);
  Slot<ScreenState>() = {glm::round(pixels / scale), scale, pixelsPerInch};
}

}  // namespace engine
