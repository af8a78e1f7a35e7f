#pragma once

#include "game/app_core/popups/pop_up_model.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/maker_sdk/data/packages.h"

namespace game {

class HospitalMainViewController;
class StoreOffer;
struct ExtendedEntry;

// A few store offers, shown outside the store.
struct StoreOfferPopUpModel : PopUpModel {
  StoreOfferPopUpModel() : PopUpModel(PopUpSceneIndex::StoreOfferPopUp) {}

  std::vector<std::shared_ptr<ExtendedEntry>> storeEntries;
  Ref<HospitalMainViewController> HospitalController;
};

// The offers of research items.
struct ResourcesOfferPopUpModel : PopUpModel {
  ResourcesOfferPopUpModel() : PopUpModel(PopUpSceneIndex::ResourcesOfferPopUp) {}

  std::vector<std::shared_ptr<ExtendedEntry>> storeEntries;
};

// The prizes of a bundle, or one prize given directly.
struct StoreRewardPopUpModel : PopUpModel {
  StoreRewardPopUpModel() : PopUpModel(PopUpSceneIndex::StoreRewardPopUpScene) {}

  int zeltId = 0;
  std::string iconName;
  std::string iconBundle;
  std::shared_ptr<StoreOffer> storeOffer;
  std::string directRewardId;
  MissionRewardType directRewardType{};
  int directRewardAmount = 0;
  bool hasPerkBonus = false;
  int perkBonusItemAmount = 0;
};

// What a real-money package held.
struct PurchaseRewardPopUpModel : PopUpModel {
  // Made before the package is paid out, since it notes whether a recruit works here already.
  PurchaseRewardPopUpModel(std::string productId, std::vector<PackageEntity> items);

  std::string titleLocKey;
  std::string skuId;
  std::vector<PackageEntity> packageItems;
  bool IsDublicateStaff = false;
};

}  // namespace game
