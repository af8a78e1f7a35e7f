/*
 * Turns the loaded table assets of the DataManager into typed tables and fills its maps and lists
 * from them, so that the game can look rows up by id. Index finds and reads one table, and the
 * type of the table picks the Refill that spreads its rows. The first group must run before the
 * second, which uses the staff and the daily missions found there and adds event narratives to the
 * map that the missions filled. Some rows name assets in other bundles, and for these further
 * loads are queued on the DataManager.
 */
#include "game/content_data/store/table_indexer.h"

#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/remote_config_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/store/table_reading.h"
#include "game/mission_screens/rewards/mission_reward_config.h"

namespace game {
namespace {

// Rows with this bundle name need no bundle, so no load is queued for them.
constexpr const char* kBuiltIn = AssetLoaderAsyncOperation::NULL_AB_NAME;
// An empty name that tells Find to say nothing when the table is absent.
constexpr std::string_view kNoMessage;

// The first argument brings its own article, as in "trying to add a mission with a duplicated key
// = m1".
void LogRefusedRow(std::string_view what, std::string_view reason) {
  GameLog::LogError(fmt::format("[DataManager] DataPostProcessingRoutine: trying to add {} with {}", what, reason));
}

// Refills a map of missions or seasons, which refuses rows with an empty or repeated id.
template <class Row, class Key>
void IndexCheckedRows(RowMap<Row>& map, const RowList<Row>& rows, Key key, std::string_view what) {
  // Emptied first, so rows that a newer table no longer has disappear from the map.
  map.Clear();
  for (const auto& row : rows) {
    const std::string& id = (*row).*key;
    if (id.empty()) {
      LogRefusedRow(what, "a null entryId.");
    } else if (!map.Add(id, row)) {
      // A refused row is only logged. The row that came first keeps the id, and the rest of the
      // table is still indexed.
      LogRefusedRow(what, "a duplicated key = " + id);
    }
  }
}

// Adds to a map that keeps its rows through a reload.
template <class Row, class Key>
void AddNewRows(RowMap<Row>& map, const RowList<Row>& rows, Key key, std::string_view what) {
  // A reload brings the same rows again, which is no fault of the table.
  const bool isReload = !map.empty();
  // Whether this is a reload is settled before the loop, as the first row added would otherwise
  // make the map look filled and hide real duplicates. On a reload, rows with new ids still get
  // in, while a known id keeps its old row without a message.
  for (const auto& row : rows) {
    if (map.Add((*row).*key, row) || isReload) continue;
    GameLog::LogError(fmt::format("Duplicated {} id: {}", what, (*row).*key));
  }
}

// The backend's level of a time-management event mission sets its target.
void OverrideObjectiveAmount(EventMissionDataEntry& mission) {
  // Changes the row itself. If the configuration or the level is absent, the amount from the table
  // stays.
  const auto initialization = InitializationManager::Instance();
  const auto config =
      initialization && initialization->VorluConfig ? initialization->VorluConfig->timeManagementData : nullptr;
  // Any link of the chain may be null, so the level is looked up only when a configuration was
  // found.
  const auto level = config ? config->GetMission(mission.entryid, true) : nullptr;
  if (!level) {
    LogError("Can't overwrite objective amount for mission " + mission.entryid + ", no such mission in ZELT config");
  } else if (level->objectiveAmount > 0) {
    mission.objectiveamount = level->objectiveAmount;
  } else {
    LogWarning("Mission " + mission.entryid + " in ZELT has objective amount set to 0. Value from xlsx will be used!");
  }
}

}  // namespace

// The two names have different uses: assetName selects the finished load, while messageName
// appears only in the log.
template <class Table>
std::optional<Table> TableIndexer::Find(std::string_view messageName, std::string_view assetName) {
  const auto& loaders = _data._inProgressOperations;
  const auto loader =
      std::ranges::find_if(loaders, [&](const auto& each) { return each->LoadedObjectName == assetName; });
  // A load that is not there and an object that cannot be read both end as an empty optional, so
  // callers have one case to handle.
  std::optional<Table> table = loader == loaders.end() ? std::nullopt : ReadTable<Table>((*loader)->LoadedObject);
  if (!table && !messageName.empty())
    GameLog::LogError(fmt::format("Data Postprocess error for bundle: {}", messageName));
  return table;
}

// The asset must be named like the table's type. When it is not found, Refill is not called, and
// the maps keep what they held before.
template <class Table>
void TableIndexer::Index(std::string_view messageName) {
  if (const auto table = Find<Table>(messageName, TypeName(typeid(Table)))) Refill(*table);
}

template <class Table>
void TableIndexer::Index() {
  // Here the name of the type also serves in the error message.
  Index<Table>(TypeName(typeid(Table)));
}

// Tables that do not lean on the second group. MissionsData, StaffData and DailyMissionsData have
// to be here, because IndexSecondGroup builds on what they leave behind.
void TableIndexer::IndexFirstGroup() {
  using namespace tables;
  // This asset is one object and no table of rows, and its name differs from that of its type. It
  // therefore goes through Find directly and is stored whole.
  if (auto pictures = Find<MissionRewardConfig>("MissionRewardSpriteConfig", "MissionRewardSpriteConfig")) {
    _data.MissionRewardSpriteConfig = std::make_shared<MissionRewardConfig>(std::move(*pictures));
  }
  _data.LoadDataConfigFromZeltItemsIntoDataManager();
  // The asset is still looked up as DepartmentsData. The other name is used only in the message.
  Index<DepartmentsData>("DepartmentAssetVariations");
  Index<StaffData>();
  Index<SeasonalDecorationsData>();
  Index<MissionsData>();
  Index<SecondaryMissionsData>();
  Index<DailyMissionsData>();
  Index<SecondaryMissionsConfigData>();
  Index<GrindMissionsData>();
  Index<NewMissionData>();
  Index<MissionSeasonsData>();
  Index<SurgeryMessagesData>();
  Index<OperationsData>();
  Index<QteData>();
  Index<FTUEData>();
  Index<EfficiencyData>();
  Index<AudioConfigurationData>();
  Index<MissionsHighlightData>();
  Index<PlayerLevelData>();
  Index<TutorialData>();
  Index<SocialData>();
  Index<MovieEpisodesData>();
}

void TableIndexer::IndexSecondGroup() {
  using namespace tables;
  // The map may still hold staff from an earlier load, so the flag makes sure that the table was
  // found by this indexer. The second test protects begin() on an empty map.
  if (_foundStaff && !_data.StaffConfigurationDataMap.empty()) {
    const StaffDataEntry& first = *_data.StaffConfigurationDataMap.begin()->second;
    // Queues the collection icon of the first staff row only.
    _data.AddPostProcessLoading(first.staffcollectioniconname, first.staffcollectioniconabpackage);
  }
  Index<ResearchData>();
  Index<GameBoostsData>();
  // The events may be without a table, and its absence is not logged.
  Index<LoopedEventData>(kNoMessage);
  // The same rows as in DailyMissionDataMap, but this map keeps its contents through a reload. If
  // the first group found no such table, the list is empty and nothing is added.
  AddNewRows(_data.DailyMissionsDataById, _dailyMissions, &DailyMissionDataEntry::id, "daily mission");
  Index<StaffTrainingEventData>(kNoMessage);
}

void TableIndexer::Refill(const tables::DepartmentsData& table) {
  IndexRows(_data.DepartmentAssetVariationsMap, table.DepartmentAssetVariationsEntries,
            &DepartmentAssetVariationsEntry::entryid);
  // The key is a member of DepartmentLogicFields, which these row types share, so one member
  // pointer fits them all.
  IndexRows(_data.PatientGeneratorDataMap, table.PatientGeneratorEntries, &DepartmentLogicFields::entryid);
  IndexRows(_data.CashGeneratorDataMap, table.CashGeneratorEntries, &DepartmentLogicFields::entryid);
  IndexRows(_data.EnergyRegeneratorDataMap, table.EnergyRegeneratorEntries, &DepartmentLogicFields::entryid);
  IndexRows(_data.CashLimiterDataMap, table.CashLimiterEntries, &DepartmentLogicFields::entryid);
  IndexRows(_data.ContentUnlockerDataMap, table.ContentUnlockerEntries, &DepartmentLogicFields::entryid);
  IndexRows(_data.ResearchDepartmentDataMap, table.ResearchDepartmentEntries, &ResearchDepartmentEntry::entryid);
  // Found by department type and not by the id of a row.
  IndexRows(_data.DepartmentDescriptionsDataMap, table.DepartmentDescriptionEntries,
            &DepartmentDescriptionEntry::departmenttype);
}

void TableIndexer::Refill(const tables::StaffData& table) {
  // Tells IndexSecondGroup that the staff map is fresh.
  _foundStaff = true;
  IndexRows(_data.StaffConfigurationDataMap, table.StaffDataEntries, &StaffDataEntry::stafftypeid);
  IndexRows(_data.StaffEnergyManagerConfigDataMap, table.StaffEnergyEntries, &StaffEnergyEntry::energyconfigurationid);
  IndexRows(_data._staffTrainingConfigDataMap, table.StaffTrainingConfigEntries,
            &StaffTrainingConfigEntry::stafftrainingconfigid);
}

void TableIndexer::Refill(const tables::SeasonalDecorationsData& table) {
  IndexRows(_data.SeasonalDecorationsDataMap, table.SeasonalDecorationsEntries,
            &SeasonalDecorationsEntry::eventdecorationid);
}

void TableIndexer::Refill(const tables::MissionsData& table) {
  // Missions go through the checked variant, which logs empty and repeated ids. The tables below
  // use the general IndexRows.
  IndexCheckedRows(_data.MissionDataMap, table.MissionDataEntries, &MissionDataEntry::entryid, "a mission");
  // Event narratives are later added to this same map, so this must come before the Refill for
  // LoopedEventData.
  IndexRows(_data.NarrativeDataMap, table.NarrativeDataEntries, &NarrativeDataEntry::entryid);
  IndexRows(_data.ConditionsDataMap, table.ConditionDataEntries, &ConditionDataEntry::entryid);
  IndexRows(_data.GodVoiceDataMap, table.GodVoiceDataEntries, &GodVoiceDataEntry::entryid);
  IndexRows(_data.NarrativeCharacterAssetMap, table.NarrativeCharactersAssetsEntries,
            &NarrativeCharactersAssetsEntry::narrativecharacters);
}

void TableIndexer::Refill(const tables::SecondaryMissionsData& table) {
  IndexCheckedRows(_data.SecondaryMissionDataMap, table.SecondaryMissionDataEntries,
                   &SecondaryMissionDataEntry::entryid, "a secondary mission");
}

void TableIndexer::Refill(const tables::DailyMissionsData& table) {
  // The table is gone once Index returns, so the rows are kept here for the second group.
  _dailyMissions = table.DailyMissionDataEntries;
  IndexCheckedRows(_data.DailyMissionDataMap, _dailyMissions, &DailyMissionDataEntry::id, "a daily mission");
}

void TableIndexer::Refill(const tables::SecondaryMissionsConfigData& table) {
  // A plain list without a key. Assigning replaces what an earlier load left.
  _data.SecondaryMissionConfig.assign(table.SecondaryMissionConfigEntries.begin(),
                                      table.SecondaryMissionConfigEntries.end());
}

void TableIndexer::Refill(const tables::GrindMissionsData& table) {
  const auto& rows = table.GrindMissionsDataEntries;
  // The list takes all rows in table order, even those that the map below refuses for an empty or
  // repeated id.
  _data.GrindMissionData.assign(rows.begin(), rows.end());
  IndexCheckedRows(_data.GrindMissionDataMap, rows, &GrindMissionsDataEntry::entryid, "a daily grind mission");
}

void TableIndexer::Refill(const tables::NewMissionData& table) {
  IndexCheckedRows(_data.PassiveMissionDataMap, table.PassiveMissionEntries, &PassiveMissionEntry::entryid,
                   "a passive mission");
}

void TableIndexer::Refill(const tables::MissionSeasonsData& table) {
  IndexCheckedRows(_data.MissionSeasonsDataMap, table.MissionSeasonsEntries, &MissionSeasonsEntry::entryid,
                   "a mission season");
}

void TableIndexer::Refill(const tables::SurgeryMessagesData& table) {
  IndexRows(_data.SurgeryMessageCommonDataMap, table.SurgeryMessageCommonEntries,
            &SurgeryMessageCommonEntry::messageid);
}

void TableIndexer::Refill(const tables::OperationsData& table) {
  IndexRows(_data.OperationsMainDataMap, table.OperationsMainDataEntries, &OperationsMainDataEntry::entryid);
  // The blocks need more than an index, because their pictures may lie in bundles that have yet to
  // be loaded.
  RefillOperationBlocks(table.OperationsOpblocksDataEntries);
  IndexRows(_data.OperationsForMissionsDataMap, table.OperationsForMissionDataEntries,
            &OperationsForMissionDataEntry::missionentryid);
  IndexRows(_data.OperationsGrindingDataMap, table.OperationsGrindingDataEntries,
            &OperationsGrindingDataEntry::entryid);
}

// Indexes the blocks and then queues one load for each bundle they use.
void TableIndexer::RefillOperationBlocks(const RowList<OperationsOpblocksDataEntry>& rows) {
  _data.OperationsOpblocksDataMap.Clear();
  OrderedMap<std::string, std::string> firstAssetOfBundle;
  for (const auto& row : rows) {
    if (!_data.OperationsOpblocksDataMap.Add(row->entryid, row)) {
      LogRefusedRow("an operation block", "a duplicated key = " + row->entryid);
    }
    // Keeps one asset per bundle, as that is enough to have the bundle loaded. Blocks a and b in
    // bundle x and c in y give two loads, not three. A row refused above still counts for its
    // bundle.
    if (row->assetbundlename != kBuiltIn) firstAssetOfBundle.Add(row->assetbundlename, row->assetname);
  }
  GameLog::LogWarning(fmt::format("Amount of OpBlocks' AB to download: {}", firstAssetOfBundle.size()));
  // Queued after the loop, when the bundles are known without repetition.
  for (const auto& [bundle, asset] : firstAssetOfBundle) _data.AddPostProcessLoading(asset, bundle);
}

void TableIndexer::Refill(const tables::QteData& table) {
  IndexRows(_data.QteDataMap, table.QteDataEntries, &QteDataEntry::entryid);
  IndexRows(_data.QteElementsDataMap, table.QteElementsDataEntries, &QteElementsDataEntry::entryid);
  _data.QteConfigMap.Clear();
  // The map leads straight from the id to the value, so the row itself is not kept.
  for (const auto& row : table.QteConfigEntries)
    AddOnce<QteConfigEntry>(_data.QteConfigMap, row->entryid, row->configvalue);
}

void TableIndexer::Refill(const tables::FTUEData& table) {
  // The steps are kept as a list in table order, without a key.
  _data.FTUEConfigurationData.assign(table.FTUEDataEntries.begin(), table.FTUEDataEntries.end());
}

void TableIndexer::Refill(const tables::EfficiencyData& table) {
  _data.EfficiencyConfigurationData.Clear();
  for (const auto& row : table.EfficiencyDataEntries) {
    // Stores the bare value for each efficiency type, like the QTE configuration above.
    AddOnce<EfficiencyDataEntry>(_data.EfficiencyConfigurationData, row->efficiencytypes, row->efficiencyvalue);
  }
}

void TableIndexer::Refill(const tables::AudioConfigurationData& table) {
  IndexRows(_data._audioConfigDataMap, table.AudioConfigurationEntries, &AudioConfigurationEntry::audioeventstype);
  // These rows are not stored anywhere. They serve only to queue loads, one for each row, without
  // joining rows that share a bundle.
  for (const auto& row : table.AudioABConfigurationEntries) {
    if (row->assetbundlename != kBuiltIn) _data.AddPostProcessLoading(row->audioassetentry, row->assetbundlename);
  }
}

void TableIndexer::Refill(const tables::MissionsHighlightData& table) {
  // A copy, because the table is const and rows are about to be removed.
  auto rows = table.MissionsHighlightDataEntries;
  // Disabled rows go before the indexing. A lookup then finds enabled ones only, and a disabled
  // row cannot take the id of an enabled one.
  std::erase_if(rows, [](const auto& row) { return !row->enabled; });
  IndexRows(_data.HighlightDataMap, rows, &MissionsHighlightDataEntry::missionid);
}

void TableIndexer::Refill(const tables::PlayerLevelData& table) {
  IndexRows(_data.PlayerLevelDataMap, table.PlayerLevelEntries, &PlayerLevelEntry::level);
  IndexRows(_data.PlayerRankDataMap, table.PlayerRankEntries, &PlayerRankEntry::rankid);
  IndexRows(_data.PlayerLevelSurgeriesDataMap, table.PlayerLevelSurgeryEntries, &PlayerLevelSurgeryEntry::surgeryid);
}

void TableIndexer::Refill(const tables::TutorialData& table) {
  IndexRows(_data.TutorialDataMap, table.TutorialDataEntries, &TutorialDataEntry::tutorialid);
  auto steps = table.VodOdoDataEntries;
  // As with the highlights, disabled steps are removed from a copy before they can occupy an id.
  std::erase_if(steps, [](const auto& row) { return !row->isEnabled; });
  IndexRows(_data.VododoDataMap, steps, &VodOdoDataEntry::godboxid);
}

void TableIndexer::Refill(const tables::SocialData& table) {
  IndexRows(_data.AchievementDataMap, table.AchievementEntries, &AchievementEntry::achievementid);
  IndexRows(_data.RateUsConfigDataMap, table.RateUsEntries, &RateUsEntry::rateusconfigurationid);
}

void TableIndexer::Refill(const tables::MovieEpisodesData& table) {
  IndexRows(_data.MovieEpisodesDataMap, table.MovieEpisodesDataEntries, &MovieEpisodesDataEntry::movieepisodeid);
  IndexRows(_data.MovieEpisodesSnippetsDataMap, table.MovieEpisodeSnippetsDataEntries,
            &MovieEpisodeSnippetsDataEntry::movieepisodesnippetid);
  IndexRows(_data.MovieEpisodesRewardsDataMap, table.MovieEpisodesRewardsEntries,
            &MovieEpisodesRewardsEntry::rewardinstanceid);
}

void TableIndexer::Refill(const tables::ResearchData& table) {
  IndexRows(_data.ResearchTopicDataMap, table.ResearchTopicDataEntries, &ResearchTopicDataEntry::entryid);
  IndexRows(_data.ResearchNodesDataMap, table.ResearchNodesDataEntries, &ResearchNodesDataEntry::entryid);
  // Keyed by the level of the tree, while topics and nodes are keyed by their entry ids.
  IndexRows(_data.TreeLevelScaleDataMap, table.TreeLevelScaleDataEntries, &TreeLevelScaleDataEntry::treelevel);
}

void TableIndexer::Refill(const tables::GameBoostsData& table) {
  IndexRows(_data.BoostsDataMap, table.GameBoostsDataEntries, &GameBoostsDataEntry::entryid);
}

void TableIndexer::Refill(const tables::LoopedEventData& table) {
  // Added to the narratives of the missions without clearing them. The map is shared, so clearing
  // it would lose the story's own narratives. An event row with a known id takes its place.
  for (const auto& row : table.EventNarrativeDataEntries) _data.NarrativeDataMap.Set(row->entryid, row);

  _data.EventRewardsByTierDataMap.Clear();
  for (const auto& row : table.EventRewardsByTierDataEntries) {
    // Two steps deep, first the event and then the reward. An id therefore has to be unique only
    // within its event.
    AddOnce<EventRewardsByTierDataEntry>(_data.EventRewardsByTierDataMap.GetOrAdd(row->eventid), row->id, row);
  }
  _data.EventDepartmentsDataMap.Clear();
  for (const auto& row : table.EventDepartmentDataEntries) {
    // Event and department together may have several rows, so they are collected in a list and not
    // refused as duplicates.
    _data.EventDepartmentsDataMap.GetOrAdd(row->eventid).GetOrAdd(row->departmentId).push_back(row);
  }
  RefillEventMissions(table.EventMissionDataEntries);
  IndexRows(_data.EventMissionConditionDataMap, table.EventConditionDataEntries, &ConditionDataEntry::entryid);
}

void TableIndexer::RefillEventMissions(const RowList<EventMissionDataEntry>& rows) {
  _data.EventMissionDataMap.Clear();
  for (const auto& row : rows) {
    // Uniqueness is again per event: m1 may occur in events e1 and e2, but twice in e1 is an
    // error, and the later row is dropped.
    if (!_data.EventMissionDataMap.GetOrAdd(row->eventid).Add(row->entryid, row)) {
      LogError("Duplicate entry " + row->entryid);
    } else if (row->objectivefamily == ObjectiveFamily::TimeManagement) {
      OverrideObjectiveAmount(*row);
    }
  }
}

void TableIndexer::Refill(const tables::StaffTrainingEventData& table) {
  // All four maps of this event keep their rows through a reload. A row whose content has changed
  // under a known id is therefore not taken over while its map is still filled.
  AddNewRows(_data.StaffTrainingEventDataByEventId, table.StaffTrainingEventDataEntries,
             &StaffTrainingEventDataEntry::id, "staff training event");
  AddNewRows(_data.StaffTrainingEventStepDataById, table.STEventStepDataEntries, &StaffTrainingEventStepDataEntry::id,
             "staff training event step");
  AddNewRows(_data.StaffTrainingEventMissionDataById, table.STEventMissionDataEntries,
             &StaffTrainingEventMissionDataEntry::id, "staff training event mission");
  AddNewRows(_data.StaffTrainingEventNarrativesDataById, table.STEventNarrativeDataEntries,
             &NarrativeDataEntry::entryid, "staff training event narrative");
}

}  // namespace game
