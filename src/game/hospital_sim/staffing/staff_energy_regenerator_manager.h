#pragma once

#include "game/prelude.h"

namespace game {

struct ProfileStaffData;

// Slowly restores the energy of staff who have nothing to do.
class StaffEnergyRegeneratorManager : public Component {
 public:
  void init();
  void doUpdateStaffEnergy();
  void onStaffAssignedToTask(std::shared_ptr<ProfileStaffData> staff);
  void onStaffUnassignedFromTask(std::shared_ptr<ProfileStaffData> staff);
  void onStaffMaxEnergyIncreased(std::shared_ptr<ProfileStaffData> staff);
  void onStaffEnergyIncreased(std::shared_ptr<ProfileStaffData> staff);
  void onNewStaffAdded(std::shared_ptr<ProfileStaffData> staff);
};

}  // namespace game
