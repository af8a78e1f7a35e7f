/*
 * Turns strokes across a wound into stitches. Touches that hit the mesh extend a stroke while it
 * stays in the band around the helper points. When the finger lifts or leaves the band, the stroke
 * is tested on screen, painted on the texture and used to pull nearby vertices shut. Enough closed
 * vertices end the action. The stroke flags are shared by the touch handlers and the late update,
 * which clears them, so their order matters.
 */
#include "game/surgery/actions/operation_blend_stitch.h"

#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/painting/texture_draw.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {
namespace {

// The cosine from which a stroke runs along the wound rather than across it.
constexpr float kAlongTheWound = 0.95f;

}  // namespace

void OperationBlendStitch::Describe(Fields& fields) {
  OperationBlendBase::Describe(fields);
  FIELDS(fields, targetMeshFilter, forceStartDelta, brushSize, brushSolidSize, vertexMoveCompletionValue,
         woundCompletionToFinish, stitchWoundTexture, stitchlineWidth, materialNumber, helperObjects, helperLineWidth,
         visualHelpersCount);
}

// Shows the wound partly closed before the action starts: 0.25 puts each vertex a quarter of the
// way to the target. One index serves all the shapes, so the loop runs only once MatchStartShape
// has accepted them.
void OperationBlendStitch::awakeActions(Ref<OperationActionController> controller) {
  OperationBlendBase::awakeActions(controller);
  if (forceStartDelta <= 0 || !MatchStartShape(targetMeshFilter, myMeshFilter)) return;
  forceStartDelta = Clamp01(forceStartDelta);
  std::vector<Vec3>& vertices = myMeshFilter->GetMesh()->vertices;
  for (size_t i = 0; i < vertices.size(); ++i) {
    vertices[i] =
        Lerp(startMeshFilter->sharedMesh->vertices[i], targetMeshFilter->sharedMesh->vertices[i], forceStartDelta);
  }
}

void OperationBlendStitch::internalStart() {
  OperationBlendBase::internalStart();
  if (!MatchStartShape(targetMeshFilter, myMeshFilter)) return;
  // Touches are tested against the closed shape from the start, however far the visible mesh has
  // moved.
  if (const auto collider = myMeshFilter->GetComponent<MeshCollider>())
    collider->sharedMesh = targetMeshFilter->sharedMesh;
  _blendVertex = separateBlendMeshVertex(*startMeshFilter->sharedMesh, *targetMeshFilter->sharedMesh, forceStartDelta);
  _operationstage->ShowSelectToolGlow(OperationToolEntries::NEEDLE_THREAD);
  // Leaving here keeps _stitchLine null, and checkHit then ignores touches.
  if (!_surface.TakeOver(myMeshFilter, materialNumber)) return;
  _stitchWoundPixels = ImagePixels(stitchWoundTexture);

  const Ref<Object> wound = myMeshFilter->object;
  // The line takes the wound's position and rotation and uses local space, so its points can be
  // given in the wound's own coordinates.
  _stitchLine = _operationstage->getLineRenderer();
  _stitchLine->object->SetWorldPosition(wound->WorldPosition());
  _stitchLine->object->SetWorldRotation(wound->WorldRotation());
  _stitchLine->useWorldSpace = false;
  _stitchLine->width = helperLineWidth;
  // Kept in the wound's space, since IsInBand compares them with local hit points.
  for (const auto& point : helperObjects)
    _relativeHelperPositions.push_back(wound->WorldToLocal(point->object->WorldPosition()));
  updateHelpers();
}

void OperationBlendStitch::updateHelpers() {
  if (helperObjects.size() < 2) return GameLog::LogError("not enough helpers to use stitches");
  std::vector<Vec2> points;
  for (const auto& point : helperObjects) points.push_back(_operationstage->WorldToHud(point->object->WorldPosition()));
  _woundHelperLogic->setStitchPositions(points, visualHelpersCount);
  _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Stitch);
}

void OperationBlendStitch::onPressing(Vec2 fingerPos) {
  _lastFingerPos = fingerPos;
  _isPressingThisStep = true;
  // Moves the loose end of the line at the depth where the stroke began, so it follows the finger
  // even where the finger is off the mesh.
  if (!_stitchDragingLine) return;
  _stitchLine->SetPosition(
      1, myMeshFilter->object->WorldToLocal(_mainCamera->ScreenToWorldPoint({fingerPos, _cameraDistToStitch})));
}

// Abandons the stroke without trying it, so a dropped touch costs nothing.
void OperationBlendStitch::onTouchDropped() {
  if (_stitchDragingLine) _stitchLine->SetActive(false);
  _stitchDragingLine = false;
}

void OperationBlendStitch::checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) {
  if (!_stitchLine || !CheckTool(OperationToolEntries::NEEDLE_THREAD) || meshFilter != myMeshFilter) return;
  _stitchIsPressing = true;
  pressInMesh({fingerPos, hit.textureCoord * _surface.texture->Size(), myMeshFilter->object->WorldToLocal(hit.point)});
}

// The narrower end sets the width of each stretch: sizes 0.1 and 0.3 allow 0.1 along its whole
// length.
bool OperationBlendStitch::IsInBand(Vec3 point) const {
  for (size_t i = 1; i < _relativeHelperPositions.size(); ++i) {
    const Vec3 nearest =
        Constants::closestPointOnLine(_relativeHelperPositions[i - 1], _relativeHelperPositions[i], point);
    if (glm::distance(nearest, point) <= std::min(helperObjects[i - 1]->areaSize, helperObjects[i]->areaSize))
      return true;
  }
  return false;
}

// A stroke that begins outside the band is rejected at once. One that leaves it is tried with the
// last point inside, because _end is not updated first. Either way the fail flag blocks further
// tries until the stroke is over.
void OperationBlendStitch::pressInMesh(const StrokeEnd& touch) {
  if (_completedState || (_stitchDragingLine && _stitchDragFail)) return;
  const bool beginning = !std::exchange(_stitchDragingLine, true);
  _stitchDragFail = !IsInBand(touch.local);
  if (_stitchDragFail) {
    _stitchLine->SetActive(false);
    return beginning ? Reject() : tryStitch();
  }
  _end = touch;
  if (!beginning) return;
  _start = touch;
  _stitchLine->positions = {touch.local, touch.local};
  _stitchLine->SetActive(true);
  _cameraDistToStitch = _mainCamera->WorldToScreenPoint(myMeshFilter->object->LocalToWorld(touch.local)).z;
}

void OperationBlendStitch::internalLateUpdate(float) {
  // The first late update without a press clears _stitchIsPressing, and the next one finishes the
  // stroke here. A stroke already marked as failed is not tried again.
  if (_stitchDragingLine && !_stitchIsPressing) {
    _stitchDragingLine = false;
    _stitchLine->SetActive(false);
    if (!_stitchDragFail) tryStitch();
  }
  if (!_isPressingThisStep) _stitchIsPressing = false;
  _isPressingThisStep = false;
}

// The first stretch of the wound that the stroke meets decides. A cosine below 0.95 means an angle
// of more than about 18 degrees to it, and a stroke that meets none fails.
bool OperationBlendStitch::CrossesWound() const {
  for (size_t i = 1; i < helperObjects.size(); ++i) {
    const Vec2 from = _mainCamera->WorldToScreenPoint(helperObjects[i - 1]->object->WorldPosition());
    const Vec2 to = _mainCamera->WorldToScreenPoint(helperObjects[i]->object->WorldPosition());
    float alongWound = 0, alongStroke = 0;
    if (!Constants::hasLineIntersection(from, to, _start.screen, _end.screen, alongWound, alongStroke)) continue;
    return std::abs(glm::dot(DirectionOf(_end.screen - _start.screen), DirectionOf(to - from))) < kAlongTheWound;
  }
  return false;
}

void OperationBlendStitch::Reject() {
  _operationstage->ShowBadFeedback();
  _operationstage->InflictLifeDamange();
}

void OperationBlendStitch::tryStitch() {
  if (!CrossesWound()) return Reject();
  Texture& texture = *_surface.texture;
  const Vec2i from(_start.pixel), to(_end.pixel);
  for (const Vec2i& mark : {from, to}) {
    // Mirrors each mark at random so that the stitches look less alike. Both values are drawn even
    // when there is no mark picture.
    const bool flipX = Slot<Random>().Range(-1.0f, 1.0f) > 0;
    const bool flipY = Slot<Random>().Range(-1.0f, 1.0f) > 0;
    if (_stitchWoundPixels.pixels.empty()) continue;
    TextureDraw::drawTextureInPosColors(texture, mark.x, mark.y, _surface.pixels, _stitchWoundPixels.pixels,
                                        _surface.width, _stitchWoundPixels.width, flipX, flipY);
  }
  TextureDraw::DrawAALineWidthColors(texture, from.x, from.y, to.x, to.y, stitchlineWidth, kThreadColor,
                                     _surface.pixels, _surface.width);
  // The marks and the thread are drawn first and then applied to the texture together.
  texture.Apply();
  changeMesh(_start.local, _end.local);
  PlaySound(AudioEventsType::ApplyStitch);
}

// Pulls fully within brushSolidSize of the stitch and fades to nothing at brushSize. With 0.03 and
// 0.1, a vertex 0.065 away is halfway, so its pull is sin(45 degrees), about 0.71.
void OperationBlendStitch::changeMesh(Vec3 start, Vec3 end) {
  bool changed = false;
  for (MoveVertex& vertex : _blendVertex) {
    const float distance = glm::distance(vertex.startPos, Constants::closestPointOnLine(start, end, vertex.startPos));
    if (distance > brushSize) continue;
    const float pull =
        distance <= brushSolidSize ? 1 : std::sin((1 - InverseLerp(brushSolidSize, brushSize, distance)) * kPi / 2);
    // A weaker stitch never reopens what a stronger one has closed.
    if (pull <= vertex.deltaValue) continue;
    // Counts a vertex just as it passes the threshold, so overlapping stitches do not count it
    // twice.
    if (vertex.deltaValue < vertexMoveCompletionValue && vertexMoveCompletionValue <= pull) ++_completedVertexNumber;
    Show(vertex, vertex.deltaValue = pull);
    changed = true;
  }
  if (changed) {
    // An empty vertex list cannot reach this division, since nothing would have changed.
    _currentCompletition = _completedVertexNumber / static_cast<float>(_blendVertex.size());
    _completedState = _currentCompletition >= woundCompletionToFinish;
    if (_completedState) {
      // Closes the stragglers: with 0.8 needed, up to a fifth of the vertices may still be short
      // of the threshold.
      for (MoveVertex& vertex : _blendVertex) Show(vertex, vertex.deltaValue = 1);
    }
    updateVisualMesh();
  }
  if (_completedState) {
    _operationstage->ShowGoodFeedback();
    _woundHelperLogic->deactiveHelper();
    _opActionController->endOpAction();
  }
  // Measured against the share needed, so 0.4 closed out of 0.8 reports 0.5.
  changeWoundReadyRatio(_currentCompletition / woundCompletionToFinish);
}

}  // namespace game
