#pragma once

#include "engine/graphics/material.h"
#include "game/surgery/wounds/wound_base.h"

namespace game {

// A broken bone, set with the forceps alone: its fragments go to the tray, come back clean and are put in their places,
// and a plate is laid over them.
class BoneFracture : public WoundBase {
 public:
  void Describe(Fields& fields) override;
  void internalStart() override;
  void OnCameraFinishedMovement() override;
  void onEndQte() override;
  void onPress(Vec2 fingerPos) override;
  void onPressing(Vec2 fingerPos) override;
  void onRelease() override;
  void onTouchDropped() override;
  void onScreenResized() override;
  SpecialMessages getMistakeMessage() override { return mistakeMessage; }
  SpecialMessages getWrongToolMessage() override { return wrongToolMessage; }
  SpecialMessages getCorrectToolMessage(OperationToolEntries) override { return correctToolMessage; }

  FactureState CurrentState() const { return _currentState; }
  // The pieces that the present state still wants moved.
  std::vector<ScatterPiece*> PiecesToMove();

 private:
  void Scatter(const ScatterPiece& fragment) const;
  void ShowTextures(const PicturePtr& bones, const PicturePtr& marrow) const;

  void changeToState(FactureState state);
  void startState(FactureState state);
  void endState(FactureState state);
  void LayOutFragments();
  void LayOutPlate();
  // Slides the tray in with what is to be put in place.
  void Serve(SpecialMessages instruction, SpecialMessages reminder);
  // Runs a step every frame, for the length of a wait.
  void StartWait(void (BoneFracture::*step)(float));
  // Whether the wait is over, which also ends its step.
  bool CountDown(void (BoneFracture::*step)(float), float dt);
  void updateWaitTray(float dt);
  void updateEnterTray(float dt);
  void updateWaitScrews(float dt);

  void checkPiecePress(Vec2 fingerPos, const RaycastHit& hit);
  void TakeFromTray(ScatterPiece& piece);
  void LayFragmentOnTray(ScatterPiece& fragment);
  bool IsNearItsPlace(const ScatterPiece& piece) const;
  void PutInPlace(ScatterPiece& piece);
  void ShowScrews();
  float ShareOfFragments(int count) const;
  void updateDragHelperPositions();

  std::vector<Ref<Object>> boneParts;
  Ref<Object> metalPlate;
  std::vector<Ref<Object>> screws;
  // A share of the screen.
  float distanceToSnap = 0.1f;
  float minDistanceRandomScatter = 0.05f;
  float maxDistanceRandomScatter = 0.3f;
  float xRotationRange = 20, yRotationRange = 20, zRotationRange = 20;
  float scatterPiecesHeightDifference = 0.1f;
  MaterialPtr bonesMaterial, marrowMaterial;
  PicturePtr bonesBloodTexture, marrowBloodTexture, bonesCleanTexture, marrowCleanTexture;
  SpecialMessages fixBonesMessage{}, AddPlateMessage{}, correctToolMessage{}, wrongToolMessage{}, mistakeMessage{};
  SpecialMessages removeInactivityMessage{}, fixInactivityMessage{}, plateInactivityMessage{};

  FactureState _currentState = FactureState::None;
  std::vector<ScatterPiece> _bonePieces;
  ScatterPiece _metalPlate;
  // Where pieces belong when they are not on the tray.
  Ref<Object> _metalPlateParent;
  int _bonePiecesFixed = 0;
  int _bonePiecesOnTray = 0;
  ScatterPiece* _draggingPiece = nullptr;
  float _waitTimer = 0;
};

}  // namespace game
