// The profile's departments and their skins.

#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/profile_support.h"

namespace game {

using namespace profile_support;

namespace {

using DepartmentPtr = std::shared_ptr<ProfileDepartmentData>;

// Types excluded here get no default skin when InternalCreateNewDepartmentEntry makes their entry.
bool HasSkins(DepartmentType type) {
  using enum DepartmentType;
  return type != NONE && type != EMPTY && type != COVERED && type != EXPANSION_FLOOR;
}

// Lets the callers below write their conditions against the record instead of the pointer. Each
// pointer is followed without a test, so DepartmentsOwned must not hold null.
template <class Predicate>
int Count(const std::vector<DepartmentPtr>& departments, Predicate holds) {
  return CountIf(departments, [&](const DepartmentPtr& each) { return holds(*each); });
}

}  // namespace

// A room number identifies a department just within its hospital, so both values must match. The
// result shares the profile's own record, and changes made through it are changes to the profile.
// Null means that the room has no department.
DepartmentPtr LocalProfileData::FindDepartment(const std::string& hospitalId, int roomNumber) const {
  for (const auto& department : DepartmentsOwned) {
    if (department->RoomNumber == roomNumber && department->HospitalId == hospitalId) return department;
  }
  return nullptr;
}

// Adds the entry, starts its construction and gives it a default skin where its type has one.
// FinishConstructionInDepartment has to follow once the room is ready.
DepartmentPtr LocalProfileData::InternalCreateNewDepartmentEntry(const std::string& hospitalId, int roomNumber,
                                                                 DepartmentType type) {
  const auto department = std::make_shared<ProfileDepartmentData>(hospitalId, roomNumber, type);
  department->ConstructionStartTime = TimeManager::Now().ToFileTimeUtc();
  // The entry must be in the list before the next steps, since both the instance number and the
  // owned amount are found by going through DepartmentsOwned.
  DepartmentsOwned.push_back(department);
  department->WorksInstance = GetDepartmentInstanceNumber(department);
  if (HasSkins(type)) {
    // The count already includes the new entry, so one is taken off to get an index from 0: the
    // third room of a type in this hospital gives 3 - 1 = 2.
    const int instance = GetOwnedRoomAmount(type, hospitalId) - 1;
    GrantDefaultSkin(department, PlayerDataUpdateReasons::InitialValue,
                     DepartmentsHelper::GetDepartmentItemName(type, instance));
  }
  return department;
}

// For an unknown room the lookup gives null, which matches no entry, so nothing is removed. Code
// that still holds the pointer keeps the record alive, but it no longer belongs to the profile.
void LocalProfileData::RemoveDepartmentEntry(const std::string& hospitalId, int roomNumber) {
  std::erase(DepartmentsOwned, FindDepartment(hospitalId, roomNumber));
}

void LocalProfileData::FinishConstructionInDepartment(const std::string& hospitalId, int roomNumber) {
  if (const auto department = FindDepartment(hospitalId, roomNumber)) department->ConstructionStartTime = kTimeNotSet;
}

void LocalProfileData::StartUpgradeInDepartment(const std::string& hospitalId, int roomNumber, bool isPerkUpgrade) {
  const auto department = FindDepartment(hospitalId, roomNumber);
  if (!department) return;
  department->UpgradeStartTime = TimeManager::Now().ToFileTimeUtc();
  department->IsUpgradingPerk = isPerkUpgrade;
  // The number is worked out again because it depends on the earlier entries of the list. If the
  // first of three rooms of a type is removed, the last one moves from instance 2 to 1.
  department->WorksInstance = GetDepartmentInstanceNumber(department);
}

// Stops the upgrade's clock without raising a level or clearing IsUpgradingPerk. DepartmentLevelUp
// is the method that does all of it.
void LocalProfileData::FinishDepartmentUpdate(const std::string& hospitalId, int roomNumber) {
  if (const auto department = FindDepartment(hospitalId, roomNumber)) department->UpgradeStartTime = kTimeNotSet;
}

// Which level rises is decided by the argument, not by the stored IsUpgradingPerk, so the caller
// must pass the kind of upgrade that was started. The flag and the start time are then cleared,
// which lets staff be assigned again.
void LocalProfileData::DepartmentLevelUp(const std::string& hospitalId, int roomNumber, bool wasPerkUpgrade) {
  const auto department = FindDepartment(hospitalId, roomNumber);
  if (!department) return;
  AddToCounter(wasPerkUpgrade ? department->PerkLevel : department->Level);
  department->IsUpgradingPerk = false;
  department->UpgradeStartTime = kTimeNotSet;
}

void LocalProfileData::UpdateDepartmentEfficiency(const std::string& hospitalId, int roomNumber, int efficiency) {
  if (const auto department = FindDepartment(hospitalId, roomNumber)) department->Efficiency = efficiency;
}

bool LocalProfileData::canAddStaffToDepartment(const DepartmentPtr& data) const {
  // A running upgrade is recognised by a start time above 0, so kTimeNotSet must not be positive
  // or finished departments would stay closed to staff.
  if (!data || data->IsUnderConstruction() || data->UpgradeStartTime > 0) return false;
  const auto row = Design().RoomsTypeDataMap.Get(data->Type);
  // The number of slots depends on the room type and its level. With 3 slots, a department holding
  // 2 staff accepts one more and one holding 3 does not. Without a design row nobody can be added.
  return row && std::ssize(data->StaffData) < DepartmentObjectLogic::getStaffSlots(*row, data->Level);
}

bool LocalProfileData::AddStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId) {
  const auto department = FindDepartment(hospitalId, roomNumber);
  if (!department) return false;
  // The refusal covers more than the log text says: construction, a running upgrade and a missing
  // design row also end here.
  if (!canAddStaffToDepartment(department)) {
    GameLog::LogError(fmt::format("Trying to put staffId {} in a already level cap reached department!", staffId));
    return false;
  }
  department->StaffData.push_back(staffId);
  // Called after the id has been added, so the department already includes the new member when it
  // reacts.
  department->OnAssignStaff();
  return true;
}

// Returns the slot the member had, counted from 0, or -1 if the room or the member is not found.
// Removing 9 from 7, 9, 12 returns 1 and leaves 7, 12, so the staff behind it move up a slot.
int LocalProfileData::RemoveStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId) {
  const auto department = FindDepartment(hospitalId, roomNumber);
  if (!department) return -1;
  std::vector<int>& staff = department->StaffData;
  const auto found = std::ranges::find(staff, staffId);
  if (found == staff.end()) {
    GameLog::LogError(fmt::format("Trying to remove staffId {} from a department it wasnt there!!", staffId));
    return -1;
  }
  // Worked out before the erase, which makes the iterator invalid.
  const int slot = static_cast<int>(found - staff.begin());
  staff.erase(found);
  return slot;
}

// The last argument is accepted but has no effect; the time is stored either way.
void LocalProfileData::SetStartWorkingCycleTime(const DepartmentPtr& data, int64_t time, bool) {
  if (data) data->WorkingStartTime = time;
}

void LocalProfileData::SaveSpecialState(const DepartmentPtr& data, int value, bool onFastSimulation) {
  if (!data) return;
  data->SpecialState = value;
  // The state has been stored by now, so a fast simulation skips just the log entry.
  if (onFastSimulation) return;
  LogWarning(fmt::format("Saving : {}, state: {}", data->ToString(), static_cast<GrindRoomState>(value)));
}

void LocalProfileData::SaveInternalValue(const DepartmentPtr& data, int value, bool) {
  if (data) data->InternalNumber = value;
}

// The vector is a new one in the order of DepartmentsOwned, but its pointers lead to the profile's
// records. Removing an element from it does not remove the department.
std::vector<DepartmentPtr> LocalProfileData::GetDepartmentsbyHospital(const std::string& hospitalId) const {
  std::vector<DepartmentPtr> departments;
  for (const auto& department : DepartmentsOwned) {
    if (department->HospitalId == hospitalId) departments.push_back(department);
  }
  return departments;
}

// The number is the department's position, from 0, among those of its type in its hospital. If
// rooms 4, 7 and 9 were added in that order, room 9 gets 2. Null and departments that are not
// listed also give 0, so a 0 alone does not prove that the department is owned.
int LocalProfileData::GetDepartmentInstanceNumber(const DepartmentPtr& departmentData) const {
  if (!departmentData) return 0;
  int instance = 0;
  for (const auto& department : DepartmentsOwned) {
    if (department->Type != departmentData->Type || department->HospitalId != departmentData->HospitalId) continue;
    if (department->RoomNumber == departmentData->RoomNumber) return instance;
    ++instance;
  }
  return 0;
}

// Without a hospital id the rooms of all hospitals are counted. Expansion floors are taken from
// the floor record when the hospital has one, and otherwise counted like other departments.
int LocalProfileData::GetOwnedRoomAmount(DepartmentType type, const std::optional<std::string>& hospitalId) const {
  if (type == DepartmentType::EXPANSION_FLOOR && hospitalId && HospitalExtraFloors.Contains(*hospitalId)) {
    return GetOwnedExtraFloorsAmount(*hospitalId);
  }
  return Count(DepartmentsOwned, [&](const ProfileDepartmentData& department) {
    return department.Type == type && (!hospitalId || department.HospitalId == *hospitalId);
  });
}

int LocalProfileData::GetOwnedRoomAmountNotInConstruction(DepartmentType type, const std::string& hospitalId) const {
  return Count(DepartmentsOwned, [&](const ProfileDepartmentData& department) {
    return department.Type == type && department.HospitalId == hospitalId && !department.IsUnderConstruction();
  });
}

void LocalProfileData::DepartmentLock(DepartmentType type, bool locked) { DepartmentsLocked.Set(type, locked); }

bool LocalProfileData::IsDepartmentLocked(DepartmentType type) const { return DepartmentsLocked.Get(type); }

int LocalProfileData::GetOwnedDepartmentSkinAmount(const std::string& skinId) const {
  return OwnedDepartmentSkins.Get(skinId);
}

// Counts the departments of all hospitals that wear the skin, while GetOwnedDepartmentSkinAmount
// tells how many copies the player has.
int LocalProfileData::GetUsedDepartmentSkinAmount(const std::string& skinId) const {
  return Count(DepartmentsOwned,
               [&](const ProfileDepartmentData& department) { return department.CurrentDepartmentSkinId == skinId; });
}

void LocalProfileData::AddDepartmentSkinToThePlayer(const std::string& skinId) {
  AddToCounter(OwnedDepartmentSkins.GetOrAdd(skinId));
}

// Grants the skin and, if the grant is accepted, can put it on the department at once. A refused
// grant is logged and leaves the current skin in place.
void LocalProfileData::RegisterDepartmentSkinInstance(const DepartmentPtr& department, const std::string& skinId,
                                                      bool registerAsCurrent, const std::string& reason,
                                                      const std::string& location, const std::string& reasonDetails) {
  // The id is captured by copy, so the callback stays valid if it runs after this method has
  // returned.
  const auto count = [skinId] { Profile().AddDepartmentSkinToThePlayer(skinId); };
  if (!GrantItem(skinId, reason, location, reasonDetails, count)) {
    GameLog::LogError("[LocalProfileData] The backend has no item for department skin " + skinId);
  } else if (registerAsCurrent && department) {
    department->CurrentDepartmentSkinId = skinId;
  }
}

// The department must not be null, since its type is read straight away. A room type with an empty
// default skin id is left without one, and this is not logged.
void LocalProfileData::GrantDefaultSkin(const DepartmentPtr& department, const std::string& reason,
                                        const std::string& location) {
  const auto row = Design().RoomsTypeDataMap.Get(department->Type);
  if (!row) {
    GameLog::LogError(fmt::format("[LocalProfileData] No design data for department {}", department->Type));
  } else if (!row->defaultskinid.empty()) {
    RegisterDepartmentSkinInstance(department, row->defaultskinid, true, reason, location, "Gacha Skins");
  }
}

}  // namespace game
