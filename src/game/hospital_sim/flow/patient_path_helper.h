#pragma once

#include "game/prelude.h"

namespace game {

// Why a room, or a hospital's patient path, is held up; Max means none.
NAMED_ENUM(RoomDiagnosticWarning, Capacity, Function, StaffEfficiency, StaffEnergy, RunningResearch, PatientCapacity,
           StaffEmpty, Max);

// Tells what holds up a hospital's patients.
class PatientPathHelper {
 public:
  static bool HasPatientPathWarning(const std::string& hospitalId);
  static bool HasPatientPathWarning(RoomDiagnosticWarning warningType, const std::string& hospitalId);
  static std::vector<RoomDiagnosticWarning> GetPatientPathWarnings(const std::string& hospitalId);
};

}  // namespace game
