#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class HospitalMainViewController;
class StoreController;
class StoreOffer;
struct StoreSceneModel;

// Opens the reveal of a recruitment's prizes.
struct StoreRecruitmentSceneModel : SceneModel {
  StoreRecruitmentSceneModel() : SceneModel(SceneIndexEnum::GachaScene) {}

  Ref<StoreController> storeController;
  std::shared_ptr<StoreSceneModel> storeSceneModel;
  Ref<HospitalMainViewController> hospitalController;
  RowPtr<RewardInstancesEntry> RewardInstanceEntry;
  GachaRank gachaBoxRank = GachaRank::NORMAL;
  // The prizes make up for a staff member whom the player already had.
  bool isDuplicatedReward = false;
  // The id of the staff member just added, or -1.
  int itemGivenIdx = -1;
  RowPtr<StaffDataEntry> duplicatedStaff;
  Action onCloseAction;
  bool FromScoreScreen = false;
  bool FromHRScreen = false;
  bool OpenFolderAutomatically = false;
  bool FlipCardAutomatically = true;
  bool wasIAPPurchase = true;
  // The offer that was bought, for the button that buys it again.
  std::shared_ptr<StoreOffer> storeOfferLogic;
};

// One reveal for two, without prizes: the left one's references come first, and the greater box rank wins.
StoreRecruitmentSceneModel operator+(const StoreRecruitmentSceneModel& left, const StoreRecruitmentSceneModel& right);

}  // namespace game
