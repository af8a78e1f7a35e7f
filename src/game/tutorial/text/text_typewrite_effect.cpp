/*
 * All writing goes through WriteLabel, which puts the hidden rest in a transparent colour tag and
 * raises onComplete once nothing is left to hide. SetText and StartAnimate begin at zero letters,
 * and OnUpdate turns the elapsed time into a letter count.
 */
#include "game/tutorial/text/text_typewrite_effect.h"

#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"

namespace game::GameFactory {
namespace {

struct TypewriterSettings {
  bool disabled = false;
};

}  // namespace

bool& TextTypewriteEffect::DISABLE_EFFECT() { return Slot<TypewriterSettings>().disabled; }

void TextTypewriteEffect::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, label, charsPerSecond, onComplete);
}

void TextTypewriteEffect::SetText(std::string text, bool autoaAnimate) {
  originalText = std::move(text);
  animationTime = 0;
  _isAnimating = false;
  WriteLabel(0);
  if (autoaAnimate) StartAnimate();
}

void TextTypewriteEffect::StartAnimate() {
  animationTime = 0;
  // An empty text has nothing to hide, so it completes right here and no animation starts.
  _isAnimating = WriteLabel(0);
  if (DISABLE_EFFECT()) ForceFinish();
}

void TextTypewriteEffect::ForceFinish() { WriteLabel(Utf8Length(originalText)); }

void TextTypewriteEffect::OnUpdate() {
  if (!_isAnimating || paused) return;
  animationTime += Slot<World>().time.delta;
  // At 25 characters per second, half a second gives 12.5 and so 12 letters. A negative product is
  // raised to 0, since it could not be cast to size_t.
  WriteLabel(static_cast<size_t>(std::max(animationTime * charsPerSecond, 0.0f)));
}

bool TextTypewriteEffect::WriteLabel(size_t visibleCharacters) {
  if (visibleCharacters < Utf8Length(originalText)) {
    label->SetText(fmt::format("{}<color=#ffffff00>{}</color>", Utf8Substring(originalText, 0, visibleCharacters),
                               Utf8Substring(originalText, visibleCharacters)));
    return true;
  }
  // Cleared before onComplete, so a handler already finds isAnimating() false.
  _isAnimating = false;
  label->SetText(originalText);
  onComplete();
  return false;
}

}  // namespace game::GameFactory
