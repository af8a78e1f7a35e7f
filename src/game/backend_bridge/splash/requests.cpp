/*
 * Requests the splash screens that belong to a deep link or a push notification, and opens the
 * daily bonus. Both routines wait for the game to be ready, hold the loading overlay around their
 * request and then release it. CheckForDeeplink starts the deep-link routine when a player-data
 * update carries that reason.
 */
#include "game/backend_bridge/splash/requests.h"

#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

// The overlay is the SDK initializer's, which outlives a restart that begins during the wait.
Routine ShowOverlayOnceInitialized() {
  co_await WaitUntil(IsGameReady);
  VorluSDKInitializer::Instance()->ShowServerLoadingOverlay();
  co_await WaitSeconds(1);
}

}  // namespace

Routine Requests::DeeplinkSplashScreen(bool skipReceivedCheck) {
  GameLog::Log("[DEEPLINKING] Waiting for game initialization");
  co_await ShowOverlayOnceInitialized();
  // The call comes first in the condition because it also clears the listener's mark: the arrival
  // is used up even when skipReceivedCheck would be enough.
  if (VorluEventsListener::Instance()->ReceivedDeeplinkReward() || skipReceivedCheck) {
    GameLog::Log("[DEEPLINKING] Requesting Deep Link Splash Screen: ");
    Nexaro::Instance()->RequestSplashScreen("Deeplink");
  }
  // Stands outside the condition, since the overlay was shown whether or not a request followed.
  VorluSDKInitializer::Instance()->HideServerLoadingOverlay();
}

Routine Requests::RemotePushSplashScreen(NotificationRewardData reward) {
  GameLog::Log("[PUSHNOTIFICATIONS] Waiting for initialization ready...");
  co_await ShowOverlayOnceInitialized();
  GameLog::Log("[PUSHNOTIFICATIONS] Requesting push notification splash screen");
  Nexaro::Instance()->RequestSplashScreen("Push");
  VorluSDKInitializer::Instance()->HideServerLoadingOverlay();
  // A currency id that is not found credits nothing; the splash screen has been requested by then.
  if (const auto currency = GameData::Currencies()->Item(reward.currencyId)) {
    currency->Balance(reward.reward, PlayerDataUpdateReasons::PushNotification, "Reward");
  }
}

void Requests::DailyBonusScreen() { Nexaro::Instance()->ShowDailyBonus(); }

void Callbacks::CheckForDeeplink(const std::string& reason, const PlayerDataUpdatedData& updatedData) {
  if (reason != PlayerDataUpdateReasons::Deeplink) return;
  GameLog::LogFormat("[DEEPLINK] Received deeplink from client, {0}", Parser::ToJSON(updatedData));
  CoroutineUtils::Start(Requests::DeeplinkSplashScreen(false));
}

}  // namespace game
