// The surgeon's gestures for each kind of tool action.

#include "engine/graphics/mesh_renderer.h"
#include "game/surgery/actions/operation_blend_cut.h"
#include "game/surgery/actions/operation_blend_deform.h"
#include "game/surgery/actions/operation_blend_stitch.h"
#include "game/surgery/actions/operation_paint.h"
#include "game/surgery/actions/operation_pick_objects_new.h"
#include "game/surgery/actions/operation_suction.h"
#include "game/surgery/actions/operation_tray_pick.h"
#include "game/surgery/flow/operation_stage.h"
#include "support/surgeon.h"

namespace testing_support {
namespace {

using namespace game;
using Tool = OperationToolEntries;

// The tool is changed only while the stage takes touches; the frames at the end let the game act
// on the gesture before the caller looks again.
void Use(Player& player, Tool tool, const std::vector<Vec2>& path, float seconds) {
  SelectTool(player, tool);
  player.Drag(path, seconds);
  player.Frames(3);
}

// Like the overloads for cuts, handles and pieces, this works on the first unfinished item and
// returns, so the caller can check its condition between gestures. When all are finished it lets
// one frame pass, which keeps the caller's loop moving.
void WorkOn(Player& player, const OperationPaint& paint) {
  for (size_t i = 0; i < paint.paintDefinitions.size(); ++i) {
    if (paint.IsAreaComplete(i)) continue;
    const auto& area = paint.paintDefinitions[i].paintArea;
    std::vector<Vec2> spiral;
    for (float turn = 0; turn < 2.5f; turn += 0.1f) {
      // The radius grows evenly from the centre over two and a half turns, up to almost 0.9 of the
      // area's size. After 1.25 turns it is 0.45 of it, so the rings cover the inside as well as
      // the rim.
      const float radius = area->areaSize * 0.9f * PointsPerUnit() * turn / 2.5f;
      spiral.push_back(player.PointOf(area->object) +
                       Vec2(std::cos(turn * 2 * kPi), std::sin(turn * 2 * kPi)) * radius);
    }
    return Use(player, paint.paintTool, spiral, 0.6f);
  }
  player.Frames();
}

void WorkOn(Player& player, const OperationBlendCut& cut) {
  for (size_t i = 0; i < cut.cutDefinitions.size(); ++i) {
    if (cut.IsCutComplete(i)) continue;
    std::vector<Vec2> line;
    // The helpers are joined in their own order, which makes the drag follow the cut from end to
    // end.
    for (const auto& point : cut.cutDefinitions[i].helperObjects) line.push_back(player.PointOf(point));
    return Use(player, Tool::SCALPEL, line, 0.6f);
  }
  player.Frames();
}

void WorkOn(Player& player, const OperationBlendDeform& deform) {
  for (size_t i = 0; i < deform.deformDefinitions.size(); ++i) {
    if (deform.IsHandleComplete(i)) continue;
    const Vec2 from = player.PointOf(deform.deformDefinitions[i].startPoint);
    const Vec2 to = player.PointOf(deform.deformDefinitions[i].targetPoint);
    // The drag goes 30% past the target, so that the handle surely gets there: from x 100 to a
    // target at 200, it ends at 230.
    return Use(player, Tool::FORCEPS, {from, to + (to - from) * 0.3f}, 0.3f);
  }
  player.Frames();
}

// All the stitches that the guide shows, or as many as it takes.
void WorkOn(Player& player, const OperationBlendStitch& stitch) {
  // The guide's positions are read again for each stitch, and the loop stops early once the stage
  // takes no more touches, as when the last stitch needed ends the action.
  for (int i = 1; i <= stitch.visualHelpersCount && StageTakesTouches(); ++i) {
    const Vec2 from = player.PointOf(stitch.helperObjects.front()->object);
    const Vec2 along = player.PointOf(stitch.helperObjects.back()->object) - from;
    // The guide's direction turned by a right angle, 0.11 units long; the stitch reaches that far
    // to either side of the line.
    const Vec2 across = DirectionOf(Vec2(-along.y, along.x)) * 0.11f * PointsPerUnit();
    // Dividing by one more than the count keeps the stitches off both ends: three of them lie at
    // 1/4, 2/4 and 3/4 of the line.
    const Vec2 middle = from + along * static_cast<float>(i) / static_cast<float>(stitch.visualHelpersCount + 1);
    Use(player, Tool::NEEDLE_THREAD, {middle - across, middle + across}, 0.2f);
  }
}

void WorkOn(Player& player, const Ref<OperationPickObjectsNewBase>& pick) {
  for (size_t i = 0; i < pick->Pieces().size(); ++i) {
    const auto& piece = pick->Pieces()[i];
    // A piece whose collider is off cannot be gripped, so it is passed over.
    if (!piece.meshCollider->IsEnabled()) continue;
    const Vec2 grip = player.PointOf(piece.object);
    // A tray pick carries the piece to its own place, found by the same index; the other kinds
    // drop it over the tray.
    const auto putBack = pick.As<OperationTrayPickNew>();
    const Vec2 target = putBack ? player.PointOf(piece.object, putBack->PlaceOf(i)) : OverTray(grip);
    return Use(player, Tool::FORCEPS, {grip, target}, 0.9f);
  }
  player.Frames();
}

}  // namespace

// The casts are tried in turn and the first that fits chooses the gesture; whatever fits none of
// them goes to WorkOnOldTumorPick. Picks are handed on as a reference, because their overload has
// to cast once more.
void WorkOnAction(Player& player, Ref<OperationActionBase> action) {
  if (const auto paint = action.As<OperationPaint>()) return WorkOn(player, *paint);
  if (const auto cut = action.As<OperationBlendCut>()) return WorkOn(player, *cut);
  if (const auto deform = action.As<OperationBlendDeform>()) return WorkOn(player, *deform);
  if (const auto stitch = action.As<OperationBlendStitch>()) return WorkOn(player, *stitch);
  if (const auto pick = action.As<OperationPickObjectsNewBase>()) return WorkOn(player, pick);
  if (const auto suction = action.As<OperationSuction>()) {
    // One slow sweep of 120 points through the middle of the mesh; the caller repeats it until the
    // action is over.
    const Vec2 middle = player.PointOf(suction->myMeshFilter->object);
    return Use(player, Tool::SUCTION, {middle - Vec2(60, 0), middle + Vec2(60, 0)}, 1);
  }
  if (const auto fix = action.As<OperationTrayPick>()) {
    const CarriedPiece* plate = fix->MovablePlate();
    // With no plate to move at the moment, a frame passes and the caller looks again.
    if (!plate) return player.Frames();
    return Use(player, Tool::FORCEPS,
               {player.PointOf(plate->object), player.PointOf(plate->object, plate->dragStartPos)}, 0.5f);
  }
  WorkOnOldTumorPick(player, action);
}

}  // namespace testing_support
