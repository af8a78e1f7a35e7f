#pragma once

#include "game/content_data/rows/staff_enums.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace game {

class DepartmentObjectLogic;
class HospitalMainViewController;
class StaffSlotController;
struct ProfileDepartmentData;
struct ProfileStaffData;

// The staff slots that a department shows in edit mode.
class DepartmentEditStaffLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void init(StaffCategory staffCategoryToUse, Ref<DepartmentObjectLogic> department,
            std::shared_ptr<ProfileDepartmentData> departmentData, Ref<HospitalMainViewController> hospitalController);
  void initForEditMode(int maxStaffAvailable);
  void onDisableEditMode();
  void setStaffSlots();
  void ExecuteLayoutAnimation(bool contractAnimation);
  // Whether this is a break room that has no use for the rested.
  bool TakesOnlyTheTired() const;
  // Answers true for those to hide from a break room's tray.
  bool filterFullEnergyStaff(int staffId) const;
  // Puts the member in the department; null empties the slot.
  void onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData);
  void onExternalStaffChange(int slot, std::shared_ptr<ProfileStaffData> staffData) {
    onStaffSelected(slot, std::move(staffData));
  }

  std::vector<Ref<StaffSlotController>> staffSlots;
  Ref<DepartmentObjectLogic> departmentObjectLogic;

 private:
  void OnCreate() override;
  void OnUpdate() override;
  bool IsBreakRoom() const;

  Template _staffSlotPrefab;
  // One parent for each slot.
  std::vector<Ref<Object>> _slotContainer;
  Ref<Animator> _layoutGroupAnimator;
  Ref<Text> _roomName;

  Ref<HospitalMainViewController> _hospitalController;
  std::shared_ptr<ProfileDepartmentData> _departmentData;
  StaffCategory _staffCategoryNeeded = StaffCategory::NONE;
  int _maxStaffAvailable = 0;
  std::string _missionToIgnoreBreakRoomFilter;
  float _updateTimer = 0;
  float _updateTime = 1;
  bool _isInitialized = false;
};

}  // namespace game
