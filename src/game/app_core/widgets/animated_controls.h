#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "game/prelude.h"

namespace game {

// A slider that can glide to a value. SetValue still sets it at once.
class AnimatedSlider : public Slider {
 public:
  void Describe(Fields& fields) override;
  // The first value is shown at once, unless _animateFirstTime.
  void AnimateValue(float value);
  void SetValue(float value) override;

 private:
  Ease _animTweenType = Ease::OutQuad;
  // The length of the glide, in seconds.
  float _animTweenDelay = 0;
  bool _animateFirstTime = false;
  bool _firstTime = true;
  Tween _glide;
};

// A toggle that fades every graphic beside its target graphic in and out.
class MultipleGraphicsToggle : public Toggle {
 protected:
  void OnCreate() override;

 private:
  void FadeGraphics(bool instantly, bool on);

  std::vector<Ref<Graphic>> m_graphics;
  std::vector<float> baseAlpha;
};

}  // namespace game
