/*
 * Drives the interface that floats over a room, along with the timer of a passive mission. Button
 * handlers mostly pass the press on to departmentObjectLogic or open the mission scene, so that
 * link must be set before they are used. The remaining methods switch parts on and off as edit
 * mode, staff bonuses, boosts and alerts change. Choosing a skin runs in steps: a notifier event
 * marks the eligible rooms, the player selects one, and confirming writes the skin to the room's
 * record and announces it.
 */
#include "game/hospital_view/rooms/department_ui_config.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/rows/research_rows.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_view/adverts/vending_machine_ui_config.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/rooms/department_efficiency_logic.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/mission_screens/main/mission_main_scene_model.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/profile/records/hospital_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/slots/staff_boost_hud_handler.h"

namespace game {

void DepartmentPassiveMissionUiLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _timer, _timerBar, _readyGroup, _isFromEvent);
}

void DepartmentPassiveMissionUiLogic::startPassiveMission(Mission passiveMission) {
  // Must be cleared before the call below, which returns at once while the flag is set.
  _passiveMissionCompleted = false;
  _timer->SetActive(true);
  _readyGroup->SetActive(false);
  showPassiveMissionInfo(passiveMission);
}

// Refreshes the label and bar from whichever manager owns the mission. Once the time is up it sets
// _passiveMissionCompleted, and later calls do nothing until startPassiveMission runs again.
void DepartmentPassiveMissionUiLogic::showPassiveMissionInfo(Mission passiveMission) {
  if (_passiveMissionCompleted) return;
  TimeSpan elapsed, total;
  if (_isFromEvent) {
    MissionEventMissionManager::Instance()->updatePassiveMissionData(passiveMission, elapsed, total);
  } else {
    PassiveMissionManager::Instance()->updatePassiveMissionData(passiveMission, elapsed, total);
  }

  // With 30 of 120 seconds elapsed, the label shows the remaining 90 seconds and the bar stands at
  // 0.25. A total of zero fails this test, so the division is never reached with it and the
  // mission counts as complete.
  if (elapsed < total) {
    Constants::formatTimeAndSetText(_timer, total - elapsed);
    return _timerBar->SetValue(static_cast<float>(elapsed.TotalSeconds() / total.TotalSeconds()));
  }
  _passiveMissionCompleted = true;
  _timer->SetActive(false);
  _readyGroup->SetActive(true);
  _timerBar->SetValue(1);
}

void DepartmentPassiveMissionUiLogic::StartEventPassiveMission(Mission passiveMission, Action onUpdate, Action onEnd) {
  // Set before the first refresh, which uses it to choose the manager to ask.
  _isFromEvent = true;
  // Ends the timer of an earlier mission, which would otherwise go on refreshing the same label
  // and calling its own callbacks.
  StopAllRoutines();
  startPassiveMission(passiveMission);
  StartRoutine(PassiveTimerUpdate(passiveMission, onUpdate, onEnd));
}

// Refreshes once a second until the mission is complete. The last refresh still calls onUpdate
// before onEnd. If the mission was already complete at the start, onEnd is called straight away
// without any onUpdate.
Routine DepartmentPassiveMissionUiLogic::PassiveTimerUpdate(Mission passiveMission, Action onUpdate, Action onEnd) {
  while (!_passiveMissionCompleted) {
    co_await WaitSeconds(1);
    showPassiveMissionInfo(passiveMission);
    onUpdate();
  }
  onEnd();
}

void DepartmentUiConfig::DepartmentAlertsConfig::Describe(Fields& fields) {
  FIELDS(fields, alertState, objectsToEnableOnState, objectsToDisableOnState, cycleTimeTextKey);
  OPTIONAL_FIELDS(fields, cycleTimeTextForAlert);
}

// The interface of an expansion floor has only a few of the parts.
void DepartmentUiConfig::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, roomUiActiveGroup, roomUiBuildingGroup, buildingLabelTimeLogic, roomUiWarningGroup, roomUiStatusGroup,
         roomUiCycleGroup);
  OPTIONAL_FIELDS(fields, patientPathUIContainer, roomUiFullGroup, roomUiWarningIcon, roomUiStatusIcon, cycleTimeText,
                  cycleTimeSlider, cycleIcon, roomPassiveMissionGroup, roomEditGroup, efficiencyLogic,
                  roomUiActiveCollectedGroup, roomUiActiveCollectedValue, editStaffLogic);
  OPTIONAL_FIELDS(fields, warningCapacityTexture, cyclePatientTexture, cycleMoneyTexture, cycleBedsTexture,
                  cycleEnergyTexture, cycleContentUnlockerTexture, cycleResearch, boostCyclePatientTexture,
                  boostCycleBedsTexture, boostCycleEnergyTexture);
  OPTIONAL_FIELDS(fields, _staffBoostContainer, _staffBoostSkillHandler, _staffBoostEmpathyHandler, _onBoostActiveGo,
                  _onBoostRecentlyStartedGo, _showBoostRecentlyStartedDelay, _progressBarBG, _progressBarFill,
                  _standardBarFill, _standardBarSliderBG, _videoBoostBarFill, _videoBoostBarSliderBG,
                  _departmentAlertsConfig, _departmentSkinHUDContainer, _departmentSkinConfirmButtons);
  METHODS(fields, OnCollectCashButtonClick, OnAttentionButtonClick, OnStatusButtonClick, OnFreeSeatClick,
          OnPassiveMissionButtonClick, OnDailyGrindButtonClick, SetRoomAsSelectedForDepartmentSkinApply,
          OnConfirmApplySelectedDepartmentSkin, OnCancelApplySelectedDepartmentSkin);
}

void DepartmentUiConfig::OnCollectCashButtonClick() { departmentObjectLogic->OnCollectCashButtonClick(true); }

void DepartmentUiConfig::OnAttentionButtonClick() { departmentObjectLogic->OnAttentionButtonClick(); }

void DepartmentUiConfig::OnStatusButtonClick() { departmentObjectLogic->OnStatusButtonClick(); }

void DepartmentUiConfig::OnFreeSeatClick() { departmentObjectLogic->OnFreeSeatClick(); }

void DepartmentUiConfig::OnPassiveMissionButtonClick() {
  // The room moves with a panning finger, which therefore lifts over the button that it came down on.
  if (!InputManager::Instance()->NativeInputIsActive) return;
  const auto model = std::make_shared<MissionMainSceneModel>();
  model->sceneController = departmentObjectLogic->getSceneController();
  model->selectedPassiveMission = departmentObjectLogic->getPassiveMission();
  Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = true});
}

void DepartmentUiConfig::OnDailyGrindButtonClick() {
  const auto hospital = departmentObjectLogic->getSceneController();
  // Besides the check for a panning finger, the press is ignored while the hospital is in its
  // selection state.
  if (hospital->IsInSelectionState() || !InputManager::Instance()->NativeInputIsActive) return;
  const auto model = std::make_shared<MissionMainSceneModel>();
  model->sceneController = hospital;
  // The lookup is keyed by the room number as text, so room 7 is found under "7".
  model->selectedGrindMission = GrindMissionManager::Instance()->InListRoomByMissionData.Get(
      std::to_string(departmentObjectLogic->profileDepartmentData->RoomNumber));
  model->startWithTaskTabSelected = true;
  Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = true});
}

void DepartmentUiConfig::onToggleEditMode(bool editModeEnabled) {
  ShowPart(patientPathUIContainer, !editModeEnabled);
  // Only leaving edit mode touches the bonuses. Entering it does not show them: that is left to
  // onToggleStaffStatsBoosts.
  if (!editModeEnabled) hideAllStaffStatsBoosts();
}

void DepartmentUiConfig::ToggleShowAllStaffStatsBoosts(bool show) { ShowPart(_staffBoostContainer, show); }

// Writes the total into the badge of the given stat, then decides whether the container of the
// badges appears. Apart from content unlocker rooms, this can only switch the container on: a
// total of zero, or show being false, leaves it as it was.
void DepartmentUiConfig::onToggleStaffStatsBoosts(TrainingItemTypes stat, float totalBoost, bool show) {
  const DepartmentLogicType kind = departmentObjectLogic->GetDepartmentLogicType();
  Ref<StaffBoostHUDHandler> badge;
  if (stat == TrainingItemTypes::Skill) {
    // Skill only raises earnings, which these rooms do not have.
    if (kind == DepartmentLogicType::PatientGenerator || kind == DepartmentLogicType::CashLimiter) {
      return ShowPart(_staffBoostSkillHandler, false);
    }
    badge = _staffBoostSkillHandler;
  } else if (stat == TrainingItemTypes::Empathy) {
    badge = _staffBoostEmpathyHandler;
  }
  // There is no badge for stats other than these two, nor in rooms whose interface lacks the part.
  if (badge) badge->set(totalBoost);

  // These rooms never show staff bonuses, whatever the total is.
  if (kind == DepartmentLogicType::ContentUnlocker) {
    hideAllStaffStatsBoosts();
  } else if (totalBoost > 0 && show) {
    ToggleShowAllStaffStatsBoosts(true);
  }
}

void DepartmentUiConfig::HighlightActiveBoost(bool boostActive, bool recentlyStarted) {
  // Rooms without the boost marker skip all of the icon and bar work.
  if (_onBoostActiveGo) SetBoostCycleBar(boostActive, recentlyStarted);
}

// Brings the cycle icon, bar colours and boost markers in line with the boosts now running. The
// argument is only a starting point: a valid running boost of the room's own kind turns it to
// true, but nothing here turns it to false.
void DepartmentUiConfig::SetBoostCycleBar(bool boostActive, bool recentlyStarted) {
  const auto boosts = GameBoostsManager::Instance();
  if (const auto kind = departmentObjectLogic->GetGameBoostType()) {
    const auto running = boosts->GetActiveGameBoostStatusByType(*kind, false);
    // Temporary instances do not count as a running boost.
    if (running && !running->IsTempInstance() && running->IsValid()) boostActive = true;
    ShowBoostIcon(*kind, boostActive);
  }

  // A boost that has ended is no longer listed, and must not leave its colours behind.
  if (!boostActive) ShowBarColours(false);
  const auto machine = VendingMachineUiConfig::Instance();
  bool hasResearchBoost = false;
  for (const auto& boost : boosts->GetActiveGameBoosts()) {
    // Without the vending machine there is no id to tell a video boost by, so every boost is
    // passed over and the research marker ends up off as well.
    if (!machine || !departmentObjectLogic->IsGameBoostValidForDepartment(boost)) continue;
    if (boost->boostId == machine->VideoGameBoostId()) {
      ShowBarColours(boostActive);
    } else if (boost->linkedNode()) {
      // A research boost uses the standard colours and is shown by the marker instead. If a video
      // boost is listed too, the later of the two decides the colours, while the marker is shown
      // in either order.
      ShowBarColours(false);
      hasResearchBoost = true;
    }
  }
  ShowPart(_onBoostActiveGo, hasResearchBoost && boostActive);
  // Runs on the boosts manager and not on this component, whose object may be inactive. It is
  // started with false as well, since that is what hides the marker of an earlier start.
  boosts->StartRoutine(HandleDelayedGameBoostRecentlyUnlockedState(boostActive && recentlyStarted));
}

// Kinds other than these three leave the icon as it is.
void DepartmentUiConfig::ShowBoostIcon(GameBoostType kind, bool boostActive) {
  switch (kind) {
    case GameBoostType::PatientsGenerator:
      return cycleIcon->SetPicture(boostActive ? boostCyclePatientTexture : cyclePatientTexture);
    case GameBoostType::Beds: return cycleIcon->SetPicture(boostActive ? boostCycleBedsTexture : cycleBedsTexture);
    case GameBoostType::BreakRoomEnergyRegen:
      return cycleIcon->SetPicture(boostActive ? boostCycleEnergyTexture : cycleEnergyTexture);
  }
}

void DepartmentUiConfig::ShowBarColours(bool videoBoost) {
  _progressBarBG->SetPicture(videoBoost ? _videoBoostBarSliderBG : _standardBarSliderBG);
  _progressBarFill->color = videoBoost ? _videoBoostBarFill : _standardBarFill;
}

// The delay applies only to showing the marker, while hiding happens at once. An inactive room is
// treated as a request to hide.
Routine DepartmentUiConfig::HandleDelayedGameBoostRecentlyUnlockedState(bool show) {
  if (!IsActiveInHierarchy()) {
    GameLog::LogWarning("Invalid room detected for start/stop animation");
    show = false;
  }
  if (show && _onBoostRecentlyStartedGo) co_await WaitSeconds(_showBoostRecentlyStartedDelay);
  ShowPart(_onBoostRecentlyStartedGo, show);
}

// Applies the first entry configured for the state. A state without an entry changes nothing, so
// the parts keep the look of the previous state.
void DepartmentUiConfig::onChangeRoomAlertState(int newState) {
  const auto alert = std::ranges::find(_departmentAlertsConfig, newState, &DepartmentAlertsConfig::alertState);
  if (alert == _departmentAlertsConfig.end()) return;
  if (alert->cycleTimeTextForAlert && !alert->cycleTimeTextKey.empty()) {
    alert->cycleTimeTextForAlert->SetText(Translate(alert->cycleTimeTextKey));
  }
  for (const Ref<Object>& part : alert->objectsToEnableOnState) ShowPart(part, true);
  // Disabling comes second, so an object that is in both lists ends up off.
  for (const Ref<Object>& part : alert->objectsToDisableOnState) ShowPart(part, false);
}

void DepartmentUiConfig::SubscribeToDepartmentSkinEvents() {
  SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic().AddUnique(
      this, &DepartmentUiConfig::OnDepartmentSkinChooseMechanic);
  SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic().AddUnique(
      this, &DepartmentUiConfig::OnCancelDepartmentSkinChooseMechanic);
}

// Answers the choice of a skin by offering it on this room if it fits. The confirm buttons are
// hidden first, as they may still be open from an earlier choice.
void DepartmentUiConfig::OnDepartmentSkinChooseMechanic(DepartmentType selectedType,
                                                        const std::string& departmentSkinId) {
  ShowPart(_departmentSkinConfirmButtons, false);
  const auto record = departmentObjectLogic ? departmentObjectLogic->profileDepartmentData : nullptr;
  if (!record) return;
  GameLog::LogFormat("Department Skin Choose: type selected: {0}, type of this department: {1}, department skin id {2}",
                     selectedType, record->Type, departmentSkinId);
  // The room must be of a like type and not already wear the skin, so choosing the skin that it
  // has on gives no offer.
  const bool eligible =
      DepartmentsHelper::IsLikeType(record->Type, selectedType) && record->CurrentDepartmentSkinId != departmentSkinId;
  ShowPart(_departmentSkinHUDContainer, eligible);
  if (!eligible) return departmentObjectLogic->EnableAllUI(false);
  // Kept for OnConfirmApplySelectedDepartmentSkin, which gets no argument. It is stored only when
  // the room is eligible.
  _departmentSkinIdToApply = departmentSkinId;
  Extensions::FullEnable(object->Parent()->GetComponentInParent<CanvasGroup>(), true);
}

// Withdraws the offer entirely, whereas OnCancelApplySelectedDepartmentSkin closes just the
// confirm buttons and leaves the room available for selection.
void DepartmentUiConfig::OnCancelDepartmentSkinChooseMechanic() {
  ShowPart(_departmentSkinConfirmButtons, false);
  ShowPart(_departmentSkinHUDContainer, false);
}

void DepartmentUiConfig::SetRoomAsSelectedForDepartmentSkinApply() { ShowPart(_departmentSkinConfirmButtons, true); }

void DepartmentUiConfig::OnCancelApplySelectedDepartmentSkin() { ShowPart(_departmentSkinConfirmButtons, false); }

void DepartmentUiConfig::OnConfirmApplySelectedDepartmentSkin() {
  const auto record = departmentObjectLogic->profileDepartmentData;
  // Stores the new skin and keeps the old id for the analytics event in one step. This has to
  // precede the notification, so that listeners given the record find the new id in it.
  const std::string unequipped = std::exchange(record->CurrentDepartmentSkinId, _departmentSkinIdToApply);
  SkinDepartmentsNotifier::TriggerSkinChanged(record);
  AnalyticsManager::EquipEvent(std::string(EnumName(record->Type)), _departmentSkinIdToApply, unequipped);
  departmentObjectLogic->getSceneController()->CloseDepartmentSkinChooseMechanic();
  // The skin scene may not be on screen, and is sent back only if it is.
  if (const auto skins = Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::SkinScene)) {
    skins->OnBackTransition();
  }
}

}  // namespace game
