#pragma once

#include "game/content_data/vfx/vfx_id.h"
#include "game/surgery/actions/operation_blend_base.h"
#include "game/surgery/painting/painted_surface.h"

namespace game {

// Opens one or more incisions: the scalpel pushes the vertices under it toward the opened shape.
class OperationBlendCut : public OperationBlendBase {
 public:
  struct CutDefinition {
    void Describe(Fields& fields) { FIELDS(fields, cutArea, cutCompletionToFinish, helperObjects); }

    // They select the cut's vertices. Without any, it takes all that no other cut claims.
    std::vector<Ref<OperationAreaHelper>> cutArea;
    float cutCompletionToFinish = 0.8f;
    std::vector<Ref<Object>> helperObjects;
  };

  void Describe(Fields& fields) override;
  void internalStart() override;
  void internalLateUpdate(float dt) override;
  void onRelease() override;
  void checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) override;

  bool IsCutComplete(size_t index) const { return _internalCutDefinition.at(index).completedState; }

  std::vector<CutDefinition> cutDefinitions;

 private:
  struct InternalCutDefinition {
    std::shared_ptr<std::vector<MoveVertex>> blendVertex;
    float completedVertexNumber = 0;
    float currentCompletition = 0;
    bool completedState = false;
    bool completeAnimFinished = false;
  };

  void ShareOutVertices();
  void pressInMesh(Vec3 point, const RaycastHit& hit);
  // Answers whether any vertex moved.
  bool Settle(InternalCutDefinition& cut, float dt);
  void Finish(InternalCutDefinition& cut);
  bool HasLineGuide() const { return cutDefinitions.size() == 1 && cutDefinitions[0].helperObjects.size() == 2; }
  void updateHelpers();

  Ref<MeshFilter> targetMeshFilter;
  float brushSize = 0.1f;
  float tweenSpeed = 4;
  float vertexMoveCompletionValue = 0.7f;
  VFXId _toolVfx = VFXId::Unassigned;
  PicturePtr cutTexture;
  PicturePtr brush;
  int materialNumber = 0;

  std::vector<InternalCutDefinition> _internalCutDefinition;
  size_t _completedCuts = 0;
  PaintedSurface _surface;
  ImagePixels _brushPixels;
  ImagePixels _cutPixels;
};

}  // namespace game
