/*
 * Drives the advert controller through a simulated player: rewarded adverts, the limits on
 * interstitials, and retries after failed loads. The first two tests pass the consent windows
 * before asking for an advert; the third initialises the controller directly, so it can observe
 * the failures from the first one on.
 */
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/services_fixture.h"

namespace game {

namespace {

TEST(Adverts, ClosingARewardedAdvertPaysOnceWatchedOrNotAndLoadsTheNext) {
  Journey player;
  StartWithConsent(player);
  const auto adverts = ApplovinSdkController::Instance();
  int closed = 0;
  adverts->OnRewardedAdClosed.Add(kNoOwner, [&] { ++closed; });
  // Half a second is closing early and six seconds is watching on; both must raise the closing
  // event and send one advert record.
  for (const float watched : {0.5f, 6.0f}) {
    player.Frames(5);
    ASSERT_TRUE(adverts->IsRewardAdAvailable());
    adverts->ShowRewardedAd();
    player.Wait(watched);
    player.ExpectTidyScreen();
    player.Tap("AdvertClose");
  }
  player.Frames(5);
  EXPECT_EQ(closed, 2);
  EXPECT_THAT(Drain(Slot<providers::LocalAnalytics>()),
              testing::Contains(testing::HasSubstr(R"("sdk":"Applovin")")).Times(2));
}

TEST(Adverts, InterstitialsSpareTheFirstHourAndThenComeOnceADay) {
  Journey player;
  StartWithConsent(player);
  // The hours add up: the attempts come at 0, 2, 4 and 27 hours. The last is 25 hours after the
  // one shown at 2, so a day has passed.
  for (const auto& [hoursLater, isShown] : {std::pair{0, false}, {2, true}, {2, false}, {23, true}}) {
    player.Skip(hoursLater * 3600);
    player.Frames(5);
    ApplovinSdkController::Instance()->ShowInterstitialAd();
    player.Wait(0.5f);
    ASSERT_EQ(player.CanTap("AdvertClose"), isShown) << hoursLater;
    if (isShown) player.Tap("AdvertClose");
  }
}

TEST(Adverts, FailedLoadsOfBothKindsShareOneGrowingDelay) {
  Journey player;
  player.Service("adverts", "fail");
  std::vector<float> failures;
  player.Frames(5);
  ApplovinSdkController::Instance()->OnRewardedAdFailedToLoad.Add(kNoOwner, [&] { failures.push_back(Time().now); });
  ApplovinSdkController::Instance()->Initialize(true);
  player.WaitFor([&] { return failures.size() == 5; }, "five failed loads", 200);
  // The interstitial fails in between, so the rewarded advert's failures are the 2nd, 4th, 6th and 8th.
  std::vector<float> delays;
  for (size_t i = 1; i < failures.size(); ++i) delays.push_back(std::round(failures[i] - failures[i - 1]));
  // The delay after failure n is 2^n seconds, at most 64: 4 after the 2nd, 16 after the 4th, 64
  // after the 6th, and 64 instead of 256 after the 8th.
  EXPECT_THAT(delays, testing::ElementsAre(4, 16, 64, 64));

  player.Service("adverts", "ok");
  // The limit exceeds the longest delay of 64 seconds, since a retry may just have been put off by
  // that much.
  player.WaitFor([] { return ApplovinSdkController::Instance()->IsRewardAdAvailable(); }, "an advert", 70);
}

}  // namespace

}  // namespace game
