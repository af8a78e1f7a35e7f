/*
 * Opens cuts in a mesh as the scalpel passes over it. At the start the movable vertices are shared
 * out among the cut definitions; each touch then raises the goal weights of the vertices near the
 * finger and paints the cut texture. The late update eases the shown weights towards those goals.
 * When enough of a cut's vertices are far enough along, the rest are opened too, and once the last
 * cut has settled the action ends.
 */
#include "game/surgery/actions/operation_blend_cut.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"

namespace game {

void OperationBlendCut::Describe(Fields& fields) {
  OperationBlendBase::Describe(fields);
  FIELDS(fields, targetMeshFilter, brushSize, tweenSpeed, vertexMoveCompletionValue, _toolVfx, cutTexture, brush,
         materialNumber, cutDefinitions);
}

void OperationBlendCut::internalStart() {
  OperationBlendBase::internalStart();
  // On a mismatch the list of cuts stays empty, so touches and late updates have nothing to work
  // on.
  if (!MatchStartShape(targetMeshFilter, myMeshFilter)) return;
  ShareOutVertices();
  _operationstage->ShowSelectToolGlow(OperationToolEntries::SCALPEL);
  _surface.TakeOver(myMeshFilter, materialNumber);
  _brushPixels = ImagePixels(brush);
  _cutPixels = ImagePixels(cutTexture);
  updateHelpers();
  if (!HasLineGuide()) _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Dot);
}

void OperationBlendCut::ShareOutVertices() {
  // A pool of vertices not yet given to a cut. It is shared by pointer because a definition
  // without areas takes the pool itself.
  const auto unclaimed = std::make_shared<std::vector<MoveVertex>>(
      separateBlendMeshVertex(*startMeshFilter->sharedMesh, *targetMeshFilter->sharedMesh, 0));
  for (size_t k = 0; k < cutDefinitions.size(); ++k) {
    const auto& areas = cutDefinitions[k].cutArea;
    if (areas.empty()) {
      GameLog::LogWarningFormat("Cut definition {0} doesn't have cut area to work, use the full remaining blend mesh",
                                k);
      // If 4 of 10 vertices went to an earlier cut, this one holds the other 6. A later definition
      // with areas still removes its own from the same pool.
      _internalCutDefinition.push_back({unclaimed});
      continue;
    }
    const auto isInside = [&](const MoveVertex& vertex) {
      return std::ranges::any_of(areas, [&](const Ref<OperationAreaHelper>& area) {
        // The start positions are in the mesh's local space, so the area's centre is brought
        // there, and its size is measured in local units too.
        const Vec3 centre = myMeshFilter->object->WorldToLocal(area->object->WorldPosition());
        return glm::distance(centre, vertex.startPos) <= area->areaSize;
      });
    };
    const auto claimed = std::make_shared<std::vector<MoveVertex>>();
    std::ranges::copy_if(*unclaimed, std::back_inserter(*claimed), isInside);
    // Claimed vertices leave the pool, so where areas overlap the earlier definition wins and no
    // vertex is moved by two cuts.
    std::erase_if(*unclaimed, isInside);
    // An entry is added in either branch, so this list and cutDefinitions share their indexes, on
    // which pressInMesh relies.
    _internalCutDefinition.push_back({claimed});
  }
}

void OperationBlendCut::checkHit(Vec2, Ref<MeshFilter> meshFilter, const RaycastHit& hit) {
  // The tool is checked before the mesh, so a wrong tool counts as a mistake over another mesh as
  // well.
  if (CheckTool(OperationToolEntries::SCALPEL) && meshFilter == myMeshFilter) {
    pressInMesh(myMeshFilter->object->WorldToLocal(hit.point), hit);
  }
}

void OperationBlendCut::pressInMesh(Vec3 point, const RaycastHit& hit) {
  for (size_t k = 0; k < _internalCutDefinition.size(); ++k) {
    InternalCutDefinition& cut = _internalCutDefinition[k];
    if (cut.completedState) continue;
    bool touched = false, moved = false;
    for (MoveVertex& vertex : *cut.blendVertex) {
      // The distance is taken to the vertex as it is now shown, not to its start position.
      const float distance = glm::distance(_meshVertices[vertex.vertexNumber], point);
      if (distance > brushSize) continue;
      touched = true;
      // The weight falls from 1 under the finger to 0 at the brush's edge: with a brush of 0.2, a
      // distance of 0.05 gives 0.75.
      const float weight = 1 - distance / brushSize;
      // Goals are raised and never lowered here, so passing again at the edge does not close the
      // cut.
      if (vertex.deltaValue >= weight) continue;
      // Counts a vertex once, as its goal crosses the threshold. With a threshold of 0.7, going
      // from 0.5 to 0.75 counts, and going on to 0.9 does not.
      if (vertex.deltaValue < vertexMoveCompletionValue && vertexMoveCompletionValue <= weight)
        ++cut.completedVertexNumber;
      vertex.deltaValue = weight;
      moved = true;
    }

    const float needed = cutDefinitions[k].cutCompletionToFinish;
    if (moved) {
      paintTextureWithBrushColors(_surface, hit.textureCoord, _brushPixels, _cutPixels);
      // A moved vertex means that the list is not empty, so the divisor is above zero.
      cut.currentCompletition = cut.completedVertexNumber / static_cast<float>(cut.blendVertex->size());
    }
    if (moved && cut.currentCompletition >= needed) {
      cut.completedState = true;
      // The remaining vertices are sent to the full shape, and Settle brings them there without
      // further touches.
      for (MoveVertex& vertex : *cut.blendVertex) vertex.deltaValue = 1;
      _operationstage->ShowGoodFeedback();
      updateHelpers();
    }
    // Progress is relative to the share needed: 0.4 completed of 0.8 needed shows as half. It is
    // shown even when the touch moved nothing.
    if (touched) changeWoundReadyRatio(cut.currentCompletition / needed);
  }
  VFXManager::Instance()->PlayWorldVFX(_toolVfx, hit.point, nullptr, false, true, true);
}

void OperationBlendCut::internalLateUpdate(float dt) {
  bool anyMoved = false;
  for (InternalCutDefinition& cut : _internalCutDefinition) {
    const bool moved = Settle(cut, dt);
    if (moved) {
      // A complete cut is finished on the first frame in which none of its vertices moved, so its
      // opening is seen to the end.
      anyMoved = true;
    } else if (cut.completedState && !cut.completeAnimFinished) {
      Finish(cut);
    }
  }
  if (anyMoved) updateVisualMesh();
}

void OperationBlendCut::Finish(InternalCutDefinition& cut) {
  cut.completeAnimFinished = true;
  ++_completedCuts;
  // The flag above lets each cut count once, so the action ends when the last one arrives here.
  if (_completedCuts < _internalCutDefinition.size()) return;
  _woundHelperLogic->deactiveHelper();
  _opActionController->endOpAction();
}

bool OperationBlendCut::Settle(InternalCutDefinition& cut, float dt) {
  bool moved = false;
  for (MoveVertex& vertex : *cut.blendVertex) {
    const float left = vertex.deltaValue - vertex.currentDelta;
    if (left == 0) continue;
    // A step covers a share of what is left: 0.5 left at speed 4 and 0.05 seconds moves 0.1. Such
    // steps alone would hardly ever arrive, so the last 0.01 is snapped, and so is an overshoot,
    // where the rest is negative.
    Show(vertex, left <= 0.01f ? vertex.deltaValue : vertex.currentDelta + left * tweenSpeed * dt);
    moved = true;
  }
  return moved;
}

void OperationBlendCut::updateHelpers() {
  const auto onHud = [this](const Ref<Object>& marker) { return _operationstage->WorldToHud(marker->WorldPosition()); };
  // A line guide is placed between the first definition's two markers and switched on here. Dots
  // are only repositioned; internalStart switches them on.
  if (HasLineGuide()) {
    const auto& ends = cutDefinitions[0].helperObjects;
    _woundHelperLogic->setCutPosition(onHud(ends[0]), onHud(ends[1]), 0, 0);
    _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Cut);
    return;
  }
  std::vector<Vec2> dots;
  for (size_t k = 0; k < cutDefinitions.size(); ++k) {
    // Finished cuts drop out, so the dots point to the work that remains.
    if (!IsCutComplete(k)) std::ranges::transform(cutDefinitions[k].helperObjects, std::back_inserter(dots), onHud);
  }
  _woundHelperLogic->setDotPositions(dots);
}

// Hits start the effect in pressInMesh; it ends when the finger lifts or the gesture is dropped.
void OperationBlendCut::onRelease() { VFXManager::Instance()->StopVFX(_toolVfx); }

}  // namespace game
