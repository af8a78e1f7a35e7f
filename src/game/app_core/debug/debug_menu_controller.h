#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class Dropdown;
}

namespace game {

class DebugMenuModel : public SceneModel {
 public:
  DebugMenuModel() : SceneModel(SceneIndexEnum::DebugMenuScreen) {}
};

// The menu of development runs, with commands for disasters, tutorial steps and the content cache.
class DebugMenuController : public SceneController {
 public:
  // A factor on every room's cycle length; always above 0.
  static float SpeedModifier();
  static void SetSpeedModifier(float value);

  void Describe(Fields& fields) override;

  void ReduceProgressMissionTimer();
  void ResetAllDisasters();
  void FailCurrentDisaster();
  void WinCurrentDisaster();
  void EndInterDisasterColdown();
  // Also restarts the game without its local save.
  void DeleteAssetBundleCache();
  void DeleteAssetBundleSizeCache();
  void OnVodOdoCloseClick();
  void OnVodOdoFakeInteractionClick();
  // Forgets that the tutorial steps between the two chosen ones were seen.
  void OnVodOdoClearSeenDataRange();
  void CloseDebugMenu();

  static void ShowInfoPopup(std::string title, std::string subtitle, std::string message, bool isError);
  static Routine RunWhenSceneTransitionIsAvailableToTransit(Action action);
  // Waits for both the seconds and the frames, and for at least one frame.
  static Routine RunAfterDelay(float delay, int minFramesCount, Action action);

 protected:
  void OnCreate() override;

 private:
  Ref<Dropdown> _firstVodOdoIdToClear;
  Ref<Dropdown> _lastVodOdoIdToClear;
  // Its drawing order while a guided step is shown. Otherwise it stays beneath the pop-ups.
  int _orderOverGodBox = 0;
};

}  // namespace game
