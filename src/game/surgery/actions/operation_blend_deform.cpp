/*
 * Turns a drag into a blend between two mesh shapes. A press picks a handle, each move of the
 * finger adds to that handle's progress from 0 to 1, and the late update writes the progress into
 * the vertices. Completion is also noticed there, one step after the input that caused it, and the
 * last handle to complete ends the action.
 */
#include "game/surgery/actions/operation_blend_deform.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"

namespace game {

void OperationBlendDeform::Describe(Fields& fields) {
  OperationBlendBase::Describe(fields);
  FIELDS(fields, deformCompleteThreshold, deformBackSpeed, dragScreenRatio, deformDefinitions);
}

// Pairs every handle with the vertices its target shape moves. The list is filled here and not
// resized afterwards, which matters because _selectedDeform points into it.
void OperationBlendDeform::internalStart() {
  OperationBlendBase::internalStart();
  if (!MatchStartShape(nullptr, myMeshFilter)) return;
  for (const DeformDefinition& handle : deformDefinitions) {
    if (!MatchStartShape(handle.targetMeshFilter, nullptr)) return;
    _internalDeformDefinition.push_back(
        {separateBlendMeshVertex(*startMeshFilter->sharedMesh, *handle.targetMeshFilter->sharedMesh, 0),
         handle.startPoint->WorldPosition(), handle.targetPoint->WorldPosition()});
  }
  _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
  updateDragHelperPositions();
  _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::DeformDirection);
}

Vec2 OperationBlendDeform::StartOnScreen(const InternalDeformDefinition& handle) const {
  return _mainCamera->WorldToScreenPoint(handle.start);
}

Vec2 OperationBlendDeform::PathOnScreen(const InternalDeformDefinition& handle) const {
  return Vec2(_mainCamera->WorldToScreenPoint(handle.target)) - StartOnScreen(handle);
}

float OperationBlendDeform::GrabDistance() const { return dragScreenRatio * _mainCamera->PixelHeight(); }

// Takes the first unfinished handle near the finger, measured from where the handle has got to,
// not from its start. With a ratio of 0.2 and a view 1000 pixels high, the reach is 200 pixels.
void OperationBlendDeform::onPress(Vec2 fingerPos) {
  _lastFingerPos = fingerPos;
  if (!CheckTool(OperationToolEntries::FORCEPS)) return;
  for (InternalDeformDefinition& handle : _internalDeformDefinition) {
    const Vec2 place = StartOnScreen(handle) + PathOnScreen(handle) * handle.currentCompletition;
    if (handle.isCompleted || glm::distance(place, fingerPos) > GrabDistance()) continue;
    _selectedDeform = &handle;
    return;
  }
}

void OperationBlendDeform::onPressing(Vec2 fingerPos) {
  if (InternalDeformDefinition* handle = _selectedDeform) {
    _woundHelperLogic->touchCorrectAction();
    const Vec2 step = fingerPos - _lastFingerPos;
    if (IsZero(step)) return;
    const float length = glm::length(PathOnScreen(*handle));
    // Counts just the part of the step that runs along the path: on a 400 pixel path, 100 pixels
    // along it add 0.25 and a sideways step adds nothing. A path with no length on screen counts
    // as done, which avoids dividing by zero.
    const float progress =
        length > 0 ? handle->currentCompletition + glm::dot(step, DirectionOf(PathOnScreen(*handle))) / length : 1;
    // Pulling backwards costs a life once the finger is a full grab distance from the start.
    // Smaller slips are clamped to 0 below.
    if (progress < 0 && glm::distance(fingerPos, StartOnScreen(*handle)) >= GrabDistance()) {
      _operationstage->ShowBadFeedback();
      _operationstage->InflictLifeDamange();
      _selectedDeform = nullptr;
    }
    handle->currentCompletition = Clamp01(progress);
  }
  _lastFingerPos = fingerPos;
}

void OperationBlendDeform::internalLateUpdate(float dt) {
  for (InternalDeformDefinition& handle : _internalDeformDefinition) {
    if (handle.isCompleted) continue;
    float& progress = handle.currentCompletition;
    // The exact comparison works because Clamp01 yields exactly 1 at the top.
    if (progress == 1) Complete(handle);
    if (&handle != _selectedDeform) {
      if (progress == 0) continue;
      // A loose handle at 0.95 moves on to 1 with the default threshold, while one at 0.5 slides
      // back to 0 and is then skipped.
      progress = Clamp01(progress + (progress > deformCompleteThreshold ? dt : -dt) * deformBackSpeed);
    }
    for (MoveVertex& vertex : handle.blendVertex) Show(vertex, progress);
    updateVisualMesh();
  }
}

// Lets go of the handle too, so that a finger still down no longer drives it.
void OperationBlendDeform::Complete(InternalDeformDefinition& handle) {
  const size_t handles = _internalDeformDefinition.size();
  handle.isCompleted = true;
  if (_selectedDeform == &handle) _selectedDeform = nullptr;
  _operationstage->ShowGoodFeedback();
  ++_completedDeforms;
  if (_completedDeforms < handles) {
    updateDragHelperPositions();
  } else {
    _woundHelperLogic->deactiveHelper();
    _opActionController->endOpAction();
  }
  if (handles > 1) changeWoundReadyRatio(Fraction(_completedDeforms, handles));
}

void OperationBlendDeform::updateDragHelperPositions() {
  std::vector<Vec2> starts, targets;
  for (const InternalDeformDefinition& handle : _internalDeformDefinition) {
    if (handle.isCompleted) continue;
    starts.push_back(_operationstage->WorldToHud(handle.start));
    targets.push_back(_operationstage->WorldToHud(handle.target));
  }
  _woundHelperLogic->setDeformDirections(starts, targets);
}

}  // namespace game
