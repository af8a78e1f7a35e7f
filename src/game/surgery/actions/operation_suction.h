#pragma once

#include "engine/graphics/mesh.h"
#include "game/content_data/vfx/vfx_id.h"
#include "game/surgery/actions/operation_action_base.h"

namespace game {

// Draws off a fluid: while the tool is held on its surface, the surface dips there and sinks as a whole.
class OperationSuction : public OperationActionBase {
 public:
  void Describe(Fields& fields) override;
  void awakeActions(Ref<OperationActionController> controller) override;
  void internalStart() override;
  void internalLateUpdate(float dt) override;
  void onRelease() override;
  void checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) override;
  void EndRoutine() override { EnableExtraColliders(false); }

  Ref<MeshFilter> myMeshFilter;

 private:
  void EnableExtraColliders(bool enable);
  void pressInMesh(Vec3 point, const RaycastHit& hit);
  void updateDepression(float dt);
  float getWantedDepression(Vec3 restPosition) const;

  Vec3 endFluidPos{0};
  float suctionRelativeSpeed = 0.2f;
  VFXId _toolVfx = VFXId::Unassigned;
  float downDepressionVelocity = 0.1f;
  float upDepressionVelocity = 0.1f;
  // Half the depth of the dip's centre.
  float depressionDepth = 0.1f;
  float depressionRadious = 0.1f;
  // They take touches only while this runs.
  std::vector<Ref<MeshCollider>> extraColliders;
  // A hint that shows while the tool is not in use.
  Ref<Object> helper;
  float showAgainTime = 3;

  MeshPtr _myMesh;
  std::vector<Vec3> _startMeshVertices;
  std::vector<float> _verticesDepression;
  Vec3 _startFluidPos{0};
  float _currentCompletition = 0;
  // Where the tool touched in this frame.
  std::optional<Vec3> _depressionPoint;
  float _showHelperTimer = 0;
};

}  // namespace game
