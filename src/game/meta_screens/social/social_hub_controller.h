/*
 * Declares the social hub screen, its friend list and the pop-up that asks the player to connect
 * an account. The hub refers to the list and to the rewards panel, and its longer steps are
 * routines, which can go on after the call that started them. The pop-up gets its way back to the
 * hub through its scene model.
 */
#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace engine {
class Animator;
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class FriendInviteRewardsCanvasLogic;
class SocialHubController;
struct SocialFriend;
struct SocialHubSceneModel;

// One friend in the hub's list.
class FriendItemEntryLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const SocialFriend& friendData);
  void UpdateFriendAvatarImage(const std::string& facebookUserId);

 private:
  Ref<Text> _friendName;
  Ref<Image> _friendAvatar;
};

// The friends who play.
class FriendListCanvasLogic : public Component {
 public:
  void Describe(Fields& fields) override;
  // The list may still be filling when this returns, because the routine can run on over later
  // frames.
  void Init() { StartRoutine(DisplayFriends()); }

 private:
  Routine DisplayFriends();

  Ref<Text> _friendsAmountText;
  Ref<Object> _loadingCanvas;
  Ref<Object> _friendItemsContainer;
  Template _friendItemPrefab;
};

// The screen of the player's social account: friends, invites and their rewards.
class SocialHubController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnFocus() override;

  // Shows the panels, or asks the player to connect.
  void RefreshFriendsInfo();
  void ExecuteOnLoadAction();
  // The pop-up need not be on screen when this returns, since a routine adds it.
  void ShowFacebookConnectPopup() { StartRoutine(AddConnectPopup()); }
  void Login();
  void OnLogoutClick();
  void OnInviteClick();
  void OnRequestClick();
  void OnFollowClick();

 private:
  // OnStart cannot suspend itself, so whatever has to wait goes into a routine.
  void OnStart() override { StartRoutine(StartOnceShown()); }
  void OnDestroy() override;
  Wait UntilShown();
  Routine StartOnceShown();
  Routine AddConnectPopup();
  Routine RefreshOnceAnswered();
  void KeepConnection();

  Ref<Object> _contentLoading;
  Ref<Animator> _sceneAnimator;
  Ref<Button> _disconnectButton;
  Ref<FriendInviteRewardsCanvasLogic> _friendInviteRewardsUILogic;
  Ref<FriendListCanvasLogic> _friendListUILogic;
  std::shared_ptr<SocialHubSceneModel> _socialSceneModel;
};

struct FacebookInviteFriendsPopUpSceneModel : SceneModel {
  // Fixing the scene index here means that a caller cannot pair this model with another scene.
  FacebookInviteFriendsPopUpSceneModel() : SceneModel(SceneIndexEnum::FacebookInviteFriendsPopup) {}

  // Set by whoever creates the model; the constructor leaves it empty.
  Ref<SocialHubController> socialHubController;
};

// Asks the player to connect. Refusing closes the hub too.
class FacebookInviteFriendsPopUpController : public SceneController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  void OnBackTransition() override;
  void OnConnectClick();
  void OnCloseButtonClick();

 private:
  Ref<Button> _connectButton;
  std::shared_ptr<FacebookInviteFriendsPopUpSceneModel> _facebookSceneModel;
};

}  // namespace game
