/*
 * Turns text into timed keys and finds the two keys around a given time with the eased share
 * between them. Curve lays numbers over those keys: it parses each key's text once when made, then
 * blends two of the numbers at each evaluation.
 */
#include "engine/animation/curve.h"

#include "engine/base/numbers.h"
#include "engine/base/text.h"

namespace engine {

Keys::Keys(std::string_view text, Ease defaultEase) {
  size_t timed = 0;
  Ease ease = defaultEase;
  for (const std::string& word : Split(text, ' ', SplitOptions::RemoveEmpty)) {
    if (const std::optional<Ease> named = EnumFromName<Ease>(word, true)) {
      ease = *named;
      continue;
    }
    const size_t colon = word.find(':');
    // A colon counts only after a number: "0.5:a" is the value "a" at 0.5, while "a:b" stays whole
    // as an untimed value.
    const std::optional<float> time = colon == word.npos ? std::nullopt : ParseFloat(word.substr(0, colon));
    // An ease serves one key only; the exchange puts the default back for the next.
    _keys.push_back({time.value_or(0), time ? word.substr(colon + 1) : word, std::exchange(ease, defaultEase)});
    timed += time.has_value();
  }
  if (_keys.empty()) throw FormatError(fmt::format("\"{}\" has no values", text));
  if (timed == 0) {
    for (size_t i = 1; i < _keys.size(); ++i) {
      // Three values get the times 0, 0.5 and 1. A single one keeps 0, as the loop does not run.
      _keys[i].time = static_cast<float>(i) / static_cast<float>(_keys.size() - 1);
    }
  } else if (timed < _keys.size() || !std::ranges::is_sorted(_keys, {}, &Key::time)) {
    throw FormatError(fmt::format("in \"{}\", give every value a time, in rising order, or none", text));
  }
}

Keys::Blend Keys::At(float time) const {
  // Finds the first key later than the time, so of several keys at the same time the last one
  // holds.
  const auto next = static_cast<size_t>(std::ranges::upper_bound(_keys, time, {}, &Key::time) - _keys.begin());
  if (next == 0) return {};
  if (next == _keys.size()) return {next - 1, next - 1, 0};
  return {next - 1, next, ApplyEase(_keys[next].ease, InverseLerp(_keys[next - 1].time, _keys[next].time, time))};
}

Curve::Curve(std::string_view text)
    : _source(text), _keys(EnumFromName<Ease>(text, true) ? "0 " + _source + " 1" : _source, Ease::Linear) {
  for (const Keys::Key& key : _keys.All()) {
    const std::optional<float> value = ParseFloat(key.value);
    if (!value) throw FormatError(fmt::format("\"{}\" is neither a number nor an ease", key.value));
    _values.push_back(*value);
  }
}

float Curve::Evaluate(float time) const {
  const Keys::Blend blend = _keys.At(time);
  // Unclamped, so that an ease such as OutBack can carry the value past its key.
  return LerpUnclamped(_values[blend.from], _values[blend.to], blend.amount);
}

void Codec<Curve>::Read(const Json& json, Curve& curve, FieldContext&) {
  if (!json.IsNull()) curve = Curve(json.AsString());
}

Json Codec<Curve>::Write(const Curve& curve, FieldContext&) { return curve.Source(); }

}  // namespace engine
