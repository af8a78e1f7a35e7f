/*
 * Diagnoses why patients do not move through a hospital. Each warning kind is one test: some read
 * the live counters of the hospital's flow, others scan the saved departments for staff or
 * research trouble. The overloads of HasPatientPathWarning answer for one kind or for any, and
 * GetPatientPathWarnings gathers the kinds that apply. Nothing is cached, so each call reads the
 * state anew.
 */
#include "game/hospital_sim/flow/patient_path_helper.h"

#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

bool HasIneffectiveStaff(const ProfileDepartmentData& department) {
  using enum DepartmentType;
  for (const DepartmentType exempt : {RESEARCH_DEPT, EXPANSION_FLOOR, BREAK_ROOM, EMPTY, COVERED}) {
    if (DepartmentsHelper::IsLikeType(department.Type, exempt)) return false;
  }
  // Rooms being built or upgraded are left out; a start time above zero marks such works.
  if (department.ConstructionStartTime > 0 || department.UpgradeStartTime > 0) return false;
  // An unstaffed room is not reported here, because LacksStaff covers it.
  return !department.StaffData.empty() && DepartmentsHelper::GetDepartmentCalculatedEfficiency(department) <= 0;
}

// One tired member is enough. The energy needed depends on the room's level and type, and a staff
// id without a profile record is passed over.
bool HasTiredStaff(const ProfileDepartmentData& department) {
  return std::ranges::any_of(department.StaffData, [&](int staffId) {
    const auto staff = Profile().GetStaffProfileDataByID(staffId);
    const float consumption = DepartmentsHelper::GetEnergyConsumption(department.Level, department.Type);
    return staff && !staff->hasEnoughEnergyToBeAssigned(consumption, true);
  });
}

bool LacksStaff(const ProfileDepartmentData& department) {
  if (!department.StaffData.empty()) return false;
  const auto row = Design().RoomsTypeDataMap.Get(department.Type);
  // A type without a design row counts as needing staff.
  if (!row) return true;
  using enum DepartmentLogicType;
  const DepartmentLogicType kind = row->departmentlogictype;
  // These kinds can stand without staff and raise no warning.
  return kind != EnergyRegenerator && kind != ContentUnlocker && kind != Research;
}

// Takes a plain function pointer, so a test cannot carry captured state.
bool AnyDepartment(const std::string& hospitalId, bool (*test)(const ProfileDepartmentData&)) {
  return std::ranges::any_of(DepartmentsHelper::GetAllProfileDepartmentsData(hospitalId),
                             [test](const auto& department) { return test(*department); });
}

bool HasPatientToTreat(HospitalFlowParameters& flow) {
  return flow.CurrentPatients > 0 && flow.HasAnyPatientToTreat(false);
}

}  // namespace

bool PatientPathHelper::HasPatientPathWarning(const std::string& hospitalId) {
  return std::ranges::any_of(EnumValues<RoomDiagnosticWarning>(),
                             [&](RoomDiagnosticWarning warning) { return HasPatientPathWarning(warning, hospitalId); });
}

bool PatientPathHelper::HasPatientPathWarning(RoomDiagnosticWarning warningType, const std::string& hospitalId) {
  // The flow is null for a hospital that is not registered. The counter tests then answer false,
  // while the staff and research tests still work from the saved departments.
  const auto flow = HospitalFlowManager::FlowManager(hospitalId);
  switch (warningType) {
    using enum RoomDiagnosticWarning;
    // The check on TotalBeds keeps a hospital without any beds from being reported as having full
    // ones.
    case Capacity: return flow && !HasPatientToTreat(*flow) && flow->TotalBeds > 0 && flow->BedsUnoccupied() <= 0;
    case Function: return flow && HasPatientToTreat(*flow) && flow->BedsUnoccupied() > 0;
    case StaffEfficiency: return AnyDepartment(hospitalId, &HasIneffectiveStaff);
    case StaffEnergy: return AnyDepartment(hospitalId, &HasTiredStaff);
    case RunningResearch: return AnyDepartment(hospitalId, &DepartmentsHelper::IsResearchDepartmentBlocked);
    case PatientCapacity: return flow && flow->HasPatientCapacityFull();
    case StaffEmpty: return AnyDepartment(hospitalId, &LacksStaff);
    case Max: break;
  }
  return false;
}

std::vector<RoomDiagnosticWarning> PatientPathHelper::GetPatientPathWarnings(const std::string& hospitalId) {
  using enum RoomDiagnosticWarning;
  // This order is the order of the result, since erase_if keeps the survivors in sequence. It
  // differs from the order of the enum.
  std::vector warnings{Function, Capacity, PatientCapacity, StaffEnergy, StaffEfficiency, StaffEmpty, RunningResearch};
  std::erase_if(warnings, [&](RoomDiagnosticWarning warning) { return !HasPatientPathWarning(warning, hospitalId); });
  return warnings;
}

}  // namespace game
