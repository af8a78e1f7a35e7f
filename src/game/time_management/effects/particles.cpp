/*
 * Creates particle effects from templates and clears them away. The manager places each effect
 * and, when asked, keeps it in a list that it checks late in the frame, announcing and destroying
 * those that have ended. A machine's animations ask for effects by number through PlayVFX, which
 * goes through that manager. When the animator state ends or the component is destroyed, the
 * machine's remaining effects are destroyed early.
 */
#include "game/time_management/effects/particles.h"

#include "engine/graphics/particle_system.h"

namespace game::nursery {

void TMVFXParticleManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, unlockStationVFXPrefab, smokeWhiteVFXPrefab, achieveStarVFXPrefab, buyoffParticlePrefab, sparkleYellow,
         smallConfettiVFXPrefab, bigConfettiVFXPrefab, bubbleVFXPrefab, smokeVFXPrefab, softFireVFXPrefab,
         powderVFXPrefab, smokeLabVFXPrefab, labFireVFXPrefab, hitRedVFXPrefab, powerupGlowVFXPrefab,
         throwResourceVFXPrefab, steamVFXPrefab, washerBubblesVFXPrefab);
}

Ref<ParticleSystem> TMVFXParticleManager::SetParticleAtObjectPosition(const Template& particlePrefab,
                                                                      Ref<Object> parent, bool onCanvas,
                                                                      bool destroyOnFinish) {
  const auto system = Instantiate<ParticleSystem>(particlePrefab, onCanvas ? object : parent);
  if (onCanvas) system->object->SetWorldPosition(parent->WorldPosition());
  // Without destroyOnFinish the effect isn't tracked: no finish is announced, and ending it is up
  // to the caller.
  if (destroyOnFinish) activeParticles.push_back(system);
  return system;
}

// Listeners may add to the list; those wait for the next frame.
void TMVFXParticleManager::OnLateUpdate() {
  for (size_t i = activeParticles.size(); i-- > 0;) {
    const Ref<ParticleSystem> system = activeParticles[i];
    if (system && system->IsAlive()) continue;
    // Erasing comes before the event, so the index still fits when a listener adds effects.
    activeParticles.erase(activeParticles.begin() + static_cast<ptrdiff_t>(i));
    onParticlesFinished(system);
    if (system) Destroy(system->object);
  }
}

void MachineAnimation::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, vfxManager);
  METHODS(fields, PlayVFX);
}

void MachineAnimation::PlayVFX(int particle) {
  using M = TMVFXParticleManager;
  // The order must follow the particlePrefab enum, since its value is the index: 3 is powder and
  // picks powderVFXPrefab.
  static constexpr Template M::* kEffects[] = {&M::bubbleVFXPrefab, &M::smokeVFXPrefab,    &M::softFireVFXPrefab,
                                               &M::powderVFXPrefab, &M::smokeLabVFXPrefab, &M::labFireVFXPrefab,
                                               &M::hitRedVFXPrefab, &M::steamVFXPrefab,    &M::washerBubblesVFXPrefab};
  if (particle < 0 || particle >= std::ssize(kEffects)) return;
  particles.push_back(vfxManager->SetParticleAtObjectPosition((*vfxManager).*kEffects[particle], object, false, true));
}

void MachineAnimation::stopEmitting() {
  for (const auto& system : std::exchange(particles, {})) {
    // Effects that ended by themselves were already destroyed by the manager, so a reference here
    // may be empty.
    if (system) Destroy(system->object);
  }
}

void destroyVFXOnExit::OnStateExit(Animator& animator, const AnimatorStateInfo&) {
  if (const auto effects = animator.GetComponent<MachineAnimation>()) effects->stopEmitting();
}

}  // namespace game::nursery
