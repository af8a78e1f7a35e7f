#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

struct ProfileActiveMissionData;
class HospitalMainViewController;
enum class MissionStates;
struct ProfileProcessingPassiveMissionData;

// Runs the missions of the event hospital.
class MissionEventMissionManager : public Singleton<MissionEventMissionManager> {
 public:
  void Initialize();
  void CheckNewMissionsActivation();
  void checkMissionsCompletion();
  bool CheckForEventInfoPopup();
  std::vector<std::shared_ptr<ProfileActiveMissionData>> InListMissions();
  float getProgress(const ProfileActiveMissionData& mission);
  std::string getProgressText(const ProfileActiveMissionData& mission);
  RowPtr<EventMissionDataEntry> GetEventMissionDataOfStaff(int staffId);
  bool MissionHasBeenCompleted(const std::string& id);
  // Nothing for an id that is not an event mission.
  std::optional<MissionStates> StateOfMission(const std::string& id) const;
  void rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record);
  void updatePassiveMissionData(std::shared_ptr<ProfileProcessingPassiveMissionData> record, TimeSpan& timePassed,
                                TimeSpan& timeTotal);

  Ref<HospitalMainViewController> HospitalController;
};

}  // namespace game
