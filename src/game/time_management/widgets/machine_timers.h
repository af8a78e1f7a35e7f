#pragma once

#include "game/time_management/stations/station.h"

namespace engine {
class Image;
class ParticleSystem;
}  // namespace engine

namespace game::nursery {

class TMVFXParticleManager;

// A round progress timer.
class UICircleTimer : public Component {
 public:
  void Describe(Fields& fields) override;
  void UpdateValue(float fraction);

 private:
  Ref<Image> fillTimer;
};

// Shows timers over the machines that work, and a growing glow over one whose item is about to burn.
class UITimerManager : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  using Timers = OrderedMap<Machine*, Ref<UICircleTimer>>;

  void OnStart() override;
  void ShowWorkTimer(Machine& machine) { ShowTimer(workTimers, machine, workTimerPrefab); }
  void HideWorkTier(Machine& machine);
  void UpdateWorkTimer(Machine& machine, float fraction);
  void ShowBurnTimer(Machine& machine, bool burningEnabled);
  void HideBurnTier(Machine& machine);
  void UpdateBurnTimer(Machine& machine, float fraction);
  static void ShowTimer(Timers& timers, Machine& machine, const Template& prefab);

  Template workTimerPrefab, burnTimerPrefab, disabledBurnTimerPrefab;
  Ref<TMVFXParticleManager> tmVFXParticleManager;
  std::vector<Ref<Machine>> machines;
  Timers workTimers, burnTimers;
  OrderedMap<Machine*, Ref<ParticleSystem>> machinesParticles;
};

}  // namespace game::nursery
