/*
 * Runs the stage of an entry wound in which a stuck object is drawn out with the forceps and put
 * on a tray. At the start the object and its shards are measured into scatter pieces, with the
 * shards held back in _glassPieces. A press picks a piece from _pieces, dragging pulls it along
 * its axis and, once it is free, carries it about, and release tests it against the tray. Pushing
 * glass inwards can break it, and its shards then take over _pieces. Once the tray count reaches
 * the size of _pieces, the next state follows.
 */
#include "game/surgery/wounds/glass_removal.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {
namespace {

// A pull whose cosine with the axis is this or less goes against it.
constexpr float kAgainstAxis = -0.7f;

}  // namespace

void GlassRemoval::Describe(Fields& fields) {
  EnterWound::Describe(fields);
  FIELDS(fields, bigGlass, glassParts, isGlass, isMetal, isWood, withItemCutFactor, removeSkinElasticity,
         glassPiecesHeightDifference, glassBreakMessage, pushSlack);
}

void GlassRemoval::internalStart() {
  _myMeshCollider = myMeshFilter->GetComponent<MeshCollider>();
  EnterWound::internalStart();
  if (!isGlass) {
    isMetal = object->name.find("Metal") != std::string::npos;
    isWood = object->name.find("Wood") != std::string::npos;
  }
  // The object is alone in _pieces until Break, so it is the one piece that can be picked. Its
  // shards are measured now but stay hidden.
  calculateGlassDir(_pieces.emplace_back(createScatterPiece(bigGlass)));
  bigGlass->SetActive(true);
  for (const Ref<Object>& shard : glassParts) {
    calculateGlassDir(_glassPieces.emplace_back(createScatterPiece(shard)));
    shard->SetActive(false);
  }
}

void GlassRemoval::calculateGlassDir(ScatterPiece& piece) {
  const Mesh& mesh = *piece.partMeshFilter->sharedMesh;
  const std::vector<int> bottoms = MarkedVertices(mesh, kRedMarker);
  const std::vector<int> tops = MarkedVertices(mesh, kGreenMarker);
  if (bottoms.size() != 1 || tops.size() != 1) return GameLog::LogError("Direction vertices not found for glass piece");
  piece.bottonPos = piece.partTransform->LocalToWorld(mesh.vertices[bottoms[0]]);
  piece.topPos = piece.partTransform->LocalToWorld(mesh.vertices[tops[0]]);
  piece.fullRemovalDistance = glm::distance(piece.bottonPos, piece.topPos);
  piece.removeDirection = DirectionOf(piece.topPos - piece.bottonPos);
}

void GlassRemoval::OnCameraFinishedMovement() {
  if (PostponeArrival()) return;
  EnterWound::OnCameraFinishedMovement();
  updateGlassHelperPositions();
  if (CurrentState() == EnterWoundState::RemoveGlass) ShowDragGuide();
  placeTray();
  SlideTrayIn();
}

void GlassRemoval::startState(const StatePartDef& stateDef) {
  EnterWound::startState(stateDef);
  if (stateDef.state != EnterWoundState::RemoveGlass) return;
  _glassPiecesOnTray = _glassPiecesOutsideTheBody = 0;
  _glassBroken = false;
  OpenAtOnce();
  // Free puts the wound's own cut factor back once the last piece is out.
  _internalCutFactor = withItemCutFactor;
  _internalSkinElasticity = removeSkinElasticity;
  _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
  // A state that follows another shows its guide here, while a first one leaves that to
  // OnCameraFinishedMovement.
  if (HasPreviousState()) {
    updateGlassHelperPositions();
    ShowDragGuide();
  }
  // So that rays reach the object.
  _myMeshCollider->SetEnabled(false);
}

void GlassRemoval::endState(const StatePartDef& stateDef) {
  EnterWound::endState(stateDef);
  if (stateDef.state != EnterWoundState::RemoveGlass) return;
  HighlightTray(false);
  _myMeshCollider->SetEnabled(true);
}

void GlassRemoval::onPress(Vec2 fingerPos) {
  EnterWound::onPress(fingerPos);
  if (CurrentState() != EnterWoundState::RemoveGlass || !CheckTool(OperationToolEntries::FORCEPS)) return;
  if (const auto hit = RaycastAt(fingerPos)) checkPiecePress(fingerPos, *hit);
}

// Looks for the hit mesh among the current pieces, so a hit on something else picks nothing.
// _pickedPiece points into _pieces and stays valid until Break replaces the vector.
void GlassRemoval::checkPiecePress(Vec2 fingerPos, const RaycastHit& hit) {
  const auto taken =
      std::ranges::find(_pieces, hit.collider->GetComponent<MeshFilter>(), &ScatterPiece::partMeshFilter);
  if (taken == _pieces.end()) return;
  _pickedPiece = &*taken;
  _dragCheckDistance = hit.distance;
  _lastFingerPosInGlass = fingerPos;
  _lastDragPos = DragPointAt(fingerPos);
  isWorkingInWound();
  HighlightTray(true);
  if (!_glassBroken) PlayReleaseOnTraySFX();
}

void GlassRemoval::onPressing(Vec2 fingerPos) {
  EnterWound::onPressing(fingerPos);
  if (!_pickedPiece) return;
  _woundHelperLogic->touchCorrectAction();
  const Vec3 movement = DragPointAt(fingerPos) - _lastDragPos;
  if (IsZero(movement)) return;
  updateGlassHelperPositions();
  if (_pickedPiece->breakFromBody) {
    _pickedPiece->partTransform->SetWorldPosition(_pickedPiece->partTransform->WorldPosition() + movement);
  } else {
    // Measured from the last accepted finger position, which the early return below leaves alone.
    // With pushSlack at 5, two inward moves of 3 points add up to 6 and count as a push; with 0
    // the first one does.
    const Vec2 pull = fingerPos - _lastFingerPosInGlass;
    // A small push is left to add up, or to be taken back.
    if (IsAgainstAxis(*_pickedPiece, pull) && glm::length(pull) < pushSlack) return;
    Pull(*_pickedPiece, pull);
  }
  _lastDragPos = DragPointAt(fingerPos);
  _lastFingerPosInGlass = fingerPos;
}

Vec2 GlassRemoval::AxisOnScreen(const ScatterPiece& piece) const {
  return _mainCamera->WorldToScreenPoint(piece.topPos) - _mainCamera->WorldToScreenPoint(piece.bottonPos);
}

// Compares directions on the screen, not in the world. Movement more than about 134 degrees away
// from the way out counts as pushing in.
bool GlassRemoval::IsAgainstAxis(const ScatterPiece& piece, Vec2 movement) const {
  return glm::dot(DirectionOf(AxisOnScreen(piece)), DirectionOf(movement)) <= kAgainstAxis;
}

void GlassRemoval::Pull(ScatterPiece& piece, Vec2 movement) {
  if (IsAgainstAxis(piece, movement)) {
    // Cleared before Break replaces _pieces, which would leave the pointer dangling. The finger
    // has to press a piece again to go on.
    _pickedPiece = nullptr;
    if (isGlass && !_glassBroken && !_glassPieces.empty()) Break();
    _operationstage->ShowBadFeedback();
    _operationstage->InflictLifeDamange();
    HighlightTray(false);
    return;
  }
  const Vec2 axis = AxisOnScreen(piece);
  const float along = glm::dot(DirectionOf(axis), movement);
  if (along <= 0) return;
  // Scales screen travel to world travel: with an axis 200 points long on the screen, a piece 0.4
  // long and 50 points along the axis, the piece moves 0.1. The axis ends are those taken at the
  // start, so they do not slide out with the piece.
  const float pulled = along / glm::length(axis) * piece.fullRemovalDistance;
  piece.partTransform->SetWorldPosition(piece.partTransform->WorldPosition() + piece.removeDirection * pulled);
  piece.removalDistance += pulled;
  if (piece.removalDistance >= piece.fullRemovalDistance) Free(piece);
}

void GlassRemoval::Free(ScatterPiece& piece) {
  _operationstage->ShowGoodFeedback();
  ++_glassPiecesOutsideTheBody;
  LiftPiece(piece, trayCameraDistance - glassPiecesHeightDifference * static_cast<float>(_glassPiecesOutsideTheBody));
  if (_glassPiecesOutsideTheBody == std::ssize(_pieces)) _internalCutFactor = cutFactor;
}

void GlassRemoval::Break() {
  _glassBroken = true;
  VFXManager::Instance()->PlayWorldVFX(_mistakeVfxToShowOnCurrentState, bigGlass->WorldPosition(), nullptr, false, true,
                                       true);
  bigGlass->SetActive(false);
  // The number of pieces to deliver changes with this swap, from the one object to the count of
  // shards.
  _pieces = std::exchange(_glassPieces, {});
  for (const ScatterPiece& shard : _pieces) shard.partTransform->SetActive(true);
  _operationstage->showSpecialMessage(glassBreakMessage);
  updateGlassHelperPositions();
}

void GlassRemoval::onRelease() {
  EnterWound::onRelease();
  if (!_pickedPiece) return;
  ScatterPiece& piece = *std::exchange(_pickedPiece, nullptr);
  HighlightTray(false);
  BringBackOnScreen(piece);
  const bool onTray = checkIfOnTray(piece.partTransform->WorldPosition());
  if (onTray) DropOnTray(piece);
  updateGlassHelperPositions();
  if (!onTray) return;

  PlayReleaseOnTraySFX();
  ++_glassPiecesOnTray;
  changeWoundReadyRatio(Fraction(_glassPiecesOnTray, _pieces.size()));
  // With four shards, the state changes when the fourth is dropped.
  if (_glassPiecesOnTray < std::ssize(_pieces)) return;
  SlideTrayOut();
  changeToNextState();
}

// A dropped touch lets go without the tray test, so the piece is not counted as delivered.
void GlassRemoval::onTouchDropped() {
  EnterWound::onTouchDropped();
  if (!_pickedPiece) return;
  BringBackOnScreen(*std::exchange(_pickedPiece, nullptr));
  HighlightTray(false);
  updateGlassHelperPositions();
}

void GlassRemoval::onScreenResized() {
  if (CurrentState() != EnterWoundState::RemoveGlass) return;
  for (ScatterPiece& piece : _pieces) KeepWithinWidth(piece);
  updateGlassHelperPositions();
}

void GlassRemoval::ShowDragGuide() { _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Drag); }

void GlassRemoval::updateGlassHelperPositions() {
  WoundHelpersLogic::Points points;
  for (const ScatterPiece& piece : _pieces) {
    if (!piece.pieceOnTray) points.push_back(HudPositionOf(piece.partTransform));
  }
  _woundHelperLogic->setDragPositions(points);
}

void GlassRemoval::PlayReleaseOnTraySFX() const {
  if (isGlass) {
    PlaySound(AudioEventsType::DropGlassOnTray);
  } else if (isMetal) {
    PlaySound(AudioEventsType::ReleaseMetalInTray);
  } else if (isWood) {
    PlaySound(AudioEventsType::ReleaseWoodInTray);
  }
}

}  // namespace game
