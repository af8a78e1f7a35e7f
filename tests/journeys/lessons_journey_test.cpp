// The lessons that lie off the road of the first episodes, each reached as a player reaches it.

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/rows/disaster_rows.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/spin/spin_pop_up_model.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/tutorial_support.h"
#include "providers/local/backend/local_backend.h"
#include "support/director.h"
#include "support/hospital_facts.h"
#include "support/journey.h"
#include "support/shortcuts.h"
#include "support/story.h"

namespace game {
namespace {

using namespace testing_support;
using enum VodOdoID;

// Fixture that compares the tutorial steps a player is shown with the ones a test names. The usual
// order is JumpTo to set the story, Expect to make steps new, one action that should bring the
// lesson, then Follow. Because the recorded list is compared as a whole, a step that is missing,
// additional or out of order counts as a difference.
class Lessons : public testing::Test {
 protected:
  explicit Lessons(StartingPoint from = StartingPoint::TutorialDone) : player(from) {
    // The constructor already runs inside the current test, so its name can be read here and
    // serves as the chapter title.
    screens.chapter = testing::UnitTest::GetInstance()->current_test_info()->name();
    // Sampled after each frame, because a step can come and go while a helper is still waiting for
    // something else. A step is added at its first sight only, so A, A, B, A is recorded as A, B.
    // The manager may be absent in some frames, hence the null check.
    player.afterFrame = [this] {
      const auto steps = VodOdoManager::Instance();
      if (steps && steps->CurrentVodOdoID != None && std::ranges::count(shown, steps->CurrentVodOdoID) == 0)
        shown.push_back(steps->CurrentVodOdoID);
    };
  }

  // Level and story are written to the profile first and the game is restarted afterwards, so that
  // it starts up on the changed state. Changes a test makes to the profile before this call go
  // through the same restart.
  void JumpTo(const std::string& finishedMission, int level) {
    Profile().PlayerRankAndLevel->Level = level;
    FinishStoryThrough(finishedMission);
    player.Restart();
    screens.GoHome();
  }

  // Makes these steps new again.
  void Expect(std::vector<VodOdoID> steps) {
    // Call this once the scene is set: a step made new too early could be shown during the
    // preparations.
    for (const VodOdoID step : steps) Profile().RemoveVodOdoSeenData(step);
    // Moved only after the loop above has read the list. Clearing the record next discards
    // whatever steps were seen before this point.
    expected = std::move(steps);
    shown.clear();
  }

  // Follows whatever opens until the expected steps are over, and stays on the screen where they end.
  void Follow() {
    // Both halves matter: the last step is recorded in the first frame it appears, while its
    // request may still be open. An unexpected step makes the two lists differ for good, so this
    // can then no longer become true.
    const auto isOver = [this] { return shown == expected && !VodOdoManager::Instance()->IsThereAVododoRequested(); };
    // Being led to another screen interrupts the wait with an exception, which here is no failure.
    // The loop simply waits again from the new screen and ends when one wait runs through.
    for (bool ledAway = true; ledAway;) {
      try {
        screens.WaitFor(isOver, "the end of the lesson");
        ledAway = false;
      } catch (const LedAway&) {
        // The count is kept for the whole test, not per call, so two lessons followed in one test
        // share the same allowance of 39 detours. The fatal assertion leaves this method only; the
        // test body goes on after it.
        ASSERT_LT(++_detours, 40) << "Shown: " << testing::PrintToString(shown);
      }
    }
    // One more second gives a late pop-up or a wrong screen the chance to show before the flaws
    // are read.
    player.Wait(1);
    EXPECT_THAT(screens.flaws, testing::IsEmpty());
  }

  // Stops at the opened mission without starting it, which lets a test see what a lesson does on
  // that screen by itself.
  void Select(const std::string& mission, const char* tab = "SeasonTab") {
    screens.Open("HudMissions", "MissionMainScene");
    screens.Press(tab);
    player.Wait(0.6f);
    screens.Press(mission);
  }

  // Goes one press further than Select. The press may start the mission or, where something is
  // lacking, bring the lesson about it.
  void Start(const std::string& mission, const char* tab = "SeasonTab") {
    Select(mission, tab);
    screens.Press("MissionAction");
  }

  // Who comes out of a box is a matter of luck.
  void RecruitUntilALesson(const char* offer) {
    // Expect has to come first, since the loop stops as soon as a step is recorded: with an old
    // entry still in the list not a single box would be opened. After 20 boxes without a lesson it
    // gives up, and the Follow of the caller then has nothing to find.
    screens.Open("HudStore", "StoreScene");
    screens.Press("Tab_Recruitment");
    for (int boxes = 0; boxes < 20 && shown.empty(); ++boxes) {
      for (const char* button : {offer, "ConfirmPurchase", "OpenBox"}) screens.Press(button);
      player.Wait(6);
      // The question of which hospital the recruit joins does not come up for every box, so it is
      // answered only where its button can be tapped.
      if (player.CanTap("ConfirmHospital")) player.Tap("ConfirmHospital");
      player.Wait(1);
      // The way back to the shelf is taken only when another box is needed. With a lesson on
      // screen the player stays put, so that Follow picks it up where it began.
      if (shown.empty() && player.Top() == "GachaScene") screens.Open("BackButton", "StoreScene");
    }
  }

  // The amount replaces the balance and is not added to it: Give("SoftCurrency", 10) leaves a
  // player with 10. The backend is changed first, then the call for player data brings the game up
  // to date, and the three frames let the answer arrive.
  void Give(std::string_view good, int amount) {
    providers::LocalBackend::Current().SetBalance(good, amount);
    providers::LocalBackend::Current().Call("updatePlayerData", {});
    player.Frames(3);
  }

  // Declaration order is also construction order here: the director is built from the player, and
  // the shortcut to its screens refers into the director. Moving one of them above what it depends
  // on would bind it to an object that does not exist yet.
  Journey player;
  Director director{player};
  Navigator& screens = director.screens;
  // The steps a test waits for and the steps seen so far, both in order.
  std::vector<VodOdoID> expected, shown;

 private:
  // Detours taken so far, counted over all calls of Follow in a test.
  int _detours = 0;
};

// The same tools for a player far into the game, for lessons that need later rooms, staff or
// features.
class LateLessons : public Lessons {
 protected:
  LateLessons() : Lessons(StartingPoint::LateGame) {}
};

int Theatres() { return Profile().GetOwnedRoomAmount(DepartmentType::OPERATING_ROOM, "MAIN_HOSPITAL"); }

TEST_F(Lessons, TheSlotsMenuIsShownOnBarry) {
  JumpTo("MI013", 5);
  Expect({StaffRemovalButton});
  screens.Press("HudEdit");
  Follow();
  screens.Open("StaffDetails", "StaffInfoScene");
  EXPECT_TRUE(player.Sees("Barry"));
}

// Select is used instead of Start, so the action button is pressed by nobody but the lesson. Still
// being on the mission screen at the end shows that no surgery was begun.
TEST_F(Lessons, TheEpisodeLessonStartsNoSurgeryWithoutItsSurgeon) {
  JumpTo("MI014", 6);
  Expect({SnippetMissionButton});
  Select("MI015");
  Follow();
  EXPECT_EQ(player.Top(), "MissionMainScene");
}

// Its first chance is the dialogue before, which may have been quit.
TEST_F(Lessons, ADialogueThatLeadsIntoASurgeryAsksForNoLessonOfTheHospital) {
  JumpTo("MI014", 6);
  Expect({AcceptNameChangeButton});
  director.Play("MI015");
  EXPECT_THAT(shown, testing::Not(testing::Contains(AcceptNameChangeButton)));
}

// The whole way of a purchase: the missing theatre sends the player from the mission to the store,
// then to the building site, then to the rush. The episode is finally played to its end to show
// that the new room really serves.
TEST_F(Lessons, HugosTheatreIsOrderedPlacedAndRushed) {
  JumpTo("MI050", 15);
  Expect({StoreDepartmentButton, DepartmentSelectionButton, RushDepartmentButton});
  // Read before the mission is started, because the lesson itself spends both currencies.
  const int cash = player.Amount("SoftCurrency"), gems = player.Amount("HardCurrency");
  Start("SD007");
  Follow();
  screens.Await("RushConfirmationPopUp");
  screens.Press("AcceptButton");
  screens.GoHome();
  // Two rooms out of construction mean that the rush finished the second theatre. The cash must
  // have dropped by exactly the price of the room, which rules out a double charge; of the gems it
  // is only asked that some were spent.
  EXPECT_EQ(Profile().GetOwnedRoomAmountNotInConstruction(DepartmentType::OPERATING_ROOM, "MAIN_HOSPITAL"), 2);
  EXPECT_EQ(player.Amount("SoftCurrency"), cash - PriceOf("MAIN_OPERATING_ROOM_2"));
  EXPECT_LT(player.Amount("HardCurrency"), gems);
  director.Play("SD007");
}

TEST_F(Lessons, ADialogueOfNoMissionAsksForNoMissionsLesson) {
  JumpTo("MI050", 15);
  Expect({StoreDepartmentButton});
  DisasterManager::Instance()->currentHospitalDisasters = {};  // The first one has a lesson of its own.
  // The dialogue is shown directly, without a mission behind it, so the step made new above has no
  // mission to belong to.
  DisasterManager::Instance()->DisplayNarrative("MAIN_HOSPITAL", {Design().DisasterNarrativeDataMap.At("N_D002_S1")},
                                                {});
  player.Until("MissionNarrativeScene");
  for (const char* button : {"Skip", "ConfirmSkip"}) player.Tap(button);
  player.Until("HospitalMainView");
  // Two seconds in which the lesson could still open the store. Follow would be the wrong tool
  // here, as it waits for a lesson that must not come.
  player.Wait(2);
  EXPECT_EQ(player.Top(), "HospitalMainView");
}

TEST_F(Lessons, WithoutTheCashNoTheatreIsBuilt) {
  JumpTo("MI050", 15);
  Give("SoftCurrency", 10);
  // Made new outside Expect on purpose: it could be shown, but is not among the expected steps.
  // Were it to appear, the lists would differ and Follow could not finish.
  Profile().RemoveVodOdoSeenData(DepartmentSelectionButton);
  Expect({StoreDepartmentButton});
  Start("SD007");
  Follow();
  EXPECT_EQ(player.Top(), "StoreScene");
  // The theatre owned from the start is still the only one.
  EXPECT_EQ(Theatres(), 1);
  EXPECT_TRUE(Profile().HasVodOdoBeenSeen(DepartmentSelectionButton)) << "It would place the next room bought";
}

// The ambulance's lesson, for a player who has other plans.
class GarageLesson : public Lessons {
 protected:
  // The cash is set after the jump, so that it is there in the restarted game. It pays for the
  // garage and the ward.
  GarageLesson() {
    JumpTo("MI006", 5);
    Give("SoftCurrency", 50'000);
  }

  void Begin(std::vector<VodOdoID> steps) {
    // The whole range from A to D becomes new, even when a test expects just A and B. A later seen
    // mark on D was therefore set by the lesson and not left over from the starting point.
    VodOdoManager::ResetVodOdoSeenDataRange(IntroductionToAmbulanceGarageA, IntroductionToAmbulanceGarageD);
    Expect(std::move(steps));
    VodOdoManager::Instance()->RequestVodOdoDisplay(IntroductionToAmbulanceGarageA);
  }

  // Builds in room 204 the way a player does, as a probe for a lesson that lingers. If a leftover
  // garage step seized this placement, the top screen would no longer be the hospital and one of
  // the two checks would stop the helper.
  void BuildWard() {
    ASSERT_TRUE(ActiveHospital()->SetSelectionState(DepartmentType::WARD));
    player.Wait(1.5f);
    ASSERT_EQ(player.Top(), "HospitalMainView");
    player.Tap(SideOf(player, *Room(204)));
    player.Tap("BuildAccept");
    player.Wait(2);
    ASSERT_EQ(player.Top(), "HospitalMainView");
  }
};

TEST_F(GarageLesson, WithTheBuilderBusyItLeavesTheNextRoomAlone) {
  // The upgrade occupies the builder, so the lesson cannot go on to the building of the garage.
  Room(203)->container->UpgradeRoom(false);
  Begin({IntroductionToAmbulanceGarageA, IntroductionToAmbulanceGarageB});
  Follow();
  // Steps C and D were never shown, yet D counts as seen: a lesson broken off after B has to
  // retire its remaining steps. Otherwise they would wait for the next site and take it for the
  // garage.
  EXPECT_TRUE(Profile().HasVodOdoBeenSeen(IntroductionToAmbulanceGarageD));
  screens.GoHome();
  // Ends the upgrade by hand to free the builder, since the ward needs one.
  Room(203)->StopRoomUpgrading();
  BuildWard();
}

TEST_F(GarageLesson, AfterARestartHalfWayItLeavesTheNextRoomAlone) {
  // Recreates the marks of a lesson that broke off at this point. For C the steps A and B stay
  // seen while C and D are new; for D the first three are seen and just the last is new.
  for (const VodOdoID step : {IntroductionToAmbulanceGarageC, IntroductionToAmbulanceGarageD}) {
    SCOPED_TRACE(EnumName(step));
    VodOdoManager::SetVodOdoSeenDataRange(IntroductionToAmbulanceGarageA, IntroductionToAmbulanceGarageD);
    VodOdoManager::ResetVodOdoSeenDataRange(step, IntroductionToAmbulanceGarageD);
    BuildWard();
    // Takes the site down again, so that room 204 is free for the second turn of the loop.
    player.Tap("RoomCancel");
    player.Tap("Stop work");
    screens.GoHome();
  }
}

TEST_F(GarageLesson, OfTwoSitesItRushesItsOwn) {
  // One builder more, so that the ward and the garage can be under construction side by side.
  ConsumableManager::Instance()->OnConsumableReceived(ConsumableType::BuilderConsumable, 1);
  BuildWard();
  // Read after the ward is paid for and before the lesson, so the comparison at the end covers the
  // rush alone.
  const int gems = player.Amount("HardCurrency");
  Begin({IntroductionToAmbulanceGarageA, IntroductionToAmbulanceGarageB, IntroductionToAmbulanceGarageC,
         IntroductionToAmbulanceGarageD});
  Follow();
  screens.Await("RushConfirmationPopUp");
  screens.Press("AcceptButton");
  player.Wait(1);
  // The garage is finished and the ward is not, which shows that the rush went to the lesson's own
  // room. Unchanged gems show that this rush costs nothing.
  EXPECT_NE(RoomOfType(DepartmentType::AMBULANCE_DEPT)->state, DepartmentState::OnConstruction);
  EXPECT_EQ(Room(204)->state, DepartmentState::OnConstruction);
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
}

TEST_F(GarageLesson, ItsSequelWaitsForTheEndOfASurgery) {
  Begin({IntroductionToAmbulanceGarageA, IntroductionToAmbulanceGarageB, IntroductionToAmbulanceGarageC,
         IntroductionToAmbulanceGarageD});
  Follow();
  screens.Await("RushConfirmationPopUp");
  // Declining leaves the garage to finish in its own time, which is what lets that moment fall
  // into the surgery below.
  screens.Press("DeclineButton");
  Expect({IntroductionToStaffRecruitmentA});
  screens.Press("HudSurgery");
  screens.Press("CategoryStitch");
  player.Until("OperationScene");
  // Five minutes pass on the operating table. The sequel must not cut in, so the surgery is still
  // in front afterwards, and Follow takes it from there to the lesson.
  player.Skip(300);
  player.Wait(2);
  EXPECT_EQ(player.Top(), "OperationScene");
  Follow();
}

TEST_F(Lessons, TheWardsLessonLetsAPopUpBeAnsweredFirst) {
  screens.Open("BarBeds", "RoomBeds");
  Expect({IntroductionPatientPathIntro});
  // The request is made while the bed list is open and has to outlast it. Nothing may be shown
  // during the first second; going back closes the list and releases the lesson.
  VodOdoManager::Instance()->RequestVodOdoDisplayUntilShown(IntroductionPatientPathIntro);
  player.Wait(1);
  EXPECT_THAT(shown, testing::IsEmpty());
  player.Back();
  Follow();
}

TEST_F(Lessons, TheLevelsLessonWaitsUntilItsButtonIsInView) {
  JumpTo("MI006", 5);
  Expect({IntroductionToAmbulanceGarageA});
  screens.Press("HudEdit");
  const auto rank = PlayerTopBarLogic::Instance()->playerRank;
  // Asks for the rank pop-up directly in place of earning the experience. It is raised in edit
  // mode, where the button the lesson points to is out of view, and the second tap on the edit
  // button brings that back.
  rank->RequestRankUpPopUp(false, false);
  rank->CheckForQueuedRankUpPopUp();
  player.Until("RankUpPopUpScene");
  player.Tap("AcceptButton");
  player.Wait(2);
  EXPECT_THAT(shown, testing::IsEmpty());
  player.Tap("HudEdit");
  Follow();
}

TEST_F(LateLessons, TheHospitalsLessonsWaitUntilItIsInFront) {
  const std::pair<const char*, std::vector<const char*>> kDetours[] = {{"a screen", {"HudMissions"}},
                                                                       {"edit mode", {"HudEdit"}},
                                                                       {"the settings", {"HudMenu", "HudSettings"}},
                                                                       {"the surgery menu", {"HudSurgery"}}};
  // Owning a room skin is what makes the customization lesson due at all.
  Profile().AddDepartmentSkinToThePlayer("GARDEN_WARD");
  for (const auto& [detour, buttons] : kDetours) {
    // Marked as seen while the way to the detour is walked, so that the lesson cannot start too
    // early. It becomes new once the detour is in place.
    Profile().SaveVodOdoSeenData(IntroductionToDepartmentsCustomizationA);
    screens.GoHome();
    for (const char* button : buttons) player.Tap(button);
    player.Wait(1);
    Expect({IntroductionToDepartmentsCustomizationA});
    // Closing a pop-up is a moment at which waiting lessons are looked for. This one is opened
    // just to be closed, so that the lesson gets its chance in the wrong place and has to let it
    // pass.
    PopUps().ShowPopUp(std::make_shared<SmallPopUpModel>());
    player.Until("BaseSmallPopUp");
    PopUps().CloseCurrentPopUp();
    player.Wait(1);
    EXPECT_THAT(shown, testing::IsEmpty()) << detour;
    // Marked as seen again before going back, or the return to the hospital would start the lesson
    // in the middle of the loop.
    Profile().SaveVodOdoSeenData(IntroductionToDepartmentsCustomizationA);
    player.Back();
  }

  // A surgery that was started from the missions returns to them.
  screens.GoHome();
  screens.Open("HudMap", "WorldMap");
  Expect({IntroductionToDepartmentsCustomizationA});
  // Set by hand to what a surgery started from the missions leaves behind. Going back from the map
  // then leads to the mission list instead of the hospital, and the lesson has to wait for one
  // more step back.
  Scenes().menuBeforeOperation = MenuBeforeOperationEnum::Missions;
  player.Back();
  player.Wait(3);
  ASSERT_EQ(player.Top(), "MissionMainScene");
  player.Back();
  Follow();
}

TEST_F(Lessons, TheSecondRushIsOnlyOffered) {
  JumpTo("MI022", 7);
  // The room is raised for the mission's sake, and the restart lets the game take up the new
  // level.
  Profile().GetDepartmentsbyHospital("MAIN_HOSPITAL").back()->Level = 2;
  player.Restart();
  screens.GoHome();
  Select("PM002");
  screens.Press("Add");
  player.Wait(0.5f);
  // The search is limited to the tray, as the same name may appear elsewhere on the screen.
  screens.Press("Auxiliary_Tess", FindObject("StaffTray"));
  screens.Press("MissionAction");
  screens.GoHome();
  Expect({RushPassiveMissionButton});
  const int gems = player.Amount("HardCurrency");
  screens.Press("RoomPassiveMission");
  Follow();
  // The lesson ends at the open question. Going home without an answer must neither cost gems nor
  // finish the mission, which is still processing.
  screens.Await("RushPassiveMissionPopUp");
  screens.GoHome();
  EXPECT_EQ(player.Amount("HardCurrency"), gems);
  EXPECT_EQ(tutorial::MissionStateName("PM002"), "Processing");
}

TEST_F(Lessons, AMissionSaysWhichRoomItLacks) {
  JumpTo("MI050", 16);
  Expect({IntroductionToMissingDepartment});
  Select("PM007");
  Follow();
}

TEST_F(LateLessons, TheFinaleShowsWhereToTrainItsSurgeon) {
  JumpTo("MI049", 15);
  Expect({IntroductionToStaffTrainingA, IntroductionToStaffTrainingB, IntroductionToStaffTrainingC});
  screens.Press("HudMissions");  // It opens on the only mission left.
  Follow();
}

TEST_F(LateLessons, AMissionSaysThatItsRoomIsTooSmall) {
  // Changed before the jump, whose restart then loads the room at level 1.
  ProfileManager::Instance()->GetDepartmentData("MAIN_HOSPITAL", 301)->Level = 1;
  JumpTo("MI050", 15);
  Expect({IntroductionToDepartmentUpgrade});
  Select("PM005");
  Follow();
}

TEST_F(Lessons, ATaskLeadsToTheFriendsScreen) {
  JumpTo("MI016", 7);
  const auto isListed = [] { return SecondaryMissionManager::Instance()->isMissionInList("SM_Social"); };
  // Which tasks are offered is drawn at random, so the list is emptied and drawn again until the
  // wanted one turns up, at most 200 times.
  for (int draws = 0; draws < 200 && !isListed(); ++draws) {
    Profile().ListSecondaryMissions.clear();
    SecondaryMissionManager::Instance()->checkNewMissionsActivation();
  }
  Expect({SocialLoginHamburgerButton, SocialLoginHudButton});
  Start("SM_Social", "TasksTab");
  Follow();
  EXPECT_TRUE(player.CanTap("Connect"));
}

TEST_F(LateLessons, TheWeariestMemberIsShownTheCoffee) {
  JumpTo("MI046", 14);
  Give("EnergyNormal", 2);
  const auto sirona = Profile().GetStaffProfileDataByType("Surgeon_Sirona");
  // Energy 1 makes her the weariest of the staff, so the lesson has to pick her and not simply the
  // first card. One coffee must then lift her above 10.
  sirona->SetEnergyCurrent(1);
  Expect({EnergyOpenHambugerButton, EnergyOpenStaffCollectionButton, EnergyOpenStaff, EnergyGive});
  Start("MI047");
  Follow();
  EXPECT_TRUE(player.Sees("Sirona"));
  screens.Press("UseEnergyNormal");
  player.Wait(1);
  EXPECT_GT(sirona->EnergyCurrentFloat, 10);
}

TEST_F(LateLessons, AnExhaustedPharmacistGoesOffDutyAndIsServedOnTheNextVisit) {
  const auto ingrid = Profile().GetStaffProfileDataByType("Nurse_Ingrid");
  ingrid->SetEnergyCurrent(1);
  // Nearly without energy, she goes off duty by herself in the course of play; up to 600 seconds
  // are allowed for it.
  player.WaitFor([&] { return ingrid->autoRemoved; }, "the end of her shift", 600);
  // Step A is made new but not expected: she is off duty already, so the lesson has to begin with
  // A2. The next test turns this round, with A2 new and A expected.
  Profile().RemoveVodOdoSeenData(IntroductionToEnergyConsumablesA);
  Expect({IntroductionToEnergyConsumablesA2, IntroductionToEnergyConsumablesC, IntroductionToEnergyConsumablesD,
          IntroductionToEnergyConsumablesE, IntroductionToEnergyConsumablesF});
  screens.Open("HudMap", "WorldMap");
  player.Back();
  Follow();
  EXPECT_TRUE(player.Sees("Ingrid"));
}

TEST_F(LateLessons, ATiredWorkerIsTakenOffDutyAndServed) {
  const auto hugo = Profile().GetStaffProfileDataByType("Surgeon_Hugo");
  screens.Open("HudMissions", "MissionMainScene");
  // Drained while the mission screen covers the hospital, so the lesson begins on the return and
  // not during the preparation.
  hugo->SetEnergyCurrent(0);
  Profile().RemoveVodOdoSeenData(IntroductionToEnergyConsumablesA2);
  Expect({IntroductionToEnergyConsumablesA, IntroductionToEnergyConsumablesB, IntroductionToEnergyConsumablesC,
          IntroductionToEnergyConsumablesD, IntroductionToEnergyConsumablesE, IntroductionToEnergyConsumablesF});
  player.Back();
  Follow();
  EXPECT_FALSE(ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(hugo->StaffID));
  EXPECT_GT(hugo->EnergyCurrentFloat, 10);
  EXPECT_EQ(player.Top(), "StaffInfoScene");
}

TEST_F(LateLessons, AFirstRoomSkinLeadsToItsTab) {
  screens.Open("HudMissions", "MissionMainScene");
  Profile().AddDepartmentSkinToThePlayer("GARDEN_WARD");
  Expect({IntroductionToDepartmentsCustomizationA, IntroductionToDepartmentsCustomizationB,
          IntroductionToDepartmentsCustomizationC});
  std::string& style = Profile().DepartmentsOwned.front()->CurrentDepartmentSkinId;
  // Puts the style on a room for the length of one question and keeps the old one to restore it.
  // It has to be restored before going back, because the lesson is refused while an owned room
  // wears the style.
  const std::string plain = std::exchange(style, "GARDEN_WARD");
  EXPECT_FALSE(VodOdoManager::Instance()->CanExecuteVodOdo(IntroductionToDepartmentsCustomizationA))
      << "Whoever has used a style needs no lesson on it";
  style = plain;
  player.Back();
  Follow();
  EXPECT_EQ(player.Top(), "SkinScene");
}

TEST_F(LateLessons, TheNewFloorsLessonWaitsForThePopUpInFront) {
  PopUps().ShowPopUp(std::make_shared<SpinPopUpModel>());
  player.Until("SpinPopUp");
  Expect({HospitalExpansion});
  const auto missions = MissionManager::Instance();
  // Starts the routine directly instead of finishing the episode that leads to it. With the spin
  // in front it has to keep waiting through the four seconds, and may go on once that is closed.
  missions->StartRoutine(missions->ShowHospitalExpansionTutorialCoroutine());
  player.Wait(4);
  EXPECT_THAT(shown, testing::IsEmpty());
  player.Tap("CloseButton");
  player.WaitFor([&] { return shown == expected; }, "the lesson");
}

TEST_F(LateLessons, TheFreeSpinLeavesThePlayerToChooseStaff) {
  // Nine hours later the free spin is due. Closing a pop-up in edit mode must not bring it up,
  // while the same action after leaving edit mode must.
  player.Skip(9 * 3600);
  const auto closeAPopUp = [&] {
    PopUps().ShowPopUp(std::make_shared<SmallPopUpModel>());
    player.Until("BaseSmallPopUp");
    PopUps().CloseCurrentPopUp();
    player.Wait(1);
  };
  player.Tap("HudEdit");
  closeAPopUp();
  EXPECT_THAT(player.PopUps(), testing::IsEmpty());
  player.Tap("HudEdit");
  closeAPopUp();
  player.Until("SpinPopUp");
}

TEST_F(LateLessons, ADisastersRevealAndEndingLetALessonFinish) {
  const auto row = std::const_pointer_cast<DisasterDataEntry>(Design().DisasterConfigDataMap.At("D001"));
  // The two lists belong together by position: the skin is STARRY_WARD, and the staff prize is
  // RewardDev. Both open screens of their own, the places where a lesson could be cut short.
  row->rewardtypes = {"DepartmentSkin", "Staff"};
  row->rewardamounts = {"STARRY_WARD", "RewardDev"};
  Profile().ReputationData.currency_collected = 3400;
  screens.Press("HudDisaster");
  screens.GoHome();
  Expect({IntroductionToDepartmentsCustomizationA, IntroductionToDepartmentsCustomizationB,
          IntroductionToDepartmentsCustomizationC});
  director.FaceDisaster("D001");
  // The director has already followed the lesson on the way through the disaster, so the result is
  // compared directly without Follow.
  EXPECT_EQ(shown, expected);
  EXPECT_FALSE(VodOdoManager::Instance()->IsThereAVododoRequested());
  EXPECT_THAT(screens.screensSeen, testing::IsSupersetOf({"SkinScene", "GachaScene"}));
  EXPECT_THAT(screens.flaws, testing::IsEmpty());
}

TEST_F(LateLessons, TheDisastersButtonIsPointedOutOnlyInTheHospital) {
  Profile().ReputationData.currency_collected = 3400;
  player.Tap("HudMissions");  // The list notices the reputation, and a pop-up that closes over it brings the news.
  player.Until("MissionMainScene");
  Expect({DisasterButton});
  PopUps().ShowPopUp(std::make_shared<SpinPopUpModel>());
  player.Until("SpinPopUp");
  player.Tap("CloseButton");
  player.Until("DisasterStartPopUp");
  player.Tap("AcceptButton");
  player.Until("MissionNarrativeScene");
  player.Tap("Skip");
  player.Tap("ConfirmSkip");
  player.Until("MissionMainScene");
  player.Wait(2);
  // Back over the mission list the step is still new, but must not even be requested there. It may
  // come once the hospital is in front.
  EXPECT_FALSE(VodOdoManager::Instance()->IsThereAVododoRequested());
  player.Back();
  Follow();
  EXPECT_EQ(player.Top(), "DisasterMainPanel");
}

TEST_F(LateLessons, BetweenDisastersTheReplaysArePointedOut) {
  Profile().ReputationData.currency_collected = 3400;
  screens.Press("HudDisaster");
  screens.GoHome();
  director.FaceDisaster("D001");
  Expect({DisasterTab});
  screens.Press("HudDisaster");
  Follow();
  EXPECT_TRUE(player.Sees("Ferry in the Fog"));
  // The second tap on the tab folds the list of replays away again.
  player.Tap("DisasterTab");
  player.Wait(0.5f);
  EXPECT_FALSE(player.Sees("Ferry in the Fog"));
}

TEST_F(LateLessons, ThePerkScreenAndTheGemShelfIntroduceThemselves) {
  Expect({PerkScreen});
  const Ref<Object> slot = RoomOfType(DepartmentType::EXAMINATION_ROOM)->container->object;
  // Taps beside the middle of the room, at a point worked out from its position in the world, so
  // that it stays right wherever the camera stands.
  player.Tap(player.PointOf(slot, slot->WorldPosition() + Vec3(-1.9f, -0.2f, 0)));
  screens.Press("RoomPerks");
  Follow();
  EXPECT_EQ(player.Top(), "PerkScene");
  screens.GoHome();

  Expect({StoreCloseButton});
  screens.Press("BarGems");
  Follow();
  EXPECT_EQ(player.Top(), "StoreScene");
}

TEST_F(Lessons, TheFirstCVsAreKeptForLater) {
  Give("SoftCurrency", 50'000);
  // Both versions of the step are new, so the game has to choose: before hiring is open the
  // optional one must come. The next test checks the opposite choice.
  Profile().RemoveVodOdoSeenData(HRReceiveCV);
  Expect({HRReceiveCVOptional});
  RecruitUntilALesson("Offer_LocalApplicants");
  Follow();
}

TEST_F(LateLessons, OnceHiringIsOpenTheFirstCVsPointToIt) {
  Profile().RemoveVodOdoSeenData(HRReceiveCVOptional);
  Expect({HRReceiveCV});
  RecruitUntilALesson("Offer_LocalApplicants");
  Follow();
}

TEST_F(LateLessons, ARecruitAtTheBayJoinsTheBay) {
  for (const char* button : {"HudMap", "Map_BEACH_HOSPITAL", "MapGoTo"}) screens.Press(button);
  screens.GoHome();
  Expect({SecondHospitalChooseHospitalButton});
  // Counted after the move to the bay and before the first box, so the recruit is the one
  // difference.
  const size_t before = StaffHelper::GetOwnedStaff("BEACH_HOSPITAL").size();
  RecruitUntilALesson("Offer_GoldApplicants");
  Follow();
  screens.GoHome();
  EXPECT_EQ(StaffHelper::GetOwnedStaff("BEACH_HOSPITAL").size(), before + 1);
}

}  // namespace
}  // namespace game
