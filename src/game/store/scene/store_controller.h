#pragma once

#include "game/prelude.h"

namespace game {

struct StoreSceneModel;

// The store screen.
class StoreController : public SceneController {
 public:
  std::shared_ptr<StoreSceneModel> StoreModel;
};

}  // namespace game
