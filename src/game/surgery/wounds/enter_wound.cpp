/*
 * Plays a straight wound as a list of states that disinfect, cut or stitch the skin, and shapes
 * the gape of its walls. internalStart measures the marked mesh and starts the first state;
 * pressInMesh then passes presses to the handler of the present state. When a state's work is
 * done, changeToNextState ends it and starts the next or declares the wound ready. Meanwhile
 * updateCut moves the wall vertices according to _woundCurrentLength and, while stitching,
 * _stitchPoints. That same update notices that the last gap has closed, so stitching ends there
 * and not in the press handler.
 */
#include "game/surgery/wounds/enter_wound.h"

#include "engine/base/numbers.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {
namespace {

using State = EnterWound::EnterWoundState;
using HelperType = WoundHelpersLogic::HelperType;

// How one of the states that work on the skin is played.
struct SkinWork {
  OperationToolEntries tool;
  // Also serves, as a number, to record the tool's use in the profile.
  HelperType guide;
  // Becomes _depressionDepthMultiplier while the state lasts.
  float dent;
};

// The other states have no work on the skin: startState then skips the tool and painting setup,
// ShowGuide shows nothing and pressInMesh stops after the base class's part.
std::optional<SkinWork> WorkOf(State state) {
  switch (state) {
    case State::Antiseptic: return SkinWork{OperationToolEntries::APPLICATOR, HelperType::Antiseptic, 1};
    case State::Cut: return SkinWork{OperationToolEntries::SCALPEL, HelperType::Cut, 1};
    case State::Stitch: return SkinWork{OperationToolEntries::NEEDLE_THREAD, HelperType::Stitch, 0.2f};
    default: return std::nullopt;
  }
}

// Leaves out z, so depth does not count against the reach of the scalpel.
float FlatDistance(Vec3 a, Vec3 b) { return glm::distance(Vec2(a), Vec2(b)); }

// The gape of an open stretch: nothing at its ends, most in its middle.
float OpeningAt(float position, float length, float factor) {
  // The sine runs through one full turn from its lowest point. With length 2 and factor 4 the
  // middle gives 2 / 4 * (1 + 1) = 1, and both ends give 0. A length of zero returns early to
  // avoid dividing by it.
  return length > 0 ? length / factor * (std::sin((position / length * 2 - 0.5f) * kPi) + 1) : 0;
}

}  // namespace

void EnterWound::Describe(Fields& fields) {
  WoundBase::Describe(fields);
  FIELDS(fields, materialNumber, _meshRenderer, woundStatesDef, cutFactor, skinElasticity, distanceToCut,
         distanceForAntiseptic, antisepticNeededCompletition, stitchCloseDistance, maxStitchDist, helperLineWidth,
         antisepticMatrixSizeX, antisepticMatrixSizeY, minStitchUVSideLength, cutWoundTexture, cutBrushTexture,
         bodyAntisepticTexture, antisepticBrushTexture, stitchWoundTexture, stitchlineWidth, cutWoundOpenTexture,
         cutHealedTexture, VfxsForStates);
}

// updateCut runs in every state, not just while cutting, since the walls must also close again in
// the states that follow.
void EnterWound::internalEnable() {
  WoundBase::internalEnable();
  internalUpdate.Add(this, &EnterWound::updateCut);
}

void EnterWound::internalDisable() {
  WoundBase::internalDisable();
  internalUpdate.Remove(this, &EnterWound::updateCut);
}

void EnterWound::internalStart() {
  if (woundStatesDef.empty()) GameLog::Log("Don't have any states to run the operation");
  WoundBase::internalStart();
  // front() below needs at least one state.
  if (woundStatesDef.empty()) return;
  PrepareTextures();
  getSubmeshTriangleInfo(materialNumber);
  // Has to come before startState, because StartStitch takes the measured length for its first
  // segment.
  MeasureWound();
  _currentStateIndex = 0;
  _currentWoundStateDef = woundStatesDef.front();
  startState(_currentWoundStateDef);
  // Each listed state is one progress step, which endState reports as done.
  const int steps = static_cast<int>(woundStatesDef.size());
  _operationstage->addSurgeryAction(steps);
  _operationstage->setProgressSteps(steps);
}

EnterWound::EnterWoundState EnterWound::StateAt(int index) const {
  return index >= 0 && index < std::ssize(woundStatesDef) ? woundStatesDef[index].state : State::None;
}

void EnterWound::PrepareTextures() {
  // No cut comes before these states, so the skin must look open from the beginning.
  const bool startsOpen = StateAt(0) == State::Stitch || StateAt(0) == State::RemoveGlass;
  const MaterialPtr material = _meshRenderer->GetMaterial(materialNumber);
  if (material && startsOpen && cutWoundOpenTexture) material->mainTexture = cutWoundOpenTexture;
  _skin.TakeOver(myMeshFilter, materialNumber);
  _cutBrush = ImagePixels(cutBrushTexture);
  _cutWound = ImagePixels(cutWoundTexture);
  _antisepticBrush = ImagePixels(antisepticBrushTexture);
  _stitchWound = ImagePixels(stitchWoundTexture);
}

// Finds both ends before the walls, because FindWall measures its vertices along the line between
// them. If several vertices carry an end's colour the last one counts; if none does, the position
// is left as it was.
void EnterWound::MeasureWound() {
  for (const int vertex : MarkedVertices(*_myMesh, kYellowMarker)) _woundStartPos = _startMeshVertices[vertex];
  for (const int vertex : MarkedVertices(*_myMesh, kRedMarker)) _woundEndPos = _startMeshVertices[vertex];
  _woundTotalLength = glm::distance(_woundStartPos, _woundEndPos);
  _woundDirection = DirectionOf(_woundEndPos - _woundStartPos);
  // Points towards the right wall; the left wall moves against it.
  _woundHorizontaldirection = DirectionOf(glm::cross(_upDir, _woundDirection));
  _woundCurrentCutPosition = _woundStartPos;
  _pointsRightWall = FindWall(kGreenMarker);
  _pointsLeftWall = FindWall(kBlueMarker);
}

EnterWound::Wall EnterWound::FindWall(Color marker) const {
  Wall wall;
  for (const int vertex : MarkedVertices(*_myMesh, marker)) {
    const Vec3 position = _startMeshVertices[vertex];
    wall.push_back({.vertexNumber = vertex,
                    .distanceStart = glm::distance(_woundStartPos, ClosestOnWound(position)),
                    .initialPosition = position});
  }
  // PlaceOfStitch treats neighbours in this list as stretches of the wall, so it must run from
  // start to end. Distances are compared in whole thousandths: 0.1234 and 0.1239 both become 123
  // and keep the order in which they were found.
  std::ranges::stable_sort(wall, {}, [](const WoundVertex& each) { return TruncateToInt(each.distanceStart * 1000); });
  return wall;
}

Vec3 EnterWound::ClosestOnWound(Vec3 point) const {
  return Constants::closestPointOnLine(_woundStartPos, _woundEndPos, point);
}

Vec3 EnterWound::PointOnWound(float along, float across) const {
  return _meshRenderer->object->LocalToWorld(_woundStartPos + _woundDirection * along +
                                             _woundHorizontaldirection * across);
}

Vec2 EnterWound::ScreenPointOf(Vec3 meshPoint) const {
  return _mainCamera->WorldToScreenPoint(_meshRenderer->object->LocalToWorld(meshPoint));
}

void EnterWound::OnCameraFinishedMovement() {
  if (PostponeArrival()) return;
  const Vec3 start = PointOnWound(0);
  const Vec2 hudStart = _operationstage->WorldToHud(start);
  // The antiseptic's reach is a length in the mesh's space, so it is scaled to the world and then
  // measured on the HUD. A reach of 0.15 at a scale of 2 is 0.3 world units.
  const Vec2 hudBeside =
      _operationstage->WorldToHud(start + Vec3(distanceForAntiseptic * object->WorldScale().x, 0, 0));
  _woundHelperLogic->setCutPosition(hudStart, _operationstage->WorldToHud(PointOnWound(_woundTotalLength)),
                                    glm::distance(hudStart, hudBeside), 0);
  ShowGuide();
}

// Goes by the present state, so _currentWoundStateDef must be set before startState is called.
void EnterWound::ShowGuide() {
  if (const auto work = WorkOf(CurrentState())) _woundHelperLogic->activeHelper(work->guide);
}

void EnterWound::onEndQte() { _operationstage->showSpecialMessage(_currentWoundStateDef.message); }

// Resets what the last state left, then prepares the tool, the guide and the pixels if the new
// state works on the skin. Callers set _currentStateIndex first, because the neighbouring states
// decide which skin is prepared.
void EnterWound::startState(const StatePartDef& stateDef) {
  _operationstage->operationChangeState();
  _operationstage->ResetToolGlows();
  _operationstage->showSpecialMessage(stateDef.message);
  _inactivityMessage = stateDef.inactivityMessage;
  cancelWorkingInWound();
  SetVfxForCurrentState(stateDef.state);

  const std::optional<SkinWork> work = WorkOf(stateDef.state);
  if (!work) return;
  _operationstage->ShowSelectToolGlow(work->tool);
  _depressionDepthMultiplier = work->dent;
  // A derived class may change these two working values, so they return to the template's values
  // here.
  _internalCutFactor = cutFactor;
  _internalSkinElasticity = skinElasticity;
  if (stateDef.state == State::Antiseptic) {
    StartAntiseptic();
  } else if (stateDef.state == State::Stitch) {
    StartStitch();
  } else {
    _woundCurrentLength = 0;
    _cutDirection = 0;
  }
  // The first state's guide waits for OnCameraFinishedMovement, which also gives the helper its
  // positions.
  if (HasPreviousState()) ShowGuide();
  // The new state paints over what the earlier ones left.
  if (_skin.texture) _skin.pixels = _skin.texture->GetPixels();
  std::ranges::fill(_skin.paintAlphas, 0.0f);
}

void EnterWound::SetVfxForCurrentState(EnterWoundState state) {
  // Cleared first, so that a state without an entry does not show the effects of the one before.
  _healedVfxToShowOnCurrentState = _mistakeVfxToShowOnCurrentState = VFXId::Unassigned;
  // Of several entries for the same state and outcome the last one counts, and one flagged for
  // both outcomes is taken as healed.
  for (const EnterWoundVfxEventConfig& entry : VfxsForStates) {
    if (entry.eventToShowVFX != state) continue;
    if (entry.shownOnStateHealed) {
      _healedVfxToShowOnCurrentState = entry.vfxToShow;
    } else if (entry.shownOnStateMistake) {
      _mistakeVfxToShowOnCurrentState = entry.vfxToShow;
    }
  }
}

void EnterWound::endState(const StatePartDef& stateDef) {
  _operationstage->succeedProgressStep();
  if (stateDef.state == State::Stitch) internalUpdate.Remove(this, &EnterWound::updateStitch);
}

// Moves the index first, but replaces _currentWoundStateDef only after endState, so CurrentState()
// still names the finished state when its tool use is recorded. After the last state the
// definition stays in place, so the handlers can still be reached and must not finish twice.
void EnterWound::changeToNextState() {
  ++_currentStateIndex;
  if (const auto work = WorkOf(CurrentState())) Profile().SetToolUsage(static_cast<int>(work->guide));
  endState(_currentWoundStateDef);
  if (_currentStateIndex < std::ssize(woundStatesDef)) {
    _currentWoundStateDef = woundStatesDef[_currentStateIndex];
    startState(_currentWoundStateDef);
  } else {
    woundReady();
  }
  _operationstage->ShowGoodFeedback();
}

void EnterWound::pressInMesh(Vec3 point, const RaycastHit& hit) {
  WoundBase::pressInMesh(point, hit);
  const std::optional<SkinWork> work = WorkOf(CurrentState());
  // The check for work comes before work->tool is read, since a state without skin work has none.
  if (!SubmeshAt(hit) || !_skin.texture || !work || !HasToolInHand(work->tool)) return;
  _woundHelperLogic->touchCorrectAction();
  if (CurrentState() == State::Antiseptic) {
    antisepticPress(point, hit);
  } else if (CurrentState() == State::Cut) {
    cutPress(point, hit);
  } else {
    stitchPress(point, hit);
  }
}

void EnterWound::ShowToolEffect(Vec3 localPosition) {
  VFXManager::Instance()->PlayWorldVFX(_operationstage->GetVFXForCurrentTool(), localPosition, myMeshFilter->object,
                                       true, true, true);
}

void EnterWound::StartAntiseptic() {
  _antisepticCheckMatrix = CoverageGrid({antisepticMatrixSizeX, antisepticMatrixSizeY});
  _efficiencyTimer = 0;
  // The antiseptic then uncovers the healed skin, onto which PaintStitch has already drawn the
  // stitches. The pixels are moved, so _healed no longer holds them.
  if (StateAt(_currentStateIndex - 1) == State::Stitch) {
    _antiseptic.pixels = std::move(_healed.pixels);
  } else {
    _antiseptic = ImagePixels(bodyAntisepticTexture);
  }
}

// Lays the grid over a band that reaches distanceForAntiseptic beyond the wound on all sides. For
// a wound of length 1 along x, a reach of 0.15 and a 4 by 2 grid, the band is 1.3 by 0.3 and a
// cell 0.325 by 0.15. A point 0.4 along and 0.05 above lies at (0.55, 0.2) in the band, which is
// cell (1, 1).
Vec2i EnterWound::AntisepticCellAt(Vec3 point) const {
  const Vec3 onLine = ClosestOnWound(point);
  const Vec2 axis = DirectionOf(Vec2(_woundEndPos - _woundStartPos));
  const Vec2 offset = point - onLine;
  const Vec2 turned = axis * offset.x + Vec2(-axis.y, axis.x) * offset.y;
  const Vec2 band(FlatDistance(_woundStartPos, _woundEndPos) + 2 * distanceForAntiseptic, 2 * distanceForAntiseptic);
  const Vec2 inBand = Vec2(glm::distance(_woundStartPos, onLine), 0) + turned + distanceForAntiseptic;
  const Vec2 cell = inBand / (band / Vec2(_antisepticCheckMatrix.Size()));
  return {TruncateToInt(cell.x), TruncateToInt(cell.y)};
}

void EnterWound::antisepticPress(Vec3 point, const RaycastHit& hit) {
  // Counted before the reach is checked, so time spent pressing too far from the wound lowers
  // nothing but still adds to the total.
  _efficiencyTimer += Time().delta;
  const Vec3 onLine = ClosestOnWound(point);
  if (glm::distance(point, onLine) >= distanceForAntiseptic) return;
  isWorkingInWound();
  paintTextureWithBrushColors(_skin, hit.textureCoord, _antisepticBrush, _antiseptic);

  const auto covered = [this] { return _antisepticCheckMatrix.Fraction() >= antisepticNeededCompletition; };
  // If this was the last state, presses still paint but do not complete it again.
  if (covered()) return;
  const bool isNewCell = _antisepticCheckMatrix.Mark(AntisepticCellAt(point));
  if (isNewCell) {
    // Cells count whole: of 8 cells, 7 give 0.875, so a needed share of 0.9 takes all 8.
    if (covered()) {
      VFXManager::Instance()->PlayWorldVFX(_healedVfxToShowOnCurrentState, point, nullptr, false, true, true);
      calculateAntisepticCutEfficiency(woundSize, _efficiencyTimer);
      changeToNextState();
    } else {
      ShowToolEffect({onLine.x, onLine.y, -onLine.z});
    }
  }
  changeWoundReadyRatio(_antisepticCheckMatrix.Fraction() / antisepticNeededCompletition);
}

void EnterWound::cutPress(Vec3 point, const RaycastHit& hit) {
  // The first touch near an end fixes the direction for the whole state, even if the finger is
  // lifted. The start is preferred when both ends are within reach.
  if (_cutDirection == 0) {
    const bool atStart = FlatDistance(point, _woundStartPos) < distanceToCut;
    if (!atStart && FlatDistance(point, _woundEndPos) >= distanceToCut) return;
    _cutDirection = atStart ? 1 : -1;
    _woundCurrentCutPosition = _cutStartPos = atStart ? _woundStartPos : _woundEndPos;
  }
  const VFXId toolEffect = _operationstage->GetVFXForCurrentTool();
  // The blade has to stay close to the point reached so far, so the cut cannot skip ahead.
  if (FlatDistance(point, _woundCurrentCutPosition) >= distanceToCut)
    return VFXManager::Instance()->StopVFX(toolEffect);

  const Vec3 onLine = ClosestOnWound(point);
  const float reached = glm::distance(_cutStartPos, onLine);
  // Moving back over the cut changes nothing, as the length only grows.
  if (reached > _woundCurrentLength) {
    isWorkingInWound();
    // The clock starts with the first real progress, not with the touch at the end of the wound.
    if (_woundCurrentLength == 0) StartEfficiencyClock();
    changeWoundReadyRatio(reached / _woundTotalLength);
    _woundCurrentLength = reached;
    _woundCurrentCutPosition = onLine;
    if (reached >= _woundTotalLength) {
      VFXManager::Instance()->StopVFX(toolEffect);
      calculateCutEfficiency(woundSize, EfficiencyClock());
      return changeToNextState();
    }
    if (cutWoundTexture) paintTextureWithBrushColors(_skin, hit.textureCoord, _cutBrush, _cutWound);
  }
  ShowToolEffect(hit.point);
}

void EnterWound::OpenAtOnce() {
  _woundCurrentLength = _woundTotalLength;
  _woundStartOpen = true;
}

void EnterWound::updateCut(float dt) {
  updateCutWallPoints(_pointsRightWall, 1, dt);
  updateCutWallPoints(_pointsLeftWall, -1, dt);
  // Cleared after both walls have been moved, so that each of them opens at once.
  _woundStartOpen = false;
}

void EnterWound::updateCutWallPoints(Wall& wall, float sign, float dt) {
  // Stitches are measured from the start, whichever end the cut began at.
  const bool fromEnd = _cutDirection < 0 && CurrentState() != State::Stitch;
  for (WoundVertex& vertex : wall) {
    // For a cut begun at the end of a wound of length 1, a vertex 0.8 from the start is at
    // position 0.2.
    const float position = fromEnd ? _woundTotalLength - vertex.distanceStart : vertex.distanceStart;
    if (position > _woundCurrentLength) continue;
    const float wanted = getcenterDelta(position);
    // Walls close at once but open gradually, unless OpenAtOnce asked for the full gape.
    if (wanted < vertex.currentDelta || _woundStartOpen) {
      vertex.currentDelta = wanted;
    } else {
      vertex.currentDelta += (wanted - vertex.currentDelta) * ElasticShare(_internalSkinElasticity, dt);
    }
    _meshVertices[vertex.vertexNumber] += _woundHorizontaldirection * vertex.currentDelta * sign;
  }
}

// Besides giving the gape, this can end the stitching state: checkCloseWound runs from here once a
// wall vertex lies in a closed segment. The state may therefore change while updateCutWallPoints
// is still going through a wall.
float EnterWound::getcenterDelta(float position) {
  if (CurrentState() == State::Cut || CurrentState() == State::RemoveGlass) {
    return OpeningAt(position, _woundCurrentLength, _internalCutFactor);
  }
  const std::optional<size_t> index = CurrentState() == State::Stitch ? SegmentAt(position) : std::nullopt;
  if (!index) return 0;
  // A copy, because checkCloseWound may start a state that replaces _stitchPoints.
  const StitchPoint segment = _stitchPoints[*index];
  // Each open segment gapes as a small wound of its own, so a stitch pulls the walls together at
  // its place.
  if (!IsClosed(segment)) return OpeningAt(position - segment.pointPos, segment.length, _internalCutFactor);
  if (!_stitchWoundClosed) checkCloseWound();
  return 0;
}

}  // namespace game
