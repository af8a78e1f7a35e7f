#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/prelude.h"

namespace engine {
class Image;
}

namespace game {

class AssetLoaderAsyncOperation;

// The row of small staff portraits in a room, with their rank frames and energy notices.
class DepartmentEfficiencyLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(DepartmentLogicType departmentLogicType);
  void HideGroup() { SetActive(false); }
  void ShowGroup() { SetActive(true); }
  void ShowStaffIcon(int slotNumber, const std::string& staffEfficiencyIcon, Ref<AssetLoaderAsyncOperation> assetLoader,
                     StaffRank staffRank);
  void ShowEmptyStaffIcon(int slotNumber) { ToggleStaffSlots(true, slotNumber); }
  // The member in this slot has left: the others move up, and the last place shows as free.
  void HideStaffIcons(int slotNumber, int currentActiveStaffCount, int maxActiveStaffCount);
  void ToggleAllSlotIcons(bool enable);
  void ToggleStaffSlots(bool enable, int slotToToggle);
  void ShowStaffEnergyNotification(int slot) { ToggleStaffEnergyNofication(true, slot); }
  void HideStaffEnergyNotification(int slot) { ToggleStaffEnergyNofication(false, slot); }
  void ToggleStaffEnergyNofication(bool enable, int slot);

  bool isInitialized = false;

 private:
  // Logs an error if there is no icon for the slot.
  bool HasSlot(int slot) const;
  void MarkFree(int slot, bool isFree);

  std::vector<Ref<Image>> _efficiencySlotIcons;
  std::vector<Ref<Image>> _staffRarityIcons;
  std::vector<Ref<Image>> _staffEnergyNotification;
  // The buttons on the free seats.
  std::vector<Ref<Object>> _freeSeats;
  PicturePtr _defaultStaffTexture;
};

}  // namespace game
