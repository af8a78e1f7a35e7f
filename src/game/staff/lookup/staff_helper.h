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
  static bool IsStaffOwned(const std::string& staffConfigurationId);
  // All owned staff for an empty id.
  static std::vector<std::shared_ptr<ProfileStaffData>> GetOwnedStaff(const std::string& hospitalId);
  static GachaRank StaffRankToGachaRank(StaffRank rank);
  // The bundle given in place of a staff member whom the player already has.
  static std::shared_ptr<GameBundle> BundleForDuplicatedStaff(const StaffDataEntry& staffData);
};

}  // namespace game
