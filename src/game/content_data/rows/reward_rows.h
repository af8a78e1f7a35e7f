#pragma once

#include "game/prelude.h"

namespace game {

// Items that are paid together, as three parallel arrays.
struct RewardInstancesEntry {
  std::string rewardid;
  std::vector<std::string> itemidarray;
  std::vector<std::string> itemtypeenumarray;  // ItemTypeEnum names.
  std::vector<int> amountarray;

  void Describe(Fields& fields);
};

// What the store shows that a recruitment box may hold.
struct GachaItemCollectionEntry {
  std::string gachaitemcollectionid;
  std::vector<std::string> itemimagepaths;
  std::vector<int> itemamount;
  std::vector<std::string> stafftoshow;
  bool isstaff = false;
  std::string customstaffrank;  // The badge, such as GOLD_SMALL.

  void Describe(Fields& fields);
};

// The reward for having invited a number of friends.
struct FriendInviteRewardsEntry {
  std::string friendinviterewardsid;
  int friendsinvitedamount = 0;
  std::vector<std::string> rewardtypes;
  std::vector<std::string> rewardamounts;

  void Describe(Fields& fields);
};

// The advert bonus that one hospital offers on the cash collected at login.
struct PositiveLoginAdsData {
  std::string hospitalId;
  int bonusCashByPercents = 0;
  int maxAdsPerDay = 0;

  void Describe(Fields& fields);
};

// The hard-currency packages that the login pop-up offers.
struct PositiveLoginShopData {
  float refillDiscount = 0;
  std::vector<std::string> hcPackagesIds;

  void Describe(Fields& fields);
};

}  // namespace game
