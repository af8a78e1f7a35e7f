/*
 * Runs the world map scene: icons that show the state of their hospital, a map that scrolls to the
 * selected icon, and a hiring button. A selection travels through WorldMapHospitalsNotifier and
 * not by direct calls: a click first raises the unselect event, which clears the icons, and then
 * the select event, which makes the map scroll. Each icon works out its look from the hospital's
 * data row, its lock and, for an event hospital, the running event. The guided steps for the
 * second hospital use the same click path as the player.
 */
#include "game/meta_screens/world_map/world_map_scene_controller.h"
#include "game/app_core/scenes/scene_transition_manager.h"

#include "engine/graphics/camera.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/widgets/locked_config.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/notifications/hospital_balloon.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/meta_screens/world_map/hospital_panels.h"
#include "game/meta_screens/world_map/world_map_hospitals_notifier.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

namespace {

constexpr float kScrollSeconds = 0.35f;

bool IsRunningEvent(const std::string& eventId) {
  const auto events = MissionEventManager::Instance();
  // The activity test comes first because the current event is dereferenced without a check of its
  // own.
  return events->IsAnyEventActive() && events->CurrentEvent->status->Id == eventId;
}

void AdjustTopBars() {
  HospitalTopBarLogic::Instance()->ResetContainerButton();
  PlayerTopBarLogic::Instance()->toggleTrainingCardsInfo(false);
  PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
}

}  // namespace

void WorldMapHospitalIconController::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Add("_hospitalId", HospitalId);
  fields.Add("_lockedConfig", LockedConfig);
  FIELDS(fields, _hospitalCanvasGroup, _hospitalLogo, _lockedCanvas, _outlinesOnSelect);
  OPTIONAL_FIELDS(fields, _balloonNotification, _highlight);
  METHODS(fields, OnHospitalClicked);
}

void WorldMapHospitalIconController::OnStart() {
  LoadHospitalDisplay(HospitalId);
  if (_balloonNotification) _balloonNotification->Init(HospitalId);
  // Reaches the clicked icon as well as the others, which OnHospitalClicked has to allow for.
  WorldMapHospitalsNotifier::OnHospitalsUnselected().Add(this, [this] { DisplaySelectionElements(false); });
  HospitalHelper::OnHospitalInfoChanged().Add(this, [this](const std::string& id) {
    if (id == HospitalId) UpdateHospitalLogoDisplay();
  });
  // The event listeners below are only for event hospitals; the display of the others doesn't
  // depend on an event.
  if (!HospitalHelper::IsEventHospital(HospitalId)) return;
  MissionEventManager::Instance()->OnEventStart.Add(this, [this] { LoadHospitalDisplay(HospitalId); });
  MissionEventManager::Instance()->OnEventEnd.Add(this, [this] {
    // Without this test, the end of an event would clear the player's selection on behalf of an
    // icon that can't be used anyway.
    if (!_hospitalCanvasGroup->interactable) return;
    WorldMapHospitalsNotifier::TriggerAllHospitalsUnselect();
    LoadHospitalDisplay(HospitalId);
  });
}

void WorldMapHospitalIconController::LoadHospitalDisplay(const std::string& hospitalId) {
  const auto row = HospitalHelper::GetHospitalData(hospitalId);
  if (!row) return;
  // An enabled regular hospital is shown at once. An enabled event hospital also needs its own
  // event to be the current one; a different running event keeps it hidden.
  const bool shown = row->enabled && (!row->iseventhospital || IsRunningEvent(row->eventid));
  Extensions::FullEnable(_hospitalCanvasGroup, shown);
  // A hidden icon keeps its old lock and logo. They are brought up to date by the next load that
  // shows it, which is why OnEventStart runs the whole method again.
  if (!shown) return;
  const bool locked = HospitalHelper::IsHospitalLocked(hospitalId);
  _lockedCanvas->SetEnabled(locked);
  LockedConfig->SetLocked(locked);
  _hospitalLogo->SetEnabled(!locked);
  if (!locked) UpdateHospitalLogoDisplay();
}

void WorldMapHospitalIconController::UpdateHospitalLogoDisplay() {
  // Without logo data for this hospital the picture stays as it is.
  if (const auto logo = HospitalHelper::GetOwnedHospitalLogoData(HospitalId))
    LoadPicture(_hospitalLogo, logo->stringvalue);
}

bool WorldMapHospitalIconController::IsHospitalLocked() const { return HospitalHelper::IsHospitalLocked(HospitalId); }

void WorldMapHospitalIconController::ToggleHighlight(bool enable) { ShowPart(_highlight, enable); }

void WorldMapHospitalIconController::OnHospitalClicked() {
  // Has to be read before the notifier is called: the unselect event that precedes a selection
  // resets _isSelected on this icon too.
  const bool selecting = !_isSelected;
  if (selecting) {
    PlaySound(AudioEventsType::ButtonSelectHospital);
    WorldMapHospitalsNotifier::TriggerHospitalSelected(HospitalId, object);
  } else {
    WorldMapHospitalsNotifier::TriggerAllHospitalsUnselect();
  }
  // Comes after the events for the same reason. Called earlier, the outlines of the icon just
  // clicked would be switched off again by the general unselection.
  DisplaySelectionElements(selecting);
}

// Outlines and flag change together here, so the next click toggles what the player sees.
void WorldMapHospitalIconController::DisplaySelectionElements(bool selecting) {
  for (const auto& outline : _outlinesOnSelect) outline->SetActive(selecting);
  _isSelected = selecting;
}

void WorldMapSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _mapScrollRect, _hospitalGroupCanvasController);
}

void WorldMapSceneController::OnCreate() {
  WorldMapHospitalsNotifier::OnHospitalSelected().Add(this, &WorldMapSceneController::OnHospitalSelected);
}

Routine WorldMapSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  // Gives null when the scene is opened with another kind of model or with none; the tests of
  // _worldMapModel here and in OnBackTransition rely on that.
  _worldMapModel = std::dynamic_pointer_cast<WorldMapSceneModel>(model);
  co_await SceneController::InitSequence(model);
  if (const auto hospital = ActiveHospital()) {
    HospitalPresenter::ToggleRunningHospitals(false);
    hospital->DeselectLastRoom();
  }
  if (_worldMapModel) _worldMapModel->OnPostInitAction();
  if (const auto camera = HospitalPresenter::MainUiCameraForScene()) camera->SetEnabled(true);
  if (VfxPoolForScene) VFXManager::Instance()->InitForScene(VfxPoolForScene);
  AdjustTopBars();
  // A video or a narrative that leads here has hidden the bar behind the loading screen.
  PlayerTopBarLogic::Instance()->ToggleTopBar(true);
  LoadingScreen()->Hide();
  _mapScrollRect->SetNormalizedPosition(Vec2(0.5f));
}

void WorldMapSceneController::OnFocus() {
  // The map is also told when a pop-up closes over a screen that covers it, which has counters of its own.
  if (!Scenes().IsAnyAdditiveSceneActive()) AdjustTopBars();
  SceneController::OnFocus();
}

void WorldMapSceneController::OnBackTransition() {
  PlaySound(AudioEventsType::ButtonCancel);
  // While a pop-up is active, or without a map model, the back action goes to the base class, so
  // the model's own way out isn't taken from under an open pop-up.
  if (_worldMapModel && !PopUps().IsAnyActivePopUp()) {
    _worldMapModel->OnBackTransitionAction();
  } else {
    SceneController::OnBackTransition();
  }
}

void WorldMapSceneController::OnHospitalSelected(const std::string& /*hospitalId*/, Ref<Object> icon) {
  if (icon) ScrollTo(icon, kScrollSeconds);
}

void WorldMapSceneController::ScrollTo(const Ref<Object>& icon, float duration) {
  Extensions::SnapTo(_mapScrollRect, RectOf(icon)->WorldPosition(), duration, false);
}

Ref<WorldMapHospitalIconController> WorldMapSceneController::GetHospitalIconControllerById(
    const std::string& hospitalId) const {
  // Searches the icons below this object on every call and takes the first match; an unknown id
  // gives null.
  for (const auto& icon : GetComponentsInChildren<WorldMapHospitalIconController>()) {
    if (icon->HospitalId == hospitalId) return icon;
  }
  return nullptr;
}

void WorldMapSceneController::HandleVododo() {
  // Only the unlocked step ends the guidance. As long as the hospital is locked, the other step is
  // requested, and having seen that one isn't tested here.
  if (Profile().HasVodOdoBeenSeen(VodOdoID::SecondHospitalInMapButton)) return;
  const VodOdoID step = HospitalHelper::IsHospitalLocked(_vodOdo2ndHospitalId)
                            ? VodOdoID::SecondHospitalLockedInMapButton
                            : VodOdoID::SecondHospitalInMapButton;
  // Passes a duration of 0, where a selection by click uses kScrollSeconds.
  const Action onOpen(this, [this] { ScrollTo(GetHospitalIconControllerById(_vodOdo2ndHospitalId)->object, 0); });
  VodOdoManager::Instance()->RequestVodOdoDisplay(step, "", {this, &WorldMapSceneController::SelectSecondHospital},
                                                  onOpen);
}

void WorldMapSceneController::SelectSecondHospital() {
  // Read once, before any icon is clicked, so that the highlight and the unlock animation below
  // follow the same answer.
  const bool locked = HospitalHelper::IsHospitalLocked(_vodOdo2ndHospitalId);
  for (const auto& icon : GetComponentsInChildren<WorldMapHospitalIconController>()) {
    // When the second hospital is locked, the default hospital is pointed out to the player as
    // well.
    if (locked && icon->HospitalId == HospitalHelper::GetDefaultHospitalId()) {
      icon->ToggleHighlight(true);
      // The event is raised for whichever hospital is selected, so the id is compared and the
      // highlight goes out only when this icon is chosen.
      WorldMapHospitalsNotifier::OnHospitalSelected().Add(icon, [icon](const std::string& id, Ref<Object>) {
        if (id == icon->HospitalId) icon->ToggleHighlight(false);
      });
    }
    if (icon->HospitalId != _vodOdo2ndHospitalId) continue;
    // Uses the click handler, so that an icon not yet selected gets the sound, the outlines and
    // the scrolling that a player's click would give.
    icon->OnHospitalClicked();
    _hospitalGroupCanvasController->ToggleHospitalButtonHighlight(true);
    if (icon->LockedConfig && !locked) icon->LockedConfig->PlayUnlock();
    return;
  }
}

void HRButtonBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _buttonCanvas, _highlight);
}

void HRButtonBehaviour::OnStart() {
  // The setting names the story mission in its first parameter. If the row is missing or has no
  // parameters, the button stays disabled.
  const auto setting = Design().HRGeneralDataMap.Get(c_showHREvent);
  const bool open = setting && !setting->hrparams.empty() &&
                    MissionManager::Instance()->MissionHasBeenSeen(setting->hrparams.front());
  _buttonCanvas->SetEnabled(open);
  if (!open || Profile().HasVodOdoBeenSeen(VodOdoID::HROpen)) return;
  _highlight->SetActive(true);
  // Saved as soon as the highlight goes on, not when the button is pressed, so a later start of
  // the scene no longer highlights it. The click listener only turns off the highlight of this
  // visit.
  Profile().SaveVodOdoSeenData(VodOdoID::HROpen);
  GetComponentInChildren<Button>()->onClick.Add(this, [this] { _highlight->SetActive(false); });
}

}  // namespace game
