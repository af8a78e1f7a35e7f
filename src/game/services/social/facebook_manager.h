#pragma once

#include "game/app_core/singleton.h"
#include "providers/social_network.h"

namespace game {

// Tells whether the social network's own app is on the device.
class FacebookAppChecker {
 public:
  static bool IsFacebookAppInstalled();
  static bool IsAppInstalledANDROID(const std::string& bundleID);
};

// The game's facade over the social network's client: login, invites, sharing and the page like.
class FacebookManager : public Singleton<FacebookManager> {
 public:
  static const std::vector<std::string>& Permissions();
  static void SetPermissions(std::vector<std::string> permissions);

  void Describe(Fields& fields) override;

  void Init();
  void OnLoginClick(Action onLoginAction, Action onLoginCancelledAction = {});
  void Logout();

  void OnAppInviteClick();
  void OnAppGameRequest(const std::string& message, const std::string& requestTitle,
                        providers::SocialNetwork::Callback requestCallback);

  std::string GetFacebookURLByPlatform() const;
  // Opens the game's page, after a login if need be.
  void OnFacebookLike();
  void StartLikePopUpTimer();
  void OnCheckDisplayLikePopUp();
  void displayLikePopUp();

  // `normalizedScore` runs from 0 to 1. `onSuccess` runs once the post has been made.
  void OnShareOperationResults(float normalizedScore, Action onSuccess = {});
  void ShareProperResultMessage(float normalizedScore, Action onSuccess = {});
  void OnFeedShareClick();

  // False while the network's own screen covers the game.
  bool isGameShown = true;

 private:
  void InitCallback();
  void OnHideGame(bool shown);
  void AuthCallback(const providers::SocialResult& result, const Action& OnSuccessFullLogin,
                    const Action& OnCancelledLogin);
  void AppInviteCallback(const providers::SocialResult& result);
  void FeedCallback(const providers::SocialResult& result);
  void WhenLoggedIn(Action action);

  std::string _playerID;
  std::string _facebookAppPageId;
  std::string _facebookLikeWebsite;
  std::string _facebookLikeAndroid;
  std::string _facebookLikeAcceptText;
  std::string _facebookLikeDeniedText;
  std::string _facebookLikeTitleText;
  std::string _facebookLikeSecondaryTitleText;
  std::string _facebookLikeDescriptionText;
  std::string _shareLink;
  std::string _shareImagePoor;
  std::string _shareImageAverage;
  std::string _shareImageGreat;
  std::string _linkNameText;
  std::string _linkCaptionText;
  std::string _linkDescriptionText;
  std::string _sharelinkLowScoreText;
  std::string _sharelinkMediumScoreText;
  std::string _sharelinkHighScoreText;
};

}  // namespace game
