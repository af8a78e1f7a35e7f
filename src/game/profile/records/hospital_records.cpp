/*
 * Builds the hospital and department records and lists the saved fields of these and of the grid,
 * floor and boost records. A field missing from its Describe list is not covered by it, so new
 * fields must be added there too.
 */
#include "game/profile/records/hospital_records.h"

#include "game/content_data/rows/narrative_rows.h"

namespace game {

// The statistics and the two flags are not parameters and keep their defaults of zero and false.
ProfileHospitalData::ProfileHospitalData(std::string hospitalId, int capacity, std::string logoId,
                                         std::string hospitalName)
    : HospitalId(std::move(hospitalId)),
      Capacity(capacity),
      LogoId(std::move(logoId)),
      HospitalName(std::move(hospitalName)) {}

// Touches only the nine counters; identity, capacity, lock and narratives stay. A new counter has
// to be added here as well.
void ProfileHospitalData::Reset() {
  RecruitPurchased = RushConstructions = RushUpgrades = PatientsDischarged = TrainingUsed = 0;
  CashFromDepartments = StaffRegenerated = GrindMissionsCompleted = SecondaryMissionsCompleted = 0;
}

void ProfileHospitalData::Describe(Fields& fields) {
  FIELDS(fields, HospitalId, Capacity, LogoId, HospitalName, HospitalLocked, HasSeenNarrative, narrativesArray,
         RecruitPurchased, RushConstructions, RushUpgrades, PatientsDischarged, TrainingUsed, CashFromDepartments,
         StaffRegenerated, GrindMissionsCompleted, SecondaryMissionsCompleted);
}

// The new department starts at level 1 with its three times at kTimeNotSet, so construction has to
// be started separately.
ProfileDepartmentData::ProfileDepartmentData(std::string hospitalId, int roomNumber, DepartmentType type)
    : HospitalId(std::move(hospitalId)), RoomNumber(roomNumber), Type(type) {}

// ProfileManager uses this text when it logs a staff conflict. A room number of 203 in it means
// floor 2, position 3.
std::string ProfileDepartmentData::ToString() const { return fmt::format("{} {} in {}", Type, RoomNumber, HospitalId); }

void ProfileDepartmentData::Describe(Fields& fields) {
  FIELDS(fields, StaffData, CurrentDepartmentSkinId, WingId, HospitalId, RoomNumber, Type, Level, PerkLevel, Efficiency,
         ConstructionStartTime, WorkingStartTime, UpgradeStartTime, IsUpgradingPerk, SpecialState, InternalNumber,
         NotConsumedResource, NotConsumedCycles, StaffAssignedCounter, WorksInstance);
}

void HospitalDimensions::Describe(Fields& fields) { FIELDS(fields, departmentsByRow, departmentSlots); }

void ProfileExpansionFloorData::Describe(Fields& fields) { FIELDS(fields, ownedExtraFloors, completedExtraFloors); }

void ProfileGameBoostStatus::Describe(Fields& fields) { FIELDS(fields, boostId, startTime, level, linkedNodeId); }

}  // namespace game
