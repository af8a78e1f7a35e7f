/*
 * Declares a room that keeps a saved count of waiting patients: the base class times the cycle and
 * calls the overrides, which raise the count and stop the room when it is full.
 */
#pragma once

#include "game/hospital_sim/rooms/room_behaviour_base.h"

namespace game {

// Brings in one waiting patient per cycle, up to its capacity.
class PatientGeneratorRoom : public RoomBehaviourBase {
 public:
  bool CanGenerateANewPatient() const { return _patientsReadyForTreatment < _patientCapacity; }
  // Gives up one waiting patient; false when only asked to check.
  bool GetPatientForTreatment(bool updatePatients);

  bool OnCheckBlockCondition() override;
  void OnFinishedState(bool rushed) override;
  void OnChangedWardVars() override;
  void OnStartUpgradeEvent() override;
  void OnFinishConstructionOrUpgradeEvent(int currentLevel) override;
  void OnAttentionClick() override { ShowDiagnosticPopUp(); }
  int valueForPriority() const override;
  // A full room has nothing to gain from a rush: with 6 of 6 waiting this is false whatever the
  // base answers.
  bool CanBeRushed() const override { return RoomBehaviourBase::CanBeRushed() && CanGenerateANewPatient(); }
  int GetTotalResourceCapacity() const override { return _patientCapacity; }
  int GetCurrentResourceGenerated() const override { return _patientsReadyForTreatment; }
  void RedrawPatients() override;

 private:
  void InitKind() override;
  std::optional<GameBoostType> BoostType() const override { return GameBoostType::PatientsGenerator; }
  void OnFastSimulationEnd() override;
  bool LoadLevel();
  void ChangePatients(int change);
  void StopFull();

  // Stays 0 until LoadLevel succeeds, and with 0 the room counts as full.
  int _patientCapacity = 0;
  // Mirrors the saved InternalNumber; change it through ChangePatients, which keeps the two in
  // step.
  int _patientsReadyForTreatment = 0;
  bool _afterSimulationChangedPatients = false;
};

}  // namespace game
