#pragma once

#include "game/prelude.h"

namespace game {

class StoreOffer;

// A recruitment offer in the staff tray.
class StaffTrayGachaHandler : public Component {
 public:
  // Destroys its object for an offer that is no recruitment.
  void Initialize(std::shared_ptr<StoreOffer> storeOffer);
  void UpdateIcon();
  void UpdateCost();
};

}  // namespace game
