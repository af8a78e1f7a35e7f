#pragma once

#include "game/prelude.h"

namespace game {

// Shows or hides objects by whether a live event runs and whether the player is in its world.
class HideShowOnMissionEventState : public Component {
 public:
  void Init();

  bool initializeOnStart = false;
};

}  // namespace game
