/*
 * Turns finished cycles into waiting patients and hands them out for treatment. The base class
 * times the cycle and calls OnFinishedState, which adds a patient and then either stops the room
 * or starts the next cycle. The waiting count is held in memory and in the saved InternalNumber,
 * while SpecialState saves whether the room produces. Figures on screen follow each change, except
 * during a fast simulation.
 */
#include "game/hospital_sim/rooms/patient_generator_room.h"

#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/profile/records/hospital_records.h"

namespace game {
namespace {

// The saved states.
constexpr int kStopped = 0;
constexpr int kProducing = 1;

}  // namespace

void PatientGeneratorRoom::InitKind() {
  // The level must be loaded first: it sets the cycle length, and OnWorkingState does nothing
  // while that is 0.
  if (!IsOfLogicType({DepartmentLogicType::PatientGenerator}) || !LoadLevel()) return;
  _patientsReadyForTreatment = _roomProfileData->InternalNumber;
  if (_roomProfileData->SpecialState == kProducing) OnWorkingState();
  RedrawPatients();
}

bool PatientGeneratorRoom::LoadLevel() {
  const auto levels = LevelTables::PatientGenerator(*_roomData);
  if (!levels) return false;
  baseRoomLapseInSecs = AtLevel(levels->patientlapsesecs, _currentLevel);
  _patientCapacity = AtLevel(levels->patientcapacity, _currentLevel);
  calculateCycle();
  return true;
}

// OnWorkingState calls this once the room is marked as working. A room saved as producing passes
// at once; otherwise a full one, say 5 of 5, is stopped.
bool PatientGeneratorRoom::OnCheckBlockCondition() {
  if (_roomProfileData->SpecialState == kProducing) return false;
  if (!CanGenerateANewPatient()) {
    StopFull();
    return true;
  }
  OnResourceAmountUpdated();
  SaveSpecialState(kProducing);
  return false;
}

void PatientGeneratorRoom::OnFinishedState(bool rushed) {
  // Charges energy and may remove tired staff, so it must come before the energy check below.
  onEndCycle();
  ChangePatients(+1);
  if (_flow) _flow->AddNewPatient();
  RefreshPatientCounter();
  OnResourceAmountUpdated();

  if (!CanGenerateANewPatient()) return StopFull();
  if (!HasEnoughStaffEnergyForWorkingState()) return OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
  SaveSpecialState(kProducing);
  ContinueWithNextCycle();
}

void PatientGeneratorRoom::StopFull() {
  SaveSpecialState(kStopped);
  OnBlockedState(RoomDiagnosticWarning::Capacity);
}

bool PatientGeneratorRoom::GetPatientForTreatment(bool updatePatients) {
  // An upgrading room gives none, as OnStartUpgradeEvent has already reported its patients as gone
  // from the ward.
  if (_upgrading || !updatePatients || _patientsReadyForTreatment <= 0) return false;
  ChangePatients(-1);
  return true;
}

void PatientGeneratorRoom::ChangePatients(int change) {
  _patientsReadyForTreatment += change;
  SaveInternalNumber(_patientsReadyForTreatment);
  // Figures stay untouched during a fast simulation; this flag makes its end redraw them in one
  // go.
  _afterSimulationChangedPatients = true;
  if (_onFastSimulation || !Figures()) return;
  if (change > 0) {
    Figures()->OnPatientAdded(_patientsReadyForTreatment);
  } else {
    Figures()->OnPatientRemoved(_patientsReadyForTreatment);
  }
}

void PatientGeneratorRoom::OnChangedWardVars() {
  // A cleared cycle has TimeSpan::MinValue left and so fails this test.
  if (_upgrading || _cycleLeftTime <= TimeSpan::Zero() || _roomCurrentEfficiency <= 0) return;
  _roomLogic->StartWorkingCycle(_onFastSimulation);
}

void PatientGeneratorRoom::OnStartUpgradeEvent() {
  // The count itself is kept through the upgrade and reported again afterwards, with the capacity
  // of the new level.
  if (_flow) _flow->RemovePatientsFromWard(_patientsReadyForTreatment, _patientCapacity);
  RefreshPatientCounter();
  RoomBehaviourBase::OnStartUpgradeEvent();
}

void PatientGeneratorRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
  RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
  if (!LoadLevel()) return;
  if (_flow) _flow->AddPatientsToWard(_patientsReadyForTreatment, _patientCapacity);
  RefreshPatientCounter();
  if (CanGenerateANewPatient()) OnWorkingState();
}

// The fullest generator gives up its patients first.
int PatientGeneratorRoom::valueForPriority() const {
  if (_roomCurrentEfficiency == kNoEfficiency) return ToPriority(kLastPriority);
  const auto free = static_cast<float>(_patientCapacity - _patientsReadyForTreatment);
  if (free <= 0) return 0;
  const float left = CycleLeftTimeSecs();
  // With 3 free places and 40 seconds left, a working room gets 40 + 40 * 2 = 120; with a single
  // free place it gets 40. A full room has returned 0 above.
  return ToPriority(_roomIsWorking ? left + left * (free - 1) : left * free);
}

void PatientGeneratorRoom::OnFastSimulationEnd() {
  RoomBehaviourBase::OnFastSimulationEnd();
  if (_afterSimulationChangedPatients) RedrawPatients();
}

void PatientGeneratorRoom::RedrawPatients() {
  _afterSimulationChangedPatients = false;
  if (!Figures()) return;
  Figures()->ToggleAllPatients(false);
  Figures()->ShowAllCurrentPatients(_patientsReadyForTreatment);
}

}  // namespace game
