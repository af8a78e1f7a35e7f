/*
 * Fetches an asset from the built-in resources or from a bundle and hands it to a receiver, which
 * stores it, shows it or passes it on. The component's image and template loads go through Init,
 * which clears the shared result fields and starts the fetch as a routine of its own, then wait
 * for IsDone and read LoadedObject. Those fields hold one result, so a component serves one such
 * load at a time. The static loads keep their result inside the callback and need no component.
 */
#include "game/content_data/bundles/asset_loader_async_operation.h"

#include "engine/ui/image.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_bundle_manager.h"
#include "game/content_data/bundles/hosts.h"

namespace game {
namespace {

void LogMissingAsset(const std::string& assetPath, const std::string& bundleName) {
  GameLog::LogError("Missing asset: " + assetPath + ", bundleName: " + bundleName);
}

}  // namespace

RoutineHandle AssetLoaderAsyncOperation::Run(Routine routine) {
  const bool active = IsAlive() && IsActiveInHierarchy();
  return active ? StartRoutine(std::move(routine)) : StartOnTransitionManager(std::move(routine));
}

// The strings come by value because they live on in the coroutine's frame; references could dangle
// once the caller has returned and the routine is still waiting.
Routine AssetLoaderAsyncOperation::Fetch(std::string assetName, std::string assetBundleName, bool loadInmediately,
                                         AssetType type, std::function<void(const Asset&)> receive) {
  if (assetBundleName == NULL_AB_NAME) {
    receive(Resources::Load(assetName, type));
    co_return;
  }
  const auto operation = AssetBundleManager::LoadAssetAsync(assetBundleName, assetName, type, loadInmediately);
  co_await operation;
  receive(operation->GetAsset());
}

void AssetLoaderAsyncOperation::Init(const std::string& assetName, const std::string& assetBundleName,
                                     bool loadInmediately, AssetType type) {
  // The fields are cleared before Run, since a built-in asset can arrive inside that call.
  // Clearing them afterwards would wipe the result and leave the waiting routine without its
  // signal.
  IsDone = false;
  LoadedObject = {};
  LoadedObjectName = assetName;
  Run(LoadAsset(assetName, assetBundleName, loadInmediately, type));
}

Routine AssetLoaderAsyncOperation::LoadAsset(std::string assetName, std::string assetBundleName, bool loadInmediately,
                                             AssetType type) {
  co_await Fetch(assetName, assetBundleName, loadInmediately, type, [this](const Asset& asset) {
    // The asset is stored before the flag is raised, so a routine that wakes on IsDone finds the
    // matching asset.
    LoadedObject = asset;
    IsDone = true;
  });
}

void AssetLoaderAsyncOperation::LoadAssetIntoImage(Ref<Image> imageContainer, const std::string& assetPath,
                                                   const std::string& bundleName) {
  Run(DoLoadAssetIntoImage(imageContainer, assetPath, bundleName));
}

Routine AssetLoaderAsyncOperation::LoadAssetIntoImageCoroutine(Ref<Image> imageContainer, std::string assetPath,
                                                               std::string bundleName) {
  // Awaiting the handle from Run makes the caller resume when the inner routine ends, on whichever
  // host it was started.
  co_await Run(DoLoadAssetIntoImage(imageContainer, assetPath, bundleName));
}

Routine AssetLoaderAsyncOperation::DoLoadAssetIntoImage(Ref<Image> imageContainer, std::string assetPath,
                                                        std::string bundleName) {
  Init(assetPath, bundleName, true, AssetType::Picture);
  // The second condition ends the wait when the component is destroyed before a result comes;
  // otherwise the routine could wait for ever.
  co_await WaitUntil([this] { return IsDone || !IsAlive(); });
  if (!IsDone) co_return;
  // An empty result means the asset was missing. One of the wrong type gets past this test and is
  // reported by ObjectToSprite instead.
  if (!LoadedObject) {
    LogMissingAsset(assetPath, bundleName);
    co_return;
  }
  const PicturePtr sprite = ObjectToSprite(LoadedObject);
  if (!sprite || !imageContainer) co_return;
  imageContainer->SetPicture(sprite);
  // Reached only when a picture was put into the image. Init does not clear the flag, so it tells
  // of a success at some time, not of the latest load.
  ImageIsLoaded = true;
}

Routine AssetLoaderAsyncOperation::InstantiateAssetAsync(Ref<Object> container, std::string assetPath,
                                                         std::string bundleName, Event<bool> onLoadedObject) {
  Init(assetPath, bundleName, true, AssetType::Template);
  co_await WaitUntil([this] { return IsDone || !IsAlive(); });
  // The cast gives null both for a missing asset and for one that is no template, so the two are
  // logged alike.
  const std::shared_ptr<Template> source = LoadedObject.As<Template>();
  if (!container) {
    GameLog::LogError("Can't load asset: " + assetPath + ", bundleName: " + bundleName + " into a null container.");
  } else if (!source) {
    LogMissingAsset(assetPath, bundleName);
  }
  const bool loaded = container && source;
  // The callback hears of failure too, as false, so a caller waiting for it is not left hanging.
  onLoadedObject(loaded);
  if (loaded) Instantiate(*source, container);
}

Routine AssetLoaderAsyncOperation::LoadAssetOntoImage(Ref<Image> imageContainer, std::string assetName,
                                                      std::string assetBundleName, bool loadInmediately) {
  return Fetch(assetName, assetBundleName, loadInmediately, AssetType::Picture, [imageContainer](const Asset& asset) {
    const PicturePtr sprite = asset.As<Picture>();
    if (sprite && imageContainer) imageContainer->SetPicture(sprite);
  });
}

PicturePtr AssetLoaderAsyncOperation::ObjectToSprite(const Asset& obj) {
  PicturePtr sprite = obj.As<Picture>();
  if (!sprite) GameLog::LogError("Invalid object type cast for image.");
  return sprite;
}

void LoadPicture(const Ref<Image>& image, const std::string& name, const std::string& bundle) {
  if (!image || name.empty()) return;
  // An empty bundle name is turned into the "None" marker here, because Fetch compares with that
  // marker and would take an empty name for a bundle.
  CoroutineUtils::Start(AssetLoaderAsyncOperation::LoadAssetOntoImage(
      image, name, bundle.empty() ? AssetLoaderAsyncOperation::NULL_AB_NAME : bundle));
}

}  // namespace game
