#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/hospital_records.h"

namespace game {

NAMED_ENUM(MissionStates, Dormant, InList, ActiveHidden, CompletedWaitPrize, Completed, Killed, FailedGrind);
NAMED_ENUM(PassiveMissionStates, Dormant, InList, Processing, CompletedWaitPrize, Killed);
NAMED_ENUM(ProgressiveMissionStates, Dormant, InList, FailedWaitDismiss, CompletedWaitPrize, Failed, Completed);
NAMED_ENUM(DisasterState, Unactive, InPreparation, Active, WaitingForReward, WaitingForFailureConfirmation,
           CompletedSuccesfully, CompletedWithFailure, WaitingForReputation);

// The lasting state of one story or event mission.
struct ProfileMissionData {
  int repeatTimes = 0;
  int64_t nextTimeToRepeatTicks = 0;
  MissionStates missionState = MissionStates::Dormant;

  DateTime nextTimeToRepeat() const { return DateTime(nextTimeToRepeatTicks); }
  void SetNextTimeToRepeat(DateTime time) { nextTimeToRepeatTicks = time.Ticks(); }

  void Describe(Fields& fields);
};

// The lasting state of one passive mission.
struct ProfilePassiveMissionData {
  PassiveMissionStates passiveMissionState = PassiveMissionStates::Dormant;

  void Describe(Fields& fields);
};

// The lasting state of one progressive mission.
struct ProfileProgressiveMissionData {
  ProgressiveMissionStates missionState = ProgressiveMissionStates::Dormant;

  void Describe(Fields& fields);
};

// What the records of running missions of every kind have in common.
struct ProfileMissionDataBase {
  static constexpr int kStaffSlots = 9;

  virtual ~ProfileMissionDataBase() = default;

  std::string id;
  std::vector<int> staffIds = std::vector<int>(kStaffSlots, kNoStaff);
  float totalStaffSkillBonusFactor = 0;
  float totalEmpathySkillBonusFactor = 0;

  void Describe(Fields& fields);
};

// A listed or hidden story mission, or an event or disaster mission played like one.
struct ProfileActiveMissionData : ProfileMissionDataBase {
  int displayedIterations = 0;  // How often the start narrative was shown.
  int initialAmount = 0;        // The objective's value at activation.
  DateTime startedTime;
  int objectiveProgress = 0;

  void Describe(Fields& fields);
};

// A listed passive mission.
struct ProfileProcessingPassiveMissionData : ProfileMissionDataBase {
  DateTime startTime;
  int roomNumber = 0;  // The occupied department; 0 for none.

  void Describe(Fields& fields);
};

// A listed side task.
struct ProfileActiveSecondaryMissionData : ProfileMissionDataBase {
  int initialAmount = 0;
  int objectiveProgress = 0;
  MissionStates missionState = MissionStates::Dormant;
  // The indexes drawn into the row's text variants and its three lists of surgery parts.
  int textToUseNumber = 0;
  int operation1Number = 0;
  int operation2Number = 0;
  int operation3Number = 0;
  bool runningTimer = false;
  int64_t startDate = 0;  // UTC file times.
  int64_t endDate = 0;

  void Describe(Fields& fields);
};

// A listed daily mission.
struct ProfileActiveDailyMissionData : ProfileMissionDataBase {
  int initialAmount = 0;
  int objectiveProgress = 0;
  MissionStates missionState = MissionStates::Dormant;

  void Describe(Fields& fields);
};

// The running mission of a grind room.
struct ProfileActiveGrindMissionData : ProfileMissionDataBase {
  int initialAmount = 0;
  int objectiveProgress = 0;
  MissionStates missionState = MissionStates::Dormant;
  int textToUseNumber = 0;
  int operation1Number = 0;
  int operation2Number = 0;
  int operation3Number = 0;
  DateTime startTime;
  int roomNumber = 0;
  DepartmentType departmentType = DepartmentType::NONE;
  GrindRoomState roomState = GrindRoomState::StartCycle;
  DateTime endCycletime;
  DateTime grindMaxTimeWaiting;  // The deadline.

  void Describe(Fields& fields);
};

// A listed progressive mission.
struct ProfileActiveProgressiveMissionData : ProfileMissionDataBase {
  int initialAmount = 0;
  int objectiveProgress = 0;
  ProgressiveMissionStates missionState = ProgressiveMissionStates::Dormant;
  DateTime startTime;

  void Describe(Fields& fields);
};

// One mission of a running disaster.
struct DisasterMissionStatus {
  std::string id;
  MissionStates missionState = MissionStates::Dormant;
  std::string missionDataID;
  std::shared_ptr<ProfileActiveMissionData> profileActiveData;

  // A new story-mission row made from the disaster mission's, so that it can be treated like one; null without a row.
  std::shared_ptr<MissionDataEntry> GetMissionDataEntriesData() const;

  void Describe(Fields& fields);
};

// One disaster of one hospital.
struct DisasterStatus {
  std::string id;
  DisasterState status = DisasterState::Unactive;
  DateTime preparationTimeEnding;
  DateTime disasterTimeEnding;
  int currentMissionindex = -1;
  std::vector<std::shared_ptr<DisasterMissionStatus>> currentMissionStatuses;
  std::vector<RowPtr<DisasterNarrativeDataEntry>> startNarratives;
  std::vector<RowPtr<DisasterNarrativeDataEntry>> failureEndNarratives;
  std::vector<RowPtr<DisasterNarrativeDataEntry>> successEndNarratives;

  bool IsDisasterInList() const;
  bool IsDisasterFinished() const;
  int GetMissionsCompleted() const;

  void Describe(Fields& fields);
};

}  // namespace game
