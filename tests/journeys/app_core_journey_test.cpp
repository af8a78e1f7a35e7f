// Start-up, the back key, the camera, the clock and a restart, played in the hospital.

#include "engine/base/clock.h"
#include "engine/graphics/camera.h"
#include "engine/input/input.h"
#include "engine/storage/preferences.h"
#include "engine/ui/canvas.h"
#include "engine/ui/dropdown.h"
#include "game/app_core/conditions/conditions.h"
#include "game/app_core/debug/debug_menu_controller.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/video/media_player.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/profile/profile_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "support/journey.h"
#include "support/shortcuts.h"
#include "support/surgeon.h"

namespace game {
namespace {

using namespace testing_support;

constexpr const char* kHospital = "HospitalMainView";
constexpr VodOdoID kStep = VodOdoID::OverviewHospital;
constexpr const char* kMessage = "BaseSmallPopUp";
constexpr const char* kRetry = "BaseSmallPopUpNotClose";

TEST(StartJourney, AFilmThatCannotBePlayedStillLeadsToTheHospitalAndIsNotShownAgain) {
  Journey player;
  player.AllowError("On error in media play");
  AnswerFirstQuestions(player);
  player.Until("IntroVideo");
  MediaPlayer::Instance()->PlayNew("missing.mp4");
  player.WaitFor([&] { return player.Sees("hands you the keys"); }, "the opening line", 4);
  EXPECT_FALSE(MediaPlayer::Instance()->EndReached || MediaPlayer::Instance()->ErrorReceived);
  WaitForHospital(player);
  player.Wait(2);

  player.Restart();
  player.afterFrame = [&] { ASSERT_NE(player.Scenes().front(), "IntroVideo"); };
  WaitForHospital(player);
}

TEST(StartJourney, DeletingTheBundleCacheReachesTheHospitalAgain) {
  Journey player({.from = StartingPoint::TutorialDone, .development = true});
  const Ref<TimeManager> oldClock = TimeManager::Instance();
  player.Tap("DebugMenuButton");
  player.Tap("DeleteBundleCache");
  player.WaitFor([&] { return player.Scenes().front() == "Intro"; }, "the intro");
  ReachHospital(player);

  EXPECT_FALSE(oldClock);
  EXPECT_EQ(FindObjectsOfType<ProfileManager>().size(), 1u);
  EXPECT_EQ(Profile().PlayerName, "Robin");
  player.Tap("HudStore");
  player.Until("StoreScene");
}

TEST(StartJourney, TheFilmWaitsWhileTheWindowIsPutAway) {
  Journey player;
  AnswerFirstQuestions(player);
  player.Until("IntroVideo");
  player.Wait(1);
  player.Minimise(600);
  player.Wait(1);
  EXPECT_TRUE(MediaPlayer::Instance()->IsPlaying());
  player.WaitFor([&] { return player.Sees("hands you the keys"); }, "the opening line");
}

TEST(DebugMenuJourney, ItOpensOverAGuidedStepAndClosesOrAnswersIt) {
  for (const char* command : {"CloseStep", "DoStep"}) {
    Journey player({.from = StartingPoint::TutorialDone, .development = true});
    Profile().RemoveVodOdoSeenData(kStep);
    VodOdoManager::Instance()->RequestVodOdoDisplay(kStep);
    player.Until("VodOdoesScene");
    player.Wait(2);
    const auto box = Scenes().GetLastSceneControllerOnScreen();
    player.Tap("DebugMenuButton");
    player.Tap(command);
    player.WaitFor([&] { return !box; }, command, 5);
  }
}

TEST(DebugMenuJourney, ItsCommandsEndAndResetDisastersAndForgetStepsAndBundles) {
  Journey player({.from = StartingPoint::LateGame, .development = true});
  const std::string hospital = ActiveHospitalId();
  const auto disaster = DisasterManager::Instance()->currentHospitalDisasters.Get(hospital);
  ASSERT_TRUE(disaster);
  player.Tap("DebugMenuButton");
  for (const auto& [command, state] : {std::pair("WinDisaster", DisasterState::WaitingForReward),
                                       {"FailDisaster", DisasterState::WaitingForFailureConfirmation}}) {
    player.Tap(command);
    EXPECT_EQ(disaster->status, state);
  }
  player.Tap("ResetDisasters");
  EXPECT_LE(disaster->status, DisasterState::InPreparation);
  Profile().StarDisasterGenerationColdown(hospital);
  player.Tap("EndCooldown");
  EXPECT_FALSE(Profile().IsInterGenerationColdown(hospital));

  player.Tap("DeleteSizeCache");
  EXPECT_FALSE(Preferences::HasKey("LastAB"));

  const auto dropdowns = FindObjectOfType<DebugMenuController>()->GetComponentsInChildren<Dropdown>();
  dropdowns.at(0)->SetValue(12);
  dropdowns.at(1)->SetValue(7);
  const size_t seen = Profile().VodOdoSeenStates.size();
  player.Tap("ForgetSteps");
  EXPECT_EQ(Profile().VodOdoSeenStates.size(), seen - 6);
  EXPECT_EQ(dropdowns.at(0)->Value(), 7);
}

TEST(DebugMenuJourney, ItListsTheRecordedEventsOfAKind) {
  Journey player({.from = StartingPoint::TutorialDone, .development = true});
  for (const char* button : {"HudStore", "BackButton", "DebugMenuButton", "TrackUIElementClicked"}) player.Tap(button);
  player.Wait(0.2f);
  EXPECT_TRUE(player.Sees(R"({"element":"STOR_001"})"));
  player.Tap("TrackUIElementClicked");
  player.Wait(0.2f);
  EXPECT_FALSE(player.Sees("STOR_001"));
}

TEST(ConditionsJourney, TheyCountTheLevelAndTheRoomsOfTheRunningGame) {
  Journey player(StartingPoint::LateGame);
  const std::pair<const char*, int> cases[] = {
      {R"("playerLevel")", 14},
      {R"({"departments": {"departmentType": "WARD", "hospitalId": "MAIN_HOSPITAL"}})", 2},
      {R"({"departments": {"hospitalId": "NOWHERE"}})", 0},
      {R"({"departments": {}})", static_cast<int>(Profile().DepartmentsOwned.size())},
  };
  for (const auto& [text, value] : cases)
    EXPECT_EQ(Conditions::DataSourceFactory().Deserialize(Json::Parse(text))->GetValue(), value) << text;
}

TEST(ScreensJourney, BackClosesAMessageAndThenTheScreenUnderIt) {
  Journey player(StartingPoint::TutorialDone);
  player.Tap("HudStore");
  player.Until("StoreScene");
  for (const bool cancel : {true, false}) {
    InitializationManager::DisplayExitGamePopUp();
    player.Until(kMessage);
    if (cancel) {
      player.Tap("DeclineButton");
    } else {
      player.Back();
    }
    player.Until("StoreScene", 1);
  }
  player.Back();
  player.Until(kHospital, 1);
}

TEST(ScreensJourney, TheBackKeyDoesNotTakeAScreenFromUnderAPopUpThatIsLoading) {
  Journey player(StartingPoint::LateGame);
  for (const char* button : {"HudMap", "Map_BEACH_HOSPITAL"}) player.Tap(button);
  player.WaitFor([&] { return player.CanTap("MapInfo"); }, "the hospital's panel");
  player.Wait(1);
  player.Press(CentreOf(FindObject("MapInfo")));
  Slot<Input>().KeyDown(Key::Back);
  player.Release();
  player.Until("HospitalInfo", 2);
  EXPECT_EQ(player.Scenes().front(), "WorldMap");
}

TEST(StartJourney, TheBackKeyLeadsNowhereDuringAStart) {
  Journey player(StartingPoint::TutorialDone);
  player.Restart();
  player.afterFrame = [] { Slot<Input>().KeyDown(Key::Back); };
  WaitForHospital(player);
}

TEST(ConnectionJourney, TheHospitalGoesOnWhenTheMachinesClockIsSetBack) {
  Journey player(StartingPoint::TutorialDone);
  const DateTime before = TimeManager::Now();
  for (const double away : {-3 * 3600.0, 600.0}) ReopenHospital(player, away);
  EXPECT_NEAR((TimeManager::Now() - before).TotalSeconds(), 600, 30);

  player.Wait(20);
  Slot<Clock>().Simulate(Slot<Clock>().UtcNow().AddHours(-3));
  for (const double away : {1.0, 7 * 3600.0}) {
    const DateTime played = TimeManager::Now();
    player.Minimise(away);
    player.Wait(3);
    EXPECT_NEAR((TimeManager::Now() - played).TotalSeconds(), away + 2.5, 1);
  }
}

TEST(ScreensJourney, AScreenTakesTapsAgainThoughItLostACanvasWhileCovered) {
  Journey player(StartingPoint::TutorialDone);
  player.Tap("HudStore");
  player.Until("StoreScene");
  const auto store = Scenes().GetLastSceneControllerOnScreen();
  const auto extra = Object::Create("Extra");
  extra->SetParent(store->object);
  extra->AddComponent<Canvas>();
  store->ToggleCamerasOnOff(false);
  Destroy(extra);
  player.Frames(1);
  for (int focus = 0; focus < 2; ++focus) store->OnFocus();
  EXPECT_TRUE(player.CanTap("BackButton"));
}

TEST(CameraJourney, ADragMovesTheHospitalAndOpensNoRoom) {
  Journey player(StartingPoint::LateGame);
  const auto camera = Camera::Main()->object;
  const float zoomedOut = camera->position.z;
  player.Zoom(12);
  player.Wait(0.5f);
  EXPECT_GT(camera->position.z, zoomedOut);

  const Vec3 before = camera->position;
  player.Drag({{640, 400}, {540, 340}}, 0.3f);
  const float atRelease = camera->position.x;
  EXPECT_GT(atRelease, before.x);
  player.Wait(1.5f);
  EXPECT_GT(camera->position.x, atRelease);
  EXPECT_EQ(player.Top(), kHospital);
  EXPECT_FALSE(player.CanTap("RoomInfo"));

  InitializationManager::DisplayExitGamePopUp();
  player.Until(kMessage);
  const Vec3 atRest = camera->position;
  player.Zoom(-4);
  player.Drag({{640, 300}, {740, 340}}, 0.3f);
  EXPECT_EQ(camera->position, atRest);
}

TEST(ConnectionJourney, RoomsStandStillOfflineUntilARetryWorks) {
  Journey player(StartingPoint::TutorialDone);
  for (const char* error : {"[WebRequestManager]", "Connection Error Triggered"}) player.AllowError(error);
  player.Service("backend", "fail");
  Slot<World>().SetFocused(false);
  Slot<World>().SetFocused(true);
  player.Until(kRetry);
  const auto cycles = [] { return Profile().CyclesStatistic.Get(DepartmentType::RECEPTION); };
  const int cyclesBefore = cycles();
  player.Tap(Vec2(1200, 400));
  player.Back();
  player.Tap("AcceptButton");
  player.Wait(25);
  EXPECT_EQ(player.Top(), kRetry);
  EXPECT_EQ(cycles(), cyclesBefore);

  player.Service("backend", "ok");
  player.Tap("AcceptButton");
  player.Until(kHospital);
  player.Wait(1);
  EXPECT_GT(cycles(), cyclesBefore);
}

}  // namespace
}  // namespace game
