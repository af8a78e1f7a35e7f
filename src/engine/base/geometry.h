#pragma once

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Vec2i = glm::ivec2;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr Quat kNoRotation{1, 0, 0, 0};

// The rotation by these degrees about z, then x, then y.
Quat FromEuler(Vec3 degrees);
// The degrees, each from 0 up to 360, that FromEuler turns into this rotation.
Vec3 ToEuler(Quat rotation);

// An upright rectangle; (x, y) is its smallest corner.
struct Rect {
  static Rect FromCorners(Vec2 a, Vec2 b);

  Vec2 Min() const { return {x, y}; }
  Vec2 Max() const { return {x + width, y + height}; }
  Vec2 Size() const { return {width, height}; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  bool IsEmpty() const { return width <= 0 || height <= 0; }
  bool Contains(Vec2 point) const;
  bool Overlaps(const Rect& other) const;
  Rect Intersection(const Rect& other) const;
  bool operator==(const Rect&) const = default;

  float x = 0, y = 0, width = 0, height = 0;
};

// A colour with straight alpha, each part from 0 to 1.
struct Color {
  // "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a common colour's name.
  static std::optional<Color> Parse(std::string_view text);
  static constexpr Color White() { return {1, 1, 1, 1}; }
  static constexpr Color Black() { return {0, 0, 0, 1}; }
  static constexpr Color Clear() { return {0, 0, 0, 0}; }

  // "#RRGGBBAA".
  std::string ToHex() const;
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  Color operator*(const Color& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
  bool operator==(const Color&) const = default;

  float r = 1, g = 1, b = 1, a = 1;
};

Color Mix(const Color& from, const Color& to, float amount);

}  // namespace engine
