#pragma once

#include "game/prelude.h"

namespace game {

// Tells of trouble with the saved game, over every screen, until the banner is destroyed.
Ref<Object> ShowStorageBanner(const std::string& sentence);
// The same, for long enough to be read.
void ShowStorageNotice(const std::string& sentence);

}  // namespace game
