/*
 * Holds the settings and the running state of a painting action. Each paint definition has an
 * internal partner at the same index, created at the start, and all areas share one painted
 * surface and one running pixel total.
 */
#pragma once

#include "game/content_data/vfx/vfx_id.h"
#include "game/surgery/actions/operation_action_base.h"
#include "game/surgery/painting/painted_surface.h"

namespace game {

// Has marked areas of a mesh painted toward a target image, with the applicator or the laser.
class OperationPaint : public OperationActionBase {
 public:
  struct PaintDefinition {
    void Describe(Fields& fields) { FIELDS(fields, paintArea, pixelsCompletedToFinish); }

    Ref<OperationAreaHelper> paintArea;
    int pixelsCompletedToFinish = 0;
  };

  void Describe(Fields& fields) override;
  void internalStart() override;
  void onRelease() override;
  void checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) override;

  // Throws for an index without an internal partner, which includes any index before
  // internalStart.
  bool IsAreaComplete(size_t index) const { return _internalPaintDefinition.at(index).currentCompletition >= 1; }

  OperationToolEntries paintTool = OperationToolEntries::APPLICATOR;
  std::vector<PaintDefinition> paintDefinitions;

 private:
  struct InternalPaintDefinition {
    // In the mesh's space.
    Vec3 centre{0};
    // At least 1, as internalStart raises lower settings.
    float pixelsCompletedtoFinish = 1;
    float pixelsCompleted = 0;
    float currentCompletition = 0;
  };

  void pressInMesh(Vec3 point, const RaycastHit& hit);
  void Credit(InternalPaintDefinition& area, int pixels);
  int paintAlphasCompleted() const;
  void updateHelpers();

  Ref<MeshFilter> myMeshFilter;
  PicturePtr paintTexture2d;
  PicturePtr brush;
  int materialNumber = 0;
  // The paint alpha from which a pixel counts as painted.
  float pixelPaintThreshold = 0.8f;
  VFXId _toolVfx = VFXId::Unassigned;

  std::vector<InternalPaintDefinition> _internalPaintDefinition;
  size_t _completedPaints = 0;
  // Pixels credited so far over all areas; the next count is compared with it to find the new
  // ones.
  int _lastPixelsCompleted = 0;
  PaintedSurface _surface;
  ImagePixels _brushPixels;
  ImagePixels _paintPixels;
};

}  // namespace game
