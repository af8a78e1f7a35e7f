#pragma once

#include "game/content_data/bundles/asset_loader_async_operation.h"

namespace engine {
class Camera;
}

namespace game {

// Places a copy of a template from a bundle under its own object. Below a load root, keep `_loadOnStart` off.
class AssetLoaderAsyncPrefab : public Component {
 public:
  void Describe(Fields& fields) override;

  Routine LoadAssetBundleAsset();
  Routine LoadAndInstantiateAsset(Ref<Object> t, std::string assetName, std::string bundleName);
  Ref<AssetLoaderAsyncOperation> Loader();
  // Whether it names both an asset and a bundle; otherwise it never loads.
  bool HasAsset() const { return !AssetName.empty() && !_bundleName.empty(); }

  std::string AssetName;
  bool LoadOnStart = true;
  bool IsLoaded = false;  // Also when the asset was not found.

 protected:
  void OnStart() override;

  std::string _bundleName;

 private:
  void SetCanvasCamera();

  bool _isCanvasPrefab = false;
  bool _setUiCamera = false;
  Ref<Camera> _uiCamera;
};

// Puts a picture from a bundle into the image on its own object.
class AssetLoaderAsyncImage : public AssetLoaderAsyncPrefab {
 public:
  Routine LoadAssetBundleSprite();
  Ref<engine::Image> Image();

 protected:
  void OnStart() override;
};

}  // namespace game
