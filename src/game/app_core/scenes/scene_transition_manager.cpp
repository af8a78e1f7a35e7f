/*
 * Runs screen changes as routines on one manager: a main scene that replaces the old one, and
 * additive screens that are merged into the active scene and tracked on a stack. An opening goes
 * from the engine's load through the bundle prefetch and InitSequence to Present. A closing takes
 * the entry off the stack, disposes of the screen, destroys its object and focuses what is then on
 * top. Two flags, for loading and for closing, are shared by these routines and tell the rest of
 * the game whether a transition may start.
 */
#include "game/app_core/scenes/scene_transition_manager.h"

#include "engine/base/clock.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/scenes/scene_special_behaviours.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_bundle_load_root.h"
#include "game/live_events/world/hide_show_on_mission_event_state.h"
#include "game/services/social/social_user_manager.h"

namespace game {
namespace {

// Lives in a Slot and not in the manager, so the static WaitingForAbLoad can read it without an
// instance.
struct BundlePrefetch {
  bool running = false;
};

// An asset is freed with its last user, and destroyed objects go at the end of the frame.
Wait UnusedAssetsReleased() { return NextFrame(); }

template <class T>
std::vector<Ref<T>> FindUnder(const std::vector<Ref<Object>>& roots) {
  std::vector<Ref<T>> found;
  for (const Ref<Object>& root : roots) {
    std::ranges::copy(root->GetComponentsInChildren<T>(Search::IncludeInactive), std::back_inserter(found));
  }
  return found;
}

}  // namespace

// A screen's steps run as routines of their own, so that one that fails does not leave a transition half done.

void SceneTransitionManager::OnAwake() {
  KeepAcrossLoads(object);
  StartRoutine(InitializeFirstScene());
}

// If the manager goes in the middle of a prefetch, the line that clears the flag may never run,
// and WaitingForAbLoad would stay true.
void SceneTransitionManager::BeforeOnDestroy() { Slot<BundlePrefetch>().running = false; }

// The first scene is already there, so nothing is loaded: this looks for its controller once a
// frame, then waits for the game to be ready. As InitSequence gets no model, the current index
// stays Max unless the screen sets a model of its own.
Routine SceneTransitionManager::InitializeFirstScene() {
  while (!(CurrentSceneController = GetSceneController(Slot<World>().ActiveScene()->Roots()))) co_await NextFrame();
  _previousSceneModel = nullptr;

  co_await WaitUntil(IsGameReady);
  // A local copy, since another load can replace the field during the waits below.
  const Ref<SceneController> controller = CurrentSceneController;
  if (!controller) {
    GameLog::LogWarning(
        "Unable to wait for game initialization for an invalid scene. Hiding loading screen and stoping coroutine...");
    HideLoadingScreen();
    co_return;
  }

  GameLog::Log("Game Initialization -> Scene name: " + controller->object->name);
  co_await StartRoutine(controller->InitSequence(nullptr));
  if (controller) SetCurrentSceneModel(controller->sceneModel);
  co_await Present(controller);
}

// The last steps of every opening, any of which may find that the screen has gone meanwhile.
Routine SceneTransitionManager::Present(Ref<SceneController> controller) {
  // The loading routines call EndLoad before they come here, so if _isLoading is set after this
  // wait, it belongs to a later load.
  if (controller) co_await StartRoutine(controller->OnPostLoading());
  // A main scene that is already being replaced leaves the loading screen to its successor.
  if (CurrentSceneController || !_isLoading) HideLoadingScreen();
  if (controller) controller->SceneShown();
}

// Every path that begins a load must reach EndLoad. Otherwise later main loads are dropped and
// queued screens wait forever.
void SceneTransitionManager::BeginLoad(SceneIndexEnum index) {
  _isLoading = true;
  _sceneIndexRequestedForLoading = index;
}

void SceneTransitionManager::EndLoad() {
  _isLoading = false;
  _sceneIndexRequestedForLoading = SceneIndexEnum::Max;
}

void SceneTransitionManager::LogAlreadyLoading() const {
  GameLog::Log("Already loading a scene! Scene: " + (_currentSceneModel ? EnumName(GetCurrentSceneIndex()) : ""));
}

RoutineHandle SceneTransitionManager::LoadSceneAsync(SceneIndexEnum sceneToLoad, std::shared_ptr<SceneModel> model) {
  return StartRoutine(LoadSceneRoutine(sceneToLoad, std::move(model)));
}

RoutineHandle SceneTransitionManager::BackToLastScene() {
  // The history is one step deep. Going back from B to A makes B the previous scene, so going back
  // again returns to B.
  return Reload(_previousSceneModel, "There's no previous scene!!");
}

RoutineHandle SceneTransitionManager::ResetScene() { return Reload(_currentSceneModel, "There's no current scene?!"); }

RoutineHandle SceneTransitionManager::Reload(const std::shared_ptr<SceneModel>& model, std::string_view errorIfNone) {
  // The same model object is handed on, not a copy, so anything the screen changed in it is still
  // there when it reopens.
  if (model) return LoadSceneAsync(model->sceneIndex, model);
  GameLog::LogError(errorIfNone);
  return nullptr;
}

Routine SceneTransitionManager::LoadSceneRoutine(SceneIndexEnum index, std::shared_ptr<SceneModel> model) {
  // No wait lies between this check and BeginLoad, so two requests in the same frame cannot both
  // get through.
  if (_isLoading) {
    LogAlreadyLoading();
    co_return;
  }
  BeginLoad(index);
  GameTrace::Log(index, model);
  if (const auto screen = LoadingScreen()) screen->ActivateLoadingLoop(true);
  const auto input = InputManager::Instance();
  input->DeactivateInput(false);
  const Stopwatch stopwatch = Stopwatch::StartNew();

  // The engine is asked only after the old screens are disposed of, since its load destroys them within a frame.
  if (CurrentSceneController && !IsMergeActive()) co_await StartRoutine(CurrentSceneController->OnDispose());
  // Cleared before the stacked screens are closed, so that closing the last of them does not focus
  // a main screen that is about to go.
  CurrentSceneController = nullptr;
  input->ResetEvents();
  while (IsAnyAdditiveSceneActive()) co_await CloseCurrentAdditiveSceneRoutine(false);

  const auto load = Slot<World>().LoadScene(EnumName(index), LoadMode::Single);
  co_await load;
  _previousSceneModel = _currentSceneModel;

  Ref<SceneController> controller;
  if (load && load->scene) {
    // The fetch is awaited before InitSequence, so the screen starts with its bundles requested
    // and waited for. The scene can go during that wait, which is why it is tested again.
    co_await PrefetchAssetBundles(load->scene, false, true);
    if (load->scene) controller = GetSceneController(load->scene->Roots());
    if (!controller) GameLog::Log("Current Scene Controller is null! Check the main scene object!");
  } else {
    GameLog::LogError("Cannot find the current loaded scene!!! Name: " + EnumName(index));
    co_await EndOfFrame();
  }

  if (controller) {
    CurrentSceneController = controller;
    GameLog::Log("Scene Transition clean process");
    co_await UnusedAssetsReleased();
    GameLog::Log("Scene Transition new controller's initSequence");
    // A Ref reads as null once its object is destroyed, and that can happen during any wait, so
    // the controller is tested anew after each one.
    if (controller) co_await StartRoutine(controller->InitSequence(model));
    // The model is read back from the controller, so whatever InitSequence kept becomes the
    // current one.
    if (controller) SetCurrentSceneModel(controller->sceneModel);
    GameLog::LogFormat("Scene is initialized! {0}, time elapsed: {1}", index, stopwatch.Elapsed());
    co_await EndOfFrame();
  }

  // A failed load arrives here too, with a null controller: the flag and the input are restored
  // and Present only hides the loading screen. Ending the load before Present lets OnPostLoading
  // and SceneShown open further screens.
  EndLoad();
  input->ActivateInput();
  co_await Present(controller);
}

RoutineHandle SceneTransitionManager::AddSceneAsync(SceneIndexEnum sceneToAdd, std::shared_ptr<SceneModel> model,
                                                    StackOptions options) {
  return StartRoutine(AddSceneRoutine(sceneToAdd, std::move(model), options));
}

RoutineHandle SceneTransitionManager::AddSceneAsync(std::shared_ptr<SceneModel> model, StackOptions options) {
  // The model is copied and not moved, because its index is read in the same argument list, whose
  // evaluation order is unspecified. It must not be null.
  return AddSceneAsync(model->sceneIndex, model, options);
}

Routine SceneTransitionManager::AddSceneRoutine(SceneIndexEnum index, std::shared_ptr<SceneModel> model,
                                                StackOptions options) {
  // Only a running load causes a drop. If a blocking screen or pop-up is open instead, the request
  // waits in the loop below even without queueLoad.
  if (_isLoading && !options.queueLoad) {
    LogAlreadyLoading();
    co_return;
  }
  const auto blockers = SceneSpecialBehaviours::Instance();
  while (_isLoading || !blockers->CanAddScene()) co_await EndOfFrame();

  // The loop above ends and the flag is set without a wait between them, so of several queued
  // requests one proceeds and the others see _isLoading again.
  BeginLoad(index);
  // Counted before the load starts, so a blocking screen already holds off others while it loads.
  // TakeOffStack undoes this later, or the failure branch below.
  blockers->OnSceneAdded(index);
  if (options.showServerLoadingOverlay) {
    GameLog::Log("[LOADER] ADD SCENE ASYNC BEFORE SHOW LOADING: ");
    InitializationManager::Instance()->ShowServerLoadingOverlay();
  }
  const auto load = Slot<World>().LoadScene(EnumName(index), LoadMode::Additive);
  GameTrace::Log(index, model, options.closeLastAdditiveScene, options.closeAllAdditiveScenes);
  const auto input = InputManager::Instance();
  // Input is switched on again at the end only if it was on here, so input that someone else had
  // switched off stays off.
  const bool inputWasActive = input->IsInputActive();
  if (inputWasActive) input->DeactivateInput(false);
  co_await load;

  const Ref<Scene> scene = load ? load->scene : nullptr;
  Ref<SceneController> controller;
  if (scene) {
    co_await PrefetchAssetBundles(scene, true, false);
    if (scene) controller = GetSceneController(scene->Roots());
    // The new screen is not on the stack yet, so only older ones are closed here.
    if (options.closeAllAdditiveScenes) {
      while (IsAnyAdditiveSceneActive()) co_await CloseCurrentAdditiveSceneRoutine(false);
    } else if (options.closeLastAdditiveScene && IsAnyAdditiveSceneActive()) {
      // Bypasses CloseCurrentAdditiveSceneRoutine, so the screen below gets no focus just before
      // the new one covers it.
      co_await RemoveSceneFromMemory(TakeOffStack(_additiveSceneStack.Peek()));
    }
    // From here on the screen has no scene of its own, which is why closing it means destroying
    // the controller's object. The roots had to be searched before this.
    if (scene) Slot<World>().MergeScenes(scene, Slot<World>().ActiveScene());
  }

  if (controller) {
    // Pushed before InitSequence, so the screen already counts as the top one while it
    // initialises.
    _additiveSceneStack.Push({controller, index});
    co_await StartRoutine(controller->InitSequence(model));
    if (controller) OnCurrentSceneChange(controller);
  } else {
    // No screen will ever undo these.
    blockers->OnSceneRemoved(index);
    if (options.showServerLoadingOverlay) InitializationManager::Instance()->HideServerLoadingOverlay();
  }

  if (inputWasActive) input->ActivateInput();
  EndLoad();
  if (IsAnyAdditiveSceneActive()) co_await Present(_additiveSceneStack.Peek().controller);
}

RoutineHandle SceneTransitionManager::CloseCurrentAdditiveScene() {
  return StartRoutine(CloseCurrentAdditiveSceneRoutine(true));
}

RoutineHandle SceneTransitionManager::CloseAdditiveScene(Ref<SceneController> controller, bool focusSceneBelow,
                                                         bool releaseAssets) {
  return StartRoutine(CloseAdditiveSceneRoutine(controller, focusSceneBelow, releaseAssets));
}

RoutineHandle SceneTransitionManager::CloseAllAditiveScenes() { return StartRoutine(CloseAllRoutine(true)); }

RoutineHandle SceneTransitionManager::CloseAllAditiveScenesNoFocus() { return StartRoutine(CloseAllRoutine(false)); }

// With A, B and C stacked, the first way focuses B, then A, then the main screen as each one above
// closes. The second focuses only the main screen, once the stack is empty.
Routine SceneTransitionManager::CloseAllRoutine(bool focusScenesBelow) {
  while (IsAnyAdditiveSceneActive()) {
    if (focusScenesBelow) {
      co_await CloseCurrentAdditiveSceneRoutine(false);
    } else {
      co_await CloseAdditiveSceneRoutine(_additiveSceneStack.Peek().controller, false, false);
    }
  }
}

Routine SceneTransitionManager::CloseCurrentAdditiveSceneRoutine(bool releaseAssets) {
  // A request made during another close is dropped here, whereas CloseAdditiveSceneRoutine goes on
  // after a frame.
  if (_isClosingAdditiveScene) {
    GameLog::LogWarning("Already closing another additive scene!");
    co_return;
  }
  _isClosingAdditiveScene = true;
  if (_isLoading) co_await NextFrame();

  if (IsAnyAdditiveSceneActive()) {
    co_await RemoveSceneFromMemory(TakeOffStack(_additiveSceneStack.Peek()));
    if (IsAnyAdditiveSceneActive()) {
      // The controller of the next entry may have been destroyed elsewhere. Such an entry cannot
      // take focus, so it leaves the stack, which also releases its count in
      // SceneSpecialBehaviours.
      if (const StackedScene top = _additiveSceneStack.Peek(); top.controller) {
        Focus(top.controller);
      } else {
        TakeOffStack(top);
        GameLog::LogError("Stacked Scene is null. Removing from stack.");
      }
    }
    // Tested separately and not as an else, because dropping a dead entry above can empty the
    // stack as well.
    if (!IsAnyAdditiveSceneActive()) Focus(CurrentSceneController);
  }

  if (releaseAssets) co_await UnusedAssetsReleased();
  _isClosingAdditiveScene = false;
}

Routine SceneTransitionManager::CloseAdditiveSceneRoutine(Ref<SceneController> controller, bool focusSceneBelow,
                                                          bool releaseAssets) {
  if (_isClosingAdditiveScene) co_await NextFrame();
  _isClosingAdditiveScene = true;
  if (_isLoading) co_await NextFrame();

  const StackedScene scene =
      _additiveSceneStack.Find([&](const StackedScene& each) { return each.controller == controller; });
  if (scene.controller.WasSet()) {
    co_await RemoveSceneFromMemory(TakeOffStack(scene));
    // Turning focusSceneBelow off spares only stacked screens: when the stack becomes empty, the
    // main screen is focused regardless.
    if (focusSceneBelow || !IsAnyAdditiveSceneActive()) Focus(GetLastSceneControllerOnScreen());
  }

  if (releaseAssets) co_await UnusedAssetsReleased();
  _isClosingAdditiveScene = false;
}

// The entry comes by value, because a reference into the stack could dangle once Remove has run.
// Its stored index lets the blocker count be released even when the controller is already
// destroyed.
Ref<SceneController> SceneTransitionManager::TakeOffStack(StackedScene scene) {
  _additiveSceneStack.Remove(scene);
  SceneSpecialBehaviours::Instance()->OnSceneRemoved(scene.index);
  return scene.controller;
}

// Accepts a controller that is null or already destroyed, and tests it again because it may go
// while OnDispose runs. The stack is left alone, so the routines here take the entry off first.
Routine SceneTransitionManager::RemoveSceneFromMemory(Ref<SceneController> controller) {
  if (controller) co_await StartRoutine(controller->OnDispose());
  if (controller) Destroy(controller->object);
}

void SceneTransitionManager::Focus(const Ref<SceneController>& controller) {
  if (!controller) return;
  // OnFocus is a plain call and not a routine of its own. An exception escaping from it would end
  // the closing routine with _isClosingAdditiveScene still set.
  Guarded("SceneController::OnFocus", [&] { controller->OnFocus(); });
  OnCurrentSceneChange(controller);
}

// Calls OnFocus directly and so does not raise OnCurrentSceneChange, as Focus does.
void SceneTransitionManager::RequestFocusOnLatestScene() {
  if (IsAnyAdditiveSceneActive()) {
    if (const auto top = _additiveSceneStack.Peek().controller) top->OnFocus();
  }
  if (CurrentSceneController) CurrentSceneController->OnFocus();
}

void SceneTransitionManager::ToggleLastSceneCamera(Ref<SceneController> caller, bool state) {
  const auto previous = GetPreviousSceneController();
  // With an empty stack the previous screen is the main one itself, so this test keeps it from
  // switching its own cameras.
  if (previous && previous != caller) previous->ToggleCamerasOnOff(state);
}

bool SceneTransitionManager::WaitingForAbLoad() { return Slot<BundlePrefetch>().running; }

Routine SceneTransitionManager::PrefetchAssetBundles(Ref<Scene> scene, bool showServerOverlay,
                                                     bool driveLoadingScreen) {
  const std::vector<Ref<Object>> roots = scene->Roots();
  // Leaves before the flag is set and the overlay shown, so there is nothing to undo.
  if (roots.empty()) co_return;
  Slot<BundlePrefetch>().running = true;
  // Done before the load roots are filtered, so whatever Init changes about which of them are
  // enabled is taken into account.
  for (const auto& dependent : FindUnder<HideShowOnMissionEventState>(roots)) {
    if (!dependent->initializeOnStart) dependent->Init();
  }

  GameLog::Log("[LOADER] SCENE TRANSITION BEFORE SHOW LOADING: ");
  const Ref<InitializationManager> overlay = showServerOverlay ? InitializationManager::Instance() : nullptr;
  if (overlay) {
    GameLog::Log("[LOADER] SCENE TRANSITION SHOW LOADING: ");
    overlay->ShowServerLoadingOverlay();
  }

  // The search covers inactive objects too; the filter then goes by IsEnabled alone.
  auto loadRoots = FindUnder<AssetBundleLoadRoot>(roots);
  std::erase_if(loadRoots, [](const auto& root) { return !root->IsEnabled(); });
  if (driveLoadingScreen && !loadRoots.empty() && LoadingScreen()) LoadingScreen()->ActivateLoadingLoop(true);
  for (const auto& root : loadRoots) {
    // A root can be destroyed while an earlier one is loading.
    if (!root) continue;
    // Started without being awaited, so it runs beside the load on the next line. The roots
    // themselves load one after another.
    StartRoutine(root->ForceInactiveABs());
    co_await StartRoutine(root->LoadAllRootABs(driveLoadingScreen));
  }

  Slot<BundlePrefetch>().running = false;
  GameLog::Log("[LOADER] SCENE TRANSITION BEFORE HIDE LOADING: ");
  if (overlay) {
    GameLog::Log("[LOADER] SCENE TRANSITION HIDE LOADING: ");
    overlay->HideServerLoadingOverlay();
  }
}

// The model is stored before the event is raised, so listeners that ask for the current index get
// the new one.
void SceneTransitionManager::SetCurrentSceneModel(std::shared_ptr<SceneModel> model) {
  _currentSceneModel = std::move(model);
  OnCurrentSceneChange(CurrentSceneController);
}

SceneIndexEnum SceneTransitionManager::GetCurrentSceneIndex() const {
  return _currentSceneModel ? _currentSceneModel->sceneIndex : SceneIndexEnum::Max;
}

// Compares the index in the controller's model, not the one stored in the entry, so a destroyed
// screen or one without a model is not found.
bool SceneTransitionManager::IsSceneIndexOnAdditiveStack(SceneIndexEnum index) const {
  return std::ranges::any_of(_additiveSceneStack, [index](const StackedScene& each) {
    return each.controller && each.controller->SceneIndex() == index;
  });
}

Ref<SceneController> SceneTransitionManager::GetLastSceneControllerOnScreen() const {
  return IsAnyAdditiveSceneActive() ? _additiveSceneStack.Peek().controller : CurrentSceneController;
}

// The main screen's index comes from the stored model and so outlives its controller, while a
// stacked screen's is read from the live controller.
SceneIndexEnum SceneTransitionManager::GetLastSceneIndexOnScreen() const {
  if (!IsAnyAdditiveSceneActive()) return GetCurrentSceneIndex();
  const auto top = GetLastSceneControllerOnScreen();
  return top ? top->SceneIndex() : SceneIndexEnum::Max;
}

Ref<SceneController> SceneTransitionManager::GetLastSceneControllerOnScreenOfType(SceneIndexEnum index) const {
  for (const StackedScene& each : _additiveSceneStack) {
    if (each.controller && each.controller->SceneIndex() == index) return each.controller;
  }
  return CurrentSceneController && CurrentSceneController->SceneIndex() == index ? CurrentSceneController : nullptr;
}

// With A, B and C stacked, the count is 3 and entry 1, B, is returned. With one stacked screen or
// none it is the main one.
Ref<SceneController> SceneTransitionManager::GetPreviousSceneController() const {
  const int count = _additiveSceneStack.Count();
  return count < 2 ? CurrentSceneController : _additiveSceneStack[count - 2].controller;
}

// If several roots hold a controller, the first in the given order wins. Null means none was
// found, which the first scene's routine takes as a reason to look again in the next frame.
Ref<SceneController> SceneTransitionManager::GetSceneController(const std::vector<Ref<Object>>& rootObjects) {
  for (const Ref<Object>& root : rootObjects) {
    if (const auto controller = root->GetComponentInChildren<SceneController>()) return controller;
  }
  return nullptr;
}

bool SceneTransitionManager::IsSceneLoaded(std::string_view sceneName) {
  return bool(Slot<World>().FindScene(sceneName));
}

// Stacked screens are merged into the active scene, so their own names do not count here.
bool SceneTransitionManager::IsLastScene(std::string_view sceneName) {
  return Slot<World>().ActiveScene()->name == sceneName;
}

}  // namespace game
