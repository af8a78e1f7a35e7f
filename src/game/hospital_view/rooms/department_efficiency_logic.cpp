/*
 * Keeps a room's row of staff portraits in step with the staff who work there. Init puts the row
 * in its empty state and remembers the look of an empty slot, so it has to run before portraits
 * are shown or removed. ShowStaffIcon then fills a slot, and HideStaffIcons closes the gap when
 * someone leaves. The icon, rank colour, energy notice and free seat of a slot share one index
 * across parallel lists.
 */
#include "game/hospital_view/rooms/department_efficiency_logic.h"

#include "engine/ui/image.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/staff/cards/staff_info_config_manager.h"

namespace game {
void DepartmentEfficiencyLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _efficiencySlotIcons, _staffRarityIcons, _staffEnergyNotification, _freeSeats);
}

// A slot counts only if both the portrait list and the rank list reach it, so callers may index
// either one after a true result.
bool DepartmentEfficiencyLogic::HasSlot(int slot) const {
  if (slot >= 0 && slot < std::ssize(_efficiencySlotIcons) && slot < std::ssize(_staffRarityIcons)) return true;
  GameLog::LogErrorFormat("The room has no efficiency icon for slot {0}", slot);
  return false;
}

// Checks just the upper bound, because rooms may have fewer seat buttons than slots. Callers pass
// a slot that HasSlot has accepted, which rules out negatives.
void DepartmentEfficiencyLogic::MarkFree(int slot, bool isFree) {
  if (slot < std::ssize(_freeSeats)) _freeSeats[slot]->SetActive(isFree);
}

void DepartmentEfficiencyLogic::Init(DepartmentLogicType departmentLogicType) {
  ToggleAllSlotIcons(false);
  for (const Ref<Object>& seat : _freeSeats) seat->SetActive(true);
  const auto colours = StaffInfoConfigManager::Instance();
  const bool isBreakRoom = departmentLogicType == DepartmentLogicType::EnergyRegenerator;
  for (const Ref<Image>& notice : _staffEnergyNotification) {
    notice->color = isBreakRoom ? colours->EnergyFullForRegeneratorDepartment : colours->EnergyEmptyForDepartment;
    notice->SetActive(false);
  }
  // Slot 0 must still hold its empty picture here, since that picture is reused for each slot that
  // is vacated later.
  if (HasSlot(0)) _defaultStaffTexture = _efficiencySlotIcons[0]->GetPicture();
  if (!_defaultStaffTexture) GameLog::LogError("Efficiency icon on slot 0 is not correctly assigned");
  isInitialized = true;
}

void DepartmentEfficiencyLogic::ShowStaffIcon(int slotNumber, const std::string& staffEfficiencyIcon,
                                              Ref<AssetLoaderAsyncOperation> assetLoader, StaffRank staffRank) {
  if (!HasSlot(slotNumber)) return;
  assetLoader->LoadAssetIntoImage(_efficiencySlotIcons[slotNumber], staffEfficiencyIcon,
                                  AssetLoaderAsyncOperation::NULL_AB_NAME);
  _staffRarityIcons[slotNumber]->color = StaffInfoConfigManager::Instance()->GetEffiencyColorForStaffRank(staffRank);
  ToggleStaffSlots(true, slotNumber);
  MarkFree(slotNumber, false);
}

void DepartmentEfficiencyLogic::HideStaffIcons(int slotNumber, int currentActiveStaffCount, int maxActiveStaffCount) {
  if (!isInitialized) return;
  // Going upwards lets each slot copy its neighbour before that neighbour is overwritten. The
  // current count is the one after the departure: with slotNumber 1, a count of 2 and a maximum of
  // 4, slot 1 takes over slot 2, while slots 2 and 3 get the default picture and show as free.
  for (int slot = slotNumber; slot < maxActiveStaffCount && HasSlot(slot); ++slot) {
    const int next = slot + 1;
    const bool movesUp = slot < currentActiveStaffCount && HasSlot(next);
    MarkFree(slot, !movesUp);
    _efficiencySlotIcons[slot]->SetPicture(movesUp ? _efficiencySlotIcons[next]->GetPicture() : _defaultStaffTexture);
    _staffRarityIcons[slot]->color =
        movesUp ? _staffRarityIcons[next]->color
                : StaffInfoConfigManager::Instance()->GetEffiencyColorForStaffRank(StaffRank::NONE);
    // The notice moves with its owner, and a vacated slot loses it.
    ToggleStaffEnergyNofication(
        movesUp && next < std::ssize(_staffEnergyNotification) && _staffEnergyNotification[next]->IsActiveSelf(), slot);
  }
}

void DepartmentEfficiencyLogic::ToggleAllSlotIcons(bool enable) {
  for (int slot = 0; slot < std::ssize(_efficiencySlotIcons); ++slot) ToggleStaffSlots(enable, slot);
}

void DepartmentEfficiencyLogic::ToggleStaffSlots(bool enable, int slotToToggle) {
  if (!HasSlot(slotToToggle)) return;
  const Ref<Object> icon = _efficiencySlotIcons[slotToToggle]->object;
  icon->SetActive(enable);
  icon->Parent()->SetActive(enable);
}

void DepartmentEfficiencyLogic::ToggleStaffEnergyNofication(bool enable, int slot) {
  if (slot >= 0 && slot < std::ssize(_staffEnergyNotification)) _staffEnergyNotification[slot]->SetActive(enable);
}

}  // namespace game
