/*
 * Checks how balances, purchases and box openings behave while their answers from the backend are
 * still on the way. A test sets a balance, issues several changes at once, and then lets frames
 * pass so that the answers arrive and run listeners and actions. Switching the backend to silent
 * loses the requests made until it is switched back, which shows how later answers are matched to
 * the right request.
 */
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/started_game.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/maker_sdk/nexaro.h"
#include "game/store/gacha/store_recruitment_scene_model.h"

namespace game {
namespace {

using testing::ElementsAre;
using Balances = StartedGame;

// Puts the two output arguments into one pair, so that amount and currency are compared together.
std::pair<int, CurrencyTypes> PriceOf(const GameBundle& bundle) {
  std::pair<int, CurrencyTypes> price;
  bundle.BundlePrice(price.first, price.second);
  return price;
}

TEST_F(Balances, ListenersAndActionsRunBeforeTheAmountChanges) {
  SetBalance("HardCurrency", 50);
  std::vector<std::string> heard;
  const auto note = [&](const char* who) -> Event<const PlayerCurrency&> {
    // Notes the amount held at the moment of the call beside the amount announced, which shows
    // that the callback runs before the change is applied.
    return {kNoOwner, [&, who](const PlayerCurrency& update) {
              heard.push_back(fmt::format("{} {}>{}", who, Gems().CurrentAmount(), update.currentBalance));
            }};
  };
  Gems().OnBalanceChanged.Add(note("listener"));
  // Adding 0 and forcing the amount already held change nothing, so neither action may run.
  Gems().Balance(0, "Gift", "Test", "", "", note("nothing"));
  Gems().ForceBalance(50, "Gift", "Test", "", "", note("nothing"));
  Gems().Balance(-30, "Rush", "Test", "", "", note("first"));
  Gems().Balance(5, "Gift", "Test", "", "", note("second"));
  // Still the old amount, since no frame has passed to deliver an answer.
  EXPECT_EQ(Gems().CurrentAmount(), 50);
  player.Frames();
  // The first answer, for -30, runs both waiting actions, so "second" also reports 50>20. The
  // answer for +5 then finds the listener alone.
  EXPECT_THAT(heard, ElementsAre("listener 50>20", "first 50>20", "second 50>20", "listener 20>25"));
  EXPECT_EQ(Gems().CurrentAmount(), 25);
  // Refused because the third argument, given in the calls above, is left out.
  EXPECT_THROW(Gems().Balance(5, "Gift"), std::logic_error);
}

TEST_F(Balances, ARefusedPurchaseDropsItsActionButNotTheListeners) {
  player.AllowError("Not enough balance");
  SetBalance("HardCurrency", 0);
  int balanceHeard = 0;
  Gems().OnBalanceChanged.Add(kNoOwner, [&](const PlayerCurrency& update) { balanceHeard = update.currentBalance; });
  const auto lunch = GameData::Bundles()->Item("EnergyGold");
  EXPECT_FALSE(lunch->Buyable());
  lunch->Buy("Item Bought", "Test", "", "", nullptr, [] { ADD_FAILURE() << "It was refused"; });
  // Raises a balance update after the refusal. It must reach the listener but not wake the action
  // of the refused purchase.
  Gems().Balance(100, "Gift", "Test");
  player.Frames();
  EXPECT_EQ(balanceHeard, 100);

  // The same purchase goes through now that there are gems to pay with.
  lunch->Buy("Item Bought", "Test");
  player.Until("BaseSmallPopUp");
  player.ExpectTidyScreen();
  EXPECT_EQ(player.Amount("EnergyGold"), 1);
}

TEST_F(Balances, EachAnswerSettlesOnePaymentOfItsOwn) {
  SetBalance("HardCurrency", 100);
  std::vector<std::string> settled;
  const auto pay = [&](const char* name) {
    // Copies name, because the action runs in a later frame, after pay has returned.
    const auto note = [&settled, name] { settled.push_back(name); };
    GameData::Bundles()->Item("EnergyGold")->Buy("Item Bought", "Test", "", "", nullptr, {kNoOwner, note});
    Gems().Balance(-1, "Rush", "Test", "", "", {kNoOwner, note});
  };
  player.Service("backend", "silent");
  // Both payments get no answer, so neither may be settled by the answers that follow.
  pay("unanswered");
  player.Service("backend", "ok");
  // A gain in between, whose answer must not settle a payment either.
  Gems().Balance(5, "Gift", "Test");
  pay("first");
  pay("second");
  player.Frames();
  EXPECT_THAT(settled, testing::UnorderedElementsAre("first", "first", "second", "second"));
}

TEST_F(Balances, ABundlesPriceSettlesNoOtherPayment) {
  SetBalance("HardCurrency", 100);
  const auto lunch = GameData::Bundles()->Item("EnergyGold");
  const int price = PriceOf(*lunch).first;
  player.Service("backend", "silent");
  // Costs exactly as much as the bundle, so an answer matched by its amount alone would settle
  // this payment by mistake.
  Gems().Balance(-price, "Rush", "Test", "", "", {kNoOwner, [] { ADD_FAILURE() << "It was never paid for."; }});
  player.Service("backend", "ok");
  lunch->Buy("Item Bought", "Test");
  player.Frames();
  // Charged once, for the bundle.
  EXPECT_EQ(Gems().CurrentAmount(), 100 - price);
}

TEST_F(Balances, TheLastOfSeveralForcedAmountsHolds) {
  SetBalance("HardCurrency", 31);
  int answers = 0;
  // Sent together, before any answer. Taken as plain differences from 31 they would be +59, -3 and
  // +9 and end at 96 instead of 40.
  for (const int amount : {90, 28, 40})
    Gems().ForceBalance(amount, "Gift", "Test", "", "", {kNoOwner, [&] { ++answers; }});
  player.Frames(2);
  EXPECT_EQ(Gems().CurrentAmount(), 40);
  EXPECT_EQ(answers, 3);
}

TEST_F(Balances, WhatTheBackendNeverHeardOfIsNotCorrected) {
  SetBalance("HardCurrency", 1);
  player.Service("backend", "silent");
  Gems().Balance(1, "Gift", "Test");
  player.Service("backend", "ok");
  // The gain before was lost, so the balance is 1 already. Counting the lost gain as on its way
  // would expect 2, take 1 off and end at 0.
  Gems().ForceBalance(1, "Gift", "Test");
  player.Frames(2);
  EXPECT_EQ(Gems().CurrentAmount(), 1);

  player.Service("backend", "silent");
  Gems().ForceBalance(50, "Gift", "Test");
  player.Service("backend", "ok");
  player.Wait(11);
  // The forced 50 was lost as well. Building on it would add only 10 to the real 1 and end at 11
  // instead of 60.
  Gems().ForceBalance(60, "Gift", "Test");
  player.Frames(2);
  EXPECT_EQ(Gems().CurrentAmount(), 60);
}

TEST_F(Balances, APromotedPriceIsShownAndChargedUpToItsMaximum) {
  const auto pack = GameData::Bundles()->Item("EnergyNormalPack");
  const auto promotion = GamePromotions::Helper()->GetBundlePromotion(pack->Id());
  SetBalance("HardCurrency", 1000);
  // Runs once more than the promotion allows, so the last pass must show and charge the regular
  // price.
  for (int bought = 0; bought <= promotion->maxPurchase; ++bought) {
    const int expected = bought < promotion->maxPurchase ? promotion->PriceOverride[0].amount : pack->Prices[0].Value;
    EXPECT_EQ(PriceOf(*pack), std::pair(expected, CurrencyTypes::HardCurrency));
    const int before = Gems().CurrentAmount();
    pack->Buy("Item Bought", "Test");
    player.Frames();
    EXPECT_EQ(before - Gems().CurrentAmount(), expected);
  }
  const PackageEntity line = GameData::IAPs()->Item("curavale.gems.case")->Entities.at(0);
  EXPECT_GT(GamePromotions::GetPackageItemPromotionAmount("curavale.gems.case", line), line.amount);
  EXPECT_EQ(GamePromotions::GetPackageItemPromotionAmount("", line), line.amount);
}

TEST_F(Balances, EachPendingOpeningGetsItsOwnResult) {
  constexpr int kBoxes = 12;
  SetBalance("BillboardGacha", kBoxes);
  const auto gacha = GameData::Gachas()->Item("BillboardGacha");
  std::vector<int> sent;
  // Sized in advance, because the actions keep references to its elements until the answers
  // arrive.
  std::vector<int> received(kBoxes);
  Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated.Add(
      kNoOwner, [&](const std::string&, const PlayerDataUpdatedData& update) {
        // Records the prizes in the order of the answers, as the reference that the openings are
        // compared with.
        sent.push_back(gacha->Data->entities.at(update.gachaPostion).id);
      });
  for (int& won : received) {
    gacha->Open(
        "Open Gacha", "Test", "", {},
        {kNoOwner, [&won](const PlayerDataUpdatedData&, const GameGachaContent& content) { won += content.Id(); }});
  }
  player.Frames();
  EXPECT_EQ(received, sent);
  EXPECT_EQ(gacha->CurrentAmount(), 0);
}

TEST_F(Balances, ABoughtBoxIsOpenedAndRevealedWithoutTheBoxItself) {
  std::shared_ptr<StoreRecruitmentSceneModel> reveal;
  GameData::Bundles()
      ->Item("DuplicatedStaffBundle_GOLD")
      ->BuyAndOpenGacha("Collection", "Test", "", "", nullptr, {},
                        {kNoOwner, [&](const PlayerDataUpdatedData& update, const GameGachaContent&) {
                           reveal = Parser::ToGachaModel(update);
                         }});
  player.Frames();
  // Stops here if the opening gave no result, before reveal is dereferenced.
  ASSERT_TRUE(reveal);
  const RewardInstancesEntry& prizes = *reveal->RewardInstanceEntry;
  // Exactly one prize is listed, so the box that the bundle gave does not appear beside what came
  // out of it.
  ASSERT_THAT(prizes.itemtypeenumarray, ElementsAre("DirectTrainingCardItem"));
  // The amount revealed is also the amount the player now holds.
  EXPECT_EQ(player.Amount(prizes.itemidarray[0]), prizes.amountarray[0]);
  EXPECT_FALSE(reveal->isDuplicatedReward);
}

}  // namespace
}  // namespace game
