#pragma once

#include "game/prelude.h"

namespace game {

// The player's reputation, kept in the profile and mirrored to the backend.
class ReputationHandler {
 public:
  // Collected minus spent.
  static int GetReputation();
  static int GetReputationCollected();
  static int GetReputationNeededForRankUp();
  static bool PlayerIsAtMaxLevel();
  // Changes the profile only.
  static void UpdateReputation(int amount, bool collect);
  static void UpdateReputation(int amount, bool collect, const std::string& reason, const std::string& location,
                               const std::string& reasonDetails = {}, Action onResolve = {});
  // Spends the reputation down to `leftover`.
  static void ResetReputation(int leftover);
};

}  // namespace game
