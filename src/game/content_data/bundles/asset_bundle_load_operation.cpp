/*
 * Turns a bundle request into something a routine can wait for: an operation polls the manager's
 * tables until its bundle is open, then starts the scene or asset load wanted of it. PollBundle
 * refreshes the stored error on each call, and Update and IsDone both read that error. Update
 * tells the manager whether to keep polling, while IsDone tells the waiting routine whether to go
 * on, so a scene or asset load can still be running after Update has answered false.
 */
#include "game/content_data/bundles/asset_bundle_load_operation.h"

#include "game/content_data/bundles/asset_bundle_manager.h"

namespace game {

std::shared_ptr<AssetBundle> AssetBundleLoadOperation::PollBundle() {
  const LoadedAssetBundle* loaded = AssetBundleManager::GetLoadedAssetBundle(m_AssetBundleName, m_DownloadingError);
  return loaded ? loaded->m_AssetBundle : nullptr;
}

bool AssetBundleLoadOperation::IsWorthWaiting() const {
  // An error beside a live request means that a retry is under way, so the bundle can still open.
  // Without a request the error is final.
  return m_DownloadingError.empty() || AssetBundleManager::IsRequested(m_AssetBundleName);
}

bool AssetBundleLoadOperation::ReportError() const {
  if (m_DownloadingError.empty()) return false;
  LogError(m_DownloadingError);
  return true;
}

bool AssetBundleLoaderOperation::Update() {
  isDone = isDone || PollBundle();
  return !isDone && IsWorthWaiting();
}

AssetBundleLoadLevelOperation::AssetBundleLoadLevelOperation(std::string assetBundleName, std::string levelName,
                                                             bool isAdditive)
    : AssetBundleLoadOperation(std::move(assetBundleName)),
      m_LevelName(std::move(levelName)),
      m_IsAdditive(isAdditive) {}

bool AssetBundleLoadLevelOperation::Update() {
  if (m_Request) return false;
  if (!PollBundle()) return IsWorthWaiting();
  m_Request = Slot<World>().LoadScene(m_LevelName, m_IsAdditive ? LoadMode::Additive : LoadMode::Single);
  // With no request to ask, IsDone looks only at the error, so this text is what ends the wait.
  if (!m_Request) m_DownloadingError = "There is no scene " + m_LevelName;
  return false;
}

AssetBundleLoadAssetOperation::AssetBundleLoadAssetOperation(std::string assetBundleName, std::string assetName,
                                                             AssetType type, bool loadInmediately)
    : AssetBundleLoadOperation(std::move(assetBundleName)),
      m_AssetName(std::move(assetName)),
      m_Type(type),
      _loadInmediately(loadInmediately) {}

bool AssetBundleLoadAssetOperation::Update() {
  if (_loaded || HasErrors()) return false;
  const std::shared_ptr<AssetBundle> bundle = PollBundle();
  if (!bundle) return !ReportError();
  if (_loadInmediately) m_Request = bundle->LoadAssetAsync(m_AssetName, m_Type);
  _loaded = true;
  return false;
}

bool AssetBundleLoadAssetOperation::IsDone() {
  if (m_Request) return m_Request->IsDone();
  // Without _loadInmediately no request is ever made, so this is true from the first call.
  return ReportError() || !_loadInmediately;
}

AssetBundleLoadManifestOperation::AssetBundleLoadManifestOperation(std::string assetBundleName)
    : AssetBundleLoadAssetOperation(std::move(assetBundleName), std::string(AssetBundleManifest::kAssetName),
                                    AssetType::Manifest, true) {}

bool AssetBundleLoadManifestOperation::Update() {
  // The base answers false as soon as the asset request is made. Its answer is dropped because
  // polling must go on until the manifest itself has been read.
  AssetBundleLoadAssetOperation::Update();
  if (!m_Request || !m_Request->IsDone()) return !HasErrors();
  const auto manifest = GetAsset<AssetBundleManifest>();
  if (!manifest) m_DownloadingError = m_AssetBundleName + " holds no manifest.";
  AssetBundleManager::SetAssetBundleManifestObject(manifest);
  return false;
}

}  // namespace game
