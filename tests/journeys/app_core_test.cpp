// Start-up, screens, pop-ups, the clock and the camera, played where no feature interferes.

#include "engine/assets/localization.h"
#include "engine/base/device.h"
#include "engine/graphics/camera.h"
#include "engine/storage/preferences.h"
#include "engine/ui/text.h"
#include "game/app_core/debug/debug_menu_controller.h"
#include "game/app_core/input/input_camera.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/popups/pop_up_queue.h"
#include "game/app_core/popups/popup_utilities.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_special_behaviours.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initial_config_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/app_core/widgets/custom_tweener_manager.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/video/media_player.h"
#include "support/journey.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// Names as Top and Until report them. The retry message is a separate pop-up from the ordinary
// small one, so a test can tell which of the two is on screen.
constexpr const char* kIdle = "InitializationIdle";
constexpr const char* kMessage = "BaseSmallPopUp";
constexpr const char* kRetry = "BaseSmallPopUpNotClose";
// A screen point beside the pop-ups. A tap here closes an ordinary message but must leave a
// blocking one where it is.
constexpr Vec2 kOutside{1200, 680};

// Uses a bare player, because the error has to be raised by hand during the intro, at a moment the
// fixture below does not stop at.
TEST(GameStateWaitTest, AGameStateErrorOffersARetryThoughTheServerAnswers) {
  testing_support::Player player;
  AnswerFirstQuestions(player);
  player.WaitFor([] { return Slot<World>().ActiveScene()->name == "Intro"; }, "the intro");
  auto& userData = Nexaro::Instance()->UserDataCallbacks;
  // Taking the listeners away leaves an empty list, so an answer from the server reaches nobody
  // and only the error raised below counts. They are kept to be put back before the retry.
  const auto listeners = std::exchange(userData.OnUserDataAvailable, {});
  VorluEventsListener::Instance()->ResetUserDataAvailable();
  userData.OnUserDataError(NexaroErrorMessage());

  player.Until(kRetry);
  // Three more seconds give a repeated error time to show itself before the count, which must be
  // exactly one.
  player.Wait(3);
  EXPECT_EQ(std::ranges::count(player.Logged(LogLevel::Error), "Connection Error Triggered"), 1);
  // This has to come before the tap: the retry succeeds only if somebody hears that the user data
  // is available.
  userData.OnUserDataAvailable = listeners;
  player.Tap("AcceptButton");
  player.Until("IntroVideo");
}

// Holds a new player at the moment the configuration has arrived but start-up has not finished.
// Tests can therefore still change the configuration or cut off the backend and see start-up
// react. RunningTest builds on the same state and carries it on to a running game.
class StartUpTest : public testing::Test {
 protected:
  StartUpTest() {
    AnswerFirstQuestions(player);
    // The instance is null until the manager exists, so it is checked before its configuration is
    // read.
    player.WaitFor([] { return StartUp() && StartUp()->VorluConfig; }, "the configuration");
  }

  static Ref<InitializationManager> StartUp() { return InitializationManager::Instance(); }
  static Ref<SceneTransitionManager> Scenes() { return SceneTransitionManager::Instance(); }

  // Both errors are announced first, since they may be logged as soon as the service changes. The
  // word passed on chooses the kind of failure: "fail" by default, or "silent".
  void GoOffline(std::string_view how = "fail") {
    for (const char* error : {"[WebRequestManager]", "Connection Error Triggered"}) player.AllowError(error);
    player.Service("backend", how);
  }

  testing_support::Journey player{{.development = true}};
};

TEST_F(StartUpTest, ANewPlayerSeesTheLoadingScreenTheFilmAndTheOpeningLine) {
  EXPECT_TRUE(player.Sees("Curavale"));
  player.ExpectTidyScreen();
  player.Until("IntroVideo");
  player.Wait(1);
  // Back must not interrupt the film, which the next line confirms.
  player.Back();
  EXPECT_TRUE(MediaPlayer::Instance()->IsPlaying());
  // "-1" stands here as long as the full download has not been made; the download test further
  // down sees it replaced by the server's version.
  EXPECT_EQ(Preferences::GetString("LastAB"), "-1");

  player.WaitFor([&] { return player.Sees("hands you the keys"); }, "the opening line");
  // The opening line has to appear while the film is still in order, neither ended nor broken off
  // by an error.
  EXPECT_FALSE(MediaPlayer::Instance()->EndReached || MediaPlayer::Instance()->ErrorReceived);
  player.WaitFor([] { return Scenes()->IsSceneRequestedForLoadingNow(SceneIndexEnum::HospitalMainView); },
                 "the hospital");
}

TEST_F(StartUpTest, OfflineItWaitsForARetryThatWorks) {
  GoOffline();
  player.Until(kRetry);
  // Neither a tap outside nor Back may dismiss the retry message; the tap on its button afterwards
  // would fail if they did.
  player.Tap(kOutside);
  player.Back();
  player.Tap("AcceptButton");
  // Gives the accepted message time to go, so that the wait below finds the one raised by the
  // second failure.
  player.Wait(0.5f);
  player.Until(kRetry);
  player.ExpectTidyScreen();
  EXPECT_FALSE(player.CanTap("CloseButton"));
  EXPECT_FALSE(StartUp()->IsInitializationReady);

  player.Service("backend", "ok");
  player.Tap("AcceptButton");
  player.Until("IntroVideo");
}

TEST_F(StartUpTest, AnUnreadableLocalSaveLeavesTheDownloadFlagsAlone) {
  player.AllowError("cannot be read");
  Preferences::SetString("localSave", "{broken");
  // Initialization is run again by hand, now over a save that is not valid JSON. The flag must
  // still report a first download.
  InitialConfigManager::Initialize();
  EXPECT_TRUE(InitialConfigManager::IsFirstABDownload());
}

TEST_F(StartUpTest, AnOutdatedGameStaysBlockedAndLeadsToTheStore) {
  std::vector<std::string> opened;
  Slot<Device>().urlOpened.Add(kNoOwner, [&](const std::string& url) { opened.push_back(url); });
  // Higher than the game's own version, and set before start-up compares the two.
  StartUp()->VorluConfig->minGameVersion = "99.0";
  player.Until("GameVersionErrorPopUp");
  player.Tap("AcceptButton");
  player.Tap(kOutside);
  // Long enough for a start-up that wrongly carried on to reveal itself. The list below must then
  // hold one address: the tap outside opens no second one.
  player.Wait(5);

  player.ExpectTidyScreen();
  EXPECT_THAT(opened, ElementsAre(testing::StartsWith("market://details?id=")));
  EXPECT_EQ(player.Top(), "GameVersionErrorPopUp");
  EXPECT_FALSE(StartUp()->IsInitializationReady);
}

TEST_F(StartUpTest, AMalformedMinimumVersionDoesNotStopIt) {
  player.AllowError("Cannot compare the versions");
  // This text cannot be compared as a version. The failure is logged, and start-up goes on as if
  // no minimum stood in the way.
  StartUp()->VorluConfig->minGameVersion = "soon";
  player.Until("IntroVideo");
}

// The game is running, on an empty main scene.
class RunningTest : public StartUpTest {
 protected:
  // The base constructor has already reached the configuration. Stopping the film saves watching
  // it, and the empty scene then gives each test the same starting point.
  RunningTest() {
    player.Until("IntroVideo");
    MediaPlayer::Instance()->Stop();
    ShowIdleScene();
  }

  // Loads the empty scene even when it is already showing, so tests also use it as a plain change
  // of scene that sweeps open pop-ups away.
  void ShowIdleScene() {
    Scenes()->LoadSceneAsync(SceneIndexEnum::InitializationIdle,
                             std::make_shared<SceneModel>(SceneIndexEnum::InitializationIdle));
    player.Until(kIdle);
  }
  // Coming back into focus makes the game check its connection; with the backend offline this is
  // how tests provoke the retry message.
  void RegainFocus() {
    Slot<World>().SetFocused(false);
    Slot<World>().SetFocused(true);
  }
  // The action appends its letter to calls, so the string shows which callbacks ran, how often and
  // in what order.
  Action Note(char what) {
    return {kNoOwner, [this, what] { calls += what; }};
  }
  // The letters stand for accept (a), decline (d) and close (c). An empty cancelKey leaves out the
  // decline button, and stay keeps the message open after a button is pressed.
  void ShowWarning(std::string cancelKey, bool stay = false) {
    PopupUtilities::ShowWarningPopup("General/Exit_Game_PopUp_Title", "General/Exit_Game_PopUp_Desc", "OK", cancelKey,
                                     Note('a'), Note('d'), Note('c'), stay);
    player.Until(kMessage);
  }

  // Grows through the whole test and is not reset between steps, so later expectations include the
  // earlier letters.
  std::string calls;
};

TEST_F(RunningTest, BackClosesThePopUpAndThenTheScreen) {
  player.Tap("DebugMenuButton");
  player.Until("DebugMenuScreen");
  player.ExpectTidyScreen();
  ShowWarning("");
  EXPECT_FALSE(InputManager::Instance()->IsInputActive());

  player.Back();
  // The message needs a moment to close; only then can the next Back reach the screen beneath it.
  player.Wait(0.2f);
  EXPECT_EQ(player.Top(), "DebugMenuScreen");
  player.Back();
  player.Until(kIdle);
  EXPECT_TRUE(InputManager::Instance()->IsInputActive());
}

TEST_F(RunningTest, TheLeaveQuestionShowsOnceAndAgainHoweverItWasClosed) {
  // Back, the decline button and a change of scene each end the question by a different path. If
  // one of them left it marked as open, the next turn of the loop would wait in vain.
  const std::function<void()> ways[] = {[&] { player.Back(); }, [&] { player.Tap("DeclineButton"); },
                                        [&] { ShowIdleScene(); }};
  for (const auto& close : ways) {
    InitializationManager::DisplayExitGamePopUp();
    // Asked twice in a row on purpose: the second request must be dropped, not shown on top or
    // afterwards.
    InitializationManager::DisplayExitGamePopUp();
    player.Until(kMessage);
    player.Wait(0.3f);
    EXPECT_THAT(player.PopUps(), ElementsAre(kMessage));
    close();
    player.Until(kIdle);
    player.Frames(2);
  }
}

TEST_F(RunningTest, AMessageClosesOnceAndOnlyWhenItShould) {
  ShowWarning("");
  EXPECT_FALSE(player.CanTap("DeclineButton"));
  player.Tap("AcceptButton");
  player.Until(kIdle);
  ShowWarning("General/Message_Cancel");
  player.Tap(kOutside);
  player.Until(kIdle);
  // Accepting gives "ac". The tap outside counts as declining and adds "dc", so close follows the
  // chosen action once each time.
  EXPECT_EQ(calls, "acdc");

  ShowWarning("General/Message_Cancel", true);
  player.Tap("AcceptButton");
  player.Tap("DeclineButton");
  // With stay set, both buttons run their actions, adding "ad", but no "c" follows because the
  // message never closes.
  EXPECT_EQ(calls, "acdcad");
  EXPECT_EQ(player.Top(), kMessage);
}

TEST_F(RunningTest, APopUpThatOnlyItsActionsCloseStaysThroughAcceptOutsideAndBack) {
  const auto model = std::make_shared<PopUpModel>(PopUpSceneIndex::TutorialConfirmationPopUp);
  model->onAcceptAction = Note('a');
  model->onDeclineAction = Note('d');
  model->buttonAcceptTextKey = "OK";
  PopUps().ShowPopUp(model);
  player.Tap("AcceptButton");
  player.Tap(kOutside);
  player.Back();
  player.Wait(0.5f);
  // Accept ran once without closing the pop-up, and neither the tap outside nor Back set off the
  // decline action.
  EXPECT_EQ(calls, "a");
  EXPECT_EQ(player.Top(), "TutorialConfirmationPopUp");
}

TEST_F(RunningTest, EachErrorOfTheStartUpShowsOnceAndTheFatalOnesEndTheGame) {
  // The half second lets a second copy appear if one was wrongly queued. ElementsAre then demands
  // that this pop-up is the only one, and the translated key that it is the right message.
  const auto showsAlone = [&](const char* popUp, const char* key) {
    player.Until(popUp);
    player.Wait(0.5f);
    player.ExpectTidyScreen();
    EXPECT_THAT(player.PopUps(), ElementsAre(popUp));
    EXPECT_TRUE(player.Sees(Translate(key))) << key;
  };
  for (int times = 0; times < 2; ++times) StartUp()->showABVersionRetrievalError();
  showsAlone(kRetry, "General/Connection_Error_Desc");
  player.Tap("AcceptButton");
  player.Until(kIdle);

  for (int times = 0; times < 2; ++times) StartUp()->ShowABErrorPopUp();
  showsAlone(kMessage, "General/AssetBundle_Error_Desc");
  StartUp()->HideABErrorPopUp();
  player.Until(kIdle);
  // Hiding the asset message is harmless to the session; the response error below, by contrast,
  // ends the game even when it is closed with Back.
  EXPECT_FALSE(Slot<World>().IsQuitRequested());

  WebRequestManager::Instance()->ShowResponseErrorPopUp();
  showsAlone(kMessage, "Store/IAP_Error_Other_Restart");
  player.Back();
  EXPECT_TRUE(Slot<World>().IsQuitRequested());
}

TEST_F(RunningTest, QueuedPopUpsComeLowestNumberFirst) {
  PopUpQueue queue;
  // Added out of order, so that neither first come, first served nor highest first would pass.
  for (const int priority : {3, 1, 2}) {
    const auto model = std::make_shared<PopUpModel>(PopUpSceneIndex::BasePopUp);
    model->buttonAcceptTextKey = "OK";
    model->onAcceptAction = Note(static_cast<char>('0' + priority));
    queue.Add(model, priority);
  }
  // ProcessNext returns false once nothing is left, which ends the loop. Each pass writes the
  // pop-up's digit on accept and then the dot, giving "1.2.3.".
  while (queue.ProcessNext(Note('.'))) {
    player.Tap("AcceptButton");
    player.Until(kIdle);
  }
  EXPECT_EQ(calls, "1.2.3.");
}

TEST_F(RunningTest, ScreensHeldBackByAPopUpLoadOneAfterTheOther) {
  // Screens are not added over a pop-up in this list, so both requests below must wait for the
  // message to close.
  SceneSpecialBehaviours::Instance()->dontAddScenesOverThisPopups = {PopUpSceneIndex::BaseSmallPopUp};
  ShowWarning("");
  const RoutineHandle first = Scenes()->AddSceneAsync(std::make_shared<DebugMenuModel>());
  const RoutineHandle second = Scenes()->AddSceneAsync(std::make_shared<DebugMenuModel>());
  player.Wait(1);
  EXPECT_FALSE(Scenes()->IsAnyAdditiveSceneActive());

  size_t screensAtFirstOpening = 0;
  Scenes()->OnCurrentSceneChange.Add(kNoOwner, [&] {
    // Zero means that no screen has been counted yet, so only the first opening is recorded. A
    // count of two would show that the second screen was loaded beside the first instead of after
    // it.
    if (screensAtFirstOpening == 0) screensAtFirstOpening = FindObjectsOfType<DebugMenuController>().size();
  });
  player.Tap("AcceptButton");
  player.WaitFor([&] { return !first.IsRunning() && !second.IsRunning(); }, "both screens");
  EXPECT_EQ(screensAtFirstOpening, 1u);

  Scenes()->CloseAllAditiveScenes();
  player.Until(kIdle);
  // Closed screens may take a frame or so to be destroyed, and until then the search would still
  // find them.
  player.Frames(2);
  EXPECT_THAT(FindObjectsOfType<DebugMenuController>(), IsEmpty());
}

TEST_F(RunningTest, AMissingSceneLeavesTheGameUsable) {
  for (const char* error : {"Max", "destroyed during load"}) player.AllowError(error);
  ShowWarning("");
  // A model without a chosen scene, asked for while a message is open. It must be passed over once
  // that message is accepted, or the idle scene would not come back on top.
  PopUps().ShowPopUp(std::make_shared<PopUpModel>());
  player.Tap("AcceptButton");
  player.Until(kIdle);

  Scenes()->LoadSceneAsync(SceneIndexEnum::Max, nullptr);
  player.Wait(0.5f);
  // A load that fails must still take down the loading screen and give input back, or the player
  // would be stuck.
  EXPECT_FALSE(StartUp()->LoadingScreenLogic->isActive());
  EXPECT_TRUE(InputManager::Instance()->IsInputActive());
}

TEST_F(RunningTest, APopUpThatAChangeOfSceneOvertakesGoesQuietly) {
  // Waiting 0 to 4 frames lets the scene change catch the pop-up at different stages of opening.
  // Whatever the stage, input must not stay blocked.
  for (int frames = 0; frames < 5; ++frames) {
    PopupUtilities::ShowWarningPopup("", "General/Exit_Game_PopUp_Desc", "OK");
    player.Frames(frames);
    ShowIdleScene();
    player.Frames(2);
    EXPECT_TRUE(InputManager::Instance()->IsInputActive()) << frames;
  }
}

TEST_F(RunningTest, AScreenThatFailsDoesNotHoldUpTheTransition) {
  struct Faulty : SceneController {
    Routine OnDispose() override {
      // Waiting one frame first makes the exception come out of a resumed coroutine, not out of
      // the call that started it.
      co_await NextFrame();
      throw std::runtime_error("faulty screen");
    }
  };
  // Made the current controller so that the next change of scene has to dispose of it.
  Scenes()->CurrentSceneController = Object::Create("Faulty")->AddComponent<Faulty>();
  ShowIdleScene();
  EXPECT_THAT(player.Logged(LogLevel::Error), ElementsAre(testing::HasSubstr("faulty screen")));
  player.log.clear();
}

TEST_F(RunningTest, OfflineTheClockStandsStillUntilARetryWorks) {
  GoOffline();
  RegainFocus();
  player.Until(kRetry);
  // Read once the retry message is up; from here the clock must not move until a retry succeeds.
  const DateTime stopped = TimeManager::Now();
  player.Tap("AcceptButton");
  player.Wait(20);
  EXPECT_THAT(player.PopUps(), ElementsAre(kRetry));

  // A change of scene removes the message, but the connection is still lost, so it has to return
  // and the clock must read exactly the same.
  Scenes()->ResetScene();
  player.WaitFor([&] { return player.PopUps().empty(); }, "the scene change");
  player.Until(kRetry);
  EXPECT_EQ(TimeManager::Now(), stopped);

  player.Service("backend", "ok");
  player.Tap("AcceptButton");
  player.Until(kIdle);
  // Once back online the clock makes up the time it stood still, which includes the 20 seconds
  // waited above.
  EXPECT_GT(TimeManager::Now(), stopped.AddSeconds(20));
}

TEST_F(RunningTest, TheClockDoesNotGainOnTheServers) {
  const DateTime before = TimeManager::Now();
  player.Frames(600);
  // 600 frames make 10 seconds, at 60 frames a second. The tolerance of 0.02 is little more than
  // one frame, about 0.017 seconds.
  EXPECT_NEAR((TimeManager::Now() - before).TotalSeconds(), 10, 0.02);
}

TEST_F(RunningTest, OneTestsTimeOutIsNoAnswerToAnother) {
  GoOffline("silent");
  const auto web = WebRequestManager::Instance();
  const DateTime before = TimeManager::Now();
  CoroutineUtils::Start(web->connectionTest());
  player.Wait(2);
  // Started two seconds after the first, so the first runs out while this one is still waiting.
  // That must not be taken for a reply from the server.
  CoroutineUtils::Start(web->connectionTest());
  player.Wait(5);
  EXPECT_TRUE(web->ServerIsOffline);
  // The two waits add up to 7 seconds, and the clock has to have run through all of them.
  EXPECT_GE(TimeManager::Now(), before.AddSeconds(7));
}

TEST_F(RunningTest, ARetryThatWorksClosesItsOwnPopUpWhateverOpenedMeanwhile) {
  const std::function<void()> ways[] = {
      [&] { RegainFocus(); }, [&] { PopUps().ShowPopUp(std::make_shared<InternetNotConnectedPopUpModel>()); }};
  for (const auto& loseConnection : ways) {
    GoOffline();
    loseConnection();
    // Waits for the button and not for a name, because the two ways of losing the connection raise
    // different pop-ups.
    player.WaitFor([&] { return player.CanTap("AcceptButton"); }, "the retry");
    player.Service("backend", "ok");
    player.Tap("AcceptButton");
    // Opened while the retry is still being answered. When the answer comes, the retry must close
    // its own pop-up and leave this message alone.
    ShowWarning("");
    player.Wait(1);
    ASSERT_THAT(player.PopUps(), ElementsAre(kMessage));
    player.Tap("AcceptButton");
    player.Until(kIdle);
  }
}

TEST_F(RunningTest, ALongPauseIsNoTimeOut) {
  CoroutineUtils::Start(WebRequestManager::Instance()->connectionTest());
  player.Frames(2);
  // The jump falls in the middle of a connection test, which the two frames before it have let
  // begin. The skipped minute must not count as time spent waiting for a reply.
  player.Skip(60);
  player.Wait(1);
  EXPECT_FALSE(WebRequestManager::Instance()->ServerIsOffline);
}

TEST_F(RunningTest, TheLostConnectionPopUpRetriesByItself) {
  GoOffline();
  const auto model = std::make_shared<InternetNotConnectedPopUpModel>();
  model->onDeclineAction = PopUpManager::CloseCurrentAction();
  model->onReconnectAction = Note('r');
  PopUps().ShowPopUp(model);
  player.Wait(15);
  player.ExpectTidyScreen();
  EXPECT_EQ(player.Top(), "InternetNotDetectedPopUp");

  player.Service("backend", "ok");
  // Nothing is tapped after the backend returns: the pop-up has to notice by itself within ten
  // seconds, reconnect once and close.
  player.Until(kIdle, 10);
  EXPECT_EQ(calls, "r");
  EXPECT_FALSE(StartUp()->IsServerLoadingOverlayShowing());
}

TEST_F(RunningTest, ARestartGoesThroughTheIntroWithOneFreshSetOfManagers) {
  const Ref<TimeManager> oldClock = TimeManager::Instance();
  player.Tap("DebugMenuButton");
  player.Tap("DeleteBundleCache");
  player.WaitFor([] { return Slot<World>().ActiveScene()->name == "Intro"; }, "the intro");
  player.Until("IntroVideo");

  // A reference to a destroyed object tests as false, so this proves the old manager is gone. The
  // counts below prove that exactly one took its place.
  EXPECT_FALSE(oldClock);
  EXPECT_EQ(FindObjectsOfType<TimeManager>().size(), 1u);
  EXPECT_EQ(FindObjectsOfType<PopUpManager>().size(), 1u);
  EXPECT_TRUE(StartUp()->IsInitializationReady);
}

TEST_F(RunningTest, TheFullDownloadEndsThePendingStateAndReloadsTheScene) {
  const Ref<SceneController> before = Scenes()->CurrentSceneController;
  const RoutineHandle download = InitialConfigManager::Instance()->DownloadInitialAssets();
  // The download may finish at once or first ask for consent, so either outcome ends this wait and
  // the button is tapped only if it is still running.
  player.WaitFor([&] { return !download.IsRunning() || player.CanTap("AcceptButton"); }, "the question, if any");
  if (download.IsRunning()) player.Tap("AcceptButton");
  player.WaitFor([&] { return !download.IsRunning(); }, "the download");

  // The old scene's controller has been destroyed, which shows that the scene was really loaded
  // again.
  EXPECT_FALSE(before);
  EXPECT_FALSE(InitialConfigManager::IsFirstABDownload() || InitialConfigManager::WasDeclineABDownload());
  EXPECT_FALSE(StartUp()->LoadingScreenLogic->isActive());
  player.Restart();
  player.WaitFor([] { return StartUp() && StartUp()->IsInitializationReady; }, "the next start");
  // Read after a restart, so the version must have been stored and not merely held in memory.
  EXPECT_EQ(Preferences::GetString("LastAB"), StartUp()->AbServerVersion);
}

TEST_F(RunningTest, TheCameraFollowsADragGlidesAndKeepsToItsLimits) {
  const auto view = Object::Create("Camera");
  view->AddComponent<Camera>()->orthographic = false;
  const auto camera = view->AddComponent<InputCamera>();
  camera->minZDistance = -20;
  camera->maxZDistance = -12;
  camera->mouseZDistance = 30;
  camera->CameraLimitsConfiguration = camera->CameraMinZLimitsConfiguration = {2, -2, -30, 30};
  camera->Init("MAIN_HOSPITAL");

  player.Drag({{900, 100}, {500, 600}}, 0.2f);
  const float atRelease = view->position.x;
  EXPECT_GT(atRelease, 0);
  player.Wait(1.2f);
  const Vec3 atRest = view->position;
  // The camera goes on moving in the direction of the drag after release, so it comes to rest
  // further along than where it was let go.
  EXPECT_GT(atRest.x, atRelease);
  EXPECT_FLOAT_EQ(atRest.y, 2.1f);

  ShowWarning("", true);
  player.Drag({{700, 350}, {500, 300}}, 0.2f);
  player.Zoom(-3);
  // While the message is open, neither dragging nor zooming may move the camera at all, hence the
  // exact comparison.
  EXPECT_EQ(view->position, atRest);

  player.Back();
  player.Until(kIdle);
  player.Zoom(-3);
  player.Wait(0.5f);
  // Zooming out has to carry the camera back beyond -12, the nearer of the two distances set
  // above.
  EXPECT_LT(view->position.z, -12);

  camera->ZoomToWorldPoint({1, 1, 0});
  // Zooming to a point takes input away from the player, and zooming out has to hand it back.
  EXPECT_FALSE(InputManager::Instance()->IsInputActive());
  camera->ZoomOutInstantly();
  EXPECT_TRUE(InputManager::Instance()->IsInputActive());
}

TEST_F(RunningTest, LabelsCountDownCountUpAndReveal) {
  const auto label = Object::Create("Label")->AddComponent<Text>();
  const auto countdown = label->object->AddComponent<GameTimeLabelLogic>();
  countdown->Init(2.5f, nullptr, Note('u'), Note('e'), Note('t'));
  player.Wait(3);
  // In 2.5 seconds the update action runs twice, after one and two seconds; at the end the last
  // action given runs before the one given ahead of it.
  EXPECT_EQ(calls, "uute");

  std::vector<std::string> shown;
  // Keeps the text of every frame, so that passing states can be checked as well as the final one.
  player.afterFrame = [&] { shown.push_back(label->GetText()); };
  label->SetText("1,000");
  CustomTweenerManager::Instance()->ExecuteNumericTextAnimation(label, 1600, 1);
  player.Wait(1.2f);
  // Halfway from 1,000 to 1,600 is 1,300. The start is read from the label's own text, and the
  // separator is kept throughout.
  EXPECT_THAT(shown, Contains("1,300"));
  EXPECT_EQ(shown.back(), "1,600");

  CustomTweenerManager::Instance()->ExecuteTextAnimation(label, "é<color=red>bc</color>d", 1);
  player.Wait(0.5f);
  // Two of the four letters are revealed here. Tags do not count as letters, é counts as one
  // although it takes two bytes, and the red tag is closed before the transparent rest begins.
  EXPECT_THAT(shown, Contains("é<color=red>b</color><color=#FFFFFF00>cd</color>"));
  EXPECT_EQ(shown.back(), "é<color=red>bc</color>d");
  // The hook refers to local variables, so it must be removed before they go out of scope.
  player.afterFrame = nullptr;
}

}  // namespace
}  // namespace game
