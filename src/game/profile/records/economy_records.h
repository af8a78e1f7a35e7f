#pragma once

#include "game/content_data/rows/item_enums.h"
#include "game/profile/records/saved_values.h"

namespace game {

// The lifetime account of one currency.
struct CurrencyDataResponse {
  int id = 0;
  std::optional<std::string> user_id;
  std::optional<std::string> type;
  int currency_spent = 0;
  int currency_collected = 0;
  std::optional<std::string> created_at;
  std::optional<std::string> updated_at;

  // Zeroes the two amounts.
  void Clear() { currency_spent = currency_collected = 0; }

  void Describe(Fields& fields);
};

// One entry of the transaction log of older saves.
struct TransactionData {
  int id = 0;
  int currency_spent = 0;
  int currency_collected = 0;
  std::string transactionId;
  int dmVersion = 0;
  std::string created_at;

  std::string ToString() const;

  void Describe(Fields& fields);
};

// The player's use of one kind of consumable, and its running effect.
struct ConsumableDescriptor {
  ConsumableDescriptor() = default;
  explicit ConsumableDescriptor(ConsumableType type) : consumableType(type) {}

  int currentAmount = 0;  // Only kept for the saved format; see Amount().
  int collected = 0;
  int spent = 0;
  bool isPermament = false;
  float effectAmountFloat = 0;
  int64_t lastUsedFileTime = 0;  // 0 when never.
  int64_t effectEndFileTime = 0;
  ConsumableType consumableType{};

  // The backend's balance of the item named after the type.
  int Amount() const;
  std::string ToString() const;

  void Describe(Fields& fields);
};

// The player's turns of the spin wheel.
struct SpinHistory {
  DateTime lastSpinDate;
  int lastSpinNumber = 0;
  int lastSpinRewardIndex = 0;

  void Describe(Fields& fields);
};

// How often a real-money bundle was bought, as older saves counted it.
struct ProfileIapPurchasedData {
  ProfileIapPurchasedData() = default;
  ProfileIapPurchasedData(std::string bundleId, int timesBought)
      : IapBundleId(std::move(bundleId)), TimesPurchased(timesBought) {}

  std::string IapBundleId;
  int TimesPurchased = 0;

  void Describe(Fields& fields);
};

// The bonus adverts of the login summary watched for one hospital. Days are the device's local ones.
struct PositiveLoginPlayerData {
  PositiveLoginPlayerData() = default;
  PositiveLoginPlayerData(std::string id, int adsWatched, DateTime lastWatched)
      : hospitalId(std::move(id)), adsWatchedToday(adsWatched), lastTimeWatchedAd(lastWatched) {}

  std::string hospitalId;
  int adsWatchedToday = 0;
  DateTime lastTimeWatchedAd;

  void IncrementAdsWatched();
  void ResetCounterIfDayPassed();
  void SetLastTimeWatchedAd(DateTime time) { lastTimeWatchedAd = time; }

  void Describe(Fields& fields);
};

}  // namespace game
