/*
 * Small visual effects, each a component that works alone. The first four shift a material's
 * texture offset in OnUpdate and do nothing while they have no material; the Tween ones start a
 * single tween in OnStart and leave the rest to it.
 */
#include "game/content_data/vfx/small_effects.h"

#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/ui/image.h"

namespace game {
namespace {

// Compares squared lengths to spare the root: 1e-10 stands for a distance of 0.00001.
bool IsSamePlace(Vec3 a, Vec3 b) { return glm::dot(a - b, a - b) < 1e-10f; }

}  // namespace

void UVReflexion::Describe(Fields& fields) { FIELDS(fields, materialNumber, movementScale); }

void UVReflexion::OnStart() {
  _mainCamera = Camera::Main();
  _reflexionMaterial = GetComponent<MeshRenderer>()->GetMaterial(materialNumber);
  if (_mainCamera && _reflexionMaterial) changeReflexionPos(object->WorldPosition());
}

void UVReflexion::OnUpdate() {
  if (!_mainCamera || !_reflexionMaterial) return;
  const Vec3 position = object->WorldPosition();
  // The offset depends on nothing else that is watched here, so a still object under a still
  // camera costs only these comparisons.
  if (!IsSamePlace(position, _lastPosition) ||
      !IsSamePlace(_mainCamera->object->WorldPosition(), _lastCameraPosition) ||
      _mainCamera->orthographicSize != _lastCameraSize) {
    changeReflexionPos(position);
  }
}

void UVReflexion::changeReflexionPos(Vec3 pos) {
  _lastPosition = pos;
  _lastCameraPosition = _mainCamera->object->WorldPosition();
  _lastCameraSize = _mainCamera->orthographicSize;
  const Vec2 onScreen(_mainCamera->WorldToScreenPoint(pos));
  // Pixels become a share of the screen: x = 480 on a width of 1920 gives 0.25, and a
  // movementScale of 2 makes that 0.5.
  _reflexionMaterial->mainTextureOffset =
      onScreen / Vec2(_mainCamera->PixelWidth(), _mainCamera->PixelHeight()) * movementScale;
}

void MeshMaterialPingPongOffset::Describe(Fields& fields) {
  FIELDS(fields, _meshRenderer, _offsetDiff, _timeToWaitBetweenOffsets, direction);
}

void MeshMaterialPingPongOffset::OnUpdate() {
  _elapsedTime += Time().delta;
  // _nextChangeTime starts at 0, so the first jump comes with the first update.
  if (_elapsedTime < _nextChangeTime) return;
  // With a direction of 1 and a step of 0.5, the offset goes 0, 0.5, 0, 0.5, since the sign flips
  // after each jump.
  _offset += _offsetDiff * direction;
  if (const MaterialPtr material = _meshRenderer->SharedMaterial()) material->mainTextureOffset = _offset;
  _elapsedTime = 0;
  direction = -direction;
  _nextChangeTime = Slot<Random>().Range(_timeToWaitBetweenOffsets.x, _timeToWaitBetweenOffsets.y);
}

void MoveSky::Describe(Fields& fields) { FIELDS(fields, meshRenderer, speed); }

void MoveSky::OnStart() {
  _material = meshRenderer->GetMaterial();
  if (_material) _material->mainTextureOffset = Vec2(0);
}

void MoveSky::OnUpdate() {
  if (_material) _material->mainTextureOffset.x += Time().delta * speed;
}

void TextureUVShifting::Describe(Fields& fields) {
  OPTIONAL_FIELDS(fields, _targetImage, _meshRenderer);
  FIELDS(fields, _targetTextureName, _shiftingSpeedX, _shiftingSpeedY);
}

void TextureUVShifting::OnCreate() {
  if (_meshRenderer) {
    _material = _meshRenderer->GetMaterial();
  } else if (_targetImage && _targetImage->GetPicture() && _targetTextureName == Material::kMainTexture) {
    // The copy keeps the shift away from other users of the image's material.
    _material = _targetImage->material ? _targetImage->material->Copy() : std::make_shared<Material>();
    _material->mainTexture = _targetImage->GetPicture();
    _targetImage->material = _material;
  }
}

void TextureUVShifting::OnUpdate() {
  // Computed from the clock rather than added up, so rounding errors do not gather from frame to
  // frame.
  if (_material) _material->SetTextureOffset(_targetTextureName, Time().now * Vec2(_shiftingSpeedX, _shiftingSpeedY));
}

void TweenAlphaUI::Describe(Fields& fields) {
  OPTIONAL_FIELDS(fields, RectTransForAlpha);
  FIELDS(fields, targetAlpha, alphaTime, loopType);
}

void TweenAlphaUI::OnStart() {
  Tween::Alpha(RectTransForAlpha ? RectTransForAlpha : object, targetAlpha, alphaTime).SetLoop(loopType);
}

void TweenRotation::Describe(Fields& fields) { FIELDS(fields, rotateTo, rotationTime, loopType); }

void TweenRotation::OnStart() { Tween::Rotate(object, rotateTo, rotationTime).SetLoop(loopType); }

void TweenScale::Describe(Fields& fields) { FIELDS(fields, scaleTo, scaleTime, loopType); }

void TweenScale::OnStart() { Tween::Scale(object, scaleTo, scaleTime).SetLoop(loopType); }

}  // namespace game
