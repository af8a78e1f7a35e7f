#include "engine/ui/slider.h"

#include "engine/ui/image.h"

namespace engine {

Slider::Slider() { pressScale = 1; }

void Slider::Describe(Fields& fields) {
  Selectable::Describe(fields);
  fields.Add("min", minValue_);
  fields.Add("max", maxValue_);
  fields.Property<float>(
      "value", [this] { return value_; },
      [this](float value) {
        value_ = value;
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
  Set(std::lerp(minValue_, maxValue_, (track->ScreenToLocal(event.position).x - rect.x) / rect.width), true);
}

float Slider::Value() const { return Constrain(value_); }

float Slider::NormalizedValue() const {
  return maxValue_ > minValue_ ? (Value() - minValue_) / (maxValue_ - minValue_) : 0;
}

void Slider::SetNormalizedValue(float fraction) { SetValue(std::lerp(minValue_, maxValue_, fraction)); }

void Slider::SetMinValue(float value) {
  minValue_ = value;
  Set(value_, true);
}

void Slider::SetMaxValue(float value) {
  maxValue_ = value;
  Set(value_, true);
}

void Slider::OnEnable() {
  Selectable::OnEnable();
  // A bar that was given no value keeps its fill, which code may be setting directly.
  if (handle || NormalizedValue() > 0) ShowValue();
}

float Slider::Constrain(float value) const {
  if (!(value > minValue_)) return minValue_;
  value = std::min(value, maxValue_);
  return wholeNumbers ? std::round(value) : value;
}

void Slider::Set(float value, bool notify) {
  value = Constrain(value);
  const bool changed = std::exchange(value_, value) != value;
  ShowValue();
  if (changed && notify) onValueChanged(value);
}

void Slider::ShowValue() {
  const float fraction = NormalizedValue();
  if (fill) fill->fillAmount = fraction;
  if (handle) handle->SetAnchors({fraction, 0.5f}, {fraction, 0.5f});
}

}  // namespace engine
