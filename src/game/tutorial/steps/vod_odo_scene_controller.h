#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace game {

// The modal scene that shows one guided-tutorial step.
class VodOdoSceneController : public SceneController {
 public:
  void RequestVododoClose();

  Ref<Object> _vododoSceneCanvas;
};

}  // namespace game
