#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/hospital_sim/departments/department_state.h"

namespace game {

class DepartmentContainerLogic;
class HospitalMainViewController;
class RoomBehaviourBase;
struct ProfileDepartmentData;

// A department standing in a slot of the hospital grid.
class DepartmentObjectLogic : public Component {
 public:
  Ref<HospitalMainViewController> getSceneController();
  DepartmentLogicType GetDepartmentLogicType();
  std::string GetDepartmentAnalyticEventName();
  bool CanUpgrade();
  bool CanPerkUpgrade();
  int GetCurrentResourceGenerated();
  int GetTotalResourceCapacity();
  float getEnergyConsumption();
  void OnSelectionClick();
  void OnStatusButtonClick();
  void OnAttentionButtonClick();
  void OnCollectCashButtonClick(bool displayParticles);
  void ZoomOutToRoom(float yShift);

  static int getStaffSlots(const DepartmentDataEntry& row, int level);
  static int getPoolCapacity(const DepartmentDataEntry& row, int level);
  static int getMaxLevel(const DepartmentDataEntry& row);
  static int getMaxPerkLevel(const DepartmentDataEntry& row);

  DepartmentType departmentType = DepartmentType::NONE;
  DepartmentState state = DepartmentState::Max;
  int currentLevel = 0;
  int currentPerkLevel = 0;
  // Null for a slot that is not built on.
  std::shared_ptr<ProfileDepartmentData> profileDepartmentData;
  RowPtr<DepartmentDataEntry> departmentData;
  Ref<DepartmentContainerLogic> container;
  Ref<RoomBehaviourBase> roomBehaviour;
};

}  // namespace game
