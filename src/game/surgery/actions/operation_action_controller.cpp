/*
 * Plays the start animation, then runs the configured actions in list order, each followed by its
 * end animation. Touches and late updates go to the running action, which calls endOpAction when
 * it is done; the callback of the animation then starts the next action or tells the stage that
 * the wound is ready. While no action runs, the current reference is null and touches reach no
 * action. The stage must be registered before the start, or nothing begins.
 */
#include "game/surgery/actions/operation_action_controller.h"

#include "engine/animation/animator.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/trays/new_tray_controller.h"
#include "game/surgery/wounds/wound_base.h"

namespace game {

void OperationActionController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, mainCamera, startAnimation, operationActionsConfig);
  OPTIONAL_FIELDS(fields, animator, trayController);
}

void OperationActionController::AwakeActions() {
  for (const OpActionsConfig& entry : operationActionsConfig) {
    entry.opActionConfig->awakeActions(this);
    // Actions stay disabled until their turn, when startOpAction enables them.
    entry.opActionConfig->SetEnabled(false);
  }
  if (trayController) trayController->SetActive(false);
  // The second pass lets an action rely on the others having been awakened and on the tray being
  // switched off.
  for (const OpActionsConfig& entry : operationActionsConfig) entry.opActionConfig->lateAwakeActions(this);
}

void OperationActionController::OnStart() {
  // The check for an empty list also protects startOpAction(0), which indexes the list directly.
  if (!_operationstage || operationActionsConfig.empty()) return;
  // One progress step for each action; endOpAction marks one as succeeded each time.
  _operationstage->setProgressSteps(static_cast<int>(operationActionsConfig.size()));
  StartRoutine(PlayAnimation(startAnimation, Fade::In, {this, [this] {
                                                          _operationstage->moveLineCameraToMainCamera();
                                                          startOpAction(0);
                                                        }}));
}

void OperationActionController::startOpAction(size_t index) {
  const OpActionsConfig& entry = operationActionsConfig[index];
  _currentOpAction = index;
  _currentOpActionsConfig = entry.opActionConfig;
  entry.opActionConfig->SetEnabled(true);
  // The stage is registered before internalStart because an action may use the stage and its wound
  // helper there.
  entry.opActionConfig->registerStage(_operationstage);
  entry.opActionConfig->internalStart();
  // This method runs from the end of an animation, so a wound used as an action can be told at
  // once that the camera has arrived.
  if (const auto wound = entry.opActionConfig.As<WoundBase>()) wound->OnCameraFinishedMovement();
  _operationstage->showMessage(entry.startMessage);
  _operationstage->operationChangeState();
}

void OperationActionController::OnLateUpdate() {
  if (_currentOpActionsConfig) _currentOpActionsConfig->internalLateUpdate(Time().delta);
}

void OperationActionController::onPress(Vec2 fingerPos) {
  if (_currentOpActionsConfig) _currentOpActionsConfig->onPress(fingerPos);
  _operationstage->PlaySfxForActiveTool();
}

void OperationActionController::onPressing(Vec2 fingerPos) {
  // The action may complete itself inside onPressing, and endOpAction then clears the current
  // reference. Holding it here allows the comparison below, so a finished action gets no hit from
  // the same touch.
  const Ref<OperationActionBase> action = _currentOpActionsConfig;
  if (!action) return;
  action->onPressing(fingerPos);
  if (action != _currentOpActionsConfig) return;
  const auto hit = Physics::Raycast(mainCamera->ScreenPointToRay(fingerPos));
  if (const auto mesh = hit ? hit->collider->GetComponent<MeshFilter>() : nullptr)
    action->checkHit(fingerPos, mesh, *hit);
}

void OperationActionController::onRelease() {
  if (_currentOpActionsConfig) _currentOpActionsConfig->onRelease();
  _operationstage->StopSfxForActiveTool();
}

SpecialMessages OperationActionController::getMistakeMessage() {
  return _currentOpActionsConfig ? _currentOpActionsConfig->getMistakeMessage() : SpecialMessages::None;
}

SpecialMessages OperationActionController::getWrongToolMessage() {
  return _currentOpActionsConfig ? _currentOpActionsConfig->getWrongToolMessage() : SpecialMessages::None;
}

SpecialMessages OperationActionController::getCorrectToolMessage(OperationToolEntries buttonType) {
  return _currentOpActionsConfig ? _currentOpActionsConfig->getCorrectToolMessage(buttonType) : SpecialMessages::None;
}

void OperationActionController::endOpAction() {
  // Makes a repeated call harmless: progress advances once for each action.
  if (!_currentOpActionsConfig) return;
  VFXManager::Instance()->StopAllActiveVFX();
  _operationstage->StopSfxForActiveTool();
  // The action cleans up while it is still the running one; after the next line, touches and late
  // updates no longer reach it.
  _currentOpActionsConfig->EndRoutine();
  _currentOpActionsConfig = nullptr;
  _operationstage->ResetToolGlows();
  _operationstage->succeedProgressStep();
  // During a QTE the end animation is held back, and onEndQte plays it later. The index of the
  // finished action is kept for that.
  if (!_operationstage->IsOnQte) PlayEndAnimation();
}

void OperationActionController::PlayEndAnimation() {
  const OpActionsConfig& entry = operationActionsConfig[_currentOpAction];
  // With three actions, finishing index 0 leads to 1, while finishing index 2 gives 3, which is
  // past the end, so the block is over.
  const size_t next = _currentOpAction + 1;
  if (next < operationActionsConfig.size()) {
    StartRoutine(PlayAnimation(entry.endAnimation, Fade::None, {this, [this, next] {
                                                                  startOpAction(next);
                                                                  _operationstage->moveLineCameraToMainCamera();
                                                                }}));
  } else {
    const bool lastBlock = _operationstage->isEndOperationBlock();
    // The screen darkens between blocks, but not after the last block of the operation.
    StartRoutine(PlayAnimation(entry.endAnimation, lastBlock ? Fade::None : Fade::Out,
                               {_operationstage, &OperationStage::woundReady}));
    if (lastBlock) _operationstage->endOperationPauseTimer();
  }
  _operationstage->showMessage(entry.endMessage);
}

Routine OperationActionController::PlayAnimation(std::string state, Fade fade, Action onEnd) {
  // The fade value is the black-out alpha. A quarter of the way through, In shows 0.75 and Out
  // shows 0.25; None leaves the alpha alone.
  const auto showFade = [this, fade](float progress) {
    if (fade != Fade::None) _operationstage->setBlackOutAlpha(fade == Fade::In ? 1 - progress : progress);
  };
  // The state name is a by-value parameter, so it stays valid in the coroutine across the waits.
  // With no animator or an empty name, the fade jumps to its end and the callback follows without
  // an animation.
  if (animator && !state.empty()) {
    _operationstage->isCameraMoving = true;
    showFade(0);
    animator->PlayAt(state, 0);
    while (!animator->CurrentState().IsName(state)) co_await NextFrame();
    // The length is read after the wait above, since until then the animator may still report the
    // previous state.
    const float total = animator->CurrentState().length;
    for (float timer = 0; timer < total;) {
      timer += Time().delta;
      // The last frame can carry the timer past the length, so progress is capped at 1.
      showFade(std::min(timer / total, 1.0f));
      co_await NextFrame();
    }
  }
  showFade(1);
  while (_operationstage->getHudLogic()->IsPaused) co_await NextFrame();
  // Cleared before the callback, so an action that starts there does not find the camera still
  // marked as moving. A paused HUD holds both back.
  _operationstage->isCameraMoving = false;
  onEnd();
}

Ref<NewTrayController> OperationActionController::InstantiateTray(Ref<Object> parent) const {
  if (!trayController) {
    GameLog::LogError("Can't pick objects without a tray, add a tray prefab to the operation action controller");
    return nullptr;
  }
  // The tray field is the template; callers receive their own copy and switch it on themselves.
  return InstantiateInactive(trayController, parent)->GetComponent<NewTrayController>();
}

}  // namespace game
