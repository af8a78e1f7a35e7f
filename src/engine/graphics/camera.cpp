/*
 * Turns points between world, viewport and screen, and builds the matrix that drawing uses.
 * Conversions between world and screen pass through viewport space: Position and Rotation give the
 * pose, HalfExtentAt half the size seen at a distance, and PixelRect the place on the screen.
 * Orthographic, perspective and screen-space cameras differ only in those helpers and in IsFlat.
 * Enabling and disabling a camera keeps up the shared roster, which Main and All read.
 */
#include "engine/graphics/camera.h"

#include "engine/graphics/roster.h"
#include "engine/graphics/screen.h"

namespace engine {

void Codec<LayerMask>::Read(const Json& json, LayerMask& value, FieldContext& context) {
  if (json.IsObject()) {
    value = {static_cast<uint64_t>(json["bits"].AsInt64()), Layer(json["first"].Text())};
    return;
  }
  // Names apply in order: "all" replaces whatever came before it, so "all", "-A" leaves out A,
  // while "-A", "all" keeps it.
  value = {};
  for (const Json& item : ItemsOf(json)) {
    const std::string name = item.AsString();
    if (name == "all") {
      value = LayerMask::All();
    } else {
      value = name.starts_with('-') ? value.Without(Layer(name.substr(1))) : value.With(Layer(name));
    }
  }
}

// Bits mean something within one run only, which is all that cloning needs.
Json Codec<LayerMask>::Write(const LayerMask& value, FieldContext&) {
  return Json::Object({{"bits", static_cast<int64_t>(value.bits)}, {"first", value.first.Name()}});
}

void Camera::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, orthographic, orthographicSize, fieldOfView, nearClipPlane, farClipPlane, screenSpace, rect, depth,
         cullingMask, backgroundColor, sortAxis);
}

Ref<Camera> Camera::Main() {
  const std::vector<Ref<Camera>>& cameras = Roster<Camera>::All();
  const auto found = std::find_if(cameras.rbegin(), cameras.rend(), [](const Ref<Camera>& camera) {
    return camera->object->tag == "MainCamera" && camera->object->IsShown();
  });
  return found == cameras.rend() ? nullptr : *found;
}

// Gives a copy, so a caller can enable or disable cameras while walking the list.
std::vector<Ref<Camera>> Camera::All() { return Roster<Camera>::All(); }

void Camera::OnEnable() { Roster<Camera>::Join(this); }

void Camera::OnDisable() { Roster<Camera>::Leave(this); }

Vec3 Camera::WorldToScreenPoint(Vec3 world) const { return ViewportToScreenPoint(WorldToViewportPoint(world)); }

Vec3 Camera::ScreenToWorldPoint(Vec3 screen) const { return ViewportToWorldPoint(ScreenToViewportPoint(screen)); }

Vec3 Camera::WorldToViewportPoint(Vec3 world) const {
  const Vec3 local = glm::inverse(Rotation()) * (world - Position());
  const Vec2 half = HalfExtentAt(local.z);
  // The half extent of a perspective view is 0 at distance 0, so the middle is given instead of
  // dividing by it. Otherwise, with a half extent of (10, 5), a local x of 5 gives 5 / 10 * 0.5 +
  // 0.5 = 0.75.
  if (half.y == 0) return {0.5f, 0.5f, local.z};
  return {Vec2(local) / half * 0.5f + 0.5f, local.z};
}

Vec3 Camera::ViewportToWorldPoint(Vec3 viewport) const {
  return Position() + Rotation() * Vec3((Vec2(viewport) * 2.0f - 1.0f) * HalfExtentAt(viewport.z), viewport.z);
}

Vec3 Camera::ScreenToViewportPoint(Vec3 screen) const {
  const Rect area = PixelRect();
  return {(Vec2(screen) - area.Min()) / area.Size(), screen.z};
}

Vec3 Camera::ViewportToScreenPoint(Vec3 viewport) const {
  const Rect area = PixelRect();
  return {area.Min() + Vec2(viewport) * area.Size(), viewport.z};
}

Ray Camera::ScreenPointToRay(Vec2 screen) const {
  const Vec2 offCentre = Vec2(ScreenToViewportPoint({screen, 0})) * 2.0f - 1.0f;
  const Vec3 direction = IsFlat() ? Vec3(0, 0, 1) : glm::normalize(Vec3(offCentre * HalfExtentAt(1), 1));
  return {ScreenToWorldPoint({screen, nearClipPlane}), Rotation() * direction};
}

std::optional<Vec2> Camera::ScreenPointOnPlane(Vec2 screen, const Mat4& localToWorld) const {
  // Solved from the plane's own two axes, so that a scale of 0 along z does no harm.
  const Ray ray = ScreenPointToRay(screen);
  // Solves origin + t * direction = translation + u * x axis + v * y axis for (u, v, t). The
  // determinant is 0 when the ray runs along the plane or an axis has no length.
  const glm::mat3 axes(Vec3(localToWorld[0]), Vec3(localToWorld[1]), -ray.direction);
  if (glm::determinant(axes) == 0) return std::nullopt;
  const Vec3 solution = glm::inverse(axes) * (ray.origin - Vec3(localToWorld[3]));
  if (!IsFlat() && solution.z < 0) return std::nullopt;
  return Vec2(solution);
}

Rect Camera::PixelRect() const {
  const Vec2 screen = Screen::Size();
  return {rect.x * screen.x, rect.y * screen.y, rect.width * screen.x, rect.height * screen.y};
}

float Camera::PixelWidth() const { return PixelRect().width; }

float Camera::PixelHeight() const { return PixelRect().height; }

float Camera::Aspect() const { return _aspect > 0 ? _aspect : PixelWidth() / PixelHeight(); }

Mat4 Camera::WorldToClip() const {
  // Nothing is cut by depth, so clip space has no z.
  const Vec2 half = HalfExtentAt(1);
  // Perspective puts the distance in w, so the later division shrinks what is far; flat views keep
  // w at 1. With a 90 degree view, a point 2 up and 4 ahead lands at 2 / 4 = 0.5.
  Mat4 projection(0);
  projection[0].x = 1 / half.x;
  projection[1].y = 1 / half.y;
  projection[IsFlat() ? 3 : 2].w = 1;
  return projection * glm::mat4_cast(glm::inverse(Rotation())) * glm::translate(Mat4(1), -Position());
}

Vec3 Camera::Position() const {
  // HalfExtentAt gives half the rectangle in screen points, so standing over its centre makes
  // world x and y equal screen points.
  return screenSpace ? Vec3(PixelRect().Center(), -kScreenDistance) : object->WorldPosition();
}

Quat Camera::Rotation() const { return screenSpace ? kNoRotation : object->WorldRotation(); }

void Camera::LookAt(Vec3 target, Vec3 up) {
  const Vec3 toTarget = target - object->WorldPosition();
  if (glm::length(toTarget) == 0) return;
  const Vec3 forward = glm::normalize(toTarget);
  // Two parallel directions give no right axis, so another up is taken: z, or y when the view
  // itself runs close to z.
  const bool alongUp = glm::length(glm::cross(up, forward)) < 1e-4f;
  if (alongUp) up = std::abs(forward.z) < 0.9f ? Vec3(0, 0, 1) : Vec3(0, 1, 0);
  const Vec3 right = glm::normalize(glm::cross(up, forward));
  object->SetWorldRotation(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

// A setting added to the class must be added here too. The pose is copied in world space, so the
// two objects may have different parents.
void Camera::CopyFrom(const Camera& other) {
  orthographic = other.orthographic;
  orthographicSize = other.orthographicSize;
  fieldOfView = other.fieldOfView;
  nearClipPlane = other.nearClipPlane;
  farClipPlane = other.farClipPlane;
  screenSpace = other.screenSpace;
  rect = other.rect;
  depth = other.depth;
  cullingMask = other.cullingMask;
  backgroundColor = other.backgroundColor;
  sortAxis = other.sortAxis;
  _aspect = other._aspect;
  object->SetWorldPosition(other.object->WorldPosition());
  object->SetWorldRotation(other.object->WorldRotation());
}

Vec2 Camera::HalfExtentAt(float distance) const {
  // Screen space is tested first, so it overrides `orthographic`, both view sizes and an aspect
  // that was set.
  if (screenSpace) return PixelRect().Size() / 2.0f;
  const float halfHeight = orthographic ? orthographicSize : distance * std::tan(glm::radians(fieldOfView) / 2);
  return {halfHeight * Aspect(), halfHeight};
}

}  // namespace engine
