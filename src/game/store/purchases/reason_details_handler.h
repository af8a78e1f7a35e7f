#pragma once

#include "game/prelude.h"

namespace game {

class GameBundle;

// Describes a bundle's contents for the backend's record of a purchase.
class ReasonDetailsHandler {
 public:
  static std::string Fetch(const GameBundle& bundle);
};

}  // namespace game
