#pragma once

#include "engine/ui/button.h"

namespace engine {

class Image;

// A value within a range, shown by how far an image is filled. With a handle it can be dragged; without, it is a bar
// that taps pass through.
class Slider : public Selectable, public DragHandler {
 public:
  Slider();
  void Describe(Fields& fields) override;
  bool CatchesTaps() const override { return static_cast<bool>(handle); }
  bool WantsPresses() const override { return CatchesTaps(); }
  void OnPointerDown(const PointerEvent& event) override;
  bool AcceptsDrag(Vec2 direction) override;
  void OnDrag(const PointerEvent& event) override;

  float Value() const;
  // Clamps the value (NaN counts as the minimum) and, on a real change, raises the event at once.
  virtual void SetValue(float value) { Set(value, true); }
  void SetValueWithoutNotify(float value) { Set(value, false); }
  float NormalizedValue() const;
  void SetNormalizedValue(float fraction);
  float MinValue() const { return _minValue; }
  float MaxValue() const { return _maxValue; }
  void SetMinValue(float value);
  void SetMaxValue(float value);

  Event<float> onValueChanged;
  bool wholeNumbers = false;
  Ref<Image> fill;
  Ref<RectTransform> handle;

 protected:
  void OnEnable() override;

 private:
  float Constrain(float value) const;
  void Set(float value, bool notify);
  void ShowValue();

  float _value = 0;
  float _minValue = 0;
  float _maxValue = 1;
};

}  // namespace engine
