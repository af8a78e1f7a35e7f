#pragma once

#include "engine/animation/animator.h"
#include "game/prelude.h"

namespace engine {
class ParticleSystem;
}  // namespace engine

namespace game::nursery {

// Makes the level's effects, and removes them when they have ended.
class TMVFXParticleManager : public Component {
 public:
  void Describe(Fields& fields) override;
  // With `onCanvas` the effect takes only its place from the parent, and outlives it.
  Ref<ParticleSystem> SetParticleAtObjectPosition(const Template& particlePrefab, Ref<Object> parent, bool onCanvas,
                                                  bool destroyOnFinish);

  // The system may be gone already.
  Event<const Ref<ParticleSystem>&> onParticlesFinished;
  Template unlockStationVFXPrefab, smokeWhiteVFXPrefab, achieveStarVFXPrefab, buyoffParticlePrefab, sparkleYellow,
      smallConfettiVFXPrefab, bigConfettiVFXPrefab, bubbleVFXPrefab, smokeVFXPrefab, softFireVFXPrefab, powderVFXPrefab,
      smokeLabVFXPrefab, labFireVFXPrefab, hitRedVFXPrefab, powerupGlowVFXPrefab, throwResourceVFXPrefab,
      steamVFXPrefab, washerBubblesVFXPrefab;

 private:
  void OnLateUpdate() override;

  std::vector<Ref<ParticleSystem>> activeParticles;
};

// Plays the effects that a machine's animations ask for.
class MachineAnimation : public Component {
 public:
  enum class particlePrefab { bubbles, smoke, softFire, powder, smokeLab, fireLab, hitRed, steam, washerBubbles };

  void Describe(Fields& fields) override;
  // Takes a value of `particlePrefab`.
  void PlayVFX(int particle);
  void stopEmitting();

 private:
  void OnDestroy() override { stopEmitting(); }

  Ref<TMVFXParticleManager> vfxManager;
  std::vector<Ref<ParticleSystem>> particles;
};

// Ends a machine's effects when its animator leaves the state.
class destroyVFXOnExit : public StateBehaviour {
 public:
  void OnStateExit(Animator& animator, const AnimatorStateInfo& state) override;
};

}  // namespace game::nursery
