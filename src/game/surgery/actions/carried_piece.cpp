/*
 * Moves a loose piece by the finger while holding its distance from the main camera. Grab records
 * that distance and the finger's world point, and DragTo then adds the change in that point to the
 * piece's position, so the piece keeps its offset from the finger. The methods that correct the
 * position move the drag point along with the piece, so the next drag carries on without a jump.
 */
#include "game/surgery/actions/carried_piece.h"

#include "engine/graphics/camera.h"
#include "game/surgery/surgery_types.h"
#include "game/surgery/trays/new_tray_controller.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {

CarriedPiece::CarriedPiece(Ref<MeshCollider> collider, const NewTrayController& tray, Ref<Camera> camera, int number,
                           const std::string& cameraName)
    : object(collider->object),
      meshCollider(collider),
      mainCamera(camera),
      myCamera(tray.MakePieceCamera(camera, number, cameraName)),
      myCameraLayer(tray.PieceLayer(number)),
      ownLayer(object->layer),
      dragStartPos(object->WorldPosition()),
      dragCurrentPos(dragStartPos) {}

std::optional<RaycastHit> CarriedPiece::Pick(const Camera& camera, const NewTrayController& tray, Vec2 fingerPos) {
  return Physics::Raycast(camera.ScreenPointToRay(fingerPos), 100, LayerMask::All().Without(tray.trayObject->layer));
}

Vec3 CarriedPiece::AtDepth(Vec2 screen) const { return mainCamera->ScreenToWorldPoint({screen, currentDragDistance}); }

Vec2 CarriedPiece::ScreenPosOf(Vec3 world) const { return mainCamera->WorldToScreenPoint(world); }

void CarriedPiece::Grab(const RaycastHit& hit, Vec2 fingerPos) {
  // The depth comes from the point that was hit and not from the piece's origin, so finger and
  // touched surface move at the same rate.
  currentDragDistance = glm::distance(mainCamera->Position(), hit.point);
  dragCurrentPos = object->WorldPosition();
  lastDragPoint = AtDepth(fingerPos);
  isBeingDrag = true;
}

void CarriedPiece::DragTo(Vec2 screen) {
  const Vec3 point = AtDepth(screen);
  dragCurrentPos += point - std::exchange(lastDragPoint, point);
  Place();
}

Vec2 CarriedPiece::BringOnScreen(Vec2 screen) {
  // With a view 800 pixels wide, a point at x 830 is clamped to 800 and the piece rides 30 pixels
  // to the left.
  const Vec2 clamped = glm::clamp(screen, mainCamera->PixelRect().Min(), mainCamera->PixelRect().Max());
  if (clamped != screen) RideAlong(clamped - screen);
  return clamped;
}

void CarriedPiece::KeepWithinWidth() {
  const Vec3 shift = KeptWithinWidth(*mainCamera, dragCurrentPos) - dragCurrentPos;
  if (IsZero(shift)) return;
  dragCurrentPos += shift;
  // The drag point takes the same shift; otherwise the offset between finger and piece would
  // change.
  lastDragPoint += shift;
  Place();
}

void CarriedPiece::PutOnScreenPoint(Vec2 screen) {
  currentDragDistance = glm::distance(mainCamera->Position(), dragStartPos);
  // Piece and drag point coincide here, so a following drag holds the piece by its origin.
  dragCurrentPos = lastDragPoint = AtDepth(screen);
  Place();
}

void CarriedPiece::DrawAboveTray(bool above) const {
  myCamera->SetActive(above);
  object->SetLayerRecursively(above ? myCameraLayer : ownLayer);
}

}  // namespace game
