#pragma once

#include "engine/graphics/picture.h"
#include "game/missions/objectives/call_to_action_type.h"

namespace game {

// The picture of each call to action.
struct MissionCallToActionSpriteConfig {
  void Describe(Fields& fields) { FIELDS(fields, _callToActionImageGroup); }
  // Null for a type without one.
  PicturePtr GetSprite(CallToActionType type) const { return _callToActionImageGroup.Get(type); }

  OrderedMap<CallToActionType, PicturePtr> _callToActionImageGroup;
};

}  // namespace game
