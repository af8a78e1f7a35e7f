/*
 * Turns a reward entry into changes of the local profile and into balance calls, as two separate
 * passes over the same prize list. Both passes first check that the entry's arrays match, because
 * GachaPrize::ListOf indexes them together. The profile pass handles staff, consumables,
 * reputation and department skins, while the balance pass credits items and currencies and reports
 * through callbacks. Staff the player already has can be found with DuplicatedStaffInRewards and
 * compensated with RewardStaffDuplication. The functions keep no state between calls.
 */
#include "game/store/gacha/recruitment_reward_flow_handler.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/naming.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/local_profile_data.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/reputation_handler.h"

namespace game {

namespace {

// An id without a design row is logged and not given, so the profile holds no skin from here that
// the design data lacks.
void GiveDepartmentSkin(const std::string& id) {
  if (Design().SkinDepartmentDataMap.Contains(id)) return Profile().AddDepartmentSkinToThePlayer(id);
  GameLog::LogError("Department Skin with id '" + id + "' not found in game data while trying to give it as a reward.");
}

bool IsCoherent(const RewardInstancesEntry& entry) {
  return RecruitmentRewardFlowHandler::CheckDataCoherency(entry.itemidarray, entry.itemtypeenumarray,
                                                          entry.amountarray);
}

}  // namespace

// The limit counts positions in the entry, not prizes kept. With four lines whose first has an
// unknown kind, lines two and three are returned and the fourth is cut off with an error.
std::vector<GachaPrize> GachaPrize::ListOf(const RewardInstancesEntry& entry) {
  std::vector<GachaPrize> prizes;
  for (size_t i = 0; i < entry.itemidarray.size(); ++i) {
    if (i == kLimit) {
      GameLog::LogError("Gacha rewards with more than 3 prizes are not supported!");
      break;
    }
    ItemTypeEnum kind{};
    if (Constants::ParseEnum(entry.itemtypeenumarray[i], kind))
      prizes.push_back({entry.itemidarray[i], kind, entry.amountarray[i]});
  }
  return prizes;
}

// Three empty arrays pass as coherent and simply yield no prizes.
bool RecruitmentRewardFlowHandler::CheckDataCoherency(const std::vector<std::string>& Itemidarray,
                                                      const std::vector<std::string>& Itemtypeenumarray,
                                                      const std::vector<int>& Amountarray) {
  if (Itemidarray.size() == Itemtypeenumarray.size() && Itemidarray.size() == Amountarray.size()) return true;
  GameLog::LogError("Invalid daya array lenght!!! Aborting gacha");
  return false;
}

// Sets itemGivenIdx to the profile index of the staff member added, or to -1 if the list holds no
// staff or is incoherent. With several staff prizes, the last one decides the value. Training
// items and research resources change nothing here, as they are handled by
// HandleBalanceForRewards.
void RecruitmentRewardFlowHandler::UpdateProfileWithRewards(const RewardInstancesEntry& entry, int& itemGivenIdx) {
  itemGivenIdx = -1;
  if (!IsCoherent(entry)) return;
  // The cast gives nothing when another kind of screen is on top. UpdateProfileWithStaffReward
  // then falls back to the active hospital.
  const auto hospital = Scenes().GetLastSceneControllerOnScreen().As<HospitalMainViewController>();
  for (const auto& [id, kind, amount] : GachaPrize::ListOf(entry)) {
    if (kind == ItemTypeEnum::StaffCard) {
      UpdateProfileWithStaffReward(id, hospital, itemGivenIdx);
    } else if (kind == ItemTypeEnum::ConsumableItem) {
      ConsumableType type{};
      if (Constants::ParseEnum(id, type)) ConsumableManager::Instance()->OnConsumableReceived(type, amount);
    } else if (kind == ItemTypeEnum::CurrencyType) {
      // Reputation is the one currency applied to the profile in this pass. The others are left to
      // the balance pass.
      if (EnumFromText<CurrencyTypes>(id) == CurrencyTypes::Reputation)
        ReputationHandler::UpdateReputation(amount, true);
    } else if (kind == ItemTypeEnum::DepartmentSkin) {
      GiveDepartmentSkin(id);
    }
  }
}

void RecruitmentRewardFlowHandler::UpdateProfileWithStaffReward(const std::string& itemId,
                                                                Ref<HospitalMainViewController> hospitalController,
                                                                int& itemGivenIdx) {
  // Reset first, so that each early return leaves -1 for the caller.
  itemGivenIdx = -1;
  const auto row = Design().StaffConfigurationDataMap.Get(itemId);
  const auto hospital = hospitalController ? hospitalController : ActiveHospital();
  if (!row || !hospital) return;
  // The new member starts with the skill, empathy and dedication of the configuration row and is
  // placed in the chosen hospital.
  itemGivenIdx =
      Profile().AddNewStaff(row->stafftypeid, row->skill, row->empathy, row->dedication, hospital->hospitalId);
  // The regenerator is told after the profile has the member, because it is handed the profile
  // record looked up by the new index.
  if (const auto& regenerator = hospital->staffEnergyRegenerator) {
    regenerator->onNewStaffAdded(Profile().GetStaffProfileDataByID(itemGivenIdx));
  }
}

// The callbacks belong to single prizes: two credited items lead to two separate calls that each
// carry onItemResolve. A prize whose wrapper or design row is missing is skipped and its callback
// does not run, so a caller must not count on one call per line of the entry.
void RecruitmentRewardFlowHandler::HandleBalanceForRewards(const RewardInstancesEntry& rewardEntry,
                                                           const std::string& reason, const std::string& location,
                                                           const std::string& reasonDetails, Action onItemResolve,
                                                           Action onCurrencyResolve) {
  if (!IsCoherent(rewardEntry)) return;
  // The helper captures by reference because it is used only within this call. The callback is
  // copied into the inner lambda, since the balance may resolve after this function has returned.
  const auto credit = [&](const auto& wrapper, int amount, const Action& onResolve) {
    if (wrapper)
      wrapper->Balance(amount, reason, location, reasonDetails, {}, {kNoOwner, [onResolve] { onResolve(); }});
  };
  const auto items = GameData::Items();
  for (const auto& [id, kind, amount] : GachaPrize::ListOf(rewardEntry)) {
    switch (kind) {
      case ItemTypeEnum::TrainingItem:
        if (const auto card = Design().TrainingConfigData.Get(id)) {
          // The amount comes from the card's row, not from the prize. A prize of amount 1 for a
          // card worth 5 credits 5.
          credit(items->Item(card->trainingitemtypes), card->amount, onItemResolve);
        }
        break;
      case ItemTypeEnum::CurrencyType: credit(GameData::Currencies()->Item(id), amount, onCurrencyResolve); break;
      case ItemTypeEnum::ResearchResourceType:
        if (ResearchResourceType type{}; Constants::ParseEnum(id, type)) {
          // The prize names a research type, which has to be translated into the item id under
          // which the balance is kept.
          credit(items->Item(Conventions::ResearchItemId(type)), amount, onItemResolve);
        }
        break;
      case ItemTypeEnum::StaffCard:
      case ItemTypeEnum::ConsumableItem:
      case ItemTypeEnum::DepartmentSkin: credit(items->Item(id), amount, onItemResolve); break;
      default: break;
    }
  }
}

RowPtr<StaffDataEntry> RecruitmentRewardFlowHandler::DuplicatedStaffInRewards(const RewardInstancesEntry& entry) {
  if (!IsCoherent(entry)) return nullptr;
  for (const GachaPrize& prize : GachaPrize::ListOf(entry)) {
    if (prize.kind != ItemTypeEnum::StaffCard) continue;
    const auto row = Design().StaffConfigurationDataMap.Get(prize.id);
    // Ownership is looked up by staff type rather than by configuration id, so two configurations
    // of one type count as the same person.
    const auto item = row ? GameData::Items()->Item(row->stafftypeid) : nullptr;
    if (item && item->HasItem()) return row;
  }
  return nullptr;
}

// If no bundle exists for the rank, an error is logged and the callback does not run.
void RecruitmentRewardFlowHandler::RewardStaffDuplication(const StaffDataEntry& staffData, const std::string& reason,
                                                          const std::string& location, const std::string& reasonDetails,
                                                          OnResolve onDuplicationBundleResolved) {
  const auto bundle = StaffHelper::BundleForDuplicatedStaff(staffData);
  if (!bundle) return GameLog::LogError("Bundle for" + EnumName(staffData.staffrank) + " not found.");
  // Buying and opening report through separate callbacks. The shared optional carries the first
  // result to the second and outlives this function.
  const auto bought = std::make_shared<std::optional<PlayerDataUpdatedData>>();
  const auto keep = [bought](const PlayerDataUpdatedData& update) { *bought = update; };
  const auto join = [bought, onDuplicationBundleResolved](const PlayerDataUpdatedData& opened,
                                                          const GameGachaContent&) {
    // The caller gets the purchase and the opening merged into one update. If the opening reports
    // without a stored purchase, the caller gets an empty update instead.
    onDuplicationBundleResolved(*bought ? PlayerDataUpdatedDataExtensions::Concat(**bought, opened)
                                        : PlayerDataUpdatedData());
  };
  bundle->BuyAndOpenGacha(reason, location, reasonDetails, {}, nullptr, {kNoOwner, keep}, {kNoOwner, join});
}

}  // namespace game
