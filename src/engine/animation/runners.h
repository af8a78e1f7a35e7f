#pragma once

#include "engine/animation/animation_player.h"
#include "engine/animation/tween.h"

namespace engine {

// The tweens under way, in the order they were started.
class TweenRunner {
 public:
  void Advance(float seconds);

  std::vector<std::shared_ptr<Tween::Run>> runs;
};

// The enabled animators, clip players and rigs, in the order they were enabled.
class AnimationRunner {
 public:
  void Advance(float seconds);

  std::vector<Ref<AnimationPlayer>> players;
};

}  // namespace engine
