/*
 * Lists the saved fields of the surgery and time-management records and builds the latter.
 */
#include "game/profile/records/minigame_records.h"

namespace game {

void ProfileSurgeryData::Describe(Fields& fields) {
  FIELDS(fields, initialScore, lifePointsFinalScore, timeFinalScore, mistakesFinalScore, finalScore, reputationFinal,
         missionId, type, difficulty, failed, fromGrinding, time, timeLeft, finishLifePoints, errors, speed, accuracy,
         efficiency);
}

// Lost surgeries are part of completed, so 5 completed with 2 failed means 3 won.
void ProfileSurgeryStatistics::Describe(Fields& fields) { FIELDS(fields, completed, failed, completedGrinding); }

// The last argument fills completedPlaythroughs only; playthroughs has no parameter and starts at
// 0.
ProfileTimeManagementMissionData::ProfileTimeManagementMissionData(std::string id, int totalScore,
                                                                   std::string requestOrder, int completed)
    : missionId(std::move(id)),
      score(totalScore),
      lastRequestOrder(std::move(requestOrder)),
      completedPlaythroughs(completed) {}

void ProfileTimeManagementMissionData::Describe(Fields& fields) {
  FIELDS(fields, missionId, score, lastRequestOrder, playthroughs, completedPlaythroughs);
}

}  // namespace game
