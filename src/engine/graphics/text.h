#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/geometry.h"

namespace engine {

NAMED_ENUM(TextAlign, Left, Center, Right);

// A text may be this much wider than its box without wrapping, so that rounding in a layout breaks no line.
inline constexpr float kWrapSlack = 0.25f;

// How a text is set. Lengths are in points.
struct TextStyle {
  std::string font = "Quicksand";
  float size = 20;
  bool bold = true;
  bool italic = false;
  // Reads <color=#rrggbb[aa]>, <color=name>, <size=n>, <b>, <i>, <u> and <s>; anything else is shown as it stands.
  bool richText = true;
  TextAlign align = TextAlign::Left;
  float lineSpacing = 1;  // a multiple of the font's line height
  float letterSpacing = 0;
  int maxLines = 0;  // with a width to wrap at, further lines give way to an ellipsis; 0 means no limit

  Color color{1, 1, 1, 1};
  // With a value, each line runs from `color` at its top to this at its bottom.
  std::optional<Color> gradientTo;
  float outlineWidth = 0;
  Color outlineColor{0, 0, 0, 1};
  Vec2 shadowOffset{0};  // y up; no offset, no shadow
  Color shadowColor{0, 0, 0, 0.35f};

  bool operator==(const TextStyle&) const = default;
};

// The room that a text takes.
struct TextMetrics {
  Vec2 size{0};
  Rect ink;  // what the glyphs cover, from the bottom left of `size`
  int lines = 0;
  bool breaksWord = false;  // a word was too long for the width
};

// Measures a text wrapped at `wrapWidth` (0: only at line breaks). Results are cached and do not depend on the window.
// Wrapping a text at its own measured width gives the same lines.
TextMetrics MeasureText(std::string_view text, const TextStyle& style, float wrapWidth = 0);

// The largest whole font size from `minSize` to the style's at which the text fits the box; `minSize` if none does.
float FitTextSize(std::string_view text, const TextStyle& style, Vec2 box, bool wrap, float minSize);

// What a reader sees of a rich text: the same without its tags.
std::string StripRichText(std::string_view text);

}  // namespace engine
