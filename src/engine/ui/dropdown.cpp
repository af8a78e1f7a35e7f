/*
 * Keeps a chosen index within a list of texts and shows that text on a label. A tap builds the
 * list from templates, and `_list` tells whether one is open. Choosing an item goes through
 * `SetValue`, the one path that raises the event; new options and enabling only clamp the index
 * and refresh the label.
 */
#include "engine/ui/dropdown.h"

#include "engine/graphics/screen.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

namespace engine {

void Dropdown::Describe(Fields& fields) {
  Selectable::Describe(fields);
  fields.Add("options", _options);
  fields.Add("value", _value);
  FIELDS(fields, onValueChanged, label, listTemplate, itemTemplate);
}

void Dropdown::OnPointerClick(const PointerEvent&) {
  if (IsInteractable() && !_list && !_options.empty()) Open();
}

void Dropdown::SetOptions(std::vector<std::string> options) {
  _options = std::move(options);
  SetValueWithoutNotify(_value);
}

void Dropdown::SetValue(int index) {
  const int before = _value;
  SetValueWithoutNotify(index);
  if (_value != before) onValueChanged(_value);
}

void Dropdown::SetValueWithoutNotify(int index) {
  // The cast keeps an empty list from wrapping: its last index is -1, which `max` lifts to 0.
  // Index 4 of three options becomes 2.
  _value = std::max(0, std::min(index, static_cast<int>(_options.size()) - 1));
  label->SetText(_options.empty() ? "" : _options[_value]);
}

void Dropdown::OnEnable() {
  Selectable::OnEnable();
  SetValueWithoutNotify(_value);
}

void Dropdown::OnDisable() {
  Selectable::OnDisable();
  Close();
}

void Dropdown::Open() {
  _list = Instantiate(listTemplate);
  // Looked up before the items exist, so that none of them can be taken for the closing button.
  _list->GetComponentInChildren<Button>()->onClick.Add(this, &Dropdown::Close);
  const Ref<ScrollView> view = _list->GetComponentInChildren<ScrollView>();
  for (int i = 0; i < static_cast<int>(_options.size()); ++i) {
    const Ref<Button> item = Instantiate<Button>(itemTemplate, view->content->object);
    item->GetComponentInChildren<Text>()->SetText(_options[i]);
    item->onClick.Add(this, [this, i] {
      Close();
      SetValue(i);
    });
  }

  // The list hangs below the control, or stands above it where there is no room.
  const Rect own = GetRect()->ScreenRect();
  const Ref<RectTransform> panel = view->GetRect();
  panel->SetWidth(own.width);
  const float half = panel->Height() / 2;
  // `y` is the panel's centre. With a height of 200, a control at 300 puts it at 200; one from 150
  // to 190 puts it at 290, or lower if the screen ends before 390.
  const float y = own.y >= 2 * half ? own.y - half : std::min(own.Max().y + half, Screen::Size().y - half);
  panel->CenterOnScreenPoint({own.Center().x, y});
  // Relies on the items being the content's only children, in the order of the options.
  view->ScrollTo(RectOf(view->content->object->Child(_value)));
}

void Dropdown::Close() { Destroy(_list); }

}  // namespace engine
