#pragma once

#include "engine/input/input.h"
#include "engine/ui/canvas_walk.h"
#include "engine/ui/pointer.h"

namespace engine {

// Turns the pointer and the wheel into the events of widgets, reached as Slot<PointerRouter>().
class PointerRouter {
 public:
  void RunFrame();

  // The object that a tap at a screen point lands on now: a widget's, or else that of a collider with a handler.
  Ref<Object> Hit(const WidgetMap& widgets, Vec2 screen) const;
  // The object whose handlers get a press on `hit`.
  static Ref<Object> PressTarget(Ref<Object> hit);

  Ref<EventSystem> eventSystem;

 private:
  using PressMethod = void (PointerHandler::*)(const PointerEvent&);

  bool IsSwitchedOff() const { return eventSystem && !eventSystem->IsActiveAndEnabled(); }
  void Press();
  void Move();
  void BeginDrag();
  void Release(bool mayClick);
  void TurnWheel(Input& input) const;
  void Send(Ref<Object> target, PressMethod method) const;

  PointerEvent _event;
  Ref<Object> _hit;
  Ref<Object> _pressed;
  Ref<DragHandler> _dragged;
  bool _inside = false;
  bool _mayDrag = false;
  bool _exclusive = false;
};

}  // namespace engine
