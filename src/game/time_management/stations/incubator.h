#pragma once

#include "game/time_management/requests/order_request.h"
#include "game/time_management/stations/station.h"

namespace game::nursery {

class TutorialHighlightElement;
class UIRequest;

// Where a baby waits with its request.
class Incubator : public Machine {
 public:
  NAMED_MEMBER_ENUM(Direction, LEFT, RIGHT);

  void Describe(Fields& fields) override;
  void Init(float actionHoldTime, float failedActionCloseDelay, float animalHappyThreshold);
  bool CanPutResource(Resource item) const override { return request && request->FindOpenAction(item); }
  void SetOrderToIncubator(OrderRequestPtr order);
  // Whether its bubble is at rest.
  bool requestFieldAvaiable() const;
  bool IsBusy() const { return _isBusy; }
  void RushFinishAllActions();

  // Takes the place of the machine's event, as it hands nothing over.
  Event<Incubator&> onInteractionSucceed;
  Event<Incubator&> onRequestFinished;
  // With the name of the item.
  Event<const std::string&> onShowRecipe;
  Action onActionShowed;
  OrderRequestPtr request;
  Ref<UIRequest> uiElement;
  Ref<Object> buyoffFlightPosition;
  // The way the nurse faces while serving it.
  Direction faceDirection = Direction::LEFT;

 private:
  void OnCreate() override;
  // A delivery also lands while the level is paused.
  void OnUpdate() override { checkTimers(); }
  void notifySuccess() override { onInteractionSucceed(*this); }
  void OnOrderCompleted();

  bool _isBusy = false;
  Ref<TutorialHighlightElement> tutorialHighlightElement;
};

}  // namespace game::nursery
