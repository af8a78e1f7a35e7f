// The profile's staff and their transfers.

#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/staff_records.h"

namespace game {

namespace {

using StaffPtr = std::shared_ptr<ProfileStaffData>;

// A member without a department is not resting, which the null check covers.
bool IsResting(const ProfileStaffData& member) {
  const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(member.StaffID);
  return department &&
         (department->Type == DepartmentType::BREAK_ROOM || department->Type == DepartmentType::BEACH_BREAK_ROOM);
}

// A running hospital counts when it has a view and a design row, is no event hospital and is not
// locked in this profile. One such hospital is enough.
bool IsAnyOpenHospitalLoaded(const LocalProfileData& profile) {
  for (const auto& [id, view] : HospitalPresenter::RunningHospitals()) {
    const auto row = view ? Design().HospitalEntriesData.Get(view->hospitalId) : nullptr;
    if (row && !row->iseventhospital && !profile.IsHospitalLocked(view->hospitalId)) return true;
  }
  return false;
}

// Goes from room number to grid index to container, and gives up quietly where a link is missing,
// for example when the hospital is not running. The department's stored data is not changed here.
void RefreshStaffEfficiency(const ProfileDepartmentData& department) {
  const auto view = HospitalPresenter::RunningHospitals().Get(department.HospitalId);
  if (!view || !view->gridLogic) return;
  const int index = view->gridLogic->GetGridFromRoomNumber(department.RoomNumber);
  const auto& slots = view->gridLogic->departmentContainerList;
  // std::ssize keeps the comparison signed; against an unsigned size, a mixed comparison would
  // turn a negative index into a huge number.
  if (index >= 0 && index < std::ssize(slots)) slots[index]->UpdateStaffEfficiency();
}

// One above the highest id, which stays unique after removals.
template <class Record>
int NextId(const std::vector<std::shared_ptr<Record>>& records, int Record::* id) {
  // Starting at 0 makes the first id of an empty list 1. Ids 1, 2 and 5 give 6, where counting the
  // records would give 4 and later run into 5. Uniqueness holds among the records present: once 5
  // is removed, the next id is 3.
  int highest = 0;
  for (const auto& record : records) highest = std::max(highest, (*record).*id);
  return SaturatingAdd(highest, 1);
}

}  // namespace

// A profile gets one member per staff type. Asking for a type already owned answers the existing
// id and ignores the skills and hospital passed in, so the returned id does not prove that someone
// was added.
int LocalProfileData::AddNewStaff(const std::string& staffType, float staffSkill, float staffEmpathy,
                                  float staffDedication, const std::string& hospitalId) {
  if (const auto owned = GetStaffProfileDataByType(staffType)) return owned->StaffID;
  const int id = NextId(StaffOwned, &ProfileStaffData::StaffID);
  StaffOwned.push_back(
      std::make_shared<ProfileStaffData>(id, staffType, staffSkill, staffEmpathy, staffDedication, hospitalId));
  return id;
}

StaffPtr LocalProfileData::GetStaffProfileDataByID(int staffID) const {
  return FindBy(StaffOwned, &ProfileStaffData::StaffID, staffID);
}

bool LocalProfileData::HasStaffProfileDataById(int staffID) const {
  return GetStaffProfileDataByID(staffID) != nullptr;
}

StaffPtr LocalProfileData::GetStaffProfileDataByType(const std::string& staffType) const {
  return FindBy(StaffOwned, &ProfileStaffData::StaffTypeID, staffType);
}

bool LocalProfileData::hasStaffProfileDataByType(const std::string& staffType) const {
  return GetStaffProfileDataByType(staffType) != nullptr;
}

// Null when the id is unknown, so callers must check before reading the row.
RowPtr<StaffDataEntry> LocalProfileData::GetStaffDataById(int staffID) const {
  const auto member = GetStaffProfileDataByID(staffID);
  return member ? member->DesignRow() : nullptr;
}

// Comparing sizes is enough because AddNewStaff does not add a second member of the same type.
bool LocalProfileData::HasAllAvailableStaff() const {
  return StaffOwned.size() >= Design().StaffConfigurationDataMap.size();
}

void LocalProfileData::initializeAllStaffEnergy() {
  for (const auto& member : StaffOwned) member->initializeStaffEnergy(false);
}

void LocalProfileData::startStaffEnergyRegeneration(const StaffPtr& data, int64_t currentTime, bool) {
  if (data) data->EnergyRegenerationStartTime = currentTime;
}

// Fills the energy to the member's own maximum and clears the start time, so that no regeneration
// counts as running on a full member.
void LocalProfileData::regenerateStaffEnergyAll(const StaffPtr& data) {
  if (!data) return;
  data->updateEnergy(data->EnergyMaximumFloat);
  data->EnergyRegenerationStartTime = kTimeNotSet;
}

// Null when nobody is in the hospital. The strict comparison lets the earlier member in StaffOwned
// win a tie: of energies 40, 25 and 25, the second is returned.
StaffPtr LocalProfileData::GetStaffWithLowestEnergy(const std::string& hospitalId) const {
  StaffPtr lowest;
  for (const auto& member : StaffOwned) {
    if (member->InHospitalId != hospitalId) continue;
    if (!lowest || member->EnergyCurrentFloat < lowest->EnergyCurrentFloat) lowest = member;
  }
  return lowest;
}

// Members in a break room are left out although they are tired, because they are already resting.
std::vector<StaffPtr> LocalProfileData::GetStaffCharactersWithoutMaxEnergy(const std::string& hospitalId) const {
  std::vector<StaffPtr> tired;
  for (const auto& member : StaffOwned) {
    if (member->InHospitalId == hospitalId && !member->isAtFullEnergy() && !IsResting(*member)) tired.push_back(member);
  }
  return tired;
}

// Does nothing unless an open, regular hospital is loaded. Otherwise it covers staff from all
// hospitals, not just the loaded one.
void LocalProfileData::RefillAllStaffEnergy() {
  if (!IsAnyOpenHospitalLoaded(*this)) return;
  for (const auto& member : StaffOwned) {
    // Skipping full members also leaves their regeneration start time as it was.
    if (member->isAtFullEnergy()) continue;
    regenerateStaffEnergyAll(member);
    // Staff taken by a mission do get their energy, but the efficiency of their department is not
    // recalculated for them.
    if (MissionManager::isStaffAssigned(member->StaffID)) continue;
    if (const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(member->StaffID)) {
      RefreshStaffEfficiency(*department);
    }
  }
}

std::shared_ptr<StaffBeingTransferedData> LocalProfileData::FindStaffTransfer(int transferId) const {
  return FindBy(StaffInTransfer, &StaffBeingTransferedData::TransferId, transferId);
}

// Records the journey by staff id; the members themselves are not moved or changed here. The list
// must not contain null pointers.
int LocalProfileData::AddNewStaffTransfer(const std::vector<StaffPtr>& staffBeingTransfered, int64_t transferStartTime,
                                          int transferDuration, const std::string& originHospitalId,
                                          const std::string& destinationHospitalId) {
  std::vector<int> staffIds;
  for (const auto& member : staffBeingTransfered) staffIds.push_back(member->StaffID);
  // Unique among the transfers still listed. When the list is empty, numbering starts at 1 again,
  // so an id should not be kept after its transfer is claimed.
  const int id = NextId(StaffInTransfer, &StaffBeingTransferedData::TransferId);
  StaffInTransfer.push_back(std::make_shared<StaffBeingTransferedData>(
      id, transferStartTime, transferDuration, originHospitalId, destinationHospitalId, std::move(staffIds)));
  return id;
}

// Forcing skips the arrival check but not the lookup: an unknown id is an error either way. A
// refused claim leaves the transfer listed for a later try.
void LocalProfileData::ClaimStaffTransfer(int transferId, bool force) {
  const auto transfer = FindStaffTransfer(transferId);
  if (!transfer) {
    GameLog::LogError(fmt::format("Could not claim staff transfer with id '{}' as it was not found.", transferId));
  } else if (!force && !transfer->HasArrived()) {
    GameLog::LogError(fmt::format(
        "Could not claim staff transfer with id '{}' as it havent't arrived to destination yet.", transferId));
  } else {
    // Counts claims, not members: a transfer of three people adds the same as a transfer of one.
    // RemoveStaffTransfer called directly leaves this total alone.
    AddToCounter(StaffTransferedAmount);
    RemoveStaffTransfer(transferId);
  }
}

void LocalProfileData::RemoveStaffTransfer(int transferId) {
  // An unknown id gives a null pointer, which matches no transfer made by AddNewStaffTransfer, so
  // nothing is erased and the count of 0 leads to the warning.
  if (std::erase(StaffInTransfer, FindStaffTransfer(transferId)) == 0) {
    GameLog::LogWarning(fmt::format("Could not remove staff transfer with id '{}' as it was not found.", transferId));
  }
}

}  // namespace game
