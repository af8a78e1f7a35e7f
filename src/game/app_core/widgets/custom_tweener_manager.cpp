/*
 * Runs label animations as routines and keeps each one's handle beside its label, so that it can
 * be stopped. Starting an animation first passes through CanAnimate, which clears the label's
 * earlier one. Reveal moves the border between visible and transparent text along the string,
 * while Count writes an interpolated number each frame. Both write the exact final text at the
 * end, provided the label still exists.
 */
#include "game/app_core/widgets/custom_tweener_manager.h"

#include "engine/base/text.h"
#include "engine/ui/text.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"

namespace game {
namespace {

// Transparent text still takes its room, so the lines do not move as they fill.
std::string Invisible(std::string_view text) { return fmt::format("<color=#FFFFFF00>{}</color>", text); }

// In UTF-8 the later bytes of a character look like 10xxxxxx. Skipping them keeps Reveal from
// cutting a character in two: "é" is C3 A9, and only C3 is a place to cut.
bool IsContinuationByte(char byte) { return (byte & 0xC0) == 0x80; }

// Keeps the digits alone, so "1,250" gives 1250 whatever the separator. A minus sign is dropped
// too.
int NumberShown(std::string text) {
  std::erase_if(text, [](char c) { return !IsDigit(c); });
  return ParseInt(text).value_or(0);
}

}  // namespace

void CustomTweenerManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, interTextDuration);
}

// More than a question: with a valid duration it also stops the label's running animation. A
// duration of 0 or less leaves that animation alone.
bool CustomTweenerManager::CanAnimate(const Ref<Text>& label, float duration) {
  if (duration <= 0) {
    GameLog::LogError("Animations cannot have duration 0!");
    return false;
  }
  StopAnimations(label);
  return bool(label);
}

void CustomTweenerManager::ExecuteTextAnimation(Ref<Text> label, std::string targetText, float duration) {
  if (CanAnimate(label, duration)) _textAnimations.emplace_back(label, StartRoutine(Reveal(label, targetText)));
}

void CustomTweenerManager::ExecuteNumericTextAnimation(Ref<Text> label, int targetAmount, float duration, float delay) {
  if (!CanAnimate(label, duration)) return;
  _textAnimations.emplace_back(label, StartRoutine(Count(label, targetAmount, duration, delay)));
}

void CustomTweenerManager::ExecuteTextSkip(Ref<Text> label, std::string finalText) {
  StopAnimations(label);
  label->SetText(std::move(finalText));
}

void CustomTweenerManager::StopAnimations(const Ref<Text>& label) {
  // Those of destroyed labels go too.
  std::erase_if(_textAnimations, [&](const auto& animation) {
    if (animation.first && animation.first != label) return false;
    animation.second.Stop();
    return true;
  });
  textAnimationInExecution = numericAnimationInExecution = false;
}

void CustomTweenerManager::StopAllAnimations() {
  // The member list is emptied before the first Stop, so the loop walks a list of its own.
  for (const auto& [label, routine] : std::exchange(_textAnimations, {})) routine.Stop();
  textAnimationInExecution = numericAnimationInExecution = false;
}

std::string CustomTweenerManager::StripTags(std::string_view text) {
  std::string plain(text);
  // The search resumes where the tag was cut out, so "<b>Hi</b>" becomes "Hi". A '<' with no '>'
  // after it stays, with all that follows.
  for (size_t open = plain.find('<'); open != plain.npos; open = plain.find('<', open)) {
    const size_t close = plain.find('>', open);
    if (close == plain.npos) break;
    plain.erase(open, close - open + 1);
  }
  return plain;
}

Routine CustomTweenerManager::Reveal(Ref<Text> label, std::string text) {
  textAnimationInExecution = true;
  bool inTag = false;
  bool tagged = false;
  for (size_t position = 0; position < text.size() && label; ++position) {
    if (text[position] == '<') {
      inTag = true;
    } else if (text[position] == '>') {
      inTag = false;
      // Flips at each tag's end: on after an opening tag, off after a closing one. This counts on
      // unnested colour tags. In "<color=red>Hi</color>", the cut before "i" shows
      // "<color=red>H</color>" and then a transparent "i".
      tagged = !tagged;
    } else if (!inTag && !IsContinuationByte(text[position])) {
      label->SetText(text.substr(0, position) + (tagged ? "</color>" : "") +
                     Invisible(StripTags(text.substr(position))));
      co_await WaitSeconds(interTextDuration);
    }
  }
  // The last cut still had the final character transparent, so the whole text is written here.
  if (label) label->SetText(text);
  textAnimationInExecution = false;
}

Routine CustomTweenerManager::Count(Ref<Text> label, int target, float duration, float delay) {
  numericAnimationInExecution = true;
  // Read before the delay, so a change to the label during the wait does not move the start.
  const auto start = static_cast<float>(NumberShown(label->GetText()));
  co_await WaitSeconds(delay);

  for (float t = 0; t <= 1 && label; co_await NextFrame()) {
    const int shown = Constants::RoundToClosestInt(Lerp(start, static_cast<float>(target), t));
    label->SetText(Constants::GetCultureLocalizedAmount(shown));
    t += Time().delta / duration;
  }
  // The loop can step over 1, say from 0.9 to 1.1, without showing the target.
  if (label) label->SetText(Constants::GetCultureLocalizedAmount(target));
  numericAnimationInExecution = false;
}

}  // namespace game
