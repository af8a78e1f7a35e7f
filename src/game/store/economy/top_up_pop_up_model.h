#pragma once

#include "game/app_core/popups/pop_up_model.h"

namespace game {

// The offer of missing cash for hard currency.
struct TopUpPopUpModel : PopUpModel {
  TopUpPopUpModel() : PopUpModel(PopUpSceneIndex::TopUpPopUp) {}

  // The named event raised after a top-up.
  static constexpr const char* TOP_UP_ACCEPTED = "TOP_UP_ACCEPTED";

  int missingCash = 0;
  int goldenHearts = 0;
  // Shown again when this pop-up closes.
  std::shared_ptr<PopUpModel> prevPopupModel;
  bool isStore = true;
};

}  // namespace game
