/*
 * Runs the setting of a broken bone as a chain of states: the fragments go to the tray, come back
 * to their places, the metal plate follows, and a last wait ends in woundReady. changeToState
 * closes one state and opens the next. A press picks a piece out of PiecesToMove, which depends on
 * the state and the pieces' flags; pressing moves it, and release decides whether it is laid down,
 * fixed or left loose. The waits are steps on internalUpdate that share one timer. internalStart
 * has to run first, since it makes the pieces and enters the first state.
 */
#include "game/surgery/wounds/bone_fracture.h"

#include "engine/base/random.h"
#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/hud/wound_helpers_logic.h"
#include "game/surgery/trays/tray_controller.h"

namespace game {
namespace {

// One step each for RemoveBones, FixingBones and AddingMetalPlate, the states for which endState
// reports progress; the two waits don't count.
constexpr int kSteps = 3;
constexpr float kWaitSeconds = 1;
constexpr Vec3 kPlateOnTray{0, -0.19f, -0.1f};

}  // namespace

void BoneFracture::Describe(Fields& fields) {
  WoundBase::Describe(fields);
  FIELDS(fields, boneParts, metalPlate, screws, distanceToSnap, minDistanceRandomScatter, maxDistanceRandomScatter,
         xRotationRange, yRotationRange, zRotationRange, scatterPiecesHeightDifference, bonesMaterial, marrowMaterial,
         bonesBloodTexture, marrowBloodTexture, bonesCleanTexture, marrowCleanTexture, fixBonesMessage, AddPlateMessage,
         correctToolMessage, wrongToolMessage, mistakeMessage, removeInactivityMessage, fixInactivityMessage,
         plateInactivityMessage);
}

void BoneFracture::internalStart() {
  WoundBase::internalStart();
  // The pieces are made before Scatter moves anything, because the original pose kept in them is
  // where Scatter starts and what PutInPlace restores.
  for (const Ref<Object>& fragment : boneParts) _bonePieces.push_back(createScatterPiece(fragment));
  for (const Ref<Object>& screw : screws) screw->SetActive(false);
  _metalPlate = createScatterPiece(metalPlate);
  // Remembered before LayOutPlate moves the plate to the tray. TakeFromTray gives this parent to
  // the plate and the fragments alike.
  _metalPlateParent = metalPlate->Parent();
  metalPlate->SetActive(false);

  for (const ScatterPiece& fragment : _bonePieces) Scatter(fragment);
  ShowTextures(bonesBloodTexture, marrowBloodTexture);
  changeToState(FactureState::RemoveBones);
  _operationstage->addSurgeryAction(kSteps);
  _operationstage->setProgressSteps(kSteps);
}

void BoneFracture::Scatter(const ScatterPiece& fragment) const {
  Random& random = Slot<Random>();
  const auto either = [&](float range) { return random.Range(-range, range); };
  const float distance = random.Range(minDistanceRandomScatter, maxDistanceRandomScatter);
  // A random point of a cube is cut to unit length, so the distance alone decides how far the
  // fragment goes. A point too close to the centre gives a zero direction, and the fragment stays
  // in its place.
  const Vec3 direction = DirectionOf(Vec3{either(1), either(1), either(1)});
  fragment.partTransform->SetWorldPosition(fragment.originalPos + direction * distance);

  // Each turn is multiplied on the right, so it acts about the axes that the earlier turns have
  // left. Another order of z, x and y would give other poses.
  Quat rotation = fragment.originalRotation;
  rotation *= FromEuler({0, 0, either(zRotationRange)});
  rotation *= FromEuler({either(xRotationRange), 0, 0});
  rotation *= FromEuler({0, either(yRotationRange), 0});
  fragment.partTransform->SetWorldRotation(rotation);
}

void BoneFracture::ShowTextures(const PicturePtr& bones, const PicturePtr& marrow) const {
  if (bonesMaterial) bonesMaterial->mainTexture = bones;
  if (marrowMaterial) marrowMaterial->mainTexture = marrow;
}

void BoneFracture::OnCameraFinishedMovement() {
  // A postponed arrival shows neither the drag helper nor the tray.
  if (PostponeArrival()) return;
  updateDragHelperPositions();
  _woundHelperLogic->activeHelper(WoundHelpersLogic::HelperType::Drag);
  placeTray();
  SlideTrayIn();
}

void BoneFracture::onEndQte() {
  // The instruction that Serve gave for the state is shown again. The other states have none to
  // repeat.
  if (_currentState == FactureState::FixingBones) _operationstage->showSpecialMessage(fixBonesMessage);
  if (_currentState == FactureState::AddingMetalPlate) _operationstage->showSpecialMessage(AddPlateMessage);
}

void BoneFracture::changeToState(FactureState state) {
  // The old state is ended while it is still current, so its step is counted before the next one
  // sets up. None has nothing to end.
  if (_currentState != FactureState::None) endState(_currentState);
  _currentState = state;
  startState(state);
}

void BoneFracture::startState(FactureState state) {
  switch (state) {
    case FactureState::RemoveBones:
      _operationstage->ShowSelectToolGlow(OperationToolEntries::FORCEPS);
      _inactivityMessage = removeInactivityMessage;
      break;
    case FactureState::WaitTray: StartWait(&BoneFracture::updateWaitTray); break;
    case FactureState::FixingBones:
      LayOutFragments();
      Serve(fixBonesMessage, fixInactivityMessage);
      break;
    case FactureState::AddingMetalPlate:
      LayOutPlate();
      Serve(AddPlateMessage, plateInactivityMessage);
      break;
    case FactureState::WaitScrews: StartWait(&BoneFracture::updateWaitScrews); break;
    case FactureState::None: break;
  }
}

void BoneFracture::endState(FactureState state) {
  cancelWorkingInWound();
  // The waits stop here: they are no work of the player, so they add no progress and no tool
  // usage.
  if (state == FactureState::WaitTray || state == FactureState::WaitScrews) return;
  _operationstage->succeedProgressStep();
  // The number of the state is passed on, so reordering FactureState would change what the profile
  // receives.
  Profile().SetDragToolUsage(static_cast<int>(state));
  if (state == FactureState::RemoveBones) HighlightTray(false);
}

void BoneFracture::LayOutFragments() {
  ShowTextures(bonesCleanTexture, marrowCleanTexture);
  if (_trayContainerObj) _trayContainerObj->RandomizeTransformsInTray(boneParts);
  for (const ScatterPiece& fragment : _bonePieces) {
    // A press finds a fragment by a ray against its collider, so the colliders must be on before
    // the fragments can be taken.
    fragment.partCollider->SetEnabled(true);
    // Fragments lie on the tray in their final rotation, so the player only has to bring them to
    // the right position.
    fragment.partTransform->SetWorldRotation(fragment.originalRotation);
  }
}

void BoneFracture::LayOutPlate() {
  // Attached first, because the position set next is meant relative to the tray.
  AttachToTray(metalPlate);
  metalPlate->position = kPlateOnTray;
  metalPlate->SetActive(true);
  // This flag makes the next press on the plate go through TakeFromTray.
  _metalPlate.pieceOnTray = true;
}

void BoneFracture::Serve(SpecialMessages instruction, SpecialMessages reminder) {
  _inactivityMessage = reminder;
  SlideTrayIn();
  _operationstage->showSpecialMessage(instruction);
  // The helper positions are refreshed only after this wait, when the tray has had time to bring
  // the pieces in.
  StartWait(&BoneFracture::updateEnterTray);
}

void BoneFracture::StartWait(void (BoneFracture::*step)(float)) {
  _waitTimer = kWaitSeconds;
  // A quick player can finish a state while its tray is still arriving, and the waits share the timer.
  internalUpdate.Remove(this, &BoneFracture::updateEnterTray);
  internalUpdate.Add(this, step);
}

bool BoneFracture::CountDown(void (BoneFracture::*step)(float), float dt) {
  // With a wait of 1 and ticks of 0.4, the timer goes to 0.6, 0.2 and -0.2, so the third call
  // returns true.
  _waitTimer -= dt;
  if (_waitTimer > 0) return false;
  // The step is removed before the caller acts on the result, because changeToState may start
  // another wait on the same timer.
  internalUpdate.Remove(this, step);
  return true;
}

void BoneFracture::updateWaitTray(float dt) {
  _woundHelperLogic->touchCorrectAction();
  if (CountDown(&BoneFracture::updateWaitTray, dt)) changeToState(FactureState::FixingBones);
}

void BoneFracture::updateEnterTray(float dt) {
  _woundHelperLogic->touchCorrectAction();
  if (CountDown(&BoneFracture::updateEnterTray, dt)) updateDragHelperPositions();
}

void BoneFracture::updateWaitScrews(float dt) {
  if (CountDown(&BoneFracture::updateWaitScrews, dt)) woundReady();
}

// The pointers lead into _bonePieces and _metalPlate, so _bonePieces must not grow while one is
// held, as _draggingPiece does during a drag. During the waits the list is empty, and a press
// finds nothing to take.
std::vector<WoundBase::ScatterPiece*> BoneFracture::PiecesToMove() {
  std::vector<ScatterPiece*> pieces;
  for (ScatterPiece& fragment : _bonePieces) {
    const bool toTray = _currentState == FactureState::RemoveBones && !fragment.pieceOnTray;
    const bool toPlace = _currentState == FactureState::FixingBones && !fragment.fixedPart;
    if (toTray || toPlace) pieces.push_back(&fragment);
  }
  if (_currentState == FactureState::AddingMetalPlate && !_metalPlate.fixedPart) pieces.push_back(&_metalPlate);
  return pieces;
}

void BoneFracture::updateDragHelperPositions() {
  _woundHelperLogic->DragState = _currentState;
  WoundHelpersLogic::Points points;
  for (const ScatterPiece* piece : PiecesToMove()) points.push_back(HudPositionOf(piece->partTransform));
  _woundHelperLogic->setDragPositions(points);
}

void BoneFracture::onPress(Vec2 fingerPos) {
  WoundBase::onPress(fingerPos);
  if (!CheckTool(OperationToolEntries::FORCEPS)) return;
  if (const auto hit = RaycastAt(fingerPos)) checkPiecePress(fingerPos, *hit);
}

void BoneFracture::checkPiecePress(Vec2 fingerPos, const RaycastHit& hit) {
  const std::vector<ScatterPiece*> pieces = PiecesToMove();
  // The hit is matched by its mesh filter against the pieces that may move now, so fixed fragments
  // and those already laid down while removing are ignored.
  const auto taken = std::ranges::find(pieces, hit.collider->GetComponent<MeshFilter>(), &ScatterPiece::partMeshFilter);
  if (taken == pieces.end()) return;
  ScatterPiece& piece = **taken;
  _draggingPiece = &piece;
  isWorkingInWound();
  _dragCheckDistance = hit.distance;
  if (_currentState == FactureState::RemoveBones) HighlightTray(true);
  if (_currentState == FactureState::RemoveBones && !piece.breakFromBody) {
    // The distance from the start of the array gives the fragment's number, counted from 1. This
    // holds because only elements of _bonePieces can be taken in RemoveBones. Fragment 3, with a
    // camera distance of 10 and a height difference of 0.1, is lifted to 9.7, so the fragments
    // keep different depths.
    const auto number = static_cast<float>(&piece - _bonePieces.data() + 1);
    LiftPiece(piece, trayCameraDistance - scatterPiecesHeightDifference * number);
    StartEfficiencyClock();
    PlaySound(AudioEventsType::PickUpBone);
  }
  // Taken after any lift, as the start from which onPressing measures its first move.
  _lastDragPos = DragPointAt(fingerPos);
  if (piece.pieceOnTray) TakeFromTray(piece);
}

void BoneFracture::TakeFromTray(ScatterPiece& piece) {
  // Cleared at once, so picking up the same fragment again after a miss doesn't lower the tray
  // count twice.
  piece.pieceOnTray = false;
  // Keeps the world pose, so the piece doesn't jump when it changes its parent.
  piece.partTransform->SetParent(_metalPlateParent, Keep::World);
  StartEfficiencyClock();
  if (&piece == &_metalPlate) {
    // The plate is alone on the tray, which can leave right away; with fragments it leaves when
    // the last one is taken.
    SlideTrayOut();
    PlaySound(AudioEventsType::PickUpMetal);
    return;
  }
  --_bonePiecesOnTray;
  if (_bonePiecesOnTray <= 0) SlideTrayOut();
  updateDragHelperPositions();
}

void BoneFracture::onPressing(Vec2 fingerPos) {
  WoundBase::onPressing(fingerPos);
  if (!_draggingPiece) return;
  _woundHelperLogic->touchCorrectAction();
  const Vec3 point = DragPointAt(fingerPos);
  const Ref<Object> held = _draggingPiece->partTransform;
  // The piece moves by the difference of two drag points and so keeps its offset from the finger.
  // If the point goes from x 2 to 2.5, a piece at 1.8 goes to 2.3.
  held->SetWorldPosition(held->WorldPosition() + point - _lastDragPos);
  _lastDragPos = point;
}

void BoneFracture::onRelease() {
  WoundBase::onRelease();
  if (!_draggingPiece) return;
  // The held piece is cleared before the rest, so a state change started by this release finds
  // nothing in hand.
  ScatterPiece& piece = *std::exchange(_draggingPiece, nullptr);
  // Comes before the tests, so the piece is judged by the place where it ends up.
  BringBackOnScreen(piece);
  if (_currentState == FactureState::RemoveBones) {
    HighlightTray(false);
    // A fragment that misses the tray stays loose and can be picked up again.
    if (checkIfOnTray(piece.partTransform->WorldPosition())) LayFragmentOnTray(piece);
  } else if (IsNearItsPlace(piece)) {
    PutInPlace(piece);
  }
  updateDragHelperPositions();
}

void BoneFracture::onTouchDropped() {
  // Calls the base directly instead of onRelease above, so a dropped touch neither lays a piece on
  // the tray nor fixes it, even in the right spot.
  WoundBase::onRelease();
  if (!_draggingPiece) return;
  BringBackOnScreen(*std::exchange(_draggingPiece, nullptr));
  HighlightTray(false);
  updateDragHelperPositions();
}

void BoneFracture::onScreenResized() {
  for (ScatterPiece* piece : PiecesToMove()) KeepWithinWidth(*piece);
  // With nothing left to move, the helper keeps its present points.
  if (!PiecesToMove().empty()) updateDragHelperPositions();
}

void BoneFracture::LayFragmentOnTray(ScatterPiece& fragment) {
  DropOnTray(fragment);
  ++_bonePiecesOnTray;
  if (_bonePiecesOnTray == std::ssize(_bonePieces)) {
    GameLog::Log("bone pieces ready");
    // WaitTray gives the emptied view a moment: the tray slides out here, and FixingBones brings
    // it back with the fragments rearranged.
    changeToState(FactureState::WaitTray);
    SlideTrayOut();
  }
  // The ratio follows the tray count while removing, and starts over with the count of fixed
  // fragments in PutInPlace.
  changeWoundReadyRatio(ShareOfFragments(_bonePiecesOnTray));
  calculatePincerToTrayEfficiency(EfficiencyClock());
}

bool BoneFracture::IsNearItsPlace(const ScatterPiece& piece) const {
  const Vec2 apart = _mainCamera->WorldToScreenPoint(piece.originalPos) -
                     _mainCamera->WorldToScreenPoint(piece.partTransform->WorldPosition());
  // Nearness is judged on the screen, without depth, as shares of its width and height. On 1000 by
  // 500 pixels, 30 across and 20 down give 0.03 and 0.04, a length of 0.05, which snaps if
  // distanceToSnap is at least that.
  return glm::length(apart / Vec2(_mainCamera->PixelWidth(), _mainCamera->PixelHeight())) <= distanceToSnap;
}

void BoneFracture::PutInPlace(ScatterPiece& piece) {
  piece.partTransform->SetWorldPosition(piece.originalPos);
  piece.partTransform->SetWorldRotation(piece.originalRotation);
  // PiecesToMove leaves out fixed pieces, so the helper stops pointing at this one at the next
  // update.
  piece.fixedPart = true;
  // A fixed piece must no longer catch the ray, or it could block a press on another piece behind
  // it.
  piece.partCollider->SetEnabled(false);
  _operationstage->ShowGoodFeedback();
  calculatePincerFromTrayEfficiency(EfficiencyClock());

  if (&piece == &_metalPlate) {
    PlaySound(AudioEventsType::PlaceMetalPlateOnBone);
    ShowScrews();
    changeToState(FactureState::WaitScrews);
    // The plate returns here because it is no fragment and must not raise _bonePiecesFixed.
    return changeWoundReadyRatio(1);
  }
  PlaySound(AudioEventsType::PlaceBackBone);
  ++_bonePiecesFixed;
  if (_bonePiecesFixed == std::ssize(_bonePieces)) {
    GameLog::Log("bone pieces ready");
    // The last fragment brings in the plate: entering this state lays it on the tray and slides
    // the tray in.
    changeToState(FactureState::AddingMetalPlate);
  }
  changeWoundReadyRatio(ShareOfFragments(_bonePiecesFixed));
}

void BoneFracture::ShowScrews() {
  WoundHelpersLogic::Points points;
  for (const Ref<Object>& screw : screws) {
    screw->SetActive(true);
    // Read after the screw is switched on, so the effects get one point per screw, in the order of
    // the list.
    points.push_back(HudPositionOf(screw));
  }
  _woundHelperLogic->setAndShowScrewEffects(points);
}

float BoneFracture::ShareOfFragments(int count) const { return Fraction(count, _bonePieces.size()); }

}  // namespace game
