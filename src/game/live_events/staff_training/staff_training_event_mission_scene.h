#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/live_events/missions/event_mission_button_base.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"

namespace game {

class StaffTrainingEventMissionSceneController;

// Opens the current mission of a staff training event.
struct StaffTrainingEventMissionSceneModel : SceneModel {
  StaffTrainingEventMissionSceneModel(std::shared_ptr<StaffTrainingEventStatus> status, std::string mission)
      : SceneModel(SceneIndexEnum::StaffTrainingEventMissionScene),
        eventStatus(std::move(status)),
        missionId(std::move(mission)) {}

  std::shared_ptr<StaffTrainingEventStatus> eventStatus;
  std::string missionId;
};

// The row of a training mission. On the event's main screen it only shows the mission and reports a press.
class StaffTrainingEventMissionEntryButtonLogic : public EventMissionButtonBase {
 public:
  void Describe(Fields& fields) override;
  // Without a screen, the panel only lends its colours and pictures.
  void Init(StaffTrainingEventMissionManager::Status missionStatus,
            Ref<MissionDescriptionLogic> missionDescriptionLogic,
            Ref<StaffTrainingEventMissionSceneController> sceneController,
            Ref<HospitalMainViewController> hospitalMainViewController);
  void ToggleHighlight(bool toggle);
  void OnClick() override;

 private:
  float Progress() const override;
  void ReadTimes(TimeSpan& passed, TimeSpan& total) override;
  std::string PerkHospitalId() const override;
  Routine Claim() override;
  void Rush(TimeSpan passed, TimeSpan total) override;
  bool UseEnergy() override;
  void StartMission(CallToActionType type) override;
  void ShowNarrative(bool isStart, CallToActionType type, Action onFinish) const;

  Ref<Object> _highlight;
  Action _onPressed;
  StaffTrainingEventMissionManager::Status _missionStatus;
  Ref<StaffTrainingEventMissionSceneController> _missionSceneController;
};

// The screen of the current training mission. It takes the place of the event's main screen, and gives it back.
class StaffTrainingEventMissionSceneController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void OnBackTransition() override;
  void OnFocus() override;
  void ReturnToMainScreen();

 private:
  void CloseEventPopups();

  Ref<StaffTrainingEventMissionEntryButtonLogic> _missionEntryButtonLogic;
  Ref<MissionDescriptionLogic> _missionDescriptionLogic;
  std::shared_ptr<StaffTrainingEventStatus> _eventStatus;
  // Null if the mission cannot be shown.
  StaffTrainingEventMissionManager::Status _missionStatus;
  bool _isLeaving = false;
};

}  // namespace game
