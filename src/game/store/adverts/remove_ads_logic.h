#pragma once

#include "game/app_core/singleton.h"

namespace game {

// The offer to remove the adverts.
class RemoveAdsLogic : public Singleton<RemoveAdsLogic> {
 public:
  void Init();
  void Dispose();
};

}  // namespace game
