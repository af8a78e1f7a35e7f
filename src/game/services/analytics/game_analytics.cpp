/*
 * Packs each analytics call into a JSON object and passes it to the analytics service under a
 * category name such as "ad" or "resource". Event calls go through Send, which looks the service
 * up and drops the event if there is none. The two setup calls take the service directly, without
 * that test. Install attribution goes to a service of its own and carries plain text values
 * instead of JSON.
 */
#include "game/services/analytics/game_analytics.h"

#include "providers/analytics_services.h"

namespace game {

namespace {

// Analytics never fail their caller, so a run without the service just loses the event.
void Send(const std::string& category, Json event) {
  // The lookup is made for each event, so nothing here has to be refreshed when the service is
  // registered later. The event is moved because Send is its last user.
  if (auto* service = FindSlot<providers::AnalyticsService>()) service->Send(category, std::move(event));
}

// Both ad overloads start from this object, so their four common keys stay the same. The longer
// overload adds "duration" and "fields" to it.
Json AdEvent(GAAdAction action, GAAdType type, const std::string& adSdkName, const std::string& placement) {
  return Json::Object(
      {{"action", EnumName(action)}, {"type", EnumName(type)}, {"sdk", adSdkName}, {"placement", placement}});
}

}  // namespace

void GameAnalytics::Initialize() { Slot<providers::AnalyticsService>().Initialize(); }

void GameAnalytics::ListenToAdImpressions() { Slot<providers::AnalyticsService>().ListenToAdImpressions(); }

void GameAnalytics::NewProgressionEvent(GAProgressionStatus status, const std::string& progression,
                                        const Json& fields) {
  // The caller's fields stay nested under "fields", so a key called "name" or "status" in them
  // cannot overwrite the event's own.
  Send("progression", Json::Object({{"status", EnumName(status)}, {"name", progression}, {"fields", fields}}));
}

void GameAnalytics::NewAdEvent(GAAdAction action, GAAdType type, const std::string& adSdkName,
                               const std::string& placement) {
  Send("ad", AdEvent(action, type, adSdkName, placement));
}

void GameAnalytics::NewAdEvent(GAAdAction action, GAAdType type, const std::string& adSdkName,
                               const std::string& placement, int64_t durationMilliseconds, const Json& fields) {
  Send("ad", AdEvent(action, type, adSdkName, placement).Set("duration", durationMilliseconds).Set("fields", fields));
}

void GameAnalytics::NewResourceEvent(GAResourceFlowType flow, const std::string& currency, float amount,
                                     const std::string& itemType, const std::string& itemId) {
  // The amount is passed as given; whether it was gained or spent is told by "flow".
  Send("resource", Json::Object({{"flow", EnumName(flow)},
                                 {"currency", currency},
                                 {"amount", amount},
                                 {"itemType", itemType},
                                 {"itemId", itemId}}));
}

void GameAnalytics::NewBusinessEvent(const std::string& currency, int amount, const std::string& itemType,
                                     const std::string& itemId, const std::string& cartType) {
  Send("business", Json::Object({{"currency", currency},
                                 {"amount", amount},
                                 {"itemType", itemType},
                                 {"itemId", itemId},
                                 {"cartType", cartType}}));
}

void GameAnalytics::NewDesignEvent(const std::string& eventName) {
  Send("design", Json::Object({{"name", eventName}}));
}

void GameAnalytics::NewErrorEvent(GAErrorSeverity severity, const std::string& message) {
  Send("error", Json::Object({{"severity", EnumName(severity)}, {"message", message}}));
}

void InstallAttribution::SendEvent(const std::string& name, const OrderedMap<std::string, std::string>& values) {
  // As in Send, an event without a service is dropped and the caller notices nothing.
  if (auto* service = FindSlot<providers::AttributionService>()) service->SendEvent(name, values);
}

}  // namespace game
