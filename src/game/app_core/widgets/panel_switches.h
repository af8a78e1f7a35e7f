#pragma once

#include "engine/animation/easing.h"
#include "game/prelude.h"

namespace engine {
class Canvas;
class CanvasGroup;
class RectTransform;
}  // namespace engine

namespace game {

// Shows and hides the canvas on its object, which keeps running meanwhile.
class ActivateUIAbleBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  Ref<Canvas> TheCanvas() const;
  void SetActiveUI(bool activate);

  Event<bool> OnUIActivated;
};

// A canvas group with its look when shown.
struct CanvasGroupConfig {
  void Describe(Fields& fields);
  void SetActive(bool state) const;
  // Whether the group is fully opaque, whatever enabledAlpha is.
  bool IsActive() const;

  Ref<CanvasGroup> canvas;
  float enabledAlpha = 1;
  bool Interactable = false;
};

// Fades a group out if it is fully opaque, otherwise in.
class ToggleCanvasState : public Component {
 public:
  void Describe(Fields& fields) override;
  void ToggleState();

 private:
  Ref<CanvasGroup> _container;
  float _animTime = 0;
  Ease tweenType = Ease::Linear;
};

// Switches an object on or off.
class ToggleEnabledState : public Component {
 public:
  void Describe(Fields& fields) override;
  void ToggleState() { _container->SetActive(!IsActive()); }
  bool IsActive() const { return _container->IsActiveSelf(); }

 private:
  Ref<Object> _container;
};

// Takes the width or height of another rectangle, plus an offset.
class UIReferenceSizeComponent : public Component {
 public:
  void Describe(Fields& fields) override;
  void UpdateSize();

 protected:
  void OnStart() override { UpdateSize(); }

 private:
  Ref<RectTransform> _referenceContainer;
  bool _updateWidth = false;
  bool _updateHeight = false;
  Vec2 _sizeOffset{0};
};

// Lets an animation clip raise the scene's events by name.
class AnimationEvent : public Component {
 public:
  struct Instance {
    void Describe(Fields& fields) { FIELDS(fields, eventID, OnEventTriggered); }
    std::string eventID;
    Action OnEventTriggered;
  };

  void Describe(Fields& fields) override;
  void TriggerEvent(const std::string& eventID);

  std::vector<Instance> _animationEvents;
};

}  // namespace game
