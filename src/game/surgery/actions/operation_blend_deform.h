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
    std::vector<MoveVertex> blendVertex;
    // In the world.
    Vec3 start{0};
    Vec3 target{0};
    float currentCompletition = 0;
    bool isCompleted = false;
  };

  Vec2 StartOnScreen(const InternalDeformDefinition& handle) const;
  Vec2 PathOnScreen(const InternalDeformDefinition& handle) const;
  float GrabDistance() const;
  void Complete(InternalDeformDefinition& handle);
  void updateDragHelperPositions();

  // A handle let go above this springs forward.
  float deformCompleteThreshold = 0.9f;
  float deformBackSpeed = 1;
  // Of the view's height: how near a handle a press grabs it, and how far it may be pulled the wrong way.
  float dragScreenRatio = 0.2f;

  std::vector<InternalDeformDefinition> _internalDeformDefinition;
  InternalDeformDefinition* _selectedDeform = nullptr;
  size_t _completedDeforms = 0;
};

}  // namespace game
