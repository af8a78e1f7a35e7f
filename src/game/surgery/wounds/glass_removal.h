#pragma once

#include "game/surgery/wounds/enter_wound.h"

namespace game {

// An entry wound with glass, metal or wood stuck in it, which is pulled out along its own axis and laid on the tray.
// Each piece's mesh marks its buried end red and its free end green.
class GlassRemoval : public EnterWound {
 public:
  void Describe(Fields& fields) override;
  void internalStart() override;
  void OnCameraFinishedMovement() override;
  void onPress(Vec2 fingerPos) override;
  void onPressing(Vec2 fingerPos) override;
  void onRelease() override;
  void onTouchDropped() override;
  void onScreenResized() override;

  // The whole object, or its shards once it has broken.
  const std::vector<ScatterPiece>& Pieces() const { return _pieces; }

 protected:
  void startState(const StatePartDef& stateDef) override;
  void endState(const StatePartDef& stateDef) override;

 private:
  static void calculateGlassDir(ScatterPiece& piece);
  void checkPiecePress(Vec2 fingerPos, const RaycastHit& hit);
  Vec2 AxisOnScreen(const ScatterPiece& piece) const;
  bool IsAgainstAxis(const ScatterPiece& piece, Vec2 movement) const;
  // Moves a piece that is still in the body by this movement of the finger.
  void Pull(ScatterPiece& piece, Vec2 movement);
  void Free(ScatterPiece& piece);
  void Break();
  void ShowDragGuide();
  void updateGlassHelperPositions();
  void PlayReleaseOnTraySFX() const;

  Ref<Object> bigGlass;
  std::vector<Ref<Object>> glassParts;
  bool isGlass = true;
  bool isMetal = false;
  bool isWood = false;
  float withItemCutFactor = 60;
  float removeSkinElasticity = 20;
  float glassPiecesHeightDifference = 0.1f;
  // How many points the finger may slip the wrong way, as a mouse does when it is clicked.
  float pushSlack = 0;
  SpecialMessages glassBreakMessage = SpecialMessages::None;

  std::vector<ScatterPiece> _pieces;
  // The shards, until they take the object's place.
  std::vector<ScatterPiece> _glassPieces;
  bool _glassBroken = false;
  int _glassPiecesOnTray = 0;
  int _glassPiecesOutsideTheBody = 0;
  ScatterPiece* _pickedPiece = nullptr;
  Vec2 _lastFingerPosInGlass{0};
  Ref<MeshCollider> _myMeshCollider;
};

}  // namespace game
