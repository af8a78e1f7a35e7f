// What the other features ask of a hospital's rooms and view.

#include "game/app_core/input/input_camera.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/mission_screens/narrative/mission_narrative_scene_model.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/records/mission_records.h"

namespace game {

// Translates a room number into an index of the grid's container list. An index outside the list
// is logged and turned into -1, so callers need only test for a negative value. With 12
// containers, 0 to 11 pass and 12 gives -1.
int HospitalMainViewController::GridIndexOf(int roomNumber) {
  const int index = gridLogic->GetGridFromRoomNumber(roomNumber);
  // std::ssize gives a signed size, which keeps the comparison with a signed index correct.
  if (index >= 0 && index < std::ssize(gridLogic->departmentContainerList)) return index;
  GameLog::LogErrorFormat("Room {0} is outside the grid of {1}", roomNumber, hospitalId);
  return -1;
}

bool HospitalMainViewController::addStaffToRoom(const std::string& targetHospitalId, int roomNumber, int staffId) {
  return gridLogic->AddStaffToRoom(targetHospitalId, GridIndexOf(roomNumber), staffId);
}

// A room number outside the grid has been logged by GridIndexOf by the time it is dropped here,
// and the caller is not told.
void HospitalMainViewController::RemoveStaffFromDepartment(int roomNumber, int staffId) {
  if (const int index = GridIndexOf(roomNumber); index >= 0) gridLogic->RemoveStaffFromDepartment(index, staffId);
}

// The mission brings its own room number, so the pointer must not be null. If the number has no
// place in the grid, the grid never hears of the mission.
void HospitalMainViewController::startPassiveMission(
    std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission) {
  if (const int index = GridIndexOf(passiveMission->roomNumber); index >= 0)
    gridLogic->startPassiveMission(index, passiveMission);
}

// Looks the index up again from the room number, so that number must not change between the start
// and the end of the mission.
void HospitalMainViewController::endPassiveMission(
    std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission) {
  if (const int index = GridIndexOf(passiveMission->roomNumber); index >= 0)
    gridLogic->endPassiveMission(index, passiveMission);
}

// From here on, the requests about the current or selected room go straight to the grid, which
// keeps track of that room. They do not test gridLogic, so they are meant for a hospital that has
// a grid, unlike DeselectLastRoom further down.
DepartmentType HospitalMainViewController::GetCurrentDepartmentType() { return gridLogic->GetCurrentDepartmentType(); }

int HospitalMainViewController::GetCurrentDepartmentLevel() { return gridLogic->GetCurrentDepartmentLevel(); }

StaffCategory HospitalMainViewController::GetRequiredStaffForCurrentDepartment() {
  return gridLogic->GetRequiredStaffForCurrentDepartment();
}

void HospitalMainViewController::CancelCurrentDepartmentProcess() { gridLogic->CancelCurrentDepartmentProcess(); }

void HospitalMainViewController::FinishCurrentDepartmentProcess() { gridLogic->FinishCurrentDepartmentProcess(); }

bool HospitalMainViewController::CanAddStaffToCurrentDepartment() {
  return gridLogic->CanAddStaffToCurrentDepartment();
}

bool HospitalMainViewController::AddStaffToSelectedRoom(int staffId) {
  return gridLogic->AddStaffToSelectedRoom(staffId);
}

bool HospitalMainViewController::IsStaffAssignedToSelectedRoom(int staffId) {
  return gridLogic->IsStaffAssignedToSelectedRoom(staffId);
}

std::vector<int> HospitalMainViewController::GetStaffAssignedToSelectedRoom() {
  return gridLogic->GetStaffAssignedToSelectedRoom();
}

void HospitalMainViewController::RemoveStaffFromCurrentDepartment(int staffId) {
  gridLogic->RemoveStaffFromCurrentDepartment(staffId);
}

float HospitalMainViewController::GetCurrentDepartmentEfficiency() {
  return gridLogic->GetCurrentDepartmentEfficiency();
}

// Takes a grid index and not a room number, so GridIndexOf must not be applied to it.
void HospitalMainViewController::ForceOnAttentionButtonClick(int gridIndex) {
  gridLogic->ForceOnAttentionButtonClick(gridIndex);
}

// The event hospital has no grid.
void HospitalMainViewController::DeselectLastRoom() {
  if (gridLogic) gridLogic->DeselectLastRoom();
}

void HospitalMainViewController::MoveToSlotInEditMode(Vec3 position) { inputCameraLogic->MoveToWorldPoint(position); }

void HospitalMainViewController::ShowHospitalInfoMenu() { hospitalInfoMenuLogic->showMenu(); }

// The status and its missionData are both read here and must not be null.
void HospitalMainViewController::DisplayEndNarrative(std::shared_ptr<MissionStatus> status) {
  // While this flag is set, HandleQueuedPopups returns at once. Clearing it lets the waiting
  // pop-ups through again, and the narrative scene itself holds them back while it loads and
  // plays.
  isDialogueDue = false;
  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  model->narrativeDataArray = status->missionEndNarratives;
  model->missionEntryData = status->missionData;
  model->missionId = status->id;
  model->episodeSnippetId = status->missionData->endnarrativesnippetid;
  model->callToActionType = CallToActionType::Manage;
  // The last additive scene is closed along the way, so the narrative does not stack on top of it.
  Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = true});
}

// Finds which bar owns the named menu by the range its enum value falls in. The Min and Max
// entries only mark the borders and are not menus, hence the strict comparisons. A value in
// neither range gives the zero vector.
Vec2 HospitalMainViewController::getMenuPos(const std::string& stringId) {
  using enum GodVoiceMenus;
  // A name that is not in the enum becomes MinTopBar, which the strict comparison below keeps out
  // of the hospital bar's range.
  const GodVoiceMenus menu = EnumFromName<GodVoiceMenus>(stringId).value_or(MinTopBar);
  if (menu > MinTopBar && menu < MaxTopBar) return HospitalTopBarLogic::Instance()->getMenuPos(menu);
  if (menu > MinPlayerTopBar && menu < MaxPlayerTopBar) return PlayerTopBarLogic::Instance()->getMenuPos(menu);
  return Vec2(0);
}

}  // namespace game
