#pragma once

#include "game/app_core/singleton.h"

namespace engine {
class Text;
}

namespace game {

// Animates labels: reveals a text letter by letter, or counts to a number. A label has one animation at a time.
class CustomTweenerManager : public Singleton<CustomTweenerManager> {
 public:
  void Describe(Fields& fields) override;

  // The pace is interTextDuration; `duration` need only be above 0.
  void ExecuteTextAnimation(Ref<Text> label, std::string targetText, float duration);
  // Counts from the number that the label shows.
  void ExecuteNumericTextAnimation(Ref<Text> label, int targetAmount, float duration, float delay = 0);
  void ExecuteTextSkip(Ref<Text> label, std::string finalText);
  void StopAnimations(const Ref<Text>& label);
  void StopAllAnimations();
  // Whether any animation runs, on whichever label.
  bool HasAnimationInExecution(const Ref<Text>& /*label*/ = nullptr) const {
    return textAnimationInExecution || numericAnimationInExecution;
  }
  static std::string StripTags(std::string_view text);

  float interTextDuration = 0.01f;

 private:
  bool CanAnimate(const Ref<Text>& label, float duration);
  Routine Reveal(Ref<Text> label, std::string text);
  Routine Count(Ref<Text> label, int target, float duration, float delay);

  std::vector<std::pair<Ref<Text>, RoutineHandle>> _textAnimations;
  bool textAnimationInExecution = false;
  bool numericAnimationInExecution = false;
};

}  // namespace game
