#include "engine/ui/pointer_router.h"

#include "engine/base/log.h"
#include "engine/base/slot.h"
#include "engine/graphics/physics.h"
#include "engine/ui/input_field.h"

namespace engine {
namespace {

constexpr int kDefaultDragThreshold = 10;

template <class Handler>
std::vector<Ref<Handler>> EnabledHandlers(const Object& object) {
  std::vector<Ref<Handler>> handlers = object.GetComponents<Handler>();
  std::erase_if(handlers,
                [](const Ref<Handler>& handler) { return !handler.template As<Component>()->IsActiveAndEnabled(); });
  return handlers;
}

// The nearest drag handler, from `hit` upward, for which `accepts` holds.
template <class Accepts>
Ref<DragHandler> FindDragHandler(Ref<Object> hit, Accepts accepts) {
  for (Ref<Object> object = hit; object; object = object->Parent()) {
    for (const Ref<DragHandler>& handler : EnabledHandlers<DragHandler>(*object)) {
      if (accepts(*handler)) return handler;
    }
  }
  return nullptr;
}

Ref<Object> ColliderAt(Vec2 screen) {
  std::vector<Ref<Camera>> cameras = Camera::All();
  std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->depth; });
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
    if (!(*camera)->PixelRect().Contains(screen)) continue;
    const Ray ray = (*camera)->ScreenPointToRay(screen);
    for (const RaycastHit& hit : Physics::RaycastAll(ray, Physics::kNoLimit, (*camera)->cullingMask)) {
      if (PointerRouter::PressTarget(hit.collider->object)) return hit.collider->object;
    }
  }
  return nullptr;
}

}  // namespace

void PointerRouter::RunFrame() {
  Input& input = Slot<Input>();
  if (input.WheelNotches() != 0) TurnWheel(input);
  const std::optional<Touch> touch = input.Pointer();
  if (!touch) return;

  _event.position = touch->position;
  _event.delta = touch->deltaPosition;
  if (touch->phase == TouchPhase::Began) {
    Press();
  } else if (touch->phase == TouchPhase::Canceled || (IsSwitchedOff() && !_exclusive)) {
    Release(false);
  } else {
    Move();
    if (touch->phase == TouchPhase::Ended) Release(true);
  }
}

Ref<Object> PointerRouter::Hit(const WidgetMap& widgets, Vec2 screen) const {
  const WidgetMap::Entry* top = widgets.TopAt(screen);
  if (top && top->place.exclusive) return top->widget->object;
  if (IsSwitchedOff() || Slot<Input>().captures > 0) return nullptr;
  return top ? top->widget->object : ColliderAt(screen);
}

Ref<Object> PointerRouter::PressTarget(Ref<Object> hit) {
  for (Ref<Object> object = hit; object; object = object->Parent()) {
    for (const Ref<PointerHandler>& handler : EnabledHandlers<PointerHandler>(*object)) {
      if (handler->WantsPresses()) return object;
    }
  }
  return nullptr;
}

void PointerRouter::Press() {
  _event.pressPosition = _event.position;
  _hit = Hit(WidgetMap(), _event.position);
  _pressed = PressTarget(_hit);
  _inside = _mayDrag = true;
  _exclusive = _hit && Slot<Input>().captures > 0;
  if (const Ref<InputField> field = InputField::Focused(); field && field->object != _pressed) field->Unfocus();
  Send(_pressed, &PointerHandler::OnPointerDown);
}

void PointerRouter::Move() {
  const int threshold = eventSystem ? eventSystem->pixelDragThreshold : kDefaultDragThreshold;
  if (_mayDrag && glm::distance(_event.position, _event.pressPosition) > threshold) BeginDrag();
  if (_dragged) return Guarded("a drag", [&] { _dragged->OnDrag(_event); });

  if (!_pressed || _event.delta == Vec2(0)) return;
  const bool inside = PressTarget(Hit(WidgetMap(), _event.position)) == _pressed;
  if (_inside == inside) return;
  _inside = inside;
  Send(_pressed, inside ? &PointerHandler::OnPointerEnter : &PointerHandler::OnPointerExit);
}

void PointerRouter::BeginDrag() {
  _mayDrag = false;
  const Vec2 direction = _event.position - _event.pressPosition;
  _dragged = FindDragHandler(_hit, [&](DragHandler& handler) { return handler.AcceptsDrag(direction); });
  if (!_dragged) return;
  if (_dragged.As<Component>()->object != _pressed)
    Send(std::exchange(_pressed, nullptr), &PointerHandler::OnPointerUp);
  Guarded("the start of a drag", [&] { _dragged->OnBeginDrag(_event); });
}

void PointerRouter::Release(bool mayClick) {
  const Ref<Object> pressed = std::exchange(_pressed, nullptr);
  const Ref<DragHandler> dragged = std::exchange(_dragged, nullptr);
  _mayDrag = false;
  const bool clicks = mayClick && pressed && !dragged && PressTarget(Hit(WidgetMap(), _event.position)) == pressed;
  Send(pressed, &PointerHandler::OnPointerUp);
  if (clicks) Send(pressed, &PointerHandler::OnPointerClick);
  if (dragged) Guarded("the end of a drag", [&] { dragged->OnEndDrag(_event); });
}

void PointerRouter::TurnWheel(Input& input) const {
  const Ref<Object> hit = Hit(WidgetMap(), input.PointerPosition());
  const float notches = input.WheelNotches();
  if (FindDragHandler(hit, [&](DragHandler& handler) { return handler.OnWheel(notches); })) input.ConsumeWheel();
}

void PointerRouter::Send(Ref<Object> target, PressMethod method) const {
  if (!target) return;
  for (const Ref<PointerHandler>& handler : EnabledHandlers<PointerHandler>(*target)) {
    Guarded("a pointer event", [&] { (*handler.*method)(_event); });
  }
}

void EventSystem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, pixelDragThreshold);
}

void EventSystem::OnCreate() { Slot<PointerRouter>().eventSystem = this; }

void PointerArea::Describe(Fields& fields) {
  Widget::Describe(fields);
  FIELDS(fields, onDown, onUp, onClick, onExit);
}

}  // namespace engine
