#pragma once

#include "game/content_data/rows/surgery_enums.h"
#include "game/profile/records/saved_values.h"

namespace game {

// The result of one surgery.
struct ProfileSurgeryData {
  std::string missionId;
  OperationTypes type{};
  int difficulty = 0;
  bool failed = false;
  bool fromGrinding = false;
  float time = 0;  // Seconds.
  float timeLeft = 0;
  int finishLifePoints = 0;
  int errors = 0;
  // The three ratings, from 0 to 1.
  float speed = 0;
  float accuracy = 0;
  float efficiency = 0;
  int initialScore = 0;
  int lifePointsFinalScore = 0;
  int timeFinalScore = 0;
  int mistakesFinalScore = 0;
  int finalScore = 0;
  int reputationFinal = 0;

  void Describe(Fields& fields);
};

// The surgeries of one operation type.
struct ProfileSurgeryStatistics {
  int completed = 0;  // Won or lost.
  int failed = 0;
  int completedGrinding = 0;

  void Describe(Fields& fields);
};

// The progress of one time-management mission.
struct ProfileTimeManagementMissionData {
  ProfileTimeManagementMissionData() = default;
  ProfileTimeManagementMissionData(std::string id, int totalScore, std::string requestOrder, int completed);

  std::string missionId;
  int score = 0;  // Summed over all finished playthroughs.
  std::string lastRequestOrder;
  int playthroughs = 0;
  int completedPlaythroughs = 0;

  void Describe(Fields& fields);
};

}  // namespace game
