#pragma once

#include "game/prelude.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

struct PlayerCurrency;

// The counter of CVs, which briefly shows what was spent.
class HRCVsValueGetterBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnEnable() override;
  void OnDisable() override;
  void CurrencyUpdate(const PlayerCurrency& currency);
  void ResetCurrencySpentAnimation();
  Routine CurrencySpentSequence();

  Ref<Text> _value;
  Ref<Text> _spendText;
  float _tallyAnimationDuration = 1;
  // The length of the spent label's animation.
  float _spendAnimLength = 1;
};

}  // namespace game
