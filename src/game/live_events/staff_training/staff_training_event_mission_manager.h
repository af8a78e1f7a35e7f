#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

struct ProfileProcessingPassiveMissionData;

// Runs the missions of the current staff training event.
class StaffTrainingEventMissionManager : public Singleton<StaffTrainingEventMissionManager> {
 public:
  void CheckMissionsCompletion();
  bool CheckForEventInfoPopup();
  RowPtr<StaffTrainingEventMissionDataEntry> GetEventMissionDataOfStaff(int staffId);
  void rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record);

  bool IsInitialized = false;
};

}  // namespace game
