/*
 * Presents a store reward on the mission-complete screen. Init turns the model into at most one
 * prize, from the direct reward if it has an id and otherwise from the bundle, and queues it in
 * _storeRewards. SetNextStoreReward then takes the prize at _rewardIdx and shows it as a prefab or
 * a picture, and the continue button moves on or closes the pop-up. Two further methods deal with
 * the hint and the scene for skins.
 */
#include "game/store/pop_ups/store_reward_pop_up_controller.h"

#include "engine/assets/localization.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/profile/local_profile_data.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/store_support.h"
#include "game/tutorial/steps/vod_odo_manager.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/mission_screens/rewards/mission_complete_screen_logic.h"

namespace game {

namespace {

constexpr const char* kTitleKey = "MissionList/Mission_Finished";
constexpr size_t kSkinsOfNewcomer = 2;

void DescribeUnlock(StoreRewardEntry& prize, const std::shared_ptr<StoreOffer>& offer) {
  // Set before the early return, so it holds even when the row or the offer is missing; the prize
  // then keeps just its amount, prefab and id.
  prize.keepLocalSize = true;
  const auto row = Design().RoomsTypeDataMap.Get(Constants::ParseEnum<DepartmentType>(prize.itemRewardId));
  if (!row || !offer) return;
  prize.showItemAmount = false;
  prize.itemName = offer->Entry()->Label;
  prize.imagePath = offer->IconName;
  prize.imageBundle = offer->IconBundle;
  prize.itemDesc = offer->SecondaryDescriptionKey;
  prize.itemDetailedDesc = offer->DescriptionKey;
  // The small icon comes from the department's logic type, not from the offer.
  DepartmentsHelper::GetDepartmentTypeLogicIcon(row->departmentlogictype, prize.iconImagePath, prize.iconImageBundle);
}

// Answers false if there is no such skin.
bool DescribeSkin(StoreRewardEntry& prize, MissionRewardType type) {
  // A tuple of references: assigning to it writes straight into the prize's fields. The tuples
  // below must therefore list their columns in this order, with the main picture third and fourth
  // and the icon last.
  auto shown = std::tie(prize.itemName, prize.itemDesc, prize.imagePath, prize.imageBundle, prize.iconImagePath,
                        prize.iconImageBundle);
  if (type == MissionRewardType::DepartmentSkin) {
    const auto skin = Design().SkinDepartmentDataMap.Get(prize.itemRewardId);
    if (!skin) return false;
    shown = std::tie(skin->namelocalizedkey, skin->descriptionlocalizedkey, skin->imageassetname,
                     skin->imageassetbundlename, skin->iconassetname, skin->iconassetbundlename);
  } else {
    const auto skin = Design().SkinDataDataMap.Get(prize.itemRewardId);
    if (!skin) return false;
    // For a hospital skin, the row's icon serves as the main picture and its material icon as the
    // small one.
    shown = std::tie(skin->namelocalizedkey, skin->descriptionlocalizedkey, skin->iconname, skin->iconbundle,
                     skin->materialiconpath, skin->materialiconbundle);
  }
  return true;
}

// Always returns a prize. An unsupported type or an unknown skin is logged, and the prize then has
// only its amount, prefab and id.
StoreRewardEntry DirectPrize(const StoreRewardPopUpModel& model) {
  const MissionRewardType type = model.directRewardType;
  StoreRewardEntry prize{.itemAmount = model.directRewardAmount,
                         .prefabToUse = MissionRewardConfig::GetPrefabForRewardType(type),
                         .itemRewardId = model.directRewardId};
  if (type == MissionRewardType::DepartmentUnlock) {
    DescribeUnlock(prize, model.storeOffer);
  } else if (type != MissionRewardType::DepartmentSkin && type != MissionRewardType::HospitalSkin) {
    GameLog::LogError("Reward for type '" + EnumName(type) + "' not implemented yet. Use itemData instead.");
  } else if (!DescribeSkin(prize, type)) {
    GameLog::LogError("Could not find Skin Data with id '" + prize.itemRewardId + "' for showing rewards.");
  }
  return prize;
}

// Only a research resource or a consumable is shown.
std::optional<StoreRewardEntry> BundlePrize(const StoreRewardPopUpModel& model) {
  const auto bundle = GameData::Bundles()->Item(model.zeltId);
  // Only the first entry of the bundle is considered, and it must be an item.
  if (!bundle || bundle->Items.empty() || bundle->Items.front().Type != GameBundleItemType::ITEM) return std::nullopt;
  const auto item = bundle->Items.front().Item();
  StoreRewardEntry prize{.itemName = model.titleTextKey,
                         .itemDesc = model.descriptionTextKey,
                         .itemAmount = bundle->Items.front().Amount,
                         .imagePath = model.iconName};
  // Max stands for a missing item, so it matches neither kind below and the function ends with
  // nullopt before item is dereferenced.
  const ItemTypeEnum kind = item ? GameItemExtensions::ToItemTypeEnum(*item) : ItemTypeEnum::Max;
  // Returns without an image bundle, for which SetNextStoreReward substitutes NULL_AB_NAME.
  if (kind == ItemTypeEnum::ResearchResourceType) return prize;
  if (kind != ItemTypeEnum::ConsumableItem || !GameItemExtensions::ConsumableInfo(*item)) return std::nullopt;
  // The perk amount replaces the bundle's own instead of adding to it: with 3 in the bundle and a
  // perk amount of 4, the prize shows 4.
  if (model.hasPerkBonus) prize.itemAmount = model.perkBonusItemAmount;
  prize.imageBundle = model.iconBundle;
  prize.itemDescParams = model.descParam;
  return prize;
}

}  // namespace

void StoreRewardPopUpController::Describe(Fields& fields) {
  PopUpController::Describe(fields);
  FIELDS(fields, _missionCompleteScreenLogic);
}

void StoreRewardPopUpController::Init(std::shared_ptr<PopUpModel> model) {
  const auto& reward = dynamic_cast<StoreRewardPopUpModel&>(*model);
  // The prize screen gets its own button action in SetNextStoreReward, which steps through the
  // queue.
  model->onAcceptAction = {};
  store::WriteTerm(_titleText, kTitleKey);
  SetButtonLabel(PopUpButtonIndexes::ACCEPT, Translate(Localization::Constants().ClaimKey));
  _hasPerkBonus = reward.hasPerkBonus;
  // Only the bundle path can come back empty; a direct reward always adds a prize.
  if (const auto prize = reward.directRewardId.empty() ? BundlePrize(reward) : DirectPrize(reward))
    _storeRewards.push_back(*prize);
  // Mission checks stay off while the reward is up; the force-close action below resumes them once
  // no prize is left.
  if (const auto hospital = ActiveHospital()) hospital->checkMissionsFlag = false;
  // A forced close does not skip prizes: while one is waiting, it is shown instead.
  _onForceCloseAction = {this, [this] {
                           if (HasNextReward()) return SetNextStoreReward();
                           store::ResumeMissionChecks();
                         }};
  SetNextStoreReward();
  // There would be no button to leave by.
  if (_storeRewards.empty()) CloseSelf();
}

void StoreRewardPopUpController::SetNextStoreReward() {
  if (!HasNextReward()) return GameLog::LogError("No more prizes for store reward screen!");
  // The index moves on as the prize is read, so the next call takes the following one. The
  // reference points into _storeRewards, which must not grow while it is in use.
  const StoreRewardEntry& reward = _storeRewards[_rewardIdx++];
  MissionCompleteScreenLogic::Prize prize{.title = reward.itemName,
                                          .description = reward.itemDesc,
                                          .amount = reward.itemAmount,
                                          .showAmount = reward.showItemAmount,
                                          .hasPerkBonus = _hasPerkBonus,
                                          .buttonAction = {this, &StoreRewardPopUpController::onContinueAction}};
  for (const FormatArg& value : reward.itemDescParams) prize.descParams.push_back(value.ToString());
  // Bundle prizes never have a prefab and take this path. Their picture is loaded separately, so
  // ShowPrize is given an empty one.
  if (!reward.prefabToUse) {
    _missionCompleteScreenLogic->LoadImage(
        reward.imagePath, reward.imageBundle.empty() ? AssetLoaderAsyncOperation::NULL_AB_NAME : reward.imageBundle);
    return _missionCompleteScreenLogic->ShowPrize(prize, PicturePtr());
  }
  const auto shown =
      _missionCompleteScreenLogic->ShowPrize(prize, reward.prefabToUse, reward.useInstance, reward.keepLocalSize);
  // Detailed text and icon reach the screen only through a prefab that carries a
  // RewardDisplayController; other prefabs are shown with just the data in prize.
  if (const auto display = shown->GetComponent<RewardDisplayController>()) display->Init(reward);
}

void StoreRewardPopUpController::onContinueAction() {
  if (HasNextReward()) return SetNextStoreReward();
  CloseSelf();
}

void StoreRewardPopUpController::SkinsHamburgerVododo() {
  // The hint is requested with up to 2 owned skins; from the third on it is not.
  if (Profile().OwnedSkins.size() <= kSkinsOfNewcomer)
    VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::HospitalSkinsHamburgerButton);
}

void StoreRewardPopUpController::SkinsOnCloseLastVododo() {
  Scenes().AddSceneAsync(std::make_shared<SkinSceneModel>());
  const auto topBar = HospitalTopBarLogic::Instance();
  // The top bar or its button may be absent, and then only the skin scene is opened.
  if (topBar && topBar->HamburguerButton) topBar->HamburguerButton->avoidToCancelOnFocus = false;
}

}  // namespace game
