#pragma once

#include "engine/animation/animation_data.h"
#include "engine/scene/object.h"

namespace engine {

// Plays one state's clip at a time on the objects at and below a root.
class Playback {
 public:
  // Puts back what earlier states changed and this one does not, unless it keeps that, and shows its first pose.
  void Start(Ref<Object> root, std::shared_ptr<const AnimationState> state, bool loop, float normalizedTime = 0);
  // Shows the later pose, then makes the calls of the events passed on the way.
  void Advance(float seconds);
  // The objects stay as they stand until the next Start.
  void Stop();

  // Null when stopped.
  const std::shared_ptr<const AnimationState>& State() const { return _state; }
  // Passes played. A clip without length has played one once it has been advanced.
  float NormalizedTime() const;
  bool HasFinished() const { return !_loop && NormalizedTime() >= 1; }

 private:
  // One property of one object, as found when a track first asked for it.
  struct Binding {
    std::string target;
    TrackKind kind;
    std::string field;
    std::function<void(const AnimationTrack::Value&)> set;
    std::function<void()> restore;
  };

  std::shared_ptr<Binding> BindingFor(const AnimationTrack& track, std::string_view stateName);
  void ShowPose();
  void CallEvents(double from, bool inclusive);

  Ref<Object> _root;
  std::shared_ptr<const AnimationState> _state;
  std::vector<std::shared_ptr<Binding>> _bindings;
  std::vector<std::shared_ptr<Binding>> _bindingOfTrack;
  double _time = 0;
  bool _loop = false;
  bool _advanced = false;
  // Counts starts and stops, to notice one made by the code that a pose or an event runs.
  int _run = 0;
};

// Makes calls written as "Method; Method(argument); Child:Method". A method is looked for on the object, then upward.
void CallFromAnimation(Ref<Object> object, std::string_view calls);

}  // namespace engine
