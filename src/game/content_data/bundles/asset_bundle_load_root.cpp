/*
 * Loads what a group of child loaders needs and holds the caller until each has finished, passing
 * the count to the loading screen if asked. LoadAllRootABs runs the image, prefab and department
 * passes one after the other, and each pass collects its own children and hands them to
 * WaitForAll. ForceInactiveABs is a separate routine that hides the object meanwhile. The object
 * can be destroyed during a wait, so IsAlive is asked again before children or listed targets are
 * used.
 */
#include "game/content_data/bundles/asset_bundle_load_root.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/content_data/bundles/asset_loader_async_prefab.h"
#include "game/content_data/bundles/hosts.h"
#include "game/content_data/localization/localization.h"
#include "game/live_events/departments/event_department_asset_logic.h"

namespace game {
namespace {

bool IsFinished(const Ref<AssetLoaderAsyncPrefab>& loader) {
  // An empty reference or a loader with nothing to load counts as finished, since waiting for it
  // would never end.
  return !loader || loader->IsLoaded || !loader->HasAsset();
}

bool IsFinished(const Ref<EventDepartmentAssetLogic>& department) {
  return !department || department->IsLoaded || department->HasFailed;
}

// Ends in the frame after the one in which it saw every item finished.
template <class Item>
Routine WaitForAll(std::vector<Ref<Item>> items, bool setLoadingScreenLogic) {
  // The total is fixed, but the finished items are counted anew each frame: with 3 of 5 finished
  // the screen gets 3 and 5. An empty list gives 0 of 0 and still takes one frame.
  const int total = static_cast<int>(items.size());
  int loaded = 0;
  do {
    loaded = CountIf(items, [](const auto& item) { return IsFinished(item); });
    if (const auto screen = LoadingScreen(); screen && setLoadingScreenLogic) {
      screen->SetDownloading(Localization::Constants().StepDownloadAssets, loaded, total);
    }
    co_await NextFrame();
  } while (loaded < total);
}

}  // namespace

void AssetBundleLoadRoot::Describe(Fields& fields) {
  fields.Add("_waitForPrefabsABLoad", WaitForPrefabsABLoad);
  fields.Add("_waitForImagesABLoad", WaitForImagesABLoad);
  fields.Add("_waitForEventDepartmentABLoad", WaitForEventDepartmentABLoad);
  FIELDS(fields, _saveInactive, _activateAfterABLoad, _enableAfterABLoad, _desactivateAfterABLoad, _disableAfterABLoad);
}

Routine AssetBundleLoadRoot::ForceInactiveABs() {
  if (!_saveInactive) co_return;
  while (IsAlive() && SceneTransitionManager::WaitingForAbLoad()) {
    // Repeated every frame, so that an activation from elsewhere does not last.
    SetActive(false);
    co_await NextFrame();
  }
  if (IsAlive()) SetActive(true);
}

Routine AssetBundleLoadRoot::LoadAllRootABs(bool setLoadingScreenLogic) {
  if (WaitForImagesABLoad) co_await LoadAllChildImageABs(setLoadingScreenLogic);
  if (WaitForPrefabsABLoad) co_await LoadAllChildPrefabABs(setLoadingScreenLogic);
  if (WaitForEventDepartmentABLoad) co_await LoadAllChildEventDepartmentABs(setLoadingScreenLogic);
  co_await NextFrame();
  if (!IsAlive()) co_return;
  for (const auto& target : _activateAfterABLoad) target->SetActive(true);
  // An object in both lists ends up inactive, because this loop runs after the activating one.
  for (const auto& target : _desactivateAfterABLoad) target->SetActive(false);
  for (const auto& target : _enableAfterABLoad) target->SetEnabled(true);
  for (const auto& target : _disableAfterABLoad) target->SetEnabled(false);
}

Routine AssetBundleLoadRoot::LoadAllChildImageABs(bool setLoadingScreenLogic) {
  if (!_saveInactive || !IsAlive()) co_return;
  // Inactive children are searched too, since ForceInactiveABs may be keeping this whole object
  // inactive.
  const auto loaders = GetComponentsInChildren<AssetLoaderAsyncImage>(Search::IncludeInactive);
  // Every load is started before the wait, so they can run side by side.
  for (const auto& loader : loaders) StartOnTransitionManager(loader->LoadAssetBundleSprite());
  co_await WaitForAll(loaders, setLoadingScreenLogic);
}

Routine AssetBundleLoadRoot::LoadAllChildPrefabABs(bool setLoadingScreenLogic) {
  if (!IsAlive()) co_return;
  auto loaders = GetComponentsInChildren<AssetLoaderAsyncPrefab>(Search::IncludeInactive);
  // Image loaders are found by this search as well, but they belong to the image pass.
  std::erase_if(loaders,
                [](const Ref<AssetLoaderAsyncPrefab>& loader) { return bool(loader.As<AssetLoaderAsyncImage>()); });
  for (const auto& loader : loaders) StartOnTransitionManager(loader->LoadAssetBundleAsset());
  co_await WaitForAll(loaders, setLoadingScreenLogic);
}

Routine AssetBundleLoadRoot::LoadAllChildEventDepartmentABs(bool setLoadingScreenLogic) {
  if (!IsAlive()) co_return;
  // Nothing is started here. The pass only waits until each department has loaded or failed.
  co_await WaitForAll(GetComponentsInChildren<EventDepartmentAssetLogic>(Search::IncludeInactive),
                      setLoadingScreenLogic);
}

}  // namespace game
