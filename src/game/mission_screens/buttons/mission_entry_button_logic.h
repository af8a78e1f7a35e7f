/*
 * Declares the two rows whose missions have a status object held by a manager, one for story
 * missions and one for passive missions. Each adapts the common row by answering questions about
 * state, such as open or waiting for a claim, and by overriding what is drawn and what a click
 * does. The answers are read from the shared status on every call and need a successful Init
 * first.
 */
#pragma once

#include "game/mission_screens/buttons/mission_entry_button_base.h"
#include "game/missions/story/mission_status.h"

namespace game {

// The row of a story mission.
class MissionEntryButtonLogic : public MissionEntryButtonBase {
 public:
  void Init(const MissionRowPlace& place, std::shared_ptr<ProfileActiveMissionData> missionData);
  void onDescriptionClick() override;
  void checkForLockedState() override;
  bool mustForceToLastPosInList() const override;

 private:
  // Both state queries dereference the status directly, so they must not be called on a row that
  // Init disabled.
  bool IsOpen() const override { return _missionStatus->missionState == MissionStates::InList; }
  bool IsWaitingForClaim() const override { return _missionStatus->missionState == MissionStates::CompletedWaitPrize; }
  bool GetCurrentMissionFinished() const override;
  void ShowProgress() override;
  void DescribeAction() override;

  // The status is held jointly with the manager's map, so it outlives a removal there for as long
  // as the row refers to it. The record below is what progress is computed from.
  std::shared_ptr<MissionStatus> _missionStatus;
  std::shared_ptr<ProfileActiveMissionData> _missionData;
};

// The row of a passive mission, which runs by itself in a department.
class PassiveMissionEntryButtonLogic : public MissionEntryButtonBase {
 public:
  void Init(const MissionRowPlace& place, std::shared_ptr<ProfileProcessingPassiveMissionData> missionData);
  void OnSelect() override;
  void onDescriptionClick() override;
  void checkForLockedState() override;
  bool mustForceToLastPosInList() const override;
  void setRewardsAndTimesWithBonuses() override;
  void UpdateMissionRequirementStatus(bool updateDescription) override;

 private:
  PassiveMissionStates State() const;
  bool IsOpen() const override { return State() == PassiveMissionStates::InList; }
  bool IsWaitingForClaim() const override { return State() == PassiveMissionStates::CompletedWaitPrize; }
  // Includes the waiting prize as well as the killed state, so IsWaitingForClaim implies finished,
  // but not the other way round.
  bool GetCurrentMissionFinished() const override {
    return IsWaitingForClaim() || State() == PassiveMissionStates::Killed;
  }
  bool GetCurrentMissionInProgresss() const { return State() == PassiveMissionStates::Processing; }
  // Ignores the requested type, so a passive row keeps the Manage picture even when its action
  // becomes a claim.
  CallToActionType PicturedAs(CallToActionType /*type*/) const override { return CallToActionType::Manage; }
  std::shared_ptr<PassiveMissionStatus> PassiveStatus() const override { return _passiveMissionStatus; }
  void Refresh() override;
  void ShowProgress() override;
  void setStaticDescriptionState(bool isMissionLocked) override;
  void DescribeAction() override;
  void OfferRush() const;
  void ReportMissingDepartment() const;

  // Null until Init succeeds; State relies on it.
  std::shared_ptr<PassiveMissionStatus> _passiveMissionStatus;
  std::shared_ptr<ProfileProcessingPassiveMissionData> _missionData;
};

}  // namespace game
