#pragma once

#include "game/content_data/rows/staff_training_event_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/records/event_records.h"

namespace game {

class StaffTrainingEventStatus;

namespace StaffTrainingEvent::Constants {

inline constexpr int DefaultMissionCooldownSeconds = 10;
inline constexpr const char* DownloadAdditionalAssetBundlesDescriptionKey =
    "StaffTraining/DownloadAdditionalAssetBundlesDescription";
inline constexpr const char* CooldownRemainingTimeKey = "StaffTraining/RemainingCooldownTime";
inline constexpr const char* EventRemainingTimeKey = "StaffTraining/EventRemainingTime";
inline constexpr const char* MainPopupAB = "StaffTrainingEventMainCanvasAB";
inline constexpr const char* MissionPopupAB = "StaffTrainingEventMissionCanvasAB";
inline constexpr const char* REASON_EVENT_REWARD = "Staff Training Event Reward";
inline constexpr const char* REASON_EVENT_MISSION_REWARD = "Staff Training Event Mission Reward";
inline std::vector<std::string> AllAssetBundles() { return {MainPopupAB, MissionPopupAB}; }

}  // namespace StaffTrainingEvent::Constants

// One step of a staff training event: its missions, and the staff member they lead to.
struct StepStatus {
  int MissionCount() const { return static_cast<int>(missions.size()); }

  RowPtr<StaffTrainingEventStepDataEntry> stepData;
  RowPtr<StaffDataEntry> staffData;
  std::vector<RowPtr<StaffTrainingEventMissionDataEntry>> missions;
};

// How a status reaches its owner.
class IEventManager {
 public:
  virtual ~IEventManager() = default;
  virtual void EventStateChanged(StaffTrainingEventStatus& status) = 0;
  virtual void SaveData(StaffTrainingEventStatus& status) = 0;
  virtual void GiveEventReward(StaffTrainingEventStatus& status, Action onComplete) = 0;
};

// The state machine of one staff training event, over its saved record: Ready, Active, Completed, Closed.
class StaffTrainingEventStatus : public std::enable_shared_from_this<StaffTrainingEventStatus> {
 public:
  // The row must have passed the manager's validation.
  StaffTrainingEventStatus(IEventManager& manager, RowPtr<StaffTrainingEventDataEntry> eventData,
                           std::shared_ptr<StaffTrainingEventProfileData> record, const DataManager& design);

  const std::string& EventId() const { return EventData->id; }
  StaffTrainingEventState EventState() const { return profileData->eventState; }
  bool IsOver() const { return EventState() >= StaffTrainingEventState::Completed; }

  // ---- Steps and missions. A step that does not exist is null.
  int TotalSteps() const { return static_cast<int>(_allStepStatuses.size()); }
  int CurrentStepIndex() const;
  int CompletedSteps() const { return CurrentStepIndex(); }
  int CompletedStepIndex() const;
  const StepStatus* GetStepStatus(int stepIndex) const;
  const StepStatus* CurrentStepStatus() const { return GetStepStatus(CurrentStepIndex()); }
  const StepStatus* CompletedStepStatus() const { return GetStepStatus(CompletedStepIndex()); }
  int CurrentStepTotalMissions() const { return CurrentStepStatus() ? CurrentStepStatus()->MissionCount() : 0; }
  int CompletedStepTotalMissions() const { return CompletedStepStatus() ? CompletedStepStatus()->MissionCount() : 0; }
  int CurrentStepMissionIndex() const;
  float CurrentStepProgress() const;
  float CompletedStepProgress() const { return CompletedStepIndex() < 0 ? 0 : 1; }
  float EventProgress() const;
  RowPtr<StaffTrainingEventMissionDataEntry> CurrentMissionData() const;
  bool TryGetPreviousMissionInfo(int& stepIndex, int& missionIndex, const StepStatus*& stepStatus) const;

  // ---- Times. What remains is the largest duration while the server's time is not known.
  TimeSpan EventDuration() const { return TimeSpan::FromDays(EventData->duration); }
  DateTime EventEndDate() const { return profileData->eventStartTime + EventDuration(); }
  TimeSpan EventRemainingTime() const;
  TimeSpan CurrentMissionTotalCooldown() const;
  DateTime CurrentMissionCooldownEndDate() const {
    return profileData->lastMissionCompleteTime + CurrentMissionTotalCooldown();
  }
  TimeSpan CurrentMissionRemainingCooldown() const;
  bool CurrentMissionRequireCooldown() const { return CurrentMissionRemainingCooldown() > TimeSpan::Zero(); }
  bool CanPlayCurrentMission() const;

  // ---- Changes
  void Initialize();
  void StartEvent();
  // Notices the end of the cooldown and of the event.
  void UpdateTimers();
  // Answers whether it raised the progress notice.
  bool UpdateStep();
  void CurrentMissionStarted();
  void CurrentMissionCompleted();
  // The player's claim of the final reward.
  void CompleteEvent(Action onComplete);
  void MissionAnimationComplete();
  void StepAnimationComplete();
  void ResetCurrentMissionProgress();
  void NotifyProgressUpdated();
  void TrySaveData();
  void SaveData();

  RowPtr<StaffTrainingEventDataEntry> EventData;
  std::shared_ptr<StaffTrainingEventProfileData> profileData;
  Event<std::shared_ptr<StaffTrainingEventStatus>> onProgressUpdated;

 private:
  bool UpdateCooldown();
  bool UpdateRemainingTime();
  void OnStepComplete();
  void OnEventComplete() { ChangeState(StaffTrainingEventState::Completed); }
  void ChangeState(StaffTrainingEventState state);

  std::vector<StepStatus> _allStepStatuses;
  IEventManager& _eventManager;
  bool _requireSave = false;
};

}  // namespace game
