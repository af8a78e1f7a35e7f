#pragma once

#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class HospitalMainViewController;
struct PlayerDataUpdatedData;

// One line of a prize list.
struct GachaPrize {
  static constexpr size_t kLimit = 3;

  // The prizes up to the limit, without those of an unknown kind. The entry's arrays must be equally long.
  static std::vector<GachaPrize> ListOf(const RewardInstancesEntry& entry);

  std::string id;
  ItemTypeEnum kind = ItemTypeEnum::Max;
  int amount = 0;
};

// Grants a list of prizes to the profile and the backend.
class RecruitmentRewardFlowHandler {
 public:
  using OnResolve = Event<const PlayerDataUpdatedData&>;

  static bool CheckDataCoherency(const std::vector<std::string>& Itemidarray,
                                 const std::vector<std::string>& Itemtypeenumarray,
                                 const std::vector<int>& Amountarray);
  // The first staff prize whom the player already has.
  static RowPtr<StaffDataEntry> DuplicatedStaffInRewards(const RewardInstancesEntry& entry);
  static void UpdateProfileWithRewards(const RewardInstancesEntry& entry, int& itemGivenIdx);
  static void UpdateProfileWithStaffReward(const std::string& itemId,
                                           Ref<HospitalMainViewController> hospitalController, int& itemGivenIdx);
  static void HandleBalanceForRewards(const RewardInstancesEntry& rewardEntry, const std::string& reason,
                                      const std::string& location, const std::string& reasonDetails,
                                      Action onItemResolve, Action onCurrencyResolve);
  // Buys and opens the compensation for a staff member already hired.
  static void RewardStaffDuplication(const StaffDataEntry& staffData, const std::string& reason,
                                     const std::string& location, const std::string& reasonDetails,
                                     OnResolve onDuplicationBundleResolved);
};

}  // namespace game
