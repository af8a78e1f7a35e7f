/*
 * Stands between the grid and the department that currently fills one of its places. Many calls
 * pass straight to currentDepartment, which a room change replaces; building and upgrading ask the
 * hospital first and then load another room or spend currency. gridIndex ties the container to its
 * slot and its saved record, and it shifts when a floor is added. Skin previews reach the
 * containers through an event, and the buttons of DepartmentConstructionSelection lead back into
 * the container they were given.
 */
#include "game/hospital_sim/departments/department_container_logic.h"

#include "engine/graphics/camera.h"
#include "game/app_core/input/input_camera.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/skins/skin_loaders.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"

namespace game {

void DepartmentContainerLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _loader);
}

// The loader may come from the component's data; otherwise the object's existing one is taken or
// one is added, so LoadRoom can rely on it.
void DepartmentContainerLogic::OnCreate() {
  if (!_loader) _loader = object->GetOrAddComponent<AssetLoaderAsyncOperation>();
}

// Valid only once Init has set gridLogic, and the reference belongs to the hospital.
const std::string& DepartmentContainerLogic::HospitalId() const { return gridLogic->hospital->hospitalId; }

int DepartmentContainerLogic::RoomNumber() const { return gridLogic->GetRoomNumberFromGrid(gridIndex); }

// The new floor's slots come first in the grid.
void DepartmentContainerLogic::OnNewHospitalFloorAdded(const std::string& hospitalId, int prevDeptSlots,
                                                       int prevDeptsByRow) {
  // With 4 departments to a row, index 6 becomes 10. Other hospitals' floors leave it alone.
  if (hospitalId == HospitalId()) gridIndex += gridLogic->DepartmentsByRow();
}

// With no department loaded, this and the next two getters log a warning and return a marker
// value, so callers must be ready for NONE or Max.
DepartmentType DepartmentContainerLogic::GetCurrentRoomType() const {
  if (currentDepartment) return currentDepartment->departmentType;
  GameLog::LogWarning("Invalid _currentDepartment. Impossible to get current room type. Returning invalid value.");
  return DepartmentType::NONE;
}

DepartmentState DepartmentContainerLogic::GetCurrentRoomState() const {
  if (currentDepartment) return currentDepartment->state;
  GameLog::LogWarning("Invalid _currentDepartment. Impossible to get current room state. Returning invalid value.");
  return DepartmentState::Max;
}

StaffCategory DepartmentContainerLogic::GetCurrentRoomRequiredStaff() const {
  if (currentDepartment) return currentDepartment->GetRequiredStaff();
  GameLog::LogWarning(
      "Invalid _currentDepartment. Impossible to get current room required staff. Returning invalid value.");
  return StaffCategory::NONE;
}

// This and the efficiency getter have no such fallback: a department must be loaded.
int DepartmentContainerLogic::GetCurrentRoomLevel() const { return currentDepartment->currentLevel; }

float DepartmentContainerLogic::GetDepartmentEfficiency() const { return currentDepartment->currentStaffEfficiency; }

// ---- Selection and modes

void DepartmentContainerLogic::SetCurrentRoomAsSelected() {
  if (!gridLogic->hospital->IsConstructionAvailable(true)) return gridLogic->hospital->CancelConstructionState(true);
  // The old choice is switched off before the new one is switched on; the other way round,
  // choosing the same room twice would leave its confirmation off.
  if (const auto previous = gridLogic->LastPlacementSelectedForConstruction)
    previous->ToggleConstructionSelectConfirmation(false);
  currentDepartment->ToggleConstructionSelectConfirmation(true);
  gridLogic->LastPlacementSelectedForConstruction = currentDepartment;
  SetRoomAsSelected();
}

void DepartmentContainerLogic::SetRoomAsSelected() { currentDepartment->SetRoomAsSelected(); }

void DepartmentContainerLogic::DeselectRoom() {
  if (currentDepartment) currentDepartment->DeselectRoom();
}

bool DepartmentContainerLogic::IsDepartmentSelected() const { return gridLogic->IsDepartmentSelected(gridIndex); }

void DepartmentContainerLogic::ToggleSelectionMode(bool activate) {
  if (currentDepartment) currentDepartment->ToggleSelectionForConstructionLogic(activate);
}

void DepartmentContainerLogic::OnRoomDoubleClick(Vec3 buttonPosition) { gridLogic->ZoomToTargetRoom(buttonPosition); }

void DepartmentContainerLogic::ToggleEditMode(bool enable) {
  if (currentDepartment) return currentDepartment->ToggleEditMode(enable);
  GameLog::LogWarningFormat(
      "[DepartmentContainerLogic] Trying to toggle edit mode when _currentDepartment of {0} is null.", object->name);
}

void DepartmentContainerLogic::TogglePreviewMode(bool enable) {
  if (currentDepartment) return currentDepartment->TogglePreviewMode(enable);
  GameLog::LogWarningFormat(
      "[DepartmentContainerLogic] Trying to toggle preview mode when _currentDepartment of {0} is null.", object->name);
}

// ---- Building

void DepartmentContainerLogic::SelectAndBuildRoom() {
  // The builders and the cash were there when the room was ordered, but the player may have used them since.
  if (!gridLogic->hospital->IsConstructionAvailable(true)) return gridLogic->hospital->CancelConstructionState(true);
  // A true result ends the order before anything is confirmed or loaded.
  if (gridLogic->OfferWhatTheRoomLacks()) return;
  if (const auto hints = GodVoiceControlerLogic::Instance())
    hints->checkForceChange(ForceCloseCondition::StartConstruct);
  // Read before the slot is confirmed, so that the load gets the type the player chose, whatever
  // confirming does to the selection.
  const DepartmentType type = gridLogic->hospital->selectionTargetRoom;
  if (gridLogic->SetRoomAsConfirmedForBuilding(gridIndex)) ChangeRoomToType(type, true, false);
}

void DepartmentContainerLogic::StopRoomConstruction() { currentDepartment->StopRoomConstruction(); }

bool DepartmentContainerLogic::CancelRoomConstruction() {
  if (!currentDepartment->CancelRoomConstruction()) return false;
  const DepartmentDataEntry& row = *currentDepartment->departmentData;
  if (row.departmenttype == DepartmentType::EXPANSION_FLOOR) {
    // A cancelled expansion floor stays in its slot: its start time is reset and the same type is
    // loaded again, as a room that is not new and without the attention click.
    gridLogic->CreateRoomRecords(gridIndex, row)->ConstructionStartTime = kTimeNotSet;
    ChangeRoomToType(DepartmentType::EXPANSION_FLOOR, false, true);
  } else {
    // A room of 2 slots at index 5 resets 5 and 6.
    for (int i = 0; i < row.slotsneeded; ++i) gridLogic->ResetTargetRoom(gridIndex + i);
  }
  return true;
}

// ---- Upgrading

void DepartmentContainerLogic::UpgradeRoom(bool isPerkUpgrade) {
  // All the checks come before the currency is spent, for nothing below gives it back.
  if (!gridLogic->hospital->IsUpgradingAvailable()) {
    return GameLog::LogWarningFormat("Upgrading limit reached for room #{0}", gridIndex);
  }
  if (!(isPerkUpgrade ? CanDepartmentBePerkUpgraded() : CanDepartmentBeUpgraded())) return;
  if (currentDepartment->IsClosedForWorks()) return;

  // The level is read before Upgrade or PerkUpgrade runs, since the price is looked up by the
  // level the room has now.
  SpendUpgradeCurrency(_roomProfileData->Type, Profile().GetDepartmentInstanceNumber(_roomProfileData),
                       isPerkUpgrade ? _roomProfileData->PerkLevel : _roomProfileData->Level, isPerkUpgrade);
  gridLogic->hospital->SetTargetRoomIndexUpgrading(gridIndex);
  if (isPerkUpgrade) return currentDepartment->PerkUpgrade();
  currentDepartment->Upgrade();
  // A perk upgrade has returned by now. A level upgrade takes off the handler that ShowRoom
  // attached and calls OnDepartmentCanceled directly, so the handler does not run when this
  // department is destroyed.
  currentDepartment->OnObjectDestroying.Remove(this, &DepartmentContainerLogic::OnDepatmentCanceled);
  OnDepartmentCanceled();
}

// levelIndex is the level before the upgrade, while the location names the one after it:
// levelIndex 2 ends in _LEVEL_3, or in _PERKLEVEL_3 for a perk. The price goes in negated, as a
// withdrawal.
void DepartmentContainerLogic::SpendUpgradeCurrency(DepartmentType deptType, int instanceNumber, int levelIndex,
                                                    bool isPerkUpgrade) {
  int price = 0;
  CurrencyTypes currency{};
  DepartmentsHelper::GetUpgradePrice(deptType, instanceNumber, HospitalId(), levelIndex, isPerkUpgrade, price,
                                     currency);
  const std::string location = fmt::format("{}{}{}", DepartmentsHelper::GetDepartmentItemName(deptType, instanceNumber),
                                           isPerkUpgrade ? "_PERKLEVEL_" : "_LEVEL_", levelIndex + 1);
  GameData::Currencies()->Item(currency)->Balance(
      -price, PlayerDataUpdateReasons::ItemUpgrade, location,
      isPerkUpgrade ? Constants::REASON_DEPARTMENT_PERK : Constants::REASON_DEPARTMENT);
}

bool DepartmentContainerLogic::CanDepartmentBeUpgraded() const { return currentDepartment->CanUpgrade(); }

bool DepartmentContainerLogic::CanDepartmentBePerkUpgraded() const { return currentDepartment->CanPerkUpgrade(); }

void DepartmentContainerLogic::StopRoomUpgrading() { currentDepartment->StopRoomUpgrading(); }

bool DepartmentContainerLogic::CancelUpgrading() { return currentDepartment->CancelRoomUpgrading(); }

void DepartmentContainerLogic::OnUpgradeFinished() { gridLogic->hospital->FinishUpgradingInRoomIndex(gridIndex); }

void DepartmentContainerLogic::GetCostsToRushCurrentProcess(int& price, CurrencyTypes& currencyType) const {
  currentDepartment->GetCostsToRushCurrentProcess(price, currencyType);
}

float DepartmentContainerLogic::GetCurrentProcessTotalTime() const {
  return currentDepartment->GetCurrentProcessTotalTime();
}

// Zero unless the room is being built or upgraded. A start at 12:00 with a total of 300 s leaves 3
// minutes at 12:02; at 12:06 the result is minus 1 minute, as nothing clamps it.
TimeSpan DepartmentContainerLogic::GetCurrentProcessRemainingTime() const {
  const DepartmentState state = GetCurrentRoomState();
  if (state != DepartmentState::OnConstruction && state != DepartmentState::Upgrading) return TimeSpan::Zero();
  const int64_t start = state == DepartmentState::Upgrading ? _roomProfileData->UpgradeStartTime
                                                            : _roomProfileData->ConstructionStartTime;
  return DateTime::FromFileTimeUtc(start).AddSeconds(GetCurrentProcessTotalTime()) - TimeManager::Now();
}

// ---- Staff and passive missions

bool DepartmentContainerLogic::CanAddCharacterToRoom() const { return currentDepartment->CanAddCharacterToRoom(); }

// The staff and mission calls go straight to the loaded department and need one to exist. Callers
// that keep the container rather than the department still reach the right one after a room
// change.
bool DepartmentContainerLogic::AddCharacterToRoom(int staffId) {
  return currentDepartment->AddCharacterToRoom(staffId);
}

void DepartmentContainerLogic::RemoveStaffToDepartment(int staffId) {
  currentDepartment->RemoveStaffToDepartment(staffId);
}

bool DepartmentContainerLogic::IsStaffAssignedToDepartment(int staffId) const {
  return currentDepartment->IsStaffAssignedToDepartment(staffId);
}

std::vector<int> DepartmentContainerLogic::GetStaffAssignedToSelectedRoom() const {
  return currentDepartment->GetStaffAssignedToSelectedRoom();
}

void DepartmentContainerLogic::UpdateStaffEfficiency() { currentDepartment->UpdateStaffEfficiency(); }

void DepartmentContainerLogic::refreshCurrentStaffStatsBonusFactor() {
  currentDepartment->refreshCurrentStaffStatsBonusFactor();
}

void DepartmentContainerLogic::onStaffTrain() { currentDepartment->onStaffTrain(); }

void DepartmentContainerLogic::startPassiveMission(PassiveMissionPtr mission) {
  currentDepartment->startPassiveMission(std::move(mission));
}

void DepartmentContainerLogic::endPassiveMission(PassiveMissionPtr mission) {
  currentDepartment->endPassiveMission(std::move(mission));
}

// ---- Skin previews

void DepartmentContainerLogic::OnDepartmentPreview(bool toggle, const std::string& departmentSkinIdToPreview,
                                                   const std::string& hospitalId) {
  // The event carries the hospital it is meant for, so containers of other hospitals drop out
  // here; one with no department loaded has nothing to show.
  if (hospitalId != HospitalId() || !currentDepartment) return;
  if (!toggle || departmentSkinIdToPreview.empty()) return EndSkinPreview();
  StartRoutine(PreviewSkin(departmentSkinIdToPreview));
}

void DepartmentContainerLogic::EndSkinPreview() {
  // Only a container that moved the camera has a saved position. Taking it out as it is used means
  // that a second end of the preview does not move the camera again.
  if (const auto position = std::exchange(_prePreviewCameraPos, std::nullopt))
    gridLogic->InputCamera()->ZoomToWorldPoint(*position, false);
  const auto skinLoader = currentDepartment->skinDepartmentLoader;
  if (skinLoader && _roomProfileData) skinLoader->ShowDepartmentSkin(_roomProfileData->CurrentDepartmentSkinId);
  currentDepartment->EnableAllUI(true);
}

// The first room that the skin fits shows it.
Routine DepartmentContainerLogic::PreviewSkin(std::string skinId) {
  // The id is held by value because this routine goes on after its caller has returned.
  const auto skin = Design().SkinDepartmentDataMap.Get(skinId);
  if (!skin) {
    GameLog::LogErrorFormat("A department skin was not found with departmentSkinId {0} to preview. Aborting.", skinId);
    co_return;
  }
  // Done before the fit is tested, so rooms that do not show the skin lose their UI during the
  // preview as well; EndSkinPreview brings it back.
  currentDepartment->EnableAllUI(false);
  if (!Holds(skin->departmenttype, EnumName(GetCurrentRoomType()))) co_return;
  for (const std::string& name : skin->departmenttype) {
    const auto type = Constants::ParseEnum<DepartmentType>(name);
    // The plastic-surgery rooms are like no type, not even their own.
    const auto first = gridLogic->GetFirstDepartmentOfType(type, !DepartmentsHelper::IsLikeType(type, type));
    if (first && first != this) co_return;
  }

  const auto camera = gridLogic->InputCamera();
  // Previewing a second skin before the first has ended keeps the first position, so the end of
  // the preview returns to where the player was looking originally.
  if (!_prePreviewCameraPos) _prePreviewCameraPos = camera->GetMainCamera()->object->WorldPosition();
  currentDepartment->skinDepartmentLoader->ShowDepartmentSkin(skin->departmentskinid);
  gridLogic->ZoomToTargetRoom(currentDepartment->TapAreaPosition());
  // Movement stays off for the length of the zoom and to the end of that frame, so that input does
  // not pull the camera away from the room.
  camera->MovementEnabled = false;
  co_await WaitSeconds(camera->zoomToWorldTotalTime);
  co_await EndOfFrame();
  camera->MovementEnabled = true;
}

// ---- The accept and cancel buttons

void DepartmentConstructionSelection::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, ConstructionConfirmation);
  METHODS(fields, OnAccept, OnCancel);
}

// Has to run before either button is used, since both go through _container. The buttons start
// hidden.
void DepartmentConstructionSelection::Init(Ref<DepartmentContainerLogic> container) {
  _container = container;
  ConstructionConfirmation->SetActive(false);
}

// Hiding the buttons also deselects the room; showing them selects nothing.
void DepartmentConstructionSelection::ToggleConfirmationButtons(bool enable) {
  ConstructionConfirmation->SetActive(enable);
  if (!enable) _container->DeselectRoom();
}

void DepartmentConstructionSelection::OnAccept() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  // The order goes in before the buttons are hidden, for hiding them deselects the room. They go
  // away even when the order was refused.
  _container->SelectAndBuildRoom();
  ToggleConfirmationButtons(false);
  AnalyticsManager::UIElementClicked("STDP_004");
}

void DepartmentConstructionSelection::OnCancel() {
  PlaySound(AudioEventsType::ButtonCancel);
  ToggleConfirmationButtons(false);
  AnalyticsManager::UIElementClicked("STDP_003");
}

}  // namespace game
