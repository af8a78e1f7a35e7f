#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/singleton.h"

namespace game {

// The fixed-step clock that drives every hospital and replays the time the player was away.
class HospitalSimulationManager : public Singleton<HospitalSimulationManager> {
 public:
  // Loads the saved simulation time, once per run.
  void Init();
  void StartSimulation();

  bool onSimulation = false;
  DateTime CurrentSimulationTime;
};

}  // namespace game
