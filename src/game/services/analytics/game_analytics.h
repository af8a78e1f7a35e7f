/*
 * Gives the game static calls for progression, ad, resource, business, design and error events,
 * and for install attribution, so that callers need no object and no knowledge of the services
 * behind them. The enums limit the fixed choices in those events.
 */
#pragma once

#include "game/prelude.h"

namespace game {

// The names of the enumerators here and below are themselves sent as text, so renaming one changes
// the reported data.
NAMED_ENUM(GAProgressionStatus, Start, Complete, Fail);
NAMED_ENUM(GAAdAction, Loaded, Show, FailedShow, Clicked, Request, RewardReceived);
NAMED_ENUM(GAAdType, Interstitial, RewardedVideo);
NAMED_ENUM(GAResourceFlowType, Source, Sink);
NAMED_ENUM(GAErrorSeverity, Error, Critical);

// The game's calls to the game-analytics service.
class GameAnalytics {
 public:
  static void Initialize();
  static void ListenToAdImpressions();

  // An event without fields still has the "fields" key, holding the default Json.
  static void NewProgressionEvent(GAProgressionStatus status, const std::string& progression, const Json& fields = {});
  static void NewAdEvent(GAAdAction action, GAAdType type, const std::string& adSdkName, const std::string& placement);
  // Chosen by the two extra arguments, neither of which has a default.
  static void NewAdEvent(GAAdAction action, GAAdType type, const std::string& adSdkName, const std::string& placement,
                         int64_t durationMilliseconds, const Json& fields);
  static void NewResourceEvent(GAResourceFlowType flow, const std::string& currency, float amount,
                               const std::string& itemType, const std::string& itemId);
  // `amount` is in hundredths of the currency.
  static void NewBusinessEvent(const std::string& currency, int amount, const std::string& itemType,
                               const std::string& itemId, const std::string& cartType);
  static void NewDesignEvent(const std::string& eventName);
  static void NewErrorEvent(GAErrorSeverity severity, const std::string& message);
};

// The game's calls to the install-attribution service.
class InstallAttribution {
 public:
  static void SendEvent(const std::string& name, const OrderedMap<std::string, std::string>& values = {});
};

}  // namespace game
