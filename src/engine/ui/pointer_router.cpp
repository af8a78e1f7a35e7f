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

  event_.position = touch->position;
  event_.delta = touch->deltaPosition;
  if (touch->phase == TouchPhase::Began) {
    Press();
  } else if (touch->phase == TouchPhase::Canceled || (IsSwitchedOff() && !exclusive_)) {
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
  event_.pressPosition = event_.position;
  hit_ = Hit(WidgetMap(), event_.position);
  pressed_ = PressTarget(hit_);
  inside_ = mayDrag_ = true;
  exclusive_ = hit_ && Slot<Input>().captures > 0;
  if (const Ref<InputField> field = InputField::Focused(); field && field->object != pressed_) field->Unfocus();
  Send(pressed_, &PointerHandler::OnPointerDown);
}

void PointerRouter::Move() {
  const int threshold = eventSystem ? eventSystem->pixelDragThreshold : kDefaultDragThreshold;
  if (mayDrag_ && glm::distance(event_.position, event_.pressPosition) > threshold) BeginDrag();
  if (dragged_) return Guarded("a drag", [&] { dragged_->OnDrag(event_); });

  if (!pressed_ || event_.delta == Vec2(0)) return;
  const bool inside = PressTarget(Hit(WidgetMap(), event_.position)) == pressed_;
  if (std::exchange(inside_, inside) != inside) {
    Send(pressed_, inside ? &PointerHandler::OnPointerEnter : &PointerHandler::OnPointerExit);
  }
}

void PointerRouter::BeginDrag() {
  mayDrag_ = false;
  const Vec2 direction = event_.position - event_.pressPosition;
  dragged_ = FindDragHandler(hit_, [&](DragHandler& handler) { return handler.AcceptsDrag(direction); });
  if (!dragged_) return;
  if (dragged_.As<Component>()->object != pressed_)
    Send(std::exchange(pressed_, nullptr), &PointerHandler::OnPointerUp);
  Guarded("the start of a drag", [&] { dragged_->OnBeginDrag(event_); });
}

void PointerRouter::Release(bool mayClick) {
  const Ref<Object> pressed = std::exchange(pressed_, nullptr);
  const Ref<DragHandler> dragged = std::exchange(dragged_, nullptr);
  mayDrag_ = false;
  const bool clicks = mayClick && pressed && !dragged && PressTarget(Hit(WidgetMap(), event_.position)) == pressed;
  Send(pressed, &PointerHandler::OnPointerUp);
  if (clicks) Send(pressed, &PointerHandler::OnPointerClick);
  if (dragged) Guarded("the end of a drag", [&] { dragged->OnEndDrag(event_); });
}

void PointerRouter::TurnWheel(Input& input) const {
  const Ref<Object> hit = Hit(WidgetMap(), input.PointerPosition());
  const float notches = input.WheelNotches();
  if (FindDragHandler(hit, [&](DragHandler& handler) { return handler.OnWheel(notches); })) input.ConsumeWheel();
}

void PointerRouter::Send(Ref<Object> target, PressMethod method) const {
  if (!target) return;
  for (const Ref<PointerHandler>& handler : EnabledHandlers<PointerHandler>(*target)) {
    Guarded("a pointer event", [&] { (*handler.*method)(event_); });
  }
}

void EventSystem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, pixelDragThreshold);
}

Ref<Object> EventSystem::ObjectAt(Vec2 screen) {
  const WidgetMap widgets;
  const WidgetMap::Entry* top = widgets.TopAt(screen);
  return top ? top->widget->object : nullptr;
}

void EventSystem::OnCreate() { Slot<PointerRouter>().eventSystem = this; }

void PointerArea::Describe(Fields& fields) {
  Widget::Describe(fields);
  FIELDS(fields, onDown, onUp, onClick, onExit);
}

}  // namespace engine
