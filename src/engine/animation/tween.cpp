/*
 * Runs tweens as shared records in the TweenRunner's list, while a Tween is only a weak handle to
 * one. A factory stores a function that builds the step, and the runner calls it once the delay is
 * over, then feeds the step eased fractions on each advance. Ending or cancelling only marks a
 * record; the runner removes it after its loop.
 */
#include "engine/animation/tween.h"

#include "engine/animation/appearance.h"
#include "engine/animation/runners.h"
#include "engine/base/log.h"
#include "engine/base/numbers.h"
#include "engine/base/slot.h"

namespace engine {
namespace {

// Lands exactly on the target, which the sum of floats might miss.
template <class T>
T Between(const T& from, const T& to, float amount) {
  if (amount == 1) return to;
  if constexpr (std::is_same_v<T, Color>) {
    return Mix(from, to, amount);
  } else {
    return from + (to - from) * amount;
  }
}

template <class T, class Set>
std::function<void(float)> Moving(T from, T to, Set set) {
  return [=](float amount) { set(Between(from, to, amount)); };
}

template <class T>
std::function<void(float)> Moving(std::vector<Channel<T>> channels, T to) {
  return [=](float amount) {
    // Each channel leaves from its own initial value, so parts of different colours all meet at
    // the target.
    for (const Channel<T>& channel : channels) channel.Set(Between(channel.initial, to, amount));
  };
}

}  // namespace

struct Tween::Run {
  bool IsRunning() const { return !ended && owner.Target(); }

  bool BelongsTo(const Handle& other) const {
    if (!IsRunning() || !other.Target()) return false;
    const auto* component = dynamic_cast<const Component*>(owner.Target());
    // A tween owned by a component also belongs to the component's object, so cancelling for the
    // object ends it. It does not work the other way round.
    return owner.Target() == other.Target() || (component && component->object.Target() == other.Target());
  }

  void Advance(float delta) {
    elapsed += delta;
    if (elapsed < delay) return;
    // Start values are read here and not when the tween is made, so they include what happened
    // during the delay.
    if (!step) step = begin();
    // With a delay of 1 and 2 seconds a pass, 4 seconds elapsed give 1.5: halfway through the
    // second pass.
    const double played = seconds > 0 ? (elapsed - delay) / seconds : std::max(passes, 1);
    // With zero or fewer passes a tween goes on until it is cancelled or its owner goes, unless it
    // has no duration, which ends it at its first step.
    const bool last = seconds <= 0 || (passes > 0 && played >= passes);
    // The last step stands at the end of the final pass, however far time overshot. A ping-pong of
    // two passes therefore ends on its start value, and one of three on its target.
    const double pass = last ? std::max(passes, 1) - 1 : std::floor(played);
    const float fraction = last ? 1 : static_cast<float>(played - pass);
    const bool returning = loop == LoopType::PingPong && std::fmod(pass, 2) == 1;
    step(ApplyEase(ease, returning ? 1 - fraction : fraction));
    // The step may have cancelled the tween, and then completion is not reported.
    if (!last || ended) return;
    // Marked first, so the callbacks already see the tween as not running.
    ended = true;
    completed();
  }

  Handle owner;
  float seconds = 0;
  std::function<Step()> begin;
  Step step;
  Ease ease = Ease::Linear;
  float delay = 0;
  LoopType loop = LoopType::Once;
  int passes = 1;
  Action completed;
  double elapsed = 0;
  bool ended = false;
};

void TweenRunner::Advance(float seconds) {
  // Tweens that callbacks start wait for the next frame.
  for (size_t i = 0, count = runs.size(); i < count; ++i) {
    // The reference outlives a growing list, because the list holds pointers to the runs.
    Tween::Run& run = *runs[i];
    try {
      if (run.IsRunning()) run.Advance(seconds);
    } catch (...) {
      // Ended, or it would throw again each frame; the other tweens go on.
      run.ended = true;
      LogCurrentException("a tween");
    }
  }
  std::erase_if(runs, [](const auto& run) { return !run->IsRunning(); });
}

Tween Tween::Start(const Handle& owner, float seconds, std::function<Step()> begin) {
  Tween tween;
  // Nothing moves yet, so the settings chained onto the returned tween apply from its first step.
  tween._run = Slot<TweenRunner>().runs.emplace_back(std::make_shared<Run>(owner, seconds, std::move(begin)));
  return tween;
}

Tween Tween::Value(const Handle& owner, float from, float to, float seconds, std::function<void(float)> step) {
  return Start(owner, seconds, [=] { return Moving(from, to, step); });
}

Tween Tween::Value(const Handle& owner, Vec3 from, Vec3 to, float seconds, std::function<void(Vec3)> step) {
  return Start(owner, seconds, [=] { return Moving(from, to, step); });
}

Tween Tween::Value(const Handle& owner, Color from, Color to, float seconds, std::function<void(Color)> step) {
  return Start(owner, seconds, [=] { return Moving(from, to, step); });
}

Tween Tween::Move(Ref<Object> object, Vec3 worldPosition, float seconds) {
  return Start(object, seconds, [=] {
    // The object is also the owner, and a run whose owner is gone is not advanced.
    return Moving(object->WorldPosition(), worldPosition, [=](Vec3 value) { object->SetWorldPosition(value); });
  });
}

Tween Tween::MoveLocal(Ref<Object> object, Vec3 position, float seconds) {
  return Start(object, seconds,
               [=] { return Moving(object->position, position, [=](Vec3 value) { object->position = value; }); });
}

Tween Tween::Scale(Ref<Object> object, Vec3 scale, float seconds) {
  return Start(object, seconds,
               [=] { return Moving(object->scale, scale, [=](Vec3 value) { object->scale = value; }); });
}

Tween Tween::Rotate(Ref<Object> object, Vec3 angles, float seconds) {
  return Start(object, seconds, [=] {
    const Vec3 from = object->Angles();
    const Vec3 turn(DeltaAngle(from.x, angles.x), DeltaAngle(from.y, angles.y), DeltaAngle(from.z, angles.z));
    // Starts from the target less the turn, so that it ends on the very angles asked for. With a
    // turn of 20 from 350 to 10, it runs from -10 to 10.
    return Moving(angles - turn, angles, [=](Vec3 value) { object->SetAngles(value); });
  });
}

Tween Tween::RotateBy(Ref<Object> object, Vec3 degrees, float seconds) {
  return Start(object, seconds, [=] {
    return Moving(Vec3(0), degrees,
                  [object, from = object->rotation](Vec3 value) { object->rotation = from * FromEuler(value); });
  });
}

Tween Tween::Alpha(Ref<Object> object, float alpha, float seconds) {
  return Start(object, seconds, [=] { return Moving(AlphasOf(*object), alpha); });
}

Tween Tween::Tint(Ref<Object> object, Color color, float seconds) {
  // Takes the object's own colours and not those below it, unlike Alpha.
  return Start(object, seconds, [=] { return Moving(ColorsOf(*object, false), color); });
}

void Tween::CancelAll(const Handle& owner) {
  // Only marks the runs, so a step or callback may call this while the runner is looping over
  // them.
  for (const auto& run : Slot<TweenRunner>().runs) run->ended |= run->BelongsTo(owner);
}

Tween Tween::SetEase(Ease ease) const {
  // Once the run has been removed the lock gives null, and the setting does nothing.
  if (const auto run = _run.lock()) run->ease = ease;
  return *this;
}

Tween Tween::SetDelay(float seconds) const {
  if (const auto run = _run.lock()) run->delay = seconds;
  return *this;
}

Tween Tween::SetLoop(LoopType type, int passes) const {
  if (const auto run = _run.lock()) {
    run->loop = type;
    // Once ignores the number given.
    run->passes = type == LoopType::Once ? 1 : passes;
  }
  return *this;
}

Tween Tween::OnComplete(const Action& action) const {
  if (const auto run = _run.lock()) run->completed.Add(action);
  return *this;
}

void Tween::Cancel() const {
  // The completion callbacks are not called.
  if (const auto run = _run.lock()) run->ended = true;
}

bool Tween::IsRunning() const {
  const auto run = _run.lock();
  return run && run->IsRunning();
}

}  // namespace engine
