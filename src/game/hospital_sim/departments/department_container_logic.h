#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

class DepartmentObjectLogic;

// One slot of the hospital grid.
class DepartmentContainerLogic : public Component {
 public:
  DepartmentType GetCurrentRoomType();
  TimeSpan GetCurrentProcessRemainingTime();
  void SelectAndBuildRoom();
  void UpgradeRoom(bool isPerkUpgrade);
  std::vector<int> GetStaffAssignedToSelectedRoom();
  void RemoveStaffToDepartment(int staffId);
  void UpdateStaffEfficiency();
  void refreshCurrentStaffStatsBonusFactor();
  void onStaffTrain();

  Ref<DepartmentObjectLogic> currentDepartment;
};

}  // namespace game
