#pragma once

#include "engine/base/content.h"

namespace game {

// Reports malformed rows, unknown keys, repeated ids, and whatever a row names that does not exist.
void CheckTables(engine::ContentCheck& check);

}  // namespace game
