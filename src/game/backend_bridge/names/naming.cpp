/*
 * Builds backend names from the game's enums, tells the kind of a catalogue item from its name,
 * and finds the localization key of a consumable's name. The names are put together from the
 * enums' own names, so renaming an enum entry changes the id that is asked for.
 */
#include "game/backend_bridge/names/naming.h"

#include "engine/base/text.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/store/data_manager.h"
#include "game/maker_sdk/data/catalogue.h"

namespace game {
namespace {

// A type that is missing here has no name key, so GetConsumableName starts from an empty one.
constexpr std::pair<ConsumableType, std::string_view> kConsumableNameKeys[] = {
    {ConsumableType::Hypothermy, "Store/New_Hypothermy_Small_Title"},
    {ConsumableType::Campaign, "Store/Campaign"},
    {ConsumableType::TrainingCardBox, "Store/TrainingCard"},
    {ConsumableType::EnergyNormal, "Store/EnergyNormal"},
    {ConsumableType::EnergySilver, "Store/EnergySilver"},
    {ConsumableType::EnergyGold, "Store/EnergyGold"},
    {ConsumableType::Research_Bloodbag, "Store/Bloodbag"},
    {ConsumableType::Research_Stethoscope, "Store/Stethoscope"},
    {ConsumableType::Research_Vaccine, "Store/Vaccine"},
    {ConsumableType::BuilderConsumable, "Store/BuilderConsumable"},
};

}  // namespace

std::string Conventions::ResearchItemId(ResearchResourceType researchType) {
  return fmt::format("{}{}", ResearchPrefix, researchType);
}

std::string Conventions::TrainingLevelUpId(TrainingItemTypes TrainingType, StaffRank rank, int currentLevel) {
  // The name carries the level to be reached: Dedication, SILVER and a current level of 2 give
  // Dedication_SILVER_3.
  return fmt::format("{}_{}_{}", TrainingType, rank, currentLevel + 1);
}

ItemTypeEnum Conversions::GetItemType(const Item& itemData) {
  const std::string& name = itemData.name;
  // The prefix may stand anywhere and what follows it is not checked, which is looser than the
  // test in Parser.
  if (Contains(name, Conventions::ResearchPrefix)) return ItemTypeEnum::ResearchResourceType;
  if (EnumFromName<TrainingItemTypes>(name)) return ItemTypeEnum::DirectTrainingCardItem;
  if (EnumFromName<CurrencyTypes>(name)) return ItemTypeEnum::CurrencyType;
  if (EnumFromName<ConsumableType>(name) || EnumFromName<CampaingType>(name)) return ItemTypeEnum::ConsumableItem;
  // Staff names come last, so a name that is also an enum entry counts as the latter.
  if (Design().StaffConfigurationDataMap.Contains(name)) return ItemTypeEnum::StaffCard;
  GameLog::LogWarning("No matching ItemTypeEnum found.");
  return ItemTypeEnum::Max;
}

std::string Utilitary::GetConsumableName(ConsumableType type, bool usePluralization, int amount) {
  std::string key;
  for (const auto& [consumable, nameKey] : kConsumableNameKeys) {
    if (consumable == type) key = nameKey;
  }
  // An amount of 1 or less keeps the singular key.
  if (usePluralization && amount > 1) key += Localization::Constants().LocalizationPluralSuffix;
  return key;
}

}  // namespace game
