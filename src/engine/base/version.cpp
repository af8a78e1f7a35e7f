#include "engine/base/version.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>

#include "engine/base/text.h"

namespace engine {
namespace {

// Numbers compare by value and come before words.
std::strong_ordering CompareIdentifiers(const std::string& a, const std::string& b) {
  const auto numberA = ParseInt64(a);
  const auto numberB = ParseInt64(b);
  if (numberA && numberB) return *numberA <=> *numberB;
  if (numberA || numberB) return numberB.has_value() <=> numberA.has_value();
  return a <=> b;
}

}  // namespace

std::optional<Version> Version::Parse(std::string_view text) {
  const std::string release = Split(TrimStart(Trim(text), "vV"), '+')[0];
  const size_t dash = release.find('-');
  const auto numbers = Split(release.substr(0, dash), '.');
  if (numbers.size() > 3) return std::nullopt;

  Version version;
  int* const parts[] = {&version.Major, &version.Minor, &version.Patch};
  for (size_t i = 0; i < numbers.size(); ++i) {
    const auto number = ParseInt(numbers[i]);
    if (!number) return std::nullopt;
    *parts[i] = *number;
  }
  if (dash != release.npos) version.PreRelease = release.substr(dash + 1);
  return version;
}

std::string Version::ToString() const {
  return fmt::format("{}.{}.{}{}{}", Major, Minor, Patch, PreRelease.empty() ? "" : "-", PreRelease);
}

std::strong_ordering Version::operator<=>(const Version& other) const {
  const auto order = std::tuple(Major, Minor, Patch, PreRelease.empty()) <=>
                     std::tuple(other.Major, other.Minor, other.Patch, other.PreRelease.empty());
  if (order != 0) return order;
  const auto mine = Split(PreRelease, '.');
  const auto theirs = Split(other.PreRelease, '.');
  return std::lexicographical_compare_three_way(mine.begin(), mine.end(), theirs.begin(), theirs.end(),
                                                CompareIdentifiers);
}

}  // namespace engine
