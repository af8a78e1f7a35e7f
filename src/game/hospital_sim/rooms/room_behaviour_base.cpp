/*
 * Times a room's work cycle and handles what the kinds of room share: efficiency, blocks, boosts,
 * staff energy and saving. Init binds the room to its saved data and the simulation clock, then
 * lets the kind set itself up. From there SimulationUpdate compares the clock with the end of the
 * cycle and calls OnFinishedState, in which a kind can charge its staff through onEndCycle and go
 * on with ContinueWithNextCycle or OnBlockedState. The saved working start is the anchor of a
 * running cycle: a new efficiency changes the length counted from it, not the start.
 */
#include "game/hospital_sim/rooms/room_behaviour_base.h"

#include "engine/ui/widgets.h"
#include "game/app_core/debug/debug_menu_controller.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_rows.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/pop_ups/department_pop_up_models.h"
#include "game/hospital_view/rooms/department_efficiency_logic.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/profile_manager.h"

namespace game {

void RoomBehaviourBase::Describe(Fields& fields) {
  Component::Describe(fields);
  // Both steer staff energy: the first lets RemoveExhaustedStaff act, the second is passed on to
  // each energy check.
  FIELDS(fields, _autoRemoveExhaustedStaff, _requireMinimumEnergy);
}

void RoomBehaviourBase::Init(Ref<DepartmentObjectLogic> roomLogic, RowPtr<DepartmentDataEntry> roomData,
                             float efficiency, int currentLevel, Ref<DepartmentUiConfig> uiConfig) {
  _roomData = std::move(roomData);
  _roomLogic = roomLogic;
  const std::string& hospitalId = roomLogic->getSceneController()->hospitalId;
  _roomProfileData = ProfileManager::Instance()->GetDepartmentData(hospitalId, roomLogic->container->RoomNumber());
  // Without saved data the room is neither registered with the flow nor tied to the clock, and
  // InitKind does not run. Several methods therefore test _roomProfileData before they use it.
  if (!_roomProfileData) {
    return GameLog::LogErrorFormat("There's no data for room {0}-{1}", hospitalId, roomLogic->container->gridIndex);
  }

  _flow = HospitalFlowManager::FlowManager(hospitalId);
  if (_flow) _flow->RegisterRoom(this, _roomData->departmentlogictype);
  _roomCurrentEfficiency = efficiency;
  _uiConfig = uiConfig;
  _currentLevel = currentLevel;
  _onFastSimulation = false;
  HospitalSimulationManager::OnSimulationUpdateEvent().Add(this, &RoomBehaviourBase::SimulationUpdate);
  HospitalSimulationManager::OnFastSimulationEndEvent().Add(this, &RoomBehaviourBase::OnFastSimulationEnd);
  _currentTime = HospitalSimulationManager::Instance()->CurrentSimulationTime;

  const auto boosts = GameBoostsManager::Instance();
  // Boosts already running are applied by hand before the events are subscribed to, so each counts
  // once and InitKind works with the right multiplier.
  for (const BoostPtr& boost : boosts->GetActiveGameBoosts()) OnGameBoostStartHandler(boost);
  boosts->OnGameBoostStart.Add(this, &RoomBehaviourBase::OnGameBoostStartHandler);
  boosts->OnGameBoostEnd.Add(this, &RoomBehaviourBase::OnGameBoostEndHandler);
  RemoveExhaustedStaff();
  // Comes last, because a kind may start its cycle here and needs the efficiency, level, time and
  // boosts set above.
  InitKind();
}

void RoomBehaviourBase::OnDestroy() {
  if (_flow) _flow->UnregisterRoom(this, _roomData->departmentlogictype);
}

bool RoomBehaviourBase::IsOfLogicType(std::initializer_list<DepartmentLogicType> accepted) const {
  if (Holds(accepted, _roomData->departmentlogictype)) return true;
  GameLog::LogErrorFormat("Department {0} is not of logic type {1}", _roomData->departmenttype, *accepted.begin());
  return false;
}

// An infinite float has no int value, so either infinity becomes kMinInt. Finite values lose their
// fraction: 12.9 gives 12.
int RoomBehaviourBase::ToPriority(float value) { return std::isinf(value) ? kMinInt : TruncateToInt(value); }

// ---- The cycle

float RoomBehaviourBase::CycleInSecsMultiplier() const {
  return _generationCycleInSecsMultiplier * DebugMenuController::SpeedModifier();
}

// The share of the base length saved by boosts and staff, as a fraction. With a length of 100, a
// multiplier of 0.8 and an empathy bonus of 0.1 it is 1 - 0.8 * 90 / 100 = 0.28.
float RoomBehaviourBase::GetTotalBonusPercent() const {
  if (!_roomIsWorking) return 0;
  const float lapse = baseRoomLapseInSecs;
  return 1 - CycleInSecsMultiplier() * (lapse - lapse * _roomLogic->currentStaffEmpathyBonusFactor) / lapse;
}

void RoomBehaviourBase::calculateCycle() {
  if (_roomCurrentEfficiency <= 0) return InitializeGenerationCycle();
  // Efficiency is in percent and works inversely: a base of 60 seconds takes 120 at 50 and 30 at
  // 200. The check above keeps 0 out of the division.
  SetGenerationCycle(baseRoomLapseInSecs * 100 / _roomCurrentEfficiency);
  applyStaffStatsBonusToCycle();
}

void RoomBehaviourBase::applyStaffStatsBonusToCycle() {
  // Shortens the length in place, so it must follow a fresh SetGenerationCycle. A bonus of 0.1
  // turns 120 into 108; a second call would make it 97.2.
  _generationCycleInSecs -= _generationCycleInSecs * _roomLogic->currentStaffEmpathyBonusFactor;
}

// A length of 0 keeps OnWorkingState from starting a cycle, and the cleared current time makes it
// fetch the simulation time when it next starts one.
void RoomBehaviourBase::InitializeGenerationCycle() {
  _generationCycleInSecs = 0;
  _cycleStartTime = DateTime::MinValue();
  _cycleLeftTime = TimeSpan::MinValue();
  _currentTime = DateTime::MinValue();
}

void RoomBehaviourBase::InitializeCycle(DateTime startTime) {
  _cycleStartTime = startTime;
  // This is the full length, not what remains of an older start; the next SimulationUpdate
  // replaces it with the real remainder.
  _cycleLeftTime = CycleEndTime() - startTime;
}

DateTime RoomBehaviourBase::CycleEndTime() const {
  // These two values mark a start that is not set. Adding a length to the later one would leave
  // the range of dates, so an end ahead of the present is returned instead.
  if (_cycleStartTime == DateTime::MinValue() || _cycleStartTime == DateTime::MaxValue()) {
    GameLog::Log("Invalid start time. Returning 33m 33s remaining");
    return TimeManager::Now() + TimeSpan(0, 33, 33);
  }
  // Working rooms ask for the end at each simulation update, so the converted length is kept and
  // made again when the seconds change, as with a boost.
  if (const float seconds = getFinalGenerationCycleInSecs(); seconds != _lastLength.first) {
    _lastLength = {seconds, TimeSpan::FromSeconds(seconds)};
  }
  return _cycleStartTime + _lastLength.second;
}

void RoomBehaviourBase::OnWorkingState() {
  if (!_roomProfileData || _roomData->departmentlogictype == DepartmentLogicType::None) return;
  // A second call during a cycle changes nothing, and a length of 0 means the room has no
  // efficiency to work with.
  if (_roomIsWorking || _generationCycleInSecs <= 0) return;
  if (_currentTime == DateTime::MinValue()) _currentTime = HospitalSimulationManager::Instance()->CurrentSimulationTime;
  // A saved start is kept, so that a cycle goes on across a restart.
  if (_roomProfileData->WorkingStartTime < 0) SaveWorkingStart(_currentTime.ToFileTimeUtc());
  _cycleStartTime = DateTime::FromFileTimeUtc(_roomProfileData->WorkingStartTime);
  UpdateLeftTime();
  // Holds seconds, as the full length against which the slider measures progress.
  _cycleMaxTicks = _generationCycleInSecs;
  // Must be set before the check: a block in there sets it back to false, and the other order
  // would leave a blocked room marked as working.
  _roomIsWorking = true;
  OnCheckBlockCondition();
}

void RoomBehaviourBase::ContinueWithNextCycle() {
  // The next cycle starts now, not at the end of the last one. If an end at 10:00:00 is noticed at
  // 10:00:05, the new cycle counts from 10:00:05.
  SaveWorkingStart(_currentTime.ToFileTimeUtc());
  InitializeCycle(_currentTime);
}

void RoomBehaviourBase::SimulationUpdate(DateTime currentTime, bool isFastSimulation) {
  // Both fields are set before anything else, since OnFinishedState saves and restarts by them.
  _currentTime = currentTime;
  _onFastSimulation = isFastSimulation;
  if (_roomIsWorking) {
    const DateTime end = CycleEndTime();
    // One update finishes at most one cycle, even when the clock has jumped over several lengths.
    if (currentTime >= end) {
      OnFinishedState(false);
    } else {
      _cycleLeftTime = end - currentTime;
      if (!isFastSimulation) UpdateCycleDisplay();
    }
  }
  // Outside the test for a working room, so a blocked room's mission display goes on too.
  if (!isFastSimulation && _passiveMission && _uiConfig && _uiConfig->roomPassiveMissionGroup) {
    _uiConfig->roomPassiveMissionGroup->showPassiveMissionInfo(_passiveMission);
  }
}

void RoomBehaviourBase::OnFastSimulationEnd() {
  _onFastSimulation = false;
  // Updates in a fast simulation skip the display, so it catches up here once.
  if (_roomIsWorking) UpdateCycleDisplay();
}

void RoomBehaviourBase::UpdateCycleDisplay() {
  if (!_uiConfig) return;
  Constants::formatTimeAndSetText(_uiConfig->cycleTimeText, _cycleLeftTime);
  // Fills as time runs out: with 30 of 120 seconds left the slider stands at 0.75.
  if (_uiConfig->cycleTimeSlider) _uiConfig->cycleTimeSlider->SetValue(1 - CycleLeftTimeSecs() / _cycleMaxTicks);
}

// The order matters: energy is charged first, then those left with too little are removed, and the
// efficiency is worked out from who remains.
void RoomBehaviourBase::onEndCycle() {
  UpdateStaffEnergyOnFinishedState();
  RemoveExhaustedStaff();
  _roomLogic->UpdateStaffEfficiency();
  Profile().addCycleData(_roomData->departmenttype, _onFastSimulation);
}

// ---- Efficiency, blocks and works

void RoomBehaviourBase::UpdateEfficiency(float efficiency, int currentLevel) {
  if (!_roomProfileData || _roomData->departmenttype == DepartmentType::EXPANSION_FLOOR) return;
  if (efficiency <= 0) {
    _roomCurrentEfficiency = kNoEfficiency;
    // Clears the cycle before the block, so that OnWorkingState cannot start one until an
    // efficiency above 0 sets a length again.
    InitializeGenerationCycle();
    const bool isResearch = _roomData->departmenttype == DepartmentType::RESEARCH_DEPT;
    return OnBlockedState(isResearch ? RoomDiagnosticWarning::RunningResearch : RoomDiagnosticWarning::StaffEfficiency);
  }
  _roomCurrentEfficiency = efficiency;
  calculateCycle();
  if (!_roomIsWorking) return;
  // The saved start is kept, so the new length covers the whole cycle. If 60 seconds become 120
  // after 40 have passed, 80 remain instead of 20.
  InitializeCycle(DateTime::FromFileTimeUtc(_roomProfileData->WorkingStartTime));
  _cycleMaxTicks = _generationCycleInSecs;
}

void RoomBehaviourBase::OnBlockedState(RoomDiagnosticWarning warningType) {
  using enum RoomDiagnosticWarning;
  // Lost efficiency is often a matter of tired or missing staff. The warning then names that
  // cause: StaffEnergy when someone is in the room, StaffEmpty when nobody is.
  if (warningType == StaffEnergy || (warningType == StaffEfficiency && !HasEnoughStaffEnergyForWorkingState())) {
    warningType = _roomLogic->CurrentCharacterNumber() > 0 ? StaffEnergy : StaffEmpty;
  }
  // Returns before anything changes, since a block would replace the upgrading state.
  // OnStartUpgradeEvent has already stopped the cycle.
  if (_roomLogic->state == DepartmentState::Upgrading) {
    return GameLog::LogWarning("Trying to block a department that is being upgraded");
  }
  if (!_onFastSimulation) GameLog::LogWarningFormat("Room blocked by {0}", warningType);
  _roomIsWorking = false;
  // Gives up the saved start, so the progress of a blocked cycle is lost.
  SaveWorkingStart(kTimeNotSet);
  _roomLogic->SetBlockedState(warningType);
}

void RoomBehaviourBase::OnStartUpgradeEvent() {
  // Stops the cycle without a block: the saved working start is left as it is.
  _roomIsWorking = false;
  _upgrading = true;
  _roomLogic->SetIconForStatus(RoomDiagnosticWarning::Max);
}

void RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
  _upgrading = false;
  _currentLevel = currentLevel;
}

bool RoomBehaviourBase::OnCollectClick(int& cashCollected, bool useParticles) {
  cashCollected = 0;
  return false;
}

// ---- Boosts

bool RoomBehaviourBase::IsAffectedBy(const BoostPtr& boost) const {
  const auto type = BoostType();
  return type && boost->IsOfType(*type);
}

void RoomBehaviourBase::OnGameBoostStartHandler(BoostPtr gameBoostStatus) {
  // Boosts multiply: effects of 0.25 and 0.2 give 0.75 * 0.8 = 0.6 of the length.
  if (IsAffectedBy(gameBoostStatus)) _generationCycleInSecsMultiplier *= 1 - gameBoostStatus->localEffectMultiplier();
}

void RoomBehaviourBase::OnGameBoostEndHandler(BoostPtr gameBoostStatus) {
  // Undoes the start handler by division, so the effect must have the same value at both ends for
  // the multiplier to come back to where it was.
  if (IsAffectedBy(gameBoostStatus)) _generationCycleInSecsMultiplier /= 1 - gameBoostStatus->localEffectMultiplier();
}

// ---- Staff

bool RoomBehaviourBase::HasEnoughStaffEnergyForWorkingState() const {
  // One member with enough energy will do; an empty room has none and gives false.
  return _roomProfileData && std::ranges::any_of(_roomProfileData->StaffData,
                                                 [this](int staffId) { return HasStaffEnoughEnergy(staffId); });
}

bool RoomBehaviourBase::HasStaffEnoughEnergy(int staffId) const {
  return HasStaffEnoughEnergy(staffId, _roomLogic->getEnergyConsumption());
}

bool RoomBehaviourBase::HasStaffEnoughEnergy(int staffId, float requiredEnergy) const {
  return HasStaffEnoughEnergy(Profile().GetStaffProfileDataByID(staffId), requiredEnergy);
}

bool RoomBehaviourBase::HasStaffEnoughEnergy(const StaffPtr& staffData, float requiredEnergy) const {
  // An id without a profile arrives here as null and counts as too tired.
  return staffData && staffData->hasEnoughEnergyToBeAssigned(requiredEnergy, _requireMinimumEnergy);
}

void RoomBehaviourBase::UpdateStaffEnergyOnFinishedState() {
  const float consumption = _roomLogic->getEnergyConsumption();
  for (const int staffId : _roomProfileData->StaffData) {
    const StaffPtr staff = Profile().GetStaffProfileDataByID(staffId);
    // A missing profile is logged and passed over, so the rest of the staff are still charged.
    if (!staff) {
      GameLog::LogErrorFormat(
          "[RoomBehaviourBase] UpdateStaffEnergyOnFinishedState(): ProfileStaffData of staff with ID {0} is null",
          staffId);
    } else if (HasStaffEnoughEnergy(staff, consumption)) {
      staff->updateEnergy(consumption);
    }
  }
}

void RoomBehaviourBase::RemoveExhaustedStaff() {
  if (!_autoRemoveExhaustedStaff || !_roomProfileData) return;
  // A copy is walked, last member first, so that removing staff cannot disturb the loop.
  const std::vector<int> lastFirst(_roomProfileData->StaffData.rbegin(), _roomProfileData->StaffData.rend());
  for (const int staffId : lastFirst) {
    if (HasStaffEnoughEnergy(staffId)) continue;
    _roomLogic->RemoveStaffToDepartment(staffId);
    // An id without a profile also fails the energy test and is removed, hence the check on this
    // second lookup.
    if (const StaffPtr staff = Profile().GetStaffProfileDataByID(staffId)) staff->autoRemoved = true;
    _roomLogic->RedrawEditSlots();
  }
}

void RoomBehaviourBase::checkForEnergyNotifications() {
  if (!_roomProfileData) return;
  int slot = 0;
  for (const int staffId : _roomProfileData->StaffData) {
    // The slot is the position in the saved list, and it moves on past a missing profile too, so
    // later members keep their own slots.
    checkForEnergyNotifications(Profile().GetStaffProfileDataByID(staffId), slot++);
  }
}

void RoomBehaviourBase::checkForEnergyNotifications(const StaffPtr& profileStaffData, int slotInRoom) {
  if (profileStaffData) updateEnergyNotificationState(*profileStaffData, slotInRoom);
}

bool RoomBehaviourBase::NeedsEnergyNotification(const ProfileStaffData& staff) const {
  return staff.EnergyCurrentFloat <= 0;
}

// Shows or hides on each call, so it can be repeated whenever energy changes.
void RoomBehaviourBase::updateEnergyNotificationState(const ProfileStaffData& profileStaffData, int slotInRoom) {
  if (!_uiConfig || !_uiConfig->efficiencyLogic) return;
  if (NeedsEnergyNotification(profileStaffData)) {
    _uiConfig->efficiencyLogic->ShowStaffEnergyNotification(slotInRoom);
  } else {
    _uiConfig->efficiencyLogic->HideStaffEnergyNotification(slotInRoom);
  }
}

// ---- Passive missions

void RoomBehaviourBase::startPassiveMission(PassiveMissionPtr passiveMission) {
  // Kept even without a display; SimulationUpdate refreshes the mission for as long as this is
  // set.
  _passiveMission = passiveMission;
  if (!_uiConfig || !_uiConfig->roomPassiveMissionGroup) return;
  _uiConfig->roomPassiveMissionGroup->SetActive(true);
  _uiConfig->roomPassiveMissionGroup->startPassiveMission(passiveMission);
}

void RoomBehaviourBase::endPassiveMission(PassiveMissionPtr passiveMission) {
  _passiveMission = nullptr;
  if (_uiConfig && _uiConfig->roomPassiveMissionGroup) _uiConfig->roomPassiveMissionGroup->SetActive(false);
}

// ---- What the kinds share

void RoomBehaviourBase::SaveWorkingStart(int64_t fileTime) {
  Profile().SetStartWorkingCycleTime(_roomProfileData, fileTime, _onFastSimulation);
}

void RoomBehaviourBase::SaveSpecialState(int value) {
  Profile().SaveSpecialState(_roomProfileData, value, _onFastSimulation);
}

void RoomBehaviourBase::SaveInternalNumber(int value) {
  Profile().SaveInternalValue(_roomProfileData, value, _onFastSimulation);
}

// Can be null, so callers test it before use.
Ref<DepartmentPopulationLogic> RoomBehaviourBase::Figures() const { return _roomLogic->PopulationLogicHandler(); }

void RoomBehaviourBase::ShowCycleDisplay(bool show) {
  if (_uiConfig) HospitalSimulationManager::ShowIndicator(_uiConfig->roomUiCycleGroup, show);
}

void RoomBehaviourBase::RefreshPatientCounter() const {
  // Skipped during a fast simulation, where a kind may call this after each simulated cycle.
  if (_onFastSimulation) return;
  if (const auto topBar = PlayerTopBarLogic::Instance()) topBar->UpdatePatients();
}

void RoomBehaviourBase::RefreshBedCounter(bool rushed) const {
  if (_onFastSimulation) return;
  if (const auto topBar = PlayerTopBarLogic::Instance()) topBar->UpdateBeds(rushed);
}

void RoomBehaviourBase::ShowDiagnosticPopUp() {
  const RoomDiagnosticWarning warning = _roomLogic->GetLastDiagnosticWarning();
  // Other warnings open nothing, so a click on a room blocked for lack of energy has no effect
  // here.
  if (warning != RoomDiagnosticWarning::Capacity && warning != RoomDiagnosticWarning::Function) return;
  auto model = std::make_shared<DepartmentDiagnosticPopUpModel>();
  model->CurrentDepartmentData = _roomProfileData;
  model->CurrentDepartmentConfigData = _roomData;
  model->CurrentDepartmentObjectLogic = _roomLogic;
  model->sceneController = _roomLogic->getSceneController();
  PopUps().ShowPopUp(model);
}

}  // namespace game
