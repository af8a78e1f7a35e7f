/*
 * Prepares a mesh for blending between a start and a target shape. It lists the vertices that
 * differ, and Show places one of them in a working copy by weight; updateVisualMesh then has to
 * copy the result to the visible mesh. Vertices are matched by index, so the shapes must agree in
 * vertex count.
 */
#include "game/surgery/actions/operation_blend_base.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"
#include "game/surgery/actions/operation_action_controller.h"

namespace game {

void OperationBlendBase::Describe(Fields& fields) {
  OperationActionBase::Describe(fields);
  FIELDS(fields, myMeshFilter, startMeshFilter);
}

void OperationBlendBase::internalStart() {
  _myMesh = myMeshFilter->GetMesh();
  _meshVertices = _myMesh->vertices;
  // The camera comes from the controller, so these actions need awakeActions to have run first.
  _mainCamera = _opActionController->mainCamera;
}

std::vector<OperationBlendBase::MoveVertex> OperationBlendBase::separateBlendMeshVertex(const Mesh& startMesh,
                                                                                        const Mesh& targetMesh,
                                                                                        float forcedDelta) {
  std::vector<MoveVertex> moving;
  if (startMesh.VertexCount() != targetMesh.VertexCount()) return moving;
  for (size_t i = 0; i < startMesh.vertices.size(); ++i) {
    const Vec3 delta = targetMesh.vertices[i] - startMesh.vertices[i];
    // Both weights begin at the same value, so a new vertex is already at its goal and does not
    // move until its goal changes.
    if (!IsZero(delta)) moving.push_back({i, startMesh.vertices[i], delta, forcedDelta, forcedDelta});
  }
  return moving;
}

bool OperationBlendBase::MatchStartShape(const Ref<MeshFilter>& target, const Ref<MeshFilter>& visible) const {
  const int count = startMeshFilter->sharedMesh->VertexCount();
  const auto matches = [count](const Ref<MeshFilter>& shape) {
    // A null shape counts as matching, which lets callers leave one out.
    return !shape || shape->sharedMesh->VertexCount() == count;
  };
  if (matches(target) && matches(visible)) return true;
  const auto describe = [](std::string_view role, const Ref<MeshFilter>& shape) {
    return shape ? fmt::format(" {} Mesh {} {}", role, shape->object->name, shape->sharedMesh->VertexCount()) : "";
  };
  GameLog::LogError("ERROR vertex count is not equal." + describe("Start", startMeshFilter) +
                    describe("Target", target) + describe("My", visible));
  return false;
}

void OperationBlendBase::Show(MoveVertex& vertex, float weight) {
  vertex.currentDelta = weight;
  // Weight 0 is the start shape and 1 the target: with an offset of 4 along y, a weight of 0.25
  // raises the vertex by 1.
  _meshVertices[vertex.vertexNumber] = vertex.startPos + vertex.deltaPos * weight;
}

}  // namespace game
