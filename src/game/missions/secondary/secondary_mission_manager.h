#pragma once

#include "game/app_core/singleton.h"

namespace game {

struct ProfileActiveSecondaryMissionData;

// Runs the side tasks.
class SecondaryMissionManager : public Singleton<SecondaryMissionManager> {
 public:
  void startSecondaryMissionData();
  bool canShowSecondaryMissions();
  void checkNewMissionsActivation();
  bool checkMissionsCompletion();
  bool isMissionInList(const std::string& id);
  std::vector<std::shared_ptr<ProfileActiveSecondaryMissionData>> GetInListMissions(const std::string& hospitalId);
  int missionsReadyToClaim(const std::string& hospitalId);
  float getProgress(const ProfileActiveSecondaryMissionData& record);
  std::string getProgressText(const ProfileActiveSecondaryMissionData& record);
};

}  // namespace game
