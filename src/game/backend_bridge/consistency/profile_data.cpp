/*
 * Brings the saved hospital profile and the backend's items into agreement. HandleInconsistencies
 * runs the checks in a fixed order, and the deciding side differs between them: the inventory
 * decides who belongs to the staff, while for default skins, department instances and the amounts
 * of staff items the profile decides and the balance is forced. Training cards are turned into a
 * balance on the way. RemoveStaff and its helpers clear a staff id out of departments, missions,
 * events, disasters and transfers.
 */
#include "game/backend_bridge/consistency/profile_data.h"

#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

constexpr const char* kReason = PlayerDataUpdateReasons::ClientServerMismatch;
constexpr const char* kLocation = "DataMigration";

void ForceIfListed(std::string_view itemName, int amount) {
  // Find is used because a missing item is no error here: nothing is logged and nothing is forced.
  if (const auto item = GameData::Items()->Find(itemName)) item->ForceBalance(amount, kReason, kLocation);
}

// Joins the collection's stored amounts with the SDK's inventory, so an item that just one of them
// reports counts as held. Nameless items are left out, since CheckForStaff looks up its rows by
// name.
OrderedMap<int, std::string> HeldItemNames() {
  OrderedMap<int, std::string> held;
  for (const auto& item : GameData::Items()->Data()) {
    if (!item->Name().empty() && item->CurrentAmount() >= 1) held.Add(item->Id(), item->Name());
  }
  for (const PlayerItem& item : Nexaro::Instance()->PlayerData.Inventory.Items) {
    if (!item.name.empty() && item.amount >= 1) held.Add(item.id, item.name);
  }
  return held;
}

void FreeSlots(int staffId, const auto& record) {
  // The id is overwritten and not erased, so the list keeps its length and the other members their
  // positions. A null record is passed over.
  if (record) std::ranges::replace(record->staffIds, staffId, kNoStaff);
}

void FreeSlotsOfAll(int staffId, const auto&... lists) {
  (std::ranges::for_each(lists, [staffId](const auto& record) { FreeSlots(staffId, record); }), ...);
}

// Covers the profile's own lists, then those nested in mission events, training events and
// disasters. A new kind of record with staffIds has to be added here, or it would keep the id of a
// removed member.
void RemoveFromTasks(LocalProfileData& profile, int staffId) {
  FreeSlotsOfAll(staffId, profile.ListMissions, profile.HiddenMissions, profile.ListSecondaryMissions,
                 profile.ListDailyMissions, profile.ListGrindMissions, profile.ListProgressiveMissions,
                 profile.ListPassiveMissions, profile.ListResearchNodes.Values());
  for (const auto& event : profile.ProfileMissionEventData.Values()) {
    FreeSlotsOfAll(staffId, event->ListMissions, event->LockedMissions, event->ListPassiveMissions);
  }
  for (const auto& event : profile.StaffTrainingEventStatusByEvenId.Values()) {
    FreeSlots(staffId, event->currentActiveMissionData);
    FreeSlots(staffId, event->currentPassiveMissionData);
  }
  for (const auto& [hospitalId, disasters] : profile.DisasterStateByHospital) {
    for (const auto& [id, disaster] : disasters) {
      for (const auto& mission : disaster->currentMissionStatuses) FreeSlots(staffId, mission->profileActiveData);
    }
  }
}

// Takes a member off the staff and out of every record that names the id.
void RemoveStaff(int staffId) {
  LocalProfileData& profile = Profile();
  for (const auto& department : profile.DepartmentsOwned) std::erase(department->StaffData, staffId);
  ProfileManager::Instance()->StaffUsedByDepartments.Remove(staffId);
  RemoveFromTasks(profile, staffId);
  for (const auto& transfer : profile.StaffInTransfer) std::erase(transfer->StaffTransferedIds, staffId);
  // Runs after the id is taken out, since a transfer that carried just this member is empty by
  // then.
  std::erase_if(profile.StaffInTransfer, [](const auto& transfer) { return transfer->StaffTransferedIds.empty(); });
  std::erase_if(profile.StaffOwned, [staffId](const auto& member) { return member->StaffID == staffId; });
}

}  // namespace

void ProfileData::HandleInconsistencies() {
  const auto profile = ProfileManager::Instance();
  const auto data = DataManager::Instance();
  // The checks use the profile, the design data and the items without testing them again, so a
  // missing or unready one ends the run before anything changes.
  if (!profile || !profile->IsInitialized || !data || !data->IsDataReady || !GameData::Items()) return;
  // The backend may have gone over to another user already, whose items say nothing about this hospital.
  if (!profile->ProfileSave) return;
  GameLog::Log("[Consistency] Handle inconsistencies begin...");
  CheckForStaff();
  CheckForDepartmentSkins();
  ConvertTrainingCardsToTrainingPoints();
  CheckForDefaultDepartmentSkins();
  CheckForDepartmentInstances();
  // Has to follow CheckForStaff: run earlier, it would force an item for members who lack one, and
  // the mismatch would no longer show.
  CheckStaffUniqueness();
  GameLog::Log("[Consistency] Handle inconsistencies complete.");
}

void ProfileData::CheckForStaff() {
  const OrderedMap<int, std::string> held = HeldItemNames();
  // Walks a copy, because RemoveStaff erases from StaffOwned and would invalidate the iteration.
  for (const auto& member : std::vector(Profile().StaffOwned)) {
    const auto item = GameData::Items()->Item(member->StaffTypeID);
    // A type that the collection does not list proves nothing, so the member stays; removal needs
    // a listed item that the inventory lacks.
    if (!item || item->HasItem()) continue;
    GameLog::LogErrorFormat(
        "[Consistency] Removing staff '{0}' from owned staff list, staff is not available on items list.",
        member->StaffTypeID);
    RemoveStaff(member->StaffID);
  }
  const DataManager& data = *DataManager::Instance();
  for (const auto& [id, name] : held) {
    const auto row = data.StaffConfigurationDataMap.Get(name);
    // Held items that are not staff have no row and drop out here, as do types that the profile
    // already has.
    if (!row || Profile().hasStaffProfileDataByType(name)) continue;
    GameLog::LogWarningFormat(
        "[Consistency] Adding staff '{0}' to owned staff list, staff is available on items list but missing on owned "
        "staff list.",
        name);
    Profile().AddNewStaff(name, row->skill, row->empathy, row->dedication, data.getDefaultHospitalId());
  }
}

void ProfileData::CheckForDepartmentSkins() {
  for (const auto& [skinId, row] : Design().SkinDepartmentDataMap) {
    const auto item = GameData::Items()->Find(skinId);
    if (!item) continue;
    if (!item->HasItem()) {
      Profile().OwnedDepartmentSkins.Remove(skinId);
    } else if (!Profile().OwnedDepartmentSkins.Contains(skinId)) {
      return Profile().AddDepartmentSkinToThePlayer(skinId);
    }
  }
}

void ProfileData::ConvertTrainingCardsToTrainingPoints() {
  // The map is emptied as it is read, so a later run, which new user data can start, does not pay
  // for the same cards again.
  for (const auto& [cardId, count] : std::exchange(Profile().TrainingItemMap, {})) {
    const auto card = Design().TrainingConfigData.Get(cardId);
    if (const auto item = card ? GameData::Items()->Item(card->trainingitemtypes) : nullptr) {
      // Three cards worth 20 each give 60; a product beyond the int range saturates.
      item->Balance(SaturatingMultiply(count, card->amount), kReason, kLocation);
    }
  }
}

void ProfileData::CheckForDefaultDepartmentSkins() {
  OrderedMap<std::string, int> departmentsBySkin;
  for (const auto& department : Profile().DepartmentsOwned) {
    const auto row = Design().RoomsTypeDataMap.Get(department->Type);
    if (row && !row->defaultskinid.empty()) ++departmentsBySkin.GetOrAdd(row->defaultskinid);
  }
  // Department types that share a default skin add up: two of one type and one of another force
  // that skin's balance to 3.
  for (const auto& [skinId, count] : departmentsBySkin) ForceIfListed(skinId, count);
}

void ProfileData::CheckForDepartmentInstances() {
  OrderedMap<DepartmentType, int> departmentsByType;
  for (const auto& department : Profile().DepartmentsOwned) ++departmentsByType.GetOrAdd(department->Type);
  for (const auto& [type, count] : departmentsByType) {
    // Instances count from 0, so three departments of a type force the items of instances 0, 1 and
    // 2 to 1 each.
    for (int instance = 0; instance < count; ++instance)
      ForceIfListed(DepartmentsHelper::GetDepartmentItemName(type, instance), 1);
  }
}

void ProfileData::CheckStaffUniqueness() {
  for (const auto& member : Profile().StaffOwned) ForceIfListed(member->StaffTypeID, 1);
}

}  // namespace game
