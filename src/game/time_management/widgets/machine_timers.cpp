/*
 * Puts round timers over machines, driven by the machines' own events. OnStart subscribes to each
 * listed machine according to its kind; from then on the handlers for start, progress and end do
 * the work. A show handler creates a machine's timer once and keeps it in a map keyed by the
 * machine, while the update and hide handlers look it up there and do nothing if it is missing.
 * Finished timers are switched off, not destroyed, so the next run uses them again.
 */
#include "game/time_management/widgets/machine_timers.h"

#include "engine/graphics/particle_system.h"
#include "engine/ui/image.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/stations/machines.h"

namespace game::nursery {

namespace {

// Empty both for a machine that is not an ITimedMachine and for one that has no point to give, so
// callers need a fallback.
std::optional<Vec2> TimerPointOf(const Machine& machine) {
  const auto* timed = dynamic_cast<const ITimedMachine*>(&machine);
  return timed ? timed->GetTimerPoint() : std::nullopt;
}

}  // namespace

void UICircleTimer::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, fillTimer);
}

void UICircleTimer::UpdateValue(float fraction) { fillTimer->fillAmount = fraction; }

void UITimerManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, workTimerPrefab, burnTimerPrefab, disabledBurnTimerPrefab, tmVFXParticleManager, machines);
}

void UITimerManager::OnStart() {
  using Self = UITimerManager;
  for (const auto& machine : machines) {
    machine->onInstantFinished.Add(this, &Self::HideWorkTier);
    if (const auto passive = machine.As<PassiveMachine>()) {
      passive->onProduceStarted.Add(this, &Self::ShowWorkTimer);
      passive->onProduceCompleted.Add(this, &Self::HideWorkTier);
      passive->onProduceProgress.Add(this, &Self::UpdateWorkTimer);
    } else if (const auto active = machine.As<ActiveMachine>()) {
      active->onWorkStarted.Add(this, &Self::ShowWorkTimer);
      active->onWorkCompleted.Add(this, &Self::HideWorkTier);
      active->onWorkProgress.Add(this, &Self::UpdateWorkTimer);
      active->onBurnStarted.Add(this, &Self::ShowBurnTimer);
      active->onBurnCompleted.Add(this, &Self::HideBurnTier);
      active->onBurnProgress.Add(this, &Self::UpdateBurnTimer);
      // Adds to the work handler subscribed above: an instant finish must clear whichever of the
      // two timers is showing.
      active->onInstantFinished.Add(this, &Self::HideBurnTier);
    }
  }
}

void UITimerManager::ShowTimer(Timers& timers, Machine& machine, const Template& prefab) {
  if (machine.IsLocked()) return;
  // A reference into the map: a machine seen for the first time gets an empty entry, which the
  // block below fills in place.
  Ref<UICircleTimer>& timer = timers.GetOrAdd(&machine);
  if (!timer) {
    timer = Instantiate<UICircleTimer>(prefab, machine.object);
    timer->object->name = machine.object->name + "_Timer";
    const auto point = TimerPointOf(machine);
    timer->object->position = point ? Vec3(*point, -4) : Vec3(0);
  }
  timer->SetActive(true);
  // A reused timer still holds the fill of its last run.
  timer->UpdateValue(0);
}

void UITimerManager::HideWorkTier(Machine& machine) {
  if (const auto timer = workTimers.Get(&machine)) timer->SetActive(false);
}

void UITimerManager::UpdateWorkTimer(Machine& machine, float fraction) {
  if (const auto timer = workTimers.Get(&machine)) timer->UpdateValue(fraction);
}

void UITimerManager::ShowBurnTimer(Machine& machine, bool burningEnabled) {
  ShowTimer(burnTimers, machine, burningEnabled ? burnTimerPrefab : disabledBurnTimerPrefab);
  // With burning disabled the machine gets its own kind of timer and no glow.
  if (!burningEnabled) return;
  Ref<ParticleSystem>& glow = machinesParticles.GetOrAdd(&machine);
  if (!glow)
    glow = tmVFXParticleManager->SetParticleAtObjectPosition(tmVFXParticleManager->powerupGlowVFXPrefab, machine.object,
                                                             true, false);
  // The glow starts at nothing and UpdateBurnTimer sets its size to the burnt fraction, so halfway
  // through it is 0.5.
  glow->startSize = Vec2(0);
  // The timer point is in the machine's own space and must be converted, since the glow is placed
  // in world space. A machine without a point glows at its origin.
  glow->object->SetWorldPosition(
      {Vec2(machine.object->LocalToWorld({TimerPointOf(machine).value_or(Vec2(0)), 0})), -1});
  glow->SetActive(true);
  glow->Play();
}

void UITimerManager::HideBurnTier(Machine& machine) {
  if (const auto timer = burnTimers.Get(&machine)) timer->SetActive(false);
  // Looked up separately from the timer, because a machine whose burning is disabled can have a
  // timer without a glow.
  if (const auto glow = machinesParticles.Get(&machine)) {
    glow->Stop();
    glow->SetActive(false);
  }
}

void UITimerManager::UpdateBurnTimer(Machine& machine, float fraction) {
  if (const auto timer = burnTimers.Get(&machine)) timer->UpdateValue(fraction);
  if (const auto glow = machinesParticles.Get(&machine)) glow->startSize = Vec2(fraction);
}

}  // namespace game::nursery
