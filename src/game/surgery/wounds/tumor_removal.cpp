/*
 * Runs the removal of a lump in four scored steps: cutting round it, pulling it off onto a tray,
 * burning the tissue beneath and healing that tissue. changeToState goes through three states, and
 * the start of a state sets which collider is on and which tool is asked for; burning and healing
 * share the last state and are told apart by the tissue's paint state. Hits come in through
 * checkHit for cutting and dragging, and through pressInMesh for painting. Cutting and dragging
 * mostly record what was touched, while the updates in internalUpdate move the vertices and the
 * lump and decide when the state is over. internalStart must get past its checks first, since it
 * finds the rims and builds the tissue's paint area.
 */
#include "game/surgery/wounds/tumor_removal.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {
namespace {

using HelperType = WoundHelpersLogic::HelperType;
using Rim = TumorRemoval::Rim;

constexpr int kSkinSubmesh = 0;
constexpr int kTissueSubmesh = 1;
// One for each succeedProgressStep call below: the end of RepelCut, the end of Remove, the
// finished burn and the finished healing. A step added or dropped has to change this number too.
constexpr int kSteps = 4;
// An eased ratio closes in on 1 without landing on it, so the last hundredth is skipped and the
// vertex counts as at rest.
constexpr float kSettledWithin = 0.01f;
// The same idea for the dragged lump: below this distance it is put right on its target, which is
// also the condition for laying it on the tray.
constexpr float kCaughtUpWithin = 0.001f;
constexpr float kHeightOverTray = 0.1f;

// The border vertices of some triangles, each facing along the bisector of its corner.
Rim findRepelBorders(const MeshFilter& filter, std::span<const int> triangles, std::optional<Color> marker = {}) {
  // Each border edge is entered at both of its ends, so a vertex inside an unbroken outline ends
  // up with two neighbours. Both directions are flattened to x and y before they are added:
  // neighbours towards (1, 0) and (0, 1) give about (0.71, 0.71), while (1, 0) and (-1, 0) cancel
  // out and leave no direction for a vertex on a straight run.
  const Mesh& mesh = *filter.sharedMesh;
  OrderedMap<int, std::vector<int>> neighbours;
  for (const MeshEdge& edge : findBorders(triangles)) {
    neighbours.GetOrAdd(edge.vertex1).push_back(edge.vertex2);
    neighbours.GetOrAdd(edge.vertex2).push_back(edge.vertex1);
  }
  Rim rim;
  for (const auto& [vertex, beside] : neighbours) {
    if (marker && !HasMarker(mesh, vertex, *marker)) continue;
    // A bisector needs two neighbours. With more than two, the first and the last found are used.
    if (beside.size() < 2) {
      GameLog::LogWarningFormat("vertex {0} doesn't have two borders, ignore", vertex);
      continue;
    }
    const Vec3 position = mesh.vertices[vertex];
    const auto towards = [&](int other) { return DirectionOf(Vec3(Vec2(mesh.vertices[other] - position), 0)); };
    // The world position is taken once, here, so reach is later measured to where the vertex lay
    // at the start, not to where it has drawn back to.
    rim.push_back({.vertex = vertex,
                   .initialPos = position,
                   .realPos = filter.object->LocalToWorld(position),
                   .repelDirection = DirectionOf(towards(beside.front()) + towards(beside.back()))});
  }
  return rim;
}

// Turns the vertices that face outward, or nowhere, to the centre.
Rim FacingInward(Rim rim) {
  // The centre is the plain average of the vertices. An empty rim skips both loops, so the
  // division by its size is not reached.
  Vec3 centre(0);
  for (const auto& border : rim) centre += border.initialPos / static_cast<float>(rim.size());
  for (auto& border : rim) {
    const Vec3 inward = centre - border.initialPos;
    // With the centre at (0, 0), a vertex at (1, 0) has inward (-1, 0); a direction of (0.7, 0.7)
    // gives -0.7 and is replaced, while (-0.7, 0.7) gives 0.7 and stays. The body's rims are moved
    // by a negative distance, which relies on this common sense of direction.
    if (IsZero(border.repelDirection) || glm::dot(border.repelDirection, inward) < 0) {
      border.repelDirection = DirectionOf(inward);
    }
  }
  return rim;
}

}  // namespace

void TumorRemoval::Describe(Fields& fields) {
  WoundBase::Describe(fields);
  FIELDS(fields, tumorMeshFilter, _meshRenderer, baseCollider, tumorCollider, matrixShortDivision, matrixLargeDivision,
         healFractionNeeded, distanceToCut, tumorRepelDistance, bodyRepelDistance, skinElasticity, burnBrushTexture,
         healBrushTexture, underTumorTexture, dragElasticity, dragRadious, dragBreakDistance, pickTumorMessage,
         dropInTrayMessage, useLaserMessage, useAntisepticMessage, VfxsForStates);
  // The four steps share one struct, so the field names are passed in to keep each step's messages
  // apart in the data.
  const auto add = [&](StepMessages& messages, const char* correctTool, const char* wrongTool, const char* mistake,
                       const char* inactivity) {
    fields.Add(correctTool, messages.correctTool);
    fields.Add(wrongTool, messages.wrongTool);
    fields.Add(mistake, messages.mistake);
    fields.Add(inactivity, messages.inactivity);
  };
  add(_cutMessages, "cutCorrectToolMessage", "cutWrongToolMessage", "cutMistakeMessage", "cutInactivityMessage");
  add(_pickMessages, "pickCorrectToolMessage", "pickWrongToolMessage", "pickMistakeMessage", "pickInactivityMessage");
  add(_burnMessages, "burnCorrectToolMessage", "burnWrongToolMessage", "burnMistakeMessage", "burnInactivityMessage");
  add(_healMessages, "healCorrectToolMessage", "healWrongToolMessage", "healMistakeMessage", "healInactivityMessage");
}

void TumorRemoval::internalEnable() {
  WoundBase::internalEnable();
  // Tied to being enabled rather than to a state, because the opened skin and tissue have to stay
  // drawn back while the lump is dragged and the tissue treated.
  internalUpdate.Add(this, &TumorRemoval::updateRepelMesh);
}

void TumorRemoval::internalDisable() {
  WoundBase::internalDisable();
  internalUpdate.Remove(this, &TumorRemoval::updateRepelMesh);
}

void TumorRemoval::internalStart() {
  WoundBase::internalStart();
  const MaterialPtr tissueMaterial = _meshRenderer->GetMaterial(kTissueSubmesh);
  // Without tissue, its material or a start image there is nothing to paint. Leaving here keeps
  // the state at None, so checkHit and pressInMesh start no treatment, and TissueState answers
  // Start for the empty config.
  if (_myMesh->SubMeshCount() <= kTissueSubmesh || !tissueMaterial || !underTumorTexture.start) {
    return GameLog::LogErrorFormat("{0} has no tissue under its tumour", object->name);
  }
  // Only the tissue's triangles are registered, which is how pressInMesh later tells a hit on the
  // tissue from one on the skin.
  getSubmeshTriangleInfo(kTissueSubmesh);
  // Painting writes into the texture, so the area gets a copy and the start image stays as it was.
  underTumorConfig.emplace(PaintTextureState::Start, underTumorTexture, Texture::CopyOf(*underTumorTexture.start),
                           matrixShortDivision, matrixLargeDivision, healFractionNeeded);
  tissueMaterial->mainTexture = underTumorConfig->textureBase;

  _tumorMesh = tumorMeshFilter->GetMesh();
  // The tumour's rim keeps its bisectors as found; only the two rims of the body are turned
  // towards their centre.
  _tumorRepelBorders = findRepelBorders(*tumorMeshFilter, _tumorMesh->Triangles());
  _underTumorRepelBorders = FacingInward(findRepelBorders(*myMeshFilter, _myMesh->subMeshes[kTissueSubmesh]));
  _bodyRepelBorders = FacingInward(findRepelBorders(*myMeshFilter, _myMesh->subMeshes[kSkinSubmesh], kGreenMarker));

  // The state before this is None, so no state is ended and no step is counted as done.
  changeToState(TumorState::RepelCut);
  _operationstage->addSurgeryAction(kSteps);
  _operationstage->setProgressSteps(kSteps);
  _burnBrush = ImagePixels(burnBrushTexture);
  _healBrush = ImagePixels(healBrushTexture);
}

void TumorRemoval::OnCameraFinishedMovement() {
  // The arrival may come before internalStart has set the camera; OnStart then calls this method
  // again.
  if (PostponeArrival()) return;
  updateTumorHelperPosition();
  _woundHelperLogic->activeHelper(HelperType::Tumor);
}

void TumorRemoval::updateTumorHelperPosition() {
  const Vec2 position = HudPositionOf(tumorMeshFilter->object);
  _woundHelperLogic->setTumorPosition(position.x, position.y);
  // The polyp guide is shown later, once the lump is gone, so its place is fixed now, while the
  // lump still marks where the tissue is.
  _woundHelperLogic->setPolypsPositions({position});
}

void TumorRemoval::updateDragHelperPositions() {
  _woundHelperLogic->setDragPositions({HudPositionOf(tumorMeshFilter->object)});
}

void TumorRemoval::onEndQte() {
  // Repeats the instruction of the step in progress. Cutting has none to repeat, nor has tissue
  // that is already healed.
  if (_currentState == TumorState::Remove) _operationstage->showSpecialMessage(pickTumorMessage);
  if (_currentState != TumorState::PaintTexture) return;
  if (TissueState() == PaintTextureState::Start) _operationstage->showSpecialMessage(useLaserMessage);
  if (TissueState() == PaintTextureState::Burn) _operationstage->showSpecialMessage(useAntisepticMessage);
}

void TumorRemoval::onScreenResized() {
  if (_currentState == TumorState::Remove) _dragDesiredPos = KeptWithinWidth(*_mainCamera, _dragDesiredPos);
}

void TumorRemoval::changeToState(TumorState state) {
  // The old state is ended while _currentState still names it, and the new one is set before
  // startState, because SetVfxForCurrentState reads it there.
  if (_currentState != TumorState::None) endState(_currentState);
  _currentState = state;
  startState(state);
}

void TumorRemoval::startState(TumorState state) {
  _operationstage->operationChangeState();
  SetVfxForCurrentState();
  _operationstage->SetSpecialSFXState(state == TumorState::RepelCut ? SpecialSFXState::TumorRemoval
                                                                    : SpecialSFXState::None);
  // One collider is on at a time. With the body's off during Remove, a ray can't stop at the skin
  // instead of the lump, and the body takes no presses.
  baseCollider->SetEnabled(state != TumorState::Remove);
  tumorCollider->SetEnabled(state == TumorState::Remove);

  if (state == TumorState::RepelCut) {
    AskFor(OperationToolEntries::SCALPEL, _cutMessages);
    internalUpdate.Add(this, &TumorRemoval::updateRepelTumor);
  } else if (state == TumorState::Remove) {
    AskFor(OperationToolEntries::FORCEPS, _pickMessages);
    // Drag flags and both positions start level, so the lag that tears the lump off begins at
    // zero.
    _isDraging = _dragBreakFromBody = _isPressing = false;
    _dragDesiredPos = _dragCurrentPos = tumorMeshFilter->object->WorldPosition();
    // Taken after every rim vertex has settled, so the shape being stretched is the drawn-back one
    // and the cut doesn't undo itself.
    _cloneTumorMeshVertices = _tumorMesh->vertices;
    internalUpdate.Add(this, &TumorRemoval::updateDraging);
    _operationstage->showSpecialMessage(pickTumorMessage);
    updateDragHelperPositions();
    _woundHelperLogic->activeHelper(HelperType::Drag);
  } else {
    AskFor(OperationToolEntries::LASER, _burnMessages);
    _operationstage->showSpecialMessage(useLaserMessage);
    // Burning is timed by adding up the frames of pressing, unlike cutting and dragging, which use
    // the running clock.
    _efficiencyTimer = 0;
    _woundHelperLogic->activeHelper(HelperType::Polyp);
  }
}

void TumorRemoval::endState(TumorState state) {
  // PaintTexture has no branch below: Burn and Heal count their own steps.
  cancelWorkingInWound();
  if (state == TumorState::RepelCut) {
    internalUpdate.Remove(this, &TumorRemoval::updateRepelTumor);
    _operationstage->succeedProgressStep();
  } else if (state == TumorState::Remove) {
    PlaySound(AudioEventsType::ReleaseTumor);
    internalUpdate.Remove(this, &TumorRemoval::updateDraging);
    _operationstage->succeedProgressStep();
    HighlightTray(false);
  }
}

void TumorRemoval::AskFor(OperationToolEntries tool, const StepMessages& messages) {
  _operationstage->ResetToolGlows();
  _operationstage->ShowSelectToolGlow(tool);
  // The message getters answer from this copy, and the inactivity text is what the base class
  // shows as its reminder, so both follow the tool being asked for.
  _messages = messages;
  _inactivityMessage = messages.inactivity;
}

void TumorRemoval::SetVfxForCurrentState() {
  // The first entry that fits both the state and the tissue's paint state wins, and with none the
  // id is Unassigned. It has to be called again after either changes. Burn does so once the tissue
  // has advanced, so both its own effect and the one at the end of Heal come from the PaintTexture
  // entry for Burn.
  const auto entry = std::ranges::find_if(VfxsForStates, [this](const TumorRemovalVfxEventConfig& each) {
    return each.eventToShowVFX == _currentState && each.tumorStateToShowVFX == TissueState();
  });
  _healedVfxToShowOnCurrentState = entry == VfxsForStates.end() ? VFXId::Unassigned : entry->vfxToShow;
}

void TumorRemoval::checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) {
  // Goes first so that a hit on the body reaches pressInMesh in whatever state.
  WoundBase::checkHit(fingerPos, meshFilter, hit);
  if (_currentState == TumorState::RepelCut) {
    // The tool is tested before the mesh, so the wrong tool counts as a mistake even when the
    // other mesh is hit.
    if (HasToolInHand(OperationToolEntries::SCALPEL) && meshFilter == myMeshFilter) cutPress(hit.point);
  } else if (_currentState == TumorState::Remove) {
    if (HasToolInHand(OperationToolEntries::FORCEPS) && meshFilter == tumorMeshFilter) dragPress(hit.point);
  }
}

void TumorRemoval::cutPress(Vec3 worldPoint) {
  _woundHelperLogic->touchCorrectAction();
  // All three rims open where the scalpel passes, but only the tumour's count towards progress: 10
  // of its 40 vertices make a quarter.
  checkRepelBorders(_underTumorRepelBorders, worldPoint);
  checkRepelBorders(_bodyRepelBorders, worldPoint);
  const int newlyCut = checkRepelBorders(_tumorRepelBorders, worldPoint);
  if (newlyCut == 0) return;
  _tumorRepelBordersCut += newlyCut;
  changeWoundReadyRatio(Fraction(_tumorRepelBordersCut, _tumorRepelBorders.size()));
}

int TumorRemoval::checkRepelBorders(Rim& rim, Vec3 worldPoint) {
  int newlyCut = 0;
  for (RepelBorder& border : rim) {
    // A vertex already free is passed over, so holding the scalpel still adds nothing to the count
    // and doesn't put off the inactivity reminder.
    if (border.repeled || glm::distance(border.realPos, worldPoint) > distanceToCut) continue;
    border.repeled = true;
    ++newlyCut;
    // The clock starts with the first vertex freed on any of the three rims, and later cuts leave
    // it running.
    if (!_startedRepelCut) StartEfficiencyClock();
    _startedRepelCut = true;
    isWorkingInWound();
  }
  return newlyCut;
}

int TumorRemoval::updateRepelBorders(Rim& rim, std::vector<Vec3>& vertices, float distance, float dt) const {
  int settled = 0;
  for (RepelBorder& border : rim) {
    if (!border.repeled) continue;
    float& ratio = border.currentRepelRatio;
    if (ratio < 1) {
      // Each frame covers a share of what is left. With a share of 0.2 the ratio goes 0.2, 0.36,
      // 0.49 and so on, and comes within 0.01 of 1 on the 21st frame. A vertex is counted as
      // settled on that frame alone, which lets the caller add up the answers.
      ratio += (1 - ratio) * ElasticShare(skinElasticity, dt);
      if (1 - ratio <= kSettledWithin) {
        ratio = 1;
        ++settled;
      }
    }
    // Set from the initial position rather than added to, so the offset doesn't pile up from frame
    // to frame.
    vertices[border.vertex] = border.initialPos + border.repelDirection * ratio * distance;
  }
  return settled;
}

void TumorRemoval::updateRepelMesh(float dt) {
  // The directions face the centre, so the minus sign moves the vertices away from it and widens
  // the hole.
  updateRepelBorders(_underTumorRepelBorders, _meshVertices, -bodyRepelDistance, dt);
  updateRepelBorders(_bodyRepelBorders, _meshVertices, -bodyRepelDistance, dt);
}

void TumorRemoval::updateRepelTumor(float dt) {
  _tumorRepelBordersReady += updateRepelBorders(_tumorRepelBorders, _tumorMesh->vertices, tumorRepelDistance, dt);
  // The state ends when the last vertex has come to rest, not when it is cut. An empty rim passes
  // at the first update.
  if (_tumorRepelBordersReady < std::ssize(_tumorRepelBorders)) return;
  GameLog::Log("tumor cut ready");
  changeToState(TumorState::Remove);
  _operationstage->ShowGoodFeedback();
  // The clock still runs from the first cut, since entering Remove doesn't restart it; the time
  // for the rim to settle is included.
  calculateRepelCutEfficiency(EfficiencyClock());
}

void TumorRemoval::dragPress(Vec3 worldPoint) {
  isWorkingInWound();
  _isPressing = true;
  if (_isDraging) {
    // The target moves by the finger's travel in x and z, so the height of the point that was hit
    // has no effect.
    _dragDesiredPos += (worldPoint - _lastDragPoint) * Vec3(1, 0, 1);
    if (_dragBreakFromBody) HighlightTray(true);
  } else {
    // A new grab notes the held point in the lump's own space and brings the target back to the
    // lump, so the lump doesn't jump to the finger.
    _startDragRelativePoint = tumorMeshFilter->object->WorldToLocal(worldPoint);
    _dragDesiredPos = _dragCurrentPos = tumorMeshFilter->object->WorldPosition();
  }
  _isDraging = true;
  _lastDragPoint = worldPoint;
  _woundHelperLogic->touchCorrectAction();
  updateDragHelperPositions();
}

Vec3 TumorRemoval::StretchToFinger() const {
  // The gap between the finger and the held point, which closes as the lump catches up.
  return tumorMeshFilter->object->WorldToLocal(_lastDragPoint) - _startDragRelativePoint;
}

void TumorRemoval::updateDraging(float dt) {
  const Ref<Object> tumor = tumorMeshFilter->object;
  const float lag = glm::distance(_dragDesiredPos, _dragCurrentPos);
  const float share = ElasticShare(dragElasticity, dt);
  // dragPress sets the flag and this uses it up, so a frame without a press means the lump has
  // been let go. The target is then brought back on screen, where it can be grabbed again.
  const bool pressed = std::exchange(_isPressing, false);
  if (_isDraging && !pressed) {
    _isDraging = false;
    HighlightTray(false);
    _dragDesiredPos = KeptOnScreen(*_mainCamera, _dragDesiredPos);
  }

  // Worked out before updateDeformation replaces the stored stretch; repeated each frame, it fades
  // the stretch away.
  const Vec3 relaxed = _lastDragRelativeDir * (1 - share);
  if (!_dragBreakFromBody) {
    updateDeformation(_isDraging ? StretchToFinger() : relaxed);
    // Until it tears, the lump stays put and the lag is the finger's whole displacement: with a
    // break distance of 0.1, moves of 0.06 and 0.05 the same way give 0.11 and tear it off.
    if (_isDraging && lag >= dragBreakDistance) TearOff();
  } else if (lag > kCaughtUpWithin) {
    _dragCurrentPos += (_dragDesiredPos - _dragCurrentPos) * share;
    tumor->SetWorldPosition(_dragCurrentPos);
    updateDeformation(StretchToFinger());
    updateDragHelperPositions();
  } else {
    tumor->SetWorldPosition(_dragDesiredPos);
    updateDeformation(relaxed);
    // Tested once the lump has caught up and no press came this frame, so carrying it across the
    // tray without letting go doesn't drop it.
    if (!pressed && checkIfOnTray(_dragDesiredPos)) LayOnTray();
  }
}

void TumorRemoval::updateDeformation(Vec3 stretch) {
  _lastDragRelativeDir = stretch;
  for (size_t i = 0; i < _cloneTumorMeshVertices.size(); ++i) {
    // Starts from the resting copy each time, so stretches don't add up. Only x and y are pulled,
    // weighted by the flat distance from the held point; z is kept.
    const Vec3 rest = _cloneTumorMeshVertices[i];
    const float pull = BumpAt(glm::distance(Vec2(rest), Vec2(_startDragRelativePoint)), dragRadious);
    _tumorMesh->vertices[i] = rest + Vec3(Vec2(stretch) * pull, 0);
  }
}

void TumorRemoval::TearOff() {
  _dragBreakFromBody = true;
  placeTray();
  PlaySound(AudioEventsType::ReleaseTumor);
  SlideTrayIn();
  // Both heights are set alike, so the jump up to the tray adds no lag. Later drags leave y alone,
  // which keeps the lump at this height.
  _dragDesiredPos.y = _dragCurrentPos.y = TrayPosition().y + kHeightOverTray;
  tumorMeshFilter->object->SetWorldPosition(_dragCurrentPos);
  _operationstage->showSpecialMessage(dropInTrayMessage);
  // Restarted for the way to the tray; the cutting time was rated when that state ended.
  StartEfficiencyClock();
}

void TumorRemoval::LayOnTray() {
  GameLog::Log("tumor in tray ready");
  _operationstage->ShowGoodFeedback();
  calculatePincerToTrayEfficiency(EfficiencyClock());
  // Ending Remove takes updateDraging out, so nothing places the lump in the world any more once
  // it hangs on the tray and slides out with it.
  changeToState(TumorState::PaintTexture);
  AttachToTray(tumorMeshFilter->object);
  SlideTrayOut();
  changeWoundReadyRatio(1);
}

void TumorRemoval::pressInMesh(Vec3 point, const RaycastHit& hit) {
  WoundBase::pressInMesh(point, hit);
  if (_currentState != TumorState::PaintTexture) return;
  _woundHelperLogic->touchCorrectAction();
  // A hit on the skin has no registered sub-mesh and is ignored.
  if (!SubmeshAt(hit)) return;
  // The branches exclude each other, so the press that completes the burn can't begin the healing
  // as well.
  if (TissueState() == PaintTextureState::Start) {
    if (HasToolInHand(OperationToolEntries::LASER)) Burn(hit);
  } else if (TissueState() == PaintTextureState::Burn) {
    if (HasToolInHand(OperationToolEntries::APPLICATOR)) Heal(hit);
  }
}

bool TumorRemoval::Treat(Vec2 uv, const ImagePixels& brush, PaintTextureState towards) {
  isWorkingInWound();
  _efficiencyTimer += Time().delta;
  // The frame that completes the area isn't brushed, since AdvanceArea paints the whole target
  // image. Otherwise the brush is applied even where the cell was marked before.
  if (!checkCompletition(*underTumorConfig, uv)) {
    BrushArea(*underTumorConfig, uv, brush, towards);
    return false;
  }
  AdvanceArea(*underTumorConfig, towards);
  _operationstage->ShowGoodFeedback();
  cancelWorkingInWound();
  return true;
}

void TumorRemoval::Burn(const RaycastHit& hit) {
  if (!Treat(hit.textureCoord, _burnBrush, PaintTextureState::Burn)) return;
  AskFor(OperationToolEntries::APPLICATOR, _healMessages);
  _operationstage->showSpecialMessage(useAntisepticMessage);
  SetVfxForCurrentState();
  // Reads the burning time and zeroes the timer in one go, so healing is timed from nothing.
  calculateLaserEfficiency(woundSize, std::exchange(_efficiencyTimer, 0));
  _operationstage->succeedProgressStep();
  _operationstage->operationChangeState();
  ShowDoneEffect(hit);
}

void TumorRemoval::Heal(const RaycastHit& hit) {
  if (!Treat(hit.textureCoord, _healBrush, PaintTextureState::Heal)) return;
  Profile().SetToolUsage(static_cast<int>(HelperType::Tumor));
  // Before the end, which may rate the whole operation at once.
  calculateAntisepticWoundEfficiency(woundSize, _efficiencyTimer);
  _operationstage->succeedProgressStep();
  _operationstage->operationChangeState();
  woundReady();
  ShowDoneEffect(hit);
}

void TumorRemoval::ShowDoneEffect(const RaycastHit& hit) const {
  VFXManager::Instance()->PlayWorldVFX(_healedVfxToShowOnCurrentState, hit.collider->object->WorldPosition(), nullptr,
                                       false, true, true);
}

}  // namespace game
