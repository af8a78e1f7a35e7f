#pragma once

#include "game/prelude.h"

namespace game {

// A game boost's effect and duration at a research tree level.
class LeveledGameBoost {
 public:
  explicit LeveledGameBoost(std::string id) : boostId(std::move(id)) {}

  float GameBoostPercent(int level) const;
  // In minutes.
  float GameBoostTime(int level) const;

  std::string boostId;
};

}  // namespace game
