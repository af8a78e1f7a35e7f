/*
 * Moves simulated time towards real time in fixed steps, telling HospitalFlowManager and then the
 * event's listeners about each step. Init has to come first, to clamp the saved time and turn the
 * settings into time spans; StartSimulation follows it, because Init clears onSimulation. From
 * then on OnUpdate hands the current time to AdvanceTo, unless a merge is active or the server
 * time is not known. Indicator changes made during a catch-up are held back and released at its
 * end.
 */
#include "game/hospital_sim/clock/hospital_simulation_manager.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/services/social/social_user_manager.h"

namespace game {
namespace {

struct ClockEvents {
  Event<DateTime, bool> update;
  Event<> fastSimulationEnd;
};

struct HeldIndicators {
  bool isHolding = false;
  OrderedMap<Ref<Object>, bool> shown;
};

// The whole record is swapped out before the first SetActive, which also turns holding off. A
// ShowIndicator call made from within SetActive therefore acts at once and cannot alter the map
// being walked. The test skips indicators that have gone since they were stored.
void ReleaseIndicators() {
  for (const auto& [indicator, show] : std::exchange(Slot<HeldIndicators>(), {}).shown) {
    if (indicator) indicator->SetActive(show);
  }
}

}  // namespace

Event<DateTime, bool>& HospitalSimulationManager::OnSimulationUpdateEvent() { return Slot<ClockEvents>().update; }

Event<>& HospitalSimulationManager::OnFastSimulationEndEvent() { return Slot<ClockEvents>().fastSimulationEnd; }

void HospitalSimulationManager::ShowIndicator(const Ref<Object>& indicator, bool show) {
  if (!indicator) return;
  HeldIndicators& held = Slot<HeldIndicators>();
  if (held.isHolding) {
    held.shown.Set(indicator, show);
  } else {
    indicator->SetActive(show);
  }
}

void HospitalSimulationManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, normalSimulationTime, longSimulationTime, savesTime, simulationLimit);
}

// A restart makes the managers afresh, perhaps for another profile, whose staff have the same ids.
void HospitalSimulationManager::OnAwake() {
  UsedStaffManager::Instance()->Clear();
  StaffEnergyRegeneratorManager::ForgetStaff();
}

void HospitalSimulationManager::Init() {
  if (IsInitialized) return;
  CurrentSimulationTime = Profile().getHospitalSimulationTime();
  const DateTime now = TimeManager::Now();
  const TimeSpan limit = TimeSpan::FromSeconds(simulationLimit);
  if (now < CurrentSimulationTime) {
    GameLog::Log("probably cheating, reset the simulation time");
    CurrentSimulationTime = now;
  } else if (now - CurrentSimulationTime > limit) {
    GameLog::LogFormat("to much time passed for the simulation, change the time passed to te limit of {0} sec",
                       simulationLimit);
    // With the default limit of 18000 seconds, a player who was away for 8 hours has only the last
    // 5 replayed; the first 3 are skipped.
    CurrentSimulationTime = now - limit;
  }
  Profile().SaveHospitalSimulationTime(CurrentSimulationTime);

  _lastSaveTime = CurrentSimulationTime;
  _timeBetweenNormalSimulations = TimeSpan::FromSeconds(normalSimulationTime);
  _timeForFastSimulations = TimeSpan::FromSeconds(2 * normalSimulationTime);
  _timeBetweenLongSimulations = TimeSpan::FromSeconds(longSimulationTime);
  _timeBetweenSaves = TimeSpan::FromSeconds(savesTime);
  onSimulation = false;
  IsInitialized = true;
}

void HospitalSimulationManager::OnUpdate() {
  if (IsMergeActive()) return;
  const auto time = TimeManager::Instance();
  if (time && time->IsServerTimeKnown && onSimulation) AdvanceTo(time->CurrentTime());
}

void HospitalSimulationManager::AdvanceTo(DateTime now) {
  TimeSpan lag = now - CurrentSimulationTime;
  const bool isCatchUp = lag > _timeForFastSimulations;
  if (isCatchUp) {
    GameLog::hideNormalLogs() = true;
    Slot<HeldIndicators>().isHolding = true;
  }

  const auto& stepEvent = OnSimulationUpdateEvent();
  while (lag > _timeBetweenNormalSimulations) {
    // With the default settings a lag of 2.55 s gives two steps of 1 s, then five of 0.1 s; the
    // remaining 0.05 s waits for a later call.
    const TimeSpan step =
        lag > _timeBetweenLongSimulations ? _timeBetweenLongSimulations : _timeBetweenNormalSimulations;
    lag -= step;
    CurrentSimulationTime += step;
    HospitalFlowManager::SimulationUpdate();
    stepEvent(CurrentSimulationTime, isCatchUp);
  }

  if (isCatchUp) {
    GameLog::hideNormalLogs() = false;
    // Holding ends before the two notices go out, so what their receivers do to indicators takes
    // effect immediately.
    ReleaseIndicators();
    HospitalFlowManager::OnFastSimulationEnd();
    OnFastSimulationEndEvent()();
  }
  // A catch-up saves at most once, after its last step.
  if (CurrentSimulationTime - _lastSaveTime > _timeBetweenSaves) {
    _lastSaveTime = CurrentSimulationTime;
    Profile().SaveHospitalSimulationTime(CurrentSimulationTime);
  }
}

}  // namespace game
