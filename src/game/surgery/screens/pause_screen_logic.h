/*
 * Declares the pause menu, whose object and canvas are switched together by ToggleMenu and whose
 * handlers rely on the controller from Init.
 */
#pragma once

#include "game/prelude.h"

namespace engine {
class Canvas;
class Toggle;
}  // namespace engine

namespace game {

class BriefSceneController;
class ElementsToDeactivateByMainThread;

// The pause menu of a surgery.
class PauseScreenLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(Ref<BriefSceneController> controller);
  void ToggleMenu(bool on);
  void OnResumeButton();
  void OnExitButton();
  void OnToggleMusic();
  void OnToggleSfx();

 private:
  Ref<Object> pauseObj;
  // Optional, so it may be null and must be tested before use, as Init does.
  Ref<Object> tutorialButton;
  Ref<Canvas> pauseCanvas;
  Ref<Toggle> ToggleMusic;
  Ref<Toggle> ToggleSfx;
  std::vector<Ref<ElementsToDeactivateByMainThread>> _gameObjectsToDeactivateByMainThread;
  Ref<BriefSceneController> _sceneController;
};

}  // namespace game
