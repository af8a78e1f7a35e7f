/*
 * Drives the social hub, with its friend list, invite prizes and login, and the popup that asks
 * the player to connect. Once the hub is shown, RefreshFriendsInfo either fills both panels or,
 * without a login, asks for the connection. The popup holds a reference to the hub and calls its
 * Login, and when that has been answered the hub runs the same refresh again. Logging out goes
 * through a question and ends in a reload of the app.
 */
#include "game/meta_screens/social/social_hub_controller.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/social/friend_invite_rewards.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/services/social/facebook_manager.h"
#include "game/services/social/social_user_manager.h"

namespace game {

namespace {

// Uses nothing of the hub, so it can finish after the scenes have been closed. The reload comes
// last, so that it starts with the player logged out and the data and flags reset.
void Disconnect() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  PopUps().CloseCurrentPopUp();
  SocialUserManager::Logout();
  Scenes().CloseAllAditiveScenes();
  Nexaro::Instance()->ResetData();
  VorluEventsListener::Instance()->ResetGameStateFlags();
  SocialUserManager::Instance()->ReloadApp(true);
}

}  // namespace

void FriendItemEntryLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _friendName, _friendAvatar);
}

void FriendItemEntryLogic::Init(const SocialFriend& friendData) {
  _friendName->SetText(friendData.name);
  UpdateFriendAvatarImage(friendData.facebookUserId);
}

void FriendItemEntryLogic::UpdateFriendAvatarImage(const std::string& facebookUserId) {
  const auto show = [this](PicturePtr picture) {
    // A null picture leaves the avatar that the entry already shows.
    if (picture) _friendAvatar->SetPicture(picture);
  };
  SocialUserManager::Instance()->GetSocialPicture(facebookUserId, {this, show});
}

void FriendListCanvasLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _friendsAmountText, _loadingCanvas, _friendItemsContainer, _friendItemPrefab);
}

Routine FriendListCanvasLogic::DisplayFriends() {
  const auto social = SocialUserManager::Instance();
  _loadingCanvas->SetActive(true);
  social->FetchFriendsPlaying(false);
  // The manager fetches in the background and raises this flag, so the list is not read before it
  // is set.
  co_await WaitUntil([social] { return social->FriendListFetchDone; });
  _friendsAmountText->SetText(std::to_string(social->FriendList.size()));
  _friendItemsContainer->SetActive(!social->FriendList.empty());
  // The list can be shown more than once, for instance after a login, and the old rows would
  // otherwise stay above the new ones.
  Constants::RemoveAllChildren(_friendItemsContainer);
  for (const SocialFriend& each : social->FriendList)
    Instantiate<FriendItemEntryLogic>(_friendItemPrefab, _friendItemsContainer)->Init(each);
  _loadingCanvas->SetActive(false);
}

void SocialHubController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _contentLoading, _sceneAnimator, _disconnectButton, _friendInviteRewardsUILogic, _friendListUILogic);
  METHODS(fields, OnLogoutClick, OnInviteClick, OnRequestClick, OnFollowClick);
}

Routine SocialHubController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  // The loading cover stays up and the animator off until RefreshFriendsInfo finds the player
  // connected.
  _contentLoading->SetActive(true);
  _sceneAnimator->SetEnabled(false);
  sceneModel = model;
  _socialSceneModel = std::dynamic_pointer_cast<SocialHubSceneModel>(model);
  IsInitialized = true;
}

// Waits for two things: the model has been taken in, and the scene manager is free for another
// transition.
Wait SocialHubController::UntilShown() {
  return WaitUntil([this] { return IsInitialized && Scenes().IsAvailableForTransition(); });
}

Routine SocialHubController::StartOnceShown() {
  co_await UntilShown();
  RefreshFriendsInfo();
  ExecuteOnLoadAction();
}

void SocialHubController::OnFocus() {
  SceneController::OnFocus();
  ExecuteOnLoadAction();
}

void SocialHubController::OnDestroy() {
  // Clears the pause when the hub goes away, so that it does not outlast the screen. The check
  // allows for the manager having gone first.
  if (const auto social = SocialUserManager::Instance()) social->IsFriendListRefreshPaused = false;
}

void SocialHubController::ExecuteOnLoadAction() {
  // An action supplied with the model replaces the usual setup of the top bar, it does not add to
  // it.
  if (_socialSceneModel && _socialSceneModel->OnLoadAction) return _socialSceneModel->OnLoadAction();
  if (!ActiveHospital()) return;
  const auto bar = PlayerTopBarLogic::Instance();
  bar->ToggleHospitalInfo(false);
  bar->ToggleReputationInfo(false);
  bar->ToggleTrainingCardsInfoOnly(false);
}

// Runs when the hub is first shown and again after a login attempt. Without a connection it
// returns early, so both panels stay hidden and the loading cover stays up behind the request to
// connect.
void SocialHubController::RefreshFriendsInfo() {
  const bool connected = SocialUserManager::IsLoggedIn();
  _friendListUILogic->SetActive(connected);
  _friendInviteRewardsUILogic->SetActive(connected);
  if (!connected) return ShowFacebookConnectPopup();
  _friendListUILogic->Init();
  _friendInviteRewardsUILogic->Init();
  _contentLoading->SetActive(false);
  _sceneAnimator->SetEnabled(true);
}

Routine SocialHubController::AddConnectPopup() {
  const auto model = std::make_shared<FacebookInviteFriendsPopUpSceneModel>();
  // The popup needs this reference to start the login on the hub.
  model->socialHubController = this;
  // Adding a scene is itself a transition, so it waits until none is running.
  co_await UntilShown();
  Scenes().AddSceneAsync(model);
}

void SocialHubController::Login() {
  _contentLoading->SetActive(true);
  CoroutineUtils::Start(SocialUserManager::Login({this, [this] { StartRoutine(RefreshOnceAnswered()); }}, false));
}

// The social login has ended, but the player is connected only once the backend has taken it.
Routine SocialHubController::RefreshOnceAnswered() {
  co_await WaitWhile(SocialUserManager::InLoginProcess);
  // Checks the login afresh, so an attempt that failed leads back to the request to connect.
  RefreshFriendsInfo();
}

void SocialHubController::OnLogoutClick() {
  // Keeps a second tap from opening the question twice.
  _disconnectButton->interactable = false;
  const auto model = std::make_shared<SmallPopUpModel>();
  model->is2ButtonsDisplay = true;
  model->titleTextKey = "InviteFriends/FB_DisconnectAlert_Title";
  model->secondaryTitleKey = "InviteFriends/FB_DisconnectAlert_Secondary_Title";
  model->descriptionTextKey = "InviteFriends/FB_DisconnectAlert_Description";
  model->buttonAcceptTextKey = "InviteFriends/FB_DisconnectAlert_Accept_Text";
  model->buttonDeniedTextKey = "InviteFriends/FB_DisconnectAlert_Decline_Text";
  model->onAcceptAction = [] { Disconnect(); };
  model->onDeclineAction = {this, &SocialHubController::KeepConnection};
  // The back key closes the question without declining it.
  model->onForceCloseAction = {this, [this] { _disconnectButton->interactable = true; }};
  PopUps().ShowPopUp(model);
}

void SocialHubController::KeepConnection() {
  PlaySound(AudioEventsType::ButtonCancel);
  PopUps().CloseCurrentPopUp();
}

void SocialHubController::OnInviteClick() { SocialUserManager::Invite(); }

void SocialHubController::OnRequestClick() { SocialUserManager::Request(); }

void SocialHubController::OnFollowClick() { FacebookManager::Instance()->OnFacebookLike(); }

void FacebookInviteFriendsPopUpController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _connectButton);
  METHODS(fields, OnConnectClick, OnCloseButtonClick);
}

Routine FacebookInviteFriendsPopUpController::InitSequence(std::shared_ptr<SceneModel> model) {
  _facebookSceneModel = std::dynamic_pointer_cast<FacebookInviteFriendsPopUpSceneModel>(model);
  co_await SceneController::InitSequence(model);
  // Enabled only after the base has finished its setup, so that a tap cannot start a login before
  // then.
  _connectButton->interactable = true;
}

void FacebookInviteFriendsPopUpController::OnBackTransition() {
  // While a popup is open, going back is left to the base alone, and the additive scenes stay.
  if (PopUps().IsAnyActivePopUp()) return SceneController::OnBackTransition();
  SceneController::OnBackTransition();
  OnCloseButtonClick();
}

void FacebookInviteFriendsPopUpController::OnConnectClick() {
  _connectButton->interactable = false;
  _facebookSceneModel->socialHubController->Login();
  // Calls the base on purpose. This class's own override would also close the additive scenes,
  // while here only the popup should go and the hub has to stay for the login's answer.
  SceneController::OnBackTransition();
}

// Declining to connect closes the additive scenes together, not just this popup.
void FacebookInviteFriendsPopUpController::OnCloseButtonClick() { Scenes().CloseAllAditiveScenes(); }

}  // namespace game
