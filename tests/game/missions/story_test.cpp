/*
 * The main story and its passive missions are followed here from the moment an objective is met,
 * through the claim, to what opens next. Most tests jump to a point in the story, force or perform
 * the objective, and then compare mission states, staff assignments and balances. Reopening or
 * restarting the game in the middle shows which of these survive being saved and loaded. Donations
 * and mission buttons go through the same call to action that takes its target from the mission's
 * row.
 */
#include "support/story.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "missions_fixture.h"
#include "support/shortcuts.h"

namespace game {
namespace {

using testing::ElementsAre;

// The order of the list is kept, as some tests compare the first entry.
std::vector<std::string> ListedIds() {
  std::vector<std::string> ids;
  for (const auto& record : Story().GetInListMissions(kMain)) ids.push_back(record->id);
  return ids;
}

// Throwing ends the test with the id of the absent mission, so callers need no check for an empty
// record.
MissionManager::Record Listed(const std::string& id) {
  for (const auto& record : Profile().ListMissions) {
    if (record->id == id) return record;
  }
  throw std::runtime_error(id + " is not listed");
}

MissionStates StateOf(const std::string& id) { return Story().missionStatus.At(id)->missionState; }

// The row supplies the currency and the amount, so a test has to name only the mission.
void Donate(const std::string& id) {
  const auto row = Story().missionStatus.At(id)->missionData;
  Story().TriggerCallToActionMethod(CallToActionType::Donation, false, row->objectiveid, row);
}

TEST(StoryMissions, AMetMissionStaysClaimableOverARestartAndPaysOnce) {
  Journey player(StartingPoint::TutorialDone);
  player.WaitFor([] { return Story().missionsReadyToClaim(kMain) == 1; }, "the staffed ward to count", 3.1f);
  Profile().ListMissions.clear();  // Even a lost record comes back.
  ReopenHospital(player);

  const int cash = player.Amount(kCash);
  const auto record = Listed("MI004");
  // The bonus is 200 * 0.1875 = 37.5, which is paid as 38, so the claim is worth 238 in total.
  record->totalStaffSkillBonusFactor = 0.1875f;
  int actions = 0;
  // Both presses use the same record, and only the first may pay and run the action.
  for (int press = 0; press < 2; ++press) Story().giveListMissionReward(record, {kNoOwner, [&] { ++actions; }});
  player.Wait(0.2f);
  EXPECT_EQ(actions, 1);
  EXPECT_EQ(player.Amount(kCash), cash + 200 + 38);

  // The game is killed and not closed in an orderly way, so the payment and the next mission must
  // already have been saved.
  player.KillAndRestart();
  ReachHospital(player);
  EXPECT_THAT(ListedIds(), ElementsAre("MI005"));
  EXPECT_EQ(player.Amount(kCash), cash + 238);
  EXPECT_EQ(ProfileManager::Instance()->GetMainNarrativeThread(kMain), 5);
}

TEST(StoryMissions, ASurgeryCostsEnergyAndOnlyAWinTakesItsStaffOffDuty) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI004");
  const auto hugo = Profile().GetStaffProfileDataByType("Surgeon_Hugo");
  const auto record = Listed("MI005");
  // The mission needs someone in its slot, and none has been assigned yet.
  EXPECT_FALSE(Story().canStartMission(*record));
  record->staffIds[0] = hugo->StaffID;
  const float energy = hugo->EnergyCurrentFloat;
  EXPECT_TRUE(Story().useEnergyForMission(record));
  EXPECT_FLOAT_EQ(hugo->EnergyCurrentFloat, energy - 15);

  // A failed surgery neither completes the mission nor takes Hugo out of his department. The win
  // that follows does both.
  Operate("MI005", "BoneFix", true);
  EXPECT_FALSE(Story().checkMissionsCompletion(false));
  EXPECT_TRUE(ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(hugo->StaffID));
  Operate("MI005", "BoneFix");
  EXPECT_TRUE(Story().checkMissionsCompletion(false));
  EXPECT_FALSE(ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(hugo->StaffID));

  ReopenHospital(player);
  // He stays tied to the mission after reopening, until the claim releases him. The same claim
  // also brings up the passive mission MI012.
  EXPECT_EQ(Story().getMissionDataOfStaff(hugo->StaffID)->entryid, "MI005");
  Story().giveListMissionReward(Listed("MI005"), {});
  EXPECT_FALSE(MissionManager::isStaffAssigned(hugo->StaffID));
  EXPECT_TRUE(PassiveMissionManager::Instance()->isMissionInList("MI012"));
}

TEST(StoryMissions, TheLastClaimOfASeasonOpensTheNextAndQueuesItsPopUp) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI024");
  EXPECT_EQ(Story().currentSeasonData->entryid, "S000");
  EXPECT_FALSE(Story().IsSeasonEndPopupQueued());
  // 14 of the 15 steps are done, so the mission forced next is the last one of the season.
  EXPECT_FLOAT_EQ(Story().currentSeasonEpisodeProgress.At(kMain), 14.0f / 15);

  Story().forceCompleteListMission("MI025");
  Story().giveListMissionReward(Listed("MI025"), {});
  // The claim alone moves the episode on, without reopening the game.
  EXPECT_EQ(Profile().GetCurrentMissionContainerEpisode(kMain), 4);
  EXPECT_TRUE(Story().hasSeasonEpisodeChanged.Get(kMain));
  EXPECT_EQ(Story().currentSeasonData->entryid, "S001");
  EXPECT_TRUE(Story().IsSeasonEndPopupQueued());
  EXPECT_EQ(ListedIds().front(), "MI026");
}

TEST(StoryMissions, AStartWaitsForAnUnclaimedMissionOnlyAtTheEndOfASeason) {
  // In the first case the unclaimed mission does not hold the episode back at the start. In the
  // second it closes the season, so the episode remains 3, where a claim would have made it 4.
  for (const auto& [claimed, met, episode] : {std::tuple("MI013", "MI014", 3), {"MI024", "MI025", 3}}) {
    Journey player(StartingPoint::TutorialDone);
    JumpPast(player, claimed);
    Story().forceCompleteListMission(met);
    ReopenHospital(player);
    EXPECT_EQ(Profile().GetCurrentMissionContainerEpisode(kMain), episode) << met;
  }
}

TEST(StoryMissions, ADonationIsTakenOnceAndOneWithoutARewardCompletesAtOnce) {
  Journey player(StartingPoint::LateGame);
  testing_support::FinishMission("MI050");  // SD003 waits for it.
  JumpPast(player, "MI043");
  const int cash = player.Amount(kCash);
  // Each donation is pressed twice, but the balance falls by 4000 and 100 only once. The mission
  // with a prize then waits for its claim, while the one without goes straight to Killed.
  for (const char* id : {"ExpM02", "ExpM02", "SD003", "SD003"}) Donate(id);
  player.Frames(2);
  EXPECT_EQ(player.Amount(kCash), cash - 4000 - 100);
  EXPECT_EQ(StateOf("ExpM02"), MissionStates::CompletedWaitPrize);
  EXPECT_EQ(StateOf("SD003"), MissionStates::Killed);
}

TEST(StoryMissions, ADonationThatCannotBeAffordedOffersWhatIsMissing) {
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"SoftCurrency", "SoftCurrency", "TopUpPopUp"},
      {"HardCurrency", "HardCurrency", "StoreScene"},
      {"Vaccine", "Research_Vaccine", "ResourcesOfferPopUp"},
  };
  for (const auto& [donation, good, offer] : cases) {
    Journey player(StartingPoint::LateGame);
    // The player has 4 and is asked for 5. The call returns false, leads to the offer that fits
    // the currency, and must not take the 4.
    SetBalance(player, good, 4);
    EXPECT_FALSE(Story().donationCallToAction(donation, 5, "MI033"));
    player.Until(offer);
    EXPECT_EQ(player.Amount(good), 4);
  }
}

TEST(StoryMissions, ARepeatingMissionComesBackAfterItsDays) {
  Journey player(StartingPoint::LateGame);
  JumpPast(player, "MI050");
  Story().forceCompleteListMission("RP001");
  Story().giveListMissionReward(Listed("RP001"), {});
  EXPECT_EQ(StateOf("RP001"), MissionStates::Completed);
  // The second wait adds to the first: after 6 days the mission is still away, and with 1 more, 7
  // in all, it is back. The factor turns days into seconds.
  for (const auto& [days, isBack] : {std::pair(6, false), {1, true}}) {
    ReopenHospital(player, days * 86400.0);
    EXPECT_EQ(Story().isMissionActive("RP001"), isBack);
  }
}

TEST(StoryMissions, EachButtonLeadsToItsScreen) {
  const std::pair<const char*, const char*> cases[] = {
      {"MI044", "StoreScene"},
      {"MI008", "StoreScene"},
      {"MI045", "StoreScene"},
      {"SD004", "StoreScene"},
      {"MI021", "StaffCollectionScene"},
      {"SD002", "EpisodeCollectionScene"},
      {"SD005", "SocialHubScene"},
      {"MI038", "WorldMap"},
      {"MI068_Research", "MedicalResearchScene"},
      {"MI043", "OperationScene"},
      {"mission_7", "TimeManagementMinigameScene"},
      // These three stay in the hospital, and must only not fail.
      {"MI042", "HospitalMainView"},
      {"MI041", "HospitalMainView"},
      {"FB001", "HospitalMainView"},
  };
  for (const auto& [id, scene] : cases) {
    SCOPED_TRACE(id);
    // A new game for each case keeps a screen opened by an earlier button from satisfying a later
    // check.
    Journey player(StartingPoint::LateGame);
    const auto row = Story().missionStatus.At(id)->missionData;
    const auto call =
        MissionManager::getCallToActionType(row->objectivefamily, row->objectiveid, row->objectiveamountdirection);
    Story().TriggerCallToActionMethod(call, false, row->objectiveid, row);
    player.Wait(2);
    // Other scenes may be open beneath the expected one, so it only has to be among them.
    EXPECT_THAT(player.Scenes(), testing::Contains(scene));
  }
}

TEST(StoryMissions, TheStoryCanBeJumpedThroughAndBegunAgain) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI004");
  const auto passive = PassiveMissionManager::Instance();
  // This pointer is held through the kill and the reset, so both are seen on the same object.
  const auto assignment = passive->passiveMissionStatus.At("MI012");
  // The episode is taken from MI015 itself. The limit is exclusive, so that mission stays dormant
  // while earlier ones that are not listed are killed.
  const int episode = Story().missionStatus.At("MI015")->missionCondition->containerepisode;
  Story().killMissionsBeforeEpisode(episode);
  passive->killMissionsBeforeEpisode(episode);
  EXPECT_EQ(StateOf("MI005"), MissionStates::InList);  // What is listed is spared.
  EXPECT_EQ(StateOf("MI010"), MissionStates::Killed);
  EXPECT_EQ(StateOf("MI015"), MissionStates::Dormant);
  EXPECT_EQ(assignment->passiveMissionState, PassiveMissionStates::Killed);

  // The condition is read-only to users of the status, so the test casts that away to put MI016
  // exactly on the limit.
  const auto condition =
      std::const_pointer_cast<ConditionDataEntry>(Story().missionStatus.At("MI016")->missionCondition);
  condition->mainnarrativethread = 20;
  // This limit is exclusive too: MI016 at thread 20 is spared, while MI015 is killed.
  Story().KillMissionsBeforeNarrative(20);
  EXPECT_EQ(StateOf("MI015"), MissionStates::Killed);
  EXPECT_EQ(StateOf("MI016"), MissionStates::Dormant);

  passive->resetMissionData();
  // The reset has to reach the profile as well as the manager, so the state and the narrative
  // thread are read from there.
  Story().resetMissionData();
  EXPECT_EQ(assignment->passiveMissionState, PassiveMissionStates::Dormant);
  EXPECT_EQ(Profile().MissionStates.At("MI010")->missionState, MissionStates::Dormant);
  EXPECT_EQ(ProfileManager::Instance()->GetMainNarrativeThread(kMain), 0);
  EXPECT_THAT(ListedIds(), testing::Not(testing::Contains("MI005")));
}

TEST(StoryMissions, AskingWhetherADialogueIsDueOnArrivalLeavesItDue) {
  Journey player(StartingPoint::TutorialDone);
  // The record goes into the hidden missions, which the completion check covers as well as the
  // listed ones.
  const auto unclaimed = std::make_shared<ProfileActiveMissionData>();
  unclaimed->id = "MI000";
  Profile().HiddenMissions.push_back(unclaimed);
  Operate("MI000", "Stitch");
  Story().checkMissionsCompletion(true);
  const auto topBar = HospitalTopBarLogic::Instance();
  // Asking twice shows that the first question does not use the dialogue up. The call after the
  // loop must still find it, and reports it as the one at the end of the mission.
  for (int questions = 0; questions < 2; ++questions) EXPECT_TRUE(topBar->IsNarrativeDue());
  std::shared_ptr<MissionStatus> mission;
  MissionManager::Record record;
  bool isEnd = false;
  EXPECT_TRUE(topBar->hasBestNarrative(mission, record, isEnd));
  EXPECT_TRUE(isEnd);
}

TEST(PassiveMissions, OneKeepsItsRoomAndStaffOverARestartUntilTheClaim) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI005");
  // The manager and the record are looked up at each use, so the checks after reopening don't rely
  // on pointers taken before it.
  const auto passive = [] { return PassiveMissionManager::Instance(); };
  const auto record = [&] { return passive()->GetInListMissions(kMain).at(0); };
  passive()->checkForActivation();
  const auto row = passive()->passiveMissionStatus.At("MI012")->passiveMissionData;
  const int barry = StaffId("Nurse_Barry");
  record()->staffIds[0] = barry;
  record()->totalEmpathySkillBonusFactor = 0.25f;
  // Starting chooses the room and takes Barry out of his department, so the staff slot has to be
  // filled first.
  passive()->startPassiveMission(record());
  EXPECT_EQ(record()->roomNumber, 201);
  EXPECT_FALSE(ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(barry));

  ReopenHospital(player);
  EXPECT_EQ(passive()->getPassiveMissionDataOfStaff(barry)->entryid, "MI012");
  // The started mission still occupies its room after reopening, so no department is free for this
  // row.
  EXPECT_FALSE(passive()->hasEmptyDepartment(*row));
  EXPECT_EQ(passive()->missionsReadyToClaim(kMain), 0);

  // Empathy shortens two minutes to 90 seconds, and the room's own timer notices.
  player.WaitFor([&] { return passive()->missionsReadyToClaim(kMain) == 1; }, "the timer", 90);
  // The claim gives back both the nurse and the room.
  passive()->giveListMissionReward(record());
  EXPECT_FALSE(MissionManager::isStaffAssigned(barry));
  EXPECT_TRUE(passive()->hasEmptyDepartment(*row));
  // The story mission that counts passive ones is not told directly; it notices the claim by
  // itself within a few seconds.
  player.WaitFor([] { return StateOf("MI006") == MissionStates::CompletedWaitPrize; }, "the mission that counts it", 5);
}

}  // namespace
}  // namespace game
