#pragma once

#include "game/app_core/singleton.h"

namespace game {

// Scales the costs and effects of a research tree that is played again.
class ResearchTreeLevelManager : public Singleton<ResearchTreeLevelManager> {
 public:
  void StartResearchData();
};

}  // namespace game
