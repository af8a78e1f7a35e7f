#pragma once

#include "game/app_core/singleton.h"

namespace engine {
class EventSystem;
struct Touch;
}  // namespace engine

namespace game {

// Turns touches into gestures, and switches the gestures and the interface on and off. Positions are screen points.
class InputManager : public Singleton<InputManager> {
 public:
  void Describe(Fields& fields) override;

  // Nothing counts these calls: the last one wins.
  void ActivateInput();
  void DeactivateInput(bool justGestures = false);
  bool IsInputActive() const;

  void SetDragThresholdForHospital();
  void SetDragThresholdForOperations();
  // Drops every subscriber; done whenever the main scene is replaced.
  void ResetEvents();

  Event<Vec2> onTapEvent;
  Event<Vec2> onPressEvent;
  Event<Vec2> onPressingEvent;
  Action onReleaseEvent;
  // A handler sets the flag to take the swipe, which also releases the touch.
  Event<bool&> onSwipeEventLeft;
  Event<bool&> onSwipeEventRight;
  Event<bool&> onSwipeEventUp;
  Event<bool&> onSwipeEventDown;
  // How much closer the fingers came, and where they are.
  Event<float, Vec2, Vec2> onZoom;

  // False while a drag or pinch runs, and still when its release reaches the rooms, which then ignore it.
  bool NativeInputIsActive = true;
  // A touch becomes a gesture when it lasts or moves more than this.
  float GestureIsRunningDeltaTime = 0;
  float GestureIsRunningDeltaDistance = 0;
  float pinchMinumumDiff = 0.05f;
  float pinchMinFingerSpeed = 5;

 protected:
  void OnAwake() override;
  void OnUpdate() override;

 private:
  void FingerDown(const Touch& touch);
  void FingerMove(const Touch& touch);
  void FingerUp();
  void Pinch(const Touch& first, const Touch& second);
  void TestSwipe(float factor);
  void UseThresholds(float seconds, float distance, int dragThreshold);

  Ref<Object> _eventSystemObject;
  Ref<EventSystem> _eventSystemComponent;
  int _dragThresholdForOperation = 5;
  int _dragThresholdForHospital = 30;
  float _gestureHospitalDeltaTime = 0.225f;
  float _gestureHospitalDeltaDistance = 15;
  float _gestureOperationDeltaTime = 0;
  float _gestureOperationDeltaDistance = 0;

  float _ppc = 100;
  bool _isBlocked = false;
  bool _zooming = false;
  bool _isFingerMoving = false;
  bool _movedThisSwipe = false;
  bool _dragTimerReset = false;
  int _lastFingerId = -1;
  float _startDragTime = 0;
  float _gestureCurrentTime = 0;
  Vec2 _currentDragMovement{0};
  Vec2 _fingerLastPos{0};
  Vec2 _gestureInitialPoint{0};
};

}  // namespace game
