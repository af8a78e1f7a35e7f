#pragma once

#include "engine/graphics/physics.h"
#include "game/prelude.h"

namespace engine {
class Camera;
}

namespace game {

class NewTrayController;

// A loose piece that the forceps carry at a fixed depth. A camera of its own draws it above the tray.
struct CarriedPiece {
  CarriedPiece(Ref<MeshCollider> collider, const NewTrayController& tray, Ref<Camera> mainCamera, int number,
               const std::string& cameraName);

  // What the forceps would take hold of under the finger; the tray itself is ignored.
  static std::optional<RaycastHit> Pick(const Camera& camera, const NewTrayController& tray, Vec2 fingerPos);

  // The world point under a screen point, at the piece's depth.
  Vec3 AtDepth(Vec2 screen) const;
  Vec2 ScreenPosOf(Vec3 world) const;
  void Place() const { object->SetWorldPosition(dragCurrentPos); }
  void Grab(const RaycastHit& hit, Vec2 fingerPos);
  // Moves the piece as far as its drag point must go to lie under that screen point.
  void DragTo(Vec2 screen);
  void RideAlong(Vec2 screenDelta) { DragTo(ScreenPosOf(lastDragPoint) + screenDelta); }
  // Moves the piece until this screen point of it is on the screen, and answers where that point then is.
  Vec2 BringOnScreen(Vec2 screen);
  void KeepWithinWidth();
  void PutOnScreenPoint(Vec2 screen);
  // Hands the piece to its own camera, or back to the layer that it came from.
  void DrawAboveTray(bool above) const;

  Ref<Object> object;
  Ref<MeshCollider> meshCollider;
  Ref<Camera> mainCamera;
  Ref<Camera> myCamera;
  Layer myCameraLayer;
  Layer ownLayer;
  Vec3 dragStartPos{0};
  Vec3 dragCurrentPos{0};
  Vec3 lastDragPoint{0};
  float currentDragDistance = 0;
  bool isBeingDrag = false;
};

}  // namespace game
