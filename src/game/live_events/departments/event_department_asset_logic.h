#pragma once

#include "game/prelude.h"

namespace game {

// Shows the art of an event department at its evolution level.
class EventDepartmentAssetLogic : public Component {
 public:
  bool IsLoaded = false;
  // Its asset was not found, so a load root stops waiting for it.
  bool HasFailed = false;
};

}  // namespace game
