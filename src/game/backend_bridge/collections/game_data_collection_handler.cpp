/*
 * Drives a collection from its creation to being filled and kept up to date. StartListening
 * subscribes to the SDK and starts a routine that waits for the SDK, requests user data if that is
 * still needed, waits for it to arrive and then calls FetchUserData. From then on updates go to
 * UpdateBalances, until an error shuts them off and sends the collection back to waiting. The
 * search at the end is independent of this and works on plain JSON records.
 */
#include "game/backend_bridge/collections/game_data_collection_handler.h"

#include "engine/base/text.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/fuzzy_matcher.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

// Kept by collection name and not in the component, so the routine can tell that a request was
// already made.
struct UserDataRequests {
  OrderedMap<std::string, bool> byCollection;
};

// A term reads "field:text", and spaces in it do not count: " name : gold " asks that the name
// contain "gold". A term without a colon, or with a field that the record lacks, rules nothing
// out.
bool PassesTerm(const Json& record, std::string term) {
  std::erase_if(term, [](char character) { return Contains(kWhiteSpace, character); });
  const std::vector<std::string> parts = Split(term, ':');
  const Json* field = parts.size() < 2 ? nullptr : record.Find(parts[0]);
  return !field || Contains(field->AsString(), parts[1]);
}

}  // namespace

void GameDataCollection::OnCreate() {
  // Detached first, so that a parent's destruction does not take the collection along.
  object->SetParent(nullptr);
  KeepAcrossLoads(object);
  StartListening();
}

void GameDataCollection::OnDestroy() { StopListening(); }

bool& GameDataCollection::RequestedUserData() {
  return Slot<UserDataRequests>().byCollection.GetOrAdd(CollectionName());
}

void GameDataCollection::StartListening() {
  GameTrace::Log("[BACKEND] Started Listening", CollectionName());
  _userDataIsAvailable = false;
  FetchReady = false;
  NexaroImplementationBase& sdk = *Nexaro::Instance();
  // Listening can be started again without a stop in between, from OnCreate and then from
  // GameData, so these must not be added twice.
  sdk.UserDataCallbacks.OnUserDataAvailable.AddUnique(this, &GameDataCollection::OnUserDataAvailable);
  sdk.GameDataCallbacks.OnNexaroGameDataError.AddUnique(this, &GameDataCollection::OnVorluGameDataError);
  sdk.UserDataCallbacks.OnUserDataError.AddUnique(this, &GameDataCollection::OnVorluGameDataError);
  _userDataCoroutine = CoroutineUtils::Start(WaitForUserData());
}

void GameDataCollection::StopListening() {
  GameTrace::Log("[BACKEND] Stopped Listening", CollectionName());
  NexaroImplementationBase& sdk = *Nexaro::Instance();
  sdk.UserDataCallbacks.OnUserDataAvailable.Remove(this, &GameDataCollection::OnUserDataAvailable);
  sdk.GameDataCallbacks.OnNexaroGameDataError.Remove(this, &GameDataCollection::OnVorluGameDataError);
  sdk.UserDataCallbacks.OnUserDataError.Remove(this, &GameDataCollection::OnVorluGameDataError);
  sdk.UserDataCallbacks.OnPlayerDataUpdated.Remove(this, &GameDataCollection::OnPlayerDataUpdated);
}

Routine GameDataCollection::WaitForUserData() {
  co_await WaitUntil(VorluSDKInitializer::IsReady);
  // The object may be destroyed while the routine waits, so this is checked after each wait before
  // members are used.
  if (!IsAlive()) co_return;
  // Data that came before this collection subscribed will not be announced to it, so the listener
  // is asked whether it is already there.
  if (const auto listener = VorluEventsListener::Instance(); listener && listener->UserDataReady()) {
    RequestedUserData() = _userDataIsAvailable = true;
  }
  if (!RequestedUserData()) {
    RequestedUserData() = true;
    Nexaro::Instance()->RequestUserData();
  }
  co_await WaitUntil([this] { return _userDataIsAvailable || !IsAlive(); });
  if (!IsAlive()) co_return;

  GameTrace::Log("[BACKEND] User Data Available for", CollectionName());
  // The subscription keeps its place over a refill, so screens that listen too still find the amounts up to date.
  auto& updated = Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated;
  if (!updated.Contains(this, &GameDataCollection::OnPlayerDataUpdated)) {
    updated.Add(this, &GameDataCollection::OnPlayerDataUpdated);
  }
  _forwarding = true;
  GameTrace::Log("[BACKEND] Fetching User Data for", CollectionName());
  FetchUserData();
}

void GameDataCollection::OnPlayerDataUpdated(const std::string& reason, const PlayerDataUpdatedData& updatedData) {
  // After an error the subscription stays in place but updates are dropped, until the data has
  // been received again.
  if (_forwarding) UpdateBalances(reason, updatedData);
}

void GameDataCollection::OnVorluGameDataError(const NexaroErrorMessage& errorMessage) {
  GameTrace::Log("[BACKEND] Vorlu GameData Error", errorMessage.id, errorMessage.name, errorMessage.message);
  // Forgetting the request lets the next run of the routine send a new one.
  RequestedUserData() = _userDataIsAvailable = _forwarding = false;
  if (!_userDataCoroutine.IsRunning()) _userDataCoroutine = CoroutineUtils::Start(WaitForUserData());
}

std::vector<size_t> GameDataCollection::SearchRecords(const std::vector<Json>& records, std::string_view searchBox) {
  std::vector<size_t> found;
  // An empty search finds nothing, not everything.
  if (searchBox.empty()) return found;
  const std::vector<std::string> terms = Split(searchBox, ';');
  std::vector<int> scores(records.size());
  for (size_t i = 0; i < records.size(); ++i) {
    if (!std::ranges::all_of(terms, [&](const std::string& term) { return PassesTerm(records[i], term); })) continue;
    // The score only orders the results; the terms alone decide what is found.
    FuzzyMatcher::FuzzyMatch(records[i].Dump(), searchBox, scores[i]);
    found.push_back(i);
  }
  // Highest score first, with ties in record order: scores 5, 9, 5 for records 0, 1, 2 give 1, 0,
  // 2.
  std::ranges::stable_sort(found, [&](size_t a, size_t b) { return scores[a] > scores[b]; });
  return found;
}

}  // namespace game
