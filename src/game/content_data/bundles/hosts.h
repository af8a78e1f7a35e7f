#pragma once

#include "game/prelude.h"

namespace game {

// Starts a routine on the scene-transition manager, so that it goes on whatever is hidden or closed meanwhile.
RoutineHandle StartOnTransitionManager(Routine routine);

}  // namespace game
