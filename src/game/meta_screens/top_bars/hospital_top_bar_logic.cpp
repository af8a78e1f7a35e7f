/*
 * Decides which parts of the hospital top bar are visible and keeps its counters and badges
 * current. Visibility is built up in layers: the button groups follow the hospital's mode, the
 * offer buttons follow stock, level and purchases, and OverrideButtonsConfigurationForFTUE then
 * applies story gating and feature unlocks. Buttons are looked up by type in the list that OnAwake
 * collects, so OnAwake has to run before Init. Many refreshes depend on the active hospital and do
 * little or nothing without one.
 */
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"

#include "engine/base/text.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/collections/game_promotions.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/meta_screens/meta_support.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/world_map/world_map_helper.h"
#include "game/mission_screens/main/mission_main_canvas_logic.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/free_play/surgery_menu_logic.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/highlights/button_highlight_controller.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

using enum HospitalTopBarButtons;

namespace {

RowPtr<GeneralDataEntry> Setting(GeneralDataEntriesId id) { return Design().GeneralDataMap.Get(id); }

// An entry without a stock offer counts as out of stock. An unlimited offer passes whatever its
// count, while a limited one needs at least one left.
bool IsInStock(const std::shared_ptr<ExtendedEntry>& entry) {
  if (!entry || !entry->Offer || !entry->Offer->StockOffer) return false;
  const StockOffer& stock = *entry->Offer->StockOffer;
  return !stock.IsLimitedStock || stock.StockLeft() > 0;
}

}  // namespace

void HospitalTopBarLogic::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _leftButtonsGroup, _middleLeftButtonsGroup, _bottomLeftButtonsGroup, _rightButtonsGroup,
         _middleRightButtonsGroup, _departmentsButton, _listMissionsNumberText, _listMissionReward,
         _listMissionNoRewardBG, _taskHighlight, _editModeBackground, _starterPackProductId, _surgeryMenu);
  OPTIONAL_FIELDS(fields, _achievementsMark, _disasterMissionPresentIcon, trainingEventButtonGlow,
                  trainingEventTimeLeftText);
  // These four are registered under names that differ from their members, so renaming a member
  // here does not change the registered name.
  fields.Add("_hamburguerButton", HamburguerButton);
  fields.Add("_editModeButton", EditModeButton);
  fields.Add("_narrativeButton", NarrativeButton);
  fields.Add("_currencyVfxAttractors", CurrencyVfxAttractors);
}

void HospitalTopBarLogic::OnAwake() {
  // Inactive buttons are included because hidden ones must still be found later, when ToggleButton
  // switches them on.
  buttons = GetComponentsInChildren<HospitalTopBarButtonLogic>(Search::IncludeInactive);
}

void HospitalTopBarLogic::Init() {
  // If the row is missing, the level keeps the value it had and the error log reports it.
  if (const auto level = Setting(GeneralDataEntriesId::PlayerLevelToDisplayPopupOffer)) {
    _playerLevelToDisplayPopupOffer = level->intvalue;
  } else {
    GameLog::LogErrorFormat(
        "PlayerLevelToDisplayPopupOffer entry doesn's exist in GeneralDataMap! _playerLevelToDisplayPopupOffer: {0}",
        _playerLevelToDisplayPopupOffer);
  }
  // Must come before the offer refresh below, which hides the special offer button while no pack
  // has been found.
  FindStarterPack();
  for (const auto& button : buttons) button->Init();
  // The hospitals are loaded before one of them is activated; its setup applies the offer rules then.
  if (ActiveHospital()) {
    refreshSpecialOfferButtonState();
    RefreshStoreOfferPopupButtonState();
  }
  HamburguerButton->Init();
  // Comes after the offer refresh, because it may hide the special offer button again.
  OverrideButtonsConfigurationForFTUE();
  CheckMissionsToGlowTaskButton();
  // AddUnique keeps a repeated Init from answering one purchase request twice.
  Nexaro::Instance()->IAPValidationCallbacks.OnIAPRequestPurchase.AddUnique(
      this, &HospitalTopBarLogic::OnVorluIAPRequestPurchase);
  meta::InitEventSwitches(object);
  SetStaffTrainingHUDInfo();
}

// Considers only the first entry of the first tab. If the store is empty or that entry is not a
// package, _starterPackOffer stays unchanged.
void HospitalTopBarLogic::FindStarterPack() {
  const ExtendedTabs tabs = GameStore::GetStoreTabs(AvailableStores::STARTER_PACK_STORE);
  if (tabs.empty() || tabs.front()->ExtendedEntries.empty()) return;
  const auto& entry = tabs.front()->ExtendedEntries.front();
  if (ExtendedEntryExtensions::IsPackage(*entry)) _starterPackOffer = entry;
}

void HospitalTopBarLogic::CheckMissionsToGlowTaskButton() {
  constexpr auto id = GeneralDataEntriesId::MissionToGlowTaskButton;
  const auto setting = Setting(id);
  if (!setting || setting->stringvalue == "NONE") return;
  for (const std::string& piece : Split(setting->stringvalue, ',')) {
    const std::string mission = Trim(piece);
    if (Design().MissionDataMap.Contains(mission)) {
      if (MissionManager::Instance()->isMissionActive(mission)) return;
    } else if (Design().PassiveMissionDataMap.Contains(mission)) {
      if (PassiveMissionManager::Instance()->isMissionInList(mission)) return;
    } else {
      GameLog::LogErrorFormat("Invalid mission id {0} in general data entry {1}.", mission, id);
    }
  }
}

void HospitalTopBarLogic::OnHospitalFocus(bool isInConstructionSelectionState, bool isInEditMode) {
  // In a mode too, since the screen that has closed may have put its buttons away.
  SetButtonGroupActivation(true, true, true, false);
  if (!isInEditMode && !isInConstructionSelectionState) {
    HamburguerButton->CancelHighlightedState(false);
    if (DisasterManager::Instance()->IsDisasterSystemActive() &&
        !Scenes().IsCurrentSceneIndex(SceneIndexEnum::EventHospital))
      ToggleButton(DISASTER, true);
  }
  // The badge is refreshed in the edit and construction modes too.
  RefreshDisasterNotification();
}

// Edit mode hides three groups and shows its own background, and leaving it reverses both. The
// left group is not touched.
void HospitalTopBarLogic::onEditModeActivation(bool editModeActive) {
  for (const auto& group : {_rightButtonsGroup, _middleLeftButtonsGroup, _bottomLeftButtonsGroup})
    ShowPart(group, !editModeActive);
  ShowPart(_editModeBackground, editModeActive);
  // onSelection flips the button's look and is not told the mode, so this method must be called
  // once per change. Two calls in a row with the same value would leave the button looking wrong
  // for the mode.
  EditModeButton->onSelection();
  OverrideButtonsConfigurationForFTUE();
}

void HospitalTopBarLogic::SetButtonGroupActivation(bool leftGroupActive, bool rightGroupActive,
                                                   bool middleRightGroupActive, bool forceEnableShopButton) {
  // Whoever asks, a mode keeps its way out and shows nothing that it has put away.
  const auto hospital = ActiveHospital();
  const bool isPlacing = hospital && hospital->IsInSelectionState();
  const bool isEditing = hospital && hospital->isInEditMode;
  // The arguments are requests that the mode can overrule. While an item is being placed, the left
  // and middle right groups stay hidden even if true is passed; in edit mode the same goes for the
  // right group.
  ShowPart(_leftButtonsGroup, leftGroupActive && !isPlacing);
  ShowPart(_rightButtonsGroup, rightGroupActive && !isEditing);
  // The middle right group also needs the right group to be requested, so passing false for the
  // right one hides both.
  ShowPart(_middleRightButtonsGroup, middleRightGroupActive && rightGroupActive && !isPlacing);
  // ToggleCancelButton calls back into this method with the last argument false, which ends the
  // recursion after one round.
  if (forceEnableShopButton) ToggleCancelButton(isPlacing);
  refreshSpecialOfferButtonState();
  // Has to follow the special offer refresh, since the mission gate in it may take that button
  // away again.
  OverrideButtonsConfigurationForFTUE();
  RefreshStoreOfferPopupButtonState();
}

void HospitalTopBarLogic::ToggleButton(HospitalTopBarButtons button, bool toggle) {
  // Goes through the whole list, so several buttons of one type switch together. FindButton
  // returns just the first of them.
  for (const auto& each : buttons) {
    if (each->buttonType == button) each->SetActive(toggle);
  }
}

void HospitalTopBarLogic::ToggleCancelButton(bool enableCancel) {
  // A missing button is only logged as a warning; the other button and the groups are still
  // updated.
  if (!FindButton(CANCEL)) GameLog::LogWarning("[HospitalTopBarLogic] ToggleCancelButton: _cancelbutton is null.");
  if (!FindButton(SHOP)) GameLog::LogWarning("[HospitalTopBarLogic] ToggleCancelButton: _storeButton is null.");
  ToggleButton(CANCEL, enableCancel);
  ToggleStoreButton(!enableCancel);
  // With cancel enabled, the left and middle right groups go and the right group is still
  // requested. The last argument must stay false, or the two methods would keep calling each
  // other.
  SetButtonGroupActivation(!enableCancel, true, !enableCancel, false);
  OverrideButtonsConfigurationForFTUE();
}

void HospitalTopBarLogic::ToggleSpecialOfferButton(bool toggle) {
  // The event world does not show this offer, whatever the caller asks for.
  ToggleButton(SPECIALOFFERIAP, toggle && !InEventWorld());
}

void HospitalTopBarLogic::TogglePopUpOfferButton(bool toggle) {
  ToggleButton(STOREPOPUPOFFER, toggle && !InEventWorld());
}

// If the button, the profile manager or the hospital is missing, the reason is logged and the
// button keeps its current state.
void HospitalTopBarLogic::refreshSpecialOfferButtonState() {
  const auto refuse = [](std::string_view missing) {
    GameLog::LogErrorFormat("Unable to refresh special offer button because {0} is null", missing);
  };
  const auto hospital = ActiveHospital();
  if (!FindButton(SPECIALOFFERIAP)) return refuse("_storeSpecialOfferButton object");
  if (!ProfileManager::Instance()) return refuse("ProfileManager.Instance or ProfileManager.Instance.LocalProfileData");
  if (!hospital) return refuse("_sceneController");

  const auto setting = Setting(GeneralDataEntriesId::ShowSpecialOffer);
  // A missing row allows the offer, but a row whose text does not parse as a boolean forbids it.
  const bool allowed = !setting || ParseBool(setting->stringvalue).value_or(false);
  // The offer shows only if it is allowed, in stock, not bought yet, and nothing is being placed.
  ToggleSpecialOfferButton(allowed && IsInStock(_starterPackOffer) && !Profile().StarterPackPurchase &&
                           !hospital->selectionStateActivated);
}

void HospitalTopBarLogic::RefreshStoreOfferPopupButtonState() {
  const auto hospital = ActiveHospital();
  if (!FindButton(STOREPOPUPOFFER))
    return GameLog::LogError("Unable to refresh store popup offer button because _popupOfferButton object is null");
  if (!ProfileManager::Instance())
    return GameLog::LogError(
        "Unable to refresh store popup offer button because ProfileManager.Instance or "
        "ProfileManager.Instance.LocalProfileData is null");
  if (!hospital)
    return GameLog::LogError("Unable to refresh store popup offer offer button because _sceneController is null");
  // The level limit is inclusive: with a limit of 5, a player at level 5 sees the button and one
  // at level 4 does not. At least one valid promotion is needed as well.
  TogglePopUpOfferButton(PlayerLevel() >= _playerLevelToDisplayPopupOffer &&
                         GamePromotions::GetValidPromotionsCount() > 0 && !hospital->selectionStateActivated);
}

void HospitalTopBarLogic::RefreshAchievementsButtonDisplay() {
  const bool available = AchievementsInGameHelper::IsAchievementsInGameFeatureAvailable();
  ToggleButton(ACHIEVEMENTS, available);
  // The mark follows the button, so it is not left behind when the feature is unavailable.
  ShowPart(_achievementsMark, available);
}

// Run this after other visibility changes, as its rules are meant to have the last word. The
// special offer and disaster checks can only hide their buttons, whereas the world map, rewarded
// adverts and achievements are set both ways.
void HospitalTopBarLogic::OverrideButtonsConfigurationForFTUE() {
  // Switched on before the story gating, so that whatever the gating puts away stays away.
  HamburguerButton->object->Parent()->SetActive(true);
  ApplyStoryGating(*this);
  checkForHighlightsToTrigger();
  const auto gate = Setting(GeneralDataEntriesId::MissionNeededToShowStarterPack);
  // Without this row there is no gate. With it, the offer stays hidden until the named mission has
  // been killed.
  if (gate && !MissionManager::Instance()->MissionHasBeenKilled(gate->stringvalue)) ToggleSpecialOfferButton(false);
  if (!DisasterManager::Instance()->IsDisasterSystemActive()) ToggleButton(DISASTER, false);
  ToggleButton(WORLDMAP, WorldMapHelper::IsWorldMapUnlocked());
  // The rewarded adverts button appears from level 3.
  ToggleButton(REWARD_ADS, PlayerLevel() > 2);
  RefreshAchievementsButtonDisplay();
}

void HospitalTopBarLogic::checkForHighlightsToTrigger() {
  const auto store = FindButton(SHOP);
  const auto highlight = store ? store->GetComponent<ButtonHighlightController>() : nullptr;
  if (!highlight) return;
  // The highlight is removed as well as requested here, so it goes away at the next refresh once
  // the step can no longer run.
  if (VodOdoManager::Instance()->CanExecuteVodOdo(VodOdoID::DepartmentContentUnlocker)) {
    highlight->RequestHighlightNoStep();
  } else {
    highlight->DisableHighlightNoStep();
  }
}

// The departments and narrative buttons exclude each other: true shows departments, false shows
// the narrative.
void HospitalTopBarLogic::SwitchNarrativeButton(bool active) {
  ShowPart(_departmentsButton, active);
  ShowPart(NarrativeButton, !active);
  OverrideButtonsConfigurationForFTUE();
}

bool HospitalTopBarLogic::IsSurgeryMenuOpen() const { return _surgeryMenu->IsActive(); }

void HospitalTopBarLogic::ResetContainerButton() { HamburguerButton->CancelHighlightedState(true); }

void HospitalTopBarLogic::updateReadyToClaimIcons(const std::string& hospitalId) {
  SetRewardAvailable(MissionMainCanvasLogic::getTotalMissionsReadyToClaim(hospitalId) > 0);
}

// The highlight goes with the reward icon, and the plain background takes their place when nothing
// can be claimed.
void HospitalTopBarLogic::SetRewardAvailable(bool state) {
  ShowPart(_listMissionReward, state);
  ShowPart(_taskHighlight, state);
  ShowPart(_listMissionNoRewardBG, !state);
}

void HospitalTopBarLogic::updateListMissionCount() {
  const std::string id = ActiveHospitalId();
  // Without an active hospital the text keeps its last value.
  if (id.empty()) return;
  using Lists = MissionMainCanvasLogic;
  // Adds up three lists: one season mission, three tasks and two dailies show as 6.
  const int count = Lists::getCurrentAmountMissionOnSeasonList(id) + Lists::getCurrentAmountMissionsOnTaskList(id) +
                    Lists::getCurrentAmountMissionsOnDailyList(id);
  _listMissionsNumberText->SetText(std::to_string(count));
}

void HospitalTopBarLogic::RefreshDisasterNotification() {
  const std::string id = ActiveHospitalId();
  const auto disasters = DisasterManager::Instance();
  // The current mission is requested only if the hospital has an entry among the disasters;
  // otherwise the mission is null and the icon is hidden.
  const auto mission = disasters->currentHospitalDisasters.Get(id) ? disasters->GetCurrentDisasterMission(id) : nullptr;
  // A mission that has moved on from the InList state no longer shows the icon.
  ShowPart(_disasterMissionPresentIcon, mission && mission->missionState == MissionStates::InList);
}

Ref<HospitalTopBarButtonLogic> HospitalTopBarLogic::FindButton(HospitalTopBarButtons type) const {
  // Takes the first button of the type. The result is null when the bar has none, so callers must
  // check it.
  const auto found = std::ranges::find_if(buttons, [type](const auto& button) { return button->buttonType == type; });
  return found == buttons.end() ? nullptr : *found;
}

Vec2 HospitalTopBarLogic::getMenuPos(GodVoiceMenus type) {
  static constexpr std::pair<GodVoiceMenus, HospitalTopBarButtons> kButtons[] = {
      {GodVoiceMenus::Narrative, NARRATIVE},
      {GodVoiceMenus::Operations, OPERATIONS},
      {GodVoiceMenus::Missions, MISSIONS},
      {GodVoiceMenus::Info, INFO},
      {GodVoiceMenus::Store, SHOP}};
  for (const auto& [menu, buttonType] : kButtons) {
    // A menu without a row in the table, or whose button is not on the bar, falls through to the
    // zero vector at the end. Callers cannot tell that from a button that really sits at zero.
    const auto button = menu == type ? FindButton(buttonType) : nullptr;
    if (button) return meta::PositionWithin(object, button->object);
  }
  return Vec2(0);
}

}  // namespace game
