#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace game {

// The skins screen.
class SkinSceneController : public SceneController {
 public:
  void ComeBackFromPreviewMode() { Pending("SkinSceneController::ComeBackFromPreviewMode"); }
};

}  // namespace game
