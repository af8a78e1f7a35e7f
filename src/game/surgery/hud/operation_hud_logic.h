#pragma once

#include "game/surgery/hud/surgery_hud_base.h"
#include "game/surgery/surgery_types.h"

namespace engine {
class Camera;
class Canvas;
class RectTransform;
class Text;
}  // namespace engine

namespace game {

class GameTimeLabelLogic;
class OperationHudLogic;
class OperationStage;
class WoundHelpersLogic;
enum class ConsumableType;

// The button of one tool.
class OperationHudButtonLogic : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(Ref<OperationHudLogic> hud, bool mustDisableTool);
  void OnButtonClick();
  void CancelHighlightedState();

  OperationToolEntries buttonType = OperationToolEntries::MAX;

 private:
  Ref<OperationHudLogic> _controller;
  Ref<Animator> _anim;
  bool _isPressed = false;
};

// The interface over a running part. It owns the surgery's life and countdown, and decides what costs life.
class OperationHudLogic : public SurgeryHudBase {
 public:
  void Describe(Fields& fields) override;

  void Init(Ref<BriefSceneController> scene);
  void InitLife(Ref<BriefSceneController> scene) override;

  void InflictLifeDamage(bool useCooldown);
  void operationMistake(Vec2 fingerPos);
  // False in the side strips that hold the tool buttons.
  bool isInMistakeArea(Vec2 fingerPos) const;
  // Starts the damage cooldown again.
  void operationChangeState() { _lastMistakeTime = Time().sinceSceneLoad; }

  void StartTimer(Ref<BriefSceneController> scene);
  // Unless `justClock`, it also freezes the stage.
  void PauseTimer(bool justClock);
  void ResumeTimer();
  float getRemainingTime() const;

  // False for a moment after any tool was tapped, and otherwise starts that moment.
  bool TryLockButtons();
  void OnButtonClick(OperationToolEntries tool);
  void SetToolGlow(OperationToolEntries tool, bool forced, bool active);
  void ResetToolGlows();
  void CleanSelectedButtons();

  void setProgressSteps(int count);
  void succeedProgressStep();
  void changeWoundRatio(float value, Vec2 fingerPos);

  void showMessage(const std::string& id);
  void hideMessage();
  void ShowGoodFeedback();
  void ShowBadFeedback();
  void ShowEndlessFeedback();
  void ActivateConsumableFeedback(ConsumableType type, bool on);
  void showQteAlert() { _qteAlert->SetActive(true); }
  void hideQteAlert() { _qteAlert->SetActive(false); }
  void pauseQteAlert();
  void resumeQteAlert();

  // A screen point, measured from the centre of the HUD.
  Vec2 ScreenToHud(Vec2 screen) const;
  Ref<OperationStage> CurrentStage() const;

  Ref<Camera> mainCamera;
  Ref<WoundHelpersLogic> woundHelperLogic;
  bool IsPaused = false;
  // The story step up to which choices are confirmed loudly.
  int MissionCapForFeedback = 0;

 private:
  void finishTime();
  void startTimeOut();

  std::vector<Ref<OperationHudButtonLogic>> _buttons;
  std::vector<Ref<Object>> _buttonsToolNames;
  std::vector<Ref<Object>> _buttonsGlow;
  Ref<Object> _toolsGroupObj;
  Ref<Object> _qteAlert;
  Ref<Object> _consumableHypothermyObj;
  Ref<Canvas> myCanvas;
  Ref<GameTimeLabelLogic> _surgeryTimerLogic;
  float _lifeMistakeCooldown = 3;
  float areaHeight = 0.65f;
  float areaWidth16_9 = 0.16f;
  float areaWidth16_10 = 0.165f;
  float areaWidth4_3 = 0.2f;

  Template progressStepPrefab, progressLinePrefab;
  Ref<Object> progressStepsContainer, progressLinesContainer;
  std::vector<Ref<Object>> progressSteps, progressLines, progressStepsSucceed;
  size_t _currentProgress = 0;

  Ref<RectTransform> slider;
  Ref<Animator> sliderAnimator;
  Ref<Image> sliderProgress;
  Ref<Text> sliderValue;
  float sliderVerticalOffset = 80;
  int sliderVerticalLimit = 290;

  float _lastMistakeTime = 0;
  float _buttonsLockedUntil = 0;
  OperationToolEntries _lastToolSelected = OperationToolEntries::MAX;
  bool _enableToolGlow = false;
};

}  // namespace game
