#pragma once

#include "game/prelude.h"

namespace game {

// The highlight marker of one interface element.
class ButtonHighlightController : public Component {
 public:
  void Initialize(const std::string& specialTargetID);
  void RequestHighlightInteraction();
  void RequestHighlightNoStep();
  void DisableHighlightNoStep();
  void ToggleHighlight(bool val);

  Ref<Object> highlightObject;
};

}  // namespace game
