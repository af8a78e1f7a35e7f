#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/hospital_records.h"

namespace game {

class GameBundle;
class StoreOffer;
struct ResearchNodeStatus;

// Where the research room stands; saved as its record's SpecialState.
NAMED_ENUM(ResearchDepartmentState, StartCycle, Cycling, EndCycle, Idle);

// Rules, prices and backend names of the departments.
class DepartmentsHelper {
 public:
  static constexpr const char* MainHospitalPrefix = "MAIN_";
  static constexpr const char* SecondHospitalPrefix = "BEACH_";

  // Counts a department and its beach twin as one.
  static bool IsLikeType(DepartmentType a, DepartmentType b);
  static bool IsDepartmentAvailableInHospital(DepartmentType departmentType, const std::string& hospitalId);
  static RowPtr<DepartmentDataEntry> GetDepartmentData(DepartmentType departmentType);
  static void GetDepartmentTypeLogicIcon(DepartmentLogicType logicType, std::string& iconPath, std::string& iconBundle);

  // Instance numbers count from 0: the first ward is MAIN_WARD_1.
  // The one at which the works under way were paid for: a room moves up when an earlier one is cancelled.
  static int GetInstanceUnderWorks(const std::shared_ptr<ProfileDepartmentData>& room);
  static std::string GetDepartmentItemName(DepartmentType deptType, int instanceNumber);
  static std::shared_ptr<GameBundle> GetDepartmentBundle(DepartmentType deptType, int instanceNumber);
  // The price is -1 when the catalogue lacks the bundle.
  static void GetDepartmentCost(DepartmentType depType, int instanceNumber, const std::string& hospitalId, int& price,
                                CurrencyTypes& currencyType);
  static void GetUpgradePrice(DepartmentType deptType, int instanceNumber, const std::string& hospitalId,
                              int levelIndex, bool isPerkUpgrade, int& upgradePrice,
                              CurrencyTypes& upgradeCurrencyType);
  static float GetCurrentLowerCostPerkValue(CurrencyTypes upgradeCurrencyType, const std::string& hospitalId);
  // Here `instance` counts from 1, as in the item's name.
  static bool HasStoreOffer(DepartmentType departmentType, const std::string& hospitalId, int instance,
                            std::vector<std::shared_ptr<StoreOffer>>& offers, std::string_view filterByParentTab);

  static int GetStaffSlotsAmount(DepartmentType departmentType, int level);
  static float GetEnergyConsumption(int departmentLevel, DepartmentType departmentType);
  static bool HasEnoughStaffEnergyForWorkingState(const ProfileDepartmentData& departmentData);
  static float GetDepartmentTotalEfficiency(const ProfileDepartmentData& departmentData);
  static float GetDepartmentCalculatedEfficiency(const ProfileDepartmentData& departmentData);

  // The built departments of a hospital, or of all hospitals for an empty id.
  static std::vector<std::shared_ptr<ProfileDepartmentData>> GetAllProfileDepartmentsData(
      const std::string& hospitalId);
  static std::shared_ptr<ProfileDepartmentData> GetProfileDepartmentData(const std::string& hospitalId, int roomNumber);
  static std::vector<std::shared_ptr<ProfileDepartmentData>> GetOwnedDepartmentsOfType(const std::string& hospitalId,
                                                                                       DepartmentType departmentType);
  static std::optional<GrindRoomState> GetGrindRoomState(const ProfileDepartmentData& departmentData);

  static std::optional<ResearchDepartmentState> GetResearchDepartmentState(const ProfileDepartmentData& departmentData);
  static bool IsResearchDepartmentBlocked(const ProfileDepartmentData& roomProfileData);
  static std::shared_ptr<ResearchNodeStatus> GetResearchNodeStatus(const std::string& nodeDataId);
  static bool IsAnyResearchBoostActive();
  // The staff that the running, or unclaimed, research needs.
  static int GetResearchStaffSlots();
};

}  // namespace game
