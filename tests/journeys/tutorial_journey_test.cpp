/*
 * Plays the game through its own screens and checks that lessons, missions and glowing marks lead
 * the player on, also when a lesson is cut short by a restart. Newcomer does the playing:
 * FollowUntil polls a condition and, between polls, lets TakeTurn tap what the front scene asks
 * for, and the mission, staffing and building helpers rest on that loop. What it saw is kept in
 * shown and lost, which the tests read afterwards. Tests of the first lessons begin with
 * StartNewGame. The others begin at a StartingPoint, and many then call JumpTo to move the story
 * on and make a range of steps unseen again.
 */
#include "engine/assets/localization.h"
#include "engine/input/input.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "game/tutorial/pages/tutorial_manager.h"
#include "game/tutorial/steps/scripted_actions.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/text/text_typewrite_effect.h"
#include "game/tutorial/tutorial_support.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/shortcuts.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace {

using namespace game;
using namespace testing_support;
using enum VodOdoID;
using testing::IsEmpty;

constexpr const char* kMain = "MAIN_HOSPITAL";

// None stands for no open step, which is how the tests recognise that a lesson has ended.
VodOdoID OpenStep() { return VodOdoManager::Instance()->CurrentVodOdoID; }

// A mission whose work is done stays in this state until its prize is claimed, and only then
// counts as over. Play depends on telling the two apart, since it has to press the mission once
// more in between.
bool IsClaimable(const std::string& mission) { return tutorial::MissionStateName(mission) == "CompletedWaitPrize"; }
bool IsOver(const std::string& mission) { return tutorial::MissionStateName(mission) == "Killed"; }

// The order of the names is their priority, and at most one is tapped. Finding none is no failure,
// so this also serves for buttons that may or may not be there.
bool TapFirstOf(Player& player, std::initializer_list<const char*> names) {
  const auto found = std::ranges::find_if(names, [&](const char* name) { return player.CanTap(name); });
  if (found != names.end()) player.Tap(*found);
  return found != names.end();
}

// A new player, who does what the screen asks. A step that finds nothing to point at is noted.
class Newcomer {
 public:
  explicit Newcomer(Journey& player) : _player(player) {}

  // The condition is tested before each turn, so one that already holds costs no tap, and the loop
  // stops before it touches anything that came up with it. Turns spent waiting for a busy game
  // count too: 400 turns of 0.3 seconds give up after about 120 seconds of play.
  void FollowUntil(const std::function<bool()>& done, std::string_view what) {
    for (int turns = 0; !done(); ++turns) {
      // Throwing ends the whole test, and the dump of scenes and texts tells where the player got
      // stuck.
      if (turns == 400)
        throw PlayError(fmt::format("Never reached {}: {}", what,
                                    _player.Screen()["scenes"].Dump() + _player.Screen()["texts"].Dump()));
      if (!_player.IsBusy()) TakeTurn();
      _player.Wait(0.3f);
    }
  }
  // Returns with the step in front and not yet tapped, so shown does not hold it yet on its first
  // appearance. A test can quit the game at exactly this point, or go on following to have the
  // step answered.
  void FollowUntilStep(VodOdoID step) {
    FollowUntil([&] { return OpenStep() == step && _player.Top() == "VodOdoesScene" && !_player.IsBusy(); },
                EnumName(step));
  }
  // Until nothing has asked for a tap for a while, in the hospital or in a screen over it.
  void FollowUntilFree() {
    int calm = 0;
    // Eight free polls in a row are needed, about two seconds, and a single poll that is not free
    // sets the count back to zero. One free poll would not do, because a dialogue or lesson may
    // open a moment after the last one closed.
    FollowUntil([&] { return (calm = IsFree() ? calm + 1 : 0) > 7; }, "a quiet screen");
  }

  // Gives up quietly after three tries, so callers find out from their next tap. Edit mode is left
  // through HudEdit and not through Back, and each try ends by following whatever the tap has
  // opened.
  void BackToHospital() {
    FollowUntilFree();
    for (int tries = 0; tries < 3 && (_player.Top() != "HospitalMainView" || ActiveHospital()->isInEditMode); ++tries) {
      if (_player.Top() == "HospitalMainView" && _player.CanTap("HudEdit")) {
        _player.Tap("HudEdit");
      } else {
        _player.Back();
      }
      FollowUntilFree();
    }
  }

  // Selects a mission, gives it the staff that it lacks and presses its button, unless a lesson does all that first.
  void Press(const std::string& mission) {
    FollowUntilFree();
    // At level 3 the first tap asks about a download instead.
    for (int tries = 0; tries < 2 && _player.Top() != "MissionMainScene"; ++tries) {
      BackToHospital();
      _player.Tap("HudMissions");
      FollowUntilFree();
    }
    // A lesson followed on the way here may have claimed the mission already, and then there is
    // nothing left to press. The same test is repeated below, after the staff has been chosen.
    if (IsOver(mission)) return;
    // The result is ignored on purpose: a mission that cannot be tapped leaves the current
    // selection as it is.
    TapFirstOf(_player, {mission.c_str()});
    FollowUntilFree();
    // An action that cannot be tapped while Add can means that the mission lacks staff. The slot
    // is tapped to bring up the tray, and one member is picked from it.
    if (!_player.CanTap("MissionAction") && _player.CanTap("Add")) {
      _player.Tap("SlotButton");
      _player.Wait(0.5f);
    }
    // Asks for the tray itself and not whether the slot was tapped above, so a tray that a lesson
    // has opened is used as well.
    if (StaffTrayManager::Instance()->IsTrayShown()) PickFromTray();
    if (IsOver(mission)) return;
    _player.Tap("MissionAction");
    FollowUntilFree();
  }

  // Starts a mission, does its work if it is not done by then, and claims it.
  void Play(const std::string& mission, const std::function<void()>& work = {}) {
    if (!IsOver(mission) && !IsClaimable(mission)) Press(mission);
    if (work && !IsOver(mission) && !IsClaimable(mission)) work();
    // The mission can be over by now without a claim from here, because the loop also follows
    // lessons that press the button themselves.
    FollowUntil([&] { return IsClaimable(mission) || IsOver(mission); }, "the end of " + mission);
    if (!IsOver(mission)) Press(mission);
    // A fatal assertion in a helper leaves only the helper, so the test goes on with its next
    // mission after a failure here.
    ASSERT_TRUE(IsOver(mission)) << mission;
  }

  // Puts a member, or else the first on offer, into the first slot of a room.
  void Assign(DepartmentType room, const char* member = nullptr) {
    // Slots are tapped in edit mode. If it is on already, the view stays as it is, which keeps a
    // tray that is already open.
    if (!ActiveHospital()->isInEditMode) {
      BackToHospital();
      _player.Tap("HudEdit");
      FollowUntilFree();
    }
    const auto tapSlot = [&] {
      TapWidget(tutorial::StaffSlotOf(room, 0)->object);
      _player.Wait(1);
    };
    if (!StaffTrayManager::Instance()->IsTrayShown()) tapSlot();
    // An occupied slot offers RemoveStaff. Taking that member out frees the slot, and a second tap
    // on it brings up the tray to pick from.
    if (TapFirstOf(_player, {"RemoveStaff"})) tapSlot();
    PickFromTray(member);
    BackToHospital();
  }

  // Stays in the store if the mission's button has led there already. The room goes to the slot
  // that the tutorial itself points out, so the slot and the offer have to belong together.
  void Build(const std::string& offer) {
    if (_player.Top() != "StoreScene") {
      BackToHospital();
      _player.Tap("HudStore");
      FollowUntilFree();
    }
    _player.Tap("Offer_" + offer);
    _player.Tap("ConfirmPurchase");
    FollowUntilFree();
    _player.Tap(_player.PointOf(tutorial::GuidedBuildingSlot()->object));
    _player.Tap("BuildAccept");
    _player.Wait(2);
    // Moves the clock on for the construction. Play then keeps following until the mission notices
    // the room.
    _player.Skip(60);
  }

  // From the store's recruitment tab.
  void Recruit() {
    _player.Tap("Offer_LocalApplicants");
    _player.Wait(0.5f);
    TapFirstOf(_player, {"ConfirmPurchase"});
  }

  // Steps that were in front when TakeTurn acted. The set outlives a restart of the game because
  // it belongs to the test, so tests clear it to look only at what comes afterwards.
  std::set<VodOdoID> shown;
  // Steps that offered StepLost, their way out when they have nothing to point at. They are tapped
  // past so that play goes on, and the tests expect this set to be empty at the end.
  std::set<VodOdoID> lost;

 private:
  // Free means that one of the player's own screens is on top, nothing is running, no step is open
  // and nothing captures the input. A pop-up over the hospital is therefore not free, because it
  // is the top scene itself.
  bool IsFree() const {
    const std::string screen = _player.Top();
    const bool isOwnScreen = screen == "HospitalMainView" || screen == "MissionMainScene" || screen == "StoreScene" ||
                             screen.starts_with("Staff");
    return isOwnScreen && !_player.IsBusy() && OpenStep() == None && Slot<Input>().captures == 0;
  }

  // The widget's rectangle counts y from the bottom and taps count it from the top, so the centre
  // is flipped over a height of 720: a y of 700 becomes 20.
  void TapWidget(const Ref<Object>& widget) {
    const Vec2 centre = RectOf(widget)->ScreenRect().Center();
    _player.Tap(Vec2(centre.x, 720 - centre.y));
  }

  // The tray must hold at least one slot. A member who is not found leaves slot empty, and the
  // first slot is then taken without any complaint, so tests that care who was chosen have to
  // check it themselves.
  void PickFromTray(const char* member = nullptr) {
    Ref<StaffSlotController> slot;
    if (member) StaffTrayManager::Instance()->TryGetStaffSlot(member, slot);
    if (!slot) slot = StaffTrayManager::Instance()->GetComponentInChildren<StaffSlotController>();
    TapWidget(slot->object);
    _player.Wait(0.5f);
  }

  // Does one thing per turn, chosen by the front scene, and nothing at all on a free screen. A
  // surgery is the exception and is played by PlaySurgery within the turn.
  void TakeTurn() {
    const std::string top = _player.Top();
    if (top == "OperationScene") return PlaySurgery(_player);
    // Looks at the last scene in the list, so that a step is answered before anything that lies
    // beneath it.
    if (_player.Scenes().back() == "VodOdoesScene") {
      shown.insert(OpenStep());
      // Noted before the tap, since the tap may close the step and change what OpenStep returns.
      if (_player.CanTap("StepLost")) lost.insert(OpenStep());
      // The target comes first, so the newcomer does what the step teaches before trying the ways
      // to move on.
      TapFirstOf(_player, {"StepTarget", "StepLost", "Continue", "Tab_Recruitment"});
    } else if (top == "GachaScene") {
      TapFirstOf(_player, {"OpenBox", "BackButton"});
    } else if (!IsFree()) {
      // AcceptButton comes first, so a pop-up that asks a question is answered with yes. A test
      // that wants no, or wants to inspect the pop-up, must stop following before this turn.
      TapFirstOf(_player, {"AcceptButton", "NextLine", "EndDialogue", "Continue", "CloseButton"});
    }
  }

  Journey& _player;
};

// Waits for the first scene in the list, which is the hospital even when a dialogue or lesson
// already covers it. Waiting for the top scene could miss it for that reason.
void StartNewGame(Player& player) {
  AnswerFirstQuestions(player);
  player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView"; }, "the hospital", 90);
}

void Restart(Player& player) {
  player.Restart();
  player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView"; }, "the hospital", 90);
}

// Counts entries and not just presence, so a member who was given twice shows up as 2.
int Owned(const std::string& staffType) {
  return static_cast<int>(std::ranges::count(Profile().StaffOwned, staffType, &ProfileStaffData::StaffTypeID));
}

TEST(TutorialJourney, ANewPlayerIsLedThroughTheFirstTwoEpisodes) {
  Journey player;
  StartNewGame(player);
  Newcomer newcomer(player);

  // Part2 shows that the surgery is under way, so the Back that follows comes from inside it.
  newcomer.FollowUntil([&] { return player.Top() == "OperationScene" && player.CanTap("Part2"); }, "the first surgery");
  player.Back();
  player.Until("BaseSmallPopUp");
  EXPECT_TRUE(player.Sees("Close Curavale?")) << "There is no hospital to go back to yet";
  player.Tap("DeclineButton");

  newcomer.FollowUntilStep(BuyWardClickStoreItem);
  // Back must not get the player out of a lesson.
  player.Back();
  EXPECT_EQ(player.Top(), "VodOdoesScene");
  newcomer.FollowUntil([] { return Profile().GetOwnedRoomAmount(DepartmentType::WARD, kMain) > 0; }, "the ward's site");
  player.Wait(0.5f);
  EXPECT_FALSE(player.CanTap("HudMissions")) << "The missions wait for the ward's lesson";
  newcomer.FollowUntilStep(IntroductionToBreakRoomG);
  EXPECT_TRUE(ProfileManager::Instance()->GetDepartmentData(kMain, 203));
  EXPECT_TRUE(tutorial::IsStaffSlotInDepartmentOccupied(DepartmentType::BREAK_ROOM, 0));
  EXPECT_TRUE(IsOver("MI002"));
  newcomer.Play("MI003");

  // The work is passed as a function because it may only begin after the mission has started, and
  // is skipped if a lesson has done it.
  newcomer.Play("MI004", [&] { newcomer.Assign(DepartmentType::WARD); });
  newcomer.Play("MI005");
  newcomer.Play("MI012");
  newcomer.Play("MI006");
  // Stops as soon as this step has been answered, which is later than FollowUntilStep would, since
  // that returns before the tap.
  newcomer.FollowUntil([&] { return newcomer.shown.contains(AssignStaffMemberToAmbulanceGarageA); },
                       "the first recruit");
  EXPECT_EQ(Profile().GetOwnedRoomAmountNotInConstruction(DepartmentType::AMBULANCE_DEPT, kMain), 1);
  newcomer.Play("MI007");
  newcomer.Play("MI008", [&] { newcomer.Recruit(); });
  newcomer.Play("MI009", [&] { newcomer.Assign(DepartmentType::AMBULANCE_DEPT, "Paramedic_James"); });
  newcomer.Play("MI010", [&] { newcomer.Build("MAIN_EXAMINATION_ROOM_1"); });
  newcomer.Play("MI011", [&] { newcomer.Assign(DepartmentType::EXAMINATION_ROOM); });
  newcomer.Play("MI013", [&] {
    newcomer.BackToHospital();
    // Each visit lets time pass and collects if a room offers it. Visits without RoomCollect are
    // harmless, and after 20 of them Play waits for the mission itself.
    for (int visits = 0; visits < 20 && !IsClaimable("MI013"); ++visits) {
      player.Skip(60);
      newcomer.FollowUntilFree();
      TapFirstOf(player, {"RoomCollect"});
    }
  });
  newcomer.Play("MI014", [&] { newcomer.Assign(DepartmentType::OPERATING_ROOM, "Surgeon_Sirona"); });

  EXPECT_EQ(Owned("Paramedic_James"), 1);
  EXPECT_THAT(newcomer.lost, IsEmpty());
  for (const VodOdoID step : EnumValues<VodOdoID>()) {
    // Relies on the order of the enum: the steps from the first hospital lesson to the first
    // recruit must have been seen, apart from StoreCloseButton. A step added between these two is
    // checked as well.
    if (step < OverviewHospital || step > AssignStaffMemberToAmbulanceGarageA || step == StoreCloseButton) continue;
    EXPECT_TRUE(Profile().HasVodOdoBeenSeen(step)) << EnumName(step);
  }
}

TEST(TutorialJourney, ANewLevelIsCelebratedBeforeTheWardsLesson) {
  Journey player;
  StartNewGame(player);
  Newcomer newcomer(player);
  newcomer.FollowUntilStep(AssignStaffToWardClickClaim);
  // Stops one point short of the next rank, so that the reputation from the claim tips it over. If
  // the rank-up needs 50, this gives 49. The celebration must then be gone by the time the next
  // lesson opens.
  ReputationHandler::UpdateReputation(ReputationHandler::GetReputationNeededForRankUp() - 1, true, "Gift", "Test");
  newcomer.FollowUntilStep(AssignStaffToWardClickStaffButton);
  EXPECT_THAT(player.PopUps(), IsEmpty());
}

class QuittingDuringALesson : public testing::TestWithParam<VodOdoID> {};

TEST_P(QuittingDuringALesson, LeavesAGameThatGoesOn) {
  Journey player;
  StartNewGame(player);
  Newcomer newcomer(player);
  newcomer.FollowUntilStep(GetParam());
  // Read before the restart, because it decides what is expected after it: without a ward the
  // buying lesson has to begin again, and with one it must not.
  const bool hadWard = Profile().GetOwnedRoomAmount(DepartmentType::WARD, kMain) > 0;
  Restart(player);
  // Drops what was seen before quitting, or BuyWardIntro would count as shown in every case.
  newcomer.shown.clear();
  newcomer.FollowUntil([] { return Profile().GetOwnedRoomAmountNotInConstruction(DepartmentType::WARD, kMain) > 0; },
                       "the ward");
  newcomer.FollowUntilFree();
  EXPECT_EQ(newcomer.shown.contains(BuyWardIntro), !hadWard);

  newcomer.Play("MI001");
  newcomer.Play("MI002");
  // The lessons may have filled the break room by now. In that case Play skips this assignment.
  newcomer.Play("MI003", [&] { newcomer.Assign(DepartmentType::BREAK_ROOM, "Auxiliary_Tess"); });
}

INSTANTIATE_TEST_SUITE_P(TutorialJourney, QuittingDuringALesson,
                         testing::Values(OverviewHospital, BuyWardPlaceAndBuild,
                                         IntroductionPatientPathDepartmentsDescription,
                                         IntroductionToTaskBarStartMission, AssignStaffToWardClickClaim,
                                         AssignStaffToWardClickTrayStaffSlot, IntroductionToPrerequisitesD,
                                         ClaimRewardAfterThirdMission, IntroductionToBreakRoomE),
                         [](const auto& info) { return EnumName(info.param); });

// A dialogue or a reveal leads on to these lessons, and quitting skips it.
TEST(TutorialJourney, QuittingRightAfterAClaimStillBringsTheLessonThatFollows) {
  for (const auto& [claimed, next] :
       {std::pair("MI001", AssignStaffToWardClickStaffButton), {"MI002", IntroductionToBreakRoomA}}) {
    Journey player;
    StartNewGame(player);
    Newcomer newcomer(player);
    // Stops at the first poll that finds the claim done, before a turn can tap through what the
    // claim brings up. The restart therefore falls between the claim and the lesson.
    newcomer.FollowUntil([&] { return IsOver(claimed); }, claimed);
    Restart(player);
    newcomer.FollowUntilStep(next);
    newcomer.FollowUntilFree();
    EXPECT_THAT(newcomer.lost, IsEmpty());
    // Compares a count with a condition: 0 while MI002 is still open in the first round, and
    // exactly 1 after its claim in the second.
    EXPECT_EQ(Owned("Doctor_Amara"), IsOver("MI002")) << "She is the second claim's reward";
  }
}

TEST(TutorialJourney, WhoeverHasStaffedTheWardIsTaughtOnlyWhatFollows) {
  for (const bool quits : {false, true}) {
    Journey player;
    StartNewGame(player);
    Newcomer newcomer(player);
    newcomer.FollowUntilStep(AssignStaffToWardClickClaim);
    Restart(player);
    newcomer.FollowUntilFree();
    newcomer.Assign(DepartmentType::WARD, "Auxiliary_Owen");
    newcomer.shown.clear();
    // Both ways claim the same mission. Quitting uses plain taps and WaitFor, which follow no
    // lesson, so the restart comes before the next one is answered. Press would go on into it.
    if (quits) {
      player.Tap("HudMissions");
      newcomer.FollowUntilFree();
      player.Tap("MissionAction");
      player.WaitFor([] { return IsOver("MI001"); }, "the claim");
      Restart(player);
    } else {
      newcomer.Press("MI001");
    }
    newcomer.FollowUntil([&] { return newcomer.shown.contains(IntroductionToPrerequisitesE); }, "a mission's staff");
    // The step that sends the player to staff the ward has no purpose once Owen works there, with
    // or without the restart.
    EXPECT_THAT(newcomer.shown, testing::Not(testing::Contains(AssignStaffToWardClickStaffButton)));
    newcomer.FollowUntilStep(IntroductionToBreakRoomE);
    EXPECT_TRUE(player.Sees("Owen Pryce")) << "The lesson is about whoever works on the ward";
    EXPECT_THAT(newcomer.lost, IsEmpty());
  }
}

TEST(TutorialJourney, TheBreakRoomsLessonDoesNotStartAgainOnceSomebodyRests) {
  Journey player;
  StartNewGame(player);
  Newcomer newcomer(player);
  newcomer.FollowUntilStep(IntroductionToBreakRoomF);
  Restart(player);
  // Leaves only what the restarted game shows by itself, which must be nothing.
  newcomer.shown.clear();
  newcomer.FollowUntilFree();
  EXPECT_THAT(newcomer.shown, IsEmpty());
}

// Makes the steps from first to last unseen again, both ends included, so giving the same step
// twice resets just that one. Callers pass None twice when they have no lesson to bring back.
void Forget(VodOdoID first, VodOdoID last) { VodOdoManager::ResetVodOdoSeenDataRange(first, last); }

TEST(TutorialJourney, QuittingOnceTheNurseIsChosenLeavesNobodyElseToChoose) {
  Journey player;
  StartNewGame(player);
  Newcomer newcomer(player);
  newcomer.FollowUntilStep(IntroductionToPrerequisitesE);
  // The step is open at this point. Forgetting it makes the restarted game find it unseen although
  // the staff choice before it has been made.
  Forget(IntroductionToPrerequisitesE, IntroductionToPrerequisitesE);
  Restart(player);
  newcomer.Play("MI002");
  EXPECT_THAT(newcomer.lost, IsEmpty());
}

// Moves the story to just after a mission, with some lessons still to come.
void JumpTo(Journey& player, const std::string& finished, VodOdoID first, VodOdoID last) {
  FinishStoryThrough(finished);
  ReopenHospital(player);
  Forget(first, last);
}

// Follows a lesson to its last step, and expects each step to have found its target.
void ExpectLesson(Newcomer& newcomer, VodOdoID last) {
  // Both conditions are needed: shown alone would be satisfied while the last step is still open,
  // and an empty OpenStep alone before the lesson has begun. The set is not cleared here, so a
  // lesson that Press has already followed passes at once.
  newcomer.FollowUntil([&] { return newcomer.shown.contains(last) && OpenStep() == None; }, EnumName(last));
  EXPECT_THAT(newcomer.lost, IsEmpty());
}

TEST(TutorialJourney, QuittingDuringTheAmbulanceLessonStillBringsJamesOnce) {
  for (const VodOdoID step : {IntroductionToAmbulanceGarageC, IntroductionToStaffRecruitmentB,
                              IntroductionToStaffRecruitmentD, AssignStaffMemberToAmbulanceGarageA}) {
    SCOPED_TRACE(EnumName(step));
    Journey player(StartingPoint::TutorialDone);
    Profile().PlayerRankAndLevel->Level = 5;
    JumpTo(player, "MI006", IntroductionToAmbulanceGarageA, AssignStaffMemberToAmbulanceGarageA);
    // JumpTo only makes the steps unseen. The lesson is requested here because no mission is
    // claimed that would bring it up.
    VodOdoManager::Instance()->RequestVodOdoDisplay(IntroductionToAmbulanceGarageA);
    Newcomer newcomer(player);
    newcomer.FollowUntilStep(step);
    // This step comes with a free offer, so quitting waits until it is on the screen.
    if (step == IntroductionToStaffRecruitmentD) {
      player.WaitFor([&] { return player.Sees("A gift from Priya") && player.Sees("Free"); }, "the free offer");
    }
    Restart(player);
    // Whatever the lessons complete after the restart is skipped by Play. A James from the lesson
    // and another from the recruitment would make the count below 2.
    newcomer.Play("MI007", [&] { newcomer.Build("MAIN_AMBULANCE_DEPT_1"); });
    newcomer.Play("MI008", [&] { newcomer.Recruit(); });
    newcomer.Play("MI009", [&] { newcomer.Assign(DepartmentType::AMBULANCE_DEPT, "Paramedic_James"); });
    EXPECT_EQ(Owned("Paramedic_James"), 1);
  }
}

TEST(TutorialJourney, AMissionsLessonNeverOpensOverTheHospital) {
  Journey player(StartingPoint::TutorialDone);
  JumpTo(player, "MI004", None, None);
  Newcomer newcomer(player);
  // Tries Back after 28, 30 and so on up to 44 frames, to hit the moments around the opening of
  // the lesson. The step is forgotten in each round, since an earlier one may have shown it.
  for (int frames = 28; frames < 46; frames += 2) {
    Forget(PassiveStaffButton, PassiveStaffButton);
    player.Tap("HudMissions");
    player.WaitFor([&] { return player.CanTap("BackButton"); }, "the missions");
    // The position is taken while the button can still be tapped, because a lesson that opens in
    // the meantime may cover it. The later tap goes to this point and not to a name.
    const Vec2 back = player.PointOf(FindObject("MissionMainScene")->FindDescendant("BackButton"));
    player.Frames(frames);
    player.Tap(back);
    player.Wait(1);
    if (OpenStep() != None) EXPECT_THAT(player.Scenes(), testing::Contains("MissionMainScene")) << frames;
    newcomer.BackToHospital();
  }
  EXPECT_THAT(newcomer.lost, IsEmpty());
}

TEST(TutorialJourney, TheUpgradeLessonEndsInItsPopUp) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 6;
  JumpTo(player, "mission_1", DepartmentUpgradeSelect, DepartmentUpgradePopup);
  player.Tap("HudMissions");
  player.Tap("MI017");
  player.Tap("MissionAction");
  Newcomer newcomer(player);
  // The loop ends once the last step is closed, before a turn could accept the pop-up, so it is
  // still there to be looked at.
  ExpectLesson(newcomer, DepartmentUpgradePopup);
  player.Until("UpgradeConfirmationPopUp");
  EXPECT_TRUE(player.CanTap("DeclineButton"));
}

TEST(TutorialJourney, TheFirstTrainingIsPaidForByTheMissionBeforeIt) {
  Journey player(StartingPoint::TutorialDone);
  JumpTo(player, "MI020", StaffTrainingButton, StaffInfoButton);
  // Gives the score directly, so that mission_2 can be finished without playing it.
  Profile().AddTimeManagementScore("mission_2", 1000);
  Newcomer newcomer(player);
  newcomer.Play("mission_2");
  // Press follows the lesson that the button starts, so ExpectLesson mostly confirms what has been
  // seen by then.
  newcomer.Press("MI021");
  ExpectLesson(newcomer, StaffInfoButton);
  player.WaitFor([] { return IsClaimable("MI021"); }, "the training to count");
}

TEST(TutorialJourney, TheStoreIntroducesTheBuilderAndTheDecoratorsBox) {
  // The first pair is spelled out to fix the type that the braces after it are read as.
  for (const auto& [finished, step] : {std::pair("MI018", BuilderConsumableSplash), {"MI028", DepartmentSkinGacha}}) {
    Journey player(StartingPoint::TutorialDone);
    Profile().PlayerRankAndLevel->Level = 8;
    JumpTo(player, finished, step, step);
    player.Tap("HudStore");
    Newcomer newcomer(player);
    ExpectLesson(newcomer, step);
    player.Until("StoreScene");
  }
}

TEST(TutorialJourney, AHighlightSkipsWhatThePlayerHasAlreadyDone) {
  Journey player(StartingPoint::TutorialDone);
  JumpTo(player, "MI015", None, None);
  const auto highlights = HighlightManager::Instance();
  highlights->RequestHighlightSequence("MI016", 0);
  EXPECT_EQ(highlights->NextHighlightID(), "StaffSlotOccupiedNurse_Barry");
  const int barry = Profile().GetStaffProfileDataByType("Nurse_Barry")->StaffID;
  // Takes Barry out of every room, which makes the step that would free him pointless. The profile
  // is changed behind the manager's back, so it has to be told to look again.
  for (const auto& room : Profile().DepartmentsOwned) std::erase(room->StaffData, barry);
  highlights->RequestHighlightRefresh();
  EXPECT_EQ(highlights->NextHighlightID(), "StaffSlotAvailableBREAK_ROOM");

  // Casts the const away to change the design row that the manager reads. With another room to
  // wait for, the next tap moves on to Barry in the tray.
  const auto row = std::const_pointer_cast<MissionsHighlightDataEntry>(Design().HighlightDataMap.Get("MI016"));
  row->waittarget.back() = "WARD";
  highlights->RequestHighlightRefresh();
  EXPECT_EQ(highlights->NextHighlightID(), "StaffSlotOccupiedTRAYNurse_Barry");
}

TEST(TutorialJourney, TheResearchLessonReachesTheFirstExperiment) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 8;
  // The room is created and finished in the profile before JumpTo, so that the reopened hospital
  // has it and the lesson needs no construction.
  ProfileManager::Instance()->CreateNewDepartmentEntry(kMain, 204, DepartmentType::RESEARCH_DEPT);
  Profile().FinishConstructionInDepartment(kMain, 204);
  providers::LocalBackend::Current().SetBalance("MAIN_RESEARCH_DEPT_1", 1);
  JumpTo(player, "MI027", ResearchTopics, ResearchClaim);
  player.Tap("HudMissions");
  player.Tap("MI068_Research");
  player.Tap("MissionAction");
  Newcomer newcomer(player);
  // The steps up to ResearchClaim are unseen, but this lesson ends earlier, at the node that opens
  // the detail scene.
  ExpectLesson(newcomer, ResearchNode);
  player.Until("MedicalResearchTreeDetailScene");
}

TEST(TutorialJourney, TheTransferLessonLeadsFromTheMissionToTheTray) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 11;
  Profile().WorldMapUnlocked = Profile().HaveSeenSecondHospitalPopup = true;
  Profile().UnlockHospital("BEACH_HOSPITAL");
  JumpTo(player, "MI037", StaffTransferWorldMapButton, StaffTransferFollowJourneyRushButton);
  player.Tap("HudMissions");
  player.Tap("MI038");
  player.Tap("MissionAction");
  Newcomer newcomer(player);
  ExpectLesson(newcomer, StaffTransferSelectStaff);
  player.Wait(1);
  EXPECT_TRUE(StaffTrayManager::Instance()->IsTrayShown());
}

TEST(TutorialJourney, AChainKeepsEachOfItsStepsRecordedAsOpen) {
  Journey player(StartingPoint::LateGame);
  Forget(HRTapStaff, HRSeeCV);
  player.Tap("HudMap");
  player.Tap("MapHiring");
  Newcomer newcomer(player);
  // Returns before the step is tapped, so the tap itself happens in ExpectLesson.
  newcomer.FollowUntilStep(HRTapStaff);
  ExpectLesson(newcomer, HRTapStaff);
  player.Until("WorldMap", 5);  // The hiring screen closes with its lesson.
}

TEST(TutorialJourney, ARowsMissionsDecideWhetherItsStepMayShow) {
  Journey player(StartingPoint::TutorialDone);
  // Makes DepartmentSkinGacha unseen as well, since the cases below use it as a required step that
  // is not met.
  JumpTo(player, "MI004", RecruitmentVodOdo, DepartmentSkinGacha);  // MI005 is listed.
  struct Case {
    std::vector<std::string> missions, states;
    std::string entryMission, requiredStep;
    bool checkCompleted, shows;
  };
  // Of the missions used here, MI004 is over, MI005 is listed and MI006 is neither. Case 3 fails
  // because the entry mission MI001 is not among the row's own. Cases 6 and 7 differ only in
  // checkCompleted: MI005 is not completed, which matters only when that is asked for. Case 8 asks
  // too and passes, because MI004 is completed.
  const Case cases[] = {
      {{"None"}, {"Any"}, "MI001", "DepartmentSkinGacha", false, true},
      {{"MI005"}, {"Any"}, "", "DepartmentSkinGacha", false, false},
      {{"MI005"}, {"InList"}, "MI005", "BuyWardIntro", false, true},
      {{"MI005"}, {"Any"}, "MI001", "None", false, false},
      {{"MI004", "MI005"}, {"Killed", "Any"}, "MI004", "None", false, true},
      {{"MI004", "MI006"}, {"Any", "Any"}, "", "None", false, false},
      {{"MI005"}, {"Completed"}, "", "None", false, true},
      {{"MI005"}, {"Completed"}, "", "None", true, false},
      {{"MI004"}, {"Completed"}, "", "None", true, true},
  };
  // Changes the shared row in place, and each case overwrites all three of the fields it depends
  // on.
  const auto row = std::const_pointer_cast<VodOdoDataEntry>(Design().VododoDataMap.Get(RecruitmentVodOdo));
  for (const Case& each : cases) {
    row->missionrequriementid = each.missions;
    row->missionstatusrequired = each.states;
    row->godboxrequirementid = {each.requiredStep};
    EXPECT_EQ(
        VodOdoManager::Instance()->CanExecuteVodOdo(RecruitmentVodOdo, each.entryMission, row, each.checkCompleted),
        each.shows)
        << "case " << &each - cases;
  }
}

TEST(TutorialJourney, AStepWithoutItsElementClosesItself) {
  Journey player(StartingPoint::TutorialDone);
  player.AllowError("NoSuchElement");
  // Works on a copy, so the path that leads nowhere does not get into the design data.
  const auto row = std::make_shared<VodOdoDataEntry>(*DataManager::Instance()->VododoDataMap.Get(RecruitmentVodOdo));
  row->godboxpath = "NoSuchElement";
  VodOdoManager::Instance()->DisplayVodOdo(row);
  player.Wait(1);
  EXPECT_EQ(OpenStep(), None);
  EXPECT_EQ(player.Top(), "HospitalMainView");
}

TEST(TutorialJourney, AHighlightMovesOnTapByTapAndResumesAfterARestart) {
  Journey player(StartingPoint::TutorialDone);
  JumpTo(player, "MI009", None, None);
  // Fetches the manager for each use, because the hospital is reopened in the middle of this test.
  const auto highlights = [] { return HighlightManager::Instance(); };
  const auto glows = [](const char* mark) {
    return HospitalTopBarLogic::Instance()->object->FindDescendant(mark)->IsActiveSelf();
  };
  player.Tap("HudMissions");
  player.Tap("MI010");
  player.Back();
  player.Until("HospitalMainView");
  EXPECT_TRUE(glows("storeMark"));
  player.Tap("HudStore");
  EXPECT_FALSE(glows("storeMark"));

  ReopenHospital(player);
  EXPECT_EQ(highlights()->NextHighlightID(), "HudMissions");
  EXPECT_FALSE(glows("missionsMark")) << "It waits for the examination room";
}

TEST(TutorialJourney, AssignGlowsNoMoreWhileAStaffedRoomWorksForItsMission) {
  Journey player(StartingPoint::TutorialDone);
  JumpTo(player, "MI010", None, None);
  const auto highlights = HighlightManager::Instance();
  highlights->RequestHighlightSequence("MI011", 0);
  // Each reported tap moves the sequence on by one, so the expected name is checked before it is
  // reported.
  for (const char* tapped : {"HudEdit", "StaffSlotAvailableEXAMINATION_ROOM", "StaffSlotOccupiedTRAYDoctor"}) {
    EXPECT_EQ(highlights->NextHighlightID(), tapped);
    highlights->RequestHighlightInteraction(tapped);
  }
  player.Tap("HudMissions");
  player.Tap("MI011");
  player.Back();
  player.Until("HospitalMainView");
  EXPECT_FALSE(HospitalTopBarLogic::Instance()->object->FindDescendant("editMark")->IsActiveSelf());
}

TEST(TutorialJourney, TheMapGlowsForAMissionThatIsMetAtTheBay) {
  Journey player(StartingPoint::TutorialDone);
  Profile().PlayerRankAndLevel->Level = 11;
  Profile().WorldMapUnlocked = Profile().HaveSeenSecondHospitalPopup = true;
  Profile().UnlockHospital("BEACH_HOSPITAL");
  JumpTo(player, "MI038", None, None);
  player.Tap("HudMissions");
  player.Tap("MI041");
  player.Back();
  player.Until("HospitalMainView");
  EXPECT_TRUE(HospitalTopBarLogic::Instance()->object->FindDescendant("mapMark")->IsActiveSelf());
  player.Tap("HudMap");
  player.Until("WorldMap");
  // The tap on the map was the last thing to point at, which leaves no next highlight.
  EXPECT_EQ(HighlightManager::Instance()->NextHighlightID(), "");
}

TEST(TutorialJourney, TheStoreStopsGlowingOnceARoomIsPlacedHoweverThePlayerGotThere) {
  Journey player(StartingPoint::TutorialDone);
  JumpTo(player, "MI009", None, None);
  const auto glows = [] {
    return HospitalTopBarLogic::Instance()->object->FindDescendant("storeMark")->IsActiveSelf();
  };
  player.Tap("HudMissions");
  player.Tap("MI010");
  ReachHospital(player);
  EXPECT_TRUE(glows());
  // Starts placing a room without going through the store, so its button is never tapped. The mark
  // must go out all the same, even though the placement is cancelled afterwards.
  ASSERT_TRUE(ActiveHospital()->SetSelectionState(DepartmentType::WARD));
  player.Wait(1);
  player.Tap("HudCancel");
  EXPECT_FALSE(glows());
}

TEST(TutorialJourney, PagesOpenOnTheFirstVisitAndThenOnlyWhenAskedFor) {
  Journey player(StartingPoint::TutorialDone);
  // Lets pages open by themselves, which the first visit to the store then shows and the second
  // must not.
  Profile().CanDisplayTutorials = true;
  EXPECT_FALSE(player.CanTap("BarGuide"));
  player.Tap("HospitalGuide");
  player.Until("TutorialScene");
  EXPECT_TRUE(player.Sees(Translate(Design().TutorialDataMap.At(TutorialId::MainHospitalScreen)->tutorialtitlekey)));
  ReachHospital(player);
  player.Tap("HudStore");
  player.Until("TutorialScene");
  player.Tap("CloseButton");
  ReachHospital(player);
  player.Tap("HudStore");
  player.Wait(1);
  EXPECT_EQ(player.Top(), "StoreScene");
  ReachHospital(player);
  player.Tap("BarGuide");
  player.Until("TutorialScene");
  EXPECT_TRUE(player.Sees(Translate(Design().TutorialDataMap.At(TutorialId::Store)->tutorialtitlekey)));
  ReachHospital(player);

  // Switched off so that no page opens by itself on the way to the list.
  Profile().CanDisplayTutorials = false;
  for (const char* button : {"HudMenu", "HudSettings", "TutorialList"}) {
    player.Tap(button);
    player.Wait(0.6f);
  }
  for (const auto& row : DataManager::Instance()->TutorialDataMap.Values()) {
    player.Until("TutorialListScene");
    player.Wait(0.5f);
    player.Tap(Translate(row->tutorialtitlekey));
    player.Until("TutorialScene");
    player.Wait(0.5f);
    player.ExpectTidyScreen();
    // While there are more pages Continue is offered and closing is not. A tutorial with a single
    // page skips the loop and is closed at once.
    for (; player.CanTap("Continue"); player.Wait(1)) {
      EXPECT_FALSE(player.CanTap("CloseButton"));
      player.Tap("Continue");
    }
    player.Tap("CloseButton");
  }
}

TEST(TutorialJourney, TheConfirmationDecidesWhetherPagesOpenByThemselves) {
  Journey player(StartingPoint::TutorialDone);
  // Accepts first and declines second, so the second round has to turn off a setting that is on.
  for (const bool wanted : {true, false}) {
    TutorialManager::Instance()->displayTutorialConfirmationPopUp();
    player.Until("TutorialConfirmationPopUp");
    player.Wait(0.5f);
    player.ExpectTidyScreen();
    player.Tap(wanted ? "AcceptButton" : "DeclineButton");
    player.Until("HospitalMainView");
    EXPECT_EQ(Profile().CanDisplayTutorials, wanted);
  }
}

TEST(TutorialJourney, AHintFollowsItsRoomAndLeadsToTheNext) {
  Journey player(StartingPoint::TutorialDone);
  const auto hints = GodVoiceControlerLogic::Instance();
  const auto& rows = Design().GodVoiceDataMap;
  // Initialising twice must do no harm to the hints that follow.
  for (int twice = 0; twice < 2; ++twice) hints->Init(ActiveHospital());
  hints->addGodVoices({rows.Get("FestivalRooms"), rows.Get("FestivalStore")});
  hints->onHospitalFocus();
  player.Wait(1);
  const Ref<Object> bubble = hints->GetComponentInChildren<GodVoiceLogic>()->object;
  const Vec2 before = player.PointOf(bubble);
  player.Zoom(1);
  player.Wait(1);
  // The bubble is tied to its room, so zooming has to move it on the screen.
  EXPECT_NE(player.PointOf(bubble), before);

  hints->forceCloseGodVoice("FestivalRooms");
  player.Wait(1);
  EXPECT_FALSE(player.Sees(Translate("Hints/FestivalRooms")));
  EXPECT_TRUE(player.Sees(Translate("Hints/FestivalStaff")));
  // Removing the row also takes away the hint that it had led on to, which leaves FestivalStore as
  // the one to close by hand.
  hints->removeGodVoices({rows.Get("FestivalRooms")});
  player.Wait(1);
  EXPECT_FALSE(player.Sees(Translate("Hints/FestivalStaff")));
  player.Tap("CloseHint");
  player.Wait(1);
  EXPECT_FALSE(player.Sees(Translate("Hints/FestivalStore")));
}

TEST(TutorialJourney, TheTypewriterCountsLettersAndReportsOnce) {
  Journey player(StartingPoint::TutorialDone);
  const auto label = HospitalTopBarLogic::Instance()->GetComponentInChildren<Text>();
  const auto typewriter = label->object->AddComponent<GameFactory::TextTypewriteEffect>();
  typewriter->label = label;
  typewriter->charsPerSecond = 1;
  int completions = 0;
  typewriter->onComplete.Add(kNoOwner, [&] { ++completions; });
  // The word has three letters but five bytes, as é takes two in UTF-8. At one letter a second,
  // 1.5 seconds show just the first é whole, with the rest kept in the text but transparent. After
  // 4.5 seconds all three are out, while counting bytes would take five.
  typewriter->SetText("été", true);
  player.Wait(1.5f);
  EXPECT_EQ(label->GetText(), "é<color=#ffffff00>té</color>");
  player.Wait(3);
  EXPECT_EQ(label->GetText(), "été");
  // The wait runs well past the last letter, so a report repeated in later frames would be counted
  // here.
  EXPECT_EQ(completions, 1);
}

}  // namespace
