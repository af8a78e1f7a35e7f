#pragma once

#include "game/prelude.h"

namespace game {

// Keeps the in-game achievements up to date.
class AchievementsInGameHelper {
 public:
  static void InitializeProfileAchievementsInGame();
  static void CalculateAndUpdateListedAchievements();
};

}  // namespace game
