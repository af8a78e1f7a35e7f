/*
 * Declares the shape of the table assets: each struct holds one or more row lists and a Describe
 * that names those lists to Fields. The structs have no logic and no lookup by id; lists keep
 * their rows in sequence, and DataManager holds the keyed maps that features read. Related tables
 * share one struct, so they arrive together when its asset is loaded. Row order can carry meaning,
 * as it does for the staff training levels.
 */
#pragma once

#include "game/content_data/rows/rows_fwd.h"

// The table assets, each named as its asset is. DataManager indexes their lists.
namespace game::tables {

struct DepartmentsData {
  // DataManager looks these up by DepartmentType, as it does the descriptions below, while the
  // generators and limiters go by a text id.
  RowList<DepartmentDataEntry> DepartmentDataEntries;
  RowList<PatientGeneratorEntry> PatientGeneratorEntries;
  RowList<CashGeneratorEntry> CashGeneratorEntries;
  RowList<ResearchDepartmentEntry> ResearchDepartmentEntries;
  RowList<CashLimiterEntry> CashLimiterEntries;
  RowList<EnergyRegeneratorEntry> EnergyRegeneratorEntries;
  RowList<ContentUnlockerEntry> ContentUnlockerEntries;
  RowList<DepartmentAssetVariationsEntry> DepartmentAssetVariationsEntries;
  RowList<DepartmentDescriptionEntry> DepartmentDescriptionEntries;
  RowList<DepartmentLogicTypeIconEntry> DepartmentLogicTypeIconEntries;

  void Describe(Fields& fields);
};

struct StaffData {
  RowList<StaffDataEntry> StaffDataEntries;
  RowList<StaffTransferCostEntry> StaffTransferCostEntries;
  RowList<StaffEnergyEntry> StaffEnergyEntries;
  // Row order matters: cacheTrainingData takes a row's place among those of the same rank and stat
  // as its level. If a rank has three Skill rows, the first is level 1 and the third level 3,
  // whatever rows stand between them.
  RowList<StaffTrainingConfigEntry> StaffTrainingConfigEntries;

  void Describe(Fields& fields);
};

struct SeasonalDecorationsData {
  RowList<SeasonalDecorationsEntry> SeasonalDecorationsEntries;

  void Describe(Fields& fields);
};

struct MissionsData {
  RowList<MissionDataEntry> MissionDataEntries;
  RowList<NarrativeDataEntry> NarrativeDataEntries;
  RowList<ConditionDataEntry> ConditionDataEntries;
  RowList<GodVoiceDataEntry> GodVoiceDataEntries;
  RowList<NarrativeCharactersAssetsEntry> NarrativeCharactersAssetsEntries;

  void Describe(Fields& fields);
};

struct SecondaryMissionsData {
  RowList<SecondaryMissionDataEntry> SecondaryMissionDataEntries;

  void Describe(Fields& fields);
};

struct SecondaryMissionsConfigData {
  RowList<SecondaryMissionConfigEntry> SecondaryMissionConfigEntries;

  void Describe(Fields& fields);
};

struct DailyMissionsData {
  // DataManager has two maps of this row type, and DailyMissionsDataById keeps its rows through a
  // reload. Rows of an earlier load can thus still be found there.
  RowList<DailyMissionDataEntry> DailyMissionDataEntries;

  void Describe(Fields& fields);
};

struct GrindMissionsData {
  // DataManager offers these both as a map by id and as a plain vector.
  RowList<GrindMissionsDataEntry> GrindMissionsDataEntries;

  void Describe(Fields& fields);
};

struct NewMissionData {
  RowList<PassiveMissionEntry> PassiveMissionEntries;

  void Describe(Fields& fields);
};

struct MissionSeasonsData {
  RowList<MissionSeasonsEntry> MissionSeasonsEntries;

  void Describe(Fields& fields);
};

struct MissionsHighlightData {
  RowList<MissionsHighlightDataEntry> MissionsHighlightDataEntries;

  void Describe(Fields& fields);
};

struct SurgeryMessagesData {
  RowList<SurgeryMessageCommonEntry> SurgeryMessageCommonEntries;

  void Describe(Fields& fields);
};

// A surgery is spread over these lists: the grinding and mission rows hold opentriesid, the main
// rows hold opblocks, and the block rows hold the assets and messages.
struct OperationsData {
  RowList<OperationsMainDataEntry> OperationsMainDataEntries;
  RowList<OperationsGrindingDataEntry> OperationsGrindingDataEntries;
  RowList<OperationsForMissionDataEntry> OperationsForMissionDataEntries;
  RowList<OperationsOpblocksDataEntry> OperationsOpblocksDataEntries;

  void Describe(Fields& fields);
};

struct QteData {
  RowList<QteDataEntry> QteDataEntries;
  RowList<QteElementsDataEntry> QteElementsDataEntries;
  // DataManager's QteConfigMap holds bare floats, so a new column in this row would not reach its
  // readers through that map.
  RowList<QteConfigEntry> QteConfigEntries;

  void Describe(Fields& fields);
};

struct EfficiencyData {
  RowList<EfficiencyDataEntry> EfficiencyDataEntries;

  void Describe(Fields& fields);
};

struct AudioConfigurationData {
  // CacheAudioData splits these rows by audioeventareatype into the four sound maps that features
  // read.
  RowList<AudioConfigurationEntry> AudioConfigurationEntries;
  RowList<AudioABConfigurationEntry> AudioABConfigurationEntries;

  void Describe(Fields& fields);
};

struct PlayerLevelData {
  RowList<PlayerRankEntry> PlayerRankEntries;
  RowList<PlayerLevelEntry> PlayerLevelEntries;
  // Looked up by a text id in DataManager, unlike the ranks and levels above, which go by number.
  RowList<PlayerLevelSurgeryEntry> PlayerLevelSurgeryEntries;

  void Describe(Fields& fields);
};

struct SocialData {
  RowList<AchievementEntry> AchievementEntries;
  RowList<RateUsEntry> RateUsEntries;

  void Describe(Fields& fields);
};

struct TutorialData {
  RowList<TutorialDataEntry> TutorialDataEntries;
  // The key is godboxid, a VodOdoID, so a new step needs an enumerator before it can have a row.
  RowList<VodOdoDataEntry> VodOdoDataEntries;

  void Describe(Fields& fields);
};

struct FTUEData {
  // These rows have no id, and DataManager keeps them in a plain vector.
  RowList<FTUEDataEntry> FTUEDataEntries;

  void Describe(Fields& fields);
};

struct MovieEpisodesData {
  RowList<MovieEpisodesDataEntry> MovieEpisodesDataEntries;
  RowList<MovieEpisodeSnippetsDataEntry> MovieEpisodeSnippetsDataEntries;
  RowList<MovieEpisodesRewardsEntry> MovieEpisodesRewardsEntries;

  void Describe(Fields& fields);
};

struct ResearchData {
  RowList<ResearchTopicDataEntry> ResearchTopicDataEntries;
  RowList<ResearchNodesDataEntry> ResearchNodesDataEntries;
  RowList<TreeLevelScaleDataEntry> TreeLevelScaleDataEntries;

  void Describe(Fields& fields);
};

struct GameBoostsData {
  RowList<GameBoostsDataEntry> GameBoostsDataEntries;

  void Describe(Fields& fields);
};

struct LoopedEventData {
  // The live events rewrite ids and dates of the schedule after loading, so the map's values can
  // differ from the asset's.
  RowList<EventScheduleDataEntry> EventScheduleDataEntries;
  RowList<EventNarrativeDataEntry> EventNarrativeDataEntries;
  // Grouped by event id first in DataManager, then by a text key. The event missions below are
  // grouped the same way.
  RowList<EventRewardsByTierDataEntry> EventRewardsByTierDataEntries;
  // The map has two text keys, the event id first, and ends in a vector, so several rows may share
  // both keys.
  RowList<EventDepartmentDataEntry> EventDepartmentDataEntries;
  RowList<EventMissionDataEntry> EventMissionDataEntries;
  RowList<EventConditionDataEntry> EventConditionDataEntries;

  void Describe(Fields& fields);
};

struct ABPackagesData {
  RowList<ABPackagesEntry> ABPackagesEntries;

  void Describe(Fields& fields);
};

struct StaffTrainingEventData {
  RowList<StaffTrainingEventDataEntry> StaffTrainingEventDataEntries;
  RowList<StaffTrainingEventStepDataEntry> STEventStepDataEntries;
  RowList<StaffTrainingEventMissionDataEntry> STEventMissionDataEntries;
  // Shares its row type with MissionsData, but DataManager keeps these narratives in a map of
  // their own, which survives a reload.
  RowList<NarrativeDataEntry> STEventNarrativeDataEntries;

  void Describe(Fields& fields);
};

// Adds nothing to LoopedEventData and inherits its Describe. It is a distinct type, so this asset
// can be told apart from the other while both keep the same lists.
struct MissionEventData : LoopedEventData {};

}  // namespace game::tables
