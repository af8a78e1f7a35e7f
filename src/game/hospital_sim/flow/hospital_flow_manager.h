#pragma once

#include "game/prelude.h"

namespace game {

class HospitalMainViewController;

// The patient and bed counters of one hospital.
struct HospitalFlowParameters {
  int BedsUnoccupied() const { return TotalBeds - OccupiedBeds; }

  int CurrentPatients = 0;
  int TotalPatients = 0;
  int OccupiedBeds = 0;
  int TotalBeds = 0;
};

// Moves patients from the generators through the treatment rooms to the ward beds.
class HospitalFlowManager {
 public:
  // Null when the hospital is not registered.
  static std::shared_ptr<HospitalFlowParameters> FlowManager(const std::string& hospitalId);
  static void Subscribe(Ref<HospitalMainViewController> sceneController);
  static void ResetHospitalsRunningInstances();
};

}  // namespace game
