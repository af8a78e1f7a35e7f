#pragma once

#include "game/content_data/rows/event_rows.h"
#include "game/profile/records/mission_records.h"

namespace game {

// The state of a mission of a live event or of a staff training event. A mission is common or passive, and answers only
// about the states of its own kind, so that callers can ask both.
struct EventMissionStatusBase {
  virtual ~EventMissionStatusBase() = default;

  // The saved record; null while the mission has none. A record of the other kind is taken as none.
  virtual std::shared_ptr<ProfileMissionDataBase> ProfileMissionData() const = 0;
  virtual void SetProfileMissionData(const std::shared_ptr<ProfileMissionDataBase>& record) = 0;
  virtual bool IsInState(MissionStates) const { return false; }
  virtual bool IsInState(PassiveMissionStates) const { return false; }
  virtual void SetState(MissionStates) {}
  virtual void SetState(PassiveMissionStates) {}
  virtual TimeSpan CycleTime() const { return {}; }
  virtual void SetCycleTime(TimeSpan) {}
  virtual bool IsPassiveMission() const = 0;
  virtual std::string GetStateName() const = 0;
  virtual bool CopyStateTo(MissionStates&) const { return false; }
  virtual bool CopyStateTo(PassiveMissionStates&) const { return false; }

  bool IsDormant() const { return IsInEither(MissionStates::Dormant, PassiveMissionStates::Dormant); }
  bool IsInList() const { return IsInEither(MissionStates::InList, PassiveMissionStates::InList); }
  bool IsProcessing() const { return IsInState(PassiveMissionStates::Processing); }
  bool IsCompletedWaitPrize() const {
    return IsInEither(MissionStates::CompletedWaitPrize, PassiveMissionStates::CompletedWaitPrize);
  }
  bool IsKilled() const { return IsInEither(MissionStates::Killed, PassiveMissionStates::Killed); }
  bool IsFinished() const { return IsCompletedWaitPrize() || IsKilled(); }
  void SetDormant() { SetBoth(MissionStates::Dormant, PassiveMissionStates::Dormant); }
  void SetInList() { SetBoth(MissionStates::InList, PassiveMissionStates::InList); }
  void SetCompletedWaitPrize() { SetBoth(MissionStates::CompletedWaitPrize, PassiveMissionStates::CompletedWaitPrize); }
  void SetKilled() { SetBoth(MissionStates::Killed, PassiveMissionStates::Killed); }
  void SetBoth(MissionStates common, PassiveMissionStates passive) {
    SetState(common);
    SetState(passive);
  }

  // Null for a common mission.
  std::shared_ptr<ProfileProcessingPassiveMissionData> PassiveRecord() const {
    return std::dynamic_pointer_cast<ProfileProcessingPassiveMissionData>(ProfileMissionData());
  }
  // How long a passive mission takes with its staff, and how much of that has passed. Answers whether it is running
  // and its time is up.
  bool ReadTimes(TimeSpan& timePassed, TimeSpan& timeTotal) const;

  std::string id;
  MissionStates missionState = MissionStates::Dormant;
  std::shared_ptr<ProfileActiveMissionData> profileData;

 private:
  bool IsInEither(MissionStates common, PassiveMissionStates passive) const {
    return IsInState(common) || IsInState(passive);
  }
};

// A mission whose objective is measured.
template <class Status>
struct CommonKindOf : Status {
  using Status::CopyStateTo, Status::IsInState, Status::SetState;

  std::shared_ptr<ProfileMissionDataBase> ProfileMissionData() const override { return this->profileData; }
  void SetProfileMissionData(const std::shared_ptr<ProfileMissionDataBase>& record) override {
    this->profileData = std::dynamic_pointer_cast<ProfileActiveMissionData>(record);
  }
  bool IsInState(MissionStates state) const override { return this->missionState == state; }
  void SetState(MissionStates state) override { this->missionState = state; }
  bool IsPassiveMission() const override { return false; }
  std::string GetStateName() const override { return EnumName(this->missionState); }
  bool CopyStateTo(MissionStates& state) const override {
    state = this->missionState;
    return true;
  }
};

// A mission that only has to run for its time.
template <class Status>
struct PassiveKindOf : Status {
  using Status::CopyStateTo, Status::IsInState, Status::SetState;

  std::shared_ptr<ProfileMissionDataBase> ProfileMissionData() const override { return passiveProfileData; }
  void SetProfileMissionData(const std::shared_ptr<ProfileMissionDataBase>& record) override {
    passiveProfileData = std::dynamic_pointer_cast<ProfileProcessingPassiveMissionData>(record);
  }
  bool IsInState(PassiveMissionStates state) const override { return passiveMissionState == state; }
  void SetState(PassiveMissionStates state) override { passiveMissionState = state; }
  TimeSpan CycleTime() const override { return passiveCycleTime; }
  void SetCycleTime(TimeSpan time) override { passiveCycleTime = time; }
  bool IsPassiveMission() const override { return true; }
  std::string GetStateName() const override { return EnumName(passiveMissionState); }
  bool CopyStateTo(PassiveMissionStates& state) const override {
    state = passiveMissionState;
    return true;
  }

  PassiveMissionStates passiveMissionState = PassiveMissionStates::Dormant;
  TimeSpan passiveCycleTime;
  std::shared_ptr<ProfileProcessingPassiveMissionData> passiveProfileData;
};

namespace MissionEvent {

// A mission of the event hospital.
struct MissionStatus : EventMissionStatusBase {
  // The amounts of its rewards that are event reputation.
  std::vector<int> EventReputationRewards() const;

  RowPtr<EventMissionDataEntry> missionData;
  RowPtr<EventConditionDataEntry> missionCondition;
};

using CommonMissionStatus = CommonKindOf<MissionStatus>;
using PassiveMissionStatus = PassiveKindOf<MissionStatus>;

}  // namespace MissionEvent

}  // namespace game
