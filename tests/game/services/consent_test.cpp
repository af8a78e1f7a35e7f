/*
 * Follows the questions a player meets at the start, namely age, privacy notice and games sign-in,
 * and checks which answers are stored and whether adverts follow from them. An available rewarded
 * advert serves as the sign that consent reached the SDK. Restarting the journey shows what was
 * remembered: after it the tests tap nothing unless a question is expected to return. The last two
 * tests open a single window by hand, outside that sequence.
 */
#include "engine/storage/preferences.h"
#include "engine/ui/widgets.h"
#include "game/maker_sdk/nexaro.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/consent/custom_age_window.h"
#include "game/services/consent/didomi_sdk_controller.h"
#include "game/services/consent/privacy_policy_window.h"
#include "game/services/services_fixture.h"

namespace game {

namespace {

// Waits five frames first, because an advert has to be loaded before it is available.
bool AdvertsAreOn(Player& player) {
  player.Frames(5);
  return ApplovinSdkController::Instance()->IsRewardAdAvailable();
}

TEST(Consent, AnAdultWhoAgreesIsNeverAskedAgain) {
  Journey player;
  GiveAge(player, 20);
  player.Frames(30);
  player.ExpectTidyScreen();
  player.Tap("ConsentAgree");
  player.Tap("GamesSignInAccept");
  WaitForSdk(player);
  EXPECT_TRUE(AdvertsAreOn(player));
  EXPECT_EQ(Preferences::GetInt("userSelectedAge"), 20);

  player.Restart();
  // No window is answered after the restart, so a question that held up the start would let this
  // wait run out.
  WaitForSdk(player);
  EXPECT_TRUE(AdvertsAreOn(player));
}

TEST(Consent, AChildSeesNeitherNoticeNorAdverts) {
  Journey player;
  GiveAge(player, 12);
  // The sign-in follows the age directly: at 12 there is no notice to answer.
  player.Tap("GamesSignInAccept");
  WaitForSdk(player);
  EXPECT_FALSE(AdvertsAreOn(player));
  ApplovinSdkController::Instance()->ShowRewardedAd();
  player.Frames(5);
  EXPECT_FALSE(player.CanTap("AdvertClose"));
  // Nothing is stored for a child, which keeps "not asked" apart from a refusal.
  EXPECT_FALSE(Preferences::HasKey("privacyPolicyStatus"));
}

TEST(Consent, ARefusalOnTheNoticeIsAnAnswerToo) {
  Journey player;
  // At 13 the notice appears, one year above the child in the test before.
  GiveAge(player, 13);
  player.Tap("ConsentRefuse");
  player.Tap("GamesSignInAccept");
  WaitForSdk(player);
  EXPECT_FALSE(AdvertsAreOn(player));
  player.Restart();
  WaitForSdk(player);
  EXPECT_FALSE(AdvertsAreOn(player));
}

TEST(Consent, SavedChoicesAreConsentOnlyIfAPurposeIsOn) {
  for (const bool purposeOn : {false, true}) {
    Journey player;
    GiveAge(player, 30);
    player.Tap("ConsentLearnMore");
    if (purposeOn) player.Tap("PurposeAdverts");
    player.ExpectTidyScreen();
    player.Tap("ConsentSave");
    player.Tap("GamesSignInAccept");
    WaitForSdk(player);
    // The status is 1 in both rounds: it records that the notice was answered, not what the answer
    // was.
    EXPECT_EQ(Preferences::GetInt("privacyPolicyStatus"), 1);
    EXPECT_EQ(AdvertsAreOn(player), purposeOn);
  }
}

TEST(Consent, AChangedAnswerTakesEffectAtTheNextStart) {
  Journey player;
  StartWithConsent(player);
  DidomiSdkController::Instance()->ShowPreferences();
  player.Tap("ConsentDisagreeToAll");
  // The running SDK keeps the consent it started with; the new answer shows after the restart.
  EXPECT_TRUE(AdvertsAreOn(player));
  player.Restart();
  WaitForSdk(player);
  EXPECT_FALSE(AdvertsAreOn(player));
}

TEST(Consent, AnAgeWindowThatGoesUnansweredIsShownAgain) {
  Journey player;
  player.Frames(5);
  // Removes the window without an answer. The start goes on to the sign-in, but with no status
  // stored the next start asks for the age again.
  Destroy(FindObjectOfType<CustomAgeWindow>()->object);
  player.Tap("GamesSignInAccept");
  EXPECT_FALSE(Preferences::HasKey("ageGateStatus"));
  player.Restart();
  player.Tap("AgeAccept");
}

TEST(Consent, NoBrokenServiceStopsTheStart) {
  // A service that fails gives an error, while a silent one gives no answer, so the start must
  // also get past calls that do not return.
  for (const char* behaviour : {"fail", "silent"}) {
    Journey player;
    player.AllowError("Login Failure");
    player.AllowError("failed to initialize");
    for (const char* service : {"consent", "adverts", "games", "social", "analytics", "attribution"})
      player.Service(service, behaviour);
    GiveAge(player, 30);
    // Allows 60 seconds instead of the usual 10, since silence ends by running out of time.
    WaitForSdk(player, 60);
    EXPECT_FALSE(Preferences::HasKey("privacyPolicyStatus")) << behaviour;
    EXPECT_FALSE(AdvertsAreOn(player)) << behaviour;
  }
}

TEST(AgeBandsWindow, RefusesABandBelowTheRequiredAgeAndStoresAnother) {
  Journey player;
  StartWithConsent(player);
  player.Until("IntroVideo");
  Nexaro::Instance()->shouldBlock = true;
  Nexaro::Instance()->requiredAge = 13;
  // Kept across loads because the game is still running its own scenes, and a change of scene
  // would otherwise destroy the window.
  KeepAcrossLoads(Instantiate("AgeBandsWindow"));
  player.Tap("0-12");
  player.ExpectTidyScreen();
  EXPECT_TRUE(FindObject("refusalText"));
  EXPECT_FALSE(Preferences::HasKey(Nexaro::kAgeBandKey));
  // The same window accepts a band after the refusal, and a second choice replaces the first.
  for (const char* band : {"13-15", "16+"}) {
    player.Tap(band);
    EXPECT_EQ(Preferences::GetString(Nexaro::kAgeBandKey), band);
  }
}

TEST(PrivacyWindow, StoresTheSwitchesAsTheyWereLeft) {
  struct Case {
    std::vector<std::string> taps;
    int privValue;
    int accepted;
  };
  Journey player;
  StartWithConsent(player);
  player.Until("IntroVideo");
  // Rejecting from the settings stores 0 even after a switch was touched, whereas continuing there
  // stores what the switches say. Neighbouring cases expect different values, so a window that
  // stores nothing fails on what the case before it left.
  for (const Case& each : {Case{{"MainAcceptButton"}, 3, 1}, Case{{"MainRejectButton"}, 0, 0},
                           Case{{"MainSettingsButton", "SettingsContentToggle", "SettingsContinueButton"}, 1, 1},
                           Case{{"MainSettingsButton", "SettingsAdsToggle", "SettingsRejectButton"}, 0, 0}}) {
    KeepAcrossLoads(Instantiate("PrivacyWindow"));
    for (const std::string& tap : each.taps) player.Tap(tap);
    player.Frames(2);
    // The default of -1 tells a missing value from the 0 of a refusal.
    EXPECT_EQ(Preferences::GetInt("PrivValue", -1), each.privValue) << each.taps.back();
    EXPECT_EQ(Preferences::GetInt("privacyPolicyAccepted"), each.accepted) << each.taps.back();
    EXPECT_FALSE(FindObjectOfType<PrivacyPolicyWindow>());
  }
}

}  // namespace

}  // namespace game
