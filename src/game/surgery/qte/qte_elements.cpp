/*
 * Implements the two prompts a block can play, a button with a shrinking ring and a slider. The
 * block calls init once, startQte for each part and internalUpdate each frame while it plays. Each
 * prompt keeps its own state and timer and ends in Finish, through the player's input or a
 * timeout. Finish shows feedback, reports any damage and then calls onEndQte with the stored part
 * number.
 */
#include "game/surgery/qte/qte_elements.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/surgery/qte/qte_block.h"

namespace game {

void QteElementBase::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, myAnimator, buttonAnimator);
}

void QteElementBase::init(Ref<QteBlock> qteB, int difficulty) {
  _qteBlock = qteB;
  _difficulty = difficulty;
  if (myAnimator) myAnimator->SetEnabled(false);
  if (buttonAnimator) buttonAnimator->SetTrigger("Idle");
}

void QteElementBase::startQte(int qteNumber) {
  _qteNumber = qteNumber;
  // An earlier part may have left this animator enabled, as QteButton::Finish does, so it is
  // switched off again for each part.
  if (myAnimator) myAnimator->SetEnabled(false);
}

// Joins the name and the level, so "QteSliderTime" at difficulty 2 looks up "QteSliderTimeHard".
// If the difficulty is out of range or the key is missing, seconds keeps the value it came with,
// which lets the field defaults serve as fallbacks. Only the missing key is logged.
void QteElementBase::ReadSetting(std::string_view name, float& seconds) const {
  constexpr std::array kLevels{"Easy", "Medium", "Hard"};
  if (_difficulty < 0 || _difficulty >= std::ssize(kLevels)) return;
  const std::string key = fmt::format("{}{}", name, kLevels[_difficulty]);
  if (const float* value = Design().QteConfigMap.Find(key)) {
    seconds = *value;
  } else {
    GameLog::LogError("Missing quick-time event setting: " + key);
  }
}

// The button

void QteButton::Describe(Fields& fields) {
  QteElementBase::Describe(fields);
  FIELDS(fields, ClickColliderObject, circle, innerCircle, perfectCircle, glow, circleMaxScale, circleMinScale, sfx);
  METHODS(fields, onClickButton);
}

void QteButton::init(Ref<QteBlock> qteB, int difficulty) {
  QteElementBase::init(qteB, difficulty);
  HideAll();
  State = QteButtonStates::Idle;
  ReadSetting("QteCircleReductionTime", _reduceCircleTime);
  ReadSetting("QteCircleClickTime", _clickTime);
}

void QteButton::HideAll() {
  for (const auto& part : {ClickColliderObject, circle->object, innerCircle->object, glow, perfectCircle})
    part->SetActive(false);
}

void QteButton::startQte(int qteNumber) {
  QteElementBase::startQte(qteNumber);
  // Clears the glow and the perfect circle too, which stay hidden until OpenClickTime.
  HideAll();
  for (const auto& part : {ClickColliderObject, circle->object, innerCircle->object}) part->SetActive(true);
  // Puts the ring back to full size and start colour before the first update, since an earlier
  // part leaves it small.
  ShowCircle(0);
  State = QteButtonStates::ReduceCircle;
  _timer = 0;
}

void QteButton::internalUpdate(float dt) {
  if (State == QteButtonStates::ReduceCircle) {
    _timer += dt;
    // Checked before the division below, so progress stays under 1 and a time of zero goes
    // straight to the click window.
    if (_timer >= _reduceCircleTime) return OpenClickTime();
    ShowCircle(_timer / _reduceCircleTime);
  } else if (State == QteButtonStates::ClickTime) {
    _timer += dt;
    // The window closes without a tap, which counts as too late. Until then the glow shrinks with
    // the time left: 0.2 of 0.5 seconds gives a scale of 0.6.
    if (_timer >= _clickTime) return Finish(false);
    glow->scale = Vec3(1 - _timer / _clickTime);
  }
}

void QteButton::ShowCircle(float progress) {
  const float blend = InverseLerp(_qteBlock->circleColorChangeThreshold, 1, progress);
  circle->color = Mix(_qteBlock->circleStartColor, _qteBlock->circleEndColor, blend);
  innerCircle->color = circle->color.WithAlpha(std::min(2 * progress, 1.0f));
  circle->object->scale = Vec3(circleMaxScale - progress * (circleMaxScale - circleMinScale));
}

void QteButton::OpenClickTime() {
  circle->SetActive(false);
  innerCircle->SetActive(false);
  glow->SetActive(true);
  glow->scale = Vec3(1);
  perfectCircle->SetActive(true);
  State = QteButtonStates::ClickTime;
  if (buttonAnimator) buttonAnimator->SetTrigger("Alert");
  // The same timer now measures the click window, so it must restart from zero.
  _timer = 0;
}

// Ends the prompt for a tap or a timeout. It does not check that a prompt is running, so call it
// only while the ring shrinks or the click window is open.
void QteButton::Finish(bool success) {
  HideAll();
  if (success) {
    // The state still tells which phase the failure came in, so this choice must be made before
    // State becomes End.
    _qteBlock->ShowOnTimeFeedback();
  } else if (State == QteButtonStates::ReduceCircle) {
    _qteBlock->ShowTooEarlyBadFeedback();
  } else {
    _qteBlock->ShowTooLateBadFeedback();
  }
  State = QteButtonStates::End;
  _timer = 0;
  if (buttonAnimator) buttonAnimator->SetTrigger("End");
  if (myAnimator) {
    myAnimator->SetEnabled(true);
    myAnimator->SetTrigger(success ? "Success" : "Failed");
  }
  // Damage comes before onEndQte, which skips the block's closing animation if the damage has
  // stopped it.
  if (!success) _qteBlock->InflictLifeDamange();
  _qteBlock->onEndQte(_qteNumber, success);
  PlaySound(success ? AudioEventsType::QteSuccess : AudioEventsType::QteFailed);
  if (sfx != AudioEventsType::None) PlaySound(sfx);
}

// The slider

void QteSlider::Describe(Fields& fields) {
  QteElementBase::Describe(fields);
  FIELDS(fields, buttonSliderAnim, slider, feedback, feedbackGlow, feedbackAnimator, extraFeedback, sliderFill,
         maxSliderClickSeparation);
  METHODS(fields, onChangeSliderValue);
}

void QteSlider::init(Ref<QteBlock> qteB, int difficulty) {
  QteElementBase::init(qteB, difficulty);
  State = QteSliderStates::Idle;
  ShowPrompt(false);
  ReadSetting("QteSliderTime", _timeToMove);
}

void QteSlider::ShowPrompt(bool show) {
  slider->interactable = show;
  sliderFill->SetActive(show);
  feedback->SetActive(show);
  for (const auto& extra : extraFeedback) extra->SetActive(show);
}

void QteSlider::startQte(int qteNumber) {
  QteElementBase::startQte(qteNumber);
  // Resets the handle without raising a change, which onChangeSliderValue would otherwise take for
  // player input.
  slider->SetValueWithoutNotify(0);
  State = QteSliderStates::SlideTime;
  _lastSliderValue = 0;
  // Far enough back that the first change of a part can never look like the second of two in a
  // row.
  _lastSliderChangeFrame = -1000;
  _stateTimer = 0;
  if (buttonAnimator) {
    // Speed 0 holds the animation on its first frame. Finish sets it back to 1 and lets it play.
    buttonAnimator->speed = 0;
    buttonAnimator->PlayAt(buttonSliderAnim, 0);
  }
  ShowPrompt(true);
  feedbackGlow->scale = Vec3(1);
  feedbackAnimator->speed = 1;
}

void QteSlider::internalUpdate(float dt) {
  // Counts in every state and is not reset between parts, as only differences between counts
  // matter. It stands still while the block is paused.
  ++_frameCounter;
  if (State != QteSliderStates::SlideTime) return;
  _stateTimer += dt;
  if (_stateTimer >= _timeToMove) return Finish(false);
  // The glow narrows along x alone while the animation speeds up toward double. After 1 of 4
  // seconds the width is 0.75 and the speed 1.25.
  feedbackGlow->scale = {1 - _stateTimer / _timeToMove, 1, 1};
  feedbackAnimator->speed = 1 + _stateTimer / _timeToMove;
}

void QteSlider::onChangeSliderValue() {
  if (State != QteSliderStates::SlideTime) return;
  // The exchange stores the new value while handing back the old one, so delta is the change since
  // the last call.
  const float delta = slider->Value() - std::exchange(_lastSliderValue, slider->Value());
  // A jump from 0 to 0.5 exceeds the default 0.1 and puts the handle back at the start.
  if (delta > maxSliderClickSeparation) {
    slider->SetValue(0);
  } else if (delta > 0 && _frameCounter - _lastSliderChangeFrame == 1) {
    Finish(true);
  }
  _lastSliderChangeFrame = _frameCounter;
}

void QteSlider::Finish(bool success) {
  if (buttonAnimator) buttonAnimator->speed = 1;
  ShowPrompt(false);
  if (success) {
    _qteBlock->ShowOnTimeFeedback();
  } else {
    // Must precede onEndQte, as in the button, so that the block knows it has been stopped.
    _qteBlock->InflictLifeDamange();
    _qteBlock->ShowTooLateBadFeedback();
  }
  State = QteSliderStates::End;
  _qteBlock->onEndQte(_qteNumber, success);
  PlaySound(success ? AudioEventsType::QteSuccess : AudioEventsType::QteFailed);
}

}  // namespace game
