#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class HospitalMainViewController;
struct PassiveMissionStatus;
struct ProfileProcessingPassiveMissionData;

// Runs the missions that keep staff busy in a free department for a time.
class PassiveMissionManager : public Singleton<PassiveMissionManager> {
 public:
  void startPassiveMissionData();
  void ResetMissions();
  void onInitHospitalController(Ref<HospitalMainViewController> controller);
  bool checkForActivation();
  bool checkMissionsCompletion();
  bool isMissionInList(const std::string& id);
  bool isMissionActive(const std::string& id);
  std::vector<std::shared_ptr<ProfileProcessingPassiveMissionData>> GetInListMissions(const std::string& hospitalId);
  int missionsReadyToClaim(const std::string& hospitalId);
  void updatePassiveMissionData(std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission,
                                TimeSpan& timePassed, TimeSpan& timeTotal);
  bool isStaffAssignedToPassiveMission(int staffId);
  RowPtr<PassiveMissionEntry> getPassiveMissionDataOfStaff(int staffId);

  int maxListMissions = 2;
  OrderedMap<std::string, std::shared_ptr<PassiveMissionStatus>> passiveMissionStatus;
};

}  // namespace game
