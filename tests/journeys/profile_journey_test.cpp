// What the player has earned, through levels, restarts, kills and a change of account.

#include "engine/storage/preferences.h"
#include "engine/storage/storage.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/profile_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "support/journey.h"
#include "support/shortcuts.h"

namespace game {
namespace {

using namespace testing_support;

constexpr const char* kMain = "MAIN_HOSPITAL";

void OpenGems(Player& player) {
  player.Tap("HudStore");
  player.Tap("Tab_Gems");
  player.Wait(0.5f);
}

void WatchForGems(Player& player) {
  player.Tap("Offer_AdvertGems");
  player.WaitFor([&] { return player.CanTap("AdvertClose") || player.CanTap("WatchAdvert"); }, "the advert", 60);
  if (player.CanTap("WatchAdvert")) player.Tap("WatchAdvert");
  player.WaitFor([&] { return player.CanTap("AdvertClose"); }, "the end of the advert", 60);
  player.Tap("AdvertClose");
  player.Wait(2);
  if (player.Top() != "StoreScene") player.Back();
  player.Until("StoreScene", 5);
}

TEST(ProfileJourney, ALevelThatRefillsLeavesNobodyTiredAndKeepsTheExcess) {
  Journey player(StartingPoint::TutorialDone);
  for (const auto& member : Profile().StaffOwned) member->updateEnergy(-member->EnergyMaximumFloat / 2);
  ReputationHandler::UpdateReputation(ReputationHandler::GetReputationNeededForRankUp() + 25, true, "Gift", "Test");
  player.WaitFor([] { return Profile().PlayerRankAndLevel->Level == 4; }, "the level");

  for (const auto& member : Profile().StaffOwned) EXPECT_TRUE(member->isAtFullEnergy()) << member->StaffTypeID;
  player.KillAndRestart();
  ReachHospital(player);
  EXPECT_EQ(Profile().PlayerRankAndLevel->Level, 4);
  EXPECT_TRUE(player.Sees("25/400"));
}

TEST(ProfileJourney, TheFreeGemsRunOutAndComeBackAfterTheirHours) {
  Journey player(StartingPoint::TutorialDone);
  const int maxAds = InitializationManager::Instance()->VorluConfig->maxAds;
  const int hours = InitializationManager::Instance()->VorluConfig->hourLapse;
  const int gems = player.Amount("HardCurrency");
  OpenGems(player);
  for (int watched = 0; watched < maxAds; ++watched) WatchForGems(player);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 2 * maxAds);
  EXPECT_FALSE(player.Sees("Watch"));

  ReopenHospital(player, 3600);
  OpenGems(player);
  EXPECT_TRUE(player.Sees(fmt::format("{:02}:59:", hours - 2)));
  player.ExpectTidyScreen();

  ReopenHospital(player, (hours - 1) * 3600);
  OpenGems(player);
  WatchForGems(player);
  EXPECT_TRUE(Profile().IsVideoAdAvailable(kMain));
}

TEST(ProfileJourney, MinimisingSavesWhatAKillWouldOtherwiseLose) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerName = "Ash";
  Slot<World>().SetPaused(true);
  Slot<Storage>().Commit();
  player.KillAndRestart();
  WaitForStartUp(player);
  EXPECT_EQ(Profile().PlayerName, "Ash");
}

TEST(ProfileJourney, ThePlayerIsToldWhenNoCopyCanBeRead) {
  for (const bool remoteIsReadable : {true, false}) {
    Journey player(StartingPoint::TutorialDone);
    player.AllowError("cannot be read");
    ProfileManager::Instance()->ProfileSave = false;
    Preferences::SetString(ProfileManager::kLocalSaveKey, "{broken");
    if (!remoteIsReadable) Nexaro::Instance()->SetPrivateGameState("{broken too");
    player.Restart();
    WaitForStartUp(player);
    player.Wait(1);
    EXPECT_EQ(Profile().PlayerName == "Robin", remoteIsReadable);
    EXPECT_EQ(player.Sees("could not be read"), !remoteIsReadable);
  }
}

TEST(ProfileJourney, AnEmergencyRoomSavedOnTheGroundFloorMovesUpstairs) {
  Journey player(StartingPoint::TutorialDone);
  const auto profile = ProfileManager::Instance();
  const auto rooms = Profile().DepartmentsOwned.size();
  profile->CreateNewDepartmentEntry("MAIN_HOSPITAL", 103, DepartmentType::EMERGENCY_ROOM);
  profile->CreateNewDepartmentEntry("MAIN_HOSPITAL", 104, DepartmentType::EMPTY);
  ReopenHospital(player, 600);

  EXPECT_EQ(Room(301)->departmentType, DepartmentType::EMERGENCY_ROOM);
  EXPECT_FALSE(Room(301)->IsClosedForWorks());
  EXPECT_FALSE(Profile().FindDepartment("MAIN_HOSPITAL", 104));
  EXPECT_EQ(Profile().DepartmentsOwned.size(), rooms + 2);
}

TEST(ProfileJourney, AMovedEmergencyRoomTakesTheMiddleOfAFloorWhereItMayBeBuiltThere) {
  Journey player(StartingPoint::TutorialDone);
  const auto profile = ProfileManager::Instance();
  const auto saveOnTheGroundFloor = [&](const char* hospital, DepartmentType type) {
    profile->CreateNewDepartmentEntry(hospital, 103, type);
    profile->CreateNewDepartmentEntry(hospital, 104, DepartmentType::EMPTY);
  };
  saveOnTheGroundFloor(kMain, DepartmentType::EMERGENCY_ROOM);
  for (const int room : {301, 401, 404}) profile->CreateNewDepartmentEntry(kMain, room, DepartmentType::WARD);
  saveOnTheGroundFloor("BEACH_HOSPITAL", DepartmentType::BEACH_EMERGENCY_ROOM);
  profile->CreateNewDepartmentEntry("BEACH_HOSPITAL", 301, DepartmentType::BEACH_WARD);
  ReopenHospital(player, 600);

  ASSERT_TRUE(Profile().FindDepartment(kMain, 402));
  EXPECT_EQ(Room(402)->departmentType, DepartmentType::EMERGENCY_ROOM);
  const auto inTheBay = Profile().FindDepartment("BEACH_HOSPITAL", 303);
  ASSERT_TRUE(inTheBay);
  EXPECT_EQ(inTheBay->Type, DepartmentType::BEACH_EMERGENCY_ROOM);
}

TEST(ProfileJourney, AResetOpensANewHospital) {
  Journey player(StartingPoint::TutorialDone);
  CoroutineUtils::Start(ProfileManager::Instance()->ResetProfile(true));
  player.Wait(1);
  WaitForHospital(player);
  player.Wait(3);
  EXPECT_EQ(Profile().PlayerRankAndLevel->Level, 1);
  EXPECT_TRUE(Room(201));
  EXPECT_EQ(Profile().GetOwnedRoomAmount(DepartmentType::WARD, kMain), 0);
}

class KeptSave : public testing::TestWithParam<bool> {};

TEST_P(KeptSave, IsTheOneThatLoadsAfterALogin) {
  const bool keepLocal = GetParam();
  Journey player(StartingPoint::TutorialDone);
  for (const char* button : {"HudMenu", "HudSocial", "Connect", "Sam Rivers"}) player.Tap(button);
  // As a check of the clock does that the question cuts off.
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  player.Until("CrossDeviceSyncPopUp");
  EXPECT_FALSE(VorluSDKInitializer::Instance()->IsServerLoadingOverlayShowing());
  player.Tap(Vec2(20, 700));
  player.Back();
  player.Wait(1);
  player.Until("CrossDeviceSyncPopUp", 1);
  player.ExpectTidyScreen();
  player.Tap(keepLocal ? "KeepLocal" : "KeepRemote");
  WaitForHospital(player);
  player.Wait(2);

  EXPECT_EQ(player.Amount("HardCurrency"), keepLocal ? 50 : 180);
  EXPECT_EQ(Profile().PlayerName == "Robin", keepLocal);
  EXPECT_TRUE(ProfileManager::Instance()->GetDepartmentData(kMain, 201));
  EXPECT_TRUE(ProfileManager::Instance()->ProfileSave);
}

INSTANTIATE_TEST_SUITE_P(ProfileJourney, KeptSave, testing::Bool());

}  // namespace
}  // namespace game
