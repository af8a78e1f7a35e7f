#pragma once

#include "game/app_core/singleton.h"
#include "game/profile/records/mission_records.h"

namespace game {

class HospitalMainViewController;
struct DisasterFailPopUpModel;
struct DisasterPopUpModel;

// Starts, times and ends the default hospital's disasters, each a chain of missions against the clock.
class DisasterManager : public Singleton<DisasterManager> {
 public:
  using Disaster = std::shared_ptr<DisasterStatus>;
  using Mission = std::shared_ptr<DisasterMissionStatus>;

  void Init();
  void onInitHospitalController(Ref<HospitalMainViewController> controller);
  // Reads the hospital's disaster from the profile again, and starts those that have the reputation they waited for.
  void RefreshDisasterState(const std::string& hospitalId);
  // An empty id stands for the active hospital.
  bool IsDisasterSystemActive(const std::string& hospitalId = {}) const;

  // Also begins a replay.
  void StartDisasterPreparation(const std::string& hospitalId, Disaster status);
  // Ends it in success or failure, and starts the cooldown.
  void FinishCurrentDisaster(const std::string& hospitalId);

  void CheckDisasterMissionCompletion();
  void MarkCurrentDisasterMissionAsCompleted(const std::string& hospitalId);
  // The claim, which makes the next mission current.
  void FinishCurrentDisasterMission(const std::string& hospitalId);
  // Null unless a disaster is active.
  Mission GetCurrentDisasterMission(const std::string& hospitalId) const;
  float GetCurrentDisasterMissionProgress(const std::string& hospitalId) const;
  // How many missions the disaster's chain has.
  static int GetCurrentDisasterMissionAmount(const std::string& disasterId);
  // Answers whether any slot held a staff member.
  static bool useEnergyForMission(Mission missionStatus);

  static Disaster LoadCurrentDisasterFromProfile(const std::string& hospitalId);
  // The first that the hospital has not played, or null.
  static Disaster GetNextDisaster(const std::string& hospitalId);
  static std::vector<Disaster> GetAllCompletedDisasters(const std::string& hospitalId);
  static bool HasAnyCompletedDisaster(const std::string& hospitalId);
  static bool IsInInterDisasterColdown(const std::string& hospitalId);
  bool InFirstDisaster(const std::string& hospitalId) const;

  // Without narratives it only runs the action.
  void DisplayNarrative(const std::string& hospitalId,
                        const std::vector<RowPtr<DisasterNarrativeDataEntry>>& narratives, Action onComplete = {});
  bool HasDisasterPopUpInQueue() const { return !_disasterPopUpModels.empty() || !_disasterFailPopUpModels.empty(); }
  // Shows the hospital's next queued pop-up, and answers whether there was one.
  bool CheckForDisasterInQueuePopUp(const std::string& hospitalId);

  // For development tools.
  void ResetAllDisasters(const std::string& hospitalId);
  void WinCurrentDisaster(const std::string& hospitalId);
  void SetCurrentDisasterWaitingForFailureConfirmation();

  // By hospital id. An entry holding null means that no disaster is under way and one may begin.
  OrderedMap<std::string, Disaster> currentHospitalDisasters;

 protected:
  void OnUpdate() override;

 private:
  void OnReputationChanged();
  void AttemptToGenerateNewDisaster(const std::string& hospitalId);
  void PrepareOrWait(const std::string& hospitalId, Disaster status);
  void SetCurrentDisasterMissingReputation(const std::string& hospitalId, Disaster status);
  void ActivateDisaster(const std::string& hospitalId, Disaster status);
  void ActivateNextDisasterMission(const std::string& hospitalId);
  Disaster Replace(const std::string& hospitalId, std::string disasterId, DisasterState state);
  void QueueFailurePopUp(const std::string& hospitalId, const std::string& disasterId);

  Ref<HospitalMainViewController> _controller;
  // Minutes.
  float _disasterPreparationDuration = 0;
  int _levelToUnlock = -1;
  std::vector<std::shared_ptr<DisasterPopUpModel>> _disasterPopUpModels;
  std::vector<std::shared_ptr<DisasterFailPopUpModel>> _disasterFailPopUpModels;
  bool _isInitialized = false;
};

}  // namespace game
