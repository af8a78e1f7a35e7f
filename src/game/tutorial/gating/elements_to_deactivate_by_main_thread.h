#pragma once

#include "game/prelude.h"

namespace game {

// Switches objects and buttons off during an early story mission. Screens find theirs with GetComponentsInChildren.
class ElementsToDeactivateByMainThread : public Component {
 public:
  void TryToDeactivate();
};

}  // namespace game
