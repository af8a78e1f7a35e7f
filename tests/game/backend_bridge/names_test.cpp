/*
 * Checks how catalogue names turn into departments, kinds, rewards and ids, and how room perks
 * change the price and the odds of a box. The naming cases are tables of inputs and expected text,
 * run through Parser. The perk cases build a perk item from a bundle and compare its weights with
 * a tiny catalogue written here or with the odds in the store's tooltip. The last case decodes
 * backslash escapes.
 */
#include "game/backend_bridge/consistency/game_state.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/item_properties.h"
#include "game/backend_bridge/names/naming.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/started_game.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

using Names = StartedGame;

TEST_F(Names, DepartmentNamesGiveHospitalTypeAndInstance) {
  // MAIN is dropped from the type while BEACH stays in it, and a match may sit inside longer text,
  // so 10b reads as 10. A further _LEVEL_2, an empty type or a number too large for int gives no
  // hospital, MAX and -1.
  const std::pair<const char*, const char*> cases[] = {
      {"MAIN_OPERATING_ROOM_2", "MAIN_HOSPITAL OPERATING_ROOM 2"},
      {"BEACH_WARD_1", "BEACH_HOSPITAL BEACH_WARD 1"},
      {"x MAIN_EXPANSION_FLOOR_10b", "MAIN_HOSPITAL EXPANSION_FLOOR 10"},
      {"MAIN_WARD_1_LEVEL_2", " MAX -1"},
      {"MAIN_WARD_99999999999", " MAX -1"},
      {"MAIN__1", " MAX -1"},
      {"EnergyGold", " MAX -1"},
  };
  for (const auto& [name, expected] : cases) {
    std::string hospital;
    DepartmentType type{};
    // This starts at 0 but failures expect -1, so the parser has to write its outputs even when it
    // returns false.
    int instance = 0;
    const bool matches = Parser::MatchesDepartmentInfo(name, hospital, type, instance);
    EXPECT_EQ(fmt::format("{} {} {}", hospital, type, instance), expected);
    EXPECT_EQ(matches, instance > 0) << name;
  }
}

TEST_F(Names, TheFirstRuleThatAppliesGivesTheKind) {
  // Both types are locked, yet only the pharmacy becomes a DepartmentUnlock; an expansion floor
  // stays a DepartmentInstance.
  Profile().DepartmentLock(DepartmentType::PHARMACY, true);
  Profile().DepartmentLock(DepartmentType::EXPANSION_FLOOR, true);
  const std::pair<std::string, const char*> cases[] = {
      {"Research_Vaccine", "ResearchResourceType ResearchResourceVaccine"},
      {"Skill", "DirectTrainingCardItem TrainingCardEntry"},
      {"NormalPRCampaign", "ConsumableItem ConsumableCampaign"},
      {"HardCurrency", "Max HardCurrency"},
      {"EventTokens", "Max None"},
      {Design().StaffConfigurationDataMap.Keys().at(0), "StaffCard Staff"},
      {"MAIN_PHARMACY_1", "DepartmentUnlock None"},
      {"MAIN_EXPANSION_FLOOR_1", "DepartmentInstance None"},
  };
  for (const auto& [name, expected] : cases) {
    ItemTypeEnum kind{};
    MissionRewardType reward{};
    Parser::MatchesItemTypeEnum(name, kind);
    Parser::MatchesMissioRewardType(name, reward);
    EXPECT_EQ(fmt::format("{} {}", kind, reward), expected) << name;
  }
  // The id carries the level after the one passed in: 2 gives _3.
  EXPECT_EQ(Conventions::TrainingLevelUpId(TrainingItemTypes::Dedication, StaffRank::SILVER, 2), "Dedication_SILVER_3");
  EXPECT_EQ(GameItemExtensions::ConsumableInfo(*GameData::Items()->Item("EnergyGold"))->ConsumableType,
            ConsumableType::EnergyGold);
}

TEST_F(Names, EveryStaffTypeAndDepartmentSkinHasAnItem) {
  for (const auto& [id, row] : Design().StaffConfigurationDataMap) EXPECT_TRUE(GameData::Items()->Exists(id)) << id;
  for (const auto& [id, row] : Design().SkinDepartmentDataMap) EXPECT_TRUE(GameData::Items()->Exists(id)) << id;
}

using Perks = StartedGame;

TEST_F(Perks, ReductionsRoundHalvesToEvenAndTheGoldChanceShiftsWeights) {
  for (const auto& [name, rank] :
       {std::pair("Gold", StaffRank::GOLD), {"Silver", StaffRank::SILVER}, {"Plain", StaffRank::NONE}}) {
    auto row = std::make_shared<StaffDataEntry>();
    row->staffrank = rank;
    Design().StaffConfigurationDataMap.Set(name, row);
  }
  // Only ITEM lines may reach the perk. Their weights add up to 100, and the currency line with
  // weight 99 must stay out of both the list and the sum.
  Nexaro::Instance()->GameData.Refresh(R"({
    "items": [{"id": 1, "name": "Gold"}, {"id": 2, "name": "Silver"}, {"id": 3, "name": "Plain"},
              {"id": 4, "name": "Box", "isGacha": true, "content": [
                {"id": 1, "type": "ITEM", "weight": 10}, {"id": 2, "type": "ITEM", "weight": 40},
                {"id": 3, "type": "ITEM", "weight": 50}, {"id": 1, "type": "CURRENCY", "weight": 99}]}],
    "bundles": [{"id": 1, "name": "Box", "items": [{"id": 4, "type": "GACHA", "amount": 1}]}]})");
  GameData::Items()->FetchUserData();
  GameData::Gachas()->FetchUserData();
  GameData::Bundles()->FetchUserData();
  const auto build = [](int price, float reduction, float chance) {
    return GameBundleExtensions::BuildPerkItem(*GameData::Bundles()->Item("Box"), "Perk", 1, price, reduction, 0,
                                               chance);
  };
  const auto weights = [&](float chance) {
    const auto perk = build(0, 0, chance);
    std::vector<int> values;
    for (const PerkGachaWeight& weight : perk->gachaWeights) values.push_back(weight.weight);
    return values;
  };
  // The results agree with rounding the price that is left to even: 125 less 12.5 is 112.5, kept
  // as 112, so 13 comes off; 25 less 2.5 is 22.5, kept as 22, so 3 comes off.
  EXPECT_EQ(build(125, 0.1f, 0)->priceReductions.at(0).discountValue, 13);
  EXPECT_EQ(build(25, 0.1f, 0)->priceReductions.at(0).discountValue, 3);
  // With neither a reduction nor an extra chance there is no perk item at all.
  EXPECT_EQ(build(25, 0, 0), nullptr);
  // A chance of 0.1 moves 10 of the 100 points to gold, 10 to 20, and takes 5 from each of the two
  // others: 40 to 35 and 50 to 45.
  EXPECT_EQ(weights(0.1f), std::vector({20, 35, 45}));
}

TEST_F(Perks, DrawGoldStaffAtTheOddsThatTheStoreShows) {
  for (const char* box : {"SilverApplicants", "GoldApplicants"}) {
    const auto info = GameGachaExtensions::GachaInfo(*GameData::Gachas()->Item(box));
    const auto& groups = info->GachaTooltip->GachaTooltipItems;
    for (const float chance : {0.02f, 0.06f, 0.12f}) {
      const auto perk = GameBundleExtensions::BuildPerkItem(*GameData::Bundles()->Item(box), "", 1, 0, 0, 0, chance);
      std::map<std::string, int> weights;
      int total = 0;
      for (const PerkGachaWeight& line : perk->gachaWeights) {
        weights[GameData::Items()->Item(line.id)->Name()] = line.weight;
        total += line.weight;
      }
      for (const auto& group : groups) {
        int drawn = 0;
        // A staff name without a line in the box counts as 0, because operator[] inserts it.
        for (const std::string& staff : Design().GachaItemCollectionData.At(group.GachaItemCollectionID)->stafftoshow)
          drawn += weights[staff];
        // Gold gains the whole chance and the other groups share the loss equally: with four
        // groups and 0.06, gold goes up 6 points and the others go down 2 each.
        const float shift = 100 * chance * (group.IsGolden ? 1 : -1.0f / static_cast<float>(groups.size() - 1));
        EXPECT_NEAR(100.0 * drawn / total, group.Percentage + shift, 0.2) << box << " " << group.GachaItemCollectionID;
      }
    }
  }
}

// Perks of several rooms add up, over all hospitals.
TEST_F(Perks, LeaveAPriceAndAChanceHoweverManyRoomsAreBuilt) {
  for (const auto& [perk, row] : Design().PerkEntriesDataMap) {
    if (row->perkvalues.back() >= 1) continue;
    // Rooms are counted from 0 up to the first name without an item, so a gap in the numbering
    // would end the count early.
    int rooms = 0;
    while (GameData::Items()->Exists(DepartmentsHelper::GetDepartmentItemName(row->departmenttype, rooms))) ++rooms;
    // Four rooms at 0.125 reach the 0.5 limit and still pass; a fifth would give 0.625 and fail.
    EXPECT_LE(static_cast<float>(rooms) * row->perkvalues.back(),
              perk == GamePerks::DoublePatientDischargeChance ? 1 : 0.5f)
        << EnumName(perk);
  }
}

TEST(GameStateTest, UndoesEscapes) {
  const std::pair<const char*, const char*> cases[] = {
      {R"(a\"b\\n)", R"(a"b\n)"}, {R"(\n\t\e\cA)", "\n\t\x1b\x01"}, {R"(\x41\101\u00e9)", "AAé"},
      {R"(\ud83d\ude91)", "🚑"},  {R"(\xZ\u12)", "xZu12"},          {R"(end\)", R"(end\)"},
  };
  for (const auto& [escaped, plain] : cases) EXPECT_EQ(GameState::Unescape(escaped), plain);
}

}  // namespace
}  // namespace game
