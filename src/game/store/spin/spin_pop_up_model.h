#pragma once

#include "game/prelude.h"

namespace game {

// The free wheel.
struct SpinPopUpModel : PopUpModel {
  SpinPopUpModel() { popUpSceneIndex = PopUpSceneIndex::SpinPopUp; }
};

}  // namespace game
