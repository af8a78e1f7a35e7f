#pragma once

#include "engine/ui/widgets.h"
#include "game/prelude.h"

namespace game {

// The logic of the SDK's engine-side age window.
class AgeGateHelper : public Component {
 public:
  // Takes the band "0-12", "13-15" or "16+". One below the required age is refused while blocking is on; otherwise the
  // band is saved, the age gate is passed and the window closes.
  void CheckAgeGate(const std::string& ageRange);
  void Describe(Fields& fields) override;

  Ref<Button> ageGateFirstChoiceButton;
  Ref<Button> ageGateSecondChoiceButton;
  Ref<Button> ageGateThirdChoiceButton;
  int retryCount = 0;

 private:
  // Its "#" stands for the required age.
  Ref<Text> refusalText;
};

}  // namespace game
