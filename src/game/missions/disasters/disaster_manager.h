#pragma once

#include "game/app_core/singleton.h"

namespace game {

class HospitalMainViewController;
struct DisasterMissionStatus;
struct DisasterStatus;

// Starts, times and ends each hospital's disasters.
class DisasterManager : public Singleton<DisasterManager> {
 public:
  void Init();
  void onInitHospitalController(Ref<HospitalMainViewController> controller);
  void RefreshDisasterState(const std::string& hospitalId);
  // An empty id stands for the active hospital.
  bool IsDisasterSystemActive(const std::string& hospitalId = {});
  std::shared_ptr<DisasterMissionStatus> GetCurrentDisasterMission(const std::string& hospitalId);
  bool HasDisasterPopUpInQueue();
  bool CheckForDisasterInQueuePopUp(const std::string& hospitalId);

  void ResetAllDisasters(const std::string& hospitalId);
  void WinCurrentDisaster(const std::string& hospitalId);
  void SetCurrentDisasterWaitingForFailureConfirmation();

  // Null for a hospital with no disaster under way.
  OrderedMap<std::string, std::shared_ptr<DisasterStatus>> currentHospitalDisasters;
};

}  // namespace game
