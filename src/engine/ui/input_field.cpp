/*
 * Edits one line of text by taps and typed characters. The focus is a single slot shared by all
 * fields, and each field checks it before it takes a character. Typing, deleting and selecting
 * meet in `Replace`, which places the caret and then goes through `SetText`, where the limit and
 * the change event are handled. Positions count characters, not bytes, and the caret and selection
 * marks are placed anew on each update.
 */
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
  fields.Add("text", _text);
  FIELDS(fields, onValueChanged, onEndEdit, characterLimit, digitsOnly, dropsLastBlanks, focusOnEnable, label);
  OPTIONAL_FIELDS(fields, placeholder, caret, selection, submitButton);
}

void InputField::OnPointerDown(const PointerEvent& event) {
  if (IsInteractable()) Focus();
  // A proposed text stays selected through a tap, so that typing still replaces it.
  if (_isProposal) return;
  const float x = label->GetRect()->ScreenToLocal(event.position).x;
  // Goes back from the end until the tap lies right of the middle between two caret places: with
  // places at 10 and 20, a tap at 14 picks the first and one at 16 the second.
  size_t index = Utf8Length(_text);
  while (index > 0 && x < (CaretX(index - 1) + CaretX(index)) / 2) --index;
  MoveCaretTo(index);
}

void InputField::SetText(std::string text) {
  const std::string before = _text;
  SetTextWithoutNotify(std::move(text));
  // Compared after the cut, so text lost to the limit alone raises nothing.
  if (_text != before) onValueChanged(_text);
}

void InputField::SetTextWithoutNotify(std::string text) {
  _text = characterLimit > 0 ? Utf8Substring(text, 0, characterLimit) : std::move(text);
  // Typed markup must appear as plain letters.
  label->font.richText = false;
  label->SetText(_text);
  if (placeholder) placeholder->SetActive(_text.empty());
}

Ref<InputField> InputField::Focused() { return Slot<KeyboardFocus>().field; }

void InputField::Focus() {
  // The other field must let go first: once the slot has changed, its `Unfocus` would return
  // without raising `onEndEdit`.
  if (const Ref<InputField> other = Focused(); other && other != this) other->Unfocus();
  Slot<KeyboardFocus>().field = this;
}

void InputField::Unfocus() {
  if (Focused() != this) return;
  DropLastBlanks();
  // Cleared before the event, so that a handler may give the focus to another field and keep it
  // there.
  Slot<KeyboardFocus>().field = nullptr;
  onEndEdit(_text);
}

void InputField::OnEnable() {
  Selectable::OnEnable();
  SetTextWithoutNotify(_text);
  _afterCaret = 0;
  _selected = _isProposal = focusOnEnable;
  if (focusOnEnable) Focus();
}

void InputField::OnUpdate() {
  for (char32_t character : DecodeUtf8(Slot<Input>().TypedText())) {
    // Checked for each character, because one of them, such as Enter, can take the focus away.
    if (Focused() == this && IsInteractable()) Type(character);
  }
  if (caret) ShowCaret();
  if (selection) ShowSelection();
}

void InputField::OnDisable() {
  Selectable::OnDisable();
  // Gives up the focus without `onEndEdit` and without dropping blanks.
  if (Focused() == this) Slot<KeyboardFocus>().field = nullptr;
}

void InputField::Type(char32_t character) {
  // Codes below the blank are keys, handled before the digit filter so that they work in a field
  // for digits too.
  if (character < ' ') return Press(static_cast<Key>(character));
  if (digitsOnly && !IsDigit(character)) return;
  const size_t length = Utf8Length(_text);
  // Comes before the limit, so that a full field can still be overtyped.
  if (_selected) return Replace(0, length, {&character, 1});
  const bool isFull = characterLimit > 0 && std::cmp_greater_equal(length, characterLimit);
  if (!isFull) Replace(CaretIndex(), CaretIndex(), {&character, 1});
}

void InputField::Press(Key key) {
  const size_t length = Utf8Length(_text);
  // In "abc" with the caret at 2, `left` is 1 and `right` is 3: Backspace takes out 1 to 2, Delete
  // 2 to 3. At either end the range is empty and nothing goes.
  const size_t caretIndex = CaretIndex();
  // One character to either side of the caret, or the two ends of the selection.
  const size_t left = _selected || caretIndex == 0 ? 0 : caretIndex - 1;
  const size_t right = _selected || caretIndex == length ? length : caretIndex + 1;
  switch (key) {
    case Key::Left: return MoveCaretTo(left);
    case Key::Right: return MoveCaretTo(right);
    case Key::Home: return MoveCaretTo(0);
    case Key::End: return MoveCaretTo(length);
    case Key::Backspace: return Replace(left, _selected ? right : caretIndex, U"");
    case Key::Delete: return Replace(_selected ? left : caretIndex, right, U"");
    case Key::Enter: return Submit();
    case Key::SelectAll:
      MoveCaretTo(length);
      // Must follow `MoveCaretTo`, which clears the selection.
      _selected = true;
      return;
    case Key::Back: return;
  }
}

void InputField::Replace(size_t first, size_t end, std::u32string_view with) {
  // Done on the old text, since the count from the end outlasts the change. Replacing 1 to 2 of
  // "abcd" by "XY" leaves two characters after the caret, which puts it at 3 in "aXYcd".
  MoveCaretTo(end);
  SetText(EncodeUtf8(DecodeUtf8(_text).replace(first, end - first, with)));
}

size_t InputField::CaretIndex() const {
  const size_t length = Utf8Length(_text);
  // The text may have become shorter than the stored count; the caret then stands at the start.
  return length - std::min(_afterCaret, length);
}

void InputField::MoveCaretTo(size_t index) {
  _selected = _isProposal = false;
  _afterCaret = Utf8Length(_text) - index;
  _caretMovedAt = Time().unscaledNow;
}

float InputField::CaretX(size_t index) const {
  const Text::Setting setting = label->CurrentSetting();
  if (index == Utf8Length(_text)) return setting.bounds.Max().x + 2;
  TextStyle style = label->font;
  // Measures with the size the label really uses, which may differ from the one in its font.
  style.size = setting.fontSize;
  return setting.bounds.x + MeasureText(Utf8Substring(_text, 0, index), style).size.x;
}

void InputField::DropLastBlanks() {
  // If there are only blanks, the search gives `npos`, and adding 1 wraps to 0, which leaves an
  // empty text.
  if (dropsLastBlanks) SetText(_text.substr(0, _text.find_last_not_of(' ') + 1));
}

void InputField::Submit() {
  if (!submitButton) return Unfocus();
  DropLastBlanks();
  // If the button cannot be pressed, the field keeps the focus. Blanks go first, so that handlers
  // of that change can still set the button's state.
  if (!submitButton->IsActiveAndEnabled() || !submitButton->IsInteractable()) return;
  Unfocus();
  submitButton->OnPointerClick({});
}

void InputField::ShowSelection() {
  selection->object->hidden = !_selected || Focused() != this || _text.empty();
  if (selection->object->hidden) return;
  const Rect letters = label->CurrentSetting().bounds;
  selection->SetSize(letters.Size() + 4.0f);
  selection->SetWorldPosition(label->object->LocalToWorld({letters.Center(), 0}));
}

void InputField::ShowCaret() {
  // Counted from the last move, so a moved caret shows at once: visible for 0.6 seconds, then
  // hidden for 0.4.
  const float blink = std::fmod(Time().unscaledNow - _caretMovedAt, kBlinkSeconds);
  caret->object->hidden = Focused() != this || blink > kBlinkSeconds * 0.6f;
  if (caret->object->hidden) return;
  caret->SetWorldPosition(
      label->object->LocalToWorld({CaretX(CaretIndex()), label->GetRect()->LocalRect().Center().y, 0}));
}

}  // namespace engine
