/*
 * Downloads asset bundles, keeps them open under a reference count and measures how much is still
 * to be fetched. A load call maps the name to a variant, sends requests for the bundle and its
 * dependencies, and returns an operation to wait on. OnUpdate then polls the requests each frame,
 * moves finished ones to the table of open bundles or records an error, and lets the operations
 * look at the result. These steps meet only in the shared BundleTables. The manifest has to be
 * loaded first, because variants, hashes and dependencies are read from it.
 */
#include "game/content_data/bundles/asset_bundle_manager.h"

#include "engine/assets/web_request.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/storage/preferences.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/hosts.h"
#include "game/content_data/localization/localization.h"

namespace game {
namespace {

// The state of a bundle follows from which tables hold its name: m_DownloadingWWWs while a request
// runs, m_LoadedAssetBundles once it is open, m_DownloadingErrors after a failure. A name in both
// the request and the error table is being retried. The keys are the names after variant mapping.
struct BundleTables {
  AssetBundleManager::LogMode m_LogMode = AssetBundleManager::LogMode::All;
  std::vector<std::string> m_ActiveVariants;
  std::shared_ptr<AssetBundleManifest> m_AssetBundleManifest;
  OrderedMap<std::string, LoadedAssetBundle> m_LoadedAssetBundles;
  OrderedMap<std::string, std::shared_ptr<BundleRequest>> m_DownloadingWWWs;
  // Bundles already measured or found in the cache. GetAssetBundleSize skips them, so a dependency
  // shared by two bundles is not counted twice.
  std::set<std::string> m_SizeChecked;
  // An error is final once its bundle has no request any more.
  OrderedMap<std::string, std::string> m_DownloadingErrors;
  std::vector<std::shared_ptr<AssetBundleLoadOperation>> m_InProgressOperations;
  // Holds an entry only for bundles that have dependencies. Both the readiness check and the
  // unloading go by it.
  OrderedMap<std::string, std::vector<std::string>> m_Dependencies;
};

BundleTables& Tables() { return Slot<BundleTables>(); }

void LogInfo(const std::string& text) {
  if (Tables().m_LogMode == AssetBundleManager::LogMode::All) GameLog::Log("[AssetBundleManager] " + text);
}

bool RequireManifest() {
  if (Tables().m_AssetBundleManifest) return true;
  GameLog::LogError(
      "[AssetBundleManager] Please initialize AssetBundleManifest by calling AssetBundleManager.Initialize()");
  return false;
}

// LoadAssetBundleInternal takes an empty answer to mean that the bundle cannot be requested.
std::string HashOf(const std::string& name) {
  return Tables().m_AssetBundleManifest ? Tables().m_AssetBundleManifest->GetAssetBundleHash(name) : "";
}

std::string DownloadFailure(const std::string& name, std::string_view reason) {
  return fmt::format("Failed downloading bundle {} from {}: {}", name, AssetBundleManager::GetAssetBundleURL(name),
                     reason);
}

// Whether the bundle is open, in which case it gains a reference, or on its way.
bool CheckAssetProcessed(const std::string& name) {
  if (LoadedAssetBundle* bundle = Tables().m_LoadedAssetBundles.Find(name)) {
    ++bundle->m_ReferencedCount;
    return true;
  }
  return Tables().m_DownloadingWWWs.Contains(name);
}

// Answers whether a new request was sent.
bool LoadAssetBundleInternal(const std::string& name, bool isManifest) {
  if (CheckAssetProcessed(name)) return false;
  // The manifest bundle is requested without a hash, since hashes come from the manifest that it
  // is about to deliver.
  const std::string hash = isManifest ? "" : HashOf(name);
  if (!isManifest && hash.empty()) {
    // No request is sent, so the error is final at once and operations waiting for this bundle can
    // end.
    Tables().m_DownloadingErrors.Set(name, DownloadFailure(name, "the manifest does not list it"));
    return false;
  }
  // An old error has to go before the new attempt, because GetLoadedAssetBundle answers null for
  // as long as one is recorded.
  Tables().m_DownloadingErrors.Remove(name);
  Tables().m_DownloadingWWWs.Set(name, BundleRequest::Send(AssetBundleManager::GetAssetBundleURL(name), hash));
  return true;
}

void LoadDependencies(const std::string& name) {
  std::vector<std::string> dependencies = Tables().m_AssetBundleManifest->GetAllDependencies(name);
  if (dependencies.empty()) return;
  // The mapped names are stored, not the manifest's own, so that later lookups use the same keys
  // as the requests.
  for (std::string& dependency : dependencies) dependency = AssetBundleManager::RemapVariantName(dependency);
  Tables().m_Dependencies.Set(name, dependencies);
  // This does not go on to the dependencies of a dependency; the manifest's list is taken as
  // complete.
  for (const std::string& dependency : dependencies) LoadAssetBundleInternal(dependency, false);
}

// Requests the best variant of a bundle with its dependencies, and answers that variant's name.
std::string LoadAssetBundle(const std::string& askedName) {
  std::string name = AssetBundleManager::RemapVariantName(askedName);
  // Dependencies are requested only along with a new request for the bundle itself. The mapped
  // name is returned in every case, because the operation must poll the tables under it.
  if (RequireManifest() && LoadAssetBundleInternal(name, false)) LoadDependencies(name);
  return name;
}

template <class Operation, class... Arguments>
std::shared_ptr<Operation> AddOperation(Arguments&&... arguments) {
  auto operation = std::make_shared<Operation>(std::forward<Arguments>(arguments)...);
  // The table shares ownership, so an operation keeps being updated even if the caller drops its
  // pointer.
  Tables().m_InProgressOperations.push_back(operation);
  return operation;
}

void UnloadAssetBundleInternal(const std::string& name) {
  std::string error;
  LoadedAssetBundle* bundle = AssetBundleManager::GetLoadedAssetBundle(name, error);
  if (!bundle) return;
  --bundle->m_ReferencedCount;
  // With a count of 2 the first release leaves 1 and the bundle stays open; the second leaves 0
  // and closes it.
  if (bundle->m_ReferencedCount > 0) return;
  bundle->m_AssetBundle->Unload(false);
  Tables().m_LoadedAssetBundles.Remove(name);
  LogInfo(name + " has been unloaded successfully");
}

// Opens the bundle of a finished request, or records its failure and renews the request if that can help.
void ProcessRequest(const std::string& name, const BundleRequest& request) {
  BundleTables& tables = Tables();
  // Errors are tested before IsDone, so a failed request is never taken for one still running or
  // for a broken bundle.
  if (request.IsNetworkError() || request.IsHttpError()) {
    tables.m_DownloadingErrors.Set(name, DownloadFailure(name, request.Error()));
    const bool fileIsMissing = request.IsHttpError() && Contains(request.Error(), "404");
    if (!fileIsMissing) {
      // The new request takes the place of the failed one under the same name, and the early
      // return keeps it in the table. IsRequested therefore stays true and the error just recorded
      // is not final. A 404 skips this, since asking again would not produce the file.
      tables.m_DownloadingWWWs.Set(name, BundleRequest::Send(request.Url(), HashOf(name)));
      return;
    }
  } else if (!request.IsDone()) {
    return;
  } else if (!request.Bundle()) {
    tables.m_DownloadingErrors.Set(name, name + " is not a valid asset bundle.");
  } else {
    // A failed earlier attempt may have left an error, which would hide the open bundle from
    // GetLoadedAssetBundle.
    tables.m_DownloadingErrors.Remove(name);
    GameLog::LogWarning(fmt::format("Downloading {} is done at frame {}", name, Time().frame));
    // The reference count starts at its default of 1, which stands for the load that sent the
    // request.
    tables.m_LoadedAssetBundles.Set(name, {request.Bundle()});
  }
  // Reached after success, a missing file or an invalid bundle. With the request gone, an error
  // recorded above becomes final.
  tables.m_DownloadingWWWs.Remove(name);
}

Routine LoadDependenciesSize(std::string name, Event<int64_t> onLoad) {
  if (!RequireManifest()) co_return;
  const std::vector<std::string> dependencies = Tables().m_AssetBundleManifest->GetAllDependencies(name);
  for (const std::string& dependency : dependencies) {
    // Dependencies are measured one after the other, so each is marked in m_SizeChecked before the
    // next is looked at. They may use a stored size even when the caller wanted a fresh one for
    // the main bundle.
    co_await AssetBundleManager::GetAssetBundleSize(dependency, onLoad, false);
  }
}

std::string SizeHeader(const WebRequest& request) {
  // The storage server's own header gives the size of the stored object and is preferred;
  // Content-Length is the fallback. With neither, the text is empty and the caller logs a parsing
  // error.
  const std::string stored = request.ResponseHeader("x-goog-stored-content-length").value_or("");
  return stored.empty() ? request.ResponseHeader("Content-Length").value_or("") : stored;
}

}  // namespace

std::shared_ptr<AssetBundleLoadManifestOperation> AssetBundleManager::Initialize(
    const std::string& manifestAssetBundleName) {
  // The name is used as it stands, without variant mapping. The operation added below reads the
  // manifest from the bundle and stores it through SetAssetBundleManifestObject.
  LoadAssetBundleInternal(manifestAssetBundleName, true);
  return AddOperation<AssetBundleLoadManifestOperation>(manifestAssetBundleName);
}

void AssetBundleManager::SetAssetBundleManifestObject(std::shared_ptr<AssetBundleManifest> manifest) {
  // A null manifest is accepted. RequireManifest then fails, and names are no longer mapped to
  // variants.
  Tables().m_AssetBundleManifest = std::move(manifest);
}

std::shared_ptr<AssetBundleLoadOperation> AssetBundleManager::LoadAsync(const std::string& assetBundleName) {
  LogInfo("Loading " + assetBundleName + " bundle");
  return AddOperation<AssetBundleLoaderOperation>(LoadAssetBundle(assetBundleName));
}

std::shared_ptr<AssetBundleLoadAssetOperation> AssetBundleManager::LoadAssetAsync(const std::string& assetBundleName,
                                                                                  const std::string& assetName,
                                                                                  AssetType type,
                                                                                  bool loadInmediately) {
  LogInfo("Loading " + assetName + " from " + assetBundleName + " bundle");
  return AddOperation<AssetBundleLoadAssetOperation>(LoadAssetBundle(assetBundleName), assetName, type,
                                                     loadInmediately);
}

std::shared_ptr<AssetBundleLoadOperation> AssetBundleManager::LoadLevelAsync(const std::string& assetBundleName,
                                                                             const std::string& levelName,
                                                                             bool isAdditive) {
  LogInfo("Loading " + levelName + " from " + assetBundleName + " bundle");
  return AddOperation<AssetBundleLoadLevelOperation>(LoadAssetBundle(assetBundleName), levelName, isAdditive);
}

// Picks, among the variants that share the part before the first dot, the one whose suffix comes
// first in the active list. With "hd" and "sd" active, asking for "ui.sd" gives "ui.hd" if the
// manifest has both, as rank 0 beats rank 1: the suffix asked for carries no weight. A name
// without variants comes back unchanged.
std::string AssetBundleManager::RemapVariantName(const std::string& assetBundleName) {
  if (!Tables().m_AssetBundleManifest) return assetBundleName;
  const std::vector<std::string>& active = Tables().m_ActiveVariants;
  const std::string base = Split(assetBundleName, '.').front();
  std::string best = assetBundleName;
  std::optional<size_t> bestRank;  // A variant that is not active ranks behind all that are.
  for (const std::string& candidate : Tables().m_AssetBundleManifest->GetAllAssetBundlesWithVariant()) {
    const std::vector<std::string> parts = Split(candidate, '.');
    if (parts.size() < 2 || parts[0] != base) continue;
    // A suffix that is not found gets the list's size as its rank, for example 2 when two variants
    // are active.
    const auto rank = static_cast<size_t>(std::ranges::find(active, parts[1]) - active.begin());
    // On equal ranks the earlier candidate stays, so with no active variants the first one in the
    // manifest wins.
    if (bestRank && rank >= *bestRank) continue;
    best = candidate;
    bestRank = rank;
  }
  // An empty bestRank never equals a number, so a bundle without variants causes no warning.
  if (bestRank == active.size()) {
    GameLog::LogWarning("Ambigious asset bundle variant chosen because there was no matching active variant: " + best);
  }
  return best;
}

LoadedAssetBundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& assetBundleName, std::string& error) {
  BundleTables& tables = Tables();
  // The caller's text is overwritten on every call, and is empty when nothing has failed.
  error = tables.m_DownloadingErrors.Get(assetBundleName);
  LoadedAssetBundle* bundle = error.empty() ? tables.m_LoadedAssetBundles.Find(assetBundleName) : nullptr;
  if (!bundle) return nullptr;
  for (const std::string& dependency : tables.m_Dependencies.Get(assetBundleName)) {
    // The loop goes on after a dependency that is not open, to look for a final error among the
    // rest. If one dependency is being retried and the next has failed for good, the answer is
    // null with the error of the second.
    if (tables.m_LoadedAssetBundles.Contains(dependency)) continue;
    bundle = nullptr;
    if (error.empty() && !IsRequested(dependency)) error = tables.m_DownloadingErrors.Get(dependency);
  }
  return bundle;
}

bool AssetBundleManager::IsRequested(const std::string& assetBundleName) {
  return Tables().m_DownloadingWWWs.Contains(assetBundleName);
}

Routine AssetBundleManager::GetAssetBundleSize(std::string assetBundleName, Event<int64_t> onLoad,
                                               bool refreshPersistentData) {
  const std::string key = assetBundleName + "_size";
  const std::string name = RemapVariantName(assetBundleName);
  if (CheckAssetProcessed(name) || Tables().m_SizeChecked.contains(name)) co_return;

  // A cached bundle adds no bytes itself, but its dependencies may still have to be fetched, so
  // they are measured all the same.
  if (BundleCache::IsVersionCached(GetAssetBundleURL(name), HashOf(name))) {
    GameLog::Log(fmt::format("Assetbundle {} already in cache", name));
    Tables().m_SizeChecked.insert(name);
    co_await LoadDependenciesSize(name, onLoad);
    co_return;
  }

  // The size is kept in the preferences as text, which saves a request on later runs. A refresh
  // starts from an empty text and so asks the server again.
  std::string sizeText = refreshPersistentData ? "" : Preferences::GetString(key);
  if (!sizeText.empty()) {
    GameLog::Log(fmt::format("Size for {} already on persistent data: {}", name, sizeText));
  } else {
    // A HEAD request brings the headers without the bundle's contents.
    const auto request = WebRequest::Head(GetAssetBundleURL(name));
    co_await request;
    // After a failure the size counts as 0 and the caller can go on. It is not stored, so that a
    // later run does not take 0 for the real size.
    sizeText = request->HasError() ? "0" : SizeHeader(*request);
    if (!request->HasError()) Preferences::SetString(key, sizeText);
  }
  if (const std::optional<int64_t> size = ParseInt64(sizeText)) {
    GameLog::Log(fmt::format("Asset Bundle {} (Download size): {}", name, *size));
    // The callback gets one bundle's size at a time, so the caller has to add them up: 300 bytes
    // with a dependency of 200 arrives as two calls.
    onLoad(*size);
  } else {
    GameLog::LogError(fmt::format("Error parsing asset bundle {} size. Size: {}", name, sizeText));
  }
  co_await LoadDependenciesSize(name, onLoad);
  Tables().m_SizeChecked.insert(name);
}

std::string AssetBundleManager::GetAssetBundleURL(const std::string& assetBundleName) {
  return BaseDownloadingURL() + assetBundleName;
}

std::string AssetBundleManager::URLAntiCacheRandomizer(const std::string& url) {
  // Both numbers have seven digits, so the query value has fourteen and is very unlikely to
  // repeat, which keeps caches from answering with an old copy. The URL must not have a query
  // already, because the question mark is always added.
  const int first = Slot<Random>().Range(1'000'000, 8'000'000);
  return fmt::format("{}?p={}{}", url, first, Slot<Random>().Range(1'000'000, 8'000'000));
}

void AssetBundleManager::UnloadAssetBundle(const std::string& assetBundleName) {
  // The bundle goes before its dependencies, because the lookup in UnloadAssetBundleInternal finds
  // it only while they are all open.
  UnloadAssetBundleInternal(assetBundleName);
  for (const std::string& dependency : Tables().m_Dependencies.Get(assetBundleName))
    UnloadAssetBundleInternal(dependency);
  Tables().m_Dependencies.Remove(assetBundleName);
}

std::vector<std::string>& AssetBundleManager::ActiveVariants() { return Tables().m_ActiveVariants; }

AssetBundleManager::LogMode& AssetBundleManager::logMode() { return Tables().m_LogMode; }

void AssetBundleManager::UnloadAllAB() {
  // Reference counts are ignored here. Requests under way stay in their table and are still
  // processed when they finish.
  for (const auto& [name, bundle] : Tables().m_LoadedAssetBundles) bundle.m_AssetBundle->Unload(true);
  Tables().m_LoadedAssetBundles.Clear();
  Tables().m_Dependencies.Clear();
}

// A request that keeps being renewed after failures counts as running too.
bool AssetBundleManager::IsAnyDownloadRunning() const { return !Tables().m_DownloadingWWWs.empty(); }

void AssetBundleManager::BeginPhase() {
  const bool configuration = DownloadingState == AbDownloadingState::StartConfiguration;
  // This count stays the base of the percentage for the whole phase, so the phase's requests
  // should be sent before its start state is set.
  _currentWwwOpsCount = static_cast<int>(Tables().m_DownloadingWWWs.size());
  if (const auto screen = LoadingScreen()) {
    const LocalizationConstants& keys = Localization::Constants();
    screen->SetStartDownloading(configuration ? keys.StepDownloadConfig : keys.StepDownloadAssets, DownloadCurrentStep,
                                DownloadTotalSteps);
  }
  // Leaving the start state makes this run once per phase, whether or not there is a loading
  // screen.
  DownloadingState = configuration ? AbDownloadingState::WaitingConfiguration : AbDownloadingState::WaitingAssets;
}

void AssetBundleManager::OnUpdate() {
  using enum AbDownloadingState;
  BundleTables& tables = Tables();
  // Comes before the requests are processed, so that those finishing in this very frame are still
  // part of the count.
  if (DownloadingState == StartConfiguration || DownloadingState == StartAllAssets) BeginPhase();

  // Requests that have left the table count as 1 each and running ones add their fraction: 4 at
  // the start and 2 left at 0.5 and 0.25 give 2.75, or about 69 percent. The size is converted
  // first because an unsigned difference would wrap when more requests are running than were
  // counted.
  float progress = static_cast<float>(_currentWwwOpsCount) - static_cast<float>(tables.m_DownloadingWWWs.size());
  for (const std::string& name : tables.m_DownloadingWWWs.Keys()) {
    // The shared pointer is copied because ProcessRequest may replace or remove the table's entry
    // while it still reads the request.
    const std::shared_ptr<BundleRequest> request = tables.m_DownloadingWWWs.At(name);
    progress += request->DownloadProgress();
    ProcessRequest(name, *request);
  }

  if (DownloadingState == WaitingConfiguration || DownloadingState == WaitingAssets) {
    const float fraction = _currentWwwOpsCount > 0 ? progress / static_cast<float>(_currentWwwOpsCount) : 0;
    // Requests added after the phase began can push the sum below zero: 4 counted and 6 running at
    // 0 give -2, which is shown as 0.
    if (const auto screen = LoadingScreen()) screen->SetDownloadingPercentage(std::max(fraction, 0.0f));
  }
  // Finish lasts no longer than the next update.
  if (DownloadingState == Finish) DownloadingState = None;

  // Runs after the requests, so an operation sees a bundle in the same frame in which it was
  // opened. Update must not add operations, since the vector is being changed around it. A dropped
  // operation lives on for as long as its caller holds it.
  std::erase_if(tables.m_InProgressOperations, [](const auto& operation) { return !operation->Update(); });
}

}  // namespace game
