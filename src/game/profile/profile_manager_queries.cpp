// The manager's maps of departments and staff, and its small services.

#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/profile/profile_manager.h"

namespace game {

// Builds the room map aside and stores it in one step at the end, while staff go straight into the
// shared staff map. A hospital without departments returns early, so no map is stored for it and
// one stored before stays as it was.
void ProfileManager::IndexDepartments(const std::string& hospitalId) {
  const auto departments = LocalProfileData->GetDepartmentsbyHospital(hospitalId);
  if (departments.empty()) return;
  RoomMap rooms;
  for (const auto& department : departments) {
    // Add refuses a room number that is already there, so the first department read keeps the room
    // and the later one is only logged.
    if (!rooms.Add(department->RoomNumber, department)) {
      GameLog::LogError(
          fmt::format("[ProfileManager] Updateprofile(): trying to add department with roomNumber {} which already "
                      "exists in the department map",
                      department->RoomNumber));
    }
    for (const int staffId : department->StaffData) {
      // The key is the staff id alone, without the hospital, so a person has one workplace across
      // all hospitals and the first one indexed is kept.
      if (StaffUsedByDepartments.Add(staffId, department)) continue;
      GameLog::LogError(
          fmt::format("[ProfileManager] Updateprofile(): trying to add staff with id {} which already exists in the "
                      "_staffUsedByDepartments map",
                      staffId));
    }
  }
  // Entries indexed earlier win over those just read. With rooms 101 and 102 in the index and 102
  // and 103 in the profile, the result is 101, 102 and 103, where 102 keeps its earlier pointer.
  for (const auto& [roomNumber, known] : GetDepartmentsByHospital(hospitalId)) rooms.Set(roomNumber, known);
  _departmentsByHospitallMap.Set(hospitalId, std::move(rooms));
}

// Hands out a copy of the map. Adding or removing rooms in it does not change the index, but its
// pointers lead to the same department records.
ProfileManager::RoomMap ProfileManager::GetDepartmentsByHospital(const std::string& hospitalId) const {
  return _departmentsByHospitallMap.Get(hospitalId);
}

// Looks the map up by pointer, which avoids copying all the rooms for one of them. An unknown
// hospital gives null, so callers must check the result.
ProfileManager::DepartmentPtr ProfileManager::GetDepartmentData(const std::string& hospitalId, int roomNumber) const {
  const RoomMap* rooms = _departmentsByHospitallMap.Find(hospitalId);
  return rooms ? rooms->Get(roomNumber) : nullptr;
}

// The profile decides whether the room is free and makes the record; the index then takes the same
// pointer. A taken room gives null and changes neither.
ProfileManager::DepartmentPtr ProfileManager::CreateNewDepartmentEntry(const std::string& hospitalId, int roomNumber,
                                                                       DepartmentType type) {
  if (const auto taken = LocalProfileData->FindDepartment(hospitalId, roomNumber)) {
    GameLog::LogError(fmt::format(
        "Unable to create new department. RoomNumber already created. Room: {}; Type Old: {}, New: {}; PlayerLevel: {}",
        roomNumber, taken->Type, type, LocalProfileData->PlayerRankAndLevel->Level));
    return nullptr;
  }
  const auto department = LocalProfileData->InternalCreateNewDepartmentEntry(hospitalId, roomNumber, type);
  // GetOrAdd is needed for a hospital's first department, since IndexDepartments stores no map for
  // a hospital that has none.
  _departmentsByHospitallMap.GetOrAdd(hospitalId).Set(roomNumber, department);
  return department;
}

void ProfileManager::RemoveDepartmentEntry(const std::string& hospitalId, int roomNumber) {
  // The record must be fetched before the profile drops it, because the staff sweep below
  // recognises its entries by this pointer.
  const auto removed = LocalProfileData->FindDepartment(hospitalId, roomNumber);
  LocalProfileData->RemoveDepartmentEntry(hospitalId, roomNumber);
  if (RoomMap* rooms = _departmentsByHospitallMap.Find(hospitalId)) rooms->Remove(roomNumber);
  // Goes through the whole staff map and compares pointers, so it does not depend on the
  // department's own staff list.
  StaffUsedByDepartments.RemoveIf([&](int, const DepartmentPtr& department) { return department == removed; });
}

// Checks the staff map first, then lets the profile decide, and indexes the person last. If the
// profile refuses, the staff map stays untouched. Someone who works elsewhere, even in another
// hospital, must be removed there first.
bool ProfileManager::AddStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId) {
  if (const auto workplace = GetDepartmentStaffIsAssignedTo(staffId)) {
    GameLog::LogError(fmt::format("[ProfileManager] Staff {} already works in {}", staffId, workplace->ToString()));
    return false;
  }
  if (!LocalProfileData->AddStaffToDepartment(hospitalId, roomNumber, staffId)) return false;
  // Only a department found in the index is stored. A null entry would make
  // IsStaffAssignedToAnyDepartment answer true while GetDepartmentStaffIsAssignedTo returns null.
  if (const auto department = GetDepartmentData(hospitalId, roomNumber))
    StaffUsedByDepartments.Set(staffId, department);
  return true;
}

// Passes on the slot reported by the profile. Slot 0 counts as a removal, so callers must test for
// a negative number and not for zero; on a negative one the staff map is left alone.
int ProfileManager::RemoveStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId) {
  const int slot = LocalProfileData->RemoveStaffToDepartment(hospitalId, roomNumber, staffId);
  if (slot >= 0) StaffUsedByDepartments.Remove(staffId);
  return slot;
}

void ProfileManager::UpdateDepartmentEfficiency(const std::string& hospitalId, int roomNumber, int efficiency) {
  LocalProfileData->UpdateDepartmentEfficiency(hospitalId, roomNumber, efficiency);
}

bool ProfileManager::IsStaffAssignedToAnyDepartment(int staffId) const {
  return StaffUsedByDepartments.Contains(staffId);
}

ProfileManager::DepartmentPtr ProfileManager::GetDepartmentStaffIsAssignedTo(int staffId) const {
  return StaffUsedByDepartments.Get(staffId);
}

// Counts exact matches of the type, unlike GetHighestLevelForDepartmentsOfType, which also accepts
// types that DepartmentsHelper holds to be alike.
int ProfileManager::GetTotalDepartmentsOfType(const std::string& hospitalId, DepartmentType type) const {
  return CountIf(GetDepartmentsByHospital(hospitalId).Values(),
                 [type](const auto& room) { return room->Type == type; });
}

// Gives 0 when no department matches. Since a department starts at level 1, 0 can be told apart
// from a newly built one; levels 2 and 5 give 5.
int ProfileManager::GetHighestLevelForDepartmentsOfType(const std::string& hospitalId, DepartmentType type) const {
  int highest = 0;
  for (const auto& [roomNumber, department] : GetDepartmentsByHospital(hospitalId)) {
    if (DepartmentsHelper::IsLikeType(department->Type, type)) highest = std::max(highest, department->Level);
  }
  return highest;
}

int ProfileManager::GetTotalStaffOfCategory(StaffCategory category) const {
  return CountIf(LocalProfileData->StaffOwned, [category](const auto& member) {
    // The category comes from the design row and not from the saved member, so staff without a row
    // count for no category.
    const auto row = member->DesignRow();
    return row && row->staffcategory == category;
  });
}

// Offers a skin while the player owns more copies than other departments of the same type wear,
// counted over all hospitals. With 2 copies and one worn elsewhere, 1 < 2 offers it; with both
// worn, 2 < 2 does not. The department's own skin is left out of the count, so it does not use up
// a copy.
std::vector<std::string> ProfileManager::GetAvailableDepartmentSkinIdsForThisDepartment(
    const DepartmentPtr& department) {
  const std::string typeName = EnumName(department->Type);
  std::vector<std::string> wornByOthers;
  for (const auto& other : LocalProfileData->DepartmentsOwned) {
    // Both parts are needed, because room numbers are unique only within one hospital.
    const bool itself = other->RoomNumber == department->RoomNumber && other->HospitalId == department->HospitalId;
    if (other->Type != department->Type || itself) continue;
    // This writes to the owned record, so asking for skins can change the profile. The default
    // gets its name from the type and then counts as worn like any other skin.
    if (other->CurrentDepartmentSkinId.empty()) other->CurrentDepartmentSkinId = "DEFAULT_" + typeName;
    wornByOthers.push_back(other->CurrentDepartmentSkinId);
  }

  std::vector<std::string> available;
  for (const auto& [skinId, copies] : LocalProfileData->OwnedDepartmentSkins) {
    const auto row = Design().SkinDepartmentDataMap.Get(skinId);
    // Skins without a design row, or whose row does not list this type, are passed over.
    if (!row || !Holds(row->departmenttype, typeName)) continue;
    // When no other department has this type, the number of copies is not looked at.
    if (wornByOthers.empty() || std::ranges::count(wornByOthers, skinId) < copies) available.push_back(skinId);
  }
  return available;
}

// An empty id stands for the hospital opened last. A hospital without a stored step gives 0 and a
// warning, while a stored 0 is returned silently.
int ProfileManager::GetMainNarrativeThread(const std::string& hospitalId) const {
  const std::string& id = hospitalId.empty() ? LocalProfileData->LatestHospitalOpened : hospitalId;
  if (const int* step = LocalProfileData->MainNarrativeThreadByHospital.Find(id)) return *step;
  GameLog::LogWarning("[ProfileManager] No story step for hospital " + id);
  return 0;
}

void ProfileManager::StepMainNarrativeThread(const std::string& hospitalId) {
  LocalProfileData->StepMainNarrativeThread(hospitalId);
}

void ProfileManager::JumpToMainNarrativeThread(int value, const std::string& hospitalId) {
  LocalProfileData->JumpToMainNarrativeThread(value, hospitalId);
}

void ProfileManager::jumpToSeasonEpisode(const std::string& hospitalId, int value) {
  LocalProfileData->jumpToSeasonEpisode(hospitalId, value);
}

void ProfileManager::AddRecruitmentPurchase(const std::string& hospitalId) {
  LocalProfileData->AddRecruitmentPurchase(hospitalId);
}

void ProfileManager::AddRushConstruction(const std::string& hospitalId) {
  LocalProfileData->AddRushConstruction(hospitalId);
}

void ProfileManager::AddRushUpgrade(const std::string& hospitalId) { LocalProfileData->AddRushUpgrade(hospitalId); }

int ProfileManager::BuyEventStoreItem(const std::string& id) { return LocalProfileData->BuyEventStoreItem(id); }

int ProfileManager::GetEventStoreItemAmount(const std::string& id) const {
  return LocalProfileData->GetEventStoreItemAmount(id);
}

bool ProfileManager::IsFriendInviteRewardAlreadyClaimed(const std::string& key) const {
  return LocalProfileData->FriendInviteRewardsClaimed.Contains(key);
}

void ProfileManager::SetFriendInviteRewardsAsClaimed(const RowPtr<FriendInviteRewardsEntry>& entry) {
  // The null test must come first, as Add reads the id from the entry. A null entry is ignored
  // without a log line, and only a repeated claim goes on to the warning.
  if (!entry || LocalProfileData->FriendInviteRewardsClaimed.Add(entry->friendinviterewardsid, entry)) return;
  GameLog::LogWarning("SetFriendInviteRewardsAsClaimed: Tried to set friend invite reward with id " +
                      entry->friendinviterewardsid + " as claimed but it already is. Ignoring.");
}

void ProfileManager::SetProfileForFTUE() { LocalProfileData->UpdateInitializeFTUE(false); }

}  // namespace game
