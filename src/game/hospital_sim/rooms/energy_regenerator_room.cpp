#include "game/hospital_sim/rooms/energy_regenerator_room.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/profile/local_profile_data.h"

namespace game {

void EnergyRegeneratorRoom::InitKind() {
  if (!IsOfLogicType({DepartmentLogicType::EnergyRegenerator}) || !LoadLevel()) return;
  _cycleStartTimeForBestStaff = TimeManager::Now();
  for (const int staffId : _roomLogic->GetStaffAssignedToSelectedRoom()) {
    const StaffPtr staff = Profile().GetStaffProfileDataByID(staffId);
    if (!staff) {
      _roomLogic->RemoveStaffToDepartment(staffId);
      continue;
    }
    _assignedStaff.push_back({staff, staff->isAtFullEnergy()});
    if (staff->EnergyRegenerationStartTime > 0) Regenerate(*staff);
  }
  RestartDisplayedCycle();
}

bool EnergyRegeneratorRoom::LoadLevel() {
  const auto levels = LevelTables::EnergyRegenerator(*_roomData);
  if (!levels) return false;
  _lapseInSecsForEnergyRegeneration = AtLevel(levels->stafflapsesecs, _currentLevel);
  _energyRegeneratedPerCycle = _roomLogic->getEnergyConsumption();
  return true;
}

void EnergyRegeneratorRoom::Regenerate(ProfileStaffData& staff) const {
  staff.checkForEnergyRegenerationUpdate(TimeManager::Now(), getFinalLapseInSecsForEnergyRegeneration(),
                                         _energyRegeneratedPerCycle);
}

void EnergyRegeneratorRoom::OnUpdate() {
  if (_upgrading || !TimeManager::Instance()) return;
  int slot = 0;
  for (auto& [staff, wasFull] : _assignedStaff) {
    if (staff->isAtFullEnergy()) {
      wasFull = true;
      if (std::ranges::all_of(_assignedStaff, &RestingStaff::wasFull)) UpdateWorkCycleHUDState(false);
    } else {
      if (wasFull) {
        wasFull = false;
        Profile().startStaffEnergyRegeneration(staff, TimeManager::Now().ToFileTimeUtc());
        RestartDisplayedCycle();
      }
      Regenerate(*staff);
    }
    updateEnergyNotificationState(*staff, slot++);
  }
}

// Here the notice marks someone who is rested.
bool EnergyRegeneratorRoom::NeedsEnergyNotification(const ProfileStaffData& staff) const {
  return staff.isAtFullEnergy();
}

// The display runs over a whole regeneration from 0, and ends when the slowest member is full.
void EnergyRegeneratorRoom::checkForNewBaseRoomLapseTime() {
  baseRoomLapseInSecs = -1;
  _bestStaffSlotForCycle = -1;
  const float period = getFinalLapseInSecsForEnergyRegeneration();
  float longest = -1;
  for (int slot = 0; slot < std::ssize(_assignedStaff); ++slot) {
    const ProfileStaffData& staff = *_assignedStaff[slot].staff;
    const float remaining = staff.getSecondsUntilFullEnergyRegeneration(period, _energyRegeneratedPerCycle);
    if (remaining <= longest) continue;
    longest = remaining;
    baseRoomLapseInSecs = staff.getSecondsForFullEnergyRegeneration(period, _energyRegeneratedPerCycle);
    _cycleStartTimeForBestStaff = TimeManager::Now().AddSeconds(-(baseRoomLapseInSecs - remaining));
    _bestStaffSlotForCycle = slot;
  }
  if (!_assignedStaff.empty()) InitializeCycle(_cycleStartTimeForBestStaff);
  SetGenerationCycle(baseRoomLapseInSecs);
}

void EnergyRegeneratorRoom::onRestartWorkingState() {
  _roomIsWorking = false;
  SaveWorkingStart(baseRoomLapseInSecs > 0 ? _cycleStartTimeForBestStaff.ToFileTimeUtc() : kTimeNotSet);
  SaveSpecialState(1);
  OnWorkingState();
}

void EnergyRegeneratorRoom::RestartDisplayedCycle() {
  checkForNewBaseRoomLapseTime();
  onRestartWorkingState();
}

void EnergyRegeneratorRoom::UpdateEfficiency(float efficiency, int currentLevel) {
  RoomBehaviourBase::UpdateEfficiency(efficiency > 0 ? 100 : efficiency, currentLevel);
}

void EnergyRegeneratorRoom::OnWorkingState() {
  RoomBehaviourBase::OnWorkingState();
  UpdateWorkCycleHUDState(baseRoomLapseInSecs > 0);
}

void EnergyRegeneratorRoom::OnBlockedState(RoomDiagnosticWarning warningType) {
  RoomBehaviourBase::OnBlockedState(warningType);
  SaveWorkingStart(kTimeNotSet);
}

void EnergyRegeneratorRoom::onStaffAdded(StaffPtr staffAdded, int slotInRoom) {
  if (Holds(_assignedStaff, staffAdded, &RestingStaff::staff)) {
    return GameLog::LogError(
        "[Energy Regenerator room] onStaffAdded() error! Trying to add a staff that was already in the room.");
  }
  updateEnergyNotificationState(*staffAdded, slotInRoom);
  _assignedStaff.push_back({staffAdded, staffAdded->isAtFullEnergy()});
  Profile().startStaffEnergyRegeneration(staffAdded, TimeManager::Now().ToFileTimeUtc());
  RestartDisplayedCycle();
}

void EnergyRegeneratorRoom::onStaffRemoved(StaffPtr staffRemoved) {
  if (!Holds(_assignedStaff, staffRemoved, &RestingStaff::staff)) {
    return GameLog::LogError(
        "[Energy Regenerator room] onStaffRemoved() error! Trying to remove a staff that wasn't already in the room.");
  }
  std::erase_if(_assignedStaff, [&](const RestingStaff& each) { return each.staff == staffRemoved; });
  RestartDisplayedCycle();
}

void EnergyRegeneratorRoom::OnGameBoostStartHandler(BoostPtr gameBoostStatus) {
  RoomBehaviourBase::OnGameBoostStartHandler(gameBoostStatus);
  if (IsAffectedBy(gameBoostStatus) && !_assignedStaff.empty()) RestartDisplayedCycle();
}

void EnergyRegeneratorRoom::OnGameBoostEndHandler(BoostPtr gameBoostStatus) {
  RoomBehaviourBase::OnGameBoostEndHandler(gameBoostStatus);
  if (IsAffectedBy(gameBoostStatus) && !_assignedStaff.empty()) RestartDisplayedCycle();
}

void EnergyRegeneratorRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
  RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
  LoadLevel();
  for (const RestingStaff& each : _assignedStaff) {
    Profile().startStaffEnergyRegeneration(each.staff, TimeManager::Now().ToFileTimeUtc());
  }
  RestartDisplayedCycle();
}

}  // namespace game
