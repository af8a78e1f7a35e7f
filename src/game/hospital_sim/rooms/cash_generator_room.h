#pragma once

#include "game/hospital_sim/rooms/room_behaviour_base.h"

namespace game {

// Fills a pool of cash, one cycle at a time, which the player collects.
class CashGeneratorRoomBase : public RoomBehaviourBase {
 public:
  // Saved as the record's SpecialState.
  enum class CashGeneratorState { StartCycle, Cycling, EndCycle, WaitForCash };

  // What one cycle adds, with the staff's skill bonus.
  int GetCashGenerated() const;
  // Empties the till without paying what was in it.
  void ClearGatheredCash();
  bool IsInCycleLimit() const;
  bool CanShowCycleGroup() const { return _state == CashGeneratorState::Cycling && _cycleLeftTime > TimeSpan::Zero(); }

  bool OnCheckBlockCondition() override;
  void OnFinishedState(bool rushed) override;
  void OnBlockedState(RoomDiagnosticWarning warningType) override;
  void OnStartUpgradeEvent() override;
  void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
  bool canDoCollectClick() const override;
  bool OnCollectClick(int& cashCollected, bool useParticles) override;
  // Freezes the pool's value, so that cash already earned keeps its bonus when the staff change.
  void CacheGeneratedResource() override;
  bool CanBeRushed() const override;
  int GetTotalResourceCapacity() const override { return _maxAccumulatedCashCycles * _cashGeneratedPerCycle; }
  int GetCurrentResourceGenerated() const override;
  void RedrawPatients() override { ShowPatient(_roomIsWorking); }

 protected:
  virtual bool canStartCGCycle() { return false; }
  virtual void onStartCGCycle() {}
  virtual bool canEndCGCycle() { return false; }
  virtual void onEndCGCycle() {}

  CashGeneratorState _state = CashGeneratorState::StartCycle;
  int _cashGeneratedPerCycle = -1;

 private:
  void InitKind() override;
  void OnFastSimulationEnd() override;
  bool LoadLevel();
  void SetState(CashGeneratorState state);
  void SetAccumulatedCycles(int cycles);
  void EmptyTill();
  void BookCycle();
  void StartNewCycle();
  // Answers whether the room was waiting to be emptied.
  bool RestartIfWaitingForCash();
  void ShowPatient(bool show);

  int _acumulatedCashCycles = 0;
  int _maxAccumulatedCashCycles = 1;
};

// A treatment room: each cycle takes a waiting patient, and needs a ward bed to end.
class CashGeneratorRoom : public CashGeneratorRoomBase {
 public:
  void OnChangedWardVars() override;
  void OnStartUpgradeEvent() override;
  void OnAttentionClick() override { ShowDiagnosticPopUp(); }
  int valueForPriority() const override;

 private:
  bool canStartCGCycle() override;
  void onStartCGCycle() override { RefreshPatientCounter(); }
  bool canEndCGCycle() override;
  void onEndCGCycle() override { RefreshBedCounter(); }
};

// Earns cash without patients or beds.
class SecondaryCashGeneratorRoom : public CashGeneratorRoomBase {
 private:
  bool canStartCGCycle() override { return true; }
  bool canEndCGCycle() override { return true; }
};

}  // namespace game
