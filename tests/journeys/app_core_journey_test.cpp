// Start-up, the back key, the camera, the clock and a restart, played in the hospital.

#include "engine/graphics/camera.h"
#include "engine/ui/canvas.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/video/media_player.h"
#include "game/profile/profile_manager.h"
#include "support/journey.h"
#include "support/shortcuts.h"

namespace game {
namespace {

using namespace testing_support;

constexpr const char* kHospital = "HospitalMainView";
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

TEST(ScreensJourney, BackClosesAMessageAndThenTheScreenUnderIt) {
  Journey player(StartingPoint::TutorialDone);
  player.Tap("HudStore");
  player.Until("StoreScene");
  for (const bool cancel : {true, false}) {
    InitializationManager::DisplayExitGamePopUp();
    player.Until(kMessage);
    cancel ? player.Tap("DeclineButton") : player.Back();
    player.Until("StoreScene", 1);
  }
  player.Back();
  player.Until(kHospital, 1);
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
