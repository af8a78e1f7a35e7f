#pragma once

#include "engine/base/event.h"

namespace engine {

// What the game asks of the machine that it runs on, reached as Slot<Device>().
struct Device {
  // Hands a web page, a "mailto:" link or an app link to whoever listens to `urlOpened`.
  void OpenUrl(const std::string& url) const;

  // The two lower-case letters of the user's language. A headless run keeps the default.
  std::string language = "en";
  Event<const std::string&> urlOpened;
};

// Writes everything but letters, digits and "-_.~" as "%XX"; a space becomes "%20".
std::string EscapeUrl(std::string_view text);

}  // namespace engine
