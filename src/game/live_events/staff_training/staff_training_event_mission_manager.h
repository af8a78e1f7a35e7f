#pragma once

#include "game/prelude.h"

namespace game {

// Runs the missions of the current staff training event.
class StaffTrainingEventMissionManager : public Singleton<StaffTrainingEventMissionManager> {
 public:
  void CheckMissionsCompletion();
  bool CheckForEventInfoPopup();
  void rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record);

  bool IsInitialized = false;
};

}  // namespace game
