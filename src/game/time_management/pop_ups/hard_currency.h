#pragma once

#include "game/backend_bridge/collections/game_currency.h"

namespace game::nursery {

// Null while there is no backend data.
std::shared_ptr<GameCurrency> HardCurrency();
// 0 without the currency.
int HardCurrencyBalance();
// For a listener to the balance, which runs before the currency itself knows.
int HardCurrencyBalanceAfterUpdate();
// Subscribes to the backend's refusals, for which no purchase's own answer ever comes.
void ListenToRefusals(const Action& handler);

}  // namespace game::nursery
