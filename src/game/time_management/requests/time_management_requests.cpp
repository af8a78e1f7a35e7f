/*
 * Feeds a level's requests to its incubators and reports their progress to the analytics. Init()
 * loads the orders, PreparetOrders() turns them into a queue of requests, and StartLevel() lets
 * OnUpdate() work, so they are called in that order. In each update two spawners may move requests
 * from the front of the queue to random free incubators, and then the placed requests use up time.
 * When an incubator reports the end of its request, another one is owed, or the level's requests
 * are over if none is queued or active.
 */
#include "game/time_management/requests/time_management_requests.h"

#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/ui/text.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/time_management/stations/incubator.h"

namespace game::nursery {

namespace {

constexpr float kTutorialActionTime = 90;
constexpr int kMostReshuffles = 100;

template <class List>
int CountOf(const List& list) {
  return static_cast<int>(list.size());
}

std::string SequenceOf(const MissionOrder& order) { return fmt::format("Sequence Order {}", order.sequenceOrder); }

}  // namespace

void TimeManagementRequests::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, incubators, requestCountText);
}

void TimeManagementRequests::Init(std::shared_ptr<TimeManagementDataModel> model) {
  dataModel = std::move(model);
  config = dataModel->config;
  currentMission = config->GetMission(dataModel->missionConfigId, dataModel->isEvent);
  // levelStarted stays false on this path, so OnUpdate() does nothing.
  if (!currentMission) return GameLog::LogError("Mission with given ID not found");
  requestDelayTime = currentMission->requestsDelayTime;
  AnalyticsManager::TimeManagementStartEvent(
      currentMission->id, "Mission", currentMission->levelTime,
      CountOf(currentMission->staticOrdersIds) + CountOf(currentMission->randomOrdersIds), dataModel->scoreNeeded,
      dataModel->playthroughs);
  LoadOrders(dataModel->lastRequestOrder);
  levelStarted = true;
  loopTimeToRequest = currentMission->initRequestDelay;
  maxRequests = currentMission->maxSimultaneousRequests;
}

// Static orders keep their listed sequence and come before the shuffled random ones. An id without
// order data is left out.
void TimeManagementRequests::LoadOrders(const std::string& lastOrder) {
  const auto ordersOf = [this](const std::vector<std::string>& ids) {
    std::vector<std::shared_ptr<MissionOrder>> orders;
    for (const std::string& id : ids) {
      const auto data = std::ranges::find(config->orderData, id, &OrderData::id);
      if (data != config->orderData.end()) orders.push_back(std::make_shared<MissionOrder>(data->id, data->requests));
    }
    return orders;
  };
  currentOrders = ordersOf(currentMission->staticOrdersIds);
  auto shuffled = ordersOf(currentMission->randomOrdersIds);
  // Looks for a sequence that differs from the last play's. The limit is needed because a single
  // random order gives the same text after every shuffle; after 101 shuffles the repeat is
  // accepted.
  for (int attempt = 0; attempt <= kMostReshuffles; ++attempt) {
    MyExtensions::Shuffle(shuffled);
    std::vector<std::string> ids;
    for (const auto& order : shuffled) ids.push_back(order->id);
    randomOrderSerialized = Join(ids, ",");
    // Without random orders the text is empty, and another shuffle could not change it.
    if (randomOrderSerialized.empty() || randomOrderSerialized != lastOrder) break;
  }
  currentOrders.insert(currentOrders.end(), shuffled.begin(), shuffled.end());
  if (currentOrders.empty()) GameLog::LogError("No Orders found in the mission");
}

void TimeManagementRequests::PreparetOrders() {
  // This drops whatever is queued, and the counts below start again, so a tutorial request has to
  // be added later.
  requestQueue.clear();
  int sequence = 0;
  for (const auto& order : currentOrders) {
    order->sequenceOrder = ++sequence;
    QueueOrder(order);
  }
  remainingRequestsCount = totalRequestsCount = CountOf(requestQueue);
  ShowRemainingCount();
  for (const auto& request : requestQueue) {
    // These listeners are added before InitSignals(), so a finished action is reported before its
    // request reacts and perhaps ends.
    request->onComplete.Add(this, [this](OrderRequest& ended) { onRequestFinished(ended); });
    for (const auto& action : request->actions)
      action->onCompleted.Add(this, &TimeManagementRequests::NotifyActionFinished);
    request->InitSignals();
  }
}

void TimeManagementRequests::QueueOrder(const std::shared_ptr<MissionOrder>& order) {
  int number = 0;
  for (const RequestData& data : order->requests) {
    OrderRequest& request = *requestQueue.emplace_back(
        std::make_shared<OrderRequest>(data.actionsIds, data.chainWithNextRequest, config->globalSettings,
                                       config->scoringData, order, ++number, false));
    // Added before the request's own listener, so that the analytics get the order's start ahead
    // of its first request's.
    if (number == 1) request.requestStarted.Add(this, [this, order] { OnOrderStarted(*order); });
    // The reference can't outlive the request, because the listener is stored in the request
    // itself.
    request.requestStarted.Add(this, [this, &request] { OnRequestStarted(request); });
    // Runs for failed requests too, which add a score of 0. It is added before OnOrderComplete(),
    // which reads finishedRequests.
    request.onComplete.Add(this, [order](OrderRequest& ended) {
      ++order->finishedRequests;
      order->scoreGained += ended.Score;
    });
    if (number == CountOf(order->requests)) request.onComplete.Add(this, [this, order] { OnOrderComplete(*order); });
  }
}

void TimeManagementRequests::StartLevel() {
  isActive = true;
  // Owes the first request without delay. The opening spawner is responsible for the others.
  DelayPlayNextRequest(0);
  for (const auto& incubator : incubators) incubator->onActionShowed.Add(this, [this] { onActionShowed(); });
}

// A higher limit adds the new places to the requests owed, and a lower one only caps them. With 1
// owed, going from 2 to 4 makes 3; with 3 owed, going from 4 to 2 leaves 2. Requests already
// placed stay.
void TimeManagementRequests::SetMaxRequests(int maximum) {
  waitingForRequest =
      maximum <= maxRequests ? std::min(waitingForRequest, maximum) : waitingForRequest + maximum - maxRequests;
  maxRequests = maximum;
}

// All owed requests share one timer, so a new call also restarts the wait of those owed before.
void TimeManagementRequests::DelayPlayNextRequest(float seconds) {
  timeToRequest = seconds;
  ++waitingForRequest;
}

// The request has no order, so it stays out of the analytics, whose names need one. It raises the
// remaining count but not the total.
void TimeManagementRequests::AddTutorialRequest(const std::vector<std::string>& actionsIds) {
  ++remainingRequestsCount;
  std::vector<ActionData> actions;
  for (const std::string& id : actionsIds) actions.push_back({id, kTutorialActionTime});
  requestQueue.push_front(
      std::make_shared<OrderRequest>(actions, false, config->globalSettings, config->scoringData, nullptr, -1, true));
  ShowRemainingCount();
  // PreparetOrders() connected only the requests queued at that time, so this one is connected
  // here.
  requestQueue.front()->InitSignals();
}

void TimeManagementRequests::OnUpdate() {
  if (paused || !isActive || !levelStarted || spawnLocked) return;
  UpdateRefillSpawner();
  UpdateOpeningSpawner();
  // Works on a copy, because a request that ends during the loop can be erased from
  // currentRequests.
  requestsToUpdate = currentRequests;
  for (const auto& request : requestsToUpdate) request->UpdateTimePassed(Time().delta);
}

void TimeManagementRequests::UpdateRefillSpawner() {
  if (waitingForRequest <= 0) return;
  // The timer keeps running below zero while there is no room, so the next request comes as soon
  // as a place is free.
  timeToRequest -= Time().delta;
  if (timeToRequest > 0 || !CanSpawn()) return;
  --waitingForRequest;
  StartNextRequest();
  timeToRequest = requestDelayTime;
}

// Places one less than maxRequests, since StartLevel() already owes one: with a limit of 3, two
// come from here and one from the refill. It stops for good when that number is reached or when a
// turn comes with no room or no queue.
void TimeManagementRequests::UpdateOpeningSpawner() {
  if (!initRequestsLoop) return;
  loopTimeToRequest -= Time().delta;
  if (loopTimeToRequest > 0) return;
  loopTimeToRequest = currentMission->initRequestDelay;
  initRequestsLoop = CanSpawn() && initLoopSpawnedCount < maxRequests - 1;
  if (!initRequestsLoop) return;
  ++initLoopSpawnedCount;
  StartNextRequest();
  initRequestsLoop = initLoopSpawnedCount < maxRequests - 1;
}

// Requests chained to their successor are placed together. If the first two in the queue are
// chained, then chained is 2 and three are placed under a limit of 3. Under a limit of 2 the chain
// is too long, and only its first request is placed. A chain that reaches the end of the queue
// stops when the queue is empty.
void TimeManagementRequests::StartNextRequest() {
  const auto chained =
      std::ranges::find_if_not(requestQueue, &OrderRequest::chainWithNextRequest) - requestQueue.begin();
  for (auto left = chained < maxRequests ? chained + 1 : 1; left > 0 && SetRequestOnRandomIncubator(); --left)
    NotifyRequestSpawned();
}

bool TimeManagementRequests::SetRequestOnRandomIncubator() {
  const Ref<Incubator> incubator = GetRandomFreeIncubator();
  if (!incubator || requestQueue.empty()) return false;
  ++incubatorsActive;
  incubator->SetOrderToIncubator(requestQueue.front());
  // Lasts for one request: OnRequestFinished() removes it, and the next placement adds it again.
  incubator->onRequestFinished.Add(this, &TimeManagementRequests::OnRequestFinished);
  currentRequests.push_back(requestQueue.front());
  requestQueue.pop_front();
  return true;
}

// Picks among the free incubators whose requestFieldAvaiable() holds, and falls back on the other
// free ones only if there is none.
Ref<Incubator> TimeManagementRequests::GetRandomFreeIncubator() const {
  std::vector<Ref<Incubator>> free, settled;
  for (const auto& incubator : incubators) {
    if (incubator->IsBusy()) continue;
    free.push_back(incubator);
    if (incubator->requestFieldAvaiable()) settled.push_back(incubator);
  }
  return MyExtensions::GetRandom(settled.empty() ? free : settled);
}

void TimeManagementRequests::OnRequestFinished(Incubator& incubator) {
  // Keeps the request alive after it is erased from currentRequests below.
  const OrderRequestPtr request = incubator.request;
  if (request->missionOrder) {
    AnalyticsManager::TimeManagementCompleteEvent(NameOf(*request), {}, -1, CountOf(request->actions), -1,
                                                  dataModel->playthroughs, {}, currentUniqueRushID);
  }
  --incubatorsActive;
  ++requestsFinished;
  std::erase(currentRequests, request);
  --remainingRequestsCount;
  ShowRemainingCount();
  incubator.onRequestFinished.Remove(this, &TimeManagementRequests::OnRequestFinished);
  if (!requestQueue.empty()) return DelayPlayNextRequest(requestDelayTime);
  // The count asks each incubator whether it is busy, so this one must already be free for the end
  // to be noticed.
  if (GetActiveRequestsCount() == 0) AllRequestsFinished();
}

void TimeManagementRequests::AllRequestsFinished() {
  initRequestsLoop = false;
  onAllRequestsFinished();
}

void TimeManagementRequests::ShowRemainingCount() { requestCountText->SetText(std::to_string(remainingRequestsCount)); }

int TimeManagementRequests::GetActiveRequestsCount() const {
  return CountIf(incubators, [](const auto& incubator) { return incubator->IsBusy(); });
}

std::vector<RequestActionPtr> TimeManagementRequests::GetCurrentActions() const {
  std::vector<RequestActionPtr> actions;
  for (const auto& request : currentRequests)
    actions.insert(actions.end(), request->actions.begin(), request->actions.end());
  return actions;
}

// 128 random bits in the Base64 of addresses, without padding: 21 whole digits and one of two bits.
const std::string& TimeManagementRequests::GenerateUniqueRushID() {
  constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
  Random& random = Slot<Random>();
  currentUniqueRushID.clear();
  // 21 digits of 6 bits make 126 of the 128 bits.
  for (int i = 0; i < 21; ++i) currentUniqueRushID += kDigits[random.Range(0, 64)];
  // The last two bits are the high ones of the final digit, so its index is 0, 16, 32 or 48.
  return currentUniqueRushID += kDigits[random.Range(0, 4) * 16];
}

void TimeManagementRequests::FinishAllRequestsWithRush() { TMAudioManager::PlaySFX(AudioEventsType::Buyoff); }

std::string TimeManagementRequests::NameOf(const MissionOrder& order) const {
  return currentMission->id + "_" + order.id;
}

// Needs a request with an order. Request 3 of order "o2" in mission "m1" becomes "m1_o2_003".
std::string TimeManagementRequests::NameOf(const OrderRequest& request) const {
  return fmt::format("{}_{:03}", NameOf(*request.missionOrder), request.requestNumber);
}

// Adds the action's type without spaces, so "Warm Milk" in that request ends in "_WarmMilk".
std::string TimeManagementRequests::NameOf(const RequestAction& action) const {
  return NameOf(*action.orderRequest) + "_" + Replace(action.actionType, " ", "");
}

void TimeManagementRequests::OnOrderStarted(MissionOrder& order) {
  order.orderStarted = true;
  AnalyticsManager::TimeManagementStartEvent(NameOf(order), SequenceOf(order), -1, CountOf(order.requests), -1,
                                             dataModel->playthroughs);
}

void TimeManagementRequests::OnOrderComplete(const MissionOrder& order) {
  ++ordersFinished;
  AnalyticsManager::TimeManagementCompleteEvent(NameOf(order), SequenceOf(order), -1, order.finishedRequests, -1,
                                                dataModel->playthroughs, {}, currentUniqueRushID);
}

// Reports the request and all its actions together, when the first of them begins to use time.
void TimeManagementRequests::OnRequestStarted(const OrderRequest& request) {
  AnalyticsManager::TimeManagementStartEvent(NameOf(request), {}, -1, CountOf(request.actions), -1,
                                             dataModel->playthroughs);
  for (const auto& action : request.actions) {
    AnalyticsManager::TimeManagementStartEvent(NameOf(*action), {}, action->actionExpirationTime, -1, -1,
                                               dataModel->playthroughs);
  }
}

// Expired actions don't come here. A rushed one reports zero time, because Finish() has set its
// clock back.
void TimeManagementRequests::NotifyActionFinished(RequestAction& action) {
  AnalyticsManager::TimeManagementCompleteEvent(NameOf(action), {}, action.actionTimePassed, -1, -1,
                                                dataModel->playthroughs, action.wasRushed, currentUniqueRushID);
  onActionFinished(action);
}

}  // namespace game::nursery
