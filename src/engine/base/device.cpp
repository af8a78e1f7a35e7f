#include "engine/base/device.h"

#include "engine/base/log.h"

namespace engine {

void Device::OpenUrl(const std::string& url) const {
  LogMessage("Opening " + url);
  urlOpened(url);
}

std::string EscapeUrl(std::string_view text) {
  std::string escaped;
  for (const unsigned char character : text) {
    const bool plain =
        character < 0x80 && (std::isalnum(character) || std::string_view("-_.~").find(character) != text.npos);
    escaped += plain ? std::string(1, character) : fmt::format("%{:02X}", character);
  }
  return escaped;
}

}  // namespace engine
