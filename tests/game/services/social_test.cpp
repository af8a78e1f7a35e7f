/*
 * Plays through the services that tie the game to other people and platforms: games sign-in,
 * social login, invitations, sharing, the like and rating prompts, and the merge of two saved
 * copies. Most tests pass the start first and then wait in an idle scene, so that the pop-up they
 * find is the one they asked for. The local services play the other side: they can be told to fail
 * or stay silent, and what they received is checked afterwards. Merge and RateUs build on the
 * Social fixture and add their own steps.
 */
#include "engine/base/device.h"
#include "engine/storage/preferences.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/profile_manager.h"
#include "game/services/platform/social_manager.h"
#include "game/services/rate_us/rate_us_manager.h"
#include "game/services/services_fixture.h"
#include "game/services/social/facebook_manager.h"
#include "game/services/social/social_user_manager.h"
#include "providers/local/services/local_games_service.h"
#include "providers/local/services/local_social_network.h"

namespace game {

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class Social : public testing::Test {
 protected:
  void SetUp() override {
    StartWithConsent(player);
    Park();
  }

  // Waits for the start-up, then goes to a scene in which nothing opens by itself.
  void Park() {
    // The start has to be over first, as it loads scenes itself and would take the player out of
    // the idle one.
    WaitForFirstScreen();
    Scenes().LoadSceneAsync(SceneIndexEnum::InitializationIdle,
                            std::make_shared<SceneModel>(SceneIndexEnum::InitializationIdle));
    player.Until("InitializationIdle");
    // Belongs here because Restart parks again: the listener does not outlast a restart, and
    // without a new one later addresses would go unrecorded.
    Slot<Device>().urlOpened.Add(kNoOwner, [this](const std::string& url) { opened.push_back(url); });
  }

  void WaitForFirstScreen() {
    WaitForStartUp(player);
    player.WaitFor(
        [] {
          const auto scenes = SceneTransitionManager::Instance();
          // A new game arrives at the intro and a running one at the hospital. Arrival alone is
          // not enough: another scene can be loaded once the transition is finished.
          const bool arrived = scenes->IsCurrentSceneIndex(SceneIndexEnum::IntroVideo) ||
                               scenes->IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView);
          return arrived && scenes->IsAvailableForTransition();
        },
        "the first screen");
  }

  // Login runs as a coroutine that waits for an account to be chosen, so the tap comes after its
  // start, and ten frames let the rest complete.
  void LogInAs(const std::string& name) {
    CoroutineUtils::Start(SocialUserManager::Login());
    player.Tap(name);
    player.Frames(10);
  }

  void Restart() {
    player.Restart();
    Park();
  }

  // Declared before the journey and thus destroyed after it, so the listener that writes into this
  // list cannot outlive it.
  std::vector<std::string> opened;
  Journey player;
};

TEST(SignIn, ADeclinedSignInIsNotOfferedAgainUntilThePlayerAsksForAchievements) {
  Journey player;
  player.AllowError("Login Failure");
  GiveAge(player, 12);
  player.Tap("GamesSignInDecline");
  WaitForStartUp(player);
  player.Frames(2);
  // The offer is remembered in the profile, which is why the restarted game goes without it.
  EXPECT_TRUE(Profile().SocialSignInShown);
  player.Restart();
  WaitForStartUp(player);
  EXPECT_FALSE(player.CanTap("GamesSignInAccept"));

  // Put into the profile while nobody is signed in, so the achievement tied to it has to be caught
  // up on once the sign-in succeeds.
  Profile().PassiveMissionStates.Set("MI012",
                                     std::make_shared<ProfilePassiveMissionData>(PassiveMissionStates::Killed));
  SocialManager::Instance()->showAchievements();
  player.Tap("GamesSignInAccept");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("Behind the Scenes"));
  player.ExpectTidyScreen();
  SocialManager::Instance()->OnAchievement(SocialManager::c_achWoodenID);
  const auto& games = Slot<providers::LocalGamesService>();
  EXPECT_TRUE(games.IsUnlocked("curavale.behind_the_scenes"));
  EXPECT_TRUE(games.IsUnlocked("curavale.wooden_scalpel"));
  // An achievement that was not earned stays locked, so the catching up does not simply unlock
  // everything.
  EXPECT_FALSE(games.IsUnlocked("curavale.second_wind"));
}

TEST_F(Social, ALoginThatComesToNothingDoesNotStayInProcess) {
  int finished = 0;
  // A login can end without a user in three ways: cancelled, refused or unanswered. Each must call
  // back once and clear the running state, or a later login would find one still in progress.
  CoroutineUtils::Start(SocialUserManager::Login({kNoOwner, [&] { ++finished; }}));
  EXPECT_TRUE(SocialUserManager::InLoginProcess());
  player.Tap("SocialCancel");
  player.Frames(5);
  EXPECT_FALSE(SocialUserManager::InLoginProcess());

  player.Service("social", "fail");
  CoroutineUtils::Start(SocialUserManager::Login({kNoOwner, [&] { ++finished; }}));
  player.Until("BaseSmallPopUp");
  EXPECT_FALSE(SocialUserManager::InLoginProcess());
  EXPECT_EQ(finished, 2);
  EXPECT_FALSE(InitializationManager::Instance()->IsServerLoadingOverlayShowing());

  player.Service("social", "silent");
  CoroutineUtils::Start(SocialUserManager::Login({kNoOwner, [&] { ++finished; }}));
  // With a silent service nothing but the login's own time limit can end it.
  player.WaitFor([&] { return finished == 3; }, "the login to be given up");
  EXPECT_FALSE(SocialUserManager::InLoginProcess());
}

TEST_F(Social, InvitedFriendsWhoBeginToPlayAreCountedOnce) {
  LogInAs("Robin Ashby");
  const auto social = SocialUserManager::Instance();
  EXPECT_EQ(Profile().SocialUser->name, "Robin Ashby");
  EXPECT_EQ(social->GetFriendsPlayingAmount(), 3);
  for (int request = 0; request < 2; ++request) {
    SocialUserManager::Request();
    player.Tap("Wren Holloway");
    player.ExpectTidyScreen();
    player.Tap("SocialSend");
    player.Frames(5);
  }
  // An invitation that was sent is not yet a player, so the count stays at 0 until the friends
  // have begun to play.
  EXPECT_EQ(social->GetFriendsInstalledGameByInviteAmount(), 0);
  player.Wait(65);
  EXPECT_EQ(social->GetFriendsInstalledGameByInviteAmount(), 2);
  // Two conversions for two friends: fetching the list again must not report them a second time.
  EXPECT_THAT(Drain(Slot<providers::LocalAttribution>()),
              Contains(HasSubstr("socialInviteConvertedInInstall")).Times(2));
  // The save keeps who the player is on the network but not the token of the login.
  EXPECT_THAT(Preferences::GetString("localSave"),
              testing::AllOf(HasSubstr("social-robin"), testing::Not(HasSubstr("local-token"))));

  player.Service("social", "fail");
  // A failed fetch leaves the known list as it was: the three earlier friends and the two who
  // joined.
  social->FetchFriendsPlaying(true);
  player.Frames(3);
  EXPECT_EQ(social->FriendList.size(), 5u);
}

TEST_F(Social, ATierIsPaidOnceAndOnlyIfAllOfItCanBe) {
  player.AllowError("The invite reward");
  const auto tier = Design().FriendInviteRewardsDataMap.At("FriendInvite_1");
  // A copy, so that the design's own row stays intact for the valid claims below. Its second
  // amount cannot be read as a number.
  auto broken = std::make_shared<FriendInviteRewardsEntry>(*tier);
  broken->rewardamounts[1] = "five";
  const auto social = SocialUserManager::Instance();
  // The broken tier goes first. Since the intact one can still be claimed after it, the refusal
  // has not marked the tier as taken.
  EXPECT_FALSE(social->ClaimFriendInviteReward(broken));
  EXPECT_TRUE(social->ClaimFriendInviteReward(tier));
  EXPECT_FALSE(social->ClaimFriendInviteReward(tier));
  // The single successful claim accounts for both events; a partial payment or a repeated one
  // would raise the number.
  EXPECT_THAT(Drain(Slot<providers::LocalAttribution>()), Contains(HasSubstr("SocialInviteRewardT1")).Times(2));
}

class Merge : public Social {
 protected:
  // Replaces the parent's version without parking, so the choice is met on the game's own first
  // screen.
  void SetUp() override {
    StartWithConsent(player);
    WaitForFirstScreen();
  }
  void ReachTheChoice() {
    LogInAs("Sam Rivers");
    player.Until("CrossDeviceSyncPopUp");
  }
  // The pop-up's accept button stands for the device's copy and its decline button for the
  // account's.
  void Choose(bool local) {
    const auto choice = PopUps().CurrentPopUpController;
    if (local) return choice->OnAcceptButton();
    choice->OnDeclineButton();
  }
  // Both flags have to be clear before the start-up is waited for, or the wait could be satisfied
  // by the game that is about to be replaced.
  void WaitForRestart() {
    player.WaitFor(
        [] { return !SocialUserManager::Instance()->MergeActive && !SocialUserManager::Instance()->OnReload; },
        "the restart", 60);
    WaitForStartUp(player);
  }
};

TEST_F(Merge, KeepingTheAccountsCopyRestartsOnIt) {
  // Marks the device's copy, so that the flag tells afterwards which of the two is in use.
  Profile().SetRated();
  ReachTheChoice();
  Choose(/*local=*/false);
  WaitForRestart();
  EXPECT_EQ(player.Amount("HardCurrency"), 180);
  EXPECT_FALSE(Profile().Rated);
}

TEST_F(Merge, AnUnansweredChoiceIsOfferedAgainAndTheDevicesCopyCanBeKept) {
  Profile().SetRated();
  const int gems = player.Amount("HardCurrency");
  ReachTheChoice();
  // The choice is sent to a backend that does not answer. The player is told so, and accepting
  // that message brings the same choice back instead of settling it.
  player.Service("backend", "silent");
  Choose(/*local=*/true);
  player.Until("BaseSmallPopUp");
  player.Tap("AcceptButton");
  player.Until("CrossDeviceSyncPopUp");
  player.Service("backend", "ok");
  Choose(/*local=*/true);
  WaitForRestart();
  // The gems noted at the beginning and the rated mark both show that the device's copy was kept.
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
  EXPECT_TRUE(Profile().Rated);
}

TEST_F(Social, ASharedResultTakesTheBandOfItsScore) {
  LogInAs("Robin Ashby");
  // Both limits belong to the lower band: 0.33 is still poor and 0.66 still average, while 0.67 is
  // already great.
  for (const float score : {0.33f, 0.66f, 0.67f}) {
    FacebookManager::Instance()->OnShareOperationResults(score);
    player.Tap("SocialPost");
    player.Frames(3);
  }
  std::vector<std::string> pictures;
  for (const auto& post : Slot<providers::LocalSocialNetwork>().feed) pictures.push_back(post.picture);
  EXPECT_THAT(pictures, ElementsAre("services/share-poor", "services/share-average", "services/share-great"));
}

TEST_F(Social, TheLikePopUpWaitsItsDelayAndNeverReturnsOnceAccepted) {
  const auto facebook = FacebookManager::Instance();
  // Asks for the pop-up and gives it a second to appear; the answer is whether it is then on top.
  const auto shows = [&] {
    facebook->OnCheckDisplayLikePopUp();
    player.Wait(1);
    return player.Top() == "FacebookLikePopUp";
  };
  facebook->StartLikePopUpTimer();
  EXPECT_FALSE(shows());
  // A start at tick 0 lies so far back that the delay has passed, without moving the clock.
  Profile().FacebookLikePopupStartLapseTicks = 0;
  ASSERT_TRUE(shows());
  player.ExpectTidyScreen();
  player.Tap("Not now");
  EXPECT_FALSE(shows());
  // "Not now" began the delay afresh, so its start is moved back once more.
  Profile().FacebookLikePopupStartLapseTicks = 0;
  ASSERT_TRUE(shows());
  player.Tap("Like");
  // Liking needs a login first, hence the choice of an account; the page opens after that.
  player.Tap("Robin Ashby");
  EXPECT_FALSE(shows());
  EXPECT_THAT(opened, ElementsAre("https://social.example/curavale"));
}

class RateUs : public Social {
 protected:
  bool Prompts(int level) {
    // The mission is set the same way in each call, so the level alone separates Prompts(5) from
    // Prompts(6).
    Profile().PlayerRankAndLevel->Level = level;
    if (const auto mission = MissionManager::Instance()->missionStatus.Get("SD003"))
      mission->missionState = MissionStates::Killed;
    if (!RateUsManager::Instance()->checkForRateUsPopUp()) return false;
    player.Until("RateUsPopUp");
    return true;
  }
};

TEST_F(RateUs, LaterLastsOneRunAndARatingForEver) {
  EXPECT_FALSE(Prompts(5));
  ASSERT_TRUE(Prompts(6));
  player.Tap("Later");
  EXPECT_FALSE(Prompts(6));
  // Back below the required level, so that the restarting game does not prompt by itself before
  // the test asks.
  Profile().PlayerRankAndLevel->Level = 5;
  Restart();
  ASSERT_TRUE(Prompts(6));
  player.Tap("Star3");
  // The second tap comes too late: the mail speaks of 3 stars, so the first star counts.
  player.Tap("Star5");
  // The address is opened after a short delay, not at the tap.
  player.Wait(2);
  EXPECT_THAT(
      opened,
      ElementsAre("mailto:feedback@curavale.example?subject=I%20rate%20Curavale%20with%203%20stars%2C%20because"));
  Restart();
  // A rating is kept beyond the run, unlike "Later", which was forgotten at the restart above.
  EXPECT_FALSE(Prompts(6));
}

TEST_F(RateUs, FiveStarsOpenTheStorePage) {
  ASSERT_TRUE(Prompts(6));
  player.Tap("Star5");
  player.Wait(2);
  // Five stars lead to the store, where three led to a feedback mail.
  EXPECT_THAT(opened, ElementsAre(HasSubstr("store.example")));
  EXPECT_NE(player.Top(), "RateUsPopUp");
}

}  // namespace

}  // namespace game
