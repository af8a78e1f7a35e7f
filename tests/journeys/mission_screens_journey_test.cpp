#include "engine/base/clock.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/disaster_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/mission_screens/buttons/side_mission_buttons.h"
#include "game/mission_screens/disasters/disaster_panel.h"
#include "game/mission_screens/pop_ups/mission_pop_ups.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/staff/staff_support.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/time_management/level/time_management_scene_controller.h"
#include "game/time_management/tutorial/time_management_tutorial_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/dialogue.h"
#include "support/journey.h"
#include "support/navigator.h"
#include "support/nurse.h"
#include "support/referee.h"
#include "support/shortcuts.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace game {
namespace {

using namespace testing_support;

constexpr const char* kMain = "MAIN_HOSPITAL";
constexpr const char* kBeach = "BEACH_HOSPITAL";

void JumpPast(Player& player, const std::string& missionId) {
  FinishStoryThrough(missionId);
  ReopenHospital(player);
}

void OpenMissions(Player& player) {
  player.Tap("HudMissions");
  player.Until("MissionMainScene");
  player.Wait(1);
}

// Scrolls the list to a row and selects it.
void Select(Player& player, const std::string& id) {
  for (const float towards : {700, 200}) {
    if (!player.CanTap(id)) player.Drag({{300, 900 - towards}, {300, towards}}, 0.5f);
  }
  player.Tap(id);
  player.Wait(0.6f);
}

// Empties the first staff slot on the screen if its menu can be reached.
void TryToRemove(Player& player, const std::string& name) {
  for (const std::string& button : {name, std::string("RemoveStaff")}) {
    if (player.CanTap(button)) player.Tap(button);
  }
}

TEST(MissionScreenJourney, AStartDialogueLeadsToTheObjective) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI015");
  OpenMissions(player);
  player.Tap("MissionAction");
  ReadDialogue(player);
  player.Until("HospitalMainView", 5);

  JumpPast(player, "MI018");
  OpenMissions(player);
  player.Tap("MissionAction");
  ReadDialogue(player);
  player.Until("StoreScene");
  player.Wait(1);
  EXPECT_THAT(player.Scenes(), testing::ElementsAre("HospitalMainView", "StoreScene"));
}

TEST(MissionScreenJourney, TheStoryButtonPlaysTheNextDialogueOnceAndAStartRecallsIt) {
  Journey player(StartingPoint::TutorialDone);
  FinishStoryThrough("MI017");
  player.Restart();
  ReachHospital(player);
  const auto missions = MissionManager::Instance();
  missions->forceCompleteListMission("MI018");
  missions->giveListMissionReward(missions->GetInListMissions(kMain).front(), {});
  Navigator(player).GoHome();
  player.Tap("HudStory");
  player.WaitFor([&] { return player.Sees("Item two: a pharmacy"); }, "the dialogue");
  ReadDialogue(player);
  player.Until("StoreScene");
  Navigator(player).GoHome();

  player.Tap("HudStory");
  player.Wait(1);
  EXPECT_EQ(player.Top(), "HospitalMainView");
  EXPECT_TRUE(player.Sees("Take Twice Daily")) << "the mission that comes next";

  player.Restart();
  player.Until("MissionNarrativeScene");
}

TEST(MissionScreenJourney, AClosingDialogueThatWasQuitIsPlayedAtTheNextStartOnly) {
  Journey player(StartingPoint::TutorialDone);
  const auto expectClosing = [&](const char* line, bool closes) {
    player.Until("MissionNarrativeScene");
    player.Wait(1);
    EXPECT_EQ(player.Sees(line), closes) << line;
  };
  JumpPast(player, "MI005");
  OpenMissions(player);
  Select(player, "MI012");
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  ReadDialogue(player);
  ReachHospital(player);
  player.Skip(300);
  OpenMissions(player);
  Select(player, "MI012");
  player.Tap("MissionAction");
  expectClosing("Two hundred visitors", true);
  player.Restart();
  expectClosing("Two hundred visitors", true);
  ReadDialogue(player);
  player.Until("PositiveLoginPopUp");

  JumpPast(player, "MI017");
  MissionManager::Instance()->forceCompleteListMission("MI018");
  OpenMissions(player);
  player.Tap("MissionAction");
  expectClosing("The results are back", true);
  player.Restart();
  expectClosing("The results are back", true);
  ReadDialogue(player);
  player.Until("EpisodeRewardPopUp");
  player.Restart();
  expectClosing("The results are back", false);
}

TEST(MissionScreenJourney, ANurseryMissionIsPlayedAndClaimed) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI016");
  OpenMissions(player);
  Select(player, "mission_1");
  player.Tap("MissionAction");
  ReadDialogue(player);
  PlayNursery(player);
  ReachHospital(player);
  OpenMissions(player);
  Select(player, "mission_1");
  EXPECT_TRUE(player.Sees("Claim"));
  player.Tap("MissionAction");
  player.WaitFor([] { return MissionManager::Instance()->MissionHasBeenClaimed("mission_1"); }, "the reward");
}

TEST(MissionScreenJourney, APassiveMissionRunsOnAfterItsDialogueAndARestart) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI005");
  OpenMissions(player);
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  ReadDialogue(player);
  player.Until("MissionMainScene");
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("MissionAction"));
  EXPECT_FALSE(player.CanTap("HudStore"));
  ReopenHospital(player, 20);
  const int daksha = Profile().GetStaffProfileDataByType("Nurse_Daksha")->StaffID;
  EXPECT_TRUE(MissionManager::isStaffAssigned(daksha));
  OpenMissions(player);
  player.Skip(120);
  player.WaitFor([&] { return player.Sees("Claim"); }, "the claim");
  player.Tap("MissionAction");
  ReadDialogue(player);
  player.Wait(2);
  EXPECT_FALSE(MissionManager::isStaffAssigned(daksha));
}

TEST(MissionScreenJourney, WithoutGemsARushLeadsToTheStoreAndWithoutCashADonationToTheTopUp) {
  Journey player(StartingPoint::TutorialDone);
  SetBalance(player, "HardCurrency", 0);
  SetBalance(player, "SoftCurrency", 0);
  FinishMission("SD002");
  JumpPast(player, "MI050");
  OpenMissions(player);
  EXPECT_TRUE(player.CanTap("SD008")) << "The list stays at its top, though an assignment far below is selected";
  Select(player, "SD003");
  player.Tap("MissionAction");
  player.Until("TopUpPopUp");
  player.Back();
  player.Until("MissionMainScene");
  player.Wait(1);
  SetBalance(player, "SoftCurrency", 100);
  player.Tap("MissionAction");
  player.Wait(1.5f);
  EXPECT_EQ(player.Amount("SoftCurrency"), 0);
  EXPECT_FALSE(player.CanTap("SD003"));  // It has no reward to wait for.
  Select(player, "SD004");

  Select(player, "PM004");
  Profile().GetStaffProfileDataByType("Nurse_Daksha")->Empathy = 100;
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  player.Wait(1);
  player.Tap("MissionAction");
  player.Until("RushPassiveMissionPopUp");
  player.Wait(1);
  player.Tap("GetMore");
  player.Until("StoreScene");
  player.Wait(1);
  player.Back();
  player.Until("MissionMainScene");
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("MissionAction"));
  EXPECT_FALSE(player.Sees("Claim"));
}

TEST(MissionScreenJourney, AnAlertIsDismissedWhenLateAndPaysWhenWon) {
  Journey player(StartingPoint::LateGame);
  const auto room = [] { return GrindMissionManager::Instance()->GetGrindRoom(kMain, "401"); };
  const auto openAlert = [&] {
    const auto& alerts = GrindMissionManager::Instance()->InListRoomByMissionData;
    if (!alerts.Contains("401")) room()->ChangeRoomStatus(GrindRoomState::GenerateMission);
    player.WaitFor([&] { return alerts.Contains("401"); }, "the alert");
    OpenMissions(player);
    player.Tap("TasksTab");
    Select(player, alerts.At("401")->id);
    return alerts.At("401");
  };
  auto alert = openAlert();
  player.ExpectTidyScreen();
  player.Skip(31 * 60);
  player.WaitFor([&] { return room()->State() == GrindRoomState::LockedFail; }, "the failure");
  Select(player, alert->id);
  EXPECT_FALSE(FindObjectOfType<MissionDescriptionLogic>()->rewardBox->IsActiveSelf());
  player.Tap("MissionAction");
  player.Wait(1);
  EXPECT_FALSE(player.CanTap(alert->id));
  EXPECT_NE(room()->State(), GrindRoomState::LockedFail);
  ReachHospital(player);

  // This leaves the room only its alert of two operations.
  std::erase_if(Design().GrindMissionData, [](const auto& row) { return row->entryid == "GM_ICU_OP07"; });
  GrindMissionManager::Instance()->starGrindMissionData();
  alert = openAlert();
  if (player.CanTap("Add")) AddStaff(player, "Surgeon_Sirona");
  player.Tap("MissionAction");
  player.Until("OperationScene");
  OperateUntil(player, [&] { return player.Sees("out of nowhere"); });
  PlaySurgery(player);
  ReachHospital(player);
  player.WaitFor([&] { return alert->missionState == MissionStates::CompletedWaitPrize; }, "the win");
  openAlert();
  const int cash = player.Amount("SoftCurrency");
  player.Tap("MissionAction");
  player.Wait(5);
  EXPECT_GT(player.Amount("SoftCurrency"), cash);
  EXPECT_EQ(Profile().GrindMissionsCompleted, 1);
  EXPECT_NE(room()->State(), GrindRoomState::LockedCompleted);

  ReachHospital(player);
  alert = openAlert();
  alert->missionState = MissionStates::CompletedWaitPrize;
  const int cashBefore = player.Amount("SoftCurrency");
  FindObjectOfType<GrindMissionEntryButtonLogic>()->GetReward();
  player.Wait(1);
  EXPECT_GT(player.Amount("SoftCurrency"), cashBefore);
  EXPECT_FALSE(GrindMissionManager::Instance()->InListRoomByMissionData.Contains("401"));
}

TEST(MissionScreenJourney, AnAlertsRowFailsInTheFrameThatItsTimeRunsOut) {
  Journey player(StartingPoint::LateGame);
  const auto& alerts = GrindMissionManager::Instance()->InListRoomByMissionData;
  if (!alerts.Contains("401"))
    GrindMissionManager::Instance()->GetGrindRoom(kMain, "401")->ChangeRoomStatus(GrindRoomState::GenerateMission);
  player.WaitFor([&] { return alerts.Contains("401"); }, "the alert");
  OpenMissions(player);
  player.Tap("TasksTab");
  const auto alert = alerts.At("401");
  alert->grindMaxTimeWaiting = TimeManager::Now();
  player.Frames(1);
  EXPECT_EQ(alert->missionState, MissionStates::FailedGrind);
}

TEST(MissionScreenJourney, AnAlertsRoomAsksForStaffAndThenRaisesTheAlarm) {
  Journey player(StartingPoint::LateGame);
  const auto chooseInFirstSlot = [&](const char* choice) {
    player.Tap("HudEdit");
    player.Wait(1);
    player.Tap(player.PointOf(Room(401)->uiConfig->editStaffLogic->staffSlots[0]->object));
    for (const char* button : {choice, "HudEdit"}) {
      player.Tap(button);
      player.Wait(1);
    }
  };
  Profile().GetStaffProfileDataByType("Nurse_Grace")->EnergyCurrentFloat = 1;
  player.Wait(1);
  chooseInFirstSlot("RemoveStaff");
  for (const char* button : {"RoomAlertStaff", "Daksha Rao", "HudEdit"}) {
    player.Tap(button);
    player.Wait(1);
  }
  player.Skip(600);
  player.WaitFor([&] { return player.CanTap("RoomAlert"); }, "the alert");
  player.Restart();
  ReachHospital(player);
  player.Tap("RoomAlert");
  player.Until("MissionMainScene");
  player.WaitFor([&] { return player.CanTap("ClosePanel"); }, "the alert's description");
}

TEST(MissionScreenJourney, TheFirstAlertMayBeWonAtTheBay) {
  Journey player(StartingPoint::TutorialDone);
  FinishMission("SD007");
  FinishMission("MI031");
  JumpPast(player, "MI050");
  const auto missions = MissionManager::Instance();
  player.WaitFor([&] { return missions->isMissionActive("MI032"); }, "the mission");
  OpenMissions(player);
  Select(player, "MI032");
  player.ExpectTidyScreen();
  Navigator(player).GoHome();

  Profile().AddGrindMissionCompleted(kBeach);
  player.WaitFor([&] { return missions->missionStatus.At("MI032")->missionState == MissionStates::CompletedWaitPrize; },
                 "the prize");
}

TEST(MissionScreenJourney, ATimedTaskVanishesAndAMetOneIsClaimed) {
  Journey player(StartingPoint::LateGame);
  OpenMissions(player);
  const auto tasks = SecondaryMissionManager::Instance();
  const auto timed = tasks->GetInListMissions(kMain).back();
  const auto met = tasks->GetInListMissions(kMain).front();
  timed->runningTimer = true;
  timed->startDate = TimeManager::Now().ToFileTimeUtc();
  timed->endDate = TimeManager::Now().AddSeconds(8).ToFileTimeUtc();
  player.Tap("TasksTab");
  Select(player, timed->id);
  player.ExpectTidyScreen();
  player.WaitFor([&] { return !player.CanTap(timed->id); }, "the task's end");
  EXPECT_FALSE(player.CanTap("MissionAction"));

  tasks->forceCompleteListMission(met->id);
  Select(player, met->id);
  player.Tap("MissionAction");
  player.Wait(5);
  EXPECT_EQ(Profile().SecondaryMissionsCompleted, 1);
  EXPECT_FALSE(tasks->isMissionInList(met->id));
}

TEST(MissionScreenJourney, TheSecondHospitalIsNamedAndItsTimedMissionsFollowEachOther) {
  Journey player(StartingPoint::LateGame);
  Profile().FindHospital(kBeach)->HasSeenNarrative = false;
  player.Tap("HudMap");
  player.Tap("Map_BEACH_HOSPITAL");
  player.Tap("MapGoTo");
  ReadDialogue(player);
  player.Until("HospitalNamePopUp");
  player.Wait(1);
  player.Tap("NameInput");
  player.Type(" II");
  player.Tap("AcceptButton");
  ReachHospital(player);
  EXPECT_THAT(Profile().FindHospital(kBeach)->HospitalName, testing::EndsWith(" II"));

  OpenMissions(player);
  Select(player, "PG001");
  player.ExpectTidyScreen();
  EXPECT_FALSE(player.CanTap("MissionAction"));
  Profile().FindHospital(kBeach)->PatientsDischarged += 10;
  player.WaitFor([&] { return player.CanTap("MissionAction"); }, "the claim");
  const int cash = player.Amount("SoftCurrency");
  player.Tap("MissionAction");
  Select(player, "PG002");
  EXPECT_EQ(player.Amount("SoftCurrency"), cash + 2000);
  for (const char* id : {"PG002", "PG003"}) {
    Select(player, id);
    player.ExpectTidyScreen();
    player.Skip(9 * 3600);
    player.WaitFor([&] { return player.CanTap("MissionAction"); }, "the dismissal");
    EXPECT_TRUE(FindObjectOfType<MissionDescriptionLogic>()->rewardBox->IsActiveSelf());
    player.Tap("MissionAction");
    player.Wait(1);
    EXPECT_TRUE(ProgressiveMissionManager::Instance()->MissionHasBeenFailed(id));
  }
  EXPECT_TRUE(player.Sees("The Coast Road"));
}

TEST(MissionScreenJourney, TheFirstDialogueAsksForThePlayersName) {
  Journey player;
  AnswerFirstQuestions(player);
  player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView" || player.Top() == "VideoScene"; },
                 "the game", 90);
  const auto skipLessons = [] {
    for (const VodOdoID step : EnumValues<VodOdoID>()) Profile().SaveVodOdoSeenData(step);
    Profile().CanDisplayTutorials = false;
  };
  skipLessons();
  player.Until("MissionNarrativeScene", 120);
  player.Wait(1.5f);
  ReadDialogue(player);
  player.Until("PlayerNamePopUp");
  player.Wait(1);
  player.Back();
  player.Tap("EndDialogue");  // Backing out leaves the question open.
  player.Until("PlayerNamePopUp");
  player.Wait(1);
  player.Tap("NameInput");
  player.Type("Morgan Li \n");  // Replaces the proposed name.
  player.Until("OperationScene");
  PlaySurgery(player);
  player.Until("MissionNarrativeScene");
  player.Wait(1.5f);
  EXPECT_TRUE(player.Sees("Doctor Morgan Li."));
  ReadDialogue(player);
  player.Until("HospitalNamePopUp");
  player.Restart();  // A quit leaves this question open too.
  player.Until("MissionNarrativeScene", 120);
  skipLessons();
  player.Wait(1.5f);
  ReadDialogue(player);
  player.Until("HospitalNamePopUp");
  player.Wait(1);
  player.Type("Dr Sand's Clinic !!");
  EXPECT_FALSE(player.CanTap("AcceptButton"));  // The name now ends in a blank, which goes as the button is pressed.
  player.Tap(CentreOf(FindObject("AcceptButton")));
  ReachHospital(player);
  EXPECT_EQ(Profile().FindHospital(kMain)->HospitalName, "Dr Sands Clinic");
}

TEST(MissionScreenJourney, ALostSurgeryIsOfferedAgain) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI004");
  const auto start = [&] {
    OpenMissions(player);
    ASSERT_FALSE(player.Sees("Claim"));
    if (player.CanTap("Add")) AddStaff(player, "Surgeon_Hugo");
    player.Tap("MissionAction");
    player.Wait(2);
    if (player.Top() == "MissionNarrativeScene") ReadDialogue(player);
    player.Until("OperationScene");
  };
  start();
  StartNextPart(player);
  player.WaitFor([&] { return player.Sees("Surgery failed"); }, "the time to run out", 200);
  LeaveScore(player);
  WaitForHospital(player);
  ReachHospital(player);

  start();
  PlaySurgery(player);
  WaitForHospital(player);
  ReachHospital(player);
  OpenMissions(player);
  EXPECT_TRUE(player.Sees("Claim"));
}

TEST(MissionScreenJourney, AStartThatHasTakenEnergyGoesThroughAndTheEnergyComesBack) {
  Journey player(StartingPoint::TutorialDone);
  const auto surgeon = [] { return Profile().GetStaffProfileDataByType("Surgeon_Hugo"); };
  const auto room = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(surgeon()->StaffID);
  if (room) ActiveHospital()->RemoveStaffFromDepartment(room->RoomNumber, surgeon()->StaffID);
  surgeon()->updateEnergy(1000);
  JumpPast(player, "MI004");
  OpenMissions(player);
  AddStaff(player, "Surgeon_Hugo");
  Referee referee(player);
  player.Tap("MissionAction");
  player.Back();
  player.Wait(2);
  EXPECT_EQ(player.Top(), "MissionNarrativeScene");
  EXPECT_FALSE(surgeon()->isAtFullEnergy());
  player.Skip(3600);
  player.Wait(1);
  staff_ui::UpdateIdleEnergy(ActiveHospital());
  EXPECT_TRUE(surgeon()->isAtFullEnergy());
  EXPECT_THAT(referee.Verdict(), testing::IsEmpty());
}

TEST(MissionScreenJourney, AShortShiftCountsTowardsTheNext) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI016");
  const auto start = [&] {
    OpenMissions(player);
    Select(player, "mission_1");
    ASSERT_TRUE(player.Sees("add up over your shifts"));
    player.Tap("MissionAction");
    player.Wait(2);
    if (player.Top() == "MissionNarrativeScene") ReadDialogue(player);
    player.Until("TimeManagementMinigameScene");
  };
  start();
  // The lesson's two babies are served, and the others left to cry.
  while (!nursery::TimeManagementSceneController::Current()->tutorialManager->isTutorialFinished)
    TakeNurseryTurn(player);
  player.WaitFor([&] { return player.Sees("Shift over"); }, "the shift's end", 200);
  PlayNursery(player);
  ReachHospital(player);
  const int firstScore = Profile().GetTimeManagementScore("mission_1");
  EXPECT_GT(firstScore, 0);

  start();
  PlayNurseryToResults(player);
  EXPECT_EQ(Profile().GetTimeManagementScore("mission_1"),
            firstScore + nursery::TimeManagementSceneController::Current()->score.finalScore());
  PlayNursery(player);
  ReachHospital(player);
  OpenMissions(player);
  Select(player, "mission_1");
  EXPECT_TRUE(player.Sees("Claim"));
}

TEST(MissionScreenJourney, AStaffedSurgeryIsBriefedPlayedAndClaimed) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI004");
  OpenMissions(player);
  EXPECT_FALSE(player.CanTap("MissionAction"));
  AddStaff(player, "Surgeon_Hugo");
  EXPECT_TRUE(player.Sees("Operating Theatre loses Hugo Marsh."));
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
  WaitForHospital(player);
  ReachHospital(player);

  OpenMissions(player);
  const int cash = player.Amount("SoftCurrency");
  player.Tap("MissionAction");
  player.Until("MissionNarrativeScene");
  player.Tap("Skip");
  player.Tap("ConfirmSkip");
  ReachHospital(player);
  EXPECT_GE(player.Amount("SoftCurrency"), cash + 300);
  EXPECT_TRUE(MissionManager::Instance()->MissionHasBeenClaimed("MI005"));
  OpenMissions(player);  // The claim has left input on.
}

TEST(MissionScreenJourney, TheStartSaysWhatAMemberLacks) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 11;
  JumpPast(player, "MI033");
  OpenMissions(player);
  AddStaff(player, "Surgeon_Hugo");
  EXPECT_TRUE(player.Sees("Hugo Marsh needs Skill 2."));
  player.ExpectTidyScreen();
}

TEST(MissionScreenJourney, TheStartNamesARoomThatSeveralLeaveOnce) {
  Journey player(StartingPoint::LateGame);
  JumpPast(player, "MI052");
  const int specialist = Profile().AddNewStaff("Specialist_Alder", 3, 3, 3, kMain);
  SetBalance(player, "Specialist_Alder", 1);
  Profile().FindDepartment(kMain, 202)->Level = 3;
  ProfileManager::Instance()->AddStaffToDepartment(kMain, 202, specialist);
  ReopenHospital(player);
  OpenMissions(player);
  AddStaff(player, "Surgeon_Hugo");
  AddStaff(player, "Specialist_Alder");
  EXPECT_TRUE(player.Sees("They leave: Operating Theatre. Assign"));
}

TEST(MissionScreenJourney, APassiveMissionIsRushedForGemsAndClaimed) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI050");
  OpenMissions(player);
  Select(player, "PM004");
  Profile().GetStaffProfileDataByType("Nurse_Daksha")->Empathy = 100;
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  player.Wait(1);
  const auto icon = FindObject("PM004")->FindDescendant("_callToActionIcon")->GetComponent<Image>();
  const PicturePtr pictureAtWork = icon->GetPicture();

  const int gems = player.Amount("HardCurrency");
  player.Tap("MissionAction");
  player.Until("RushPassiveMissionPopUp");
  player.Wait(1);
  player.ExpectTidyScreen();
  player.Tap("DeclineButton");
  player.Wait(1);
  TryToRemove(player, "Daksha Rao");
  const auto record =
      FindBy(PassiveMissionManager::Instance()->GetInListMissions(kMain), &ProfileMissionDataBase::id, "PM004");
  EXPECT_EQ(record->staffIds[0], Profile().GetStaffProfileDataByType("Nurse_Daksha")->StaffID);
  player.Tap("MissionAction");
  player.Until("RushPassiveMissionPopUp");
  player.Tap("AcceptButton");
  player.WaitFor([&] { return player.Sees("Claim"); }, "the claim");
  EXPECT_LT(player.Amount("HardCurrency"), gems);
  EXPECT_EQ(icon->GetPicture(), pictureAtWork);

  const int cash = player.Amount("SoftCurrency");
  player.Tap("MissionAction");
  player.Wait(5);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash + 800);
  EXPECT_FALSE(player.CanTap("PM004"));
  EXPECT_THAT(Referee(player).Verdict(), testing::IsEmpty());
}

// The other four perks have tests of their own.
TEST(MissionScreenJourney, PerksShortenWorkSpareEnergyAndAddHealth) {
  Journey player(StartingPoint::LateGame);
  JumpPast(player, "MI050");
  const auto upgradeTime = [] { return DepartmentObjectLogic::getUpgradeDelay(*Room(203)->departmentData, 1, kMain); };
  const float fullTime = upgradeTime();
  for (const auto& room : Profile().DepartmentsOwned) room->PerkLevel = 1;
  OpenMissions(player);
  Select(player, "PM004");
  const auto mission =
      FindBy(PassiveMissionManager::Instance()->GetInListMissions(kMain), &ProfileMissionDataBase::id, "PM004");
  constexpr auto kLunch = ConsumableType::EnergyNormal;
  const int lunch = ConsumableManager::Instance()->GetEnergyItemAmountRecovered(kLunch, kMain);
  OpenSurgeryOf("MI005");
  player.Until("OperationScene");
  const auto surgery = FindObjectOfType<BriefSceneController>();

  const std::pair<GamePerks, float> kChanges[] = {
      {GamePerks::LowerMissionTimes, mission->totalEmpathySkillBonusFactor},
      {GamePerks::LowerMissionEnergy, 1 - MissionStaff::EnergyNeeded(100, kMain) / 100.0f},
      {GamePerks::LowerDepartmentBuildTime, 1 - upgradeTime() / fullTime},
      {GamePerks::AdditionalEnergyOnSupplies, lunch - Profile().GetConsumableDescriptor(kLunch)->effectAmountFloat},
      {GamePerks::HigherPatientHealth, surgery->SurgeryLifePoints - surgery->DifficultyData->startlifepoints},
  };
  for (const auto& [perk, change] : kChanges)
    EXPECT_NEAR(change, Design().PerkEntriesDataMap.At(perk)->perkvalues[0], 1e-4f) << EnumName(perk);
}

TEST(MissionScreenJourney, AScreenThatIsLeftAtOnceGivesNoLesson) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI005");
  OpenMissions(player);
  Select(player, "MI012");
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  ReadDialogue(player);
  ReachHospital(player);
  // The lesson belongs to the row that is chosen half a second after the screen has opened.
  for (int frames = 10; frames < 23; ++frames) {
    Profile().RemoveVodOdoSeenData(VodOdoID::IntroductionToPassiveMissionRushA);
    player.Tap("HudMissions");
    // Not Until, which waits longer for the sake of an album.
    player.WaitFor([&] { return !player.IsBusy() && player.Top() == "MissionMainScene"; }, "the missions");
    player.Frames(frames);
    player.Tap("BarGems");
    player.Wait(2);
    ASSERT_EQ(player.Top(), "StoreScene") << frames;
    ReachHospital(player);
  }
}

TEST(MissionScreenJourney, ARushIsFreeInTheFrameInWhichTheAssignmentEnds) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI050");
  OpenMissions(player);
  Select(player, "PM004");
  Profile().GetStaffProfileDataByType("Nurse_Daksha")->Empathy = 100;
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  player.Wait(1);
  player.Tap("MissionAction");
  player.Until("RushPassiveMissionPopUp");
  player.Wait(1);

  const int gems = player.Amount("HardCurrency");
  const auto assignments = PassiveMissionManager::Instance();
  const auto record = FindBy(assignments->GetInListMissions(kMain), &ProfileMissionDataBase::id, "PM004");
  TimeSpan passed, total;
  assignments->updatePassiveMissionData(record, passed, total);
  TapAt(player, record->startTime + total, "AcceptButton");
  player.WaitFor([&] { return player.Sees("Claim"); }, "the claim");
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
}

TEST(MissionScreenJourney, AnAssignmentWaitsForItsLevelAndPaysInsuranceAndACard) {
  Journey player(StartingPoint::LateGame);
  for (const char* id : {"SD007", "PM004", "PM005", "PM006"}) FinishMission(id);
  JumpPast(player, "MI050");
  OpenMissions(player);
  Select(player, "PM007");
  player.ExpectTidyScreen();
  EXPECT_FALSE(player.CanTap("Add"));
  EXPECT_FALSE(player.CanTap("MissionAction"));

  Profile().PlayerRankAndLevel->Level = 16;
  ReachHospital(player);
  OpenMissions(player);
  Select(player, "PM007");
  EXPECT_TRUE(player.Sees("2h"));
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  player.Skip(3600);
  player.WaitFor([&] { return player.Sees("Claim"); }, "the claim");
  const int points = player.Amount("Dedication");
  player.Tap("MissionAction");
  player.Until("GachaScene");
  player.Tap("OpenBox");
  player.Wait(4);
  player.ExpectTidyScreen();
  EXPECT_EQ(player.Amount("Dedication"), points + 20);
  const auto end = Profile().GetConsumableDescriptor(ConsumableType::Insurance)->effectEndFileTime;
  EXPECT_NEAR((DateTime::FromFileTimeUtc(end) - TimeManager::Now()).TotalMinutes(), 120, 1);
  ReachHospital(player);
}

TEST(MissionScreenJourney, AnAssignmentsEpisodePieceIsAnnouncedAfterItsDialogue) {
  Journey player(StartingPoint::TutorialDone);
  JumpPast(player, "MI005");
  const auto row = std::const_pointer_cast<PassiveMissionEntry>(Design().PassiveMissionDataMap.At("MI012"));
  row->rewardstype = {"EpisodePiece"};
  row->rewardsamount = {"EP01_1"};
  OpenMissions(player);
  Select(player, "MI012");
  AddStaff(player, "Nurse_Daksha");
  player.Tap("MissionAction");
  ReadDialogue(player);
  player.Skip(120);
  player.WaitFor([&] { return player.Sees("Claim"); }, "the claim");
  player.Tap("MissionAction");
  ReadDialogue(player);
  player.Until("EpisodeRewardPopUp", 5);
}

TEST(MissionScreenJourney, NoPopUpComesBetweenARevealAndTheDialogueAfterIt) {
  Journey player(StartingPoint::LateGame);
  JumpPast(player, "MI046");
  MissionManager::Instance()->forceCompleteListMission("MI047");
  OpenMissions(player);
  Select(player, "MI047");
  player.Skip(9 * 3600);  // A free spin is due.
  player.Tap("MissionAction");
  player.Until("GachaScene");
  player.Tap("OpenBox");
  player.Wait(5);
  player.Tap("ConfirmHospital");
  player.Wait(3);
  EXPECT_EQ(player.Top(), "MissionNarrativeScene");
}

TEST(MissionScreenJourney, WithoutConsentToAdvertsNoSwapIsOffered) {
  Journey player(StartingPoint::LateGame);
  for (const char* button : {"HudMenu", "HudSettings", "Privacy", "ConsentDisagreeToAll"}) {
    player.Tap(button);
    player.Wait(1);
  }
  ReopenHospital(player);
  OpenMissions(player);
  player.Tap("DailyTab");
  player.Wait(1);
  ASSERT_TRUE(player.CanTap(DailyMissionManager::Instance()->GetInListMissions(kMain).front()->id));
  EXPECT_FALSE(player.CanTap("Reroll"));
}

TEST(MissionScreenJourney, AnAdvertSwapsOneDailyMissionAndFiveClaimsOpenTheFirstBox) {
  Journey player(StartingPoint::LateGame);
  const auto listed = [] { return DailyMissionManager::Instance()->GetInListMissions(kMain); };
  OpenMissions(player);
  player.Tap("DailyTab");
  const auto swapped = listed().front();
  const auto kept = listed()[1];
  player.Wait(1);
  player.Service("adverts", "fail");
  for (const auto& row : FindObjectsOfType<DailyMissionEntryButtonLogic>()) {
    if (row->MissionData() == kept) row->OnAdsButtonClick();
  }
  player.Service("adverts", "ok");
  player.Wait(10);
  player.Tap("Reroll");
  player.WaitFor([&] { return player.CanTap("AdvertClose"); }, "the advert's end", 60);
  player.Tap("AdvertClose");
  // The draw may bring the same row again, but never the same record.
  player.WaitFor([&] { return listed().front() != swapped && player.CanTap(listed().back()->id); }, "another mission");
  EXPECT_THAT(listed(), testing::Contains(kept));

  for (int claims = 0; claims < 5; ++claims) {
    if (listed().empty()) {
      ReopenHospital(player, 13 * 3600);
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
  ReopenHospital(player);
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

  const auto model = std::make_shared<MissionSeasonEndPopUpModel>();
  player.Back();
  player.Wait(1);
  PopUps().ShowPopUp(model);
  player.Until("SeasonEndsPopUp");
  for (const bool isFromDebugMenu : {false, true}) {
    model->EnabledFromDebugMenu = isFromDebugMenu;
    FindObjectOfType<MissionSeasonEndController>()->checkForDebugConfigurationOverride();
    EXPECT_EQ(model->FinishedSeason && model->NewSeason, isFromDebugMenu);
  }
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
  const auto row = std::const_pointer_cast<DisasterDataEntry>(Design().DisasterConfigDataMap.At("D001"));
  row->rewardtypes.push_back("DepartmentSkin");
  row->rewardamounts.push_back("STARRY_WARD");
  OpenPanel();
  EXPECT_TRUE(player.Sees("Time to get ready"));
  EXPECT_FALSE(player.CanTap("ReplayTab"));
  player.Skip(150);
  player.WaitFor([&] { return player.CanTap("D001_1"); }, "the first mission", 5);
  ReachHospital(player);

  DisasterManager::Instance()->MarkCurrentDisasterMissionAsCompleted(kMain);
  OpenPanel();
  PressAction("D001_1");
  const int cash = player.Amount("SoftCurrency");
  PressAction("D001_2");
  EXPECT_EQ(player.Amount("SoftCurrency"), cash - 1000);
  EXPECT_FALSE(player.Sees("Claim")) << "A step pays nothing";
  PressAction("D001_2");
  EXPECT_TRUE(player.Sees("2/3"));
  DisasterManager::Instance()->MarkCurrentDisasterMissionAsCompleted(kMain);
  PressAction("D001_3");

  const int gems = player.Amount("HardCurrency");
  player.Tap("ClaimDisaster");
  player.Frames(2);
  EXPECT_EQ(State(), DisasterState::CompletedSuccesfully);
  player.Until("StoreRewardPopUpScene");
  player.Wait(2);
  player.Back();
  player.Until("GachaScene");
  player.Wait(4);
  if (player.CanTap("OpenBox")) player.Tap("OpenBox");
  player.Tap("Done");
  ReadDialogue(player);
  ReachHospital(player);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 10);
  EXPECT_EQ(Profile().GetOwnedDepartmentSkinAmount("STARRY_WARD"), 1);
}

TEST_F(DisasterJourney, ARoomToBuildIsStartedAndAMemberIsRevealedBeforeTheEnding) {
  const auto mission = std::const_pointer_cast<DisasterMissionDataEntry>(Design().DisasterMissionDataMap.At("D001_1"));
  mission->objectivefamily = ObjectiveFamily::Departments;
  mission->objectiveid = "CLEAN_ROOM";
  const auto row = std::const_pointer_cast<DisasterDataEntry>(Design().DisasterConfigDataMap.At("D001"));
  row->rewardtypes = Design().DisasterConfigDataMap.At("D002")->rewardtypes;
  row->rewardamounts = Design().DisasterConfigDataMap.At("D002")->rewardamounts;
  Begin();
  OpenPanel();
  player.Tap("D001_1");
  player.Wait(1);
  EXPECT_EQ(FindObjectOfType<MissionDescriptionLogic>()->buttonText->GetText(), "Start");

  DisasterManager::Instance()->WinCurrentDisaster(kMain);
  Profile().AddDepartmentSkinToThePlayer("GARDEN_WARD");
  Profile().RemoveVodOdoSeenData(VodOdoID::IntroductionToDepartmentsCustomizationA);
  player.Tap("ClaimDisaster");
  player.Until("GachaScene");
  player.Tap("OpenBox");
  player.Wait(5);
  player.Back();
  player.Until("MissionNarrativeScene");
  EXPECT_FALSE(VodOdoManager::Instance()->IsThereAVododoRequested()) << "A lesson comes after the ending";
  ReadDialogue(player);
  EXPECT_TRUE(Profile().hasStaffProfileDataByType("Paramedic_Dev"));
}

TEST_F(DisasterJourney, ATimedRewardIsShownAsAPlainNumber) {
  const auto row = std::const_pointer_cast<DisasterDataEntry>(Design().DisasterConfigDataMap.At("D001"));
  row->rewardtypes = {"ConsumableCampaign"};
  row->rewardamounts = {"777"};
  OpenPanel();
  EXPECT_TRUE(player.Sees("777"));
  ReachHospital(player);
  Begin();
  OpenPanel();
  EXPECT_TRUE(player.Sees("777"));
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

  // The pause between two disasters ends unseen.
  player.Skip(3600);
  ReachHospital(player);
  OpenPanel();
  EXPECT_TRUE(player.Sees(fmt::format("/{}", Design().DisasterConfigDataMap.At("D002")->reputationthreshold)));

  player.Tap("ReplayTab");
  const auto row = FindObjectOfType<ReplayDisasterButtonLogic>();
  SetBalance(player, "HardCurrency", 19);
  row->ReplayDisaster();
  EXPECT_EQ(State(), DisasterState::CompletedWithFailure);
  SetBalance(player, "HardCurrency", 40);
  player.Tap("DisasterTab");
  player.Tap("ReplayTab");
  player.Tap("PlayAgain");
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("PayNow"));
  EXPECT_EQ(player.Amount("HardCurrency"), 40);
  for (int presses = 0; presses < 2; ++presses) FindObjectOfType<ReplayDisasterButtonLogic>()->ReplayDisaster();
  player.Until("DisasterStartPopUp");
  EXPECT_EQ(player.Amount("HardCurrency"), 20);
  // The question about the game's rating is due, but not in the middle of a dialogue.
  Profile().PlayerRankAndLevel->Level = 16;
  MissionManager::Instance()->missionStatus.At("MI050")->missionState = MissionStates::Killed;
  player.Wait(1);
  player.Tap("AcceptButton");
  player.Until("MissionNarrativeScene");
  player.Wait(1);
  EXPECT_THAT(player.PopUps(), testing::IsEmpty());
  EXPECT_TRUE(player.Sees("The morning ferry"));
}

}  // namespace
}  // namespace game
