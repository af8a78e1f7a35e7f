/*
 * Keeps two stored flags about the content download, pending and declined, and runs the download
 * itself. Start-up calls Initialize to settle the flags for returning players and later loads the
 * design tables through DownloadPackagesAndLoadTables. DownloadInitialAssets does the same work
 * during play: it drops the loaded bundles, asks the player, downloads and resets the scene.
 */
#include "game/app_core/startup/initial_config_manager.h"

#include "engine/assets/asset_bundle.h"
#include "engine/storage/preferences.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/ab_packages_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/tray/staff_tray_manager.h"

namespace game {
namespace {

constexpr const char* kFirstDownloadKey = "_isFirstABDownload";
constexpr const char* kDeclinedKey = "_wasDeclineABDownload";

using Package = ABPackagesManager::Constants;

void MarkDownloadDone() {
  InitialConfigManager::SetIsFirstABDownload(false);
  InitialConfigManager::SetWasDeclineABDownload(false);
}

// A null manifest does not count as a failure here, so callers carry on with it.
bool FailedToStart(const std::shared_ptr<AssetBundleLoadManifestOperation>& manifest) {
  if (!manifest || !manifest->HasErrors()) return false;
  GameLog::LogError(InitialConfigManager::kBundleManagerError);
  return true;
}

}  // namespace

// A missing key reads as 1, so the download is pending on a fresh install and again after
// DeleteData.
bool InitialConfigManager::IsFirstABDownload() { return Preferences::GetInt(kFirstDownloadKey, 1) != 0; }
void InitialConfigManager::SetIsFirstABDownload(bool pending) { Preferences::SetInt(kFirstDownloadKey, pending); }
bool InitialConfigManager::WasDeclineABDownload() { return Preferences::GetInt(kDeclinedKey, 0) != 0; }
void InitialConfigManager::SetWasDeclineABDownload(bool declined) { Preferences::SetInt(kDeclinedKey, declined); }

void InitialConfigManager::DeleteData() {
  Preferences::DeleteKey(kFirstDownloadKey);
  Preferences::DeleteKey(kDeclinedKey);
}

void InitialConfigManager::Initialize() {
  const std::string save = Preferences::GetString("localSave");
  // A recorded refusal keeps the download pending whatever the level, so the player is asked
  // again.
  if (save.empty() || WasDeclineABDownload()) return;
  try {
    const auto profile = LocalProfileData::FromJson(save);
    // A saved level of 3 already ends the pending state, while level 2 leaves it. An unreadable
    // save also leaves both flags as they were.
    if (profile && profile->PlayerRankAndLevel->Level >= INITIAL_LEVEL_TO_DOWNLOAD) MarkDownloadDone();
  } catch (const FormatError& error) {
    GameLog::LogErrorFormat("[InitialConfigManager] The local save cannot be read: {0}", error.what());
  }
}

Routine InitialConfigManager::AskForInitialPackages(Action onAccept, Action onDecline) {
  const ABPackagesManager::Packages packages{Package::ConfigurationAB, Package::HospitalAB};
  return ABPackagesManager::Instance()->AskForDownloadAssetBundlePackage(packages, "HospitalAB", onAccept, onDecline);
}

Routine InitialConfigManager::DownloadPackagesAndLoadTables() {
  const auto packages = ABPackagesManager::Instance();
  co_await packages->DownloadAssetBundlesFromPackage(Package::ConfigurationAB, AbType::Configuration, 1, 2);
  co_await packages->DownloadAssetBundlesFromPackage(Package::HospitalAB, AbType::Assets, 2, 2);

  // Cleared before Init so that the loop waits for this load and does not pass on a flag left true
  // by an earlier one.
  Design().IsDataReady = false;
  Design().Init();
  while (!Design().IsDataReady) co_await NextFrame();
}

RoutineHandle InitialConfigManager::DownloadInitialAssets() {
  // A call during a running download gets the handle of that download instead of starting a second
  // one.
  if (!_download.IsRunning()) _download = StartRoutine(DownloadRoutine());
  return _download;
}

Routine InitialConfigManager::DownloadRoutine() {
  // The time reported at the end runs from here, so it includes the wait for the player's answer.
  const DateTime stepStart = TimeManager::Now();
  // So that the next start asks again if this is interrupted.
  SetWasDeclineABDownload(true);
  ABPackagesManager::Instance()->Reset();
  AssetBundleManager::Instance()->UnloadAllAB();
  AssetBundleManager::SetAssetBundleManifestObject(nullptr);
  BundleCache::Clear();
  // Takes the version from the remote configuration again, since start-up may have replaced it
  // with "-1" while the download was pending.
  InitializationManager::Instance()->GetAbVersion();

  auto manifest = AssetBundleManager::Initialize();
  co_await manifest;
  if (FailedToStart(manifest)) co_return;

  co_await AskForInitialPackages(
      [] {
        MarkDownloadDone();
        AssetBundleManager::Instance()->UnloadAllAB();
        BundleCache::Clear();
      },
      [] {
        BundleCache::Clear();
        Slot<World>().RequestQuit();
      });
  // The flag was set to true at the start and only the accept action clears it, so true here means
  // the player has not agreed.
  if (WasDeclineABDownload()) co_return;

  // Accepting unloaded the bundles and cleared the cache, so the manifest is set up a second time
  // before the packages are fetched.
  manifest = AssetBundleManager::Initialize();
  co_await manifest;
  if (FailedToStart(manifest)) co_return;
  co_await DownloadPackagesAndLoadTables();

  StaffTrayManager::Instance()->ReloadTryIcons();
  co_await Scenes().ResetScene();
  AnalyticsManager::GeneralTutorialStepVorlu("160", "DownloadAssets", "150", "AssignStaffToBreakRoom",
                                             TimeManager::Now() - stepStart);
}

}  // namespace game
