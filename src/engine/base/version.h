#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A semantic version. A pre-release comes before its release.
struct Version {
  int Major = 0;
  int Minor = 0;
  int Patch = 0;
  std::string PreRelease = {};

  // Reads "1.2.3-beta.1+build" leniently: a leading "v" is allowed, and a missing minor or patch number is 0.
  static std::optional<Version> Parse(std::string_view text);

  std::string ToString() const;

  bool operator==(const Version& other) const { return (*this <=> other) == 0; }
  std::strong_ordering operator<=>(const Version& other) const;
};

}  // namespace engine
