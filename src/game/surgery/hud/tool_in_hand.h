#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

class OperationHudLogic;

// Carries the picture of the chosen tool over the patient. Its `_tools` are named after the tools, and its animator's
// "Working" holds while the button is down.
class ToolInHand : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnLateUpdate() override;

  Ref<OperationHudLogic> _hud;
  Ref<Animator> _animator;
  std::vector<Ref<Object>> _tools;
};

}  // namespace game
