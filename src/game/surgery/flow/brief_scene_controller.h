#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace game {

// The surgery scene: its brief and the operation parts that follow.
class BriefSceneController : public SceneController {
 public:
  void ManageTopBarHud(bool show);
  void resumeQteFast();
};

}  // namespace game
