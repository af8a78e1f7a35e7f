/*
 * Exercises staff, departments, adverts and story progress as operations on one in-memory profile,
 * with time moved by hand. The tests call the profile, the manager or a single record, then
 * compare the returned value with the stored state. Time stands still until Advance is called, so
 * the cooldowns and regeneration times compared here are exact. Design rows and configuration
 * values are set before the call that depends on them, because the expected numbers come from
 * them.
 */
#include "game/missions/story/mission_status.h"
#include "game/profile/profile_fixture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Adds a main hospital before each staff test and keeps its record, because the count of
// regenerated staff is read from the hospital, not the nurse. The member is initialised after the
// base constructor has created the managers, which OwnHospital needs.
class Staff : public ProfileTest {
 protected:
  // Writes the energy field directly, bypassing the clamping and counting in updateEnergy, so a
  // test starts from an exact value. The design row gives a base of 100, which is the maximum
  // these tests expect. The reference is to the profile's own record, so later calls on it change
  // the profile.
  ProfileStaffData& HireNurse(float energy) {
    ProfileStaffData& nurse = *Profile().GetStaffProfileDataByID(Profile().AddNewStaff("Nurse_Barry", 0, 0, 0, kMain));
    nurse.EnergyCurrentFloat = energy;
    return nurse;
  }

  std::shared_ptr<ProfileHospitalData> hospital = OwnHospital(kMain);
};

TEST_F(Staff, IdsStayUniqueAfterARemovalAndATypeIsOwnedOnce) {
  for (const char* type : {"A", "B", "C"}) Profile().AddNewStaff(type, 0, 0, 0, kMain);
  // A, B and C hold IDs 1 to 3. With A gone two members remain, so an ID taken from the count
  // would be 3 and clash with C; D has to get 4.
  Profile().StaffOwned.erase(Profile().StaffOwned.begin());
  EXPECT_EQ(Profile().AddNewStaff("D", 0, 0, 0, kMain), 4);
  // B is already owned, so its existing ID 2 comes back, even though another hospital is named,
  // and the list stays at B, C and D.
  EXPECT_EQ(Profile().AddNewStaff("B", 0, 0, 0, kBeach), 2);
  EXPECT_EQ(Profile().StaffOwned.size(), 3u);
}

TEST_F(Staff, DedicationRaisesTheMaximumOfANewMember) {
  design->StaffTrainingConfigNone.Set(TrainingItemTypes::Dedication,
                                      {Row<StaffTrainingConfigEntry>({.pointsrequired = 10, .boostgiven = 20})});
  // The 10 passed here meets the 10 points the row requires, so the base of 100 gains 20 and the
  // new member starts at 120.
  Profile().AddNewStaff("Nurse_Barry", 0, 0, 10, kMain);
  EXPECT_EQ(Profile().StaffOwned[0]->EnergyCurrentFloat, 120);
}

TEST_F(Staff, EnergyIsClampedAndReachingFullCountsOnce) {
  ProfileStaffData& nurse = HireNurse(20);
  // 20 - 30 would be -10; the value stops at 0, and the regeneration start is set to the current
  // time.
  nurse.updateEnergy(-30);
  EXPECT_EQ(nurse.EnergyCurrentFloat, 0);
  EXPECT_EQ(nurse.EnergyRegenerationStartTime, TimeManager::Now().ToFileTimeUtc());
  EXPECT_FALSE(nurse.hasEnoughEnergyToBeAssigned(-10, false));
  // 9.5 is just short of the cost of 10. With false as the second argument that is still enough,
  // with true it is not, while an energy of 0 was refused even with false.
  nurse.updateEnergy(9.5f);
  EXPECT_TRUE(nurse.hasEnoughEnergyToBeAssigned(-10, false));
  EXPECT_FALSE(nurse.hasEnoughEnergyToBeAssigned(-10, true));
  // The first call passes the maximum, stops at 100 and counts one regeneration. The second starts
  // from full energy, so it must not count again.
  nurse.updateEnergy(500);
  nurse.updateEnergy(5);
  EXPECT_EQ(nurse.EnergyCurrentFloat, 100);
  EXPECT_EQ(hospital->StaffRegenerated, 1);
}

TEST_F(Staff, RegenerationAddsWholeCyclesAndKeepsTheRest) {
  ProfileStaffData& nurse = HireNurse(80);
  const DateTime start = TimeManager::Now();
  nurse.EnergyRegenerationStartTime = start.ToFileTimeUtc();
  EXPECT_FALSE(nurse.checkForEnergyRegenerationUpdate(start.AddSeconds(59), 60, 5));
  // A cycle length of zero has to give false, not a division by zero.
  EXPECT_FALSE(nurse.checkForEnergyRegenerationUpdate(start.AddSeconds(59), 0, 5));
  // 150 seconds hold two whole cycles of 60, which add 2 * 5 to 80. The remaining 30 seconds count
  // towards the next cycle: the missing 10 energy needs two cycles, 120 seconds, less those 30,
  // which leaves 90.
  Advance(TimeSpan::FromSeconds(150));
  EXPECT_TRUE(nurse.checkForEnergyRegenerationUpdate(TimeManager::Now(), 60, 5));
  EXPECT_EQ(nurse.EnergyCurrentFloat, 90);
  EXPECT_EQ(nurse.getSecondsUntilFullEnergyRegeneration(60, 5), 90);

  // A clock that went back restarts the cycle; a start that was never set means 1601.
  EXPECT_FALSE(nurse.checkForEnergyRegenerationUpdate(start, 60, 5));
  EXPECT_EQ(nurse.EnergyRegenerationStartTime, start.ToFileTimeUtc());
  // Counted from 1601, more than 13 billion one-second cycles have passed, beyond the range of a
  // 32-bit integer. The result must still end at full energy.
  nurse.EnergyRegenerationStartTime = 0;
  EXPECT_TRUE(nurse.checkForEnergyRegenerationUpdate(start, 1, 5));
  EXPECT_TRUE(nurse.isAtFullEnergy());
}

TEST_F(Staff, ATransferIsClaimedOnlyOnArrivalUnlessForced) {
  ProfileStaffData& nurse = HireNurse(100);
  const auto depart = [] {
    return Profile().AddNewStaffTransfer(Profile().StaffOwned, TimeManager::Now().ToFileTimeUtc(), 30, kMain, kBeach);
  };
  const int first = depart();
  // Ties the nurse to the second transfer, so her state follows transfer 2 and is untouched by the
  // forced claim of the first.
  nurse.TransferData = std::make_shared<StaffTransferData>(depart());
  Profile().ClaimStaffTransfer(first, true);
  // Transfer 2 still has its 30 minutes to go, so the unforced claim logs an error and leaves it
  // pending.
  Profile().ClaimStaffTransfer(2);
  EXPECT_THAT(errors, ElementsAre(HasSubstr("arrived")));
  EXPECT_TRUE(nurse.IsBeingTransfered());
  // The next ID is 3 although transfer 1 has already been claimed, so a claim does not free an ID
  // for reuse.
  EXPECT_EQ(depart(), 3);

  Advance(TimeSpan::FromMinutes(30));
  // Arrival alone ends the transfer state, before anything is claimed.
  EXPECT_FALSE(nurse.IsBeingTransfered());
  Profile().ClaimStaffTransfer(2);
  // Both transfers carried the single nurse, so the total is 1 + 1; the refused claim added
  // nothing.
  EXPECT_EQ(Profile().StaffTransferedAmount, 2);
}

class Departments : public ProfileTest {
 protected:
  Departments() {
    OwnHospital(kMain);
    Profile().UpdatePlayerID(0);
    Profile().UpdatePlayerHash("0");
  }
};

TEST_F(Departments, TheMapsChangeOnlyWhenTheProfileDoes) {
  OwnDepartment(201, DepartmentType::WARD, {5, 9});
  OwnDepartment(202, DepartmentType::WARD)->ConstructionStartTime = 0;
  // OwnDepartment writes straight to the profile, so the manager has to take the records in before
  // its lookups can answer for them.
  manager->UpdateProfile();

  // Room 201 is taken, so the request is refused whatever the type, and the list keeps its two
  // entries.
  EXPECT_FALSE(manager->CreateNewDepartmentEntry(kMain, 201, DepartmentType::PHARMACY));
  EXPECT_EQ(Profile().DepartmentsOwned.size(), 2u);
  EXPECT_FALSE(manager->AddStaffToDepartment(kMain, 202, 7));
  EXPECT_FALSE(manager->IsStaffAssignedToAnyDepartment(7));
  // Member 9 works in 201, so removal from 202 gives -1 and must leave the assignment to 201 in
  // place.
  EXPECT_EQ(manager->RemoveStaffToDepartment(kMain, 202, 9), -1);
  EXPECT_EQ(manager->GetDepartmentStaffIsAssignedTo(9), manager->GetDepartmentData(kMain, 201));
  EXPECT_EQ(manager->RemoveStaffToDepartment(kMain, 201, 9), 1);
  EXPECT_FALSE(manager->IsStaffAssignedToAnyDepartment(9));

  // Removing a department must also release the staff still in it, here member 5.
  manager->RemoveDepartmentEntry(kMain, 201);
  EXPECT_FALSE(manager->IsStaffAssignedToAnyDepartment(5));
  EXPECT_EQ(manager->GetTotalDepartmentsOfType(kMain, DepartmentType::WARD), 1);
  EXPECT_EQ(manager->GetTotalDepartmentsOfType(kBeach, DepartmentType::WARD), 0);
}

TEST_F(Departments, CountsTellNoHospitalFromTheEmptyOne) {
  // OwnDepartment files rooms under the main hospital, so the ID is changed afterwards. The same
  // room number may then exist in both hospitals.
  OwnDepartment(201, DepartmentType::WARD)->HospitalId = kBeach;
  OwnDepartment(201, DepartmentType::WARD);
  const auto second = OwnDepartment(202, DepartmentType::WARD);
  Profile().CreateNewHospitalExpansionFloor(kMain);
  // Without a hospital the count covers all of them: one ward at the beach and two in the main
  // hospital. An empty ID is a filter like any other and matches none of these.
  EXPECT_EQ(Profile().GetOwnedRoomAmount(DepartmentType::WARD), 3);
  EXPECT_EQ(Profile().GetOwnedRoomAmount(DepartmentType::WARD, ""), 0);
  EXPECT_EQ(Profile().GetOwnedRoomAmount(DepartmentType::EXPANSION_FLOOR, kMain), 1);
  // The instance number counts from 0 within the department's own hospital; with the beach ward
  // included it would be 2.
  EXPECT_EQ(Profile().GetDepartmentInstanceNumber(second), 1);
}

TEST_F(Departments, ASkinIsOfferedOnlyWhileACopyIsFree) {
  design->SkinDepartmentDataMap.Set("BLUE", Row<SkinDepartmentEntry>({.departmenttype = {"WARD"}}));
  const auto ward = OwnDepartment(201, DepartmentType::WARD);
  const auto bare = OwnDepartment(202, DepartmentType::WARD);
  OwnDepartment(203, DepartmentType::WARD)->CurrentDepartmentSkinId = "BLUE";
  Profile().AddDepartmentSkinToThePlayer("BLUE");
  // The player owns one copy of BLUE and room 203 already wears it, so none is left. The second
  // copy added below makes 2 - 1 = 1 free.
  EXPECT_THAT(manager->GetAvailableDepartmentSkinIdsForThisDepartment(ward), IsEmpty());
  EXPECT_EQ(bare->CurrentDepartmentSkinId, "DEFAULT_WARD");
  Profile().AddDepartmentSkinToThePlayer("BLUE");
  EXPECT_THAT(manager->GetAvailableDepartmentSkinIdsForThisDepartment(ward), ElementsAre("BLUE"));
  // A free copy exists now, but the skin's row lists WARD only, so a pharmacy is offered nothing.
  EXPECT_THAT(manager->GetAvailableDepartmentSkinIdsForThisDepartment(OwnDepartment(204, DepartmentType::PHARMACY)),
              IsEmpty());
}

using AdvertCounts = ProfileTest;

TEST_F(AdvertCounts, TheFirstAdvertFixesTheCooldownAndOnlyItsQueryResetsTheCount) {
  config->maxAds = 2;
  config->hourLapse = 6;
  Profile().SaveVideoAdsInstance(kMain);
  Advance(TimeSpan::FromHours(5));
  Profile().SaveVideoAdsInstance(kMain);
  // The 6 hours run from the first advert: 6 - 5 leaves 1. Counted from the second advert it would
  // be 6.
  EXPECT_EQ(Profile().GetVideoAdsCooldown(kMain).Ticks(), kTicksPerHour);
  EXPECT_TRUE(Profile().IsVideoAdAvailable(kBeach));
  Advance(TimeSpan::FromHours(1));
  // The order matters. The window has passed, but the count of two still blocks adverts until
  // GetVideoAdsCooldown is called; that query returns 0 and clears the count, so the same question
  // then gets the opposite answer.
  EXPECT_FALSE(Profile().IsVideoAdAvailable(kMain));
  EXPECT_EQ(Profile().GetVideoAdsCooldown(kMain).Ticks(), 0);
  EXPECT_TRUE(Profile().IsVideoAdAvailable(kMain));
}

TEST_F(AdvertCounts, BillboardAndBreakRoomWindowsOpenWhenTheAdvertStarted) {
  config->gachaHourLapse = 4;
  config->breakRoomAdsHourLapse = 2;
  Profile().SaveBillboardVideoAdsStart(kMain);
  Profile().SaveBreakRoomVideoAdStart();
  Advance(TimeSpan::FromMinutes(1));
  Profile().SaveBillboardVideoAdsFinish(kMain);
  Profile().SaveBreakRoomVideoAdFinish();
  // Finishing a minute later does not restart the window, so one minute is already gone from the 4
  // hours, and likewise from the 2 hours below.
  EXPECT_EQ(Profile().GetBillboardVideoAdsCooldown(kMain).Ticks(), TimeSpan(3, 59, 0).Ticks());
  EXPECT_EQ(Profile().GetBreakRoomVideoAdsCooldown().Ticks(), TimeSpan(1, 59, 0).Ticks());
}

TEST_F(AdvertCounts, LoginBonusAdvertsAndSharesStartAgainEachDay) {
  const auto watchAndShare = [] {
    Profile().IncrementWatchedAdsInHospital(kMain);
    Profile().OnFacebookShare();
  };
  for (int day = 0; day < 2; ++day) {
    EXPECT_EQ(Profile().GetWatchedAdsInHospital(kMain), 0);
    watchAndShare();
    watchAndShare();
    EXPECT_EQ(Profile().GetWatchedAdsInHospital(kMain), 2);
    // This is a plain field, so the new day shows only after sharing again: it reads 2 on the
    // second day, not 4.
    EXPECT_EQ(Profile().DailyShareAmount, 2);
    Advance(TimeSpan::FromHours(25));
  }
}

using Progress = ProfileTest;

TEST_F(Progress, NewMissionDataKeepsWhatIsStoredAndChangesCreateMissingRecords) {
  const auto status = Row<MissionStatus>({.missionState = MissionStates::InList});
  Profile().saveNewMissionData({{"M1", status}});
  // Changes the same object that was saved above, so the test also fails if the profile merely
  // kept a pointer to it.
  status->missionState = MissionStates::Killed;
  Profile().saveNewMissionData({{"M1", status}});
  Profile().changeMissionState("M2", *status);
  EXPECT_EQ(Profile().MissionStates.At("M1")->missionState, MissionStates::InList);
  EXPECT_EQ(Profile().MissionStates.At("M2")->missionState, MissionStates::Killed);
}

TEST_F(Progress, EventMissionsGoToTheMapOfTheirKind) {
  // Any type with these members can be passed in. The overload of CopyStateTo is picked by the
  // state's type, and IsPassiveMission decides which map receives the mission.
  struct Status {
    bool IsPassiveMission() const { return passive; }
    void CopyStateTo(MissionStates& state) const { state = MissionStates::InList; }
    void CopyStateTo(PassiveMissionStates& state) const { state = PassiveMissionStates::Processing; }
    std::string id;
    bool passive;
  };
  // E0 is unknown at this point, and changing a mission in it must not create the event; only E1
  // appears in the keys below.
  Profile().changeMissionState("E0", "M", Status{"M", false});
  Profile().saveNewEventMissionData("E1", std::vector{Row<Status>({"P", true}), Row<Status>({"M", false})});
  EXPECT_THAT(Profile().ProfileMissionEventData.Keys(), ElementsAre("E1"));
  MissionEventProfileData& event = *Profile().ProfileMissionEventData.At("E1");
  EXPECT_THAT(event.EventMissionStates.Keys(), ElementsAre("M"));
  EXPECT_EQ(event.PassiveMissionStateOf("P"), PassiveMissionStates::Processing);
}

TEST_F(Progress, OnlyTheLastTenSurgeriesAreKeptButAllAreCounted) {
  for (int i = 0; i < 11; ++i) {
    Profile().addSurgeryData(
        Row<ProfileSurgeryData>({.type = OperationTypes::Polyp, .difficulty = i, .failed = i < 2}));
  }
  // Difficulties run from 0 to 10, so the eleventh surgery pushes out the one with 0. The
  // statistics still include it, both in the 11 completed and in the 2 failed.
  EXPECT_EQ(Profile().LastSurgeries.front()->difficulty, 1);
  EXPECT_EQ(Profile().SurgeriesStatistics.At(OperationTypes::Polyp)->completed, 11);
  EXPECT_EQ(Profile().SurgeriesStatistics.At(OperationTypes::Polyp)->failed, 2);
  EXPECT_TRUE(Profile().IsToolAlreadyUsed(2, OperationTypes::Polyp));
  EXPECT_FALSE(Profile().IsToolAlreadyUsed(2, OperationTypes::Brain));
}

TEST_F(Progress, AnEpisodeUnlockedWithTimeIsConvertedUnlessItHasPieces) {
  manager->LoadProfile(R"({"MovieEpisodesInGame": {
      "E1": {"MovieEpisodeID": "E1", "IsUnlockInProgress": true, "UnlockingStartTime": 1},
      "E2": {"MovieEpisodeID": "E2", "IsUnlockInProgress": true, "UnlockingStartTime": 1, "TotalPiecesCollected": 2}}})",
                       false);
  for (const char* id : {"E1", "E2", "E3"}) {
    design->MovieEpisodesDataMap.Set(
        id, Row<MovieEpisodesDataEntry>({.movieepisodeid = id, .episodepiecesrequiredtounlock = 6}));
  }
  // Has to follow the design rows, which supply the number of pieces. E1 has none and is given the
  // required 6, E2 keeps its 2, and 6 + 2 makes the 8 below. E3 has a row but no record, so it
  // stays locked.
  manager->OnPostDataManagerReady();
  EXPECT_TRUE(Profile().isMovieEpisodeUnlockedWithPieces("E1"));
  EXPECT_FALSE(Profile().isMovieEpisodeUnlockedWithPieces("E3"));
  EXPECT_EQ(Profile().getMovieEpisodesAllPiecesCollected(), 8);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(Progress, PlaythroughsCountOnlyOnceALevelHasARecord) {
  // Without a record the call returns 0 and leaves nothing behind. Adding scores creates the
  // record without counting a playthrough, so the later call returns 1.
  EXPECT_EQ(Profile().IncreaseTimeManagementPlaythroughs("T1"), 0);
  Profile().AddTimeManagementScore("T1", 120);
  Profile().AddTimeManagementScore("T1", 80);
  EXPECT_EQ(Profile().IncreaseTimeManagementPlaythroughs("T1"), 1);
  EXPECT_EQ(Profile().GetTimeManagementScore("T1"), 200);
}

}  // namespace
}  // namespace game
