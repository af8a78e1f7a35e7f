/*
 * Glides a slider to a value with a tween, and fades a group of graphics when a toggle flips. A
 * slider holds one glide at a time, and both a new glide and a direct SetValue cancel the old one.
 * The toggle sets its look at once on creation and fades on later changes.
 */
#include "game/app_core/widgets/animated_controls.h"

#include "engine/ui/graphic.h"

namespace game {

void AnimatedSlider::Describe(Fields& fields) {
  Slider::Describe(fields);
  FIELDS(fields, _animTweenType, _animTweenDelay, _animateFirstTime);
}

void AnimatedSlider::AnimateValue(float value) {
  const bool jumps = _firstTime && !_animateFirstTime;
  _firstTime = false;
  if (jumps) return SetValue(value);
  _glide.Cancel();
  // Each step calls the base SetValue, as the override would cancel the very glide that is
  // running.
  _glide = Tween::Value(this, Value(), value, _animTweenDelay, [this](float now) {
             Slider::SetValue(now);
           }).SetEase(_animTweenType);
}

void AnimatedSlider::SetValue(float value) {
  _glide.Cancel();
  Slider::SetValue(value);
}

void MultipleGraphicsToggle::OnCreate() {
  Toggle::OnCreate();
  FadeGraphics(true, IsOn());
  onValueChanged.Add(this, [this](bool on) { FadeGraphics(false, on); });
}

void MultipleGraphicsToggle::FadeGraphics(bool instantly, bool on) {
  if (!TargetGraphic()) return;
  if (m_graphics.empty()) m_graphics = TargetGraphic()->object->Parent()->GetComponentsInChildren<Graphic>();
  baseAlpha.resize(m_graphics.size());
  for (size_t i = 0; i < m_graphics.size(); ++i) {
    const Ref<Graphic>& graphic = m_graphics[i];
    if (!graphic) continue;
    // Zero means not yet recorded: a graphic of alpha 0.5 keeps 0.5 here as its level to fade back
    // to.
    if (baseAlpha[i] == 0) baseAlpha[i] = graphic->color.a;
    graphic->CrossFadeColor(graphic->color.WithAlpha(on ? baseAlpha[i] : 0), instantly ? 0 : fadeDuration);
  }
}

}  // namespace game
