#pragma once

#include "game/surgery/hud/surgery_hud_base.h"

namespace engine {
class Text;
}

namespace game {

// The small HUD of a quick-time event. Its clock stands still, and its damage has no cooldown.
class OperationQteHudLogic : public SurgeryHudBase {
 public:
  void Describe(Fields& fields) override;

  void setTime(float seconds);
  // Answers whether life ran out.
  bool InflictLifeDamage() { return Damage(); }
  void ShowOnTimeFeedback();

 private:
  Ref<Text> _surgeryTimerText;
  Ref<Text> _surgeryTimerTextShadow;
};

}  // namespace game
