/*
 * Deforms a mesh by restoring the rest vertices each frame, running the subscribed steps on that
 * working copy and then writing it to the visible mesh. The idle step adds a share of the way
 * towards an optional second pose. Start and late update run from the component's own callbacks
 * when there is no action controller; with one, the controller calls them.
 */
#include "game/surgery/actions/interactive_mesh_base.h"

#include "engine/graphics/mesh_renderer.h"

namespace game {

void InteractiveMeshBase::Describe(Fields& fields) {
  OperationActionBase::Describe(fields);
  FIELDS(fields, myMeshFilter, timeIdleMovement);
  OPTIONAL_FIELDS(fields, meshIdle);
}

void InteractiveMeshBase::OnStart() {
  if (!_opActionController) internalStart();
}

void InteractiveMeshBase::OnLateUpdate() {
  if (!_opActionController) internalLateUpdate(Time().delta);
}

void InteractiveMeshBase::internalStart() {
  _myMesh = myMeshFilter->GetMesh();
  _meshVertices = _startMeshVertices = _myMesh->vertices;
  if (!meshIdle) return;
  const std::vector<Vec3>& idle = meshIdle->sharedMesh->vertices;
  // Vertices that the idle pose lacks keep a zero direction and stay at rest.
  _verticesIdleDirection.assign(_meshVertices.size(), Vec3(0));
  for (size_t i = 0; i < std::min(idle.size(), _meshVertices.size()); ++i) {
    _verticesIdleDirection[i] = idle[i] - _startMeshVertices[i];
  }
}

void InteractiveMeshBase::internalEnable() {
  if (meshIdle) internalUpdate.AddUnique(this, &InteractiveMeshBase::updateIdle);
}

void InteractiveMeshBase::internalDisable() { internalUpdate.Remove(this, &InteractiveMeshBase::updateIdle); }

void InteractiveMeshBase::internalLateUpdate(float dt) {
  // A wound made in the middle of a frame has its late update before its start.
  if (!_myMesh) return;
  // The steps add offsets to the vertices, so without this reset the offsets would pile up from
  // frame to frame.
  resetMeshState();
  internalUpdate(dt);
  updateVisualMesh();
}

void InteractiveMeshBase::updateVisualMesh() { _myMesh->vertices = _meshVertices; }

void InteractiveMeshBase::updateIdle(float dt) {
  updateIdleAnim(dt);
  for (size_t i = 0; i < _verticesIdleDirection.size(); ++i) {
    _meshVertices[i] += _verticesIdleDirection[i] * _verticesIdleMovement;
  }
}

void InteractiveMeshBase::updateIdleAnim(float dt) {
  // The weight swings between 0 and 1 and the excess is reflected at either end: rising from 0.95
  // by 0.1 gives 1.05, which becomes 0.95 on the way down.
  _verticesIdleMovement += (_movingUp ? dt : -dt) / timeIdleMovement;
  if (_verticesIdleMovement < 0) {
    _verticesIdleMovement = -_verticesIdleMovement;
    _movingUp = true;
  } else if (_verticesIdleMovement > 1) {
    _verticesIdleMovement = 2 - _verticesIdleMovement;
    _movingUp = false;
  }
}

}  // namespace game
