/*
 * Runs one block of a surgery part, which is either a wound with camera moves or a controller of
 * tool actions. setInitData creates the block from its prefab, and touches from the input manager
 * are then passed to whichever of the two is active. Completed steps may start a quick-time event,
 * during which the stage stops listening until onEndQte. woundReady closes the block, after the
 * exit move if there is one, and tells the surgery controller. The HUD is reached through that
 * controller, so it must be set before anything else is called.
 */
#include "game/surgery/flow/operation_stage.h"

#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/surgery_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/hud/operation_hud_logic.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/wounds/wound_base.h"

namespace game {

void OperationStage::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, woundPrefab, defaultCamera, defaultCamSize, defaultCamRotation, cameraMovements, stageMusic,
         stageAmbienceMusic, stageSnapshot, _toolsVfxConfiguration);
}

// Entering and leaving

void OperationStage::setInitData(MoveType enterType, MoveType exitType, Ref<LineRenderer> stitchLine) {
  // Sets up the block. Cameras, fade direction and patient scale are in place before the wound or
  // controller is registered, because entering the block uses them.
  getHudLogic()->ResetToolGlows();
  if (!woundPrefab) return GameLog::LogError("Not wound defined in the operation stage");

  _currentStepProgress = 0;
  // Created inactive and switched on only after it has been moved to the world's origin, so that
  // it never runs at another position.
  const Ref<Object> wound = InstantiateInactive(woundPrefab, object);
  wound->SetWorldPosition(Vec3(0));
  wound->SetActive(true);
  MainCamera = _surgerycontroller->getOperationCamera();
  _lineCamera = _surgerycontroller->getLinesCamera();
  _stitchLine = stitchLine;
  _useFadeAlpha = _fadeDirEnterStage = true;
  _forceToolHighlight = false;
  _screenSize = Screen::Size();
  getWoundHelper()->patientScale = object->WorldScale().x;

  // A wound is looked for first, so a prefab with both components is treated as a wound.
  _activeWound = wound->GetComponent<WoundBase>();
  if (_activeWound) {
    EnterWoundBlock(enterType, exitType);
  } else if ((_activeOpActionController = wound->GetComponent<OperationActionController>())) {
    EnterActionBlock();
  } else {
    GameLog::LogError(wound->name + " is neither a wound nor a controller of tool actions");
  }
  // Only the first block starts its own music here. For a later one, woundReady of the block
  // before has already done it.
  if (_surgerycontroller->isStartOperationBlock()) _surgerycontroller->StartMusic(*this);
  _currentSpecialSfxState = SpecialSFXState::None;
}

// Starts from full black and moves the camera in; the wound hears of it when the move has ended.
// The exit move is worked out now as well and kept for woundReady.
void OperationStage::EnterWoundBlock(MoveType enterType, MoveType exitType) {
  _activeWound->registerStage(this);
  MainCamera->SetActive(true);
  getHudLogic()->mainCamera = MainCamera;
  setBlackOutAlpha(1);
  _endCameraMovement = PrepareMovement(exitType);
  startCameraMovement(PrepareMovement(enterType), {_activeWound, &WoundBase::OnCameraFinishedMovement});
}

// Such a block brings its own camera and makes no camera moves, so the wound's camera is switched
// off and the HUD is given the new one.
void OperationStage::EnterActionBlock() {
  _activeOpActionController->registerStage(this);
  _activeOpActionController->AwakeActions();
  setBlackOutAlpha(1);
  // Must come before the next line, which points MainCamera at the block's own camera; the other
  // way round, that one would be switched off.
  MainCamera->SetActive(false);
  getHudLogic()->mainCamera = MainCamera = _activeOpActionController->mainCamera;

  const std::string& name = woundPrefab.name.empty() ? _activeOpActionController->object->name : woundPrefab.name;
  // Counts this showing too. With a limit of 3, the highlight is forced on the first, second and
  // third showing and not on the fourth.
  const int timesShown = ++Profile().NewWoundsShowCounter.GetOrAdd(name);
  const auto limit = Design().GeneralDataMap.Get(GeneralDataEntriesId::NewOpsTimesToForceHighlights);
  _forceToolHighlight = limit && limit->intvalue >= timesShown;
}

// Ends the block once its work is done. The last block also stops the clock and leaves without
// fading to black.
void OperationStage::woundReady() {
  if (isEndOperationBlock()) {
    _useFadeAlpha = false;
    endOperationPauseTimer();
  }
  // Must change before the exit move starts, since it turns the fade round and tells
  // startCameraMovement not to wait a frame.
  _fadeDirEnterStage = false;
  // Before the block ends, since that changes which block is the next.
  _surgerycontroller->StartNextStageMusic();
  if (_activeWound) {
    // If there is no exit move, endOperationStage runs at once, inside this call.
    startCameraMovement(_endCameraMovement, {this, &OperationStage::endOperationStage});
  } else {
    endOperationStage();
  }
  StopSfxForActiveTool();
  VFXManager::Instance()->StopAllActiveVFX();
}

void OperationStage::endOperationStage() { _surgerycontroller->finishOperationBlock(); }

bool OperationStage::isEndOperationBlock() const { return _surgerycontroller->isEndOperationBlock(); }

void OperationStage::endOperationPauseTimer() {
  _stoppedClock = true;
  getHudLogic()->PauseTimer(true);
}

// Steps and the quick-time event

bool OperationStage::HasQte() const { return SurgeryController::QteOf(*stageData) != nullptr; }

// Also settles after which step the quick-time event comes. A positive value in the data is used
// as it is; otherwise a step is drawn at random, so 4 steps give Range(1, 5), that is 1 to 4.
void OperationStage::setProgressSteps(int count) {
  _totalSteps = count;
  getHudLogic()->setProgressSteps(count);
  if (!HasQte()) return;
  _stepToShowQte = stageData->steptoshowqte > 0 ? stageData->steptoshowqte : Slot<Random>().Range(1, count + 1);
}

// The event starts right after the chosen step succeeds: with _stepToShowQte at 3, on the third
// call.
void OperationStage::succeedProgressStep() {
  getHudLogic()->succeedProgressStep();
  ++_currentStepProgress;
  if (_currentStepProgress != _stepToShowQte || !HasQte()) return;
  IsOnQte = true;
  // From here no release reaches the stage, so the tool's looping sound has to be stopped by hand.
  StopListening();
  StopSfxForActiveTool();
  _surgerycontroller->startOpblockQte();
}

// Takes the touches back, restores the music and lets the block go on. The warning music comes
// first if it had been started, and the stage's own music otherwise.
void OperationStage::onEndQte() {
  // Has to be cleared before the end message below, because showMessage drops messages during the
  // event.
  IsOnQte = false;
  Listen();
  AudioManager::Instance()->StopCurrentMusic(false);
  if (!_surgerycontroller->TryReplayWarningMusic()) _surgerycontroller->StartMusic(*this);

  if (_activeOpActionController) {
    _activeOpActionController->onEndQte();
  } else if (!isEndStep()) {
    _activeWound->onEndQte();
  } else {
    // The event followed the last step, so the wound has nothing to resume and the block is closed
    // from here.
    showEndMessage();
    woundReady();
  }
}

// The camera

std::optional<CameraMovementDefinitions> OperationStage::PrepareMovement(MoveType type) const {
  // A stage without a move of this type is normal: the empty result makes startCameraMovement go
  // straight to the default pose.
  const auto found = std::ranges::find(cameraMovements, type, &CameraMovementDefinitions::type);
  if (found == cameraMovements.end()) return std::nullopt;
  // Both indices must lie within the wound's poses, so the larger one is checked: with 4 poses, a
  // move from 1 to 4 is refused.
  if (static_cast<size_t>(std::max(found->startCamera, found->endCamera)) >= _activeWound->cameras.size()) {
    GameLog::LogErrorFormat("{0} lacks a camera pose of the move {1}", _activeWound->object->name, type);
    return std::nullopt;
  }
  // A copy, so that the helper values worked out from this wound's poses do not end up in the
  // stage's settings.
  CameraMovementDefinitions move = *found;
  move.calculateHelperVars(_activeWound->cameras);
  return move;
}

// Starts the move, or without one jumps to the default pose, clears the black and goes on to
// onEnd. It may be called for wound blocks only, since the poses come from _activeWound.
void OperationStage::startCameraMovement(const std::optional<CameraMovementDefinitions>& move, Action onEnd) {
  // The running move is kept, and the onEnd passed in here is not called.
  if (isCameraMoving) return GameLog::LogError("Camera already moving");
  if (move) {
    isCameraMoving = true;
    _movingCameraDefinition = move;
    _movingCameraTimer = 0;
    onEndCameraMovement = onEnd;
    return;
  }
  // A negative defaultCamera turns into a huge index and fails the check, which leaves the camera
  // where it is.
  if (const auto index = static_cast<size_t>(defaultCamera); index < _activeWound->cameras.size()) {
    const CameraDefinitions& pose = _activeWound->cameras[index];
    moveCamera(pose.camPosition->WorldPosition(), pose.camTarget->WorldPosition(), defaultCamRotation, defaultCamSize);
  }
  setBlackOutAlpha(0);
  // The wound's first step needs its start, which has not run in the frame that made it.
  if (_fadeDirEnterStage) {
    // No move is running, but the flag keeps touches and other moves out until the wound has
    // begun.
    isCameraMoving = true;
    StartRoutine(BeginWhenStarted(onEnd));
  } else {
    onEnd();
  }
}

Routine OperationStage::BeginWhenStarted(Action begin) {
  const int frame = Time().frame;
  co_await WaitUntil([frame] { return Time().frame > frame; });
  // Cleared before the call, so that begin may itself start a camera move.
  isCameraMoving = false;
  begin();
}

void OperationStage::OnUpdate() {
  // Also checked here because the window can change, or a touch be cancelled, without a touch
  // event reaching the stage.
  NoticeInterruptions();
  // The cameras and the HUD take a frame to follow the window.
  if (_resizedInFrame && Time().frame > *_resizedInFrame) {
    _resizedInFrame.reset();
    if (const auto action = RunningAction()) action->onScreenResized();
  }
  // While the game is paused the timer stands still, and the move later goes on from the same
  // point.
  if (_movingCameraDefinition && !getHudLogic()->IsPaused) updateCameraMovement(Time().delta);
}

void OperationStage::updateCameraMovement(float dt) {
  const CameraMovementDefinitions move = *_movingCameraDefinition;
  _movingCameraTimer += dt;
  const bool arrived = _movingCameraTimer >= move.moveTime;
  // On arrival the fraction is exactly 1, so the camera ends on its pose however long the last
  // frame was. A moveTime of 0 arrives at once and is never divided by.
  const float eased = arrived ? 1 : EaseOutFraction(_movingCameraTimer / move.moveTime);
  // Start plus a share of the way: from 2 with a distance of 6, an eased value of 0.5 gives 5.
  moveCamera(move.startPosition + move.dirPosition * eased, move.startTarget + move.dirTarget * eased, move.camRotation,
             move.startCamSize + move.deltaSize * eased);
  // At an eased value of 0.25 the black is at 0.75 on the way in and at 0.25 on the way out.
  if (_useFadeAlpha) setBlackOutAlpha(_fadeDirEnterStage ? 1 - eased : eased);
  if (!arrived) return;
  isCameraMoving = false;
  _movingCameraDefinition.reset();
  // The move's state is cleared and the callback taken out before it is called, so that it can
  // start another move without that one being wiped.
  std::exchange(onEndCameraMovement, {})();
}

void OperationStage::moveCamera(Vec3 position, Vec3 target, float rotation, float size) {
  const Ref<Object> holder = MainCamera->object;
  holder->SetWorldPosition(position);
  // If the target is at the camera's own position there is no direction to look in, so the
  // rotation is kept.
  if (!IsZero(target - position)) {
    MainCamera->LookAt(target);
    // The roll is multiplied on the right, after LookAt, so it turns the camera about its own
    // viewing axis.
    holder->SetWorldRotation(holder->WorldRotation() * FromEuler({0, 0, rotation}));
  }
  MainCamera->orthographicSize = size;
  moveLineCameraToMainCamera();
}

// Gives the camera for the lines the same view, so that they stay in place over the picture. Runs
// at the end of every moveCamera.
void OperationStage::moveLineCameraToMainCamera() {
  _lineCamera->object->SetWorldPosition(MainCamera->Position());
  _lineCamera->object->SetWorldRotation(MainCamera->Rotation());
  _lineCamera->orthographic = MainCamera->orthographic;
  _lineCamera->orthographicSize = MainCamera->orthographicSize;
  _lineCamera->fieldOfView = MainCamera->fieldOfView;
}

Vec2 OperationStage::WorldToHud(Vec3 world) const {
  return getHudLogic()->ScreenToHud(MainCamera->WorldToScreenPoint(world));
}

// Touches

void OperationStage::OnEnable() {
  // If the stage is switched on during a quick-time event, listening waits for onEndQte.
  if (!IsOnQte) Listen();
}

// Both OnEnable and onEndQte call this, and AddUnique keeps a second call from delivering each
// touch twice.
void OperationStage::Listen() {
  const auto input = InputManager::Instance();
  input->onPressEvent.AddUnique(this, &OperationStage::onPress);
  input->onPressingEvent.AddUnique(this, &OperationStage::onPressing);
  input->onReleaseEvent.AddUnique(this, &OperationStage::onRelease);
}

void OperationStage::StopListening() {
  const auto input = InputManager::Instance();
  if (!input) return;
  input->onPressEvent.RemoveAll(this);
  input->onPressingEvent.RemoveAll(this);
  input->onReleaseEvent.RemoveAll(this);
}

bool OperationStage::TakesTouches() const {
  return (_activeWound || _activeOpActionController) && IsActiveAndEnabled() && !isCameraMoving && !IsOnQte &&
         !getHudLogic()->IsPaused;
}

// A wound is itself the running action, while a controller names its current one. Null if the
// block has neither.
Ref<OperationActionBase> OperationStage::RunningAction() const {
  if (_activeOpActionController) return _activeOpActionController->RunningAction();
  return _activeWound;
}

// Ends the touch from the stage's side: its remaining pressing and release events are ignored
// until the next accepted press.
void OperationStage::DropTouch() {
  _touchDropped = true;
  StopSfxForActiveTool();
  if (const auto action = RunningAction()) action->onTouchDropped();
}

// Drops the touch if the system cancelled one or the window changed its size. Each touch handler
// calls this first, so that an event is not handled with positions from before the change.
void OperationStage::NoticeInterruptions() {
  if (std::ranges::count(Slot<Input>().Touches(), TouchPhase::Canceled, &Touch::phase) > 0) DropTouch();
  if (_screenSize == Screen::Size()) return;
  // Stored at once, so that one change is noticed only once, whichever caller comes first in the
  // frame.
  _screenSize = Screen::Size();
  _resizedInFrame = Time().frame;
  DropTouch();
}

void OperationStage::onPress(Vec2 fingerPos) {
  NoticeInterruptions();
  if (!TakesTouches()) return;
  _touchDropped = false;
  if (!_activeWound) return _activeOpActionController->onPress(fingerPos);
  _activeWound->onPress(fingerPos);
}

void OperationStage::onPressing(Vec2 fingerPos) {
  NoticeInterruptions();
  if (!TakesTouches() || _touchDropped) return;
  if (!_activeWound) return _activeOpActionController->onPressing(fingerPos);
  _activeWound->onPressing(fingerPos);
  // Only wounds are tested for what lies under the finger, and a hit on something without a mesh
  // is ignored.
  const auto hit = Physics::Raycast(MainCamera->ScreenPointToRay(fingerPos));
  if (const auto mesh = hit ? hit->collider->GetComponent<MeshFilter>() : nullptr) {
    _activeWound->checkHit(fingerPos, mesh, *hit);
  }
}

void OperationStage::onRelease() {
  NoticeInterruptions();
  if (!TakesTouches() || _touchDropped) return;
  if (!_activeWound) return _activeOpActionController->onRelease();
  _activeWound->onRelease();
}

// Tools

void OperationStage::ShowSelectToolGlow(OperationToolEntries tool) {
  CurrentNeededTool.push_back(tool);
  // A tool already in hand is noted as needed but does not glow.
  if (tool != getCurrentSelectedTool()) getHudLogic()->SetToolGlow(tool, _forceToolHighlight, true);
}

void OperationStage::ResetToolGlows() {
  CurrentNeededTool.clear();
  getHudLogic()->ResetToolGlows();
}

OperationToolEntries OperationStage::getCurrentSelectedTool() const { return _surgerycontroller->getCurrentTool(); }

void OperationStage::SetVfxForCurrentTool() {
  const auto found = std::ranges::find(_toolsVfxConfiguration, getCurrentSelectedTool(), &VfxActiveToolsConfig::Tool);
  _vfxForCurrentTool = found == _toolsVfxConfiguration.end() ? VFXId::Unassigned : found->vfxForActiveTool;
}

void OperationStage::PlaySfxForActiveTool() {
  using enum AudioEventsType;
  // A loop is already running, so repeated calls during one touch do not start it again.
  if (_activeToolSfx != None) return;
  const auto play = [this](AudioEventsType start, AudioEventsType loop) {
    _activeToolSfx = loop;
    AudioManager::Instance()->PlaySFX(start, false, loop, true);
  };
  switch (getCurrentSelectedTool()) {
    case OperationToolEntries::LASER: return play(UseLaserIntro, UseLaserLoop);
    // The loop depends on the tool's effect, so SetVfxForCurrentTool has to run after a change of
    // tool and before this.
    case OperationToolEntries::APPLICATOR:
      return play(UseApplicatorStart,
                  _vfxForCurrentTool == VFXId::ToolApplicatorHealing ? HealBurnAction : UseApplicatorLoop);
    case OperationToolEntries::SCALPEL:
      return play(UseScalpelStart,
                  _currentSpecialSfxState == SpecialSFXState::TumorRemoval ? RemoveTumorAction : UseScalpelLoop);
    case OperationToolEntries::SUCTION: return play(UseSuctionLoop, UseSuctionLoop);
    default: return;
  }
}

void OperationStage::StopSfxForActiveTool() {
  // StopCurrentSFX does not say which sound it means, so it is called only if a tool's loop was
  // started here.
  if (_activeToolSfx == AudioEventsType::None) return;
  _activeToolSfx = AudioEventsType::None;
  AudioManager::Instance()->StopCurrentSFX();
}

// Feedback and messages

void OperationStage::ShowGoodFeedback() { getHudLogic()->ShowGoodFeedback(); }

// Needs an active wound or controller, since the message is taken from one of them.
void OperationStage::ShowBadFeedback() {
  PlaySound(AudioEventsType::ButtonCancel);
  getHudLogic()->ShowBadFeedback();
  showSpecialMessage(_activeWound ? _activeWound->getMistakeMessage() : _activeOpActionController->getMistakeMessage());
}

void OperationStage::ShowWrongToolMessage() {
  if (_activeWound) showSpecialMessage(_activeWound->getWrongToolMessage());
  if (_activeOpActionController) showSpecialMessage(_activeOpActionController->getWrongToolMessage());
}

void OperationStage::ShowCorrectToolMessage(OperationToolEntries button) {
  if (!_activeWound && !_activeOpActionController) return;
  const SpecialMessages number = _activeWound ? _activeWound->getCorrectToolMessage(button)
                                              : _activeOpActionController->getCorrectToolMessage(button);
  // Each message is shown once per stage. When it comes up again, the message on screen is hidden
  // instead.
  if (_rightToolMessagesShown.contains(number)) {
    getHudLogic()->hideMessage();
  } else {
    _rightToolMessagesShown.insert(number);
    showSpecialMessage(number);
  }
  if (_activeWound) getWoundHelper()->showTutorial();
}

void OperationStage::showMessage(const std::string& id) {
  // Messages asked for during a quick-time event are dropped, not kept for later.
  if (!IsOnQte) _surgerycontroller->showMessage(id);
}

void OperationStage::showSpecialMessage(SpecialMessages number) {
  const auto n = static_cast<size_t>(number);
  // The numbers count from 1, so message 2 is entry 1 of the list. Zero and numbers beyond the
  // list show nothing.
  if (n >= 1 && n <= stageData->specialmessages.size()) showMessage(stageData->specialmessages[n - 1]);
}

void OperationStage::showStartMessage() { showMessage(stageData->startmessageid); }

void OperationStage::showEndMessage() { showMessage(stageData->endmessageid); }

// Relays

void OperationStage::InflictLifeDamange() { getHudLogic()->InflictLifeDamage(true); }

void OperationStage::operationMistake(Vec2 fingerPos) { getHudLogic()->operationMistake(fingerPos); }

bool OperationStage::isInMistakeArea(Vec2 fingerPos) const { return getHudLogic()->isInMistakeArea(fingerPos); }

void OperationStage::operationChangeState() { getHudLogic()->operationChangeState(); }

void OperationStage::addSurgeryAction(int amount) { _surgerycontroller->addSurgeryAction(amount); }

void OperationStage::addToolEfficiency(float value) { _surgerycontroller->addToolEfficiency(value); }

void OperationStage::setBlackOutAlpha(float alpha) { getHudLogic()->setBlackOutAlpha(alpha); }

Ref<OperationHudLogic> OperationStage::getHudLogic() const { return _surgerycontroller->HudLogic; }

Ref<WoundHelpersLogic> OperationStage::getWoundHelper() const { return getHudLogic()->woundHelperLogic; }

}  // namespace game
