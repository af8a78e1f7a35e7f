#pragma once

#include "engine/animation/animation_player.h"

namespace engine {

// A figure made of the sprites below its object, jointed by their nesting and moved by its states. `speed` is its time
// scale. It starts with its first state, looping.
class CutoutRig : public AnimationPlayer {
 public:
  CutoutRig();
  ~CutoutRig() override;
  void Describe(Fields& fields) override;

  // Plays an animation now and drops the queued ones. Answers its duration in seconds.
  float SetAnimation(const std::string& name, bool loop);
  // Plays an animation when the one before it has finished a pass.
  void AddAnimation(const std::string& name, bool loop);
  std::string CurrentAnimation() const;

  // Multiplies the colours that the scene gave the parts.
  void SetTint(Color tint);
  Color Tint() const { return _tint; }

  // Redraws the parts in a look: one named in `looks`, or picture variables such as "hair=#402010&skin=#f0c8a0".
  void SetLook(const std::string& look);
  const std::string& Look() const { return _look; }

  OrderedMap<std::string, std::string> looks;

 protected:
  void OnCreate() override;
  void Animate(float seconds) override;
  void Rewind() override;

 private:
  struct Part;
  struct Queued {
    StatePtr state;
    bool loop = false;
  };

  // Notes the sprites at first need, before anything has changed them.
  std::vector<Part>& Parts();

  std::unique_ptr<Playback> _playback;
  std::deque<Queued> _queue;
  std::vector<Part> _parts;
  Color _tint;
  std::string _look;
};

}  // namespace engine
