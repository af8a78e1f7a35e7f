/*
 * Gathers the reason strings recorded with wallet and inventory changes; the top-up pop-up, for
 * example, passes TopUpPurchase with both the hard currency it takes and the soft currency it
 * gives.
 */
#pragma once

#include "game/prelude.h"

namespace game {

// The game's own reasons for wallet and inventory changes.
struct CrvPlayerDataHelper {
  static constexpr const char* EventEnded = "Event Ended";
  static constexpr const char* Donation = "Donation";
  static constexpr const char* Subscription = "Subscription";
  static constexpr const char* MicroRush = "Micro Rush";
  static constexpr const char* MicroReset = "Micro Reset";
  static constexpr const char* TimeBuy = "Time Buy";
  static constexpr const char* TopUpPurchase = "Top Up Purchase";
  static constexpr const char* PositiveLoginRefill = "Positive Login Refill";
};

}  // namespace game
