#pragma once

#include "engine/base/fields.h"
#include "engine/scene/object.h"

namespace engine {

struct AnimationState;
class Playback;

// What animators, clip players and rigs share: named states, each playing a clip on the objects at and below this one.
// A scene gives them as `controller="Name"`, as `states="Idle Show=pop"`, or as <State> elements; see
// docs/animation-and-assets.md.
class AnimationPlayer : public Component {
 public:
  AnimationPlayer();
  ~AnimationPlayer() override;
  void Describe(Fields& fields) override;

  // The seconds of a state's clip, found by the state's name or the clip's; 0 if there is none.
  float ClipLength(std::string_view name) const;

  // Scales the time of every state; 0 holds the pose.
  float speed = 1;

 protected:
  using StatePtr = std::shared_ptr<const AnimationState>;

  void OnEnable() override;
  void OnDisable() override;

  // One frame's work, with the time already scaled by `speed`.
  virtual void Animate(float seconds) = 0;
  // Forgets what is playing. What it changed is put back when the next state starts.
  virtual void Rewind() = 0;

  const std::vector<StatePtr>& States() const;
  StatePtr FindState(std::string_view name) const;
  // The same, with a warning if there is none.
  StatePtr RequireState(std::string_view name) const;

 private:
  friend class AnimationRunner;
  struct Sources;

  std::unique_ptr<Sources> _sources;
};

}  // namespace engine
