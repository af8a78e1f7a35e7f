/*
 * Runs the clocks of a request's actions, scores them and decides how the request ends.
 * UpdateTimePassed() hands time to the actions, which answer through onExpired, while Finish()
 * answers through onCompleted. After InitSignals() the request hears both: it succeeds when every
 * action is finished, and fails when an action expires and no other is still open. A failure
 * therefore also covers a request with some actions served.
 */
#include "game/time_management/requests/order_request.h"

#include "engine/base/numbers.h"

namespace game::nursery {

RequestAction::RequestAction(const ActionData& data, const ScoringData& scoring, OrderRequest& request, bool unscored)
    : actionType(data.actionId),
      actionExpirationTime(data.expirationTime),
      dontAwardScore(unscored),
      orderRequest(&request),
      sd(scoring) {}

float RequestAction::FractionLeft() const {
  // A limit of zero gives 0 instead of a division by zero.
  return actionExpirationTime > 0 ? std::max(0.0f, RemainingTime() / actionExpirationTime) : 0;
}

void RequestAction::UpdateTime(float seconds) {
  // Time stops exactly at the limit, so RemainingTime() does not go negative here.
  actionTimePassed = std::min(actionTimePassed + seconds, actionExpirationTime);
  if (IsExpired()) onExpired(*this);
}

void RequestAction::Finish(bool rushed) {
  if (isFinished) return;
  isFinished = true;
  wasRushed = rushed;
  // A rushed action counts as served with all its time left, so FractionLeft() below gives 1.
  if (rushed) actionTimePassed = 0;
  if (!dontAwardScore) {
    // With base 10, bonus 20 and multiplier 2, half the time left gives 0.5 * 2 * 20 + 10 = 30. A
    // rush gives 50, which is then scaled by the rush multiplier.
    gainedScore =
        RoundHalfEvenToInt(FractionLeft() * static_cast<float>(sd.scoreMultiplier) * static_cast<float>(sd.scoreBonus) +
                           static_cast<float>(sd.scoreBase));
    if (rushed) gainedScore = RoundHalfEvenToInt(sd.rushScoreMultiplier * static_cast<float>(gainedScore));
  }
  // Comes last, because OnActionComplete() reads gainedScore.
  onCompleted(*this);
}

void RequestAction::NotifyOnShowed() {
  isVisible = true;
  onShowed();
}

OrderRequest::OrderRequest(const std::vector<ActionData>& actionData, bool chained, const GlobalSettings& settings,
                           const ScoringData& scoring, std::shared_ptr<MissionOrder> order, int number,
                           bool dontAwardScore)
    : missionOrder(std::move(order)), requestNumber(number), chainWithNextRequest(chained), gs(settings) {
  for (const ActionData& data : actionData)
    actions.push_back(std::make_shared<RequestAction>(data, scoring, *this, dontAwardScore));
}

void OrderRequest::InitSignals() {
  for (const auto& action : actions) {
    action->onCompleted.Add(this, &OrderRequest::OnActionComplete);
    action->onExpired.Add(this, &OrderRequest::OnActionExpired);
  }
}

void OrderRequest::UpdateTimePassed(float seconds) {
  if (completed) return;
  for (const auto& action : actions) {
    if (!action->isVisible || action->IsClosed()) continue;
    // The request starts with the first action that is both visible and open, not when it is
    // placed.
    if (!started) {
      started = true;
      requestStarted();
    }
    action->UpdateTime(seconds);
  }
}

bool OrderRequest::HasUnfinishedActions() const { return !std::ranges::all_of(actions, &RequestAction::isFinished); }

bool OrderRequest::HasPendingActions() const { return !std::ranges::all_of(actions, &RequestAction::IsClosed); }

RequestActionPtr OrderRequest::FindOpenAction(Resource item) const {
  for (const auto& action : actions) {
    if (!action->isFinished && action->getNeededResource() == item) return action;
  }
  return nullptr;
}

void OrderRequest::AddExtraTimeToUnfinishedActions(float seconds) {
  for (const auto& action : actions) {
    if (action->isFinished) continue;
    // An action can't get back more than it has used, and the rest goes to the next one. With 10
    // seconds to give and 4 and 9 used, the first drops to 0 and the second to 3. An expired
    // action that gets time is open again.
    const float given = std::min(seconds, action->actionTimePassed);
    action->actionTimePassed -= given;
    seconds -= given;
  }
}

void OrderRequest::FinishAction(std::string_view actionType) {
  const auto found = std::ranges::find(actions, actionType, &RequestAction::actionType);
  if (found != actions.end()) (*found)->Finish(false);
}

void OrderRequest::OnRequestComplete(bool success) {
  if (completed) return;
  completed = true;
  // The listeners drop the request from every list that holds it.
  const OrderRequestPtr self = shared_from_this();
  Succeed = success;
  // A failure also takes away the points of the actions that were served.
  if (!success) Score = 0;
  onComplete(*this);
}

void OrderRequest::OnActionComplete(RequestAction& action) {
  Score += action.gainedScore;
  if (HasUnfinishedActions())
    return AddExtraTimeToUnfinishedActions(action.actionExpirationTime * gs.completedActionExtraTimeMultiplier);
  // Only the action served last decides this, by its own share of time left.
  WasCustomerHappy = gs.animalHappyThreshold < action.FractionLeft();
  OnRequestComplete(true);
}

void OrderRequest::OnActionExpired() {
  if (!HasPendingActions()) OnRequestComplete(false);
}

}  // namespace game::nursery
