/*
 * Drives the screens the backend asks for: rotating offers, the daily bonus, deep-link gifts and
 * push rewards. The cases trigger a request, answer the screen by its title and check balances or
 * stored state. Time passes by setting the backend's clockOffset, which replaces the former
 * offset, so 24 and then 25 hours lie one hour apart.
 */
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/backend_bridge/splash/hospital_splash_screens.h"
#include "game/backend_bridge/splash/requests.h"
#include "game/backend_bridge/splash/sdk_relays.h"
#include "game/backend_bridge/started_game.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

class BackendScreens : public StartedGame {
 protected:
  // These tests never reach the hospital.
  BackendScreens() {
    Backend().isQuietMoment = [] { return true; };
  }

  // Waits for the screen with this title and leaves it by one of its buttons.
  void Answer(const char* title, const char* button) {
    player.WaitFor([&] { return player.Sees(title); }, title, 3);
    player.Wait(0.4f);
    player.ExpectTidyScreen();
    player.Tap(button);
    player.Frames(2);
    EXPECT_FALSE(player.Sees(title));
  }
};

TEST_F(BackendScreens, OffersRotatePastADisabledRowFromLevelThreeOn) {
  const auto enterHospital = [&] {
    HospitalSplashScreens::RequestSplashScreenForScene(SceneIndexEnum::HospitalMainView);
    player.Frames(3);
  };
  // The level is still below three here, so no offer may appear.
  enterHospital();
  EXPECT_FALSE(player.CanTap("BackendAction"));

  Profile().PlayerRankAndLevel->Level = 3;
  enterHospital();
  Answer("Greetings from Quillbrook", "BackendAction");
  Backend().clockOffset = TimeSpan::FromHours(24);
  enterHospital();
  Answer("A case of gems", "CloseButton");
  // Two offers have been shown and the index is back at 0; the -1 fallback would mean that nothing
  // was stored.
  EXPECT_EQ(Profile().NextSplashScreenIndex.Get(SceneIndexEnum::HospitalMainView, -1), 0);

  Backend().clockOffset = TimeSpan::FromHours(25);
  // Only an hour has passed since the second offer, so even a direct request by name must stay
  // unanswered.
  Nexaro::Instance()->RequestSplashScreen("HospitalMainView_SPLASH_03");
  player.Wait(2);
  EXPECT_FALSE(player.CanTap("BackendAction")) << "One offer a day is enough";
}

TEST_F(BackendScreens, TheDailyBonusPaysOnceAServerDay) {
  const int cash = player.Amount("SoftCurrency");
  DailyBonus::Request();
  Answer("Daily bonus", "BackendAction");
  EXPECT_GT(player.Amount("SoftCurrency"), cash);

  bool available = false;
  DailyBonus::OnAvailable().Add(kNoOwner, [&] { available = true; });
  // The flag is not reset between rounds, so the hours must rise: 1 has to leave it false, then 24
  // sets it.
  for (const int hours : {1, 24}) {
    Backend().clockOffset = TimeSpan::FromHours(hours);
    DailyBonus::Request();
    player.Frames();
    EXPECT_EQ(available, hours == 24);
  }
}

TEST_F(BackendScreens, ADeepLinkPaysOnceAndAPushIsCreditedByTheGame) {
  SetBalance("HardCurrency", 0);
  Backend().OpenDeepLink("welcome-gift");
  Answer("A gift for you", "BackendAction");
  Backend().OpenDeepLink("welcome-gift");
  Backend().ReceivePush("HardCurrency", 3);
  player.Frames();
  // The link has paid its 10 once, and the push of 3 has arrived but is not counted yet. It shows
  // only after its own screen, as 13.
  EXPECT_EQ(player.Amount("HardCurrency"), 10);

  // This must stop the test on failure, because the reward data is read right after it.
  ASSERT_TRUE(VorluEventsListener::Instance()->ReceivedNotificationReward());
  CoroutineUtils::Start(
      Requests::RemotePushSplashScreen(VorluEventsListener::Instance()->ReceivedNotificationRewardData().data));
  Answer("Welcome back", "CloseButton");
  EXPECT_EQ(player.Amount("HardCurrency"), 13);
}

}  // namespace
}  // namespace game
