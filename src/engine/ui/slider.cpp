/*
 * Turns a pointer's place along the handle's parent into a value between two limits, and shows
 * that value as a fill amount and as the handle's anchors. Pointer input and changes of the limits
 * go through Set, which constrains, stores, shows and then notifies.
 */
#include "engine/ui/slider.h"

#include "engine/ui/image.h"

namespace engine {

Slider::Slider() { pressScale = 1; }

void Slider::Describe(Fields& fields) {
  Selectable::Describe(fields);
  fields.Add("min", _minValue);
  fields.Add("max", _maxValue);
  fields.Property<float>(
      "value", [this] { return _value; },
      [this](float value) {
        _value = value;
        // Loading stores the value unconstrained and sends no event; while the slider is inactive,
        // showing it is left to OnEnable.
        if (IsActiveAndEnabled()) ShowValue();
      });
  FIELDS(fields, wholeNumbers, onValueChanged);
  OPTIONAL_FIELDS(fields, fill, handle);
}

void Slider::OnPointerDown(const PointerEvent& event) { OnDrag(event); }

bool Slider::AcceptsDrag(Vec2) { return handle && IsInteractable(); }

void Slider::OnDrag(const PointerEvent& event) {
  RectTransform* track = handle && IsInteractable() ? handle->ParentRect() : nullptr;
  if (!track) return;
  const Rect rect = track->LocalRect();
  // A pointer 30 along a track of 120, with limits 0 and 10, gives 2.5, or 3 with wholeNumbers.
  // Points beyond the track are constrained by Set.
  Set(std::lerp(_minValue, _maxValue, (track->ScreenToLocal(event.position).x - rect.x) / rect.width), true);
}

float Slider::Value() const { return Constrain(_value); }

float Slider::NormalizedValue() const {
  return _maxValue > _minValue ? (Value() - _minValue) / (_maxValue - _minValue) : 0;
}

void Slider::SetNormalizedValue(float fraction) { SetValue(std::lerp(_minValue, _maxValue, fraction)); }

void Slider::SetMinValue(float value) {
  _minValue = value;
  // Setting the old value again pulls it inside the new limit, and notifies only if that changed
  // it.
  Set(_value, true);
}

void Slider::SetMaxValue(float value) {
  _maxValue = value;
  Set(_value, true);
}

void Slider::OnEnable() {
  Selectable::OnEnable();
  // A bar that was given no value keeps its fill, which code may be setting directly.
  if (handle || NormalizedValue() > 0) ShowValue();
}

float Slider::Constrain(float value) const {
  // The negated test also sends NaN to the minimum.
  if (!(value > _minValue)) return _minValue;
  value = std::min(value, _maxValue);
  return wholeNumbers ? std::round(value) : value;
}

void Slider::Set(float value, bool notify) {
  value = Constrain(value);
  const bool changed = std::exchange(_value, value) != value;
  ShowValue();
  if (changed && notify) onValueChanged(value);
}

void Slider::ShowValue() {
  const float fraction = NormalizedValue();
  if (fill) fill->fillAmount = fraction;
  if (handle) handle->SetAnchors({fraction, 0.5f}, {fraction, 0.5f});
}

}  // namespace engine
