#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace game {

// Checks what a hospital needs before it may build a department.
class DepartmentPrerequisiteValidationLogic {
 public:
  void InitPrerequisitesData(RowPtr<DepartmentDataEntry> deptData, int instanceToCheck, const std::string& hospitalId);
  bool AreAllPrerequisitesDone() const;
};

}  // namespace game
