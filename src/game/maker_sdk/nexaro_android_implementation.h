#pragma once

#include "game/maker_sdk/nexaro_implementation_base.h"

namespace game {

// Carries the SDK's requests to the native side that the application provides.
class NexaroAndroidImplementation final : public NexaroImplementationBase {
 public:
  void EnablePushNotifications() { Call("enableNotifications"); }
  void DisablePushNotifications() { Call("disableNotification"); }
  void RequestDangerousPermission(Text permission, Text rationale, Text denyRationale) {
    Call("requestDangerousPermission", {permission, rationale, denyRationale});
  }

 private:
  std::string Call(Text method, std::initializer_list<Json> arguments = {}) override;
};

}  // namespace game
