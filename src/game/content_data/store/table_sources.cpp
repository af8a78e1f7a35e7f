/*
 * Lists the table assets to load, each with its bundle and a function that can parse one of its
 * files. The functions are instances of one template, so a caller can go through tables of
 * different types in a single loop without knowing any of them.
 */
#include "game/content_data/store/table_sources.h"

#include "game/content_data/rows/table_assets.h"
#include "game/mission_screens/rewards/mission_reward_config.h"

namespace game {
namespace {

// The table dies on return; what remains of the reading is whatever the codec reported to
// `context`.
template <class Table>
void Read(const Json& file, FieldContext& context) {
  Table table;
  Codec<Table>::Read(file, table, context);
}

// The compiler does not compare the type with the asset name, so a mismatched pair would parse
// files by the wrong layout.
template <class Table>
TableSource Basic(const char* asset) {
  return {asset, "basicconfiguration", &Read<Table>};
}

}  // namespace

std::vector<TableSource> TableSources() {
  using namespace tables;
  // MissionRewardSpriteConfig is spelled out because it lies in another bundle, which Basic cannot
  // express.
  return {
      Basic<DepartmentsData>("DepartmentsData"),
      Basic<SeasonalDecorationsData>("SeasonalDecorationsData"),
      Basic<StaffData>("StaffData"),
      Basic<MissionsData>("MissionsData"),
      Basic<SecondaryMissionsData>("SecondaryMissionsData"),
      Basic<SecondaryMissionsConfigData>("SecondaryMissionsConfigData"),
      Basic<GrindMissionsData>("GrindMissionsData"),
      Basic<NewMissionData>("NewMissionData"),
      Basic<MissionSeasonsData>("MissionSeasonsData"),
      Basic<SurgeryMessagesData>("SurgeryMessagesData"),
      Basic<OperationsData>("OperationsData"),
      Basic<QteData>("QteData"),
      Basic<AudioConfigurationData>("AudioConfigurationData"),
      Basic<PlayerLevelData>("PlayerLevelData"),
      Basic<SocialData>("SocialData"),
      Basic<MissionsHighlightData>("MissionsHighlightData"),
      Basic<TutorialData>("TutorialData"),
      Basic<FTUEData>("FTUEData"),
      Basic<EfficiencyData>("EfficiencyData"),
      Basic<MovieEpisodesData>("MovieEpisodesData"),
      Basic<ResearchData>("ResearchData"),
      Basic<GameBoostsData>("GameBoostsData"),
      Basic<MissionEventData>("MissionEventData"),
      Basic<LoopedEventData>("LoopedEventData"),
      {"MissionRewardSpriteConfig", "rewardconfiguration", &Read<MissionRewardConfig>},
      Basic<DailyMissionsData>("DailyMissionsData"),
      Basic<StaffTrainingEventData>("StaffTrainingEventData"),
  };
}

}  // namespace game
