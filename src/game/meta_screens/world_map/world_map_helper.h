#pragma once

#include "game/prelude.h"

namespace game {

// The rule that unlocks the world map, and its one-time announcements.
class WorldMapHelper {
 public:
  static bool IsWorldMapUnlocked();
  static bool CheckForWorldMapPopup(bool show);
  static bool CheckForSecondHospitalPopup(bool show, bool unlock);
};

}  // namespace game
