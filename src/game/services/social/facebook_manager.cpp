/*
 * Wraps the social network's client for login, app requests, feed posts and the prompt to like the
 * game's page. Calls go to the shared client in a Slot, and answers come back through callbacks
 * that log the outcome. The page like and the score post pass through WhenLoggedIn, which runs
 * them at once or after AuthCallback has found a login. Init must bring the client up, and
 * SetPermissions must fill the permission list, before a login is asked for. The isGameShown flag
 * follows the client's reports of covering the game and drives the loading overlay.
 */
#include "game/services/social/facebook_manager.h"

#include "engine/assets/localization.h"
#include "engine/base/device.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/localization/localization.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/social/facebook_like_pop_up.h"

namespace game {

namespace {

using providers::SocialNetwork;
using providers::SocialResult;

constexpr float kHighestPoorScore = 0.33f;
constexpr float kHighestAverageScore = 0.66f;

struct ReadPermissions {
  std::vector<std::string> names;
};

void ShowLoginWarning() {
  auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = Localization::Constants().WarningKey;
  model->secondaryTitleKey = Localization::Constants().ConnectionErrorKey;
  model->descriptionTextKey = Localization::Constants().ConnectionErrorSubtitleKey;
  model->buttonAcceptTextKey = Localization::Constants().ConfirmKey;
  model->onAcceptAction = PopUpManager::CloseCurrentAction();
  PopUps().ShowPopUp(model);
}

}  // namespace

bool FacebookAppChecker::IsFacebookAppInstalled() { return IsAppInstalledANDROID("com.facebook.katana"); }

// A client that throws counts as the app being absent, which makes GetFacebookURLByPlatform fall
// back to the website address.
bool FacebookAppChecker::IsAppInstalledANDROID(const std::string& bundleID) {
  try {
    return Slot<SocialNetwork>().IsAppInstalled(bundleID);
  } catch (const std::exception& error) {
    GameLog::Log(error.what());
    return false;
  }
}

const std::vector<std::string>& FacebookManager::Permissions() { return Slot<ReadPermissions>().names; }

void FacebookManager::SetPermissions(std::vector<std::string> permissions) {
  Slot<ReadPermissions>().names = std::move(permissions);
}

void FacebookManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _playerID, _facebookAppPageId, _facebookLikeWebsite, _facebookLikeAndroid, _facebookLikeAcceptText,
         _facebookLikeDeniedText, _facebookLikeTitleText, _facebookLikeSecondaryTitleText, _facebookLikeDescriptionText,
         _shareLink, _shareImagePoor, _shareImageAverage, _shareImageGreat, _linkNameText, _linkCaptionText,
         _linkDescriptionText, _sharelinkLowScoreText, _sharelinkMediumScoreText, _sharelinkHighScoreText);
}

// A client that is already up only needs activating; otherwise InitCallback activates it once the
// start has succeeded.
void FacebookManager::Init() {
  SocialNetwork& network = Slot<SocialNetwork>();
  if (network.IsInitialized()) return network.ActivateApp();
  network.Init({this, &FacebookManager::InitCallback}, {this, &FacebookManager::OnHideGame});
}

void FacebookManager::InitCallback() {
  SocialNetwork& network = Slot<SocialNetwork>();
  if (!network.IsInitialized())
    return GameLog::LogError("[FacebookManager] The social network's client failed to initialize");
  network.ActivateApp();
}

void FacebookManager::OnHideGame(bool shown) {
  // The flag is stored before the early return, because SocialUserManager::Login watches it even
  // while the initialization manager is absent or not ready for an overlay.
  isGameShown = shown;
  const auto initialization = InitializationManager::Instance();
  if (!initialization || !initialization->IsInitializationReady) return;
  if (isGameShown) return initialization->HideServerLoadingOverlay();
  initialization->ShowServerLoadingOverlay();
}

void FacebookManager::OnLoginClick(Action onLoginAction, Action onLoginCancelledAction) {
  const auto onDone = [this, onLoginAction, onLoginCancelledAction](const SocialResult& result) {
    AuthCallback(result, onLoginAction, onLoginCancelledAction);
  };
  Slot<SocialNetwork>().LogIn(Permissions(), {this, onDone});
}

// The branch depends on whether the client holds a login now, not on the result. An error
// therefore shows the warning, yet the success action still runs if a login exists; an error
// without one ends in the cancelled action.
void FacebookManager::AuthCallback(const SocialResult& result, const Action& OnSuccessFullLogin,
                                   const Action& OnCancelledLogin) {
  if (!result.error.empty()) ShowLoginWarning();
  if (const auto login = Slot<SocialNetwork>().CurrentLogin()) {
    GameLog::Log(login->userId);
    for (const std::string& permission : login->permissions) GameLog::Log(permission);
    OnSuccessFullLogin();
  } else {
    GameLog::LogWarning("[FacebookManager] The user cancelled the login");
    OnCancelledLogin();
  }
  // Marks the game as shown again after either outcome, which also takes down the overlay once
  // initialization is ready.
  OnHideGame(true);
}

// Runs the action synchronously if a login exists. Otherwise the action waits for OnLoginClick,
// and a cancelled login drops it because no cancel action is passed.
void FacebookManager::WhenLoggedIn(Action action) {
  if (Slot<SocialNetwork>().IsLoggedIn()) return action();
  OnLoginClick(std::move(action));
}

void FacebookManager::Logout() { Slot<SocialNetwork>().LogOut(); }

void FacebookManager::OnAppInviteClick() {
  OnAppGameRequest(Translate("InviteFriends/FB_Request_Message"), Translate("InviteFriends/FB_Request_Title"),
                   {this, &FacebookManager::AppInviteCallback});
}

void FacebookManager::AppInviteCallback(const SocialResult& result) {
  if (!result.error.empty()) return GameLog::LogError(result.error);
  if (result.cancelled) return GameLog::LogWarning("Invitation was cancelled!");
  GameLog::Log("Invitation sent: " + result.rawResult);
}

void FacebookManager::OnAppGameRequest(const std::string& message, const std::string& requestTitle,
                                       SocialNetwork::Callback requestCallback) {
  // The app_non_users filter limits the network's choice of recipients to people who do not have
  // the game yet.
  Slot<SocialNetwork>().SendAppRequest({message, requestTitle, {"app_non_users"}}, std::move(requestCallback));
}

std::string FacebookManager::GetFacebookURLByPlatform() const {
  return FacebookAppChecker::IsFacebookAppInstalled() ? _facebookLikeAndroid : _facebookLikeWebsite;
}

void FacebookManager::OnFacebookLike() {
  WhenLoggedIn({this, [this] { Slot<Device>().OpenUrl(GetFacebookURLByPlatform()); }});
}

void FacebookManager::StartLikePopUpTimer() { Profile().StartWaitForFacebookLikePopUp(); }

void FacebookManager::OnCheckDisplayLikePopUp() {
  // An accepted prompt is not shown again from here, and one whose timer has not started is not
  // due. The start time itself counts as due: with a start of 12:00, a check at 12:00 already
  // shows the pop-up.
  if (Profile().FacebookLikePopupAccepted || !Profile().FacebookLikePopupTimerStarted) return;
  if (Profile().getFacebookLikePopupStartLapse() <= TimeManager::Now()) displayLikePopUp();
}

void FacebookManager::displayLikePopUp() {
  auto model = std::make_shared<FacebookLikePopUpModel>();
  model->buttonAcceptTextKey = _facebookLikeAcceptText;
  model->buttonDeniedTextKey = _facebookLikeDeniedText;
  model->titleTextKey = _facebookLikeTitleText;
  model->secondaryTitleKey = _facebookLikeSecondaryTitleText;
  model->descriptionTextKey = _facebookLikeDescriptionText;
  // Accepting is recorded at the tap, without waiting for a login or for the page to open;
  // declining resets the wait instead.
  model->onAcceptAction.Add(this, [this] {
    OnFacebookLike();
    Profile().MarkFacebookLikePopUpAsAccepted();
  });
  model->onDeclineAction = [] {
    Profile().ResetWaitforFacebookLikePopUp();
    PopUps().CloseCurrentPopUp();
  };
  PopUps().ShowPopUp(model);
}

void FacebookManager::OnShareOperationResults(float normalizedScore, Action onSuccess) {
  WhenLoggedIn({this, [this, normalizedScore, onSuccess] { ShareProperResultMessage(normalizedScore, onSuccess); }});
}

void FacebookManager::ShareProperResultMessage(float normalizedScore, Action onSuccess) {
  const auto [picture, bandText] =
      normalizedScore <= kHighestPoorScore      ? std::pair(_shareImagePoor, _sharelinkLowScoreText)
      : normalizedScore <= kHighestAverageScore ? std::pair(_shareImageAverage, _sharelinkMediumScoreText)
                                                : std::pair(_shareImageGreat, _sharelinkHighScoreText);
  // Link and picture are passed as they are, while the texts are keys to translate. The
  // description joins the band's text and the common one with a bare comma, so "Good" and "Play"
  // would give "Good,Play".
  const providers::FeedPost post{.link = _shareLink,
                                 .linkName = Translate(_linkNameText),
                                 .caption = Translate(_linkCaptionText),
                                 .description = Translate(bandText) + "," + Translate(_linkDescriptionText),
                                 .picture = picture};
  const auto onDone = [this, onSuccess](const SocialResult& result) {
    // FeedCallback logs and reports the share first; onSuccess then runs only if the result counts
    // as a success.
    FeedCallback(result);
    if (result.Succeeded()) onSuccess();
  };
  Slot<SocialNetwork>().ShareOnFeed(post, {this, onDone});
}

void FacebookManager::OnFeedShareClick() {
  const providers::FeedPost post{.link = _shareLink,
                                 .linkName = "Curavale",
                                 .caption = "Curavale",
                                 .description = "Come and visit my hospital!",
                                 .picture = _shareImageGreat};
  Slot<SocialNetwork>().ShareOnFeed(post, {this, &FacebookManager::FeedCallback});
}

// An error or a cancellation ends here with a log entry, so analytics counts only shares that went
// through.
void FacebookManager::FeedCallback(const SocialResult& result) {
  if (!result.error.empty()) return GameLog::LogError(result.error);
  if (result.cancelled) return GameLog::LogWarning("Sharing was cancelled!");
  GameLog::Log(result.rawResult);
  AnalyticsManager::PlayerFBShared(_playerID);
}

}  // namespace game
