/*
 * Carries pieces with the forceps and bends their meshes while they are pulled. internalStart
 * makes one PickObject for each collider, and the touch handlers share the held one through
 * _draggingPiece: onPress takes it, onPressing moves it and may tear it loose, onRelease or
 * onTouchDropped lets it go. Dragging sets springDisplacement, which internalLateUpdate turns into
 * vertex positions when useDeformation is on. What counts as the target, and what follows once all
 * pieces are there, is left to the virtual methods.
 */
#include "game/surgery/actions/operation_pick_objects_new_base.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/trays/new_tray_controller.h"

namespace game {
namespace {

// A squared speed or distance below which a piece comes to rest.
constexpr float kRestingSquared = 0.00001f;

void Play(AudioEventsType sound) {
  if (sound != AudioEventsType::None) PlaySound(sound);
}

}  // namespace

void OperationPickObjectsNewBase::Describe(Fields& fields) {
  OperationActionBase::Describe(fields);
  FIELDS(fields, myMeshFilter, pickObjectsColliders, dragBreakDistance, dragBreakHeightDelta, dragRadious,
         springConstant, springFriction, springLimit, notBreakBackSpeed, useDeformation, pickObjectSfx,
         pickBreakObjectSfx, readyObjectSfx);
}

void OperationPickObjectsNewBase::awakeActions(Ref<OperationActionController> controller) {
  OperationActionBase::awakeActions(controller);
  for (const auto& collider : pickObjectsColliders) collider->SetEnabled(false);
}

void OperationPickObjectsNewBase::EnableBodyCollider(bool enable) {
  if (const auto collider = myMeshFilter->GetComponent<MeshCollider>()) collider->SetEnabled(enable);
}

void OperationPickObjectsNewBase::internalStart() {
  EnableBodyCollider(false);
  _mainCamera = _opActionController->mainCamera;
  _trayController = _opActionController->InstantiateTray(object);
  if (!_trayController) return;
  for (const auto& collider : pickObjectsColliders) {
    const int number = static_cast<int>(_pickObjects.size()) + 1;
    collider->SetEnabled(true);
    // _draggingPiece points into this vector, so nothing may be added or removed once a piece can
    // be held. Numbers start at 1, so the first camera is called cameraObject1.
    PickObject& piece = _pickObjects.emplace_back(collider, *_trayController, _mainCamera, number,
                                                  fmt::format("cameraObject{}", number));
    piece.mesh = collider->GetComponent<MeshFilter>()->GetMesh();
    // A copy of the resting shape. Reshape starts from it each time, so bends never add up from
    // frame to frame.
    piece.baseMeshVertices = piece.mesh->vertices;
  }
}

void OperationPickObjectsNewBase::EndRoutine() {
  Destroy(_trayController->object);
  EnableBodyCollider(true);
  for (const PickObject& piece : _pickObjects) {
    piece.myCamera->SetActive(false);
    Destroy(piece.myCamera->object);
  }
}

// Carrying

void OperationPickObjectsNewBase::onPress(Vec2 fingerPos) {
  _lastFingerPos = fingerPos;
  if (!CheckTool(OperationToolEntries::FORCEPS) || !_trayController) return;
  const auto hit = CarriedPiece::Pick(*_mainCamera, *_trayController, fingerPos);
  for (PickObject& piece : _pickObjects) {
    if (!hit || hit->collider != piece.meshCollider) continue;
    _draggingPiece = &piece;
    piece.Grab(*hit, fingerPos);
    Play(pickObjectSfx);
  }
}

void OperationPickObjectsNewBase::onPressing(Vec2 fingerPos) {
  _lastFingerPos = fingerPos;
  if (!_draggingPiece) return;
  _woundHelperLogic->touchCorrectAction();
  PickObject& piece = *_draggingPiece;
  const Vec3 point = piece.AtDepth(fingerPos);
  const Vec3 step = point - piece.lastDragPoint;
  piece.dragCurrentPos += step;
  if (piece.dragBreakFromBody) {
    // A loose piece has no anchor: its shape trails by the opposite of each move, and Wobble later
    // swings that lag out.
    piece.springDisplacement = Limited(piece.springDisplacement - step);
  } else {
    const Vec3 stretch = piece.dragStartPos - piece.dragCurrentPos;
    piece.springDisplacement = Limited(stretch);
    // The break is judged on the full stretch, not the limited one. With the defaults of 0.1 for
    // dragBreakDistance and springLimit, a stretch of 0.12 is stored as 0.1 and still tears the
    // piece loose.
    if (!useDeformation || glm::length(stretch) > dragBreakDistance) BreakFree(piece, fingerPos);
  }
  piece.lastDragPoint = point;
  piece.Place();
}

void OperationPickObjectsNewBase::BreakFree(PickObject& piece, Vec2 fingerPos) {
  piece.dragBreakFromBody = true;
  ShowTray();
  piece.currentDragDistance -= dragBreakHeightDelta;
  piece.dragCurrentPos += piece.AtDepth(fingerPos) - piece.lastDragPoint;
  piece.DrawAboveTray(true);
  if (useDeformation) Play(pickBreakObjectSfx);
}

void OperationPickObjectsNewBase::onRelease() {
  if (!_draggingPiece) return;
  PickObject& piece = *_draggingPiece;
  const Vec2 screen = piece.BringOnScreen(piece.ScreenPosOf(piece.dragCurrentPos));
  if (IsOverTarget(piece.dragCurrentPos, screen)) {
    piece.onTarget = true;
    // A delivered piece cannot be picked up again, so _objectsInTarget counts it once.
    piece.meshCollider->SetEnabled(false);
    ++_objectsInTarget;
    if (_objectsInTarget == _pickObjects.size()) {
      _woundHelperLogic->deactiveHelper();
      // _draggingPiece is still needed by LetGo after this call, so an override must leave
      // _pickObjects as it is.
      OnAllObjectsInTarget();
    }
    // One of three pieces gives a third. A single piece reports no ratio here.
    if (_pickObjects.size() > 1) changeWoundReadyRatio(Fraction(_objectsInTarget, _pickObjects.size()));
    Play(readyObjectSfx);
  }
  LetGo();
}

void OperationPickObjectsNewBase::LetGo() {
  _draggingPiece->isBeingDrag = false;
  _draggingPiece = nullptr;
  updateDragHelperPositions();
}

void OperationPickObjectsNewBase::onTouchDropped() {
  if (!_draggingPiece) return;
  // A touch that is taken away never counts as a delivery, even over the target.
  _draggingPiece->BringOnScreen(_draggingPiece->ScreenPosOf(_draggingPiece->dragCurrentPos));
  LetGo();
}

void OperationPickObjectsNewBase::onScreenResized() {
  for (PickObject& piece : _pickObjects) {
    if (!piece.onTarget) piece.KeepWithinWidth();
  }
  updateDragHelperPositions();
}

// Springs

Vec3 OperationPickObjectsNewBase::Limited(Vec3 displacement) const {
  return glm::length(displacement) > springLimit ? DirectionOf(displacement) * springLimit : displacement;
}

void OperationPickObjectsNewBase::internalLateUpdate(float dt) {
  if (!useDeformation) return;
  for (PickObject& piece : _pickObjects) {
    if (piece.dragBreakFromBody) {
      Wobble(piece, dt);
    } else if (!piece.isBeingDrag && !ReturnToPlace(piece, dt)) {
      // An attached piece at rest needs no mesh work. One that is held skips ReturnToPlace but is
      // still reshaped, since onPressing has changed its displacement.
      continue;
    }
    Reshape(piece);
  }
}

void OperationPickObjectsNewBase::Wobble(PickObject& piece, float dt) const {
  Vec3& velocity = piece.springVelocity;
  if (!IsZero(piece.springDisplacement)) velocity -= piece.springDisplacement * springConstant * dt;
  if (IsZero(velocity)) return;
  piece.springDisplacement = Limited(piece.springDisplacement + velocity * dt);
  velocity -= velocity * springFriction * dt;
  // Speeds below about 0.0032, the root of kRestingSquared, are cut to zero. If displacement is
  // left, the spring builds up speed again from there in the next frame.
  if (glm::dot(velocity, velocity) < kRestingSquared) velocity = Vec3(0);
}

bool OperationPickObjectsNewBase::ReturnToPlace(PickObject& piece, float dt) const {
  Vec3 step = piece.dragStartPos - piece.dragCurrentPos;
  if (IsZero(step)) return false;
  // Covers a share of the remaining way: at a speed of 5 and a dt of 0.02 that is a tenth per
  // frame, so the piece slows as it nears. Within about 0.0032 it takes the whole step, or it
  // would never quite arrive.
  if (glm::dot(step, step) > kRestingSquared) step *= dt * notBreakBackSpeed;
  piece.dragCurrentPos += step;
  // The grip travels with the piece, because Reshape measures from it.
  piece.lastDragPoint += step;
  piece.springDisplacement = piece.dragStartPos - piece.dragCurrentPos;
  piece.Place();
  return true;
}

// What is under the finger follows it, and the rest lags behind.
void OperationPickObjectsNewBase::Reshape(PickObject& piece) const {
  const Vec3 grip = piece.object->WorldToLocal(piece.lastDragPoint);
  for (size_t i = 0; i < piece.baseMeshVertices.size(); ++i) {
    const Vec3 rest = piece.baseMeshVertices[i];
    const float distance = glm::distance(rest, grip);
    // Zero at the grip, one from dragRadious outwards and about 0.71 halfway, so the surface bends
    // in a smooth curve.
    const float lag = distance > dragRadious ? 1 : std::sin(distance / dragRadious * kPi / 2);
    piece.mesh->vertices[i] = rest + piece.springDisplacement * lag;
  }
}

// The tray and the guides

void OperationPickObjectsNewBase::ShowTray() {
  _trayController->SetActive(true);
  _trayController->showTray();
}

Routine OperationPickObjectsNewBase::RideWithTray(float seconds) {
  for (float timer = 0; timer < seconds; timer += Time().delta) {
    co_await NextFrame();
    const Vec2 moved = _trayController->deltaScreenPos();
    if (IsZero(moved)) continue;
    for (PickObject& piece : _pickObjects) piece.RideAlong(moved);
  }
}

void OperationPickObjectsNewBase::OfferPieces() {
  updateDragHelperPositions();
  _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Drag);
  _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
}

void OperationPickObjectsNewBase::updateDragHelperPositions() {
  std::vector<Vec2> points;
  for (const PickObject& piece : _pickObjects) {
    // A piece that is still attached is marked at its start, since it springs back there; a loose
    // one is marked where it was left.
    if (!piece.onTarget)
      points.push_back(
          _operationstage->WorldToHud(piece.dragBreakFromBody ? piece.dragCurrentPos : piece.dragStartPos));
  }
  _woundHelperLogic->setDragPositions(points);
}

}  // namespace game
