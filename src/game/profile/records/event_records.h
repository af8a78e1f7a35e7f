#pragma once

#include "game/profile/records/mission_records.h"

namespace game {

// One department of the event hospital.
struct EventDepartmentProfileStatus {
  std::string id;
  int currentEvo = 1;
  bool upgrading = false;
  bool isPassiveMissionActive = false;
  int64_t upgradeStartTime = 0;  // A UTC file time.

  void Describe(Fields& fields);
};

// The player's progress in one live event.
struct MissionEventProfileData {
  bool SeenCurrentEventNarrative = false;
  bool SeenEventEndDialog = false;
  std::vector<std::string> EventEarnedRewards;
  OrderedMap<int, bool> SeenTodayEventStartPopUp;  // By event day.
  OrderedMap<std::string, std::shared_ptr<ProfileMissionData>> EventMissionStates;
  OrderedMap<std::string, std::shared_ptr<ProfilePassiveMissionData>> EventPassiveMissionStates;
  std::vector<std::shared_ptr<ProfileProcessingPassiveMissionData>> ListPassiveMissions;
  std::vector<std::shared_ptr<ProfileActiveMissionData>> ListMissions;
  std::vector<std::shared_ptr<ProfileActiveMissionData>> LockedMissions;  // Shown while their condition did not hold.
  OrderedMap<std::string, std::shared_ptr<EventDepartmentProfileStatus>> EventDepartments;
  int64_t EventScore = 0;

  bool HasMissionState(const std::string& missionId, bool passive) const;
  // These two add the mission's record when it has none.
  MissionStates& MissionStateOf(const std::string& missionId);
  PassiveMissionStates& PassiveMissionStateOf(const std::string& missionId);

  void Describe(Fields& fields);
};

NAMED_ENUM(StaffTrainingEventState, Ready, Active, Completed, Closed);

// The player's progress in one staff training event.
struct StaffTrainingEventProfileData {
  StaffTrainingEventState eventState = StaffTrainingEventState::Ready;
  int currentStepIndex = 0;
  int currentStepMissionIndex = 0;
  std::optional<std::string> currentMissionId;  // None between missions.
  MissionStates currentStepMissionState = MissionStates::Dormant;
  std::shared_ptr<ProfileActiveMissionData> currentActiveMissionData;
  PassiveMissionStates currentStepPassiveMissionState = PassiveMissionStates::Dormant;
  std::shared_ptr<ProfileProcessingPassiveMissionData> currentPassiveMissionData;
  bool animateMissionComplete = false;
  bool animateStepComplete = false;
  DateTime eventStartTime;
  DateTime lastMissionStartTime;
  DateTime lastMissionCompleteTime;
  bool requireCooldown = false;
  std::optional<std::string> nextMissionCooldownCompleteNotificationId;
  bool hasSeenIntroNarrative = false;
  std::vector<RowPtr<NarrativeDataEntry>> introNarratives;

  void Describe(Fields& fields);
};

}  // namespace game
