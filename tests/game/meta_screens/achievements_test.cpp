#include "engine/base/text.h"
#include "game/content_data/rows/achievement_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/profile/local_profile_data.h"
#include "support/journey.h"

namespace game {
namespace {

using Achievements = AchievementsInGameHelper;
using enum AchievementState;
using enum ObjectiveAmountType;
using testing::ElementsAre;

// Achievements of the test's own, which measure the patients discharged.
class AchievementsTest : public testing::Test {
 protected:
  AchievementsTest() {
    Design().AchievementsInGameDataMap.Clear();
    Profile().AchievementsInGameProgress.Clear();
  }

  static std::shared_ptr<AchievementsInGameEntry> Add(
      const std::string& id, ObjectiveAmountType type, int target, const std::string& after = "NONE",
      ObjectiveAmountDirection direction = ObjectiveAmountDirection::Up) {
    const auto row = std::make_shared<AchievementsInGameEntry>();
    row->achievementid = id;
    row->objectiveid = "PatientsDischarged";
    row->objectiveamounttype = type;
    row->objectiveamountdirection = direction;
    row->objectiveamount = target;
    row->dependsonachievementid = after;
    row->missionrewardtype = MissionRewardType::HardCurrency;
    row->missionrewardamount = "3";
    Design().AchievementsInGameDataMap.Set(id, row);
    return row;
  }

  static void StartAt(int value) {
    Profile().PatientsDischarged = value;
    Achievements::InitializeProfileAchievementsInGame();
  }

  static int ProgressAt(const std::string& id, int value) {
    Profile().PatientsDischarged = value;
    return Achievements::GetAchievementCurrentProgress(id, true);
  }

  static std::vector<std::string> Listed() {
    std::vector<std::string> ids;
    for (const auto& row : Achievements::GetAchievementsInGameToList()) ids.push_back(row->achievementid);
    return ids;
  }

  testing_support::Journey player{testing_support::StartingPoint::TutorialDone};
};

TEST_F(AchievementsTest, ARecordIsSavedWithItsRowUnderTheStoredNames) {
  Add("Up", Local, 100);
  StartAt(2);
  const Json saved = Json::Parse(Profile().ToJson());
  const std::string row = saved["AchievementsInGameProgress"]["Up"]["Data"].Dump();
  EXPECT_TRUE(row.starts_with(R"({"Achievementid":"Up","MISSIONREWARDTYPE":9,"Missionrewardamount":"3",)")) << row;
  EXPECT_TRUE(Contains(row, R"("Objectiveid":"PatientsDischarged")")) << row;
}

TEST_F(AchievementsTest, LocalProgressCountsOnFromWhatWasReached) {
  Add("Up", Local, 100);
  Add("Down", Local, 100, "NONE", ObjectiveAmountDirection::Down);
  StartAt(2);
  EXPECT_EQ(ProgressAt("Up", 10), 8);
  EXPECT_EQ(ProgressAt("Up", 4), 8);
  EXPECT_EQ(ProgressAt("Up", 6), 10);
  EXPECT_EQ(ProgressAt("Up", 500), 100);
  EXPECT_EQ(ProgressAt("Down", 50), 0);
  EXPECT_EQ(ProgressAt("Down", 45), 5);
}

TEST_F(AchievementsTest, MissionsAreCountedInTheRowsHospitalOrInAll) {
  const auto row = Add("Missions", Global, 1);
  row->objectivefamily = ObjectiveFamily::MissionStates;
  row->objectiveid = "Killed";
  StartAt(0);
  for (const auto& [hospital, progress] : {std::pair("NONE", 1), {"MAIN_HOSPITAL", 1}, {"BEACH_HOSPITAL", 0}}) {
    row->countinhospitalid = hospital;
    EXPECT_EQ(Achievements::GetAchievementCurrentProgress("Missions", true), progress) << hospital;
  }
}

TEST_F(AchievementsTest, AChainOpensClaimByClaimAndPaysEachOnce) {
  Add("A", Global, 5);
  Add("B", Global, 5, "A");
  Add("C", Global, 50, "B");
  StartAt(5);
  EXPECT_THAT(Listed(), ElementsAre("A"));
  EXPECT_EQ(Achievements::GetAchievementState("B", true), Hidden);
  EXPECT_EQ(Achievements::GetAchievementNumberInDependencies("C"), 3);

  const int gems = player.Amount("HardCurrency");
  player.AllowError("already claimed");
  EXPECT_TRUE(Achievements::ClaimAchievementReward("A"));
  EXPECT_FALSE(Achievements::ClaimAchievementReward("A"));
  player.Frames(2);
  EXPECT_EQ(player.Amount("HardCurrency"), gems + 3);
  EXPECT_THAT(Listed(), ElementsAre("A", "B"));

  Profile().PatientsDischarged = 0;
  EXPECT_EQ(Achievements::GetAchievementState("B", true), ReadyToClaim);
}

TEST_F(AchievementsTest, LoopsAndEmptyTargetsAreSkipped) {
  Add("Hen", Global, 1, "Egg");
  Add("Egg", Global, 1, "Hen");
  Add("Nothing", Global, 0);
  Add("Sound", Global, 1);
  player.AllowError("Skipping achievement");
  StartAt(0);
  EXPECT_THAT(Listed(), ElementsAre("Sound"));
  EXPECT_FALSE(Achievements::IsThereAnyReadyToClaimAchievement());
}

}  // namespace
}  // namespace game
