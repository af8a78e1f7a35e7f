/*
 * Ties an item to the SDK's inventory: balances are read from it, and changes are sent to it as
 * additions or subtractions.
 */
#include "game/backend_bridge/collections/game_item.h"

#include "game/backend_bridge/collections/game_data.h"
#include "game/maker_sdk/nexaro.h"

namespace game {

int GameItem::FetchCurrentBalance() {
  _currentAmount = Nexaro::Instance()->PlayerData.Inventory.GetItemAmount(_id);
  return CurrentAmount();
}

bool GameItem::HasItem() const { return Nexaro::Instance()->PlayerData.Inventory.InventoryHasItem(_id); }

std::shared_ptr<GameBundle> GameItem::Bundle() {
  // A failed lookup is not remembered, so the next call searches again.
  if (!_gameBundle) _gameBundle = GameData::Bundles()->Item(_name);
  return _gameBundle;
}

void GameItem::ReadRecord() {
  CountableGameData::ReadRecord();
  // The new record may carry another name, so the bundle has to be looked up afresh.
  _gameBundle = nullptr;
}

void GameItem::RequestChange(int amount, Text reason, Text location, Text reasonDetails, Text transactionId) {
  GameTrace::LogAnalytics(amount > 0 ? "Inventory.Add" : "Inventory.Subtract", amount, reason, location, reasonDetails,
                          transactionId);
  const Inventory& inventory = Nexaro::Instance()->PlayerData.Inventory;
  if (amount > 0) {
    inventory.Add(_id, amount, reason, location, reasonDetails, transactionId);
  } else {
    // Subtract gets the amount without its sign: -5 becomes 5, and the lowest int saturates to the
    // highest instead of overflowing. A change of 0 also comes here.
    inventory.Subtract(_id, SaturatingSubtract(0, amount), reason, location, reasonDetails, transactionId);
  }
}

}  // namespace game
