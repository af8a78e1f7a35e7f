#pragma once

#include "engine/base/event.h"

namespace engine {

// What the game asks of the machine that it runs on, reached as Slot<Device>().
struct Device {
  // Hands a web page, a "mailto:" link or an app link to whoever listens to `urlOpened`.
  void OpenUrl(const std::string& url) const;
  void SetClipboard(const std::string& text) {
    clipboard = text;
    clipboardSet(text);
  }

  // The two lower-case letters of the user's language. A headless run keeps the default.
  std::string language = "en";
  std::string model = "Generic Computer";  // Maker, a blank, model.
  std::string operatingSystem = "Linux";
  int memoryMegabytes = 4096;
  // What the game last copied.
  std::string clipboard;
  // The window shows at most this many frames a second, and never more than 60.
  int targetFrameRate = 60;
  bool screenMaySleep = true;
  int qualityLevel = 1;  // 0 is low and 1 is high.

  Event<const std::string&> urlOpened;
  Event<const std::string&> clipboardSet;
};

// Writes everything but letters, digits and "-_.~" as "%XX"; a space becomes "%20".
std::string EscapeUrl(std::string_view text);

}  // namespace engine
