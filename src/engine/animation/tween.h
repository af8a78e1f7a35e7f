#pragma once

#include "engine/animation/easing.h"
#include "engine/scene/object.h"

namespace engine {

// What a tween does at its end: stop, start over, or run back and forth.
NAMED_ENUM(LoopType, Once, Loop, PingPong);

// A handle to a value that moves over time:
//
//   Tween::Scale(box, Vec3(1.2f), 0.5f).SetEase(Ease::OutSine).OnComplete(this, &Reward::Open);
//
// A tween first moves in the animation step of the frame, and takes its starting value when its delay is over. It goes
// on while its object is inactive, and ends with it. On a missing object it does nothing.
class Tween {
 public:
  Tween() = default;

  // `owner` is an object or a component; `step` is not called once it is gone.
  static Tween Value(const Handle& owner, float from, float to, float seconds, std::function<void(float)> step);
  static Tween Value(const Handle& owner, Vec3 from, Vec3 to, float seconds, std::function<void(Vec3)> step);
  static Tween Value(const Handle& owner, Color from, Color to, float seconds, std::function<void(Color)> step);

  static Tween Move(Ref<Object> object, Vec3 worldPosition, float seconds);
  static Tween MoveLocal(Ref<Object> object, Vec3 position, float seconds);
  static Tween Scale(Ref<Object> object, Vec3 scale, float seconds);
  // To local angles in degrees, each the shorter way round.
  static Tween Rotate(Ref<Object> object, Vec3 angles, float seconds);
  // By degrees about the object's own axes, whole turns included.
  static Tween RotateBy(Ref<Object> object, Vec3 degrees, float seconds);
  // The alpha of the object's canvas group; without one, of the pictures and texts at and below it.
  static Tween Alpha(Ref<Object> object, float alpha, float seconds);
  // The colour of the object's picture or text.
  static Tween Tint(Ref<Object> object, Color color, float seconds);

  // Cancels the tweens of an object and its components, or of one component. They do not complete.
  static void CancelAll(const Handle& owner);

  // Linear unless set.
  Tween SetEase(Ease ease) const;
  Tween SetDelay(float seconds) const;
  // `passes` below 1 never ends; there and back are two.
  Tween SetLoop(LoopType type, int passes = 0) const;
  Tween OnComplete(const Action& action) const;
  template <class Owner, class Function>
  Tween OnComplete(const Owner& owner, Function function) const {
    return OnComplete(Action(owner, std::move(function)));
  }

  void Cancel() const;
  bool IsRunning() const;

 private:
  friend class TweenRunner;
  struct Run;
  using Step = std::function<void(float)>;

  // `begin` reads the starting values and answers the step, which takes the eased fraction.
  static Tween Start(const Handle& owner, float seconds, std::function<Step()> begin);

  std::weak_ptr<Run> _run;
};

}  // namespace engine
