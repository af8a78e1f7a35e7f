#pragma once

#include "engine/base/fields.h"

namespace engine {

// Where things go along one axis. Left and Top mean the same as Start; Right and Bottom the same as End.
NAMED_ENUM(Align, Auto, Start, Center, End, Stretch, Between, Left = Start, Top = Start, Middle = Center, Right = End,
           Bottom = End);

// The share of the spare room that goes before something so aligned.
float ShareBefore(Align align);

// A width or a height. In a scene: "120", "50%", "fit" (that of its content) or "auto" (the same, but it may stretch).
struct Length {
  enum class Kind { Auto, Fit, Fixed, Percent };

  static Length Fixed(float points) { return {Kind::Fixed, points}; }
  bool operator==(const Length&) const = default;

  Kind kind = Kind::Auto;
  float value = 0;
};
ENGINE_DECLARE_CODEC(Length);

// Space around the four sides. In a scene: "all", "vertical horizontal" or "top right bottom left".
struct Insets {
  // The sum of both sides along an axis (0 is x, 1 is y).
  float Along(int axis) const { return axis == 0 ? left + right : top + bottom; }
  Rect Inside(const Rect& rect) const;

  float top = 0, right = 0, bottom = 0, left = 0;
};
ENGINE_DECLARE_CODEC(Insets);

// The room that something wants along one axis.
struct Extent {
  static Extent Exactly(float length) { return {length, length, length}; }

  Extent operator+(const Extent& other) const;
  Extent operator+(float length) const { return *this + Exactly(length); }
  Extent Max(const Extent& other) const;

  float least = 0;    // With its text and pictures made as small as they may be.
  float snug = 0;     // With its text wrapped and its lists scrolling.
  float natural = 0;  // With room to spare.
};

}  // namespace engine
