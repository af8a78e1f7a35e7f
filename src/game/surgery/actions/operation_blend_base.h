#pragma once

#include "engine/graphics/mesh_renderer.h"
#include "game/surgery/actions/operation_action_base.h"

namespace engine {
class Camera;
}

namespace game {

// Base of the actions that blend a mesh between two shapes with the same vertices.
class OperationBlendBase : public OperationActionBase {
 public:
  // A vertex that differs between the two shapes.
  struct MoveVertex {
    size_t vertexNumber = 0;
    Vec3 startPos{0};
    Vec3 deltaPos{0};
    // The weight that it is heading for, and the one shown.
    float deltaValue = 0;
    float currentDelta = 0;
  };

  void Describe(Fields& fields) override;
  void internalStart() override;

  // Empty if the shapes have different numbers of vertices.
  static std::vector<MoveVertex> separateBlendMeshVertex(const Mesh& startMesh, const Mesh& targetMesh,
                                                         float forcedDelta);

  Ref<MeshFilter> myMeshFilter;
  Ref<MeshFilter> startMeshFilter;

 protected:
  // Whether the shapes have as many vertices as the start shape; logs an error if not. Either may be null.
  bool MatchStartShape(const Ref<MeshFilter>& target, const Ref<MeshFilter>& visible) const;
  // Puts a vertex's working position at that weight.
  void Show(MoveVertex& vertex, float weight);
  void updateVisualMesh() { _myMesh->vertices = _meshVertices; }

  std::vector<Vec3> _meshVertices;
  MeshPtr _myMesh;
  Ref<Camera> _mainCamera;
};

}  // namespace game
