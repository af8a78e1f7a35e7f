/*
 * Keeps analytics events as named JSON arguments, grouped by kind, so that they can be saved,
 * loaded and sent again through AnalyticsManager. Add stamps an event and stores it while
 * recording is on; TriggerStoredEvent looks its kind up in a table and calls the matching
 * operation. The records and the recording flag are shared state behind static functions, while
 * the component only decides whether to load at start and save on quit. Loading at start waits
 * until the SDK is ready.
 */
#include "game/services/analytics/analytics_recorder.h"

#include "engine/base/clock.h"
#include "engine/storage/storage.h"
#include "game/app_core/run_mode.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {

namespace {

struct RecorderState {
  bool recording = false;
  // Order is kept within a kind, not between kinds; across kinds only the timestamps tell which
  // event came first.
  OrderedMap<std::string, std::vector<AnalyticsRecorder::Record>> records;
};

// A stored argument, which becomes whatever type the operation takes; one that is missing was not given.
struct Argument {
  operator std::string() const { return value.AsString(); }
  // Gives the marker that the operations use as their default: a stored level start without
  // "iteration" replays with -1.
  operator int() const { return value.IsNull() ? -1 : value.AsInt(); }
  operator float() const { return value.IsNull() ? -1 : value.AsFloat(); }
  operator bool() const { return !value.IsNull() && value.AsBool(); }
  // Goes through the bool conversion, so a missing value becomes a set optional holding false.
  operator std::optional<bool>() const { return static_cast<bool>(*this); }
  operator std::vector<std::string>() const { return FromJson<std::vector<std::string>>(value); }

  // Only a reference, so an Argument must be converted at once and not kept beyond the call it is
  // built for.
  const Json& value;
};

using Replay = std::function<void(const Json&)>;

// Calls an operation with the stored arguments of these names.
template <class... Parameter>
Replay Calling(void (*operation)(Parameter...), std::array<const char*, sizeof...(Parameter)> names) {
  // Name and parameter are matched by position: for MilestoneAchievedEvent the third name,
  // "score", feeds the third parameter, a float. Too many names fail to compile, but too few leave
  // null pointers, so list them all.
  return [=](const Json& stored) {
    [&]<size_t... I>(std::index_sequence<I...>) {
      // The conversion is named outright, with const and reference stripped, so const std::string&
      // uses the std::string operator. A parameter of a new type needs its own operator in
      // Argument.
      operation(Argument{stored[names[I]]}.operator std::remove_cvref_t<Parameter>()...);
    }(std::index_sequence_for<Parameter...>());
  };
}

// An outcome is read from the whole record, so no list of names is needed.
Replay Calling(void (*operation)(const LevelOutcome&)) {
  return [=](const Json& stored) { operation(FromJson<LevelOutcome>(stored)); };
}

// The keys are also the kinds in the saved file. Renaming one makes loading skip the records
// stored under the old name.
const OrderedMap<std::string, Replay>& Kinds() {
  using A = AnalyticsManager;
  static const OrderedMap<std::string, Replay> kinds = {
      {"TrackLevelStart", Calling(A::LevelStartEvent, {"levelName", "levelId", "difficulty", "iteration",
                                                       "customCreated", "creatorId", "activeBooster"})},
      {"TrackLevelComplete", Calling(A::LevelCompleteEvent)},
      {"TrackLevelFailed", Calling(A::LevelFailedEvent)},
      {"TrackLevelUp", Calling(A::LevelUpEvent, {"level", "objectId", "skillId", "sourceId", "sourceUniqueId",
                                                 "objectUniqueId", "objectUniqueIdType"})},
      {"TrackUpgrade", Calling(A::UpgradeEvent, {"upgradeId", "level", "reason", "iteration", "achievement", "key"})},
      {"TrackMilestoneAchieved",
       Calling(A::MilestoneAchievedEvent, {"name", "milestoneDescription", "score", "location", "iteration"})},
      {"TrackTimeElapLoad", Calling(A::TimeElapLoad, {"timeElap", "pointInGame", "startPoint"})},
      {"TrackPawnMoved",
       Calling(A::PawnMoved, {"name", "reason", "label", "delta", "energy", "kind", "location", "rarity"})},
      {"TrackTimedAction",
       Calling(A::TimedAction, {"timedAction", "label", "timedObject", "timeToFinish", "effectMultiplier"})},
      {"TrackObjectStateChanged",
       Calling(A::ObjectStateChanged, {"changedObject", "status", "reason", "changedProperties", "optionConditions",
                                       "situation", "allChoiceResults", "allSelectedChoices", "involvedParties"})},
      {"TrackIAPPurchased",
       Calling(A::IAPPurchasedEvent, {"skuId", "transactionId", "token", "reason", "location", "localPrice",
                                      "localCurrency", "amazonUserId", "reasonDetails"})},
      {"TrackUIElementClicked", Calling(A::UIElementClicked, {"element", "type", "screenName", "location", "grade"})},
      {"TrackEquip", Calling(A::EquipEvent, {"equippedItem", "equippedTo", "unequippedFrom"})},
      {"TrackRegister", Calling(A::RegisterEvent, {"platform"})},
      {"TrackInvite", Calling(A::InviteEvent, {"platform", "location"})},
      {"TrackShare", Calling(A::ShareEvent, {"platform", "location", "reason"})},
      {"TrackNotificationSent", Calling(A::NotificationSentEvent, {"uniqueNotificationId"})},
      {"TrackNotificationReceived", Calling(A::NotificationReceivedEvent, {"uniqueNotificationId"})},
      {"TrackNotificationDismissed", Calling(A::NotificationDismissedEvent, {"uniqueNotificationId"})},
      {"TrackNotificationOpened", Calling(A::NotificationOpenedEvent, {"uniqueNotificationId", "didLaunchApp"})},
      {"TrackTimeManagementStart",
       Calling(A::TimeManagementStartEvent, {"levelName", "levelId", "speed", "turns", "score", "iteration"})},
      {"TimeManagementComplete",
       Calling(A::TimeManagementCompleteEvent,
               {"levelName", "levelId", "speed", "turns", "score", "iteration", "objectUsed", "rushID"})},
      {"TrackTimeManagementFailed",
       Calling(A::TrackTimeManagementFailedEvent, {"levelName", "levelId", "speed", "turns", "score", "iteration"})},
  };
  return kinds;
}

std::filesystem::path RecordFile() { return Slot<Storage>().DataFolder() / "analytics.log"; }

}  // namespace

// Puts the time beside the arguments in one flat object, working on a copy. No argument may
// therefore be called "Timestamp".
Json AnalyticsRecorder::Record::ToJson() const { return Json(arguments).Set("Timestamp", engine::ToJson(Timestamp)); }

// The stored time is not passed on, so the operation runs as if the event happened now. The kind
// must be in the table.
void AnalyticsRecorder::Record::TriggerStoredEvent() const { Kinds().At(kind)(Json(arguments)); }

bool& AnalyticsRecorder::Recording() { return Slot<RecorderState>().recording; }

OrderedMap<std::string, std::vector<AnalyticsRecorder::Record>>& AnalyticsRecorder::AllRecords() {
  return Slot<RecorderState>().records;
}

// Returns a copy, so events added later do not appear in it.
std::vector<AnalyticsRecorder::Record> AnalyticsRecorder::GetRecords(const std::string& kind) {
  return AllRecords().Get(kind);
}

// Drops the event while recording is off. The kind is not checked here: an unknown one is stored
// and saved, but skipped on loading.
void AnalyticsRecorder::Add(const std::string& kind, Json arguments) {
  if (Recording()) AllRecords().GetOrAdd(kind).push_back({kind, std::move(arguments), Slot<Clock>().UtcNow()});
}

void AnalyticsRecorder::SaveRecordsToFile() {
  Json all = Json::Object();
  for (const auto& [kind, records] : AllRecords()) {
    Json list = Json::Array();
    for (const Record& record : records) list.Push(record.ToJson());
    all.Set(kind, std::move(list));
  }
  // Opening the stream empties the old file, so each save replaces it whole. The flush brings
  // write errors out before the stream is tested.
  if (!(std::ofstream(RecordFile()) << all.Dump() << std::flush)) LogError("Could not write " + RecordFile().string());
}

void AnalyticsRecorder::LoadRecordsFromFile() {
  std::ifstream file(RecordFile());
  const std::string text(std::istreambuf_iterator<char>(file), {});
  // A file that is missing or cannot be opened also reads as empty, and the records in memory then
  // stay.
  if (text.empty()) return;
  // Loaded records replace those in memory; the two are not merged.
  AllRecords().Clear();
  try {
    const Json all = Json::Parse(text);
    for (const auto& [kind, list] : all.Members()) {
      if (!Kinds().Contains(kind)) continue;
      // Each entry is taken by value because its timestamp is removed, leaving just the arguments
      // as Add received them.
      for (Json stored : list.Items()) {
        const auto timestamp = FromJson<DateTime>(stored["Timestamp"]);
        stored.Remove("Timestamp");
        AllRecords().GetOrAdd(kind).push_back({kind, std::move(stored), timestamp});
      }
    }
  } catch (const FormatError& error) {
    // Records read before the error stay in the store.
    LogError(fmt::format("Could not read {}: {}", RecordFile().string(), error.what()));
  }
}

void AnalyticsRecorder::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _loadOnStart, _saveOnQuit);
}

// The recording flag is shared, so this turns recording off everywhere, not just for this
// component.
void AnalyticsRecorder::OnCreate() { Recording() = _loadOnStart = _saveOnQuit = false; }

void AnalyticsRecorder::OnStart() {
  if (_loadOnStart) StartRoutine(LoadOnceInitialized());
}

void AnalyticsRecorder::OnAppQuit() {
  if (_saveOnQuit) SaveRecordsToFile();
}

Routine AnalyticsRecorder::LoadOnceInitialized() {
  // Events recorded during this wait are cleared if the file then has content.
  co_await WaitUntil(VorluSDKInitializer::IsReady);
  LoadRecordsFromFile();
}

}  // namespace game
