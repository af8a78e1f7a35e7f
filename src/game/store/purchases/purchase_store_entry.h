#pragma once

#include "game/prelude.h"

namespace game {

class GameGacha;
struct PlayerDataUpdatedData;

// The purchase button of a store offer.
class PurchaseStoreEntry : public Component {
 public:
  // Raised for each gacha that a purchase opened.
  static Event<const PlayerDataUpdatedData&, const std::shared_ptr<GameGacha>&>& OnGachaResolve();
};

}  // namespace game
