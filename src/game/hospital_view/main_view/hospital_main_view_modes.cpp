// The hospital view's modes and its builder limit.

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/hospital_view/view_support.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/meta_screens/skins/skin_scene_controller.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game {
namespace {

// Shared close handler for the one-button messages and for the decline button below. It closes
// whichever pop-up is current at the time of the press, not a particular one.
void DismissMessage() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  PopUps().CloseCurrentPopUp();
}

// Erases at most one entry. An index that is not in the list changes nothing, so rooms can be
// reported as finished without checking first that they were listed.
void RemoveFirst(std::vector<int>& indexes, int index) {
  if (const auto found = std::ranges::find(indexes, index); found != indexes.end()) indexes.erase(found);
}

// The preview and skin modes pass the inverse of their own flag, so the bars disappear while a
// mode is on and come back when it ends. The bars are single instances shared by the hospitals,
// which is why those modes refuse to run for a hospital that is not active.
void ShowTopBars(bool shown) {
  HospitalTopBarLogic::Instance()->SetActive(shown);
  const auto playerBar = PlayerTopBarLogic::Instance();
  playerBar->ToggleHospitalInfo(shown);
  playerBar->ToggleReputationInfo(shown);
  playerBar->ShowButtons(shown);
}

// Read anew on each call and not cached, so the limits below follow a change of the consumable's
// effect at once.
int ActiveBuilderBonus() { return ConsumableManager::Instance()->GetActiveBuilderEffectAmount(); }

}  // namespace

// The total comes from this view's index list, while the floors are counted among the grid's rooms
// in construction, so the two must describe the same rooms. With three listed indexes, one of them
// a floor expansion, the result is 3 with floors and 2 without.
int HospitalMainViewController::GetCurrentConstructionsAmount(bool includeFloorConstruction) {
  const int all = static_cast<int>(_roomIndexesUnderContruction.size());
  if (includeFloorConstruction) return all;
  const auto isFloor = [](const auto& room) { return room->departmentType == DepartmentType::EXPANSION_FLOOR; };
  return all - CountIf(gridLogic->GetDepartmentsInConstruction(), isFloor);
}

// The flag affects constructions only; running upgrades count in full either way.
int HospitalMainViewController::GetConstructedAmountAndUpdateState(bool includeFloorConstruction) {
  return GetCurrentUpgradingsAmount() + GetCurrentConstructionsAmount(includeFloorConstruction);
}

// The comparison is strict, because the new construction needs a free place of its own. With a
// limit of 2 and a bonus of 1, two running works still allow a third, and three do not.
bool HospitalMainViewController::IsConstructionAvailable(bool includeFloorConstruction) {
  return GetConstructedAmountAndUpdateState(includeFloorConstruction) < _playerConstructionLimit + ActiveBuilderBonus();
}

// Constructions, floors included, also use up the places for upgrades, since both kinds of work
// are counted together and compared with the upgrade limit.
bool HospitalMainViewController::IsUpgradingAvailable() {
  return GetConstructedAmountAndUpdateState(true) < playerUpgradeLimit + ActiveBuilderBonus();
}

// True when buying a builder would not free a place: either the effect already runs, or the work
// in progress fills even the raised limit. The second test uses builderEffectAmount directly
// because the effect is not active at that point. With a limit of 2 and an amount of 1, two
// running works give false and three give true.
bool HospitalMainViewController::IsBuilderOfNoHelp(int buildLimit) {
  const auto consumables = ConsumableManager::Instance();
  return consumables->IsBuilderEffectActive() ||
         GetConstructedAmountAndUpdateState(true) >= buildLimit + consumables->builderEffectAmount;
}

void HospitalMainViewController::SetTargetRoomIndexAsFinished(int gridIndex) {
  SetBuilderStatus(0);
  RemoveFirst(_roomIndexesUnderContruction, gridIndex);
}

// Only a pop-up in the BasePopUp scene is closed along with the upgrade; a pop-up from another
// scene stays open.
void HospitalMainViewController::FinishUpgradingInRoomIndex(int gridIndex) {
  RemoveFirst(_roomIndexesUnderUpgrading, gridIndex);
  if (PopUps().IsAnyActivePopUp() && PopUps().CurrentPopUpScene == PopUpSceneIndex::BasePopUp)
    PopUps().CloseCurrentPopUp();
}

// A count of zero or less means that the caller has none to offer, so the running works are
// counted here, floors included. A count of 3, for example, is passed on unchanged. Without an
// active builder effect the count is ignored and the tab is disabled.
void HospitalMainViewController::SetBuilderStatus(int constructedAmount) {
  const auto consumables = ConsumableManager::Instance();
  if (!consumables->IsBuilderEffectActive()) return consumables->DisableBuilderTab();
  consumables->GetConstructedAmountAndSetStatus(constructedAmount > 0 ? constructedAmount
                                                                      : GetConstructedAmountAndUpdateState(true));
}

// buildLimit is the plain limit without the consumable. The bonus is added here for the number in
// the secondary title, so a limit of 2 with an active bonus of 1 is shown as 3. Callers must not
// add it themselves, or it would count twice.
void HospitalMainViewController::ShowBuilderConsumableConditionalPopup(int buildLimit, const std::string& titleKey,
                                                                       const std::string& secondaryTitleKey,
                                                                       const std::string& descriptionKey) {
  const auto model = std::make_shared<SmallPopUpModel>();
  const Action close = [] { DismissMessage(); };
  // Where a builder would not help, the message has a single button that closes it. Otherwise the
  // accept button leads to the store and the decline button closes.
  if (IsBuilderOfNoHelp(buildLimit)) {
    model->buttonAcceptTextKey = _buildAlertAcceptText;
    model->onAcceptAction = close;
  } else {
    model->is2ButtonsDisplay = true;
    model->buttonAcceptTextKey = Localization::Constants().ConstructAlertBuyBuilder;
    model->onAcceptAction = {this, &HospitalMainViewController::InvitePlayerToBuyBuilderConsumable};
    model->buttonDeniedTextKey = _buildAlertDeclineText;
    model->onDeclineAction = close;
  }
  model->secondaryTitleKey = secondaryTitleKey;
  model->secondaryTitleParams = {std::to_string(buildLimit + ActiveBuilderBonus())};
  model->titleTextKey = titleKey;
  model->descriptionTextKey = descriptionKey;
  PopUps().ShowPopUp(model);
}

// The subtitle depends on whether a room is in construction, which takes precedence over upgrades.
// The description starts from the same choice but can be replaced below.
void HospitalMainViewController::ShowConstructionLimitPopup() {
  const LocalizationConstants& keys = Localization::Constants();
  const bool isBuilding = HasDepartmentInConstruction();
  std::string description = isBuilding ? keys.ConstructAlertLimitReached : keys.UpgradeWarningDescriptionCustom;
  // This runs after the first choice on purpose: a running upgrade that no builder can speed past
  // the limit replaces the description, even when a room is in construction as well.
  if (IsAnyRoomUpgrading() && IsBuilderOfNoHelp(playerUpgradeLimit)) description = keys.UpgradeWarningDesc;
  ShowBuilderConsumableConditionalPopup(playerUpgradeLimit, keys.WarningKey,
                                        isBuilding ? keys.ConstructAlertSubTitleCustom : keys.UpgradeWarningSubTitle,
                                        description);
}

// The same limit goes into IsBuilderOfNoHelp here and again inside the called method, so the
// description and the buttons agree on whether a builder is offered.
void HospitalMainViewController::ShowUpgradeLimitPopup() {
  ShowBuilderConsumableConditionalPopup(
      playerUpgradeLimit, Localization::Constants().WarningKey, "DepartmentInfo/Cannot_Upgrade_Title",
      IsBuilderOfNoHelp(playerUpgradeLimit) ? "DepartmentInfo/Cannot_Upgrade_Desc_Builder"
                                            : "DepartmentInfo/Cannot_Upgrade_Desc_Custom");
}

void HospitalMainViewController::InvitePlayerToBuyBuilderConsumable() {
  hospital_ui::OpenStore(StoreModel(this), true);
}

// Each mode is tested by its own flag, so a call outside all modes does nothing. The selection has
// to be cancelled before edit mode, because ToggleEditMode refuses to switch while a selection is
// active and edit mode would stay on. Passing false keeps the builder pop-up from appearing.
void HospitalMainViewController::LeaveModes() {
  if (selectionStateActivated) CancelConstructionState(false);
  if (isInEditMode) ToggleEditMode();
  if (isInPreviewMode) ClosePreviewMode();
  if (isInChooseDepartmentSkinMechanic) CloseDepartmentSkinChooseMechanic();
}

// Returns true when the grid is waiting for a slot for this type, whether the selection is new or
// was already running. A repeated request for the same type keeps the selection, while another
// type leaves every mode first and starts over. A refusal returns false after a pop-up or a log
// entry, and modes that were left by then are not restored.
bool HospitalMainViewController::SetSelectionState(DepartmentType roomToBuildType) {
  if (!selectionStateActivated || selectionTargetRoom != roomToBuildType) LeaveModes();
  if (!MissionManager::Instance()->CheckInListMissionsForCameraFocus() &&
      roomToBuildType != DepartmentType::EXPANSION_FLOOR) {
    gridLogic->ZoomToWholeHospital();
  }
  // This comes before the shortcut for a running selection, so even a repeated request for the
  // same type is refused once the places are filled.
  if (!IsConstructionAvailable(true)) {
    ShowConstructionLimitPopup();
    return false;
  }
  // Only a request for the type already being placed gets here with the flag set, since LeaveModes
  // has cleared it for another type.
  if (selectionStateActivated) return true;

  const auto row = Design().RoomsTypeDataMap.Get(roomToBuildType);
  // The row is dereferenced in the space check below, so a type without data has to stop here.
  if (!row) {
    GameLog::LogErrorFormat("There's no data for room type : {0}", roomToBuildType);
    return false;
  }
  if (!gridLogic->IsConstructionPossible(row->slotsneeded, *row)) {
    const auto model = std::make_shared<SmallPopUpModel>();
    model->titleTextKey = _buildAlertWarningText;
    model->secondaryTitleKey = _buildSpaceAlertTitle;
    model->descriptionTextKey = _buildSpaceAlertDescription;
    model->buttonAcceptTextKey = _buildAlertAcceptText;
    model->onAcceptAction = [] { DismissMessage(); };
    PopUps().ShowPopUp(model);
    return false;
  }

  // The flags are set only after the last refusal, so a new request that is turned down has no
  // selection to undo.
  selectionStateActivated = true;
  selectionTargetRoom = roomToBuildType;
  gridLogic->ToggleSelectionState(true, row, TutorialSlotsFor(roomToBuildType));
  HospitalTopBarLogic::Instance()->ToggleCancelButton(true);
  return true;
}

// The only slots that the story's first constructions may take; empty once the choice is free.
std::vector<int> HospitalMainViewController::TutorialSlotsFor(DepartmentType type) {
  using enum GeneralDataEntriesId;
  const auto& values = Design().GeneralDataMap;
  std::vector<int> slots;
  for (const auto id : {FTUEFirstConstructionSlotIdx, FTUESecondConstructionSlotIdx, FTUEThirdConstructionSlotIdx}) {
    // In these entries the string is the id of a mission and the number is a room number. The slot
    // is imposed only while that mission is active or listed as passive; an entry that does not
    // exist is passed over.
    const auto value = values.Get(id);
    if (value && (MissionManager::Instance()->isMissionActive(value->stringvalue) ||
                  PassiveMissionManager::Instance()->isMissionInList(value->stringvalue))) {
      // The design data speaks of room numbers while the grid works with its own indexes, hence
      // the conversion.
      slots.push_back(gridLogic->GetGridFromRoomNumber(value->intvalue));
    }
  }
  // The first ward of the main hospital has a slot of its own. It is added to the mission slots
  // and does not replace them, and the rule ends as soon as the player owns a ward there.
  if (type == DepartmentType::WARD && IsMainHospital() &&
      Profile().GetOwnedRoomAmount(type, Constants::MAIN_HOSPITAL_ID) == 0) {
    if (const auto value = values.Get(FTUEBuyWardSlotIndex))
      slots.push_back(gridLogic->GetGridFromRoomNumber(value->intvalue));
  }
  return slots;
}

// Undoes the last steps of SetSelectionState, and the guard makes a second call do nothing.
// selectionTargetRoom keeps its old value, so it means something only while
// selectionStateActivated is set.
void HospitalMainViewController::DeactivateSelectionState() {
  if (!selectionStateActivated) return;
  selectionStateActivated = false;
  gridLogic->ToggleSelectionState(false, nullptr, {});
  HospitalTopBarLogic::Instance()->ToggleCancelButton(false);
}

// Can be called with no selection running: the placement is tested for null and
// DeactivateSelectionState guards itself. The pop-up comes last, once the selection has been
// cleared, and quotes the construction limit, not the upgrade limit.
void HospitalMainViewController::CancelConstructionState(bool showFastBuildingPopUp) {
  if (const auto placement = gridLogic->LastPlacementSelectedForConstruction)
    placement->ToggleConstructionSelectConfirmation(false);
  DeactivateSelectionState();
  ResetLastSelectedForConstructionRoom();
  if (showFastBuildingPopUp) {
    ShowBuilderConsumableConditionalPopup(_playerConstructionLimit, _buildAlertWarningText, _buildAlertTitle,
                                          _buildAlertDescription);
  }
}

// The grid call carries only the index, so the type is stored in selectionTargetRoom first. No
// limit or space check is made here.
void HospitalMainViewController::InstantConstruction(int gridIndex, DepartmentType type) {
  selectionTargetRoom = type;
  gridLogic->InstantContructionForRoom(gridIndex);
}

// Returns the state after the call, so false means either that the mode was switched off or that
// the switch was refused. The achievements are recalculated in both cases, as that happens before
// the refusal.
bool HospitalMainViewController::ToggleEditMode() {
  AchievementsInGameHelper::CalculateAndUpdateListedAchievements();
  if (selectionStateActivated || IsShowingSkins()) return false;
  isInEditMode = !isInEditMode;
  gridLogic->ToggleEditMode(isInEditMode);
  OnToggleEditMode(isInEditMode);

  if (isInEditMode) gridLogic->DeselectLastRoom();
  HospitalTopBarLogic::Instance()->onEditModeActivation(isInEditMode);
  PlayerTopBarLogic::Instance()->ToggleButtons(!isInEditMode);
  if (isInEditMode) {
    TutorialManager::Instance()->RequestTutorialOnScreenLoad(TutorialId::ManagementMode);
  } else {
    StaffTrayManager::Instance()->hideTray();
  }
  return isInEditMode;
}

// Returns the new state, and false for a hospital that is not the active one.
bool HospitalMainViewController::TogglePreviewMode() {
  if (ActiveHospital() != this) return false;
  // LeaveModes has to run before the flag is flipped. With the flag already set it would call
  // ClosePreviewMode, which toggles the mode straight back off.
  if (!isInPreviewMode) LeaveModes();
  isInPreviewMode = !isInPreviewMode;
  gridLogic->TogglePreviewMode(isInPreviewMode);
  ShowPart(_hudSkinPreviewMode, isInPreviewMode);
  gridLogic->DeselectLastRoom();
  ShowTopBars(!isInPreviewMode);
  OnToggleHospitalPreviewMode(isInPreviewMode);
  return isInPreviewMode;
}

// The skin preview is ended even when the mode flag is off, and the flag is tested only for the
// toggle. A skin screen that is still on screen is then told to resume.
void HospitalMainViewController::ClosePreviewMode() {
  if (ActiveHospital() != this) return;
  SkinDepartmentsNotifier::ToggleSkinPreview(false, {}, hospitalId);
  if (isInPreviewMode) TogglePreviewMode();
  const auto screen = Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::SkinScene);
  if (const auto skins = screen.As<SkinSceneController>()) skins->ComeBackFromPreviewMode();
}

// Follows the same order as TogglePreviewMode, for the same reason: the other modes are left while
// this flag is still false. The view zooms out both on entering and on leaving.
bool HospitalMainViewController::ToggleChooseDepartmentSkinMechanic() {
  if (ActiveHospital() != this) return false;
  if (!isInChooseDepartmentSkinMechanic) LeaveModes();
  isInChooseDepartmentSkinMechanic = !isInChooseDepartmentSkinMechanic;
  gridLogic->DeselectLastRoom();
  gridLogic->ZoomToWholeHospital();
  ShowPart(_hudDepartmentSkinChooseMechanic, isInChooseDepartmentSkinMechanic);
  ShowTopBars(!isInChooseDepartmentSkinMechanic);
  OnToggleSkinChoice(isInChooseDepartmentSkinMechanic);
  return isInChooseDepartmentSkinMechanic;
}

// The mode is switched off before the cancel notice goes out, so listeners find it already ended.
// The notice is sent even if the mode was not on.
void HospitalMainViewController::CloseDepartmentSkinChooseMechanic() {
  if (ActiveHospital() != this) return;
  if (isInChooseDepartmentSkinMechanic) ToggleChooseDepartmentSkinMechanic();
  SkinDepartmentsNotifier::TriggerCancelDepartmentSkinChooseMechanic();
  PlayerTopBarLogic::Instance()->ToggleResourceItemsInfo(false);
}

}  // namespace game
