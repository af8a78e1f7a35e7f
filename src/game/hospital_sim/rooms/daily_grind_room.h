#pragma once

#include "game/hospital_sim/rooms/room_behaviour_base.h"
#include "game/profile/records/hospital_records.h"

namespace game {

struct ProfileActiveGrindMissionData;

// A content-unlocker room. While staffed it raises a grind mission at a random frame of its cycle, then waits until
// that mission is done with.
class DailyGrindRoom : public RoomBehaviourBase {
 public:
  GrindRoomState State() const { return _state; }
  // Without the steps of a transition, except that StartCycle starts a cycle.
  void SetState(GrindRoomState state);
  void ChangeRoomStatus(GrindRoomState newState);
  void StartNewCycle();
  void Cycler() { ChangeRoomStatus(GrindRoomState::Cycling); }
  void RestoreData(const ProfileActiveGrindMissionData& data, bool toRestoreData);
  // Answers true, and resumes by the staff, if the mission that the room waited for is gone.
  bool CheckWaitMiissionToFinishData();
  // Charges the staff and asks for the mission.
  void WaitMissionStart();
  void DisableDiagnosticWarnings();

  void UpdateEfficiency(float efficiency, int currentLevel) override;
  bool OnCheckBlockCondition() override { return IsLocked(); }
  void OnBlockedState(RoomDiagnosticWarning warningType) override;
  void OnWorkingState() override;
  void OnStartUpgradeEvent() override;
  void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
  void onStaffAdded(StaffPtr staffAdded, int slotInRoom) override;
  void onStaffRemoved(StaffPtr staffRemoved) override;

  std::string roomNumber;
  // Seconds: the longest wait for a mission, and how long that mission stays open.
  int cycleTime = 0;
  int maxTimeWaitMissionStatus = 0;

 private:
  void InitKind() override;
  void OnUpdate() override;
  bool NeedsEnergyNotification(const ProfileStaffData&) const override {
    return _state == GrindRoomState::LowEnergyStaff;
  }

  void LoadLevel();
  void Resume(GrindRoomState saved);
  void checkForInitialStaffStates();
  // Cycling, NoStaffAssigned or LowEnergyStaff.
  GrindRoomState StateByStaff() const;
  bool IsLocked() const { return _state == GrindRoomState::LockedFail || _state == GrindRoomState::LockedCompleted; }
  void ShowAlert();
  void BeginCounting();

  GrindRoomState _state = GrindRoomState::NoStaffAssigned;
  DateTime _startCycleTime;
  // The frames to count before the mission comes, and those counted so far.
  int _randomWeightToStart = 0;
  int _random = 0;
  DateTime _maxTimeToGenerate;
  bool _restoredData = false;
  std::shared_ptr<ProfileActiveGrindMissionData> _activeGrind;
};

}  // namespace game
