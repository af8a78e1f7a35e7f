/*
 * Carries out taps, camera moves, purchases, builds and rewards for guided steps by calling the
 * screen or manager that owns them. The lookups test for an open screen or an active hospital, so
 * that a caller has one null to handle. Building takes several calls in order:
 * PerformDepartmentPurchase puts the hospital into selection, PerformPlaceAndBuild builds on the
 * place that GuidedBuildingSlot picks, and PerformCurrentDepartmentBuildRush finishes the site
 * that GuidedSite picks. Where a tap also belongs to a highlight sequence, ReportHighlight runs
 * after the action itself. Nothing is remembered here between calls.
 */
#include "game/tutorial/steps/scripted_actions.h"

#include "game/app_core/input/input_camera.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/mission_screens/panel/mission_description_logic.h"
#include "game/mission_screens/panel/mission_staff_controller.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/store/scene/store_content_logic.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/highlights/button_highlight_controller.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/tutorial_support.h"

namespace game::tutorial {
namespace {

// The first ward's place.
constexpr int kGuidedGridIndex = 10;

// Checks nothing itself: both callers have made sure of an active hospital before they come here.
void PressTopBarButton(HospitalTopBarButtons button) {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  HospitalTopBarLogic::Instance()->OnButtonClick(button);
}

// Answers null without an error, for callers to whom a closed mission screen is no mistake. The
// others go through RequireMissionDescription, which logs it.
Ref<MissionMainSceneController> MissionScreen() {
  return OnScreen<MissionMainSceneController>(SceneIndexEnum::MissionMainScene);
}

Ref<MissionDescriptionLogic> RequireMissionDescription() {
  if (const auto screen = MissionScreen()) return screen->UILogic->missionDescriptionLogic;
  GameLog::LogError("Trying to access the mission screen when it isn't open!");
  return nullptr;
}

// Null if there is no hospital or grid, no place of the type, or no room on that place. Nothing is
// logged, so the caller decides whether that is an error.
Ref<DepartmentObjectLogic> FirstRoomOf(DepartmentType type) {
  const auto hospital = ActiveHospital();
  const auto place =
      hospital && hospital->gridLogic ? hospital->gridLogic->GetFirstDepartmentOfType(type, false) : nullptr;
  return place ? place->currentDepartment : nullptr;
}

// Logs a different error for a missing hospital and for a missing grid. The last return passes a
// null grid on, so one null test in the caller covers both.
Ref<DepartmentGridLogic> RequireGridForFocus() {
  const auto hospital = RequireHospital("Trying to focus on department slot but any hospital is not currently active!");
  if (!hospital) return nullptr;
  if (!hospital->gridLogic)
    GameLog::LogError("Trying to focus on department slot but grid logic for active hospital is not available!");
  return hospital->gridLogic;
}

// updateEnergy is given the change and not the new level: for a target of 68, a member at 90 gets
// -22 and a member at 50 gets 18.
void SetStaffEnergy(ProfileStaffData& member, float energy) { member.updateEnergy(energy - member.EnergyCurrentFloat); }

}  // namespace

Ref<HospitalMainViewController> RequireHospital(std::string_view error) {
  const auto hospital = ActiveHospital();
  if (!hospital) GameLog::LogError(error);
  return hospital;
}

// Looks under the element for the highlight whose ID is the sequence's current step. Inactive ones
// count, so a button that its own press has just hidden is still found. The return after the first
// match keeps one tap from being reported twice when two highlights carry the same ID.
void ReportHighlight(const Ref<Node>& element) {
  if (!element) return;
  for (const auto& highlight : element->GetComponentsInChildren<ButtonHighlightController>(Search::IncludeInactive)) {
    if (!HighlightManager::Instance()->IsCurrentHighlightStep(highlight->HighlightID())) continue;
    return HighlightManager::Instance()->RequestHighlightInteraction(highlight->HighlightID());
  }
}

void PerformHospitalHudButtonClick(HospitalTopBarButtons button) {
  if (RequireHospital("Trying to perform hospital hud button click when we aren't on the Hospital main view!"))
    PressTopBarButton(button);
}

// First half of a pair: clicks the menu button and sets avoidToCancelOnFocus, which
// PerformHamburgerMenuItemClick clears again. False, with nothing logged, means that there was no
// hospital, and OpenMenuFor then leaves out the next step.
bool OpenHamburgerMenu() {
  if (!ActiveHospital()) return false;
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto menu = HospitalTopBarLogic::Instance()->HamburguerButton;
  menu->OnButtonClick();
  menu->avoidToCancelOnFocus = true;
  return true;
}

// Second half of the pair: clears the flag, clicks the menu button again and then presses the item
// through the top bar. False means that nothing was pressed.
bool PerformHamburgerMenuItemClick(HospitalTopBarButtons button) {
  if (!RequireHospital()) return false;
  const auto menu = HospitalTopBarLogic::Instance()->HamburguerButton;
  menu->avoidToCancelOnFocus = false;
  menu->OnButtonClick();
  PressTopBarButton(button);
  return true;
}

bool OpenSideTasks() {
  const auto screen = MissionScreen();
  if (screen) screen->UILogic->ForceOpenTabTasks();
  return bool(screen);
}

// A mission screen that is already gone is no error here, since there is nothing left to close.
void PerformCloseMissionScene() {
  if (const auto screen = MissionScreen()) screen->OnBackTransition();
}

void PerformMissionDescriptionButtonClick() {
  const auto description = RequireMissionDescription();
  // A mission that still lacks its staff must not be started for the player.
  if (!description || !description->button->interactable) return;
  // The click comes first, so the highlight sequence hears of the tap after the button's own
  // action has run.
  description->onButtonClick();
  ReportHighlight(description->button);
}

void PerformMissionDescriptionStaffSlotClick(int slot) {
  const auto description = RequireMissionDescription();
  const auto staffSlot = description ? description->missionStaffController->GetStaffSlotIndex(slot) : nullptr;
  if (!staffSlot) return;
  staffSlot->onClickSlot();
  ReportHighlight(staffSlot);
}

Ref<StaffSlotController> StaffSlotOf(DepartmentType type, int slot) {
  const auto room = FirstRoomOf(type);
  if (!room || !room->uiConfig) return nullptr;
  const auto& slots = room->uiConfig->editStaffLogic->staffSlots;
  // The size is taken as a signed number, so a negative slot compares correctly. With three slots,
  // 0 to 2 give a slot, while -1 and 3 give null.
  return slot >= 0 && slot < std::ssize(slots) ? slots[slot] : nullptr;
}

// Asks the room, since its slots are drawn only while staff are assigned.
bool IsStaffSlotInDepartmentOccupied(DepartmentType type, int slot) {
  // RequireHospital is called for its error message; FirstRoomOf would also answer null without a
  // hospital, but silently.
  const auto room = RequireHospital() ? FirstRoomOf(type) : nullptr;
  if (!room || !room->profileDepartmentData) return false;
  const auto& staff = room->profileDepartmentData->StaffData;
  // The room keeps member ids by slot. An id without a record in the profile counts as an empty
  // slot, just as a slot beyond the end of the list does.
  return slot >= 0 && slot < std::ssize(staff) && Profile().GetStaffProfileDataByID(staff[slot]);
}

void PerformDepartmentStaffSlotClick(DepartmentType type, int slot) {
  const auto hospital = RequireHospital();
  if (!hospital) return;
  // StaffSlotOf answers null for a missing room and for a bad slot alike. Looking for the
  // department first lets the log tell the two apart.
  if (!hospital->gridLogic->GetFirstDepartmentOfType(type, false)) {
    return GameLog::LogError("Trying click department staff slot but any department of " + EnumName(type) +
                             " is not available.");
  }
  const auto staffSlot = StaffSlotOf(type, slot);
  if (!staffSlot) return GameLog::LogError("Trying click department staff slot but slot index is out of range.");
  staffSlot->onClickSlot();
}

void FocusCameraOnHospitalDepartment(DepartmentType type, bool useZoomOut) {
  const auto grid = RequireGridForFocus();
  if (!grid) return;
  const auto place = grid->GetFirstDepartmentOfType(type, false);
  if (!place) {
    return GameLog::LogError("Trying to focus on department slot but any department of " + EnumName(type) +
                             " type is not available!");
  }
  grid->SetTargetRoomForCameraPosition(place, useZoomOut);
}

// The setting outlasts the call. BuyWardPlaceAndBuild turns movement off when it opens, and
// PlaceFirstWard has to turn it on again when it closes.
void ChangeCameraMovementInputState(bool enabled) {
  if (const auto grid = RequireGridForFocus()) grid->InputCamera()->MovementEnabled = enabled;
}

// Tests no price. A caller to whom it matters has to compare it with the balance beforehand, as
// FollowUpTheatre does.
void PerformDepartmentPurchase(DepartmentType type) {
  const auto store = OnScreen<StoreController>(SceneIndexEnum::StoreScene);
  if (!store) return GameLog::LogError("Trying to use the store controller when we aren't on that scene");
  PlaySound(AudioEventsType::ButtonSelectHospital);
  // The hospital is reached through the store's model, so the selection is set before the store is
  // closed.
  store->StoreModel->hospitalController->SetSelectionState(type);
  Scenes().CloseAdditiveScene(store);
}

Ref<DepartmentContainerLogic> GuidedBuildingSlot() {
  const auto hospital = ActiveHospital();
  if (!hospital) return nullptr;
  Ref<DepartmentContainerLogic> chosen;
  for (const auto& place : hospital->gridLogic->departmentContainerList) {
    if (!place->currentDepartment || !place->currentDepartment->IsOfferedForConstruction()) continue;
    // The first place on offer is kept unless the guided one turns up, wherever that stands in the
    // list. With places 4, 10 and 12 on offer, 4 is taken first, 10 replaces it and 12 changes
    // nothing.
    if (!chosen || place->gridIndex == kGuidedGridIndex) chosen = place;
  }
  return chosen;
}

// The type chooses the sound and is not handed to the place. What is being placed must therefore
// match the type already, which IsForAnotherRoom tests before such a step is admitted. A type
// without a sound of its own is logged and still built.
void PerformPlaceAndBuild(DepartmentType type) {
  if (!RequireHospital()) return;
  const auto place = GuidedBuildingSlot();
  if (!place) return GameLog::LogError("No department selected for build, the godbox flow was broken before this!");
  if (type == DepartmentType::OPERATING_ROOM) {
    PlaySound(AudioEventsType::OperatingRoom);
  } else if (type == DepartmentType::WARD) {
    PlaySound(AudioEventsType::Ward);
  } else {
    GameLog::LogFormat("Not supported department type: {0}.", type);
  }
  place->SelectAndBuildRoom();
}

// Needs an active hospital, which PerformCurrentDepartmentBuildRush has made sure of before it
// calls.
Ref<DepartmentContainerLogic> GuidedSite() {
  const auto grid = ActiveHospital()->gridLogic;
  const auto sites = grid->GetDepartmentsInConstruction();
  if (grid->currentSelectedIndex >= 0) {
    const auto selected = grid->DepartmentAt(grid->currentSelectedIndex);
    // A selection that is not under construction gives null and not the newest site, so the rush
    // does not go to a department other than the selected one.
    return Holds(sites, selected) ? selected->container : nullptr;
  }
  // Start times of 100, 250 and 180 pick the site with 250; of equal times the first in the list
  // wins. An empty list gives its end, which becomes null below.
  const auto newest = std::ranges::max_element(
      sites, {}, [](const auto& site) { return site->profileDepartmentData->ConstructionStartTime; });
  return newest == sites.end() ? nullptr : (*newest)->container;
}

void PerformCurrentDepartmentBuildRush() {
  const auto hospital = RequireHospital();
  if (!hospital) return;
  Scenes().CloseAllAditiveScenes();
  const auto site = GuidedSite();
  if (!site) return;  // The builders were quicker.
  // FinishCurrentDepartmentProcess is told no site, so the right one has to be selected before it
  // is called.
  hospital->gridLogic->SelectRoom(site->gridIndex);
  hospital->FinishCurrentDepartmentProcess();
  PlaySound(AudioEventsType::ButtonUpgrade);
  ReportHighlight(DepartmentGroupMenuLogic::Instance()->GetDepartmentButtonOfType(DepartmentGroupMenuButtons::FINISH));
}

// The energy is a level, not a change. With the fallback, true can also mean that the first owned
// member was changed instead, so it does not prove that the type is owned. False means that nobody
// was changed.
bool SteOwnedStaffEnergy(const std::string& staffTypeId, bool setAnyIfCanNotFind, float energy) {
  auto member = Profile().GetStaffProfileDataByType(staffTypeId);
  if (!member && setAnyIfCanNotFind && !Profile().StaffOwned.empty()) member = Profile().StaffOwned.front();
  if (member) SetStaffEnergy(*member, energy);
  return member != nullptr;
}

void SwitchShopTab(StoreOfferType type) {
  const auto store = OnScreen<StoreController>(SceneIndexEnum::StoreScene);
  if (!store) return GameLog::LogError("Trying to switch the store's tab when the store isn't open!");
  store->ContentLogic->SetStoreTabFromType(type);
}

void GiveReward(int amount, MissionRewardType type, const std::string& rewardId, const std::string& location,
                const std::string& reason, const std::string& reasonDetails) {
  const auto missions = MissionManager::Instance();
  if (!missions) return GameLog::LogError("Mission manager is not available!");
  // The details are passed before the reason, the reverse of this function's own order. Both are
  // strings, so a swap would still compile.
  missions->giveReward(amount, type, rewardId, location, {}, reasonDetails, reason, true, false);
}

}  // namespace game::tutorial
