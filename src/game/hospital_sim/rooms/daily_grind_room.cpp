#include "game/hospital_sim/rooms/daily_grind_room.h"

#include "engine/base/random.h"
#include "game/app_core/time/time_manager.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

constexpr int kFramesPerSecond = 60;

}  // namespace

void DailyGrindRoom::InitKind() {
  _requireMinimumEnergy = true;
  if (!IsOfLogicType({DepartmentLogicType::ContentUnlocker})) return;
  LoadLevel();
  _startCycleTime = TimeManager::Now();
  roomNumber = std::to_string(_roomProfileData->RoomNumber);
  if (const GrindRoomState* saved = Profile().GrindState.Find(roomNumber)) {
    Resume(*saved);
  } else {
    checkForInitialStaffStates();
  }
  if (!_roomProfileData->IsUnderConstruction()) ShowAlert();
  _activeGrind = GrindMissionManager::Instance()->onRegisterGrindRoom(this, _roomProfileData->HospitalId);
}

void DailyGrindRoom::LoadLevel() {
  if (const auto levels = LevelTables::ContentUnlocker(*_roomData)) {
    cycleTime = TruncateToInt(AtLevel(levels->alertgenerationlapsesecs, _currentLevel));
    maxTimeWaitMissionStatus = TruncateToInt(AtLevel(levels->missionwaitlapsesecs, _currentLevel));
  }
  calculateCycle();
}

void DailyGrindRoom::Resume(GrindRoomState saved) {
  switch (saved) {
    using enum GrindRoomState;
    case Cycling: return StartNewCycle();
    case GenerateMission:  // The profile is saved as soon as the mission is there.
    case WaitMissionToFinsh:
      if (!CheckWaitMiissionToFinishData()) ChangeRoomStatus(WaitMissionToFinsh);
      return;
    case LockedFail:
    case LockedCompleted:
    case LowEnergyStaff: return ChangeRoomStatus(saved);
    default: return;
  }
}

bool DailyGrindRoom::CheckWaitMiissionToFinishData() {
  for (const auto& mission : Profile().ListGrindMissions) {
    if (mission->roomNumber == _roomProfileData->RoomNumber) return false;
  }
  ChangeRoomStatus(GrindRoomState::NoStaffAssigned);
  checkForInitialStaffStates();
  return true;
}

GrindRoomState DailyGrindRoom::StateByStaff() const {
  if (_roomLogic->CurrentCharacterNumber() == 0) return GrindRoomState::NoStaffAssigned;
  return HasEnoughStaffEnergyForWorkingState() ? GrindRoomState::Cycling : GrindRoomState::LowEnergyStaff;
}

void DailyGrindRoom::checkForInitialStaffStates() {
  if (IsLocked() || _state == GrindRoomState::GenerateMission || _state == GrindRoomState::WaitMissionToFinsh) return;
  ChangeRoomStatus(StateByStaff());
}

void DailyGrindRoom::StartNewCycle() {
  const GrindRoomState next = StateByStaff();
  if (next == GrindRoomState::Cycling) RoomBehaviourBase::OnWorkingState();
  ChangeRoomStatus(next);
}

void DailyGrindRoom::SetState(GrindRoomState state) {
  _state = state;
  if (state == GrindRoomState::StartCycle) StartNewCycle();
}

void DailyGrindRoom::ChangeRoomStatus(GrindRoomState newState) {
  if (_state == newState) return;
  SetState(newState);
  Profile().GrindState.Set(roomNumber, _state);
  if (const auto mission = GrindMissionManager::Instance()->InListRoomByMissionData.Get(roomNumber)) {
    mission->roomState = _state;
  }
  ShowAlert();
  DisableDiagnosticWarnings();

  if (_state == GrindRoomState::Cycling) {
    BeginCounting();
  } else if (_state == GrindRoomState::GenerateMission) {
    WaitMissionStart();
  } else if (_state == GrindRoomState::LowEnergyStaff) {
    OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
  }
}

void DailyGrindRoom::ShowAlert() {
  if (!_uiConfig) return;
  using enum GrindRoomState;
  // A room that is being upgraded takes no staff, so it doesn't call for any. Low energy has no alert of its own.
  const bool isSilent = _upgrading && _state == NoStaffAssigned;
  _uiConfig->onChangeRoomAlertState(static_cast<int>(isSilent ? LowEnergyStaff : _state));
}

void DailyGrindRoom::BeginCounting() {
  _randomWeightToStart = Slot<Random>().Range(1, cycleTime * kFramesPerSecond);
  _random = 0;
  _startCycleTime = TimeManager::Now();
  if (_activeGrind) {
    _activeGrind->roomState = GrindRoomState::Cycling;
    _activeGrind->grindMaxTimeWaiting = _startCycleTime.AddSeconds(maxTimeWaitMissionStatus);
    RestoreData(*_activeGrind, false);
  }
  checkForEnergyNotifications();
}

void DailyGrindRoom::RestoreData(const ProfileActiveGrindMissionData& data, bool toRestoreData) {
  SetState(data.roomState);
  _restoredData = toRestoreData;
  _maxTimeToGenerate = data.endCycletime;
}

void DailyGrindRoom::OnUpdate() {
  if (_state != GrindRoomState::Cycling && _state != GrindRoomState::LowEnergyStaff) return;
  if (!TimeManager::Instance() || !ProfileManager::Instance()) return;
  const DateTime now = TimeManager::Now();
  if (!HasEnoughStaffEnergyForWorkingState()) {
    _startCycleTime = now;
    _random = 0;
    return ChangeRoomStatus(GrindRoomState::LowEnergyStaff);
  }
  Cycler();

  if (_startCycleTime.AddSeconds(cycleTime) < now || _random > _randomWeightToStart) {
    ChangeRoomStatus(GrindRoomState::GenerateMission);
  } else if (_restoredData && _maxTimeToGenerate < now) {
    _restoredData = false;
    ChangeRoomStatus(GrindRoomState::GenerateMission);
  } else {
    ++_random;
  }
}

void DailyGrindRoom::WaitMissionStart() {
  UpdateStaffEnergyOnFinishedState();
  GrindMissionManager::Instance()->NewMission(_roomData->departmenttype, maxTimeWaitMissionStatus, this, roomNumber);
  ChangeRoomStatus(GrindRoomState::WaitMissionToFinsh);
}

void DailyGrindRoom::DisableDiagnosticWarnings() {
  if (_uiConfig) HospitalSimulationManager::ShowIndicator(_uiConfig->roomUiWarningGroup, false);
}

void DailyGrindRoom::onStaffAdded(StaffPtr staffAdded, int slotInRoom) {
  if (!IsLocked() && _state != GrindRoomState::WaitMissionToFinsh) StartNewCycle();
}

void DailyGrindRoom::onStaffRemoved(StaffPtr staffRemoved) {
  using enum GrindRoomState;
  if (_state != StartCycle && _state != Cycling && _state != LowEnergyStaff) return;
  if (const GrindRoomState next = StateByStaff(); next != Cycling) ChangeRoomStatus(next);
}

void DailyGrindRoom::UpdateEfficiency(float efficiency, int currentLevel) {
  RoomBehaviourBase::UpdateEfficiency(HasEnoughStaffEnergyForWorkingState() ? 100 : 0, currentLevel);
  OnCheckBlockCondition();
}

void DailyGrindRoom::OnWorkingState() {
  RoomBehaviourBase::OnWorkingState();
  // Staff who have just been refilled may work, before the next frame ends the state.
  const bool isTired = _state == GrindRoomState::LowEnergyStaff && !HasEnoughStaffEnergyForWorkingState();
  if (isTired) OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
}

// Only tired staff are worth a warning here; the room's alerts tell the rest.
void DailyGrindRoom::OnBlockedState(RoomDiagnosticWarning warningType) {
  using enum GrindRoomState;
  const bool isTired = warningType == RoomDiagnosticWarning::StaffEnergy ||
                       (warningType == RoomDiagnosticWarning::StaffEfficiency && StateByStaff() == LowEnergyStaff);
  if (!isTired || (_state != StartCycle && _state != Cycling && _state != LowEnergyStaff)) {
    return DisableDiagnosticWarnings();
  }
  _roomLogic->SetBlockedState(RoomDiagnosticWarning::StaffEnergy);
  checkForEnergyNotifications();
}

void DailyGrindRoom::OnStartUpgradeEvent() {
  RoomBehaviourBase::OnStartUpgradeEvent();
  ShowAlert();
}

void DailyGrindRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
  RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
  LoadLevel();
  ShowAlert();
}

}  // namespace game
