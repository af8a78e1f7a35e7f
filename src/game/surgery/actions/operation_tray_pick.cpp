/*
 * Brings a metal plate in on a tray and lets the player drag it to its place with the forceps.
 * internalStart puts the plate on the tray, and Arrive moves both in and then sets
 * _isGameplayActive, which the touch handlers check before they use _metalPlate. onRelease
 * compares the plate's screen position with its place on the bone and, when close enough, calls
 * FixPlate, which brings out the screws and ends the stage.
 */
#include "game/surgery/actions/operation_tray_pick.h"

#include "engine/graphics/camera.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/trays/new_tray_controller.h"

namespace game {

void OperationTrayPick::Describe(Fields& fields) {
  OperationActionBase::Describe(fields);
  FIELDS(fields, _metalPlateObj, screws, distanceToSnap);
}

void OperationTrayPick::awakeActions(Ref<OperationActionController> controller) {
  OperationActionBase::awakeActions(controller);
  _metalPlateObj->SetActive(false);
}

void OperationTrayPick::internalStart() {
  _metalPlateObj->SetActive(true);
  _trayController = _opActionController->InstantiateTray(object);
  if (!_trayController) return;
  // Built while the plate still lies on the bone, and only then moved to the tray. dragStartPos
  // later serves as the place to lay it.
  _metalPlate.emplace(_metalPlateObj->GetComponent<MeshCollider>(), *_trayController, _opActionController->mainCamera,
                      1, "cameraObject: #1");
  for (const auto& screw : screws) screw->SetActive(false);
  _metalPlate->PutOnScreenPoint(_trayController->GetTrayCenterScreenPosition());
  StartRoutine(Arrive());
}

Routine OperationTrayPick::Arrive() {
  _operationstage->ResetToolGlows();
  _trayController->SetActive(true);
  _trayController->showTray();
  _metalPlate->DrawAboveTray(true);
  for (float timer = 0; timer < _trayController->trayHideTime; timer += Time().delta) {
    co_await NextFrame();
    _metalPlate->RideAlong(_trayController->deltaScreenPos());
  }
  // Touches count only from here on, once the tray has had trayHideTime seconds to arrive.
  _isGameplayActive = true;
  ShowGuide();
  _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Drag);
}

void OperationTrayPick::ShowGuide() {
  _woundHelperLogic->DragState = FactureState::AddingMetalPlate;
  _woundHelperLogic->setDragPositions({_operationstage->WorldToHud(_metalPlateObj->WorldPosition())});
}

void OperationTrayPick::onPress(Vec2 fingerPos) {
  if (!_isGameplayActive) return;
  _lastFingerPos = fingerPos;
  if (!CheckTool(OperationToolEntries::FORCEPS)) return;
  const auto hit = CarriedPiece::Pick(*_metalPlate->mainCamera, *_trayController, fingerPos);
  if (!hit || hit->collider != _metalPlate->meshCollider) return;
  _metalPlate->Grab(*hit, fingerPos);
  _trayController->hideTray();
}

void OperationTrayPick::onPressing(Vec2 fingerPos) {
  if (!_isGameplayActive) return;
  _lastFingerPos = fingerPos;
  // isBeingDrag outlives a missed release, so the next touch moves the plate wherever it lands.
  if (!_metalPlate->isBeingDrag) return;
  _woundHelperLogic->touchCorrectAction();
  _metalPlate->DragTo(fingerPos);
}

// After a miss the plate stays in hand.
void OperationTrayPick::onRelease() {
  if (!_isGameplayActive || !_metalPlate->isBeingDrag) return;
  CarriedPiece& plate = *_metalPlate;
  const Vec2 finger = plate.BringOnScreen(plate.ScreenPosOf(plate.lastDragPoint));
  ShowGuide();
  const Vec2 away = (plate.ScreenPosOf(plate.dragStartPos) - finger) / plate.mainCamera->PixelRect().Size();
  // Each axis is measured against its own screen size. On a screen of 1000 by 500, being off by 50
  // both ways gives 0.05 and 0.1, a length of 0.11, which misses the default limit of 0.1.
  if (glm::length(away) <= distanceToSnap) FixPlate();
}

void OperationTrayPick::onTouchDropped() {
  if (!_isGameplayActive || !_metalPlate->isBeingDrag) return;
  // Here, unlike after a miss, the plate leaves the hand and has to be picked up again.
  _metalPlate->isBeingDrag = false;
  _metalPlate->BringOnScreen(_metalPlate->ScreenPosOf(_metalPlate->dragCurrentPos));
  ShowGuide();
}

void OperationTrayPick::onScreenResized() {
  if (!_isGameplayActive) return;
  _metalPlate->KeepWithinWidth();
  ShowGuide();
}

void OperationTrayPick::FixPlate() {
  // Cleared first, so that no touch can move the plate once it is fixed.
  _isGameplayActive = false;
  _metalPlateObj->SetWorldPosition(_metalPlate->dragStartPos);
  _metalPlate->DrawAboveTray(false);
  PlaySound(AudioEventsType::PlaceMetalPlateOnBone);
  std::vector<Vec2> points;
  for (const auto& screw : screws) {
    screw->SetActive(true);
    points.push_back(_operationstage->WorldToHud(screw->WorldPosition()));
  }
  _woundHelperLogic->setAndShowScrewEffects(points);
  changeWoundReadyRatio(1);
  _woundHelperLogic->deactiveHelper();
  _operationstage->endOperationStage();
}

}  // namespace game
