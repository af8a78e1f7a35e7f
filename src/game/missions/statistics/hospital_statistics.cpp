// The readers of departments, hospitals and staff.

#include "engine/base/text.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/missions/statistics/counters.h"
#include "game/missions/statistics/statistics.h"
#include "game/profile/profile_manager.h"
#include "game/staff/lookup/staff_helper.h"

namespace game::Statistics {

namespace {

using Department = ProfileDepartmentData;
using Departments = std::vector<std::shared_ptr<Department>>;

// NONE and MAX both stand for "no particular type", so a reader given either one counts across
// types. The logic overload below does the same with None and Max.
bool IsAny(DepartmentType type) { return type == DepartmentType::NONE || type == DepartmentType::MAX; }
bool IsAny(DepartmentLogicType logic) {
  return logic == DepartmentLogicType::None || logic == DepartmentLogicType::Max;
}

bool Matches(const Department& department, DepartmentType type) {
  // A type without a twin is not even like itself.
  return department.Type == type || DepartmentsHelper::IsLikeType(department.Type, type);
}

// The logic is not stored on the department but found through the design row of its type. A type
// without a row matches no logic at all.
bool Matches(const Department& department, DepartmentLogicType logic) {
  const auto row = Design().RoomsTypeDataMap.Get(department.Type);
  return row && row->departmentlogictype == logic;
}

// Drops the departments whose hospital is still locked. Readers that go straight to
// DepartmentsOwned or to Wards skip this step, so their figures can include locked hospitals.
Departments Unlocked(const Departments& departments) {
  return Where(departments, [](const auto& each) { return !HospitalHelper::IsHospitalLocked(each->HospitalId); });
}

// Several readers below pass an empty id here when they want a figure that is not tied to one
// hospital, so the empty string must keep working as an id.
Departments OfHospital(const std::string& hospitalId) {
  return Unlocked(DepartmentsHelper::GetAllProfileDepartmentsData(hospitalId));
}

// The departments of a type or of a logic, in every unlocked hospital.
template <class Kind>
Departments OfKind(Kind kind) {
  // The wildcard is tested first, so NONE or MAX keeps each department without comparing types or
  // looking up a row. The lock filter runs last, on what is left.
  return Unlocked(
      Where(Profile().DepartmentsOwned, [kind](const auto& each) { return IsAny(kind) || Matches(*each, kind); }));
}

// Adds up a number, or counts a test, over the departments.
template <class Measure>
int Sum(const Departments& departments, Measure measure) {
  // std::invoke lets the measure be a lambda, a plain function or a pointer to a data member. A
  // bool result becomes 0 or 1 through the explicit int, which is how a test turns into a count.
  int sum = 0;
  for (const auto& department : departments) sum = SaturatingAdd<int>(sum, std::invoke(measure, *department));
  return sum;
}

// The sign of the start time carries the state: below zero is built, above zero is under
// construction, and exactly zero counts as neither here or in
// CalculateTotalConstructionDepartments.
bool IsBuilt(const Department& department) { return department.ConstructionStartTime < 0; }
bool IsStaffed(const Department& department) { return !department.StaffData.empty(); }

// Keeps the departments whose logic is CashLimiter. Since Matches demands a design row, each ward
// returned has one, and CalculateTotalBeds relies on that.
Departments Wards(const std::string& hospitalId) {
  return Where(ProfileManager::Instance()->GetDepartmentsByHospital(hospitalId).Values(),
               [](const auto& each) { return Matches(*each, DepartmentLogicType::CashLimiter); });
}

// An id without a staff row belongs to no category, not even NONE. Callers that treat NONE as
// "whoever it is" must test for it before coming here.
bool IsOfCategory(int staffId, StaffCategory category) {
  const auto row = Profile().GetStaffDataById(staffId);
  return row && row->staffcategory == category;
}

// The staff who pass the test in departments of the type, in every hospital.
template <class Test>
int CountStaffIn(DepartmentType type, Test test) {
  // The test receives the staff ids held in StaffData, so a person is counted once per entry.
  // Departments of other types add 0, and there is no lock filter.
  return Sum(Profile().DepartmentsOwned, [&](const Department& each) {
    return IsAny(type) || Matches(each, type) ? CountIf(each.StaffData, test) : 0;
  });
}

}  // namespace

// ---- Departments

int DepartmentStatistics::CalculateTotalDepartments(const std::string& hospitalId) {
  // Departments still under construction are left out; CalculateTotalDepartmentsBought includes
  // them. With three built and one in progress, this gives 3 and the other 4.
  return Sum(OfHospital(hospitalId), IsBuilt);
}

int DepartmentStatistics::CalculateTotalDepartmentsBought(const std::string& hospitalId) {
  return static_cast<int>(OfHospital(hospitalId).size());
}

int DepartmentStatistics::CalculateTotalDepartmentsFilled(const std::string& hospitalId) {
  return Sum(OfHospital(hospitalId), IsStaffed);
}

int DepartmentStatistics::CalculateTotalConstructionDepartments(const std::string& hospitalId) {
  return Sum(OfHospital(hospitalId), [](const Department& each) { return each.ConstructionStartTime > 0; });
}

int DepartmentStatistics::CalculateEmptyDepartments(const std::string& hospitalId) {
  // A department that cannot take staff is not reported as empty. The construction state is not
  // looked at, so an unfinished department without staff counts too.
  return Sum(OfHospital(hospitalId),
             [](const Department& each) { return IsValidDepartmentForStaffAssignment(each.Type) && !IsStaffed(each); });
}

int DepartmentStatistics::CalculateTotalUpgrades(const std::string& hospitalId) {
  // Level 1 is the starting point and holds no upgrades, so level 4 adds 3. The floor at 0 keeps a
  // department at level 0 from taking 1 off the total.
  return Sum(OfHospital(hospitalId), [](const Department& each) { return std::max(each.Level - 1, 0); });
}

bool DepartmentStatistics::IsValidDepartmentForStaffAssignment(DepartmentType type) {
  // Works from a list of exceptions: a type that is not on it can take staff, so a new type is
  // accepted until it is added there.
  return !Holds(Constants::InvalidDepartmentsForStaffAsignment, type);
}

int DepartmentStatistics::GetDepartmentOfTypeBuilded(const std::string& id) {
  const auto type = Constants::ParseEnum<DepartmentType>(id);
  // Extra floors are not looked up among the departments; their number comes from the profile, for
  // the default hospital. This test has to come before the general path, which would search the
  // department list instead.
  if (type == DepartmentType::EXPANSION_FLOOR) return Profile().GetExtraFloorsAmount(Design().getDefaultHospitalId());
  return IsAny(type) ? CalculateTotalDepartments("") : Sum(OfKind(type), IsBuilt);
}

int DepartmentStatistics::GetDepartmentsLogicValue(const std::string& id) {
  const auto logic = Constants::ParseEnum<DepartmentLogicType>(id);
  return IsAny(logic) ? CalculateTotalDepartments("") : Sum(OfKind(logic), IsBuilt);
}

int DepartmentStatistics::GetDepartmentsBoughtValue(const std::string& id) {
  const auto type = Constants::ParseEnum<DepartmentType>(id);
  return IsAny(type) ? CalculateTotalDepartmentsBought("") : static_cast<int>(OfKind(type).size());
}

int DepartmentStatistics::GetDepartmentsFilledValue(const std::string& id) {
  const auto type = Constants::ParseEnum<DepartmentType>(id);
  return IsAny(type) ? CalculateTotalDepartmentsFilled("") : Sum(OfKind(type), IsStaffed);
}

int DepartmentStatistics::GetDepartmentsUpgraded(const std::string& id) {
  const auto type = Constants::ParseEnum<DepartmentType>(id);
  // Floors have no level to compare, so asking for one is logged as a configuration error and
  // answered with the same -1 that means "nothing found".
  if (type == DepartmentType::EXPANSION_FLOOR) {
    GameLog::LogError("Expansion Floor cannot be upgraded, faulty configuration");
    return -1;
  }
  // Stays at -1 when no department fits, which tells "none owned" apart from a real level. The
  // result is the highest single level, not a sum: levels 2, 5 and 3 give 5.
  int highest = -1;
  for (const auto& each : IsAny(type) ? Profile().DepartmentsOwned : OfKind(type)) {
    highest = std::max(highest, each->Level);
  }
  return highest;
}

int DepartmentStatistics::GetCyclesPerDepartment(const std::string& id, const std::string&) {
  const auto wanted = Constants::ParseEnum<DepartmentType>(id);
  int sum = 0;
  // Cycles are recorded per type and not per department, so no owned department is needed for them
  // to count. NONE and MAX are no wildcards here; they are compared like other types.
  for (const auto& [type, cycles] : Profile().CyclesStatistic) {
    if (type == wanted || DepartmentsHelper::IsLikeType(type, wanted)) sum = SaturatingAdd(sum, cycles);
  }
  return sum;
}

int DepartmentStatistics::GetCyclesPerDepartmentLogic(const std::string& id) {
  const auto logic = Constants::ParseEnum<DepartmentLogicType>(id);
  int sum = 0;
  // The recorded cycles know their type but not its logic, so the walk goes over the design rows
  // and picks up the cycles of each type whose row has the wanted logic.
  for (const auto& [type, row] : Design().RoomsTypeDataMap) {
    if (row->departmentlogictype == logic) sum = SaturatingAdd(sum, Profile().CyclesStatistic.Get(type));
  }
  return sum;
}

int DepartmentStatistics::GetStaffAssignedCounterInDepartment(const std::string& roomID) {
  // Adds up a counter stored on each department, which is separate from the staff now listed in
  // StaffData.
  return Sum(OfKind(Constants::ParseEnum<DepartmentType>(roomID)), &Department::StaffAssignedCounter);
}

int DepartmentStatistics::GetStaffAssignedCounterInDepartmentLogic(const std::string& roomID) {
  return Sum(OfKind(Constants::ParseEnum<DepartmentLogicType>(roomID)), &Department::StaffAssignedCounter);
}

// ---- Hospitals

int HospitalStatistics::CalculateTotalBeds(const std::string& hospitalId) {
  return Sum(Wards(hospitalId), [](const Department& ward) {
    // Two lookups lead to the beds: the type's row names an entry, and that entry lists beds by
    // level. Levels start at 1 and the list at 0, so a ward at level 3 reads item 2. Without an
    // entry the ward adds no beds.
    const auto levels = Design().CashLimiterDataMap.Get(Design().RoomsTypeDataMap.At(ward.Type)->logicentryid);
    return levels ? ItemOr(levels->bedsamount, ward.Level - 1) : 0;
  });
}

int HospitalStatistics::CalculateUsedBeds(const std::string& hospitalId) {
  return Sum(Wards(hospitalId), &Department::InternalNumber);
}

int HospitalStatistics::CalculateAverageEfficiency() {
  // The empty case must return early, or the division would be by zero. Whole-number division
  // drops the fraction: efficiencies 50 and 75 give 125 / 2 = 62.
  const Departments& all = Profile().DepartmentsOwned;
  return all.empty() ? 0 : Sum(all, &Department::Efficiency) / static_cast<int>(all.size());
}

int HospitalStatistics::CalculateTotalHospitals() { return static_cast<int>(Profile().HospitalsOwned.size()); }

int HospitalStatistics::CalculateRushConstructions(const std::string& hospitalId) {
  // ReadCounter gets both places that hold this count, the profile's own and the field in a
  // hospital's data. The two arguments must name the same counter, here and in the readers like
  // it.
  return ReadCounter(hospitalId, Profile().RushConstructions, &ProfileHospitalData::RushConstructions);
}

int HospitalStatistics::CalculateRushUpgrades(const std::string& hospitalId) {
  return ReadCounter(hospitalId, Profile().RushUpgrades, &ProfileHospitalData::RushUpgrades);
}

int HospitalStatistics::calculateTotalPatientsDischarged(const std::string& hospitalId) {
  return ReadCounter(hospitalId, Profile().PatientsDischarged, &ProfileHospitalData::PatientsDischarged);
}

int HospitalStatistics::calculateCashFromDepartments(const std::string& hospitalId) {
  return ReadCounter(hospitalId, Profile().CashFromDepartments, &ProfileHospitalData::CashFromDepartments);
}

// ---- Staff

int StaffStatistics::CalculateTotalStaff(const std::string& hospitalId) {
  return static_cast<int>(StaffHelper::GetOwnedStaff(hospitalId).size());
}

int StaffStatistics::CalculateRecruitPurchased(const std::string& hospitalId) {
  return ReadCounter(hospitalId, Profile().RecruitPurchased, &ProfileHospitalData::RecruitPurchased);
}

int StaffStatistics::CalculateStaffRegenerated(const std::string& hospitalId) {
  return ReadCounter(hospitalId, Profile().StaffRegenerated, &ProfileHospitalData::StaffRegenerated);
}

int StaffStatistics::CalculateStaffAtFullEnergy(const std::string& hospitalId) {
  return CountIf(StaffHelper::GetOwnedStaff(hospitalId), [](const auto& staff) { return staff->isAtFullEnergy(); });
}

int StaffStatistics::CalculateStaffWithLevel(const std::string& id, const std::string& lvl,
                                             bool ignoreStaffWithHigherBaseLevel) {
  // Text that is not a whole number is logged and counts nobody.
  const std::optional<int> level = ParseInt(lvl);
  if (!level) {
    GameLog::LogErrorFormat("The staff level '{0}' is not a whole number", lvl);
    return 0;
  }
  const auto countFor = [&](TrainingItemTypes stat) {
    return CountIf(Profile().StaffOwned, [&](const auto& staff) {
      // With the flag set, staff who started at or above the level are left out. For level 3, a
      // person with base 3 and current 4 counts only without the flag, while base 1 and current 3
      // counts either way. Without the flag the base is taken as 0, so a level of 0 or less
      // matches nobody.
      const int base = ignoreStaffWithHigherBaseLevel ? staff->getBaseLevelForTrainingStat(stat) : 0;
      return base < *level && staff->getCurrentLevelForTrainingStat(stat) >= *level;
    });
  };
  using enum TrainingItemTypes;
  const auto stat = Constants::ParseEnum<TrainingItemTypes>(id);
  // Max adds the three stats up, so one person who reached the level in each of them counts three
  // times.
  return stat == Max ? countFor(Skill) + countFor(Dedication) + countFor(Empathy) : countFor(stat);
}

int StaffStatistics::GetStaffInRoom(const std::string& staffID, const std::string& roomID) {
  const auto category = Constants::ParseEnum<StaffCategory>(staffID);
  // NONE is settled before IsOfCategory, so it also counts ids that have no staff row. The room id
  // may be a wildcard as well.
  return CountStaffIn(Constants::ParseEnum<DepartmentType>(roomID), [category](int staffId) {
    return category == StaffCategory::NONE || IsOfCategory(staffId, category);
  });
}

int StaffStatistics::GetStaffOwnedOfType(const std::string& id) {
  const auto category = Constants::ParseEnum<StaffCategory>(id);
  if (category == StaffCategory::NONE) return CalculateTotalStaff("");
  return CountIf(Profile().StaffOwned,
                 [category](const auto& staff) { return IsOfCategory(staff->StaffID, category); });
}

int StaffStatistics::GetStaffInBreakRoom(const std::string& id) {
  const auto category = Constants::ParseEnum<StaffCategory>(id);
  // NONE has no special meaning here, unlike in GetStaffInRoom: it counts just those whose row
  // carries that category. The room's twin is included through Matches.
  return CountStaffIn(DepartmentType::BREAK_ROOM, [category](int staffId) { return IsOfCategory(staffId, category); });
}

int StaffStatistics::GetStaffTransferValue(const std::string&) { return Profile().StaffTransferedAmount; }

}  // namespace game::Statistics
