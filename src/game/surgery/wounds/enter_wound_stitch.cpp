// The needle and thread of EnterWound.

#include "engine/base/numbers.h"
#include "engine/base/random.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/painting/texture_draw.h"
#include "game/surgery/wounds/enter_wound.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {
namespace {

// A stitch this nearly parallel runs along the wound, not across it.
constexpr float kMostAlongWound = 0.95f;

}  // namespace

// Opens the wound at full length and makes ready the list of segments, the healed skin and the
// thread.
void EnterWound::StartStitch() {
  // One segment spans the whole wound. The second entry, of length 0, marks the end, so SegmentAt
  // finds none there.
  _stitchPoints = {{0, _woundTotalLength}, {_woundTotalLength, 0}};
  _stitchWoundClosed = false;
  _stitchCount = 0;
  OpenAtOnce();
  internalUpdate.Add(this, &EnterWound::updateStitch);

  _healed = {};
  // The healed skin is needed just when an antiseptic state follows to uncover it. It is a copy,
  // so the stitches do not end up in the shared picture.
  if (StateAt(_currentStateIndex + 1) == EnterWoundState::Antiseptic && cutHealedTexture) {
    _healed.texture = Texture::CopyOf(*cutHealedTexture);
    _healed.pixels = _healed.texture->GetPixels();
    _healed.width = _healed.texture->Width();
  }

  _stitchLine = _operationstage->getLineRenderer();
  // The line shares the mesh's place and rotation for when its points are given in local space.
  _stitchLine->object->SetWorldPosition(_meshRenderer->object->WorldPosition());
  _stitchLine->object->SetWorldRotation(_meshRenderer->object->WorldRotation());
  _stitchLine->width = helperLineWidth;
}

// The first press of a drag fixes one end of the stitch and later ones move the other. A drag that
// begins out of reach fails at once; one that leaves the reach is tried with its last point within
// it.
void EnterWound::stitchPress(Vec3 point, const RaycastHit& hit) {
  _stitchIsPressing = true;
  const bool withinReach = glm::distance(point, ClosestOnWound(point)) <= maxStitchDist;
  const StitchEnd here{ScreenPointOf(point), hit.textureCoord * _skin.texture->Size()};
  const Vec3 onThread = _stitchLine->useWorldSpace ? hit.point : point;

  if (!_stitchDragingLine) {
    _stitchDragingLine = true;
    _stitchDragFail = !withinReach;
    if (_stitchDragFail) return FailStitch();
    _stitchLine->positions = {onThread, onThread};
    _stitchLine->SetActive(true);
    _stitchStart = _stitchEnd = here;
    return;
  }
  if (_stitchDragFail) return;
  _stitchLine->SetPosition(1, onThread);
  if (withinReach) {
    _stitchEnd = here;
    return;
  }
  // Marks the drag as spent, so that updateStitch does not try the same stitch again on release.
  _stitchDragFail = true;
  _stitchLine->SetActive(false);
  tryStitch();
}

// Notices a release by its absence: stitchPress sets _stitchIsPressing and this clears it, so an
// update without a press in between ends the drag and tries the stitch.
void EnterWound::updateStitch() {
  if (_stitchDragingLine && !_stitchIsPressing) {
    _stitchDragingLine = false;
    _stitchLine->SetActive(false);
    if (!_stitchDragFail) tryStitch();
  }
  _stitchIsPressing = false;
}

void EnterWound::onTouchDropped() {
  WoundBase::onRelease();
  // _stitchLine is set by StartStitch, so it is touched only during a drag.
  if (_stitchDragingLine) _stitchLine->SetActive(false);
  // The drag ends without tryStitch, so a dropped touch neither stitches nor costs life.
  _stitchDragingLine = false;
}

void EnterWound::FailStitch() {
  _operationstage->ShowBadFeedback();
  _operationstage->InflictLifeDamange();
}

// Looks for the first stretch of the right wall that the drawn line crosses on the screen. It uses
// the vertices' initial positions, so the gape does not shift the result. A wall with fewer than
// two vertices gives none.
std::optional<float> EnterWound::PlaceOfStitch() const {
  for (size_t k = 1; k < _pointsRightWall.size(); ++k) {
    const WoundVertex& from = _pointsRightWall[k - 1];
    const WoundVertex& to = _pointsRightWall[k];
    float alongWall = 0, alongStitch = 0;
    if (!Constants::hasLineIntersection(ScreenPointOf(from.initialPosition), ScreenPointOf(to.initialPosition),
                                        _stitchStart.screen, _stitchEnd.screen, alongWall, alongStitch)) {
      continue;
    }
    const Vec2 direction = DirectionOf(_stitchEnd.screen - _stitchStart.screen);
    const Vec2 alongWound = DirectionOf(ScreenPointOf(_woundEndPos) - ScreenPointOf(_woundStartPos));
    // Refuses lines within about 18 degrees of the wound's direction, whichever way they were
    // drawn.
    if (std::abs(glm::dot(direction, alongWound)) >= kMostAlongWound) return std::nullopt;

    const float length = glm::distance(_stitchStart.texel, _stitchEnd.texel);
    // A line of 20 texels crossed at 0.25 has sides of 5 and 15, too short if the minimum is 6.
    const float left = length * alongStitch;
    const float right = length - left;
    if (std::min(left, right) < static_cast<float>(minStitchUVSideLength)) {
      GameLog::LogFormat("stitch side lenght too short, stitch2dLineUVLeftLength: {0} stitch2dLineUVRightLength: {1}",
                         left, right);
      return std::nullopt;
    }
    // Halfway between vertices at 0.2 and 0.3 the place is 0.25.
    return Clamp(LerpUnclamped(from.distanceStart, to.distanceStart, alongWall), 0.0f, _woundTotalLength);
  }
  return std::nullopt;
}

std::optional<size_t> EnterWound::SegmentAt(float position) const {
  for (size_t index = _stitchPoints.size(); index-- > 0;) {
    if (_stitchPoints[index].pointPos == position) break;
    if (_stitchPoints[index].pointPos < position) return index;
  }
  return std::nullopt;
}

void EnterWound::tryStitch() {
  const std::optional<float> place = PlaceOfStitch();
  if (!place) return FailStitch();
  isWorkingInWound();
  // A stitch exactly on an earlier one splits nothing, but is still counted and painted.
  if (const std::optional<size_t> index = SegmentAt(*place)) {
    StitchPoint& split = _stitchPoints[*index];
    const float before = *place - split.pointPos;
    const StitchPoint after{*place, split.length - before};
    // Must be written before the insert, which can move the elements and leave the reference
    // dangling. A stitch at 0.4 turns {0, 1} into {0, 0.4} and {0.4, 0.6}.
    split.length = before;
    _stitchPoints.insert(_stitchPoints.begin() + static_cast<ptrdiff_t>(*index) + 1, after);
  }
  ++_stitchCount;
  PaintStitch();
  PlaySound(AudioEventsType::ApplyStitch);
  changeWoundReadyRatio(StitchProgress());
}

void EnterWound::PaintStitch() {
  struct Hole {
    Vec2i at;
    bool mirrorX, mirrorY;
  };
  const auto coinToss = [] { return Slot<Random>().Range(-1.0f, 1.0f) > 0; };
  // The mirroring is drawn once per hole, before the loop, so both skins show the same stitch.
  const Hole first{Vec2i(_stitchStart.texel), coinToss(), coinToss()};
  const Hole second{Vec2i(_stitchEnd.texel), coinToss(), coinToss()};
  for (PaintedSurface* surface : {&_skin, &_healed}) {
    if (!surface->texture) continue;
    for (const Hole& hole : {first, second}) {
      TextureDraw::drawTextureInPosColors(*surface->texture, hole.at.x, hole.at.y, surface->pixels, _stitchWound.pixels,
                                          surface->width, _stitchWound.width, hole.mirrorX, hole.mirrorY);
    }
    TextureDraw::DrawAALineWidthColors(*surface->texture, first.at.x, first.at.y, second.at.x, second.at.y,
                                       stitchlineWidth, kThreadColor, surface->pixels, surface->width);
  }
  // The healed skin is not applied, since StartAntiseptic takes its pixels instead.
  _skin.texture->Apply();
}

// Multiplies the share of stitches still needed by the share of length still open. With length 1
// and a close distance of 0.25, a stitch at 0.5 leaves 4 of 4 and gives 0; another at 0.25 leaves
// 2 of 4 over half the length, so 1 - 0.5 * 0.5 = 0.75.
float EnterWound::StitchProgress() const {
  const auto stitchesFor = [this](float length) { return std::trunc(length / stitchCloseDistance); };
  float openLength = 0;
  float stitchesLeft = 0;
  for (const StitchPoint& segment : _stitchPoints) {
    if (IsClosed(segment)) continue;
    openLength += segment.length;
    stitchesLeft += stitchesFor(segment.length);
  }
  // Also keeps a wound too short to need a stitch from dividing by zero.
  if (stitchesLeft == 0) return 1;
  return 1 - stitchesLeft / stitchesFor(_woundTotalLength) * (openLength / _woundTotalLength);
}

void EnterWound::checkCloseWound() {
  if (!std::ranges::all_of(_stitchPoints, [this](const StitchPoint& segment) { return IsClosed(segment); })) return;
  // Set before the change of state, because a following stitch state resets it. If this was the
  // last state, it keeps the wound from being closed again.
  _stitchWoundClosed = true;
  calculateStitchEfficiency(woundSize, _stitchCount);
  changeToNextState();
  GameLog::Log("Wound closed");
}

}  // namespace game
