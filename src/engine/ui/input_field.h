#pragma once

#include "engine/ui/button.h"

namespace engine {

class Text;
enum class Key : char;

// One line of text that the player types, once a tap has given it the focus.
class InputField : public Selectable {
 public:
  InputField();
  void Describe(Fields& fields) override;
  void OnPointerDown(const PointerEvent& event) override;

  const std::string& GetText() const { return _text; }
  // Cuts the text to the character limit and, on a real change, raises the event at once.
  void SetText(std::string text);
  void SetTextWithoutNotify(std::string text);

  // The field that typing goes to; null if there is none.
  static Ref<InputField> Focused();
  void Focus();
  void Unfocus();

  Event<std::string> onValueChanged;
  // When it loses the focus, by Enter or a tap elsewhere.
  Event<std::string> onEndEdit;
  int characterLimit = 0;  // 0: none.
  bool digitsOnly = false;
  // Blanks at the end, which nobody sees, go by Enter and with the focus.
  bool dropsLastBlanks = false;
  // Takes the focus when it appears, with its text selected: what is typed first replaces that, whatever was tapped
  // before.
  bool focusOnEnable = false;
  Ref<Text> label;
  // Pressed by Enter.
  Ref<Button> submitButton;
  // Shown while the text is empty.
  Ref<Object> placeholder;
  // Blinks where the next character goes, while the field has the focus.
  Ref<RectTransform> caret;
  // Lies behind the text while that is selected.
  Ref<RectTransform> selection;

 protected:
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  void Type(char32_t character);
  void Press(Key key);
  // Puts `with` in place of the characters from `first` up to `end`, and the caret after it.
  void Replace(size_t first, size_t end, std::u32string_view with);
  size_t CaretIndex() const;
  void MoveCaretTo(size_t index);
  // Where the caret stands after that many characters, in the label's space.
  float CaretX(size_t index) const;
  void DropLastBlanks();
  void Submit();
  void ShowCaret();
  void ShowSelection();

  std::string _text;
  bool _selected = false;
  // No key has touched the text since the field appeared with it selected.
  bool _isProposal = false;
  // Counted from the end, so that the caret keeps its place when a handler takes out what was just typed.
  size_t _afterCaret = 0;
  float _caretMovedAt = 0;
};

}  // namespace engine
