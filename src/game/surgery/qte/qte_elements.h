#pragma once

#include "game/content_data/rows/audio_events_type.h"
#include "game/prelude.h"

namespace engine {
class Animator;
class Image;
class Slider;
}  // namespace engine

namespace game {

class QteBlock;

// A prompt of a quick-time event. One element may play several parts of its block.
class QteElementBase : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void init(Ref<QteBlock> qteB, int difficulty);
  virtual void startQte(int qteNumber);
  virtual void internalUpdate(float /*dt*/) {}

 protected:
  // Reads the setting of this name for the difficulty ("...Easy", "...Medium", "...Hard"), if there is one.
  void ReadSetting(std::string_view name, float& seconds) const;

  Ref<Animator> myAnimator;
  Ref<Animator> buttonAnimator;
  Ref<QteBlock> _qteBlock;
  int _difficulty = 0;
  int _qteNumber = 0;
};

NAMED_ENUM(QteButtonStates, Idle, ReduceCircle, ClickTime, End);

// A ring shrinks onto a button, which must be tapped just after it arrives.
class QteButton : public QteElementBase {
 public:
  void Describe(Fields& fields) override;
  void init(Ref<QteBlock> qteB, int difficulty) override;
  void startQte(int qteNumber) override;
  void internalUpdate(float dt) override;
  void onClickButton() { Finish(State == QteButtonStates::ClickTime); }

  Ref<Object> ClickColliderObject;
  QteButtonStates State = QteButtonStates::Idle;

 private:
  void ShowCircle(float progress);
  void OpenClickTime();
  void Finish(bool success);
  void HideAll();

  Ref<Image> circle;
  Ref<Image> innerCircle;
  Ref<Object> perfectCircle;
  Ref<Object> glow;
  float circleMaxScale = 1.4f;
  float circleMinScale = 0.5f;
  AudioEventsType sfx = AudioEventsType::None;
  float _reduceCircleTime = 2;
  float _clickTime = 0.5f;
  float _timer = 0;
};

NAMED_ENUM(QteSliderStates, Idle, SlideTime, End);

// A slider that must be set moving in time.
class QteSlider : public QteElementBase {
 public:
  void Describe(Fields& fields) override;
  void init(Ref<QteBlock> qteB, int difficulty) override;
  void startQte(int qteNumber) override;
  void internalUpdate(float dt) override;
  void onChangeSliderValue();

  Ref<Slider> slider;
  QteSliderStates State = QteSliderStates::Idle;

 private:
  void ShowPrompt(bool show);
  void Finish(bool success);

  std::string buttonSliderAnim = "QTE_Desfibrillator_SliderFill";
  Ref<Object> feedback;
  Ref<Object> feedbackGlow;
  Ref<Animator> feedbackAnimator;
  std::vector<Ref<Object>> extraFeedback;
  Ref<Object> sliderFill;
  // A larger change is a tap on the track, not a drag.
  float maxSliderClickSeparation = 0.1f;
  float _lastSliderValue = 0;
  int _lastSliderChangeFrame = -1000;
  float _timeToMove = 4;
  float _stateTimer = 0;
  int _frameCounter = 0;
};

}  // namespace game
