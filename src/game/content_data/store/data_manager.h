#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class AssetLoaderAsyncOperation;
class MissionRewardConfig;
namespace JSONGameData {
struct GameData;
}

// Rows by id, in the order of their table. `map.Get(id)` answers null for an id without a row.
template <class Row, class Key = std::string>
using RowMap = OrderedMap<Key, RowPtr<Row>>;

// The levels of each stat for one staff rank, level 1 first.
using TrainingTable = OrderedMap<TrainingItemTypes, std::vector<RowPtr<StaffTrainingConfigEntry>>>;

// Owns the design data. Features only read it, and the maps that come from table assets only once IsDataReady is set.
class DataManager : public Singleton<DataManager> {
 public:
  DataManager();
  ~DataManager() override;
  void Describe(Fields& fields) override;

  // Fills the maps that come from the remote configuration; once, at start-up.
  void LoadDataConfigFromZeltIntoDataManager();
  void LoadGameData(const JSONGameData::GameData& data);
  // Starts loading, or reloading, the table assets. IsDataReady is set at the end.
  void Init();

  // Null for a rank that has no table.
  const TrainingTable* getTrainingDataForStaffRank(StaffRank staffRank) const;
  int getMaxLevelForRankAndTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const;
  // The level that the points reach, with the points left over and the points that the next level needs.
  int getCurrentTrainingStatLevelByStaffType(const StaffDataEntry& staffDataEntry, TrainingItemTypes trainingStat,
                                             float currentStatPoints, float& pointsRemainingForNextLevel,
                                             float& pointsUntilNextLevel) const;
  int getCurrentTrainingStatLevelByStaffType(const StaffDataEntry& staffDataEntry, TrainingItemTypes trainingStat,
                                             float currentStatPoints) const;
  int getTotalPointsForMaxStaffTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const;
  float getTrainingStatBoostForLevel(std::string_view staffTypeId, TrainingItemTypes trainingStat, int level) const;
  float getTrainingStatBoostForLevel(const StaffDataEntry& staffConfigurationData, TrainingItemTypes trainingStat,
                                     int level) const;

  std::vector<std::string> getHospitalIds() const;
  // These two answer the empty text when there is no such hospital.
  std::string getDefaultHospitalId() const;
  std::string getEventHospitalId(std::string_view eventId) const;
  // The first locked hospital that the player may unlock now, or null.
  RowPtr<HospitalDataEntry> GetHospitalToUnlock(int currentLevel) const;
  GamePerks GetPerkIDforDepartmentType(DepartmentType type) const;
  PlayerRankAndLevel GetMaxPlayerRankAndLevel() const;
  // These two answer the empty text for an id without a row.
  std::string GetVideofilenameFromMovieEpisodeId(std::string_view movieEpisodeID) const;
  std::string GetVideofilenameFromMovieEpisodeSnippetId(std::string_view movieEpisodeSnippetID) const;
  RowPtr<SkinCompositionEntry> GetSkinCompositeBySkinIdAndType(std::string_view skinId,
                                                               SkinCompositeType compositeType) const;
  // The general value, or an empty row when it is missing.
  const GeneralDataEntry& GeneralValue(GeneralDataEntriesId id) const;

  bool IsDataReady = false;
  std::shared_ptr<MissionRewardConfig> MissionRewardSpriteConfig;

  // Departments.
  RowMap<DepartmentDataEntry, DepartmentType> RoomsTypeDataMap;
  RowMap<DepartmentLogicTypeIconEntry, DepartmentLogicType> DeparmentLogicTypeIconDataMap;
  RowMap<DepartmentAssetVariationsEntry> DepartmentAssetVariationsMap;
  RowMap<PatientGeneratorEntry> PatientGeneratorDataMap;
  RowMap<CashGeneratorEntry> CashGeneratorDataMap;
  RowMap<CashLimiterEntry> CashLimiterDataMap;
  RowMap<EnergyRegeneratorEntry> EnergyRegeneratorDataMap;
  RowMap<ContentUnlockerEntry> ContentUnlockerDataMap;
  RowMap<ResearchDepartmentEntry> ResearchDepartmentDataMap;
  RowMap<DepartmentPrerequisitesEntry> DepartmentPrerequisitesDataMap;
  RowMap<DepartmentDescriptionEntry, DepartmentType> DepartmentDescriptionsDataMap;
  RowMap<DepartmentCosts> DepartmentUpgradeCosts;  // By the department's backend item name.
  OrderedMap<DepartmentType, std::vector<std::string>> DepartmentsHospitalAvailability;
  RowMap<PerkEntry, GamePerks> PerkEntriesDataMap;

  // Hospitals and their looks. The live events rewrite the event hospitals' `eventid`.
  OrderedMap<std::string, std::shared_ptr<HospitalDataEntry>> HospitalEntriesData;
  RowMap<HospitalLogoDataEntry> HospitalLogoDataMap;
  RowPtr<WorldmapUnlockDataEntry> WorldmapUnlockData;  // Never null.
  RowMap<SeasonalDecorationsEntry> SeasonalDecorationsDataMap;
  RowMap<SkinDataEntry> SkinDataDataMap;
  RowMap<SkinCompositionEntry> SkinCompositionDataMap;
  OrderedMap<std::string, std::vector<RowPtr<SkinCompositionEntry>>> SkinCompositionBySkinIdDataMap;
  RowMap<SkinDepartmentEntry> SkinDepartmentDataMap;

  // Staff.
  RowMap<StaffDataEntry> StaffConfigurationDataMap;
  RowMap<StaffEnergyEntry> StaffEnergyManagerConfigDataMap;
  RowMap<StaffTransferCostEntry, StaffRank> StaffTransferCostConfigDataMap;
  TrainingTable StaffTrainingConfigNone;
  TrainingTable StaffTrainingConfigSilver;
  TrainingTable StaffTrainingConfigGold;
  TrainingTable StaffTrainingConfigDiamond;
  TrainingTable StaffTrainingConfigSeasonal;
  RowMap<TrainingCardEntry> TrainingConfigData;
  RowMap<HRGeneralDataEntry> HRGeneralDataMap;

  // Missions and narratives.
  RowMap<MissionDataEntry> MissionDataMap;
  RowMap<ConditionDataEntry> ConditionsDataMap;
  RowMap<MissionSeasonsEntry> MissionSeasonsDataMap;
  RowMap<PassiveMissionEntry> PassiveMissionDataMap;
  RowMap<SecondaryMissionDataEntry> SecondaryMissionDataMap;
  std::vector<RowPtr<SecondaryMissionConfigEntry>> SecondaryMissionConfig;
  RowMap<DailyMissionDataEntry> DailyMissionDataMap;
  RowMap<DailyMissionDataEntry> DailyMissionsDataById;  // Keeps its rows through a reload.
  RowMap<GrindMissionsDataEntry> GrindMissionDataMap;
  std::vector<RowPtr<GrindMissionsDataEntry>> GrindMissionData;
  RowMap<ProgressiveMissionDataEntry> ProgressiveMissionsDataMap;
  RowMap<NarrativeDataEntry> NarrativeDataMap;
  RowMap<NarrativeCharactersAssetsEntry, NarrativeCharacters> NarrativeCharacterAssetMap;
  RowMap<DisasterDataEntry> DisasterConfigDataMap;
  RowMap<DisasterMissionDataEntry> DisasterMissionDataMap;
  RowMap<DisasterNarrativeDataEntry> DisasterNarrativeDataMap;
  RowMap<GeneralDisasterDataEntry, DisasterGeneralDataEntriesId> GeneralDisasterConfigDataMap;

  // Guidance.
  RowMap<GodVoiceDataEntry> GodVoiceDataMap;
  RowMap<MissionsHighlightDataEntry> HighlightDataMap;
  RowMap<TutorialDataEntry, TutorialId> TutorialDataMap;
  RowMap<VodOdoDataEntry, VodOdoID> VododoDataMap;
  std::vector<RowPtr<FTUEDataEntry>> FTUEConfigurationData;

  // Surgery.
  RowMap<SurgeryMessageCommonEntry> SurgeryMessageCommonDataMap;
  RowMap<OperationsMainDataEntry> OperationsMainDataMap;
  RowMap<OperationsOpblocksDataEntry> OperationsOpblocksDataMap;
  RowMap<OperationsForMissionDataEntry> OperationsForMissionsDataMap;
  RowMap<OperationsGrindingDataEntry> OperationsGrindingDataMap;
  RowMap<QteDataEntry> QteDataMap;
  RowMap<QteElementsDataEntry> QteElementsDataMap;
  OrderedMap<std::string, float> QteConfigMap;
  OrderedMap<EfficiencyTypes, float> EfficiencyConfigurationData;
  RowMap<DifficultyDataEntry, int> DifficultyDataMap;

  // Research.
  RowMap<ResearchTopicDataEntry> ResearchTopicDataMap;
  RowMap<ResearchNodesDataEntry> ResearchNodesDataMap;
  RowMap<TreeLevelScaleDataEntry, int> TreeLevelScaleDataMap;
  RowMap<GameBoostsDataEntry> BoostsDataMap;

  // Live events, which rewrite the schedule's ids and dates. The next three maps are by event id first.
  OrderedMap<std::string, std::shared_ptr<EventScheduleDataEntry>> EventScheduleDataMap;
  OrderedMap<std::string, RowMap<EventRewardsByTierDataEntry>> EventRewardsByTierDataMap;
  OrderedMap<std::string, OrderedMap<std::string, std::vector<RowPtr<EventDepartmentDataEntry>>>>
      EventDepartmentsDataMap;
  OrderedMap<std::string, RowMap<EventMissionDataEntry>> EventMissionDataMap;
  RowMap<EventConditionDataEntry> EventMissionConditionDataMap;

  // Staff training events. These keep their rows through a reload.
  RowMap<StaffTrainingEventDataEntry> StaffTrainingEventDataByEventId;
  RowMap<StaffTrainingEventStepDataEntry> StaffTrainingEventStepDataById;
  RowMap<StaffTrainingEventMissionDataEntry> StaffTrainingEventMissionDataById;
  RowMap<NarrativeDataEntry> StaffTrainingEventNarrativesDataById;

  // The player's progress and rewards.
  RowMap<PlayerLevelEntry, int> PlayerLevelDataMap;
  RowMap<PlayerRankEntry, int> PlayerRankDataMap;
  RowMap<PlayerLevelSurgeryEntry> PlayerLevelSurgeriesDataMap;
  RowMap<AchievementEntry> AchievementDataMap;
  RowMap<AchievementsInGameEntry> AchievementsInGameDataMap;
  RowMap<AchievementsInGameIconsEntry> AchievementsInGameIconsDataMap;
  RowMap<RewardInstancesEntry> RewardInstancesData;
  RowMap<GachaItemCollectionEntry> GachaItemCollectionData;
  RowMap<FriendInviteRewardsEntry> FriendInviteRewardsDataMap;
  RowMap<MovieEpisodesDataEntry> MovieEpisodesDataMap;
  RowMap<MovieEpisodeSnippetsDataEntry> MovieEpisodesSnippetsDataMap;
  RowMap<MovieEpisodesRewardsEntry> MovieEpisodesRewardsDataMap;
  RowMap<game::PositiveLoginAdsData> PositiveLoginAdsData;
  RowPtr<game::PositiveLoginShopData> PositiveLoginShopData;

  // Settings.
  RowMap<GeneralDataEntry, GeneralDataEntriesId> GeneralDataMap;
  RowMap<RateUsEntry, RateUsConfigurationId> RateUsConfigDataMap;
  RowMap<SplashScreensEntry> SplashScreensDataMap;

  // The sounds of each audio area.
  RowMap<AudioConfigurationEntry, AudioEventsType> SfxForAllScenes;
  RowMap<AudioConfigurationEntry, AudioEventsType> SfxForHospital;
  RowMap<AudioConfigurationEntry, AudioEventsType> SfxForSurgery;
  RowMap<AudioConfigurationEntry, AudioEventsType> SfxForNarrative;

 private:
  friend class TableIndexer;
  using Loaders = std::vector<Ref<AssetLoaderAsyncOperation>>;

  Routine DataPostProcessingRoutine();
  void AddLoadingProcess(const std::string& assetName, const std::string& assetBundleName);
  // Only fetches the asset's bundle, so that the asset is at hand when a screen asks for it.
  void AddPostProcessLoading(const std::string& assetName, const std::string& assetBundleName);
  Routine WaitForDownloadsDone();
  Routine WaitForPostDownloadsDone();
  void RemoveAllAsyncLoaderComponents();
  void PreloadDepartmentAssets(const RowList<DepartmentDataEntry>& departments);
  void PreloadStoreOfferIcons();

  void LoadDataConfigFromZeltItemsIntoDataManager();
  void AddControlDepartments();
  void CacheAudioData();
  void cacheTrainingData();
  std::span<const RowPtr<StaffTrainingConfigEntry>> TrainingLevels(StaffRank rank, TrainingItemTypes stat) const;

  Ref<Object> _asyncLoaderContainer;
  RowMap<StaffTrainingConfigEntry> _staffTrainingConfigDataMap;
  RowMap<AudioConfigurationEntry, AudioEventsType> _audioConfigDataMap;
  Loaders _inProgressOperations;
  Loaders _inProgressPostOperations;
};

// The design tables.
inline DataManager& Design() { return *DataManager::Instance(); }

}  // namespace game
