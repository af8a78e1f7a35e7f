/*
 * Runs two opposite dragging tasks on a common base: pieces go from the body to a tray, or from a
 * tray back to their places. Each variant supplies its own test for a piece being on target and
 * its own routine for the end, which hides the tray, waits for it and then ends the action. The
 * second also records where the pieces belong before moving them to the tray.
 */
#include "game/surgery/actions/operation_pick_objects_new.h"

#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/trays/new_tray_controller.h"

namespace game {

// Pulling out

void OperationPickObjectsNew::Describe(Fields& fields) {
  OperationPickObjectsNewBase::Describe(fields);
  FIELDS(fields, useScatter, minDistanceRandomScatter, maxDistanceRandomScatter, xRotationRange, yRotationRange,
         zRotationRange);
}

void OperationPickObjectsNew::lateAwakeActions(Ref<OperationActionController>) {
  if (!useScatter) return;
  const auto within = [](float range) { return Slot<Random>().Range(-range, range); };
  for (const auto& collider : pickObjectsColliders) {
    const Ref<Object> piece = collider->object;
    const float distance = Slot<Random>().Range(minDistanceRandomScatter, maxDistanceRandomScatter);
    // A random direction is scaled by a separately drawn distance, so the shift stays between the
    // two limits.
    piece->SetWorldPosition(piece->WorldPosition() + DirectionOf(Vec3{within(1), within(1), within(1)}) * distance);
    // The turns are applied one after another, about z, x and then y. Another order would give a
    // different pose for the same angles.
    piece->rotation *= FromEuler({0, 0, within(zRotationRange)});
    piece->rotation *= FromEuler({within(xRotationRange), 0, 0});
    piece->rotation *= FromEuler({0, within(yRotationRange), 0});
  }
}

void OperationPickObjectsNew::internalStart() {
  OperationPickObjectsNewBase::internalStart();
  OfferPieces();
}

bool OperationPickObjectsNew::IsOverTarget(Vec3, Vec2 screenPosition) {
  return _trayController->checkOverTray(screenPosition);
}

Routine OperationPickObjectsNew::CarryAway() {
  _operationstage->ResetToolGlows();
  _trayController->hideTray();
  // The action ends only after the ride, so the pieces are seen leaving with the tray.
  co_await RideWithTray(_trayController->trayHideTime);
  _opActionController->endOpAction();
}

void OperationPickObjectsNew::EndRoutine() {
  OperationPickObjectsNewBase::EndRoutine();
  for (const PickObject& piece : _pickObjects) piece.object->SetActive(false);
}

// Putting back

void OperationTrayPickNew::Describe(Fields& fields) {
  OperationPickObjectsNewBase::Describe(fields);
  FIELDS(fields, hideObjects, distanceToSnap, extraHelperObjects, extraReadyObjects);
}

// The places must be read now, because internalStart moves the pieces away from them. The first
// piece's layer is kept and later used for all.
void OperationTrayPickNew::awakeActions(Ref<OperationActionController> controller) {
  OperationPickObjectsNewBase::awakeActions(controller);
  for (const auto& collider : pickObjectsColliders) {
    _objectsInitialInfo.push_back({collider->object->WorldPosition(), collider->object->WorldRotation()});
    if (hideObjects) collider->SetActive(false);
  }
  for (const auto& helper : extraHelperObjects) helper->SetActive(false);
  for (const auto& ready : extraReadyObjects) ready->SetActive(false);
  if (!pickObjectsColliders.empty()) _initCameraLayer = pickObjectsColliders[0]->object->layer;
}

void OperationTrayPickNew::internalStart() {
  OperationPickObjectsNewBase::internalStart();
  if (!_trayController) return;
  const std::vector<Vec3> places = _trayController->GetTrayPositions(_pickObjects.size());
  for (size_t i = 0; i < _pickObjects.size(); ++i) {
    PickObject& piece = _pickObjects[i];
    // The drag start is set to the place in the body, not on the tray, and IsOverTarget measures
    // the distance to it.
    piece.dragStartPos = _objectsInitialInfo[i].position;
    piece.ownLayer = _initCameraLayer;
    piece.PutOnScreenPoint(places[i]);
    piece.object->SetWorldRotation(_objectsInitialInfo[i].rotation);
    piece.dragBreakFromBody = true;
    piece.DrawAboveTray(true);
    piece.object->SetActive(true);
    // Keeps the piece from being touched while the tray is moving; Arrive switches the collider on
    // again.
    piece.meshCollider->SetEnabled(false);
  }
  StartRoutine(Arrive());
}

Routine OperationTrayPickNew::Arrive() {
  ShowTray();
  co_await RideWithTray(_trayController->trayShowTime);
  for (const PickObject& piece : _pickObjects) piece.meshCollider->SetEnabled(true);
  OfferPieces();
}

// Also does the placing: a piece close enough snaps to its exact position. Each axis is divided by
// the screen's size, so on a 1920 by 1080 view an offset of 96 by 54 pixels is 0.05 each way,
// about 0.07 in length, and snaps at the default 0.1.
bool OperationTrayPickNew::IsOverTarget(Vec3, Vec2 screenPosition) {
  PickObject& piece = *_draggingPiece;
  const Vec2 away = (piece.ScreenPosOf(piece.dragStartPos) - screenPosition) / _mainCamera->PixelRect().Size();
  if (glm::length(away) > distanceToSnap) return false;
  piece.object->SetWorldPosition(piece.dragStartPos);
  piece.DrawAboveTray(false);
  // The dragged piece lies inside _pickObjects, so subtracting pointers gives its index.
  const auto index = static_cast<size_t>(&piece - _pickObjects.data());
  if (index < extraReadyObjects.size()) extraReadyObjects[index]->SetActive(true);
  return true;
}

Routine OperationTrayPickNew::SendTrayAway() {
  _operationstage->ResetToolGlows();
  _trayController->hideTray();
  // A plain wait is enough, as the pieces stay in the body.
  co_await WaitSeconds(_trayController->trayHideTime);
  _opActionController->endOpAction();
}

void OperationTrayPickNew::updateDragHelperPositions() {
  OperationPickObjectsNewBase::updateDragHelperPositions();
  // The helper list may be shorter than the list of pieces, or longer; the extra entries are left
  // alone.
  for (size_t i = 0; i < std::min(extraHelperObjects.size(), _pickObjects.size()); ++i) {
    extraHelperObjects[i]->SetActive(!_pickObjects[i].onTarget);
  }
}

}  // namespace game
