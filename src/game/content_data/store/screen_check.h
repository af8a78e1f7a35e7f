#pragma once

#include "game/content_data/store/row_relations.h"

namespace game {

// What the game and its tables expect of the scenes: that each screen exists and closes whole, and that lessons and
// highlights point at something.
void CheckScreens(const std::vector<CheckedRow>& rows, const KnownIds& ids, ContentCheck& check);

}  // namespace game
