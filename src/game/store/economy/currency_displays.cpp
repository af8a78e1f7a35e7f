/*
 * Puts live balances and bundle prices on store widgets. The balance display subscribes to its
 * currency while enabled, and each change restarts a count that writes through ShowAmount, with a
 * separate routine flashing the amount spent. The price display reads its bundle once at start and
 * does not follow later changes.
 */
#include "game/store/economy/currency_displays.h"

#include "engine/animation/tween.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/store/store_support.h"

namespace game {

void CurrencyTopBarValueGetterBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _currency, _value, _tallyAnimationDuration, _spendAnimationLength);
  OPTIONAL_FIELDS(fields, _spendText);
}

void CurrencyTopBarValueGetterBehaviour::OnEnable() {
  const auto currency = GameData::Currencies()->Item(_currency);
  if (!currency) return;
  ShowAmount(currency->CurrentAmount());
  currency->OnBalanceChanged.AddUnique(this, &CurrencyTopBarValueGetterBehaviour::OnBalanceChanged);
}

// Currencies() is checked for null here, unlike in OnEnable, so disabling still works once the
// collection is gone.
void CurrencyTopBarValueGetterBehaviour::OnDisable() {
  Tween::CancelAll(this);
  ShowPart(_spendText, false);
  const auto currencies = GameData::Currencies();
  if (const auto currency = currencies ? currencies->Find(_currency) : nullptr)
    currency->OnBalanceChanged.RemoveAll(this);
}

void CurrencyTopBarValueGetterBehaviour::OnBalanceChanged(const PlayerCurrency& change) {
  // The previous flash must stop first, or its pending hide would cut the new one short.
  StopAllRoutines();
  ShowPart(_spendText, false);
  Tween::CancelAll(this);
  Tween::Value(
      this, 0.0f, 1.0f, _tallyAnimationDuration, [this, from = _shownAmount, to = change.currentBalance](float t) {
        ShowAmount(
            RoundHalfEvenToInt(std::lerp(static_cast<double>(from), static_cast<double>(to), static_cast<double>(t))));
      });
  if (change.delta < 0) StartRoutine(FlashSpent(-change.delta));
}

void CurrencyTopBarValueGetterBehaviour::ShowAmount(int amount) {
  _shownAmount = amount;
  _value->SetText(Constants::GetCultureLocalizedAmount(amount));
}

Routine CurrencyTopBarValueGetterBehaviour::FlashSpent(int amount) {
  WriteLabel(_spendText, Constants::GetCultureLocalizedAmount(amount));
  ShowPart(_spendText);
  co_await WaitSeconds(_spendAnimationLength);
  ShowPart(_spendText, false);
}

void ZeltPriceLoader::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _zeltItemKey, _costSprite, _costText, _currencySprite);
}

void ZeltPriceLoader::OnStart() {
  const auto bundle = GameData::Bundles()->Item(_zeltItemKey);
  if (!bundle) return;
  const store::Price price = store::PriceOf(*bundle);
  _costText->SetText(std::to_string(price.amount));
  _costSprite->SetPicture(CurrencyPicture(_currencySprite, price.currency));
}

}  // namespace game
