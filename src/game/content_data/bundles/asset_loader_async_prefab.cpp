/*
 * Uses the loader component on its own object to place a template copy or show a picture, at start
 * or on request. A load waits for the loader to finish and then sets IsLoaded; a canvas template
 * may be given its camera after that. Loads begun at start are carried by the scene-transition
 * manager, so hiding the object does not stop them.
 */
#include "game/content_data/bundles/asset_loader_async_prefab.h"

#include "engine/graphics/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/hosts.h"

namespace game {

void AssetLoaderAsyncPrefab::Describe(Fields& fields) {
  fields.Add("_loadOnStart", LoadOnStart);
  fields.Add("_assetName", AssetName);
  FIELDS(fields, _bundleName, _isCanvasPrefab, _setUiCamera);
  OPTIONAL_FIELDS(fields, _uiCamera);
}

Ref<AssetLoaderAsyncOperation> AssetLoaderAsyncPrefab::Loader() {
  return object->GetOrAddComponent<AssetLoaderAsyncOperation>();
}

void AssetLoaderAsyncPrefab::OnStart() {
  if (LoadOnStart) StartOnTransitionManager(LoadAssetBundleAsset());
}

Routine AssetLoaderAsyncPrefab::LoadAssetBundleAsset() {
  return LoadAndInstantiateAsset(object, AssetName, _bundleName);
}

Routine AssetLoaderAsyncPrefab::LoadAndInstantiateAsset(Ref<Object> t, std::string assetName, std::string bundleName) {
  // Without both names the routine ends at once and IsLoaded stays false.
  if (assetName.empty() || bundleName.empty()) co_return;
  co_await Loader()->InstantiateAssetAsync(t, assetName, bundleName);
  IsLoaded = true;
  // The camera comes after the wait because the canvas is part of the copy. The object may have
  // been destroyed meanwhile, hence the check before its children are searched.
  if (_isCanvasPrefab && _setUiCamera && IsAlive()) SetCanvasCamera();
}

void AssetLoaderAsyncPrefab::SetCanvasCamera() {
  const auto canvas =
      GetComponentInChildren<Canvas>(Loader()->LoadedObject ? Search::IncludeInactive : Search::ActiveOnly);
  if (!canvas) return GameLog::LogError("The canvas template " + AssetName + " holds no canvas");
  // A camera set on this component wins over the scene's. With neither, the canvas keeps the
  // camera it has.
  if (_uiCamera) {
    canvas->worldCamera = _uiCamera;
  } else if (const auto scene = Scenes().CurrentSceneController) {
    canvas->worldCamera = scene->UICameraForScene;
  }
}

Ref<engine::Image> AssetLoaderAsyncImage::Image() { return GetComponent<engine::Image>(); }

void AssetLoaderAsyncImage::OnStart() {
  if (LoadOnStart) StartRoutine(LoadAssetBundleSprite());
}

Routine AssetLoaderAsyncImage::LoadAssetBundleSprite() {
  if (!HasAsset()) co_return;
  co_await StartOnTransitionManager(Loader()->LoadAssetIntoImageCoroutine(Image(), AssetName, _bundleName));
  IsLoaded = true;
}

}  // namespace game
