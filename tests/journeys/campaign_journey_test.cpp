// The whole game, by input alone.

#include "engine/graphics/screen.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/mission_screens/panel/mission_description_logic.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "providers/local/backend/local_backend.h"
#include "support/director.h"
#include "support/hospital_facts.h"
#include "support/journey.h"
#include "support/referee.h"
#include "support/shortcuts.h"
#include "support/story.h"
#include "support/story_saves.h"
#include "support/surgeon.h"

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

// Lessons that the story's road does not pass; the journeys of the tutorial go looking for them.
bool IsOffTheRoad(VodOdoID step) {
  using enum VodOdoID;
  constexpr std::pair<VodOdoID, VodOdoID> kRanges[] = {
      {None, None},
      {StoreDepartmentButton, PreEditModeButton},
      {RushDepartmentButton, StaffRemovalButton},
      {RushPassiveMissionButton, RushPassiveMissionButton},
      {DepartmentSkinGacha, DepartmentSkinGacha},
      {SocialLoginHamburgerButton, SocialLoginHudButton},
      {DisasterTab, DisasterTab},
      {StaffTransferConfirmTransferButton, StaffTransferConfirmTransferButton},  // It would take off for the player.
      {PerkScreen, PerkScreen},
      {SecondHospitalChooseHospitalButton, SecondHospitalChooseHospitalButton},
      {HRReceiveCV, HRReceiveCVOptional},
      {StoreCloseButton, StoreCloseButton},
      {IntroductionToDepartmentUpgrade, IntroductionToStaffTrainingC},
      {IntroductionToEnergyConsumablesA, IntroductionToEnergyConsumablesA2}};
  return std::ranges::any_of(kRanges,
                             [step](const auto& range) { return step >= range.first && step <= range.second; });
}

void ExpectStillToDo(const MissionDataEntry& row) {
  if (row.grouptype != GroupType::Main || row.objectiveamounttype != ObjectiveAmountType::Global) return;
  const int value = MissionManager::getDataValue(row.objectivefamily, row.objectiveid, row.availableinhospitalid);
  EXPECT_LT(value, row.objectiveamount) << row.entryid << " was done before it appeared";
}

// From now on no mission may be done as it appears, but for these. It runs after the player's present `afterFrame`.
void WatchNewMissions(Player& player, const std::set<std::string>& exceptions = {}) {
  player.afterFrame = [others = player.afterFrame, appeared = exceptions]() mutable {
    if (others) others();
    if (!IsGameReady()) return;
    for (const auto& record : Profile().ListMissions) {
      if (appeared.insert(record->id).second) ExpectStillToDo(*Design().MissionDataMap.At(record->id));
    }
  };
}

TEST(CampaignJourney, ANewPlayerFinishesTheStoryOnWhatItPays) {
  const char* seed = std::getenv("CURAVALE_SEED");
  Journey player({.seed = seed ? std::stoull(seed) : 1});
  if (const char* folder = std::getenv("CURAVALE_SAVES")) KeepStorySaves(player, folder);
  // This player keeps every room staffed, and so has James at the wheel before he asks for it.
  WatchNewMissions(player, {"MI009"});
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
  EXPECT_EQ(Profile().GetDisasterState("MAIN_HOSPITAL", "D002")->status, DisasterState::WaitingForReputation)
      << "the flood would take the ending's moment";
  EXPECT_GE(Profile().PlayerRankAndLevel->Level, 15);
  EXPECT_EQ(director.screens.nurseryLevels, 8) << "one good play finishes a level";
  double played = 0, waited = 0;
  for (const Director::Entry& entry : director.ledger) {
    played += entry.secondsPlayed;
    waited += entry.SecondsWaited();
    EXPECT_LE(entry.SecondsWaited(), kLongestWait) << entry.mission;
  }
  EXPECT_LE(waited, played / 2);
  for (const char* mission : {"MI044", "MI050"}) {
    EXPECT_LE(std::ranges::find(director.ledger, mission, &Director::Entry::mission)->cash, kMostSpareCash)
        << "So much is left after " << mission << " that money was never a choice";
  }

  // What is left to do when the story is over.
  director.ledger.clear();
  director.JoinLiveEvent();
  for (const char* mission : {"SD001", "SD002", "SD003", "SD004", "FB001", "SD005", "SD007", "MI031", "MI032", "SD006",
                              "PM004", "PM005", "PM006", "PM007", "RP001", "SD008", "mission_9", "mission_10"})
    director.Play(mission);
  director.FaceDisaster("D002");
  std::cout << director.Report();
  LookAround(director.screens);
  EXPECT_THAT(director.screens.flaws, testing::IsEmpty());
  EXPECT_THAT(referee.Verdict(), testing::IsEmpty());
  for (const VodOdoID step : EnumValues<VodOdoID>())
    EXPECT_TRUE(IsOffTheRoad(step) || Profile().HasVodOdoBeenSeen(step)) << EnumName(step);
}

// The rows that carry the story on in this hospital.
std::vector<std::string> ListedStorySteps() {
  std::vector<std::string> ids;
  for (const auto& record : MissionManager::Instance()->GetInListMissions(HospitalId())) {
    if (Design().MissionDataMap.At(record->id)->grouptype == GroupType::Main) ids.push_back(record->id);
  }
  return ids.empty() && HospitalId() == LocalProfileData::kFirstHospitalId ? ListedStoryAssignments() : ids;
}

void ExpectNextStepInView(Player& player, Navigator& screens) {
  screens.Open("HudMissions", "MissionMainScene");
  // A task's unclaimed reward brings its own tab to the front, and the story's tab then shows its count.
  const bool opensOnTasks = SecondaryMissionManager::Instance()->missionsReadyToClaim(HospitalId()) > 0;
  if (opensOnTasks) screens.Press("SeasonTab");
  screens.Await("MissionMainScene");
  const std::vector<std::string> steps = ListedStorySteps();
  EXPECT_TRUE(!steps.empty() || player.Sees("see the map")) << player.Screen().Dump();
  const auto panel = FindObject("MissionMainScene")->GetComponentInChildren<MissionDescriptionLogic>();
  std::vector<std::string> story = ListedStoryAssignments();
  story.insert(story.end(), steps.begin(), steps.end());
  if (!opensOnTasks && !story.empty()) EXPECT_THAT(story, testing::Contains(panel->getSelectedMissionId()));
  for (const std::string& id : steps) {
    constexpr float kHalfRow = 46;
    const Ref<Object> row = FindObject("MissionMainScene")->FindDescendant(id);
    ASSERT_TRUE(row && row->IsActiveInHierarchy()) << id << " has no row";
    EXPECT_LT(CentreOf(row).y + kHalfRow, Screen::Size().y) << id << " is out of view";
  }
}

// Throws away all cash and gems until there is a ward, and then after each claim up to this mission's: whatever a
// player has spent them on, the story must go on.
void SquanderEverythingUntil(Player& player, const std::string& last) {
  player.afterFrame = [&player, last, others = player.afterFrame, lastThread = -1]() mutable {
    if (others) others();
    if (!IsGameReady() || MissionManager::Instance()->MissionHasBeenClaimed(last)) return;
    constexpr const char* kHospital = LocalProfileData::kFirstHospitalId;
    const int thread = ProfileManager::Instance()->GetMainNarrativeThread(kHospital);
    const bool hasWard = Profile().GetOwnedRoomAmount(DepartmentType::WARD, kHospital) > 0;
    if ((hasWard && thread == lastThread) || player.Amount("SoftCurrency") + player.Amount("HardCurrency") == 0) return;
    const std::set<std::string> calmScreens{"HospitalMainView", "VodOdoesScene", "OperationScene"};
    if (player.IsBusy() || !calmScreens.contains(player.Top())) return;
    lastThread = thread;
    for (const char* currency : {"SoftCurrency", "HardCurrency"}) {
      providers::LocalBackend::Current().SetBalance(currency, 0);
    }
    providers::LocalBackend::Current().Call("updatePlayerData", {});
  };
}

TEST(CampaignJourney, ALazyPlayerIsAlwaysShownTheNextStep) {
  const char* seed = std::getenv("CURAVALE_SEED");
  Journey player({.seed = seed ? std::stoull(seed) : 1});
  Director director(player, Director::Manner::Lazy);
  // While it waits for cash, this player staffs every room, and so has James at the wheel before he asks for it.
  WatchNewMissions(player, {"MI009"});
  Referee referee(player);
  const auto playThrough = [&](const std::string& last) {
    while (!MissionManager::Instance()->MissionHasBeenClaimed(last)) {
      director.PlayNext();
      SCOPED_TRACE("After " + director.ledger.back().mission);
      for (bool hasLooked = false; !hasLooked; director.screens.GoHome()) {
        try {
          ExpectNextStepInView(player, director.screens);
          hasLooked = true;
        } catch (const LedAway&) {
        }
      }
    }
  };
  SquanderEverythingUntil(player, "MI014");
  AnswerFirstQuestions(player);
  director.screens.GoHome();
  playThrough("MI035");
  // Its only investments leave no two spaces side by side.
  director.InvestInRoom(DepartmentType::OPERATING_ROOM);
  playThrough("MI036");
  director.InvestInRoom(DepartmentType::WARD);
  director.InvestInRoom(DepartmentType::BREAK_ROOM);
  playThrough("MI044");
  referee.Restart();
  director.screens.GoHome();
  EXPECT_TRUE(RoomOfType(DepartmentType::EMERGENCY_ROOM));
  playThrough("MI050");
  std::cout << director.Report();
  for (const Director::Entry& entry : director.ledger) EXPECT_LE(entry.SecondsWaited(), kLongestWait) << entry.mission;
  EXPECT_EQ(Profile().GetExtraFloorsAmount(HospitalId()), 2);
  // Only who leaves the first ward empty must be told how to staff it.
  EXPECT_TRUE(Profile().HasVodOdoBeenSeen(VodOdoID::PreEditModeButton));
  EXPECT_THAT(referee.Verdict(), testing::IsEmpty());
  EXPECT_THAT(director.screens.flaws, testing::IsEmpty());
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

  // The emergency room takes two spaces side by side, which the sixth floor keeps: one room there cannot take them all.
  constexpr int kTopFloor = 6;
  const auto floorsOf = [](DepartmentType type) { return Design().RoomsTypeDataMap.At(type)->maxminfloor; };
  int rivals = 0;
  for (const auto& [type, count] : MostRoomsWithout(EMERGENCY_ROOM)) {
    // The story has the first of these built before it allows any new floor.
    const bool isAsked = Holds(std::vector{EXAMINATION_ROOM, PHARMACY, RESEARCH_DEPT, MRI}, type);
    if (floorsOf(type).at(0) >= kTopFloor) rivals += count - (isAsked ? 1 : 0);
  }
  EXPECT_LE(rivals, 1);
  EXPECT_GE(floorsOf(EMERGENCY_ROOM).at(0), kTopFloor);
  EXPECT_LE(Design().RoomsTypeDataMap.At(EXPANSION_FLOOR)->reputationlimits.at(1),
            Design().RoomsTypeDataMap.At(EMERGENCY_ROOM)->reputationlimits.at(0));

  // The load keeps only ambulance bays on the ground floor.
  for (const auto& [type, row] : Design().RoomsTypeDataMap) {
    if (row->defaultskinid.empty() || type == AMBULANCE_DEPT || type == BEACH_AMBULANCE_DEPT) continue;
    EXPECT_GE(row->maxminfloor.at(1), 2) << EnumName(type);
  }
}

}  // namespace
}  // namespace game
