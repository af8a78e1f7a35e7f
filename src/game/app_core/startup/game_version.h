#pragma once

namespace game {

// Reads two to four numbers joined by dots. The results compare as versions do, with "1.30" before "1.30.0".
std::optional<std::vector<int>> ParseGameVersion(std::string_view text);

}  // namespace game
