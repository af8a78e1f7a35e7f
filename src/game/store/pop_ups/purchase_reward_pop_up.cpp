/*
 * Shows the contents of a purchased package. The model records at construction whether a recruit
 * in it is already owned, and the controller's Init later turns each item into a staff card or a
 * line with icon and amount. The order around the payout matters: the model has to be built before
 * it, while Init needs it done, since a new recruit's card is made from the player's profile.
 */
#include "game/store/pop_ups/purchase_reward_pop_up.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/dictionaries.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/pop_ups/store_pop_up_models.h"

namespace game {

namespace {

// Number passed to the duplicate card for display; showing it does not grant anything here.
constexpr int kDuplicateCVs = 100;

// An unknown id gives an empty name instead of failing, so callers can use the result without a
// null check.
std::string ItemNameOf(const PackageEntity& entity) {
  const auto item = GameData::Items()->Find(entity.id);
  return item ? item->Name() : "";
}

bool IsOwnedStaff(const PackageEntity& entity) {
  // The type is tested first, so other rewards never reach the staff lookup.
  return PackageItemExtensions::ToMissionRewardType(entity) == MissionRewardType::Staff &&
         StaffHelper::IsStaffOwned(ItemNameOf(entity));
}

}  // namespace

// Members are initialized in the order of their declaration, so packageItems must stay declared
// before IsDublicateStaff, which scans it. One owned recruit is enough to set the flag.
PurchaseRewardPopUpModel::PurchaseRewardPopUpModel(std::string productId, std::vector<PackageEntity> items)
    : PopUpModel(PopUpSceneIndex::PurchaseRewardPopUp),
      skuId(std::move(productId)),
      packageItems(std::move(items)),
      IsDublicateStaff(std::ranges::any_of(packageItems, IsOwnedStaff)) {}

void PurchaseRewardPopUpItem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, rewardIcon, rewardText);
}

void PurchaseRewardPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _staffRewardAnchor, _rewardItemAnchor, _rewardItemObject, _duplicatedCVCardPrefab, _staffCardsPrefab,
         _purchaseRewardTrainingImageGroup);
}

void PurchaseRewardPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  // The typed pointer is kept because AddLine needs the skuId and AddStaffCard the duplicate flag.
  _purchaseRewardModel = std::dynamic_pointer_cast<PurchaseRewardPopUpModel>(model);
  if (!_purchaseRewardModel) return Log("The model is not a PurchaseRewardPopUpModel");
  // Title, button text and actions are put into the model before PopUpController::Init receives
  // it.
  if (!_purchaseRewardModel->titleLocKey.empty()) model->titleTextKey = _purchaseRewardModel->titleLocKey;
  model->buttonAcceptTextKey = Localization::Constants().ClaimKey;
  model->onAcceptAction = model->onDeclineAction = {this, &PopUpController::CloseSelf};
  PopUpController::Init(model);
  for (const PackageEntity& item : _purchaseRewardModel->packageItems) {
    // Staff gets a card, Max is passed over, and other kinds get a line.
    const MissionRewardType kind = PackageItemExtensions::ToMissionRewardType(item);
    if (kind == MissionRewardType::Staff) {
      AddStaffCard(item);
    } else if (kind != MissionRewardType::Max) {
      AddLine(item, kind);
    }
  }
}

void PurchaseRewardPopUpController::AddLine(const PackageEntity& item, MissionRewardType kind) {
  const auto line = Instantiate<PurchaseRewardPopUpItem>(_rewardItemObject, _rewardItemAnchor);
  // Training cards have a picture for each stat, found through the item's name. Other kinds, and
  // names that match no stat, use the general icon of the reward kind.
  const auto stat =
      kind == MissionRewardType::TrainingCardEntry ? EnumFromName<TrainingItemTypes>(ItemNameOf(item)) : std::nullopt;
  line->rewardIcon->SetPicture(stat ? _purchaseRewardTrainingImageGroup.Get(*stat)
                                    : SpritesByMissionRewardType().Get(kind));
  // The amount is asked for by product and item, so a promotion on this package is reflected in
  // the number shown.
  const int amount = GamePromotions::GetPackageItemPromotionAmount(_purchaseRewardModel->skuId, item);
  line->rewardText->SetText(Constants::GetCultureLocalizedAmount(amount));
}

void PurchaseRewardPopUpController::AddStaffCard(const PackageEntity& item) {
  const auto row = Design().StaffConfigurationDataMap.Get(ItemNameOf(item));
  _staffRewardAnchor->SetActive(true);
  // The duplicate card also serves for a name without a configuration row, so row can be
  // dereferenced below.
  if (!row || _purchaseRewardModel->IsDublicateStaff) {
    return Instantiate<GachaCVCardLogic>(_duplicatedCVCardPrefab, _staffRewardAnchor)
        ->ConfigureCard(kDuplicateCVs, StaffRank::GOLD);
  }
  const auto staff = Profile().GetStaffProfileDataByType(row->stafftypeid);
  // A recruit not yet in the profile has no StaffID to show, so the error is logged and no card is
  // made.
  if (!staff) {
    return GameLog::LogError(
        "[PurchaseRewardPopUpCotroller] Trying to show as reward a staff that hasn't been given yet to the player.");
  }
  const auto card =
      Instantiate<StaffInfoCard>(CardByRarityConfig::For(row->staffrank, _staffCardsPrefab), _staffRewardAnchor);
  card->SetStaffInfo(staff->StaffID, row, true);
  card->forceShowCardFront();
}

}  // namespace game
