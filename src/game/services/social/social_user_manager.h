#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"
#include "providers/social_network.h"

namespace game {

struct MergeConflictData;
struct SocialUser;

// A friend who plays the game.
struct SocialFriend {
  std::string facebookUserId;
  std::string name;
};

// Ties the player's social account to the game: login, the merge of two copies of the user data, friends and invites.
// It outlives a restart of the game.
class SocialUserManager : public Singleton<SocialUserManager> {
 public:
  void Describe(Fields& fields) override;

  static bool IsLoggedIn();
  static bool InLoginProcess();
  static bool ProfileManagerInitialized();
  // `onLoginFinished` runs when the social login ends, however it ends.
  static Routine Login(Action onLoginFinished = {}, bool logoutBefore = false);
  static void Logout();

  // Runs a merge that `LockMerge` held back.
  void TryStartPendingMerge();
  // Restarts the game, unless a restart is under way.
  void ReloadApp(bool deleteLocalSave);
  void OnKeepPlayingClick();

  static void Invite();
  // Sends a game request to friends of the player's choice, and records it.
  static void Request();
  void StartRefreshingFriendListPerInterval();
  void FetchFriendsPlaying(bool forceRefresh);
  // The callback gets null if the picture cannot be had.
  void GetSocialPicture(const std::string& facebookUserId, Event<PicturePtr> onSocialPictureGotten);
  int GetFriendsPlayingAmount() const;
  int GetFriendsInstalledGameByInviteAmount() const;
  // False when the tier was claimed before or cannot be paid.
  bool ClaimFriendInviteReward(RowPtr<FriendInviteRewardsEntry> tier);

  bool IsInitialized = false;
  std::shared_ptr<SocialUser> SocialUserData;

  // From the start of a merge until the backend reports it done.
  bool MergeActive = false;
  bool LockMerge = false;
  // A restart was requested and has not finished.
  bool OnReload = false;
  std::shared_ptr<MergeConflictData> LocalMergeData;
  std::shared_ptr<MergeConflictData> RemoteMergeData;

  std::vector<SocialFriend> FriendList;
  bool FriendListFetchDone = false;
  bool IsFriendListRefreshPaused = false;
  Event<> OnFriendListRefreshed;
  Event<RowPtr<FriendInviteRewardsEntry>> OnFriendInviteRewardClaimed;

 private:
  void OnAwake() override;
  void Init();
  Routine InitializeFacebookManager();
  Routine AssignSocialUser();

  void OnSocialLogin();
  void BeginLoginProcess();
  void EndLoginProcess();
  Routine EndLoginIfUnanswered();
  Routine SaveUserToProfile();
  void LoginToVorluGames(const std::string& userId, const std::string& token);
  void ProfileCallback(const providers::SocialResult& result);
  void OnVorluLoginSuccessful(bool resetData, const std::optional<std::string>& socialProvider,
                              const std::optional<std::string>& socialId, bool isGuest);
  void OnVorluLoginFailed();
  void OnVorluLogoutFailed();
  void OnVorluAuthenticationError();
  void OnVorluRequestLogin();
  void SetupGuestUser();
  void OnResetData();
  static void SetProfileSave(bool enabled);
  static void ShowSimpleErrorMessagePopUp(const std::string& titleKey, const std::string& descriptionKey,
                                          const std::string& acceptButtonKey);
  static void ShowConnectionError();

  void OnVorluUserDataSyncError();
  void OnVorluUserDataMergeConflict(const MergeConflictData& localDataMergeData,
                                    const MergeConflictData& remoteDataMergeData);
  void OnVorluUserDataMergeSuccessful();
  void TryPerformMerge();
  Routine TriggerMergeConflict();
  Routine StartMergeConflictIsolation();
  void ShowMergeConflictPopUp();
  void OnKeepLocalClick();
  void OnKeepRemoteClick();
  void MergeUserData(const MergeConflictData& data, const std::string& mergeType);
  Routine OfferMergeAgainIfUnanswered();
  void OfferMergeAgain();
  void EndWaitForMerge();

  Routine RefreshFriendListPerInterval();
  void FriendsCallback(const providers::SocialResult& result);
  void UpdateFriendsAmountConvertedIntoInstall();
  void GameRequestCallback(const providers::SocialResult& result);

  std::string _facebookRequestMessageKey = "InviteFriends/FB_Request_Message";
  std::string _facebookRequestTitleKey = "InviteFriends/FB_Request_Title";
  float _refreshFriendsSecsInterval = 30;
  // After a social login, log in to the maker's backend under the social identity.
  bool _loginToVorluGames = false;
  std::string _authErrorTitleKey = "CrossDevice/Vorlu_AuthError_Title";
  std::string _authErrorMessageKey = "CrossDevice/Vorlu_AuthError_Message";
  std::string _playAsGuestTextKey = "CrossDevice/ContinueAsGuest";
  std::vector<std::string> permisions = {"public_profile", "email", "user_friends"};
  // Seconds to wait for the social network to start, and for the backend to answer a login or a merge.
  float _answerTimeLimit = 20;

  bool _requireMerge = false;
  bool _wasLocalMerge = false;
  bool _solvedOnInitialization = false;
  bool _comingFromAuthError = false;
  RoutineHandle _friendRefresh;
  RoutineHandle _loginTimeOut;
  RoutineHandle _mergeTimeOut;
};

// Whether the player is being asked which of two saved games to keep, or the answer is being carried out.
bool IsMergeActive();

}  // namespace game
