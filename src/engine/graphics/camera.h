#pragma once

#include "engine/base/geometry.h"
#include "engine/graphics/layer_mask.h"
#include "engine/scene/object.h"

namespace engine {

// A half-line; the direction has length 1.
struct Ray {
  Vec3 origin{0};
  Vec3 direction{0, 0, 1};

  Vec3 GetPoint(float distance) const { return origin + direction * distance; }
};

// Shows the world from its object, looking along local +z with local +y up and local +x to the right.
// Screen points have y up; their z is the distance in front of the camera.
class Camera : public Component {
 public:
  void Describe(Fields& fields) override;

  // The enabled camera tagged "MainCamera" that was enabled last, or none.
  static Ref<Camera> Main();
  // The enabled cameras, in the order they were enabled.
  static std::vector<Ref<Camera>> All();

  Vec3 WorldToScreenPoint(Vec3 world) const;
  Vec3 ScreenToWorldPoint(Vec3 screen) const;
  // Viewport points run from (0, 0) at the bottom left of the camera's rectangle to (1, 1).
  Vec3 WorldToViewportPoint(Vec3 world) const;
  Vec3 ViewportToWorldPoint(Vec3 viewport) const;
  Vec3 ScreenToViewportPoint(Vec3 screen) const;
  Vec3 ViewportToScreenPoint(Vec3 viewport) const;
  // The ray starts on the near plane.
  Ray ScreenPointToRay(Vec2 screen) const;
  // Where a screen point falls on the x-y plane of a transform, in that transform's space; none if it misses.
  std::optional<Vec2> ScreenPointOnPlane(Vec2 screen, const Mat4& localToWorld) const;

  // The camera's rectangle in screen points.
  Rect PixelRect() const;
  float PixelWidth() const;
  float PixelHeight() const;
  // Width over height: the rectangle's, unless one was set.
  float Aspect() const;
  void SetAspect(float aspect) { _aspect = aspect; }
  void ResetAspect() { _aspect = 0; }
  Mat4 WorldToClip() const;

  // Where the camera is and how it is turned: as its object, unless it is a screen-space one.
  Vec3 Position() const;
  Quat Rotation() const;
  // Turns the object towards a world point. Looking straight along `up`, world +z is up on screen.
  void LookAt(Vec3 target, Vec3 up = {0, 1, 0});
  // Takes every setting and the pose of another camera.
  void CopyFrom(const Camera& other);

  bool orthographic = true;
  float orthographicSize = 5;  // half the height shown
  float fieldOfView = 60;      // vertical, in degrees
  float nearClipPlane = 0;
  float farClipPlane = 10000;
  // World x and y are screen points, as on a screen canvas, wherever the object is: for effects over the interface.
  bool screenSpace = false;
  Rect rect{0, 0, 1, 1};  // the part of the screen, from 0 to 1
  // The place among cameras and screen canvases, lowest first. The default lies under every canvas.
  float depth = -50;
  LayerMask cullingMask = LayerMask::All();
  // Painted before the camera draws; the default leaves what lies beneath.
  Color backgroundColor{0, 0, 0, 0};
  // When not zero, renderers are ordered along this axis (larger first) and not by distance.
  Vec3 sortAxis{0};

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  static constexpr float kScreenDistance = 100;

  bool IsFlat() const { return orthographic || screenSpace; }
  Vec2 HalfExtentAt(float distance) const;

  float _aspect = 0;
};

}  // namespace engine
