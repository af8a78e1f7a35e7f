#pragma once

#include "game/content_data/rows/remote_config_rows.h"
#include "game/time_management/items/resources.h"

namespace game::nursery {

// A run of requests, as it is being played.
struct MissionOrder {
  std::string id;
  std::vector<RequestData> requests;
  // Its place in the level, from 1.
  int sequenceOrder = 0;
  int finishedRequests = 0;
  int scoreGained = 0;
  bool orderStarted = false;
};

class OrderRequest;

// One item that a baby waits for, with its own time limit.
class RequestAction : public Tracked {
 public:
  RequestAction(const ActionData& data, const ScoringData& scoring, OrderRequest& request, bool unscored);

  Resource getNeededResource() const { return ResourceOfAction(actionType); }
  bool IsExpired() const { return actionExpirationTime <= actionTimePassed; }
  bool IsClosed() const { return IsExpired() || isFinished; }
  float RemainingTime() const { return actionExpirationTime - actionTimePassed; }
  // The share of the limit that is left, from 0 to 1.
  float FractionLeft() const;
  void UpdateTime(float seconds);
  // Scores the action. Later calls do nothing.
  void Finish(bool rushed);
  void NotifyOnShowed();

  std::string actionType;
  float actionExpirationTime = 0;
  float actionTimePassed = 0;
  int gainedScore = 0;
  bool isFinished = false;
  // Only visible actions use time.
  bool isVisible = false;
  bool wasRushed = false;
  bool dontAwardScore = false;
  Ref<OrderRequest> orderRequest;
  Event<RequestAction&> onCompleted, onExpired;
  Action onShowed;

 private:
  ScoringData sd;
};
using RequestActionPtr = std::shared_ptr<RequestAction>;

// Everything that one baby asks for.
class OrderRequest : public Tracked, public std::enable_shared_from_this<OrderRequest> {
 public:
  // A tutorial's request has no order and the number -1.
  OrderRequest(const std::vector<ActionData>& actionData, bool chained, const GlobalSettings& settings,
               const ScoringData& scoring, std::shared_ptr<MissionOrder> order, int number, bool dontAwardScore);

  // Starts following its actions. Whoever must hear of a delivery first subscribes before this.
  void InitSignals();
  void UpdateTimePassed(float seconds);
  // Expired actions count as unfinished.
  bool HasUnfinishedActions() const;
  bool HasPendingActions() const;
  // The first unfinished action that needs the item, or null.
  RequestActionPtr FindOpenAction(Resource item) const;
  void AddExtraTimeToUnfinishedActions(float seconds);
  void FinishAction(std::string_view actionType);
  // Ends the request, once.
  void OnRequestComplete(bool success);

  std::vector<RequestActionPtr> actions;
  std::shared_ptr<MissionOrder> missionOrder;
  int requestNumber;
  bool chainWithNextRequest;
  bool started = false;
  bool completed = false;
  bool Succeed = false;
  bool WasCustomerHappy = false;
  int Score = 0;
  Event<OrderRequest&> onComplete;
  Action requestStarted;

 private:
  void OnActionComplete(RequestAction& action);
  void OnActionExpired();

  GlobalSettings gs;
};
using OrderRequestPtr = std::shared_ptr<OrderRequest>;

}  // namespace game::nursery
