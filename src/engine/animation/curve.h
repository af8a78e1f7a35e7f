#pragma once

#include "engine/animation/easing.h"
#include "engine/base/fields.h"

namespace engine {

// Values at points in time, written as "0 1.2 1" (spread evenly from 0 to 1) or "0:0 0.7:1.2 1:1". The name of an
// ease shapes the stretch to the value after it: "0 OutBack 1".
class Keys {
 public:
  struct Key {
    float time = 0;
    std::string value;
    Ease ease = Ease::Linear;
  };
  // The keys on either side of a time, and the eased share of the second.
  struct Blend {
    size_t from = 0;
    size_t to = 0;
    float amount = 0;
  };

  Keys() = default;
  // Throws FormatError.
  Keys(std::string_view text, Ease defaultEase);

  const std::vector<Key>& All() const { return _keys; }
  // Outside the keys the nearest one holds. There must be at least one.
  Blend At(float time) const;

 private:
  std::vector<Key> _keys;
};

// A number that changes over time, written as Keys are, or as just the name of an ease. It starts as the line from 0
// to 1.
class Curve {
 public:
  Curve() : Curve("0 1") {}
  // Throws FormatError.
  explicit Curve(std::string_view text);

  // Gives a key's value exactly at its time and beyond the ends.
  float Evaluate(float time) const;
  // The time of the last key.
  float Duration() const { return _keys.All().back().time; }
  const std::string& Source() const { return _source; }

 private:
  std::string _source;
  Keys _keys;
  std::vector<float> _values;
};
ENGINE_DECLARE_CODEC(Curve);

}  // namespace engine
