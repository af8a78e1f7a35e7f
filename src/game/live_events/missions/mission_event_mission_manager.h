#pragma once

#include "game/app_core/singleton.h"
#include "game/app_core/util/indexed_list.h"
#include "game/live_events/missions/event_mission_status.h"
#include "game/profile/records/event_records.h"

namespace game {

class HospitalMainViewController;
class SmallPopUpModel;
enum class CallToActionType;

// Runs the missions of the event hospital.
class MissionEventMissionManager : public Singleton<MissionEventMissionManager> {
 public:
  using Status = std::shared_ptr<MissionEvent::MissionStatus>;
  using Record = std::shared_ptr<ProfileActiveMissionData>;
  using PassiveRecord = std::shared_ptr<ProfileProcessingPassiveMissionData>;

  // Builds the statuses of the current event; also runs whenever an event starts.
  void Initialize();
  void ResetMissions();
  // Whether the statuses are those of an event that is still running.
  bool IsEventRunning() const;

  // ---- Lists. They are the saved record's own.
  std::vector<Record>& InListMissions() { return _record->ListMissions; }
  std::vector<Record>& LockedMissions() { return _record->LockedMissions; }
  std::vector<PassiveRecord>& InListPassiveMissions() { return _record->ListPassiveMissions; }
  void CheckNewMissionsActivation();
  // Lists the locked missions whose condition now holds, and answers whether there were any.
  bool CheckActivationForUnlistedMissions();
  // Lists a dormant mission, or remembers it as locked.
  bool AddOneMissionToList(const Status& status);

  // ---- Checks and progress
  // A mission without a condition row is open.
  static bool checkCondition(const std::string& missionId,
                             const RowPtr<EventConditionDataEntry>& eventMissionCondition);
  // Answers whether a mission completed.
  bool checkMissionsCompletion();
  static bool checkCompletion(const EventMissionDataEntry& missionConfig, int& initialAmount, int& objectiveProgress,
                              bool& forceSave);
  bool checkPassiveCompletion(const MissionEvent::MissionStatus& status) const;
  float getProgress(const ProfileActiveMissionData& mission) const;
  std::string getProgressText(const ProfileActiveMissionData& mission) const;
  int missionsReadyToClaim() const;
  bool MissionHasBeenCompleted(const std::string& id) const;
  bool MissionHasBeenKilled(const std::string& id) const;
  // Null and nothing for an id that is not an event mission.
  Status StatusOf(const std::string& id) const { return MissionStatus.TryGetValueWithDefaultReturn(id); }
  std::optional<MissionStates> StateOfMission(const std::string& id) const;
  // In their design order.
  std::vector<Status> MissionsOf(const std::string& departmentId) const {
    return MissionsByDepartment.Get(departmentId);
  }
  bool canStartMission(const ProfileMissionDataBase& record) const;
  static CallToActionType getCallToActionType(const EventMissionDataEntry& row);
  RowPtr<EventMissionDataEntry> GetEventMissionDataOfStaff(int staffId) const;

  // ---- Doing
  void completeListMission(const Status& status);
  void forceCompleteListMission(const std::string& missionId);
  // Answers whether any slot held a staff member.
  bool useEnergyForMission(const ProfileMissionDataBase& record);
  void StartPassiveMission(const Status& status);
  // Reading the time is what finishes a passive mission.
  void updatePassiveMissionData(const Status& status, TimeSpan& timePassed, TimeSpan& timeTotal);
  void updatePassiveMissionData(PassiveRecord record, TimeSpan& timePassed, TimeSpan& timeTotal);
  void rushPassiveMission(PassiveRecord record);
  // The claim. Answers false, and pays nothing, unless the mission waits for its prize in a running event.
  bool giveListMissionReward(Status status);
  void TriggerCallToActionMethod(CallToActionType type, const ProfileMissionDataBase& record, bool fromNarrative,
                                 const std::string& objectiveId);

  bool IsEventInfoPopupQueued() const { return _queuedInfoPopup != nullptr; }
  // Shows the queued pop-up, and answers whether there was one.
  bool CheckForEventInfoPopup();

  IndexedList<Status> MissionStatus;
  OrderedMap<std::string, std::vector<Status>> MissionsByDepartment;
  // The active hospital, as of the last mission check.
  Ref<HospitalMainViewController> HospitalController;
  // Raised after missions completed, and after a passive mission started.
  Event<> OnGlobalEventMissionCompletitionCheck;
  Event<> OnEventMissionUpdate;
  bool Initialized = false;

 private:
  void LoadEvent();
  Status MakeStatus(const RowPtr<EventMissionDataEntry>& row) const;
  void AttachListedRecord(const Status& status);
  void RepairLockedMissions();
  void CatchUpScore();
  void HandleOnEventEnd();
  void StoreState(const MissionEvent::MissionStatus& status) const;
  void HoldStaff(const MissionEvent::MissionStatus& status, const std::string& location, bool withdraw) const;
  void ReleaseStaff(const MissionEvent::MissionStatus& status) const;
  void ShowReadyToClaim() const;
  void completeMission(const Status& status, float rewardAmountBonusFactor);

  std::string _eventId;
  // Without an event, an empty one that is never saved.
  std::shared_ptr<MissionEventProfileData> _record = std::make_shared<MissionEventProfileData>();
  std::shared_ptr<SmallPopUpModel> _queuedInfoPopup;
};

}  // namespace game
