#pragma once

#include "engine/ui/button.h"
#include "game/prelude.h"

namespace game {

// A button that only the first finger clicks, and that plays the sound found on its object.
class SingleTouchButton : public Button {
 public:
  void OnPointerClick(const PointerEvent& event) override;
};

// The same, ignoring a click within half a second of the last one on any such button.
class SingleSlowTouchButton : public SingleTouchButton {
 public:
  static constexpr float INTERNAL_TIME_BETWEEN_CLICKS = 0.5f;
  void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace game
