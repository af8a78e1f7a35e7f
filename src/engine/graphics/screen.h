#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/geometry.h"

namespace engine {

NAMED_ENUM(ScreenOrientation, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight);

// The area that the game is shown in. Screen coordinates are points, from the bottom left, y up. Whatever the window's
// size, the screen is at least 1280x720 points and exactly that in one direction: a 1920x1080 window is 1280x720 points
// of 1.5 pixels each, a 1024x768 one 1280x960.
class Screen {
 public:
  static constexpr float kReferenceWidth = 1280;
  static constexpr float kReferenceHeight = 720;

  static Vec2 Size();
  static int Width();
  static int Height();
  // The part that nothing of the device covers: on a desktop, all of it.
  static Rect SafeArea();
  static ScreenOrientation Orientation();
  static float PixelsPerPoint();
  // Points to the inch.
  static float Dpi();

  // Called by the window when its size in pixels or its display changes.
  static void Resize(int pixelWidth, int pixelHeight, float pixelsPerInch = 96);
};

}  // namespace engine
