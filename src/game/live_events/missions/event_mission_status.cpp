/*
 * Works out a passive mission's run times from its saved record, and picks the event reputation
 * out of a mission's rewards.
 */
#include "game/live_events/missions/event_mission_status.h"

#include "engine/base/text.h"
#include "game/app_core/time/time_manager.h"
#include "game/missions/story/mission_manager.h"

namespace game {

bool EventMissionStatusBase::ReadTimes(TimeSpan& timePassed, TimeSpan& timeTotal) const {
  const auto record = PassiveRecord();
  const double seconds = CycleTime().TotalSeconds();
  // The bonus shortens the cycle: 100 seconds with a factor of 0.2 leave 80.
  timeTotal = TimeSpan::FromSeconds(seconds - seconds * (record ? record->totalEmpathySkillBonusFactor : 0));
  timePassed = IsCompletedWaitPrize() ? timeTotal : TimeSpan::Zero();
  if (!IsProcessing() || !record) return false;
  // Capped at the total, so the equality below holds however long ago the time ran out.
  timePassed = std::min(TimeManager::Now() - record->startTime, timeTotal);
  return timePassed == timeTotal;
}

std::vector<int> MissionEvent::MissionStatus::EventReputationRewards() const {
  std::vector<int> amounts;
  // Types and amounts pair up by index, and the shorter list sets the end.
  for (size_t i = 0; i < std::min(missionData->missionrewardtype.size(), missionData->missionrewardamount.size());
       ++i) {
    if (!EqualsIgnoreCase(missionData->missionrewardtype[i], "EventReputation")) continue;
    amounts.push_back(
        MissionManager::ParseRewardAmount(MissionRewardType::EventReputation, missionData->missionrewardamount[i]));
  }
  return amounts;
}

}  // namespace game
