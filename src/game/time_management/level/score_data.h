#pragma once

namespace game::nursery {

// The figures of one play of a level.
struct ScoreData {
  int notPerfectSucceedRequests() const { return succeedRequests - perfectSucceedRequests; }
  int failedRequests() const { return finishedRequests - succeedRequests; }
  int finalScore() const { return difficultyMultiplier * (requestsScore + timeBonusScore); }
  // The mission's total, as far as its goal.
  int levelFinalScore() const { return std::min(initialLevelScore + finalScore(), levelGoalScore); }

  int requestsScore = 0;
  int timeBonusScore = 0;
  int difficultyMultiplier = 0;
  // What earlier plays have scored.
  int initialLevelScore = 0;
  int levelGoalScore = 0;
  int totalRequests = 0;
  int finishedRequests = 0;
  int succeedRequests = 0;
  // Those that left the baby happy.
  int perfectSucceedRequests = 0;
  int remainingTime = 0;
};

}  // namespace game::nursery
