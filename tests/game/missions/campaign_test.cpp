#include "game/app_core/util/constants.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "support/journey.h"

namespace game {
namespace {

using testing_support::Journey;
using testing_support::StartingPoint;

int LevelAt(int reputation) {
  int level = 1;
  while (const auto next = Design().PlayerLevelDataMap.Get(level + 1)) {
    if ((reputation -= next->levelreputationrequirement) < 0) break;
    ++level;
  }
  return level;
}

// Walks the story's rows in order, as a player who earns nothing else.
TEST(Campaign, TheStoryAloneReachesEveryLevelThatItAsksFor) {
  Journey player(StartingPoint::TutorialDone);
  int reputation = 0;
  std::set<std::string> done;
  std::map<int, int> levelAtEndOfEpisode;
  for (const auto& [id, row] : Design().MissionDataMap) {
    if (row->grouptype != GroupType::Main) continue;
    const ConditionDataEntry& condition = *Design().ConditionsDataMap.At(row->conditionid);
    for (const std::string& needed : condition.missionidssucceed) EXPECT_TRUE(done.contains(needed)) << id;
    if (row->objectivefamily == ObjectiveFamily::Departments) {
      const auto room = Design().RoomsTypeDataMap.At(Constants::ParseEnum<DepartmentType>(row->objectiveid));
      EXPECT_GE(LevelAt(reputation), room->reputationlimits.front()) << id;
    }

    done.insert(id);
    reputation += MissionManager::GetMissionReputation(*row);
    for (const auto& [passiveId, passive] : Design().PassiveMissionDataMap) {
      const ConditionDataEntry& opens = *Design().ConditionsDataMap.At(passive->conditionid);
      if (opens.containerepisode <= 0 || opens.missionidssucceed != std::vector{id}) continue;
      done.insert(passiveId);
      reputation += MissionManager::GetMissionReputation(passive->rewardstype, passive->rewardsamount);
    }
    if (condition.containerepisode > 0) levelAtEndOfEpisode[condition.containerepisode] = LevelAt(reputation);
  }
  EXPECT_EQ(levelAtEndOfEpisode, (std::map<int, int>{{1, 3}, {2, 6}, {3, 8}, {4, 11}, {5, 13}, {6, 15}}));
}

// The content check knows the reward types, but not what their amounts name.
TEST(Campaign, EveryRewardNamesSomethingPayable) {
  Journey player(StartingPoint::TutorialDone);
  const auto check = [](const std::string& id, const auto& types, const auto& amounts) {
    for (size_t i = 0; i < types.size(); ++i) {
      const auto type = Constants::ParseEnum<MissionRewardType>(types[i]);
      const std::string& text = amounts[i];
      bool known = MissionManager::ParseRewardAmount(type, text) > 0;
      if (type == MissionRewardType::Staff) {
        known = Design().RewardInstancesData.Contains(text) || Design().StaffConfigurationDataMap.Contains(text);
      }
      if (type == MissionRewardType::EpisodePiece) known = Design().MovieEpisodesRewardsDataMap.Contains(text);
      if (type == MissionRewardType::HospitalSkin) known = Design().SkinDataDataMap.Contains(text);
      if (type == MissionRewardType::DepartmentSkin) known = Design().SkinDepartmentDataMap.Contains(text);
      EXPECT_TRUE(known) << id << ": " << text;
    }
  };
  const auto checkAll = [&](const auto& rows) {
    for (const auto& [id, row] : rows) check(id, row->missionrewardtype, row->missionrewardamount);
  };
  checkAll(Design().MissionDataMap);
  checkAll(Design().SecondaryMissionDataMap);
  checkAll(Design().GrindMissionDataMap);
  checkAll(Design().ProgressiveMissionsDataMap);
  for (const auto& [id, row] : Design().PassiveMissionDataMap) check(id, row->rewardstype, row->rewardsamount);
  for (const auto& [id, row] : Design().DailyMissionDataMap)
    check(id, row->missionRewardType, row->missionRewardAmount);
  for (const auto& [id, row] : Design().DisasterConfigDataMap) check(id, row->rewardtypes, row->rewardamounts);
}

}  // namespace
}  // namespace game
