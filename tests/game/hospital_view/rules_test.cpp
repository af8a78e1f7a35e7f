#include "game/hospital_view/perks/perk_common_item_handler.h"
#include "game/hospital_view/pop_ups/name_pop_ups.h"

namespace game {
namespace {

TEST(PerkBonus, IsRoundedUpWithoutTheErrorOfFloats) {
  const std::pair<float, int> percentages[] = {{0, 0}, {0.05f, 5}, {0.15f, 15}, {0.3f, 30}, {0.151f, 16}};
  for (const auto& [bonus, shown] : percentages)
    EXPECT_EQ(PerkCommonItemHandler::ShownBonus(bonus, true), shown) << bonus;
  EXPECT_EQ(PerkCommonItemHandler::ShownBonus(2, false), 2);
  EXPECT_EQ(PerkCommonItemHandler::ShownBonus(2.5f, false), 3);
}

TEST(NameRules, KeepWordsOfAnyScriptAndRefuseATrailingSpace) {
  EXPECT_EQ(NameRules::Clean("St. Zoë's <b>病院_2</b>!"), "St Zoës b病院_2b");
  for (const char* name : {"Zoe\u0308", "विक्रम"}) EXPECT_EQ(NameRules::Clean(name), name);
  // A field cleans its text after each character, so an emoji's signs come singly.
  for (const std::string name : {"", " ", "Zoe"}) EXPECT_EQ(NameRules::Clean(name + "\uFE0F"), name);
  EXPECT_EQ(NameRules::Clean("#\uFE0F\u20E3"), "");
  EXPECT_TRUE(NameRules::IsAcceptable("A", 1));
  for (const char* name : {"", " ", "Ada "}) EXPECT_FALSE(NameRules::IsAcceptable(name, 1)) << name;
  EXPECT_FALSE(NameRules::IsAcceptable("é", 2));
}

}  // namespace
}  // namespace game
