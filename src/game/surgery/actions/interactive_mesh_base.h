#pragma once

#include "engine/graphics/mesh.h"
#include "game/surgery/actions/operation_action_base.h"

namespace game {

// A touchable mesh that is rebuilt from its rest pose every frame by a list of steps.
class InteractiveMeshBase : public OperationActionBase {
 public:
  void Describe(Fields& fields) override;
  void internalStart() override;
  void internalLateUpdate(float dt) override;

  Ref<MeshFilter> myMeshFilter;
  // Optional: a pose that the mesh breathes towards.
  Ref<MeshFilter> meshIdle;
  float timeIdleMovement = 1;

 protected:
  // These add and remove the steps of `internalUpdate`.
  virtual void internalEnable();
  virtual void internalDisable();

  void OnStart() override;
  void OnEnable() override { internalEnable(); }
  void OnDisable() override { internalDisable(); }
  void OnLateUpdate() override;

  void resetMeshState() { _meshVertices = _startMeshVertices; }
  void updateVisualMesh();
  void updateIdle(float dt);
  void updateIdleAnim(float dt);

  MeshPtr _myMesh;
  std::vector<Vec3> _meshVertices;
  std::vector<Vec3> _startMeshVertices;
  std::vector<Vec3> _verticesIdleDirection;
  float _verticesIdleMovement = 0;
  bool _movingUp = true;
  // The deformation steps, given the frame time. A step may add and remove others.
  Event<float> internalUpdate;
};

}  // namespace game
