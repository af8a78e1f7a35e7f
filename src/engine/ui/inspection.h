#pragma once

#include "engine/scene/object.h"

namespace engine {

// A text that can be read now: shown, not faded out, and not behind anything opaque.
struct VisibleText {
  Ref<Object> object;
  std::string text;  // Without rich-text tags.
  Rect rect;         // In screen points, y up.
  // Behind something that stops taps but can be seen through, such as the shade under a dialog.
  bool shaded = false;
};

// A control that is seen, that a tap would reach now and that would react to it.
struct ReachableButton {
  Ref<Object> object;
  std::string name;
  std::string text;  // The visible texts on it, joined by spaces.
  Rect rect;
  Vec2 tapPoint{0};  // A point of it that nothing covers.
};

// What a person sees of the interface, back to front.
struct InterfaceView {
  std::vector<VisibleText> texts;
  std::vector<ReachableButton> buttons;
  // One line for each text in front that is a raw term, has an unfilled placeholder, does not fit, is cut off or
  // overlaps another, and for each control that is dead because an invisible image of its screen covers it.
  std::vector<std::string> problems;
};

InterfaceView InspectInterface();

// Whether a widget is an image that was made invisible and yet takes taps, with nobody waiting for them.
bool IsClearCover(const Component& widget);

}  // namespace engine
