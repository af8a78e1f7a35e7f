/*
 * Loads the design tables and prepares them for reading. Init starts a routine that queues a
 * loader per table, waits for loaders and bundles, has TableIndexer fill the maps, derives the
 * audio and training tables, then preloads store icons. IsDataReady is set last. The loaders are
 * components of one container object and are also listed in two vectors, one for each stage, which
 * the waits go through.
 */
#include "game/content_data/store/data_manager.h"

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/bundles/asset_bundle_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/store/table_indexer.h"
#include "game/content_data/store/table_sources.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {
namespace {

// Takes the list by value, so the suspended routine has its own copy and a later change to the
// member vector cannot disturb the loop. Waiting in turn costs no more than the slowest loader:
// one that finished earlier passes at once.
Routine WaitForLoaders(std::vector<Ref<AssetLoaderAsyncOperation>> loaders) {
  for (const auto& loader : loaders) co_await WaitUntil([loader] { return loader->IsDone; });
}

Routine WaitForBundles() {
  // Lets the frame end before the first check, so that a download begun later in this frame still
  // counts.
  co_await EndOfFrame();
  co_await WaitWhile([] { return AssetBundleManager::Instance()->IsAnyDownloadRunning(); });
}

void SetPhase(AbDownloadingState state) { AssetBundleManager::Instance()->DownloadingState = state; }

}  // namespace

// Starts with an empty row, so readers can use WorldmapUnlockData before any configuration
// arrives.
DataManager::DataManager() : WorldmapUnlockData(std::make_shared<WorldmapUnlockDataEntry>()) {}

DataManager::~DataManager() = default;

// The container is the one member given to Fields. It must be set before Init, because adding a
// loader dereferences it.
void DataManager::Describe(Fields& fields) { FIELDS(fields, _asyncLoaderContainer); }

void DataManager::Init() {
  // Drops the loaders of an earlier run, so a reload waits just for its own.
  _inProgressOperations.clear();
  StartRoutine(DataPostProcessingRoutine());
}

Routine DataManager::DataPostProcessingRoutine() {
  const Stopwatch total = Stopwatch::StartNew();
  Stopwatch step = Stopwatch::StartNew();
  for (const TableSource& table : TableSources()) AddLoadingProcess(table.asset, table.bundle);
  co_await EndOfFrame();

  SetPhase(AbDownloadingState::StartConfiguration);
  co_await WaitForDownloadsDone();
  co_await WaitForBundles();
  SetPhase(AbDownloadingState::None);

  // The indexing is split in two with a frame between, which spreads the work over several frames.
  TableIndexer indexer(*this);
  indexer.IndexFirstGroup();
  co_await EndOfFrame();
  indexer.IndexSecondGroup();
  // This and the next call read the private audio and training maps, so they must follow the
  // indexing.
  CacheAudioData();
  cacheTrainingData();
  co_await EndOfFrame();

  SetPhase(AbDownloadingState::StartAllAssets);
  AnalyticsManager::GeneralLoadDownloadSteps("Finished Download Step 1", step.Elapsed());
  step.Restart();
  // Must come before the wait below, which copies the list of queued loaders when it starts.
  PreloadStoreOfferIcons();
  co_await WaitForPostDownloadsDone();
  co_await WaitForBundles();

  SetPhase(AbDownloadingState::Finish);
  AnalyticsManager::GeneralLoadDownloadSteps("Finished Download Step 2", step.Elapsed());
  GameLog::LogWarning("DataManager downloading and postProcess time elapsed: " + total.Elapsed().ToString());
  // Destroys the loaders of both stages, so it has to follow both waits.
  RemoveAllAsyncLoaderComponents();
  // Stays last: readers take this flag as leave to use the maps.
  IsDataReady = true;
}

void DataManager::AddLoadingProcess(const std::string& assetName, const std::string& assetBundleName) {
  const auto loader = _asyncLoaderContainer->AddComponent<AssetLoaderAsyncOperation>();
  loader->Init(assetName, assetBundleName, true, AssetType::Table);
  _inProgressOperations.push_back(loader);
}

void DataManager::AddPostProcessLoading(const std::string& assetName, const std::string& assetBundleName) {
  const auto loader = _asyncLoaderContainer->AddComponent<AssetLoaderAsyncOperation>();
  loader->Init(assetName, assetBundleName, false);
  _inProgressPostOperations.push_back(loader);
}

Routine DataManager::WaitForDownloadsDone() { return WaitForLoaders(_inProgressOperations); }

Routine DataManager::WaitForPostDownloadsDone() {
  co_await WaitForLoaders(_inProgressPostOperations);
  _inProgressPostOperations.clear();
}

void DataManager::RemoveAllAsyncLoaderComponents() {
  for (const auto& loader : _asyncLoaderContainer->GetComponents<AssetLoaderAsyncOperation>()) Destroy(loader);
}

void DataManager::PreloadStoreOfferIcons() {
  std::set<std::string> bundles;
  for (const auto& tab : GameStore::GetStoreTabs(AvailableStores::MAIN_HOSPITAL | AvailableStores::BEACH_HOSPITAL)) {
    for (const auto& entry : tab->ExtendedEntries) {
      if (!entry->Offer) continue;
      const std::string& bundle = entry->Offer->IconBundle;
      // One icon per bundle is enough, since the aim is to fetch the bundle. Offers with bundles
      // "a", "b" and "a" queue two loaders. "NONE" matches in any case, but the set is
      // case-sensitive, so "A" and "a" count as two.
      if (bundles.contains(bundle) || bundle.empty() || EqualsIgnoreCase(bundle, "NONE")) continue;
      bundles.insert(bundle);
      AddPostProcessLoading(entry->Offer->IconName, bundle);
    }
  }
}

void DataManager::CacheAudioData() {
  const auto rowsOf = [this](AudioEventAreaType area) {
    // Filters a copy, because the full map is needed again for the next area.
    auto rows = _audioConfigDataMap;
    rows.RemoveIf([area](AudioEventsType, const auto& row) { return row->audioeventareatype != area; });
    return rows;
  };
  SfxForAllScenes = rowsOf(AudioEventAreaType::COMMON);
  SfxForHospital = rowsOf(AudioEventAreaType::HOSPITAL);
  SfxForSurgery = rowsOf(AudioEventAreaType::SURGERY);
  SfxForNarrative = rowsOf(AudioEventAreaType::NARRATIVE);
}

void DataManager::cacheTrainingData() {
  const auto tableOf = [this](StaffRank rank) {
    TrainingTable table;
    for (const auto stat : {TrainingItemTypes::Skill, TrainingItemTypes::Dedication, TrainingItemTypes::Empathy}) {
      // Adds the stat even if no row matches, so a rank without rows gets an empty list instead of
      // a missing key.
      auto& levels = table.GetOrAdd(stat);
      for (const auto& [id, row] : _staffTrainingConfigDataMap) {
        // The map keeps table order, so the first match lands at index 0 and stands for level 1.
        if (row->staffrank == rank && row->trainingitemtypes == stat) levels.push_back(row);
      }
    }
    return table;
  };
  StaffTrainingConfigNone = tableOf(StaffRank::NONE);
  StaffTrainingConfigSilver = tableOf(StaffRank::SILVER);
  StaffTrainingConfigGold = tableOf(StaffRank::GOLD);
  StaffTrainingConfigDiamond = tableOf(StaffRank::DIAMOND);
  StaffTrainingConfigSeasonal = tableOf(StaffRank::SEASONAL);
}

}  // namespace game
