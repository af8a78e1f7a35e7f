/*
 * Tracks whether a control is pressed and derives its look from that. Pointer events go through
 * `SetPressed`, which stores a depth and a time; `PressDepth` works out the current depth from
 * these whenever `AdjustLook` asks, so nothing needs updating per frame.
 */
#include "engine/ui/button.h"

#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {
namespace {

constexpr float kSinkSeconds = 0.05f;
constexpr float kRiseSeconds = 0.12f;

}  // namespace

void Selectable::Describe(Fields& fields) {
  Widget::Describe(fields);
  FIELDS(fields, interactable, greyWhenDisabled, pressScale, fadeDuration);
  fields.Optional("targetGraphic", targetGraphic);
}

void Selectable::AdjustLook(Look& look) const {
  // Half pressed at a scale of 0.95 gives a factor of 0.975.
  look.swell *= std::lerp(1.0f, pressScale, PressDepth());
  look.grey |= greyWhenDisabled && !interactable;
}

void Selectable::OnPointerDown(const PointerEvent&) { SetPressed(IsInteractable()); }

void Selectable::OnPointerUp(const PointerEvent&) { SetPressed(false); }

void Selectable::OnPointerExit(const PointerEvent&) { SetPressed(false); }

void Selectable::OnPointerEnter(const PointerEvent&) { SetPressed(IsInteractable()); }

bool Selectable::IsInteractable() const {
  // The walk starts at the control's own object. A disabled group blocks nothing.
  for (const Object* above = object.Get(); above && interactable; above = above->RawParent()) {
    const Ref<CanvasGroup> group = above->GetComponent<CanvasGroup>();
    if (group && group->IsEnabled() && !group->interactable) return false;
  }
  return interactable;
}

Ref<Graphic> Selectable::TargetGraphic() const { return targetGraphic ? targetGraphic : GetComponent<Graphic>(); }

void Selectable::OnDisable() {
  Widget::OnDisable();
  // Clears the depth too, or the control would still be rising when enabled again.
  _pressed = false;
  _depthAtChange = 0;
}

// From 0 at rest to 1 when fully pressed.
float Selectable::PressDepth() const {
  if (!_pressed && _depthAtChange == 0) return 0;
  const float elapsed = Time().unscaledNow - _changedAt;
  return std::clamp(_depthAtChange + (_pressed ? elapsed / kSinkSeconds : -elapsed / kRiseSeconds), 0.0f, 1.0f);
}

void Selectable::SetPressed(bool pressed) {
  // The depth must be read before the other fields change. Released after 0.025 s, a press starts
  // back from 0.5 without a jump.
  _depthAtChange = PressDepth();
  _changedAt = Time().unscaledNow;
  _pressed = pressed;
}

void Button::Describe(Fields& fields) {
  Selectable::Describe(fields);
  FIELDS(fields, onClick);
}

void Button::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) onClick();
}

}  // namespace engine
