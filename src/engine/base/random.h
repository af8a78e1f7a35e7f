#pragma once

#include <cstdint>
#include <iterator>
#include <string>
#include <utility>

namespace engine {

// Random numbers that are the same on every machine for a given seed. The game's own is `Slot<Random>()`.
class Random {
 public:
  // Seeded from the system.
  Random();
  explicit Random(uint64_t seed) : _state(seed) {}

  void Seed(uint64_t seed) { _state = seed; }

  uint64_t NextBits();

  // From min up to but not including max; min when the range is empty.
  int Range(int min, int max);
  // From min to max, both included.
  float Range(float min, float max);
  // From 0 to 1, both included.
  float Value();

  // A unique identifier in the form "xxxxxxxx-xxxx-4xxx-xxxx-xxxxxxxxxxxx". Not for secrets.
  std::string NewUuid();

  template <class List>
  void Shuffle(List& list) {
    for (int i = static_cast<int>(std::size(list)) - 1; i > 0; --i) std::swap(list[i], list[Range(0, i + 1)]);
  }

 private:
  uint64_t _state;
};

}  // namespace engine
