/*
 * Records the SDK's callbacks as flags, so that start-up routines can poll them frame by frame.
 * Init makes the subscriptions; after that the handlers set flags, and two of them also act: one
 * claims a deep link's token, the other starts the handling of a user-data error.
 * GameStateReadyCondition combines the three arrivals that the SDK initializer waits for.
 */
#include "game/backend_bridge/startup/vorlu_events_listener.h"

#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/consistency/mismatch_handler.h"
#include "game/maker_sdk/nexaro.h"

namespace game {

void VorluEventsListener::Init() {
  KeepAcrossLoads(object);
  _userDataAvailable = _configReady = false;
  NexaroImplementationBase& sdk = *Nexaro::Instance();
  sdk.ConfigCallbacks.OnConfigUpdated.Add(this, [this] { _configReady = true; });
  sdk.UserDataCallbacks.OnUserDataAvailable.Add(this, [this] { _userDataAvailable = true; });
  sdk.GameDataCallbacks.OnNexaroGameDataAvailable.Add(this, [this] { _gameDataAvailable = true; });
  sdk.UserDataCallbacks.OnUserDataError.Add(this, &VorluEventsListener::OnGameStateError);
  sdk.GameDataCallbacks.OnNexaroGameDataError.Add(this, &VorluEventsListener::OnGameStateError);
  sdk.ConfigCallbacks.OnConfigError.Add(this, &VorluEventsListener::OnGameStateError);
  sdk.DeepLinkCallbacks.OnRewardTokenReceived.Add(this, &VorluEventsListener::OnRewardTokenReceived);
  // Takes back the mark that OnRewardTokenReceived sets before the claim's outcome is known.
  sdk.DeepLinkCallbacks.OnRewardTokenClaimFailed.Add(this, [this] { _receivedDeepLinkReward = false; });
  sdk.AdvertisementCallbacks.OnReward.Add(this, &VorluEventsListener::OnVorluPushNotificationReward);
  // The second handler on this event: OnGameStateError above raises the flag, this one starts the
  // recovery.
  sdk.UserDataCallbacks.OnUserDataError.Add(this, &VorluEventsListener::OnPlayerDataError);
  sdk.OnPermissionResponse.Add(this, &VorluEventsListener::OnPermissionResponse);
  sdk.AgeGateCallbacks.OnAgeGateStatus.Add(this,
                                           [this](bool passed, const std::string&, bool) { _ageAccepted = passed; });
  sdk.InitializationCallbacks.OnInitializationCompleted.Add(this, [this] { _nexaroInitCompleted = true; });
  sdk.PrivacyPolicyCallbacks.OnPrivacyPolicyStatus.Add(this, [this](bool accepted) { _privacyAccepted = accepted; });
}

// False while there is no listener, so it can be polled at any time.
bool VorluEventsListener::GameStateReadyCondition() {
  const auto listener = Instance();
  return listener && listener->_userDataAvailable && listener->_configReady && listener->_gameDataAvailable;
}

bool VorluEventsListener::AgeGateAndPrivacyAccepted() const {
  const auto sdk = Nexaro::Receiver();
  // Each half passes either by consent or because the SDK's setting turns that check off.
  return (_privacyAccepted || !sdk->CheckPrivacyPolicy) && (_ageAccepted || !sdk->CheckAgeGate);
}

void VorluEventsListener::OnGameStateError(const NexaroErrorMessage& error) {
  GameLog::LogError(error.message);
  _gameStateErrorOcurred = true;
}

void VorluEventsListener::OnPlayerDataError(const NexaroErrorMessage& error) {
  GameTrace::Log(error.id, error.message, error.name);
  CoroutineUtils::Start(ErrorHandling::HandleUserDataError(error));
}

void VorluEventsListener::OnRewardTokenReceived(const std::string& token, const std::vector<RewardObject>& /*reward*/,
                                                const std::string& rewardType) {
  // Set before the claim, so that a failure reported during the call can still clear it.
  _receivedDeepLinkReward = true;
  Nexaro::Instance()->ClaimToken(token, rewardType);
}

void VorluEventsListener::OnVorluPushNotificationReward(const PushNotificationRewardResponse& response) {
  // Stored before the flag is raised, so whoever sees the flag finds the matching data. A second
  // reward overwrites one not yet read.
  _receivedNotificationRewardData = response;
  _receivedNotificationReward = true;
}

void VorluEventsListener::OnPermissionResponse(const PermissionResponseObject& response) {
  // A grant is kept across responses. After one, a plain refusal leaves the privacy flag alone,
  // while a permanent denial still clears it; with no grant so far, any refusal clears it.
  _grantedPermission |= response.granted;
  if (!_grantedPermission || response.permanentlyDenied) _privacyAccepted = false;
}

}  // namespace game
