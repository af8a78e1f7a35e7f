#pragma once

#include "game/prelude.h"

namespace game {

// Scales the costs and effects of a research tree that is played again.
class ResearchTreeLevelManager : public Singleton<ResearchTreeLevelManager> {
 public:
  void StartResearchData();
};

}  // namespace game
