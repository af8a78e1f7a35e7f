#pragma once

#include "game/prelude.h"

namespace game {

NAMED_ENUM(StaffAssignationType, None, DepartmentRoom, ActiveMission, PassiveMission, SecondaryMission, ResearchNode,
           EventMission, PassiveEventMission, StaffTrainingEventMission, PassiveStaffTrainingEventMission);

// The task that a staff member is busy with.
struct StaffAssignationData {
  std::string id;
  StaffAssignationType type = StaffAssignationType::None;
};

// The registry of staff who are busy outside the departments.
class UsedStaffManager {
 public:
  static UsedStaffManager* Instance();

  bool Add(int staffId, StaffAssignationType assignationType, const std::string& assignationId,
           const std::string& location = {}, bool reportToSlot = false);
  bool Remove(int staffId, StaffAssignationType assignationType);
  bool IsBusy(int staffId) const;
  bool IsBusy(int staffId, StaffAssignationType assignationType) const;
  StaffAssignationData GetStaffAsignationData(int staffId) const;
  // Forgets every mark; the managers mark their staff again when they start.
  void Clear() { _usedStaff.Clear(); }

 private:
  OrderedMap<int, StaffAssignationData> _usedStaff;
};

}  // namespace game
