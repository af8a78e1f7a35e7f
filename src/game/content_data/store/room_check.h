#pragma once

#include "game/content_data/store/row_relations.h"

namespace game {

// Whether rooms can be built and upgraded as their rows, prices and requirements say, and in time for the missions that
// ask for them.
void CheckRooms(const std::vector<CheckedRow>& rows, ContentCheck& check);

}  // namespace game
