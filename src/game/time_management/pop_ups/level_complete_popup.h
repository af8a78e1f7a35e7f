/*
 * Declares the pop-up that presents a level's results. Its owner calls `Init` and then `Show`, and
 * can poll `IsCounting` to learn when the presentation is over.
 */
#pragma once

#include "game/app_core/widgets/animated_controls.h"
#include "game/time_management/commands/commands.h"
#include "game/time_management/level/score_data.h"
#include "game/time_management/pop_ups/scaling_panel.h"

namespace engine {
class Text;
}  // namespace engine

namespace game::nursery {

class TMVFXParticleManager;

// Counts up the figures of a finished level, and fills the bar of the mission's goal.
class TimeManagementLevelCompletePopup : public ScalingPanel {
 public:
  void Describe(Fields& fields) override;
  void Init(const ScoreData& score, Ref<TMVFXParticleManager> vfxManager);
  void Show() { StartShowing(); }
  void Close();
  // The queue starts only when the unfolding ends, so without `IsAnimating` this would answer
  // false while the panel is still opening. It is also true while the panel folds away.
  bool IsCounting() const { return IsAnimating() || animations.isProccessing(); }

 private:
  void OnUpdate() override;
  void OnAnimationEnded(bool open) override;
  void PlayStar();

  Ref<Object> leftConfetti, rightConfetti, pawObject;
  // Applied equally to all three axes of the side confetti.
  float confettiScale = 1;
  Ref<Text> scoreValueText, timeBonusValueText, difficultyBonusValueText, requestCompletedText, remainingTimeText,
      finalScoreValueText, customersCountHappy, customersCountSad, customersCountAngry, scoreProgressSliderText;
  Ref<AnimatedSlider> scoreProgressSlider;
  Ref<TMVFXParticleManager> tmVFXManager;
  CommandQueue animations;
  // Set by the first `Close`, which makes later calls do nothing.
  bool isClosing = false;
};

}  // namespace game::nursery
