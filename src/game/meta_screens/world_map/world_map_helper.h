#pragma once

#include "game/prelude.h"

namespace game {

// The rule that unlocks the world map, and its one-time announcements.
class WorldMapHelper {
 public:
  static bool IsWorldMapUnlocked();
  static void CheckWorldMapLock();

  // These three answer whether they showed their pop-up.
  static bool CheckForWorldMapPopup(bool showIfTrue);
  static bool CheckForSecondHospitalPopup(bool showIfTrue, bool unlockIfTrue);
  static bool ShowSecondHospitalPopUp();

  static bool HasSeenSecondHospitalUnlockPopup();
  static bool IsSecondHospitalUnlocked() { return HasSeenSecondHospitalUnlockPopup(); }
  static void MarkAsSeenSecondHospitalUnlockPopup();
  static bool HasSeenWorldMapUnlockPopup();
  static void MarkAsSeenWorldMapUnlockPopup();
};

}  // namespace game
