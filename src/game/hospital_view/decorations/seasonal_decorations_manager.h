#pragma once

#include "game/prelude.h"

namespace game {

// Dresses the hospitals for the current seasonal event.
class SeasonalDecorationsManager : public Singleton<SeasonalDecorationsManager> {
 public:
  bool IsAnySeasonDecorationActive();
};

}  // namespace game
