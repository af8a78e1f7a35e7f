#pragma once

namespace game {

// Recognises the device by the name it is sold under.
struct DeviceUtility {
  // "not found" for a device that the table does not list.
  static std::string getDeviceMarketName();
  static bool isDevice(std::string_view marketName);
  static bool isDeviceContainsName(std::string_view marketNamePart);
  // Set at start-up on a low-end device.
  static bool& useLQ();
};

}  // namespace game
