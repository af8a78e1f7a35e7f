/*
 * Builds tracking events as a name and a JSON object, then hands them to the SDK. Each factory
 * puts its event's required parameters in first, and chained calls add optional ones through
 * AddCustomParameter, which refuses a second value for a key. Nothing is sent before Track, which
 * needs the SDK's instance to exist by then.
 */
#include "game/maker_sdk/nexaro_tracking.h"

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "game/maker_sdk/nexaro.h"

namespace game {

void LevelCompleteObjectUsed::Describe(Fields& fields) { FIELDS(fields, name, amount); }

namespace NexaroTracking {

BaseTracking::BaseTracking(Text eventName, Json required) : name(eventName), parameters(std::move(required)) {}

// A refused value only costs a warning and the chain goes on. ObjectStateChanged already sets
// reason, for example, so a reason added afterwards is dropped.
BaseTracking& BaseTracking::AddCustomParameter(Text key, Json value) {
  if (parameters.Has(key)) {
    LogWarning(fmt::format("[Nexaro] The event {} already has the parameter {}", name, key));
  } else {
    parameters.Set(key, std::move(value));
  }
  return *this;
}

// Leaves the builder as it was, so a second call sends the same event again.
void BaseTracking::Track() const { Nexaro::Instance()->SendCustomEventInternal(name, parameters); }

// The whole list goes under one key, so pass all objects at once; a second call is refused as a
// duplicate.
BaseLevelComplete& BaseLevelComplete::AddObjectUsed(const std::vector<LevelCompleteObjectUsed>& value) {
  return With("objectUsed", ToJson(value));
}

BaseIAPPurchased& BaseIAPPurchased::AddLocalPrice(Text value) {
  std::string price(value);
  // Works byte by byte, so a currency sign of several bytes vanishes completely. Separators are
  // not unified: "$1,234.50" becomes "1,234.50" and "1.234,50 EUR" becomes "1.234,50". A text with
  // none of these characters becomes empty and is still added.
  std::erase_if(price, [](char character) { return !Contains("0123456789.,", character); });
  return With("localPrice", std::move(price));
}

BaseLevelStart LevelStart(Json level) {
  return BaseLevelStart("levelStart", Json::Object({{"level", std::move(level)}}));
}

BaseLevelComplete LevelComplete(Json level) {
  return BaseLevelComplete("levelComplete", Json::Object({{"level", std::move(level)}}));
}

BaseLevelUp LevelUp(Json level, Text objectId) {
  return BaseLevelUp("levelUp", Json::Object({{"level", std::move(level)}, {"objectId", objectId}}));
}

BaseEquip Equip(Text equippedItem) { return BaseEquip("equip", Json::Object({{"equippedItem", equippedItem}})); }

BaseIAPPurchased IAPPurchased(Text skuId, Text transactionId) {
  // The date is taken when the builder is made, not when Track runs, so a builder kept for later
  // reports the earlier time.
  return BaseIAPPurchased(
      "iapPurchased",
      Json::Object({{"skuId", skuId},
                    {"transactionId", transactionId},
                    {"purchaseDate", Slot<Clock>().Now().ToString("yyyy-MM-ddTHH\\:mm\\:ss.fffffffzzz")}}));
}

BaseRegister Register(Text platform) { return BaseRegister("register", Json::Object({{"platform", platform}})); }

BaseShare Share(Text platform) { return BaseShare("share", Json::Object({{"platform", platform}})); }

BaseInvite Invite(Text platform) { return BaseInvite("invite", Json::Object({{"platform", platform}})); }

BaseObjectStateChanged ObjectStateChanged(Text changedObject, Text status, Text reason) {
  return BaseObjectStateChanged(
      "objectStateChanged", Json::Object({{"changedObject", changedObject}, {"status", status}, {"reason", reason}}));
}

BaseUIElementClicked UIElementClicked(Text element) {
  return BaseUIElementClicked("uiElementClicked", Json::Object({{"element", element}}));
}

BasePawnMoved PawnMoved(Text name) { return BasePawnMoved("pawnMoved", Json::Object({{"name", name}})); }

BaseTimedAction TimedAction(Text timedAction) {
  return BaseTimedAction("timedAction", Json::Object({{"timedAction", timedAction}}));
}

// The type is already set to local here, so adding another type to the builder is refused.
BaseNotificationSent NotificationSent(Text uniqueNotificationId) {
  return BaseNotificationSent("notificationSent",
                              Json::Object({{"uniqueNotificationId", uniqueNotificationId}, {"type", "local"}}));
}

BaseNotificationReceived NotificationReceived(Text uniqueNotificationId) {
  return BaseNotificationReceived("notificationReceived",
                                  Json::Object({{"uniqueNotificationId", uniqueNotificationId}, {"type", "local"}}));
}

BaseNotificationOpened NotificationOpened(Text uniqueNotificationId, bool didLaunchApp) {
  return BaseNotificationOpened("notificationOpened", Json::Object({{"uniqueNotificationId", uniqueNotificationId},
                                                                    {"didLaunchApp", didLaunchApp},
                                                                    {"type", "local"}}));
}

BaseNotificationDismissed NotificationDismissed(Text uniqueNotificationId) {
  return BaseNotificationDismissed("notificationDismissed",
                                   Json::Object({{"uniqueNotificationId", uniqueNotificationId}, {"type", "local"}}));
}

BaseError Error(Text type, Text action) {
  return BaseError("error", Json::Object({{"type", type}, {"action", action}}));
}

}  // namespace NexaroTracking
}  // namespace game
