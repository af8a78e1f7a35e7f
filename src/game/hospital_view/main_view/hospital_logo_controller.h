#pragma once

#include "game/prelude.h"

namespace game {

// Shows a hospital's logo on its building.
class HospitalLogoController : public Component {
 public:
  static Ref<HospitalLogoController> GetLogo(const std::string& hospitalId);
  void RefreshLogo();
};

}  // namespace game
