#pragma once

#include "game/prelude.h"

namespace game {

// The content of one guided-tutorial step.
class VodOdoElement : public Component {
 public:
  // The interaction that the step waits for.
  virtual void OnInteraction();
};

}  // namespace game
