#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/live_events/missions/event_mission_button_base.h"

namespace game {

class EventMissionSceneController;

// Opens one mission of an event department.
struct EventMissionSceneModel : SceneModel {
  EventMissionSceneModel(std::string event, std::string department, std::string mission)
      : SceneModel(SceneIndexEnum::EventMissionScene),
        eventId(std::move(event)),
        departmentId(std::move(department)),
        missionId(std::move(mission)) {}

  std::string eventId;
  std::string departmentId;
  std::string missionId;
};

// The row of a mission of the event hospital.
class EventMissionEntryButtonLogic : public EventMissionButtonBase {
 public:
  void Init(std::shared_ptr<MissionEvent::MissionStatus> missionStatus, CallToActionType type,
            Ref<MissionDescriptionLogic> missionDescriptionLogic, Ref<EventMissionSceneController> sceneController);
  bool IsMissionLocked() const { return !_missionStatus || _missionStatus->IsDormant(); }
  // A locked mission shows its condition's hint.
  void checkForLockedState() override;

 private:
  float Progress() const override;
  void ReadTimes(TimeSpan& passed, TimeSpan& total) override;
  std::string PerkHospitalId() const override;
  Routine Claim() override;
  void Rush(TimeSpan passed, TimeSpan total) override;
  bool UseEnergy() override;
  void StartMission(CallToActionType type) override;

  std::shared_ptr<MissionEvent::MissionStatus> _missionStatus;
  Ref<EventMissionSceneController> _missionSceneController;
};

// The screen of one event mission, over the event hospital.
class EventMissionSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void OnBackTransition() override;
  void OnFocus() override;
  // Closes this screen, whatever lies over it.
  RoutineHandle Close();

 private:
  void OnUpdate() override;

  Ref<EventMissionEntryButtonLogic> _missionEntryButtonLogic;
  Ref<MissionDescriptionLogic> _missionDescriptionLogic;
  Ref<Text> _departmentName;
  std::shared_ptr<MissionEvent::MissionStatus> _missionStatus;
  RoutineHandle _closing;
};

}  // namespace game
