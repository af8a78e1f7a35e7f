#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace game {

struct ProfileStaffData;

// Slowly restores the energy of staff who have nothing to do. Each hospital has one, and all share one list of staff.
class StaffEnergyRegeneratorManager : public Component {
 public:
  // Empties the shared list, for a restart.
  static void ForgetStaff();
  static bool IsRegenerating(const std::shared_ptr<ProfileStaffData>& staff);

  void init();
  // Brings the energy of every listed member up to date.
  void doUpdateStaffEnergy();
  void onStaffAssignedToTask(std::shared_ptr<ProfileStaffData> staff);
  void onStaffUnassignedFromTask(std::shared_ptr<ProfileStaffData> staff);
  void onStaffMaxEnergyIncreased(std::shared_ptr<ProfileStaffData> staff);
  void onStaffEnergyIncreased(std::shared_ptr<ProfileStaffData> staff);
  void onNewStaffAdded(std::shared_ptr<ProfileStaffData> staff);

 private:
  static constexpr const char* c_configIDEnergyRestoredAmount = "EnergyToRestoreOnCycle";
  static constexpr const char* c_configIDRestorationCycleTime = "EnergyRestoreCycleSecs";

  void simulationUpdate(DateTime currentTime, bool isFastSimulation);
  void onFastSimulationEnd() { _onFastSimulation = false; }
  DateTime ReferenceTime() const;
  void Regenerate(ProfileStaffData& staff, DateTime time) const;

  int _energyRegeneratedPerCycle = 0;
  float _lapseInSecsForEnergyRegeneration = 0;
  bool _onFastSimulation = false;
  DateTime _currentTime;
};

}  // namespace game
