#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"

namespace game {

class GameBundle;
enum class GachaRank;
struct ProfileStaffData;

// Lookups of staff rows and owned staff.
class StaffHelper {
 public:
  static RowPtr<StaffDataEntry> GetStaffData(const std::string& staffConfigurationId);
  static std::shared_ptr<ProfileStaffData> GetProfileStaffData(const std::string& staffConfigurationId);
  static std::shared_ptr<ProfileStaffData> GetProfileStaffData(int staffId);
  static bool IsStaffOwned(const std::string& staffConfigurationId);
  // Every staff type but those owned in another hospital.
  static std::vector<RowPtr<StaffDataEntry>> GetAllStaffFromHospital(const std::string& hospitalId);
  // All owned staff for an empty id.
  static std::vector<std::shared_ptr<ProfileStaffData>> GetOwnedStaff(const std::string& hospitalId);
  // Leaves out the seasonal staff.
  static std::vector<RowPtr<StaffDataEntry>> GetNotOwnedStaff();
  static GachaRank StaffRankToGachaRank(StaffRank rank);
  // The bundle given in place of a staff member whom the player already has.
  static std::shared_ptr<GameBundle> BundleForDuplicatedStaff(const StaffDataEntry& staffData);

  // What a new member of this type starts with.
  static float BasePoints(const StaffDataEntry& staffData, TrainingItemTypes stat);
  static int BaseLevel(const StaffDataEntry& staffData, TrainingItemTypes stat);
  static float BaseBoost(const StaffDataEntry& staffData, TrainingItemTypes stat);
  static float BaseEnergy(const StaffDataEntry& staffData);

  // Held by a task outside the departments, or in transit.
  static bool IsBusy(const ProfileStaffData& staff);
  // In a department other than a break room.
  static bool IsWorking(const ProfileStaffData& staff);
  // Takes the member out of its room, if it has one, through the view of that room's hospital.
  static void RemoveFromDepartment(int staffId);
};

}  // namespace game
