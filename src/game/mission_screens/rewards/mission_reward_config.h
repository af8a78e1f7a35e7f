#pragma once

#include "game/content_data/rows/mission_enums.h"

namespace game {

// The picture and the prize object of every reward kind.
class MissionRewardConfig {
 public:
  static void Initialize();
  // A picture's asset name; -1 gives the main picture rather than an alternative.
  static std::string GetSpriteForRewardType(MissionRewardType type, const std::string& typeIdentifier = {}, int alternativeAssetIndex = -1);
  // A template's name.
  static std::string GetPrefabForRewardType(MissionRewardType type);
};

}  // namespace game
