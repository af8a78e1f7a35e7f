#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/bundles/asset_bundle_load_operation.h"

namespace game {

// The download phase that the loading screen shows.
NAMED_ENUM(AbDownloadingState, None, AskToPlayer, WaitingResponse, StartConfiguration, WaitingConfiguration,
           StartAllAssets, WaitingAssets, Finish, Max);
NAMED_ENUM(AbType, Configuration, Assets, Max);

// An open bundle and the number of times it was asked for.
struct LoadedAssetBundle {
  std::shared_ptr<AssetBundle> m_AssetBundle;
  int m_ReferencedCount = 1;
};

namespace AssetBundles::Utility {
// The name of the manifest bundle, and of the platform's folder on the content server.
inline std::string GetPlatformName() { return std::string(AssetBundleManifest::kBundleName); }
}  // namespace AssetBundles::Utility

// Fetches bundles with their dependencies and keeps them open. Its tables outlive the manager object.
class AssetBundleManager : public Singleton<AssetBundleManager> {
 public:
  enum class LogMode { All, JustErrors };

  // Reads the manifest. Await the operation before asking for any other bundle.
  static std::shared_ptr<AssetBundleLoadManifestOperation> Initialize(
      const std::string& manifestAssetBundleName = AssetBundles::Utility::GetPlatformName());
  static void SetAssetBundleManifestObject(std::shared_ptr<AssetBundleManifest> manifest);

  // These three take the best variant of the named bundle.
  static std::shared_ptr<AssetBundleLoadOperation> LoadAsync(const std::string& assetBundleName);
  static std::shared_ptr<AssetBundleLoadAssetOperation> LoadAssetAsync(const std::string& assetBundleName,
                                                                       const std::string& assetName, AssetType type,
                                                                       bool loadInmediately = true);
  static std::shared_ptr<AssetBundleLoadOperation> LoadLevelAsync(const std::string& assetBundleName,
                                                                  const std::string& levelName, bool isAdditive);
  static std::string RemapVariantName(const std::string& assetBundleName);

  // Null until the bundle and its dependencies are open; `error` then tells whether something has failed.
  static LoadedAssetBundle* GetLoadedAssetBundle(const std::string& assetBundleName, std::string& error);
  static bool IsRequested(const std::string& assetBundleName);
  // Calls `onLoad` for the bundle and each dependency that is neither cached, open, requested nor already measured.
  static Routine GetAssetBundleSize(std::string assetBundleName, Event<int64_t> onLoad, bool refreshPersistentData);
  static std::string GetAssetBundleURL(const std::string& assetBundleName);
  static std::string BaseDownloadingURL() { return AssetBundle::BaseUrl(); }
  static std::string URLAntiCacheRandomizer(const std::string& url);
  // Releases one reference to the bundle and to each of its dependencies.
  static void UnloadAssetBundle(const std::string& assetBundleName);
  // The preferred variants, best first.
  static std::vector<std::string>& ActiveVariants();
  static LogMode& logMode();

  void UnloadAllAB();
  bool IsAnyDownloadRunning() const;

  AbDownloadingState DownloadingState = AbDownloadingState::None;
  int DownloadCurrentStep = -1;
  int DownloadTotalSteps = -1;

 protected:
  void OnUpdate() override;

 private:
  void BeginPhase();

  int _currentWwwOpsCount = 0;
};

}  // namespace game
