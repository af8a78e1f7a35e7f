/*
 * Settles a conflict between the device's save and the account's by letting the player choose one.
 * A reported conflict is stored, and TryPerformMerge starts it as soon as merging is not locked.
 * The game is then moved to an idle scene, the pop-up offers both saves, and the choice goes to
 * the SDK under a time limit. Success either lets the start-up carry on or reloads the game; no
 * answer in time offers the choice again. `_requireMerge` and `MergeActive` stay set until
 * success.
 */
#include "engine/storage/preferences.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/game_initializer.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/consistency/profile_data.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/cross_device/cross_device_warning_pop_up.h"
#include "game/profile/profile_manager.h"
#include "game/services/social/social_user_manager.h"

namespace game {

namespace {

bool IsActiveScene(SceneIndexEnum index) {
  const Ref<Scene> scene = Slot<World>().ActiveScene();
  return scene && scene->name == EnumName(index);
}

bool IsOnInitializationScenes() {
  return IsActiveScene(SceneIndexEnum::VorluSDKInitializer) || IsActiveScene(SceneIndexEnum::SceneLoader);
}

bool IsOnIdleScene() { return IsActiveScene(SceneIndexEnum::InitializationIdle); }

// False while there is no transition manager, so waiting on this also waits for the manager.
bool IsBetweenTransitions() {
  const auto transitions = SceneTransitionManager::Instance();
  return transitions && transitions->IsAvailableForTransition();
}

}  // namespace

void SocialUserManager::OnVorluUserDataSyncError() { Nexaro::Instance()->RequestUserData(); }

void SocialUserManager::OnVorluUserDataMergeConflict(const MergeConflictData& localDataMergeData,
                                                     const MergeConflictData& remoteDataMergeData) {
  // Further reports are ignored until the first conflict is solved, so the saves on offer cannot
  // change under the player. The data is copied because the choice comes much later.
  if (_requireMerge) return;
  _requireMerge = true;
  LocalMergeData = std::make_shared<MergeConflictData>(localDataMergeData);
  RemoteMergeData = std::make_shared<MergeConflictData>(remoteDataMergeData);
  TryPerformMerge();
}

void SocialUserManager::TryStartPendingMerge() { TryPerformMerge(); }

void SocialUserManager::TryPerformMerge() {
  // A conflict that arrives under LockMerge stays required, and TryStartPendingMerge can start it
  // later. MergeActive prevents a second routine.
  if (LockMerge || !_requireMerge || MergeActive) return;
  MergeActive = true;
  VorluEventsListener::Instance()->ResetUserDataAvailable();
  if (ProfileManagerInitialized()) SaveProfile();
  StartRoutine(TriggerMergeConflict());
}

Routine SocialUserManager::TriggerMergeConflict() {
  // A merge was already solved during this start-up, so a new conflict waits until the game is
  // ready.
  if (_solvedOnInitialization) {
    co_await WaitUntil(IsGameReady);
    _solvedOnInitialization = false;
  }
  co_await WaitUntil([] { return bool(SceneTransitionManager::Instance()); });
  if (Scenes().CurrentSceneController) co_await WaitUntil(IsBetweenTransitions);
  // Listening starts again when the merge has succeeded.
  GameData::StopListening();
  co_await StartMergeConflictIsolation();
}

// Parks the game in the idle scene without its managers, so that nothing changes while the player chooses.
Routine SocialUserManager::StartMergeConflictIsolation() {
  // These scenes need no move to the idle scene, so the pop-up can show at once.
  if (IsOnInitializationScenes() || IsOnIdleScene()) co_return ShowMergeConflictPopUp();
  if (!InitializationManager::Instance()) CoroutineUtils::Start(SingletonManagerSceneLogic::LoadSingletonScene());
  co_await WaitUntil(
      [] { return InitializationManager::Instance() && InitializationManager::Instance()->LoadingScreenIsReady; });
  co_await WaitUntil(IsBetweenTransitions);
  co_await Scenes().LoadSceneAsync(SceneIndexEnum::InitializationIdle,
                                   std::make_shared<SceneModel>(SceneIndexEnum::InitializationIdle));
  VorluSDKInitializer::Instance()->DestroyInitialManagers();
  GameInitializer::DestroySingletonsPreparingForReset();
  // Waits for the old managers to be gone before new ones are made, as both sets would otherwise
  // exist together.
  co_await WaitWhile([] { return bool(InitializationManager::Instance()); });
  VorluSDKInitializer::Instance()->InstanceInitialManagers();
  ShowMergeConflictPopUp();
}

void SocialUserManager::ShowMergeConflictPopUp() {
  auto model = std::make_shared<CrossDeviceWarningPopUpModel>();
  model->onAcceptAction = {this, &SocialUserManager::OnKeepLocalClick};
  model->onDeclineAction = {this, &SocialUserManager::OnKeepRemoteClick};
  PopUps().ShowPopUp(model);
}

void SocialUserManager::OnKeepLocalClick() { MergeUserData(*LocalMergeData, MergeConflict::Local); }

void SocialUserManager::OnKeepRemoteClick() { MergeUserData(*RemoteMergeData, MergeConflict::Remote); }

void SocialUserManager::MergeUserData(const MergeConflictData& data, const std::string& mergeType) {
  // A running time limit means that a choice has been sent and is unanswered, so a second click
  // does nothing.
  if (_mergeTimeOut.IsRunning()) return;
  InputManager::Instance()->DeactivateInput();
  VorluSDKInitializer::Instance()->ShowServerLoadingOverlay();
  Nexaro::Instance()->MergeUserData(ToJson(data).Dump(), mergeType);
  if (const auto popUp = PopUps().CurrentPopUpController) popUp->ToggleActionButtons(false);
  _wasLocalMerge = mergeType == MergeConflict::Local;
  _mergeTimeOut = StartRoutine(OfferMergeAgainIfUnanswered());
}

Routine SocialUserManager::OfferMergeAgainIfUnanswered() {
  co_await WaitRealSeconds(_answerTimeLimit);
  OfferMergeAgain();
}

// Input and buttons come back, and the stored saves are kept so that either can be chosen again.
// Without a choice in flight this does nothing.
void SocialUserManager::OfferMergeAgain() {
  if (!_mergeTimeOut.IsRunning()) return;
  EndWaitForMerge();
  if (const auto choice = PopUps().GetPopupControllerOfType(PopUpSceneIndex::CrossDeviceSyncPopUp)) {
    choice->ToggleActionButtons(true);
  } else {
    ShowMergeConflictPopUp();
  }
  ShowConnectionError();
}

void SocialUserManager::EndWaitForMerge() {
  // Input and overlay are restored only if a wait is running, so one call to MergeUserData is
  // undone once.
  if (!_mergeTimeOut.IsRunning()) return;
  _mergeTimeOut.Stop();
  InputManager::Instance()->ActivateInput();
  VorluSDKInitializer::Instance()->HideServerLoadingOverlay();
}

void SocialUserManager::OnVorluUserDataMergeSuccessful() {
  // Does nothing if the time limit ran out before this answer came. The rest still applies.
  EndWaitForMerge();
  PopUps().CloseCurrentPopUp();
  if (const auto profileManager = ProfileManager::Instance()) profileManager->ProfileSave = true;
  if (OnReload || IsOnInitializationScenes()) {
    // The profile is about to be loaded, and the device's save would win over an older one of the account.
    if (!_wasLocalMerge) Preferences::DeleteKey(ProfileManager::kLocalSaveKey);
    GameData::StartListening();
    _solvedOnInitialization = true;
  } else {
    ReloadApp(/*deleteLocalSave=*/!_wasLocalMerge);
  }
  // Cleared last, because the steps above still read `_wasLocalMerge`.
  _wasLocalMerge = _requireMerge = MergeActive = false;
  LocalMergeData = RemoteMergeData = nullptr;
}

// Restarts the running game, or only resets its managers if the game has not got that far.
// OnReload blocks a second reload; it stays set after a restart but is cleared here after a mere
// reset.
void SocialUserManager::ReloadApp(bool deleteLocalSave) {
  if (OnReload) return;
  OnReload = true;
  if (deleteLocalSave) {
    // The backend's user has just changed, and no commit may hold the new user with the old one's hospital.
    SetProfileSave(false);
    Preferences::DeleteKey(ProfileManager::kLocalSaveKey);
  }
  if (GameInitializer::Instance() && !IsOnInitializationScenes()) {
    GameInitializer::Instance()->RestartGame(deleteLocalSave);
    ProfileData::HandleInconsistencies();
    return;
  }
  GameData::StartListening();
  GameInitializer::DestroySingletonsPreparingForReset();
  OnReload = false;
}

void SocialUserManager::OnKeepPlayingClick() {
  // Turns saving back on before a reload that keeps the device's save.
  SetProfileSave(true);
  ReloadApp(false);
}

bool IsMergeActive() {
  const auto accounts = SocialUserManager::Instance();
  return accounts && accounts->MergeActive;
}

}  // namespace game
