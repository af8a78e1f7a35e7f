/*
 * Gives each standard event a builder type of its own, so that only the parameters meant for that
 * event are offered by name. A factory at the bottom makes the builder with its required
 * parameters, the Add methods fill in optional ones, and Track sends the result. All Add methods
 * end in BaseTracking::AddCustomParameter, so the rule for repeated keys holds for named and
 * custom parameters alike. The event types hold no data of their own; everything is in the base's
 * name and parameters.
 */
#pragma once

#include "game/prelude.h"

namespace game {

// Something that the player used in a level.
struct LevelCompleteObjectUsed {
  void Describe(Fields& fields);

  std::string name;
  int amount = 0;
};

// The standard tracking events: `NexaroTracking::Share("facebook").AddLocation("Hub").Track()`. A chained operation
// answers its builder by reference, so keep the result by value or not at all.
namespace NexaroTracking {

using Text = std::string_view;

// An event's name and its parameters, in the order of adding.
class BaseTracking {
 public:
  // The default is an empty object, so keys can be looked up and added from the start.
  explicit BaseTracking(Text eventName = {}, Json required = Json::Object());

  // Answers the base type. Builder hides this method and the next with versions that keep the
  // event's own type.
  BaseTracking& AddTransactionId(Text transactionId) { return AddCustomParameter("transactionId", transactionId); }
  // A key that is already there keeps its first value.
  BaseTracking& AddCustomParameter(Text key, Json value);
  // Sends the event as it stands now; parameters added later are not part of it. Dropping a
  // builder without this call sends nothing.
  void Track() const;

  // Both fields are public, but writing to the parameters directly bypasses the check for repeated
  // keys.
  std::string name;
  Json parameters;
};

// Base of a builder whose chained operations keep its own type.
template <class Self>
class Builder : public BaseTracking {
 public:
  explicit Builder(Text eventName, Json required = Json::Object()) : BaseTracking(eventName, std::move(required)) {}

  // Hides the base's method rather than overriding it, as nothing here is virtual. Through a
  // BaseTracking reference the parameter is still added, but the chain loses the event's own
  // methods.
  Self& AddTransactionId(Text transactionId) { return With("transactionId", transactionId); }
  Self& AddCustomParameter(Text key, Json value) { return With(key, std::move(value)); }

 protected:
  Self& With(Text key, Json value) {
    // The cast is valid only because each event passes itself as Self, as in BaseShare deriving
    // from Builder of BaseShare. Naming another event there would compile but make the returned
    // reference wrong.
    return static_cast<Self&>(BaseTracking::AddCustomParameter(key, std::move(value)));
  }
};

// Shows the pattern of all events below: the constructor is inherited from Builder, and each Add
// method writes one key and returns the same object. The level itself is already set by
// LevelStart.
struct BaseLevelStart : Builder<BaseLevelStart> {
  using Builder::Builder;
  BaseLevelStart& AddLevelId(Text value) { return With("levelId", value); }
  BaseLevelStart& AddDifficulty(Text value) { return With("difficulty", value); }
  BaseLevelStart& AddCustomCreated(bool value) { return With("customCreated", value); }
  BaseLevelStart& AddCreatorId(Text value) { return With("creatorId", value); }
  // All boosters go in as one list under one key, so a second call does not extend it.
  BaseLevelStart& AddActiveBooster(const std::vector<std::string>& value) {
    return With("activeBooster", ToJson(value));
  }
  BaseLevelStart& AddAchievement(Text value) { return With("achievement", value); }
  BaseLevelStart& AddIteration(int value) { return With("iteration", value); }
};

// Repeats several keys of the start event, such as levelId and iteration. The two builders share
// nothing, so values wanted in both events must be added to both.
struct BaseLevelComplete : Builder<BaseLevelComplete> {
  using Builder::Builder;
  BaseLevelComplete& AddLevelId(Text value) { return With("levelId", value); }
  BaseLevelComplete& AddDifficulty(Text value) { return With("difficulty", value); }
  BaseLevelComplete& AddScore(float value) { return With("score", value); }
  BaseLevelComplete& AddStars(int value) { return With("stars", value); }
  BaseLevelComplete& AddSpeed(int value) { return With("speed", value); }
  BaseLevelComplete& AddMoves(int value) { return With("moves", value); }
  BaseLevelComplete& AddTurns(int value) { return With("turns", value); }
  BaseLevelComplete& AddCustomCreated(bool value) { return With("customCreated", value); }
  BaseLevelComplete& AddCreatorId(Text value) { return With("creatorId", value); }
  // Expects the full list, with a name and an amount for each object.
  BaseLevelComplete& AddObjectUsed(const std::vector<LevelCompleteObjectUsed>& value);
  BaseLevelComplete& AddAchievement(Text value) { return With("achievement", value); }
  BaseLevelComplete& AddAvgCombos(float value) { return With("avgCombos", value); }
  BaseLevelComplete& AddMovesLeft(int value) { return With("movesLeft", value); }
  BaseLevelComplete& AddRating(Text value) { return With("rating", value); }
  BaseLevelComplete& AddTimeLeft(int value) { return With("timeLeft", value); }
  BaseLevelComplete& AddIteration(int value) { return With("iteration", value); }
};

// The objectId is required and comes from LevelUp; objectUniqueId is a separate, optional key and
// does not replace it.
struct BaseLevelUp : Builder<BaseLevelUp> {
  using Builder::Builder;
  BaseLevelUp& AddSkillId(Text value) { return With("skillId", value); }
  BaseLevelUp& AddSourceId(Text value) { return With("sourceId", value); }
  BaseLevelUp& AddSourceUniqueId(Text value) { return With("sourceUniqueId", value); }
  BaseLevelUp& AddObjectUniqueId(Text value) { return With("objectUniqueId", value); }
  BaseLevelUp& AddObjectUniqueIdType(Text value) { return With("objectUniqueIdType", value); }
};

struct BaseEquip : Builder<BaseEquip> {
  using Builder::Builder;
  BaseEquip& AddEquippedTo(Text value) { return With("equippedTo", value); }
  BaseEquip& AddUnequippedFrom(Text value) { return With("unequippedFrom", value); }
};

struct BaseIAPPurchased : Builder<BaseIAPPurchased> {
  using Builder::Builder;
  // An empty token adds nothing, so the key stays free for a later call. The other texts are added
  // even when empty, and then hold their key against later values.
  BaseIAPPurchased& AddToken(Text value) { return value.empty() ? *this : With("token", value); }
  BaseIAPPurchased& AddReason(Text value) { return With("reason", value); }
  BaseIAPPurchased& AddReasonDetails(Text value) { return With("reasonDetails", value); }
  BaseIAPPurchased& AddLocation(Text value) { return With("location", value); }
  // Keeps only the digits, points and commas.
  BaseIAPPurchased& AddLocalPrice(Text value);
  BaseIAPPurchased& AddLocalCurrency(Text value) { return With("localCurrency", value); }
  BaseIAPPurchased& AddAmazonUserId(Text value) { return With("amazonUserId", value); }
  BaseIAPPurchased& AddIsSubscription(bool value) { return With("isSubscription", value); }
};

// Has no named optional parameters, but a transaction id and custom parameters can still be added
// through Builder.
struct BaseRegister : Builder<BaseRegister> {
  using Builder::Builder;
};

struct BaseShare : Builder<BaseShare> {
  using Builder::Builder;
  BaseShare& AddReason(Text value) { return With("reason", value); }
  BaseShare& AddLocation(Text value) { return With("location", value); }
};

struct BaseInvite : Builder<BaseInvite> {
  using Builder::Builder;
  BaseInvite& AddLocation(Text value) { return With("location", value); }
};

// There is no method for status or reason, because ObjectStateChanged has already set both.
struct BaseObjectStateChanged : Builder<BaseObjectStateChanged> {
  using Builder::Builder;
  BaseObjectStateChanged& AddChangedProperties(Text value) { return With("changedProperties", value); }
  BaseObjectStateChanged& AddOptionConditions(Text value) { return With("optionConditions", value); }
  BaseObjectStateChanged& AddSituation(Text value) { return With("situation", value); }
  BaseObjectStateChanged& AddAllChoiceResults(Text value) { return With("allChoiceResults", value); }
  BaseObjectStateChanged& AddAllSelectedChoices(Text value) { return With("allSelectedChoices", value); }
  BaseObjectStateChanged& AddInvolvedParties(Text value) { return With("involvedParties", value); }
};

struct BaseUIElementClicked : Builder<BaseUIElementClicked> {
  using Builder::Builder;
  // The type is open here, unlike in the notification events, whose factories fix it.
  BaseUIElementClicked& AddType(Text value) { return With("type", value); }
  BaseUIElementClicked& AddScreenName(Text value) { return With("screenName", value); }
  BaseUIElementClicked& AddLocation(Text value) { return With("location", value); }
  BaseUIElementClicked& AddGrade(int value) { return With("grade", value); }
};

struct BasePawnMoved : Builder<BasePawnMoved> {
  using Builder::Builder;
  BasePawnMoved& AddReason(Text value) { return With("reason", value); }
  // Delta and energy are texts, so the caller has to format numbers, including any sign.
  BasePawnMoved& AddDelta(Text value) { return With("delta", value); }
  BasePawnMoved& AddEnergy(Text value) { return With("energy", value); }
  BasePawnMoved& AddKind(Text value) { return With("kind", value); }
  BasePawnMoved& AddLocation(Text value) { return With("location", value); }
  BasePawnMoved& AddRarity(Text value) { return With("rarity", value); }
  BasePawnMoved& AddLabel(Text value) { return With("label", value); }
};

struct BaseTimedAction : Builder<BaseTimedAction> {
  using Builder::Builder;
  BaseTimedAction& AddLabel(Text value) { return With("label", value); }
  BaseTimedAction& AddTimedObject(Text value) { return With("timedObject", value); }
  // The number is sent without a unit, so all callers have to agree on one.
  BaseTimedAction& AddTimeToFinish(int value) { return With("timeToFinish", value); }
  BaseTimedAction& AddEffectMultiplier(float value) { return With("effectMultiplier", value); }
};

// The four notification events are separate types with the same content, each tied to its own
// event name by its factory.
struct BaseNotificationSent : Builder<BaseNotificationSent> {
  using Builder::Builder;
};

struct BaseNotificationReceived : Builder<BaseNotificationReceived> {
  using Builder::Builder;
};

struct BaseNotificationOpened : Builder<BaseNotificationOpened> {
  using Builder::Builder;
};

struct BaseNotificationDismissed : Builder<BaseNotificationDismissed> {
  using Builder::Builder;
};

struct BaseError : Builder<BaseError> {
  using Builder::Builder;
  // The key is code, not errorCode: AddErrorCode("404") sends code with the text 404.
  BaseError& AddErrorCode(Text value) { return With("code", value); }
  BaseError& AddMessage(Text value) { return With("message", value); }
  BaseError& AddStackTrace(Text value) { return With("stackTrace", value); }
};

// The level is any JSON value, so a number and a text both work: LevelStart(12) sends the number
// 12, LevelStart("12") the text. Use one form throughout, or the events will not match.
BaseLevelStart LevelStart(Json level);
BaseLevelComplete LevelComplete(Json level);
BaseLevelUp LevelUp(Json level, Text objectId);
BaseEquip Equip(Text equippedItem);
// Also adds the purchase date by itself, so make the builder at the time of the purchase.
BaseIAPPurchased IAPPurchased(Text skuId, Text transactionId);
BaseRegister Register(Text platform);
BaseShare Share(Text platform);
BaseInvite Invite(Text platform);
// Three texts in a row: the object, its new status, then the reason. A swap would compile.
BaseObjectStateChanged ObjectStateChanged(Text changedObject, Text status, Text reason);
BaseUIElementClicked UIElementClicked(Text element);
BasePawnMoved PawnMoved(Text name);
BaseTimedAction TimedAction(Text timedAction);
BaseNotificationSent NotificationSent(Text uniqueNotificationId);
BaseNotificationReceived NotificationReceived(Text uniqueNotificationId);
BaseNotificationOpened NotificationOpened(Text uniqueNotificationId, bool didLaunchApp);
BaseNotificationDismissed NotificationDismissed(Text uniqueNotificationId);
// The type and the action are required; code, message and stack trace are added by chaining.
BaseError Error(Text type, Text action);

}  // namespace NexaroTracking
}  // namespace game
