#pragma once

#include "game/prelude.h"

namespace game {

// The offer of missing cash for hard currency.
struct TopUpPopUpModel : PopUpModel {
  TopUpPopUpModel() { popUpSceneIndex = PopUpSceneIndex::TopUpPopUp; }

  // The named event raised after a top-up.
  static constexpr const char* TOP_UP_ACCEPTED = "TOP_UP_ACCEPTED";

  int missingCash = 0;
  int goldenHearts = 0;
  // Shown again when this pop-up closes.
  std::shared_ptr<PopUpModel> prevPopupModel;
  bool isStore = true;
};

}  // namespace game
