// The whole game, by input alone.

#include "game/content_data/rows/vod_odo_id.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "support/director.h"
#include "support/journey.h"
#include "support/story_saves.h"

namespace game {
namespace {

using namespace testing_support;

constexpr double kLongestWait = 10 * 60;

// Opens the screens that no mission leads to.
void LookAround(Navigator& screens) {
  const struct {
    std::vector<const char*> buttons;
    const char* screen;
  } ways[] = {
      {{"BarLevel"}, "NextRankUpPopUp"},
      {{"BarBeds"}, "RoomBeds"},
      {{"HudRewardAds"}, "RewardAdsPopUp"},
      {{"BillboardButton"}, "RewardVideoPopUp"},
      {{"HudMenu", "HudSkins"}, "SkinScene"},
      {{"HudMenu", "HudAchievements"}, "AchievementsInGameScene"},
      {{"HudMenu", "HudSettings", "TutorialList"}, "TutorialListScene"},
      {{"HudMenu", "HudSettings", "RenameHospital"}, "ChooseHospitalSettingPopUp"},
      {{"HudMap", "Map_MAIN_HOSPITAL", "MapInfo"}, "HospitalInfo"},
      {{"HudTrainingEvent"}, "StaffTrainingEventMainScene"},
  };
  for (const auto& [buttons, screen] : ways) {
    // A first visit may bring a lesson or a dialogue instead.
    for (int visits = 0; visits < 3 && !screens.screensSeen.contains(screen); ++visits) {
      try {
        for (const char* button : buttons) screens.Press(button);
        screens.Await(screen);
      } catch (const LedAway&) {
      }
      screens.GoHome();
    }
    EXPECT_TRUE(screens.screensSeen.contains(screen)) << screen;
  }
}

// Lessons that the story's road does not pass; lessons_journey_test.cpp goes looking for them.
bool IsOffTheRoad(VodOdoID step) {
  using enum VodOdoID;
  constexpr std::pair<VodOdoID, VodOdoID> kRanges[] = {
      {None, None},
      {StoreDepartmentButton, DepartmentSelectionButton},
      {RushDepartmentButton, StaffRemovalButton},
      {RushPassiveMissionButton, RushPassiveMissionButton},
      {SocialLoginHamburgerButton, SocialLoginHudButton},
      {DisasterTab, DisasterTab},
      {PerkScreen, PerkScreen},
      {SecondHospitalChooseHospitalButton, SecondHospitalChooseHospitalButton},
      {HRReceiveCV, HRReceiveCVOptional},
      {StoreCloseButton, StoreCloseButton},
      {IntroductionToDepartmentUpgrade, IntroductionToMissingDepartment},
      {IntroductionToEnergyConsumablesA, IntroductionToEnergyConsumablesA2}};
  return std::ranges::any_of(kRanges,
                             [step](const auto& range) { return step >= range.first && step <= range.second; });
}

TEST(CampaignJourney, ANewPlayerFinishesTheStoryOnWhatItPays) {
  Journey player;
  if (const char* folder = std::getenv("CURAVALE_SAVES")) KeepStorySaves(player, folder);
  Director director(player);
  const auto comeBackLater = [&] {
    player.Restart(30);
    director.screens.GoHome();
  };
  AnswerFirstQuestions(player);
  director.PlayThrough("MI014");
  comeBackLater();
  director.PlayThrough("MI025");
  comeBackLater();
  director.PlayThrough("MI029");
  director.FaceDisaster("D001");
  director.PlayThrough("MI039");
  comeBackLater();
  director.PlayThrough("MI050");
  std::cout << director.Report();

  EXPECT_TRUE(MissionManager::Instance()->hasReachedSeasonEpisodeContentEnd("MAIN_HOSPITAL"));
  EXPECT_GE(Profile().PlayerRankAndLevel->Level, 15);
  EXPECT_EQ(director.screens.nurseryLevels, 10) << "one good play finishes a level";
  for (const Director::Entry& entry : director.ledger) {
    EXPECT_FALSE(entry.secondsWaited.contains("cash")) << entry.mission;
    EXPECT_LE(entry.SecondsWaited(), kLongestWait) << entry.mission;
  }

  // What is left to do when the story is over.
  director.ledger.clear();
  director.JoinLiveEvent();
  director.FaceDisaster("D002");
  for (const char* mission : {"FB001", "SD005", "SD001", "SD002", "SD003", "SD004", "MI031", "MI032", "SD006", "PM004",
                              "PM005", "PM006", "RP001"})
    director.Play(mission);
  std::cout << director.Report();
  LookAround(director.screens);
  EXPECT_THAT(director.screens.flaws, testing::IsEmpty());
  for (const VodOdoID step : EnumValues<VodOdoID>())
    EXPECT_TRUE(IsOffTheRoad(step) || Profile().HasVodOdoBeenSeen(step)) << EnumName(step);
}

}  // namespace
}  // namespace game
