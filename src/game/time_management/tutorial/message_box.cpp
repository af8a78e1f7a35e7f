/*
 * Plays the tutorial message box as a queue of small commands that the component's update
 * advances. Init stores the text and options and has to come before Show, because it also measures
 * the background. Show slides the box in, unfolds the background and types the text, and only then
 * offers the button. Hide folds and slides it out in the opposite order and raises onHidden at the
 * end.
 */
#include "game/time_management/tutorial/message_box.h"

#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/ui/rect_transform.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/time_management/widgets/progress.h"

namespace game::nursery {

namespace {

// Moves a pair of numbers in a straight line, there when entering and back when leaving.
class GlideCommand : public BaseCommand, public IUpdateCommand {
 public:
  // Entering runs from out to in; leaving swaps the two ends.
  GlideCommand(Ref<RectTransform> rect, Vec2 out, Vec2 in, bool enterAnimation, float seconds)
      : target(rect), from(enterAnimation ? out : in), to(enterAnimation ? in : out), duration(seconds) {}

  bool isValid() override { return bool(target); }

  void execute() override {
    target->SetActive(true);
    // Sets the starting value at once, so the target is not seen at its old one before the first
    // update.
    Apply(from);
  }

  void Update() override {
    elapsed += Time().delta;
    Apply(Lerp(from, to, Progress(elapsed, duration)));
    if (elapsed >= duration) notifySuccess();
  }

 protected:
  virtual void Apply(Vec2 value) = 0;

  Ref<RectTransform> target;

 private:
  Vec2 from, to;
  float duration;
  float elapsed = 0;
};

class TMessageBoxMoveBoxCommand : public GlideCommand {
 public:
  // Only x changes, between 1104 and 64. The resting place (64, 128) is repeated in Show, so the
  // two have to be changed together.
  TMessageBoxMoveBoxCommand(Ref<RectTransform> box, bool enterAnimation)
      : GlideCommand(box, {1104, 128}, {64, 128}, enterAnimation, 0.7f) {}

 private:
  void Apply(Vec2 value) override { target->SetAnchoredPosition(value); }
};

class TMessageBoxScaleBackgroundCommand : public GlideCommand {
 public:
  TMessageBoxScaleBackgroundCommand(Ref<RectTransform> background, Vec2 originalSize, bool enterAnimation)
      : GlideCommand(background, {250, 60}, originalSize, enterAnimation, 0.25f) {}

 private:
  void Apply(Vec2 value) override { target->SetSize(value); }
};

class TMessageBoxTextAnimationCommand : public BaseCommand {
 public:
  explicit TMessageBoxTextAnimationCommand(Ref<GameFactory::TextTypewriteEffect> typewriter) : text(typewriter) {}

  bool isValid() override { return bool(text); }

  void execute() override {
    text->SetActive(true);
    // Subscribed before the start, so that a text which completes at once is not missed.
    text->onComplete.Add(this, &TMessageBoxTextAnimationCommand::notifySuccess);
    text->StartAnimate();
  }

  // The text field is shared by all messages; a subscription left behind would notify this step
  // when a later text completes.
  void preNotifyClean() override { text->onComplete.RemoveAll(this); }

 private:
  Ref<GameFactory::TextTypewriteEffect> text;
};

}  // namespace

void UITutorialMessageBox::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, background, textField, buttonContinue, fullTextSize, withButtonTextSize);
  METHODS(fields, OnContinueClicked);
}

void UITutorialMessageBox::Init(const std::string& text, bool withContinue, bool mayHide) {
  // Zero means not measured yet. The size is taken only once, since the closing animation leaves
  // the background at 250 by 60 and a new measurement would record that.
  if (originalSize == Vec2(0)) {
    SetActive(true);
    originalSize = background->Size();
  }
  // The narrower width leaves room for the button.
  RectOf(textField)->SetWidth(withContinue ? withButtonTextSize : fullTextSize);
  textField->SetText(Format(Translate(text), ProfileManager::Instance() ? Profile().PlayerName : "Player"), false);
  HideElements();
  showContinue = withContinue;
  allowHide = mayHide;
}

void UITutorialMessageBox::HideElements() {
  background->SetActive(false);
  textField->SetActive(false);
  buttonContinue->SetActive(false);
}

void UITutorialMessageBox::Show() {
  // Drops what is left of an earlier message, such as a closing animation still under way.
  animationQueue.clear();
  SetActive(true);
  HideElements();
  if (isShown) {
    // The message before may have been replaced while the box was still on its way in.
    GetComponent<RectTransform>()->SetAnchoredPosition({64, 128});
    background->SetActive(true);
    // The unfolding may have been cut short too, so the full size is set directly.
    background->SetSize(originalSize);
  } else {
    animationQueue.Push<TMessageBoxMoveBoxCommand>(GetComponent<RectTransform>(), true);
    animationQueue.Push<TMessageBoxScaleBackgroundCommand>(background, originalSize, true);
  }
  isShown = true;
  animationQueue.Push<TMessageBoxTextAnimationCommand>(textField);
  // Assigning replaces the handler that Hide may have left, which would switch the box off.
  animationQueue.onComplete = {this, [this] { buttonContinue->SetActive(showContinue); }};
  animationQueue.startProccessing();
}

void UITutorialMessageBox::Hide() {
  if (!allowHide) return onHiddenSkiped();
  // Cleared as the closing starts, so a Show during it plays the whole entrance again.
  isShown = false;
  HideElements();
  animationQueue.clear();
  // The command switches the background on again to fold it, hence the second hiding when it
  // succeeds.
  animationQueue.Push<TMessageBoxScaleBackgroundCommand>(background, originalSize, false)->onSuccess.Add(this, [this] {
    background->SetActive(false);
  });
  animationQueue.Push<TMessageBoxMoveBoxCommand>(GetComponent<RectTransform>(), false);
  animationQueue.onComplete = {this, [this] {
                                 // The box is switched off before the event, so a listener can
                                 // show the next message at once.
                                 SetActive(false);
                                 onHidden();
                               }};
  animationQueue.startProccessing();
}

void UITutorialMessageBox::Dismiss() {
  if (!isShown) return;
  allowHide = true;
  Hide();
}

void UITutorialMessageBox::OnContinueClicked() {
  // Hide switches the button off first, so a second click cannot restart the closing.
  if (buttonContinue->IsActiveSelf()) Hide();
}

}  // namespace game::nursery
