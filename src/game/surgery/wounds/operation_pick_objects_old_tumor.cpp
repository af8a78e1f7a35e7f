/*
 * Stretches objects under the finger until they tear off, then carries them to a tray. checkHit
 * and dragPress record where the finger wants an object, in dragDesiredPos, and mark it as
 * pressed. The movement happens in internalLateUpdate, where Follow deforms the mesh, closes the
 * gap between dragCurrentPos and dragDesiredPos, and takes a frame without a press as the release.
 * Follow also decides when TearOff and LayOnTray run. The last object laid down starts
 * HideTrayAndFollow, which slides the objects away with the tray and ends the action.
 */
#include "game/surgery/wounds/operation_pick_objects_old_tumor.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/trays/new_tray_controller.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {
namespace {

// The world distance at which a trailing object counts as having arrived; Follow then sets it
// exactly on its target and, if it is released, tests it against the tray.
constexpr float kCaughtUpWithin = 0.001f;

// How far the finger has run ahead of the grabbed point, in the object's own space. It shrinks
// towards zero as the object catches up.
Vec3 StretchToFinger(const OperationPickObjectsOldTumor::PickObject& picked) {
  return picked.meshFilter->object->WorldToLocal(picked.lastDragPoint) - picked.dragRelativePoint;
}

}  // namespace

void OperationPickObjectsOldTumor::Describe(Fields& fields) {
  OperationActionBase::Describe(fields);
  FIELDS(fields, myMeshFilter, pickObjectsColliders, dragBreakDistance, dragBreakHeightDelta, dragElasticity,
         dragRadious, useDeformation);
}

void OperationPickObjectsOldTumor::awakeActions(Ref<OperationActionController> controller) {
  OperationActionBase::awakeActions(controller);
  for (const Ref<MeshCollider>& collider : pickObjectsColliders) collider->SetEnabled(false);
}

void OperationPickObjectsOldTumor::internalStart() {
  myMeshCollider = myMeshFilter->GetComponent<MeshCollider>();
  if (myMeshCollider) myMeshCollider->SetEnabled(false);
  _mainCamera = _opActionController->mainCamera;
  _trayController = _opActionController->InstantiateTray(object);
  if (!_trayController) return;

  for (const Ref<MeshCollider>& collider : pickObjectsColliders) {
    collider->SetEnabled(true);
    PickObject& picked = _pickObjects.emplace_back();
    const int number = static_cast<int>(_pickObjects.size());
    picked.meshCollider = collider;
    picked.meshFilter = collider->GetComponent<MeshFilter>();
    picked.mesh = picked.meshFilter->GetMesh();
    picked.baseMeshVertices = picked.mesh->vertices;
    picked.myCameraLayer = _trayController->PieceLayer(number);
    picked.myCamera = _trayController->MakePieceCamera(_mainCamera, number, fmt::format("cameraObject{}", number));
  }
  _objectsInTray = 0;
  _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
  updateDragHelperPositions();
  _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Drag);
}

void OperationPickObjectsOldTumor::checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) {
  const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
  if (tool == OperationToolEntries::MAX) return;
  if (tool != OperationToolEntries::FORCEPS) return _operationstage->operationMistake(fingerPos);
  for (PickObject& picked : _pickObjects) {
    if (picked.meshFilter == meshFilter) dragPress(fingerPos, picked, hit);
  }
}

Vec3 OperationPickObjectsOldTumor::MoveDragPoint(PickObject& picked, Vec2 screenPoint) const {
  const Vec3 point = _mainCamera->ScreenToWorldPoint({screenPoint, picked.currentDragDistance});
  return point - std::exchange(picked.lastDragPoint, point);
}

void OperationPickObjectsOldTumor::dragPress(Vec2 fingerPos, PickObject& picked, const RaycastHit& hit) {
  picked.isBeingPress = true;
  if (picked.isBeingDrag) {
    // The finger's movement is added, not its position, so the object does not jump to centre
    // itself under the finger.
    picked.dragDesiredPos += MoveDragPoint(picked, fingerPos);
  } else {
    picked.isBeingDrag = true;
    const Ref<Object> held = picked.meshFilter->object;
    picked.currentDragDistance = glm::distance(_mainCamera->Position(), hit.point);
    // Called to set lastDragPoint, which the next line reads; the distance it returns is of no use
    // on a first press. Both positions then start where the object is, so the lag begins at zero.
    MoveDragPoint(picked, fingerPos);
    picked.dragRelativePoint = held->WorldToLocal(picked.lastDragPoint);
    picked.dragDesiredPos = picked.dragCurrentPos = held->WorldPosition();
  }
  _woundHelperLogic->touchCorrectAction();
  updateDragHelperPositions();
}

void OperationPickObjectsOldTumor::onScreenResized() {
  for (PickObject& picked : _pickObjects) {
    // Objects still in the body are left alone, as they are not drawn at dragDesiredPos.
    if (picked.dragBreakFromBody) picked.dragDesiredPos = KeptWithinWidth(*_mainCamera, picked.dragDesiredPos);
  }
}

void OperationPickObjectsOldTumor::internalLateUpdate(float dt) {
  for (PickObject& picked : _pickObjects) {
    Follow(picked, dt);
    // A press lasts for one update: checkHit has to set it again before the next, or Follow lets
    // the object go.
    picked.isBeingPress = false;
  }
}

void OperationPickObjectsOldTumor::Follow(PickObject& picked, float dt) {
  const Ref<Object> held = picked.meshFilter->object;
  const float lag = glm::distance(picked.dragDesiredPos, picked.dragCurrentPos);
  const float share = ElasticShare(dragElasticity, dt);
  if (picked.isBeingDrag && !picked.isBeingPress) {
    picked.isBeingDrag = false;
    picked.dragDesiredPos = KeptOnScreen(*_mainCamera, picked.dragDesiredPos);
  }

  // After release the stretch dies away by the elastic share per frame; with a share of 0.25 it
  // goes from 0.08 to 0.06 and then to 0.045.
  const Vec3 relaxed = picked.lastDragRelativeDir * (1 - share);
  if (!picked.dragBreakFromBody) {
    updateDeformation(picked, picked.isBeingDrag ? StretchToFinger(picked) : relaxed);
    // An object still in the body is deformed but not moved, so its lag is the length of the pull.
    // With the default distance, a pull of 0.1 or more tears it off.
    if (picked.isBeingDrag && (lag >= dragBreakDistance || !useDeformation)) TearOff(picked);
  } else if (useDeformation && lag > kCaughtUpWithin) {
    picked.dragCurrentPos += (picked.dragDesiredPos - picked.dragCurrentPos) * share;
    held->SetWorldPosition(picked.dragCurrentPos);
    updateDeformation(picked, StretchToFinger(picked));
    updateDragHelperPositions();
  } else {
    held->SetWorldPosition(picked.dragDesiredPos);
    updateDeformation(picked, relaxed);
    if (picked.isBeingPress || picked.onTray) return;
    if (_trayController->checkOverTray(_mainCamera->WorldToScreenPoint(picked.dragDesiredPos))) LayOnTray(picked);
  }
}

void OperationPickObjectsOldTumor::TearOff(PickObject& picked) {
  picked.dragBreakFromBody = true;
  _trayController->SetActive(true);
  _trayController->showTray();
  // Brings the drag depth nearer the camera, so that MoveDragPoint returns the lift. Adding it to
  // both positions keeps the lag as it was.
  picked.currentDragDistance -= dragBreakHeightDelta;
  const Vec3 lift = MoveDragPoint(picked, _lastFingerPos);
  picked.dragDesiredPos += lift;
  picked.dragCurrentPos += lift;
  picked.myCamera->SetActive(true);
  picked.meshFilter->object->SetLayerRecursively(picked.myCameraLayer);
  if (useDeformation) PlaySound(AudioEventsType::ReleaseTumor);
}

void OperationPickObjectsOldTumor::LayOnTray(PickObject& picked) {
  picked.onTray = true;
  // Without its collider the object cannot be picked up again, which keeps _objectsInTray at one
  // count per object.
  picked.meshCollider->SetEnabled(false);
  ++_objectsInTray;
  if (_objectsInTray == std::ssize(_pickObjects)) {
    _woundHelperLogic->deactiveHelper();
    StartRoutine(HideTrayAndFollow());
  } else {
    updateDragHelperPositions();
  }
  if (_pickObjects.size() > 1) {
    changeWoundReadyRatio(Fraction(_objectsInTray, _pickObjects.size()));
  }
  if (useDeformation) PlaySound(AudioEventsType::ReleaseTumor);
}

void OperationPickObjectsOldTumor::updateDeformation(PickObject& picked, Vec3 stretch) const {
  if (!useDeformation) return;
  picked.lastDragRelativeDir = stretch;
  for (size_t i = 0; i < picked.baseMeshVertices.size(); ++i) {
    // Built from the rest shape, so that stretches do not pile up from frame to frame and a zero
    // stretch restores the mesh.
    const Vec3 rest = picked.baseMeshVertices[i];
    picked.mesh->vertices[i] = rest + stretch * BumpAt(glm::distance(rest, picked.dragRelativePoint), dragRadious);
  }
}

Routine OperationPickObjectsOldTumor::HideTrayAndFollow() {
  _operationstage->ResetToolGlows();
  _trayController->hideTray();
  for (float timer = 0; timer < _trayController->trayHideTime;) {
    timer += Time().delta;
    if (const Vec2 slide = _trayController->deltaScreenPos(); !IsZero(slide)) {
      for (PickObject& picked : _pickObjects) {
        // The slide is in screen points, so it is added on the screen and turned back to the world
        // at the object's own drag depth. Objects held at different depths thus keep pace with the
        // tray.
        const Vec3 ride = MoveDragPoint(picked, Vec2(_mainCamera->WorldToScreenPoint(picked.lastDragPoint)) + slide);
        // Both positions move together; otherwise Follow would draw the object back to its old
        // target.
        picked.dragDesiredPos += ride;
        picked.dragCurrentPos += ride;
        picked.meshFilter->object->SetWorldPosition(picked.dragCurrentPos);
      }
    }
    co_await NextFrame();
  }
  for (const PickObject& picked : _pickObjects) {
    picked.meshFilter->SetActive(false);
    picked.myCamera->SetActive(false);
    Destroy(picked.myCamera->object);
  }
  _opActionController->endOpAction();
}

void OperationPickObjectsOldTumor::EndRoutine() {
  // Either may be missing, as internalStart allows for a body without a collider and for no tray.
  if (_trayController) Destroy(_trayController->object);
  if (myMeshCollider) myMeshCollider->SetEnabled(true);
}

void OperationPickObjectsOldTumor::updateDragHelperPositions() {
  WoundHelpersLogic::Points points;
  for (const PickObject& picked : _pickObjects) {
    if (!picked.onTray) points.push_back(_operationstage->WorldToHud(picked.meshFilter->object->WorldPosition()));
  }
  _woundHelperLogic->setDragPositions(points);
}

}  // namespace game
