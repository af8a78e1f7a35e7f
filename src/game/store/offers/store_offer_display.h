#pragma once

#include "game/content_data/rows/department_enums.h"

namespace game {

class StoreOffer;

// Shows one offer with its price, and handles its purchase.
class StoreOfferDisplay : public Component {
 public:
  void Initialize(std::shared_ptr<StoreOffer> offer, GamePerks perk = GamePerks::None);
};

}  // namespace game
