// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/surgery/flow/brief_scene_controller.h"

namespace game {

void BriefSceneController::ManageTopBarHud(bool show) {
  Pending("BriefSceneController::ManageTopBarHud");
}

void BriefSceneController::resumeQteFast() {
  Pending("BriefSceneController::resumeQteFast");
}

}  // namespace game
