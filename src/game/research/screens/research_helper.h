#pragma once

#include "game/prelude.h"

namespace game {

struct ResourcesOfferPopUpModel;

// Finds the store's offers of research items.
class ResearchHelper {
 public:
  static void InsertResearchOffers(ResourcesOfferPopUpModel& model);
};

}  // namespace game
