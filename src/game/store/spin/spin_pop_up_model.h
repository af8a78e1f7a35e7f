#pragma once

#include "game/app_core/popups/pop_up_model.h"

namespace game {

// The free wheel.
struct SpinPopUpModel : PopUpModel {
  SpinPopUpModel() : PopUpModel(PopUpSceneIndex::SpinPopUp) {}
};

}  // namespace game
