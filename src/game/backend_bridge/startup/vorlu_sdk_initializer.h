#pragma once

#include "game/app_core/singleton.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace game {

// The first scene: takes the consent answer, starts the SDK and the services, waits for the backend's game state and
// loads the next scene. For the whole run it owns the retrying canvas and the server loading overlay.
class VorluSDKInitializer : public Singleton<VorluSDKInitializer> {
 public:
  static constexpr const char* NextScene = "SceneLoader";

  // Whether the initializer exists and is initialised.
  static bool IsReady();
  void Describe(Fields& fields) override;

  void RequestGameState();
  // For a restart: is not initialised until the game state has arrived again.
  Routine ReinitializeWaitForUserData();
  void DestroyInitialManagers();
  void InstanceInitialManagers();

  Routine ShowRetryingCanvas(std::string text);
  Routine HideRetryingCanvas();

  // The overlay stays while there have been more shows than hides.
  void ShowServerLoadingOverlay();
  void HideServerLoadingOverlay();
  // Hides it for good, when those who showed it are gone.
  void ResetServerLoadingOverlay();
  bool IsServerLoadingOverlayShowing() const { return _loadingContainer->IsActiveInHierarchy(); }

  bool VorluSDKInitialized = false;
  int MaxGameStateRetryAttemps = 3;
  float GameStateWaitTime = 5;

 private:
  void OnAwake() override;
  void OnStart() override;
  Routine ShowDidomiAndInitialize();
  Routine InitializeSDK();
  void MakeOverlays();
  Routine WaitForGameStateCoroutine();
  Routine RetryUntilReady();
  void ShowRetryGameStateErrorPopUp();
  Routine CloseRetryGameStateErrorPopUp();

  Ref<Object> _sdkObject;
  Ref<Object> _initialManagers;
  Template _initialManagersPrefab;
  Ref<Object> _retryingConnectionCanvasContainer;
  Template _retryingConnectionCanvasPrefab;
  Ref<Object> _loadingContainer;
  Template _loadingPrefab;

  int _loadingOverlayCounter = 0;
  Ref<Animator> _retryingConnectionCanvasAnimator;
  Ref<Text> _retryingCanvasText;
  bool _showRetryPopUpDisplayed = false;
  bool hasUserConsent = false;
};

}  // namespace game
