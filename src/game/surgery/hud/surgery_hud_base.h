#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
class Image;
}  // namespace engine

namespace game {

class BriefSceneController;
class FeedbackLogic;
class LifeLabelLogic;

// What the operation's HUD and the quick-time events' share: a life counter, a blackout, a pause button and feedback.
class SurgeryHudBase : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void InitLife(Ref<BriefSceneController> scene);
  void RefreshLife(Ref<BriefSceneController> scene);
  // Takes over the life and errors of the other HUD.
  void TakeLifeFrom(const SurgeryHudBase& other);
  int GetRemainingLifePoints() const;
  int getErrors() const;
  void AddToErrorCount();
  void setBlackOutAlpha(float alpha);
  void showPauseScreen();
  void ShowTooEarlyBadFeedback();
  void ShowTooLateBadFeedback();

  Ref<LifeLabelLogic> lifeLabelLogic;

 protected:
  // Answers whether life ran out.
  bool Damage();

  Ref<Image> blackOutImage;
  Ref<Object> _pauseButton;
  Ref<Object> _lifeObject;
  Ref<Animator> _lifeAnimator;
  Ref<Image> _timeBar;
  Ref<FeedbackLogic> _feedbackLogic;
  Ref<BriefSceneController> _sceneController;
};

}  // namespace game
