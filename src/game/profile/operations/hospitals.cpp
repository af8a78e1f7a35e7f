// The profile's hospitals, their expansion floors, skins and disasters.

#include "engine/assets/localization.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/profile_support.h"

namespace game {

using namespace profile_support;

namespace {

// Pairs the two values that a hospital's design row keeps in separate lists at the same position.
struct StartingRoom {
  DepartmentType type;
  int number;
};

// The room at one position of a hospital's starting set; none where the position names no department.
std::optional<StartingRoom> StartingRoomAt(const HospitalDataEntry& row, size_t position) {
  // The lists may differ in length. With three department names and two room numbers, position 2
  // has no room and is skipped.
  if (position >= row.departmenttypename.size() || position >= row.deptroomtouse.size()) return std::nullopt;
  const auto type = EnumFromText<DepartmentType>(row.departmenttypename[position]);
  if (!type || *type == DepartmentType::NONE) return std::nullopt;
  return StartingRoom{*type, row.deptroomtouse[position]};
}

// The result tells whether the grant was accepted; onConfirmed holds the work that the grant
// brings with it.
bool GrantStartingItem(const std::string& itemName, std::function<void()> onConfirmed) {
  return GrantItem(itemName, PlayerDataUpdateReasons::InitialValue, "Initialization", "", std::move(onConfirmed));
}

// Grants one item per usable position of the design row and creates the room in the item's
// callback. The callback captures copies, so it does not depend on the loop or on the row.
void GrantStartingDepartments(const LocalProfileData& profile, const HospitalDataEntry& row) {
  for (size_t position = 0; position < row.departmenttypename.size(); ++position) {
    const auto room = StartingRoomAt(row, position);
    if (!room) continue;
    // Counted before the room exists, so the amount itself is the next index from 0.
    // InternalCreateNewDepartmentEntry counts after adding and therefore has to take one off.
    const int instance = profile.GetOwnedRoomAmount(room->type, row.hospitalid);
    GrantStartingItem(DepartmentsHelper::GetDepartmentItemName(room->type, instance), [id = row.hospitalid, room] {
      if (ProfileManager::Instance()->CreateNewDepartmentEntry(id, room->number, room->type)) {
        // Starting rooms need no building time. This also matters for the staff, because
        // canAddStaffToDepartment turns down a department that is under construction.
        Profile().FinishConstructionInDepartment(id, room->number);
      }
    });
  }
}

// Staff and rooms are matched by position: the member at position 1 goes to the room at position 1
// of the department lists. Unknown staff ids are passed over without moving the others to a
// different room.
void GrantStartingStaff(const HospitalDataEntry& row) {
  for (size_t position = 0; position < row.stafftoassign.size(); ++position) {
    const auto staff = Design().StaffConfigurationDataMap.Get(row.stafftoassign[position]);
    if (!staff) continue;
    const auto hire = [id = row.hospitalid, staff, room = StartingRoomAt(row, position)] {
      const int staffId =
          Profile().AddNewStaff(staff->stafftypeid, staff->skill, staff->empathy, staff->dedication, id);
      // A member whose position has no room is still hired, just not assigned to a department.
      if (room) ProfileManager::Instance()->AddStaffToDepartment(id, room->number, staffId);
    };
    if (!GrantStartingItem(staff->stafftypeid, hire)) {
      GameLog::LogError("[LocalProfileData] The backend has no item for staff " + staff->stafftypeid);
    }
  }
}

}  // namespace

// Can be called again for a hospital that is already owned: it returns the existing record and
// grants nothing twice. Null means that the design row or the dimensions are missing, and in that
// case the profile is unchanged.
std::shared_ptr<ProfileHospitalData> LocalProfileData::CreateNewHospital(const std::string& newHospitalId) {
  if (auto owned = FindHospital(newHospitalId)) return owned;
  const auto row = Design().HospitalEntriesData.Get(newHospitalId);
  const auto dimensions = DimensionsByHospitalId.Get(newHospitalId);
  if (!row || !dimensions) {
    GameLog::LogError("[LocalProfileData] No design data or dimensions for hospital " + newHospitalId);
    return nullptr;
  }

  // The name is translated once and stored as text, so it does not follow a later change of
  // language.
  auto hospital = std::make_shared<ProfileHospitalData>(newHospitalId, dimensions->departmentSlots, kFirstLogoId,
                                                        Translate(row->namelocalizedkey));
  // The default hospital is the one that starts unlocked; others wait for UnlockHospital.
  hospital->HospitalLocked = newHospitalId != Design().getDefaultHospitalId();
  // A hospital without narratives counts as already seen, so nothing waits for a story that does
  // not exist.
  hospital->HasSeenNarrative = row->narrativeids.empty();
  for (const std::string& id : row->narrativeids)
    hospital->narrativesArray.push_back(Design().NarrativeDataMap.Get(id));
  // Added before the grants so that code they reach can find the hospital in the profile.
  HospitalsOwned.push_back(hospital);

  GrantStartingDepartments(*this, *row);
  // The departments come first because the staff are assigned to rooms that must exist by then.
  GrantStartingStaff(*row);
  return hospital;
}

std::shared_ptr<ProfileHospitalData> LocalProfileData::FindHospital(const std::string& hospitalId) const {
  return FindBy(HospitalsOwned, &ProfileHospitalData::HospitalId, hospitalId);
}

// An empty id stands for the active hospital. The result is null if there is none, or if the
// hospital is not owned.
std::shared_ptr<ProfileHospitalData> LocalProfileData::GetProfileHospitalData(const std::string& hospitalId) const {
  if (!hospitalId.empty()) return FindHospital(hospitalId);
  const auto active = ActiveHospital();
  return active ? FindHospital(active->hospitalId) : nullptr;
}

// The index follows the order in which hospitals were added. Negative and too large values give
// null instead of reading outside the list.
std::shared_ptr<ProfileHospitalData> LocalProfileData::GetHospital(int hospitalIndex) const {
  return hospitalIndex >= 0 && hospitalIndex < std::ssize(HospitalsOwned) ? HospitalsOwned[hospitalIndex] : nullptr;
}

std::shared_ptr<ProfileHospitalData> LocalProfileData::FindHospitalOrWarn(const std::string& hospitalId) const {
  auto hospital = FindHospital(hospitalId);
  if (!hospital) GameLog::LogWarning("No hospital owned with id '" + hospitalId + "'.");
  return hospital;
}

// A hospital that is not owned gives false as well, so false alone does not mean that the player
// can enter it.
bool LocalProfileData::IsHospitalLocked(const std::string& hospitalId) const {
  const auto hospital = FindHospital(hospitalId);
  return hospital && hospital->HospitalLocked;
}

void LocalProfileData::UnlockHospital(const std::string& hospitalId) {
  const auto hospital = FindHospital(hospitalId);
  if (!hospital) return;
  hospital->HospitalLocked = false;
  // If there is no unused logo, the hospital keeps the one it was created with.
  if (const auto logo = HospitalHelper::GetFirstUnusedHospitalLogo()) hospital->LogoId = logo->logoid;
}

void LocalProfileData::UpdateHospitalName(const std::string& hospitalId, const std::string& name) {
  if (const auto hospital = FindHospitalOrWarn(hospitalId)) hospital->HospitalName = name;
}

void LocalProfileData::UpdateHospitalLogoID(const std::string& hospitalId, const std::string& id) {
  if (const auto hospital = FindHospitalOrWarn(hospitalId)) hospital->LogoId = id;
}

bool LocalProfileData::HasVisitedHospital(const std::string& hospitalId) const {
  return Holds(VisitedHospitals, hospitalId);
}

// True just for the first visit, so a caller can tie one-time steps to the result. The check
// before the push keeps each id in the list once.
bool LocalProfileData::MarkHospitalVisited(const std::string& hospitalId) {
  if (HasVisitedHospital(hospitalId)) return false;
  VisitedHospitals.push_back(hospitalId);
  return true;
}

// Each owned department takes a slot, including those still being built. With 12 slots, 11
// departments leave space and 12 do not. Missing dimensions are logged and count as no space.
bool LocalProfileData::HasMoreSpaceInHospital(const std::string& hospitalId) const {
  const auto dimensions = DimensionsByHospitalId.Get(hospitalId);
  if (!dimensions) GameLog::LogError("[LocalProfileData] No dimensions for hospital " + hospitalId);
  return dimensions && std::ssize(GetDepartmentsbyHospital(hospitalId)) < dimensions->departmentSlots;
}

// Raises the number of owned floors when an expansion begins; FinishHospitalFloorExpansion raises
// the completed number later. With 2 owned and 1 completed, one floor is still being built.
void LocalProfileData::CreateNewHospitalExpansionFloor(const std::string& hospitalId) {
  AddToCounter(RecordAt(HospitalExtraFloors, hospitalId).ownedExtraFloors);
}

void LocalProfileData::FinishHospitalFloorExpansion(const std::string& hospitalId) {
  if (const auto floors = HospitalExtraFloors.Get(hospitalId)) {
    AddToCounter(floors->completedExtraFloors);
  } else {
    GameLog::LogError("[LocalProfileData] No expansion floor to finish in hospital " + hospitalId);
  }
}

// Counts completed floors, whereas GetOwnedExtraFloorsAmount includes those in progress.
// GetOwnedRoomAmount relies on the latter.
int LocalProfileData::GetExtraFloorsAmount(const std::string& hospitalId) const {
  const auto floors = HospitalExtraFloors.Get(hospitalId);
  return floors ? floors->completedExtraFloors : 0;
}

int LocalProfileData::GetOwnedExtraFloorsAmount(const std::string& hospitalId) const {
  const auto floors = HospitalExtraFloors.Get(hospitalId);
  return floors ? floors->ownedExtraFloors : 0;
}

int LocalProfileData::GetOwnedSkinAmount(const std::string& skinId) const { return OwnedSkins.Get(skinId); }

// An empty result means that no skin was ever set for the hospital, which is also logged.
std::string LocalProfileData::GetHospitalSkinId(const std::string& hospitalId) const {
  if (const std::string* skinId = ProfileCurrentSkinId.Find(hospitalId)) return *skinId;
  GameLog::LogError("[LocalProfileData] No skin for hospital " + hospitalId);
  return {};
}

void LocalProfileData::SetHospitalSkin(const std::string& hospitalId, const std::string& skinId) {
  ProfileCurrentSkinId.Set(hospitalId, skinId);
}

bool LocalProfileData::IsInterGenerationColdown(const std::string& hospitalId) const {
  return InterDisasterGenerationColdownEndByHospital.Get(hospitalId) > TimeManager::Now();
}

// The length of the pause comes from the design data in minutes: 30 at 10:00 blocks new disasters
// until 10:30. Without that entry an earlier end time stays in force.
void LocalProfileData::StarDisasterGenerationColdown(const std::string& hospitalId) {
  if (const auto pause =
          Design().GeneralDisasterConfigDataMap.Get(DisasterGeneralDataEntriesId::interDisasterColdown)) {
    InterDisasterGenerationColdownEndByHospital.Set(hospitalId, TimeManager::Now().AddMinutes(pause->floatvalue));
  }
}

// Storing the present moment ends the pause at once, because IsInterGenerationColdown asks for an
// end strictly later than now.
void LocalProfileData::ResetDisasterGenerationColdown(const std::string& hospitalId) {
  InterDisasterGenerationColdownEndByHospital.Set(hospitalId, TimeManager::Now());
}

// Searches in two steps, hospital and then disaster, and gives null when either is not found.
// Nothing is added to the maps by asking.
std::shared_ptr<DisasterStatus> LocalProfileData::GetDisasterState(const std::string& hospitalId,
                                                                   const std::string& id) const {
  const auto* disasters = DisasterStateByHospital.Find(hospitalId);
  return disasters ? disasters->Get(id) : nullptr;
}

// Adds the hospital's inner map on first use. A state already stored under the id is replaced, and
// code holding the old pointer no longer sees the profile's state.
void LocalProfileData::SetDisasterState(const std::string& hospitalId, const std::string& id,
                                        std::shared_ptr<DisasterStatus> state) {
  DisasterStateByHospital.GetOrAdd(hospitalId).Set(id, std::move(state));
}

}  // namespace game
