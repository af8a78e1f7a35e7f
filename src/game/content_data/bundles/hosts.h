#pragma once

#include "game/prelude.h"

namespace game {

class LoadingScreenLogic;

// The loading screen, or null before the start-up has made it.
Ref<LoadingScreenLogic> LoadingScreen();

// Starts a routine on the scene-transition manager, so that it goes on whatever is hidden or closed meanwhile.
RoutineHandle StartOnTransitionManager(Routine routine);

}  // namespace game
