/*
 * Adds the profile manager and the two cross-device save components to the registry that is passed
 * in.
 */
#include "game/profile/components.h"

#include "game/profile/cross_device/cross_device_warning_pop_up.h"
#include "game/profile/profile_manager.h"

namespace game {

void RegisterProfileComponents(ComponentRegistry& registry) {
  registry.AddAll<ProfileManager, CrossDeviceWarningPopUpController, CrossDeviceSaveCard>();
}

}  // namespace game
