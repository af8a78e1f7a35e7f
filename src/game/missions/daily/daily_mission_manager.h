#pragma once

#include "game/app_core/singleton.h"

namespace game {

struct ProfileActiveDailyMissionData;

// Runs the daily missions and the weekly challenge.
class DailyMissionManager : public Singleton<DailyMissionManager> {
 public:
  void startDailyMissionData();
  void checkNewMissionsActivation();
  bool checkMissionsCompletion();
  std::vector<std::shared_ptr<ProfileActiveDailyMissionData>> GetInListMissions(const std::string& hospitalId);
  int MissionsReadyToClaim(const std::string& hospitalId);
};

}  // namespace game
