/*
 * Runs the earning loop of a room that treats patients for cash. The state goes from StartCycle to
 * Cycling to EndCycle, where the finished cycle is booked, then back to StartCycle or, once the
 * till is full, to WaitForCash. OnCheckBlockCondition acts on the state, and the concrete room
 * asks the flow whether a cycle may start or end. State and cycle count are saved as they change,
 * so InitKind can resume from the profile. Collecting empties the till and restarts a waiting
 * room.
 */
#include "game/hospital_sim/rooms/cash_generator_room.h"

#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/vfx/vfx_id.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/records/hospital_records.h"

namespace game {

void CashGeneratorRoomBase::InitKind() {
  if (!IsOfLogicType({DepartmentLogicType::CashGenerator, DepartmentLogicType::SecondaryCashGenerator})) return;
  if (!LoadLevel()) return;
  _state = static_cast<CashGeneratorState>(_roomProfileData->SpecialState);
  _acumulatedCashCycles = _roomProfileData->InternalNumber;
  if (canDoCollectClick()) _roomLogic->CollectCashButtonReady(CanShowCycleGroup());
}

bool CashGeneratorRoomBase::LoadLevel() {
  const auto levels = LevelTables::CashGenerator(*_roomData);
  if (!levels) return false;
  _cashGeneratedPerCycle = levels->cashgenerated;
  baseRoomLapseInSecs = AtLevel(levels->patientlapsesecs, _currentLevel);
  _maxAccumulatedCashCycles = AtLevel(levels->accumulationcycles, _currentLevel);
  calculateCycle();
  return true;
}

void CashGeneratorRoomBase::SetState(CashGeneratorState state) {
  _state = state;
  SaveSpecialState(static_cast<int>(state));
}

void CashGeneratorRoomBase::SetAccumulatedCycles(int cycles) {
  _acumulatedCashCycles = cycles;
  SaveInternalNumber(cycles);
}

// Returns true when the room is blocked. An end or start that is refused leaves the state alone,
// so the next check tries the same step again.
bool CashGeneratorRoomBase::OnCheckBlockCondition() {
  switch (_state) {
    case CashGeneratorState::WaitForCash:
      if (!_onFastSimulation) _roomLogic->CollectCashButtonReady(false);
      _roomIsWorking = false;
      break;
    case CashGeneratorState::EndCycle:
      if (canEndCGCycle()) {
        BookCycle();
        onEndCGCycle();
      } else {
        OnBlockedState(RoomDiagnosticWarning::Capacity);
      }
      break;
    case CashGeneratorState::StartCycle:
      if (canStartCGCycle()) {
        onStartCGCycle();
        SetState(CashGeneratorState::Cycling);
      } else {
        // A refusal despite a free bed is reported as Function; no free bed, or no flow, as
        // Capacity.
        const bool hasFreeBed = _flow && _flow->BedsUnoccupied() > 0;
        OnBlockedState(hasFreeBed ? RoomDiagnosticWarning::Function : RoomDiagnosticWarning::Capacity);
      }
      break;
    case CashGeneratorState::Cycling: break;
  }
  ShowPatient(_roomIsWorking);
  return !_roomIsWorking;
}

void CashGeneratorRoomBase::OnFinishedState(bool rushed) {
  OnResourceAmountUpdated();
  SetState(CashGeneratorState::EndCycle);
  OnCheckBlockCondition();
}

void CashGeneratorRoomBase::BookCycle() {
  // First of all: somebody whom the cycle has exhausted leaves, and takes their bonus along.
  SetAccumulatedCycles(_acumulatedCashCycles + 1);
  onEndCycle();
  if (IsInCycleLimit()) {
    SetState(CashGeneratorState::WaitForCash);
    _roomIsWorking = false;
  } else if (HasEnoughStaffEnergyForWorkingState()) {
    StartNewCycle();
  } else {
    OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
    // The cycle is already booked. Staying in EndCycle would book it again at the next check.
    SetState(CashGeneratorState::StartCycle);
  }
  // The visuals skipped here are caught up in OnFastSimulationEnd.
  if (_onFastSimulation) return;
  OnResourceAmountUpdated();  // The menu prices the next cycle, or withdraws its offer.
  RefreshBedCounter();
  _roomLogic->CollectCashButtonReady(_roomIsWorking);
}

void CashGeneratorRoomBase::StartNewCycle() {
  SetState(CashGeneratorState::StartCycle);
  SaveWorkingStart(kTimeNotSet);
  // No earlier: while the last cycle is being booked, this flag is what stops it from being booked again.
  _roomIsWorking = false;
  OnWorkingState();
}

bool CashGeneratorRoomBase::RestartIfWaitingForCash() {
  if (_state != CashGeneratorState::WaitForCash) return false;
  StartNewCycle();
  return true;
}

void CashGeneratorRoomBase::OnBlockedState(RoomDiagnosticWarning warningType) {
  RoomBehaviourBase::OnBlockedState(warningType);
  if (warningType == RoomDiagnosticWarning::StaffEfficiency) ShowPatient(false);
  OnResourceAmountUpdated();
}

void CashGeneratorRoomBase::ShowPatient(bool show) {
  if (!_onFastSimulation && Figures()) Figures()->ToggleAllPatients(show);
}

// With 50 per cycle and a bonus factor of 0.2, a cycle earns 50 + 10 = 60.
int CashGeneratorRoomBase::GetCashGenerated() const {
  const float bonus = _roomLogic->currentStaffSkillBonusFactor * static_cast<float>(_cashGeneratedPerCycle);
  return _cashGeneratedPerCycle + Constants::RoundToClosestInt(bonus);
}

// Banked cash plus the new cycles at today's bonus, capped: 100 banked and 3 cycles of 60 make
// 280, or 250 if that is the capacity.
int CashGeneratorRoomBase::GetCurrentResourceGenerated() const {
  const int earned = _roomProfileData->NotConsumedResource + _acumulatedCashCycles * GetCashGenerated();
  return std::min(earned, GetTotalResourceCapacity());
}

// Banked cycles take up room too: with a maximum of 5, 2 banked and 3 new ones fill the till.
bool CashGeneratorRoomBase::IsInCycleLimit() const {
  return _acumulatedCashCycles + _roomProfileData->NotConsumedCycles >= _maxAccumulatedCashCycles;
}

bool CashGeneratorRoomBase::canDoCollectClick() const {
  return _acumulatedCashCycles > 0 || (_roomProfileData && _roomProfileData->NotConsumedCycles > 0);
}

// The return value tells whether a waiting room restarted, not whether cash was collected; the
// amount is in cashCollected.
bool CashGeneratorRoomBase::OnCollectClick(int& cashCollected, bool useParticles) {
  cashCollected = GetCurrentResourceGenerated();
  GameData::Currencies()
      ->Item(CurrencyTypes::SoftCurrency)
      ->Balance(cashCollected, PlayerDataUpdateReasons::Collection, _roomLogic->GetDepartmentAnalyticEventName(),
                Constants::REASON_DEPARTMENT);
  EmptyTill();

  PlaySound(AudioEventsType::CollectDepartmentCash);
  if (useParticles) {
    _roomLogic->getSceneController()->PlayWorldUiVfx(_roomLogic->UIParticlesSource(), AttractorType::SoftCurrency,
                                                     false);
  }
  return RestartIfWaitingForCash();
}

// Banks the new cycles at the present rate, so a later change of bonus or level does not reprice
// them. With 100 banked and 2 cycles of 60, the bank becomes 220, if the capacity allows, and the
// 2 cycles still count towards the limit.
void CashGeneratorRoomBase::CacheGeneratedResource() {
  const int amount = GetCurrentResourceGenerated();
  if (amount == _roomProfileData->NotConsumedResource && _acumulatedCashCycles == 0) return;
  _roomProfileData->NotConsumedResource = amount;
  _roomProfileData->NotConsumedCycles += _acumulatedCashCycles;
  SetAccumulatedCycles(0);
}

void CashGeneratorRoomBase::EmptyTill() {
  SetAccumulatedCycles(0);
  _roomProfileData->NotConsumedResource = 0;
  _roomProfileData->NotConsumedCycles = 0;
}

// Drops the cash without crediting it, then restarts the room as a collection would.
void CashGeneratorRoomBase::ClearGatheredCash() {
  EmptyTill();
  RestartIfWaitingForCash();
}

// A cycle under way is dropped without being booked, and the room begins again from StartCycle.
void CashGeneratorRoomBase::OnStartUpgradeEvent() {
  SetState(CashGeneratorState::StartCycle);
  SaveWorkingStart(kTimeNotSet);
  RoomBehaviourBase::OnStartUpgradeEvent();
}

void CashGeneratorRoomBase::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
  RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
  // The figures depend on _currentLevel, so they are read after the base has handled the new
  // level.
  LoadLevel();
}

bool CashGeneratorRoomBase::CanBeRushed() const {
  return RoomBehaviourBase::CanBeRushed() && !IsInCycleLimit() && _state == CashGeneratorState::Cycling;
}

void CashGeneratorRoomBase::OnFastSimulationEnd() {
  RoomBehaviourBase::OnFastSimulationEnd();
  RedrawPatients();
  if (canDoCollectClick()) _roomLogic->CollectCashButtonReady(CanShowCycleGroup());
}

// The check itself asks the flow to start a treatment, so call it only where a yes leads straight
// into the cycle.
bool CashGeneratorRoom::canStartCGCycle() { return _flow && _flow->StartTreatment(); }

bool CashGeneratorRoom::canEndCGCycle() { return _flow && _flow->AddNewOccupiedBed(); }

void CashGeneratorRoom::OnChangedWardVars() {
  // A room waiting for cash is restarted by collecting or clearing the till, not by a change in
  // the ward.
  if (_state == CashGeneratorState::WaitForCash || _upgrading || _roomCurrentEfficiency <= 0) return;
  _roomLogic->StartWorkingCycle(_onFastSimulation);
}

void CashGeneratorRoom::OnStartUpgradeEvent() {
  // The cycle is about to be dropped, so its treatment is withdrawn from the flow first.
  if (_flow) _flow->CancelTreatmentInProgress();
  CashGeneratorRoomBase::OnStartUpgradeEvent();
}

// The room that earns the most per remaining second gets a patient first.
int CashGeneratorRoom::valueForPriority() const {
  if (_roomCurrentEfficiency == kNoEfficiency) return ToPriority(kLastPriority);
  // The factor is negative so that better earners get lower numbers: 50 cash with 100 seconds left
  // gives -5000, with 50 seconds left -10000, which goes first.
  return ToPriority(static_cast<float>(_cashGeneratedPerCycle) / CycleLeftTimeSecs() * -10'000);
}

}  // namespace game
