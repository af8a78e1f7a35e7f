/*
 * Finds the name a device is sold under by looking up its model in a JSON table. The result is
 * kept in a slot that getDeviceMarketName fills on demand, and both name tests go through that
 * method, so no call has to come first. The low-quality flag shares the slot but plays no part in
 * the lookup.
 */
#include "game/app_core/util/device_utility.h"

#include "engine/base/content.h"
#include "engine/base/device.h"
#include "engine/base/text.h"
#include "game/app_core/util/game_log.h"

namespace game {
namespace {

constexpr const char* kNotFound = "not found";

struct KnownDevice {
  std::string marketName;
  bool useLQ = false;
};

// Cuts at the first blank only, so "Maker X 10" searches for "X 10". Without a blank, or with
// nothing behind it, the table is not read.
std::string LookUpMarketName(const std::string& makerAndModel) {
  const size_t blank = makerAndModel.find(' ');
  if (blank == std::string::npos || blank + 1 == makerAndModel.size()) {
    GameLog::Log("getDeviceMarketName: issue with the way the device model is written : " + makerAndModel);
    return kNotFound;
  }

  const std::string model = makerAndModel.substr(blank + 1);
  const Json devices = Slot<Content>().ReadJson("settings/popular-devices.json");
  for (const Json& device : devices.Items()) {
    if (device["model"].Text() != model) continue;
    GameLog::LogFormat("getDeviceMarketName: The device is: {0} model:{1}", device["market_name"].Text(), model);
    return device["market_name"].Text();
  }
  GameLog::Log("getDeviceMarketName: The device is not in the list, model: " + model);
  return kNotFound;
}

}  // namespace

std::string DeviceUtility::getDeviceMarketName() {
  std::string& name = Slot<KnownDevice>().marketName;
  // A failed lookup is kept too, since "not found" is not empty.
  if (name.empty()) name = LookUpMarketName(Slot<Device>().model);
  return name;
}

bool DeviceUtility::isDevice(std::string_view marketName) { return getDeviceMarketName() == marketName; }

bool DeviceUtility::isDeviceContainsName(std::string_view marketNamePart) {
  return Contains(getDeviceMarketName(), marketNamePart);
}

bool& DeviceUtility::useLQ() { return Slot<KnownDevice>().useLQ; }

}  // namespace game
