/*
 * Ties a baby's order to its bubble and reports when the order ends. SetOrderToIncubator links the
 * order's actions to the bubble's events, shows it and marks the incubator busy; OnOrderCompleted
 * undoes this and frees the place.
 */
#include "game/time_management/stations/incubator.h"

#include "game/time_management/requests/ui_request.h"
#include "game/time_management/tutorial/highlights.h"

namespace game::nursery {

void Incubator::Describe(Fields& fields) {
  Machine::Describe(fields);
  FIELDS(fields, uiElement, buyoffFlightPosition, faceDirection);
}

void Incubator::OnCreate() {
  tutorialHighlightElement = GetComponent<TutorialHighlightElement>();
  uiElement->SetActive(false);
  uiElement->onActionShowed.Add(this, [this] { onActionShowed(); });
}

void Incubator::Init(float actionHoldTime, float failedActionCloseDelay, float animalHappyThreshold) {
  uiElement->Init(actionHoldTime, failedActionCloseDelay, animalHappyThreshold);
  uiElement->onActionClicked.Add(this,
                                 [this](RequestAction& action) { onShowRecipe(EnumName(action.getNeededResource())); });
}

void Incubator::SetOrderToIncubator(OrderRequestPtr order) {
  request = std::move(order);
  // Subscribed before Show, so no showing is missed. The action's address is the key by which
  // OnOrderCompleted removes it again.
  for (const auto& action : request->actions) onActionShowed.Add(action.get(), &RequestAction::NotifyOnShowed);
  if (tutorialHighlightElement) tutorialHighlightElement->SetDimmable(false);
  uiElement->Show(request);
  PlayState("InProgress");
  _isBusy = true;
  request->onComplete.Add(this, &Incubator::OnOrderCompleted);
}

void Incubator::OnOrderCompleted() {
  // A listener of onRequestFinished may seat the next order at once. This copy still names the old
  // one, so the check below leaves a new order and its animation alone.
  const OrderRequestPtr ended = request;
  _isBusy = false;
  if (tutorialHighlightElement) tutorialHighlightElement->SetDimmable(true);
  for (const auto& action : ended->actions) onActionShowed.RemoveAll(action.get());
  onRequestFinished(*this);
  if (request != ended) return;
  request = nullptr;
  PlayState("Waiting");
}

bool Incubator::requestFieldAvaiable() const { return !uiElement->IsAnimating(); }

void Incubator::RushFinishAllActions() {
  // Finishing the last action can complete the order and clear request, so the loop works on its
  // own copy.
  const OrderRequestPtr order = request;
  if (!order) return;
  for (const auto& action : order->actions) action->Finish(true);
}

}  // namespace game::nursery
