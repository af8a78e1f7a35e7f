#pragma once

#include "game/app_core/singleton.h"

namespace game {

// Remembers whether the full content download, which new players get later, is still to come or was once refused.
class InitialConfigManager : public Singleton<InitialConfigManager> {
 public:
  static constexpr int INITIAL_LEVEL_TO_DOWNLOAD = 3;
  static constexpr const char* kBundleManagerError =
      "Initalization cannot start AssetBundleManager! Check the Error Log.";

  static bool IsFirstABDownload();
  static void SetIsFirstABDownload(bool pending);
  // Also true while a started download has not been agreed to.
  static bool WasDeclineABDownload();
  static void SetWasDeclineABDownload(bool declined);
  static void DeleteData();

  // Ends the pending state for a returning player who is past the level.
  static void Initialize();
  // Asks the player, downloads everything and reloads the scene. It starts at once and runs on the manager.
  RoutineHandle DownloadInitialAssets();

  // Asks whether to download the configuration and hospital packages.
  static Routine AskForInitialPackages(Action onAccept, Action onDecline);
  // Downloads those two and loads the design tables from them.
  static Routine DownloadPackagesAndLoadTables();

 private:
  Routine DownloadRoutine();

  RoutineHandle _download;
};

}  // namespace game
