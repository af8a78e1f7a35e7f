// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/hospital_view/decorations/seasonal_decorations_manager.h"
#include "game/hospital_view/main_view/hospital_logo_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/prerequisites/department_prerequisite_validation_logic.h"
#include "game/hospital_view/skins/skin_notifiers.h"

namespace game {

// ActiveHospital() forwards to this, so its callers receive the same null, which by the header's
// rule means that no hospital is active.
Ref<HospitalMainViewController> HospitalPresenter::GetActiveHospital() {
  Pending("HospitalPresenter::GetActiveHospital");
  return {};
}

// Null for each id, the answer the header gives for one that is not registered.
Ref<HospitalMainViewController> HospitalPresenter::GetHospital(const std::string& hospitalId) {
  Pending("HospitalPresenter::GetHospital");
  return {};
}

// Returns a reference to the shared map, so what a caller adds or removes is seen by the others.
OrderedMap<std::string, Ref<HospitalMainViewController>>& HospitalPresenter::RunningHospitals() {
  // A struct local to the function is a type of its own, so Slot<State> cannot be mixed up with
  // the slot of another function, even though they all use the name State.
  struct State {
    OrderedMap<std::string, Ref<HospitalMainViewController>> value;
  };
  return Slot<State>().value;
}

void HospitalPresenter::ActivateHospital(const std::string& hospitalId, bool enablePresentation) {
  Pending("HospitalPresenter::ActivateHospital");
}

void HospitalPresenter::ToggleRunningHospitals(bool state) {
  Pending("HospitalPresenter::ToggleRunningHospitals");
}

// By the header, false means that the scene is still initialising. The answer does not change
// between calls, so code that waits for true here would go on waiting.
bool HospitalPresenter::InitSequenceReady() {
  Pending("HospitalPresenter::InitSequenceReady");
  return false;
}

void HospitalPresenter::Reset() {
  Pending("HospitalPresenter::Reset");
}

// Hands out the event itself, so listeners that subscribe through it and the code that raises it
// meet in the same object.
Event<>& HospitalPresenter::OnHospitalActivated() {
  struct State {
    Event<> value;
  };
  return Slot<State>().value;
}

void HospitalMainViewController::GoToHospital() {
  Pending("HospitalMainViewController::GoToHospital");
}

void HospitalMainViewController::PlayHospitalMusic(bool isAfterNarrative) {
  Pending("HospitalMainViewController::PlayHospitalMusic");
}

void HospitalMainViewController::ToggleHospitalCamera(bool enable, bool ignoreUiCamera) {
  Pending("HospitalMainViewController::ToggleHospitalCamera");
}

bool HospitalMainViewController::IsSceneCameraEnabled() {
  Pending("HospitalMainViewController::IsSceneCameraEnabled");
  return false;
}

void HospitalMainViewController::onMissionSeasonChange() {
  Pending("HospitalMainViewController::onMissionSeasonChange");
}

void HospitalMainViewController::ShowHospitalInfoMenu() {
  Pending("HospitalMainViewController::ShowHospitalInfoMenu");
}

void HospitalMainViewController::DisplayEndNarrative(std::shared_ptr<MissionStatus> status) {
  Pending("HospitalMainViewController::DisplayEndNarrative");
}

void HospitalMainViewController::CheckForQueuedRankUpPopUp(float delay) {
  Pending("HospitalMainViewController::CheckForQueuedRankUpPopUp");
}

// False tells the caller that no rank-up pop-up is waiting, whether or not
// CheckForQueuedRankUpPopUp was called before.
bool HospitalMainViewController::IsRankUpPopupQueued() {
  Pending("HospitalMainViewController::IsRankUpPopupQueued");
  return false;
}

bool HospitalMainViewController::IsSeasonEndPopupQueued() {
  Pending("HospitalMainViewController::IsSeasonEndPopupQueued");
  return false;
}

// The same default position for each stringId, so it tells nothing about where a menu is.
Vec2 HospitalMainViewController::getMenuPos(const std::string& stringId) {
  Pending("HospitalMainViewController::getMenuPos");
  return {};
}

// The result is the same on each call, so it does not alternate as a toggled state would.
bool HospitalMainViewController::ToggleEditMode() {
  Pending("HospitalMainViewController::ToggleEditMode");
  return false;
}

bool HospitalMainViewController::TogglePreviewMode() {
  Pending("HospitalMainViewController::TogglePreviewMode");
  return false;
}

bool HospitalMainViewController::ToggleChooseDepartmentSkinMechanic() {
  Pending("HospitalMainViewController::ToggleChooseDepartmentSkinMechanic");
  return false;
}

// False for each room type; no selection is stored that DeactivateSelectionState would have to
// clear.
bool HospitalMainViewController::SetSelectionState(DepartmentType roomToBuildType) {
  Pending("HospitalMainViewController::SetSelectionState");
  return false;
}

void HospitalMainViewController::DeactivateSelectionState() {
  Pending("HospitalMainViewController::DeactivateSelectionState");
}

void HospitalMainViewController::CancelConstructionState(bool showFastBuildingPopUp) {
  Pending("HospitalMainViewController::CancelConstructionState");
}

void HospitalMainViewController::ResetLastSelectedForConstructionRoom() {
  Pending("HospitalMainViewController::ResetLastSelectedForConstructionRoom");
}

// True where most of the other queries here answer false: TryShowUpgradePopUp refuses as soon as
// this or IsUpgradingAvailable says no, so both have to be true for the upgrade pop-up to open.
bool HospitalMainViewController::IsConstructionAvailable(bool includeFloorConstruction) {
  Pending("HospitalMainViewController::IsConstructionAvailable");
  return true;
}

// Asked before IsConstructionAvailable in TryShowUpgradePopUp; a false here would send the UPGRADE
// button to the limit pop-up instead.
bool HospitalMainViewController::IsUpgradingAvailable() {
  Pending("HospitalMainViewController::IsUpgradingAvailable");
  return true;
}

// Zero with or without floors, and no state is updated along the way.
int HospitalMainViewController::GetConstructedAmountAndUpdateState(bool includeFloorConstruction) {
  Pending("HospitalMainViewController::GetConstructedAmountAndUpdateState");
  return 0;
}

void HospitalMainViewController::SetTargetRoomIndexOnConstruction(int gridIndex) {
  Pending("HospitalMainViewController::SetTargetRoomIndexOnConstruction");
}

void HospitalMainViewController::SetTargetRoomIndexUpgrading(int gridIndex) {
  Pending("HospitalMainViewController::SetTargetRoomIndexUpgrading");
}

void HospitalMainViewController::SetTargetRoomIndexAsFinished(int gridIndex) {
  Pending("HospitalMainViewController::SetTargetRoomIndexAsFinished");
}

void HospitalMainViewController::FinishUpgradingInRoomIndex(int gridIndex) {
  Pending("HospitalMainViewController::FinishUpgradingInRoomIndex");
}

void HospitalMainViewController::SetBuilderStatus(int constructedAmount) {
  Pending("HospitalMainViewController::SetBuilderStatus");
}

// False agrees with what happens: the staff member is not added to the room.
bool HospitalMainViewController::addStaffToRoom(const std::string& targetHospitalId, int roomNumber, int staffId) {
  Pending("HospitalMainViewController::addStaffToRoom");
  return false;
}

void HospitalMainViewController::RemoveStaffFromDepartment(int roomNumber, int staffId) {
  Pending("HospitalMainViewController::RemoveStaffFromDepartment");
}

void HospitalMainViewController::startPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission) {
  Pending("HospitalMainViewController::startPassiveMission");
}

void HospitalMainViewController::endPassiveMission(std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission) {
  Pending("HospitalMainViewController::endPassiveMission");
}

// Reached from the FINISH button of the room menu, which reports the tap to the analytics after
// this returns.
void HospitalMainViewController::FinishCurrentDepartmentProcess() {
  Pending("HospitalMainViewController::FinishCurrentDepartmentProcess");
}

void HospitalMainViewController::DeselectLastRoom() {
  Pending("HospitalMainViewController::DeselectLastRoom");
}

void HospitalMainViewController::MoveToSlotInEditMode(Vec3 position) {
  Pending("HospitalMainViewController::MoveToSlotInEditMode");
}

// Null for each hospital id, so a caller has to test the result before using the logo.
Ref<HospitalLogoController> HospitalLogoController::GetLogo(const std::string& hospitalId) {
  Pending("HospitalLogoController::GetLogo");
  return {};
}

void HospitalLogoController::RefreshLogo() {
  Pending("HospitalLogoController::RefreshLogo");
}

bool SeasonalDecorationsManager::IsAnySeasonDecorationActive() {
  Pending("SeasonalDecorationsManager::IsAnySeasonDecorationActive");
  return false;
}

void DepartmentGroupMenuLogic::OnShowDepartmentGroup(Ref<DepartmentObjectLogic> department, std::shared_ptr<ProfileDepartmentData> record, RowPtr<DepartmentDataEntry> row, int level, DepartmentState state) {
  Pending("DepartmentGroupMenuLogic::OnShowDepartmentGroup");
}

void DepartmentGroupMenuLogic::UpdateDepartmentGroupButtons(DepartmentState state) {
  Pending("DepartmentGroupMenuLogic::UpdateDepartmentGroupButtons");
}

void DepartmentGroupMenuLogic::OnHideDepartmentGroup() {
  Pending("DepartmentGroupMenuLogic::OnHideDepartmentGroup");
}

void DepartmentGroupMenuLogic::ToggleDepartmentGroup(bool enable) {
  Pending("DepartmentGroupMenuLogic::ToggleDepartmentGroup");
}

void DepartmentGroupMenuLogic::UnsubscribeEvents() {
  Pending("DepartmentGroupMenuLogic::UnsubscribeEvents");
}

void SkinComponentsNotifier::TriggerSkinChanged(const std::string& hospitalId) {
  Pending("SkinComponentsNotifier::TriggerSkinChanged");
}

void SkinComponentsNotifier::TriggerSkinPreview(const std::string& skinIdToPreview, const std::string& hospitalId) {
  Pending("SkinComponentsNotifier::TriggerSkinPreview");
}

void SkinDepartmentsNotifier::TriggerSkinChanged(std::shared_ptr<ProfileDepartmentData> profileDepartmentData) {
  Pending("SkinDepartmentsNotifier::TriggerSkinChanged");
}

void SkinDepartmentsNotifier::TriggerSkinPreview(const std::string& departmentSkinIdToPreview) {
  Pending("SkinDepartmentsNotifier::TriggerSkinPreview");
}

void SkinDepartmentsNotifier::ToggleSkinPreview(bool toggle, const std::string& departmentSkinIdToPreview, const std::string& hospitalId) {
  Pending("SkinDepartmentsNotifier::ToggleSkinPreview");
}

void SkinDepartmentsNotifier::TriggerChooseMechanic(DepartmentType departmentType, const std::string& departmentSkinIdToPreview) {
  Pending("SkinDepartmentsNotifier::TriggerChooseMechanic");
}

// Stays false after ToggleSkinPreview as well, since that call records nothing.
bool SkinDepartmentsNotifier::IsInPreviewMode() {
  Pending("SkinDepartmentsNotifier::IsInPreviewMode");
  return false;
}

// The arguments match ToggleSkinPreview in type and order: the toggle, the skin id and the
// hospital id. The strings are passed by reference, so a listener that needs them later should
// keep a copy.
Event<bool, const std::string&, const std::string&>& SkinDepartmentsNotifier::OnDepartmentSkinPreviewToggle() {
  struct State {
    Event<bool, const std::string&, const std::string&> value;
  };
  return Slot<State>().value;
}

// Carries the same two arguments as TriggerChooseMechanic: the type of room and the id of the
// skin.
Event<DepartmentType, const std::string&>& SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic() {
  struct State {
    Event<DepartmentType, const std::string&> value;
  };
  return Slot<State>().value;
}

// Has the same event type as HospitalPresenter::OnHospitalActivated; only the separate local State
// keeps the two apart, so that raising one does not call the listeners of the other.
Event<>& SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic() {
  struct State {
    Event<> value;
  };
  return Slot<State>().value;
}

// Keeps none of its arguments, so the answer of AreAllPrerequisitesDone does not depend on them.
void DepartmentPrerequisiteValidationLogic::InitPrerequisitesData(RowPtr<DepartmentDataEntry> deptData, int instanceToCheck, const std::string& hospitalId) {
  Pending("DepartmentPrerequisiteValidationLogic::InitPrerequisitesData");
}

// True for each room, with or without an earlier InitPrerequisitesData, so a check based on this
// holds nothing back.
bool DepartmentPrerequisiteValidationLogic::AreAllPrerequisitesDone() const {
  Pending("DepartmentPrerequisiteValidationLogic::AreAllPrerequisitesDone");
  return true;
}

}  // namespace game
