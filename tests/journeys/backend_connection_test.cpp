/*
 * Plays the link between the game and its backend through whole runs: a backend that cannot be
 * reached, progress that survives a restart, and an account that is left and joined again. Each
 * test answers the first questions itself, since what appears between them depends on the
 * connection. Changes go in through the game's own data classes and are checked after start-up has
 * run again, so what is seen must have been stored and loaded.
 */
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/content_data/store/data_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/local_profile_data.h"
#include "game/services/social/social_user_manager.h"
#include "support/journey.h"
#include "support/shortcuts.h"

namespace {

using namespace game;
using namespace testing_support;

TEST(BackendConnection, AnUnreachableBackendIsRetriedThreeTimesAndThenByThePlayer) {
  // A refused call and one that gets no reply must both lead the player through the same steps at
  // the same times.
  for (const char* behaviour : {"fail", "silent"}) {
    Journey player;
    player.AllowError("Error retrieving");
    player.Service("backend", behaviour);
    player.Tap("AgeAccept");
    player.Tap("ConsentAgree");
    // Nothing about the trouble may be shown after 4 seconds, the notice must be there after 14,
    // and the retry message within 3 more.
    player.Wait(4);
    EXPECT_FALSE(player.Sees("Finding your records"));
    player.Wait(10);
    EXPECT_TRUE(player.Sees("Finding your records"));
    EXPECT_THAT(player.PopUps(), testing::IsEmpty());
    player.Until("BaseSmallPopUpNotClose", 3);
    player.ExpectTidyScreen();

    player.Tap("AcceptButton");
    player.Wait(1);
    // The backend is still down, so the retry fails and the message has to come back.
    EXPECT_EQ(player.Top(), "BaseSmallPopUpNotClose");
    player.Service("backend", "ok");
    player.Tap("AcceptButton");
    player.Tap("GamesSignInAccept");
    WaitForStartUp(player);
    EXPECT_THAT(player.PopUps(), testing::IsEmpty());
  }
}

TEST(BackendConnection, TheBalancesAndTheUserOutliveTheRun) {
  Journey player;
  for (const char* button : {"AgeAccept", "ConsentAgree", "GamesSignInAccept"}) player.Tap(button);
  WaitForStartUp(player);
  const std::string user = Nexaro::Instance()->GetNexaroUserId();
  const int cash = player.Amount("SoftCurrency");
  // Balance adds to what is there, which is why cash + 25 is expected after the restart.
  GameData::Currencies()->Item(CurrencyTypes::SoftCurrency)->Balance(25, PlayerDataUpdateReasons::Collection, "Test");

  player.Restart();
  WaitForStartUp(player);
  EXPECT_EQ(Nexaro::Instance()->GetNexaroUserId(), user);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash + 25);
}

TEST(BackendConnection, LoggingOutStartsAfreshAndLoggingInAgainBringsTheAccountBack) {
  Journey player;
  const auto logIn = [&] {
    CoroutineUtils::Start(SocialUserManager::Login());
    player.Tap("Robin Ashby");
    player.Wait(1);
  };
  const auto waitForRestart = [&] {
    // Both signs of the reload must clear first; start-up of the previous run might otherwise be
    // taken for the new one.
    player.WaitFor(
        [] { return !SocialUserManager::Instance()->MergeActive && !SocialUserManager::Instance()->OnReload; },
        "the restart");
    WaitForStartUp(player);
    player.Wait(1);
  };
  for (const char* button : {"AgeAccept", "ConsentAgree", "GamesSignInAccept"}) player.Tap(button);
  WaitForStartUp(player);
  player.Wait(1);
  const std::string hired = Design().StaffConfigurationDataMap.Keys().back();
  // The item's balance and the staff entry in the profile are stored separately, so both are set
  // here and both are checked after each restart.
  GameData::Items()->Item(hired)->Balance(1, PlayerDataUpdateReasons::Gift, "Test");
  const int staffId = Profile().AddNewStaff(hired, 7, 0, 0, "MAIN_HOSPITAL");
  logIn();

  // What the social hub does on a confirmed logout.
  SocialUserManager::Logout();
  Nexaro::Instance()->ResetData();
  VorluEventsListener::Instance()->ResetGameStateFlags();
  SocialUserManager::Instance()->ReloadApp(true);
  waitForRestart();
  EXPECT_EQ(player.Amount(hired), 0);
  EXPECT_FALSE(Profile().hasStaffProfileDataByType(hired));

  logIn();
  player.Until("CrossDeviceSyncPopUp");
  // Chooses the account's stored progress over the fresh game begun after logging out.
  player.Tap("KeepRemote");
  waitForRestart();
  EXPECT_EQ(player.Amount(hired), 1);
  EXPECT_EQ(Profile().GetStaffProfileDataByID(staffId)->Skill, 7);
}

}  // namespace
