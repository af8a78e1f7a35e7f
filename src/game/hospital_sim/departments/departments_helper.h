#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/hospital_records.h"

namespace game {

struct ProfileDepartmentData;

// Rules, prices and backend names of the departments.
class DepartmentsHelper {
 public:
  // Counts a department and its beach twin as one.
  static bool IsLikeType(DepartmentType a, DepartmentType b);
  static bool IsDepartmentAvailableInHospital(DepartmentType departmentType, const std::string& hospitalId);
  static RowPtr<DepartmentDataEntry> GetDepartmentData(DepartmentType departmentType);
  static void GetDepartmentTypeLogicIcon(DepartmentLogicType logicType, std::string& iconPath, std::string& iconBundle);

  static std::string GetDepartmentItemName(DepartmentType deptType, int instanceNumber);
  static void GetDepartmentCost(DepartmentType depType, int instanceNumber, const std::string& hospitalId, int& price,
                                CurrencyTypes& currencyType);
  static void GetUpgradePrice(DepartmentType deptType, int instanceNumber, const std::string& hospitalId,
                              int levelIndex, bool isPerkUpgrade, int& upgradePrice,
                              CurrencyTypes& upgradeCurrencyType);
  static float GetCurrentLowerCostPerkValue(CurrencyTypes upgradeCurrencyType, const std::string& hospitalId);

  // The built departments of a hospital, or of all hospitals for an empty id.
  static std::vector<std::shared_ptr<ProfileDepartmentData>> GetAllProfileDepartmentsData(
      const std::string& hospitalId);
  static std::shared_ptr<ProfileDepartmentData> GetProfileDepartmentData(const std::string& hospitalId, int roomNumber);
  static std::vector<std::shared_ptr<ProfileDepartmentData>> GetOwnedDepartmentsOfType(const std::string& hospitalId,
                                                                                       DepartmentType departmentType);
  static std::optional<GrindRoomState> GetGrindRoomState(const ProfileDepartmentData& departmentData);
};

}  // namespace game
