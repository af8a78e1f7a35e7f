#include "game/store/offers/offer_states.h"

#include "engine/ui/widgets.h"
#include "game/app_core/widgets/optional_parts.h"

namespace game {

void ObjectToggleStateAction::Toggle(bool active) const {
  for (const Ref<Object>& each : _object) ShowPart(each, active);
}

void BehaviourToggleStateAction::Toggle(bool enabled) const {
  for (const Ref<Component>& each : _behaviour) {
    if (each) each->SetEnabled(enabled);
  }
}

void ToggleStateActions::Execute(bool state) const {
  for (const auto& action : _objects) action.Execute(state);
  for (const auto& action : _behaviours) action.Execute(state);
}

void LockDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  _actions.Describe(fields);
  FIELDS(fields, _lockedColor, _offerImages);
}

void LockDisplay::ToggleLock(bool locked) {
  _lockToggle = locked;
  _actions.Execute(locked);
  for (const Ref<Image>& image : _offerImages) {
    _backupColors.Add(image, image->color);
    image->color = locked ? _lockedColor : _backupColors.At(image);
  }
}

void ActivableDuringTimeDisplay::Describe(Fields& fields) {
  Component::Describe(fields);
  _actions.Describe(fields);
}

void ActivableDuringTimeDisplay::ToggleActiveEffect(bool active) {
  _activeToggle = active;
  _actions.Execute(active);
}

}  // namespace game
