/*
 * Draws integers, floats and UUIDs from one 64-bit state, which each NextBits call advances.
 */
#include "engine/base/random.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

namespace engine {

Random::Random() {
  std::random_device device;
  _state = uint64_t{device()} << 32 | device();
}

// SplitMix64: eight bytes of state, and any seed is a good one.
uint64_t Random::NextBits() {
  uint64_t bits = _state += 0x9E3779B97F4A7C15;
  bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
  bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
  return bits ^ bits >> 31;
}

int Random::Range(int min, int max) {
  if (max <= min) return min;
  // Subtracts in 64 bits, as the full int range would overflow an int. `max` itself is excluded:
  // Range(3, 7) gives 3 to 6.
  const auto count = static_cast<uint64_t>(int64_t{max} - min);
  return static_cast<int>(min + static_cast<int64_t>(NextBits() % count));
}

float Random::Range(float min, float max) { return std::lerp(min, max, Value()); }

// 24 bits fit a float exactly, and dividing by the largest makes both 0 and 1 possible.
float Random::Value() { return static_cast<float>(NextBits() >> 40) / static_cast<float>((1 << 24) - 1); }

std::string Random::NewUuid() {
  const uint64_t high = NextBits();
  const uint64_t low = NextBits();
  // The fixed 4 marks a random UUID, and 0x8000 with 14 random bits gives 8000 to bfff, the
  // standard variant.
  return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:012x}", high >> 32, high >> 16 & 0xFFFF, high & 0xFFF,
                     0x8000 | low >> 50, low & 0xFFFF'FFFF'FFFF);
}

}  // namespace engine
