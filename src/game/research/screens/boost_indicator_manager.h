#pragma once

#include "game/app_core/singleton.h"

namespace game {

// The research indicator of the hospital HUD.
class BoostIndicatorManager : public Singleton<BoostIndicatorManager> {
 public:
  void CallIndicatorAction();
  void UpdateShowResearchButton();

  bool isAnyBoostActive = false;
};

}  // namespace game
