#pragma once

#include "game/content_data/rows/department_enums.h"

namespace game {

class HospitalMainViewController;
class RoomBehaviourBase;

// The patient and bed counters of one hospital, and its rooms in the order in which they are served.
struct HospitalFlowParameters {
  int BedsUnoccupied() const { return TotalBeds - OccupiedBeds; }

  void RegisterRoom(Ref<RoomBehaviourBase> room, DepartmentLogicType depType);
  void UnregisterRoom(const Ref<RoomBehaviourBase>& room, DepartmentLogicType depType);
  // Sorts the rooms of one kind by their priority value, lowest first.
  void ChangePriorities(DepartmentLogicType depType);
  // Wakes the idle generators and treatment rooms if anything moved since the last step.
  void SimulationUpdate();

  void AddNewPatient();
  // Takes one waiting patient for a treatment room.
  bool StartTreatment();
  // Only with `updatePatients`, which takes the patient, can a generator answer yes.
  bool HasAnyPatientToTreat(bool updatePatients);
  // A patient under treatment is simply dropped.
  void CancelTreatmentInProgress() {}
  bool HasPatientCapacityFull() const;
  // Puts one treated patient in a bed, if one is free.
  bool AddNewOccupiedBed();
  void RemoveOccupiedBedFromFlow();

  // A room's whole share, as it opens or closes for works.
  void AddPatientsToWard(int currentPatients, int totalPatients);
  void AddBedsToWard(int usedBeds, int totalBeds);
  void RemovePatientsFromWard(int currentPatients, int totalPatients);
  void RemoveBedsFromWard(int usedBeds, int totalBeds);

  int CurrentPatients = 0;
  int TotalPatients = 0;
  int OccupiedBeds = 0;
  int TotalBeds = 0;

 private:
  friend class HospitalFlowManager;
  using Rooms = std::vector<Ref<RoomBehaviourBase>>;

  Rooms& RoomsOf(DepartmentLogicType depType) { return _hospitalRooms.at(static_cast<size_t>(depType)); }

  std::array<Rooms, static_cast<size_t>(DepartmentLogicType::Max)> _hospitalRooms;
  bool _changedVars = false;
  // Scratch lists, kept so that a catch-up does not allocate. Waking a room may sort the lists again.
  Rooms _waking;
  std::vector<int> _priorities;
};

// Moves patients from the generators through the treatment rooms to the ward beds.
class HospitalFlowManager {
 public:
  // Null when the hospital is not registered.
  static std::shared_ptr<HospitalFlowParameters> FlowManager(const std::string& hospitalId);
  // Registers a hospital and counts its saved patients and beds; before its rooms initialise.
  static void Subscribe(Ref<HospitalMainViewController> sceneController);
  static void ResetHospitalsRunningInstances();
  static void SimulationUpdate();
  static void OnFastSimulationEnd();
};

}  // namespace game
