/*
 * Drives the hospital camera in two ways: player gestures move it at once within limits, and
 * feature calls jump or tween it. Init must run first, since it finds the camera and subscribes
 * the gesture handlers. A press records the starting point, drag events place the camera relative
 * to it and leave a velocity, and after the release OnUpdate spends that velocity as a glide. A
 * tween that blocked input can leave the action that restores it in _unblockInput, to be run on
 * completion or by a jump that cuts the tween short.
 */
#include "game/app_core/input/input_camera.h"

#include "engine/animation/tween.h"
#include "engine/graphics/camera.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

constexpr float kFloorHeight = 3;
constexpr float kGroundViewHeight = 1.4f;
constexpr Vec3 kOverviewPosition{18.85f, kGroundViewHeight, -9.53f};
constexpr Vec3 kOverviewAngles{0, -21.717f, 0};
constexpr float kOverviewSeconds = 3.5f;

// Switches all input off if it is on, and answers what switches it on again.
Action BlockInput() {
  const auto input = InputManager::Instance();
  // An empty answer means that input was already off, so whoever switched it off stays in charge
  // of switching it on.
  if (!input->IsInputActive()) return {};
  input->DeactivateInput(false);
  return {input, &InputManager::ActivateInput};
}

}  // namespace

void CameraLimits::Describe(Fields& fields) {
  FIELDS(fields, movementLimitTop, movementLimitBottom, movementLimitLeft, movementLimitRight);
}

void InputCamera::Describe(Fields& fields) {
  Component::Describe(fields);
  // These two are added by hand because their field names differ from the member names.
  fields.Add("_cameraLimitsConfiguration", CameraLimitsConfiguration);
  fields.Add("_cameraMinZLimitsConfiguration", CameraMinZLimitsConfiguration);
  FIELDS(fields, _cameraLimitsLooseFactor, perspectiveZoomSpeed, minZDistance, maxZDistance, mouseZDistance,
         movementEasingMinZoom, movementEasingMaxZoom, pinchFixedZoomDiff, inertiaDelay, inertiaEaseFactor,
         scaledInertia, scaledInertiaSlope, scaledInertiaConstant, zoomToWorldTotalTime, zoomToWorldEaseType);
  OPTIONAL_FIELDS(fields, _mainCamera);
}

void InputCamera::Init(std::string activeHospital) {
  _activeHospital = std::move(activeHospital);
  MovementEnabled = true;
  if (!_mainCamera) _mainCamera = GetComponent<Camera>();
  if (!_mainCamera) _mainCamera = Camera::Main();

  const auto input = InputManager::Instance();
  input->onPressEvent.AddUnique(this, &InputCamera::OnPressDown);
  input->onPressingEvent.AddUnique(this, &InputCamera::OnPressingEvent);
  input->onReleaseEvent.AddUnique(this, &InputCamera::OnReleaseEvent);
  input->onZoom.AddUnique(this, &InputCamera::ZoomAction);
  _mainCamera->object->SetWorldPosition({0, 0, maxZDistance});
  // Set last, because OnUpdate relies on _mainCamera once this is true.
  _isInitialized = true;
}

void InputCamera::OnDestroy() { GameLog::Log("Destroy input camera"); }

Vec3 InputCamera::Position() const { return _mainCamera->object->WorldPosition(); }

void InputCamera::ClampPositionToCameraLimits(Vec3& position, bool isZoomOut) const {
  const float range = maxZDistance - minZDistance;
  const float depth = isZoomOut ? minZDistance : Position().z;
  // Blends the two sets of limits by depth: 0 at minZDistance takes the zoomed-out set, 1 at
  // maxZDistance the zoomed-in set. With depths 11 to 33, a camera at 22 gives 0.5. The 0.01
  // avoids a division by zero when both distances are equal.
  const float zoom = (depth - minZDistance) / (range == 0 ? 0.01f : range);
  const auto limit = [&](float CameraLimits::* side) {
    return Lerp(CameraMinZLimitsConfiguration.*side, CameraLimitsConfiguration.*side, zoom);
  };
  const auto confine = [this](float value, float low, float high) {
    // The lower bound is applied last, so it wins if the limits cross. With limits 1 and 4 and a
    // factor of 0.1, x stays within 0.9 and 4.1.
    return std::max(std::min(value, high + _cameraLimitsLooseFactor), low - _cameraLimitsLooseFactor);
  };
  position.x = confine(position.x, limit(&CameraLimits::movementLimitLeft), limit(&CameraLimits::movementLimitRight));
  position.y = confine(position.y, limit(&CameraLimits::movementLimitBottom), limit(&CameraLimits::movementLimitTop));
}

void InputCamera::OnPressDown(Vec2 position) {
  _initialHitPos = position;
  _cameraPosOnHit = Position();
  _cameraUnderInertia = false;
  // Otherwise a plain tap would glide on with the speed of an interrupted drag.
  _inertiaVelocity = Vec3(0);
}

void InputCamera::OnPressingEvent(Vec2 position) {
  if (!MovementEnabled) return;
  const Vec3 current = Position();
  const float distance = mouseZDistance + current.z;
  // Start minus current, so the camera moves against the finger and the scene appears to follow
  // it. Both points are projected from the present camera, which cancels out its own movement
  // since the press.
  const Vec3 pull = _mainCamera->ScreenToWorldPoint({_initialHitPos, distance}) -
                    _mainCamera->ScreenToWorldPoint({position, distance});
  // Drags move the camera further when it is zoomed out: with the default values the factor is 0.5
  // at z 33, 1.25 at z 22 and 2 at z 11.
  const float dragFactor =
      LerpUnclamped(movementEasingMaxZoom, movementEasingMinZoom,
                    maxZDistance == minZDistance ? 0 : (maxZDistance - current.z) / (maxZDistance - minZDistance));
  // Measured from where the camera was at the press, not from where it is now, because the pull
  // covers the whole drag so far and would otherwise be added again on each event.
  Vec3 target(Vec2(_cameraPosOnHit) + Vec2(pull) * dragFactor, current.z);
  ClampPositionToCameraLimits(target, false);

  // The scaled factor has inertiaEaseFactor as its floor, so with a positive floor a negative
  // result of the line cannot reverse the glide.
  const float inertia = scaledInertia
                            ? std::max(scaledInertiaSlope * current.z + scaledInertiaConstant, inertiaEaseFactor)
                            : inertiaEaseFactor;
  _inertiaVelocity = (target - current) * inertia;
  MoveByPlayer(target);
}

void InputCamera::OnUpdate() {
  if (!_isInitialized) return;
  // A glide ends when its time runs out or a press clears the flag, and the clock is reset here
  // for the next one.
  if (!_cameraUnderInertia || _inertiaTime > inertiaDelay) {
    _cameraUnderInertia = false;
    _inertiaTime = 0;
    return;
  }
  Vec3 target = Position() + _inertiaVelocity;
  ClampPositionToCameraLimits(target, false);
  // The velocity is a step per frame, not per second. The factor falls with the time elapsed and
  // reaches 0 after one second, so the camera stands still from then on even if inertiaDelay is
  // longer.
  _inertiaVelocity *= 1 - Clamp01(_inertiaTime);
  _inertiaTime += Time().delta;
  MoveByPlayer(target);
}

void InputCamera::MoveByPlayer(Vec3 position) {
  _mainCamera->object->SetWorldPosition(position);
  onCameraMovedEvent(position.x, position.y);
}

void InputCamera::ZoomAction(float difference, Vec2 positionA, Vec2 positionB) {
  if (!MovementEnabled) return;
  Vec3 target = Position();
  // A negative difference means that the fingers moved apart, which zooms in towards maxZDistance.
  // The size of the difference is ignored: each event moves the depth by pinchFixedZoomDiff times
  // perspectiveZoomSpeed, 0.5 by default.
  const float step = difference < 0 ? pinchFixedZoomDiff : -pinchFixedZoomDiff;
  // The exact comparison works because the clamp below stores the bound itself once it is reached.
  if (target.z == (step > 0 ? maxZDistance : minZDistance)) return;

  const float depth = Clamp(target.z + step * perspectiveZoomSpeed, minZDistance, maxZDistance);
  // Zooming in heads for the point between the fingers, while zooming out keeps x and y apart from
  // the clamping.
  if (step > 0) target = _mainCamera->ScreenToWorldPoint({(positionA + positionB) / 2.0f, _mainCamera->nearClipPlane});
  target.z = depth;
  ClampPositionToCameraLimits(target, false);
  _mainCamera->object->SetWorldPosition(target);
}

void InputCamera::TweenTo(Vec3 target, bool enableInputOnEnd) {
  const Action unblock = BlockInput();
  const Tween move = Tween::Move(_mainCamera->object, target, zoomToWorldTotalTime).SetEase(zoomToWorldEaseType);
  // Returns without touching _unblockInput, so an earlier tween's pending restore survives. With
  // enableInputOnEnd false, input that was blocked here stays off until somebody else activates
  // it.
  if (!enableInputOnEnd || !unblock) return;
  _unblockInput = unblock;
  move.OnComplete(this, &InputCamera::UnblockInput);
}

// Empties the member before the call, so one block is undone once, whether the tween completes or
// a jump comes first.
void InputCamera::UnblockInput() { std::exchange(_unblockInput, {})(); }

// A cancelled tween does not complete, so the input that it blocked is given back here.
void InputCamera::JumpTo(Vec3 target) {
  Tween::CancelAll(_mainCamera->object);
  UnblockInput();
  _mainCamera->object->SetWorldPosition(target);
}

void InputCamera::ZoomToWorldPoint(Vec3 point, bool zAxisOverride) {
  if (MovementEnabled) TweenTo({point.x, point.y, zAxisOverride ? maxZDistance : point.z}, true);
}

void InputCamera::MoveToWorldPoint(Vec3 point, bool enableInputOnEnd) {
  if (MovementEnabled) TweenTo({point.x, point.y, Position().z}, enableInputOnEnd);
}

void InputCamera::ZoomOutToWorldPoint(Vec3 point, bool animated, bool enableInputOnEnd) {
  if (!MovementEnabled) return;
  point.z = minZDistance;
  if (!animated) return JumpTo(point);
  TweenTo(point, enableInputOnEnd);
}

void InputCamera::ZoomOutToWholeHospital(float ySpan) {
  if (!MovementEnabled) return;
  const int floors = Profile().GetOwnedRoomAmount(DepartmentType::EXPANSION_FLOOR, _activeHospital);
  // Two floors and a ySpan of 1 give 3 * 2 + 1 = 7. In the event world the height is 0 and ySpan
  // plays no part.
  const float height = InEventWorld() ? 0 : kFloorHeight * static_cast<float>(floors) + ySpan;
  TweenTo({0, height, minZDistance}, true);
}

void InputCamera::ZoomOut() {
  if (MovementEnabled) ZoomOutToWorldPoint(Position());
}

void InputCamera::ZoomOutInstantly() { ZoomOutToWorldPoint({0, kGroundViewHeight, 0}, false); }

void InputCamera::SetTargetPosition(Vec3 point, bool useZoomOut) {
  if (MovementEnabled) SetCameraToPosition({point.x, point.y, useZoomOut ? minZDistance : Position().z});
}

void InputCamera::SetCameraToPosition(Vec3 point) {
  if (MovementEnabled) _mainCamera->object->SetWorldPosition(point);
}

void InputCamera::PanOverHospital(Action callback) {
  GameLog::Log("!!!!!!!!!!!!!!!!!!START HOSPITAL OVERVIEW!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!");
  if (!MovementEnabled) return;
  const Ref<Object> camera = _mainCamera->object;
  // The pose must be read before the jump, since it is where the sweep ends.
  const Vec3 position = Position();
  const Vec3 angles = camera->Angles();
  JumpTo(kOverviewPosition);
  camera->SetAngles(kOverviewAngles);
  // A glide left running would move the camera against the tween.
  _cameraUnderInertia = false;

  // Has to follow JumpTo, which restores input blocked by an interrupted tween. Blocking earlier
  // would find input already off and store nothing to undo.
  _unblockInput = BlockInput();
  callback.Add(this, &InputCamera::UnblockInput);
  Tween::Rotate(camera, angles, kOverviewSeconds);
  // Only the move carries the callback; the rotation lasts equally long.
  Tween::Move(camera, position, kOverviewSeconds).OnComplete(callback);
}

}  // namespace game
