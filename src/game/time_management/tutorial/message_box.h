#pragma once

#include "game/time_management/commands/commands.h"
#include "game/tutorial/text/text_typewrite_effect.h"

namespace engine {
class RectTransform;
}  // namespace engine

namespace game::nursery {

// The box in which the tutorials speak: it slides in, unfolds and types its text.
class UITutorialMessageBox : public Component {
 public:
  void Describe(Fields& fields) override;
  // The text is a localization key, in which "{0}" is the player's name.
  void Init(const std::string& text, bool withContinue, bool mayHide);
  // A box that is already shown only types its new text.
  void Show();
  // A box that may not hide raises `onHiddenSkiped` instead.
  void Hide();
  // Hides a shown box, whether or not it may.
  void Dismiss();
  bool IsShown() const { return isShown; }

  Action onHidden, onHiddenSkiped;

 private:
  void OnUpdate() override { animationQueue.Update(); }
  void OnContinueClicked();
  void HideElements();

  Ref<RectTransform> background;
  Ref<GameFactory::TextTypewriteEffect> textField;
  Ref<Object> buttonContinue;
  float fullTextSize = 410, withButtonTextSize = 340;
  CommandQueue animationQueue;
  Vec2 originalSize{0};
  bool showContinue = false, isShown = false, allowHide = false;
};

}  // namespace game::nursery
