#pragma once

#include "game/backend_bridge/collections/base_game_data.h"
#include "game/content_data/rows/mission_enums.h"

namespace game {

// One currency of the wallet. Its amount is -1 while the wallet does not list it.
class GameCurrency : public CountableGameData<Currency, PlayerCurrency> {
 public:
  int FetchCurrentBalance() override;
  // Max, with an error logged, if its name is none of the game's currencies.
  CurrencyTypes CurrencyType() const;
  // Empty until the SDK has the picture.
  const std::string& ImageUrl() const { return _imageUrl; }

 private:
  void ReadRecord() override;
  void RequestChange(int amount, Text reason, Text location, Text reasonDetails, Text transactionId) override;

  std::string _imageUrl;
};

struct CurrencyExtensions {
  // None for a currency that missions do not pay.
  static MissionRewardType CurrencyMissionRewardType(CurrencyTypes currencyType);
};

// Of a screen's two currency pictures, the first is for hard currency and the second for any other.
auto CurrencyPicture(const auto& pictures, CurrencyTypes currency) {
  return pictures.at(currency == CurrencyTypes::HardCurrency ? 0 : 1);
}

}  // namespace game
