/*
 * Scales a panel between two values by running a timer along a curve, then reports through
 * `OnAnimationEnded` and, after folding, `OnHidden`. A subclass that overrides `OnUpdate` must
 * call this one, since nothing else advances the timer.
 */
#include "game/time_management/pop_ups/scaling_panel.h"

#include "game/time_management/widgets/progress.h"

namespace game::nursery {

void ScalingPanel::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, animationTime, animationStartValue, animationEndValue, showAnimationCurve, hideAnimationCurve);
  OPTIONAL_FIELDS(fields, panel);
}

void ScalingPanel::StartShowing() {
  SetActive(true);
  Scaled().scale = animationStartValue;
  StartAnimation(showAnimationCurve);
}

void ScalingPanel::StartAnimation(const Curve& curve) {
  // Only the address is kept, so the curve must outlive the animation. Both callers pass members.
  currentAnimationCurve = &curve;
  animationProgressTime = 0;
  animationInProgress = true;
  // Showing the panel again right after it folded cancels the pending switch-off.
  completeDelay = false;
}

void ScalingPanel::OnUpdate() {
  if (completeDelay) {
    completeDelay = false;
    SetActive(false);
    return OnHidden();
  }
  if (!animationInProgress) return;
  animationProgressTime += Time().delta;
  Scaled().scale = Lerp(animationStartValue, animationEndValue,
                        currentAnimationCurve->Evaluate(Progress(animationProgressTime, animationTime)));
  if (animationProgressTime < animationTime) return;
  animationInProgress = false;
  // The final scale tells the direction: only a curve that ends at 0 lands exactly on the start
  // value.
  completeDelay = Scaled().scale == animationStartValue;
  OnAnimationEnded(!completeDelay);
}

// The custom action is taken out before it runs, so it can set a new one for the next close.
void ScalingPanel::OnHidden() { customOnClosed ? std::exchange(customOnClosed, {})() : onClosed(); }

}  // namespace game::nursery
