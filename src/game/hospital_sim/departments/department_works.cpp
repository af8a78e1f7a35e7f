/*
 * Takes one hospital room through construction and upgrades, whether they run out, are stopped
 * early or are cancelled. Each phase sets the room's state, swaps its interface groups and starts
 * a countdown from the start time saved in the profile record; the countdown's end callback then
 * completes the works. Stopping ends the countdown early, while cancelling ends it and winds the
 * works back itself. Because a countdown may end inside the call that starts it, the state is set
 * beforehand. Levels live both in the record and in this object, and finishing an upgrade raises
 * both.
 */
#include "game/hospital_sim/departments/department_object_logic.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/department_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/rooms/research_department_room.h"
#include "game/hospital_sim/rooms/room_behaviour_base.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/hospital_view/rooms/department_efficiency_logic.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

// The comparison is strict: with a maximum of 5, a room at level 4 may go up and one at level 5
// may not.
bool DepartmentObjectLogic::CanUpgrade() const {
  return profileDepartmentData && departmentData && profileDepartmentData->Level < getMaxLevel(*departmentData);
}

bool DepartmentObjectLogic::CanPerkUpgrade() const {
  return profileDepartmentData && departmentData && profileDepartmentData->PerkLevel < getMaxPerkLevel(*departmentData);
}

// The delay is looked up by the level the room is leaving, because FinishUpgrade raises the
// counters afterwards. Asked after that, it would give the time of the next upgrade.
float DepartmentObjectLogic::UpgradeDuration(bool isPerkUpgrade) const {
  return isPerkUpgrade ? getPerkUpgradeDelay(*departmentData, currentPerkLevel, HospitalId())
                       : getUpgradeDelay(*departmentData, currentLevel, HospitalId());
}

float DepartmentObjectLogic::GetCurrentProcessTotalTime() const {
  if (state == DepartmentState::Upgrading) return UpgradeDuration(profileDepartmentData->IsUpgradingPerk);
  if (state == DepartmentState::OnConstruction) return getConstructionDelay(*departmentData, profileDepartmentData);
  return 0;
}

void DepartmentObjectLogic::GetCostsToRushCurrentProcess(int& price, CurrencyTypes& currencyType) const {
  // Both outputs are set before the early return, so a room without works, or a missing bundle,
  // costs 0 in soft currency. The bundle's price is passed on as it is; no remaining time is
  // multiplied in here.
  price = 0;
  currencyType = CurrencyTypes::SoftCurrency;
  if (state != DepartmentState::Upgrading && state != DepartmentState::OnConstruction) return;
  const char* name = state == DepartmentState::Upgrading ? "RushUpgradePerHour" : "RushConstructionPerHour";
  if (const auto bundle = GameData::Bundles()->Item(name)) bundle->BundlePrice(price, currencyType);
}

// ---- Countdowns. They run on server time, in the interface's label, and may end inside the call.

void DepartmentObjectLogic::StartCountdown(int64_t startFileTime, float seconds, Action onEnd) {
  const DateTime start = DateTime::FromFileTimeUtc(startFileTime);
  const DateTime end = start.AddSeconds(seconds);
  // A duration of 0 makes the end equal to the start, so the callback runs at once, without a
  // label, before the caller's next line.
  if (end <= start) return onEnd();
  if (uiConfig && uiConfig->buildingLabelTimeLogic)
    uiConfig->buildingLabelTimeLogic->Init(start, end, {}, std::move(onEnd));
}

void DepartmentObjectLogic::StartConstructionCountdown() {
  // This comes before StartCountdown because the finishing handler may run inside that call and
  // set EfficiencyIdle; set afterwards, OnConstruction would overwrite the finished state.
  state = DepartmentState::OnConstruction;
  ShowGroup(&DepartmentUiConfig::roomUiActiveGroup, false);
  ShowGroup(&DepartmentUiConfig::roomUiWarningGroup, false);
  ShowGroup(&DepartmentUiConfig::roomUiCycleGroup, false);
  ShowGroup(&DepartmentUiConfig::roomUiBuildingGroup, true);
  ShowEfficiencyWidget(false);
  const int64_t start = profileDepartmentData->ConstructionStartTime;
  if (start < 0) GameLog::LogError("ConstructionStartTime least than 0 when starting construction state");
  // A negative start is logged and then taken as 0, the earliest file time, so the works count as
  // begun long ago rather than at an invalid moment.
  StartCountdown(std::max<int64_t>(start, 0), getConstructionDelay(*departmentData, profileDepartmentData),
                 {this, &DepartmentObjectLogic::SetRoomConstructionAsFinished});
}

// The start time comes from the record, so the profile must have begun the upgrade before this is
// called. The kind of upgrade picks both the duration and the handler that completes it.
void DepartmentObjectLogic::StartUpgradeCountdown(bool isPerkUpgrade) {
  StartCountdown(profileDepartmentData->UpgradeStartTime, UpgradeDuration(isPerkUpgrade),
                 {this, isPerkUpgrade ? &DepartmentObjectLogic::SetRoomUpgradingPerkAsFinished
                                      : &DepartmentObjectLogic::SetRoomUpgradingAsFinished});
}

// The builder shortens whatever is under way.
void DepartmentObjectLogic::OnEffectConsumableBought(ConsumableType type) {
  if (type != ConsumableType::BuilderConsumable) return;
  if (state == DepartmentState::Upgrading) {
    // Starting again from the saved start time keeps the time already spent. If 10 of 30 minutes
    // are gone and the duration drops to 20, 10 minutes remain.
    StartUpgradeCountdown(profileDepartmentData->IsUpgradingPerk);
  } else if (state == DepartmentState::OnConstruction) {
    StartConstructionCountdown();
  }
}

// ---- Construction

void DepartmentObjectLogic::SetOnConstructionState() {
  StartConstructionCountdown();
  PlaySound(AudioEventsType::GoodFeedback);
}

void DepartmentObjectLogic::SetRoomConstructionAsFinished() {
  _justBuiltDepartment = true;
  _isOnContruction = false;
  if (IsExpansionFloor()) {
    state = DepartmentState::EfficiencyIdle;
    container->gridLogic->CompleteHospitalExpansionConstructionFloor(container->hospitalFloorContainer);
    getSceneController()->SetTargetRoomIndexAsFinished(container->gridIndex);
  } else {
    OpenBuiltRoom();
  }
  AnalyticsManager::ManagementDepartmentBuilt(std::string(EnumName(departmentType)), fmt::format("0{}", RoomNumber()),
                                              Profile().GetOwnedRoomAmount(departmentType, HospitalId()));
  PlaySound(AudioEventsType::GoodFeedback);
}

void DepartmentObjectLogic::OpenBuiltRoom() {
  ShowGroup(&DepartmentUiConfig::roomUiBuildingGroup, false);
  state = DepartmentState::EfficiencyIdle;
  // The pointer is cleared as the site is destroyed, so a second pass finds none and neither
  // reports the room finished again nor asks for the introductions again.
  if (_constructionObject) {
    Destroy(std::exchange(_constructionObject, nullptr));
    getSceneController()->SetTargetRoomIndexAsFinished(container->gridIndex);
    if (departmentType == DepartmentType::WARD) {
      VodOdoManager::Instance()->RequestVodOdoDisplayUntilShown(VodOdoID::IntroductionPatientPathIntro);
    } else if (departmentType == DepartmentType::AMBULANCE_DEPT && getSceneController()->IsInFront() &&
               !HospitalMainViewController::IsAnyPopUpRequestedForLoadingNow()) {
      // Otherwise the hospital asks at its next focus.
      VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::IntroductionToStaffRecruitmentA);
    }
  }
  if (departmentRoomObj) departmentRoomObj->SetActive(true);
  ShowEfficiencyWidget(true);
  UpdateCurrentEfficiency();
  if (container->IsDepartmentSelected()) DepartmentGroupMenuLogic::Instance()->UpdateDepartmentGroupButtons(state);

  // The record is closed before missions, highlights and tutorial steps are asked to look again,
  // so that they judge the room as finished.
  Profile().FinishConstructionInDepartment(HospitalId(), RoomNumber());
  if (roomBehaviour) roomBehaviour->OnFinishConstructionOrUpgradeEvent(currentLevel);
  if (IsHospitalInEditMode()) ToggleEditMode(true);

  MissionManager::Instance()->TryCheckMissions();
  HighlightManager::Instance()->RequestHighlightRefresh();
  VodOdoManager::Instance()->RequestVodOdoRefresh();
}

void DepartmentObjectLogic::StopRoomConstruction() {
  if (state != DepartmentState::OnConstruction) {
    return GameLog::LogError("Trying to stop room construction while isn't being OnConstruction state!!");
  }
  // The room is not opened here: ending the countdown leaves that to its end callback, as if the
  // time had run out.
  uiConfig->buildingLabelTimeLogic->Finish();
}

bool DepartmentObjectLogic::CancelRoomConstruction() {
  if (state != DepartmentState::OnConstruction) {
    GameLog::LogError("Trying to cancel a room construction while it isn't in OnConstruction state!");
    return false;
  }
  // The room stands until its slot has loaded another: meanwhile it must neither finish nor be cancelled again.
  uiConfig->buildingLabelTimeLogic->Finish(true);
  // With this state a second cancellation fails the check at the top, and a stop is refused as
  // well.
  state = DepartmentState::ToDestroy;
  _isOnContruction = false;
  getSceneController()->SetTargetRoomIndexAsFinished(container->gridIndex);
  // A wide room holds one record for each slot, numbered upwards from its own: with slotsneeded 2,
  // room 5 gives up records 5 and 6.
  for (int i = 0; i < departmentData->slotsneeded; ++i) {
    ProfileManager::Instance()->RemoveDepartmentEntry(HospitalId(), RoomNumber() + i);
  }
  return true;
}

// ---- Upgrades

void DepartmentObjectLogic::StartUpgrade(bool isPerkUpgrade) {
  if (!(isPerkUpgrade ? CanPerkUpgrade() : CanUpgrade())) {
    return GameLog::LogWarningFormat("Maximum upgrade level reached for room index #{0}", container->gridIndex);
  }
  // The order matters: staff leave and any research cycle ends first, then the profile records the
  // start time, which SetUpgradingState needs for its countdown.
  ClearForWorks();
  Profile().StartUpgradeInDepartment(HospitalId(), RoomNumber(), isPerkUpgrade);
  SetUpgradingState(true, isPerkUpgrade);
}

void DepartmentObjectLogic::ClearForWorks() {
  // The research keeps its staff, whom the room only shows.
  if (const auto laboratory = roomBehaviour.As<ResearchDepartmentRoom>()) laboratory->EndResearchCycle();
  RemoveStaff();
}

void DepartmentObjectLogic::SetUpgradingState(bool roomSelected, bool isPerkUpgrade) {
  state = DepartmentState::Upgrading;
  ShowGroup(&DepartmentUiConfig::roomUiBuildingGroup, true);
  ShowEfficiencyWidget(false);
  ShowGroup(&DepartmentUiConfig::roomUiWarningGroup, false);
  ShowGroup(&DepartmentUiConfig::roomUiCycleGroup, false);
  ShowGroup(&DepartmentUiConfig::roomUiActiveGroup, false);
  // The top bar starts upgrades too, even over the map, and the menu's buttons act on the selected room.
  if (roomSelected && Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView))
    container->gridLogic->SelectRoom(container->gridIndex);
  if (roomBehaviour) roomBehaviour->OnStartUpgradeEvent();
  // This stays last: a countdown of no length runs its end handler inside the call, and steps
  // placed after it could undo what that handler shows.
  StartUpgradeCountdown(isPerkUpgrade);
}

void DepartmentObjectLogic::ResumeUpgrade() {
  const bool isPerkUpgrade = profileDepartmentData->IsUpgradingPerk;
  const DateTime end =
      DateTime::FromFileTimeUtc(profileDepartmentData->UpgradeStartTime).AddSeconds(UpgradeDuration(isPerkUpgrade));
  const DateTime now = TimeManager::Now();
  // An upgrade begun at 12:00 that takes 3600 seconds is resumed at 12:30 with half an hour left,
  // while at 13:05 it is finished at once, with no countdown. An end equal to now still takes the
  // countdown.
  if (end >= now) {
    GameLog::LogFormat("Room {0} -> Upgrade Finish time: {1}, now time: {2}", container->gridIndex, end.ToString(),
                       now.ToString());
    getSceneController()->SetTargetRoomIndexUpgrading(container->gridIndex);
    ClearForWorks();  // An older game let staff join a room that was being upgraded.
    return SetUpgradingState(false, isPerkUpgrade);
  }
  // The flow counted the old level's patients and beds when the hospital registered: take them out first.
  if (roomBehaviour) roomBehaviour->OnStartUpgradeEvent();
  FinishUpgrade(isPerkUpgrade);
}

void DepartmentObjectLogic::FinishUpgrade(bool isPerkUpgrade) {
  ShowWorkingInterface();
  state = DepartmentState::Working;
  container->OnUpgradeFinished();
  Profile().DepartmentLevelUp(HospitalId(), RoomNumber(), isPerkUpgrade);
  // The line above raised the record's level, but this object keeps its own counters. The
  // behaviour and analytics below are given currentLevel, so they must come after this.
  ++(isPerkUpgrade ? currentPerkLevel : currentLevel);
  ShowLevel();
  UpdateCurrentEfficiency();
  if (!isPerkUpgrade && EfficiencyWidget()) {
    // Slots from the first empty one up are switched on: with 2 people in a room that now has 4
    // slots, those are indexes 2 and 3. Perk upgrades skip this.
    for (int slot = CurrentCharacterNumber(); slot < StaffSlots(); ++slot)
      EfficiencyWidget()->ToggleStaffSlots(true, slot);
  }
  if (roomBehaviour) {
    roomBehaviour->UpdateEfficiency(currentStaffEfficiency, currentLevel);
    roomBehaviour->OnWorkingState();
    roomBehaviour->OnFinishConstructionOrUpgradeEvent(currentLevel);
    ShowCollectButton(roomBehaviour->canDoCollectClick());  // Again, because the till holds more from now on.
  }
  SaveEfficiency();
  // A room stays selected when a button of the top bar puts its menu away.
  if (container->IsDepartmentSelected() && DepartmentGroupMenuLogic::Instance()->IsShown()) ShowContextMenu();
  if (IsHospitalInEditMode()) ToggleEditMode(true);

  AnalyticsManager::ManagementDepartmentUpgrade(
      std::string(EnumName(departmentType)), Profile().GetOwnedRoomAmount(departmentType, HospitalId()), currentLevel,
      fmt::format("{}{}", isPerkUpgrade ? HospitalId() : "0", RoomNumber()));
}

void DepartmentObjectLogic::ShowWorkingInterface() {
  ShowGroup(&DepartmentUiConfig::roomUiBuildingGroup, false);
  CheckUICycleGroupActivation();
  ShowCollectButton(roomBehaviour && roomBehaviour->canDoCollectClick());
  ShowEfficiencyWidget(true);
}

void DepartmentObjectLogic::StopRoomUpgrading() {
  if (state != DepartmentState::Upgrading) {
    return GameLog::LogError("Trying to stop room upgrading while isn't being Upgrading state!!");
  }
  Profile().FinishDepartmentUpdate(HospitalId(), RoomNumber());
  uiConfig->buildingLabelTimeLogic->Finish();
}

// Neither the record's level nor this object's counters rise, so the room works on at its old
// level. The behaviour still gets the finish event, with that level, to match the start event sent
// when the upgrade began. Staff removed at the start are not put back here.
bool DepartmentObjectLogic::CancelRoomUpgrading() {
  if (state != DepartmentState::Upgrading) {
    GameLog::LogError("Trying to cancel a non upgrading room!");
    return false;
  }
  uiConfig->buildingLabelTimeLogic->Finish(true);
  state = DepartmentState::Working;
  Profile().FinishDepartmentUpdate(HospitalId(), RoomNumber());
  ShowWorkingInterface();
  UpdateCurrentEfficiency();
  if (roomBehaviour) roomBehaviour->OnFinishConstructionOrUpgradeEvent(currentLevel);
  return true;
}

}  // namespace game
