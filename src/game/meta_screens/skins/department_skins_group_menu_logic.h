#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/prelude.h"

namespace game {

struct ProfileDepartmentData;

// The part of the room menu in which one room's skin is chosen.
class DepartmentSkinsGroupMenuLogic : public Component {
 public:
  void Init(std::shared_ptr<ProfileDepartmentData> record, RowPtr<DepartmentDataEntry> row, Action onCancel) {
    Pending("DepartmentSkinsGroupMenuLogic::Init");
  }
};

}  // namespace game
