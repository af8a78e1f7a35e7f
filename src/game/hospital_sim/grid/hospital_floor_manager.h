#pragma once

#include "game/app_core/singleton.h"

namespace game {

// Adds expansion floors to the hospitals.
class HospitalFloorManager : public Singleton<HospitalFloorManager> {
 public:
  Routine Initialize();
  bool AddExpansionFloor(bool saveToProfile, bool onRuntime);

  // Carries the hospital id and its previous slot count and slots per row.
  Event<const std::string&, int, int> OnNewHospitalFloorAdded;
};

}  // namespace game
