/*
 * Keeps one mark for each busy staff member, with the kind of task and its id. Add refuses a
 * member who already has a mark, and Remove needs the same kind of task that the mark names, so
 * one task cannot free staff held by another. Some moves are also reported to analytics.
 */
#include "game/hospital_sim/staffing/used_staff_manager.h"

#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {
namespace {

using Reason = AnalyticsManager::StaffMovementReason;

// The two staff training event types do not count here, so their moves go unreported.
bool IsEventTask(StaffAssignationType type) {
  return type == StaffAssignationType::EventMission || type == StaffAssignationType::PassiveEventMission;
}

void ReportMove(int staffId, Reason reason, const std::string& location) {
  const auto staff = Profile().GetStaffProfileDataByID(staffId);
  const auto row = staff ? staff->DesignRow() : nullptr;
  // Without profile data or a design row there is no rank to send, so the report is skipped while
  // the registry still changes.
  if (!row) return;
  AnalyticsManager::StaffMoved(staff->StaffTypeID, row->staffrank, TruncateToInt(staff->EnergyCurrentFloat), reason,
                               location);
}

}  // namespace

UsedStaffManager* UsedStaffManager::Instance() { return &Slot<UsedStaffManager>(); }

bool UsedStaffManager::Add(int staffId, StaffAssignationType assignationType, const std::string& assignationId,
                           const std::string& location, bool reportToSlot) {
  // The first mark wins: a member on a ResearchNode who is added for an EventMission keeps the
  // research mark, and the caller gets false.
  if (!_usedStaff.Add(staffId, {assignationId, assignationType})) {
    GameLog::LogWarningFormat("Unable to add Staff [{0}] as assigned to [{1}] because it´s already assigned to [{2}].",
                              staffId, assignationType, _usedStaff.At(staffId).type);
    return false;
  }
  // The flag governs only the report; the mark has been made by now.
  if (!reportToSlot) return true;
  if (assignationType == StaffAssignationType::ResearchNode) ReportMove(staffId, Reason::AssignedToResearch, location);
  if (IsEventTask(assignationType)) ReportMove(staffId, Reason::AssignToEventMission, location);
  return true;
}

bool UsedStaffManager::Remove(int staffId, StaffAssignationType assignationType) {
  if (!IsBusy(staffId, assignationType)) {
    GameLog::LogWarningFormat("Unable to remove from busy state to [{0}] because is not assigned to [{1}]", staffId,
                              assignationType);
    return false;
  }
  if (IsEventTask(assignationType)) {
    // Reported before the removal, because the location is built from the mark's id: an id of 12
    // gives eventMission_12.
    ReportMove(staffId, Reason::UnassignFromEventMission, Format("eventMission_{0}", _usedStaff.At(staffId).id));
  }
  return _usedStaff.Remove(staffId);
}

bool UsedStaffManager::IsBusy(int staffId) const { return _usedStaff.Contains(staffId); }

bool UsedStaffManager::IsBusy(int staffId, StaffAssignationType assignationType) const {
  // One lookup answers both questions, as a member without a mark gives null and so counts as not
  // busy.
  const StaffAssignationData* mark = _usedStaff.Find(staffId);
  return mark && mark->type == assignationType;
}

StaffAssignationData UsedStaffManager::GetStaffAsignationData(int staffId) const { return _usedStaff.Get(staffId); }

}  // namespace game
