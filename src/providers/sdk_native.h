#pragma once

#include "engine/base/json.h"

namespace providers {

// The maker SDK's native side, reached as Slot<SdkNative>(). It answers through messages to an SdkReceiver.
class SdkNative {
 public:
  virtual ~SdkNative() = 0;

  // Calls a named method. Arguments are texts, numbers, truth values or null; most methods answer no text.
  virtual std::optional<std::string> Call(std::string_view method, std::span<const engine::Json> arguments) = 0;
};

inline SdkNative::~SdkNative() = default;

// A component that takes the native side's messages. It must be on the object of the name below.
class SdkReceiver {
 public:
  static constexpr std::string_view kObjectName = "NexaroSDK";

  virtual ~SdkReceiver() = default;
  virtual void Receive(std::string_view message, const std::string& payload) = 0;
};

}  // namespace providers
