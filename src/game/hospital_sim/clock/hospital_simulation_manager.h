#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/singleton.h"

namespace game {

// The fixed-step clock that drives every hospital and replays the time the player was away.
class HospitalSimulationManager : public Singleton<HospitalSimulationManager> {
 public:
  // One step, with its time and whether it belongs to a catch-up.
  static Event<DateTime, bool>& OnSimulationUpdateEvent();
  static Event<>& OnFastSimulationEndEvent();
  // Shows or hides one of a room's indicators, if it has it. A catch-up stops and starts a room thousands of times
  // unseen, so there only the last word on each indicator is carried out, at the end.
  static void ShowIndicator(const Ref<Object>& indicator, bool show);

  void Describe(Fields& fields) override;
  // Loads the saved simulation time, once per run.
  void Init();
  void StartSimulation() { onSimulation = true; }
  // Runs all the steps that are due by `now`.
  void AdvanceTo(DateTime now);

  // The settings, in seconds.
  float normalSimulationTime = 0.1f;
  float longSimulationTime = 1;
  float savesTime = 5;
  float simulationLimit = 18000;

  DateTime CurrentSimulationTime;
  bool onSimulation = false;
  bool IsInitialized = false;

 private:
  void OnAwake() override;
  void OnUpdate() override;

  DateTime _lastSaveTime;
  TimeSpan _timeBetweenNormalSimulations;
  TimeSpan _timeForFastSimulations;
  TimeSpan _timeBetweenLongSimulations;
  TimeSpan _timeBetweenSaves;
};

}  // namespace game
