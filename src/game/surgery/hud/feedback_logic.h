#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
}

namespace game {

// Plays the short animations that praise or warn the player.
class FeedbackLogic : public Component {
 public:
  // One kind of feedback: a pool of copies of its animation, so that several can overlap.
  class QTEAnimationObject : public Tracked {
   public:
    void Describe(Fields& fields);
    void Initialize(Ref<Component> runner, int clonesToMake);
    // An endless play loops until the next ordinary one.
    void Play(bool endless, Action onReady);

   private:
    Routine PlayOn(Ref<Animator> entry, bool endless, Action onReady);
    Routine FinishLoop(Ref<Animator> entry);

    Ref<Animator> animator;
    float animationLength = 1;
    Ref<Component> coroutineRunner;
    std::vector<Ref<Animator>> animatorsPool;
    size_t animatorIndex = 0;
    std::optional<size_t> doingEndlessAnim;
  };

  void Describe(Fields& fields) override;

  void ShowGoodFeedback() { genericGoodQTEContent.Play(false, {}); }
  void ShowOnTimeFeedback() { onTimeQTEContent.Play(false, {}); }
  void ShowBadFeedback() { ShowWithOverlay(genericBadQTEContent); }
  void ShowTooEarlyBadFeedback() { ShowWithOverlay(tooEarlyQTEContent); }
  void ShowTooLateBadFeedback() { ShowWithOverlay(tooLateQTEContent); }
  void ShowEndlessBadFeedback();

 protected:
  void OnCreate() override;

 private:
  void ShowWithOverlay(QTEAnimationObject& content);

  int poolAmount = 0;
  QTEAnimationObject genericGoodQTEContent, genericBadQTEContent, onTimeQTEContent, tooEarlyQTEContent,
      tooLateQTEContent;
  Ref<Object> badTextureObj;
};

}  // namespace game
