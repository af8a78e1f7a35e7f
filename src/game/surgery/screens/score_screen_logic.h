/*
 * Declares the component that shows one surgery's result as pairs of texts, a measured value
 * beside its final value, together with banners, particles and the player's rank. Init hands over
 * the scene controller, and ShowScoreScreen hands over the surgery's data with the flags that
 * describe how it went. The remaining public methods serve the buttons, the menu and the skipping
 * of the animation.
 */
#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace engine {
// Declarations are enough here because the header only keeps Ref handles to these types; a source
// file that uses their members needs the full headers.
class Animator;
class Canvas;
class Text;
}  // namespace engine

namespace game {

class BriefSceneController;
class ElementsToDeactivateByMainThread;
class PlayerRankView;
// A shared_ptr may point to an incomplete type, so the data's header isn't needed by those who
// include this one.
struct ProfileSurgeryData;

// Counts up the score of a surgery, and leads back to the hospital.
class ScoreScreenLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(Ref<BriefSceneController> controller);
  void ShowScoreScreen(std::shared_ptr<ProfileSurgeryData> data, bool hasUnlockedContent, bool isGrindingSurgery,
                       bool insuranceEffect, bool campaignEffect, bool didRageQuit);
  // While the numbers run it only skips them.
  void OnGoToHospital();
  void OnPlayAgainButton();
  void ExecuteAnimationSkip();
  void ToggleMenu(bool on);
  bool CanvasActive() const;
  Ref<PlayerRankView> GetPlayerRankView() const { return _playerRankView; }

 protected:
  void OnUpdate() override;

 private:
  void StartCountUps();
  void SendTutorialStep() const;

  Ref<Animator> _scoreAnimator;
  Ref<Object> scoreScreenObj;
  Ref<Canvas> scoreScreenCanvas;
  Ref<Object> playAgainButtonObj;
  // What was left or done, and the points that it gives.
  Ref<Text> hrmValue, timeValue, mistakesValue;
  Ref<Text> hrmFinalValue, timeFinalValue, mistakesFinalValue;
  Ref<Text> scoringValue, scoringFinalValue, reputationValue, reputationVFXValue;
  std::vector<Ref<Object>> _successParticleSystemParent, _failureParticleSystemParent;
  Ref<Object> _successBanner, _failureBanner;
  Ref<Text> _playerNameText, _currentTimeText;
  Ref<PlayerRankView> _playerRankView;
  std::string _difficultyTitle;
  Ref<Text> difficultyText, _difficultyValueText;
  Ref<Object> _consumableInsuranceObj, _consumableCampaignObj;
  Ref<Object> _reputationBoostTextEffect;
  bool _playSurgeryCompletedSFX = true;
  std::vector<Ref<ElementsToDeactivateByMainThread>> _elementsToDeactivate;
  float _textAnimationDuration = 1, _textInitialDelay = 1;
  float _timePointsDelay = 1, _lifePointsDelay = 1, _errorPointsDelay = 1, _scoringPointsDelay = 1;
  float _finalScorePointsDelay = 1, _reputationPointsDelay = 1, _finalInteractionDelay = 1;

  Ref<BriefSceneController> _sceneController;
  // Shared ownership keeps the data alive for as long as this field points to it, even after the
  // caller lets go of its own pointer.
  std::shared_ptr<ProfileSurgeryData> _surgeryData;
  bool _mustShowUnlockedScreen = false;
  RoutineHandle _animation;
  DateTime _tutorialStepStartTime;
};

}  // namespace game
