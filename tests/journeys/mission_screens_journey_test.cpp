#include "engine/base/clock.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "support/dialogue.h"
#include "support/journey.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace game {
namespace {

using namespace testing_support;

constexpr const char* kMain = "MAIN_HOSPITAL";

void JumpPast(Player& player, const std::string& missionId) {
  FinishStoryThrough(missionId);
  player.Restart();
  ReachHospital(player);
}

void OpenMissions(Player& player) {
  player.Tap("HudMissions");
  player.Until("MissionMainScene");
  player.Wait(1);
}

TEST(MissionScreenJourney, AStaffedSurgeryIsBriefedPlayedAndClaimed) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI004");
  OpenMissions(player);
  EXPECT_FALSE(player.CanTap("MissionAction"));
  AddStaff(player, "Surgeon_Hugo");
  player.ExpectTidyScreen();
  player.Tap("MissionAction");

  player.Until("MissionNarrativeScene");
  player.Tap("NextLine");  // The first tap only completes the line.
  player.Frames(2);
  EXPECT_TRUE(player.Sees("in the fish van."));
  player.ExpectTidyScreen();
  player.Wait(1);
  ReadDialogue(player);
  player.Until("OperationScene");
  PlaySurgery(player);
  player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView" && !player.IsBusy(); }, "the hospital");
  ReachHospital(player);

  OpenMissions(player);
  const int cash = player.Amount("SoftCurrency");
  player.Tap("MissionAction");
  player.Until("MissionNarrativeScene");
  player.Tap("Skip");
  player.Tap("ConfirmSkip");
  ReachHospital(player);
  EXPECT_GE(player.Amount("SoftCurrency"), cash + 400);
  EXPECT_TRUE(MissionManager::Instance()->MissionHasBeenClaimed("MI005"));
  OpenMissions(player);  // The claim has left input on.
}

TEST(MissionScreenJourney, APassiveMissionIsRushedForGemsAndClaimed) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI021");
  OpenMissions(player);
  player.Drag({{300, 660}, {300, 300}}, 0.5f);
  player.Tap("PM004");
  Profile().GetStaffProfileDataByType("Nurse_Daksha")->Empathy = 100;
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  player.Wait(1);

  const int gems = player.Amount("HardCurrency");
  player.Tap("MissionAction");
  player.Until("RushPassiveMissionPopUp");
  player.Wait(1);
  player.ExpectTidyScreen();
  player.Tap("DeclineButton");
  player.Tap("MissionAction");
  player.Until("RushPassiveMissionPopUp");
  player.Tap("AcceptButton");
  player.WaitFor([&] { return player.Sees("Claim"); }, "the claim");
  EXPECT_LT(player.Amount("HardCurrency"), gems);

  const int cash = player.Amount("SoftCurrency");
  player.Tap("MissionAction");
  player.Wait(5);
  EXPECT_GE(player.Amount("SoftCurrency"), cash + 1500);
  EXPECT_FALSE(player.CanTap("PM004"));
}

TEST(MissionScreenJourney, AnAdvertSwapsOneDailyMissionAndFiveClaimsOpenTheFirstBox) {
  Journey player(StartingPoint::LateGame);
  const auto listed = [] { return DailyMissionManager::Instance()->GetInListMissions(kMain); };
  OpenMissions(player);
  player.Tap("DailyTab");
  const std::string swapped = listed().front()->id;
  player.Tap("Reroll");
  player.WaitFor([&] { return player.CanTap("AdvertClose"); }, "the advert's end", 60);
  player.Tap("AdvertClose");
  player.WaitFor([&] { return !player.CanTap(swapped) && player.CanTap(listed().back()->id); }, "another mission");

  for (int claims = 0; claims < 5; ++claims) {
    if (listed().empty()) {
      player.Restart(13 * 3600);
      ReachHospital(player);
      OpenMissions(player);
      player.Tap("DailyTab");
    }
    listed().front()->missionState = MissionStates::CompletedWaitPrize;
    player.Wait(1);
    player.Tap(listed().front()->id);
    player.Tap("MissionAction");
    player.Wait(4);
  }
  const int gems = player.Amount("HardCurrency");
  player.Tap("box1");
  player.Until("WeeklyChallengeRewardPopUpScene");
  EXPECT_TRUE(player.Sees("5000"));
  player.Wait(1);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 3);
}

TEST(MissionScreenJourney, TheLastClaimOfASeasonPlaysItsEndingAndAnnouncesTheNext) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI024");
  MissionManager::Instance()->forceCompleteListMission("MI025");
  OpenMissions(player);
  player.Tap("MI025");
  player.Tap("MissionAction");
  ReadDialogue(player);
  player.Until("VideoScene");
  bool sawPiece = false;
  for (int turns = 0; turns < 120 && player.Top() != "SeasonEndsPopUp"; ++turns) {
    sawPiece |= player.Top() == "EpisodeRewardPopUp";
    if (!player.IsBusy() && (!player.PopUps().empty() || player.CanTap("BackendAction"))) player.Back();
    player.Wait(1);
  }
  EXPECT_TRUE(sawPiece);
  player.Until("SeasonEndsPopUp", 1);
  player.Wait(1);
  EXPECT_TRUE(player.Sees("High Tide"));
  player.ExpectTidyScreen();
}

class DisasterJourney : public testing::Test {
 protected:
  void SetUp() override {
    Profile().ReputationData.currency_collected = 3400;
    player.Tap("HudDisaster");  // The panel notices the reputation, and makes way for the announcement.
    player.Until("DisasterStartPopUp");
    player.Tap("AcceptButton");
    ReadDialogue(player);
    ReachHospital(player);
  }
  static DisasterState State() { return Profile().GetDisasterState(kMain, "D001")->status; }
  void OpenPanel() {
    player.Tap("HudDisaster");
    player.Until("DisasterMainPanel");
    player.Wait(0.5f);
    player.ExpectTidyScreen();
  }
  void Begin() {
    ASSERT_EQ(State(), DisasterState::InPreparation);
    player.Skip(150);
    player.WaitFor([] { return State() == DisasterState::Active; }, "the disaster");
    ReachHospital(player);
  }
  void PressAction(const std::string& mission) {
    player.Tap(mission);
    player.Wait(1);
    player.Tap("MissionAction");
    player.Wait(1);
  }

  Journey player{StartingPoint::LateGame};
};

TEST_F(DisasterJourney, MissionsComeOneAtATimeAndTheRewardIsPaidOnce) {
  OpenPanel();
  EXPECT_TRUE(player.Sees("Starts in"));
  EXPECT_FALSE(player.CanTap("ReplayTab"));
  player.Back();
  Begin();

  DisasterManager::Instance()->MarkCurrentDisasterMissionAsCompleted(kMain);
  OpenPanel();
  PressAction("D001_1");
  const int cash = player.Amount("SoftCurrency");
  PressAction("D001_2");
  EXPECT_EQ(player.Amount("SoftCurrency"), cash - 1000);
  PressAction("D001_2");
  EXPECT_TRUE(player.Sees("2/3"));
  DisasterManager::Instance()->MarkCurrentDisasterMissionAsCompleted(kMain);
  PressAction("D001_3");

  const int gems = player.Amount("HardCurrency");
  player.Tap("ClaimDisaster");
  player.Frames(2);
  EXPECT_EQ(State(), DisasterState::CompletedSuccesfully);
  ReadDialogue(player);
  ReachHospital(player);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 20);
}

TEST_F(DisasterJourney, ALostDisasterCanBeBoughtAgain) {
  Begin();
  Profile().GetDisasterState(kMain, "D001")->disasterTimeEnding = Slot<Clock>().UtcNow();
  player.WaitFor([] { return State() == DisasterState::WaitingForFailureConfirmation; }, "the failure");
  player.Tap("HudDisaster");
  player.Until("DisasterFailPopUp");
  player.Wait(1);
  player.Tap("AcceptButton");
  ReadDialogue(player);
  ReachHospital(player);

  OpenPanel();
  player.Tap("ReplayTab");
  player.Wait(1);
  const int gems = player.Amount("HardCurrency");
  player.Tap("PlayAgain");
  player.Until("DisasterStartPopUp");
  EXPECT_EQ(player.Amount("HardCurrency"), gems - 20);
  player.Wait(1);
  player.Tap("AcceptButton");
  player.Until("MissionNarrativeScene");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("The morning ferry"));
}

}  // namespace
}  // namespace game
