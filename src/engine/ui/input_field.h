#pragma once

#include "engine/ui/button.h"

namespace engine {

class Text;

// One line of text that the player types, once a tap has given it the focus.
class InputField : public Selectable {
 public:
  InputField();
  void Describe(Fields& fields) override;
  void OnPointerDown(const PointerEvent& event) override;

  const std::string& GetText() const { return text_; }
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
  // Takes the focus when it appears, with its text selected: what is typed first replaces that.
  bool focusOnEnable = false;
  Ref<Text> label;
  // Pressed by Enter.
  Ref<Button> submitButton;
  // Shown while the text is empty.
  Ref<Object> placeholder;
  // Blinks after the last character while the field has the focus.
  Ref<RectTransform> caret;
  // Lies behind the text while that is selected.
  Ref<RectTransform> selection;

 protected:
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  void Type(char32_t character);
  void Submit();
  void ShowCaret();
  void ShowSelection();

  std::string text_;
  bool selected_ = false;
};

}  // namespace engine
