#pragma once

#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/singleton.h"
#include "game/app_core/util/indexed_stack.h"

namespace game {

// Where the player was before a surgery or a nursery level, so that the hospital can reopen it.
NAMED_ENUM(MenuBeforeOperationEnum, None, Narrative, Missions, Surgeries, Disaster);

// How a screen is stacked.
struct StackOptions {
  bool closeLastAdditiveScene = false;
  bool closeAllAdditiveScenes = false;
  bool queueLoad = false;
  // The overlay is left for the opened screen to hide.
  bool showServerLoadingOverlay = false;
};

// Opens and closes screens: one main scene, and a stack of screens over it.
// An operation that answers a RoutineHandle starts at once and runs on the manager; `co_await` it to wait for its end.
class SceneTransitionManager : public Singleton<SceneTransitionManager> {
 public:
  // Replaces the main scene and everything over it. Dropped while another load runs.
  RoutineHandle LoadSceneAsync(SceneIndexEnum sceneToLoad, std::shared_ptr<SceneModel> model);
  RoutineHandle BackToLastScene();
  // Loads the main scene again with its model.
  RoutineHandle ResetScene();

  // Stacks a screen. While another load runs it is dropped, unless it is to be queued.
  RoutineHandle AddSceneAsync(SceneIndexEnum sceneToAdd, std::shared_ptr<SceneModel> model, StackOptions options = {});
  RoutineHandle AddSceneAsync(std::shared_ptr<SceneModel> model, StackOptions options = {});
  RoutineHandle CloseCurrentAdditiveScene();
  RoutineHandle CloseAdditiveScene(Ref<SceneController> controller, bool focusSceneBelow = true,
                                   bool releaseAssets = true);
  RoutineHandle CloseAllAditiveScenes();
  RoutineHandle CloseAllAditiveScenesNoFocus();
  // Runs the screen's OnDispose, then destroys its object.
  Routine RemoveSceneFromMemory(Ref<SceneController> controller);

  // Switches the cameras of the screen below the top one, unless that is the caller.
  void ToggleLastSceneCamera(Ref<SceneController> caller, bool state);
  // Focuses the top stacked screen, if any, and then the main one.
  void RequestFocusOnLatestScene();

  bool IsLoading() const { return _isLoading; }
  bool IsClosingAdditiveScene() const { return _isClosingAdditiveScene; }
  bool IsAvailableForTransition() const { return !_isLoading && !_isClosingAdditiveScene; }
  bool IsAnyAdditiveSceneActive() const { return _additiveSceneStack.Count() > 0; }
  bool IsSceneIndexOnAdditiveStack(SceneIndexEnum index) const;

  // "Current" is the main scene; "last on screen" is the top stacked screen, or the main one if there is none.
  SceneIndexEnum GetCurrentSceneIndex() const;
  bool IsCurrentSceneIndex(SceneIndexEnum index) const { return GetCurrentSceneIndex() == index; }
  const std::shared_ptr<SceneModel>& CurrentSceneModel() const { return _currentSceneModel; }
  // Also raises OnCurrentSceneChange.
  void SetCurrentSceneModel(std::shared_ptr<SceneModel> model);
  Ref<SceneController> GetLastSceneControllerOnScreen() const;
  SceneIndexEnum GetLastSceneIndexOnScreen() const;
  // The oldest stacked screen of that index, else the main one if it has it.
  Ref<SceneController> GetLastSceneControllerOnScreenOfType(SceneIndexEnum index) const;
  // The screen just below the top one.
  Ref<SceneController> GetPreviousSceneController() const;

  bool IsAnySceneRequestedForLoadingNow() const { return _sceneIndexRequestedForLoading != SceneIndexEnum::Max; }
  bool IsSceneRequestedForLoadingNow(SceneIndexEnum index) const { return _sceneIndexRequestedForLoading == index; }
  SceneIndexEnum GetCurrentIndexRequestedForLoading() const { return _sceneIndexRequestedForLoading; }

  static Ref<SceneController> GetSceneController(const std::vector<Ref<Object>>& rootObjects);
  static bool IsSceneLoaded(std::string_view sceneName);
  // Whether the first loaded scene has this name.
  static bool IsLastScene(std::string_view sceneName);

  // Fetches the asset bundles that a newly loaded screen or pop-up needs.
  Routine PrefetchAssetBundles(Ref<Scene> scene, bool showServerOverlay, bool driveLoadingScreen);
  // Whether such a fetch is under way.
  static bool WaitingForAbLoad();

  // Raised when a screen has been initialised or is on top again.
  Event<Ref<SceneController>> OnCurrentSceneChange;
  Ref<SceneController> CurrentSceneController;
  MenuBeforeOperationEnum menuBeforeOperation = MenuBeforeOperationEnum::None;

 protected:
  void OnAwake() override;
  void BeforeOnDestroy() override;

 private:
  // The index is kept beside the controller, which may be destroyed behind the manager's back.
  struct StackedScene {
    bool operator==(const StackedScene&) const = default;
    Ref<SceneController> controller;
    SceneIndexEnum index = SceneIndexEnum::Max;
  };

  Routine InitializeFirstScene();
  Routine LoadSceneRoutine(SceneIndexEnum index, std::shared_ptr<SceneModel> model);
  Routine AddSceneRoutine(SceneIndexEnum index, std::shared_ptr<SceneModel> model, StackOptions options);
  Routine CloseCurrentAdditiveSceneRoutine(bool releaseAssets);
  Routine CloseAdditiveSceneRoutine(Ref<SceneController> controller, bool focusSceneBelow, bool releaseAssets);
  Routine CloseAllRoutine(bool focusScenesBelow);
  Routine Present(Ref<SceneController> controller);
  RoutineHandle Reload(const std::shared_ptr<SceneModel>& model, std::string_view errorIfNone);
  Ref<SceneController> TakeOffStack(StackedScene scene);
  void Focus(const Ref<SceneController>& controller);
  void BeginLoad(SceneIndexEnum index);
  void EndLoad();
  void LogAlreadyLoading() const;

  bool _isLoading = false;
  bool _isClosingAdditiveScene = false;
  std::shared_ptr<SceneModel> _currentSceneModel;
  std::shared_ptr<SceneModel> _previousSceneModel;
  SceneIndexEnum _sceneIndexRequestedForLoading = SceneIndexEnum::Max;
  IndexedStack<StackedScene> _additiveSceneStack;
};

inline SceneTransitionManager& Scenes() { return *SceneTransitionManager::Instance(); }

// Waits until no screen is loading or closing.
inline Wait TransitionsOver() {
  return WaitUntil([] { return Scenes().IsAvailableForTransition(); });
}

}  // namespace game
