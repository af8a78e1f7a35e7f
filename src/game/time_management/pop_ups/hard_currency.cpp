/*
 * Looks up the player's hard currency and its balance in the backend's data, and subscribes
 * handlers to the backend's user data errors.
 */
#include "game/time_management/pop_ups/hard_currency.h"

#include "game/backend_bridge/collections/game_data.h"
#include "game/maker_sdk/nexaro.h"

namespace game::nursery {

std::shared_ptr<GameCurrency> HardCurrency() {
  const auto currencies = GameData::Currencies();
  return currencies ? currencies->Find(CurrencyTypes::HardCurrency) : nullptr;
}

int HardCurrencyBalance() {
  const auto currency = HardCurrency();
  // A negative amount counts as 0.
  return currency ? std::max(currency->CurrentAmount(), 0) : 0;
}

// The currency must exist, because its id is the key into the wallet.
int HardCurrencyBalanceAfterUpdate() {
  return Nexaro::Instance()->PlayerData.Wallet.GetCurrencyBalance(HardCurrency()->Id());
}

void ListenToRefusals(const Action& handler) {
  const auto sdk = Nexaro::Instance();
  // The subscription is filed under the owner of the handler's first entry, so an empty handler is
  // turned away before `front()`.
  if (sdk && handler)
    sdk->UserDataCallbacks.OnUserDataError.Add(handler.Handlers().front().owner.Target(), [handler] { handler(); });
}

}  // namespace game::nursery
