#pragma once

#include "engine/graphics/mesh.h"
#include "game/surgery/actions/operation_action_base.h"

namespace game {

class NewTrayController;

// A tool action: growths are torn off with the forceps and dropped on the tray that slides in for the first of them.
class OperationPickObjectsOldTumor : public OperationActionBase {
 public:
  struct PickObject {
    Ref<MeshFilter> meshFilter;
    Ref<MeshCollider> meshCollider;
    MeshPtr mesh;
    std::vector<Vec3> baseMeshVertices;
    bool isBeingPress = false;
    bool isBeingDrag = false;
    bool dragBreakFromBody = false;
    bool onTray = false;
    // The distance from the camera at which it is held.
    float currentDragDistance = 0;
    Vec3 lastDragPoint{0}, dragDesiredPos{0}, dragCurrentPos{0};
    // The grab point and the stretch, in the object's space.
    Vec3 dragRelativePoint{0}, lastDragRelativeDir{0};
    // Draws it above the tray once it is torn off.
    Ref<Camera> myCamera;
    Layer myCameraLayer;
  };

  void Describe(Fields& fields) override;
  void awakeActions(Ref<OperationActionController> controller) override;
  void internalStart() override;
  void internalLateUpdate(float dt) override;
  void checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) override;
  void onScreenResized() override;
  void EndRoutine() override;

  const std::vector<PickObject>& Objects() const { return _pickObjects; }
  Ref<NewTrayController> Tray() const { return _trayController; }

 private:
  void dragPress(Vec2 fingerPos, PickObject& picked, const RaycastHit& hit);
  void Follow(PickObject& picked, float dt);
  void TearOff(PickObject& picked);
  void LayOnTray(PickObject& picked);
  void updateDeformation(PickObject& picked, Vec3 stretch) const;
  // Moves the last drag point to a screen point at the drag depth, and answers how far it went in the world.
  Vec3 MoveDragPoint(PickObject& picked, Vec2 screenPoint) const;
  Routine HideTrayAndFollow();
  void updateDragHelperPositions();

  Ref<MeshFilter> myMeshFilter;
  std::vector<Ref<MeshCollider>> pickObjectsColliders;
  float dragBreakDistance = 0.1f;
  float dragBreakHeightDelta = 0.1f;
  float dragElasticity = 10;
  float dragRadious = 0.1f;
  // Without it an object comes off at once, and follows the finger stiffly and silently.
  bool useDeformation = false;

  std::vector<PickObject> _pickObjects;
  Ref<Camera> _mainCamera;
  Ref<NewTrayController> _trayController;
  Ref<MeshCollider> myMeshCollider;
  int _objectsInTray = 0;
};

}  // namespace game
