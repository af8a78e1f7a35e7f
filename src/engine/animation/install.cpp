/*
 * Connects animation to the engine: it registers the component types, adds a step to the animation
 * phase and adds a check of the animation library.
 */
#include "engine/animation/install.h"

#include "engine/animation/animation_library.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/cutout_rig.h"
#include "engine/animation/runners.h"
#include "engine/base/content.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/world.h"

namespace engine {

void InstallAnimation() {
  Slot<ComponentRegistry>().AddAll<Animator, ClipPlayer, CutoutRig>();
  Slot<World>().On(Phase::Animation).Add(kNoOwner, [] {
    // Tweens go first, so a player that writes the same property in this frame has the last word.
    Slot<TweenRunner>().Advance(Time().delta);
    Slot<AnimationRunner>().Advance(Time().delta);
  });
  Slot<ContentCheck>().AddCheck([](ContentCheck& check) { Slot<AnimationLibrary>().Check(check); });
}

}  // namespace engine
