#pragma once

#include "game/surgery/actions/operation_blend_base.h"
#include "game/surgery/painting/painted_surface.h"

namespace engine {
class LineRenderer;
}

namespace game {

// Closes a wound with strokes across it. Each good stitch is painted on and pulls the vertices near it shut.
class OperationBlendStitch : public OperationBlendBase {
 public:
  void Describe(Fields& fields) override;
  void awakeActions(Ref<OperationActionController> controller) override;
  void internalStart() override;
  void internalLateUpdate(float dt) override;
  void onPressing(Vec2 fingerPos) override;
  void onTouchDropped() override;
  void checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) override;

  // Points along the wound. A stitch stays within the band of their sizes.
  std::vector<Ref<OperationAreaHelper>> helperObjects;
  int visualHelpersCount = 5;

 private:
  // One end of a stroke: on the screen, on the texture and on the mesh.
  struct StrokeEnd {
    Vec2 screen{0};
    Vec2 pixel{0};
    Vec3 local{0};
  };

  void updateHelpers();
  bool IsInBand(Vec3 point) const;
  void pressInMesh(const StrokeEnd& touch);
  bool CrossesWound() const;
  void tryStitch();
  void changeMesh(Vec3 start, Vec3 end);
  void Reject();

  Ref<MeshFilter> targetMeshFilter;
  // How far closed the wound starts.
  float forceStartDelta = 0;
  float brushSize = 0.1f;
  float brushSolidSize = 0.03f;
  float vertexMoveCompletionValue = 0.7f;
  float woundCompletionToFinish = 0.8f;
  PicturePtr stitchWoundTexture;
  int stitchlineWidth = 2;
  int materialNumber = 0;
  float helperLineWidth = 0.005f;

  std::vector<MoveVertex> _blendVertex;
  float _completedVertexNumber = 0;
  float _currentCompletition = 0;
  bool _completedState = false;
  PaintedSurface _surface;
  ImagePixels _stitchWoundPixels;
  std::vector<Vec3> _relativeHelperPositions;

  Ref<LineRenderer> _stitchLine;
  StrokeEnd _start, _end;
  float _cameraDistToStitch = 0;
  bool _stitchDragingLine = false;
  // The stroke has failed, or has been tried already.
  bool _stitchDragFail = false;
  bool _stitchIsPressing = false;
  bool _isPressingThisStep = false;
};

}  // namespace game
