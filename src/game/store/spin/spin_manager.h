#pragma once

#include "game/app_core/singleton.h"

namespace game {

// Decides when the free wheel may be spun and what it pays.
class SpinManager : public Singleton<SpinManager> {
 public:
  void Update() { Pending("SpinManager::Update"); }

  bool isReady = false;
  bool canSpin = false;
  bool isUnlocked = false;
};

}  // namespace game
