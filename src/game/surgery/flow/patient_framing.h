#pragma once

#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "game/prelude.h"

namespace game {

// Keeps the camera beside it at least 4:3, so that a narrow window shows the whole patient, clear of the tool buttons.
class PatientFraming final : public Component {
 public:
  // Of the band across the middle of the screen that shows the patient, in points.
  static float Height() { return std::min(Screen::Size().y, Screen::Size().x * 3 / 4); }

 private:
  void OnEnable() override { Frame(); }
  void OnUpdate() override { Frame(); }
  void Frame() {
    const float share = Height() / Screen::Size().y;
    GetComponent<Camera>()->rect = {0, (1 - share) / 2, 1, share};
  }
};

}  // namespace game
