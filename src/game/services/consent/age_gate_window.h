#pragma once

#include "game/prelude.h"

namespace game {

class AgeGateHelper;

// The three age bands of the maker SDK's own age gate.
class AgeGateWindow : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnCreate() override;
  void FistButtonClicked();
  void SecondButtonClicked();
  void ThirdButtonClicked();

  Ref<AgeGateHelper> gateHelper;
};

}  // namespace game
