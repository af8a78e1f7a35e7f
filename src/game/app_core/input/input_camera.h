#pragma once

#include "engine/animation/easing.h"
#include "game/prelude.h"

namespace engine {
class Camera;
}

namespace game {

// How far the camera may go, in world units.
struct CameraLimits {
  void Describe(Fields& fields);

  float movementLimitTop = 10;
  float movementLimitBottom = 10;
  float movementLimitLeft = 1;
  float movementLimitRight = 4;
};

// Moves a hospital's perspective camera: by dragging and pinching within limits, and by short tweens for features.
// Its depth runs from minZDistance (zoomed out) to maxZDistance (zoomed in).
class InputCamera : public Component {
 public:
  void Describe(Fields& fields) override;

  // Takes the camera on its own object, or else the main one, zooms it in and listens to the gestures.
  void Init(std::string activeHospital);
  Ref<Camera> GetMainCamera() const { return _mainCamera; }
  void ClampPositionToCameraLimits(Vec3& position, bool isZoomOut) const;

  void OnPressDown(Vec2 position);
  void OnPressingEvent(Vec2 position);
  void OnReleaseEvent() { _cameraUnderInertia = true; }
  void ZoomAction(float difference, Vec2 positionA, Vec2 positionB);

  // These are not clamped, do nothing unless MovementEnabled, and switch input off while they tween.
  void ZoomToWorldPoint(Vec3 point, bool zAxisOverride = true);
  void MoveToWorldPoint(Vec3 point, bool enableInputOnEnd = true);
  void ZoomOutToWorldPoint(Vec3 point, bool animated = true, bool enableInputOnEnd = true);
  void ZoomOutToWholeHospital(float ySpan = 0);
  void ZoomOut();
  void ZoomOutInstantly();
  void SetTargetPosition(Vec3 point, bool useZoomOut);
  void SetCameraToPosition(Vec3 point);
  // Sweeps from a fixed pose beside the hospital back to where the camera is.
  void PanOverHospital(Action callback);

  // The limits when zoomed in, and when zoomed out.
  CameraLimits CameraLimitsConfiguration;
  CameraLimits CameraMinZLimitsConfiguration;
  float perspectiveZoomSpeed = 0.5f;
  float minZDistance = 11;
  float maxZDistance = 33;
  // Touches are projected at this distance plus the camera's z, which must stay above 0.
  float mouseZDistance = 10;
  float movementEasingMinZoom = 2;
  float movementEasingMaxZoom = 0.5f;
  float pinchFixedZoomDiff = 1;
  float inertiaDelay = 2;
  float inertiaEaseFactor = 0.25f;
  bool scaledInertia = true;
  float scaledInertiaSlope = -0.5f;
  float scaledInertiaConstant = -5.75f;
  float zoomToWorldTotalTime = 0.5f;
  Ease zoomToWorldEaseType = Ease::InOutSine;
  bool MovementEnabled = false;
  // With the camera's new x and y.
  Event<float, float> onCameraMovedEvent;

 protected:
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  Vec3 Position() const;
  void MoveByPlayer(Vec3 position);
  void TweenTo(Vec3 target, bool enableInputOnEnd);
  void JumpTo(Vec3 target);
  void UnblockInput();

  float _cameraLimitsLooseFactor = 0.1f;
  bool _isInitialized = false;
  bool _cameraUnderInertia = false;
  float _inertiaTime = 0;
  Ref<Camera> _mainCamera;
  Vec2 _initialHitPos{0};
  Vec3 _cameraPosOnHit{0};
  Vec3 _inertiaVelocity{0};
  std::string _activeHospital;
  Action _unblockInput;
};

}  // namespace game
