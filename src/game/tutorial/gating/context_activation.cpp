/*
 * Switches objects, canvases and buttons on or off to suit the player's situation: the active
 * hospital, the current scene, the selected store tab, the info canvas, or past progress. Hospital
 * and scene behaviours share a pattern in which a signal leads to a check against an accepted
 * list, and the result goes to Display(), which subclasses override, and then to OnActivated().
 * Those for store tabs and the info canvas subscribe in OnEnable() and unsubscribe in OnDisable(),
 * so they hear nothing while disabled. The remaining ones look at the profile or the event history
 * when they are enabled.
 */
#include "game/tutorial/gating/context_activation.h"

#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/store/scene/store_tabs.h"

namespace game {

void ActivableAtHospitalBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _acceptedHospitalIds);
}

void ActivableAtHospitalBehaviour::OnStart() {
  // This only subscribes; the display is set when the signal arrives and runs Check().
  HospitalPresenter::OnHospitalActivated().Add(this, &ActivableAtHospitalBehaviour::Check);
}

void ActivableAtHospitalBehaviour::Check() {
  // Having no active hospital counts as no match, so the part is hidden, and the id is asked for
  // only when there is a hospital.
  const bool found = ActiveHospital() && Holds(_acceptedHospitalIds, ActiveHospitalId());
  Display(found);
  OnActivated(found);
}

void ActivateObjectAtHospitalBehaviour::Describe(Fields& fields) {
  ActivableAtHospitalBehaviour::Describe(fields);
  OPTIONAL_FIELDS(fields, _object);
}

void ActivateObjectAtHospitalBehaviour::Display(bool shouldDisplay) { ShowPart(_object, shouldDisplay); }

void ActivateUIAtHospitalBehaviour::Describe(Fields& fields) {
  ActivableAtHospitalBehaviour::Describe(fields);
  OPTIONAL_FIELDS(fields, _canvas);
}

void ActivateUIAtHospitalBehaviour::Display(bool shouldDisplay) {
  // Only the canvas is switched. Its object stays active, so the other components on it keep
  // running.
  if (_canvas) _canvas->SetEnabled(shouldDisplay);
}

void ActivableAtSceneBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _acceptedScenes);
}

void ActivableAtSceneBehaviour::OnStart() {
  Scenes().OnCurrentSceneChange.Add(this, &ActivableAtSceneBehaviour::OnSceneChange);
}

void ActivableAtSceneBehaviour::OnSceneChange(Ref<SceneController> controller) {
  // Without a controller or its model the scene cannot be judged, so the display stays as it was.
  // This differs from the hospital check, where a missing hospital hides the part.
  if (!controller || !controller->sceneModel) return;
  const bool found = Holds(_acceptedScenes, controller->SceneIndex());
  Display(found);
  OnActivated(found);
}

void ActivateObjectAtSceneBehaviour::Describe(Fields& fields) {
  ActivableAtSceneBehaviour::Describe(fields);
  OPTIONAL_FIELDS(fields, _object);
}

void ActivateObjectAtSceneBehaviour::Display(bool shouldDisplay) { ShowPart(_object, shouldDisplay); }

void ActivateUIAtSceneBehaviour::Describe(Fields& fields) {
  ActivableAtSceneBehaviour::Describe(fields);
  OPTIONAL_FIELDS(fields, _canvas);
}

void ActivateUIAtSceneBehaviour::Display(bool shouldDisplay) {
  // If no canvas was set, the one on this object is taken and kept for later calls.
  if (!_canvas) _canvas = GetComponent<Canvas>();
  if (_canvas) _canvas->SetEnabled(shouldDisplay);
}

void ActivateObjectAtStoreTabBehaviour::Describe(Fields& fields) {
  ActivateObjectAtSceneBehaviour::Describe(fields);
  FIELDS(fields, _storeTabsToActivate, _acceptedAlwaysScenes);
}

void ActivateObjectAtStoreTabBehaviour::OnEnable() {
  StoreTab::OnStoreTabSelected().Add(this, [this](Ref<StoreTab> tab) {
    // Stored before Display() is called, because ShouldShow() judges by the tab that was selected
    // last.
    lastStoreTab = tab;
    Display(true);
  });
}

void ActivateObjectAtStoreTabBehaviour::OnDisable() { StoreTab::OnStoreTabSelected().RemoveAll(this); }

// If either scene list is empty, a matching tab or an always-scene is enough. With both filled, a
// matching tab also needs one of the accepted scenes on the stack. Take accepted scenes A and B
// and always-scene C, with C current and no matching tab: with only A stacked the part shows, with
// B stacked it is hidden. If the tab matches, B on the stack shows it.
bool ActivateObjectAtStoreTabBehaviour::ShouldShow() const {
  const auto isStacked = [](SceneIndexEnum scene) { return Scenes().IsSceneIndexOnAdditiveStack(scene); };
  const bool tabMatches = lastStoreTab && lastStoreTab->HasAnyFocusID(_storeTabsToActivate);
  // An always-scene counts both as the current scene and when it lies on the stack.
  const bool inAlwaysScene = std::ranges::any_of(_acceptedAlwaysScenes, [&](SceneIndexEnum scene) {
    return Scenes().IsCurrentSceneIndex(scene) || isStacked(scene);
  });
  if (_acceptedAlwaysScenes.empty() || _acceptedScenes.empty()) return tabMatches || inAlwaysScene;
  if (tabMatches && std::ranges::any_of(_acceptedScenes, isStacked)) return true;
  // Only the last accepted scene can overrule an always-scene, so the order of that list matters.
  // It is not empty here, as the return above has dealt with that case.
  return inAlwaysScene && !isStacked(_acceptedScenes.back());
}

void ActivateButtonAtStoreTabBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _storeTabsToActivate, _actAsDisabler);
  OPTIONAL_FIELDS(fields, _button);
}

void ActivateButtonAtStoreTabBehaviour::OnEnable() {
  StoreTab::OnStoreTabSelected().Add(this, [this](Ref<StoreTab> tab) {
    // The comparison flips the result for a disabler: on a listed tab the button is usable if
    // _actAsDisabler is false and blocked if it is true, and on other tabs the reverse. Until a
    // tab is selected the button keeps its state.
    if (_button) _button->interactable = tab->HasAnyFocusID(_storeTabsToActivate) != _actAsDisabler;
  });
}

void ActivateButtonAtStoreTabBehaviour::OnDisable() { StoreTab::OnStoreTabSelected().RemoveAll(this); }

void ActivateUIAtStoreTabsBehaviour::Describe(Fields& fields) {
  ActivateUIAbleBehaviour::Describe(fields);
  FIELDS(fields, _storeTabsToActivate);
}

void ActivateUIAtStoreTabsBehaviour::OnEnable() {
  StoreTab::OnStoreTabSelected().Add(
      this, [this](Ref<StoreTab> tab) { SetActiveUI(tab->HasAnyFocusID(_storeTabsToActivate)); });
}

void ActivateUIAtStoreTabsBehaviour::OnDisable() { StoreTab::OnStoreTabSelected().RemoveAll(this); }

void ActivateUIAtInfoCanvasBehaviour::Describe(Fields& fields) {
  ActivateUIAbleBehaviour::Describe(fields);
  FIELDS(fields, Invert);
}

void ActivateUIAtInfoCanvasBehaviour::OnEnable() {
  // With Invert set, the UI shows while the info canvas is closed and hides while it is open.
  HospitalInfoLogic::OnHospitalInfoCanvasToggled().Add(this, [this](bool isOpen) { SetActiveUI(isOpen != Invert); });
}

void ActivateUIAtInfoCanvasBehaviour::OnDisable() { HospitalInfoLogic::OnHospitalInfoCanvasToggled().RemoveAll(this); }

void ActivateAtEarnedCurrencyInLifetimeBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _currency);
  OPTIONAL_FIELDS(fields, _objectToActivate);
}

void ActivateAtEarnedCurrencyInLifetimeBehaviour::OnEnable() {
  // Asked once per enabling. Currency earned while this is already enabled shows up the next time
  // it is enabled.
  Display(Profile().HasEarnedCurrencyInLifetime(_currency));
}

void ActivateAtEarnedCurrencyInLifetimeBehaviour::Display(bool shouldDisplay) {
  ShowPart(_objectToActivate, shouldDisplay);
}

void ActivateAtPlayedAnyEventBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _objectToActivate);
}

void ActivateAtPlayedAnyEventBehaviour::OnStart() {
  MissionEventManager::Instance()->OnEventStart.Add(
      this, [this](const std::shared_ptr<RuntimeEventStatus>& event) { Display(event && event->IsActive()); });
}

// Asks about the whole history instead of a current event, so an object hidden by the signal can
// show again after being re-enabled.
void ActivateAtPlayedAnyEventBehaviour::OnEnable() { Display(MissionEventManager::Instance()->HasPlayedAnyEvent()); }

void ActivateAtPlayedAnyEventBehaviour::Display(bool shouldDisplay) { ShowPart(_objectToActivate, shouldDisplay); }

}  // namespace game
