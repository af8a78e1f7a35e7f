/*
 * Runs one block of timed prompts as a state machine: fade in, an optional countdown, play, fade
 * out. While playing, a single timer in OnUpdate decides when StartNextPart moves to the next
 * entry of qteParts. The elements report back through onEndQte and InflictLifeDamange, which set
 * that timer again or stop the block. Both init and the surgery controller it stores are needed
 * before anything else here is called.
 */
#include "game/surgery/qte/qte_block.h"

#include "engine/animation/animator.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/operation_qte_hud_logic.h"
#include "game/surgery/qte/qte_elements.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

// Pairs animators with states by index and stops at the shorter list, so three animators with two
// states play two animations. None as the sound plays nothing.
void Play(const std::vector<Ref<Animator>>& animators, const std::vector<std::string>& states, AudioEventsType sound) {
  for (size_t i = 0; i < std::min(animators.size(), states.size()); ++i) animators[i]->PlayAt(states[i], 0);
  if (sound != AudioEventsType::None) PlaySound(sound);
}

}  // namespace

void QteBlock::QtePart::Describe(Fields& fields) {
  FIELDS(fields, qte, timePerDifficulty, endQteAnimator, endQteAnimationName, endAnimationTime, endQteSfx,
         endCorrectMessage, endFailedMessage, startVodOdo);
}

void QteBlock::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, startAnimators, startAnimationNames, startSfx, startMessage, endAnimators, endAnimationNames, endSfx,
         endMessage, startWaitTime, endWaitTime, circleStartColor, circleEndColor, circleColorChangeThreshold, qteParts,
         difficulty);
  METHODS(fields, onTestButtonPress);
}

Ref<OperationQteHudLogic> QteBlock::Hud() const { return _surgeryController->QteHudLogic; }

void QteBlock::init(Ref<SurgeryController> controller, Ref<BriefSceneController> scene, bool isFirstQte) {
  _surgeryController = controller;
  _sceneController = scene;
  _isFirstQte = isFirstQte;
  State = QteStates::FadeIn;
  Paused = false;
  // The fade runs as a routine beside OnUpdate, which does nothing until the state becomes
  // Playing.
  StartRoutine(FadeIn());

  // Folds six levels into three difficulties by integer division: 1 and 2 give 0, 3 and 4 give 1,
  // 5 and 6 give 2. A level outside that range leaves difficulty as it was.
  if (const int level = scene->getDifficulty(); level >= 1 && level <= 6) difficulty = (level - 1) / 2;
  _uniqueQte.clear();
  for (const QtePart& part : qteParts) {
    // An element that plays several parts is set up once. For parts A, B, A the list holds A and
    // B. A second entry would make OnUpdate advance A twice a frame, at double speed.
    if (Holds(_uniqueQte, part.qte)) continue;
    _uniqueQte.push_back(part.qte);
    part.qte->SetActive(true);
    part.qte->init(this, difficulty);
  }
  Play(startAnimators, startAnimationNames, startSfx);
  controller->showMessage(startMessage);
}

Routine QteBlock::FadeBlackOut(float from, float to) {
  const float fadeTime = _sceneController->QteFadeTime;
  // A pause holds the loop at its current alpha, because the timer gains nothing while Paused is
  // set, even if the fade time has already passed.
  for (float timer = 0; timer < fadeTime || Paused; timer += Paused ? 0 : Time().delta) {
    Hud()->setBlackOutAlpha(Lerp(from, to, EaseOutFraction(Clamp01(timer / fadeTime))));
    co_await NextFrame();
  }
  // The last step in the loop falls short of the end, so the exact target is set here.
  Hud()->setBlackOutAlpha(to);
}

Routine QteBlock::FadeIn() {
  co_await FadeBlackOut(1, 0);
  // Later blocks go straight to play. The first one stays paused in Countdown until resume is
  // called.
  if (!_isFirstQte) co_return startPlaying();
  State = QteStates::Countdown;
  _sceneController->showCountdown();
  pause();
}

// Only a resume from Countdown starts play. From the other states it just lifts the pause, so a
// running part keeps its step and timer.
void QteBlock::resume() {
  Paused = false;
  if (State == QteStates::Countdown) startPlaying();
}

void QteBlock::startPlaying() {
  State = QteStates::Playing;
  // StartNextPart increments before it reads, so -1 makes part 0 the first, once startWaitTime has
  // run out.
  _currentQteStep = -1;
  _timerForNextStep = startWaitTime;
}

void QteBlock::OnUpdate() {
  if (Paused || State != QteStates::Playing) return;
  _timerForNextStep -= Time().delta;
  if (_timerForNextStep <= 0) StartNextPart();
  // Every distinct element is updated, not just the current one, so a prompt still open when the
  // next part starts can run to its own end.
  for (const auto& element : _uniqueQte) element->internalUpdate(Time().delta);
}

void QteBlock::StartNextPart() {
  ++_currentQteStep;
  if (_currentQteStep >= std::ssize(qteParts)) return StartFadeOut();
  const QtePart& part = qteParts[_currentQteStep];
  part.qte->startQte(_currentQteStep);
  if (difficulty >= 0 && difficulty < std::ssize(part.timePerDifficulty)) {
    _timerForNextStep = part.timePerDifficulty[difficulty];
  } else {
    GameLog::LogErrorFormat("{0} has no time for difficulty {1}", object->name, difficulty);
    // Without a time for this difficulty the next part waits for onEndQte to set the timer.
    _timerForNextStep = kMaxFloat;
  }

  if (part.startVodOdo == VodOdoID::None) return;
  const auto box = Design().VododoDataMap.Get(part.startVodOdo);
  if (!box || !VodOdoManager::Instance()->CanExecuteVodOdo(part.startVodOdo, {}, box)) return;
  VodOdoManager::Instance()->DisplayVodOdo(box, {_sceneController, &BriefSceneController::resumeQteFast});
  // The part has already started, so its prompt freezes on screen behind the message until the
  // pause is lifted.
  pause();
}

// Elements call this with the number they got in startQte. A number outside qteParts throws
// through at().
void QteBlock::onEndQte(int qteNumber, bool correctClick) {
  const QtePart& part = qteParts.at(qteNumber);
  // Replaces what is left of the part's time with its end delay. If a later part has begun, the
  // timer belongs to that one and is left alone.
  if (qteNumber == _currentQteStep) _timerForNextStep = part.endAnimationTime;
  Play(part.endQteAnimator, part.endQteAnimationName, part.endQteSfx);
  _surgeryController->showMessage(correctClick ? part.endCorrectMessage : part.endFailedMessage);
  // The closing animation and message come with the last part only, and not when its failure has
  // just stopped the block.
  if (qteNumber + 1 < std::ssize(qteParts) || State == QteStates::Stopped) return;
  Play(endAnimators, endAnimationNames, endSfx);
  _surgeryController->showMessage(endMessage);
}

// When the HUD answers true, the block is stopped: OnUpdate no longer advances it and FadeOut will
// not report a finish.
void QteBlock::InflictLifeDamange() {
  if (!Hud()->InflictLifeDamage()) return;
  _surgeryController->HudLogic->TakeLifeFrom(*Hud());
  State = QteStates::Stopped;
}

void QteBlock::onTestButtonPress() {
  // Presses during a fade or after a stop are ignored, so a second press cannot start another
  // fade-out.
  if (State == QteStates::Countdown || State == QteStates::Playing) StartFadeOut();
}

void QteBlock::StartFadeOut() {
  State = QteStates::FadeOut;
  StartRoutine(FadeOut());
}

Routine QteBlock::FadeOut() {
  co_await WaitSeconds(endWaitTime);
  co_await FadeBlackOut(0, 1);
  // A failure during the wait or the fade may have stopped the block, so the state is checked
  // again before the finish is reported.
  if (State != QteStates::Stopped) _surgeryController->onFinishQteBlock();
}

void QteBlock::ShowOnTimeFeedback() { Hud()->ShowOnTimeFeedback(); }

void QteBlock::ShowTooEarlyBadFeedback() { Hud()->ShowTooEarlyBadFeedback(); }

void QteBlock::ShowTooLateBadFeedback() { Hud()->ShowTooLateBadFeedback(); }

}  // namespace game
