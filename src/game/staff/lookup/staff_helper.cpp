/*
 * Answers questions about staff by joining two sources: the catalogue's rows and the profile's
 * records of the members owned. The type id links the two, so a lookup by numeric id goes through
 * the row first. The base values chain from points to level to boost, and are worked out from the
 * catalogue row alone, without the member's training. RemoveFromDepartment is the one function
 * here that makes a change.
 */
#include "game/staff/lookup/staff_helper.h"

#include "game/backend_bridge/bridge_fwd.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/hospital_records.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/transfers/staff_transfer_helper.h"

namespace game {

RowPtr<StaffDataEntry> StaffHelper::GetStaffData(const std::string& staffConfigurationId) {
  return Design().StaffConfigurationDataMap.Get(staffConfigurationId);
}

std::shared_ptr<ProfileStaffData> StaffHelper::GetProfileStaffData(const std::string& staffConfigurationId) {
  for (const auto& staff : Profile().StaffOwned) {
    if (staff->StaffTypeID == staffConfigurationId) return staff;
  }
  return nullptr;
}

std::shared_ptr<ProfileStaffData> StaffHelper::GetProfileStaffData(int staffId) {
  const auto row = Profile().GetStaffDataById(staffId);
  return row ? GetProfileStaffData(row->stafftypeid) : nullptr;
}

bool StaffHelper::IsStaffOwned(const std::string& staffConfigurationId) {
  return GetProfileStaffData(staffConfigurationId) != nullptr;
}

// Drops the rows of members owned in another hospital; rows of types not owned at all stay in the
// result.
std::vector<RowPtr<StaffDataEntry>> StaffHelper::GetAllStaffFromHospital(const std::string& hospitalId) {
  auto rows = Design().StaffConfigurationDataMap.Values();
  std::erase_if(rows, [&](const auto& row) {
    const auto owned = GetProfileStaffData(row->stafftypeid);
    return owned && owned->InHospitalId != hospitalId;
  });
  return rows;
}

// An empty id means all hospitals. The list is a copy that can be filtered freely, but its
// pointers lead to the profile's own records.
std::vector<std::shared_ptr<ProfileStaffData>> StaffHelper::GetOwnedStaff(const std::string& hospitalId) {
  auto owned = Profile().StaffOwned;
  if (!hospitalId.empty()) std::erase_if(owned, [&](const auto& staff) { return staff->InHospitalId != hospitalId; });
  return owned;
}

std::vector<RowPtr<StaffDataEntry>> StaffHelper::GetNotOwnedStaff() {
  auto rows = Design().StaffConfigurationDataMap.Values();
  // Seasonal members are left out even when not owned, so the hiring screen does not list them.
  std::erase_if(
      rows, [](const auto& row) { return row->staffrank == StaffRank::SEASONAL || IsStaffOwned(row->stafftypeid); });
  return rows;
}

GachaRank StaffHelper::StaffRankToGachaRank(StaffRank rank) {
  switch (rank) {
    case StaffRank::GOLD: return GachaRank::GOLD;
    case StaffRank::SILVER: return GachaRank::SILVER;
    case StaffRank::DIAMOND: return GachaRank::DIAMOND;
    case StaffRank::SEASONAL: return GachaRank::SPECIAL;
    // Ranks without a case of their own count as normal.
    default: return GachaRank::NORMAL;
  }
}

std::shared_ptr<GameBundle> StaffHelper::BundleForDuplicatedStaff(const StaffDataEntry& staffData) {
  // The name is built from the rank's enum name, so renaming a rank without its bundle breaks the
  // lookup.
  return GameData::Bundles()->Find("DuplicatedStaffBundle_" + EnumName(staffData.staffrank));
}

// These are the raw catalogue values; a stat other than the three gives 0.
float StaffHelper::BasePoints(const StaffDataEntry& staffData, TrainingItemTypes stat) {
  if (stat == TrainingItemTypes::Skill) return staffData.skill;
  if (stat == TrainingItemTypes::Dedication) return staffData.dedication;
  return stat == TrainingItemTypes::Empathy ? staffData.empathy : 0;
}

// Turns points into a level, which BaseBoost then turns into a boost.
int StaffHelper::BaseLevel(const StaffDataEntry& staffData, TrainingItemTypes stat) {
  return Design().getCurrentTrainingStatLevelByStaffType(staffData, stat, BasePoints(staffData, stat));
}

float StaffHelper::BaseBoost(const StaffDataEntry& staffData, TrainingItemTypes stat) {
  return Design().getTrainingStatBoostForLevel(staffData, stat, BaseLevel(staffData, stat));
}

// Dedication is the stat that raises energy: a base of 80 and a boost of 5 give 85.
float StaffHelper::BaseEnergy(const StaffDataEntry& staffData) {
  return staffData.energybase + BaseBoost(staffData, TrainingItemTypes::Dedication);
}

// Transfers are looked up by type id and other duties by staff id, hence the two questions.
bool StaffHelper::IsBusy(const ProfileStaffData& staff) {
  return UsedStaffManager::Instance()->IsBusy(staff.StaffID) ||
         StaffTransferHelper::IsStaffInTransit(staff.StaffTypeID);
}

// Resting does not count as work: a member in an EnergyRegenerator department gives false, as does
// one without a department or with a department type that has no row.
bool StaffHelper::IsWorking(const ProfileStaffData& staff) {
  const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staff.StaffID);
  const auto row = department ? Design().RoomsTypeDataMap.Get(department->Type) : nullptr;
  return row && row->departmentlogictype != DepartmentLogicType::EnergyRegenerator;
}

void StaffHelper::RemoveFromDepartment(int staffId) {
  const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId);
  if (!department) return;
  // A hospital that the presenter can supply makes the change itself; otherwise the profile is
  // changed directly.
  if (const auto hospital = HospitalPresenter::GetHospital(department->HospitalId)) {
    hospital->RemoveStaffFromDepartment(department->RoomNumber, staffId);
  } else {
    ProfileManager::Instance()->RemoveStaffToDepartment(department->HospitalId, department->RoomNumber, staffId);
  }
}

}  // namespace game
