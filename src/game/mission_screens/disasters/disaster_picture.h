#pragma once

#include "game/prelude.h"

namespace game {

// Gives the image on its object the picture of the present disaster: `disasters/<id>`.
class DisasterPicture : public Component {
 private:
  void OnEnable() override;
};

}  // namespace game
