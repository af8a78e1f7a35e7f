#pragma once

#include "game/maker_sdk/data/responses.h"

namespace game {

// The backend's screens that follow a deep link, a push notification or the daily-bonus button. The caller runs the
// routines on the shared runner.
struct Requests {
  static Routine DeeplinkSplashScreen(bool skipReceivedCheck);
  // Also credits the reward.
  static Routine RemotePushSplashScreen(NotificationRewardData reward);
  static void DailyBonusScreen();
};

struct Callbacks {
  // Shows the deep link's splash screen if the update is a deep link's reward.
  static void CheckForDeeplink(const std::string& reason, const PlayerDataUpdatedData& updatedData);
};

}  // namespace game
