/*
 * Switches a control on and off by taps or by code, and keeps a group to at most one that is on.
 * Both ways lead to Set(), which stores the state, switches off the others of the group, updates
 * the looks and only then raises its own events. A group gathers its toggles from its object's
 * children and from the list that SetGroup() fills.
 */
#include "engine/ui/toggle.h"

#include "engine/ui/graphic.h"

namespace engine {

void Toggle::Describe(Fields& fields) {
  Selectable::Describe(fields);
  fields.Add("isOn", _isOn);
  fields.Optional("toggleGroup", _group);
  FIELDS(fields, onValueChanged, onSelected, onColor, offColor, onTint, offTint);
  OPTIONAL_FIELDS(fields, whenOn, whenOff, tinted);
  METHODS(fields, SetIsOn);
}

void Toggle::OnPointerClick(const PointerEvent&) {
  const Ref<ToggleGroup> group = Group();
  if (!IsInteractable() || (_isOn && group && !group->allowSwitchOff)) return;
  SetIsOn(!_isOn);
}

Ref<ToggleGroup> Toggle::Group() const {
  if (_group) return _group;
  const Ref<Object> parent = object->Parent();
  return parent ? parent->GetComponent<ToggleGroup>() : nullptr;
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  _group = group;
  if (!group) return;
  // Taking itself out first keeps a repeated join from leaving two entries. The list of a former
  // group is not touched: Toggles() passes over entries whose Group() is another one.
  std::erase_if(group->_joined, [this](const Ref<Toggle>& toggle) { return !toggle || toggle == this; });
  group->_joined.push_back(this);
}

void Toggle::OnCreate() {
  SetGroup(_group);
  ShowState();
}

void Toggle::Set(bool on, bool notify) {
  if (on == _isOn) return;
  // Stored before the others go off, because their events are raised inside the loop below and
  // handlers should find this toggle already on. The nested calls pass false, so they do not loop
  // over the group again.
  _isOn = on;
  SetGroup(_group);
  if (const Ref<ToggleGroup> group = Group(); group && on) {
    for (const Ref<Toggle>& other : group->Toggles()) {
      if (other != this) other->Set(false, notify);
    }
  }
  ShowState();
  if (!notify) return;
  onValueChanged(on);
  if (on) onSelected();
}

void Toggle::ShowState() {
  for (const Ref<Object>& shown : whenOn) {
    if (shown) shown->SetActive(_isOn);
  }
  for (const Ref<Object>& shown : whenOff) {
    if (shown) shown->SetActive(!_isOn);
  }
  const std::optional<Color>& color = _isOn ? onColor : offColor;
  // A colour that is not set leaves the graphic as it is, so giving only one of the two means it
  // is never changed back here.
  if (const Ref<Graphic> graphic = TargetGraphic(); graphic && color) graphic->color = *color;
  const std::optional<Color>& tint = _isOn ? onTint : offTint;
  if (tinted && tint) tinted->color = *tint;
}

void ToggleGroup::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, allowSwitchOff);
}

std::vector<Ref<Toggle>> ToggleGroup::Toggles() const {
  std::vector<Ref<Toggle>> toggles;
  const auto add = [&](const Ref<Toggle>& toggle) {
    // A child that has also joined by SetGroup() turns up twice and is listed once.
    if (toggle && toggle->Group() == this && std::ranges::count(toggles, toggle) == 0) toggles.push_back(toggle);
  };
  for (const Object* child : object->RawChildren()) add(child->GetComponent<Toggle>());
  std::ranges::for_each(_joined, add);
  return toggles;
}

Ref<Toggle> ToggleGroup::ActiveToggle() const {
  for (const Ref<Toggle>& toggle : Toggles()) {
    if (toggle->IsOn()) return toggle;
  }
  return nullptr;
}

}  // namespace engine
