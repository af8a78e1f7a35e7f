/*
 * Looks for a pattern's letters in order in one pass over the text, ignoring the case of ASCII
 * letters. The plain overload stops once the pattern is used up; the scoring one reads the whole
 * text. It holds back the bonus of the latest matched letter, so that a better occurrence can
 * replace it before the next letter matches.
 */
#include "game/app_core/util/fuzzy_matcher.h"

namespace game {
namespace {

constexpr int kAdjacencyBonus = 5;
constexpr int kSeparatorBonus = 10;
constexpr int kCamelBonus = 10;
constexpr int kLeadingLetterPenalty = -3;
constexpr int kMaxLeadingLetterPenalty = -9;
constexpr int kUnmatchedLetterPenalty = -1;

bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }
bool IsLower(char c) { return c >= 'a' && c <= 'z'; }
char Lower(char c) { return IsUpper(c) ? static_cast<char>(c - 'A' + 'a') : c; }

}  // namespace

bool FuzzyMatcher::FuzzyMatch(std::string_view stringToSearch, std::string_view pattern) {
  if (pattern.empty()) return false;
  size_t matched = 0;
  for (const char c : stringToSearch) {
    if (Lower(c) == Lower(pattern[matched])) ++matched;
    // Leaving here keeps `pattern[matched]` in range on the next round.
    if (matched == pattern.size()) return true;
  }
  return false;
}

bool FuzzyMatcher::FuzzyMatch(std::string_view stringToSearch, std::string_view pattern, int& outScore) {
  int score = 0;
  size_t matched = 0;
  bool previousMatched = false;
  bool previousLower = false;
  // The start of the text counts as a word start.
  bool previousSeparator = true;
  // A pattern letter may occur several times; only its best occurrence counts.
  std::optional<char> best;
  int bestScore = 0;

  for (size_t i = 0; i < stringToSearch.size(); ++i) {
    const char c = stringToSearch[i];
    const std::optional<char> wanted = matched < pattern.size() ? std::optional(Lower(pattern[matched])) : std::nullopt;
    // Once the pattern is used up, `wanted` is empty and equals no character.
    const bool nextMatch = wanted == Lower(c);
    const bool rematch = best == Lower(c);

    // The held letter is settled when the next one matches, or when the pattern wants the same
    // letter again, so that a repeat counts as the next match.
    if (best && (nextMatch || best == wanted)) {
      score += std::exchange(bestScore, 0);
      best.reset();
    }

    if (nextMatch || rematch) {
      // Both values are negative, so the maximum limits the loss: 6 points at index 2, 9 from
      // index 3 on.
      if (matched == 0) score += std::max(static_cast<int>(i) * kLeadingLetterPenalty, kMaxLeadingLetterPenalty);
      const int newScore = (previousMatched ? kAdjacencyBonus : 0) + (previousSeparator ? kSeparatorBonus : 0) +
                           (previousLower && IsUpper(c) ? kCamelBonus : 0);
      if (nextMatch) ++matched;
      // On a tie the later occurrence wins, and the one it replaces is charged as unmatched.
      if (newScore >= bestScore) {
        if (best) score += kUnmatchedLetterPenalty;
        best = Lower(c);
        bestScore = newScore;
      }
    } else {
      score += kUnmatchedLetterPenalty;
    }
    previousMatched = nextMatch || rematch;
    previousLower = IsLower(c);
    previousSeparator = c == '_' || c == ' ';
  }

  // The last held bonus is still outstanding. "a_b" with the pattern "ab" scores 10 - 1 + 10 = 19.
  outScore = best ? score + bestScore : score;
  return matched == pattern.size();
}

}  // namespace game
