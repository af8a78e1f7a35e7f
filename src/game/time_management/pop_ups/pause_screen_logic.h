/*
 * Declares the pause menu, which reports to its owner through public actions and needs `Init`
 * before its switches respond.
 */
#pragma once

#include "game/prelude.h"

namespace engine {
class Canvas;
class Toggle;
}  // namespace engine

namespace game::nursery {

// The level's pause menu.
class TimeManagementPauseScreenLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init();
  void ToggleMenu(bool enable);
  // Reads the object's own flag, so there is no second state to keep in step with `ToggleMenu`.
  bool isToggled() const { return pauseObj->IsActiveSelf(); }

  Action onResume, onExit, onDebugWin;

 private:
  void OnResumeButton();
  void OnExitButton();
  void OnToggleMusic();
  void OnToggleSfx();

  Ref<Object> pauseObj, tutorialButton, DebugButton;
  Ref<Canvas> pauseCanvas;
  Ref<Toggle> ToggleMusic, ToggleSfx;
  bool _isInitialized = false;
};

}  // namespace game::nursery
