/*
 * Small independent parts that show, fade, resize or signal pieces of a panel. Each works on
 * references set up through its described fields and acts when its method is called; the size
 * component also acts once at start. They keep no record of being shown or hidden, but read it
 * back from the canvas group or object.
 */
#include "game/app_core/widgets/panel_switches.h"

#include "engine/animation/tween.h"
#include "engine/base/numbers.h"
#include "engine/ui/canvas.h"

namespace game {

void ActivateUIAbleBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, OnUIActivated);
  METHODS(fields, SetActiveUI);
}

Ref<Canvas> ActivateUIAbleBehaviour::TheCanvas() const { return GetComponent<Canvas>(); }

void ActivateUIAbleBehaviour::SetActiveUI(bool activate) {
  TheCanvas()->SetEnabled(activate);
  // Raised after the switch, so listeners find the canvas in its new state.
  OnUIActivated(activate);
}

void CanvasGroupConfig::Describe(Fields& fields) {
  OPTIONAL_FIELDS(fields, canvas);
  FIELDS(fields, enabledAlpha, Interactable);
}

void CanvasGroupConfig::SetActive(bool state) const {
  if (!canvas) return;
  canvas->alpha = state ? enabledAlpha : 0;
  // A hidden group takes no input and lets clicks through to what lies behind. A shown one does
  // the same unless Interactable is set.
  canvas->interactable = canvas->blocksRaycasts = state && Interactable;
}

bool CanvasGroupConfig::IsActive() const { return canvas && Approximately(canvas->alpha, 1); }

void ToggleCanvasState::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _container, _animTime, tweenType);
  METHODS(fields, ToggleState);
}

void ToggleCanvasState::ToggleState() {
  // Anything short of exactly 1 counts as hidden, so a group at 0.4 goes to 1.
  const float target = _container->alpha == 1 ? 0 : 1;
  if (_animTime == 0) {
    _container->alpha = target;
  } else {
    Tween::Alpha(_container->object, target, _animTime).SetEase(tweenType);
  }
}

void ToggleEnabledState::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _container);
  METHODS(fields, ToggleState);
}

void UIReferenceSizeComponent::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _referenceContainer);
  FIELDS(fields, _updateWidth, _updateHeight, _sizeOffset);
  METHODS(fields, UpdateSize);
}

void UIReferenceSizeComponent::UpdateSize() {
  if (!_referenceContainer) return;
  // A reference of 200 by 100 with an offset of (10, -20) gives 210 by 80. Later changes of the
  // reference are not followed until the next call.
  const Vec2 size = _referenceContainer->Size() + _sizeOffset;
  if (_updateWidth) RectOf(object)->SetWidth(size.x);
  if (_updateHeight) RectOf(object)->SetHeight(size.y);
}

void AnimationEvent::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _animationEvents);
  METHODS(fields, TriggerEvent);
}

void AnimationEvent::TriggerEvent(const std::string& eventID) {
  // The first entry with this ID wins, and an unknown ID does nothing.
  const auto found = std::ranges::find(_animationEvents, eventID, &Instance::eventID);
  if (found != _animationEvents.end()) found->OnEventTriggered();
}

}  // namespace game
