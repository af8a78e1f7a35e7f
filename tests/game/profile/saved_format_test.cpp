/*
 * Exercises the JSON form of the player's profile: what gets written, how much a read forgives,
 * and how saves in older shapes are brought up to date. SavedFormat and OldSaves are two names for
 * one fixture, so both groups begin from the same profile and manager. The first group goes
 * straight through ToJson and FromJson. The second loads old text or preference keys first and
 * then, where a save must be upgraded, calls initAfterLoad or RunMigrations itself, so its checks
 * describe the profile after that second step.
 */
#include "game/profile/profile_fixture.h"
#include "game/profile/saving/profile_data_migration_handler.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

using SavedFormat = ProfileTest;
using OldSaves = ProfileTest;

TEST_F(SavedFormat, ANewProfileIsWrittenExactlyAsStoredCopiesExpect) {
  // Parsing and dumping the stored file removes its layout, so the two texts differ only if a key,
  // a value or the order of the written members does.
  EXPECT_EQ(Profile().ToJson(), Json::Parse(ReadSave("new_profile.json")).Dump());
}

TEST_F(SavedFormat, KeepsEveryKindOfValueThroughARoundTrip) {
  LocalProfileData& profile = Profile();
  // A null in narrativesArray keeps its place through writing and reading, which the piece ending
  // in `},null],"RecruitPurchased"` checks. In ListMissions a null is dropped on reading instead,
  // as the next test shows.
  OwnHospital(kMain)->narrativesArray = {Row<NarrativeDataEntry>({.entryid = "N1"}), nullptr};
  profile.UpdateHospitalName(kMain, R"(St "Ann\é")");
  OwnDepartment(201, DepartmentType::WARD, {1});
  // The skill of 0.1f has to appear as 0.1; widened to a double first, it would be written as
  // 0.10000000149.
  profile.AddNewStaff("Nurse_Barry", 0.1f, 0, 0, kMain);
  profile.AddNewStaffTransfer(profile.StaffOwned, 0, 5, kMain, kBeach);
  profile.UpdateEarnedCurrencyByReward(CurrencyTypes::SoftCurrency, 0);
  // This number lies beyond 2^53. Doubles of this size are 128 apart, so the final 1 would be lost
  // if the value passed through one.
  profile.SaveTimeStampTicks = 638'000'000'000'000'001;
  profile.ResetDisasterGenerationColdown(kMain);
  profile.ProfileMissionEventData.Set("E001", Row<MissionEventProfileData>({.SeenTodayEventStartPopUp = {{3, true}}}));
  // The member is saved under another name, HasSeenWorldMapUnlockPopup. Renaming the member must
  // leave that key alone, or existing saves lose the value.
  profile.HaveSeenSecondHospitalPopup = true;
  profile.SocialUser = nullptr;
  profile.FriendInviteRewardsClaimed.Set("T1", Row<FriendInviteRewardsEntry>({.friendinviterewardsid = "T1"}));

  const std::string text = profile.ToJson();
  for (const char* piece :
       {R"("HospitalName":"St \"Ann\\é\"")", R"("Efficiency":100.0,"Skill":0.1,)", R"({"SoftCurrency":0})",
        R"("HasArrived":true)", "638000000000000001", R"("2027-03-10T10:00:00Z")", R"({"3":true})",
        R"("HasSeenWorldMapUnlockPopup":true)", R"("SocialUser":null)", R"(},null],"RecruitPurchased")",
        R"({"Entryid":"N1","Screentext":[],"NARRATIVECHARACTERS":0,)",
        R"({"Friendinviterewardsid":"T1","Friendsinvitedamount":0,)"}) {
    EXPECT_THAT(text, HasSubstr(piece));
  }
  // Writing what was read back catches a value that the reader drops or changes, which the pieces
  // above cannot show.
  EXPECT_EQ(LocalProfileData::FromJson(text)->ToJson(), text);
}

TEST_F(SavedFormat, ReadsLenientlyAndNeverYieldsNullRecords) {
  // Names match whatever their case, so playerid fills PlayerID, and an unknown member is passed
  // over. A null given for a record leaves the default record in place, so code may follow
  // PlayerRankAndLevel without a check.
  const auto profile = LocalProfileData::FromJson(R"({"playerid": 5, "Unknown": [1], "IsLoaded": true,
      "ProfileMissionEventData": null, "PlayerRankAndLevel": null, "MissionStates": {"M1": null},
      "ListMissions": [null, {"id": "M2", "staffIds": [4]}], "CyclesStatistic": {"4": 2},
      "HospitalsOwned": [{"narrativesArray": [{"entryid": "N1", "narrativecharacters": 2}]}]})");
  ASSERT_TRUE(profile);
  EXPECT_EQ(profile->PlayerID, 5);
  EXPECT_EQ(profile->LatestHospitalOpened, kMain);
  // The text says true, yet the flag stays false: it describes the running game and is not taken
  // from a save.
  EXPECT_FALSE(profile->IsLoaded);
  EXPECT_EQ(profile->HospitalsOwned.at(0)->narrativesArray.at(0)->entryid, "N1");
  EXPECT_EQ(profile->PlayerRankAndLevel->Level, 1);
  EXPECT_TRUE(profile->MissionStates.empty());
  ASSERT_EQ(profile->ListMissions.size(), 1u);
  // The list has nine places whatever the save holds. One stored id fills the first, and -1 marks
  // the eight empty ones.
  EXPECT_THAT(profile->ListMissions[0]->staffIds, ElementsAre(4, -1, -1, -1, -1, -1, -1, -1, -1));
  // The key "4" is the number of DepartmentType::WARD written as text, so renumbering that enum
  // would change what old saves mean.
  EXPECT_EQ(profile->CyclesStatistic.Get(DepartmentType::WARD), 2);

  // Here leniency ends: a null document, an array at the top, text that breaks off and a value of
  // the wrong type each give a null result instead of a half-filled profile.
  for (const char* bad : {"null", "[]", R"({"PlayerID": 1)", R"({"StaffOwned": [{"StaffID": "x"}]})"}) {
    EXPECT_FALSE(LocalProfileData::FromJson(bad)) << bad;
  }
}

TEST_F(OldSaves, ASingleHospitalSaveMovesIntoTheDefaultHospital) {
  manager->LoadProfile(ReadSave("single_hospital.json"), false);
  LocalProfileData& profile = Profile();
  // Has to be set before initAfterLoad, which turns the stored advert time into an end of
  // cooldown; the check below expects that time plus these six hours.
  config->hourLapse = 6;
  profile.initAfterLoad();

  EXPECT_EQ(profile.LatestGameVersion, "1.27.3");
  const auto hospital = profile.FindHospital(kMain);
  ASSERT_TRUE(hospital);
  EXPECT_EQ(hospital->HospitalName, "Old Elm Clinic");
  EXPECT_EQ(hospital->LogoId, "L01");
  EXPECT_TRUE(hospital->HasSeenNarrative);
  EXPECT_EQ(hospital->PatientsDischarged, 41);
  EXPECT_EQ(hospital->GrindMissionsCompleted, 0);
  EXPECT_EQ(profile.GetDepartmentsbyHospital(kMain).size(), 2u);
  EXPECT_EQ(profile.StaffOwned[0]->InHospitalId, kMain);
  EXPECT_EQ(profile.StaffOwned[0]->EnergyCurrentFloat, 40);
  EXPECT_THAT(profile.HospitalExtraFloors.Keys(), ElementsAre(kMain));
  EXPECT_EQ(profile.DimensionsByHospitalId.At(kMain)->departmentSlots, 20);
  EXPECT_THAT(profile.MainNarrativeThreadByHospital.Values(), ElementsAre(3, 0));
  EXPECT_EQ(profile.GetHospitalSkinId(kBeach), "SAND");
  EXPECT_EQ(profile.VideoAdsCooldownEndingByHospital.Get(kMain), DateTime(636924384000000000).AddHours(6));
  EXPECT_TRUE(profile.IsDepartmentLocked(DepartmentType::PHARMACY));
  EXPECT_EQ(profile.GetConsumableDescriptor(ConsumableType::Insurance)->collected, 2);
  EXPECT_TRUE(profile.ConsumablesMap.Contains(ConsumableType::ActivableDuringTime));
  // A mission that has no row any more is reported and taken out of the list, so the load goes on
  // and ListMissions ends up empty.
  EXPECT_THAT(errors, ElementsAre(HasSubstr("RETIRED_MISSION does not exist anymore")));
  EXPECT_THAT(profile.ListMissions, IsEmpty());
  EXPECT_THAT(profile.ToJson(), Not(HasSubstr("stale-token")));
}

TEST_F(OldSaves, OnlyTheStepsAboveTheDataVersionRun) {
  // The rooms step belongs to a version above 1.22.3 and no later than 1.22.5, since it runs for
  // the first case and not for the second. The staff step lies above 1.22.5 and no later than
  // 1.27.3. An empty or unreadable version runs neither and is stamped with the application's own
  // version.
  const struct {
    std::string stored, stamped;
    bool roomsMove, staffMove;
  } cases[] = {{"1.22.3", "1.27.3", true, true},
               {"1.22.5", "1.27.3", false, true},
               {"1.27.3", "1.27.3", false, false},
               {"", std::string(ApplicationVersion()), false, false},
               {"beta", std::string(ApplicationVersion()), false, false}};
  for (const auto& each : cases) {
    manager->LoadProfile(R"({"DepartmentsOwned": [{"Type": 4}], "StaffOwned": [{}]})", false);
    // RunMigrations takes no argument and works on the current profile, so the version is put
    // there after the load and before the call.
    Profile().LatestGameVersion = each.stored;
    ProfileDataMigrationHandler::RunMigrations();
    EXPECT_EQ(Profile().LatestGameVersion, each.stamped) << each.stored;
    // Comparing two booleans also fails a step that ran when it should have been skipped.
    EXPECT_EQ(Profile().DepartmentsOwned[0]->HospitalId == kMain, each.roomsMove) << each.stored;
    EXPECT_EQ(Profile().StaffOwned[0]->InHospitalId == kMain, each.staffMove) << each.stored;
  }
}

TEST_F(OldSaves, AHospitalsOwnFloorsWinOverTheOldEntry) {
  // "0" is the older key for the main hospital. With both present, the entry under the hospital's
  // own name stays and the older one goes.
  manager->LoadProfile(
      R"({"HospitalExtraFloors": {"0": {"ownedExtraFloors": 1}, "MAIN_HOSPITAL": {"ownedExtraFloors": 2}}})", false);
  Profile().initAfterLoad();
  EXPECT_THAT(Profile().HospitalExtraFloors.Keys(), ElementsAre(kMain));
  EXPECT_EQ(Profile().DimensionsByHospitalId.At(kMain)->departmentSlots, 20);
}

TEST_F(OldSaves, ThePerKeyFormatSurvivesOneBadKeyAndResetDeletesIt) {
  const Json stored = Json::Parse(ReadSave("per_key.json"));
  StorePreferences(stored);
  // Written after the good values, so it replaces just this key. The load must report it and still
  // read the others.
  Preferences::SetString("_missionStates", "{broken");
  LocalProfileData& profile = Profile();
  profile.Load();

  EXPECT_THAT(errors, ElementsAre(HasSubstr("_missionStates")));
  EXPECT_TRUE(profile.IsLoaded && profile.IsProfileSaved() && profile.WorldMapUnlocked && profile.IsSfxEnabled);
  EXPECT_FALSE(profile.InitializeFTUE || profile.IsMusicEnabled);
  EXPECT_EQ(profile.PlayerRankAndLevel->Level, 3);
  EXPECT_EQ(profile.getHospitalSimulationTime(), DateTime(2019, 5, 3, 10));
  EXPECT_EQ(profile.InterDisasterGenerationColdownEndByHospital.Get(kBeach), TimeManager::Now());
  EXPECT_EQ(profile.GetHospitalSkinId(kMain), "CITY");
  EXPECT_TRUE(profile.IsToolAlreadyUsed(2, OperationTypes::Polyp));

  profile.Reset();
  // The stored file supplies the list of keys, so one added there is checked here too.
  for (const auto& member : stored.Members()) EXPECT_FALSE(Preferences::HasKey(member.name)) << member.name;
  EXPECT_THAT(profile.StaffOwned, IsEmpty());
  EXPECT_EQ(profile.PlayerRankAndLevel->Level, 1);
  // The name outlives a reset, unlike the staff and the level.
  EXPECT_EQ(profile.PlayerName, "Ada");
}

}  // namespace
}  // namespace game
