#pragma once

#include "game/app_core/singleton.h"

namespace game {

class StaffSlotController;

// The tray that lists the owned staff for one slot.
class StaffTrayManager : public Singleton<StaffTrayManager> {
 public:
  Routine Init();
  bool IsTrayShown() const;
  void hideTray();
  void AddStaffToTray(int staffID);
  void ReloadTryIcons();
  Ref<StaffSlotController> GetFirstAvailableSlot();
  bool TryGetStaffSlot(const std::string& staffTypeId, Ref<StaffSlotController>& slot);
};

}  // namespace game
