/*
 * Runs a level's clock and the effects around it: the spoken-out countdown, the dimming overlay
 * and the start screen's two layouts. The timer lowers its seconds each frame and sends them
 * through an event, from which the label redraws itself. The countdown is a queue of commands that
 * moves on when a word's tween ends. The overlay keeps one fade state and one clock, which Begin
 * resets and OnUpdate advances until the fade is done.
 */
#include "game/time_management/widgets/level_widgets.h"

#include "engine/animation/tween.h"
#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/time_management/widgets/progress.h"

namespace game::nursery {

namespace {

// One word of the countdown, which swells and fades.
class TweenCountdownCommand : public BaseCommand {
 public:
  TweenCountdownCommand(Ref<Text> label, std::string text) : gmText(label), countdownText(std::move(text)) {}

  void execute() override {
    constexpr float kStartScale = 0.6f, kTweenTime = 1;
    // The word before has faded the same label to nothing, so color and scale must be set back
    // before the new tweens start.
    gmText->color = Color::White();
    gmText->SetText(countdownText);
    gmText->object->scale = Vec3(kStartScale);
    Tween::Alpha(gmText->object, 0, kTweenTime);
    // Both tweens last equally long, so the end of this one also marks the end of the fade and
    // lets the queue go on.
    Tween::Scale(gmText->object, Vec3(1), kTweenTime).OnComplete(this, &TweenCountdownCommand::notifySuccess);
  }

 private:
  Ref<Text> gmText;
  std::string countdownText;
};

}  // namespace

void GameTimer::Init(float seconds) {
  _gameTime = seconds;
  NotifyChange();
}

void GameTimer::OnUpdate() {
  if (!isRunning || isPaused) return;
  // Held at 0 so that the next test can compare exactly: 0.01 s left and a frame of 0.016 s give
  // 0, not -0.006.
  _gameTime = std::max(_gameTime - Time().delta, 0.0f);
  if (_gameTime == 0) {
    // Stops before the handler runs, so a handler that calls StartTime again is not undone.
    StopTime();
    onTimeOut();
  }
  NotifyChange();
}

void UITimer::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, timer, text);
}

void UITimer::OnCreate() {
  // Rounds down, so 65.9 s reads "1:05", and the label shows "0:00" during the last second before
  // time runs out.
  timer->GetProvider().Add(this, [this](float seconds) { text->SetText(MinutesAndSeconds(FloorToInt(seconds))); });
}

void CountdownText::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, countDown);
}

void CountdownText::Init() {
  countDown->SetActive(true);
  // Drops words left from an earlier run, so Init can be called again.
  countdownCommandsQueue.clear();
  for (const std::string& word : std::vector<std::string>{"3", "2", "1", Translate("minigame/Countdown.Go")})
    countdownCommandsQueue.Push<TweenCountdownCommand>(countDown, word);
  countdownCommandsQueue.onComplete = {this, [this] {
                                         countDown->SetActive(false);
                                         onCountDownComplete();
                                       }};
  countdownCommandsQueue.startProccessing();
}

void UIShadowOverlay::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, animationTime, color, image, inAnimation, outAnimation);
}

// Does nothing while the overlay is shown or fading in. A fade-out under way is replaced by a
// fade-in that starts at the beginning of its curve.
void UIShadowOverlay::Show() {
  if (!IsActiveSelf() || fade == Fade::Out) Begin(Fade::In);
}

// Begin switches the object on, and with no fade set OnUpdate leaves the full strength alone.
void UIShadowOverlay::ShowImediate() {
  Begin(Fade::None);
  SetStrength(1);
}

void UIShadowOverlay::Hide() {
  if (IsActiveSelf() && fade != Fade::Out) Begin(Fade::Out);
}

void UIShadowOverlay::Begin(Fade kind) {
  SetActive(true);
  // The image stops catching taps as soon as a fade-out begins, not when it ends.
  image->raycastTarget = kind != Fade::Out;
  currentTime = 0;
  fade = kind;
}

// Scales the configured alpha rather than replacing it: an alpha of 0.6 at strength 0.5 gives 0.3.
void UIShadowOverlay::SetStrength(float strength) { image->color = color.WithAlpha(color.a * strength); }

void UIShadowOverlay::OnUpdate() {
  if (fade == Fade::None) return;
  currentTime += Time().delta;
  // Drawn before the end is tested, so the last frame lands on the curve's end. With an
  // animationTime of 0, Progress gives 1 and the fade ends in its first update.
  SetStrength(Clamp01((fade == Fade::In ? inAnimation : outAnimation).Evaluate(Progress(currentTime, animationTime))));
  if (currentTime < animationTime) return;
  if (fade == Fade::Out) SetActive(false);
  fade = Fade::None;
}

void EndlessRotate::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, rotateSpeed);
}

void TimeManagementLevelStartController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, timeManagementEnable, timeManagementDisable, rewardsPositionY, staffPositionY, difficultyHeaderColor);
  // A scene may leave these out, so each is tested before use.
  OPTIONAL_FIELDS(fields, difficultyHeader, rewardsPanel, staffPanel);
  METHODS(fields, SetView);
  fields.Method("AdjustPosition", this, &TimeManagementLevelStartController::AdjustOwnPanels);
}

void TimeManagementLevelStartController::SetView(bool isTimeManagement) {
  for (const auto& shown : timeManagementEnable) shown->SetActive(isTimeManagement);
  for (const auto& hidden : timeManagementDisable) hidden->SetActive(!isTimeManagement);
  if (isTimeManagement && difficultyHeader) difficultyHeader->color = difficultyHeaderColor;
}

// Moves the panels vertically only. Either may be null and is then skipped.
void TimeManagementLevelStartController::AdjustPosition(Ref<RectTransform> rewards, Ref<RectTransform> staff) const {
  if (rewards) rewards->SetAnchoredPosition({rewards->AnchoredPosition().x, rewardsPositionY});
  if (staff) staff->SetAnchoredPosition({staff->AnchoredPosition().x, staffPositionY});
}

}  // namespace game::nursery
