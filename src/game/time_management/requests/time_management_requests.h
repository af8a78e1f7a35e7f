#pragma once

#include "game/time_management/level/time_management_data_model.h"
#include "game/time_management/requests/order_request.h"

namespace engine {
class Text;
}  // namespace engine

namespace game::nursery {

class Incubator;

// Turns a level's orders into a queue of requests, places them on free incubators and runs their time.
class TimeManagementRequests : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<TimeManagementDataModel> model);
  void PreparetOrders();
  void StartLevel();
  void FinisLevel() { isActive = false; }
  void SetPause(bool value) { paused = value; }
  void SetMaxRequests(int maximum);
  void DelayPlayNextRequest(float seconds);
  // Puts an unscored request at the front of the queue.
  void AddTutorialRequest(const std::vector<std::string>& actionsIds);
  int GetActiveRequestsCount() const;
  // The actions of the placed requests, in order of placement.
  std::vector<RequestActionPtr> GetCurrentActions() const;
  const std::deque<OrderRequestPtr>& GetAllRequests() const { return requestQueue; }
  // Makes the transaction id of a buy-off.
  const std::string& GenerateUniqueRushID();
  void FinishAllRequestsWithRush();
  void NotifyRequestSpawned() { onRequestSpawned(); }

  std::vector<Ref<Incubator>> incubators;
  bool paused = false;
  bool isActive = false;
  // Holds both the spawning and the requests' time.
  bool spawnLocked = false;
  float requestDelayTime = 0;
  int requestsFinished = 0, ordersFinished = 0;
  int remainingRequestsCount = 0, totalRequestsCount = 0;
  // The ids of this play's random orders, joined with commas.
  std::string randomOrderSerialized;
  Action onRequestSpawned, onAllRequestsFinished, onActionShowed;
  Event<OrderRequest&> onRequestFinished;
  Event<RequestAction&> onActionFinished;

 private:
  void OnUpdate() override;
  void LoadOrders(const std::string& lastOrder);
  void QueueOrder(const std::shared_ptr<MissionOrder>& order);
  void UpdateRefillSpawner();
  void UpdateOpeningSpawner();
  bool CanSpawn() const {
    return incubatorsActive < maxRequests && !requestQueue.empty() && GetActiveRequestsCount() < std::ssize(incubators);
  }
  void StartNextRequest();
  bool SetRequestOnRandomIncubator();
  Ref<Incubator> GetRandomFreeIncubator() const;
  void OnRequestFinished(Incubator& incubator);
  void AllRequestsFinished();
  void ShowRemainingCount();

  // The analytics report orders, requests and actions as levels of these names.
  std::string NameOf(const MissionOrder& order) const;
  std::string NameOf(const OrderRequest& request) const;
  std::string NameOf(const RequestAction& action) const;
  void OnOrderStarted(MissionOrder& order);
  void OnOrderComplete(const MissionOrder& order);
  void OnRequestStarted(const OrderRequest& request);
  void NotifyActionFinished(RequestAction& action);

  Ref<Text> requestCountText;
  std::shared_ptr<TimeManagementDataModel> dataModel;
  std::shared_ptr<const TimeManagementConfig> config;
  std::shared_ptr<const MissionData> currentMission;
  std::vector<std::shared_ptr<MissionOrder>> currentOrders;
  std::deque<OrderRequestPtr> requestQueue;
  std::vector<OrderRequestPtr> currentRequests, requestsToUpdate;
  bool levelStarted = false;
  // The refill spawner owes this many requests, and places the next after this time.
  int waitingForRequest = 0;
  float timeToRequest = 0;
  // The opening spawner fills the room at the start.
  bool initRequestsLoop = true;
  float loopTimeToRequest = 0;
  int initLoopSpawnedCount = 0;
  int maxRequests = 0;
  int incubatorsActive = 0;
  std::string currentUniqueRushID;
};

}  // namespace game::nursery
