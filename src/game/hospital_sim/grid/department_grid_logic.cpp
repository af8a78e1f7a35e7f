/*
 * Lays one hospital's floors out as a flat list of room slots, fills those slots from a view model
 * or the saved profile, and passes taps, staff changes, missions and camera moves on to the right
 * one. The position in departmentContainerList is the grid index, so floors are kept top first and
 * the geometry methods translate between that index and room numbers. The grid's dimensions live
 * in the profile, reached through the hospital controller, so the controller must be set and the
 * profile loaded before they are used. Calls about "the current room" go through
 * currentSelectedIndex, which the selection methods maintain.
 */
#include "game/hospital_sim/grid/department_grid_logic.h"

#include "game/app_core/input/input_camera.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/grid/hospital_floor.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// The factor that packs floor and position into one number: 203 / 100 gives floor 2, 203 % 100
// gives position 3. The split only works while a floor has fewer than 100 positions.
constexpr int kRoomsPerFloorNumber = 100;

// Each beach type shares the sound of its ordinary twin, and plastic surgery borrows the emergency
// room's. Types without a case fall back to the upgrade button's sound; NONE would too, but
// OnRoomSelection filters it out first.
AudioEventsType SelectionSoundOf(DepartmentType type) {
  using Sound = AudioEventsType;
  switch (type) {
    using enum DepartmentType;
    case AMBULANCE_DEPT:
    case BEACH_AMBULANCE_DEPT: return Sound::AmbulanceGarage;
    case EXAMINATION_ROOM:
    case BEACH_EXAMINATION_ROOM: return Sound::ExaminationRoom;
    case OPERATING_ROOM:
    case BEACH_OPERATING_ROOM: return Sound::OperatingRoom;
    case WARD:
    case BEACH_WARD: return Sound::Ward;
    case RECEPTION:
    case BEACH_RECEPTION: return Sound::Reception;
    case BREAK_ROOM:
    case BEACH_BREAK_ROOM: return Sound::BreakRoom;
    case ICU:
    case BEACH_ICU: return Sound::ICU;
    case CLEAN_ROOM:
    case BEACH_CLEAN_ROOM: return Sound::CleanRoom;
    case EMERGENCY_ROOM:
    case BEACH_EMERGENCY_ROOM:
    case PLASTIC_SURGERY_ROOM:
    case BEACH_PLASTIC_SURGERY_ROOM: return Sound::EmergencyRoom;
    default: return Sound::ButtonUpgrade;
  }
}

// Rooms load by group, lowest first, so that beds and patients exist before the rooms that ask for them.
int LoadingGroupOf(DepartmentLogicType kind) {
  switch (kind) {
    using enum DepartmentLogicType;
    case CashLimiter: return 1;
    case PatientGenerator: return 2;
    case CashGenerator:
    case SecondaryCashGenerator: return 3;
    case EnergyRegenerator:
    case ContentUnlocker:
    case Research: return 4;
    case ExpansionFloor: return 6;
    // Kinds without a case still start ahead of expansion floors, which form the last group.
    default: return 5;
  }
}

}  // namespace

void DepartmentGridLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  // Optional because InputCamera() fetches the camera from the hospital controller when this field
  // is empty.
  OPTIONAL_FIELDS(fields, _inputCamera);
  FIELDS(fields, _hospitalFloors, _cancelConfirmationGenericTitle, _cancelBuildConfirmationTitle,
         _cancelBuildConfirmationDescription, _cancelUpgradeConfirmationTitle, _cancelUpgradeConfirmationDescription,
         _cancelBuildConfirmationAcceptText, _cancelBuildConfirmationDeclineText, _finishBuildConfirmationTitle,
         _finishBuildConfirmationDesc, _finishUpgradingConfirmationTitle, _finishUpgradingConfirmationDesc,
         _finishBuildConfirmationDeclineText);
}

// ---- Loading and structure

Routine DepartmentGridLogic::Init(Ref<HospitalMainViewController> controller,
                                  std::shared_ptr<HospitalMainViewModel> hospitalModel) {
  // Stays false until each slot reports its assets, so a repeated Init also takes the grid out of
  // the ready state while it reloads.
  IsReady = false;
  hospital = controller;
  PrepareCancelQuestion();
  // The slot counts and saved departments used below come from the profile, so nothing is placed
  // before it is initialized.
  co_await WaitUntil(
      [] { return ProfileManager::Instance()->IsInitialized && HospitalFloorManager::Instance()->IsInitialized; });

  // Without this a second Init would append the same slots again and shift the indexes away from
  // the geometry.
  departmentContainerList.clear();
  for (const auto& floor : _hospitalFloors) {
    // Inserting at the current size appends. As _hospitalFloors is ordered from the top down, the
    // list position of a slot comes out equal to its grid index.
    InsertSlots(*floor, departmentContainerList.size());
    floor->Init();
  }
  // The model's types are taken by position, so they are used only if there is exactly one for
  // each slot in the profile's dimensions. With 12 slots, a list of 11 or 13 types is ignored as a
  // whole and the saved departments are loaded instead.
  if (hospitalModel && std::ssize(hospitalModel->departmentsTypeList) == DepartmentsSlots()) {
    for (int index = 0; index < DepartmentsSlots(); ++index)
      StartSlot(index, hospitalModel->departmentsTypeList[index]);
  } else {
    StartSavedSlots();
  }
  // StartSlot only launches a slot's loading, so completion is gathered here. One slot that never
  // becomes ready keeps the whole grid waiting; an empty list passes at once.
  co_await WaitUntil([this] {
    return std::ranges::all_of(departmentContainerList, [](const auto& slot) { return slot->assetReady; });
  });
  IsReady = true;
}

// Position 0 puts a floor on top and the list's size puts it at the bottom. Each inserted slot
// also gets a subscription that refreshes the builder status when its department is cancelled;
// OnDestroy removes it.
void DepartmentGridLogic::InsertSlots(const HospitalFloor& floor, size_t position) {
  departmentContainerList.insert(departmentContainerList.begin() + position, floor.Departments.begin(),
                                 floor.Departments.end());
  for (const auto& slot : floor.Departments)
    slot->OnDepartmentCanceled.AddUnique(this, &DepartmentGridLogic::UpdateBuilderStatus);
}

void DepartmentGridLogic::StartSlot(int gridIndex, DepartmentType type) {
  // at() throws on an index outside the list, where the plain indexing used elsewhere would be
  // undefined behaviour.
  const auto slot = departmentContainerList.at(gridIndex);
  slot->StartRoutine(slot->Init(this, gridIndex, type));
}

// Works in three passes: collect the saved departments that fit, start them by loading group, then
// start each slot left over as covered. A department whose type has no row in RoomsTypeDataMap is
// not placed, yet its entry is not dropped from the room map here; its slot simply loads as
// covered.
void DepartmentGridLogic::StartSavedSlots() {
  struct Placed {
    int group;
    int gridIndex;
    DepartmentType type;
  };
  std::vector<Placed> placed;
  const auto profile = ProfileManager::Instance();
  for (const auto& [roomNumber, department] : profile->GetDepartmentsByHospital(hospital->hospitalId)) {
    if (!FitsTheGrid(*department)) {
      profile->DropFromRoomMap(hospital->hospitalId, roomNumber);
    } else if (const auto row = Design().RoomsTypeDataMap.Get(department->Type)) {
      placed.push_back({LoadingGroupOf(row->departmentlogictype), GetGridFromRoomNumber(roomNumber), department->Type});
    }
  }
  // Sorting by group lets a CashLimiter in slot 7 start before a Research room in slot 2. The sort
  // is stable, so rooms of one group keep the order in which the profile listed them.
  std::stable_sort(placed.begin(), placed.end(), [](const Placed& a, const Placed& b) { return a.group < b.group; });
  for (const Placed& each : placed) StartSlot(each.gridIndex, each.type);
  // Each slot has to be started, even one with no department, because Init waits for assetReady on
  // the whole list.
  for (int index = 0; index < std::ssize(departmentContainerList); ++index) {
    if (!Holds(placed, index, &Placed::gridIndex)) StartSlot(index, DepartmentType::COVERED);
  }
}

// The ground floor is the ambulance's, and the ambulance stands nowhere else.
bool DepartmentGridLogic::FitsTheGrid(const ProfileDepartmentData& department) const {
  const int room = department.RoomNumber;
  const bool isAmbulance = DepartmentsHelper::IsLikeType(department.Type, DepartmentType::AMBULANCE_DEPT);
  // With three rooms per row, an ambulance fits at 101 but not at 201, and a ward fits at 201 but
  // not at 101. Room 204 fails on its position: the conversion below would turn it into index 9 of
  // a 12-slot grid, which is room 101, so the range check alone would not catch it.
  if (room <= 99 || (isAmbulance ? room >= 201 : room <= 199) || room % kRoomsPerFloorNumber > DepartmentsByRow())
    return false;
  const int gridIndex = GetGridFromRoomNumber(room);
  // The profile's slot count and the list actually built from the floors are separate figures, so
  // the index must lie within both. IsSlot also rejects the negative index of a room above the top
  // floor.
  return gridIndex < DepartmentsSlots() && IsSlot(gridIndex);
}

// Puts the floor on top, which raises each existing grid index by the new floor's slot count. Room
// numbers survive if the dimensions grow too: in a 12-slot grid with three per row, room 401 has
// index 0; after adding three slots it has index 3, and 15 / 3 - 3 / 3 is still floor 4.
void DepartmentGridLogic::AddHospitalFloor(Ref<HospitalFloor> hospitalFloor, bool addDepartments, bool extendHospital) {
  const int slots = static_cast<int>(hospitalFloor->Departments.size());
  _hospitalFloors.insert(_hospitalFloors.begin(), hospitalFloor);
  if (extendHospital) ExtendHospital(slots);
  // The slot list is untouched on this path, so the selected index must not be shifted either.
  if (!addDepartments) return;
  InsertSlots(*hospitalFloor, 0);
  // Keeps the same room selected after the shift. The -1 for "none" must stay as it is, or it
  // would turn into a valid index.
  if (currentSelectedIndex >= 0) currentSelectedIndex += slots;
}

// Writes straight into the profile's dimensions, so all later geometry for this hospital uses the
// new count immediately.
void DepartmentGridLogic::ExtendHospital(int extraRooms) { Dimensions().departmentSlots += extraRooms; }

// Ends the expansion in the profile, then clears the floor slot by slot: deselect while the old
// room still stands, remove its record, turn the slot covered. Since StartSavedSlots also loads a
// slot without a record as covered, a later load from the profile agrees with what is shown now.
void DepartmentGridLogic::CompleteHospitalExpansionConstructionFloor(Ref<HospitalFloor> hospitalFloorContainer) {
  Profile().FinishHospitalFloorExpansion(hospital->hospitalId);
  for (const auto& slot : hospitalFloorContainer->Departments) {
    if (slot->IsDepartmentSelected()) slot->DeselectRoom();
    ProfileManager::Instance()->RemoveDepartmentEntry(hospital->hospitalId, slot->RoomNumber());
    slot->ChangeRoomToCovered();
  }
  hospitalFloorContainer->PlayCompletedConstructionFloorVFX();
}

void DepartmentGridLogic::DestroyAllDepartments() {
  for (const auto& slot : departmentContainerList) slot->DestroyCurrentRoomObject();
}

void DepartmentGridLogic::OnDestroy() {
  for (const auto& slot : departmentContainerList) {
    // The subscription made in InsertSlots points at this object, so it must not outlive it.
    if (slot) slot->OnDepartmentCanceled.RemoveAll(this);
  }
}

// ---- Geometry

int DepartmentGridLogic::GetFloorFromGrid(int gridIndex, int deptSlots, int deptsByRow) {
  // Grid rows count down from the top while floors count up from 1 at the bottom. With 12 slots
  // and three per row, index 0 gives 4 - 0 = floor 4 and index 11 gives 4 - 3 = floor 1.
  // deptsByRow must not be zero.
  return deptSlots / deptsByRow - gridIndex / deptsByRow;
}

// Needs no grid object, so it also serves a hospital other than the one on view, as long as the
// profile holds dimensions for it.
int DepartmentGridLogic::GetFloorFromGrid(const std::string& hospitalId, int gridIndex) {
  const HospitalDimensions& dimensions = *Profile().DimensionsByHospitalId.At(hospitalId);
  return GetFloorFromGrid(gridIndex, dimensions.departmentSlots, dimensions.departmentsByRow);
}

int DepartmentGridLogic::GetPosInFloorFromGrid(int gridIndex, int deptSlots, int deptsByRow) {
  // Positions count from 1: with three per row, index 7 gives 7 % 3 + 1 = 2.
  return gridIndex % deptsByRow + 1;
}

int DepartmentGridLogic::GetRoomNumberFromGrid(int gridIndex, int deptSlots, int deptsByRow) {
  return GetFloorFromGrid(gridIndex, deptSlots, deptsByRow) * kRoomsPerFloorNumber +
         GetPosInFloorFromGrid(gridIndex, deptSlots, deptsByRow);
}

// The inverse of GetRoomNumberFromGrid. With 12 slots and three per row, room 103 gives 3 + 3 * (4
// - 1) - 1 = 11, and room 401 gives 1 + 0 - 1 = 0. Nothing is range-checked: room 501 in that grid
// gives -3, so callers test the result before indexing with it.
int DepartmentGridLogic::GetGridFromRoomNumber(int roomNumber, int deptSlots, int deptsByRow) {
  return roomNumber % kRoomsPerFloorNumber + deptsByRow * (deptSlots / deptsByRow - roomNumber / kRoomsPerFloorNumber) -
         1;
}

int DepartmentGridLogic::GetRoomNumberFromFloorAndSlotIndex(const std::string& hospitalId, int floor, int slotIndex) {
  // slotIndex counts from 0 within its floor, unlike the position in a room number: floor 2, slot
  // 0 is room 201.
  return floor * kRoomsPerFloorNumber + slotIndex + 1;
}

HospitalDimensions& DepartmentGridLogic::Dimensions() const {
  return *Profile().DimensionsByHospitalId.At(hospital->hospitalId);
}

int DepartmentGridLogic::DepartmentsSlots() const { return Dimensions().departmentSlots; }

int DepartmentGridLogic::DepartmentsByRow() const { return Dimensions().departmentsByRow; }

int DepartmentGridLogic::GetFloorFromGrid(int gridIndex) const {
  return GetFloorFromGrid(hospital->hospitalId, gridIndex);
}

int DepartmentGridLogic::GetPosInFloorFromGrid(int gridIndex) const {
  return GetPosInFloorFromGrid(gridIndex, DepartmentsSlots(), DepartmentsByRow());
}

int DepartmentGridLogic::GetRoomNumberFromGrid(int gridIndex) const {
  return GetRoomNumberFromGrid(gridIndex, DepartmentsSlots(), DepartmentsByRow());
}

int DepartmentGridLogic::GetGridFromRoomNumber(int roomNumber) const {
  return GetGridFromRoomNumber(roomNumber, DepartmentsSlots(), DepartmentsByRow());
}

// ---- Selection

void DepartmentGridLogic::OnRoomSelection(int gridIndex) {
  // Taps are ignored while the hospital is in a mode or native input is off, and the existing
  // selection is then left alone.
  if (hospital->IsInAnyMode() || !InputManager::Instance()->NativeInputIsActive) return;
  // Tapping the selected room again only deselects it. Any other tap also closes the old selection
  // first, even if the tapped slot then turns out to hold no department.
  if (!OnRoomDeselection(gridIndex)) return;
  const auto department = DepartmentAt(gridIndex);
  if (!department) return;
  const DepartmentType type = department->departmentType;
  if (type != DepartmentType::NONE) PlaySound(SelectionSoundOf(type));

  currentSelectedIndex = gridIndex;
  const auto& record = department->profileDepartmentData;
  // An expansion floor whose construction has not started is remembered as the current index, so
  // queries about the current room answer for it, but it is not put into its selected state.
  if (type == DepartmentType::EXPANSION_FLOOR && (!record || record->ConstructionStartTime <= 0)) return;
  department->SetRoomAsSelected();
  if (const auto topBar = HospitalTopBarLogic::Instance()) topBar->ResetContainerButton();
}

// Unlike a tap, this does not toggle: a room that is already selected stays so and is merely told
// again. The index is used unchecked, so it must be that of an existing slot.
void DepartmentGridLogic::SelectRoom(int gridIndex) {
  if (!IsDepartmentSelected(gridIndex)) DeselectLastRoom();
  currentSelectedIndex = gridIndex;
  departmentContainerList[gridIndex]->SetRoomAsSelected();
}

bool DepartmentGridLogic::OnRoomDeselection(int gridIndex) {
  // Must be compared before DeselectLastRoom resets the index to -1. With nothing selected, a real
  // slot index counts as another room.
  const bool isAnother = gridIndex != currentSelectedIndex;
  DeselectLastRoom();
  return isAnother;
}

void DepartmentGridLogic::DeselectLastRoom() {
  // The index is cleared before the slot is told, so anything that asks the grid during
  // DeselectRoom already finds no selection. A second call finds -1, which is no slot, and does
  // nothing.
  const int selected = std::exchange(currentSelectedIndex, -1);
  if (IsSlot(selected)) departmentContainerList[selected]->DeselectRoom();
}

void DepartmentGridLogic::ForceOnAttentionButtonClick(int idx) {
  // Clears the index alone; the slot that was selected does not get a DeselectRoom call as it
  // would from DeselectLastRoom.
  currentSelectedIndex = -1;
  if (const auto department = DepartmentAt(idx)) department->OnAttentionButtonClick();
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::DepartmentAt(int gridIdx) const {
  // A bad index and a slot without a department end in the same null and the same message, so the
  // log does not tell them apart.
  const auto department = IsSlot(gridIdx) ? departmentContainerList[gridIdx]->currentDepartment : nullptr;
  if (!department) GameLog::LogErrorFormat("Container index {0} is null!!", gridIdx);
  return department;
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::SelectedDepartment(std::string_view operation) const {
  // If the selected slot holds no department, the error comes from DepartmentAt and names the
  // index, not the operation.
  if (currentSelectedIndex >= 0) return DepartmentAt(currentSelectedIndex);
  GameLog::LogErrorFormat("Current selected index is invalid in {0}", operation);
  return nullptr;
}

DepartmentType DepartmentGridLogic::GetCurrentDepartmentType() const {
  // Having no selection is an ordinary answer here and is not logged, unlike in the getters that
  // go through SelectedDepartment.
  return IsSlot(currentSelectedIndex) ? departmentContainerList[currentSelectedIndex]->GetCurrentRoomType()
                                      : DepartmentType::NONE;
}

int DepartmentGridLogic::GetCurrentDepartmentLevel() const {
  const auto department = SelectedDepartment("GetCurrentDepartmentLevel");
  return department ? department->currentLevel : 0;
}

StaffCategory DepartmentGridLogic::GetRequiredStaffForCurrentDepartment() const {
  if (!IsSlot(currentSelectedIndex)) return StaffCategory::NONE;
  return departmentContainerList[currentSelectedIndex]->GetCurrentRoomRequiredStaff();
}

float DepartmentGridLogic::GetCurrentDepartmentEfficiency() const {
  const auto department = SelectedDepartment("GetCurrentDepartmentEfficiency");
  // -1 marks a missing department, which keeps it distinct from a real efficiency of 0.
  return department ? department->currentStaffEfficiency : -1;
}

// ---- Staff and passive missions

bool DepartmentGridLogic::CanAddStaffToCurrentDepartment() const {
  const auto department = SelectedDepartment("CanAddStaffToCurrentDepartment");
  return department && department->CanAddCharacterToRoom();
}

bool DepartmentGridLogic::AddStaffToSelectedRoom(int staffId) {
  const auto department = SelectedDepartment("AddStaffToSelectedRoom");
  // False covers both a missing department and one that refused the staff member; only the first
  // is logged here.
  return department && department->externalAddCharacterToRoom(staffId);
}

bool DepartmentGridLogic::AddStaffToRoom(const std::string& hospitalId, int gridIdx, int staffId) {
  if (gridIdx < 0) {
    GameLog::LogError("GridIdx selected index is invalid in AddStaffToRoom");
    return false;
  }
  const auto department = DepartmentAt(gridIdx);
  return department && department->externalAddCharacterToRoom(staffId);
}

bool DepartmentGridLogic::IsStaffAssignedToSelectedRoom(int staffID) const {
  const auto department = SelectedDepartment("IsStaffAssignedToSelectedRoom");
  return department && department->IsStaffAssignedToDepartment(staffID);
}

std::vector<int> DepartmentGridLogic::GetStaffAssignedToSelectedRoom() const {
  const auto department = SelectedDepartment("GetStaffAssignedToSelectedRoom");
  return department ? department->GetStaffAssignedToSelectedRoom() : std::vector<int>();
}

void DepartmentGridLogic::RemoveStaffFromCurrentDepartment(int staffId) {
  if (const auto department = SelectedDepartment("RemoveStaffFromCurrentDepartment"))
    department->externalRemoveCharacterFromRoom(staffId);
}

void DepartmentGridLogic::RemoveStaffFromDepartment(int gridIdx, int staffId) {
  if (const auto department = DepartmentAt(gridIdx)) department->externalRemoveCharacterFromRoom(staffId);
}

void DepartmentGridLogic::startPassiveMission(int gridIdx, PassiveMissionPtr passiveMission) {
  // The mission is handed over only if the slot holds a department; otherwise it is dropped after
  // DepartmentAt has logged the index.
  if (const auto department = DepartmentAt(gridIdx)) department->startPassiveMission(std::move(passiveMission));
}

void DepartmentGridLogic::endPassiveMission(int gridIdx, PassiveMissionPtr passiveMission) {
  if (const auto department = DepartmentAt(gridIdx)) department->endPassiveMission(std::move(passiveMission));
}

// ---- Searches

Ref<DepartmentContainerLogic> DepartmentGridLogic::GetFirstDepartmentOfType(DepartmentType type, bool strict) const {
  for (const auto& slot : departmentContainerList) {
    // Slots without a department are passed over, so the returned slot had one at the time of the
    // search.
    if (!slot->currentDepartment) continue;
    const DepartmentType held = slot->GetCurrentRoomType();
    if (strict ? held == type : DepartmentsHelper::IsLikeType(held, type)) return slot;
  }
  return nullptr;
}

DepartmentGridLogic::Departments DepartmentGridLogic::GetDepartmentsInState(DepartmentState state) const {
  Departments found;
  for (const auto& slot : departmentContainerList) {
    if (slot->currentDepartment && slot->currentDepartment->state == state) found.push_back(slot->currentDepartment);
  }
  return found;
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::GetFirstDepartmentOfTypeInConstruction(DepartmentType type) const {
  const Departments found = GetAllDepartmentsOfTypeInState(type, DepartmentState::OnConstruction);
  return found.empty() ? nullptr : found.front();
}

// Matches the type exactly, so a beach room is not found under its ordinary twin's type, as it can
// be in GetFirstDepartmentOfType.
DepartmentGridLogic::Departments DepartmentGridLogic::GetAllDepartmentsOfTypeInState(DepartmentType type,
                                                                                     DepartmentState state) const {
  Departments found = GetDepartmentsInState(state);
  std::erase_if(found, [type](const auto& department) { return department->departmentType != type; });
  return found;
}

DepartmentGridLogic::Departments DepartmentGridLogic::GetAllDepartmentsOfTypeInState(
    DepartmentType type, DepartmentState state, const std::string& hospitalId) const {
  Departments found = GetAllDepartmentsOfTypeInState(type, state);
  std::erase_if(found, [&](const auto& department) {
    // A department without a profile record cannot be tied to a hospital, so it is left out;
    // testing for the record first also keeps the comparison from dereferencing null.
    return !department->profileDepartmentData || department->profileDepartmentData->HospitalId != hospitalId;
  });
  return found;
}

DepartmentGridLogic::Departments DepartmentGridLogic::GetAllDepartmentsOfTypesInState(
    const std::vector<std::string>& types, DepartmentState state, const std::string& hospitalId) const {
  Departments found;
  // Results follow the order of `types`, with grid order only inside each type: for WARD, then
  // ICU, all wards come before the first ICU. A name listed twice yields its departments twice.
  for (const std::string& name : types) {
    const Departments ofType =
        GetAllDepartmentsOfTypeInState(Constants::ParseEnum<DepartmentType>(name), state, hospitalId);
    found.insert(found.end(), ofType.begin(), ofType.end());
  }
  return found;
}

// ---- Modes and camera

void DepartmentGridLogic::ToggleEditMode(bool enable) {
  for (const auto& slot : departmentContainerList) slot->ToggleEditMode(enable);
}

void DepartmentGridLogic::TogglePreviewMode(bool enable) {
  for (const auto& slot : departmentContainerList) slot->TogglePreviewMode(enable);
}

// Fetched from the hospital controller on first use and kept afterwards. The zoom methods
// dereference the result directly, so the controller and its camera must be in place before any of
// them is called.
Ref<InputCamera> DepartmentGridLogic::InputCamera() {
  if (!_inputCamera) _inputCamera = hospital->inputCameraLogic;
  return _inputCamera;
}

void DepartmentGridLogic::ZoomOut() { InputCamera()->ZoomOut(); }

void DepartmentGridLogic::ZoomOutInstantly() { InputCamera()->ZoomOutInstantly(); }

void DepartmentGridLogic::ZoomToWholeHospital() { InputCamera()->ZoomOutToWholeHospital(0); }

void DepartmentGridLogic::ZoomToTargetRoom(Vec3 roomPosition) { InputCamera()->ZoomToWorldPoint(roomPosition, true); }

void DepartmentGridLogic::ZoomOutToTargetRoom(Vec3 roomPosition, bool animated, bool enableInputOnEnd) {
  InputCamera()->ZoomOutToWorldPoint(roomPosition, animated, enableInputOnEnd);
}

void DepartmentGridLogic::FindRoomByTypeAndZoom(DepartmentType type) {
  // Only the exact type counts, and the first match in grid order wins. The view jumps there
  // without animation; if there is no such room, the camera stays put.
  if (const auto slot = GetFirstDepartmentOfType(type, true))
    ZoomOutToTargetRoom(slot->object->WorldPosition(), false, false);
}

void DepartmentGridLogic::SetTargetRoomForCameraPosition(int roomNumber, bool useZoomOut) {
  const int gridIndex = GetGridFromRoomNumber(roomNumber);
  // The conversion accepts any number, so a room above the top floor arrives here as a negative
  // index and is logged instead of moving the camera.
  if (!IsSlot(gridIndex)) return GameLog::LogErrorFormat("Target room number {0} has an invalid grid idx!", roomNumber);
  SetTargetRoomForCameraPosition(departmentContainerList[gridIndex], useZoomOut);
}

void DepartmentGridLogic::SetTargetRoomForCameraPosition(Ref<DepartmentContainerLogic> container, bool useZoomOut) {
  const auto department = container->currentDepartment;
  // Aims at the department's tap area when there is one; a slot without a department still gives a
  // target through its own world position.
  InputCamera()->SetTargetPosition(department ? department->TapAreaPosition() : container->object->WorldPosition(),
                                   useZoomOut);
}

}  // namespace game
