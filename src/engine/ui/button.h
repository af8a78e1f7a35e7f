#pragma once

#include "engine/ui/pointer.h"

namespace engine {

class Graphic;

// Base of the controls. It takes taps on its whole rectangle and sinks a little while it is pressed.
class Selectable : public Widget, public PointerHandler {
 public:
  void Describe(Fields& fields) override;
  bool CatchesTaps() const override { return true; }
  void AdjustLook(Look& look) const override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerEnter(const PointerEvent& event) override;

  // Whether it and every canvas group above it are interactable.
  bool IsInteractable() const;
  // The graphic that the scene named, otherwise the one on its own object.
  Ref<Graphic> TargetGraphic() const;

  bool interactable = true;
  bool greyWhenDisabled = false;
  float pressScale = 0.95f;
  float fadeDuration = 0.1f;
  Ref<Graphic> targetGraphic;

 protected:
  void OnDisable() override;

 private:
  float PressDepth() const;
  void SetPressed(bool pressed);

  bool _pressed = false;
  float _depthAtChange = 0;
  float _changedAt = 0;
};

// Raises `onClick` when it is tapped.
class Button : public Selectable {
 public:
  void Describe(Fields& fields) override;
  void OnPointerClick(const PointerEvent& event) override;

  Event<> onClick;
};

}  // namespace engine
