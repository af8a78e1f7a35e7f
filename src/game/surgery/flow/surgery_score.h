#pragma once

#include "game/profile/records/minigame_records.h"

namespace game {

// Rates and scores a finished surgery.
struct SurgeryScore {
  // Given a record with its outcome, times, life and errors, fills in the ratings, the points and the reputation.
  void Fill(ProfileSurgeryData& record) const;

  // Each fifth of the time between par and the limit costs 0.2.
  float calculateSpeed(const ProfileSurgeryData& record) const;
  float calculateAccuracy(const ProfileSurgeryData& record) const;
  float calculateEfficiency(const ProfileSurgeryData& record) const;
  int calculateReputation(const ProfileSurgeryData& record) const;

  float operationTime = 0;
  float parTime = 0;
  int difficultyLevel = 1;
  int surgeryActions = 0;
  std::vector<float> partEfficiencies;
  float lifeMultiplier = 0;
  float timeMultiplier = 0;
  float mistakeMultiplier = 0;
  float reputationMultiplier = 0;
  // While a campaign runs.
  std::optional<float> campaignFactor;
};

}  // namespace game
