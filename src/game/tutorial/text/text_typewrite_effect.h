#pragma once

#include "game/prelude.h"

namespace engine {
class Text;
}

namespace game::GameFactory {

// Reveals a label's text letter by letter. The hidden letters are there but transparent, so that no line moves.
class TextTypewriteEffect : public Component {
 public:
  // While set, every reveal finishes at once.
  static bool& DISABLE_EFFECT();

  void Describe(Fields& fields) override;
  void SetText(std::string text, bool autoaAnimate);
  void StartAnimate();
  void ForceFinish();
  bool isAnimating() const { return _isAnimating; }

  // Raised each time the whole text has been written.
  Action onComplete;
  Ref<Text> label;
  float charsPerSecond = 25;
  bool paused = false;

 private:
  void OnUpdate() override;
  // Answers whether some letters are still hidden.
  bool WriteLabel(size_t visibleCharacters);

  std::string originalText;
  float animationTime = 0;
  bool _isAnimating = false;
};

}  // namespace game::GameFactory
