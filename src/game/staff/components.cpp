#include "game/staff/components.h"

#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/staff/tray/staff_tray_manager.h"

namespace game {

void RegisterStaffComponents(ComponentRegistry& registry) {
  registry.AddAll<StaffSlotController, StaffBoostHUDHandler, StaffTrayManager>();
}

}  // namespace game
