// The surgeon's gestures for each kind of wound.

#include "engine/base/numbers.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/surgery/trays/new_tray_controller.h"
#include "game/surgery/wounds/bone_fracture.h"
#include "game/surgery/wounds/glass_removal.h"
#include "game/surgery/wounds/operation_pick_objects_old_tumor.h"
#include "game/surgery/wounds/polyp_removal.h"
#include "game/surgery/wounds/tumor_removal.h"
#include "support/surgeon.h"

namespace testing_support {
namespace {

using namespace game;
using Path = std::vector<Vec2>;
using Tool = OperationToolEntries;

// Back and forth over a square around a point.
Path Scribble(Vec2 centre, float reach) {
  // With centre (100, 100) and reach 10 the path runs (90, 90), (110, 90), (110, 100), (90, 100),
  // (90, 110), (110, 110): three strokes across, joined at alternate ends, so one drag sweeps the
  // whole square.
  Path path;
  for (const Vec2& corner : {Vec2(-1, -1), {1, -1}, {1, 0}, {-1, 0}, {-1, 1}, {1, 1}}) {
    path.push_back(centre + corner * reach);
  }
  return path;
}

// The reach comes in world units and is turned into points here, while the centre must already be
// in points. Every state other than Start gets the applicator.
void PaintOver(Player& player, PaintTextureState state, Vec2 centre, float reach) {
  SelectTool(player, state == PaintTextureState::Start ? Tool::LASER : Tool::APPLICATOR);
  player.Drag(Scribble(centre, reach * PointsPerUnit()), 0.5f);
}

// The target appears twice in the path, so its last leg covers no distance and stays over the
// target.
void Carry(Player& player, Vec2 from, Vec2 to) {
  SelectTool(player, Tool::FORCEPS);
  player.Drag({from, to, to}, 0.8f);
}

// Takes the first piece that is not on the tray yet, one for each call. With none left it only
// lets frames pass, so a caller may repeat it freely.
void PullOutPiece(Player& player, const GlassRemoval& wound) {
  const auto piece = std::ranges::find(wound.Pieces(), false, &WoundBase::ScatterPiece::pieceOnTray);
  if (piece == wound.Pieces().end()) return player.Frames();
  const Vec2 grip = player.PointOf(piece->partTransform);
  Carry(player, grip, OverTray(grip));
}

// Makes the one gesture that the wound's present state asks for. Points are given along the wound,
// from 0 to its length, and across it, with both signs for its two sides.
void WorkOn(Player& player, const Ref<EnterWound>& wound) {
  const auto at = [&](float along, float across) {
    return player.PointOf(wound->myMeshFilter->object, wound->PointOnWound(along, across));
  };
  const float length = wound->Length();
  switch (wound->CurrentState()) {
    case EnterWound::EnterWoundState::Antiseptic:
      SelectTool(player, Tool::APPLICATOR);
      // Goes down one side of the wound and back along the other in a single stroke.
      return player.Drag({at(0, 0.05f), at(length, 0.05f), at(length, -0.05f), at(0, -0.05f)}, 0.9f);
    case EnterWound::EnterWoundState::Cut:
      SelectTool(player, Tool::SCALPEL);
      // The cut runs 0.05 past the far end, so the stroke does not stop short of it.
      return player.Drag({at(0, 0), at(length + 0.05f, 0)}, 0.6f);
    case EnterWound::EnterWoundState::Stitch: {
      // Picks the longest segment, which needs at least one segment to exist. If even that one
      // counts as closed, there is nothing to sew.
      const auto gap = std::ranges::max(wound->StitchSegments(), {}, &EnterWound::StitchPoint::length);
      if (wound->IsClosed(gap)) return player.Frames();
      // A gap starting at 0.2 with length 0.4 is sewn at 0.4, by a short stroke from one side of
      // the wound to the other.
      const float middle = gap.pointPos + gap.length / 2;
      SelectTool(player, Tool::NEEDLE_THREAD);
      return player.Drag({at(middle, 0.07f), at(middle, -0.07f)}, 0.2f);
    }
    // The remaining states are left to the glass, so the wound's object must also carry a
    // GlassRemoval by then.
    default: return PullOutPiece(player, *wound->GetComponent<GlassRemoval>());
  }
}

void WorkOn(Player& player, const Ref<PolypRemoval>& wound) {
  const Ref<Object> lining = wound->myMeshFilter->object;
  // The states form the outer loop, so every polyp in Start is painted before one in Burn is
  // touched, whatever their order in the list. Each call paints one polyp and returns.
  for (const PaintTextureState state : {PaintTextureState::Start, PaintTextureState::Burn}) {
    for (const PolypRemoval::Polyp& polyp : wound->Polyps()) {
      if (polyp.area.ptState != state) continue;
      return PaintOver(player, state, player.PointOf(lining, lining->LocalToWorld(polyp.centre)), 0.063f);
    }
  }
  player.Frames();
}

// RepelCut follows the rim's points in their stored order, Remove carries the tumor to the tray,
// and any other state paints the tissue around the body's own point with the tool for its present
// state.
void WorkOn(Player& player, const Ref<TumorRemoval>& wound) {
  const Ref<Object> body = wound->myMeshFilter->object;
  if (wound->CurrentState() == TumorRemoval::TumorState::RepelCut) {
    Path circle;
    for (const auto& border : wound->TumorRim()) circle.push_back(player.PointOf(body, border.realPos));
    SelectTool(player, Tool::SCALPEL);
    player.Drag(circle, 1);
    player.Wait(1);
  } else if (wound->CurrentState() == TumorRemoval::TumorState::Remove) {
    const Vec2 grip = player.PointOf(wound->tumorMeshFilter->object);
    Carry(player, grip, OverTray(grip));
    player.Wait(0.3f);
  } else {
    PaintOver(player, wound->TissueState(), player.PointOf(body), 0.06f);
  }
}

void WorkOn(Player& player, const Ref<BoneFracture>& wound) {
  const std::vector<WoundBase::ScatterPiece*> pieces = wound->PiecesToMove();
  if (pieces.empty()) return player.Frames();
  const WoundBase::ScatterPiece& piece = *pieces.front();
  SelectTool(player, Tool::FORCEPS);
  const Vec2 grip = player.PointOf(piece.partTransform);
  // The same piece is measured before and after some frames. A changed position means that it is
  // still moving, and the grip would miss it, so this call ends without a drag and a later one
  // tries again.
  player.Frames();
  const bool ridesTheTray = grip != player.PointOf(piece.partTransform) || grip.y < 0;
  if (ridesTheTray) return;
  const bool removing = wound->CurrentState() == FactureState::RemoveBones;
  // While bones are being removed the piece goes to the tray; otherwise it goes back to its
  // original position, converted through the piece's own transform.
  Carry(player, grip, removing ? OverTray(grip) : player.PointOf(piece.partTransform, piece.originalPos));
}

}  // namespace

// Each call makes at most one gesture, so finishing a wound takes repeated calls. The components
// are tried in order, and the last is used without a test: a wound must carry at least one of
// these four.
void WorkOnWound(Player& player, Ref<WoundBase> wound) {
  if (const auto entry = wound->GetComponent<EnterWound>()) return WorkOn(player, entry);
  if (const auto polyps = wound->GetComponent<PolypRemoval>()) return WorkOn(player, polyps);
  if (const auto tumor = wound->GetComponent<TumorRemoval>()) return WorkOn(player, tumor);
  WorkOn(player, wound->GetComponent<BoneFracture>());
}

void WorkOnOldTumorPick(Player& player, Ref<OperationActionBase> action) {
  const auto pick = action->GetComponent<OperationPickObjectsOldTumor>();
  const auto growth = std::ranges::find(pick->Objects(), false, &OperationPickObjectsOldTumor::PickObject::onTray);
  if (growth == pick->Objects().end()) return player.Frames();
  const Vec2 grip = player.PointOf(growth->meshFilter->object);
  Carry(player, grip, OverTray(grip));
  // Lets the tray's show time pass after the drop, before the caller can reach for the next
  // growth.
  player.Wait(pick->Tray()->trayShowTime);
}

}  // namespace testing_support
