/*
 * Switches a screen's objects in and out of tutorial mode by showing or hiding some and by making
 * the controls of others respond or not.
 */
#include "game/store/gacha/tutorial_elements_set.h"

#include "engine/ui/widgets.h"
#include "game/app_core/widgets/optional_parts.h"

namespace game {

namespace {

void SetInteractable(const std::vector<Ref<Object>>& objects, bool interactable) {
  for (const Ref<Object>& each : objects) {
    if (!each) continue;
    for (const auto& control : each->GetComponents<Selectable>()) control->interactable = interactable;
  }
}

}  // namespace

void TutorialElementsSet::Describe(Fields& fields) {
  FIELDS(fields, _toDisableWhenActive, _toEnableWhenActive, _toDisableIntractableWhenActive,
         _toEnableIntractableWhenActive);
}

// The first call gets past this test even if the value equals _enabled, so OnAwake puts the
// objects into the "off" state too. If SetEnabled(true) came before OnAwake, OnAwake finds nothing
// left to do.
void TutorialElementsSet::SetEnabled(bool value) {
  if (_initialized && _enabled == value) return;
  _initialized = true;
  _enabled = value;
  for (const auto& each : _toDisableWhenActive) ShowPart(each, !value);
  for (const auto& each : _toEnableWhenActive) ShowPart(each, value);
  SetInteractable(_toDisableIntractableWhenActive, !value);
  SetInteractable(_toEnableIntractableWhenActive, value);
}

}  // namespace game
