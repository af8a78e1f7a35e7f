#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/mission_enums.h"

namespace game {

// The picture and the prize object of every reward kind.
class MissionRewardConfig {
 public:
  // Reads the table asset "MissionRewardSpriteConfig".
  void Describe(Fields& fields);
  static void Initialize();
  // An index of -1 gives the main picture rather than an alternative.
  static PicturePtr GetSpriteForRewardType(MissionRewardType type, const std::string& typeIdentifier = {},
                                           int alternativeAssetIndex = -1);
  static Template GetPrefabForRewardType(MissionRewardType type);
};

}  // namespace game
