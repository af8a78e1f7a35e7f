#pragma once

#include "engine/base/format.h"
#include "game/app_core/singleton.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/startup/vorlu_game_config.h"

namespace game {

class PopUpModel;

// Brings the game from a running SDK to the point where every feature is ready, behind the loading screen. It also
// owns the connection, version and leave-the-game pop-ups.
class InitializationManager : public Singleton<InitializationManager> {
 public:
  static constexpr bool ShowVorluSplashScreens = true;
  // The preference that holds the bundle version last used.
  static constexpr const char* kLastBundleVersionKey = "LastAB";

  void Describe(Fields& fields) override;
  static std::string GameVersion();

  // The overlay stays while there have been more shows than hides.
  void ShowServerLoadingOverlay();
  void HideServerLoadingOverlay();
  bool IsServerLoadingOverlayShowing() const;

  // Asks whether to leave the game, unless that question is already open.
  static void DisplayExitGamePopUp();
  // Shows the retry pop-up if the server is offline. Without `closeOnAccept` it stays until a retry succeeds.
  void ShowRetryConnectionErrorPopUp(bool closeOnAccept);
  bool IsRetryPopUpDisplayed() const { return !_retryPopUp.expired(); }
  void ShowABErrorPopUp();
  void HideABErrorPopUp();
  void showABVersionRetrievalError();
  void hideABVersionRetrievalError();

  // Tests the connection until it works, asking the player to retry meanwhile.
  Routine initConnectionTest();
  // Takes the configuration's bundle version.
  void GetAbVersion();
  // Notes in the profile that the texts were updated, unless there was an error.
  void OnSuccesfullLocUpdate(const std::string& error);

  bool IsInitializationReady = false;
  bool LoadingScreenIsReady = false;
  Ref<game::LoadingScreenLogic> LoadingScreenLogic;
  // Null until the start-up has read it.
  std::shared_ptr<VorluGameConfig> VorluConfig;
  // How amounts are written; chosen at the end of the start-up.
  Culture CultureInfo;
  // "-1" means no version.
  std::string AbVersion = "-1";
  std::string AbServerVersion = "-1";
  ServerEnvironments CurrentEnvironment = ServerEnvironments::PROD1;
  bool UseHighQuality = true;

 protected:
  void OnAwake() override;
  void BeforeOnDestroy() override;

 private:
  Routine WaitingForInitializationReady();
  void ShowLoadingScreen();
  Routine WaitForGameStateCoroutine();
  Routine ReconnectionTest();
  Routine OnReconnectRoutine(bool closeAlways);
  bool ReadConfiguration();
  Routine CheckForForceUpdate();
  Routine CheckAssetBundleVersion();
  void StartFeatureManagers();
  void FinishInitialization(TimeSpan elapsed);
  void showVersionOutdatedPopUp();
  void ShowRetryPopUp(bool closeOnAccept);
  static void ReportCriticalError(const std::string& text);
  static void StopStartUp(const std::string& reason);

  std::vector<ServerEnvironmentUrl> _assetsServerUrlList;
  Ref<Object> _splashLoader;
  Ref<Object> _loadingCanvasContainer;
  Template _loadingCanvasPrefab;
  int _highQualityMemoryThreshold = 1024;
  std::string _packageIdentifier;

  // Each of these is held only by its pop-up, so it expires however the pop-up goes.
  std::weak_ptr<PopUpModel> _exitPopUp;
  std::weak_ptr<PopUpModel> _retryPopUp;
  std::weak_ptr<PopUpModel> _abErrorPopUp;
  std::weak_ptr<PopUpModel> _abVersionRetrievalPopUp;
  bool _appVersionErrorPopUpDisplayed = false;
};

// Whether the start-up has finished, so that the profile and the tables can be used.
bool IsGameReady();
// Null before the start-up has made it.
Ref<LoadingScreenLogic> LoadingScreen();
void HideLoadingScreen();

}  // namespace game
