/*
 * Runs the interface of a surgery: it judges tool taps, takes life for mistakes, drives the
 * countdown and shows progress and messages. A tap starts in OperationHudButtonLogic, which
 * compares its tool with those the stage needs, and goes on to OperationHudLogic, which tells the
 * running part and releases the earlier button. Wrong tools and misplaced fingers both end in
 * InflictLifeDamage and share one time of the last mistake. Init has to come first, because the
 * tool, message and timeout code uses the scene it stores.
 */
#include "game/surgery/hud/operation_hud_logic.h"

#include "engine/animation/animator.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/ui/widgets.h"
#include "game/app_core/time/time_label_logic.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/store/data_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/hud/feedback_logic.h"
#include "game/surgery/hud/surgery_message_system_logic.h"
#include "game/surgery/hud/wound_helpers_logic.h"

namespace game {
namespace {

constexpr float kLockSafeTime = 0.15f;
// From this difficulty on, the needed tool no longer glows.
constexpr int kFirstDifficultyWithoutGlow = 3;

}  // namespace

void OperationHudButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, buttonType);
  METHODS(fields, OnButtonClick);
}

void OperationHudButtonLogic::Init(Ref<OperationHudLogic> hud, bool mustDisableTool) {
  _controller = hud;
  // Fetched before CancelHighlightedState, which sets a trigger on it.
  _anim = GetComponent<Animator>();
  CancelHighlightedState();
  if (mustDisableTool) SetActive(false);
}

void OperationHudButtonLogic::OnButtonClick() {
  const Ref<OperationStage> stage = _controller->CurrentStage();
  // The order matters: taps without a stage or during a pause don't start the lock, while a tap on
  // the tool already pressed does.
  if (!stage || _controller->IsPaused || !_controller->TryLockButtons() || _isPressed) return;
  _isPressed = true;

  const auto audio = AudioManager::Instance();
  const auto& needed = stage->CurrentNeededTool;
  // An empty list of needed tools accepts whichever tool is tapped.
  if (needed.empty() || Holds(needed, buttonType)) {
    stage->ShowCorrectToolMessage(buttonType);
    const bool beginner = BriefSceneController::MainThread() < _controller->MissionCapForFeedback;
    audio->PlaySFX(beginner ? AudioEventsType::ToolSelected : AudioEventsType::ButtonSelectHospital);
    _anim->SetTrigger(beginner ? "Pressed" : "Highlighted");
  } else {
    stage->ShowWrongToolMessage();
    _controller->woundHelperLogic->hideHelper(true);
    audio->PlaySFX(AudioEventsType::WrongToolSelected);
    _anim->SetTrigger("Negative");
    // A wrong tool costs life without regard to the cooldown, but nothing while the camera moves.
    if (!stage->isCameraMoving) _controller->InflictLifeDamage(false);
  }
  // A wrong tool is selected as well, so the stage switches to it in both cases.
  _controller->OnButtonClick(buttonType);
}

// Makes the button tappable again, since OnButtonClick ignores one that is still pressed.
void OperationHudButtonLogic::CancelHighlightedState() {
  _isPressed = false;
  _anim->SetTrigger("Normal");
}

void OperationHudLogic::Describe(Fields& fields) {
  SurgeryHudBase::Describe(fields);
  FIELDS(fields, woundHelperLogic, _buttons, _buttonsToolNames, _buttonsGlow, _toolsGroupObj, _qteAlert,
         _consumableHypothermyObj, myCanvas, _surgeryTimerLogic, _lifeMistakeCooldown, areaHeight, areaWidth16_9,
         areaWidth16_10, areaWidth4_3, progressStepPrefab, progressLinePrefab, progressStepsContainer,
         progressLinesContainer, slider, sliderAnimator, sliderProgress, sliderValue, sliderVerticalOffset,
         sliderVerticalLimit);
}

void OperationHudLogic::Init(Ref<BriefSceneController> scene) {
  _sceneController = scene;
  for (const auto& button : _buttons) button->Init(this, scene->IsToolUnavailable(button->buttonType));

  const auto& general = Design().GeneralDataMap;
  const int level = scene->DifficultyData->difficultylevel;
  const auto namesLimit = general.Get(GeneralDataEntriesId::OperationMaxDifficultyToShowToolNames);
  // Names show up to and including the limit: a limit of 3 covers levels 1 to 3. Without a limit
  // in the data they always show.
  for (const auto& name : _buttonsToolNames) name->SetActive(!namesLimit || namesLimit->intvalue >= level);
  for (const auto& part : {_lifeObject, _toolsGroupObj, _pauseButton, _qteAlert}) part->SetActive(false);
  if (const auto cap = general.Get(GeneralDataEntriesId::MissionCapForSurgeryFeedback))
    MissionCapForFeedback = cap->intvalue;
  _enableToolGlow = level < kFirstDifficultyWithoutGlow;
  woundHelperLogic->operationType = scene->GetOperationType();
}

// Life

void OperationHudLogic::InitLife(Ref<BriefSceneController> scene) {
  SurgeryHudBase::InitLife(scene);
  _toolsGroupObj->SetActive(true);
  IsPaused = false;
}

// Ignored mistakes return before the time is stored, so they don't prolong the cooldown. With 3
// seconds and a mistake at 10, one at 12 is free and one at 13 costs life. Damage without the
// cooldown still restarts it for later finger mistakes.
void OperationHudLogic::InflictLifeDamage(bool useCooldown) {
  const float now = Time().sinceSceneLoad;
  if (useCooldown && now - _lastMistakeTime < _lifeMistakeCooldown) return;
  _lastMistakeTime = now;
  Damage();
}

void OperationHudLogic::operationMistake(Vec2 fingerPos) {
  if (isInMistakeArea(fingerPos)) InflictLifeDamage(true);
}

bool OperationHudLogic::isInMistakeArea(Vec2 fingerPos) const {
  // Measured each time, because a window can change its shape.
  const Vec2 screen = Screen::Size();
  const float ratio = screen.x / screen.y;
  // The thresholds sit just below 16:9 (1.78) and 16:10 (1.6), so rounding in the screen size
  // doesn't pick the wrong width. Narrower screens use the 4:3 value.
  const float areaWidth = ratio >= 1.75f ? areaWidth16_9 : ratio >= 1.58f ? areaWidth16_10 : areaWidth4_3;
  const Vec2 place = fingerPos / screen;
  // Beyond areaHeight the full width counts. With the defaults on 16:9, x = 0.1 is outside the
  // area at y = 0.5 but inside at y = 0.7.
  return place.y > areaHeight || (place.x > areaWidth && place.x < 1 - areaWidth);
}

// Time

void OperationHudLogic::StartTimer(Ref<BriefSceneController> scene) {
  _surgeryTimerLogic->Init(scene->operationTime, _timeBar, {}, {this, &OperationHudLogic::finishTime},
                           {this, &OperationHudLogic::startTimeOut});
}

void OperationHudLogic::PauseTimer(bool justClock) {
  _surgeryTimerLogic->Pause();
  // IsPaused makes the tool buttons ignore taps; a clock-only pause leaves it as it was.
  if (!justClock) IsPaused = true;
}

// Clears IsPaused whichever way the timer was paused.
void OperationHudLogic::ResumeTimer() {
  IsPaused = false;
  _surgeryTimerLogic->Resume();
}

float OperationHudLogic::getRemainingTime() const { return _surgeryTimerLogic->getRemainingTime(); }

void OperationHudLogic::finishTime() {
  _lifeAnimator->SetBool("IsTimeOut", false);
  _sceneController->ShowFailOperationScreen();
}

void OperationHudLogic::startTimeOut() {
  _lifeAnimator->SetTrigger("StartTimeOut");
  _lifeAnimator->SetBool("IsTimeOut", true);
  _sceneController->PlayWarningMusic();
}

// Tools

Ref<OperationStage> OperationHudLogic::CurrentStage() const {
  const auto part = _sceneController ? _sceneController->operationController : nullptr;
  return part ? part->CurrentOperationStage : nullptr;
}

bool OperationHudLogic::TryLockButtons() {
  if (Time().sinceSceneLoad < _buttonsLockedUntil) return false;
  _buttonsLockedUntil = Time().sinceSceneLoad + kLockSafeTime;
  return true;
}

// Uses operationController unchecked, so a part must be running; the button makes sure of it
// through CurrentStage.
void OperationHudLogic::OnButtonClick(OperationToolEntries tool) {
  SetToolGlow(tool, true, false);
  _sceneController->operationController->changedTool(tool);
  const OperationToolEntries previous = std::exchange(_lastToolSelected, tool);
  for (const auto& button : _buttons) {
    // Tapping the same tool again must not release it, hence the second test.
    if (button->buttonType == previous && previous != tool) button->CancelHighlightedState();
  }
}

void OperationHudLogic::SetToolGlow(OperationToolEntries tool, bool forced, bool active) {
  const auto index = static_cast<size_t>(tool);
  // The tool's enum value is the index, so _buttonsGlow must be in enum order; values past its end
  // are ignored. Forced calls work even at difficulties without glow, which lets OnButtonClick
  // always switch one off.
  if ((forced || _enableToolGlow) && index < _buttonsGlow.size()) _buttonsGlow[index]->SetActive(active);
}

void OperationHudLogic::ResetToolGlows() {
  for (const auto& glow : _buttonsGlow) glow->SetActive(false);
}

// Leaves _lastToolSelected alone, so only the buttons forget the choice and the same tool can be
// tapped again.
void OperationHudLogic::CleanSelectedButtons() {
  for (const auto& button : _buttons) button->CancelHighlightedState();
}

// Progress

void OperationHudLogic::setProgressSteps(int count) {
  while (std::ssize(progressSteps) < count) {
    progressSteps.push_back(Instantiate(progressStepPrefab, progressStepsContainer));
    progressStepsSucceed.push_back(
        progressSteps.back()->GetComponentInChildren<Animator>(Search::IncludeInactive)->object);
    progressLines.push_back(Instantiate(progressLinePrefab, progressLinesContainer));
  }
  for (int i = 0; i < std::ssize(progressSteps); ++i) {
    progressSteps[i]->SetActive(i < count);
    // Lines join neighbouring steps, so 4 steps show 3 lines.
    progressLines[i]->SetActive(i < count - 1);
    progressStepsSucceed[i]->SetActive(false);
  }
  _currentProgress = 0;
}

void OperationHudLogic::succeedProgressStep() {
  // The check tolerates more successes than there are steps.
  if (_currentProgress < progressStepsSucceed.size()) progressStepsSucceed[_currentProgress]->SetActive(true);
  ++_currentProgress;
}

Vec2 OperationHudLogic::ScreenToHud(Vec2 screen) const {
  const Vec2 centre = mainCamera ? mainCamera->PixelRect().Center() : Screen::Size() / 2.0f;
  // Scales the offset from the centre to canvas units: on a 1000 by 500 screen with an 800 by 400
  // canvas, the point (750, 250) becomes (200, 0).
  return (screen - centre) / Screen::Size() * RectOf(myCanvas)->Size();
}

void OperationHudLogic::changeWoundRatio(float value, Vec2 fingerPos) {
  sliderProgress->fillAmount = value;
  // Truncation keeps 100% for a finished wound: 0.999 still reads 99%.
  sliderValue->SetText(fmt::format("{}%", TruncateToInt(value * 100)));
  const Vec2 place = ScreenToHud(fingerPos);
  slider->SetAnchoredPosition(
      {place.x, std::min(place.y + sliderVerticalOffset, static_cast<float>(sliderVerticalLimit))});
  sliderAnimator->SetTrigger("Start");
}

// Messages and feedback

void OperationHudLogic::showMessage(const std::string& id) {
  // Both an empty id and the text NONE stand for no message.
  if (!id.empty() && id != "NONE") _sceneController->SurgeryMessageLogic->QueueMessage(id);
}

void OperationHudLogic::hideMessage() { _sceneController->SurgeryMessageLogic->ForceCloseMessage(); }

void OperationHudLogic::ShowGoodFeedback() { _feedbackLogic->ShowGoodFeedback(); }

void OperationHudLogic::ShowBadFeedback() { _feedbackLogic->ShowBadFeedback(); }

void OperationHudLogic::ShowEndlessFeedback() { _feedbackLogic->ShowEndlessBadFeedback(); }

void OperationHudLogic::ActivateConsumableFeedback(ConsumableType type, bool on) {
  if (type == ConsumableType::Hypothermy) _consumableHypothermyObj->SetActive(on);
}

// Stops only the animator, so the alert stays visible and frozen until resumeQteAlert, unlike
// hideQteAlert.
void OperationHudLogic::pauseQteAlert() { _qteAlert->GetComponent<Animator>()->SetEnabled(false); }

void OperationHudLogic::resumeQteAlert() { _qteAlert->GetComponent<Animator>()->SetEnabled(true); }

}  // namespace game
