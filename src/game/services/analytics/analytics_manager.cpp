/*
 * Sends each game event to several receivers: the Nexaro tracking, install attribution,
 * GameAnalytics, and a local trace with a recorder. Which of them an event reaches differs from
 * method to method. Most methods split their arguments into required ones, sent as they are, and
 * optional ones, which Given drops when they hold their "none" value. The key names differ between
 * receivers, so the same value may be listed more than once. The time management events take
 * another route, with typed builders, and wait for the SDK's game data.
 */
#include "game/services/analytics/analytics_manager.h"

#include "engine/base/format.h"
#include "game/app_core/util/game_log.h"
#include "game/maker_sdk/nexaro.h"
#include "game/maker_sdk/nexaro_tracking.h"
#include "game/services/analytics/analytics_recorder.h"
#include "game/services/analytics/game_analytics.h"
#include "game/services/analytics/tm_tracking.h"

namespace game {

namespace {

// Whether an optional parameter was given.
bool IsSet(const Json& value) {
  // Empty text means "not given".
  if (value.IsString()) return !value.Text().empty();
  // Zero is a real value and is kept; negative integers mean "none". Integers are tested before
  // numbers in general, so they get this stricter limit.
  if (value.IsInteger()) return value.AsInt64() >= 0;
  // Only -1 and below mean "none" here, so a speed of -0.5 would still be sent.
  if (value.IsNumber()) return value.AsFloat() > -1;
  // A boolean has no spare value for "none", so false counts as given. Lists count when they have
  // entries.
  return value.IsBool() || !value.Items().empty();
}

// The parameters that were given, in order.
Json Given(std::initializer_list<Json::Member> parameters) {
  // Starts as an empty object, so the result can be merged or looped over even when nothing was
  // given.
  Json given = Json::Object();
  for (const auto& [key, value] : parameters) {
    if (IsSet(value)) given.Set(key, value);
  }
  return given;
}

// The required part is taken by value, so the merge changes a copy and the caller's object stays
// as it was. Required values skip the IsSet test: an empty level name is sent as empty text.
Json With(Json required, const Json& optional) {
  required.Merge(optional);
  return required;
}

// Takes a copy of the event, adds each parameter to it as a custom one, and only then sends it.
// Values the event type demands are given to its constructor by the caller.
void Track(NexaroTracking::BaseTracking event, const Json& parameters = {}) {
  for (const auto& [key, value] : parameters.Members()) event.AddCustomParameter(key, value);
  event.Track();
}

void Attribute(const std::string& name, const Json& parameters) {
  OrderedMap<std::string, std::string> values;
  for (const auto& [key, value] : parameters.Members()) {
    // Attribution takes text values only. Floats go through FormatNumber, while everything else
    // uses its own text form.
    values.Set(key, value.GetKind() == Json::Kind::Float ? FormatNumber(value.AsFloat()) : value.AsString());
  }
  InstallAttribution::SendEvent(name, values);
}

// Also used for things that aren't levels, such as upgrades and moved pawns, which are reported as
// completed progressions.
void Complete(const std::string& progression, const Json& fields) {
  GameAnalytics::NewProgressionEvent(GAProgressionStatus::Complete, progression, fields);
}

// Hands a call to the trace and to the recorder.
void Note(const std::string& traceName, const std::string& recordKind, Json arguments) {
  // The trace comes first, because the next line moves the arguments away.
  GameTrace::LogAnalytics(traceName, arguments);
  AnalyticsRecorder::Add(recordKind, std::move(arguments));
}

// Holds 15 of the outcome's 18 fields. The level name, the reason and customCreated are missing,
// so a caller that wants one of them must add it.
Json GivenOf(const LevelOutcome& level) {
  return Given({{"levelId", level.levelId},
                {"difficulty", level.difficulty},
                {"score", level.score},
                {"stars", level.stars},
                {"speed", level.speed},
                {"moves", level.moves},
                {"turns", level.turns},
                {"creatorId", level.creatorId},
                {"objectUsed", ToJson(level.objectUsed)},
                {"achievement", level.achievement},
                {"avgCombos", level.avgCombos},
                {"movesLeft", level.movesLeft},
                {"rating", level.rating},
                {"timeLeft", level.timeLeft},
                {"iteration", level.iteration}});
}

// Shared by the notification events that carry nothing but an id. NotificationOpenedEvent has a
// flag as well and does the same steps itself.
void Notification(NexaroTracking::BaseTracking event, const std::string& traceName, const std::string& recordKind,
                  const std::string& id) {
  Track(std::move(event));
  Note(traceName, recordKind, Json::Object({{"uniqueNotificationId", id}}));
}

// The time management events check this first and return when it is false, so such an event leaves
// no entry in the trace or recorder either.
bool HasSdkGameData() { return Nexaro::Instance()->GameData.WasReceived(); }

// Gives a nursery event the values that were reported: -1 and an empty text stand for none.
template <class Builder>
Builder WithValues(Builder event, const std::string& levelId, float speed, int turns, int score, int iteration) {
  if (!levelId.empty()) event.AddLevelId(levelId);
  if (speed > -1) event.AddSpeed(speed);
  if (turns >= 0) event.AddTurns(turns);
  if (score >= 0) event.AddScore(score);
  if (iteration >= 0) event.AddIteration(iteration);
  return event;
}

// The same five values as WithValues adds, but as JSON for the trace and the recorder. A new value
// has to be added in both places.
Json TimeManagementValues(const std::string& levelId, float speed, int turns, int score, int iteration) {
  return Given({{"levelId", levelId}, {"speed", speed}, {"turns", turns}, {"score", score}, {"iteration", iteration}});
}

}  // namespace

void LevelOutcome::Describe(Fields& fields) {
  FIELDS(fields, levelName, levelId, difficulty, score, stars, speed, moves, turns, reason, customCreated, creatorId,
         objectUsed, achievement, avgCombos, movesLeft, rating, timeLeft, iteration);
}

void AnalyticsManager::LevelStartEvent(const std::string& level, const std::string& levelId,
                                       const std::string& difficulty, int iteration, bool customCreated,
                                       const std::string& creatorId, const std::vector<std::string>& activeBooster) {
  // Built once and shared by all four receivers; only the key of the level name changes:
  // `af_level`, `Level` or `levelName`.
  const Json given = Given({{"levelId", levelId},
                            {"difficulty", difficulty},
                            {"iteration", iteration},
                            {"creatorId", creatorId},
                            {"activeBooster", ToJson(activeBooster)}});
  // customCreated goes in through the builder because it is always sent, while `given` holds only
  // what was supplied.
  Track(NexaroTracking::LevelStart(level).AddCustomCreated(customCreated), given);
  Attribute("LevelStarted", With(Json::Object({{"af_level", level}}), given));
  GameAnalytics::NewProgressionEvent(GAProgressionStatus::Start, "Level Start",
                                     With(Json::Object({{"Level", level}}), given));
  Note("levelStart", "TrackLevelStart",
       With(Json::Object({{"levelName", level}, {"customCreated", customCreated}}), given));
}

void AnalyticsManager::LevelCompleteEvent(const LevelOutcome& outcome) {
  const Json given = GivenOf(outcome);
  Track(NexaroTracking::LevelComplete(outcome.levelName).AddCustomCreated(outcome.customCreated), given);
  Attribute("af_level", With(Json::Object({{"af_level", outcome.levelName}}), given));
  // Two progressions are completed: one named after the level's id, without fields, and a general
  // one that carries the details.
  Complete(outcome.levelId, {});
  Complete("Level Complete", With(Json::Object({{"LevelName", outcome.levelName}}), given));
  // Takes the outcome itself instead of `given`, which lacks the level name and the reason.
  Note("levelComplete", "TrackLevelComplete", ToJson(outcome));
}

// Goes to attribution, GameAnalytics and the trace with its recorder. The reason for the failure
// isn't part of `given`, so only the last two get it.
void AnalyticsManager::LevelFailedEvent(const LevelOutcome& outcome) {
  const Json given = GivenOf(outcome);
  Attribute("af_levelFailed", With(Json::Object({{"af_level", outcome.levelName}}), given));
  GameAnalytics::NewProgressionEvent(GAProgressionStatus::Fail, "Level Failed",
                                     With(Json::Object({{"Level Name", outcome.levelName}}), given));
  Note("levelFailed", "TrackLevelFailed", ToJson(outcome));
}

void AnalyticsManager::LevelUpEvent(const std::string& level, const std::string& objectId, const std::string& skillId,
                                    const std::string& sourceId, const std::string& sourceUniqueId,
                                    const std::string& objectUniqueId, const std::string& objectUniqueIdType) {
  const Json given = Given({{"skillId", skillId},
                            {"sourceId", sourceId},
                            {"sourceUniqueId", sourceUniqueId},
                            {"objectUniqueId", objectUniqueId},
                            {"objectUniqueIdType", objectUniqueIdType}});
  // The object id is a required part of this event, so it isn't in `given`; apart from here, only
  // the trace and recorder receive it.
  Track(NexaroTracking::LevelUp(level, objectId), given);
  Attribute("af_levelUp", With(Json::Object({{"af_level", level}}), given));
  Complete("Level Up", With(Json::Object({{"Level", level}}), given));
  Note("levelUp", "TrackLevelUp", With(Json::Object({{"level", level}, {"objectId", objectId}}), given));
}

void AnalyticsManager::UpgradeEvent(const std::string& upgradeId, const std::string& level, const std::string& reason,
                                    int iteration, const std::string& achievement, const std::string& key) {
  // Attribution gets the optional values under numbered keys. The number belongs to the meaning,
  // not to the position: without a reason, the iteration is still `af_param_2`.
  Attribute(
      "UpgradeEvent",
      With(Json::Object({{"UpgradeId", upgradeId}, {"af_level_achieved", level}}),
           Given(
               {{"af_param_1", reason}, {"af_param_2", iteration}, {"af_param_3", achievement}, {"af_param_4", key}})));
  Complete("Upgrade",
           With(Json::Object({{"UpgradeId", upgradeId}, {"Level", level}}),
                Given({{"Reason", reason}, {"iteration", iteration}, {"Achievement", achievement}, {"Key", key}})));
  // Here even the id and level pass through Given, so an empty one is left out, whereas the two
  // calls above send it as empty text.
  Note("upgrade", "TrackUpgrade",
       Given({{"upgradeId", upgradeId},
              {"level", level},
              {"reason", reason},
              {"iteration", iteration},
              {"achievement", achievement},
              {"key", key}}));
}

void AnalyticsManager::MilestoneAchievedEvent(const std::string& name, const std::string& milestoneDescription,
                                              float score, const std::string& location, int iteration) {
  // The numbers keep their meaning when a value is missing. With a score of 5 and no description,
  // location or iteration, the event holds `af_param_1` and `af_param_3` only.
  Attribute("af_milestoneAchieved",
            With(Json::Object({{"af_param_1", name}}), Given({{"af_param_2", milestoneDescription},
                                                              {"af_param_3", score},
                                                              {"af_param_4", location},
                                                              {"af_param_5", iteration}})));
  Complete("Milestone Achieved", Given({{"MilestoneDescription", milestoneDescription},
                                        {"Score", score},
                                        {"Location", location},
                                        {"Iteration", iteration}}));
  Note("milestoneAchieved", "TrackMilestoneAchieved",
       Given({{"name", name},
              {"milestoneDescription", milestoneDescription},
              {"score", score},
              {"location", location},
              {"iteration", iteration}}));
}

void AnalyticsManager::TimeElapLoad(int timeElap, const std::string& pointInGame, const std::string& startPoint) {
  // The elapsed time is a required value, so it is sent whatever its sign. The start point is left
  // out when empty, but the trace below records it even then.
  Attribute("TimeElapLoad", With(Json::Object({{"af_param_1", timeElap}, {"af_param_2", pointInGame}}),
                                 Given({{"af_param_3", startPoint}})));
  Note("timeElapLoad", "TrackTimeElapLoad",
       Json::Object({{"timeElap", timeElap}, {"pointInGame", pointInGame}, {"startPoint", startPoint}}));
}

void AnalyticsManager::PawnMoved(const std::string& name, const std::string& reason, const std::string& label,
                                 const std::string& delta, const std::string& energy, const std::string& kind,
                                 const std::string& location, const std::string& rarity) {
  // Delta and energy are text, so "-1" is sent like any other value; only an empty text drops
  // them.
  const Json given = Given({{"reason", reason},
                            {"delta", delta},
                            {"energy", energy},
                            {"kind", kind},
                            {"location", location},
                            {"rarity", rarity},
                            {"label", label}});
  Track(NexaroTracking::PawnMoved(name), given);
  // The same values as in `given`, listed again because GameAnalytics gets capitalized keys. A new
  // parameter has to be added to both lists.
  Complete("Pawn Moved", With(Json::Object({{"Name", name}}), Given({{"Reason", reason},
                                                                     {"Delta", delta},
                                                                     {"Energy", energy},
                                                                     {"Kind", kind},
                                                                     {"Location", location},
                                                                     {"Rarity", rarity},
                                                                     {"Label", label}})));
  Note("pawnMoved", "TrackPawnMoved", With(Json::Object({{"name", name}}), given));
}

void AnalyticsManager::TimedAction(const std::string& timedAction, const std::string& label,
                                   const std::string& timedObject, int timeToFinish, float effectMultiplier) {
  // A time of 0 is kept. For the multiplier, -1 stands for none, while 0 is a real value.
  const Json given = Given({{"label", label},
                            {"timedObject", timedObject},
                            {"timeToFinish", timeToFinish},
                            {"effectMultiplier", effectMultiplier}});
  Track(NexaroTracking::TimedAction(timedAction), given);
  Note("timedAction", "TrackTimedAction", With(Json::Object({{"timedAction", timedAction}}), given));
}

void AnalyticsManager::ObjectStateChanged(const std::string& changedObject, const std::string& status,
                                          const std::string& reason, const std::string& changedProperties,
                                          const std::string& optionConditions, const std::string& situation,
                                          const std::string& allChoiceResults, const std::string& allSelectedChoices,
                                          const std::string& involvedParties) {
  // The object, its status and the reason are required and go to the event's constructor; these
  // six are sent only if they hold text.
  const Json given = Given({{"changedProperties", changedProperties},
                            {"optionConditions", optionConditions},
                            {"situation", situation},
                            {"allChoiceResults", allChoiceResults},
                            {"allSelectedChoices", allSelectedChoices},
                            {"involvedParties", involvedParties}});
  Track(NexaroTracking::ObjectStateChanged(changedObject, status, reason), given);
  Note("objectStateChanged", "TrackObjectStateChanged",
       With(Json::Object({{"changedObject", changedObject}, {"status", status}, {"reason", reason}}), given));
}

void AnalyticsManager::IAPPurchasedEvent(const std::string& skuId, const std::string& transactionId,
                                         const std::string& token, const std::string& reason,
                                         const std::string& location, const std::string& localPrice,
                                         const std::string& localCurrency, const std::string& amazonUserId,
                                         const std::string& reasonDetails) {
  auto purchase = NexaroTracking::IAPPurchased(skuId, transactionId);
  // The price has its own method on the builder and so doesn't pass through Given; the test for
  // empty text has to be made here. The builder is kept in a variable for this step.
  if (!localPrice.empty()) purchase.AddLocalPrice(localPrice);
  Track(purchase, Given({{"token", token},
                         {"location", location},
                         {"localCurrency", localCurrency},
                         {"amazonUserId", amazonUserId},
                         {"reasonDetails", reasonDetails}}));
  // Price and currency travel as `af_revenue` and `af_currency` here. Each is left out when empty,
  // so a purchase can be reported without its price.
  Attribute("af_purchase", With(Json::Object({{"Id", skuId}}), Given({{"token", token},
                                                                      {"location", location},
                                                                      {"af_revenue", localPrice},
                                                                      {"af_currency", localCurrency},
                                                                      {"amazonUserId", amazonUserId},
                                                                      {"reasonDetails", reasonDetails}})));
  // The token is a secret, so it stays out of the trace and the record.
  Note("iapPurchased", "TrackIAPPurchased",
       Given({{"skuId", skuId},
              {"transactionId", transactionId},
              {"reason", reason},
              {"location", location},
              {"localPrice", localPrice},
              {"localCurrency", localCurrency},
              {"amazonUserId", amazonUserId}}));
}

void AnalyticsManager::UIElementClicked(const std::string& element, const std::string& type,
                                        const std::string& screenName, const std::string& location, int grade) {
  // A grade of 0 is reported, and a negative one is taken as not given.
  const Json given = Given({{"type", type}, {"screenName", screenName}, {"location", location}, {"grade", grade}});
  Track(NexaroTracking::UIElementClicked(element), given);
  Note("uiElementClicked", "TrackUIElementClicked", With(Json::Object({{"element", element}}), given));
}

void AnalyticsManager::EquipEvent(const std::string& equippedItem, const std::string& equippedTo,
                                  const std::string& unequippedFrom) {
  // Either side may be empty: an item put on for the first time has no previous owner to name, and
  // one taken off has no new one.
  const Json given = Given({{"equippedTo", equippedTo}, {"unequippedFrom", unequippedFrom}});
  Track(NexaroTracking::Equip(equippedItem), given);
  Note("equip", "TrackEquip", With(Json::Object({{"equippedItem", equippedItem}}), given));
}

void AnalyticsManager::RegisterEvent(const std::string& platform) {
  Track(NexaroTracking::Register(platform));
  // The platform is recorded even when empty, since it doesn't pass through Given.
  Note("register", "TrackRegister", Json::Object({{"platform", platform}}));
}

void AnalyticsManager::InviteEvent(const std::string& platform, const std::string& location) {
  Track(NexaroTracking::Invite(platform), Given({{"location", location}}));
  // The trace leaves an empty platform out, while the event above receives it in its constructor
  // regardless.
  Note("invite", "TrackInvite", Given({{"platform", platform}, {"location", location}}));
}

void AnalyticsManager::ShareEvent(const std::string& platform, const std::string& location, const std::string& reason) {
  // The platform belongs to the event itself; location and reason are extras and go along as
  // custom parameters when they hold text.
  Track(NexaroTracking::Share(platform), Given({{"location", location}, {"reason", reason}}));
  Note("share", "TrackShare", Given({{"platform", platform}, {"location", location}, {"reason", reason}}));
}

void AnalyticsManager::NotificationSentEvent(const std::string& uniqueNotificationId) {
  Notification(NexaroTracking::NotificationSent(uniqueNotificationId), "notificationSent", "TrackNotificationSent",
               uniqueNotificationId);
}

void AnalyticsManager::NotificationReceivedEvent(const std::string& uniqueNotificationId) {
  Notification(NexaroTracking::NotificationReceived(uniqueNotificationId), "notificationReceived",
               "TrackNotificationReceived", uniqueNotificationId);
}

void AnalyticsManager::NotificationDismissedEvent(const std::string& uniqueNotificationId) {
  Notification(NexaroTracking::NotificationDismissed(uniqueNotificationId), "notificationDismissed",
               "TrackNotificationDismissed", uniqueNotificationId);
}

void AnalyticsManager::NotificationOpenedEvent(const std::string& uniqueNotificationId, bool didLaunchApp) {
  Track(NexaroTracking::NotificationOpened(uniqueNotificationId, didLaunchApp));
  // Both values are required, so a notification opened while the game was already running is
  // recorded with false rather than without the flag.
  Note("notificationOpened", "TrackNotificationOpened",
       Json::Object({{"uniqueNotificationId", uniqueNotificationId}, {"didLaunchApp", didLaunchApp}}));
}

void AnalyticsManager::TimeManagementStartEvent(const std::string& level, const std::string& levelId, float speed,
                                                int turns, int score, int iteration) {
  if (!HasSdkGameData()) return;
  const Json given = TimeManagementValues(levelId, speed, turns, score, iteration);
  // Sent straight from the builder, not through Track, because the values have methods of their
  // own and no custom parameters are needed. `given` serves only the trace and the recorder.
  WithValues(TMTracking::TimeManagementStart(level), levelId, speed, turns, score, iteration).Track();
  Note("levelStart", "TrackTimeManagementStart", With(Json::Object({{"levelName", level}}), given));
}

void AnalyticsManager::TimeManagementCompleteEvent(const std::string& level, const std::string& levelId, float speed,
                                                   int turns, int score, int iteration, std::optional<bool> objectUsed,
                                                   const std::string& rushID) {
  if (!HasSdkGameData()) return;
  const Json given = TimeManagementValues(levelId, speed, turns, score, iteration);
  auto event = WithValues(TMTracking::TimeManagementComplete(level), levelId, speed, turns, score, iteration);
  // Three cases are told apart: used, not used, and not reported. In the last case the event
  // carries no value at all.
  if (objectUsed) event.AddObjectUsed(*objectUsed);
  // The rush id travels as the event's transaction id, and it isn't written to the trace or the
  // recorder.
  if (!rushID.empty()) event.AddTransactionId(rushID);
  event.Track();
  // The record can't tell "not reported" from "not used": both become false. The event sent above
  // does keep them apart.
  Note("levelComplete", "TimeManagementComplete",
       With(Json::Object({{"levelName", level}, {"objectUsed", objectUsed.value_or(false)}}), given));
}

void AnalyticsManager::TrackTimeManagementFailedEvent(const std::string& level, const std::string& levelId, float speed,
                                                      int turns, int score, int iteration) {
  // The same condition as for the start and complete events, so all three are held back until the
  // game data is there.
  if (!HasSdkGameData()) return;
  const Json given = TimeManagementValues(levelId, speed, turns, score, iteration);
  WithValues(TMTracking::TimeManagementFailed(level), levelId, speed, turns, score, iteration).Track();
  Note("TimeManagementFailed", "TrackTimeManagementFailed", With(Json::Object({{"levelName", level}}), given));
}

// An element without an id reports nothing, so callers needn't test for one. The type, screen,
// location and grade are left at their defaults.
void ReportClick(const std::string& elementId) {
  if (!elementId.empty()) AnalyticsManager::UIElementClicked(elementId);
}

}  // namespace game
