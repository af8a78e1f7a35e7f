#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/mission_screens/buttons/mission_entry_button_base.h"
#include "game/profile/records/mission_records.h"

namespace game {

// The row of a daily mission, which an advert can exchange for another.
class DailyMissionEntryButtonLogic : public MissionEntryButtonBase {
 public:
  void Describe(Fields& fields) override;
  void Init(const MissionRowPlace& place, std::shared_ptr<ProfileActiveDailyMissionData> missionData);
  void onDescriptionClick() override;
  void OnAdsButtonClick();

 private:
  bool IsOpen() const override { return _missionData->missionState == MissionStates::InList; }
  bool IsWaitingForClaim() const override { return _missionData->missionState == MissionStates::CompletedWaitPrize; }
  bool GetCurrentMissionFinished() const override {
    return IsWaitingForClaim() || _missionData->missionState == MissionStates::Killed;
  }
  void ShowProgress() override;
  void RerollMission();

  Ref<Object> _rerollButton;
  std::shared_ptr<ProfileActiveDailyMissionData> _missionData;
};

// The row of a side task, which may have a time limit.
class SecondaryMissionEntryButtonLogic : public MissionEntryButtonBase {
 public:
  void Describe(Fields& fields) override;
  void Init(const MissionRowPlace& place, std::shared_ptr<ProfileActiveSecondaryMissionData> missionData);
  void onDescriptionClick() override;
  void setRewardsAndTimesWithBonuses() override;

 private:
  bool IsOpen() const override { return _missionData->missionState == MissionStates::InList; }
  bool IsWaitingForClaim() const override { return _missionData->missionState == MissionStates::CompletedWaitPrize; }
  bool GetCurrentMissionFinished() const override {
    return IsWaitingForClaim() || _missionData->missionState == MissionStates::Killed;
  }
  bool IsRacingTheClock() const;
  void ShowProgress() override;
  void OnSecondaryTimerTick();
  void OnSecondaryTimerOut();

  Ref<TimeLabelLogic> _timeLeftText;
  std::shared_ptr<ProfileActiveSecondaryMissionData> _missionData;
};

// A row with a deadline, after which the mission has failed and can only be dismissed.
class DeadlineMissionEntryButton : public MissionEntryButtonBase {
 public:
  void Describe(Fields& fields) override;

 protected:
  virtual bool HasFailed() const = 0;
  virtual DateTime Deadline() const = 0;
  // Writes the failure into the record.
  virtual void Fail() = 0;
  virtual const Look& EndLook() const = 0;
  virtual bool HidesRewardsOnFailure() const { return false; }
  // The panel's timer group for this kind, and its text.
  virtual std::pair<Ref<Object>, Ref<Text>> PanelTimer() const = 0;

  bool GetCurrentMissionFinished() const override { return IsWaitingForClaim() || HasFailed(); }
  void Refresh() override;
  // Shows the running time, the failure or the completion, on the row and on the panel.
  void ShowState();

  Ref<Text> _timerText;
  bool _showsEnd = false;
};

// The row of an alert from a grind room. It, not the manager, fails the mission and locks the room.
class GrindMissionEntryButtonLogic : public DeadlineMissionEntryButton {
 public:
  GrindMissionEntryButtonLogic() { _updateTime = 0; }  // Every frame.

  void Init(const MissionRowPlace& place, std::shared_ptr<ProfileActiveGrindMissionData> missionData);
  void onDescriptionClick() override;
  // Claims without the screen's animation.
  void GetReward();

 private:
  bool IsOpen() const override { return _missionData->missionState == MissionStates::InList; }
  bool IsWaitingForClaim() const override { return _missionData->missionState == MissionStates::CompletedWaitPrize; }
  bool HasFailed() const override { return _missionData->missionState == MissionStates::FailedGrind; }
  DateTime Deadline() const override { return _missionData->grindMaxTimeWaiting; }
  void Fail() override { _missionData->missionState = MissionStates::FailedGrind; }
  const Look& EndLook() const override { return HasFailed() ? Colors().failGrind : Colors().complete; }
  bool HidesRewardsOnFailure() const override { return true; }
  std::pair<Ref<Object>, Ref<Text>> PanelTimer() const override { return {Panel().grindTimer, Panel().grindText}; }
  CallToActionType PicturedAs(CallToActionType /*type*/) const override { return CallToActionType::Grind; }
  void Refresh() override;
  void DescribeAction() override;

  std::shared_ptr<ProfileActiveGrindMissionData> _missionData;
};

// The row of a timed mission of a further hospital. It claims by itself.
class ProgressMissionEntryButtonLogic : public DeadlineMissionEntryButton {
 public:
  void Init(const MissionRowPlace& place, std::shared_ptr<ProfileActiveProgressiveMissionData> missionData);
  void onDescriptionClick() override;
  void UpdateMissionRequirementStatus(bool updateDescription) override;

 private:
  using State = ProgressiveMissionStates;

  bool IsOpen() const override { return _missionData->missionState == State::InList; }
  bool IsWaitingForClaim() const override { return _missionData->missionState == State::CompletedWaitPrize; }
  bool HasFailed() const override { return _missionData->missionState == State::FailedWaitDismiss; }
  DateTime Deadline() const override;
  void Fail() override;
  const Look& EndLook() const override {
    return HasFailed() ? Colors().progressiveFailed : Colors().progressiveCompleted;
  }
  std::pair<Ref<Object>, Ref<Text>> PanelTimer() const override {
    return {Panel().progressionTimer, Panel().progressionText};
  }
  void ShowProgress() override;
  void DescribeAction() override;
  Routine ClaimOrDismiss();

  std::shared_ptr<ProfileActiveProgressiveMissionData> _missionData;
  bool _ignoreButtonClick = false;
};

NAMED_ENUM(ProgressMissionRequirementPresenterState, NoRequirements, NoMoreMissions, IncomingMission);

// The line that says when the next progressive mission will come.
class ProgressMissionRequirementPresenter : public Component {
 public:
  static ProgressMissionRequirementPresenterState CurrentState(std::string& nextMissionId);

  void Describe(Fields& fields) override;
  void UpdateRequirement();

 private:
  void HandleIncomingMission(const std::string& nextMissionId);

  Ref<Text> _requirementText;
  Ref<Object> _contentContainer;
  Ref<Animator> _statesAnimator;
};

}  // namespace game
