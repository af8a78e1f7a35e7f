/*
 * Notes when each purchase began, by key, in one shared object that can be asked after the card
 * that started it is gone.
 */
#include "game/staff/lookup/pending_purchases.h"

#include "game/app_core/util/constants.h"
#include "game/maker_sdk/nexaro.h"

namespace game {

bool PendingPurchases::IsWaiting(const std::string& key) {
  const float* start = Slot<PendingPurchases>()._startTimes.Find(key);
  // Unscaled time keeps the limit running when the game clock is paused.
  return start && Time().unscaledNow - *start < Constants::ENDPOINT_TIME_LIMIT;
}

void PendingPurchases::Begin(const std::string& key) {
  PendingPurchases& pending = Slot<PendingPurchases>();
  pending._startTimes.Set(key, Time().unscaledNow);
  // AddUnique keeps repeated purchases from stacking handlers; one error clears every key.
  Nexaro::Instance()->GameDataCallbacks.OnNexaroGameDataError.AddUnique(&pending, &PendingPurchases::OnBackendError);
  Nexaro::Instance()->UserDataCallbacks.OnUserDataError.AddUnique(&pending, &PendingPurchases::OnBackendError);
}

void PendingPurchases::End(const std::string& key) { Slot<PendingPurchases>()._startTimes.Remove(key); }

}  // namespace game
