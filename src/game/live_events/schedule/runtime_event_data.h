#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/prelude.h"

namespace game {

class EventRewardsManager;
class RuntimeEventPlayerProgress;
struct MissionEventProfileData;

// The identity and time window of one scheduled live event.
struct RuntimeEventStatus {
  // Null, with an error logged, if the row's dates cannot be read.
  static std::shared_ptr<RuntimeEventStatus> From(RowPtr<EventScheduleDataEntry> row, const std::string& changeDayTime);

  bool HasStarted() const;
  bool HasExpired() const;
  bool IsActive() const { return HasStarted() && !HasExpired(); }
  // Whether the story has come far enough.
  bool CanBeStarted() const;
  TimeSpan ElapsedTime() const;
  TimeSpan RemainingTime() const;
  int CurrentDay() const { return ElapsedTime().Days(); }

  // The base id followed by the start date.
  std::string Id;
  std::string baseId;
  DateTime StartTime;
  DateTime EndTime;
  // An id without a row leaves a null.
  std::vector<RowPtr<NarrativeDataEntry>> eventNarrativesArray;
  RowPtr<EventScheduleDataEntry> EventData;
};

// One scheduled live event with the player's progress in it.
struct RuntimeEventData {
  // Loads what needs the design tables and the profile.
  void PostLoad();
  void ClearAllData();
  // Null before the event has begun for the player, and after its end screen.
  std::shared_ptr<MissionEventProfileData> Record() const;

  bool SeenCurrentEventNarrative() const;
  void SetSeenCurrentEventNarrative(bool seen);
  bool SeenEventEndDialog() const;
  void SetSeenEventEndDialog(bool seen);
  bool SeenTodayEventStartPopUp() const;
  void SetSeenTodayEventStartPopUp(bool seen);

  // Both show what they paid.
  int ClaimAllPendingRewards();
  bool ClaimReward(const std::string& rewardId);

  std::shared_ptr<RuntimeEventStatus> status;
  std::shared_ptr<RuntimeEventPlayerProgress> playerProgress;
  std::shared_ptr<EventRewardsManager> rewardsManager;
  RowPtr<EventScheduleDataEntry> eventScheduleData;
};

}  // namespace game
