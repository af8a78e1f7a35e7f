#include "game/content_data/rows/reward_rows.h"

namespace game {

void RewardInstancesEntry::Describe(Fields& fields) {
  FIELDS(fields, rewardid, itemidarray, itemtypeenumarray, amountarray);
}

void GachaItemCollectionEntry::Describe(Fields& fields) {
  FIELDS(fields, gachaitemcollectionid, itemimagepaths, itemamount, stafftoshow, isstaff, customstaffrank);
}

// The profile stores these rows under the names below. Tables spell them in lower case, which reads the same.
void FriendInviteRewardsEntry::Describe(Fields& fields) {
  fields.Add("Friendinviterewardsid", friendinviterewardsid);
  fields.Add("Friendsinvitedamount", friendsinvitedamount);
  fields.Add("Rewardtypes", rewardtypes);
  fields.Add("Rewardamounts", rewardamounts);
}

void PositiveLoginAdsData::Describe(Fields& fields) { FIELDS(fields, hospitalId, bonusCashByPercents, maxAdsPerDay); }

void PositiveLoginShopData::Describe(Fields& fields) { FIELDS(fields, refillDiscount, hcPackagesIds); }

}  // namespace game
