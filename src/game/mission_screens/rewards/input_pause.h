#pragma once

#include "game/app_core/input/input_manager.h"

namespace game {

// Keeps all input off for as long as it lives, so that a routine that is stopped cannot leave it off.
class InputPause {
 public:
  InputPause() { _input->DeactivateInput(); }
  InputPause(const InputPause&) = delete;
  ~InputPause() {
    if (_input) _input->ActivateInput();
  }

 private:
  Ref<InputManager> _input = InputManager::Instance();
};

}  // namespace game
