#pragma once

#include "game/backend_bridge/collections/base_game_data.h"

namespace game {

// One item of the inventory. An item that the inventory does not list has the amount 0.
class GameItem : public CountableGameData<Item, PlayerItem> {
 public:
  int CurrentAmount() const override { return std::max(_currentAmount, 0); }
  int FetchCurrentBalance() override;
  bool HasItem() const;
  // The bundle of the same name; null, with an error logged, if there is none.
  std::shared_ptr<GameBundle> Bundle();

 protected:
  void ReadRecord() override;

 private:
  void RequestChange(int amount, Text reason, Text location, Text reasonDetails, Text transactionId) override;

  std::shared_ptr<GameBundle> _gameBundle;
};

}  // namespace game
