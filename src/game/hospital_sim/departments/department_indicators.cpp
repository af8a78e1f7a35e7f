#include "game/hospital_sim/departments/department_object_logic.h"

#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/department_rows.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/rooms/cash_generator_room.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/rooms/department_efficiency_logic.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

using enum RoomDiagnosticWarning;

constexpr float kCollectedAmountSeconds = 1;

bool IsInputActive() { return InputManager::Instance()->NativeInputIsActive; }

bool IsAboutStaffWork(RoomDiagnosticWarning warning) { return warning == StaffEfficiency || warning == StaffEnergy; }

// The picture on the cycle bar of each kind of room.
PicturePtr CycleIconOf(DepartmentType type, const DepartmentUiConfig& ui) {
  switch (type) {
    using enum DepartmentType;
    case AMBULANCE_DEPT:
    case BEACH_AMBULANCE_DEPT:
    case RECEPTION:
    case BEACH_RECEPTION: return ui.cyclePatientTexture;
    case WARD:
    case BEACH_WARD: return ui.cycleBedsTexture;
    case BREAK_ROOM:
    case BEACH_BREAK_ROOM: return ui.cycleEnergyTexture;
    case RESEARCH_DEPT:
    case BEACH_RESEARCH_DEPT: return ui.cycleResearch;
    case ICU:
    case BEACH_ICU:
    case CLEAN_ROOM:
    case BEACH_CLEAN_ROOM:
    case EMERGENCY_ROOM:
    case BEACH_EMERGENCY_ROOM:
    case PLASTIC_SURGERY_ROOM:
    case BEACH_PLASTIC_SURGERY_ROOM: return ui.cycleContentUnlockerTexture;
    case EXAMINATION_ROOM:
    case BEACH_EXAMINATION_ROOM:
    case OPERATING_ROOM:
    case BEACH_OPERATING_ROOM:
    case PHARMACY:
    case BEACH_PHARMACY:
    case MRI:
    case BEACH_MRI: return ui.cycleMoneyTexture;
    default: return nullptr;
  }
}

}  // namespace

void DepartmentObjectLogic::ShowGroup(Group group, bool show) {
  if (uiConfig) HospitalSimulationManager::ShowIndicator(*uiConfig.*group, show);
}

void DepartmentObjectLogic::CheckUICycleGroupActivation() {
  if (GetDepartmentLogicType() != DepartmentLogicType::ContentUnlocker)
    ShowGroup(&DepartmentUiConfig::roomUiCycleGroup, true);
}

Ref<DepartmentEfficiencyLogic> DepartmentObjectLogic::EfficiencyWidget() const {
  return uiConfig && !IsExpansionFloor() ? uiConfig->efficiencyLogic : nullptr;
}

void DepartmentObjectLogic::ShowEfficiencyWidget(bool show) {
  const auto widget = EfficiencyWidget();
  if (!widget) return;
  if (show) return widget->ShowGroup();
  widget->HideGroup();
}

void DepartmentObjectLogic::SetCycleIcon() {
  if (uiConfig->cycleIcon) uiConfig->cycleIcon->SetPicture(CycleIconOf(departmentType, *uiConfig));
}

// ---- Warnings and statuses

void DepartmentObjectLogic::SetBlockedState(RoomDiagnosticWarning warningType) {
  state = DepartmentState::Blocked;
  _lastBlockedStateType = warningType;
  if (CanShowWarning(warningType)) {
    SetIconForStatus(Max);
    ShowGroup(&DepartmentUiConfig::roomUiWarningGroup, true);
    SetIconForWarning(warningType);
    // A room built a moment ago shows its first warning silently.
    _playedWarningSFX = _justBuiltDepartment;
  }
  ShowGroup(&DepartmentUiConfig::roomUiCycleGroup, false);
  _justBuiltDepartment = false;
}

bool DepartmentObjectLogic::CanShowWarning(RoomDiagnosticWarning warningType) const {
  if (warningType == StaffEnergy || warningType == RunningResearch) return true;
  if (GetDepartmentLogicType() == DepartmentLogicType::ContentUnlocker) return false;
  return warningType != Capacity || !IsAboutStaffWork(_lastStatusStateType);
}

void DepartmentObjectLogic::SetIconForWarning(RoomDiagnosticWarning warningType) {
  if (!uiConfig || !uiConfig->roomUiWarningIcon) {
    return GameLog::LogErrorFormat("Department {0} does not have a reference to _uiConfig.roomUiWarningIcon",
                                   object->name);
  }
  Image& icon = *uiConfig->roomUiWarningIcon;
  const bool isWard = GetDepartmentLogicType() == DepartmentLogicType::CashLimiter;
  switch (warningType) {
    case Capacity: return icon.SetPicture(isWard ? uiConfig->warningCapacityTexture : _warningStaffIdleTexture);
    case Function: return icon.SetPicture(_warningStaffIdleTexture);
    case StaffEfficiency:
    case StaffEnergy: return icon.SetPicture(_warningStaffEnergyTexture);
    case RunningResearch: return icon.SetPicture(_warningStaffEfficiencyTexture);
    case StaffEmpty: return icon.SetPicture(_warningAddStaffTexture);
    default: return icon.SetPicture(nullptr);
  }
}

void DepartmentObjectLogic::SetIconForStatus(RoomDiagnosticWarning newStatus) {
  if (!uiConfig || !uiConfig->roomUiStatusGroup) return;
  _lastStatusStateType = newStatus;
  if (newStatus != Max) {
    uiConfig->roomUiStatusIcon->SetPicture(newStatus == Capacity          ? uiConfig->warningCapacityTexture
                                           : newStatus == Function        ? _warningStaffIdleTexture
                                           : newStatus == StaffEfficiency ? _warningStaffEfficiencyTexture
                                                                          : nullptr);
  }
  if (newStatus == Capacity && (IsAboutStaffWork(_lastBlockedStateType) || _lastBlockedStateType == StaffEmpty)) {
    ShowGroup(&DepartmentUiConfig::roomUiWarningGroup, false);
  }
  ShowGroup(&DepartmentUiConfig::roomUiStatusGroup, newStatus != Max);
}

bool DepartmentObjectLogic::CanShowIconForStatus(RoomDiagnosticWarning newWarningType) const {
  if (!uiConfig || !uiConfig->roomUiStatusGroup) return false;
  if (state == DepartmentState::OnConstruction || _lastStatusStateType == Function) return false;
  return newWarningType != Capacity || !IsAboutStaffWork(_lastStatusStateType);
}

RoomDiagnosticWarning DepartmentObjectLogic::GetLastDiagnosticWarning() const {
  // A room of alerts calls for staff with a signal of its own, without being blocked.
  const bool alertsLackStaff = GetDepartmentLogicType() == DepartmentLogicType::ContentUnlocker &&
                               CurrentCharacterNumber() == 0 && !IsClosedForWorks();
  if (alertsLackStaff) return StaffEmpty;
  return state == DepartmentState::Blocked ? _lastBlockedStateType : Max;
}

PicturePtr DepartmentObjectLogic::GetLastDiagnosticWarningIcon() const {
  return uiConfig && uiConfig->roomUiWarningIcon ? uiConfig->roomUiWarningIcon->GetPicture() : nullptr;
}

void DepartmentObjectLogic::OnUpdate() {
  if (_playedWarningSFX || !uiConfig || !uiConfig->roomUiWarningGroup) return;
  if (!uiConfig->roomUiWarningGroup->IsActiveInHierarchy()) return;
  _playedWarningSFX = true;
  // A hospital that is hidden, or lies beneath another screen, keeps running but is not heard.
  const auto audio = AudioManager::Instance();
  const bool isCovered = Scenes().IsAnyAdditiveSceneActive() || PopUps().IsAnyActivePopUp();
  if (audio && uiConfig->object->IsShown() && !isCovered)
    audio->PlaySFX(AudioEventsType::NewScreen, false, AudioEventsType::None, false, true);
}

// ---- Collecting

// A full till reads full, because it stops the room, and with it the patients of the whole hospital. Skilled staff fill
// it with cash earlier, and work on for nothing until then.
void DepartmentObjectLogic::ShowCollectButton(bool show) {
  ShowGroup(&DepartmentUiConfig::roomUiActiveGroup, show);
  const auto till = roomBehaviour.As<CashGeneratorRoomBase>();
  const bool isFull =
      till && (till->IsInCycleLimit() || till->GetCurrentResourceGenerated() >= till->GetTotalResourceCapacity());
  ShowGroup(&DepartmentUiConfig::roomUiFullGroup, isFull);
}

void DepartmentObjectLogic::CollectCashButtonReady(bool activeCycleGroup) {
  if (state == DepartmentState::Upgrading) return;
  ShowCollectButton(true);
  ShowGroup(&DepartmentUiConfig::roomUiCycleGroup, activeCycleGroup && state != DepartmentState::Blocked);
}

void DepartmentObjectLogic::OnCollectCashButtonClick(bool displayParticles) {
  if (!IsInputActive() || !roomBehaviour || !roomBehaviour->canDoCollectClick()) return;
  ShowGroup(&DepartmentUiConfig::roomUiActiveGroup, false);
  int amount = 0;
  const bool restarted = roomBehaviour->OnCollectClick(amount, displayParticles);

  uiConfig->roomUiActiveCollectedValue->SetText("+" + Constants::GetCultureLocalizedAmount(amount));
  ShowGroup(&DepartmentUiConfig::roomUiActiveCollectedGroup, true);
  Profile().addCashFromDepartments(amount);
  HideCollectedAmountSoon();
  if (restarted && currentStaffEfficiency > 0 && state != DepartmentState::Blocked) CheckUICycleGroupActivation();
  AchievementsInGameHelper::CalculateAndUpdateListedAchievements();
}

void DepartmentObjectLogic::ClearCollectedCash() {
  const auto room = roomBehaviour.As<CashGeneratorRoomBase>();
  if (!room) return;
  room->ClearGatheredCash();
  ShowGroup(&DepartmentUiConfig::roomUiActiveGroup, false);
  HideCollectedAmountSoon();
  if (state == DepartmentState::Working) CheckUICycleGroupActivation();
}

void DepartmentObjectLogic::HideCollectedAmountSoon() {
  _hideCollectedAmount.Stop();
  _hideCollectedAmount =
      CallLater(kCollectedAmountSeconds, [this] { ShowGroup(&DepartmentUiConfig::roomUiActiveCollectedGroup, false); });
}

Ref<Object> DepartmentObjectLogic::UIParticlesSource() const { return uiConfig ? uiConfig->roomUiActiveGroup : object; }

// ---- Taps

void DepartmentObjectLogic::OnAttentionButtonClick() {
  if (!IsInputActive()) return;
  const RoomDiagnosticWarning warning = GetLastDiagnosticWarning();
  if (warning == RunningResearch) {
    // Until the story has led to research, the room's menu at least says where it begins.
    if (!Profile().StartedResearchTutorialMission) return SelectUnlessSelected();
    return BoostIndicatorManager::Instance()->CallIndicatorAction();
  }

  if (IsAboutStaffWork(warning) || warning == StaffEmpty) {
    getSceneController()->ToggleEditMode();
    if (warning == StaffEmpty && IsHospitalInEditMode()) uiConfig->editStaffLogic->staffSlots.at(0)->onClickSlot();
  } else {
    SelectUnlessSelected();
    if (roomBehaviour) roomBehaviour->OnAttentionClick();
  }
  container->OnRoomDoubleClick(TapAreaPosition());
}

void DepartmentObjectLogic::OnStatusButtonClick() {
  if (!IsInputActive()) return;
  if (IsAboutStaffWork(_lastStatusStateType)) {
    getSceneController()->ToggleEditMode();
  } else {
    SelectUnlessSelected();
    if (roomBehaviour) roomBehaviour->OnStatusClick();
  }
  container->OnRoomDoubleClick(TapAreaPosition());
}

void DepartmentObjectLogic::OnFreeSeatClick() {
  if (!IsInputActive()) return;
  getSceneController()->ToggleEditMode();
  if (!IsHospitalInEditMode()) return;
  uiConfig->editStaffLogic->staffSlots.at(CurrentCharacterNumber())->onClickSlot();
  container->OnRoomDoubleClick(TapAreaPosition());
}

void DepartmentObjectLogic::OnSelectionClick() {
  if (!IsHospitalInEditMode()) container->gridLogic->OnRoomSelection(container->gridIndex);
}

void DepartmentObjectLogic::SelectUnlessSelected() {
  if (!container->IsDepartmentSelected()) OnSelectionClick();
}

void DepartmentObjectLogic::SetRoomAsSelected() {
  if (_selectionBorder) _selectionBorder->SetActive(true);
  if (departmentType != DepartmentType::COVERED && departmentData) ShowContextMenu();
}

void DepartmentObjectLogic::ShowContextMenu() {
  DepartmentGroupMenuLogic::Instance()->OnShowDepartmentGroup(this, profileDepartmentData, departmentData, currentLevel,
                                                              state);
}

void DepartmentObjectLogic::DeselectRoom() {
  if (_selectionBorder) _selectionBorder->SetActive(false);
  if (getSceneController()) return DepartmentGroupMenuLogic::Instance()->OnHideDepartmentGroup();
  GameLog::LogWarningFormat(
      "Unable to call OnHideDepartmentGroup. Wing [{0}] and GridIdx [{1}] . SceneController is missing",
      profileDepartmentData ? profileDepartmentData->HospitalId : "", container ? container->gridIndex : -1);
}

Vec3 DepartmentObjectLogic::TapAreaPosition() const {
  return (departmentImageButton ? departmentImageButton->object : object)->WorldPosition();
}

void DepartmentObjectLogic::ZoomOutToRoom(float yShift) {
  container->gridLogic->ZoomOutToTargetRoom(TapAreaPosition() + Vec3(0, yShift, 0), true, true);
}

void DepartmentObjectLogic::TriggerIntroductionToAmbulanceGarageVodOdo() {
  // Every site raises this.
  if (departmentType == DepartmentType::AMBULANCE_DEPT && getSceneController()->IsInFront())
    VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::IntroductionToAmbulanceGarageD);
}

// ---- Boosts

std::optional<GameBoostType> DepartmentObjectLogic::GetGameBoostType() const {
  const auto isLike = [this](DepartmentType type) { return DepartmentsHelper::IsLikeType(departmentType, type); };
  if (isLike(DepartmentType::AMBULANCE_DEPT) || isLike(DepartmentType::RECEPTION))
    return GameBoostType::PatientsGenerator;
  if (isLike(DepartmentType::WARD)) return GameBoostType::Beds;
  if (isLike(DepartmentType::BREAK_ROOM)) return GameBoostType::BreakRoomEnergyRegen;
  return std::nullopt;
}

bool DepartmentObjectLogic::IsGameBoostValidForDepartment(const std::shared_ptr<GameBoostStatus>& boost) const {
  const auto type = GetGameBoostType();
  return boost && type && boost->IsOfType(*type);
}

void DepartmentObjectLogic::InitBoostHighlight() {
  const auto type = GetGameBoostType();
  if (!type || !uiConfig) return;
  const auto boosts = GameBoostsManager::Instance();
  const auto running = boosts->GetActiveGameBoostStatusByType(*type, false);
  if (running && running->IsValid()) uiConfig->HighlightActiveBoost(true, false);

  const auto highlight = [this](bool active) {
    return [this, active](const std::shared_ptr<GameBoostStatus>& boost) {
      if (IsGameBoostValidForDepartment(boost)) uiConfig->HighlightActiveBoost(active, true);
    };
  };
  boosts->OnGameBoostStart.Add(this, highlight(true));
  boosts->OnGameBoostEnd.Add(this, highlight(false));
}

}  // namespace game
