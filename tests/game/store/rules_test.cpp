#include "game/store/adverts/store_ads_offer_logic.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/gacha/gacha_information.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/spin/spin_manager.h"

namespace game {

namespace {

TEST(TopUp, AsksForWholeGemsByThePowerOfWhatIsMissing) {
  const struct {
    int missing;
    float exponent;
    int gems;
  } cases[] = {{2500, 1, 3}, {2500, 0.8f, 3}, {1000, 1.2f, 1}, {12000, 0.9f, 10}, {1, 1, 1}};
  for (const auto& [missing, exponent, gems] : cases)
    EXPECT_EQ(TopUpManager::HardCurrencyFor(missing, exponent), gems) << missing;
}

TEST(RealMoney, PricesBecomeExactHundredths) {
  for (const auto& [price, hundredths] :
       {std::pair("4.99", 499), {"19.99", 1999}, {"0.29", 29}, {"5", 500}, {"1.5", 150}, {"1.239", 123}}) {
    EXPECT_EQ(IAPManager::Hundredths(price), hundredths) << price;
  }
}

TEST(Wheel, DrawsByWeightWithBothEndsIncludedAndWrapsItsCycle) {
  const SpinRewardsPreset preset{.availableRewardSets = {{.probability = 1}, {.probability = 1}, {.probability = 2}}};
  for (const auto& [draw, index] : {std::pair(0.0f, 0), {1.0f, 0}, {1.5f, 1}, {4.0f, 2}, {4.01f, 2}}) {
    EXPECT_EQ(SpinManager::PickRewardIndex(preset, draw), index) << draw;
  }
  for (const auto& [spin, clamped] : {std::pair(0, 0), {1, 1}, {7, 7}, {8, 1}})
    EXPECT_EQ(SpinManager::ClampSpinNumber(spin, 7), clamped);
}

TEST(Odds, ThePerkMovesChanceToGoldenGroupsOnly) {
  EXPECT_EQ((GachaChance{10, true, 1, 3}.Text(0.05f)), "15%");
  EXPECT_EQ((GachaChance{30, false, 1, 3}.Text(0.05f)), "28.33%");
  EXPECT_EQ((GachaChance{12.5f, false, 0, 4}.Text(0.05f)), "12.5%");
}

TEST(Consumables, OnlyTheTimedBitsCountAsTimed) {
  for (const int bits : {0, 2, 4, 1024, 1030})
    EXPECT_TRUE(ConsumableManager::IsConsumableOfTypeActivableDuringTime(ConsumableType(bits)));
  for (const int bits : {1, 3, 2048})
    EXPECT_FALSE(ConsumableManager::IsConsumableOfTypeActivableDuringTime(ConsumableType(bits)));
}

TEST(Adverts, TheTimerShowsMoreThanADayInHours) {
  EXPECT_EQ(StoreAdsOfferLogic::TimerText(TimeSpan(25, 0, 7)), "25:00:07");
}

TEST(Reveal, MergedModelsTakeTheNumericallyGreaterRank) {
  StoreRecruitmentSceneModel left, right;
  left.gachaBoxRank = GachaRank::GOLD;
  right.itemGivenIdx = 4;
  right.FromHRScreen = true;
  const StoreRecruitmentSceneModel sum = left + right;
  EXPECT_EQ(sum.gachaBoxRank, GachaRank::NORMAL);
  EXPECT_EQ(sum.itemGivenIdx, 4);
  EXPECT_TRUE(sum.FromHRScreen);
}

}  // namespace

}  // namespace game
