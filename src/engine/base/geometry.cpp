/*
 * Converts between Euler angles and rotations, tests and intersects rectangles, and reads, writes
 * and mixes colours. FromEuler and ToEuler must keep to one axis order, since the second reads its
 * angles from the matrix that this order yields. Overlaps rests on Intersection, which turns
 * disjoint rectangles into an empty one.
 */
#include "engine/base/geometry.h"

#include "engine/base/numbers.h"
#include "engine/base/text.h"

namespace engine {

Quat FromEuler(Vec3 degrees) {
  const Vec3 radians = glm::radians(degrees);
  return glm::angleAxis(radians.y, Vec3(0, 1, 0)) * glm::angleAxis(radians.x, Vec3(1, 0, 0)) *
         glm::angleAxis(radians.z, Vec3(0, 0, 1));
}

Vec3 ToEuler(Quat rotation) {
  const glm::mat3 m = glm::mat3_cast(rotation);
  Vec3 radians;
  // In FromEuler's order m[2][1] is -sin x, and the terms given to atan2 share a factor cos x,
  // which cancels. Near 90 degrees that factor vanishes and they say nothing.
  if (std::abs(m[2][1]) < 0.999999f) {
    radians = {std::asin(-m[2][1]), std::atan2(m[2][0], m[2][2]), std::atan2(m[0][1], m[1][1])};
  } else {
    // Looking straight up or down, the turns about y and z are one and the same.
    radians = {-Sign(m[2][1]) * kPi / 2, std::atan2(-m[0][2], m[0][0]), 0};
  }
  // Noise just below zero becomes 0 and not 359.9999, while -90 becomes 270.
  const auto wrap = [](float degrees) { return degrees < -1e-4f ? degrees + 360 : std::max(degrees, 0.0f); };
  const Vec3 degrees = glm::degrees(radians);
  return {wrap(degrees.x), wrap(degrees.y), wrap(degrees.z)};
}

Rect Rect::FromCorners(Vec2 a, Vec2 b) {
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

bool Rect::Contains(Vec2 point) const {
  // The far edges are outside, so a point on the border between two adjoining rectangles lies in
  // just one.
  return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
}

bool Rect::Overlaps(const Rect& other) const { return !Intersection(other).IsEmpty(); }

Rect Rect::Intersection(const Rect& other) const {
  const Vec2 min = glm::max(Min(), other.Min());
  // Without the inner max, spans 0 to 2 and 5 to 6 would give width 3, as FromCorners accepts
  // reversed corners.
  return FromCorners(min, glm::max(min, glm::min(Max(), other.Max())));
}

std::optional<Color> Color::Parse(std::string_view text) {
  static constexpr std::pair<std::string_view, std::string_view> kNames[] = {
      {"white", "#fff"},     {"black", "#000"},    {"clear", "#0000"},  {"red", "#f00"},     {"green", "#008000"},
      {"blue", "#00f"},      {"yellow", "#ff0"},   {"cyan", "#0ff"},    {"magenta", "#f0f"}, {"orange", "#ffa500"},
      {"purple", "#800080"}, {"brown", "#a52a2a"}, {"grey", "#808080"}, {"gray", "#808080"}, {"lime", "#0f0"}};
  if (!text.starts_with('#')) {
    for (const auto& [name, hex] : kNames) {
      if (EqualsIgnoreCase(name, text)) return Parse(hex);
    }
    return std::nullopt;
  }
  text.remove_prefix(1);
  if (text.size() != 3 && text.size() != 4 && text.size() != 6 && text.size() != 8) return std::nullopt;
  const size_t digits = text.size() <= 4 ? 1 : 2;
  float parts[] = {0, 0, 0, 1};
  for (size_t i = 0; i * digits < text.size(); ++i) {
    const char* first = text.data() + i * digits;
    unsigned value = 0;
    if (std::from_chars(first, first + digits, value, 16).ptr != first + digits) return std::nullopt;
    // Dividing a single digit by 15 equals doubling it: 8/15 is 0x88/255.
    parts[i] = static_cast<float>(value) / (digits == 1 ? 15.0f : 255.0f);
  }
  return Color{parts[0], parts[1], parts[2], parts[3]};
}

std::string Color::ToHex() const {
  // Clamping keeps each part to two hex digits; 0.5 gives 127.5, which rounds to 128 and prints as
  // 80.
  const auto byte = [](float part) { return RoundHalfAwayToInt(Clamp01(part) * 255); };
  return fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(r), byte(g), byte(b), byte(a));
}

Color Mix(const Color& from, const Color& to, float amount) {
  return {Lerp(from.r, to.r, amount), Lerp(from.g, to.g, amount), Lerp(from.b, to.b, amount),
          Lerp(from.a, to.a, amount)};
}

}  // namespace engine
