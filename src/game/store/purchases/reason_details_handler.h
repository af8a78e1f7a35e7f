#pragma once

#include "game/backend_bridge/bridge_fwd.h"
#include "game/prelude.h"

namespace game {

// Describes a bundle's contents for the backend's record of a purchase. The empty text stands for none.
class ReasonDetailsHandler {
 public:
  static std::string Fetch(const GameBundle& bundle);
  static std::string Fetch(const StoreOffer& offer);
};

}  // namespace game
