#include "game/hospital_view/prerequisites/department_prerequisite_validation_logic.h"

#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

using Validator = DepartmentPrerequisiteValidationLogic;

constexpr const char* kPrerequisiteIdPrefix = "_INSTANCE_";
constexpr const char* kPrerequisiteEmptyValue = "NONE";

size_t CountBeforeNone(const std::vector<std::string>& names) {
  return std::ranges::find(names, kPrerequisiteEmptyValue) - names.begin();
}

}  // namespace

void Validator::InitPrerequisitesData(RowPtr<DepartmentDataEntry> deptData, int instanceToCheck,
                                      const std::string& hospitalId) {
  *this = {};
  PrerequisiteID = fmt::format("{}{}{:02}", EnumName(deptData->departmenttype), kPrerequisiteIdPrefix, instanceToCheck);
  const auto row = Design().DepartmentPrerequisitesDataMap.Get(PrerequisiteID);
  if (!row) return;
  const auto level = RequiredPlayerLevel(*deptData, instanceToCheck);
  IsReputationPrerequisiteDone = level && IsPrerequisiteDone(PlayerLevel(), *level);
  FetchStaffRequirements(*row);
  FetchDepartmentsRequirements(*row, hospitalId);
}

bool Validator::AreAllPrerequisitesDone() const {
  return IsReputationPrerequisiteDone && (!IsStaffRequired || IsStaffPrerequisiteDone) &&
         (!IsDeptLevelRequired || IsDeptLevelPrerequisiteDone) &&
         (!IsDeptAmountRequired || IsDeptAmountPrerequisiteDone);
}

std::optional<int> Validator::RequiredPlayerLevel(const DepartmentDataEntry& deptData, int instance) {
  if (instance >= 1 && instance <= std::ssize(deptData.reputationlimits))
    return deptData.reputationlimits[instance - 1];
  GameLog::LogErrorFormat("Department {0} has no instance {1}", deptData.departmenttype, instance);
  return std::nullopt;
}

std::vector<Validator::StaffNeed> Validator::StaffNeeds(const DepartmentPrerequisitesEntry& row) {
  std::vector<StaffNeed> needs;
  for (size_t i = 0; i < CountBeforeNone(row.staffrequired); ++i) {
    const auto category = Constants::ParseEnum<StaffCategory>(row.staffrequired[i]);
    needs.push_back(
        {category, ProfileManager::Instance()->GetTotalStaffOfCategory(category), ItemOr(row.staffamountrequired, i)});
  }
  return needs;
}

std::vector<Validator::DepartmentNeed> Validator::DepartmentNeeds(const DepartmentPrerequisitesEntry& row,
                                                                  const std::string& hospitalId) {
  const auto profile = ProfileManager::Instance();
  std::vector<DepartmentNeed> needs;
  for (size_t i = 0; i < CountBeforeNone(row.departmentsrequired); ++i) {
    const auto type = Constants::ParseEnum<DepartmentType>(row.departmentsrequired[i]);
    if (const int level = ItemOr(row.departmentslevelrequired, i); level > 0) {
      needs.push_back({type, true, profile->GetHighestLevelForDepartmentsOfType(hospitalId, type), level});
    } else {
      needs.push_back({type, false, profile->GetTotalDepartmentsOfType(hospitalId, type),
                       ItemOr(row.departmentsamountrequired, i)});
    }
  }
  return needs;
}

void Validator::FetchStaffRequirements(const DepartmentPrerequisitesEntry& row) {
  for (const StaffNeed& need : StaffNeeds(row)) {
    IsStaffRequired = true;
    IsStaffPrerequisiteDone = IsPrerequisiteDone(need.current, need.total);
    if (!IsStaffPrerequisiteDone) return;
  }
}

void Validator::FetchDepartmentsRequirements(const DepartmentPrerequisitesEntry& row, const std::string& hospitalId) {
  for (const DepartmentNeed& need : DepartmentNeeds(row, hospitalId)) {
    const bool done = IsPrerequisiteDone(need.current, need.total);
    (need.isLevel ? IsDeptLevelRequired : IsDeptAmountRequired) = true;
    (need.isLevel ? IsDeptLevelPrerequisiteDone : IsDeptAmountPrerequisiteDone) = done;
    if (!done) return;
  }
}

}  // namespace game
