/*
 * Runs one pooled effect from switch-on to its return. OnEnable starts the countdown; when it
 * ends, OnUpdate asks VFXManager to stop the effect, which comes back through StopParticles. From
 * then on the effect waits for its last particle to die before it is stored or switched off.
 */
#include "game/content_data/vfx/vfx.h"

#include "game/content_data/vfx/vfx_manager.h"

namespace game {

VFXId UIVfXAttractor::AttractorToVFXid(AttractorType type) {
  switch (type) {
    case AttractorType::SoftCurrency: return VFXId::SoftCurrency;
    case AttractorType::HardCurrency: return VFXId::HardCurrency;
    case AttractorType::Reputation: return VFXId::Reputation;
    default: return VFXId::Unassigned;
  }
}

void UIVfXAttractor::Describe(Fields& fields) { FIELDS(fields, Type, Attractor); }

void VFX::Describe(Fields& fields) {
  FIELDS(fields, vfxId, instances, particleTime, storedWithTimer);
  OPTIONAL_FIELDS(fields, particles, particlesPP);
}

void VFX::OnEnable() {
  _waitForParticleEndToStore = false;
  _timer = particleTime;
  if (!particlesPP) return;
  particlesPP->clearOnStop = true;
  particlesPP->SetEmitting(true);
}

void VFX::OnUpdate() {
  if (!storedWithTimer && !_waitForParticleEndToStore) return;
  if (_waitForParticleEndToStore && !isAlive()) {
    if (instances <= 0) {
      SetActive(false);
    } else {
      VFXPoolManager::Instance()->store(object);
    }
    _waitForParticleEndToStore = false;
    return;
  }
  // The countdown goes on while the last particles die. The repeated StopVFX does no harm, because
  // it ignores an effect that is no longer tracked.
  _timer -= Time().delta;
  if (_timer <= 0) VFXManager::Instance()->StopVFX(this);
}

bool VFX::isAlive() const { return particles ? particles->IsAlive() : particlesPP && particlesPP->IsAlive(); }

void VFX::Stop() {
  if (particles) particles->Stop();
  if (particlesPP) particlesPP->SetEmitting(false);
}

void VFX::StopParticles() {
  Stop();
  _waitForParticleEndToStore = true;
}

}  // namespace game
