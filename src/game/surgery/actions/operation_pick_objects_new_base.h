#pragma once

#include "engine/graphics/mesh.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/surgery/actions/carried_piece.h"
#include "game/surgery/actions/operation_action_base.h"

namespace game {

// Base of the actions in which pieces are carried with the forceps between the body and a tray. A piece stretches until
// it breaks free, wobbles afterwards, and springs back if it is let go before.
class OperationPickObjectsNewBase : public OperationActionBase {
 public:
  struct PickObject : CarriedPiece {
    using CarriedPiece::CarriedPiece;

    MeshPtr mesh;
    std::vector<Vec3> baseMeshVertices;
    bool dragBreakFromBody = false;
    bool onTarget = false;
    Vec3 springDisplacement{0};
    Vec3 springVelocity{0};
  };

  void Describe(Fields& fields) override;
  void awakeActions(Ref<OperationActionController> controller) override;
  void internalStart() override;
  void internalLateUpdate(float dt) override;
  void onPress(Vec2 fingerPos) override;
  void onPressing(Vec2 fingerPos) override;
  void onRelease() override;
  void onTouchDropped() override;
  void onScreenResized() override;
  void EndRoutine() override;

  const std::vector<PickObject>& Pieces() const { return _pickObjects; }
  Ref<NewTrayController> Tray() const { return _trayController; }

 protected:
  // Asked about the piece being dropped.
  virtual bool IsOverTarget(Vec3 /*position*/, Vec2 /*screenPosition*/) { return false; }
  virtual void OnAllObjectsInTarget() {}
  virtual void updateDragHelperPositions();

  void ShowTray();
  // For that long, the pieces move as the tray does.
  Routine RideWithTray(float seconds);
  void OfferPieces();

  std::vector<Ref<MeshCollider>> pickObjectsColliders;
  std::vector<PickObject> _pickObjects;
  Ref<NewTrayController> _trayController;
  Ref<Camera> _mainCamera;
  PickObject* _draggingPiece = nullptr;

 private:
  void EnableBodyCollider(bool enable);
  void LetGo();
  void BreakFree(PickObject& piece, Vec2 fingerPos);
  void Wobble(PickObject& piece, float dt) const;
  // False for a piece that is already at rest.
  bool ReturnToPlace(PickObject& piece, float dt) const;
  void Reshape(PickObject& piece) const;
  Vec3 Limited(Vec3 displacement) const;

  Ref<MeshFilter> myMeshFilter;
  float dragBreakDistance = 0.1f;
  float dragBreakHeightDelta = 0.1f;
  float dragRadious = 0.1f;
  float springConstant = 1;
  float springFriction = 1;
  float springLimit = 0.1f;
  float notBreakBackSpeed = 5;
  // Without it a piece breaks free at once.
  bool useDeformation = false;
  AudioEventsType pickObjectSfx = AudioEventsType::None;
  AudioEventsType pickBreakObjectSfx = AudioEventsType::None;
  AudioEventsType readyObjectSfx = AudioEventsType::None;
  size_t _objectsInTarget = 0;
};

}  // namespace game
