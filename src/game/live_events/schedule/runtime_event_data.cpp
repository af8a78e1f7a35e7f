/*
 * Gives a scheduled event its times, its rewards and the player's progress. From turns a row into
 * a status, and PostLoad then creates the rewards manager and the progress, so it has to run
 * before rewards are claimed. What the player has seen is kept in the profile's record, which is
 * looked up anew on each call and may be missing.
 */
#include "game/live_events/schedule/runtime_event_data.h"

#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/live_events/event_support.h"
#include "game/live_events/rewards/event_rewards_manager.h"

namespace game {

using namespace live;

std::shared_ptr<RuntimeEventStatus> RuntimeEventStatus::From(RowPtr<EventScheduleDataEntry> row,
                                                             const std::string& changeDayTime) {
  // With a change time of 06:00, dates from 5 to 12 March run from 06:00 on the 5th to 06:00 on
  // the 12th. Trim removes the trailing space if no time is set.
  const auto start = DateTime::Parse(Trim(row->startdate + " " + changeDayTime));
  const auto end = DateTime::Parse(Trim(row->enddate + " " + changeDayTime));
  if (!start || !end) {
    GameLog::LogErrorFormat("The event [{0}] is skipped, because its dates cannot be read", row->id);
    return nullptr;
  }
  return std::make_shared<RuntimeEventStatus>(RuntimeEventStatus{
      .Id = row->id, .baseId = BaseIdOf(row->id), .StartTime = *start, .EndTime = *end, .EventData = row});
}

bool RuntimeEventStatus::HasStarted() const { return StartTime < TimeManager::Now(); }

bool RuntimeEventStatus::HasExpired() const { return EndTime < TimeManager::Now(); }

bool RuntimeEventStatus::CanBeStarted() const {
  const auto mission = Profile().MissionStates.Get(EventData->missionidtostart);
  // A mission without a state in the profile counts as not done.
  return mission && mission->missionState == MissionStates::Killed && Profile().WorldMapUnlocked;
}

// An event that is over gives the largest span. One that starts in two hours gives minus two
// hours.
TimeSpan RuntimeEventStatus::ElapsedTime() const {
  return !IsActive() && HasStarted() ? TimeSpan::MaxValue() : TimeManager::Now() - StartTime;
}

// The reverse: an event still to come gives the smallest span, and one that ended two hours ago
// gives minus two hours.
TimeSpan RuntimeEventStatus::RemainingTime() const {
  return !IsActive() && !HasExpired() ? TimeSpan::MinValue() : EndTime - TimeManager::Now();
}

void RuntimeEventData::PostLoad() {
  // Cleared so that loading again does not list the narratives twice.
  status->eventNarrativesArray.clear();
  for (const std::string& id : eventScheduleData->narrativeids)
    status->eventNarrativesArray.push_back(Design().NarrativeDataMap.Get(id));
  // Handlers added to an earlier manager are lost with it, so this must not run on an event that
  // has been started.
  rewardsManager = std::make_shared<EventRewardsManager>();
  ClearAllData();
}

void RuntimeEventData::ClearAllData() {
  // The progress comes first, because the manager is set up from it.
  playerProgress = std::make_shared<RuntimeEventPlayerProgress>(status->Id);
  rewardsManager->Initialize(status, *playerProgress);
}

// Null until the event is first started, and again once its progress is reset.
std::shared_ptr<MissionEventProfileData> RuntimeEventData::Record() const {
  return Profile().ProfileMissionEventData.Get(status->Id);
}

bool RuntimeEventData::SeenCurrentEventNarrative() const {
  if (const auto record = Record()) return record->SeenCurrentEventNarrative;
  GameLog::LogWarningFormat("Unable to retrieve SeenCurrentEventNarrative for event {0}. No data stored for profile",
                            status->Id);
  return false;
}

void RuntimeEventData::SetSeenCurrentEventNarrative(bool seen) {
  if (const auto record = Record()) record->SeenCurrentEventNarrative = seen;
}

bool RuntimeEventData::SeenEventEndDialog() const {
  if (const auto record = Record()) return record->SeenEventEndDialog;
  GameLog::LogWarningFormat("Unable to retrieve SeenEventEndDialog for event {0}. No data stored for profile",
                            status->Id);
  // Without a record the screen counts as seen, whereas the narrative above counts as unseen.
  return true;
}

void RuntimeEventData::SetSeenEventEndDialog(bool seen) {
  if (const auto record = Record()) record->SeenEventEndDialog = seen;
}

bool RuntimeEventData::SeenTodayEventStartPopUp() const {
  const auto record = Record();
  return record && record->SeenTodayEventStartPopUp.Contains(status->CurrentDay());
}

void RuntimeEventData::SetSeenTodayEventStartPopUp(bool seen) {
  if (const auto record = Record()) {
    // Stored by day, so the next day of the event starts out unseen.
    record->SeenTodayEventStartPopUp.Set(status->CurrentDay(), seen);
  } else {
    GameLog::LogErrorFormat(
        "Unable to set Seen Today's Event Start PopUp value because there is no info for eventId [{0}]", status->Id);
  }
}

int RuntimeEventData::ClaimAllPendingRewards() {
  const int count = rewardsManager->ClaimAllPendingRewards();
  GameLog::LogFormat("Event Rewards Given: {0}", count);
  return count;
}

bool RuntimeEventData::ClaimReward(const std::string& rewardId) {
  const bool given = rewardsManager->ClaimRewardAndsShowPopUp(rewardId);
  if (given) {
    GameLog::LogFormat("Event Reward Given: {0}", rewardId);
  } else {
    GameLog::LogErrorFormat("Event Reward NOT Given: {0}", rewardId);
  }
  return given;
}

}  // namespace game
