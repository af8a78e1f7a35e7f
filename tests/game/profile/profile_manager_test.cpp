/*
 * Runs the profile inside the whole game and checks what survives loading, saving, restarts and
 * kills. The fixture drives the game through a Journey and waits until it is ready; tests then
 * prepare the local and backend copies, reload or restart, and read the profile back. Whatever the
 * running game might still write can overwrite prepared storage, so saving is switched off before
 * storage is changed ahead of a restart. The last tests cover levelling up and the dialog that
 * lets the player choose between two saves.
 */
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/consistency/game_state.h"
#include "game/maker_sdk/data/responses.h"
#include "game/profile/cross_device/cross_device_warning_pop_up.h"
#include "game/profile/profile_fixture.h"
#include "game/services/social/social_user_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "support/journey.h"

namespace game {
namespace {

// The profile in the real game, with its backend and storage.
class RunningProfile : public testing::Test {
 protected:
  RunningProfile() { WaitUntilLoaded(); }

  // Runs up to 3600 frames in steps of 10 and accepts whichever start-up dialog can be tapped, in
  // any order. The fatal assertion needs a function returning void, so the constructor calls this
  // instead of asserting itself. A failure leaves only this function, and the caller carries on.
  void WaitUntilLoaded() {
    for (int frame = 0; frame < 3600 && !IsGameReady(); frame += 10) {
      player.Frames(10);
      for (const char* button : {"AgeAccept", "ConsentAgree", "GamesSignInAccept"}) {
        if (player.CanTap(button)) player.Tap(button);
      }
    }
    ASSERT_TRUE(IsGameReady()) << player.Top();
  }

  static void StoreCopies(const std::string& local, const std::string& remote) {
    Preferences::SetString(ProfileManager::kLocalSaveKey, local);
    GameState::SaveProfile(remote);
  }

  // Leaves storage as an older version would have, and starts on it.
  void RestartOn(const std::function<void()>& store) {
    // Must come first, or the running game could save over the storage prepared below. Both copies
    // are then emptied, so the restart finds just what the store function writes.
    ProfileManager::Instance()->ProfileSave = false;
    StoreCopies("", "");
    store();
    player.Restart();
    WaitUntilLoaded();
  }

  testing_support::Journey player;
};

TEST_F(RunningProfile, ChoosesBetweenTheCopies) {
  const auto copy = [](const char* name, int time, bool overrideFlag = false) {
    return Json::Object(
               {{"PlayerName", name}, {"SaveTimeStampTicks", time}, {"OverrideLocalProfileWithRemote", overrideFlag}})
        .Dump();
  };
  // The later time wins, and a flag on either side makes the remote copy win even when it is
  // older. At 2 against 1 the flag is used up and cleared; at 2 against 2 the remote copy is taken
  // and its flag stays. Empty, "null" or broken text counts as no copy, and two empty objects fall
  // back to the per-key preferences.
  const struct {
    std::string local, remote, chosen;
    bool flagStays = false;
  } cases[] = {
      {"{}", "{}", "per-key"},
      {"{}", copy("remote", 1), "remote"},
      {copy("local", 1), "", "local"},
      {copy("local", 2), copy("remote", 1), "local"},
      {copy("local", 2), copy("remote", 2, true), "remote", true},
      {copy("local", 2), copy("remote", 1, true), "remote"},
      {copy("local", 2, true), copy("remote", 1), "remote"},
      {"{\"PlayerName\":", copy("remote", 1), "remote"},
      {copy("local", 1), "null", "local"},
  };
  // The case with cut-off JSON logs this error on purpose.
  player.AllowError("cannot be read");
  Preferences::SetString("_playerName", "per-key");
  for (const auto& each : cases) {
    StoreCopies(each.local, each.remote);
    ProfileManager::Instance()->LoadProfile();
    EXPECT_EQ(Profile().PlayerName, each.chosen) << each.local << " against " << each.remote;
    EXPECT_EQ(Profile().OverrideLocalProfileWithRemote, each.flagStays) << each.local << " against " << each.remote;
  }
  // Unreadable text is not thrown away: it is kept unchanged under a key worked out from the text
  // itself.
  EXPECT_EQ(Preferences::GetString(ProfileManager::KeptCopyKey("{\"PlayerName\":")), "{\"PlayerName\":");
}

TEST_F(RunningProfile, ANewerGamesSaveIsKeptWholeAndThePlayerTold) {
  const std::string newer = R"({"PlayerName": "Robin", "LatestGameVersion": "99.1", "Helicopters": 2})";
  StoreCopies(newer, newer);
  ProfileManager::Instance()->LoadProfile();
  EXPECT_EQ(Profile().PlayerName, "Robin");
  EXPECT_TRUE(player.Sees("a whole copy has been kept"));
  // Saving rewrites the ordinary copy in this game's format, so the kept copy must still match the
  // original text character for character.
  ProfileManager::Instance()->SaveProfile();
  EXPECT_EQ(Preferences::GetString(ProfileManager::KeptCopyKey(newer)), newer);
}

TEST_F(RunningProfile, WritesNothingWhileSavingIsOffOrTheRecordWasNotLoaded) {
  const auto manager = ProfileManager::Instance();
  // This is not valid save data, so any write to the key would show. Three saves are tried: one
  // with the argument true, one with saving off, and one through a setter after a load with false.
  StoreCopies("untouched", "");
  manager->SaveProfile(true);
  manager->ProfileSave = false;
  manager->SaveProfile();
  // Switched on again so that the last attempt is stopped by the way the record was loaded and not
  // by this switch.
  manager->ProfileSave = true;
  manager->LoadProfile("{}", false);
  Profile().SaveSocialSignInShown(true);
  EXPECT_EQ(Preferences::GetString(ProfileManager::kLocalSaveKey), "untouched");
}

TEST_F(RunningProfile, ANewHospitalIsBuiltAndStaffedAndComesBackFromTheBackendAlone) {
  // In this raw string \n is a backslash and a letter, not a line break. Together with the quotes,
  // the lone backslash and the accented letter it tests escaping on the way out and back.
  const std::string name = R"(St "Ann\n's" \ Hôpital)";
  const auto row = Design().HospitalEntriesData.At(kMain);
  Profile().CreateNewHospital(kMain);
  player.Frames(5);
  Profile().UpdateHospitalName(kMain, name);
  Profile().UpdateIsMusicEnabled(false);
  ProfileManager::Instance()->SaveProfile();
  // Saving goes off after the save and before the key is deleted; otherwise the game could write
  // the local copy again and the restart would not depend on the backend alone.
  ProfileManager::Instance()->ProfileSave = false;
  Preferences::DeleteKey(ProfileManager::kLocalSaveKey);
  player.Restart();
  WaitUntilLoaded();

  EXPECT_EQ(Profile().FindHospital(kMain)->HospitalName, name);
  EXPECT_FALSE(Profile().IsHospitalLocked(kMain) || Profile().IsMusicEnabled);
  EXPECT_EQ(Profile().StaffOwned.size(), row->stafftoassign.size());
  const auto room = ProfileManager::Instance()->GetDepartmentData(kMain, row->deptroomtouse[0]);
  ASSERT_TRUE(room);
  EXPECT_FALSE(room->IsUnderConstruction());
  EXPECT_EQ(Profile().GetOwnedDepartmentSkinAmount(room->CurrentDepartmentSkinId), 1);
  const int worker = Profile().GetStaffProfileDataByType(row->stafftoassign[0])->StaffID;
  EXPECT_EQ(ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(worker), room);
}

TEST_F(RunningProfile, WalletAndHospitalAgreeAfterAKillAtAnyMoment) {
  // Each room costs exactly one unit of cash, so the number of these rooms is also the amount that
  // must be missing from the wallet. It doubles as the next free room number.
  const auto paidRooms = [] { return Profile().GetOwnedRoomAmount(DepartmentType::COVERED, "PAID"); };
  const int cashAtFirst = player.Amount("SoftCurrency");
  const int spentAtFirst = Profile().SoftCurrencyData.currency_spent;
  // The fixed seed makes the run of rooms and frames the same each time, so a failure can be
  // repeated.
  Random random(7);
  for (int kill = 0; kill < 8; ++kill) {
    // Like building, this pays and changes the profile without asking for a save.
    for (int rooms = random.Range(1, 3); rooms > 0; --rooms) {
      // No frame runs between the payment and the room, so a kill falls before or after the pair,
      // not between its halves.
      GameData::Currencies()->Item(CurrencyTypes::SoftCurrency)->Balance(-1, "Item Bought", "Test");
      ProfileManager::Instance()->CreateNewDepartmentEntry("PAID", paidRooms(), DepartmentType::COVERED);
      player.Frames(random.Range(0, 4));
    }
    player.KillAndRestart();
    WaitUntilLoaded();
    // Progress may be lost in a kill, but wallet and profile must lose the same amount. If three
    // rooms were bought and two survive, the cash must be down by two as well.
    ASSERT_EQ(cashAtFirst - player.Amount("SoftCurrency"), paidRooms());
    ASSERT_EQ(Profile().SoftCurrencyData.currency_spent - spentAtFirst, paidRooms());
  }
  // Without this, a game that lost every purchase would pass with 0 equal to 0.
  EXPECT_GT(paidRooms(), 0);
}

TEST_F(RunningProfile, PlayGoesOnFromEitherOldFormat) {
  player.AllowError("RETIRED_MISSION");
  // The first format spreads the profile over separate preferences, the second is one JSON text in
  // the local copy. Both must lead to the same hospital, staff and reception.
  const std::function<void()> formats[] = {[] { StorePreferences(Json::Parse(ReadSave("per_key.json"))); },
                                           [] { StoreCopies(ReadSave("single_hospital.json"), ""); }};
  for (const auto& store : formats) {
    // The inventory decides who is on the staff.
    GameData::Items()->Item("Nurse_Barry")->ForceBalance(1, "Item Bought", "Test");
    player.Frames(2);
    RestartOn(store);
    player.Wait(2);
    EXPECT_EQ(Profile().FindHospital(kMain)->HospitalName, "Old Elm Clinic");
    EXPECT_EQ(Profile().GetStaffProfileDataByID(1)->InHospitalId, kMain);
    const auto reception = ProfileManager::Instance()->GetDepartmentData(kMain, 201);
    ASSERT_TRUE(reception);
    EXPECT_EQ(reception->Level, 2);
    EXPECT_EQ(reception->CurrentDepartmentSkinId, "DEFAULT_RECEPTION");
    EXPECT_EQ(ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(1), reception);
  }
}

TEST_F(RunningProfile, OneCallGainsOneLevelAndKeepsTheExcessReputation) {
  const auto design = DataManager::Instance();
  // Takes the row by value so that its type can be deduced for the shared pointer the table holds.
  const auto set = [](auto& table, int key, auto row) { table.Set(key, std::make_shared<decltype(row)>(row)); };
  design->PlayerLevelDataMap.Clear();
  set(design->PlayerLevelDataMap, 2, PlayerLevelEntry{.level = 2, .levelreputationrequirement = 1000});
  set(design->PlayerLevelDataMap, 3, PlayerLevelEntry{.level = 3, .levelreputationrequirement = 1500});
  design->PlayerRankDataMap.Clear();
  // Gives the pairs 1 and 1, 2 and 3, 3 and 5, so rank 2 comes with level 3 and rank 3 would need
  // level 5.
  for (const int rank : {1, 2, 3}) set(design->PlayerRankDataMap, rank, PlayerRankEntry{rank, rank * 2 - 1});
  Profile().ReputationData.currency_collected = 2500;

  // 2500 would pay for both levels, but each call takes one: 2500 - 1000 leaves 1500 at level 2,
  // and 1500 - 1500 leaves 0 at level 3. The third call finds no further level and changes
  // nothing.
  const struct {
    int level, rank, reputation;
  } steps[] = {{2, 1, 1500}, {3, 2, 0}, {3, 2, 0}};
  for (const auto& step : steps) {
    Profile().savePlayerRankAndLevel();
    EXPECT_EQ(Profile().PlayerRankAndLevel->Level, step.level);
    EXPECT_EQ(Profile().PlayerRankAndLevel->Rank, step.rank);
    EXPECT_EQ(ReputationHandler::GetReputation(), step.reputation);
  }
}

TEST_F(RunningProfile, TheChoiceBetweenSavesShowsBothSidesAndIgnoresOutsideTaps) {
  const auto side = [](const char* device, int hour, int cash, std::vector<const char*> items) {
    auto data = std::make_shared<MergeConflictData>();
    data->metaData = {.clientTime = DateTime(2027, 3, 9, hour).ToUnixMilliseconds(), .deviceModel = device};
    for (const char* name : {"SoftCurrency", "HardCurrency", "Reputation"}) {
      PlayerCurrency& currency = data->playerData.Wallet.Currencies.emplace_back();
      currency.name = name;
      // Passes on the current amount and divides it by 100 for the next currency: 1234567 gives
      // 1234567, 12345 and 123.
      currency.currentBalance = std::exchange(cash, cash / 100);
    }
    for (const char* name : items) data->playerData.Inventory.Items.emplace_back().name = name;
    return data;
  };
  player.Wait(10);
  const auto accounts = SocialUserManager::Instance();
  accounts->MergeActive = true;
  accounts->LocalMergeData = side("Desktop", 9, 950, {"Nurse_A"});
  accounts->RemoteMergeData = side("Kitchen laptop", 15, 1234567, {"Doctor_A", "Plastic_Surgeon_B", "EnergyGold"});
  std::string kept;
  const auto model = std::make_shared<CrossDeviceWarningPopUpModel>();
  // Accepting means the local save and declining the remote one. Both callbacks write to a local
  // variable by reference, so the choice can be read after the tap.
  model->onAcceptAction = {kNoOwner, [&] { kept = "local"; }};
  model->onDeclineAction = {kNoOwner, [&] { kept = "remote"; }};
  PopUps().ShowPopUp(model);
  player.Until("CrossDeviceSyncPopUp");
  player.Wait(1);

  player.ExpectTidyScreen();
  for (const char* text : {"1,234,567", "950", "2027-03-09 03:00", "Kitchen laptop"})
    EXPECT_TRUE(player.Sees(text)) << text;
  // The doctor and the surgeon count as staff, while EnergyGold in the same inventory does not.
  EXPECT_EQ(CrossDeviceSaveCard::Summary::Of(*accounts->RemoteMergeData).staffOwned, 2);
  const auto dialog = PopUps().CurrentPopUpController->object;
  // The remote save is from hour 15 and the local one from hour 9, so only the remote card carries
  // the marker.
  EXPECT_FALSE(dialog->FindDescendant("local")->FindDescendant("Newest")->IsActiveSelf());
  EXPECT_TRUE(dialog->FindDescendant("remote")->FindDescendant("Newest")->IsActiveSelf());
  // A tap outside the cards must neither choose a side nor close the dialog, since the next tap
  // still needs its button.
  player.Tap(Vec2(20, 360));
  EXPECT_EQ(kept, "");
  player.Tap("KeepRemote");
  EXPECT_EQ(kept, "remote");
}

}  // namespace
}  // namespace game
