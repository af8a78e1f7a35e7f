#pragma once

#include "game/hospital_sim/rooms/room_behaviour_base.h"

namespace game {

// A ward: its beds limit how many patients can be in treatment.
class CashLimiterRoom : public RoomBehaviourBase {
 public:
  // Takes one treated patient into a bed, if one is free.
  bool tryAddPacient();
  void DischargePatient(bool rushed);
  int GetPatientsInTreatment() const { return patientsInTreatment; }
  int GetCapacity() const { return bedsAmount; }

  bool OnCheckBlockCondition() override;
  void OnFinishedState(bool rushed) override;
  void OnStartUpgradeEvent() override;
  void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
  void OnStatusClick() override;
  int valueForPriority() const override;
  void RedrawPatients() override;

  int bedsAmount = 0;
  int patientsInTreatment = 0;

 private:
  void InitKind() override;
  std::optional<GameBoostType> BoostType() const override { return GameBoostType::Beds; }
  void OnFastSimulationEnd() override;
  bool LoadLevel();
  bool IsFull() const { return patientsInTreatment >= bedsAmount; }
  // Answers whether the status was shown.
  bool ShowCapacityIfFull();
  void StopEmpty();

  bool _afterSimulationChangedPatients = false;
};

}  // namespace game
