/*
 * Opens the intro scene once the SDK is initialised and no merge is active, and restarts the game
 * by tearing down and rebuilding its managers. A restart runs as one routine whose steps depend on
 * their order: stop listening, lock merges, move to an idle scene, destroy the managers, create
 * new ones, wait for the same dependencies as a first start, then load the intro.
 */
#include "game/app_core/startup/game_initializer.h"

#include "engine/storage/preferences.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/splash/hospital_splash_screens.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/services/social/social_user_manager.h"

namespace game {

void GameInitializer::Describe(Fields& fields) {
  Singleton::Describe(fields);
  fields.Add("introScene", IntroScene);
}

void GameInitializer::OnStart() {
  GameTrace::Log();
  StartRoutine(StartGame());
}

Routine GameInitializer::StartGame() {
  co_await WaitForInitializationDependencies();
  Slot<World>().LoadScene(IntroScene);
}

Routine GameInitializer::WaitForInitializationDependencies() {
  // Cleared first because a restart runs this again while the flag is still true from the first
  // start.
  LoadedGameDependencies = false;
  co_await WaitUntil([] {
    const auto sdk = VorluSDKInitializer::Instance();
    return sdk && sdk->VorluSDKInitialized && !IsMergeActive();
  });
  co_await EndOfFrame();
  LoadedGameDependencies = true;
}

void GameInitializer::RestartGame(bool deleteLocalSave) { StartRoutine(RestartGameCoroutine(deleteLocalSave)); }

Routine GameInitializer::RestartGameCoroutine(bool deleteLocalSave) {
  GameTrace::Log(deleteLocalSave, IsMergeActive());
  // The flag is cleared only near the end of this routine, so a second request during a restart
  // returns here before touching anything.
  if (_onRestart) co_return;
  _onRestart = true;
  GameData::StopListening();
  HospitalSplashScreens::UnsubscribeToSceneChangeEvents();
  HospitalSplashScreens::UnsubscribeFromVorluSplashSDKEvents();
  co_await WaitWhile(IsMergeActive);

  const auto social = SocialUserManager::Instance();
  social->LockMerge = true;
  // The load is started without being awaited. The wait below covers both the arrival of the
  // manager and its loading screen.
  if (!InitializationManager::Instance()) StartRoutine(SingletonManagerSceneLogic::LoadSingletonScene());
  co_await WaitUntil([] {
    const auto initialization = InitializationManager::Instance();
    return initialization && initialization->LoadingScreenIsReady;
  });
  co_await TransitionsOver();
  co_await Scenes().LoadSceneAsync(SceneIndexEnum::InitializationIdle, nullptr);

  const auto sdk = VorluSDKInitializer::Instance();
  if (deleteLocalSave) Preferences::DeleteKey("localSave");
  sdk->DestroyInitialManagers();
  DestroySingletonsPreparingForReset();
  co_await EndOfFrame();
  // New managers are created only after the old one is gone, as a lookup would otherwise still
  // return the old instance.
  co_await WaitWhile([] { return bool(InitializationManager::Instance()); });

  sdk->InstanceInitialManagers();
  StartRoutine(sdk->ReinitializeWaitForUserData());
  GameData::StartListening();
  // The lock opens just long enough for a pending merge to start. The dependency wait that follows
  // then lasts until no merge is active.
  social->LockMerge = false;
  social->TryStartPendingMerge();
  social->LockMerge = true;
  co_await WaitForInitializationDependencies();

  sdk->DestroyInitialManagers();
  co_await EndOfFrame();
  co_await Slot<World>().LoadScene(EnumName(SceneIndexEnum::Intro));
  sdk->InstanceInitialManagers();
  _onRestart = false;
  social->LockMerge = false;
  social->OnReload = false;
}

void GameInitializer::DestroySingletonsPreparingForReset() {
  if (const auto managers = SingletonManagerSceneLogic::Instance(); managers && managers->SingletonManagerObject) {
    // Routines are stopped before the object is destroyed, so none of them resumes during the
    // teardown.
    for (const auto& component : managers->GetComponentsInChildren<Component>()) component->StopAllRoutines();
    Destroy(managers->SingletonManagerObject);
    // One of them may have been stopped before it could hide the overlay.
    VorluSDKInitializer::Instance()->ResetServerLoadingOverlay();
  }
  HospitalPresenter::Reset();
}

void SingletonManagerSceneLogic::Describe(Fields& fields) {
  Singleton::Describe(fields);
  fields.Add("_singletonManagerObject", SingletonManagerObject);
}

Routine SingletonManagerSceneLogic::LoadSingletonScene() {
  // Two callers may ask before the scene has arrived; there must be only one set of managers.
  struct SharedLoad {
    std::shared_ptr<SceneLoad> load;
  };
  std::shared_ptr<SceneLoad>& load = Slot<SharedLoad>().load;
  // A load in progress is shared, but a finished one is not reused, so the scene can be loaded
  // afresh after a restart destroyed its managers.
  if (!load || load->IsDone()) {
    load = Slot<World>().LoadScene(EnumName(SceneIndexEnum::SingletonManagerScene), LoadMode::Additive);
  }
  co_await load;
}

}  // namespace game
