/*
 * Plays the limited-time events and the staff training courses from the player's side, together
 * with the state they leave in the save. Tests move the clock with Skip, Restart and EndEvent,
 * step over cases already dealt with through StartAfter, and then go in through EnterEventWorld,
 * OpenTent, Assign and Claim. The event manager holds the current event with its score and
 * rewards, and it has none once an event is over, so values needed later are read beforehand.
 * Score, currencies and busy staff are what the tests mostly compare, often across a restart. The
 * last suite repeats one complete run for five different events.
 */
#include "engine/assets/localization.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/button.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/departments/event_department_logic.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/rewards/event_rewards_manager.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/live_events/screens/event_icon_indicator_controller.h"
#include "game/live_events/staff_training/staff_training_event_main_scene.h"
#include "game/live_events/staff_training/staff_training_event_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"
#include "game/live_events/world/event_hospital.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "providers/local/backend/local_backend.h"
#include "support/journey.h"
#include "support/nurse.h"
#include "support/referee.h"
#include "support/shortcuts.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace {

using namespace game;
using namespace testing_support;

// In seconds, the unit in which the journeys skip and restart.
constexpr double kDay = 24 * 60 * 60;
// Steps of the event guide that Restart marks as seen again after time away, so that they do not
// step into tests about something else.
constexpr VodOdoID kEventLessons[] = {VodOdoID::EventFirstMissionStart, VodOdoID::EventFirstMissionComplete,
                                      VodOdoID::EventFirstMissionRewardReady};
// The pop-up that asks before a theme is downloaded.
constexpr const char* kDownloadQuestion = "BaseSmallPopUpNotClose";

// Common ground for the event tests. The accessors look up the managers and the profile at each
// call instead of keeping them, since a restart may replace what stands behind them.
class LiveEventsJourney : public testing::Test {
 protected:
  static MissionEventManager& Events() { return *MissionEventManager::Instance(); }
  // Needs a running event: the current event is not checked here and is empty after an end screen
  // has been dealt with.
  static int64_t Score() { return Events().CurrentEvent->playerProgress->Score(); }
  static int StaffId(const char* type) { return Profile().GetStaffProfileDataByType(type)->StaffID; }
  static bool IsBusy(const char* type) { return UsedStaffManager::Instance()->IsBusy(StaffId(type)); }

  // The second of waiting lets animations settle, so that the check of the layout does not judge a
  // screen in motion.
  void Look() {
    player.Wait(1);
    player.ExpectTidyScreen();
  }

  void SkipNarrative() {
    player.Until("MissionNarrativeScene");
    player.Tap("Skip");
    player.Tap("ConfirmSkip");
  }

  // The first visit to a theme has to fetch it.
  void AllowDownload() {
    // Does nothing when no question has come up, so it can be called on later visits as well.
    player.Wait(1);
    if (player.Top() == kDownloadQuestion) player.Tap("AcceptButton");
  }

  void EnterEventWorld() {
    // Asked before the tap, because the first visit plays the story, and afterwards the answer
    // could be different.
    const bool knowsStory = Events().CurrentEvent->SeenCurrentEventNarrative();
    player.Tap("EventIcon");
    AllowDownload();
    if (!knowsStory) SkipNarrative();
    player.Until("EventHospital");
    player.Wait(1);
  }

  // Marks missions as claimed in the save.
  void StartAfter(std::initializer_list<const char*> missions) {
    for (const char* id : missions) {
      // Changes the status in memory and then writes it to the profile under the event's id, which
      // is where the restarted game finds it. One restart after the loop covers the whole list.
      const auto status = MissionEventMissionManager::Instance()->StatusOf(id);
      status->SetKilled();
      Profile().changeMissionState(Events().CurrentEvent->status->Id, id, *status);
    }
    Restart();
  }

  // An event that ended meanwhile took its lessons' marks with it.
  void Restart(double away = 0) {
    // Used in place of the player's own restart when a test wants to go on from the hospital, past
    // whatever greets the player on the way. Tests about those greetings call the player's restart
    // themselves.
    ReopenHospital(player, away);
    // With no time away the lessons' marks stay as the test left them. The test of the guide
    // depends on this: it removes the marks and then restarts through StartAfter.
    if (away == 0) return;
    for (const VodOdoID step : kEventLessons) Profile().SaveVodOdoSeenData(step);
  }

  // Insists on reaching the mission screen, so it suits open tents. Tests of a closed tent tap it
  // directly and check that nothing opened.
  void OpenTent(const std::string& department = "FirstAid") {
    player.Tap("Tent_" + department);
    player.Until("EventMissionScene");
    player.Wait(1);
  }

  void Assign(const std::string& staffType) {
    player.Tap("Add");
    player.Wait(0.5f);
    // The staff type picks out one card of the tray. A bare SlotButton, as used elsewhere, does
    // not say whose card is meant.
    player.Tap(staffType + "/SlotButton");
    player.Wait(0.5f);
  }

  // The next screen is named by the caller, because a claim may lead back to the tents, to a
  // course, to a dialogue or to a lesson. The fatal check ends this helper alone, not the test
  // that called it.
  void Claim(const std::string& nextScreen) {
    player.Wait(1);
    ASSERT_TRUE(player.Sees("Claim"));
    player.Tap("MissionAction");
    player.Until(nextScreen);
  }

  // Leaves the player on the mission screen with the case finished, ready for Claim. It expects a
  // case that is already under way.
  void Rush() {
    player.Tap("MissionAction");
    player.Until("EventRushPassiveMissionPopUp");
    Look();
    player.Tap("AcceptButton");
    player.Wait(1);
  }

  // Five seconds beyond the remaining time make sure that the end has passed. It must be called
  // while an event is still current, as the time is read from it.
  void EndEvent() { player.Skip(Events().CurrentEvent->status->RemainingTime().TotalSeconds() + 5); }

  // From the end screen of E001, with the next event already due.
  void CollectFirstPrize(const std::string& eventId) {
    // Expects a score that has earned the first prize and no other: there is one Continue and then
    // the hospital. The prize is 5000 cash, the record of the old event must be gone from the
    // profile, and E002 must have taken its place.
    const int cash = player.Amount("SoftCurrency");
    player.Tap("CollectPrizes");
    player.Until("EventRewardPopUpScene");
    player.Tap("Continue");
    ReachHospital(player);
    EXPECT_EQ(player.Amount("SoftCurrency"), cash + 5000);
    EXPECT_FALSE(Profile().ProfileMissionEventData.Contains(eventId));
    ASSERT_TRUE(Events().CurrentEvent);
    EXPECT_EQ(Events().CurrentEvent->status->baseId, "E002");
  }

  // Closes the greetings and offers that come in between.
  void Reach(const std::string& screen) {
    // The screen has to be in front for two turns in a row, half a second apart; a greeting that
    // slips in between sets the count back to zero. Close buttons are tapped only when the game is
    // idle and the wanted screen is not there, so the goal itself is not closed. After 60 turns
    // the loop gives up.
    for (int turn = 0, calmTurns = 0; turn < 60 && calmTurns < 2; ++turn) {
      player.Wait(0.5f);
      const bool isThere = player.Top() == screen && !player.CanTap("BackendAction");
      calmTurns = isThere ? calmTurns + 1 : 0;
      if (!isThere && !player.IsBusy() && player.CanTap("CloseButton")) player.Tap("CloseButton");
    }
    // Turns a search without success into a failure that names the screen.
    player.Until(screen, 1);
  }

  Journey player{StartingPoint::LateGame};
};

TEST_F(LiveEventsJourney, ANewEventInvitesOnceADayAndLeadsToItsHospital) {
  // Without its data the event counts as new again, which is what brings the invitation after the
  // restart.
  Profile().ProfileMissionEventData.Clear();
  player.Restart();
  Reach("EventStart");
  Look();
  player.Tap("PrizeInfo");
  Look();
  player.Back();
  player.Until("EventStart");
  player.Tap("CloseButton");
  // Four seconds in the hospital during which the same invitation must not return.
  player.Wait(4);
  EXPECT_EQ(player.Top(), "HospitalMainView");
  Reach("HospitalMainView");

  // A quarter of a day here and half a day below add up to 18 hours, enough to bring the next
  // cases and a new day for the invitation.
  player.Skip(kDay / 4);
  EnterEventWorld();
  EXPECT_TRUE(player.Sees("New case"));
  EXPECT_TRUE(player.Sees("New cases in"));
  EXPECT_FALSE(player.CanTap("HudEdit"));
  player.Tap("Tent_Theatre");
  player.Wait(1);
  // The theatre has no case yet, so the tap on its tent must leave the player where he is.
  EXPECT_EQ(player.Top(), "EventHospital");
  player.Skip(kDay / 2);
  player.Wait(2);
  EXPECT_FALSE(player.Sees("New cases in"));
  EXPECT_FALSE(Events().CurrentEvent->SeenTodayEventStartPopUp());

  // A player who has joined is shown the progress in place of the prizes.
  Events().AddScore(60);
  player.Restart();
  Reach("EventStart");
  Look();
  EXPECT_TRUE(player.Sees("25%") && player.CanTap("EventStory"));
}

TEST_F(LiveEventsJourney, TheStartAndEndScreensClickAsTheyClose) {
  // Counts the audio sources playing at one moment. The sounds themselves are not told apart, so
  // the test depends on nothing else starting meanwhile.
  const auto sounding = [] {
    return CountIf(FindObjectsOfType<AudioSource>(), [](const auto& each) { return each->IsPlaying(); });
  };
  const auto close = [&](const char* screen, const char* button) {
    Reach(screen);
    // Three seconds for the sounds of the opening to fade before the first count.
    player.Wait(3);
    const int before = sounding();
    // Calls the handler directly and counts two frames later, while the click is still to be
    // heard. Exactly one more source may be playing, so both silence and a doubled click would
    // fail.
    FindObject(screen)->FindDescendant(button)->GetComponent<Button>()->onClick();
    player.Frames(2);
    EXPECT_EQ(sounding(), before + 1) << screen;
    ReachHospital(player);
  };
  Profile().ProfileMissionEventData.Clear();
  player.Restart();
  close("EventStart", "CloseButton");
  Events().AddScore(1);
  EndEvent();
  close("EventEnd", "CollectPrizes");
}

TEST(LiveEventsIconJourney, ItWearsTheEmblemOfAnEventThatOpensInPlay) {
  Journey player(StartingPoint::TutorialDone);
  // A player fresh from the tutorial has no event. Finishing the story up to MI041 and unlocking
  // the map makes one open during play, without the restart that would set up the icon anew.
  ASSERT_FALSE(MissionEventManager::Instance()->CurrentEvent);
  FinishStoryThrough("MI041");
  Profile().WorldMapUnlocked = true;
  player.Wait(3);
  ASSERT_TRUE(MissionEventManager::Instance()->CurrentEvent);
  const auto emblem = FindObjectOfType<EventIconIndicatorController>()->object->FindDescendant("_emblem");
  // Among the emblem's pictures the one named E001 must be on and the others off.
  for (const auto& picture : emblem->Children()) EXPECT_EQ(picture->IsActiveSelf(), picture->name == "E001");
}

TEST_F(LiveEventsJourney, AThemeIsFetchedOnceAndOnlyWithConsent) {
  AskBeforeDownloads(player);
  const InterfaceView view = InspectInterface();
  const Vec2 icon = CentreOf(std::ranges::find(view.buttons, "EventIcon", &ReachableButton::name)->object);
  // Two taps in successive frames, made by hand so that nothing waits for the question between
  // them. An icon that took both would open the question twice, hence the count of exactly one
  // pop-up.
  for (int tap = 0; tap < 2; ++tap) {
    player.Press(icon);
    player.Frames();
    player.Release();
    player.Frames();
  }
  player.Until(kDownloadQuestion);
  Look();
  EXPECT_EQ(player.PopUps().size(), 1u);
  // Declining is answered by another pop-up, whose button is accepted next. The player then stays
  // in the hospital, outside the event world.
  player.Tap("DeclineButton");
  Look();
  player.Tap("AcceptButton");
  player.Wait(2);
  EXPECT_EQ(player.Top(), "HospitalMainView");
  EXPECT_FALSE(Events().IsInEventWorld);

  EnterEventWorld();
  // After the consented download and a restart the icon leads straight in, with neither question
  // nor story in between.
  Restart();
  player.Tap("EventIcon");
  player.Until("EventHospital");
}

TEST_F(LiveEventsJourney, ClaimsRaiseTheScoreUpgradeTheTentAndEarnAPrizeOnce) {
  EnterEventWorld();
  OpenTent();
  Assign("Nurse_Barry");
  player.Tap("SlotButton");
  player.Wait(0.5f);
  player.Tap("MissionAction");
  // Its energy is spent, so the case starts whatever is pressed now.
  EXPECT_FALSE(player.CanTap("RemoveStaff"));
  player.Back();
  player.Until("EventHospital");
  EXPECT_TRUE(IsBusy("Nurse_Barry"));
  Look();
  OpenTent();
  player.Tap("MissionAction");
  player.Until("EventRushPassiveMissionPopUp");
  Look();
  // Backing out of the rush first shows that the question alone finishes nothing. The helper below
  // then asks again and accepts.
  player.Back();
  player.Until("EventMissionScene");
  Rush();
  EXPECT_LT(player.Amount("HardCurrency"), 2000);
  Claim("EventHospital");
  // The first case is worth 10 points, and the event's currency grows by the same amount. The
  // claim also frees the nurse, who had been busy since the start.
  EXPECT_EQ(Score(), 10);
  EXPECT_EQ(player.Amount("EventCurrency"), 10);
  EXPECT_FALSE(IsBusy("Nurse_Barry"));

  OpenTent();
  Look();
  // This case needs no staff and no time, so the same button first fulfils it and then claims it.
  player.Tap("MissionAction");
  Claim("EventHospital");
  Look();
  EXPECT_TRUE(player.Sees("Upgrading"));
  // Thirty seconds complete the upgrade that the second claim set off.
  player.Skip(30);
  Look();
  EXPECT_TRUE(player.Sees("2/3"));

  const int cash = player.Amount("SoftCurrency");
  player.Tap("EventPrizes");
  Look();
  player.Tap("Milestone0");
  // The second tap comes at once and must not pay again: the cash below has to rise by 5000, not
  // by 10000.
  player.Tap("Milestone0");
  player.Until("EventRewardPopUpScene");
  Look();
  player.Tap("Continue");
  player.Until("EventHospital");
  EXPECT_EQ(player.Amount("SoftCurrency"), cash + 5000);

  // Ends the game without a regular goodbye. Two claims of 10 points give the 20 expected here,
  // and the prize must still count as claimed, so both were saved when they happened.
  player.KillAndRestart();
  ReachHospital(player);
  EXPECT_EQ(Score(), 20);
  EXPECT_EQ(Events().CurrentEvent->rewardsManager->EventRewards[0]->state, EventRewardState::Claimed);
  EXPECT_FALSE(Events().CurrentEvent->rewardsManager->HasPendingRewards());
}

TEST_F(LiveEventsJourney, ARushWithoutGemsLeadsToTheStoreAndFinishesNothing) {
  // Without gems the rush question offers the way to the store instead. The case must be
  // unfinished afterwards, since nothing was paid.
  SetBalance(player, "HardCurrency", 0);
  EnterEventWorld();
  OpenTent();
  Assign("Nurse_Barry");
  player.Tap("MissionAction");
  player.Until("EventHospital");
  OpenTent();
  player.Tap("MissionAction");
  player.Tap("GetMore");
  player.Until("StoreScene");
  EXPECT_FALSE(MissionEventMissionManager::Instance()->StatusOf("EV_Scrapes")->IsFinished());
}

TEST_F(LiveEventsJourney, TheWelcomeBackListsACaseThatAwaitsItsClaim) {
  // With the first case claimed, the tent offers EV_Supplies. It is fulfilled below but not
  // claimed, and a minute away is enough for the welcome to list it.
  StartAfter({"EV_Scrapes"});
  EnterEventWorld();
  OpenTent();
  player.Tap("MissionAction");
  player.Wait(1);
  player.Restart(60);
  player.Until("PositiveLoginPopUp");
  Reach("PositiveLoginPopUp");
  // The table is keyed by the first four characters of the event's id, so an id that begins with
  // E001 leads to the rows of E001.
  const auto rows = Design().EventMissionDataMap.Get(Events().CurrentEvent->status->Id.substr(0, 4));
  const std::string title = Translate(rows.Get("EV_Supplies")->missiontitle);
  // Scrolls the list upwards, as the row for the event may lie below its visible part.
  player.Drag({{800, 320}, {800, 100}}, 0.5f);
  Look();
  EXPECT_TRUE(player.Sees(title));
}

TEST_F(LiveEventsJourney, AManageMissionIsMetInTheMainHospital) {
  StartAfter({"EV_Scrapes", "EV_Supplies"});
  // Missions marked as claimed count towards the score after the restart: the two give 10 each.
  // The third adds 15 in the end, which makes 35.
  EXPECT_EQ(Score(), 20);
  EnterEventWorld();
  player.Skip(30);
  player.Wait(1);
  OpenTent();
  player.Tap("MissionAction");
  Reach("BaseSmallPopUp");
  Look();
  EXPECT_TRUE(player.Sees("see 3 patients"));
  EXPECT_EQ(player.Scenes().front(), "HospitalMainView");
  player.Tap("AcceptButton");
  ReachHospital(player);
  // Three finished cycles at the reception stand in for the 3 patients the mission asks for.
  for (int cycle = 0; cycle < 3; ++cycle) Profile().addCycleData(DepartmentType::RECEPTION);
  player.Wait(4);
  EnterEventWorld();
  OpenTent();
  Claim("EventHospital");
  EXPECT_EQ(Score(), 35);
}

TEST_F(LiveEventsJourney, EachJobForTheHospitalIsExplainedThere) {
  const std::pair<const char*, const char*> jobs[] = {{"EV_Breather", "to the break room"},
                                                      {"EV_Coffee", "Give a colleague a coffee"},
                                                      {"EV_Rested", "3 of your staff at full energy"}};
  // Each job is put on the list and its call to action is triggered directly, so none has to be
  // unlocked by playing. Accepting leads to the main hospital, which is why every turn enters the
  // event world anew.
  for (const auto& [id, explanation] : jobs) {
    EnterEventWorld();
    const auto missions = MissionEventMissionManager::Instance();
    const auto status = missions->StatusOf(id);
    missions->AddOneMissionToList(status);
    missions->TriggerCallToActionMethod(missions->getCallToActionType(*status->missionData), *status->profileData,
                                        false, status->missionData->objectiveid);
    Reach("BaseSmallPopUp");
    EXPECT_TRUE(player.Sees(explanation)) << id;
    player.Tap("AcceptButton");
    ReachHospital(player);
  }
}

TEST_F(LiveEventsJourney, APrizeWhoseCompensationIsMissingStaysPending) {
  const auto rewards = Events().CurrentEvent->rewardsManager;
  // The lock is taken off, so the player already owns the room this prize would give, and the
  // prize becomes a duplicate.
  Profile().DepartmentLock(DepartmentType::BEACH_PLASTIC_SURGERY_ROOM, false);
  Events().AddScore(110);
  // With 110 points the next prize is 60 away, at 170. The prizes below 110 are the ones claimed
  // here.
  EXPECT_EQ(Events().CurrentEvent->playerProgress->PointsToNextReward(), 60);
  // Points the compensation at an entry that does not exist. Claiming everything must then pay the
  // two other prizes and leave this one unclaimed, so that it is not lost to the player.
  rewards->EventRewards["EventClinic"]->rewardinstanceidonduplicate = "Gone";
  player.AllowError("Can't give duplicate reward");
  EXPECT_EQ(rewards->ClaimAllPendingRewards(), 2);
  EXPECT_EQ(rewards->EventRewards["EventClinic"]->state, EventRewardState::NotClaimed);
  EXPECT_TRUE(rewards->HasPendingRewards());
}

TEST_F(LiveEventsJourney, TheTheatreOpensItsLastCaseAfterTheOtherTentAndTokensBuyThings) {
  // Plays one surgical case from the tent to the claim. The surgery returns to the tents without
  // claiming, so the tent has to be opened a second time.
  const auto operate = [&](const char* tent, std::initializer_list<const char*> team) {
    OpenTent(tent);
    for (const char* member : team) Assign(member);
    Look();
    player.Tap("MissionAction");
    player.Until("OperationScene");
    PlaySurgery(player);
    Reach("EventHospital");
    OpenTent(tent);
    Claim("EventHospital");
  };
  // A day passes before the missions are marked, which brings the later cases within their release
  // time.
  Restart(kDay);
  StartAfter({"EV_Scrapes", "EV_Supplies", "EV_Referrals", "EV_Breather", "event_1", "EV_Stitches", "EV_Coffee",
              "EV_NightShift", "EV_Rested"});
  EnterEventWorld();
  const auto waitForUpgrades = [&] {
    // A tent upgrades one level at a time, so the time is skipped in two parts and the second
    // upgrade can begin after the first.
    for (int level = 0; level < 2; ++level) {
      player.Skip(300);
      Look();
    }
  };
  waitForUpgrades();
  // The theatre stays closed while the other tent still has a case. It opens after the surgery
  // below has been claimed.
  player.Tap("Tent_Theatre");
  player.Wait(1);
  ASSERT_EQ(player.Top(), "EventHospital");
  operate("FirstAid", {"Surgeon_Sirona"});
  waitForUpgrades();
  // Moves the view sideways to bring the theatre's tent within reach.
  player.Drag({{900, 200}, {400, 200}}, 0.5f);
  operate("Theatre", {"Surgeon_Sirona", "Nurse_Barry"});
  Look();

  const int tokens = player.Amount("EventTokens");
  const int cash = player.Amount("SoftCurrency");
  player.Tap("BarTokens");
  player.Until("StoreScene");
  player.Tap("Offer_EventCash");
  player.Tap("ConfirmPurchase");
  Look();
  EXPECT_EQ(player.Amount("EventTokens"), tokens - 40);
  EXPECT_GT(player.Amount("SoftCurrency"), cash);
}

TEST_F(LiveEventsJourney, ACourseThatRunsOutPaysGemsForAGraduateAlreadyHired) {
  // The graduate is hired beforehand, and the backend is told the same, so that both agree that
  // the course's prize is a duplicate.
  Profile().AddNewStaff("Paramedic_Wren1", 0, 0, 0, "MAIN_HOSPITAL");
  SetBalance(player, "Paramedic_Wren1", 1);
  const auto course = StaffTrainingEventManager::Instance()->currentEvent;
  course->profileData->hasSeenIntroNarrative = true;
  // A start eight days back lets the course run out. The introduction is marked as seen to keep
  // its dialogue out of the way.
  course->profileData->eventStartTime = TimeManager::Now().AddDays(-8);
  player.Tap("HudTrainingEvent");
  player.Tap("ClaimGraduate");
  ReachHospital(player);
  // Completes the course once more after the player has claimed it. The balance must read 2050,
  // the 2000 from the start and a single compensation of 50.
  course->CompleteEvent({});
  player.Wait(1);
  EXPECT_EQ(player.Amount("HardCurrency"), 2000 + 50);
  EXPECT_FALSE(player.CanTap("HudTrainingEvent"));

  // The next course waits for its level.
  Profile().PlayerRankAndLevel->Level = 15;
  // Level 15 lets the next course in, and a few seconds are allowed until its button appears.
  player.Wait(6);
  EXPECT_TRUE(player.CanTap("HudTrainingEvent"));
}

TEST_F(LiveEventsJourney, ANurseryLevelCompletesItsMission) {
  StartAfter({"EV_Scrapes", "EV_Supplies", "EV_Referrals", "EV_Breather"});
  EnterEventWorld();
  player.Skip(30);
  player.Wait(1);
  OpenTent();
  player.Tap("MissionAction");
  player.Until("TimeManagementMinigameScene");
  PlayNursery(player);
  Reach("EventHospital");
  OpenTent();
  Claim("EventHospital");
  // The four missions marked at the start already count here, and the claimed nursery level
  // completes the 70.
  EXPECT_EQ(Score(), 70);
}

TEST_F(LiveEventsJourney, TheGuideLeadsToTheFirstCaseAndTheFirstPrize) {
  // Taps what the lesson points at where that can be reached, and otherwise goes on with its text.
  const auto followGuide = [&] {
    player.Until("VodOdoesScene");
    Look();
    player.Tap(player.CanTap("StepTarget") ? "StepTarget" : "Continue");
  };
  // Removed before the restart inside StartAfter, which leaves the marks alone because no time
  // passes.
  for (const VodOdoID step : kEventLessons) Profile().RemoveVodOdoSeenData(step);
  StartAfter({"EV_Scrapes"});
  EnterEventWorld();
  followGuide();
  player.Until("EventMissionScene");
  player.Tap("MissionAction");
  // The claim leads to the next lesson instead of the tents. Two more steps follow, one on the
  // finished case and one that opens the prize, after which no reward is left waiting.
  Claim("VodOdoesScene");
  followGuide();
  followGuide();
  player.Until("EventRewardPopUpScene");
  EXPECT_FALSE(Events().CurrentEvent->rewardsManager->HasPendingRewards());
}

TEST_F(LiveEventsJourney, AListedMissionsHintsShowInTheEventHospital) {
  // Without its saved state the mission is open again, and its hints are due.
  Profile().MissionStates.Remove("MI041");
  Restart();
  EnterEventWorld();
  const std::string rooms = Translate("Hints/FestivalRooms");
  EXPECT_TRUE(player.Sees(rooms));
  const Ref<Object> bubble = GodVoiceControlerLogic::Instance()->GetComponentInChildren<GodVoiceLogic>()->object;
  // The bubble belongs to a place in the world, so zooming has to move it on the screen. The
  // second zoom undoes the first, before the hint is closed and the next one takes its place.
  const Vec2 before = player.PointOf(bubble);
  player.Zoom(1);
  player.Wait(1);
  EXPECT_NE(player.PointOf(bubble), before);
  player.Zoom(-1);
  player.Wait(1);
  player.Tap("CloseHint");
  player.Wait(1);
  EXPECT_FALSE(player.Sees(rooms));
  EXPECT_TRUE(player.Sees(Translate("Hints/FestivalStaff")));
}

TEST_F(LiveEventsJourney, TheMapLeadsToTheEventOnlyWhileItRuns) {
  player.Tap("HudMap");
  player.Tap("Map_EVENT_HOSPITAL");
  Look();
  EXPECT_TRUE(player.Sees("0%"));
  player.Tap("MapInfo");
  player.Tap("JoinEvent");
  AllowDownload();
  SkipNarrative();
  player.Until("EventHospital");
  player.Tap("EventPrizes");
  Look();
  player.Back();
  player.Tap("LeaveEvent");
  player.Until("WorldMap");
  player.Tap("Map_EVENT_HOSPITAL");
  // The event runs out while its entry on the map is selected. The entry and the button that would
  // lead there must both vanish without the player leaving the map.
  EndEvent();
  player.Wait(2);
  EXPECT_FALSE(player.CanTap("Map_EVENT_HOSPITAL"));
  EXPECT_FALSE(player.CanTap("MapGoTo"));
  player.Back();
  Reach("EventEnd");
}

TEST_F(LiveEventsJourney, TheNextEventAsksForItsNurseryLevelAgainAndMayEndDuringIt) {
  // A nursery score from the first event. The level bears the same name in the next one, where the
  // score has to start from 0 again.
  Profile().AddTimeManagementScore("event_1", 400);
  // Fifteen days on, the second event is running.
  Restart(15 * kDay);
  ASSERT_EQ(Events().CurrentEvent->status->baseId, "E002");
  StartAfter({"EV_Scrapes", "EV_Supplies", "EV_Referrals", "EV_Breather"});
  EnterEventWorld();
  player.Skip(30);
  Look();
  OpenTent();
  EXPECT_EQ(Profile().GetTimeManagementScore("event_1"), 0);
  player.Tap("MissionAction");
  player.Until("TimeManagementMinigameScene");
  // The event ends during the level. The level can still be played to its end, and then comes the
  // end screen in place of the tents.
  EndEvent();
  PlayNursery(player);
  Reach("EventEnd");
}

TEST_F(LiveEventsJourney, StaffObjectivesAreMetFromTheStaffScreens) {
  const auto goToWork = [&](const char* tent, const char* task) {
    // Long enough for an upgrade of the tent that the last claim may have started.
    player.Skip(300);
    player.Wait(1);
    OpenTent(tent);
    player.Tap("MissionAction");
    Reach("BaseSmallPopUp");
    Look();
    EXPECT_TRUE(player.Sees(task));
    player.Tap("AcceptButton");
    player.Wait(1);
  };
  const auto tendNurse = [&](const char* button) {
    // Takes 60 points of energy away first, so that a coffee or a rest has something to restore.
    // Afterwards the player goes back to the event world for the claim.
    Profile().GetStaffProfileDataByType("Nurse_Barry")->updateEnergy(-60);
    player.Tap("TabNurse");
    player.Tap("Nurse_Barry/StaffDetailsButton");
    player.Tap(button);
    player.Wait(4);
    ReachHospital(player);
    EnterEventWorld();
  };
  // Set before the restart, which then loads the coffee along with the rest of the player's data.
  providers::LocalBackend::Current().SetBalance("EnergyNormal", 1);
  Restart(kDay);
  StartAfter({"EV_Scrapes", "EV_Supplies", "EV_Referrals", "EV_Stitches"});
  EnterEventWorld();
  goToWork("Theatre", "a coffee");
  tendNurse("UseEnergyNormal");
  OpenTent("Theatre");
  Claim("EventHospital");
  goToWork("FirstAid", "break room");
  // The coffee task has led to the staff screens by itself. From the break room task the way goes
  // through the hospital's menu, so that the way a player finds alone is covered too.
  ReachHospital(player);
  player.Tap("HudMenu");
  player.Tap("HudStaff");
  tendNurse("SendToBreakRoom");
  OpenTent();
  Claim("EventHospital");
  EXPECT_EQ(Score(), 90);
}

TEST_F(LiveEventsJourney, CoffeeServedInTheEventWorldSetsTheMembersRoomWorking) {
  // More than she can have, so she is left with nothing and the reception cannot work.
  Profile().GetStaffProfileDataByType("Nurse_Barry")->updateEnergy(-1000);
  SetBalance(player, "EnergyGold", 1);
  Restart(300);
  // Looked up after the restart, since the rooms from before it are no longer the ones in play.
  const auto reception = Room(201);
  ASSERT_NE(reception->state, DepartmentState::Working);
  EnterEventWorld();
  for (const char* button : {"HudMenu", "HudStaff", "TabNurse", "Nurse_Barry/StaffDetailsButton", "UseEnergyGold"})
    player.Tap(button);
  player.Wait(1);
  // The room belongs to the main hospital, while the coffee was served from the event world. It
  // has to go back to work at once, without waiting for the player's return.
  EXPECT_EQ(reception->state, DepartmentState::Working);
  EXPECT_THAT(Referee(player).Verdict(), testing::IsEmpty());
}

TEST_F(LiveEventsJourney, AColleagueWonTwicePaysGemsEvenAsTheEventEnds) {
  // Enough points for the whole row of prizes. The colleague in the last of them is then hired by
  // hand, which makes that prize a duplicate.
  Events().AddScore(1000);
  MissionManager::Instance()->giveReward(1, MissionRewardType::Staff, "Auxiliary_Bram", {});
  Restart();
  EnterEventWorld();
  const int gems = player.Amount("HardCurrency");
  const size_t staff = Profile().StaffOwned.size();
  player.Tap("EventPrizes");
  Look();
  player.Tap("Milestone4");
  // The event ends between the tap on the prize and its pop-up. The compensation still has to
  // arrive, and the number of staff must stay the same.
  EndEvent();
  player.Until("EventRewardPopUpScene");
  player.Wait(3);
  Look();
  player.Tap("Continue");
  Reach("EventEnd");
  EXPECT_GT(player.Amount("HardCurrency"), gems);
  EXPECT_EQ(Profile().StaffOwned.size(), staff);
}

TEST_F(LiveEventsJourney, AColleagueWonTwiceWithoutGemsShowsTheTrainingCardDrawnInstead) {
  // Which kind of points the card brings is left to chance, so the three kinds are added up.
  const auto points = [&] { return player.Amount("Skill") + player.Amount("Dedication") + player.Amount("Empathy"); };
  // On day 227 the event E004 runs, whose last prize is a different colleague.
  Restart(227 * kDay);
  MissionManager::Instance()->giveReward(1, MissionRewardType::Staff, "Doctor_Hazel", {});
  Events().AddScore(1000);
  EnterEventWorld();
  const int CVs = player.Amount("CvCurrency");
  const int pointsBefore = points();
  player.Tap("EventPrizes");
  Look();
  player.Tap("Milestone4");
  player.Until("EventRewardPopUpScene");
  player.Wait(4);
  Look();
  EXPECT_EQ(player.Amount("CvCurrency"), CVs + 10);
  EXPECT_GT(points(), pointsBefore);
  EXPECT_TRUE(player.Sees("Already hired") && player.Sees(" points"));
  // The pop-up has to name the number that was really credited, not just some amount.
  EXPECT_TRUE(player.Sees(std::to_string(points() - pointsBefore)));
}

TEST_F(LiveEventsJourney, LessonsAndTentsAnswerForTheirState) {
  const auto course = StaffTrainingEventManager::Instance()->currentEvent;
  course->profileData->hasSeenIntroNarrative = true;
  player.Tap("HudTrainingEvent");
  player.Wait(1);
  const auto lessons = StaffTrainingEventMissionManager::Instance();
  ASSERT_EQ(lessons->GetActiveMissions().size(), 1u);
  const auto lesson = lessons->GetActiveMissions().front();
  EXPECT_EQ(lesson->id, "ST_Kit");
  // The active lesson belongs to the hospital in front, while a lesson that is not active yet has
  // no hospital to offer.
  EXPECT_EQ(lessons->GetHospitalViewController(lesson->eventId, "ST_Kit"), ActiveHospital());
  EXPECT_FALSE(lessons->GetHospitalViewController(lesson->eventId, "ST_Exam"));
  ASSERT_TRUE(course->profileData->currentActiveMissionData);
  // Resetting clears the active lesson's data altogether, so there is no half-kept progress to go
  // on from.
  lessons->ResetCurrentMissionProgress(*course);
  EXPECT_FALSE(course->profileData->currentActiveMissionData);

  const auto release = std::make_shared<EventDepartmentDataEntry>();
  const EventDepartmentRuntimeStatus tent{std::make_shared<EventDepartmentProfileStatus>(), {release}};
  // The release entry must carry the tent's current stage to apply to it. Its time of 2 counts in
  // hours: after 119 minutes the tent is still closed, after 120 it is open, so the limit itself
  // is included.
  release->evonumber = tent.profileStatus->currentEvo;
  release->releasetime = 2;
  const DateTime start = TimeManager::Now();
  EXPECT_FALSE(tent.IsAvailable(start, start.AddMinutes(119)));
  EXPECT_TRUE(tent.IsAvailable(start, start.AddMinutes(120)));
}

TEST_F(LiveEventsJourney, ACancelledProgressBarForgetsTheUpdateThatWaitedForIt) {
  const auto course = StaffTrainingEventManager::Instance()->currentEvent;
  Scenes().AddSceneAsync(std::make_shared<StaffTrainingEventMainSceneModel>(course));
  player.Until("StaffTrainingEventMainScene");
  player.Wait(1);
  // Lets the first update play an animation. The second arrives while that is running and has to
  // wait for it.
  course->profileData->animateMissionComplete = true;
  course->onProgressUpdated(course);
  course->profileData->currentStepMissionIndex = 1;
  course->onProgressUpdated(course);
  // Cancelling must also drop the waiting update. If it were still carried out later, the bar
  // would read 1/2 after the second of waiting; it may do so only after the new update below.
  FindObjectOfType<StaffTrainingEventMainSceneController>()->CancelStepProgressUpdate();
  player.Wait(1);
  EXPECT_TRUE(player.Sees("0/2 missions"));
  course->onProgressUpdated(course);
  EXPECT_TRUE(player.Sees("1/2 missions"));
}

TEST_F(LiveEventsJourney, ATimedCaseForTwoEndsWhileTheGameIsClosed) {
  Restart(kDay);
  StartAfter({"EV_Stitches", "EV_Coffee"});
  EnterEventWorld();
  player.Skip(30);
  Look();
  OpenTent("Theatre");
  Assign("Surgeon_Sirona");
  Assign("Auxiliary_Mateo");
  player.Tap("MissionAction");
  player.Until("EventHospital");
  // The case runs out during an hour in which the game is closed. Its staff stay busy all the
  // same, because the claim and not the end of the case sets them free.
  Restart(3600);
  EXPECT_TRUE(IsBusy("Auxiliary_Mateo"));
  EnterEventWorld();
  OpenTent("Theatre");
  Claim("EventHospital");
  EXPECT_FALSE(IsBusy("Auxiliary_Mateo"));

  // Enough of the staff are rested already.
  OpenTent("Theatre");
  Claim("EventHospital");
  EXPECT_EQ(Score(), 90);
}

TEST_F(LiveEventsJourney, TheNextCourseFollowsAndSurvivesAnInterruptedClaim) {
  const auto manager = StaffTrainingEventManager::Instance();
  manager->currentEvent->profileData->hasSeenIntroNarrative = true;
  Profile().PlayerRankAndLevel->Level = 15;
  // After eight days the first course has run out, and level 15 is set beforehand so that the
  // second may follow.
  Restart(8 * kDay);
  player.Tap("HudTrainingEvent");
  player.Until("StaffTrainingEventMainScene");
  Look();
  player.Tap("ClaimGraduate");
  ReachHospital(player);
  player.Tap("HudTrainingEvent");
  SkipNarrative();
  Reach("StaffTrainingEventIntroductionPopUp");
  player.Wait(1);
  player.Tap("AcceptButton");
  player.Until("StaffTrainingEventMainScene");
  Look();
  EXPECT_TRUE(player.CanTap("ST_Books"));

  // As saved by a game that was closed in the middle of a claim.
  StaffTrainingEventManager::Instance()->currentEvent->profileData->currentStepMissionState = MissionStates::Killed;
  Restart();
  EXPECT_EQ(StaffTrainingEventManager::Instance()->currentEvent->CurrentMissionData()->id, "ST_Rounds");

  const auto openLesson = [&](const char* id) {
    // Covers the waiting time before the next lesson. The course's button is tapped only if its
    // screen is not already open, so this works both after a claim and from the hospital.
    player.Skip(600);
    player.Wait(1);
    if (player.Top() != "StaffTrainingEventMainScene") player.Tap("HudTrainingEvent");
    player.Until("StaffTrainingEventMainScene");
    player.Wait(1);
    player.Tap(id);
    player.Until("StaffTrainingEventMissionScene");
    Look();
  };
  // The wait for the lesson is over before the cycles are added, so that they fall into its time
  // and count.
  player.Skip(600);
  player.Wait(2);
  for (int cycle = 0; cycle < 5; ++cycle) Profile().addCycleData(DepartmentType::EXAMINATION_ROOM);
  openLesson("ST_Rounds");
  Claim("StaffTrainingEventMainScene");
  openLesson("ST_Cots");
  player.Tap("MissionAction");
  player.Until("TimeManagementMinigameScene");
  PlayNursery(player);
  ReachHospital(player);
  openLesson("ST_Cots");
  Claim("StaffTrainingEventMainScene");
  openLesson("ST_Theatre");
  Assign("Surgeon_Sirona");
  player.Tap("MissionAction");
  player.Until("OperationScene");
  PlaySurgery(player);
  ReachHospital(player);
  openLesson("ST_Theatre");
  Claim("StaffTrainingEventMainScene");
  EXPECT_FALSE(IsBusy("Surgeon_Sirona"));
}

TEST_F(LiveEventsJourney, ASurgeryReturnsToTheEventWorld) {
  Restart(kDay);
  EnterEventWorld();
  OpenTent("Theatre");
  Assign("Surgeon_Sirona");
  Look();
  player.Tap("MissionAction");
  player.Until("OperationScene");
  PlaySurgery(player);
  Reach("EventHospital");
  Look();
  // Winning the surgery is not enough to free the surgeon; the claim is still to come.
  EXPECT_TRUE(IsBusy("Surgeon_Sirona"));

  // An unclaimed mission lets go of its staff when the event ends, even under its own screen.
  OpenTent("Theatre");
  // The mission's own screen is open when the event ends, and it has to give way to the end
  // screen.
  EndEvent();
  Reach("EventEnd");
  EXPECT_FALSE(IsBusy("Surgeon_Sirona"));
  player.Tap("CollectPrizes");
  player.Until("WorldMap");
  player.Back();
  // The bottom scene is checked, because greetings or offers may still lie over the hospital.
  player.WaitFor([&] { return player.Scenes().front() == "HospitalMainView"; }, "the hospital");
}

TEST_F(LiveEventsJourney, TheEndPaysWhatWasNotClaimedAndASetBackClockDoesNotPayAgain) {
  const std::string eventId = Events().CurrentEvent->status->Id;
  // Some of the event's currency, to show that it is taken back at the end.
  providers::LocalBackend::Current().SetBalance("EventCurrency", 50);
  // Makes the clinic a duplicate again, this time with its compensation in order, so it is paid
  // out in gems.
  Profile().DepartmentLock(DepartmentType::BEACH_PLASTIC_SURGERY_ROOM, false);
  Restart();
  Events().AddScore(1000);
  EndEvent();
  Reach("EventEnd");
  Look();
  const int gems = player.Amount("HardCurrency");
  // Going back must not dismiss the end screen, or the prizes would be passed over; the button
  // below still has to be there.
  player.Back();
  player.Tap("CollectPrizes");
  player.Until("EventRewardPopUpScene");
  // One pop-up for each of the five prizes, none of which had been claimed.
  for (int prize = 0; prize < 5; ++prize) {
    Look();
    player.Tap("Continue");
  }
  ReachHospital(player);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 40 + 30);
  EXPECT_EQ(player.Amount("EventCurrency"), 0);
  EXPECT_TRUE(Profile().hasStaffProfileDataByType("Auxiliary_Bram"));
  EXPECT_FALSE(Profile().ProfileMissionEventData.Contains(eventId));
  EXPECT_FALSE(player.CanTap("EventIcon"));

  // A day earlier the event would still have been running. Having been paid out, it must not open
  // a second time.
  TimeManager::Instance()->setTimeFromServer(TimeManager::Now().AddDays(-1));
  player.Wait(2);
  EXPECT_FALSE(Events().CurrentEvent);
}

TEST_F(LiveEventsJourney, AnEventKeepsItsLastHoursEastOfGreenwich) {
  const auto event = Events().CurrentEvent->status;
  player.SetTimeZone(10);
  // Leaves nine hours of the event. Taking the local clock, ten hours ahead, for the time of the
  // end would make the event seem over for an hour already, so the comparison has to use the same
  // zone on both sides.
  Restart(event->RemainingTime().TotalSeconds() - 9 * 3600);
  ASSERT_TRUE(Events().CurrentEvent);
  EXPECT_EQ(Events().CurrentEvent->status->Id, event->Id);
}

TEST_F(LiveEventsJourney, AnEndScreenHoldsItsPrizesThroughASetBackClockAndAQuit) {
  const std::string eventId = Events().CurrentEvent->status->Id;
  Events().AddScore(20);
  EndEvent();
  Reach("EventEnd");
  // The clock goes back while the end screen waits, so by the time alone the event would be
  // running again. It must stay ended, with its prizes still to be collected.
  TimeManager::Instance()->setTimeFromServer(TimeManager::Now().AddDays(-1));
  player.Wait(2);
  EXPECT_FALSE(Events().CurrentEvent);

  // By now the next event is due, and waits its turn.
  player.Restart(3 * kDay);
  Reach("EventEnd");
  // The poster must still show the event that ended, although the next one is already due.
  const auto poster = Scenes().GetLastSceneControllerOnScreen()->GetComponentInChildren<EventThemeSwitch>();
  EXPECT_TRUE(poster->object->FindDescendant("E001")->IsActiveSelf());
  CollectFirstPrize(eventId);
  // The second restart shows that the end screen does not come back once the prizes are collected.
  Restart();
  EXPECT_EQ(player.Top(), "HospitalMainView");
}

TEST_F(LiveEventsJourney, AnEventThatEndsWhileTheGameIsClosedStillPaysItsPrizes) {
  const std::string eventId = Events().CurrentEvent->status->Id;
  Events().AddScore(20);
  // The score stays saved while the event runs out unwatched. The player's own restart is used
  // because the end screen is what should appear.
  player.Restart(17 * kDay);
  Reach("EventEnd");
  Look();
  CollectFirstPrize(eventId);
}

TEST_F(LiveEventsJourney, EventsGoOnAfterTheMachinesClockWasWrong) {
  // The machine's clock runs 40 days ahead and is then put right, so time goes backwards for the
  // save. The event offered after the end screen must be E003, and the player must not be left
  // without one.
  player.Skip(40 * kDay);
  player.Restart(-40 * kDay);
  Reach("EventEnd");
  player.Tap("CollectPrizes");
  ReachHospital(player);
  ASSERT_TRUE(Events().CurrentEvent);
  EXPECT_EQ(Events().CurrentEvent->status->baseId, "E003");
}

TEST_F(LiveEventsJourney, ATrainingCourseEndsInANewColleague) {
  // Expects the course's screen to be open and the lesson to be due, so the waiting times between
  // lessons are skipped by the test itself.
  const auto openLesson = [&](const char* id) {
    player.Tap(id);
    player.Until("StaffTrainingEventMissionScene");
    player.Wait(1);
  };
  const auto openCourse = [&] {
    player.Tap("HudTrainingEvent");
    player.Until("StaffTrainingEventMainScene");
  };
  player.Tap("HudTrainingEvent");
  SkipNarrative();
  Reach("StaffTrainingEventIntroductionPopUp");
  Look();
  player.Tap("AcceptButton");
  player.Until("StaffTrainingEventMainScene");
  Look();
  openLesson("ST_Kit");
  Assign("Paramedic_Rosa");
  Look();
  player.Tap("MissionAction");
  player.Wait(1);

  // The donation is still paid after a restart, and its claim frees the staff.
  Restart();
  EXPECT_TRUE(IsBusy("Paramedic_Rosa"));
  openCourse();
  openLesson("ST_Kit");
  Claim("StaffTrainingEventMainScene");
  EXPECT_FALSE(IsBusy("Paramedic_Rosa"));
  Look();
  EXPECT_TRUE(player.Sees("Next lesson in"));
  // The first lesson was claimed just before, and a minute passes until the next one opens.
  player.Skip(60);

  openLesson("ST_Ride");
  player.Tap("MissionAction");
  SkipNarrative();
  Reach("BaseSmallPopUp");
  // The second lesson is done in the player's own hospital, so its call to action must not lead
  // into the event world.
  EXPECT_FALSE(Events().IsInEventWorld);
  player.Tap("AcceptButton");
  ReachHospital(player);
  // Two finished cycles of the ambulance room fulfil the lesson.
  for (int cycle = 0; cycle < 2; ++cycle) Profile().addCycleData(DepartmentType::AMBULANCE_DEPT);
  openCourse();
  openLesson("ST_Ride");
  Claim("StaffTrainingEventMainScene");
  player.Skip(300);

  Look();
  openLesson("ST_Exam");
  Rush();
  // The last claim is followed by the closing dialogue instead of the course's screen.
  Claim("MissionNarrativeScene");
  SkipNarrative();
  ReachHospital(player);
  openCourse();
  Look();
  player.Tap("ClaimGraduate");
  player.Until("GachaScene");
  player.Tap("OpenBox");
  player.Wait(4);
  Look();
  EXPECT_TRUE(player.Sees("Captain Wren"));
  // The new colleague has to survive a restart, and the course's button must be gone by then.
  Restart();
  EXPECT_TRUE(Profile().hasStaffProfileDataByType("Paramedic_Wren3"));
  EXPECT_FALSE(player.CanTap("HudTrainingEvent"));
}

// An event, and how many days after the test clock's start its last case is open.
class EveryEvent : public LiveEventsJourney, public testing::WithParamInterface<std::pair<const char*, int>> {};

TEST_P(EveryEvent, CanBePlayedToItsGrandPrize) {
  Restart(GetParam().second * kDay);
  ASSERT_EQ(Events().CurrentEvent->status->baseId, GetParam().first);
  // The jobs in the player's own hospital are the same in every event.
  StartAfter({"EV_Referrals", "EV_Breather", "EV_Coffee", "EV_Rested"});
  EnterEventWorld();
  Look();
  const auto missions = MissionEventMissionManager::Instance();
  // Takes the first case of the tent that has not been claimed yet, in the tent's own order. An
  // empty result means that the tent is done, and ends the loop below.
  const auto nextCase = [&](const char* tent) {
    const auto cases = missions->MissionsOf(tent);
    const auto found = std::ranges::find_if(cases, [](const auto& status) { return !status->IsKilled(); });
    return found == cases.end() ? nullptr : (*found)->missionData;
  };
  for (const char* tent : {"FirstAid", "Theatre"}) {
    while (const auto row = nextCase(tent)) {
      SCOPED_TRACE(row->entryid);
      // Two skips of 300 seconds, so that one upgrade can follow another before the tent is
      // opened.
      for (int upgrade = 0; upgrade < 2; ++upgrade) {
        player.Skip(300);
        player.Wait(2);
      }
      OpenTent(tent);
      // Fills the open places with whichever card comes first, as the events ask for different
      // staff. The loop ends when there is no place left to fill.
      while (player.CanTap("Add")) {
        player.Tap("Add");
        player.Wait(0.5f);
        player.Tap("SlotButton");
        player.Wait(0.5f);
      }
      Look();
      player.Tap("MissionAction");
      // The kind of objective decides what the action button has begun: a surgery, a nursery level
      // or a case that takes time. Its amount counts in minutes, so 30 would mean 1800 seconds.
      if (row->objectivefamily == ObjectiveFamily::SurgeriesSucceed) {
        player.Until("OperationScene");
        PlaySurgery(player);
      } else if (row->objectivefamily == ObjectiveFamily::TimeManagement) {
        player.Until("TimeManagementMinigameScene");
        PlayNursery(player);
      } else if (row->objectivefamily == ObjectiveFamily::TimedEvent) {
        player.Until("EventHospital");
        player.Skip(row->objectiveamount * 60);
      }
      // A donation is fulfilled on the spot and claimed on the same screen. The other kinds end
      // outside, so the tent has to be opened again.
      if (row->objectivefamily != ObjectiveFamily::Donation) {
        Reach("EventHospital");
        OpenTent(tent);
      }
      Claim("EventHospital");
      // Also keeps the loop finite: an unclaimed case would be found again at every turn.
      ASSERT_TRUE(missions->MissionHasBeenKilled(row->entryid));
    }
    Look();
    // Moves the view towards the theatre, which is next after the first tent.
    player.Drag({{900, 200}, {400, 200}}, 0.5f);
  }
  player.Tap("EventPrizes");
  Look();
  player.Tap("Milestone4");
  player.Until("EventRewardPopUpScene");
  Look();
  // The last of the five prizes has index 4. Playing every case must yield enough points to reach
  // it.
  EXPECT_EQ(Events().CurrentEvent->rewardsManager->EventRewards[4]->state, EventRewardState::Claimed);
}

// The event's id becomes the name of each run, so a failure shows at once which event it was and
// one event can be run alone.
INSTANTIATE_TEST_SUITE_P(Year, EveryEvent,
                         testing::Values(std::pair{"E001", 2}, std::pair{"E002", 17}, std::pair{"E003", 32},
                                         std::pair{"E004", 227}, std::pair{"E005", 287}),
                         [](const auto& test) { return test.param.first; });

}  // namespace
