/*
 * Checks how store tabs and entries written as JSON become the store model, and when an offer may
 * be sold. The helpers assemble tabs around catalogue bundles and hand them to GameStore::Build;
 * the cases then find tabs by focus id or by store. Stock counts are tested apart from the JSON,
 * against the amounts in the profile.
 */
#include "game/app_core/time/time_manager.h"
#include "game/backend_bridge/started_game.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/maker_sdk/json_helper.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

class StoreModel : public StartedGame {
 protected:
  static Json EntryOf(const char* bundle, const char* properties = "{}") {
    return Json::Object({{"id", GameData::Bundles()->Item(bundle)->Id()},
                         {"type", "BUNDLE"},
                         {"label", bundle},
                         {"properties", Json::Parse(properties)}});
  }
  static Json TabOf(const std::string& properties, std::initializer_list<Json> entries = {}) {
    return Json::Object({{"entries", Json::Array(entries)}, {"properties", Json::Parse(properties)}});
  }
  static void Build(std::initializer_list<Json> tabs) {
    GameStore::Build({JsonHelper::ReadEach<Tab>(Json::Array(tabs))});
  }
  // Builds a store of one tab with one entry, so the focus id leads straight to the offer under
  // test.
  static std::shared_ptr<StoreOffer> OfferOf(const char* bundle, const char* properties) {
    Build({TabOf(R"({"focusIDs": ["Only"]})", {EntryOf(bundle, properties)})});
    return GameStore::GetTabFromFocusID("Only")->ExtendedEntries.at(0)->Offer;
  }
};

TEST_F(StoreModel, ASpecialTabShowsOneEntryForEachCycle) {
  // Whole cycles since the start pick the entry, wrapping at two: 15 / 7 is 2, back to entry 0; 10
  // / 7 is 1, so entry 1. A start in the future and a cycle length of 0 both give the first entry.
  const std::tuple<int, int, const char*> cases[] = {
      {15, 7, "EnergyGold"}, {10, 7, "Insurance"}, {-10, 7, "EnergyGold"}, {10, 0, "EnergyGold"}};
  for (const auto& [daysAgo, daysPerOffer, expected] : cases) {
    const Json info =
        Json::Object({{"TabToFocusID", "Consumables"},
                      {"DaysPerOffer", daysPerOffer},
                      {"StartingDateOffers", TimeManager::Now().AddDays(-daysAgo).ToString("yyyy-MM-dd")}});
    // The list of stores mixes a name with a number, and both forms have to be read.
    Build({TabOf(R"({"focusIDs": ["Consumables"], "availableInStore": ["MAIN_HOSPITAL", 2]})"),
           TabOf(R"({"availableInStore": ["SPECIAL_OFFER"], "specialOfferTab": )" + info.Dump() + "}",
                 {EntryOf("EnergyGold"), EntryOf("Insurance")})});
    const ExtendedTabs tabs = GameStore::GetStoreTabs(AvailableStores::BEACH_HOSPITAL);
    ASSERT_EQ(tabs.size(), 1u);
    EXPECT_EQ(tabs[0]->SpecialEntry()->Label, expected) << daysAgo << " " << daysPerOffer;
  }
}

TEST(EventStoreInfo, ReadsItsTimeWindow) {
  const auto info = FromJson<game::EventStoreInfo>(Json::Parse(R"({"LimitedTimeOffer": {"EndDate": "2027-01-01"}})"));
  ASSERT_TRUE(info.LimitedTimeOffer);
  EXPECT_EQ(info.LimitedTimeOffer->EndDate, "2027-01-01");
}

TEST_F(StoreModel, ABadPropertyCostsOnlyItself) {
  player.AllowError("Nowhere");
  // Nowhere is an unknown name in three places. The currency falls back to Max and the stores to
  // an empty list, while the label, focus id, analytics and entry survive.
  Build({TabOf(
      R"({"label": "Store/Cash", "focusIDs": ["Cash"], "availableInStore": ["Nowhere"], "analytics": {"setTab": "c"},
                   "activeIfEarnedCurrencyInLifetime": "Nowhere"})",
      {EntryOf("EnergyGold", R"({"storeOffer": {"OfferType": "Nowhere"}})")})});
  const auto tab = GameStore::GetTabFromFocusID("Cash");
  EXPECT_EQ(std::tuple(tab->LabelKey, tab->GetAnalytic("setTab"), tab->AvailableIfEarned, tab->Stores),
            std::tuple("Store/Cash", "c", CurrencyTypes::Max, AvailableStores{}));
  EXPECT_EQ(tab->ExtendedEntries.at(0)->ParentTab(), tab);
}

TEST_F(StoreModel, AnOfferIsSoldWhenItsKindAndPrerequisitesFit) {
  // The key is accepted in either spelling, and the type by name or number. A new player meets
  // level 1 but not level 2. Prerequisites that are present but empty refuse the sale, while
  // leaving them out does not.
  const std::tuple<const char*, const char*, bool, GamePerks> cases[] = {
      {"EnergyGold", R"({"storeOffer": {"offertype": "Consumables"}})", true, GamePerks::AdditionalEnergyOnSupplies},
      {"Insurance", R"({"storeOffer": {"OfferType": 2}, "salePrerequisites": {"MinimumLevel": 1}})", true,
       GamePerks::None},
      {"Insurance", R"({"storeOffer": {"OfferType": 2}, "salePrerequisites": {"MinimumLevel": 2}})", false,
       GamePerks::None},
      {"Insurance", R"({"storeOffer": {"OfferType": 2}, "salePrerequisites": {}})", false, GamePerks::None},
      {"Insurance", R"({"storeOffer": {"OfferType": "Currencies"}})", false, GamePerks::None},
      {"BillboardGacha", R"({"storeOffer": {"OfferType": "Recruitment"}})", true, GamePerks::SupplyDiscount},
      {"DuplicatedStaffBundle_GOLD", R"({"storeOffer": {"OfferType": "Ad"}})", false, GamePerks::None},
  };
  for (const auto& [bundle, properties, sold, perk] : cases) {
    const auto offer = OfferOf(bundle, properties);
    EXPECT_EQ(OfferRequirementsChecker(offer).MeetsRequirements(*GameData::Bundles()->Item(bundle)), sold)
        << properties;
    EXPECT_EQ(offer->PerksId, perk) << properties;
  }
}

TEST_F(StoreModel, StockTakesOverAnOlderCountOnceAndStopsAtItsLimit) {
  const StockOffer stock{"boxes", true, 3};
  Profile().EventStoreAmountBought.Set("boxes", 2);
  // The first read takes over the older count: 3 - 2 = 1. Setting that older count to 0 afterwards
  // must change nothing.
  EXPECT_EQ(stock.StockLeft(), 1);
  Profile().EventStoreAmountBought.Set("boxes", 0);
  stock.Purchase();
  stock.Purchase();
  // Two purchases take the count from 2 to 3 and no further. Handing back 2 then leaves 1 bought,
  // so 2 remain.
  EXPECT_EQ(stock.FetchStock(), 3);
  stock.IncreaseStock(2, false);
  EXPECT_EQ(stock.StockLeft(), 2);
}

}  // namespace
}  // namespace game
