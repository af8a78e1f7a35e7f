/*
 * Reads item names: it tells which item kind, mission reward, consumable or department a name
 * stands for, and turns a player update into the model for the prize scene. Names are compared
 * with enum entries and with the keys of the design data in a fixed order, and the first match
 * wins. The Matches methods write their outputs on failure too, so callers may ignore the returned
 * bool. Department names also depend on the list of hospitals and on what the profile has
 * unlocked.
 */
#include "game/backend_bridge/names/parser.h"

#include "engine/base/text.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/naming.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/store/gacha/store_recruitment_scene_model.h"

namespace game {
namespace {

// This also begins the DepartmentType names of hospitals other than the default one.
constexpr std::string_view kBeachPrefix = "BEACH_";
constexpr std::string_view kHospitalPrefixes[] = {"MAIN_", kBeachPrefix};

// The type and number are views into the name that was split, so they must not outlive its text.
struct DepartmentNameParts {
  std::string_view prefix;
  std::string_view type;
  std::string_view number;
};

bool IsWordCharacter(char character) {
  // The cast keeps bytes above 127 from turning negative where char is signed.
  return character == '_' || IsLetterOrDigit(static_cast<unsigned char>(character));
}

template <class Predicate>
std::string_view LeadingRun(std::string_view text, Predicate belongs) {
  return {text.begin(), std::ranges::find_if_not(text, belongs)};
}

// The first match of (MAIN_|BEACH_)(\w+)_(\d+), by hand because it runs over every item.
std::optional<DepartmentNameParts> SplitDepartmentName(std::string_view name) {
  // Moving the start along by one character lets the prefix stand anywhere in the name, as in an
  // unanchored search.
  for (; !name.empty(); name.remove_prefix(1)) {
    for (const std::string_view prefix : kHospitalPrefixes) {
      if (!name.starts_with(prefix)) continue;
      const std::string_view word = LeadingRun(name.substr(prefix.size()), IsWordCharacter);
      // Going backwards finds the last underscore followed by a digit, as a greedy \w+ would.
      // MAIN_LAB_2_10 gives the type LAB_2 and the number 10. The bound of 2 leaves at least one
      // character for the type, and anything after the digits is ignored.
      for (size_t digit = word.size(); digit-- > 2;) {
        if (word[digit - 1] != '_' || !IsDigit(word[digit])) continue;
        return DepartmentNameParts{prefix, word.substr(0, digit - 1), LeadingRun(word.substr(digit), IsDigit)};
      }
    }
  }
  return std::nullopt;
}

template <NamedEnum E>
bool IsNameOf(std::string_view name) {
  return EnumFromName<E>(name).has_value();
}

bool IsResearchItem(std::string_view name) {
  // The prefix alone is not enough; the rest must be exactly the name of a resource.
  return name.starts_with(Conventions::ResearchPrefix) &&
         IsNameOf<ResearchResourceType>(name.substr(Conventions::ResearchPrefix.size()));
}

bool BeginsWithConsumable(std::string_view name) {
  // The start of the name is enough here, so variants with something after the consumable's name
  // count too. MatchesConsumableInfo wants the exact name and can refuse an item that passes here.
  return std::ranges::any_of(EnumTableOf(ConsumableType()).entries,
                             [&](const auto& entry) { return name.starts_with(entry.name); });
}

ItemTypeEnum ItemTypeOf(std::string_view name) {
  if (IsNameOf<TrainingItemTypes>(name)) return ItemTypeEnum::DirectTrainingCardItem;
  if (IsResearchItem(name)) return ItemTypeEnum::ResearchResourceType;
  if (BeginsWithConsumable(name)) return ItemTypeEnum::ConsumableItem;
  const DataManager& data = *DataManager::Instance();
  if (data.StaffConfigurationDataMap.Contains(name)) return ItemTypeEnum::StaffCard;
  if (data.SkinDepartmentDataMap.Contains(name)) return ItemTypeEnum::DepartmentSkin;
  if (data.SkinDataDataMap.Contains(name)) return ItemTypeEnum::HospitalSkin;
  // Campaigns are tried after the design data, so a staff or skin key of the same name takes
  // precedence.
  if (IsNameOf<CampaingType>(name)) return ItemTypeEnum::ConsumableItem;

  std::string hospitalId;
  DepartmentType type{};
  int instance = 0;
  if (!Parser::MatchesDepartmentInfo(name, hospitalId, type, instance)) return ItemTypeEnum::Max;
  // The same name changes its kind once the department is unlocked, so a stored result can become
  // outdated. An expansion floor is always an instance.
  const bool unlocks = type != DepartmentType::EXPANSION_FLOOR && Profile().IsDepartmentLocked(type);
  return unlocks ? ItemTypeEnum::DepartmentUnlock : ItemTypeEnum::DepartmentInstance;
}

using RewardWord = std::pair<std::string_view, MissionRewardType>;

constexpr RewardWord kConsumableRewards[] = {
    {"Hypothermy", MissionRewardType::ConsumableHypothermy},
    {"Insurance", MissionRewardType::ConsumableInsurance},
    {"Campaign", MissionRewardType::ConsumableCampaign},
    {"EnergyNormal", MissionRewardType::ConsumableEnergyNormal},
    {"EnergySilver", MissionRewardType::ConsumableEnergySilver},
    {"EnergyGold", MissionRewardType::ConsumableEnergyGold},
};

constexpr RewardWord kResearchRewards[] = {
    {"Stethoscope", MissionRewardType::ResearchResourceStethoscope},
    {"Bloodbag", MissionRewardType::ResearchResourceBloodbag},
    {"Vaccine", MissionRewardType::ResearchResourceVaccine},
};

MissionRewardType RewardTypeOf(std::string_view name) {
  if (const auto currency = EnumFromName<CurrencyTypes>(name))
    return CurrencyExtensions::CurrencyMissionRewardType(*currency);
  // The PR campaigns' names contain "Campaign", so this covers them too.
  for (const auto& [word, reward] : kConsumableRewards) {
    // The word may stand anywhere in the name and is tried before the staff and skin data. A new
    // staff or skin key that contains one of these words would be taken for a consumable.
    if (Contains(name, word)) return reward;
  }
  const DataManager& data = *DataManager::Instance();
  if (data.StaffConfigurationDataMap.Contains(name)) return MissionRewardType::Staff;
  if (data.SkinDepartmentDataMap.Contains(name)) return MissionRewardType::DepartmentSkin;
  for (const auto& [word, reward] : kResearchRewards) {
    // Research words come after staff and skins, so those keys may contain them.
    if (Contains(name, word)) return reward;
  }
  if (IsNameOf<TrainingItemTypes>(name)) return MissionRewardType::TrainingCardEntry;
  return data.MovieEpisodesDataMap.Contains(name) ? MissionRewardType::EpisodePiece : MissionRewardType::None;
}

// The gacha itself, and lines that take items away or change nothing, are not prizes.
bool IsPrize(const PlayerItem& item) { return !item.isGacha && item.delta > 0; }

void AddPrize(RewardInstancesEntry& prizes, std::string id, ItemTypeEnum kind, int amount) {
  // The three arrays run in parallel, one index for each prize, so they must always grow together.
  prizes.itemidarray.push_back(std::move(id));
  prizes.itemtypeenumarray.push_back(EnumName(kind));
  prizes.amountarray.push_back(amount);
}

}  // namespace

bool Parser::MatchesDepartmentInfo(std::string_view name, std::string& hospitalId, DepartmentType& departmentType,
                                   int& instanceNumber) {
  // The outputs are cleared first, so a failed match leaves an empty id, MAX and -1.
  hospitalId.clear();
  departmentType = DepartmentType::MAX;
  instanceNumber = -1;
  const auto parts = SplitDepartmentName(name);
  if (!parts) return false;

  const auto hospitals = HospitalHelper::GetAllHospitals(false);
  // The first hospital whose id begins with the prefix, underscore included, is taken.
  const auto hospital =
      std::ranges::find_if(hospitals, [&](const auto& row) { return row->hospitalid.starts_with(parts->prefix); });
  if (hospital == hospitals.end()) return false;
  const bool isDefault = (*hospital)->hospitalid == HospitalHelper::GetDefaultHospitalId();
  // Department types of the default hospital have bare names, the others carry the beach prefix.
  // If the main hospital is the default, MAIN_LAB_2 looks for LAB and BEACH_LAB_2 for BEACH_LAB.
  const auto type = EnumFromName<DepartmentType>(fmt::format("{}{}", isDefault ? "" : kBeachPrefix, parts->type));
  const auto number = ParseInt(parts->number);
  if (!type || type == DepartmentType::MAX || !number) return false;

  // The outputs are set only after all tests have passed, so a caller never sees a half-filled
  // result.
  hospitalId = (*hospital)->hospitalid;
  departmentType = *type;
  instanceNumber = *number;
  return true;
}

bool Parser::MatchesDepartmentName(std::string_view name) {
  std::string hospitalId;
  DepartmentType type{};
  int instance = 0;
  return MatchesDepartmentInfo(name, hospitalId, type, instance);
}

bool Parser::MatchesItemTypeEnum(std::string_view itemName, ItemTypeEnum& itemType) {
  itemType = ItemTypeOf(itemName);
  return itemType != ItemTypeEnum::Max;
}

bool Parser::MatchesMissioRewardType(std::string_view itemName, MissionRewardType& rewardType) {
  rewardType = RewardTypeOf(itemName);
  return rewardType != MissionRewardType::None;
}

bool Parser::MatchesConsumableInfo(std::string_view name, ConsumableType& consumableType) {
  const auto type = EnumFromName<ConsumableType>(name);
  // Max replaces whatever the caller's variable held when the name is not a consumable's.
  consumableType = type.value_or(ConsumableType::Max);
  return type.has_value();
}

std::string Parser::ToJSON(const PlayerDataUpdatedData& updatedData) { return ToJson(updatedData).Dump(); }

std::shared_ptr<StoreRecruitmentSceneModel> Parser::ToGachaModel(const PlayerDataUpdatedData& updatedData) {
  auto model = std::make_shared<StoreRecruitmentSceneModel>();
  auto prizes = std::make_shared<RewardInstancesEntry>();
  prizes->rewardid = "GachaReward";
  for (const PlayerItem& line : updatedData.items) {
    // Lines that are no prize, or whose id the catalogue does not know, are left out of the scene.
    const auto item = IsPrize(line) ? GameData::Items()->Item(line.id) : nullptr;
    if (!item) continue;
    const ItemTypeEnum kind = GameItemExtensions::ToItemTypeEnum(*item);
    const bool isResearch = kind == ItemTypeEnum::ResearchResourceType;
    // The kind already says that this is a research resource, so the id keeps just the resource's
    // own name.
    AddPrize(*prizes, isResearch ? Replace(item->Name(), Conventions::ResearchPrefix, "") : item->Name(), kind,
             line.delta);
    // One staff member with a balance above 1 marks the whole draw as a duplicate.
    if (kind == ItemTypeEnum::StaffCard && item->FetchCurrentBalance() > 1) model->isDuplicatedReward = true;
  }
  for (const PlayerCurrency& line : updatedData.currencies) {
    // Currencies that were spent have a negative delta and are not shown.
    if (line.delta > 0) AddPrize(*prizes, line.name, ItemTypeEnum::CurrencyType, line.delta);
  }
  model->RewardInstanceEntry = std::move(prizes);
  model->hospitalController = ActiveHospital();
  model->FromScoreScreen = true;
  return model;
}

std::shared_ptr<StoreRecruitmentSceneModel> Parser::ToGachaModel(const PlayerItem& item) {
  // An item that is no prize gives null, not an empty model. A prize that the catalogue does not
  // know still gives a model, but one without entries.
  return IsPrize(item) ? ToGachaModel(PlayerDataUpdatedData{.items = {item}}) : nullptr;
}

}  // namespace game
