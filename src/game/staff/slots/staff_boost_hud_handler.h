#pragma once

#include "game/prelude.h"

namespace game {

// A badge that shows a staff bonus as a percentage.
class StaffBoostHUDHandler : public Component {
 public:
  void set(float value);
  void hide();
};

}  // namespace game
