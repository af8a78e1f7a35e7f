/*
 * Keeps reputation as two counters in the profile, collected and spent, whose difference is the
 * current balance. The short UpdateReputation changes those counters; the longer one calls it and
 * then sends the resulting balance to the backend currency. ResetReputation is an ordinary spend
 * through that longer path.
 */
#include "game/store/economy/reputation_handler.h"

#include "game/app_core/time/time_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/store/data_manager.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

int HighestLevel() { return Design().GetMaxPlayerRankAndLevel().Level; }

int NextLevel() { return SaturatingAdd(PlayerLevel(), 1); }

// Reputation never exceeds what the last level needs.
int CollectableOf(int amount) {
  if (ReputationHandler::PlayerIsAtMaxLevel()) return 0;
  // The cap applies just on the step into the highest level. If that level needs 500 and the
  // player has 450, collecting 100 adds 50; on earlier levels the full 100 counts.
  if (NextLevel() != HighestLevel()) return amount;
  return Clamp(ReputationHandler::GetReputationNeededForRankUp() - ReputationHandler::GetReputation(), 0, amount);
}

}  // namespace

int ReputationHandler::GetReputation() {
  return SaturatingSubtract(GetReputationCollected(), Profile().ReputationData.currency_spent);
}

int ReputationHandler::GetReputationCollected() { return Profile().ReputationData.currency_collected; }

// Gives 0 when the level table has no row for the next level.
int ReputationHandler::GetReputationNeededForRankUp() {
  const auto next = Design().PlayerLevelDataMap.Get(NextLevel());
  return next ? next->levelreputationrequirement : 0;
}

bool ReputationHandler::PlayerIsAtMaxLevel() { return PlayerLevel() == HighestLevel(); }

void ReputationHandler::UpdateReputation(int amount, bool collect) {
  if (amount <= 0) return;
  CurrencyDataResponse& account = Profile().ReputationData;
  if (collect) {
    AddToCounter(account.currency_collected, CollectableOf(amount));
  } else {
    // Spending is capped at what was collected, so the balance stops at zero: with 300 collected
    // and 250 spent, spending 100 stores 300, not 350.
    account.currency_spent = std::min(SaturatingAdd(account.currency_spent, amount), account.currency_collected);
  }
  account.updated_at = TimeManager::Now().ToString();
  GameLog::Log(fmt::format("Updated Reputation current total amount: {}", GetReputation()));
}

void ReputationHandler::UpdateReputation(int amount, bool collect, const std::string& reason,
                                         const std::string& location, const std::string& reasonDetails,
                                         Action onResolve) {
  // The profile must change first, because the balance sent below is read back from it. A
  // non-positive amount leaves the profile alone but still sends the balance.
  UpdateReputation(amount, collect);
  GameData::Currencies()
      ->Item(CurrencyTypes::Reputation)
      ->ForceBalance(GetReputation(), reason, location, reasonDetails, {}, {kNoOwner, [onResolve] { onResolve(); }});
}

void ReputationHandler::ResetReputation(int leftover) {
  // From 120 with a leftover of 20 this spends 100. A leftover at or above the balance spends
  // nothing.
  UpdateReputation(GetReputation() - leftover, false, PlayerDataUpdateReasons::Reset, "Initialization");
}

}  // namespace game
