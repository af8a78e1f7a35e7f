/*
 * Reads the text of an animator's condition into terms and tests them, and works out the value of
 * a track at a given time. A condition is split at bars into alternatives and these at spaces into
 * terms.
 */
#include "engine/animation/animation_data.h"

#include "engine/base/numbers.h"
#include "engine/base/text.h"

namespace engine {
namespace {

AnimatorCondition::Term ReadTerm(const std::string& word) {
  using enum AnimatorCondition::Comparison;
  // The first sign found wins, so the longer ones come first: with "=" ahead, "Level!=2" would
  // yield a parameter named "Level!".
  constexpr std::pair<std::string_view, AnimatorCondition::Comparison> kSigns[] = {
      {"!=", NotEqual}, {"==", Equal}, {"=", Equal}, {">", Above}, {"<", Below}};
  for (const auto& [sign, comparison] : kSigns) {
    const size_t at = word.find(sign);
    if (at == word.npos) continue;
    const std::optional<float> operand = ParseFloat(word.substr(at + sign.size()));
    if (at == 0 || !operand) throw FormatError(fmt::format("\"{}\" is not a condition such as Level=2", word));
    return {word.substr(0, at), comparison, *operand};
  }
  // A bare word tests for a value other than zero, and one with "!" for zero.
  if (word.starts_with('!')) return {word.substr(1), Equal, 0};
  return {word, NotEqual, 0};
}

}  // namespace

AnimationTrack::Value AnimationTrack::At(float seconds) const {
  const float played = length > 0 ? (seconds - start) / length * static_cast<float>(passes) : 0;
  // From the end on the fraction stays 1, where the floor would wrap it to 0. With start 1, length
  // 2 and 4 passes, 1.75 seconds gives 1.5 played and a fraction of 0.5. Before the start it stays
  // negative and does not wrap.
  const float fraction = seconds >= start + length ? 1 : played - std::max(0.0f, std::floor(played));
  const auto [from, to, amount] = keys.At(fraction);
  if (const float* number = std::get_if<float>(&values[from])) {
    return LerpUnclamped(*number, std::get<float>(values[to]), amount);
  }
  // All values of a track must be of one type, as std::get throws on a mixture.
  if (const Color* color = std::get_if<Color>(&values[from])) return Mix(*color, std::get<Color>(values[to]), amount);
  return values[from];
}

bool AnimatorCondition::Term::Holds(float value) const {
  if (comparison == Comparison::Above) return value > operand;
  if (comparison == Comparison::Below) return value < operand;
  // For NotEqual 2, a value of 3 compares false with false and so holds.
  return (value == operand) == (comparison == Comparison::Equal);
}

AnimatorCondition::AnimatorCondition(std::string_view text) {
  for (const std::string& alternative : Split(text, '|')) {
    std::vector<Term> terms;
    for (const std::string& word : Split(alternative, ' ', SplitOptions::RemoveEmpty)) terms.push_back(ReadTerm(word));
    // A blank alternative is dropped, since a list without terms would count as true. A blank text
    // leaves the condition empty.
    if (!terms.empty()) alternatives.push_back(std::move(terms));
  }
}

bool AnimatorCondition::Mentions(std::string_view parameter) const {
  return std::ranges::any_of(alternatives, [&](const std::vector<Term>& terms) {
    return std::ranges::find(terms, parameter, &Term::parameter) != terms.end();
  });
}

}  // namespace engine
