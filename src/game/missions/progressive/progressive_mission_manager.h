#pragma once

#include "game/app_core/singleton.h"
#include "game/missions/progressive/progressive_mission_status.h"

namespace game {

// Runs each hospital's chain of timed missions, one at a time and in the order of their table.
class ProgressiveMissionManager : public Singleton<ProgressiveMissionManager> {
 public:
  using Record = std::shared_ptr<ProfileActiveProgressiveMissionData>;

  void Describe(Fields& fields) override;

  void StartMissionData();
  void ResetMissions();
  // Lists the active hospital's next mission, and answers whether it did.
  bool CheckNewMissionsActivation();
  // Answers whether any mission failed or completed.
  bool CheckMissionsCompletion(bool fromStartGame);
  void CheckMissionActivationByPlayerLevel(int level);
  void CompleteMissionClaim(const std::string& id);
  void FailMissionClaim(const std::string& id);
  void ReduceProgressMissionTimer() {}

  std::vector<Record> GetInListMissions(const std::string& hospitalId) const;
  int MissionsReadyToClaim(const std::string& hospitalId) const;
  float GetProgress(const ProfileActiveProgressiveMissionData& record) const;
  // Negative once over, and zero for a mission that is not listed.
  TimeSpan GetMissionTimeRemaining(const std::string& id) const;
  DateTime GetMissionEndTime(const std::string& id) const;
  bool IsMissionTimerActive(const std::string& id) const { return GetMissionTimeRemaining(id) > TimeSpan::Zero(); }
  bool IsMissionInState(const std::string& id, ProgressiveMissionStates state) const;
  bool IsMissionActive(const std::string& id) const;
  bool IsMissionWaitingDismissOrClaim(const std::string& id) const;
  bool MissionMeetRequirements(const std::string& id) const;
  // The first mission that still waits for its requirements; empty if there is none.
  std::string GetNextUpcomingProgressMissionId(const std::string& hospitalId) const;
  bool IsAnyProgressiveMissionRunning(const std::string& hospitalId) const;
  bool IsAnyProgressiveMissionActive(const std::string& hospitalId) const;
  bool MissionHasBeenSeen(const std::string& id) const;
  bool MissionHasBeenCompleted(const std::string& id) const;
  bool MissionHasBeenKilled(const std::string& id) const;
  bool MissionHasBeenFailed(const std::string& id) const;
  static bool CanBeActivated(const ProgressiveMissionStatus& status);
  static bool IsMissionBlockedByPlayerLevel(const ProgressiveMissionStatus& status);
  bool IsMissionBlockedByPlayerLevel(const std::string& id) const;

  int maxListMissions = 1;
  OrderedMap<std::string, std::shared_ptr<ProgressiveMissionStatus>> missionStatus;

 private:
  bool AddOneMissionToList(const std::string& hospitalId);
  static void FailListMission(ProgressiveMissionStatus& status, int objectiveProgress);
  static void CompleteListMission(ProgressiveMissionStatus& status);
  static void ChangeMissionStatusState(ProgressiveMissionStatus& status, ProgressiveMissionStates state);
  static void EndMission(ProgressiveMissionStatus& status, ProgressiveMissionStates state);
};

}  // namespace game
