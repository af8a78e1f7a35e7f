#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/prelude.h"

namespace game {

// Checks what a hospital needs before it may build a department. Each list is examined up to its first unmet need.
class DepartmentPrerequisiteValidationLogic {
 public:
  struct StaffNeed {
    StaffCategory category;
    int current;
    int total;
  };
  // A level that one department of the type must have, or else a number of them.
  struct DepartmentNeed {
    DepartmentType type;
    bool isLevel;
    int current;
    int total;
  };

  // `instanceToCheck` counts from 1.
  void InitPrerequisitesData(RowPtr<DepartmentDataEntry> deptData, int instanceToCheck, const std::string& hospitalId);
  bool AreAllPrerequisitesDone() const;
  static bool IsPrerequisiteDone(int current, int total) { return current >= total; }

  static std::vector<StaffNeed> StaffNeeds(const DepartmentPrerequisitesEntry& row);
  static std::vector<DepartmentNeed> DepartmentNeeds(const DepartmentPrerequisitesEntry& row,
                                                     const std::string& hospitalId);
  // None, with an error logged, for an instance that the department does not have.
  static std::optional<int> RequiredPlayerLevel(const DepartmentDataEntry& deptData, int instance);

  std::string PrerequisiteID;
  bool IsReputationPrerequisiteDone = false;
  bool IsStaffRequired = false;
  bool IsStaffPrerequisiteDone = false;
  bool IsDeptLevelRequired = false;
  bool IsDeptLevelPrerequisiteDone = false;
  bool IsDeptAmountRequired = false;
  bool IsDeptAmountPrerequisiteDone = false;

 private:
  void FetchStaffRequirements(const DepartmentPrerequisitesEntry& row);
  void FetchDepartmentsRequirements(const DepartmentPrerequisitesEntry& row, const std::string& hospitalId);
};

}  // namespace game
