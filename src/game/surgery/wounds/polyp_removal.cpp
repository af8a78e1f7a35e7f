/*
 * Treats the polyps of a wound, one submesh each, by burning them with the laser and then healing
 * them with the applicator. internalStart matches submeshes to image sets and fills polypsConfig,
 * which later steps search and count by state. A press goes from pressInMesh through Treat to Burn
 * or Heal, which brush the area until checkCompletition accepts it. CompleteStep then moves the
 * polyp on, and the wound is ready when none is left in Start or Burn.
 */
#include "game/surgery/wounds/polyp_removal.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/wounds/wound_geometry.h"

namespace game {

using HelperType = WoundHelpersLogic::HelperType;

void PolypRemoval::Describe(Fields& fields) {
  WoundBase::Describe(fields);
  FIELDS(fields, _meshRenderer, matrixShortDivision, matrixLargeDivision, healFractionNeeded, burnBrushTexture,
         healBrushTexture, afertPusStageTutorialDone, polypTextures, burnPolypMessage, laserCorrectToolMessage,
         antisepticCorrectToolMessage, wrongToolMessage, mistakeMessage, burnInactivityMessage, healInactivityMessage);
}

void PolypRemoval::internalStart() {
  WoundBase::internalStart();
  for (int submesh = 1; submesh < _myMesh->SubMeshCount(); ++submesh) {
    getSubmeshTriangleInfo(submesh);
    AddPolyp(submesh);
  }
  _operationstage->ShowSelectToolGlow(OperationToolEntries::LASER);
  // Three untreated polyps give 6 steps, a burn and a heal each, while already clean ones add
  // none. The count needs polypsConfig to be filled first.
  const int steps = 2 * CountIn(PaintTextureState::Start);
  _operationstage->addSurgeryAction(steps);
  _operationstage->setProgressSteps(steps);
  _burnBrush = ImagePixels(burnBrushTexture);
  _healBrush = ImagePixels(healBrushTexture);
}

// Recognises a polyp by the name of the texture on its material, taking the first image set whose
// start or clean picture matches. Without a match the submesh gets a warning and cannot be
// treated.
void PolypRemoval::AddPolyp(int submesh) {
  const MaterialPtr material = _meshRenderer->GetMaterial(submesh);
  const auto shows = [&](const PicturePtr& image) {
    return image && material && material->mainTexture && material->mainTexture->name == image->name;
  };
  for (const PaintTextures& images : polypTextures) {
    if (!shows(images.start) && !shows(images.clean)) continue;
    const PaintTextureState state = shows(images.start) ? PaintTextureState::Start : PaintTextureState::Clean;
    const TexturePtr copy = Texture::CopyOf(*material->mainTexture);
    // The material shows the copy that the area paints on, which leaves the original texture as it
    // was. A clean polyp is not painted and keeps its own.
    if (state == PaintTextureState::Start) material->mainTexture = copy;
    polypsConfig.push_back({.submesh = submesh,
                            .area = {state, images, copy, matrixShortDivision, matrixLargeDivision, healFractionNeeded},
                            .centre = CentreOf(submesh)});
    return;
  }
  GameLog::LogWarning("paint textures not found for material " + (material ? material->name : ""));
}

Vec3 PolypRemoval::CentreOf(int submesh) const {
  const std::vector<MeshEdge> border = findBorders(_myMesh->subMeshes[submesh]);
  Vec3 centre(0);
  // The mean of the border's points in mesh space; with four edges each first vertex weighs 0.25.
  // An empty border gives the origin.
  for (const MeshEdge& edge : border) centre += _startMeshVertices[edge.vertex1] / static_cast<float>(border.size());
  return centre;
}

int PolypRemoval::CountIn(PaintTextureState state) const {
  return static_cast<int>(std::ranges::count(polypsConfig, state, [](const Polyp& each) { return each.area.ptState; }));
}

void PolypRemoval::OnCameraFinishedMovement() {
  if (PostponeArrival()) return;
  updatePolypHelperPositions();
  _woundHelperLogic->activeHelper(HelperType::Polyp);
}

SpecialMessages PolypRemoval::getCorrectToolMessage(OperationToolEntries buttonType) {
  return buttonType == OperationToolEntries::APPLICATOR ? antisepticCorrectToolMessage : laserCorrectToolMessage;
}

void PolypRemoval::updatePolypHelperPositions() {
  WoundHelpersLogic::Points points;
  for (const Polyp& polyp : polypsConfig) {
    if (polyp.area.ptState != PaintTextureState::Start && polyp.area.ptState != PaintTextureState::Burn) continue;
    points.push_back(_operationstage->WorldToHud(_meshRenderer->object->LocalToWorld(polyp.centre)));
  }
  _woundHelperLogic->setPolypsPositions(points);
}

void PolypRemoval::pressInMesh(Vec3 point, const RaycastHit& hit) {
  WoundBase::pressInMesh(point, hit);
  if (!_operationstage->isInMistakeArea(_lastFingerPos)) return;
  // First, so that the end of the wound stops it.
  VFXManager::Instance()->PlayWorldVFX(_operationstage->GetVFXForCurrentTool(), hit.point, nullptr, false, true, true);
  // A hit without a submesh falls back to 0, which matches no polyp because internalStart begins
  // at 1.
  const auto touched = std::ranges::find(polypsConfig, SubmeshAt(hit).value_or(0), &Polyp::submesh);
  if (touched != polypsConfig.end()) Treat(*touched, hit.textureCoord);
}

void PolypRemoval::Treat(Polyp& polyp, Vec2 uv) {
  _woundHelperLogic->touchCorrectAction();
  if (polyp.area.ptState == PaintTextureState::Start) {
    if (HasToolInHand(OperationToolEntries::LASER)) Burn(polyp, uv);
  } else if (polyp.area.ptState == PaintTextureState::Burn) {
    // Runs with whatever tool is in hand, so pressing a burnt polyp before taking the applicator
    // adds to the time that Heal reports.
    polyp.timer += Time().delta;
    if (HasToolInHand(OperationToolEntries::APPLICATOR)) Heal(polyp, uv);
  }
}

// Runs after the burn and again after the heal, which matches the two steps per polyp set in
// internalStart.
void PolypRemoval::CompleteStep(Polyp& polyp, PaintTextureState state) {
  AdvanceArea(polyp.area, state);
  _operationstage->succeedProgressStep();
  _operationstage->operationChangeState();
  _operationstage->ShowGoodFeedback();
  cancelWorkingInWound();
}

void PolypRemoval::Burn(Polyp& polyp, Vec2 uv) {
  _inactivityMessage = burnInactivityMessage;
  isWorkingInWound();
  polyp.timer += Time().delta;
  if (!checkCompletition(polyp.area, uv)) return BrushArea(polyp.area, uv, _burnBrush, PaintTextureState::Burn);

  CompleteStep(polyp, PaintTextureState::Burn);
  // Counted after CompleteStep, so that this polyp is no longer among those in Start. With a
  // single polyp the first burn is also the last, and both conditions below hold at once.
  const bool allBurnt = CountIn(PaintTextureState::Start) == 0;
  const bool firstBurn = !std::exchange(afertPusStageTutorialDone, true);
  if (allBurnt) _operationstage->ResetToolGlows();
  if (firstBurn || allBurnt) _operationstage->ShowSelectToolGlow(OperationToolEntries::APPLICATOR);
  if (firstBurn) _operationstage->showSpecialMessage(burnPolypMessage);
  // Handing over the time also resets it, so that the heal is timed from zero.
  calculateLaserEfficiency(woundSize, std::exchange(polyp.timer, 0));
}

void PolypRemoval::Heal(Polyp& polyp, Vec2 uv) {
  _inactivityMessage = healInactivityMessage;
  isWorkingInWound();
  if (!checkCompletition(polyp.area, uv)) {
    BrushArea(polyp.area, uv, _healBrush, PaintTextureState::Heal);
    return updatePolypHelperPositions();
  }

  CompleteStep(polyp, PaintTextureState::Heal);
  calculateAntisepticWoundEfficiency(woundSize, polyp.timer);
  updatePolypHelperPositions();
  // Burnt polyps still count as work: with one healed, one burnt and one untouched, 2 remain.
  const int remaining = CountIn(PaintTextureState::Start) + CountIn(PaintTextureState::Burn);
  GameLog::LogFormat("one polyp ready, {0} to go", remaining);
  if (remaining > 0) return;
  Profile().SetToolUsage(static_cast<int>(HelperType::Polyp));
  woundReady();
}

}  // namespace game
