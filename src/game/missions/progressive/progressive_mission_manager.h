#pragma once

#include "game/app_core/singleton.h"

namespace game {

struct ProfileActiveProgressiveMissionData;

// Runs the timed progressive missions.
class ProgressiveMissionManager : public Singleton<ProgressiveMissionManager> {
 public:
  void StartMissionData();
  void ResetMissions();
  bool CheckNewMissionsActivation();
  void CheckMissionActivationByPlayerLevel(int level);
  std::vector<std::shared_ptr<ProfileActiveProgressiveMissionData>> GetInListMissions(const std::string& hospitalId);
  int MissionsReadyToClaim(const std::string& hospitalId);
  float GetProgress(const ProfileActiveProgressiveMissionData& record);
  bool IsAnyProgressiveMissionRunning(const std::string& hospitalId);
  void ReduceProgressMissionTimer() {}

  int maxListMissions = 1;
};

}  // namespace game
