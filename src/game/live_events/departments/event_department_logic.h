#pragma once

#include "game/app_core/singleton.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/live_events/missions/event_mission_status.h"
#include "game/profile/records/event_records.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

class DepartmentPassiveMissionUiLogic;
class EventDepartmentAssetLogic;
class HospitalMainViewController;
class InputCamera;
class TimeLabelLogic;

// A department's saved status, with its rows: one for each evolution level.
struct EventDepartmentRuntimeStatus {
  // The row of the current level, or null.
  RowPtr<EventDepartmentDataEntry> departmentData() const;
  // How many missions must be finished in all before the next level.
  int missionsToNextEvo() const;
  int evosAmount() const { return static_cast<int>(departmentsData.size()); }
  bool hasNextEvo() const { return profileStatus->currentEvo < evosAmount(); }
  // Whether the department's present level has been released.
  bool IsAvailable(DateTime eventStart, DateTime now) const;
  DateTime GetMissionDeliveryDate(const MissionEvent::MissionStatus& missionStatus, DateTime eventStart) const;
  bool IsMissionAvailable(const MissionEvent::MissionStatus& missionStatus, DateTime eventStart, DateTime now) const {
    return GetMissionDeliveryDate(missionStatus, eventStart) <= now;
  }

  std::shared_ptr<EventDepartmentProfileStatus> profileStatus;
  std::vector<RowPtr<EventDepartmentDataEntry>> departmentsData;
};

// A department of the event hospital. It offers its missions one at a time, and evolves as they are finished.
class EventDepartmentLogic : public Component {
 public:
  NAMED_MEMBER_ENUM(State, None, Locked, Available, ReadyToClaim, Upgrading, ProcessingPassive, Ended);
  using Mission = std::shared_ptr<MissionEvent::MissionStatus>;

  // Nothing if the event has no record.
  static std::optional<EventDepartmentRuntimeStatus> GetDepartmentStatus(const std::string& eventId,
                                                                         const std::string& id);
  // The missions that are claimed, and all of them.
  static Vec2i GetCompletedMissions(const std::string& id);
  static Mission GetCurrentActiveMission(const std::string& id);
  static Mission GetNextAvailableMission(const std::string& id);

  void Describe(Fields& fields) override;
  // Works the state out anew.
  void Init();
  void UpdateVisualState();
  void OnSelect(bool selected);
  void OnClick();

  std::string departmentId;
  State state = State::None;

 private:
  using Look = std::vector<CanvasGroupConfig>;

  void OnStart() override { StartRoutine(InitWhenReady()); }
  Routine InitWhenReady();
  void Subscribe();
  void Enter(State newState, int evoNumber);
  void SafeSetDepartmentEvo(int evoNumber);
  void ShowLabels();
  // Nothing when it has changed the department's status, which must then be looked at again.
  std::optional<State> ChooseState();
  std::optional<State> FollowUpgrade();
  std::optional<State> OfferNextMission();
  void ShowCountdown(DateTime end, const std::string& captionKey);

  Ref<EventDepartmentAssetLogic> departmentAssetController;
  Ref<CanvasGroup> uiContainer, highlightContainer;
  Ref<Text> timerLabel, missionsCompleted, levelLabel;
  Ref<TimeLabelLogic> timerController;
  Ref<DepartmentPassiveMissionUiLogic> passiveTimerController;
  Ref<Object> lockContainer;
  Look lockedStateConfig, availableStateConfig, readyToClaimStateConfig, upgrading, processingPassive, ended;
  std::optional<EventDepartmentRuntimeStatus> departmentStatus;
  Mission currentMissionStatus, nextMissionStatus;
  Vec2i missionsProgress{0};
  bool eventsReady = false;
};

// The departments of the event hospital. An index is a place in the order of their ids.
class EventDepartmentGridLogic : public Singleton<EventDepartmentGridLogic> {
 public:
  void Describe(Fields& fields) override;
  void SubscribeDepartment(const std::string& id, Ref<EventDepartmentLogic> controller) {
    departmentControllers[id] = controller;
  }
  void TriggerAllDepartmentsVisualStateUpdate();
  void TriggerDepartmentSelect(const std::string& departmentId);
  void ClickOnDepartment(int index);
  // The tents count as the rooms of one floor, 101 and up. Null for any other number.
  Ref<EventDepartmentLogic> DepartmentOfRoom(int roomNumber) const {
    const int index = roomNumber - 101;
    return index >= 0 && index < std::ssize(departmentControllers) ? DepartmentAt(index) : nullptr;
  }
  // Both start at once.
  RoutineHandle TargetCameraToDepartment(int index) { return StartRoutine(TargetCameraToDepartmentCoroutine(index)); }
  RoutineHandle TargetCameraToDepartment(Ref<EventDepartmentLogic> department) {
    return StartRoutine(TargetCameraToDepartmentCoroutine(department));
  }
  void OpenRushPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> record, TimeSpan timePassed,
                              TimeSpan timeTotal, Ref<HospitalMainViewController> hospitalController);

 private:
  // The last for an index that is too high; null if there is none.
  Ref<EventDepartmentLogic> DepartmentAt(int index) const;
  Routine TargetCameraToDepartmentCoroutine(int index);
  Routine TargetCameraToDepartmentCoroutine(Ref<EventDepartmentLogic> department);

  Ref<InputCamera> inputCameraLogic;
  int departmentSubscribeCount = 0;
  std::string rushPassiveTitle, rushPassiveDesc, rushPassiveDecline;
  std::map<std::string, Ref<EventDepartmentLogic>> departmentControllers;
};

}  // namespace game
