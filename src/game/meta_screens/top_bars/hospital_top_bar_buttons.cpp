/*
 * Handles the look and the taps of the top bar's buttons, and fits parts of the bars to the scene
 * on screen. A tap on an ordinary button puts the department menu away and plays a sound, then
 * either starts the initial asset download or goes to HospitalTopBarLogic and on to the event set
 * up in the scene. Pressed states are kept in the components, and the animator is only told of
 * changes. The scene filter works by polling, so it needs no notice when a scene changes.
 */
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initial_config_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/world_map/world_map_hospitals_notifier.h"
#include "game/profile/local_profile_data.h"

namespace game {

namespace {

// A button without an animator skips the visual change, while the caller's pressed flag still
// changes.
void Fire(const Component& button, const char* trigger) {
  if (const auto animator = button.GetComponent<Animator>()) animator->SetTrigger(trigger);
}

// A guided step does not count: it points at the bars as they are beneath it.
bool IsMainSceneCovered() {
  // With a guided step over the main scene, the controller beneath the step is compared, so the
  // bars still count as uncovered.
  const bool guided = Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::VodOdoesScene;
  const auto top = guided ? Scenes().GetPreviousSceneController() : Scenes().GetLastSceneControllerOnScreen();
  // The hospital info panel counts as a cover even when the main scene is the top one.
  return top != Scenes().CurrentSceneController || HospitalInfoLogic::Instance()->IsActive();
}

}  // namespace

void HospitalTopBarButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, buttonType, onAction);
  METHODS(fields, OnButtonClick);
}

void HospitalTopBarButtonLogic::Init() { Fire(*this, "Normal"); }

void HospitalTopBarButtonLogic::OnButtonClick() {
  if (const auto roomMenu = DepartmentGroupMenuLogic::Instance()) {
    roomMenu->UnsubscribeEvents();
    roomMenu->OnHideDepartmentGroup();
  }
  PlaySound(buttonType == HospitalTopBarButtons::EDITMODE ? AudioEventsType::ButtonUpgrade
                                                          : AudioEventsType::ButtonSelectHospital);
  // During the first asset download, a player who has reached the required level gets the download
  // in place of the button's action. The scene's onAction is then not raised either.
  if (InitialConfigManager::IsFirstABDownload() && PlayerLevel() >= InitialConfigManager::INITIAL_LEVEL_TO_DOWNLOAD) {
    InitialConfigManager::Instance()->DownloadInitialAssets();
  } else {
    HospitalTopBarLogic::Instance()->OnButtonClick(buttonType);
    onAction();
  }
}

void HospitalTopBarButtonLogic::onSelection() {
  // A second call undoes the first, so callers must call this once per change of state.
  if (_isPressed) return CancelHighlightedState(true);
  _isPressed = true;
  Fire(*this, "Highlighted");
}

void HospitalTopBarButtonLogic::CancelHighlightedState(bool useTransition) {
  _isPressed = false;
  Fire(*this, useTransition ? "Normal" : "NormalNoTransition");
}

void HospitalTopBarContainerButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, avoidToCancelOnFocus);
  METHODS(fields, OnButtonClick);
}

void HospitalTopBarContainerButtonLogic::Init() {
  Fire(*this, "Normal");
  // AddUnique keeps a repeated Init from subscribing the button twice.
  WorldMapHospitalsNotifier::OnHospitalSelected().AddUnique(this,
                                                            &HospitalTopBarContainerButtonLogic::OnHospitalSelected);
}

void HospitalTopBarContainerButtonLogic::OnButtonClick() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  if (_isPressed) {
    CancelHighlightedState(true);
  } else {
    // Rooms are deselected on opening only; closing leaves the selection as it is.
    if (const auto hospital = ActiveHospital()) hospital->DeselectLastRoom();
    _isPressed = true;
    Fire(*this, "Highlighted");
  }
  WorldMapHospitalsNotifier::TriggerAllHospitalsUnselect();
}

void HospitalTopBarContainerButtonLogic::CancelHighlightedState(bool useTransition) {
  // The flag blocks a hospital selection and a second tap alike, because both come through here.
  // _isPressed then stays true until the component is disabled.
  if (avoidToCancelOnFocus) {
    GameLog::Log("CancelHighlightedState was not executed because avoidToCancelOnFocus is true.");
    return;
  }
  _isPressed = false;
  Fire(*this, useTransition ? "Normal" : "NormalNoTransition");
}

void WorldMapButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  METHODS(fields, OnWorldMapButtonPressed);
}

void WorldMapButtonLogic::OpenWorldMap() {
  PlaySound(AudioEventsType::ButtonAccept_D);
  const auto model = std::make_shared<WorldMapSceneModel>();
  // The action captures nothing, so it still works once the button that opened the map is gone.
  model->OnBackTransitionAction = [] {
    Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
  };
  Scenes().LoadSceneAsync(SceneIndexEnum::WorldMap, model);
}

void HudSceneFilter::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _mainScenes, _uncovered, _hiddenElsewhere);
  OPTIONAL_FIELDS(fields, _canvas, _elsewhere);
}

void HudSceneFilter::OnLateUpdate() {
  const auto scenes = SceneTransitionManager::Instance();
  const auto isListed = [this](SceneIndexEnum scene) { return Holds(_mainScenes, scene); };
  // Without a scene manager this counts as being outside the listed scenes, which switches the
  // canvas off.
  const bool inScene = scenes && isListed(scenes->GetCurrentSceneIndex());
  if (_canvas) _canvas->SetEnabled(inScene);
  for (const auto& part : _hiddenElsewhere) part->hidden = !inScene;
  const bool covered = inScene && IsMainSceneCovered();
  // Over a listed scene with another screen stacked on it, the canvas stays on, _elsewhere shows
  // and the _uncovered parts go. Once that screen closes, the last two swap.
  ShowPart(_elsewhere, !inScene || covered);
  for (const auto& part : _uncovered) part->SetActive(inScene && !covered);
}

}  // namespace game
