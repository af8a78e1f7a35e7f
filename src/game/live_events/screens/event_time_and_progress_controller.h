#pragma once

#include "game/prelude.h"

namespace game {

// The time left of the current live event, and the player's progress in it.
class EventTimeAndProgressController : public Component {
 public:
  void Initialize() { Pending("EventTimeAndProgressController::Initialize"); }
};

}  // namespace game
