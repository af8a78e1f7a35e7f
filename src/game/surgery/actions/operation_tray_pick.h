#pragma once

#include "game/surgery/actions/carried_piece.h"
#include "game/surgery/actions/operation_action_base.h"

namespace game {

// A metal plate arrives on a tray and is laid on the bone. That ends the block at once, so it must be the last action.
class OperationTrayPick : public OperationActionBase {
 public:
  void Describe(Fields& fields) override;
  void awakeActions(Ref<OperationActionController> controller) override;
  void internalStart() override;
  void onPress(Vec2 fingerPos) override;
  void onPressing(Vec2 fingerPos) override;
  void onRelease() override;
  void onTouchDropped() override;
  void onScreenResized() override;

  // The plate, while it can be moved.
  const CarriedPiece* MovablePlate() const { return _isGameplayActive ? &*_metalPlate : nullptr; }

 private:
  Routine Arrive();
  void ShowGuide();
  void FixPlate();

  Ref<Object> _metalPlateObj;
  std::vector<Ref<Object>> screws;
  // A fraction of the screen.
  float distanceToSnap = 0.1f;
  Ref<NewTrayController> _trayController;
  // It starts out in its place on the bone.
  std::optional<CarriedPiece> _metalPlate;
  bool _isGameplayActive = false;
};

}  // namespace game
