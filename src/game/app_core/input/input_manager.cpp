/*
 * Polls the touches each frame and turns them into press, drag, swipe, release and pinch events.
 * One finger goes through FingerDown, FingerMove and FingerUp, and counts as a gesture only after
 * passing the time or distance threshold; two fingers go to Pinch. NativeInputIsActive tells
 * others whether a gesture is running, while _isBlocked stops the polling altogether. OnAwake must
 * run before thresholds are changed, because they are also written to the event system component.
 */
#include "game/app_core/input/input_manager.h"

#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "engine/ui/pointer.h"

namespace game {
namespace {

constexpr float DEFAULT_PPC = 70;                  // Points per centimetre.
constexpr float s_dragTimerReset = 0.6f;           // Seconds.
constexpr float s_verticalSwipeDistance = 0.3f;    // Centimetres.
constexpr float s_horizontalSwipeDistance = 0.6f;  // Centimetres.

}  // namespace

void InputManager::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, _eventSystemObject, _dragThresholdForOperation, _dragThresholdForHospital, pinchMinumumDiff,
         pinchMinFingerSpeed, _gestureHospitalDeltaTime, _gestureHospitalDeltaDistance, _gestureOperationDeltaTime,
         _gestureOperationDeltaDistance);
}

void InputManager::OnAwake() {
  KeepAcrossLoads(object);
  // Converts dots per inch to dots per centimetre: 254 dpi gives 100. A screen that reports no
  // density gets the default.
  _ppc = Screen::Dpi() > 0 ? Screen::Dpi() / 2.54f : DEFAULT_PPC;
  _eventSystemComponent = _eventSystemObject->GetComponent<EventSystem>();
  SetDragThresholdForHospital();
}

void InputManager::SetDragThresholdForHospital() {
  UseThresholds(_gestureHospitalDeltaTime, _gestureHospitalDeltaDistance, _dragThresholdForHospital);
}

void InputManager::SetDragThresholdForOperations() {
  UseThresholds(_gestureOperationDeltaTime, _gestureOperationDeltaDistance, _dragThresholdForOperation);
}

void InputManager::UseThresholds(float seconds, float distance, int dragThreshold) {
  GestureIsRunningDeltaTime = seconds;
  GestureIsRunningDeltaDistance = distance;
  _eventSystemComponent->pixelDragThreshold = dragThreshold;
}

void InputManager::ActivateInput() {
  _isBlocked = false;
  // A gesture that was cut off by the block may never have reached FingerUp, which normally sets
  // this.
  NativeInputIsActive = true;
  _eventSystemObject->SetActive(true);
}

void InputManager::DeactivateInput(bool justGestures) {
  _isBlocked = true;
  // While blocked, OnUpdate cannot see the fingers lift, so a pinch left marked as running would
  // hold back single touches later.
  _zooming = false;
  if (!justGestures) _eventSystemObject->SetActive(false);
}

// Blocking just the gestures already counts as inactive, even though the interface still responds.
bool InputManager::IsInputActive() const { return _eventSystemObject->IsActiveSelf() && !_isBlocked; }

void InputManager::ResetEvents() {
  // A new event of this class has to be added to this list, or its subscribers survive the reset.
  for (EventBase* event : std::initializer_list<EventBase*>{&onTapEvent, &onPressEvent, &onPressingEvent,
                                                            &onReleaseEvent, &onSwipeEventLeft, &onSwipeEventRight,
                                                            &onSwipeEventUp, &onSwipeEventDown, &onZoom}) {
    event->Clear();
  }
}

void InputManager::OnUpdate() {
  if (_isBlocked) return;
  const std::span<const Touch> touches = Slot<Input>().Touches();

  // After a pinch the finger that stays down is ignored until all are lifted, so it does not start
  // a drag. Two fingers do nothing when nobody listens for zoom.
  if (touches.size() == 2 && onZoom) {
    Pinch(touches[0], touches[1]);
  } else if (touches.size() == 1 && !_zooming) {
    const Touch& touch = touches[0];
    if (touch.phase == TouchPhase::Began) FingerDown(touch);
    if (touch.phase == TouchPhase::Moved || touch.phase == TouchPhase::Stationary) FingerMove(touch);
    if (touch.phase == TouchPhase::Ended) FingerUp();
  } else if (touches.empty() && _zooming) {
    _zooming = false;
    _gestureCurrentTime = 0;
    NativeInputIsActive = true;
  }
}

void InputManager::FingerDown(const Touch& touch) {
  _lastFingerId = touch.fingerId;
  _fingerLastPos = touch.position;
  _movedThisSwipe = false;
  _startDragTime = Time().unscaledNow;
  _currentDragMovement = Vec2(0);
  _dragTimerReset = false;
  // A drag that was cancelled, or lifted while input was off, must not make this touch a gesture from the start.
  _isFingerMoving = false;
  NativeInputIsActive = true;
  onTapEvent(touch.position);
  onPressEvent(touch.position);
  _gestureCurrentTime = 0;
  _gestureInitialPoint = touch.position;
}

void InputManager::FingerMove(const Touch& touch) {
  _gestureCurrentTime += Time().delta;
  // Until a threshold is passed the touch may still be a tap, so no pressing event is raised. The
  // frame that passes it returns as well, and dragging starts with the next one.
  if (!_isFingerMoving) {
    if (_gestureCurrentTime > GestureIsRunningDeltaTime ||
        glm::distance(touch.position, _gestureInitialPoint) > GestureIsRunningDeltaDistance) {
      NativeInputIsActive = false;
      _isFingerMoving = true;
    }
    return;
  }

  onPressingEvent(touch.position);
  if (_movedThisSwipe || touch.fingerId != _lastFingerId) return;
  // The last position still dates from the press on the first pass, so the distance covered before
  // the gesture was recognised counts towards a swipe.
  const Vec2 movement = touch.position - std::exchange(_fingerLastPos, touch.position);
  // A swipe must be quick: after 0.6 seconds the distance gathered so far is dropped and counting
  // restarts from this movement. The flag also rules out the easier test in FingerUp.
  if (Time().unscaledNow - _startDragTime > s_dragTimerReset) {
    _currentDragMovement = movement;
    _startDragTime = Time().unscaledNow;
    _dragTimerReset = true;
  } else {
    _currentDragMovement += movement;
  }
  TestSwipe(1);
}

void InputManager::FingerUp() {
  // A quick flick needs only half the distance when the finger lifts.
  if (!_movedThisSwipe && !_dragTimerReset) TestSwipe(0.5f);
  // Raised before the flags are reset, so that handlers can still tell the end of a drag from a
  // tap.
  onReleaseEvent();
  _gestureCurrentTime = 0;
  _isFingerMoving = false;
  NativeInputIsActive = true;
}

void InputManager::TestSwipe(float factor) {
  const Vec2 moved = _currentDragMovement;
  const bool horizontal = std::abs(moved.x) > std::abs(moved.y);
  // At 100 points per centimetre a sideways swipe needs 60 points, or 30 on release, and a
  // vertical one 30 or 15. Equal movement on both axes counts as vertical.
  const float needed = (horizontal ? s_horizontalSwipeDistance : s_verticalSwipeDistance) * _ppc * factor;
  if (std::abs(horizontal ? moved.x : moved.y) < needed) return;

  const Event<bool&>& swipe = horizontal ? (moved.x < 0 ? onSwipeEventLeft : onSwipeEventRight)
                                         : (moved.y < 0 ? onSwipeEventDown : onSwipeEventUp);
  bool taken = false;
  swipe(taken);
  if (taken) {
    _movedThisSwipe = true;
    // The drag ends here for the listeners, although the finger is still down or just lifting;
    // FingerUp raises its own release as well.
    onReleaseEvent();
  }
  // Cleared even if nobody took the swipe, so the next attempt has to cover the full distance
  // again.
  _currentDragMovement = Vec2(0);
}

void InputManager::Pinch(const Touch& first, const Touch& second) {
  const auto isMoving = [this](const Touch& touch) {
    return touch.phase == TouchPhase::Moved &&
           glm::length(touch.deltaPosition) / touch.deltaTime >= pinchMinFingerSpeed;
  };
  // Both fingers must move fast enough, so a resting finger beside a dragging one is no pinch.
  if (!isMoving(first) || !isMoving(second)) return;

  const float before = glm::distance(first.position - first.deltaPosition, second.position - second.deltaPosition);
  // Positive when the fingers close in: from 100 points apart to 90 gives 10.
  const float difference = before - glm::distance(first.position, second.position);
  if (std::abs(difference) <= pinchMinumumDiff) return;

  onZoom(difference, first.position, second.position);
  _zooming = true;
  _gestureCurrentTime += Time().delta;
  // Shares the clock of single touches, so a short pinch leaves NativeInputIsActive as it was.
  if (_gestureCurrentTime > GestureIsRunningDeltaTime) NativeInputIsActive = false;
}

}  // namespace game
