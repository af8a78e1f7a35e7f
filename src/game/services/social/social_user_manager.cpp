/*
 * Runs the player's login, first to the social network and then, if _loginToVorluGames is set, to
 * the backend through Nexaro. Login asks the network; OnSocialLogin then starts SaveUserToProfile,
 * which hands the login's id and token to the backend; the OnVorlu handlers receive its answer and
 * keep, reset or reload the game. A shared in-process flag spans these steps and falls on an
 * answer or after a time limit. Init must add the handlers before a login starts, and
 * _comingFromAuthError carries the choice made in the authentication pop-up through to the login's
 * success.
 */
#include "game/services/social/social_user_manager.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/content_data/localization/localization.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/social/facebook_manager.h"

namespace game {

namespace {

using providers::SocialNetwork;

struct LoginState {
  bool inLoginProcess = false;
};

bool IsLoggedInToNetwork() { return Slot<SocialNetwork>().IsLoggedIn(); }

}  // namespace

void SocialUserManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _facebookRequestMessageKey, _facebookRequestTitleKey, _refreshFriendsSecsInterval,
         IsFriendListRefreshPaused, _loginToVorluGames, _authErrorTitleKey, _authErrorMessageKey, _playAsGuestTextKey,
         permisions, _answerTimeLimit);
}

// Disconnecting discards a guest's hospital, so a login counts only once the backend has taken it.
bool SocialUserManager::IsLoggedIn() {
  return IsLoggedInToNetwork() && (!Instance()->_loginToVorluGames || Nexaro::Instance()->IsLoggedIn());
}

bool SocialUserManager::InLoginProcess() { return Slot<LoginState>().inLoginProcess; }

bool SocialUserManager::ProfileManagerInitialized() {
  const auto profileManager = ProfileManager::Instance();
  return profileManager && profileManager->IsInitialized;
}

void SocialUserManager::OnAwake() {
  KeepAcrossLoads(object);
  Instance()->Init();
}

void SocialUserManager::Init() {
  // Without this guard a second call would add each handler again, and one backend answer would be
  // handled twice.
  if (IsInitialized) return;
  auto& login = Nexaro::Instance()->SocialLoginCallbacks;
  login.OnLoginSuccessful.Add(this, &SocialUserManager::OnVorluLoginSuccessful);
  login.OnLoginFailed.Add(this, &SocialUserManager::OnVorluLoginFailed);
  login.OnLogoutFailed.Add(this, &SocialUserManager::OnVorluLogoutFailed);
  login.OnAuthenticationError.Add(this, &SocialUserManager::OnVorluAuthenticationError);
  login.OnRequestLogin.Add(this, &SocialUserManager::OnVorluRequestLogin);
  auto& userData = Nexaro::Instance()->UserDataCallbacks;
  userData.OnUserDataSyncError.Add(this, &SocialUserManager::OnVorluUserDataSyncError);
  userData.OnUserDataMergeConflict.Add(this, &SocialUserManager::OnVorluUserDataMergeConflict);
  userData.OnUserDataMergeSuccessful.Add(this, &SocialUserManager::OnVorluUserDataMergeSuccessful);
  userData.OnUserDataMergeFailed.Add(this, &SocialUserManager::OfferMergeAgain);
  StartRoutine(InitializeFacebookManager());
  IsInitialized = true;
}

Routine SocialUserManager::InitializeFacebookManager() {
  // The network's client is not started until the age gate and privacy terms are accepted.
  co_await WaitUntil(
      [] { return VorluEventsListener::Instance() && VorluEventsListener::Instance()->AgeGateAndPrivacyAccepted(); });
  FacebookManager::SetPermissions(permisions);
  FacebookManager::Instance()->Init();
  co_await AssignSocialUser();
}

// A login finished before the profile was ready has already filled SocialUserData, and that one
// wins over the saved user. Either way both pointers end up on the same object.
Routine SocialUserManager::AssignSocialUser() {
  co_await WaitUntil(ProfileManagerInitialized);
  if (SocialUserData) {
    Profile().SocialUser = SocialUserData;
  } else {
    SocialUserData = Profile().SocialUser;
  }
}

// onLoginFinished runs after success, cancelling or giving up alike, and carries no outcome. After
// a social login it does not wait for the backend's answer.
Routine SocialUserManager::Login(Action onLoginFinished, bool logoutBefore) {
  const Ref<SocialUserManager> manager = Instance();
  SocialNetwork& network = Slot<SocialNetwork>();
  manager->BeginLoginProcess();
  // Without a social login no backend answer is due.
  Action onCancelled{manager, &SocialUserManager::EndLoginProcess};
  onCancelled.Add(onLoginFinished);

  // Each wait gets the full limit: with 10 seconds, up to 10 for the client to initialize and,
  // from the reset below, another 10 for its screen to appear.
  float deadline = Time().unscaledNow + manager->_answerTimeLimit;
  co_await WaitUntil([&] { return network.IsInitialized() || Time().unscaledNow >= deadline; });
  if (!network.IsInitialized()) {
    ShowConnectionError();
    co_return onCancelled();
  }
  // A login that the backend never took is dropped too, or cancelling this one would count as a success.
  if ((logoutBefore || manager->_comingFromAuthError || !IsLoggedIn()) && network.IsLoggedIn()) {
    FacebookManager::Instance()->Logout();
    // AuthCallback looks only at the client's current login, so asking again before the old one is
    // gone could report it as new.
    co_await WaitWhile(IsLoggedInToNetwork);
  }
  Action onLoggedIn{manager, &SocialUserManager::OnSocialLogin};
  onLoggedIn.Add(onLoginFinished);
  // The login, its cancellation and the time-out compete, and the first sets the flag so that the
  // others do nothing. The flag is shared because the callbacks may outlive this routine.
  const auto isAnswered = std::make_shared<bool>(false);
  const auto once = [isAnswered](const Action& action) {
    return Action(kNoOwner, [isAnswered, action] {
      if (!std::exchange(*isAnswered, true)) action();
    });
  };
  const Action giveUp = once(onCancelled);
  const Ref<FacebookManager> facebook = FacebookManager::Instance();
  facebook->OnLoginClick(once(onLoggedIn), giveUp);

  // The player may take any time over the network's own screen, but the network may not before it shows one.
  deadline = Time().unscaledNow + manager->_answerTimeLimit;
  co_await WaitUntil(
      [&] { return *isAnswered || !facebook || !facebook->isGameShown || Time().unscaledNow >= deadline; });
  // Once the network's screen covers the game, this routine ends and the callbacks given to
  // OnLoginClick finish the login.
  if (*isAnswered || !facebook || !facebook->isGameShown) co_return;
  ShowConnectionError();
  giveUp();
}

void SocialUserManager::OnSocialLogin() {
  StartRoutine(SaveUserToProfile());
  StartRefreshingFriendListPerInterval();
}

// The connection test waits for a login, so a service that never answers must not keep one in process.
void SocialUserManager::BeginLoginProcess() {
  Slot<LoginState>().inLoginProcess = true;
  // Stopping the old timer gives the new step a full limit; otherwise the first one could end the
  // process early.
  _loginTimeOut.Stop();
  _loginTimeOut = StartRoutine(EndLoginIfUnanswered());
}

void SocialUserManager::EndLoginProcess() {
  Slot<LoginState>().inLoginProcess = false;
  _loginTimeOut.Stop();
}

// Only clears the flag: no pop-up appears, no callback runs, and a Login routine still waiting
// goes on.
Routine SocialUserManager::EndLoginIfUnanswered() {
  co_await WaitRealSeconds(_answerTimeLimit);
  EndLoginProcess();
}

Routine SocialUserManager::SaveUserToProfile() {
  // CurrentLogin is dereferenced next without a check, so a login must exist first.
  co_await WaitUntil(IsLoggedInToNetwork);
  const providers::SocialLogin login = *Slot<SocialNetwork>().CurrentLogin();
  SocialUserData = nullptr;
  if (ProfileManagerInitialized()) {
    SocialUserData = Profile().SocialUser;
    Profile().SetFirstFacebookLogin();
  }
  if (!SocialUserData) SocialUserData = std::make_shared<SocialUser>();
  SocialUserData->facebookUserId = login.userId;
  // With a backend login the process stays open until the backend answers or the time limit
  // passes; without one it is complete here.
  if (_loginToVorluGames) {
    LoginToVorluGames(login.userId, login.token);
  } else {
    EndLoginProcess();
  }
  Slot<SocialNetwork>().GetGraph("me?fields=name", {this, &SocialUserManager::ProfileCallback});
}

void SocialUserManager::LoginToVorluGames(const std::string& userId, const std::string& token) {
  Nexaro::Instance()->UserLogin(userId, "facebook", token);
  // Restarts the timer, so that the backend has a full limit of its own.
  BeginLoginProcess();
}

void SocialUserManager::ProfileCallback(const providers::SocialResult& result) {
  if (!result.Succeeded() || !SocialUserData) return;
  const std::optional<Json> user = Json::TryParse(result.rawResult);
  if (user && user->Has("name")) SocialUserData->name = (*user)["name"].AsString();
}

void SocialUserManager::Logout() {
  SetProfileSave(true);
  SaveProfile();
  // On this path the network's own logout is left to SetupGuestUser, which runs when the backend
  // reports the guest login.
  if (Instance()->_loginToVorluGames) {
    Nexaro::Instance()->UserLogout(false);
    Nexaro::Instance()->UserPlayAsGuest();
    return;
  }
  FacebookManager::Instance()->Logout();
  Profile().SocialUser = nullptr;
  SetProfileSave(false);
}

void SocialUserManager::OnVorluLoginSuccessful(bool resetData, const std::optional<std::string>& /*socialProvider*/,
                                               const std::optional<std::string>& /*socialId*/, bool isGuest) {
  // Saving is off while the new state is decided. Of the branches below only the last, a plain
  // login that keeps the data, turns it on again.
  SetProfileSave(false);
  EndLoginProcess();
  AnalyticsManager::PlayerFBLoggedIn();
  // This case comes first because the player has left the old account: the game data is reset and
  // the app reloaded even when resetData is false.
  if (_comingFromAuthError) {
    _comingFromAuthError = false;
    Nexaro::Instance()->ResetData();
    VorluEventsListener::Instance()->ResetGameStateFlags();
    if (isGuest) SetupGuestUser();
    // The local save belongs to the user before.
    ReloadApp(/*deleteLocalSave=*/isGuest || resetData);
  } else if (isGuest) {
    SetupGuestUser();
  } else if (resetData) {
    OnResetData();
  } else {
    SetProfileSave(true);
  }
}

void SocialUserManager::SetupGuestUser() {
  FacebookManager::Instance()->Logout();
  if (ProfileManagerInitialized()) {
    Profile().SocialUser = nullptr;
    SaveProfile();
  }
  if (const auto transitions = SceneTransitionManager::Instance()) transitions->CloseAllAditiveScenes();
}

void SocialUserManager::OnResetData() {
  SetProfileSave(false);
  Nexaro::Instance()->ResetData();
  VorluEventsListener::Instance()->ResetGameStateFlags();
  ReloadApp(true);
}

void SocialUserManager::OnVorluLoginFailed() {
  ShowConnectionError();
  EndLoginProcess();
}

void SocialUserManager::OnVorluLogoutFailed() { ShowConnectionError(); }

void SocialUserManager::OnVorluRequestLogin() { CoroutineUtils::Start(Login()); }

void SocialUserManager::OnVorluAuthenticationError() {
  EndLoginProcess();
  // A guest has no account to leave: resetting the data, or making a new guest, would lose the only copy.
  const bool hasAccount = Nexaro::Instance()->IsLoggedIn();
  auto model = std::make_shared<SmallPopUpNotCloseModel>();
  model->is2ButtonsDisplay = true;
  model->titleTextKey = _authErrorTitleKey;
  model->descriptionTextKey = _authErrorMessageKey;
  model->buttonAcceptTextKey = "SettingsMenu/Button_FB_Login";
  model->buttonDeniedTextKey = _playAsGuestTextKey;
  // hasAccount is copied as it was when the error arrived, since the backend's state may change
  // before the player taps. The flag must be set before Login starts, because Login reads it to
  // drop the network's old session.
  model->onAcceptAction.Add(this, [this, hasAccount] {
    _comingFromAuthError = hasAccount;
    CoroutineUtils::Start(Login());
    PopUps().CloseCurrentPopUp();
  });
  model->onDeclineAction.Add(this, [this, hasAccount] {
    PopUps().CloseCurrentPopUp();
    // A guest keeps playing on the same data and only leaves the network. An account is saved
    // first, then replaced by a guest, whose login makes OnVorluLoginSuccessful reset the data and
    // reload with the local save deleted.
    if (!hasAccount) return FacebookManager::Instance()->Logout();
    if (ProfileManagerInitialized()) SaveProfile();
    _comingFromAuthError = true;
    Nexaro::Instance()->UserPlayAsGuest();
  });
  PopUps().ShowPopUp(model);
}

void SocialUserManager::SetProfileSave(bool enabled) {
  // Before the profile manager is initialized the call has no effect, and it is not made up for
  // later.
  if (ProfileManagerInitialized()) ProfileManager::Instance()->ProfileSave = enabled;
}

void SocialUserManager::ShowSimpleErrorMessagePopUp(const std::string& titleKey, const std::string& descriptionKey,
                                                    const std::string& acceptButtonKey) {
  auto model = std::make_shared<SmallPopUpModel>();
  model->isError = true;
  model->titleTextKey = titleKey;
  model->descriptionTextKey = descriptionKey;
  model->buttonAcceptTextKey = acceptButtonKey;
  model->onAcceptAction = PopUpManager::CloseCurrentAction();
  PopUps().ShowPopUp(model);
}

void SocialUserManager::ShowConnectionError() {
  ShowSimpleErrorMessagePopUp(Localization::Constants().ConnectionErrorKey,
                              Localization::Constants().ConnectionErrorSubtitleKey,
                              Localization::Constants().ConfirmKey);
}

}  // namespace game
