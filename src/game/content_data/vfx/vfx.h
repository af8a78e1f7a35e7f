#pragma once

#include "engine/graphics/particle_system.h"
#include "game/content_data/vfx/vfx_id.h"

namespace game {

// The root of a pooled effect, which returns to its pool once it was stopped and its particles have died.
class VFX : public Component {
 public:
  void Describe(Fields& fields) override;

  bool isAlive() const;
  // Ends the emission.
  void Stop();
  // Ends the emission and lets the effect be stored.
  void StopParticles();

  VFXId vfxId = VFXId::Unassigned;
  int instances = 5;       // At 0 or less it is only switched off at its end.
  float particleTime = 2;  // Seconds until it stops by itself, if `storedWithTimer`.
  bool storedWithTimer = true;
  // An effect has one or the other.
  Ref<ParticleSystem> particles;
  Ref<PathEmitter> particlesPP;

 protected:
  void OnEnable() override;
  void OnUpdate() override;

 private:
  float _timer = 0;
  bool _waitForParticleEndToStore = false;
};

// A path emitter that is drawn over the interface and measured in screen points. Keep it outside canvases.
class ScreenPathEmitter : public PathEmitter {
 public:
  bool IsScreenSpace() const override { return true; }
};

}  // namespace game
