#pragma once

#include "engine/ui/widget.h"

namespace engine {

// What the pointer is doing. Positions are screen points, y up.
struct PointerEvent {
  int pointerId = 0;
  Vec2 position{0};
  Vec2 delta{0};
  Vec2 pressPosition{0};
};

// For a component that reacts to presses. A press goes to the enabled handlers of the topmost object hit, or of the
// nearest object above it that has any. It is a click if it ends over the same object and no drag took it over.
class PointerHandler {
 public:
  virtual ~PointerHandler() = default;
  // While false, presses go on to the objects above.
  virtual bool WantsPresses() const { return true; }
  virtual void OnPointerDown(const PointerEvent& /*event*/) {}
  virtual void OnPointerUp(const PointerEvent& /*event*/) {}
  virtual void OnPointerClick(const PointerEvent& /*event*/) {}
  // The held pointer left the pressed object, or came back to it.
  virtual void OnPointerExit(const PointerEvent& /*event*/) {}
  virtual void OnPointerEnter(const PointerEvent& /*event*/) {}
};

// For a component that can be dragged. A press that moves beyond the drag threshold goes to the nearest one above the
// object hit that accepts its direction.
class DragHandler {
 public:
  virtual ~DragHandler() = default;
  virtual bool AcceptsDrag(Vec2 /*direction*/) { return true; }
  virtual void OnBeginDrag(const PointerEvent& /*event*/) {}
  // In every frame of the drag.
  virtual void OnDrag(const PointerEvent& /*event*/) {}
  virtual void OnEndDrag(const PointerEvent& /*event*/) {}
  // Answers whether it took the turn of the wheel.
  virtual bool OnWheel(float /*notches*/) { return false; }
};

// The switch of the interface. Widgets work without one; once there is one, they take no taps while it is off.
class EventSystem : public Component {
 public:
  void Describe(Fields& fields) override;

  // How far a press moves before it is a drag, in screen points.
  int pixelDragThreshold = 10;

 protected:
  void OnCreate() override;
};

// A rectangle that passes presses on to the methods that its scene names.
class PointerArea : public Widget, public PointerHandler {
 public:
  void Describe(Fields& fields) override;
  bool CatchesTaps() const override { return true; }
  void OnPointerDown(const PointerEvent& event) override { onDown(event.position); }
  void OnPointerUp(const PointerEvent& event) override { onUp(event.position); }
  void OnPointerClick(const PointerEvent& event) override { onClick(event.position); }
  void OnPointerExit(const PointerEvent& event) override { onExit(event.position); }

  Event<Vec2> onDown;
  Event<Vec2> onUp;
  Event<Vec2> onClick;
  Event<Vec2> onExit;
};

}  // namespace engine
