#pragma once

#include "game/prelude.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

// A badge that shows a staff bonus as a whole percentage.
class StaffBoostHUDHandler : public Component {
 public:
  void Describe(Fields& fields) override;

  // Takes a fraction; without a bonus the badge is hidden.
  void set(float rewardValue);
  void hide();
  void ShowExtraBoostHighlightContainer(bool state);

 private:
  Ref<Text> _boostRewardValue;
  Ref<Object> _boostRewardContainer;
  Ref<Object> _extraBoostHighlightContainer;
};

}  // namespace game
