#pragma once

#include "engine/animation/tween.h"
#include "engine/graphics/material.h"
#include "game/prelude.h"

namespace engine {
class Camera;
class Image;
class MeshRenderer;
}  // namespace engine

namespace game {

// Fakes a reflection by shifting a material's texture with the object's place on the screen.
class UVReflexion : public Component {
 public:
  void Describe(Fields& fields) override;

  int materialNumber = 0;
  float movementScale = 1;

 protected:
  void OnStart() override;
  void OnUpdate() override;

 private:
  void changeReflexionPos(Vec3 pos);

  Vec3 _lastPosition{0};
  Vec3 _lastCameraPosition{0};
  float _lastCameraSize = 0;
  Ref<Camera> _mainCamera;
  MaterialPtr _reflexionMaterial;
};

// Makes a shared material's texture jump between two offsets at random intervals.
class MeshMaterialPingPongOffset : public Component {
 public:
  void Describe(Fields& fields) override;

 protected:
  void OnUpdate() override;

 private:
  Ref<MeshRenderer> _meshRenderer;
  Vec2 _offsetDiff{0};
  Vec2 _timeToWaitBetweenOffsets{1};  // The shortest and the longest wait.
  float _elapsedTime = 0;
  float _nextChangeTime = 0;
  float direction = 1;
  Vec2 _offset{0};
};

// Scrolls one renderer's texture sideways.
class MoveSky : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<MeshRenderer> meshRenderer;
  float speed = 0.1f;

 protected:
  void OnStart() override;
  void OnUpdate() override;

 private:
  MaterialPtr _material;
};

// Scrolls the texture of a renderer, or else of an image, steadily.
class TextureUVShifting : public Component {
 public:
  void Describe(Fields& fields) override;

 protected:
  void OnCreate() override;
  void OnUpdate() override;

 private:
  Ref<Image> _targetImage;
  std::string _targetTextureName{Material::kMainTexture};
  Ref<MeshRenderer> _meshRenderer;
  float _shiftingSpeedX = 0.1f;
  float _shiftingSpeedY = 0.1f;
  MaterialPtr _material;
};

// Fades an interface object from its start on.
class TweenAlphaUI : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<Object> RectTransForAlpha;  // Its own object unless given.
  float targetAlpha = 1;
  float alphaTime = 1;
  LoopType loopType = LoopType::Once;

 protected:
  void OnStart() override;
};

// Turns its object from its start on.
class TweenRotation : public Component {
 public:
  void Describe(Fields& fields) override;

  Vec3 rotateTo{0};
  float rotationTime = 1;
  LoopType loopType = LoopType::Once;

 protected:
  void OnStart() override;
};

// Scales its object from its start on.
class TweenScale : public Component {
 public:
  void Describe(Fields& fields) override;

  Vec3 scaleTo{1};
  float scaleTime = 1;
  LoopType loopType = LoopType::Once;

 protected:
  void OnStart() override;
};

}  // namespace game
