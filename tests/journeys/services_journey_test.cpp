// The outside services as a player meets them in the hospital.

#include "engine/base/device.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/social/social_user_manager.h"
#include "game/store/economy/reputation_handler.h"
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
  if (const char* folder = std::getenv("CURAVALE_SHOTS")) player.Shot(fmt::format("{}/{}.png", folder, button));
}

void OpenFromMenu(Journey& player, std::string_view button) {
  player.Tap("HudMenu");
  player.Tap(button);
  player.Wait(1);
}

void Connect(Journey& player, const std::string& person) {
  OpenFromMenu(player, "HudSocial");
  player.Tap("Connect");
  Look(player, person);
  player.Tap(person);
}

void WaitForReload(Journey& player) {
  const auto accounts = SocialUserManager::Instance();
  player.Wait(1);
  player.WaitFor([&] { return !accounts->MergeActive && !accounts->OnReload; }, "the restart", 90);
  player.WaitFor(SocialUserManager::ProfileManagerInitialized, "the profile");
  player.Wait(1);
}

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
  ReputationHandler::UpdateReputation(ReputationHandler::GetReputationNeededForRankUp(), true, "Gift", "Test");
  player.Wait(4);
  EXPECT_THAT(TrackedEvents(), Contains(R"(uiElementClicked {"element":"STOR_001"})"));
  EXPECT_THAT(TrackedEvents(), Contains(R"(levelUp {"level":"4","objectId":"User"})"));
}

// The names of the funnel steps that the attribution service has heard of, in order.
std::vector<std::string> FunnelSteps() {
  constexpr std::string_view kPrefix = "tutorialStep_";
  std::vector<std::string> steps;
  for (const auto& [name, values] : Slot<providers::LocalAttribution>().events) {
    const std::string& milestone = values["af_param_1"].Text();
    if (name == "af_milestoneAchieved" && milestone.starts_with(kPrefix))
      steps.push_back(milestone.substr(kPrefix.size()));
  }
  return steps;
}

// Goes along with the opening story until the funnel has this step.
void FollowStoryTo(Journey& player, const std::string& step) {
  for (int turns = 0; std::ranges::count(FunnelSteps(), step) == 0; ++turns) {
    if (turns == 300) throw PlayError("No step " + step + ": " + player.Screen().Dump());
    player.Wait(0.5f);
    if (player.IsBusy()) continue;
    if (player.Top() == "OperationScene") {
      PlaySurgery(player);
      continue;
    }
    if (player.CanTap("NameInput")) {
      player.Tap("NameInput");
      player.Type("Ash");
    }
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
  player.Tap(player.PointOf(grid->departmentContainerList.at(grid->GetGridFromRoomNumber(203))->object));
  player.Tap("BuildAccept");
  player.Wait(1);

  std::vector<std::string> steps = FunnelSteps();
  std::erase(steps, "160_DownloadAssets");
  EXPECT_THAT(steps,
              testing::ElementsAre("000_Initialisation", "010_Video", "020_IntroScreen", "030_IntroductionNarrative",
                                   "031_NameSelectStart", "040_FirstSurgery", "050_SecondNarrative",
                                   "060_HospitalNameSelect", "070_LevelUp", "080_BuildWard"));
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
  EXPECT_TRUE(ApplovinSdkController::Instance()->IsRewardAdAvailable());
  ReopenHospital(player);
  EXPECT_FALSE(ApplovinSdkController::Instance()->IsRewardAdAvailable());
}

TEST(ServicesJourney, ALostSurgeryUnlocksTheWoodenScalpel) {
  Journey player(StartingPoint::TutorialDone);
  OpenSurgeryOf("MI005");
  player.Until("OperationScene");
  StartNextPart(player);
  const auto isFailure = [](const auto& event) { return event.name == "af_levelFailed"; };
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
  const auto visitStore = [&] {
    player.Tap("HudStore");
    player.Until("StoreScene");
    player.Back();
    player.Wait(2);
  };
  Profile().PlayerRankAndLevel->Level = 6;
  FinishStoryThrough("MI020");
  ReopenHospital(player);
  visitStore();
  EXPECT_EQ(player.Top(), "HospitalMainView");

  MissionManager::Instance()->missionStatus.At("MI021")->missionState = MissionStates::Killed;
  visitStore();
  Look(player, "Star3");
  std::string opened;
  Slot<Device>().urlOpened.Add(kNoOwner, [&](const std::string& url) { opened = url; });
  player.Tap("Star3");
  player.Until("HospitalMainView");
  EXPECT_THAT(opened, testing::EndsWith("?subject=I%20rate%20Curavale%20with%203%20stars%2C%20because"));
  EXPECT_TRUE(Profile().Rated);
}

TEST(ServicesJourney, DisconnectingStartsAfreshAndTheAccountBringsTheHospitalBack) {
  Journey player(StartingPoint::TutorialDone);
  providers::LocalBackend::Current().SetBalance(kCash, 7777);
  const size_t rooms = Profile().GetOwnedRoomAmount(DepartmentType::WARD, kMain);
  Connect(player, "Robin Vale");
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
  CoroutineUtils::Start(SocialUserManager::Login());
  player.Tap("Robin Vale");
  Look(player, "KeepLocal");
  player.Restart();
  Look(player, "KeepRemote");
  player.Tap("KeepRemote");
  ReachHospital(player);
  EXPECT_EQ(player.Amount(kCash), 7777);
  EXPECT_EQ(Profile().PlayerName, "Robin");
  EXPECT_EQ(Profile().GetOwnedRoomAmount(DepartmentType::WARD, kMain), rooms);
}

TEST(ServicesJourney, AnAccountWithOtherProgressAsksWhichCopyToKeep) {
  for (const bool keepsDevice : {true, false}) {
    Journey player(StartingPoint::TutorialDone);
    const int cash = player.Amount(kCash);
    Connect(player, "Sam Rivers");
    Look(player, "KeepLocal");
    player.Tap(keepsDevice ? "KeepLocal" : "KeepRemote");
    WaitForReload(player);
    WaitForHospital(player);
    EXPECT_EQ(player.Amount(kCash), keepsDevice ? cash : 24000);
    EXPECT_EQ(Profile().PlayerName == "Robin", keepsDevice);
    EXPECT_EQ(Profile().hasStaffProfileDataByType("Nurse_Grace"), !keepsDevice);
    EXPECT_TRUE(Profile().hasStaffProfileDataByType("Nurse_Barry"));
    if (!keepsDevice) continue;
    ReachHospital(player);
    OpenFromMenu(player, "HudSocial");
    player.WaitFor([&] { return player.Sees("Ines Marlow"); }, "the friends");
  }
}

TEST(ServicesJourney, AfterAnAuthenticationErrorThePlayerLogsInAgainAndKeepsTheHospital) {
  Journey player(StartingPoint::TutorialDone);
  Connect(player, "Robin Vale");
  player.Tap("BackButton");
  ReachHospital(player);
  const int cash = player.Amount(kCash);
  providers::LocalBackend::Current().Send("AuthenticationError", providers::SdkError::InvalidVorluTokenError);
  Look(player, "DeclineButton");
  player.Tap("AcceptButton");
  player.Tap("Robin Vale");
  WaitForReload(player);
  ReachHospital(player);
  EXPECT_EQ(Profile().PlayerName, "Robin");
  EXPECT_EQ(player.Amount(kCash), cash);
}

TEST(ServicesJourney, InvitedFriendsWhoBeginToPlayLightTheBadge) {
  Journey player(StartingPoint::TutorialDone);
  Connect(player, "Robin Vale");
  player.Tap("RequestFriends");
  Look(player, "Arlo Finch");
  player.Tap("SocialSend");
  player.Tap("BackButton");
  ReachHospital(player);
  player.WaitFor([] { return SocialUserManager::Instance()->GetFriendsInstalledGameByInviteAmount() == 3; },
                 "the friends", 70);
  player.Tap("HudMenu");
  Look(player, "HudSocial");
  EXPECT_TRUE(FindObject("friendsBadge"));
}

}  // namespace
}  // namespace game
