/*
 * Gives screens their default life cycle, back key handling and camera switching. Every update
 * asks whether the back key is meant for this screen, and if so OnBackTransition closes whatever
 * lies on top. Focus switches cameras and canvases back on through two lists that are gathered at
 * first use and then reused. InitSequence has to run first: until it sets IsInitialized, the back
 * key and the switching are both ignored.
 */
#include "game/app_core/scenes/scene_controller.h"

#include "engine/graphics/camera.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

void SceneController::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Optional("_UICameraForScene", UICameraForScene);
  fields.Optional("_vfxPoolForScene", VfxPoolForScene);
  METHODS(fields, OnBackTransition);
}

Routine SceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  IsInitialized = true;
  sceneModel = std::move(model);
  co_return;
}

Routine SceneController::OnPostLoading() { co_return; }

Routine SceneController::OnDispose() { co_return; }

void SceneController::OnUpdate() {
  if (CanExecuteBackTransition()) OnBackTransition();
}

// More than a query: it offers the key to the current pop-up, which may act on it, and then
// consumes the key. Call it at most once per key press.
bool SceneController::CanExecuteBackTransition() const {
  if (!Slot<Input>().KeyWentDown(Key::Back) || !IsInitialized) return false;
  const auto scenes = SceneTransitionManager::Instance();
  if (!scenes || !scenes->IsAvailableForTransition()) return false;

  if (const auto tutorial = VodOdoManager::Instance(); tutorial && tutorial->IsThereAVododoRequested()) {
    GameLog::LogWarning("Ignoring back button. Tutorial in progress!");
    return false;
  }
  if (const auto startUp = InitializationManager::Instance(); startUp && startUp->IsServerLoadingOverlayShowing()) {
    GameLog::Log("Server response waiting screen active, back button supressed");
    return false;
  }
  // A pop-up that is loading can neither take the key yet nor lose the screen beneath it.
  if (PopUps().IsAnyPopUpRequestedForLoadingNow()) return false;
  const auto popUp = PopUps().CurrentPopUpController;
  if (popUp && popUp->HandleBackButton()) {
    GameLog::Log("Back button request intercepted by current popup.");
    // The pop-up may have closed, and the other open screens would take the key for their own.
    Slot<Input>().ConsumeKey(Key::Back);
    return false;
  }
  // Several controllers can be alive and polling the same key, so only the one whose index is on
  // top answers. Availability is asked again because the pop-up's handler has run since the first
  // check. A screen without a model does not answer at all.
  return sceneModel && SceneIndex() == scenes->GetLastSceneIndexOnScreen() && scenes->IsAvailableForTransition();
}

void SceneController::OnBackTransition() {
  // A binding can call this without CanExecuteBackTransition having run, so the state is checked
  // here too.
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;

  if (PopUps().IsAnyActivePopUp()) {
    PopUps().CloseCurrentPopUp(true);
  } else if (Scenes().IsAnyAdditiveSceneActive()) {
    Scenes().CloseCurrentAdditiveScene();
  } else {
    Scenes().BackToLastScene();
  }
}

void SceneController::OnFocus() {
  ToggleCamerasOnOff(true);
  const auto highlights = HighlightManager::Instance();
  if (sceneModel && highlights) highlights->RequestHighlightSequence(sceneModel->sceneIndex, 0);
}

void SceneController::ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) {
  if (!IsInitialized) {
    GameLog::LogFormat("Trying to toggle cameras to state [{0}] on scene [{1}], which has not been initialized", state,
                       object->name);
    return;
  }

  _cameras.GatherIfNeeded(*this);
  for (const Ref<Camera>& camera : *_cameras.all) {
    const bool ignored = std::find(camerasToIgnore.begin(), camerasToIgnore.end(), camera) != camerasToIgnore.end();
    // The skip comes before StateAfterSwitch, so an ignored or top bar camera cannot become the
    // remembered one.
    if (ignored || camera->object->tag == TOP_BAR_CAMERA_TAG) continue;
    camera->SetEnabled(_cameras.StateAfterSwitch(camera, camera->IsEnabled(), state));
  }

  _canvases.GatherIfNeeded(*this);
  for (const Ref<Canvas>& canvas : *_canvases.all) {
    canvas->takesTaps = _canvases.StateAfterSwitch(canvas, canvas->takesTaps, state);
  }
}

// Reuses the list while every reference in it is alive, so components added later go unnoticed
// until one of the old ones is destroyed. A new list also forgets the remembered component. An
// empty list counts as complete and is kept.
template <class T>
void SceneController::Switchables<T>::GatherIfNeeded(const Component& root) {
  if (all && std::ranges::all_of(*all, [](const Ref<T>& each) { return bool(each); })) return;
  all = root.GetComponentsInChildren<T>();
  remembered = nullptr;
}

// The first component switched becomes the remembered one. If it was off when first switched off,
// false is stored and a later switch on leaves it off; if it was on, it comes back. The others
// simply follow `on`.
template <class T>
bool SceneController::Switchables<T>::StateAfterSwitch(const Ref<T>& component, bool current, bool on) {
  if (!remembered) {
    remembered = component;
    // One that is switched on here must not be switched off again by the next focus.
    rememberedState = current || on;
    return on;
  }
  return on && (component != remembered || rememberedState);
}

}  // namespace game
