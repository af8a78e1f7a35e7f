/*
 * Turns dotted text into numbers, or nothing if a piece is no non-negative integer: "1.30.2" gives
 * 1, 30, 2, while "7" is too short.
 */
#include "game/app_core/startup/game_version.h"

#include "engine/base/text.h"

namespace game {

std::optional<std::vector<int>> ParseGameVersion(std::string_view text) {
  std::vector<int> numbers;
  for (const std::string& piece : engine::Split(text, '.')) {
    const std::optional<int> number = engine::ParseInt(piece);
    if (!number || *number < 0) return std::nullopt;
    numbers.push_back(*number);
  }
  if (numbers.size() < 2 || numbers.size() > 4) return std::nullopt;
  return numbers;
}

}  // namespace game
