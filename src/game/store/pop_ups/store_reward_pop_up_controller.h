#pragma once

#include "game/app_core/popups/pop_up_controller.h"

namespace game {

class StoreRewardPopUpController : public PopUpController {
 public:
  static void SkinsHamburgerVododo() { Pending("StoreRewardPopUpController::SkinsHamburgerVododo"); }
};

}  // namespace game
