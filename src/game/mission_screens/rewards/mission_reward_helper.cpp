/*
 * Turns the reward columns of a design row into filled reward items, and plays their claims.
 * ForEachReward pairs items, types and amounts by index; the two static show methods work out
 * picture, value and label for each pair and hand them to showReward, which remembers the type.
 * claimReward later uses that type to decide on the currency effect, so an item has to be shown
 * before it is claimed. ClaimAll runs the claims in list order.
 */
#include "game/mission_screens/rewards/mission_reward_helper.h"

#include "engine/assets/localization.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/mission_screens/rewards/input_pause.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/missions/story/mission_manager.h"
#include "game/store/consumables/consumable_manager.h"

namespace game {
namespace {

// What a skin shows in place of an amount; empty for other rewards.
std::string SkinLabel(MissionRewardType type, const std::string& skinId) {
  if (type == MissionRewardType::HospitalSkin) return Translate(Localization::Constants().HospitalSkin);
  if (type != MissionRewardType::DepartmentSkin) return "";
  const auto skin = Design().SkinDepartmentDataMap.Get(skinId);
  // Only the first department of the skin counts. An unknown skin, a department name that does not
  // parse and a missing room all end in an empty label, and showReward then prints the amount
  // instead.
  const auto roomType =
      skin && !skin->departmenttype.empty() ? EnumFromText<DepartmentType>(skin->departmenttype[0]) : std::nullopt;
  const auto room = roomType ? Design().RoomsTypeDataMap.Get(*roomType) : nullptr;
  return room ? Translate(room->namelocalizedkey) : "";
}

// Shows one item for each reward, and hides the rest.
template <class Show>
void ForEachReward(const MissionRewardHelper::List& items, const std::vector<std::string>& types,
                   const std::vector<std::string>& amounts, Show show) {
  constexpr auto kNone = MissionRewardType::None;
  for (size_t i = 0; i < items.size(); ++i) {
    // A type needs an amount at the same index and a name that parses; otherwise its item is
    // hidden. With three items, two types and one amount, only the first item can show. Rewards
    // beyond the last item are dropped.
    const MissionRewardType type =
        i < types.size() && i < amounts.size() ? EnumFromText<MissionRewardType>(types[i]).value_or(kNone) : kNone;
    items[i]->SetActive(type != kNone);
    if (type != kNone) show(*items[i], type, amounts[i]);
  }
}

}  // namespace

void MissionRewardHelper::ShowRewards(const List& items, const std::vector<std::string>& types,
                                      const std::vector<std::string>& amounts, float cashBonusFactor) {
  using enum MissionRewardType;
  ForEachReward(items, types, amounts, [=](MissionRewardHelper& item, MissionRewardType type, const std::string& text) {
    // For skins the amounts column holds the skin id, which is why the raw text is also passed on
    // to the picture lookup and to SkinLabel.
    int amount = MissionManager::ParseRewardAmount(type, text);
    // The factor is a share added on top, not a multiplier for the total: 200 with a factor of
    // 0.25 becomes 250, and a factor of 0 changes nothing.
    if (type == SoftCurrency) amount += Constants::RoundToClosestInt(cashBonusFactor * static_cast<float>(amount));
    // The row counts items, each of which lasts its own minutes.
    const bool isTimeBased = type == ConsumableInsurance || type == ConsumableCampaign;
    if (isTimeBased) {
      // An amount of 3 with a duration of 30 minutes becomes 90, which showReward formats as a
      // time.
      amount *= ConsumableManager::GetConsumableRewardDuration(type == ConsumableInsurance ? ConsumableType::Insurance
                                                                                           : ConsumableType::Campaign);
    }
    item.showReward(MissionRewardConfig::GetSpriteForRewardType(type, text), amount, isTimeBased,
                    type == Reputation && ConsumableManager::Instance()->IsCampaignEffectActive(),
                    SkinLabel(type, text), type);
  });
}

void MissionRewardHelper::ShowPlainRewards(const List& items, const std::vector<std::string>& types,
                                           const std::vector<std::string>& amounts) {
  // Insurance and campaign rewards appear here as plain counts, and cash without a bonus.
  ForEachReward(items, types, amounts, [](MissionRewardHelper& item, MissionRewardType type, const std::string& text) {
    item.showReward(MissionRewardConfig::GetSpriteForRewardType(type, text),
                    MissionManager::ParseRewardAmount(type, text), false, false, SkinLabel(type, text), type);
  });
}

// The list is taken by value because the routine outlives the call that starts it; a reference
// could dangle after the first wait.
Routine MissionRewardHelper::ClaimAll(List items, float secondsEach, float secondsAfter) {
  {
    const InputPause pause;
    for (const Ref<MissionRewardHelper>& item : items) {
      // Hidden items cost no time. With two of four items shown, 0.5 seconds each and 1 second
      // after, the input pause lasts about 2 seconds.
      if (!item || !item->IsActiveInHierarchy()) continue;
      item->claimReward();
      co_await WaitSeconds(secondsEach);
    }
    co_await WaitSeconds(secondsAfter);
  }
  // This must follow the block: the end of `pause` switches input on again and would undo an
  // earlier call.
  InputManager::Instance()->DeactivateInput(true);
}

void MissionRewardHelper::PlayUiVfx(Ref<Object> targetTransform, AttractorType uiAttractorType, bool singleInstance) {
  const std::vector<UIVfXAttractor>& attractors = HospitalTopBarLogic::Instance()->CurrencyVfxAttractors;
  const auto found = std::ranges::find(attractors, uiAttractorType, &UIVfXAttractor::Type);
  // Without an attractor of this type in the top bar there is no target to fly to, so no effect is
  // played.
  if (found == attractors.end()) return;
  VFXManager::Instance()->PlayUIVfx(UIVfXAttractor::AttractorToVFXid(found->Type), targetTransform, found->Attractor,
                                    singleInstance);
}

void MissionRewardHelper::Describe(Fields& fields) {
  FIELDS(fields, rewardIcon, rewardText, animator);
  OPTIONAL_FIELDS(fields, boostGradient);
}

void MissionRewardHelper::showReward(PicturePtr rewardIconImage, int value, bool isTimeBasedReward,
                                     bool showBoostGradient, const std::string& rawValue,
                                     MissionRewardType rewardType) {
  _rewardType = rewardType;
  rewardIcon->SetPicture(std::move(rewardIconImage));
  // The time format wins over rawValue, and rawValue over the plain amount.
  rewardText->SetText(isTimeBasedReward  ? Constants::formatTime(TimeSpan::FromMinutes(value))
                      : rawValue.empty() ? Constants::GetCultureLocalizedAmount(value)
                                         : rawValue);
  if (boostGradient) boostGradient->SetEnabled(showBoostGradient);
  animator->SetTrigger("Restart");
}

void MissionRewardHelper::showReward(PicturePtr rewardIconImage, int minValue, int maxValue) {
  const std::string range =
      Constants::GetCultureLocalizedAmount(minValue) + "-" + Constants::GetCultureLocalizedAmount(maxValue);
  // The range text is never empty, since it holds at least the dash, so the value of 0 is not
  // printed; 100 and 200 appear as "100-200". The reward type stays as it was, which is Max if no
  // other call has set it.
  showReward(std::move(rewardIconImage), 0, false, false, range, _rewardType);
}

void MissionRewardHelper::claimReward() {
  animator->SetTrigger("Claim");
  // Other reward types play just the animation. The effect starts from this item's own object.
  if (_rewardType == MissionRewardType::SoftCurrency) PlayUiVfx(object, AttractorType::SoftCurrency, false);
}

}  // namespace game
