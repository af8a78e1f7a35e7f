#pragma once

#include "game/surgery/actions/operation_pick_objects_new_base.h"

namespace game {

// Pieces are pulled out of the body and dropped on a tray, which carries them away.
class OperationPickObjectsNew : public OperationPickObjectsNewBase {
 public:
  void Describe(Fields& fields) override;
  void lateAwakeActions(Ref<OperationActionController> controller) override;
  void internalStart() override;
  void EndRoutine() override;

 protected:
  bool IsOverTarget(Vec3 position, Vec2 screenPosition) override;
  void OnAllObjectsInTarget() override { StartRoutine(CarryAway()); }

 private:
  Routine CarryAway();

  // Displaces and turns each piece at random before the block starts.
  bool useScatter = false;
  float minDistanceRandomScatter = 0.05f;
  float maxDistanceRandomScatter = 0.3f;
  float xRotationRange = 20, yRotationRange = 20, zRotationRange = 20;
};

// Pieces arrive on a tray, and each is put back in its own place.
class OperationTrayPickNew : public OperationPickObjectsNewBase {
 public:
  struct InitialInfo {
    Vec3 position;
    Quat rotation;
  };

  void Describe(Fields& fields) override;
  void awakeActions(Ref<OperationActionController> controller) override;
  void internalStart() override;

  Vec3 PlaceOf(size_t piece) const { return _objectsInitialInfo.at(piece).position; }

 protected:
  bool IsOverTarget(Vec3 position, Vec2 screenPosition) override;
  void OnAllObjectsInTarget() override { StartRoutine(SendTrayAway()); }
  void updateDragHelperPositions() override;

 private:
  Routine Arrive();
  Routine SendTrayAway();

  bool hideObjects = false;
  // A fraction of the screen.
  float distanceToSnap = 0.1f;
  // For each piece: shown until it is placed, and once it is.
  std::vector<Ref<Object>> extraHelperObjects;
  std::vector<Ref<Object>> extraReadyObjects;
  std::vector<InitialInfo> _objectsInitialInfo;
  Layer _initCameraLayer;
};

}  // namespace game
