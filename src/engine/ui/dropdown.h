#pragma once

#include "engine/scene/template.h"
#include "engine/ui/button.h"

namespace engine {

class Text;

// Shows one of several texts; a tap opens the list of all of them.
class Dropdown : public Selectable {
 public:
  void Describe(Fields& fields) override;
  void OnPointerClick(const PointerEvent& event) override;

  const std::vector<std::string>& Options() const { return _options; }
  void SetOptions(std::vector<std::string> options);
  // The index of the chosen option. Setting it clamps, and raises the event on a real change.
  int Value() const { return _value; }
  void SetValue(int index);
  void SetValueWithoutNotify(int index);

  Event<int> onValueChanged;
  Ref<Text> label;
  // The list has a button that closes it and a scroll view, which gets one item (a button with a text) per option.
  Template listTemplate;
  Template itemTemplate;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Open();
  void Close();

  std::vector<std::string> _options;
  int _value = 0;
  Ref<Object> _list;
};

}  // namespace engine
