#pragma once

#include "game/app_core/scenes/scene_model.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

// Decides when to ask the backend for its splash screens and for the daily bonus.
class HospitalSplashScreens {
 public:
  using Rows = std::vector<RowPtr<SplashScreensEntry>>;

  static void SubscribeToSceneChangeEvents();
  static void UnsubscribeToSceneChangeEvents();
  static void SubscribeToVorluSplashSDKEvents();
  static void UnsubscribeFromVorluSplashSDKEvents();

  // Runs the daily-bonus flow once the story has unlocked it; before that it requests the scene's splash screens.
  static void CallInitialSplashScreens();
  // Requests those of the current scene.
  static void RequestSplashScreen();
  static void RequestSplashScreenForScene(SceneIndexEnum sceneIndex);
  // Shows the splash screen that the SDK has announced, if any, once.
  static void ShowSplashScreenOnDemand();
  // Requests the current scene's splash screens if the player's level allows it.
  static void ShowDailySplashScreen();
  // Shows or hides the top bar's daily-bonus button.
  static void SetDailyBonusAccess(bool show);

  // The list made at the first call for a scene is kept, whatever later calls ask for.
  static Rows GetSplashScreensByScene(SceneIndexEnum sceneIndex, bool onlyEnabled);
  static int GetSplashScreensBySceneAmount(SceneIndexEnum sceneIndex, bool onlyEnabled);
  static bool IsSplashScreenEnabled(std::string_view splashScreenId);
  static bool IsSplashAvailable(SceneIndexEnum sceneIndex);
  static bool IsRotatingSplashScreensAndAvailable(SceneIndexEnum sceneIndex);
  // Whether splash screens may follow a daily-bonus flow: always, or only the first time, by a general value.
  static bool VerifySplashScreenLock();
};

}  // namespace game
