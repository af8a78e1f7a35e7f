#pragma once

#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "game/prelude.h"

namespace game::nursery {

// Keeps the camera beside it at the scale of the interface, so that a window of any shape shows every station.
class RoomFraming final : public Component {
 private:
  static constexpr float kPointsPerUnit = 100;

  void OnUpdate() override { object->GetComponent<Camera>()->orthographicSize = Screen::Size().y / 2 / kPointsPerUnit; }
};

}  // namespace game::nursery
