#pragma once

#include "game/prelude.h"

namespace engine {
class Animator;
class Camera;
}  // namespace engine

namespace game {

// The sliding tray of the tool actions. It has a camera of its own, so everything is told in screen points.
class NewTrayController : public Component {
 public:
  void Describe(Fields& fields) override;

  void showTray();
  void hideTray();
  // How far the tray has moved since the last reading, show or hide.
  Vec2 deltaScreenPos();
  bool checkOverTray(Vec2 screenPos) const;
  Vec3 GetTrayCenterScreenPosition() const;
  // Slightly scattered places for that many pieces.
  std::vector<Vec3> GetTrayPositions(size_t elements);
  void CalculatePlacements();

  // The layer of carried piece number 1, 2, ...
  Layer PieceLayer(int number) const;
  // A switched-off camera under `mainCamera` that draws only that piece's layer, above the tray.
  Ref<Camera> MakePieceCamera(const Ref<Camera>& mainCamera, int number, const std::string& name) const;

  Ref<Camera> trayCamera;
  Ref<Animator> trayAnimator;
  Ref<Object> trayObject;
  float trayShowTime = 2;
  float trayHideTime = 2;
  Ref<Object> trayCenter;
  // Each child is a layout, whose children are its places.
  Ref<Object> placementParent;
  float randomScreenHeight = 0.01f;

 private:
  // In the world, so that a window that changes its shape is not taken for a move.
  Vec3 _lastPosition{0};
  bool _isShowing = false;
  bool _placementCalculated = false;
  OrderedMap<size_t, std::vector<Ref<Object>>> _trayPlacements;
};

}  // namespace game
