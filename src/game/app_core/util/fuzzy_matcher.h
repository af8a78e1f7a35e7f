#pragma once

namespace game {

// Tells whether the letters of a pattern occur in order in a text, ignoring letter case.
struct FuzzyMatcher {
  // An empty text or pattern never matches.
  static bool FuzzyMatch(std::string_view stringToSearch, std::string_view pattern);
  // Also rates the match: adjacent letters and word starts score higher. An empty pattern matches.
  static bool FuzzyMatch(std::string_view stringToSearch, std::string_view pattern, int& outScore);
};

}  // namespace game
