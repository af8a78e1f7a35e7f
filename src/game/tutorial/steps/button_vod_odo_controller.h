#pragma once

#include "game/prelude.h"

namespace game {

// The guided-tutorial steps that a button can start.
class ButtonVodOdoController : public Component {
 public:
  bool HasActiveVodOdo();
  virtual void RequestVodOdoDisplay();
};

}  // namespace game
