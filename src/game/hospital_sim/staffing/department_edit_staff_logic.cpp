/*
 * Runs the row of staff slots with which a department is staffed in edit mode. The slots are made
 * once, init ties them to a department, and initForEditMode then opens or locks each one by the
 * staff limit. A choice made in a slot comes back through onStaffSelected, which changes the
 * department and builds the slots again from its staff list. Between those rebuilds OnUpdate
 * refreshes the slots on a timer. Break rooms and research departments get their own filter,
 * sorting and click behaviour.
 */
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"

#include "engine/animation/animator.h"
#include "engine/base/text.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/staff/slots/staff_slot_controller.h"

namespace game {

void DepartmentEditStaffLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _staffSlotPrefab, _slotContainer, _updateTime);
  OPTIONAL_FIELDS(fields, _layoutGroupAnimator, _roomName);
}

void DepartmentEditStaffLogic::OnCreate() {
  for (const Ref<Object>& parent : _slotContainer) {
    const auto slot = Instantiate<StaffSlotController>(_staffSlotPrefab, parent);
    slot->object->SetLayerRecursively(object->layer);
    // Slots are pushed in the order of their parents, so one index serves both staffSlots and
    // _slotContainer; setStaffSlots relies on that.
    staffSlots.push_back(slot);
  }
  SetActive(false);
}

void DepartmentEditStaffLogic::init(StaffCategory staffCategoryToUse, Ref<DepartmentObjectLogic> department,
                                    std::shared_ptr<ProfileDepartmentData> departmentData,
                                    Ref<HospitalMainViewController> hospitalController) {
  // The slots are made in OnCreate, so creation is forced here before the loop below hands each of
  // them this object.
  object->EnsureCreated();
  _staffCategoryNeeded = staffCategoryToUse;
  departmentObjectLogic = department;
  _departmentData = std::move(departmentData);
  _hospitalController = hospitalController;
  WriteLabel(_roomName, Constants::GetDepartmentLocalizedNameByCategory(department->departmentType));
  for (const auto& slot : staffSlots) slot->initForDepartmentLayout(this);
  if (IsBreakRoom()) {
    // Read for break rooms only, which is enough because TakesOnlyTheTired tests for a break room
    // before it looks at this text.
    _missionToIgnoreBreakRoomFilter =
        Design().GeneralValue(GeneralDataEntriesId::MissionToDisableStaffTrayFilter).stringvalue;
  }
}

bool DepartmentEditStaffLogic::IsBreakRoom() const {
  return DepartmentsHelper::IsLikeType(departmentObjectLogic->departmentType, DepartmentType::BREAK_ROOM);
}

void DepartmentEditStaffLogic::initForEditMode(int maxStaffAvailable) {
  _maxStaffAvailable = maxStaffAvailable;
  // Holds back the timed refresh in OnUpdate until setStaffSlots has filled the slots and raises
  // the flag again.
  _isInitialized = false;
  SetActive(true);
  setStaffSlots();
  ExecuteLayoutAnimation(true);
}

void DepartmentEditStaffLogic::setStaffSlots() {
  const bool isBreakRoom = IsBreakRoom();
  const bool isResearch =
      DepartmentsHelper::IsLikeType(departmentObjectLogic->departmentType, DepartmentType::RESEARCH_DEPT);
  const std::vector<int>& staffIds = _departmentData->StaffData;
  for (int index = 0; index < std::ssize(staffSlots); ++index) {
    // With five slots, a limit of 3 and two staff, slots 0 and 1 show their members, slot 2 is
    // open but has no current member, and slots 3 and 4 are locked.
    const bool isOpen = index < _maxStaffAvailable;
    staffSlots[index]->SetActive(true);
    // Only research departments hide the parent of a locked slot as well; elsewhere the locked
    // slot stays in view.
    if (isResearch) _slotContainer[index]->SetActive(isOpen);
    if (!isOpen) {
      staffSlots[index]->initLocked();
      continue;
    }
    StaffSlotSetup setup;
    setup.slotNumber = index;
    setup.staffCategory = _staffCategoryNeeded;
    if (index < std::ssize(staffIds)) setup.currentStaffData = Profile().GetStaffProfileDataByID(staffIds[index]);
    setup.hospitalController = _hospitalController;
    // The tray may call the filter later, so it carries a Ref and tests it each time; once that is
    // empty, nobody is hidden.
    if (isBreakRoom)
      setup.filter = [self = Ref(this)](int staffId) { return self && self->filterFullEnergyStaff(staffId); };
    setup.filterStaffOnTask = isBreakRoom;
    setup.filterStaffByHospital = true;
    setup.onSelected = {this, &DepartmentEditStaffLogic::onStaffSelected};
    setup.clickType = isResearch ? OccupiedSlotClickType::ResearchDetail : OccupiedSlotClickType::ContextualMenu;
    setup.useEditModeEnergyHUD = true;
    setup.descendingStaffSortOnTray = !isBreakRoom;
    setup.showEmptySlotForRecruitment = true;
    staffSlots[index]->initForSelection(std::move(setup));
  }
  _isInitialized = true;
}

// The setting is a comma-separated list of missions, and a single active one is enough to let
// rested staff in again.
bool DepartmentEditStaffLogic::TakesOnlyTheTired() const {
  // A mission that asks for somebody in the break room must not wait until they are tired.
  return IsBreakRoom() && std::ranges::none_of(Split(_missionToIgnoreBreakRoomFilter, ','), [](const auto& mission) {
           return MissionManager::Instance()->isMissionActive(mission);
         });
}

bool DepartmentEditStaffLogic::filterFullEnergyStaff(int staffId) const {
  // When the rested are welcome the lookup is skipped and the null result hides nobody; an id
  // without profile data is not hidden either.
  const auto staff = TakesOnlyTheTired() ? Profile().GetStaffProfileDataByID(staffId) : nullptr;
  return staff && staff->isAtFullEnergy();
}

void DepartmentEditStaffLogic::onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData) {
  if (staffData) {
    const int staffId = staffData->StaffID;
    // This check comes before the member leaves the old department, so a refused move changes
    // nothing.
    if (!departmentObjectLogic->CanAddCharacterToRoom(staffId)) {
      return GameLog::LogErrorFormat("Can't add character '{0}' to room.", staffId);
    }
    // A member can come from another room or even another hospital, so the removal goes through
    // the hospital that holds the old assignment and precedes the new one.
    if (const auto previous = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId)) {
      HospitalPresenter::GetHospital(previous->HospitalId)->RemoveStaffFromDepartment(previous->RoomNumber, staffId);
    }
    departmentObjectLogic->AddCharacterToRoom(staffId);
  } else if (slot >= 0 && slot < std::ssize(_departmentData->StaffData)) {
    departmentObjectLogic->RemoveStaffToDepartment(_departmentData->StaffData[slot]);
  }
  // The slots are rebuilt from the department's list, since a removal can shift the members behind
  // it to other indices. Outside edit mode they are not on show, so this is left out.
  if (_hospitalController->isInEditMode) setStaffSlots();
}

void DepartmentEditStaffLogic::OnUpdate() {
  if (!_isInitialized) return;
  _updateTimer += Time().delta;
  // With an interval of 1 second and frames of 0.4, the sum passes 0.4 and 0.8 and refreshes at
  // 1.2; the timer then restarts from 0, so the extra 0.2 is dropped.
  if (_updateTimer < _updateTime) return;
  _updateTimer = 0;
  for (const auto& slot : staffSlots) slot->updateSlot();
}

void DepartmentEditStaffLogic::onDisableEditMode() {
  for (const auto& slot : staffSlots) slot->SetActive(false);
  SetActive(false);
  _isInitialized = false;
}

void DepartmentEditStaffLogic::ExecuteLayoutAnimation(bool contractAnimation) {
  if (_layoutGroupAnimator) _layoutGroupAnimator->SetBool("Contract", contractAnimation);
}

}  // namespace game
