// The whole game, by input alone.

#include "game/content_data/rows/all_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "support/director.h"
#include "support/journey.h"
#include "support/referee.h"
#include "support/story_saves.h"

namespace game {
namespace {

using namespace testing_support;

constexpr double kLongestWait = 15 * 60;
constexpr int kMostSpareCash = 40'000;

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
      {{"HudMap", "MapHiring"}, "HRScene"},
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
      {IntroductionToDepartmentUpgrade, IntroductionToStaffTrainingC},
      {IntroductionToEnergyConsumablesA, IntroductionToEnergyConsumablesA2}};
  return std::ranges::any_of(kRanges,
                             [step](const auto& range) { return step >= range.first && step <= range.second; });
}

TEST(CampaignJourney, ANewPlayerFinishesTheStoryOnWhatItPays) {
  const char* seed = std::getenv("CURAVALE_SEED");
  Journey player({.seed = seed ? std::stoull(seed) : 1});
  if (const char* folder = std::getenv("CURAVALE_SAVES")) KeepStorySaves(player, folder);
  Referee referee(player);
  Director director(player);
  const auto comeBackLater = [&] {
    referee.Restart();
    director.screens.GoHome();
  };
  AnswerFirstQuestions(player);
  director.PlayThrough("MI014");
  comeBackLater();
  director.PlayThrough("MI018");
  director.InvestInUpgrade(DepartmentType::EXAMINATION_ROOM);
  director.InvestInRoom(DepartmentType::WARD);
  director.PlayThrough("MI025");
  director.InvestInUpgrade(DepartmentType::PHARMACY);
  comeBackLater();
  director.PlayThrough("MI029");
  director.InvestInUpgrade(DepartmentType::MRI);
  director.FaceDisaster("D001");
  director.PlayThrough("MI039");
  comeBackLater();
  director.PlayThrough("MI050");
  std::cout << director.Report();

  EXPECT_TRUE(MissionManager::Instance()->hasReachedSeasonEpisodeContentEnd("MAIN_HOSPITAL"));
  EXPECT_GE(Profile().PlayerRankAndLevel->Level, 15);
  EXPECT_EQ(director.screens.nurseryLevels, 10) << "one good play finishes a level";
  double played = 0, waited = 0;
  for (const Director::Entry& entry : director.ledger) {
    played += entry.secondsPlayed;
    waited += entry.SecondsWaited();
    EXPECT_LE(entry.SecondsWaited(), kLongestWait) << entry.mission;
  }
  EXPECT_LE(waited, played / 2);
  EXPECT_LE(std::ranges::find(director.ledger, "MI044", &Director::Entry::mission)->cash, kMostSpareCash)
      << "With the last room paid for, so much is left that money was never a choice";

  // What is left to do when the story is over.
  director.ledger.clear();
  director.JoinLiveEvent();
  director.FaceDisaster("D002");
  for (const char* mission : {"SD001", "FB001", "SD005", "SD002", "SD003", "SD004", "SD007", "MI031", "MI032", "SD006",
                              "PM004", "PM005", "PM006", "PM007", "RP001", "SD008"})
    director.Play(mission);
  std::cout << director.Report();
  LookAround(director.screens);
  EXPECT_THAT(director.screens.flaws, testing::IsEmpty());
  EXPECT_THAT(referee.Verdict(), testing::IsEmpty());
  for (const VodOdoID step : EnumValues<VodOdoID>())
    EXPECT_TRUE(IsOffTheRoad(step) || Profile().HasVodOdoBeenSeen(step)) << EnumName(step);
}

// The most rooms, by type, that a hospital can come to have without ever building one of the type `lacking`.
std::map<DepartmentType, int> MostRoomsWithout(DepartmentType lacking) {
  const bool atTheBeach = EnumName(lacking).starts_with("BEACH_");
  std::map<DepartmentType, int> rooms;
  const auto isMet = [&](const std::string& need) {
    return need == "NONE" || rooms.contains(*EnumFromName<DepartmentType>(need));
  };
  for (bool grew = true; std::exchange(grew, false);) {
    for (const DepartmentType type : EnumValues<DepartmentType>()) {
      if (type == lacking || type == DepartmentType::EXPANSION_FLOOR) continue;
      if (EnumName(type).starts_with("BEACH_") != atTheBeach) continue;
      const int next = rooms.contains(type) ? rooms[type] + 1 : 1;
      const auto row = Design().DepartmentPrerequisitesDataMap.Get(fmt::format("{}_INSTANCE_{:02}", type, next));
      if (!row || !std::ranges::all_of(row->departmentsrequired, isMet)) continue;
      rooms[type] = next;
      grew = true;
    }
  }
  return rooms;
}

// Nothing can be pulled down, so the rooms that the story does not ask for must wait for those that it does.
TEST(CampaignJourney, NoWayOfBuildingLeavesTheStoryWithoutSpace) {
  using enum DepartmentType;
  constexpr int kSpacesUpstairs = 12;
  const Journey player(StartingPoint::TutorialDone);
  for (const DepartmentType asked : {EXAMINATION_ROOM, PHARMACY, RESEARCH_DEPT, MRI, BEACH_EXAMINATION_ROOM}) {
    int upstairs = 0;
    for (const auto& [type, count] : MostRoomsWithout(asked)) {
      if (type != AMBULANCE_DEPT && type != BEACH_AMBULANCE_DEPT) upstairs += count;
    }
    EXPECT_LT(upstairs, kSpacesUpstairs) << EnumName(asked);
  }
  // The emergency room takes two spaces at either end of the ground floor, and one ambulance bay cannot block both.
  EXPECT_EQ(Design().RoomsTypeDataMap.At(EMERGENCY_ROOM)->maxminfloor.at(1), 1);
  EXPECT_EQ(MostRoomsWithout(EMERGENCY_ROOM)[AMBULANCE_DEPT], 1);
}

}  // namespace
}  // namespace game
