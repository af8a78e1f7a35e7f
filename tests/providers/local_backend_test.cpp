#include "providers/local/backend/local_backend.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/base/slot.h"

namespace providers {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr const char* kContent = R"({
  "currencies": {"Cash": {"id": 1, "initialValue": 100}, "Gems": {"id": 2, "initialValue": 10, "limit": 15}},
  "items": {"Coffee": {"id": 11}, "Tea": {"id": 12}},
  "gachas": {"Box": {"id": 21, "draws": [["Coffee", 2, 1], ["Tea", 1, 0]]}},
  "bundles": {"Crate": {"id": 31, "price": {"Cash": 60, "Gems": 99}, "gives": {"Box": 1}},
              "Pot": {"id": 32, "price": {"Cash": 40}, "gives": {"Tea": 1}}},
  "packages": {"gems.small": {"gives": {"Gems": 5}}},
  "promotions": {
    "Cheap": {"id": 41, "bundle": "Pot", "price": {"Gems": 1}, "extra": {"Coffee": 1}, "maxPurchase": 1, "start": "2027-01-01", "end": "2028-01-01"},
    "Later": {"package": "gems.small", "start": "2027-06-01", "end": "2028-01-01"}},
  "dailyRewards": [{"Cash": 1}, {"Cash": 10}],
  "rewardTokens": {"gift": {"Cash": 7}},
  "accounts": {"sam": {"balances": {"Cash": 900}, "deviceModel": "Tablet"}}
})";

class LocalBackendTest : public testing::Test {
 protected:
  LocalBackendTest() {
    Slot<Clock>().Simulate(DateTime(2027, 3, 10, 12, 0, 0, DateTimeKind::Utc));
    Slot<Random>().Seed(1);
  }

  std::string Call(std::string_view method, std::vector<Json> arguments = {}) {
    return backend.Call(method, arguments).value_or("");
  }

  // Makes a request and answers the names of its replies, whose payloads are then in `payloads`.
  std::vector<std::string> Ask(std::string_view method, std::vector<Json> arguments = {}) {
    Call(method, std::move(arguments));
    std::vector<std::string> names;
    for (const auto& [name, payload] : backend.TakeReplies()) {
      names.push_back(name);
      payloads.Set(name, Json::TryParse(payload).value_or(Json()));
    }
    return names;
  }

  Slots slots;
  LocalBackend backend{Json::Parse(kContent)};
  Json payloads;
};

TEST_F(LocalBackendTest, StartsWithTheFullSetOfflineWithErrorsAndSilentWithNeither) {
  EXPECT_THAT(Ask("init"), ElementsAre("InitializationCompleted", "ConfigUpdated", "NexaroGameDataAvailable",
                                       "PackagesAvailable", "PromotionsAvailable", "UserDataAvailable"));
  EXPECT_THAT(backend.Content().problems, IsEmpty());
  backend.behaviour = ServiceBehaviour::fail;
  EXPECT_THAT(Ask("requestUserData"), ElementsAre("ConfigError", "NexaroGameDataError", "UserDataError"));
  EXPECT_THAT(Ask("addCurrencyToWallet", {1, 5}), ElementsAre("PlayerDataUpdated"));
  backend.behaviour = ServiceBehaviour::silent;
  EXPECT_THAT(Ask("init"), ElementsAre("InitializationCompleted"));
  EXPECT_THAT(Ask("addCurrencyToWallet", {1, 5}), IsEmpty());
  EXPECT_EQ(backend.BalanceOf("Cash"), 105);
}

TEST_F(LocalBackendTest, ARefusalNamesItsErrorAndChangesNothing) {
  Ask("subtractCurrencyFromWallet", {1, 41});
  const std::tuple<const char*, std::vector<Json>, int> cases[] = {
      {"addItemToInventory", {1, 1}, 2},
      {"addCurrencyToWallet", {11, 1}, 3},
      {"buyBundle", {99}, 4},
      {"openGacha", {11}, 29},
      {"subtractCurrencyFromWallet", {1, 60}, 7},
      {"buyBundle", {31}, 7},
      {"subtractItemFromInventory", {11, 1}, 8},
      {"openGacha", {21}, 31},
      {"subtractCurrencyFromWallet", {1, -5}, 9},
      {"addItemToInventory", {11, 0}, 10},
  };
  for (const auto& [method, arguments, error] : cases) {
    EXPECT_THAT(Ask(method, arguments), ElementsAre("UserDataError")) << method;
    EXPECT_EQ(payloads["UserDataError"]["error"]["id"].AsInt(), error) << method;
    EXPECT_FALSE(payloads["UserDataError"].Has("callbackId"));
  }
  EXPECT_EQ(backend.BalanceOf("Cash"), 59);
  EXPECT_EQ(backend.BalanceOf("Box"), 0);
}

TEST_F(LocalBackendTest, WhatPassesALimitIsOverflow) {
  Ask("addCurrencyToWallet", {2, 8, "Gift", "Here", nullptr, "t1", "mine"});
  const Json& update = payloads["PlayerDataUpdated"];
  const Json& gems = update["currencies"].Items().at(0);
  EXPECT_EQ(std::tuple(gems["currentBalance"].AsInt(), gems["delta"].AsInt(), gems["overflow"].AsInt()),
            std::tuple(15, 5, 3));
  EXPECT_EQ(update["callbackId"].Text(), "mine");
  Ask("addCurrencyToWallet", {1, kMaxInt});
  EXPECT_EQ(backend.BalanceOf("Cash"), kMaxInt);
}

TEST_F(LocalBackendTest, PerksChangeThePriceTheContentsAndTheOdds) {
  const char* perk = R"([{"priceReductions": [{"currencyId": 1, "discountValue": 25}],
                          "additions": [{"id": 21, "type": "GACHA", "additionValue": 1}],
                          "gachaWeights": [{"id": 11, "type": "ITEM", "weight": 0}, {"id": 12, "type": "ITEM", "weight": 5}]}])";
  Ask("buyBundle", {31, "Item Bought", "Store", nullptr, nullptr, perk});
  EXPECT_EQ(backend.BalanceOf("Cash"), 65);
  EXPECT_EQ(backend.BalanceOf("Gems"), 10);
  EXPECT_EQ(backend.BalanceOf("Box"), 2);

  Ask("openGacha", {21, "Open Gacha", "Store", nullptr, perk});
  EXPECT_EQ(payloads["PlayerDataUpdated"]["gachaPosition"].AsInt(), 1);
  Ask("openGacha", {21});
  EXPECT_EQ(std::tuple(backend.BalanceOf("Box"), backend.BalanceOf("Tea"), backend.BalanceOf("Coffee")),
            std::tuple(0, 1, 2));
}

TEST_F(LocalBackendTest, APromotionRunsFromItsStartToItsMaximum) {
  EXPECT_THAT(Ask("buyBundle", {32}), ElementsAre("PlayerDataUpdated", "PromotionAmountBought"));
  EXPECT_TRUE(payloads["PromotionAmountBought"]["maxAmountReached"].AsBool());
  EXPECT_THAT(Ask("buyBundle", {32}), ElementsAre("PlayerDataUpdated"));
  EXPECT_EQ(std::tuple(backend.BalanceOf("Gems"), backend.BalanceOf("Cash"), backend.BalanceOf("Coffee")),
            std::tuple(9, 60, 1));

  const std::vector<Json> purchase = {"iapPurchased", R"({"skuId": "gems.small", "token": "secret"})"};
  EXPECT_EQ(Json::Parse(Call("getAllPromotions")).Items().size(), 1u);
  EXPECT_THAT(Ask("trackEvent", purchase), IsEmpty());
  backend.clockOffset = TimeSpan::FromDays(100);
  EXPECT_THAT(Ask("trackEvent", purchase), ElementsAre("PromotionAmountBought"));
  EXPECT_FALSE(backend.TrackedEvents().back().parameters.Has("token"));
}

TEST_F(LocalBackendTest, TheServersTimeNeverGoesBackAndForgetsAMachineClockThatWasWrong) {
  const auto served = [&](int year, int month) {
    Slot<Clock>().Simulate(DateTime(year, month, 10, 12, 0, 0, DateTimeKind::Utc));
    ServerClock clock;  // Of a new run.
    return DateTime::UnixEpoch().AddDays(static_cast<double>(clock.Now()) / 86'400'000).ToString("yyyy-MM");
  };
  EXPECT_EQ(served(2027, 3), "2027-03");
  EXPECT_EQ(served(2019, 1), "2027-03");
  EXPECT_EQ(served(2019, 3), "2027-05");
  EXPECT_EQ(served(2027, 4), "2027-05");
  EXPECT_EQ(served(2027, 6), "2027-06");
}

TEST_F(LocalBackendTest, TheServersTimeRunsOnThroughPausesWhateverWasDoneToTheMachinesClock) {
  Clock& machine = Slot<Clock>();
  machine.Simulate(DateTime(2027, 3, 10, 12, 0, 0, DateTimeKind::Utc));
  ServerClock clock;
  // Minutes by which the machine's clock is set on, those of the pause after it, and by which it is set on at the
  // pause's end.
  for (const auto& [before, pause, after] :
       {std::tuple(-4, 10, 0), {0, 10, -4}, {0, 10, 8}, {-1440, 5, 0}, {0, 5, 1440}, {-1440, 0, 0}, {1440, 600, 0}}) {
    SCOPED_TRACE(fmt::format("{}, {}, {}", before, pause, after));
    const int64_t start = clock.Now();
    machine.Simulate(machine.UtcNow().AddMinutes(before));
    clock.Observe();
    machine.Advance(TimeSpan::FromMinutes(pause));
    machine.Simulate(machine.UtcNow().AddMinutes(after));
    EXPECT_EQ((clock.Now() - start) / 60'000, pause);
  }
}

TEST_F(LocalBackendTest, DailyBonusesAndTokensPayOnce) {
  for (const auto& [daysLater, cash] : {std::pair(0, 101), {0, 101}, {1, 111}, {2, 112}, {4, 113}, {3, 113}}) {
    backend.clockOffset = TimeSpan::FromDays(daysLater);
    Ask("collectDailyBonus");
    EXPECT_EQ(backend.BalanceOf("Cash"), cash) << daysLater;
    EXPECT_THAT(Ask("requestDailyBonus"), ElementsAre("DailyBonusNotAvailable"));
  }
  EXPECT_THAT(Ask("claimToken", {"gift"}), ElementsAre("PlayerDataUpdated", "RewardTokenClaimed"));
  EXPECT_THAT(Ask("claimToken", {"gift"}), ElementsAre("RewardTokenClaimFailed"));
  EXPECT_EQ(backend.BalanceOf("Cash"), 120);
}

TEST_F(LocalBackendTest, AGuestWhoLogsInToAnAccountKeepsOneSideWhole) {
  Call("setPrivateGameState", {"first"});
  Ask("addCurrencyToWallet", {1, 1});
  EXPECT_THAT(Ask("userLogin", {"robin", "social", "token"}), ElementsAre("LoginSuccessful"));
  const std::string account = Call("getNexaroUserId");
  EXPECT_THAT(Ask("resetData"), IsEmpty());

  for (const auto& [side, state, cash] : {std::tuple("remote", "first", 101), {"local", "second", 150}}) {
    Ask("userPlayAsGuest");
    EXPECT_THAT(Ask("userLogin", {"robin", "social", "token"}),
                ElementsAre("LoginSuccessful", "UserDataMergeConflict"));
    Call("setPrivateGameState", {"second"});
    Ask("addCurrencyToWallet", {1, 50});
    EXPECT_EQ(Ask("mergeUserData", {"{}", side}).at(0), "UserDataMergeSuccessful");
    EXPECT_EQ(std::tuple(Call("getNexaroUserId"), Call("getPrivateGameState"), backend.BalanceOf("Cash")),
              std::tuple(account, state, cash));
  }
  EXPECT_THAT(Ask("mergeUserData", {"{}", "local"}), ElementsAre("UserDataMergeFailed"));

  Ask("userLogin", {"sam", "social", "token"});
  EXPECT_TRUE(payloads["LoginSuccessful"]["resetData"].AsBool());
  EXPECT_EQ(backend.BalanceOf("Cash"), 900);
  Call("setPrivateGameState", {"still robin's"});
  EXPECT_EQ(Call("getPrivateGameState"), "");
  Call("resetData");
  Call("setPrivateGameState", {"sam's"});
  EXPECT_EQ(Call("getPrivateGameState"), "sam's");
}

TEST_F(LocalBackendTest, AnotherRunFindsTheSameUser) {
  Ask("addItemToInventory", {11, 3});
  Call("setPrivateGameState", {R"({"name":"A \"B\""})"});
  LocalBackend next(Json::Parse(kContent));
  EXPECT_EQ(next.BalanceOf("Coffee"), 3);
  EXPECT_EQ(next.Call("getNexaroUserId", {}), Call("getNexaroUserId"));
  EXPECT_EQ(next.Call("getPrivateGameState", {}), R"({"name":"A \\"B\\""})");
}

TEST(BackendContentTest, LeavesOutOnlyWhatIsFaulty) {
  const BackendContent content(Json::Parse(R"({
    "currencies": {"Cash": {}},
    "items": {"Cash": {}, "Tea": {"id": 5, "price": {"Cash": 1}}, "Cake": {"id": 5}, "Soup": {"prise": 1}},
    "shop": {"Food": {"entries": [{"bundle": "Cake"}, {"bundle": "Tea"}]}}})"));
  EXPECT_THAT(content.problems, ElementsAre(HasSubstr("items.Cash"), HasSubstr("items.Cake"), HasSubstr("prise"),
                                            HasSubstr("shop.Food")));
  EXPECT_THAT(content.goods.Keys(), ElementsAre("Cash", "Tea"));
  EXPECT_EQ(Json::Parse(content.catalogueText)["shop"].Items().at(0)["entries"].Items().size(), 1u);
}

}  // namespace
}  // namespace providers
