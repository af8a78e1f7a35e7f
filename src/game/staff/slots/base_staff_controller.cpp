#include "game/staff/slots/base_staff_controller.h"

#include "engine/assets/localization.h"
#include "engine/base/numbers.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/missions/shared/mission_staff.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/lookup/staff_helper.h"

namespace game {

void BaseStaffController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _staffCardsPrefab);
  OPTIONAL_FIELDS(fields, _grid, _staffNote);
}

void BaseStaffController::OnCreate() {
  if (_awakened) return;
  _awakened = true;
  _activeSlots = 0;
  for (int i = 0; i < Constants::MAX_STAFF_FOR_MISSIONS; ++i) {
    const Ref<Object> slot = InstantiateInactive(_staffCardsPrefab, _grid ? _grid : object);
    slot->SetLayerRecursively(object->layer);
    _staffCardsCreated.push_back(slot->GetComponentInChildren<StaffSlotController>(Search::IncludeInactive));
  }
}

void BaseStaffController::BindTask(std::vector<StaffCategory> categories, std::vector<TrainingItemTypes> stats,
                                   std::shared_ptr<std::vector<int>> staffIds) {
  if (!_awakened) {
    GameLog::LogWarning("Doing force awake since current script has not been initialized.");
    OnCreate();
  }
  _staffCategoryNeeded = std::move(categories);
  _staffStatNeeded = std::move(stats);
  _staffIds = std::move(staffIds);
  _activeSlots = static_cast<int>(std::min(_staffCategoryNeeded.size(), _staffCardsCreated.size()));
  if (_staffIds && std::ssize(*_staffIds) < _activeSlots) _staffIds->resize(_activeSlots, -1);
  for (int i = 0; i < std::ssize(_staffCardsCreated); ++i) _staffCardsCreated[i]->SetActive(i < _activeSlots);
}

StaffSlotSetup BaseStaffController::SetupForSlot(int slot) {
  StaffSlotSetup setup;
  setup.slotNumber = slot;
  setup.staffCategory = _staffCategoryNeeded.at(slot);
  if (slot < std::ssize(_staffStatNeeded)) setup.statType = _staffStatNeeded[slot];
  setup.filter = [row = Ref<BaseStaffController>(this)](int staffId) {
    return row && row->filterSpecificStaff(staffId);
  };
  setup.onSelected.Add(this, &BaseStaffController::onStaffSelected);
  return setup;
}

void BaseStaffController::OnUpdate() {
  _updateTimer += Time().delta;
  if (_updateTimer < _updateTime) return;
  _updateTimer = 0;
  slotsUpdate();
}

void BaseStaffController::slotsUpdate() {
  for (int i = 0; i < _activeSlots; ++i) _staffCardsCreated[i]->updateSlot();
}

void BaseStaffController::RefreshStaffRequirements(bool missionInProgress, bool missionFinished,
                                                   const std::vector<int>& energyRequired,
                                                   const std::vector<std::string>& staffStat,
                                                   const std::vector<int>& staffStatLevel,
                                                   const std::string& hospitalId) {
  for (size_t i = 0; i < _staffCardsCreated.size(); ++i) {
    const StaffCategory category = i < _staffCategoryNeeded.size() ? _staffCategoryNeeded[i] : StaffCategory::NONE;
    const int energy = MissionStaff::EnergyNeeded(ItemOr(energyRequired, i), hospitalId);
    const bool needsStat = i < staffStat.size() && staffStat[i] != Constants::TARGET_NONE;
    const auto stat = needsStat ? Constants::ParseEnum<TrainingItemTypes>(staffStat[i]) : TrainingItemTypes::Max;
    const int level = needsStat && i < staffStatLevel.size() ? staffStatLevel[i] : 0;
    _staffCardsCreated[i]->CheckMissionRequirements(energy, stat, level, category, missionInProgress, missionFinished);
  }
  const std::string note = missionInProgress || missionFinished ? "" : NoteOnStaff();
  ShowPart(_staffNote, !note.empty());
  WriteLabel(_staffNote, note);
}

std::string BaseStaffController::NoteOnStaff() const {
  std::vector<std::string> names;
  std::vector<std::string> rooms;
  for (int i = 0; i < _activeSlots; ++i) {
    const auto& member = _staffCardsCreated[i]->currentStaffData;
    if (!member) continue;
    if (!_staffCardsCreated[i]->Shortfall().empty()) return _staffCardsCreated[i]->Shortfall();
    if (!StaffHelper::IsWorking(*member)) continue;
    names.push_back(_staffCardsCreated[i]->MemberName());
    const auto workplace = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(member->StaffID);
    const std::string room = Constants::GetDepartmentLocalizedNameByCategory(workplace->Type);
    if (!Holds(rooms, room)) rooms.push_back(room);
  }
  if (names.empty()) return "";
  return names.size() == 1 ? Format(Translate("StaffInfo/Leaves_Room"), names.front(), rooms.front())
                           : Format(Translate("StaffInfo/Leave_Rooms"), fmt::format("{}", fmt::join(rooms, ", ")));
}

Ref<StaffSlotController> BaseStaffController::GetStaffSlotIndex(int index) const {
  return index >= 0 && index < std::ssize(_staffCardsCreated) ? _staffCardsCreated[index] : nullptr;
}

void BaseStaffController::deactiveCollisions() {
  for (int i = 0; i < _activeSlots; ++i) _staffCardsCreated[i]->deactiveCollision();
}

bool BaseStaffController::filterSpecificStaff(int staffId) const {
  if (!_staffIds) return false;
  const auto inUse = std::span(*_staffIds).first(std::min(_staffIds->size(), _staffCategoryNeeded.size()));
  return Holds(inUse, staffId);
}

void BaseStaffController::onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData) {
  if (_staffIds) _staffIds->at(slot) = staffData ? staffData->StaffID : -1;
}

void BaseStaffController::clearAllStaff() {
  if (_staffIds) std::ranges::fill(*_staffIds, -1);
}

}  // namespace game
