/*
 * Loads a department's room object and puts it in the place of the old one, with a construction
 * site while it is being built. Each load takes a number from _latestLoad and checks it again
 * before it shows anything, so when requests overlap the last one wins. The old room stays in
 * place until ShowRoom has initialised the new department. Init does the first load and sets
 * assetReady last; later changes go through ChangeRoomToType.
 */
#include "game/hospital_sim/departments/department_container_logic.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_sim/rooms/construction_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// Even takes positions 0, 2, 4 and so on. Any value other than All and Even takes the odd ones: at
// position 3 both comparisons are false, hence equal.
bool Accepts(DepartmentPlaceToUse place, int position) {
  return place == DepartmentPlaceToUse::All || (place == DepartmentPlaceToUse::Even) == (position % 2 == 0);
}

}  // namespace

Routine DepartmentContainerLogic::Init(Ref<DepartmentGridLogic> grid, int index, DepartmentType type) {
  gridLogic = grid;
  gridIndex = index;
  co_await SelectionChangeRoomRoutine(type, false, true);
  // A wide neighbour, or a floor that was finished meanwhile, may have asked for another room object.
  co_await WaitUntil([this] { return _finishedLoad == _latestLoad; });
  if (const auto floors = HospitalFloorManager::Instance()) {
    floors->OnNewHospitalFloorAdded.AddUnique(this, &DepartmentContainerLogic::OnNewHospitalFloorAdded);
  }
  SkinDepartmentsNotifier::OnDepartmentSkinPreviewToggle().AddUnique(this,
                                                                     &DepartmentContainerLogic::OnDepartmentPreview);
  assetReady = true;
}

void DepartmentContainerLogic::ChangeRoomToType(DepartmentType targetRoomType, bool isNewRoom,
                                                bool fromHospitalSceneInit) {
  StartRoutine(SelectionChangeRoomRoutine(targetRoomType, isNewRoom, fromHospitalSceneInit));
}

Routine DepartmentContainerLogic::SelectionChangeRoomRoutine(DepartmentType targetRoomType, bool isNewRoom,
                                                             bool fromHospitalSceneInit) {
  const int load = ++_latestLoad;
  co_await LoadRoom(load, targetRoomType, isNewRoom, fromHospitalSceneInit);
  // Failed and abandoned loads get here too, or Init would wait for ever. The maximum matters when
  // load 2 ends before load 1, for example because its type has no data: the value then stays 2
  // and does not fall back to 1.
  _finishedLoad = std::max(_finishedLoad, load);
}

// Gives up, after any wait, if a later load was asked for.
Routine DepartmentContainerLogic::LoadRoom(int load, DepartmentType type, bool isNewRoom, bool fromHospitalSceneInit) {
  const auto row = Design().RoomsTypeDataMap.Get(type);
  if (!row) {
    GameLog::LogErrorFormat("There's not roomData in DepartmentList data of type: {0}", type);
    co_return;
  }
  // The loads of this container share one loader, so none may call Init on it while another is
  // using it. The first load has nothing to wait for.
  const auto loaderIsFree = [this] { return !_loaderWasUsed || _loader->IsDone; };
  co_await WaitUntil(loaderIsFree);
  if (load != _latestLoad) co_return;
  const std::string assetName = GetAssetName(*row);
  _loaderWasUsed = true;
  _loader->Init(assetName, row->assetbundlename, true, AssetType::Template);
  co_await WaitUntil(loaderIsFree);
  if (load != _latestLoad) co_return;
  const auto roomTemplate = _loader->LoadedObject.As<Template>();
  if (!roomTemplate) {
    GameLog::LogErrorFormat("The target asset is null! Index: {0}, roomData.assetName: {1}", gridIndex, assetName);
    co_return;
  }
  co_await EndOfFrame();
  if (load != _latestLoad) co_return;

  _roomProfileData = ProfileManager::Instance()->GetDepartmentData(HospitalId(), RoomNumber());
  const bool isOnConstruction = IsStillBeingBuilt(*row);
  // True for a room just ordered and for one whose saved construction has not ended, as after a
  // restart in the middle of building. An empty slot never gets a site.
  const bool isBeingBuilt = (isNewRoom || isOnConstruction) && type != DepartmentType::EMPTY;
  Ref<Object> site;
  if (isBeingBuilt && type != DepartmentType::EXPANSION_FLOOR) {
    _loader->Init(row->onconstructionassetname, AssetLoaderAsyncOperation::NULL_AB_NAME, true, AssetType::Template);
    co_await WaitUntil(loaderIsFree);
    const auto siteTemplate = _loader->LoadedObject.As<Template>();
    if (!siteTemplate) {
      GameLog::LogErrorFormat("The target asset is null! Index: {0}, roomData.constructionAssetName: {1}", gridIndex,
                              row->onconstructionassetname);
      co_return;
    }
    site = InstantiateInactive(*siteTemplate, object);
    if (const auto colouring = site->GetComponent<ConstructionRoom>()) {
      co_await colouring->Init(row->departmentlogictype, AssetLoaderAsyncOperation::NULL_AB_NAME);
    }
  }

  const auto roomObject = InstantiateInactive(*roomTemplate, object);
  const auto department = roomObject->GetComponentInChildren<DepartmentObjectLogic>(Search::IncludeInactive);
  if (!department) GameLog::LogErrorFormat("Missing Room in grid index #{0}", gridIndex);
  // Neither object has been handed to ShowRoom yet, so both must be destroyed here. For a floor or
  // a finished room, site is still null.
  if (!department || load != _latestLoad) {
    Destroy(roomObject);
    Destroy(site);
    co_return;
  }
  if (site) site->SetActive(true);
  if (isBeingBuilt && !site) site = roomObject;  // A floor is its own site.
  currentDepartment = department;
  ShowRoom(roomObject, *row, isNewRoom, isOnConstruction, site);
  if (!fromHospitalSceneInit) department->OnAttentionButtonClick();
  ResetConstructionChoice();
}

// Works from the saved start time. With a start at 12:00:00 and a delay of 600 s it is true up to
// and including 12:10:00 and false afterwards. A start time of zero or below counts as no
// construction, and so does a type of which the hospital owns no room.
bool DepartmentContainerLogic::IsStillBeingBuilt(const DepartmentDataEntry& row) const {
  if (!_roomProfileData || _roomProfileData->ConstructionStartTime <= 0) return false;
  if (row.departmenttype == DepartmentType::EMPTY || Profile().GetOwnedRoomAmount(row.departmenttype, HospitalId()) < 1)
    return false;
  const DateTime end = DateTime::FromFileTimeUtc(_roomProfileData->ConstructionStartTime)
                           .AddSeconds(DepartmentObjectLogic::getConstructionDelay(row, _roomProfileData));
  const DateTime now = TimeManager::Now();
  if (end < now) return false;
  GameLog::LogFormat("Room {0} -> Construction Finish time: {1}, now time: {2}", gridIndex, end.ToString(),
                     now.ToString());
  return true;
}

void DepartmentContainerLogic::ShowRoom(Ref<Object> roomObject, const DepartmentDataEntry& row, bool isNewRoom,
                                        bool isOnConstruction, Ref<Object> site) {
  const Ref<Object> previous = std::exchange(_currentRoomObject, roomObject);
  currentDepartment->OnObjectDestroying.Add(this, &DepartmentContainerLogic::OnDepatmentCanceled);
  currentDepartment->Init(this, isNewRoom, isOnConstruction, site);
  // The new room is set up while still inactive, and the old one is hidden before the new one is
  // activated, so the two are never active together.
  if (previous) previous->SetActive(false);
  Destroy(previous);

  if (row.departmenttype != DepartmentType::EXPANSION_FLOOR ||
      HospitalFloorManager::ExistsAFloorInConstruction(HospitalId())) {
    // A department that needs 3 slots at index 7 clears indices 8 and 9; one that needs a single
    // slot clears none. An expansion floor clears its neighbours only while this hospital has a
    // floor in construction.
    for (int i = 1; i < row.slotsneeded; ++i) gridLogic->CleanTargetRoom(gridIndex + i);
  }
  roomObject->SetActive(true);
  currentDepartment->InitializePopulation();
}

void DepartmentContainerLogic::ResetConstructionChoice() {
  const auto hospital = gridLogic->hospital;
  if (!hospital) {
    return GameLog::LogWarningFormat(
        "Unable to ResetLastSelectedForConstructionRoom. Wing [{0}] and GridIdx [{1}]. SceneController is missing",
        _roomProfileData ? _roomProfileData->HospitalId : "", gridIndex);
  }
  // A floor that is finished while the player is choosing a place must not undo the choice.
  if (!hospital->selectionStateActivated) hospital->ResetLastSelectedForConstructionRoom();
}

// The first listed variation that fits the floor and the position wins; unknown ids are skipped
// and NONE ends the list. Both floor limits are inclusive, with the upper one at index 0. With 4
// departments to a row, grid index 10 has position 2 and so suits an Even variation.
std::string DepartmentContainerLogic::GetAssetName(const DepartmentDataEntry& row) const {
  const int floor = gridLogic->GetFloorFromGrid(gridIndex);
  const int position = gridIndex % gridLogic->DepartmentsByRow();
  for (const std::string& id : row.assetvariations) {
    if (id == "NONE") break;
    const auto variation = Design().DepartmentAssetVariationsMap.Get(id);
    if (variation && floor <= variation->maxminfloor.at(0) && floor >= variation->maxminfloor.at(1) &&
        Accepts(variation->departmentplacetouse, position)) {
      return variation->assetname;
    }
  }
  return row.assetname;
}

void DepartmentContainerLogic::DestroyCurrentRoomObject() { Destroy(_currentRoomObject); }

// The caller gets a fresh loader each time. The container's own _loader is never removed here,
// even when done, because LoadRoom uses it again for the next room.
Ref<AssetLoaderAsyncOperation> DepartmentContainerLogic::GetNewAssetLoader() {
  // Each staff move asks for one, so those that have done their job go.
  for (const auto& loader : GetComponents<AssetLoaderAsyncOperation>()) {
    if (loader != _loader && loader->ImageIsLoaded) Destroy(loader);
  }
  return object->AddComponent<AssetLoaderAsyncOperation>();
}

}  // namespace game
