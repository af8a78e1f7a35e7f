#include "engine/ui/input_field.h"

#include "engine/base/text.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

struct KeyboardFocus {
  Ref<InputField> field;
};

constexpr float kBlinkSeconds = 1;

}  // namespace

InputField::InputField() { pressScale = 1; }

void InputField::Describe(Fields& fields) {
  Selectable::Describe(fields);
  fields.Add("text", text_);
  FIELDS(fields, onValueChanged, onEndEdit, characterLimit, digitsOnly, focusOnEnable, label);
  OPTIONAL_FIELDS(fields, placeholder, caret, selection, submitButton);
}

void InputField::OnPointerDown(const PointerEvent&) {
  selected_ = false;
  if (IsInteractable()) Focus();
}

void InputField::SetText(std::string text) {
  const std::string before = text_;
  SetTextWithoutNotify(std::move(text));
  if (text_ != before) onValueChanged(text_);
}

void InputField::SetTextWithoutNotify(std::string text) {
  text_ = characterLimit > 0 ? Utf8Substring(text, 0, characterLimit) : std::move(text);
  label->font.richText = false;
  label->SetText(text_);
  if (placeholder) placeholder->SetActive(text_.empty());
}

Ref<InputField> InputField::Focused() { return Slot<KeyboardFocus>().field; }

void InputField::Focus() {
  if (const Ref<InputField> other = Focused(); other && other != this) other->Unfocus();
  Slot<KeyboardFocus>().field = this;
}

void InputField::Unfocus() {
  if (Focused() != this) return;
  Slot<KeyboardFocus>().field = nullptr;
  onEndEdit(text_);
}

void InputField::OnEnable() {
  Selectable::OnEnable();
  SetTextWithoutNotify(text_);
  selected_ = focusOnEnable;
  if (focusOnEnable) Focus();
}

void InputField::OnUpdate() {
  for (char32_t character : DecodeUtf8(Slot<Input>().TypedText())) {
    if (Focused() == this && IsInteractable()) Type(character);
  }
  if (caret) ShowCaret();
  if (selection) ShowSelection();
}

void InputField::OnDisable() {
  Selectable::OnDisable();
  if (Focused() == this) Slot<KeyboardFocus>().field = nullptr;
}

void InputField::Type(char32_t character) {
  if (character == '\n') return Submit();
  std::u32string characters = std::exchange(selected_, false) ? U"" : DecodeUtf8(text_);
  if (character == '\b' && !characters.empty()) characters.pop_back();
  if (character >= ' ' && (!digitsOnly || IsDigit(character))) characters.push_back(character);
  SetText(EncodeUtf8(characters));
}

void InputField::Submit() {
  if (!submitButton) return Unfocus();
  if (!submitButton->IsActiveAndEnabled() || !submitButton->IsInteractable()) return;
  Unfocus();
  submitButton->OnPointerClick({});
}

void InputField::ShowSelection() {
  selection->object->hidden = !selected_ || Focused() != this || text_.empty();
  if (selection->object->hidden) return;
  const Rect letters = label->CurrentSetting().bounds;
  selection->SetSize(letters.Size() + 4.0f);
  selection->SetWorldPosition(label->object->LocalToWorld({letters.Center(), 0}));
}

void InputField::ShowCaret() {
  caret->object->hidden = Focused() != this || std::fmod(Time().unscaledNow, kBlinkSeconds) > kBlinkSeconds * 0.6f;
  if (caret->object->hidden) return;
  const Rect letters = label->CurrentSetting().bounds;
  caret->SetWorldPosition(
      label->object->LocalToWorld({letters.Max().x + 2, label->GetRect()->LocalRect().Center().y, 0}));
}

}  // namespace engine
