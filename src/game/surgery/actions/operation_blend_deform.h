#pragma once

#include "game/surgery/actions/operation_blend_base.h"

namespace game {

// Pulls tissue aside with the forceps: each handle is dragged along a line, and springs back if let go too early.
class OperationBlendDeform : public OperationBlendBase {
 public:
  struct DeformDefinition {
    void Describe(Fields& fields) { FIELDS(fields, targetMeshFilter, startPoint, targetPoint); }

    Ref<MeshFilter> targetMeshFilter;
    Ref<Object> startPoint;
    Ref<Object> targetPoint;
  };

  void Describe(Fields& fields) override;
  void internalStart() override;
  void internalLateUpdate(float dt) override;
  void onPress(Vec2 fingerPos) override;
  void onPressing(Vec2 fingerPos) override;
  void onRelease() override { _selectedDeform = nullptr; }

  bool IsHandleComplete(size_t index) const { return _internalDeformDefinition.at(index).isCompleted; }

  std::vector<DeformDefinition> deformDefinitions;

 private:
  struct InternalDeformDefinition {
    Vec2 Direction() const { return targetScreenPoint - startScreenPoint; }

    std::vector<MoveVertex> blendVertex;
    Vec2 startScreenPoint{0};
    Vec2 targetScreenPoint{0};
    float currentCompletition = 0;
    bool isCompleted = false;
  };

  void Complete(InternalDeformDefinition& handle);
  void updateDragHelperPositions();

  // A handle let go above this springs forward.
  float deformCompleteThreshold = 0.9f;
  float deformBackSpeed = 1;
  // Of the screen's height: how near a handle a press grabs it, and how far it may be pulled the wrong way.
  float dragScreenRatio = 0.2f;

  std::vector<InternalDeformDefinition> _internalDeformDefinition;
  InternalDeformDefinition* _selectedDeform = nullptr;
  size_t _completedDeforms = 0;
  float _dragScreenDistance = 0;
};

}  // namespace game
