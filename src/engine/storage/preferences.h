#pragma once

#include <string>
#include <string_view>

namespace engine {

// Small values kept between runs, by key. A key holds a number or a text; read as the other kind it gives the default.
class Preferences {
 public:
  static int GetInt(std::string_view key, int defaultValue = 0);
  static void SetInt(std::string_view key, int value);
  static std::string GetString(std::string_view key, std::string_view defaultValue = {});
  static void SetString(std::string_view key, std::string_view value);
  static bool HasKey(std::string_view key);
  static void DeleteKey(std::string_view key);

  // Changes reach the disk at the end of their frame anyway; this only cuts short the pause after a failed write.
  static void Save();
};

}  // namespace engine
