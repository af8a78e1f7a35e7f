// Feeds the SDK's reply readers and the game state's unescaping. The first byte chooses the message.

#include "game/backend_bridge/consistency/game_state.h"
#include "game/maker_sdk/nexaro.h"
#include "game/maker_sdk/sdk_messages.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace game;
  if (size == 0) return 0;
  Slots slots;
  Slot<LogSink>().write = [](LogLevel level, std::string_view) {
    if (level == LogLevel::Exception) std::abort();
  };
  const std::vector<std::string_view> messages = SdkMessageNames();
  const std::string payload(data + 1, data + size);
  DispatchSdkMessage(*Nexaro::Instance(), messages[data[0] % messages.size()], payload);
  GameState::Unescape(payload);
  return 0;
}
