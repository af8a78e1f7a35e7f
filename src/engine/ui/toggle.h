#pragma once

#include "engine/ui/button.h"

namespace engine {

class ToggleGroup;

// A control that is on or off. It belongs to the group it was given, otherwise to one on its parent object.
class Toggle : public Selectable {
 public:
  void Describe(Fields& fields) override;
  void OnPointerClick(const PointerEvent& event) override;

  bool IsOn() const { return _isOn; }
  // On a real change, raises the events at once: first those of the toggle of its group that goes off.
  void SetIsOn(bool on) { Set(on, true); }
  void SetIsOnWithoutNotify(bool on) { Set(on, false); }
  Ref<ToggleGroup> Group() const;
  void SetGroup(Ref<ToggleGroup> group);

  Event<bool> onValueChanged;
  // After `onValueChanged`, only when it went on.
  Event<> onSelected;

  // The looks of the two states: objects shown in only one, and colours for the target graphic and a second one.
  std::vector<Ref<Object>> whenOn;
  std::vector<Ref<Object>> whenOff;
  std::optional<Color> onColor, offColor;
  Ref<Graphic> tinted;
  std::optional<Color> onTint, offTint;

 protected:
  void OnCreate() override;

 private:
  void Set(bool on, bool notify);
  void ShowState();

  bool _isOn = false;
  Ref<ToggleGroup> _group;
};

// Keeps at most one of its toggles on. It never switches one on by itself.
class ToggleGroup : public Component {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<Toggle>> Toggles() const;
  // Null if none is on.
  Ref<Toggle> ActiveToggle() const;
  bool AnyTogglesOn() const { return static_cast<bool>(ActiveToggle()); }

  // Whether a tap on the toggle that is on switches it off.
  bool allowSwitchOff = false;

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> _joined;
};

}  // namespace engine
