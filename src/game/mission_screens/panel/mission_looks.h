#pragma once

#include "engine/graphics/picture.h"
#include "game/missions/objectives/call_to_action_type.h"
#include "game/prelude.h"

namespace game {

// The picture of each call to action. The style "callToActionPictures" fills it.
class MissionCallToActionSpriteConfig : public Component {
 public:
  void Describe(Fields& fields) override { FIELDS(fields, _callToActionImageGroup); }
  PicturePtr GetSprite(CallToActionType type) const {
    const auto index = static_cast<size_t>(type);
    return index < _callToActionImageGroup.size() ? _callToActionImageGroup[index] : nullptr;
  }

 private:
  std::vector<PicturePtr> _callToActionImageGroup;
};

// The colours of the mission rows and of the panel that describes them.
class MissionCanvasBgColorsConfig : public Component {
 public:
  struct Look {
    Color bgColor;
    Color borderColor;
  };

  void Describe(Fields& fields) override;

  Look complete, pasive, active, objective, episodePiece, failGrind, social;
  Look progressiveActive, progressiveCompleted, progressiveFailed;
  Color textNormalColor, textWarningColor;
};

}  // namespace game
