#include "engine/ui/dropdown.h"

#include "engine/graphics/screen.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

namespace engine {

void Dropdown::Describe(Fields& fields) {
  Selectable::Describe(fields);
  fields.Add("options", options_);
  fields.Add("value", value_);
  FIELDS(fields, onValueChanged, label, listTemplate, itemTemplate);
}

void Dropdown::OnPointerClick(const PointerEvent&) {
  if (IsInteractable() && !list_ && !options_.empty()) Open();
}

void Dropdown::SetOptions(std::vector<std::string> options) {
  options_ = std::move(options);
  SetValueWithoutNotify(value_);
}

void Dropdown::SetValue(int index) {
  const int before = value_;
  SetValueWithoutNotify(index);
  if (value_ != before) onValueChanged(value_);
}

void Dropdown::SetValueWithoutNotify(int index) {
  value_ = std::max(0, std::min(index, static_cast<int>(options_.size()) - 1));
  label->SetText(options_.empty() ? "" : options_[value_]);
}

void Dropdown::OnEnable() {
  Selectable::OnEnable();
  SetValueWithoutNotify(value_);
}

void Dropdown::OnDisable() {
  Selectable::OnDisable();
  Close();
}

void Dropdown::Open() {
  list_ = Instantiate(listTemplate);
  list_->GetComponentInChildren<Button>()->onClick.Add(this, &Dropdown::Close);
  const Ref<ScrollView> view = list_->GetComponentInChildren<ScrollView>();
  for (int i = 0; i < static_cast<int>(options_.size()); ++i) {
    const Ref<Button> item = Instantiate<Button>(itemTemplate, view->content->object);
    item->GetComponentInChildren<Text>()->SetText(options_[i]);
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
  const float y = own.y >= 2 * half ? own.y - half : std::min(own.Max().y + half, Screen::Size().y - half);
  panel->CenterOnScreenPoint({own.Center().x, y});
  view->ScrollTo(RectOf(view->content->object->Child(value_)));
}

void Dropdown::Close() { Destroy(list_); }

}  // namespace engine
