#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace game {

class HospitalMainViewController;
struct PlayerDataUpdatedData;

// Grants a list of prizes to the profile and the backend.
class RecruitmentRewardFlowHandler {
 public:
  using OnResolve = Event<const PlayerDataUpdatedData&>;

  static RowPtr<StaffDataEntry> DuplicatedStaffInRewards(const RewardInstancesEntry& entry);
  static void UpdateProfileWithRewards(const RewardInstancesEntry& entry, int& itemGivenIdx);
  static void UpdateProfileWithStaffReward(const std::string& itemId,
                                           Ref<HospitalMainViewController> hospitalController, int& itemGivenIdx);
  static void HandleBalanceForRewards(const RewardInstancesEntry& rewardEntry, const std::string& reason,
                                      const std::string& location, const std::string& reasonDetails,
                                      Action onItemResolve, Action onCurrencyResolve);
  static void RewardStaffDuplication(const StaffDataEntry& staffData, const std::string& reason,
                                     const std::string& location, const std::string& reasonDetails,
                                     OnResolve onDuplicationBundleResolved);
};

}  // namespace game
