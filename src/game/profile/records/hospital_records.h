#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/saved_values.h"

namespace game {

// One hospital that the player owns, with its own share of the statistics.
struct ProfileHospitalData {
  ProfileHospitalData() = default;
  ProfileHospitalData(std::string hospitalId, int capacity, std::string logoId, std::string hospitalName);

  std::string HospitalId;
  int Capacity = 0;  // The department slots it had when it was created.
  std::string LogoId;
  std::string HospitalName;
  bool HospitalLocked = false;
  bool HasSeenNarrative = false;
  std::vector<RowPtr<NarrativeDataEntry>> narrativesArray;  // For the first visit; null where an id had no row.

  int RecruitPurchased = 0;
  int RushConstructions = 0;
  int RushUpgrades = 0;
  int PatientsDischarged = 0;
  int TrainingUsed = 0;
  int CashFromDepartments = 0;
  int StaffRegenerated = 0;
  int GrindMissionsCompleted = 0;
  int SecondaryMissionsCompleted = 0;

  // Zeroes the statistics.
  void Reset();
  void AddRecruitmentPurchase() { AddToCounter(RecruitPurchased); }
  void AddRushConstruction() { AddToCounter(RushConstructions); }
  void AddRushUpgrade() { AddToCounter(RushUpgrades); }
  void AddDischargedPatient() { AddToCounter(PatientsDischarged); }
  void AddTrainingUsed() { AddToCounter(TrainingUsed); }
  void AddStaffRegenerated() { AddToCounter(StaffRegenerated); }
  void AddGrindMissionCompleted() { AddToCounter(GrindMissionsCompleted); }
  void AddSecondaryMissionCompleted() { AddToCounter(SecondaryMissionsCompleted); }
  void AddCashFromDepartments(int value) { AddToCounter(CashFromDepartments, value); }

  void Describe(Fields& fields);
};

// One built department, identified by its hospital and room number. Its times are UTC file times.
struct ProfileDepartmentData {
  ProfileDepartmentData() = default;
  ProfileDepartmentData(std::string hospitalId, int roomNumber, DepartmentType type);

  std::optional<std::string> WingId;  // Only older saves set it.
  std::string HospitalId;
  int RoomNumber = 0;  // Floor * 100 + position.
  DepartmentType Type = DepartmentType::NONE;
  int Level = 1;
  int PerkLevel = 0;
  int Efficiency = 0;
  int64_t ConstructionStartTime = kTimeNotSet;
  int64_t WorkingStartTime = kTimeNotSet;
  int64_t UpgradeStartTime = kTimeNotSet;
  bool IsUpgradingPerk = false;
  int SpecialState = 0;    // The room behaviour's saved state.
  int InternalNumber = 0;  // The room behaviour's saved counter.
  std::vector<int> StaffData;
  int NotConsumedResource = 0;
  int NotConsumedCycles = 0;
  std::string CurrentDepartmentSkinId;
  int StaffAssignedCounter = 0;
  int WorksInstance = -1;  // The instance number at which the latest works were priced. Older saves lack it.

  bool IsUnderConstruction() const { return ConstructionStartTime >= 0; }
  void OnAssignStaff() { AddToCounter(StaffAssignedCounter); }
  std::string ToString() const;

  void Describe(Fields& fields);
};

// The size of one hospital's department grid.
struct HospitalDimensions {
  int departmentsByRow = 0;
  int departmentSlots = 0;

  void Describe(Fields& fields);
};

// The expansion floors of one hospital; the owned ones include a floor still being built.
struct ProfileExpansionFloorData {
  int ownedExtraFloors = 0;
  int completedExtraFloors = 0;

  void Describe(Fields& fields);
};

// The saved part of a started game boost.
struct ProfileGameBoostStatus {
  std::string boostId;
  int64_t startTime = 0;  // A UTC file time; the largest value marks a placeholder that has not started.
  int level = 0;
  std::optional<std::string> linkedNodeId;

  void Describe(Fields& fields);
};

// Where a grind room stands in its cycle.
NAMED_ENUM(GrindRoomState, StartCycle, Cycling, LockedFail, LockedCompleted, GenerateMission, NoStaffAssigned,
           LowEnergyStaff, WaitMissionToFinsh);

}  // namespace game
