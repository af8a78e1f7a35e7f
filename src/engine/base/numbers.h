#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <numbers>
#include <type_traits>
#include <utility>

namespace engine {

inline constexpr int kMaxInt = std::numeric_limits<int>::max();
inline constexpr int kMinInt = std::numeric_limits<int>::min();
inline constexpr int64_t kMaxInt64 = std::numeric_limits<int64_t>::max();
inline constexpr int64_t kMinInt64 = std::numeric_limits<int64_t>::min();
inline constexpr float kMaxFloat = std::numeric_limits<float>::max();
inline constexpr float kInfinity = std::numeric_limits<float>::infinity();
inline constexpr float kPi = std::numbers::pi_v<float>;
inline constexpr float kDegToRad = kPi / 180.0f;
inline constexpr float kRadToDeg = 180.0f / kPi;

// Converts towards zero; a value out of range gives the nearest end of the range, and NaN gives 0.
template <std::integral To, class From>
constexpr To SaturatingCast(From value) {
  using Limits = std::numeric_limits<To>;
  if constexpr (std::is_floating_point_v<From>) {
    if (__builtin_isnan(value)) return 0;
    if (value <= static_cast<From>(Limits::min())) return Limits::min();
    if (value >= static_cast<From>(Limits::max())) return Limits::max();
  } else {
    if (std::cmp_less(value, Limits::min())) return Limits::min();
    if (std::cmp_greater(value, Limits::max())) return Limits::max();
  }
  return static_cast<To>(value);
}

template <std::signed_integral T>
constexpr T SaturatingAdd(T a, std::type_identity_t<T> b) {
  T result{};
  if (!__builtin_add_overflow(a, b, &result)) return result;
  return b < 0 ? std::numeric_limits<T>::min() : std::numeric_limits<T>::max();
}

template <std::signed_integral T>
constexpr T SaturatingSubtract(T a, std::type_identity_t<T> b) {
  T result{};
  if (!__builtin_sub_overflow(a, b, &result)) return result;
  return b > 0 ? std::numeric_limits<T>::min() : std::numeric_limits<T>::max();
}

template <std::signed_integral T>
constexpr T SaturatingMultiply(T a, std::type_identity_t<T> b) {
  T result{};
  if (!__builtin_mul_overflow(a, b, &result)) return result;
  return (a < 0) != (b < 0) ? std::numeric_limits<T>::min() : std::numeric_limits<T>::max();
}

// The share of a count in another; 0 if the whole is 0.
constexpr float Fraction(std::integral auto part, std::integral auto whole) {
  return whole == 0 ? 0 : static_cast<float>(part) / static_cast<float>(whole);
}

// The nearest whole number, halves going to the even one: 2.5 gives 2, 3.5 gives 4.
template <std::floating_point T>
T RoundHalfEven(T value) {
  return std::nearbyint(value);
}

// The nearest whole number, halves going away from zero: 2.5 gives 3, -2.5 gives -3.
template <std::floating_point T>
T RoundHalfAway(T value) {
  return std::round(value);
}

template <std::floating_point T>
int RoundHalfEvenToInt(T value) {
  return SaturatingCast<int>(RoundHalfEven(value));
}

template <std::floating_point T>
int RoundHalfAwayToInt(T value) {
  return SaturatingCast<int>(RoundHalfAway(value));
}

template <std::floating_point T>
int CeilToInt(T value) {
  return SaturatingCast<int>(std::ceil(value));
}

template <std::floating_point T>
int FloorToInt(T value) {
  return SaturatingCast<int>(std::floor(value));
}

template <std::floating_point T>
constexpr int TruncateToInt(T value) {
  return SaturatingCast<int>(value);
}

// Unlike std::clamp this allows max < min: the lower bound is tested first.
template <class T>
constexpr T Clamp(T value, std::type_identity_t<T> min, std::type_identity_t<T> max) {
  if (value < min) return min;
  return max < value ? max : value;
}

constexpr float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }

// 1 for zero and above, otherwise -1.
constexpr float Sign(float value) { return value >= 0 ? 1.0f : -1.0f; }

// Works for numbers, vectors and anything else with + - and a product with a float.
template <class T>
constexpr T LerpUnclamped(const T& from, const std::type_identity_t<T>& to, float t) {
  static_assert(!std::is_integral_v<T>, "Interpolate floats, then round.");
  return from + (to - from) * t;
}

// Interpolates with t held to 0..1.
template <class T>
constexpr T Lerp(const T& from, const std::type_identity_t<T>& to, float t) {
  return LerpUnclamped(from, to, Clamp01(t));
}

// Where value lies between from and to, held to 0..1; 0 when the two are equal.
constexpr float InverseLerp(float from, float to, float value) {
  return from == to ? 0.0f : Clamp01((value - from) / (to - from));
}

// Steps towards the target by at most maxStep, without passing it.
inline float MoveTowards(float current, float target, float maxStep) {
  return std::abs(target - current) <= maxStep ? target : current + Sign(target - current) * maxStep;
}

// The same for a glm vector, along the straight line.
template <class Vector>
  requires std::is_class_v<Vector>
Vector MoveTowards(const Vector& current, const Vector& target, float maxStep) {
  const float distance = length(target - current);
  return distance <= maxStep || distance == 0 ? target : current + (target - current) * (maxStep / distance);
}

// Wraps value into 0..length.
inline float Repeat(float value, float length) {
  return length <= 0 ? 0.0f : Clamp(value - std::floor(value / length) * length, 0.0f, length);
}

// Runs from 0 up to length and back as value grows.
inline float PingPong(float value, float length) { return length - std::abs(Repeat(value, 2 * length) - length); }

// The shortest turn from one angle to another, in degrees.
inline float DeltaAngle(float from, float to) {
  const float turn = Repeat(to - from, 360.0f);
  return turn > 180.0f ? turn - 360.0f : turn;
}

inline float LerpAngle(float from, float to, float t) { return from + DeltaAngle(from, to) * Clamp01(t); }

// Whether two floats differ by no more than rounding error.
inline bool Approximately(float a, float b) {
  return std::abs(a - b) <= std::max(1e-6f * std::max(std::abs(a), std::abs(b)), std::numeric_limits<float>::min());
}

}  // namespace engine
