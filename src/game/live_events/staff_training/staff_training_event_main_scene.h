#pragma once

#include "game/app_core/popups/small_pop_up_controller.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Image;
}  // namespace engine

namespace game {

class MissionDescriptionLogic;
class StaffInfoCard;
class StaffTrainingEventMissionEntryButtonLogic;
class StaffTrainingEventStatus;

// The main screen of a staff training event: who is trained so far, who comes next, and the mission in between.
class StaffTrainingEventMainSceneController : public SceneController {
 public:
  // The labels of a staff member's three stats.
  struct StaffStatus {
    void Describe(Fields& fields);
    void UpdateStaffStatus(const StaffDataEntry& staff) const;

    Ref<Text> skillLevelValue, skillBoostValue, empathyLevelValue, empathyBoostValue, dedicationLevelValue,
        dedicationBoostValue;
  };

  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void OnCloseClick();
  void OnClaimClick();
  void OnMissionButtonClick();
  // Stops the bar's animation, and forgets the update that waited for it.
  void CancelStepProgressUpdate();

 private:
  void OnUpdate() override;
  void UpdateUI();
  void UpdateState();
  void UpdateTitles();
  void UpdateTimers();
  void UpdateStaffInfo();
  void UpdateStepProgress(bool animationEnabled);
  Routine AnimateStepProgress();
  void SetStepProgress(float progress, int completedMissionsCount, int missionsCount);

  Ref<Text> _title, _currentMissionTitle, _eventRemainingTime, _eventStepProgressText, _missionCooldownTimer;
  Ref<Object> _remainingTimeGroup, _stateMissionReady, _stateMissionCooldown, _stateEventComplete;
  Ref<Image> _eventStepProgress;
  Ref<Object> _currentStaffInfoContainer, _currentStaffStatusContainer, _nextStaffInfoContainer,
      _nextStaffStatusContainer, _staffStatusUpgradeMarkerContainer;
  Ref<StaffInfoCard> _currentStaffInfoCard, _nextStaffInfoCard;
  StaffStatus _currentStaffStatus, _nextStaffStatus;
  Ref<StaffTrainingEventMissionEntryButtonLogic> _missionButtonLogic;
  // Never shown; the mission's row takes its colours and pictures.
  Ref<MissionDescriptionLogic> _missionLooks;

  std::shared_ptr<StaffTrainingEventStatus> _eventStatus;
  RoutineHandle _progressUpdateRoutine;
  bool _isAnimatingProgress = false;
  bool _updateProgressOnRoutineEnd = false;
};

// Shows its button while a staff training event runs, and keeps the event's cooldown ticking.
class StaffTrainingEventHudButton : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnStart() override;
  void OnUpdate() override;
  void Refresh();

  Ref<Object> _button;
};

// Tells the player what a staff training event is. Either way out leads on to the event.
class StaffTrainingEventIntroductionPopUpController : public SmallPopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnAcceptButton() override { OnOutsideTap(); }

 private:
  void ShowGraduates() const;

  // One for each step that a course may have, with its portrait.
  std::vector<Ref<Object>> _steps;
  std::vector<Ref<Image>> _portraits;
};

}  // namespace game
