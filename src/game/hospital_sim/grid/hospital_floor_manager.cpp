/*
 * Adds expansion floors on top of a hospital and keeps the saved floor counts in step with the
 * room records. At load, Initialize goes through the running hospitals, repairs their counts and
 * instantiates the completed floors plus those in progress. During play, AddExpansionFloor checks
 * the limit, creates the floor object, saves it if asked and announces the new size before the
 * slots start. Both paths share InstanceConstructionFloor, which also widens the camera limits.
 */
#include "game/hospital_sim/grid/hospital_floor_manager.h"

#include "game/app_core/input/input_camera.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/skins/skin_loaders.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// Expansion floors stand on a building of four.
constexpr int kFirstExpansionFloor = 5;
constexpr float kFloorHeight = 3.5f;
constexpr float kZoomOutPerFloor = 3;

RowPtr<DepartmentDataEntry> FloorRow() { return Design().RoomsTypeDataMap.Get(DepartmentType::EXPANSION_FLOOR); }

// A completed floor keeps no EXPANSION_FLOOR record, so the number of such records is the number
// of floors still under way.
int FloorsInProgress(const std::string& hospitalId) {
  return static_cast<int>(
      DepartmentsHelper::GetOwnedDepartmentsOfType(hospitalId, DepartmentType::EXPANSION_FLOOR).size());
}

}  // namespace

void HospitalFloorManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _floorPrefab, _constructionSiblingIndex);
  OPTIONAL_FIELDS(fields, _hospitalCamera);
}

// Without a limit row, Max equals Current and no floor can be added: with 2 owned, 2 < 2 is false.
HospitalFloorManager::FloorAmountAndLimit HospitalFloorManager::GetFloorAmountAndLimit(const std::string& hospitalId) {
  const int current = Profile().GetOwnedRoomAmount(DepartmentType::EXPANSION_FLOOR, hospitalId);
  const auto limit = Design().GeneralDataMap.Get(GeneralDataEntriesId::MaxExpansionFloors);
  return {.Current = current, .Max = limit ? limit->intvalue : current};
}

bool HospitalFloorManager::ExistsAFloorInConstruction(const std::string& hospitalId) {
  const auto floors = Profile().HospitalExtraFloors.Get(hospitalId);
  return floors && floors->completedExtraFloors < floors->ownedExtraFloors;
}

Routine HospitalFloorManager::Initialize() {
  // A second run would instantiate the saved floors again and raise the camera limits twice.
  if (IsInitialized) co_return;
  if (!_hospitalCamera) _hospitalCamera = FindObjectOfType<InputCamera>();
  HandleRunningExpansionFloors();
  IsInitialized = true;
}

// The refusals all come before anything is instantiated, so a false result leaves the scene and
// the profile as they were.
bool HospitalFloorManager::AddExpansionFloor(bool saveToProfile, bool onRuntime) {
  const auto hospital = ActiveHospital();
  const std::string hospitalId = hospital->hospitalId;
  if (!CanWeConstructAnotherFloor(hospitalId)) {
    GameLog::LogError("Reached maximum amount of expansion floors allowed, cancelling this task...");
    return false;
  }
  if (FloorsInProgress(hospitalId) > 0) {
    GameLog::LogError(
        "Trying to build another expansion floor where there is already one in progress, cancelling floor addition...");
    return false;
  }
  const auto row = FloorRow();
  if (!row) {
    GameLog::LogErrorFormat("Department data for type {0} couldn't be found", DepartmentType::EXPANSION_FLOOR);
    return false;
  }

  const auto grid = hospital->gridLogic;
  const auto floor = InstanceConstructionFloor(hospital, true, true);
  if (saveToProfile) {
    // No start time yet: the floor is offered, but its construction has not begun.
    grid->CreateRoomRecords(0, *row)->ConstructionStartTime = kTimeNotSet;
    Profile().CreateNewHospitalExpansionFloor(hospitalId);
    SaveProfile();
  }
  // Sent after the grid has been extended, so listeners get the slot count with the new floor in
  // it.
  OnNewHospitalFloorAdded(hospitalId, grid->DepartmentsSlots(), grid->DepartmentsByRow());
  if (onRuntime) {
    // Slot 0 carries the construction and starts last. On a floor of four slots, 1, 2 and 3 become
    // EMPTY first.
    for (int index = 1; index < std::ssize(floor->Departments); ++index) grid->StartSlot(index, DepartmentType::EMPTY);
    grid->StartSlot(0, DepartmentType::EXPANSION_FLOOR);
  }
  return true;
}

Ref<HospitalFloor> HospitalFloorManager::InstanceConstructionFloor(Ref<HospitalMainViewController> hospital,
                                                                   bool addDepartments, bool extendHospital) {
  const auto grid = hospital->gridLogic;
  grid->SetHospitalController(hospital);
  const auto floor = Instantiate<HospitalFloor>(_floorPrefab, grid->object);
  floor->object->SetSiblingIndex(_constructionSiblingIndex);
  // Init sets each slot's hospitalFloorContainer before the grid takes over the floor.
  floor->Init();
  grid->AddHospitalFloor(floor, addDepartments, extendHospital);
  for (const auto& loader : floor->GetComponentsInChildren<SkinCompositeLoader>(Search::IncludeInactive))
    loader->Initialize(hospital);

  // The grid's own camera wins over the fallback; with neither, the limits stay as they are.
  if (const auto camera = grid->InputCamera() ? grid->InputCamera() : _hospitalCamera) {
    // The changes add up per floor: three floors raise both top limits by 10.5 and lower
    // minZDistance by 9.
    camera->CameraLimitsConfiguration.movementLimitTop += kFloorHeight;
    camera->CameraMinZLimitsConfiguration.movementLimitTop += kFloorHeight;
    camera->minZDistance -= kZoomOutPerFloor;
  }
  return floor;
}

void HospitalFloorManager::HandleRunningExpansionFloors() {
  for (const auto& [hospitalId, hospital] : HospitalPresenter::RunningHospitals()) {
    const auto floors = Profile().HospitalExtraFloors.Get(hospitalId);
    // Repair comes before the count because it can lower completedExtraFloors. With 2 owned, 2
    // completed and 1 in progress, it leaves 1 completed, so 1 + 1 = 2 floors are created instead
    // of 3.
    if (floors) RepairFloors(*floors, hospitalId);
    const int count = (floors ? floors->completedExtraFloors : 0) + FloorsInProgress(hospitalId);
    // The saved dimensions count these already, and the grid takes their slots when it is built.
    for (int i = 0; i < count; ++i) InstanceConstructionFloor(hospital, false, false);
  }
}

void HospitalFloorManager::RepairFloors(ProfileExpansionFloorData& floorData, const std::string& hospitalId) {
  // A floor in progress is owned but not completed, so equal counts contradict its record and the
  // completed count gives way.
  if (floorData.completedExtraFloors == floorData.ownedExtraFloors && FloorsInProgress(hospitalId) > 0) {
    GameLog::LogWarning(
        "Fixing Profile. Inconsistensy found between expansion floors and in construction expansion floors. Fixing "
        "it!");
    --floorData.completedExtraFloors;
  }
  // Checks completed floors from the bottom up, k = 0 being floor 5. The first bad one ends the
  // loop, as everything from there upwards is removed with it.
  for (int k = 0; k < floorData.completedExtraFloors; ++k) {
    if (IsExpansionFloorValid(hospitalId, k + kFirstExpansionFloor)) continue;
    // IsExpansionFloorValid also returns false when the row is missing; this test keeps that case
    // from discarding floors.
    if (const auto row = FloorRow()) RemoveNonValidExpansionFloors(floorData, hospitalId, k, row->slotsneeded);
    return;
  }
}

// A completed floor holds no records of its own construction. The EMPTY records of a wide room are not such.
bool HospitalFloorManager::IsExpansionFloorValid(const std::string& hospitalId, int floor) {
  const auto row = FloorRow();
  if (!row) {
    GameLog::LogErrorFormat("Unable to check if expansion floor with wingId: {0} and roomNumber: {1} is valid",
                            hospitalId, 0);
    return false;
  }
  for (int slot = 0; slot < row->slotsneeded;) {
    const int roomNumber = DepartmentGridLogic::GetRoomNumberFromFloorAndSlotIndex(hospitalId, floor, slot);
    const auto record = ProfileManager::Instance()->GetDepartmentData(hospitalId, roomNumber);
    if (record && (record->Type == DepartmentType::EMPTY || record->Type == DepartmentType::EXPANSION_FLOOR))
      return false;
    const auto room = record ? Design().RoomsTypeDataMap.Get(record->Type) : nullptr;
    // Steps over the whole width of a room, so its EMPTY records are not examined: a room of 3
    // slots at slot 0 leads to slot 3. The minimum of 1 keeps the loop moving.
    slot += room ? std::max(room->slotsneeded, 1) : 1;
  }
  return true;
}

// A floor in progress goes too, since it stands on those that are discarded.
void HospitalFloorManager::RemoveNonValidExpansionFloors(ProfileExpansionFloorData& floorData,
                                                         const std::string& hospitalId, int from,
                                                         int departmentSlotsNeeded) {
  const auto profile = ProfileManager::Instance();
  // Runs up to the owned count, not the completed one: with from = 1 and 3 owned, floors 6 and 7
  // are cleared.
  for (int floor = from + kFirstExpansionFloor; floor < floorData.ownedExtraFloors + kFirstExpansionFloor; ++floor) {
    for (int slot = 0; slot < departmentSlotsNeeded; ++slot) {
      const int roomNumber = DepartmentGridLogic::GetRoomNumberFromFloorAndSlotIndex(hospitalId, floor, slot);
      if (profile->GetDepartmentData(hospitalId, roomNumber)) profile->RemoveDepartmentEntry(hospitalId, roomNumber);
    }
    engine::LogError(Format("Expansion floor not valid [{0}]. discarding ...", floor));
  }
  HospitalDimensions& dimensions = *Profile().DimensionsByHospitalId.At(hospitalId);
  // Must read ownedExtraFloors before it is overwritten below. With 4 slots per row, 3 owned and
  // from = 1, the hospital loses 8 slots.
  dimensions.departmentSlots -= dimensions.departmentsByRow * (floorData.ownedExtraFloors - from);
  floorData.ownedExtraFloors = floorData.completedExtraFloors = from;
}

}  // namespace game
