/*
 * Lists the saved fields of the currency, consumable, spin, purchase and login records, and keeps
 * the daily advert count in step with its date.
 */
#include "game/profile/records/economy_records.h"

#include "engine/base/clock.h"
#include "game/backend_bridge/collections/game_data.h"

namespace game {

void CurrencyDataResponse::Describe(Fields& fields) {
  FIELDS(fields, id, user_id, type, currency_spent, currency_collected, created_at, updated_at);
}

std::string TransactionData::ToString() const {
  return fmt::format("Id: {}, Spent: {}, Collected: {}, TransactionId: {}, DM Version: {}, Created at: {}", id,
                     currency_spent, currency_collected, transactionId, dmVersion, created_at);
}

void TransactionData::Describe(Fields& fields) {
  FIELDS(fields, id, currency_spent, currency_collected, transactionId, dmVersion, created_at);
}

// Ignores the saved currentAmount and asks the backend each time, giving 0 when it has no such
// item.
int ConsumableDescriptor::Amount() const {
  const auto item = GameData::Items()->Item(consumableType);
  return item ? item->CurrentAmount() : 0;
}

std::string ConsumableDescriptor::ToString() const {
  return fmt::format("Amount: {}, lastUsedTime: {}, effectEnds: {}", Amount(),
                     DateTime::FromFileTimeUtc(lastUsedFileTime).ToString(),
                     DateTime::FromFileTimeUtc(effectEndFileTime).ToString());
}

void ConsumableDescriptor::Describe(Fields& fields) {
  FIELDS(fields, currentAmount, collected, spent, isPermament, effectAmountFloat, lastUsedFileTime, effectEndFileTime,
         consumableType);
}

void SpinHistory::Describe(Fields& fields) { FIELDS(fields, lastSpinDate, lastSpinNumber, lastSpinRewardIndex); }

void ProfileIapPurchasedData::Describe(Fields& fields) { FIELDS(fields, IapBundleId, TimesPurchased); }

// Call ResetCounterIfDayPassed first. With 3 adverts from yesterday, counting first gives 4 dated
// today, and the reset then no longer sees a new day.
void PositiveLoginPlayerData::IncrementAdsWatched() {
  AddToCounter(adsWatchedToday);
  lastTimeWatchedAd = Slot<Clock>().Today();
}

void PositiveLoginPlayerData::ResetCounterIfDayPassed() {
  // Date() cuts off the time of day, which SetLastTimeWatchedAd may have stored. Any different day
  // resets the count, also a later one after the clock was set back.
  if (lastTimeWatchedAd.Date() != Slot<Clock>().Today()) adsWatchedToday = 0;
}

void PositiveLoginPlayerData::Describe(Fields& fields) {
  FIELDS(fields, hospitalId, adsWatchedToday, lastTimeWatchedAd);
}

}  // namespace game
