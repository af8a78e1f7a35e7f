/*
 * Declares the disaster window and its mission row, which hold references to each other: the
 * window sets the row up, and the row sends its presses back to the window. The window must be
 * given its disaster through Init before it shows or polls anything, and again after it has been
 * disabled.
 */
#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/mission_screens/buttons/mission_entry_button_base.h"

namespace game {

class DisasterInternalCanvasLogic;
class DisasterMainCanvasLogic;
struct DisasterMissionStatus;

// The row of the one disaster mission that is running.
class DisasterMissionEntryButtonLogic : public MissionEntryButtonBase {
 public:
  void Init(const MissionRowPlace& place, Ref<DisasterInternalCanvasLogic> window);
  void onDescriptionClick() override;
  // A step has no reward to recalculate, so only the requirement status is refreshed.
  void setRewardsAndTimesWithBonuses() override { UpdateMissionRequirementStatus(true); }
  void debugFinishMission() override {}

 private:
  bool IsOpen() const override;
  bool IsWaitingForClaim() const override;
  bool GetCurrentMissionFinished() const override;
  void ShowProgress() override;
  void DescribeAction() override;
  void OfferClaim() const override;

  // Null when the hospital has no disaster mission; Init then disables the row, and the state
  // methods must not be called.
  std::shared_ptr<DisasterMissionStatus> _missionStatus;
  Ref<DisasterInternalCanvasLogic> _uiCustomController;
};

// The window of a disaster that is under way or won: its progress, its current mission and its rewards.
class DisasterInternalCanvasLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& hospitalId, const std::string& disasterID, Ref<DisasterMainCanvasLogic> canvas);
  void DisplayDisasterProgress();
  void updateListMissions();
  void ClaimDisasterReward();
  // Does nothing if no mission is running or an earlier press is still being handled.
  Routine OnMissionButtonClick(CallToActionType type);

  Ref<DisasterMissionEntryButtonLogic> MissionButtonPresenter() const { return _missionButtonPresenter; }
  bool IsAnimatingRewards() const { return _givingReward; }
  bool IsStartingMission() const { return _missionDescriptionLogic->IsStarting(); }

 private:
  void OnUpdate() override;
  void OnDisable() override;
  Routine GiveReward();
  void ShowSkinReward() const;

  Ref<DisasterMainCanvasLogic> _canvasLogic;
  RowPtr<DisasterDataEntry> _disasterData;
  Ref<Text> _titleLabel, _descriptionLabel, _disasterProgressLabel, _disasterRemainingTime;
  Ref<Object> _disasterRemainingTimePanel, _disasterCompletedMark, _missionsPanel, _claimButton;
  Ref<Slider> _disasterProgress;
  Ref<DisasterMissionEntryButtonLogic> _missionButtonPresenter;
  Ref<MissionDescriptionLogic> _missionDescriptionLogic;
  MissionRewardHelper::List _missionRewardsPresenters;
  float rewardAnimWaitTime = 0.83f;
  std::string _hospitalId;
  // Locks the row's button while OnMissionButtonClick is running.
  bool _ignoreDescriptionButton = false;
  // Raised when GiveReward starts; it stops the polling in OnUpdate and refuses a second claim.
  bool _givingReward = false;
  bool _isInitialized = false;
};

}  // namespace game
