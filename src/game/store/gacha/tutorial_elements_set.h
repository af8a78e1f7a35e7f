#pragma once

#include "game/prelude.h"

namespace game {

// The objects that change while a screen is in its tutorial mode.
class TutorialElementsSet {
 public:
  void Describe(Fields& fields);
  void OnAwake() { SetEnabled(_enabled); }
  void SetEnabled(bool value);

 private:
  std::vector<Ref<Object>> _toDisableWhenActive, _toEnableWhenActive;
  std::vector<Ref<Object>> _toDisableIntractableWhenActive, _toEnableIntractableWhenActive;
  bool _initialized = false;
  bool _enabled = false;
};

}  // namespace game
