#pragma once

#include "game/hospital_sim/rooms/room_behaviour_base.h"

namespace game {

// A break room. It restores its staff's energy once a frame, in server time, and its cycle only shows how long the
// slowest of them needs to be full.
class EnergyRegeneratorRoom : public RoomBehaviourBase {
 public:
  DateTime getCycleEndTime() const { return CycleEndTime(); }
  // The slot of the member who needs longest; -1 when nobody needs energy.
  int getBestStaffSlotForCycle() const { return _bestStaffSlotForCycle; }
  // The length of one regeneration period, with boosts.
  float getFinalLapseInSecsForEnergyRegeneration() const {
    return _lapseInSecsForEnergyRegeneration * _generationCycleInSecsMultiplier;
  }
  void UpdateWorkCycleHUDState(bool show) { ShowCycleDisplay(show); }

  void UpdateEfficiency(float efficiency, int currentLevel) override;
  void OnWorkingState() override;
  void OnBlockedState(RoomDiagnosticWarning warningType) override;
  void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
  void onStaffAdded(StaffPtr staffAdded, int slotInRoom) override;
  void onStaffRemoved(StaffPtr staffRemoved) override;
  void onStaffTrain() override { RestartDisplayedCycle(); }
  float GetWorkingCycleTime() const override { return getFinalLapseInSecsForEnergyRegeneration(); }
  float getFinalGenerationCycleInSecs() const override { return baseRoomLapseInSecs; }
  int GetCurrentResourceGenerated() const override { return TruncateToInt(_energyRegeneratedPerCycle); }

 private:
  struct RestingStaff {
    StaffPtr staff;
    bool wasFull = false;
  };

  void InitKind() override;
  void OnUpdate() override;
  std::optional<GameBoostType> BoostType() const override { return GameBoostType::BreakRoomEnergyRegen; }
  void OnGameBoostStartHandler(BoostPtr gameBoostStatus) override;
  void OnGameBoostEndHandler(BoostPtr gameBoostStatus) override;
  void applyStaffStatsBonusToCycle() override {}
  bool NeedsEnergyNotification(const ProfileStaffData& staff) const override;

  bool LoadLevel();
  void Regenerate(ProfileStaffData& staff) const;
  void checkForNewBaseRoomLapseTime();
  void onRestartWorkingState();
  void RestartDisplayedCycle();

  float _energyRegeneratedPerCycle = -1;
  float _lapseInSecsForEnergyRegeneration = -1;
  std::vector<RestingStaff> _assignedStaff;
  DateTime _cycleStartTimeForBestStaff;
  int _bestStaffSlotForCycle = -1;
};

}  // namespace game
