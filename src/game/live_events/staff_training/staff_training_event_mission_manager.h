#pragma once

#include "game/app_core/popups/pop_up_queue.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/staff_training_event_rows.h"
#include "game/live_events/missions/event_mission_status.h"

namespace game {

class HospitalMainViewController;
class StaffTrainingEventStatus;
enum class CallToActionType;

namespace StaffTrainingEvent {

// The current mission of a staff training event.
struct MissionStatus : EventMissionStatusBase {
  // Its row in the form of a story mission's, for what takes those.
  std::shared_ptr<MissionDataEntry> GetMissionDataEntry() const;

  std::string eventId;
  RowPtr<StaffTrainingEventMissionDataEntry> missionData;
  // An id without a row leaves a null.
  std::vector<RowPtr<NarrativeDataEntry>> startNarratives;
  std::vector<RowPtr<NarrativeDataEntry>> endNarratives;
};

using CommonMissionStatus = CommonKindOf<MissionStatus>;
using PassiveMissionStatus = PassiveKindOf<MissionStatus>;

}  // namespace StaffTrainingEvent

// Runs the current mission of the running staff training event. There is none during a cooldown.
class StaffTrainingEventMissionManager : public Singleton<StaffTrainingEventMissionManager> {
 public:
  using Status = std::shared_ptr<StaffTrainingEvent::MissionStatus>;
  using Row = StaffTrainingEventMissionDataEntry;

  void ReloadActiveEvents();
  void ResetMissions();

  // ---- Queries. Each answers null for what is not the current mission.
  std::vector<Status> GetActiveMissions() const;
  Status GetCurrentMissionStatus(const std::string& eventId) const;
  Status GetMissionStatus(const std::string& eventId, const std::string& missionId) const;
  Status GetMissionStatusForStaff(int staffId) const;
  RowPtr<Row> GetEventMissionDataOfStaff(int staffId) const;
  bool MissionIsActiveAndIncomplete(const std::string& eventId, const std::string& missionId) const;
  static CallToActionType GetCallToActionType(const Row& row);
  static std::string GetHospitalId(const Row& row);
  static Ref<HospitalMainViewController> GetHospitalViewController(const Row& row);
  static Ref<HospitalMainViewController> GetHospitalViewController(const Status& status);
  Ref<HospitalMainViewController> GetHospitalViewController(const std::string& eventId,
                                                            const std::string& missionId) const;
  static float getProgress(const Status& status);
  static std::string getProgressText(const Status& status);

  // ---- Doing
  // Answers whether the mission completed.
  bool CheckMissionsCompletion();
  void CompleteListMission(const Status& status);
  // Pays a mission that waits for its prize, and moves the event on.
  void ClaimMissionReward(Status status);
  void CloseListMission(Status status);
  // Asks for no save.
  static void ResetCurrentMissionProgress(const StaffTrainingEventStatus& event);
  void StartPassiveMission(const Status& status);
  // Reading the time is what finishes a timed mission.
  void updatePassiveMissionData(const Status& status, TimeSpan& timePassed, TimeSpan& timeTotal);
  void rushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record);
  // Answers whether any staff member paid.
  bool UseEnergyForMission(const Status& status);
  void TriggerCallToActionMethod(CallToActionType type, Status status, bool fromNarrative);

  bool IsEventInfoPopupQueued() const { return _queuedPopups.Count() > 0; }
  // Shows the next information pop-up, and answers whether there was one.
  bool CheckForEventInfoPopup() { return _queuedPopups.ProcessNext(); }

  bool IsInitialized = false;
  // Raised after a call to action has sent the player to the hospital.
  Event<> OnQueuedPopup;

 private:
  void OnAwake() override { StartRoutine(InitializeWhenReady()); }
  Routine InitializeWhenReady();
  void StartProcessingEvent(std::shared_ptr<StaffTrainingEventStatus> event);
  void StopProcessingEvent();
  void OnEventProgressUpdated();
  void AddOrUpdateActiveEventMission();
  void CreateMission(const RowPtr<Row>& row);
  void ListMission();
  void RemoveActiveEventMission();
  // Logs an event that has no mission at all.
  bool IsCurrentMission(const StaffTrainingEvent::MissionStatus& status) const;
  void SetStates(const Status& status, MissionStates common, PassiveMissionStates passive);
  void BlockStaff();
  void ReleaseStaff();
  void EnqueuePopup(std::shared_ptr<PopUpModel> model, int priority);
  void GuideToHospital(const ObjectiveFields& objective);

  // One event runs at a time.
  std::shared_ptr<StaffTrainingEventStatus> _event;
  Status _mission;
  bool _isStaffBlocked = false;
  PopUpQueue _queuedPopups;
};

}  // namespace game
