#pragma once

#include "game/app_core/singleton.h"

namespace game {

// Dresses the hospitals for the current seasonal event.
class SeasonalDecorationsManager : public Singleton<SeasonalDecorationsManager> {
 public:
  bool IsAnySeasonDecorationActive();
};

}  // namespace game
