#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/hospital_sim/departments/department_state.h"

namespace game {

class DepartmentObjectLogic;
struct ProfileDepartmentData;

// The context menu of the selected room.
class DepartmentGroupMenuLogic : public Singleton<DepartmentGroupMenuLogic> {
 public:
  void OnShowDepartmentGroup(Ref<DepartmentObjectLogic> department, std::shared_ptr<ProfileDepartmentData> record,
                             RowPtr<DepartmentDataEntry> row, int level, DepartmentState state);
  void UpdateDepartmentGroupButtons(DepartmentState state);
  void OnHideDepartmentGroup();
  void ToggleDepartmentGroup(bool enable);
  void UnsubscribeEvents();
};

}  // namespace game
