#include "game/hospital_sim/rooms/cash_limiter_room.h"

#include "engine/base/random.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_view/pop_ups/department_pop_up_models.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// The saved states.
constexpr int kStopped = 0;
constexpr int kTreating = 1;

}  // namespace

void CashLimiterRoom::InitKind() {
  if (!IsOfLogicType({DepartmentLogicType::CashLimiter}) || !LoadLevel()) return;
  patientsInTreatment = _roomProfileData->InternalNumber;
  if (patientsInTreatment == 0) ShowCycleDisplay(false);
  ShowCapacityIfFull();
  if (_roomProfileData->SpecialState == kTreating) OnWorkingState();
  RedrawPatients();
}

bool CashLimiterRoom::LoadLevel() {
  const auto levels = Design().CashLimiterDataMap.Get(_roomData->logicentryid);
  if (!levels) {
    GameLog::LogErrorFormat("LogicId {0} doesn't exist in  CashLimiter data!!", _roomData->logicentryid);
    return false;
  }
  baseRoomLapseInSecs = AtLevel(levels->patientlapsesecs, _currentLevel);
  bedsAmount = AtLevel(levels->bedsamount, _currentLevel);
  calculateCycle();
  return true;
}

bool CashLimiterRoom::ShowCapacityIfFull() {
  if (!IsFull() || !_roomLogic->CanShowIconForStatus(RoomDiagnosticWarning::Capacity)) return false;
  _roomLogic->SetIconForStatus(RoomDiagnosticWarning::Capacity);
  return true;
}

bool CashLimiterRoom::tryAddPacient() {
  if (!_roomLogic || !_roomProfileData) {
    GameLog::LogError("Unable to add patient because _roomLogic or ProfileDepartmentData is null");
    return false;
  }
  if (!ProfileManager::Instance()) {
    GameLog::LogError(
        "Unable to add patient: ProfileManager.Instance or ProfileManager.Instance.LocalProfileData is null");
    return false;
  }
  if (_roomProfileData->ConstructionStartTime != kTimeNotSet || _roomProfileData->UpgradeStartTime != kTimeNotSet ||
      IsFull()) {
    return false;
  }

  SaveInternalNumber(++patientsInTreatment);
  OnWorkingState();
  OnResourceAmountUpdated();
  if (!ShowCapacityIfFull()) _roomLogic->SetIconForStatus(RoomDiagnosticWarning::Max);

  _afterSimulationChangedPatients = true;
  if (!_onFastSimulation) {
    if (Figures()) {
      Figures()->OnPatientAdded(patientsInTreatment);
    } else {
      GameLog::LogWarning("Unable to notify event [OnPatientAdded] because PopulationLogicHandler is null");
    }
  }
  if (!_uiConfig || !_uiConfig->cycleTimeText) {
    GameLog::LogWarning(
        "Unable to update _uiConfig.cycleTimeText because _uiConfig is null or _uiConfig.cycleTimeText is null");
  }
  ShowCycleDisplay(_roomIsWorking);
  return true;
}

bool CashLimiterRoom::OnCheckBlockCondition() {
  ShowCapacityIfFull();
  if (_roomProfileData->SpecialState == kTreating) return false;
  if (patientsInTreatment == 0) {
    StopEmpty();
    return true;
  }
  SaveSpecialState(kTreating);
  return false;
}

void CashLimiterRoom::StopEmpty() {
  ShowCycleDisplay(false);
  _roomIsWorking = false;
  SaveSpecialState(kStopped);
  SaveWorkingStart(kTimeNotSet);
}

void CashLimiterRoom::OnFinishedState(bool rushed) {
  onEndCycle();
  if (patientsInTreatment == 0) {
    return GameLog::LogError(
        "_patientsInTreatment is zero! Check which method is trying to remove an extra patient from beds!");
  }

  const float draw = Slot<Random>().Value();
  const bool twoAtOnce =
      draw < PerksHelper::GetPerkBonus(GamePerks::DoublePatientDischargeChance, _roomProfileData->HospitalId);
  DischargePatient(rushed);
  if (twoAtOnce && patientsInTreatment > 0) DischargePatient(rushed);
  RefreshBedCounter(rushed);
  SaveInternalNumber(patientsInTreatment);

  if (patientsInTreatment == 0) {
    StopEmpty();
  } else if (HasEnoughStaffEnergyForWorkingState()) {
    SaveSpecialState(kTreating);
    ContinueWithNextCycle();
    ShowCycleDisplay(true);
  } else {
    OnBlockedState(RoomDiagnosticWarning::StaffEnergy);
  }

  OnResourceAmountUpdated();
  _roomLogic->SetIconForStatus(RoomDiagnosticWarning::Max);
  ShowCapacityIfFull();
}

void CashLimiterRoom::DischargePatient(bool rushed) {
  if (_flow) _flow->RemoveOccupiedBedFromFlow();
  --patientsInTreatment;
  _afterSimulationChangedPatients = true;
  if (!_onFastSimulation && Figures()) Figures()->OnPatientRemoved(patientsInTreatment);
  Profile().AddDischargedPatient(_roomProfileData->HospitalId);
}

void CashLimiterRoom::OnStartUpgradeEvent() {
  if (_flow) _flow->RemoveBedsFromWard(patientsInTreatment, bedsAmount);
  RefreshBedCounter();
  RoomBehaviourBase::OnStartUpgradeEvent();
}

void CashLimiterRoom::OnFinishConstructionOrUpgradeEvent(int currentLevel) {
  RoomBehaviourBase::OnFinishConstructionOrUpgradeEvent(currentLevel);
  if (!LoadLevel()) return;
  if (_flow) _flow->AddBedsToWard(patientsInTreatment, bedsAmount);
  RefreshBedCounter();
  ShowCapacityIfFull();
}

void CashLimiterRoom::OnStatusClick() {
  if (_roomLogic->GetLastDiagnosticStatus() != RoomDiagnosticWarning::Capacity) return;
  auto model = std::make_shared<DepartmentBedsPopUpModel>();
  model->CurrentDepartmentObjectLogic = _roomLogic;
  model->CurrentDepartmentConfigData = _roomData;
  model->CurrentDepartmentLimiterLogic = this;
  PopUps().ShowPopUp(model);
}

// The ward with the least treatment time ahead is filled first.
int CashLimiterRoom::valueForPriority() const {
  const float left = CycleLeftTimeSecs();
  float value = _roomCurrentEfficiency == kNoEfficiency ? kLastPriority : left;
  if (_roomIsWorking) value += left;
  if (patientsInTreatment > 0) value += left * static_cast<float>(patientsInTreatment - (_roomIsWorking ? 1 : 0));
  return ToPriority(value);
}

void CashLimiterRoom::OnFastSimulationEnd() {
  RoomBehaviourBase::OnFastSimulationEnd();
  if (_afterSimulationChangedPatients) RedrawPatients();
}

void CashLimiterRoom::RedrawPatients() {
  _afterSimulationChangedPatients = false;
  if (!Figures()) return;
  Figures()->ToggleAllPatients(false);
  Figures()->ShowAllCurrentPatients(patientsInTreatment);
}

}  // namespace game
