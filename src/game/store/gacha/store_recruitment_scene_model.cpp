/*
 * Joins the requests for two reveals into one, so that a single scene can stand for both.
 */
#include "game/store/gacha/store_recruitment_scene_model.h"

namespace game {

// RewardInstanceEntry, FlipCardAutomatically, wasIAPPurchase and storeOfferLogic are not carried
// over: the sum holds their defaults, whatever the two sides had.
StoreRecruitmentSceneModel operator+(const StoreRecruitmentSceneModel& left, const StoreRecruitmentSceneModel& right) {
  const auto either = [](const auto& first, const auto& second) { return first ? first : second; };
  StoreRecruitmentSceneModel sum;
  sum.storeController = either(left.storeController, right.storeController);
  sum.storeSceneModel = either(left.storeSceneModel, right.storeSceneModel);
  sum.hospitalController = either(left.hospitalController, right.hospitalController);
  sum.duplicatedStaff = either(left.duplicatedStaff, right.duplicatedStaff);
  sum.onCloseAction = either(left.onCloseAction, right.onCloseAction);
  // Compared with -1 because 0 would count as an id: -1 and 7 give 7, 0 and 7 give 0.
  sum.itemGivenIdx = left.itemGivenIdx != -1 ? left.itemGivenIdx : right.itemGivenIdx;
  sum.gachaBoxRank = std::max(left.gachaBoxRank, right.gachaBoxRank);
  sum.isDuplicatedReward = left.isDuplicatedReward || right.isDuplicatedReward;
  sum.FromScoreScreen = left.FromScoreScreen || right.FromScoreScreen;
  sum.FromHRScreen = left.FromHRScreen || right.FromHRScreen;
  sum.OpenFolderAutomatically = left.OpenFolderAutomatically || right.OpenFolderAutomatically;
  return sum;
}

}  // namespace game
