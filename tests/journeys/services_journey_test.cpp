// The outside services as a player meets them in the hospital.

#include "engine/base/device.h"
#include "engine/input/input.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/social/social_user_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "game/store/purchases/iap_manager.h"
#include "providers/local/backend/local_backend.h"
#include "providers/local/services/local_analytics.h"
#include "providers/local/services/local_games_service.h"
#include "support/journey.h"
#include "support/shortcuts.h"
#include "support/story.h"
#include "support/surgeon.h"

namespace game {
namespace {

using namespace testing_support;
using testing::Contains;

constexpr const char* kMain = "MAIN_HOSPITAL";
constexpr const char* kCash = "SoftCurrency";

// Waits for a button and checks its screen, keeping a picture in the folder that CURAVALE_SHOTS names.
void Look(Journey& player, const std::string& button) {
  player.WaitFor([&] { return player.CanTap(button); }, button, 60);
  player.Wait(0.6f);
  player.ExpectTidyScreen();
  // The picture is named after the button, so looking at the same button twice uses the same path.
  if (const char* folder = std::getenv("CURAVALE_SHOTS")) player.Shot(fmt::format("{}/{}.png", folder, button));
}

void OpenFromMenu(Journey& player, std::string_view button) {
  player.Tap("HudMenu");
  player.Tap(button);
  player.Wait(1);
}

// Stops right after the person is chosen, since what follows depends on the account: in these
// tests Robin Ashby leads to a connected hub, while Sam Rivers, who has other progress, leads to
// the choice between two copies.
void Connect(Journey& player, const std::string& person) {
  OpenFromMenu(player, "HudSocial");
  player.Tap("Connect");
  Look(player, person);
  player.Tap(person);
}

void WaitForReload(Journey& player) {
  const auto accounts = SocialUserManager::Instance();
  // Just after a tap neither flag may be set yet, and the wait below would end before the restart
  // had begun. The profile has its own wait, as it must not be read before it is initialised.
  player.Wait(1);
  player.WaitFor([&] { return !accounts->MergeActive && !accounts->OnReload; }, "the restart", 90);
  player.WaitFor(SocialUserManager::ProfileManagerInitialized, "the profile");
  player.Wait(1);
}

// Gives each event as its name, a space and its parameters as JSON, so a test can match a whole
// line, or only its beginning when further parameters do not matter.
std::vector<std::string> TrackedEvents() {
  std::vector<std::string> lines;
  for (const auto& [name, parameters] : providers::LocalBackend::Current().TrackedEvents())
    lines.push_back(name + " " + parameters.Dump());
  return lines;
}

TEST(ServicesJourney, ButtonsAndALevelAreTrackedWithOnlyWhatWasGiven) {
  Journey player(StartingPoint::TutorialDone);
  player.Tap("HudStore");
  player.Until("StoreScene");
  player.Back();
  // Gives just the reputation that the next rank needs, so exactly the one level-up to 4 is
  // expected below.
  ReputationHandler::UpdateReputation(ReputationHandler::GetReputationNeededForRankUp(), true, "Gift", "Test");
  player.Wait(4);
  // The whole line is compared, so a parameter that nobody gave would fail the test.
  EXPECT_THAT(TrackedEvents(), Contains(R"(uiElementClicked {"element":"STOR_001"})"));
  EXPECT_THAT(TrackedEvents(), Contains(R"(levelUp {"level":"4","objectId":"User"})"));
}

// The names of the funnel steps that the attribution service has heard of, in order.
std::vector<std::string> FunnelSteps() {
  constexpr std::string_view kPrefix = "tutorialStep_";
  std::vector<std::string> steps;
  for (const auto& [name, values] : Slot<providers::LocalAttribution>().events) {
    const std::string& milestone = values["af_param_1"].Text();
    // Other milestones share the event name, so the prefix decides. It is cut off:
    // tutorialStep_070_LevelUp is listed as 070_LevelUp.
    if (name == "af_milestoneAchieved" && milestone.starts_with(kPrefix))
      steps.push_back(milestone.substr(kPrefix.size()));
  }
  return steps;
}

// Goes along with the opening story until the funnel has this step.
void FollowStoryTo(Journey& player, const std::string& step) {
  // The steps are counted anew before every turn, so the loop stops as soon as the step is
  // reported and taps nothing further. Busy turns count too: 300 turns of half a second are at
  // least 150 seconds before it gives up with a dump of the screen.
  for (int turns = 0; std::ranges::count(FunnelSteps(), step) == 0; ++turns) {
    if (turns == 300) throw PlayError("No step " + step + ": " + player.Screen().Dump());
    player.Wait(0.5f);
    if (player.IsBusy()) continue;
    // Surgery is played through by its own helper, as the buttons below do not get the player past
    // it.
    if (player.Top() == "OperationScene") {
      PlaySurgery(player);
      continue;
    }
    if (player.CanTap("NameInput")) {
      player.Tap("NameInput");
      player.Type("Ash");
    }
    // Only the first button that can be tapped is used in a turn, because the tap may change the
    // screen. The order is the priority: open questions and dialogue come before the mission's
    // button, and the story is opened only when nothing else offers itself.
    for (const char* button : {"AcceptButton", "Continue", "NextLine", "EndDialogue", "MissionAction", "HudStory"}) {
      if (!player.CanTap(button)) continue;
      player.Tap(button);
      break;
    }
  }
}

TEST(ServicesJourney, TheFirstSurgeryAndTheWardAreReportedInOrder) {
  Journey player;
  AnswerFirstQuestions(player);
  player.WaitFor(SocialUserManager::ProfileManagerInitialized, "the profile");
  player.Wait(3);  // The start-up repair of the lessons' flags would undo the next line.
  // With every lesson marked as seen and tutorials off, no lesson steps in between FollowStoryTo
  // and the buttons it knows.
  for (const VodOdoID lesson : EnumValues<VodOdoID>()) Profile().SaveVodOdoSeenData(lesson);
  Profile().CanDisplayTutorials = false;
  FollowStoryTo(player, "070_LevelUp");
  ReachHospital(player);
  player.Tap("HudStore");
  player.Tap("Offer_MAIN_WARD_1");
  player.Tap("ConfirmPurchase");
  player.Until("HospitalMainView");
  player.Wait(1);
  const auto grid = ActiveHospital()->gridLogic;
  // The plot has no name to tap, so room number 203 is turned into its grid place, that into the
  // container's object, and that into a point on the screen.
  player.Tap(player.PointOf(grid->departmentContainerList.at(grid->GetGridFromRoomNumber(203))->object));
  player.Tap("BuildAccept");
  player.Wait(1);

  std::vector<std::string> steps = FunnelSteps();
  // ElementsAre below accepts no extra step and no other order, so this step has to be taken out
  // wherever it was reported.
  std::erase(steps, "160_DownloadAssets");
  EXPECT_THAT(steps,
              testing::ElementsAre("000_Initialisation", "010_Video", "020_IntroScreen", "030_IntroductionNarrative",
                                   "031_NameSelectStart", "040_FirstSurgery", "050_SecondNarrative",
                                   "060_HospitalNameSelect", "070_LevelUp", "080_BuildWard"));
  // Each text stops before the closing brace, so only the beginning is fixed and the events may
  // carry more parameters.
  for (const char* event : {R"(levelStart {"level":"MI000_operation")", R"(levelComplete {"level":"MI000_operation")",
                            R"(levelComplete {"level":"MI000")", R"(uiElementClicked {"element":"SCOR_001"})"}) {
    EXPECT_THAT(TrackedEvents(), Contains(testing::StartsWith(event)));
  }
}

TEST(ServicesJourney, DisagreeingInTheSettingsEndsTheAdvertsAtTheNextStart) {
  Journey player(StartingPoint::TutorialDone);
  OpenFromMenu(player, "HudSettings");
  player.Tap("Privacy");
  Look(player, "ConsentDisagreeToAll");
  player.Tap("ConsentDisagreeToAll");
  player.Wait(1);
  // The choice does not touch the running game: adverts are still available here and must be gone
  // only after the hospital is reopened.
  EXPECT_TRUE(ApplovinSdkController::Instance()->IsRewardAdAvailable());
  ReopenHospital(player);
  EXPECT_FALSE(ApplovinSdkController::Instance()->IsRewardAdAvailable());
  EXPECT_FALSE(player.Sees("Free gifts"));
  player.Tap("Ads off");
  player.Until("RewardAdsPopUp");
  EXPECT_TRUE(player.Sees("yours are switched off"));
  player.Tap("CloseButton");
  player.Tap("HudStore");
  player.Tap("Tab_Gems");
  Look(player, "Offer_AdvertGems");
  // The offer has to say that adverts are off; a message that one is being looked for would keep
  // the player waiting for nothing.
  EXPECT_TRUE(player.Sees("Adverts are off"));
  EXPECT_FALSE(player.Sees("Finding an advert"));
}

TEST(ServicesJourney, ALostSurgeryUnlocksTheWoodenScalpel) {
  Journey player(StartingPoint::TutorialDone);
  OpenSurgeryOf("MI005");
  player.Until("OperationScene");
  StartNextPart(player);
  // The report to the attribution service serves as the sign that the surgery is lost.
  const auto isFailure = [](const auto& event) { return event.name == "af_levelFailed"; };
  // The surgery is lost by doing nothing: each turn lets 5 seconds pass and taps only when the
  // stage takes no touches, to get past whatever is in front. After 100 turns the loop ends
  // without an error, and the later steps have to show the failure.
  for (int turns = 0; turns < 100 && std::ranges::none_of(Slot<providers::LocalAttribution>().events, isFailure);
       ++turns) {
    player.Wait(5);
    if (!StageTakesTouches()) player.Tap(Vec2(640, 360));
  }
  LeaveScore(player);
  ReachHospital(player);
  OpenFromMenu(player, "HudSettings");
  player.Tap("PlatformAchievements");
  Look(player, "GamesAchievementsClose");
  EXPECT_TRUE(Slot<providers::LocalGamesService>().IsUnlocked("curavale.wooden_scalpel"));
}

TEST(ServicesJourney, TheRatingPromptComesOnReturningToTheHospitalUntilItIsAnswered) {
  Journey player(StartingPoint::TutorialDone);
  // The prompt is tied to coming back to the hospital, so each check needs a trip to another scene
  // and back.
  const auto visitStore = [&] {
    player.Tap("HudStore");
    player.Until("StoreScene");
    player.Back();
    player.Wait(2);
  };
  // Level 6 and the story through MI049 are not enough by themselves: the first visit must bring
  // no prompt. Setting SD003 to Killed below supplies what is lacking, and the second visit must
  // bring it.
  Profile().PlayerRankAndLevel->Level = 6;
  FinishStoryThrough("MI049");
  ReopenHospital(player);
  visitStore();
  EXPECT_EQ(player.Top(), "HospitalMainView");

  MissionManager::Instance()->missionStatus.At("SD003")->missionState = MissionStates::Killed;
  visitStore();
  Look(player, "Star3");
  std::string opened;
  Slot<Device>().urlOpened.Add(kNoOwner, [&](const std::string& url) { opened = url; });
  player.Tap("Star3");
  player.Until("HospitalMainView");
  // The number of stars is part of the percent-encoded subject, where %20 is a space and %2C a
  // comma. Tapping Star3 must therefore give a 3 here.
  EXPECT_THAT(opened, testing::EndsWith("?subject=I%20rate%20Curavale%20with%203%20stars%2C%20because"));
  EXPECT_TRUE(Profile().Rated);
}

TEST(ServicesJourney, DisconnectingStartsAfreshAndTheAccountBringsTheHospitalBack) {
  Journey player(StartingPoint::TutorialDone);
  // An unusual balance serves as a mark: after the disconnection it must be gone, and after the
  // return to the account it must be back.
  providers::LocalBackend::Current().SetBalance(kCash, 7777);
  // Counted before anything changes, as the rooms must also come back with the account.
  const size_t rooms = Profile().GetOwnedRoomAmount(DepartmentType::WARD, kMain);
  Connect(player, "Robin Ashby");
  Look(player, "Disconnect");
  player.Tap("Disconnect");
  Look(player, "AcceptButton");
  player.Tap("AcceptButton");
  WaitForReload(player);
  EXPECT_FALSE(SocialUserManager::IsLoggedIn());
  EXPECT_NE(player.Amount(kCash), 7777);
  EXPECT_NE(Profile().PlayerName, "Robin");

  // The player closes the game over the choice, and is asked again at the next start.
  WaitForHospital(player);
  player.Wait(2);
  // Starts the login directly, without going through the menu and the hub.
  CoroutineUtils::Start(SocialUserManager::Login());
  player.Tap("Robin Ashby");
  Look(player, "KeepLocal");
  // The choice is on the screen but unanswered. After the restart no login is started by the test,
  // so the choice must come back by itself.
  player.Restart();
  Look(player, "KeepRemote");
  player.Tap("KeepRemote");
  ReachHospital(player);
  EXPECT_EQ(player.Amount(kCash), 7777);
  EXPECT_EQ(Profile().PlayerName, "Robin");
  EXPECT_EQ(Profile().GetOwnedRoomAmount(DepartmentType::WARD, kMain), rooms);
}

TEST(ServicesJourney, AnAccountWithOtherProgressAsksWhichCopyToKeep) {
  // Each answer gets a game of its own, because the first would leave the account changed for the
  // second.
  for (const bool keepsDevice : {true, false}) {
    Journey player(StartingPoint::TutorialDone);
    const int cash = player.Amount(kCash);
    Connect(player, "Sam Rivers");
    Look(player, "KeepLocal");
    player.Tap(keepsDevice ? "KeepLocal" : "KeepRemote");
    WaitForReload(player);
    WaitForHospital(player);
    // 24000 is what the other account's wallet holds. Name, wallet and staff are checked together,
    // so that a mixture of the two copies is noticed.
    EXPECT_EQ(player.Amount(kCash), keepsDevice ? cash : 24000);
    EXPECT_EQ(Profile().PlayerName == "Robin", keepsDevice);
    EXPECT_EQ(Profile().hasStaffProfileDataByType("Nurse_Grace"), !keepsDevice);
    // This nurse is in both copies and must be there whichever is kept; Nurse_Grace above is only
    // in the account's copy.
    EXPECT_TRUE(Profile().hasStaffProfileDataByType("Nurse_Barry"));
    if (!keepsDevice) continue;
    ReachHospital(player);
    OpenFromMenu(player, "HudSocial");
    player.WaitFor([&] { return player.Sees("Ines Duarte"); }, "the friends");
  }
}

TEST(ServicesJourney, AfterAnAuthenticationErrorThePlayerLogsInAgainAndKeepsTheHospital) {
  Journey player(StartingPoint::TutorialDone);
  Connect(player, "Robin Ashby");
  player.Tap("BackButton");
  ReachHospital(player);
  const int cash = player.Amount(kCash);
  // The error is sent by the backend unasked, as the player sits in the hospital, and has to lead
  // to a question with both buttons.
  providers::LocalBackend::Current().Send("AuthenticationError", providers::SdkError::InvalidVorluTokenError);
  Look(player, "DeclineButton");
  player.Tap("AcceptButton");
  player.Tap("Robin Ashby");
  WaitForReload(player);
  ReachHospital(player);
  EXPECT_EQ(Profile().PlayerName, "Robin");
  // Logging in as the same person must not bring up a choice or change the wallet.
  EXPECT_EQ(player.Amount(kCash), cash);
}

TEST(ServicesJourney, InvitedFriendsWhoBeginToPlayLightTheBadge) {
  Journey player(StartingPoint::TutorialDone);
  Connect(player, "Robin Ashby");
  player.Tap("RequestFriends");
  Look(player, "Arlo Penrose");
  player.Tap("SocialSend");
  player.Tap("BackButton");
  ReachHospital(player);
  // The friends begin to play only some time after the invitation, hence the long limit. The badge
  // is looked for when all three are counted.
  player.WaitFor([] { return SocialUserManager::Instance()->GetFriendsInstalledGameByInviteAmount() == 3; },
                 "the friends", 70);
  player.Tap("HudMenu");
  Look(player, "HudSocial");
  EXPECT_TRUE(FindObject("friendsBadge"));
}

TEST(AccountJourney, ALoginThatTheBackendNeverAcceptedIsNoConnection) {
  // The backend refuses the login, never answers it, or the player quits before an answer can
  // arrive. In none of these may the game take itself for connected.
  for (const std::string_view mishap : {"fail", "silent", "quit"}) {
    SCOPED_TRACE(mishap);
    Journey player(StartingPoint::TutorialDone);
    OpenFromMenu(player, "HudSocial");
    player.Tap("Connect");
    Look(player, "Robin Ashby");
    if (mishap == "quit") {
      // Press and Release are used in place of Tap, so that the game is reopened directly after
      // the touch.
      player.Press(CentreOf(FindObject("Robin Ashby")));
      player.Release();
      ReopenHospital(player);
      OpenFromMenu(player, "HudSocial");
    } else {
      player.Service("backend", mishap);
      player.Tap("Robin Ashby");
      player.Wait(2);
      if (mishap == "fail") player.Tap("AcceptButton");
      // A refusal offers the button again at once. While the backend is silent it must stay away,
      // or a second login could be begun beside the first.
      EXPECT_EQ(player.CanTap("Connect"), mishap == "fail") << "The answer may still come.";
      player.Service("backend", "ok");
      // Gives the unanswered login time to be given up, so that the next attempt starts from a
      // settled state.
      player.Wait(25);
    }
    EXPECT_FALSE(SocialUserManager::IsLoggedIn());
    ASSERT_FALSE(player.CanTap("Disconnect"));

    // The second attempt has to succeed and keep the hospital, which shows that the failed one
    // left nothing behind that blocks it.
    player.Tap("Connect");
    player.Tap("Robin Ashby");
    Look(player, "Disconnect");
    EXPECT_EQ(Profile().PlayerName, "Robin");
  }
}

// Taps a button and quits that many frames later.
void TapAndQuit(Journey& player, const std::string& button, int frames) {
  // Only the frames asked for pass between the release and the restart; with 0 the game ends
  // before another frame is asked for. Start-up is waited for at the end, so callers can read the
  // wallet and profile straight away.
  Look(player, button);
  player.Press(CentreOf(FindObject(button)));
  player.Release();
  player.Frames(frames);
  player.Restart();
  WaitForStartUp(player);
}

TEST(AccountJourney, TheHospitalThatWasLeftBehindDoesNotFollowThePlayerThroughAQuit) {
  // The quit comes right after the touch, one frame later or four frames later, to catch the
  // change of user at different stages.
  for (const int frames : {0, 1, 4}) {
    SCOPED_TRACE(frames);
    {
      // The inner block closes this game before the second one is built below.
      Journey player(StartingPoint::TutorialDone);
      Connect(player, "Sam Rivers");
      TapAndQuit(player, "KeepRemote", frames);
      // Even a quit directly after the tap must end with the account's hospital and wallet, not
      // with Robin's name beside the other balance.
      EXPECT_EQ(player.Amount(kCash), 24000);
      EXPECT_NE(Profile().PlayerName, "Robin");
    }
    Journey player(StartingPoint::TutorialDone);
    Connect(player, "Robin Ashby");
    player.Tap("Disconnect");
    TapAndQuit(player, "AcceptButton", frames);
    EXPECT_FALSE(SocialUserManager::IsLoggedIn());
    EXPECT_NE(Profile().PlayerName, "Robin");
  }
}

TEST(AccountJourney, AfterAnAuthenticationErrorHospitalAndWalletAreOneUsers) {
  // A player who was connected loses the hospital by declining or by logging in as somebody else.
  // One who never connected keeps it when declining, and also after a login if the local copy is
  // chosen.
  const struct {
    bool connected;
    std::vector<std::string> taps;
    bool keepsHospital;
  } cases[] = {
      {true, {"DeclineButton"}, false},
      {true, {"AcceptButton", "Sam Rivers"}, false},
      {false, {"DeclineButton"}, true},
      {false, {"AcceptButton", "Sam Rivers", "KeepLocal"}, true},
  };
  for (const auto& [connected, taps, keepsHospital] : cases) {
    SCOPED_TRACE(fmt::format("{} {}", connected, taps.back()));
    Journey player(StartingPoint::TutorialDone);
    // Marks the wallet, so that it can be told which user's money is shown at the end.
    SetBalance(player, kCash, 7777);
    if (connected) {
      Connect(player, "Robin Ashby");
      player.Tap("BackButton");
      ReachHospital(player);
    }
    providers::LocalBackend::Current().Send("AuthenticationError", providers::SdkError::InvalidVorluTokenError);
    Look(player, "DeclineButton");
    // A tap away from the buttons must leave the question open, since the taps that follow still
    // need it.
    player.Tap(Vec2(20, 700));
    for (const std::string& tap : taps) player.Tap(tap);
    WaitForReload(player);
    // All three comparisons expect the same answer: name, wallet and staff either all belong to
    // the old user or none of them do.
    EXPECT_EQ(Profile().PlayerName == "Robin", keepsHospital);
    EXPECT_EQ(player.Amount(kCash) == 7777, keepsHospital);
    EXPECT_EQ(Profile().hasStaffProfileDataByType("Doctor_Amara"), keepsHospital);
  }
}

TEST(AccountJourney, TheBackKeyDisturbsNeitherAMergeNorTheRestartAfterIt) {
  Journey player(StartingPoint::TutorialDone);
  Connect(player, "Sam Rivers");
  // Presses the back key on every frame until the condition holds, for 600 frames at most. The
  // condition is tested before each press, so the key is not pressed once it is true. If it never
  // comes true, the next step has to fail.
  const auto pressBackUntil = [&](const std::function<bool()>& done) {
    for (int frames = 0; frames < 600 && !done(); ++frames) {
      Slot<Input>().KeyDown(Key::Back);
      player.Frames();
    }
  };
  // Covers the merge up to the question. The pressing stops there, as a further press would meet
  // the question itself.
  pressBackUntil([&] { return player.CanTap("KeepLocal"); });
  player.Tap("KeepLocal");
  // Covers the restart after the answer, until the hospital is the front scene.
  pressBackUntil([&] { return player.Scenes().front() == "HospitalMainView"; });
  ReachHospital(player);
  EXPECT_EQ(Profile().PlayerName, "Robin");
}

TEST(ServicesJourney, TheFilmWaitsForTheSignInQuestionWhichTheBackKeyDeclines) {
  Journey player;
  // Declining the sign-in logs this error, which is expected here.
  player.AllowError("Login Failure");
  for (const char* button : {"AgeAccept", "ConsentAgree"}) player.Tap(button);
  // A long wait shows that the game does not go on by itself while the question is open.
  player.Wait(40);
  EXPECT_FALSE(IsGameReady());
  player.Back();
  player.Until("IntroVideo");
  EXPECT_FALSE(player.CanTap("GamesSignInAccept"));
}

TEST(ServicesJourney, TheDailyBonusOpensAtOnceWhenThePlayerAsksForIt) {
  Journey player(StartingPoint::LateGame);
  // The second round shows that the panel also opens at once after it has been closed.
  for (int times = 0; times < 2; ++times) {
    player.Tap("HudDailyBonus");
    EXPECT_TRUE(player.Sees("Daily bonus"));
    player.Tap("CloseButton");
  }
}

TEST(ServicesJourney, AnOfferCountsAsShownOnlyOnceItHasOpened) {
  Journey player(StartingPoint::TutorialDone);
  const auto askForOffer = [] {
    // The backend's clock is set 30 days ahead, so that the offer is not held back by the time
    // since it was last due.
    providers::LocalBackend::Current().clockOffset = TimeSpan::FromDays(30);
    Nexaro::Instance()->RequestSplashScreen("HospitalMainView_SPLASH_03");
  };
  player.Tap("HudStore");
  // The first request is made while the store is open, where the offer for the hospital does not
  // get to open. If it were counted as shown all the same, the second request below would bring
  // nothing.
  askForOffer();
  player.Wait(2);
  ReopenHospital(player);
  askForOffer();
  player.WaitFor([&] { return player.CanTap("BackendAction"); }, "the offer", 3);
}

TEST(ServicesJourney, InviteFollowHelpAndCopyReachTheirServices) {
  Journey player(StartingPoint::TutorialDone);
  OpenFromMenu(player, "HudSettings");
  player.Tap("CopyPlayerId");
  EXPECT_EQ(Slot<Device>().clipboard, Nexaro::Instance()->GetNexaroUserId());
  player.Tap("CopyDeviceId");
  // Each copy must replace what the one before it put on the clipboard.
  EXPECT_EQ(Slot<Device>().clipboard, Nexaro::Instance()->GetDeviceId());
  player.Tap("Contact");
  Look(player, "BackendAction");
  EXPECT_TRUE(player.Sees("Help centre"));
  for (const char* button : {"BackendAction", "SettingsBack"}) player.Tap(button);

  Connect(player, "Robin Ashby");
  std::string opened;
  Slot<Device>().urlOpened.Add(kNoOwner, [&](const std::string& url) { opened = url; });
  player.Tap("FollowPage");
  EXPECT_THAT(opened, testing::StartsWith("https://"));
  for (const char* button : {"InviteFriends", "SocialSend"}) player.Tap(button);
  player.WaitFor([&] { return player.CanTap("Disconnect"); }, "the hub");
  // The invited friend starts to play only after a while, so the list is fetched again after a
  // wait and not straight after sending.
  player.Wait(25);
  SocialUserManager::Instance()->FetchFriendsPlaying(true);
  player.Frames(3);
  EXPECT_TRUE(Holds(SocialUserManager::Instance()->FriendList, "Arlo Penrose", &SocialFriend::name));
}

TEST(ServicesJourney, TheFreeGiftsLeadToTheAdvertsForGemsAndForCash) {
  Journey player(StartingPoint::LateGame);
  // Both gifts take the same path and differ only in the buttons and in the currency that has to
  // grow.
  for (const auto& [gift, offer, currency] : {std::tuple("AdvertForGems", "Offer_AdvertGems", "HardCurrency"),
                                              {"AdvertForCash", "Offer_AdvertCash", kCash}}) {
    const int before = player.Amount(currency);
    for (const char* button : {"HudRewardAds", gift, offer}) player.Tap(button);
    Look(player, "AdvertClose");
    player.Tap("AdvertClose");
    player.Wait(2);
    // Only growth is checked, so the size of the reward may change without breaking the test.
    EXPECT_GT(player.Amount(currency), before);
    ReachHospital(player);
  }
}

TEST(ServicesJourney, APlatformStoreThatFailsSellsNothingAndSaysSo) {
  // In the first round the store fails from the game's start, in the second only after it has
  // started. The two must look different to the player, but neither may give gems.
  for (const bool fromTheStart : {true, false}) {
    Journey player(StartingPoint::TutorialDone);
    const int gems = player.Amount("HardCurrency");
    player.AllowError("IAP manager is not initialized");
    // The restart comes before the service is set to fail, and the hospital is reached only after
    // that, so start-up meets the failing store.
    if (fromTheStart) player.Restart();
    player.Service("store", "fail");
    ReachHospital(player);
    player.Tap("HudStore");
    player.Tap("Tab_Gems");
    player.Wait(1);
    player.ExpectTidyScreen();
    player.Tap("Offer_curavale.gems.case");
    player.Wait(1);
    EXPECT_EQ(player.Sees("Unavailable"), fromTheStart);
    // A store that never started leaves the player in the store scene with the offer marked
    // unavailable; one that fails later lets the purchase begin and answers with a pop-up.
    EXPECT_EQ(player.Top(), fromTheStart ? "StoreScene" : "BaseSmallPopUp");
    EXPECT_EQ(player.Amount("HardCurrency"), gems);

    auto& reports = Slot<providers::LocalAnalytics>().events;
    // Cleared so that the count below holds only what RestorePurchases reports.
    reports.clear();
    IAPManager::Instance()->RestorePurchases();
    EXPECT_EQ(reports.size(), fromTheStart ? 0u : 1u) << "Only a store that has started reports that it cannot";
  }
}

TEST(AccountJourney, TheBackendMayAskForALoginAndASyncErrorFetchesTheDataAgain) {
  Journey player(StartingPoint::TutorialDone);
  auto& backend = providers::LocalBackend::Current();
  backend.SetBalance(kCash, 7777);
  // The replies are taken and dropped, so the sync error sent next is what has to bring the new
  // balance into the game.
  backend.TakeReplies();
  backend.Send("UserDataSyncError");
  player.Frames(2);
  EXPECT_EQ(player.Amount(kCash), 7777);

  backend.Send("RequestLogin");
  player.Tap("Robin Ashby");
  player.WaitFor(SocialUserManager::IsLoggedIn, "the login");
  // A failed logout is shown to the player but must leave the connection as it was.
  backend.Send("LogoutFailed", providers::SdkError::SocialLoginServerError);
  player.Until("BaseSmallPopUp");
  EXPECT_TRUE(SocialUserManager::IsLoggedIn());
  player.Tap("AcceptButton");

  // Somebody else's login brings their hospital.
  backend.Send("RequestLogin");
  // Here no choice between copies is answered: the wallet and the name must change to the other
  // user's with the reload.
  player.Tap("Sam Rivers");
  WaitForReload(player);
  EXPECT_EQ(player.Amount(kCash), 24000);
  EXPECT_NE(Profile().PlayerName, "Robin");
}

}  // namespace
}  // namespace game
