#pragma once

#include "engine/animation/animation_player.h"

namespace engine {

// Plays one clip at a time, on request: <ClipPlayer states="pop"/>.
class ClipPlayer : public AnimationPlayer {
 public:
  ClipPlayer();
  ~ClipPlayer() override;
  void Describe(Fields& fields) override;

  // Plays the first state, or a named one, from its start.
  void Play();
  void PlayClip(const std::string& name);
  // Leaves the objects as they stand.
  void Stop();
  // True from the call of Play until a clip that does not loop has ended.
  bool IsPlaying() const { return _playing; }

  bool playOnEnable = false;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void Animate(float seconds) override;
  void Rewind() override;

 private:
  void Begin(StatePtr state);

  std::unique_ptr<Playback> _playback;
  bool _playing = false;
};

}  // namespace engine
