/*
 * Ties a currency's wrapper to the SDK's wallet: balances are read from it by id, and a signed
 * change is split into an add or a subtract request. The stored amount is not touched by a
 * request; it follows once the update arrives.
 */
#include "game/backend_bridge/collections/game_currency.h"

#include "game/maker_sdk/nexaro.h"

namespace game {

int GameCurrency::FetchCurrentBalance() {
  return _currentAmount = Nexaro::Instance()->PlayerData.Wallet.GetCurrencyBalance(_id);
}

CurrencyTypes GameCurrency::CurrencyType() const {
  // The enumerator is matched by the record's name, so renaming either side breaks the link.
  if (const auto type = EnumFromName<CurrencyTypes>(_name)) return *type;
  GameLog::LogErrorFormat("[BACKEND] Unknown currency name {0}", _name);
  return CurrencyTypes::Max;
}

void GameCurrency::ReadRecord() {
  CountableGameData::ReadRecord();
  _imageUrl = Data->GetImagePath();
}

void GameCurrency::RequestChange(int amount, Text reason, Text location, Text reasonDetails, Text transactionId) {
  GameTrace::LogAnalytics(amount > 0 ? "Wallet.Add" : "Wallet.Subtract", amount, reason, location, reasonDetails,
                          transactionId);
  const Wallet& wallet = Nexaro::Instance()->PlayerData.Wallet;
  if (amount > 0) {
    wallet.Add(_id, amount, reason, location, reasonDetails, transactionId);
  } else {
    // The wallet takes a positive amount, so -30 is sent as 30. Saturating keeps the lowest int,
    // which has no positive counterpart, from overflowing.
    wallet.Subtract(_id, SaturatingSubtract(0, amount), reason, location, reasonDetails, transactionId);
  }
}

MissionRewardType CurrencyExtensions::CurrencyMissionRewardType(CurrencyTypes currencyType) {
  switch (currencyType) {
    case CurrencyTypes::SoftCurrency: return MissionRewardType::SoftCurrency;
    case CurrencyTypes::HardCurrency: return MissionRewardType::HardCurrency;
    case CurrencyTypes::Reputation: return MissionRewardType::Reputation;
    default: return MissionRewardType::None;
  }
}

}  // namespace game
