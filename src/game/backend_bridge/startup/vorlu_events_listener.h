#pragma once

#include "game/app_core/singleton.h"
#include "game/maker_sdk/data/responses.h"

namespace game {

// Turns the SDK's start-up and account callbacks into flags that the game polls.
class VorluEventsListener : public Singleton<VorluEventsListener> {
 public:
  // Subscribes; call it once, before the SDK is started.
  void Init();

  // Whether the user data, the configuration and the game data have all arrived.
  static bool GameStateReadyCondition();
  bool NexaroInitCompleted() const { return _nexaroInitCompleted; }
  bool UserDataReady() const { return _userDataAvailable; }
  bool ConfigReady() const { return _configReady; }
  bool GameDataAvailable() const { return _gameDataAvailable; }
  // A refused request counts too.
  bool GameStateErrorOcurred() const { return _gameStateErrorOcurred; }
  bool PrivacyAccepted() const { return _privacyAccepted; }
  // A check that the SDK's settings do not ask for counts as passed.
  bool AgeGateAndPrivacyAccepted() const;

  // These two report an arrival once.
  bool ReceivedDeeplinkReward() { return std::exchange(_receivedDeepLinkReward, false); }
  bool ReceivedNotificationReward() { return std::exchange(_receivedNotificationReward, false); }
  const PushNotificationRewardResponse& ReceivedNotificationRewardData() const {
    return _receivedNotificationRewardData;
  }

  void ResetUserDataAvailable() { _userDataAvailable = false; }
  void ResetGameStateFlags() { _gameDataAvailable = _userDataAvailable = _configReady = false; }
  void ResetGameStateError() { _gameStateErrorOcurred = false; }

 private:
  void OnGameStateError(const NexaroErrorMessage& error);
  void OnPlayerDataError(const NexaroErrorMessage& error);
  void OnRewardTokenReceived(const std::string& token, const std::vector<RewardObject>& reward,
                             const std::string& rewardType);
  void OnVorluPushNotificationReward(const PushNotificationRewardResponse& response);
  void OnPermissionResponse(const PermissionResponseObject& response);

  bool _nexaroInitCompleted = false;
  bool _userDataAvailable = false;
  bool _configReady = false;
  bool _gameStateErrorOcurred = false;
  bool _gameDataAvailable = false;
  bool _receivedDeepLinkReward = false;
  bool _receivedNotificationReward = false;
  PushNotificationRewardResponse _receivedNotificationRewardData;
  bool _ageAccepted = false;
  bool _privacyAccepted = false;
  bool _grantedPermission = false;
};

inline bool IsGameStateReady() { return VorluEventsListener::GameStateReadyCondition(); }

}  // namespace game
