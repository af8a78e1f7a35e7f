#pragma once

#include "engine/base/content.h"

namespace game {

// Reads the properties of the backend's items, tabs and entries as the game will, and reports what it could not use.
void CheckCatalogue(engine::ContentCheck& check);

}  // namespace game
