#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/maker_sdk/nexaro.h"
#include "support/journey.h"

namespace {

using namespace game;
using testing_support::Journey;

void WaitForStartUp(Journey& player) {
  player.WaitFor(
      [] { return InitializationManager::Instance() && InitializationManager::Instance()->IsInitializationReady; },
      "the start-up");
}

TEST(BackendConnection, AnUnreachableBackendIsRetriedThreeTimesAndThenByThePlayer) {
  for (const char* behaviour : {"fail", "silent"}) {
    Journey player;
    player.AllowError("Error retrieving");
    player.Service("backend", behaviour);
    player.Tap("AgeAccept");
    player.Tap("ConsentAgree");
    player.Wait(4);
    EXPECT_FALSE(player.Sees("Finding your records"));
    player.Wait(10);
    EXPECT_TRUE(player.Sees("Finding your records"));
    EXPECT_THAT(player.PopUps(), testing::IsEmpty());
    player.Until("BaseSmallPopUpNotClose", 3);
    player.ExpectTidyScreen();

    player.Tap("AcceptButton");
    player.Wait(1);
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
  GameData::Currencies()->Item(CurrencyTypes::SoftCurrency)->Balance(25, PlayerDataUpdateReasons::Collection, "Test");

  player.Restart();
  WaitForStartUp(player);
  EXPECT_EQ(Nexaro::Instance()->GetNexaroUserId(), user);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash + 25);
}

}  // namespace
