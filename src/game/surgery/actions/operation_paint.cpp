/*
 * Lets the player paint marked areas of a mesh and measures progress in pixels. A hit inside an
 * unfinished area paints the shared surface, then the pixels over the threshold are counted again
 * and the increase is credited to that area. When every area is full, the action ends.
 */
#include "game/surgery/actions/operation_paint.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"

namespace game {

void OperationPaint::Describe(Fields& fields) {
  OperationActionBase::Describe(fields);
  FIELDS(fields, myMeshFilter, paintTexture2d, brush, materialNumber, pixelPaintThreshold, paintTool, _toolVfx,
         paintDefinitions);
}

void OperationPaint::internalStart() {
  _operationstage->ShowSelectToolGlow(paintTool);
  for (const PaintDefinition& area : paintDefinitions) {
    // The centre is stored in the mesh's space to match the hit points. A required count of 0 or
    // less becomes 1, which keeps the division in Credit valid.
    _internalPaintDefinition.push_back({myMeshFilter->object->WorldToLocal(area.paintArea->object->WorldPosition()),
                                        static_cast<float>(std::max(area.pixelsCompletedToFinish, 1))});
  }
  _surface.TakeOver(myMeshFilter, materialNumber);
  _brushPixels = ImagePixels(brush);
  _paintPixels = ImagePixels(paintTexture2d);
  updateHelpers();
  _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Polyp);
}

void OperationPaint::checkHit(Vec2, Ref<MeshFilter> meshFilter, const RaycastHit& hit) {
  if (CheckTool(paintTool) && meshFilter == myMeshFilter)
    pressInMesh(myMeshFilter->object->WorldToLocal(hit.point), hit);
}

// Where areas overlap, each paints in turn and is credited with what its own pass added. Pixels
// are not tied to an area by position, so paint that spills over the edge counts too.
void OperationPaint::pressInMesh(Vec3 point, const RaycastHit& hit) {
  for (size_t k = 0; k < paintDefinitions.size(); ++k) {
    InternalPaintDefinition& area = _internalPaintDefinition[k];
    if (IsAreaComplete(k) || glm::distance(point, area.centre) > paintDefinitions[k].paintArea->areaSize) continue;
    paintTextureWithBrushColors(_surface, hit.textureCoord, _brushPixels, _paintPixels);
    const int newlyPainted = paintAlphasCompleted() - _lastPixelsCompleted;
    if (newlyPainted > 0) Credit(area, newlyPainted);
  }
  // Once the action has ended, nothing would stop its effect again.
  if (_completedPaints < paintDefinitions.size()) {
    VFXManager::Instance()->PlayWorldVFX(_toolVfx, hit.point, nullptr, false, true, true);
  }
}

// With 200 pixels required, 50 give 0.25 and another 150 complete the area. The cap makes the
// comparison with 1 exact, and pressInMesh skips a full area, so it is completed once.
void OperationPaint::Credit(InternalPaintDefinition& area, int pixels) {
  _lastPixelsCompleted += pixels;
  area.pixelsCompleted += static_cast<float>(pixels);
  area.currentCompletition = std::min(area.pixelsCompleted / area.pixelsCompletedtoFinish, 1.0f);
  if (area.currentCompletition == 1) {
    _operationstage->ShowGoodFeedback();
    ++_completedPaints;
    if (_completedPaints < paintDefinitions.size()) {
      updateHelpers();
    } else {
      _woundHelperLogic->deactiveHelper();
      _opActionController->endOpAction();
    }
  }
  // Reports this area's own progress, not that of the whole action.
  changeWoundReadyRatio(area.currentCompletition);
}

// Scans the whole surface, so its cost grows with the texture and is paid for each area a touch
// paints.
int OperationPaint::paintAlphasCompleted() const {
  const float threshold = pixelPaintThreshold;
  const float* const end = _surface.paintAlphas.data() + _surface.paintAlphas.size();
  int count = 0;
  for (const float* alpha = _surface.paintAlphas.data(); alpha != end; ++alpha) count += *alpha >= threshold;
  return count;
}

void OperationPaint::updateHelpers() {
  std::vector<Vec2> points;
  for (size_t k = 0; k < paintDefinitions.size(); ++k) {
    if (!IsAreaComplete(k))
      points.push_back(_operationstage->WorldToHud(paintDefinitions[k].paintArea->object->WorldPosition()));
  }
  _woundHelperLogic->setPolypsPositions(points);
}

void OperationPaint::onRelease() { VFXManager::Instance()->StopVFX(_toolVfx); }

}  // namespace game
