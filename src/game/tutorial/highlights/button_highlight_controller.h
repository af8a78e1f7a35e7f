#pragma once

#include "game/prelude.h"

namespace game {

// The highlight marker of one interface element.
class ButtonHighlightController : public Component {
 public:
  void Describe(Fields& fields) override {
    Component::Describe(fields);
    FIELDS(fields, _highlightID);
    fields.Optional("_highlightObject", highlightObject);
  }

  void Initialize(const std::string& specialTargetID);
  void RequestHighlightInteraction();
  void RequestHighlightNoStep();
  void DisableHighlightNoStep();
  void ToggleHighlight(bool val);

  Ref<Object> highlightObject;

 private:
  std::string _highlightID;
};

}  // namespace game
