#pragma once

#include "engine/animation/curve.h"
#include "game/prelude.h"

namespace game::nursery {

// Base of the level's pop-ups, which unfold and fold away along two curves. The hide curve must end at 0.
class ScalingPanel : public Component {
 public:
  void Describe(Fields& fields) override;
  bool IsShown() const { return IsActiveSelf(); }
  bool IsAnimating() const { return animationInProgress; }

  Action onClosed;

 protected:
  void OnUpdate() override;
  void StartShowing();
  void StartHiding() { StartAnimation(hideAnimationCurve); }
  virtual void OnAnimationEnded(bool /*open*/) {}
  // When the panel has been switched off, a frame after it folded away. Raises `onClosed`, or the custom action.
  virtual void OnHidden();

  // Runs once, in place of `onClosed`.
  Action customOnClosed;

 private:
  void StartAnimation(const Curve& curve);
  Object& Scaled() const { return panel ? *panel : *object; }

  float animationTime = 0.5f;
  Vec3 animationStartValue{0, 1, 1}, animationEndValue{1};
  Curve showAnimationCurve{"0 OutCubic 1"}, hideAnimationCurve{"1 InCubic 0"};
  // What is scaled, if not the whole object.
  Ref<Object> panel;
  const Curve* currentAnimationCurve = nullptr;
  float animationProgressTime = 0;
  bool animationInProgress = false;
  bool completeDelay = false;
};

}  // namespace game::nursery
