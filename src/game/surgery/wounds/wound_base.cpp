/*
 * Shared ground for the wounds of an operation: it turns hits into presses, dents the mesh under
 * the finger, reminds an idle player, paints areas from one state to the next, rates how
 * efficiently a tool was used and handles the tray and loose pieces. checkHit passes a hit on the
 * wound's own mesh to pressInMesh, which leaves a point and a flag for updateDepression to use.
 * Derived wounds extend these methods and call isWorkingInWound on progress and woundReady at the
 * end. internalStart must run before what needs the camera, and placeTray before the tray can move
 * or hold anything.
 */
#include "game/surgery/wounds/wound_base.h"

#include "engine/animation/animator.h"
#include "engine/base/numbers.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/trays/tray_controller.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {
namespace {

constexpr float kSecondsToReminder = 5;
// The drop zone starts at this share of the screen's height.
constexpr float kTrayZoneBottom = 0.77f;

// The share of the screen's width, on each side, that is outside the drop zone.
float SideTrayDistance(float aspect) {
  // The margin is taken off both sides. At 16:9, about 1.78, it is 0.22 and leaves the middle 56
  // percent; at 16:10 it is 0.21, and at 4:3 it is 0.12, which leaves 76 percent.
  if (aspect >= 1.75f) return 0.22f;
  return aspect >= 1.58f ? 0.21f : 0.12f;
}

EfficiencyTypes BySize(WoundSize size, EfficiencyTypes big, EfficiencyTypes small) {
  return size == WoundSize::Big ? big : small;
}

}  // namespace

void WoundBase::Describe(Fields& fields) {
  InteractiveMeshBase::Describe(fields);
  FIELDS(fields, cameras, useDepression, downDepressionVelocity, upDepressionVelocity, depressionDepth,
         depressionRadious, trayScale, trayCameraDistance, woundSize);
  OPTIONAL_FIELDS(fields, trayPrefab);
  METHODS(fields, showToolTutorial);
}

void WoundBase::OnStart() {
  InteractiveMeshBase::OnStart();
  // Makes up for an arrival that came too early. The second call clears the flag, provided the
  // camera is set by now.
  if (_arrivalPostponed) OnCameraFinishedMovement();
}

bool WoundBase::PostponeArrival() {
  // internalStart sets the camera, so its absence shows that the wound hasn't started. True tells
  // the caller to leave and wait for OnStart.
  _arrivalPostponed = !_mainCamera;
  return _arrivalPostponed;
}

void WoundBase::internalStart() {
  InteractiveMeshBase::internalStart();
  // One depth per vertex, so this has to follow the base start and match the mesh's vertices one
  // to one.
  _verticesDepression.assign(_meshVertices.size(), 0);
  _operationstage->showStartMessage();
  _mainCamera = _operationstage->MainCamera;
  _workingInWound = false;
}

void WoundBase::internalEnable() {
  InteractiveMeshBase::internalEnable();
  if (useDepression) internalUpdate.Add(this, &WoundBase::updateDepression);
  internalUpdate.Add(this, &WoundBase::updateInactivityTime);
}

void WoundBase::internalDisable() {
  InteractiveMeshBase::internalDisable();
  // Removed whatever useDepression says now, so switching it off while enabled doesn't leave the
  // update running.
  internalUpdate.Remove(this, &WoundBase::updateDepression);
  internalUpdate.Remove(this, &WoundBase::updateInactivityTime);
}

void WoundBase::updateDepression(float dt) {
  const float fullDepth = 2 * depressionDepth * _depressionDepthMultiplier;
  for (size_t i = 0; i < _verticesDepression.size(); ++i) {
    float& depth = _verticesDepression[i];
    // With no press, a vertex already at rest needs no work.
    if (!_isDepressing && depth == 0) continue;
    // The wanted depth is measured from the vertex's starting place, so the dent doesn't change
    // its own shape as it forms.
    const float wanted =
        _isDepressing ? fullDepth * BumpAt(glm::distance(_depressionPoint, _startMeshVertices[i]), depressionRadious)
                      : 0;
    // Growing and shrinking have their own speeds: at a speed of 2 and a frame of 0.02 seconds,
    // the depth changes by 0.04 at most.
    depth = MoveTowards(depth, wanted, (wanted > depth ? downDepressionVelocity : upDepressionVelocity) * dt);
    // The depth is the whole offset, not this frame's change, so it counts on _meshVertices not
    // still holding the offset of the frame before.
    _meshVertices[i] += _upDir * depth;
  }
  // A press lasts for one update. Unless pressInMesh sets the flag again, the vertices start going
  // back on the next.
  _isDepressing = false;
}

void WoundBase::updateInactivityTime(float dt) {
  if (!_workingInWound) return;
  _inactivityTime += dt;
  if (_inactivityTime < kSecondsToReminder) return;
  // Clearing the flag gives one reminder per pause; the count starts again with the next
  // isWorkingInWound.
  _workingInWound = false;
  _operationstage->showSpecialMessage(_inactivityMessage);
  PlaySound(AudioEventsType::OperationIdle);
}

void WoundBase::checkHit(Vec2 /*fingerPos*/, Ref<MeshFilter> meshFilter, const RaycastHit& hit) {
  // Depression works in the mesh's own space, hence the conversion. Hits on other meshes are left
  // to the derived wounds.
  if (meshFilter == myMeshFilter) pressInMesh(meshFilter->object->WorldToLocal(hit.point), hit);
}

void WoundBase::pressInMesh(Vec3 point, const RaycastHit& /*hit*/) {
  _depressionPoint = point;
  _isDepressing = true;
  _operationstage->PlaySfxForActiveTool();
}

void WoundBase::onRelease() {
  VFXManager::Instance()->StopVFX(_operationstage->GetVFXForCurrentTool());
  _operationstage->StopSfxForActiveTool();
}

void WoundBase::showToolTutorial() { _woundHelperLogic->showTutorial(); }

bool WoundBase::HasToolInHand(OperationToolEntries needed) {
  const OperationToolEntries tool = _operationstage->getCurrentSelectedTool();
  // MAX is not punished, though it still answers false. Another wrong tool is reported at each
  // call, so callers should ask only when a tool is really being used.
  if (tool != needed && tool != OperationToolEntries::MAX) _operationstage->operationMistake(_lastFingerPos);
  return tool == needed;
}

void WoundBase::isWorkingInWound() {
  // Sets rather than asks, despite its name: it restarts the idle count and arms the reminder.
  _inactivityTime = 0;
  _workingInWound = true;
}

void WoundBase::woundReady() {
  // Before the block ends, since whatever follows may bring a guide of its own at once.
  _woundHelperLogic->deactiveHelper();
  _workingInWound = false;
  // During a QTE the guide and the reminder are still stopped, but neither the end message nor the
  // end of the action follows.
  if (_operationstage->IsOnQte) return;
  _operationstage->showEndMessage();
  // With a controller the wound is one part of an action, and the controller is told instead of
  // the stage.
  if (_opActionController) {
    _opActionController->endOpAction();
  } else {
    _operationstage->woundReady();
  }
}

void WoundBase::getSubmeshTriangleInfo(int submesh) {
  if (submesh < 0 || submesh >= _myMesh->SubMeshCount()) return;
  const auto trianglesOf = [this](int number) { return static_cast<int>(_myMesh->subMeshes[number].size() / 3); };
  // Hits number the triangles through all sub-meshes in order, with three indices to a triangle.
  // If sub-mesh 0 has 100 triangles and sub-mesh 1 has 30, the latter gets numbers 100 to 129. A
  // sub-mesh that doesn't exist registers nothing.
  int first = 0;
  for (int earlier = 0; earlier < submesh; ++earlier) first += trianglesOf(earlier);
  for (int i = 0; i < trianglesOf(submesh); ++i) triangleSubmesh.Set(first + i, submesh);
}

std::optional<int> WoundBase::SubmeshAt(const RaycastHit& hit) const {
  // Triangles of a sub-mesh that was not registered give no answer, which callers use to ignore
  // them.
  const int* submesh = triangleSubmesh.Find(hit.triangleIndex);
  return submesh ? std::optional(*submesh) : std::nullopt;
}

bool WoundBase::checkCompletition(PaintTextureConfig& config, Vec2 uv) {
  const std::optional<Vec2i> cell = config.CellAt(uv);
  if (!cell) return false;
  const auto covered = [&] { return config.healFraction() >= config.healFractionNeeded; };
  // Compared before and after marking, so true comes only from the press that crosses the
  // threshold. Further presses answer false until resetMatrix, and a point outside the cells
  // changes nothing.
  const bool wasCovered = covered();
  if (!wasCovered) config.ptCheckMatrix.Mark(*cell);
  const bool completed = !wasCovered && covered();
  // Progress is measured against the share needed, not the whole area: with 0.8 needed, a healed
  // fraction of 0.4 shows as 0.5.
  changeWoundReadyRatio(completed ? 1 : config.healFraction() / config.healFractionNeeded);
  return completed;
}

void WoundBase::BrushArea(PaintTextureConfig& config, Vec2 uv, const ImagePixels& brush, PaintTextureState towards) {
  // Blends from the start image towards the image of the state being worked on; PaintAlphas
  // belongs to the area, so it outlasts the single call.
  PaintTextures& images = config.polypTextures;
  paintTextureWithBrushColors(*config.textureBase, uv, images.StartPixels.pixels, brush.pixels,
                              images.PixelsOf(towards).pixels, brush.width, images.StartPixels.width,
                              images.PaintAlphas);
}

void WoundBase::AdvanceArea(PaintTextureConfig& config, PaintTextureState state) {
  // Emptied so that the next treatment has to cover the area anew; otherwise it would count as
  // covered already and never complete.
  config.resetMatrix();
  config.ptState = state;
  PaintTextures& images = config.polypTextures;
  const ImagePixels& whole = images.PixelsOf(state);
  // Completion needs only part of the area, so the new state's image is laid over all of it,
  // centred, to fill in what the brush missed.
  paintTextureColors(*config.textureBase, Vec2(0.5f), images.StartPixels.pixels, whole.pixels, images.StartPixels.width,
                     whole.width, false, false);
  images.resetPaintAlphas();
}

// Reaching par or better gives 1. With a par of 10, a measure of 20 gives 0.5 and 8 is capped at
// 1. A measure of zero also gives 1, without a division.
float WoundBase::EfficiencyOf(float parValue, float measure) { return measure > 0 ? Clamp01(parValue / measure) : 1; }

void WoundBase::AddEfficiency(EfficiencyTypes type, float measure) {
  const float* parValue = Design().EfficiencyConfigurationData.Find(type);
  // With no par value there is no rating at all, rather than one of zero.
  if (!parValue) return GameLog::LogErrorFormat("There is no efficiency value for {0}", type);
  _operationstage->addToolEfficiency(EfficiencyOf(*parValue, measure));
}

void WoundBase::calculateCutEfficiency(WoundSize size, float seconds) {
  AddEfficiency(BySize(size, EfficiencyTypes::ScarpelBigCut, EfficiencyTypes::ScarpelSmallCut), seconds);
}

void WoundBase::calculateAntisepticCutEfficiency(WoundSize size, float seconds) {
  AddEfficiency(BySize(size, EfficiencyTypes::AntisepticBigCut, EfficiencyTypes::AntisepticSmallCut), seconds);
}

void WoundBase::calculateStitchEfficiency(WoundSize size, int stitches) {
  // Here the measure is a count instead of seconds, so stitches beyond par lower the rating: 8
  // against a par of 6 give 0.75.
  AddEfficiency(BySize(size, EfficiencyTypes::StitchBigCut, EfficiencyTypes::StitchSmallCut),
                static_cast<float>(stitches));
}

void WoundBase::calculateLaserEfficiency(WoundSize size, float seconds) {
  AddEfficiency(BySize(size, EfficiencyTypes::LaserBigWound, EfficiencyTypes::LaserSmallWound), seconds);
}

void WoundBase::calculateAntisepticWoundEfficiency(WoundSize size, float seconds) {
  AddEfficiency(BySize(size, EfficiencyTypes::AntisepticBigWound, EfficiencyTypes::AntisepticSmallWound), seconds);
}

void WoundBase::calculateRepelCutEfficiency(float seconds) { AddEfficiency(EfficiencyTypes::ScarpelRepelCut, seconds); }

void WoundBase::calculatePincerToTrayEfficiency(float seconds) {
  AddEfficiency(EfficiencyTypes::PincerMoveToTray, seconds);
}

void WoundBase::calculatePincerFromTrayEfficiency(float seconds) {
  AddEfficiency(EfficiencyTypes::PincerMoveFromTray, seconds);
}

// There is one start time for all steps, so a step must be rated before the next one starts the
// clock.
void WoundBase::StartEfficiencyClock() { _efficiencyStartTime = Time().now; }

float WoundBase::EfficiencyClock() const { return Time().now - _efficiencyStartTime; }

// The middle of the view's top edge, at the tray's distance from the camera.
Vec3 WoundBase::TrayPosition() const { return _mainCamera->ViewportToWorldPoint({0.5f, 1, trayCameraDistance}); }

void WoundBase::placeTray() {
  if (!trayPrefab) return GameLog::LogErrorFormat("{0} has no tray", object->name);
  const Ref<Object> tray = Instantiate(trayPrefab, object);
  // A very wide screen enlarges the wound and its tray, which comes in less far so as to end with its drop zone.
  const float zoneDepth = (1 - kTrayZoneBottom) * 2 * _mainCamera->orthographicSize;
  // orthographicSize is half the view's height. At a size of 5 the zone is 0.23 * 10 = 2.3 deep,
  // and a wound scaled by 1.2 moves its tray 0.46 further along the camera's up direction. A scale
  // of 1 or less adds nothing.
  const float excess = zoneDepth * std::max(0.0f, object->WorldScale().y - 1);
  tray->SetWorldPosition(TrayPosition() + _mainCamera->Rotation() * Vec3(0, excess, 0));
  tray->SetWorldRotation(_mainCamera->Rotation());
  tray->scale = Vec3(trayScale);
  // These stay unset when there is no tray or it lacks the part, and the tray methods below check
  // them before use.
  _trayContainerObj = tray->GetComponent<TrayController>();
  _trayAnimator = tray->GetComponent<Animator>();
  if (const auto body = tray->GetComponentInChildren<MeshRenderer>()) _trayObjTransform = body->object;
}

void WoundBase::SlideTray(const std::string& trigger) {
  if (_trayAnimator) _trayAnimator->SetTrigger(trigger);
  PlaySound(AudioEventsType::TrayEnterOrExit);
}

void WoundBase::HighlightTray(bool on) {
  if (_trayContainerObj) _trayContainerObj->TrayHighlight->SetActive(on);
}

bool WoundBase::checkIfOnTray(Vec3 worldPoint) const {
  const Vec2 seen = _mainCamera->WorldToViewportPoint(worldPoint);
  const float side = SideTrayDistance(_mainCamera->Aspect());
  // There is no upper limit, so a piece pushed past the top edge still counts. At 16:9, x has to
  // lie between 0.22 and 0.78.
  return seen.y >= kTrayZoneBottom && seen.x >= side && seen.x <= 1 - side;
}

void WoundBase::AttachToTray(const Ref<Object>& carried) {
  // Keeps the piece where it is in the world, so that it doesn't jump when it changes parent.
  if (_trayObjTransform) carried->SetParent(_trayObjTransform, Keep::World);
}

WoundBase::ScatterPiece WoundBase::createScatterPiece(const Ref<Object>& piece) {
  // The pose is the one at the time of the call, so call this before the piece is moved.
  return {.partTransform = piece,
          .partMeshFilter = piece->GetComponent<MeshFilter>(),
          .partCollider = piece->GetComponent<MeshCollider>(),
          .originalPos = piece->WorldPosition(),
          .originalRotation = piece->WorldRotation()};
}

std::optional<RaycastHit> WoundBase::RaycastAt(Vec2 fingerPos) const {
  return Physics::Raycast(_mainCamera->ScreenPointToRay(fingerPos));
}

Vec3 WoundBase::DragPointAt(Vec2 fingerPos) const {
  // Uses the depth set by LiftPiece, which has to come first.
  return _mainCamera->ScreenToWorldPoint({fingerPos, _dragCheckDistance});
}

void WoundBase::LiftPiece(ScatterPiece& piece, float depth) {
  // Stored before DragPointAt reads it below. The piece keeps its place on the screen and only its
  // distance from the camera changes.
  _dragCheckDistance = depth;
  piece.breakFromBody = true;
  piece.partTransform->SetWorldPosition(
      DragPointAt(_mainCamera->WorldToScreenPoint(piece.partTransform->WorldPosition())));
}

void WoundBase::BringBackOnScreen(ScatterPiece& piece) {
  piece.partTransform->SetWorldPosition(KeptOnScreen(*_mainCamera, piece.partTransform->WorldPosition()));
}

void WoundBase::KeepWithinWidth(ScatterPiece& piece) {
  piece.partTransform->SetWorldPosition(KeptWithinWidth(*_mainCamera, piece.partTransform->WorldPosition()));
}

void WoundBase::DropOnTray(ScatterPiece& piece) {
  // With its collider off, the piece can't be hit and picked up again.
  piece.partCollider->SetEnabled(false);
  piece.pieceOnTray = true;
  _operationstage->ShowGoodFeedback();
  AttachToTray(piece.partTransform);
}

Vec2 WoundBase::HudPositionOf(const Ref<Object>& seen) const {
  return _operationstage->WorldToHud(seen->WorldPosition());
}

}  // namespace game
