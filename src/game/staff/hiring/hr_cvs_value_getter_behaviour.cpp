/*
 * Keeps a label in step with the player's CV balance while the component is enabled. Enabling
 * writes the balance at once and subscribes to its changes; a change then counts the label to the
 * new balance, and a drop also shows the amount spent for a while. Disabling ends the
 * subscription.
 */
#include "game/staff/hiring/hr_cvs_value_getter_behaviour.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/widgets/custom_tweener_manager.h"
#include "game/backend_bridge/collections/game_data.h"

namespace game {

namespace {

// Null until the wallet has arrived, and once it is gone.
std::shared_ptr<GameCurrency> Cvs() {
  const auto currencies = GameData::Currencies();
  return currencies ? currencies->Find(CurrencyTypes::CvCurrency) : nullptr;
}

}  // namespace

void HRCVsValueGetterBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _value, _spendText, _tallyAnimationDuration, _spendAnimLength);
}

void HRCVsValueGetterBehaviour::OnEnable() {
  ResetCurrencySpentAnimation();
  const auto cvs = Cvs();
  if (!cvs) return;
  _value->SetText(Constants::GetCultureLocalizedAmount(cvs->CurrentAmount()));
  cvs->OnBalanceChanged.AddUnique(this, &HRCVsValueGetterBehaviour::CurrencyUpdate);
}

void HRCVsValueGetterBehaviour::OnDisable() {
  if (const auto cvs = Cvs()) cvs->OnBalanceChanged.RemoveAll(this);
}

void HRCVsValueGetterBehaviour::CurrencyUpdate(const PlayerCurrency& currency) {
  // Reset comes first, since the routine of an earlier spend would otherwise still be waiting and
  // would hide the label too soon for this one.
  ResetCurrencySpentAnimation();
  CustomTweenerManager::Instance()->StopAnimations(_value);
  CustomTweenerManager::Instance()->ExecuteNumericTextAnimation(_value, currency.currentBalance,
                                                                _tallyAnimationDuration);
  // A gain ends here; a delta of -30 goes on and shows 30.
  if (currency.delta >= 0) return;
  _spendText->SetText(Constants::GetCultureLocalizedAmount(-currency.delta));
  StartRoutine(CurrencySpentSequence());
}

void HRCVsValueGetterBehaviour::ResetCurrencySpentAnimation() {
  StopAllRoutines();
  _spendText->SetActive(false);
}

Routine HRCVsValueGetterBehaviour::CurrencySpentSequence() {
  _spendText->SetActive(true);
  co_await WaitSeconds(_spendAnimLength);
  _spendText->SetActive(false);
}

}  // namespace game
