#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace game {

struct StoreSceneModel;

// The store screen.
class StoreController : public SceneController {
 public:
  std::shared_ptr<StoreSceneModel> StoreModel;
};

}  // namespace game
