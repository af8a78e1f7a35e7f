/*
 * Turns the outcome of a surgery into ratings from 0 to 1, points and reputation, all written back
 * into the same record. Fill keeps a strict order: the final score builds on the life, time and
 * mistake points, and reputation reads the final score, so it comes last.
 */
#include "game/surgery/flow/surgery_score.h"

#include "game/app_core/util/game_log.h"

namespace game {

void SurgeryScore::Fill(ProfileSurgeryData& record) const {
  record.speed = calculateSpeed(record);
  record.accuracy = calculateAccuracy(record);
  record.efficiency = calculateEfficiency(record);
  // A failed surgery leaves both fields as they came in, and the sum below still reads them.
  if (!record.failed) {
    record.lifePointsFinalScore = std::max(0, FloorToInt(lifeMultiplier * static_cast<float>(record.finishLifePoints)));
    record.timeFinalScore = std::max(0, FloorToInt(timeMultiplier * std::floor(record.timeLeft)));
  }
  record.mistakesFinalScore = FloorToInt(mistakeMultiplier * static_cast<float>(record.errors));
  record.initialScore = std::max(0, record.lifePointsFinalScore + record.timeFinalScore - record.mistakesFinalScore);
  record.finalScore = record.initialScore * difficultyLevel;
  record.reputationFinal = calculateReputation(record);
}

float SurgeryScore::calculateSpeed(const ProfileSurgeryData& record) const {
  if (record.failed) return 0;
  if (record.time <= parTime) return 1;
  // A started fifth costs the full 0.2: with par 60 and limit 110 a step is 10, so a time of 75
  // gives ceil(1.5) = 2 steps and a rating of 0.6.
  return Clamp01(1 - 0.2f * std::ceil((record.time - parTime) / ((operationTime - parTime) / 5)));
}

float SurgeryScore::calculateAccuracy(const ProfileSurgeryData& record) const {
  if (record.failed) return 0;
  // Without counted actions the rating is full, which also avoids dividing by zero.
  return surgeryActions < 1 ? 1 : Clamp01(1 - Fraction(record.errors, surgeryActions));
}

float SurgeryScore::calculateEfficiency(const ProfileSurgeryData& record) const {
  if (record.failed || partEfficiencies.empty()) return 0;
  const float sum = std::accumulate(partEfficiencies.begin(), partEfficiencies.end(), 0.0f);
  return Clamp01(sum / static_cast<float>(partEfficiencies.size()));
}

int SurgeryScore::calculateReputation(const ProfileSurgeryData& record) const {
  if (record.failed) return 0;
  const int earned = FloorToInt(reputationMultiplier * static_cast<float>(record.finalScore));
  if (!campaignFactor) return std::max(0, earned);
  // Rounds a second time, after the floor above: 7 earned at a factor of 1.5 gives 10.
  const int boosted = TruncateToInt(*campaignFactor * static_cast<float>(earned));
  GameLog::LogFormat("Campaign active! Reward was {0}, now its {1}", earned, boosted);
  return std::max(0, boosted);
}

}  // namespace game
