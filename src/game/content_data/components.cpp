/*
 * Makes the content components known to the registry and adds the table check to the content
 * check. Components that drive another one on the same object declare that need here, next to
 * their registration.
 */
#include "game/content_data/components.h"

#include "engine/base/content.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/audio/scene_sounds.h"
#include "game/content_data/bundles/ab_packages_manager.h"
#include "game/content_data/bundles/asset_bundle_load_root.h"
#include "game/content_data/bundles/asset_loader_async_prefab.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/localization/localization_text_with_label.h"
#include "game/content_data/localization/video_download_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/store/table_check.h"
#include "game/content_data/vfx/small_effects.h"
#include "game/content_data/vfx/vfx.h"
#include "game/content_data/vfx/vfx_manager.h"

namespace game {

void RegisterContentDataComponents(ComponentRegistry& registry) {
  registry.AddAll<DataManager, AssetBundleManager, ABPackagesManager, AssetLoaderAsyncOperation, AssetBundleLoadRoot>();
  // AssetLoaderAsyncPrefab::Loader works through this second component on the same object, which
  // is why the need is declared.
  registry.Add<AssetLoaderAsyncPrefab>().Needs<AssetLoaderAsyncOperation>();
  // Deriving from the prefab loader does not register this type, so it gets its own entry and
  // states the same need again.
  registry.Add<AssetLoaderAsyncImage>().Needs<AssetLoaderAsyncOperation>();
  registry.AddAll<AudioManager, SceneMusicController, AutoFadeInAudioSource, CustomSFXController>();
  registry.AddAll<VFXManager, VFXPoolManager, VFX, ScreenPathEmitter>();
  registry.AddAll<UVReflexion, MeshMaterialPingPongOffset, MoveSky, TextureUVShifting, TweenAlphaUI, TweenRotation,
                  TweenScale>();
  registry.AddAll<Localization, LocalizationTextWithLabel, VideoDownloadManager>();
  // Only the function's address is handed over; the tables are not checked during registration.
  Slot<ContentCheck>().AddCheck(&CheckTables);
}

}  // namespace game
