#pragma once

namespace game {

class NexaroImplementationBase;

// Reads one message of the native side, updates the SDK's copies and raises its event. An unknown or unreadable
// message is logged and dropped.
void DispatchSdkMessage(NexaroImplementationBase& sdk, std::string_view message, const std::string& payload);

std::vector<std::string_view> SdkMessageNames();

}  // namespace game
