/*
 * Shows running research as a work cycle that takes its start and length from the research boost
 * instead of from the staff. IsAnyBoostActive refreshes the node, status and boost that the other
 * methods read. OnCheckBlockCondition drives a saved state: when research runs, Idle moves through
 * StartCycle to Cycling, and a claim leads through EndCycle back to Idle and releases the staff.
 * Boost events, finished cycles and finished works all lead into that check.
 */
#include "game/hospital_sim/rooms/research_department_room.h"

#include "game/content_data/rows/research_rows.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_view/rooms/department_efficiency_logic.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/profile/profile_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/nodes/research_node_status.h"

namespace game {

void ResearchDepartmentRoom::InitKind() {
  // One second holds until SetForWorkingCycle puts in the boost's length.
  baseRoomLapseInSecs = 1;
  calculateCycle();
  _state = static_cast<ResearchDepartmentState>(_roomProfileData->SpecialState);
  if (_state == ResearchDepartmentState::Cycling && !IsClosedForWorks()) SetForWorkingCycle();
  OnCheckBlockCondition();
  ResearchNodeManager::Instance()->OnResearchNodeClaim.Add(this, &ResearchDepartmentRoom::OnResearchNodeClaim);
}

// An early return leaves older values behind: with no node, NodeData is null while NodeStatus can
// still describe the last one. The handling of a claim reads that status.
bool ResearchDepartmentRoom::IsAnyBoostActive() {
  NodeData = ResearchNodeManager::Instance()->GetFirstRunningOrWaitingForClaimResearchNode();
  if (!NodeData) return false;
  NodeStatus = DepartmentsHelper::GetResearchNodeStatus(NodeData->id);
  if (!NodeStatus || !NodeStatus->researchNodeData) return false;
  CurrentBoost =
      GameBoostsManager::Instance()->GetGameBoostById(NodeStatus->researchNodeData->boostid, NodeStatus->Level());
  return NodeStatus->IsResearchRunning() && CurrentBoost && CurrentBoost->IsValid();
}

bool ResearchDepartmentRoom::IsWaitingForClaim() const {
  return NodeStatus && NodeStatus->researchNodeState == ResearchNodeStates::CompletedWaitPrize;
}

bool ResearchDepartmentRoom::IsClosedForWorks() const {
  return _roomProfileData->ConstructionStartTime > 0 || _roomProfileData->UpgradeStartTime > 0;
}

void ResearchDepartmentRoom::SetState(ResearchDepartmentState state) {
  _state = state;
  SaveSpecialState(static_cast<int>(state));
}

void ResearchDepartmentRoom::SetForWorkingCycle() {
  if (!IsAnyBoostActive()) return;
  // The cycle counts from the start of the boost, so research that began earlier shows its true
  // progress.
  SaveWorkingStart(CurrentBoost->startTime);
  // Turned into seconds: a span of 90 gives 5400.
  baseRoomLapseInSecs = CurrentBoost->localTimeSpan() * 60;
  // The department loads with an efficiency of 0, with which a recalculation would wipe the running cycle.
  _roomCurrentEfficiency = 100;
  SetGenerationCycle(baseRoomLapseInSecs);
  _roomLogic->StartWorkingCycle(_onFastSimulation);
  LinkResearchStaff();
}

void ResearchDepartmentRoom::StartResearchCycle() {
  if (!IsAnyBoostActive()) return;
  // Must precede the start of the cycle, during which OnCheckBlockCondition may run and move
  // StartCycle on to Cycling.
  SetState(ResearchDepartmentState::StartCycle);
  SetForWorkingCycle();
}

// In the switch, a break ends in a block and a return of false leaves the room as it is. During
// construction or an upgrade the state is not touched at all.
bool ResearchDepartmentRoom::OnCheckBlockCondition() {
  if (IsClosedForWorks()) return false;
  switch (_state) {
    case ResearchDepartmentState::StartCycle:
      if (!IsAnyBoostActive()) break;
      SetState(ResearchDepartmentState::Cycling);
      // OnWorkingState marks the room as working before it calls this check, so a cycle that is
      // just starting is not started twice.
      if (!_roomIsWorking) SetForWorkingCycle();
      return false;
    case ResearchDepartmentState::Cycling:
      if (IsAnyBoostActive() && !IsWaitingForClaim()) return false;
      // The research ended while the room was not cycling, so no end of a cycle will come.
      SetState(ResearchDepartmentState::Idle);
      LinkResearchStaff();
      break;
    case ResearchDepartmentState::EndCycle:
      // Stays in EndCycle until the status says completed; a later check then releases the staff.
      if (!NodeStatus || !NodeStatus->IsResearchCompleted()) return false;
      SetState(ResearchDepartmentState::Idle);
      EndResearchCycle();
      break;
    case ResearchDepartmentState::Idle:
      if (IsAnyBoostActive()) {
        StartResearchCycle();
        return false;
      }
      // Finished but unclaimed research still holds its staff, so they are shown although the room
      // is blocked.
      if (IsWaitingForClaim()) LinkResearchStaff();
      break;
  }
  OnBlockedState(RoomDiagnosticWarning::RunningResearch);
  return true;
}

// Going through Idle lets the check decide afresh: research that still runs starts a cycle again,
// otherwise the room is blocked. It skips onEndCycle, the step that charges staff energy.
void ResearchDepartmentRoom::OnFinishedState(bool rushed) {
  SetState(ResearchDepartmentState::Idle);
  OnCheckBlockCondition();
}

void ResearchDepartmentRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
  RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
  OnFinishedState(false);
}

void ResearchDepartmentRoom::OnResearchNodeClaim(const std::string& nodeId) {
  if (!NodeStatus || !NodeStatus->IsResearchCompleted()) return;
  SetState(ResearchDepartmentState::EndCycle);
  OnCheckBlockCondition();
}

void ResearchDepartmentRoom::UpdateEfficiency(float efficiency, int currentLevel) {
  // A block would take the department out of its construction.
  if (IsClosedForWorks()) return;
  // With 0 the base clears the cycle and blocks the room; the check that follows brings the saved
  // state in line.
  RoomBehaviourBase::UpdateEfficiency(IsAnyBoostActive() ? 100 : 0, currentLevel);
  OnCheckBlockCondition();
}

void ResearchDepartmentRoom::LinkResearchStaff() {
  // Must run first, since it refreshes the node and status tested next.
  const bool isRunning = IsAnyBoostActive();
  if (!NodeData || !NodeStatus || !NodeStatus->IsResearchRunningOrWaiting()) return;
  if (_uiConfig) _uiConfig->efficiencyLogic->ToggleAllSlotIcons(false);
  _roomProfileData->StaffData.clear();
  for (int slot = 0; slot < std::ssize(NodeData->staffIds); ++slot) {
    const int staffId = NodeData->staffIds[slot];
    // A negative id is an empty slot. Slots keep their numbers while the saved list closes up: ids
    // 7, -1, 9 put staff 9 in slot 2 but save 7, 9.
    const StaffPtr staff = staffId >= 0 ? Profile().GetStaffProfileDataByID(staffId) : nullptr;
    if (!staff) continue;
    _roomLogic->ShowStaffIcon(slot, *staff);
    _roomProfileData->StaffData.push_back(staffId);
  }
  if (isRunning && Figures() && Figures()->IsActiveInHierarchy()) {
    Figures()->ShowAllCurrentStaff(static_cast<int>(NodeData->staffIds.size()), _roomData);
  }
}

void ResearchDepartmentRoom::EndResearchCycle() {
  // The ids must be released before the list is cleared, as the loop takes them from it.
  for (const int staffId : _roomProfileData->StaffData)
    ProfileManager::Instance()->StaffUsedByDepartments.Remove(staffId);
  _roomProfileData->StaffData.clear();
  if (_uiConfig) _uiConfig->efficiencyLogic->ToggleAllSlotIcons(false);
  if (Figures()) Figures()->OnStaffRemoved(0);
}

}  // namespace game
