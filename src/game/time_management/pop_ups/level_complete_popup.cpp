/*
 * Presents the results of a finished level as a queue of animated commands. `Init` pushes a
 * count-up for each figure and then the goal's bar, `OnAnimationEnded` starts the queue once the
 * panel has unfolded, and `OnUpdate` drives it. Each command reports its own end through
 * `notifySuccess`, and the bar also calls `PlayStar` on arrival. `Init` has to come before the
 * panel is shown, since it supplies the particle manager that the end of the unfolding uses.
 */
#include "game/time_management/pop_ups/level_complete_popup.h"

#include "engine/graphics/particle_system.h"
#include "engine/ui/text.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/items/resources.h"
#include "game/time_management/widgets/progress.h"

namespace game::nursery {

namespace {

// Counts a label up from 0, at a speed but within a longest time.
class LevelCompleteCountUpCommand : public BaseCommand, public IUpdateCommand {
 public:
  using Wording = std::function<std::string(int)>;

  // The time is the distance divided by the speed, cut off at `longest`. With 0.3 and 20, a count
  // of 4 takes 0.2 seconds, and counts from 6 upwards all take 0.3.
  LevelCompleteCountUpCommand(
      int end, Ref<Text> label, float longest, float speed,
      Wording text = [](int value) { return std::to_string(value); })
      : textField(label),
        wording(std::move(text)),
        valueDifference(static_cast<float>(end)),
        duration(std::min(longest, std::abs(valueDifference) / speed)) {
    // Written on construction, so a figure that is still waiting for its turn already reads as
    // zero.
    textField->SetText(wording(0));
  }

  void execute() override { timePassed = 0; }

  void Update() override {
    timePassed += Time().delta;
    // Halves round to the even neighbour: 2.5 shows as 2 and 3.5 as 4.
    textField->SetText(wording(RoundHalfEvenToInt(Progress(timePassed, duration) * valueDifference)));
    // A count to 0 has a duration of 0, so it succeeds on its first update.
    if (timePassed >= duration) notifySuccess();
  }

 private:
  Ref<Text> textField;
  Wording wording;
  // The order matters: members are initialised as declared, and `duration` is computed from
  // `valueDifference`.
  float valueDifference, duration;
  float timePassed = 0;
};

// Moves the goal's bar from the earlier total to the new one.
class LevelCompleteAnimateProgressBarCommand : public BaseCommand, public IUpdateCommand {
 public:
  // Puts the bar and the label at the earlier total as soon as the command is built, before its
  // turn in the queue comes.
  LevelCompleteAnimateProgressBarCommand(const ScoreData& score, Ref<AnimatedSlider> bar, Ref<Text> label,
                                         Action arrived)
      : initialValue(score.initialLevelScore),
        finalValue(score.levelFinalScore()),
        goal(score.levelGoalScore),
        slider(bar),
        textField(label),
        onArrived(arrived) {
    slider->SetValue(ShareOf(initialValue));
    ShowValue(initialValue);
  }

  void execute() override {
    // With nothing to move, the command succeeds at once and `onArrived` is not called, so no star
    // plays.
    if (slider->Value() == ShareOf(finalValue) || initialValue == finalValue) return notifySuccess();
    slider->AnimateValue(ShareOf(finalValue));
  }

  void Update() override {
    // On the way, the label follows the bar's own position: at 0.5 with a goal of 200 it reads
    // 100/200. The comparison allows for rounding, as the bar's float need not hit the target
    // exactly.
    if (!Approximately(slider->Value(), ShareOf(finalValue)))
      return ShowValue(FloorToInt(slider->Value() * static_cast<float>(goal)));
    // The exact total is written at the end, because the floored product could come out one short.
    ShowValue(finalValue);
    onArrived();
    notifySuccess();
  }

 private:
  float ShareOf(int value) const { return Progress(static_cast<float>(value), static_cast<float>(goal)); }
  void ShowValue(int value) const { textField->SetText(fmt::format("{}/{}", value, goal)); }

  int initialValue, finalValue, goal;
  Ref<AnimatedSlider> slider;
  Ref<Text> textField;
  Action onArrived;
};

}  // namespace

void TimeManagementLevelCompletePopup::Describe(Fields& fields) {
  ScalingPanel::Describe(fields);
  FIELDS(fields, leftConfetti, rightConfetti, confettiScale, pawObject, scoreValueText, timeBonusValueText,
         difficultyBonusValueText, requestCompletedText, remainingTimeText, finalScoreValueText, customersCountHappy,
         customersCountSad, customersCountAngry, scoreProgressSlider, scoreProgressSliderText);
  METHODS(fields, Close);
}

void TimeManagementLevelCompletePopup::Init(const ScoreData& score, Ref<TMVFXParticleManager> vfxManager) {
  using CountUp = LevelCompleteCountUpCommand;
  tmVFXManager = vfxManager;
  difficultyBonusValueText->SetText(fmt::format("x{}", score.difficultyMultiplier));
  animations.Push<CountUp>(score.perfectSucceedRequests, customersCountHappy, 0.3f, 20);
  animations.Push<CountUp>(score.notPerfectSucceedRequests(), customersCountSad, 0.3f, 20);
  animations.Push<CountUp>(score.failedRequests(), customersCountAngry, 0.3f, 20);
  animations.Push<CountUp>(score.requestsScore, scoreValueText, 0.8f, 20);
  animations.Push<CountUp>(score.timeBonusScore, timeBonusValueText, 0.8f, 20);
  // The wording takes its own copy of the total, since it is called after `Init` has returned and
  // `score` is only a reference.
  animations.Push<CountUp>(score.finishedRequests, requestCompletedText, 0.8f, 20,
                           [total = score.totalRequests](int value) { return fmt::format("{}/{}", value, total); });
  // At a speed of 60, a value of 30 takes 0.5 seconds, and values from 48 upwards take the full
  // 0.8.
  animations.Push<CountUp>(score.remainingTime, remainingTimeText, 0.8f, 60, MinutesAndSeconds);
  animations.Push<CountUp>(score.finalScore(), finalScoreValueText, 0.8f, 40);
  animations.Push<LevelCompleteAnimateProgressBarCommand>(score, scoreProgressSlider, scoreProgressSliderText,
                                                          Action(this, &TimeManagementLevelCompletePopup::PlayStar));
}

void TimeManagementLevelCompletePopup::Close() {
  // A second call while the panel folds away would start the hide curve again from its beginning.
  // The flag is not reset, so an instance closes once.
  if (isClosing) return;
  isClosing = true;
  StartHiding();
}

void TimeManagementLevelCompletePopup::OnUpdate() {
  // The base goes first: it may call `OnAnimationEnded`, which starts the queue just before the
  // queue's own update.
  ScalingPanel::OnUpdate();
  animations.Update();
}

void TimeManagementLevelCompletePopup::OnAnimationEnded(bool open) {
  // The confetti is placed at the end of both the unfolding and the folding. Only the start of the
  // queue depends on `open`.
  for (const auto& anchor : {leftConfetti, rightConfetti}) {
    tmVFXManager->SetParticleAtObjectPosition(tmVFXManager->bigConfettiVFXPrefab, anchor, false, true)->object->scale =
        Vec3(confettiScale);
  }
  if (open) animations.startProccessing();
}

// Handed to the bar's command in `Init` as its `onArrived`.
void TimeManagementLevelCompletePopup::PlayStar() {
  TMAudioManager::PlaySFX(AudioEventsType::StarAchieved);
  tmVFXManager->SetParticleAtObjectPosition(tmVFXManager->achieveStarVFXPrefab, pawObject, false, false);
  tmVFXManager->SetParticleAtObjectPosition(tmVFXManager->smallConfettiVFXPrefab, pawObject, false, true);
}

}  // namespace game::nursery
