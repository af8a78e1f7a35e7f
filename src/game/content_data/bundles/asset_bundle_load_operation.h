#pragma once

#include "engine/assets/asset_bundle.h"
#include "game/prelude.h"

namespace game {

// Waits for a bundle, and then for what is wanted of it. A routine can await a shared pointer to one.
class AssetBundleLoadOperation {
 public:
  explicit AssetBundleLoadOperation(std::string assetBundleName) : m_AssetBundleName(std::move(assetBundleName)) {}
  virtual ~AssetBundleLoadOperation() = default;

  // Called once a frame by the manager, for as long as it answers true.
  virtual bool Update() = 0;
  // True after a failure too.
  virtual bool IsDone() = 0;
  virtual bool HasErrors() const { return false; }

 protected:
  // The bundle once it and its dependencies are open; keeps the error, if there is one.
  std::shared_ptr<AssetBundle> PollBundle();
  // Whether the bundle can still arrive.
  bool IsWorthWaiting() const;
  // Logs the error and answers true if there is one.
  bool ReportError() const;

  std::string m_AssetBundleName;
  std::string m_DownloadingError;
};

// Done when the bundle is open.
class AssetBundleLoaderOperation : public AssetBundleLoadOperation {
 public:
  using AssetBundleLoadOperation::AssetBundleLoadOperation;
  bool Update() override;
  bool IsDone() override { return ReportError() || isDone; }

 private:
  bool isDone = false;
};

// Loads a scene once the bundle is open.
class AssetBundleLoadLevelOperation : public AssetBundleLoadOperation {
 public:
  AssetBundleLoadLevelOperation(std::string assetBundleName, std::string levelName, bool isAdditive);
  bool Update() override;
  bool IsDone() override { return m_Request ? m_Request->IsDone() : ReportError(); }

 private:
  std::string m_LevelName;
  bool m_IsAdditive;
  std::shared_ptr<AsyncOperation> m_Request;
};

// Loads one asset. Without `loadInmediately` it only fetches the bundle: it is done at once and gives no asset.
class AssetBundleLoadAssetOperation : public AssetBundleLoadOperation {
 public:
  AssetBundleLoadAssetOperation(std::string assetBundleName, std::string assetName, AssetType type,
                                bool loadInmediately);
  bool Update() override;
  bool IsDone() override;
  bool HasErrors() const override { return !m_DownloadingError.empty(); }

  // Nothing before the load has finished, or after it has failed.
  Asset GetAsset() const { return m_Request && m_Request->IsDone() ? m_Request->asset : Asset(); }
  template <class T>
  std::shared_ptr<T> GetAsset() const {
    return GetAsset().As<T>();
  }

 protected:
  std::shared_ptr<AssetRequest> m_Request;

 private:
  std::string m_AssetName;
  AssetType m_Type;
  bool _loadInmediately;
  bool _loaded = false;
};

// Loads the manifest and hands it to the manager.
class AssetBundleLoadManifestOperation : public AssetBundleLoadAssetOperation {
 public:
  explicit AssetBundleLoadManifestOperation(std::string assetBundleName);
  bool Update() override;
};

}  // namespace game
