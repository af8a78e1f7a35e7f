#include "engine/ui/rect_transform.h"

#include "engine/graphics/screen.h"
#include "engine/scene/component_cast.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_walk.h"

namespace engine {
namespace {

struct AnchorPreset {
  std::string_view name;
  float minX, minY, maxX, maxY;
};

constexpr AnchorPreset kAnchorPresets[] = {
    {"fill", 0, 0, 1, 1},           {"center", 0.5f, 0.5f, 0.5f, 0.5f}, {"top", 0.5f, 1, 0.5f, 1},
    {"bottom", 0.5f, 0, 0.5f, 0},   {"left", 0, 0.5f, 0, 0.5f},         {"right", 1, 0.5f, 1, 0.5f},
    {"top-left", 0, 1, 0, 1},       {"top-right", 1, 1, 1, 1},          {"bottom-left", 0, 0, 0, 0},
    {"bottom-right", 1, 0, 1, 0},   {"top-stretch", 0, 1, 1, 1},        {"middle-stretch", 0, 0.5f, 1, 0.5f},
    {"bottom-stretch", 0, 0, 1, 0}, {"left-stretch", 0, 0, 0, 1},       {"center-stretch", 0.5f, 0, 0.5f, 1},
    {"right-stretch", 1, 0, 1, 1},
};

void CollectRects(const Object& parent, std::vector<RectTransform*>& rects) {
  for (const Object* child : parent.RawChildren()) {
    if (!child->IsActiveSelf()) continue;
    if (RectTransform* rect = RectTransform::Of(*child)) {
      rects.push_back(rect);
    } else {
      CollectRects(*child, rects);
    }
  }
}

}  // namespace

void RectTransform::Describe(Fields& fields) {
  Component::Describe(fields);
  fields.Property<Vec2>("size", nullptr, [this](Vec2 size) { SetSize(size); });
  for (auto [name, length] : {std::pair("width", &width), std::pair("height", &height)}) {
    fields.Property<Length>(
        name, [length] { return *length; },
        [this, length](Length given) {
          *length = given;
          Invalidate();
        });
  }
  fields.Add("minWidth", minSize.x);
  fields.Add("minHeight", minSize.y);
  fields.Add("maxWidth", maxSize.x);
  fields.Add("maxHeight", maxSize.y);
  FIELDS(fields, grow, self, margin, clip);
  fields.Property<std::string>("anchor", nullptr, [this](const std::string& name) { SetAnchorPreset(name); });
  fields.Add("anchorMin", _anchorMin);
  fields.Add("anchorMax", _anchorMax);
  fields.Add("pivot", _pivot);
  fields.Property<float>("x", [this] { return _nudge.x; }, [this](float x) { SetNudge(0, x); });
  fields.Property<float>("y", [this] { return _nudge.y; }, [this](float y) { SetNudge(1, y); });
}

// Takes a preset's name, or a point of the parent such as "0.25 0.8".
void RectTransform::SetAnchorPreset(std::string_view name) {
  const auto preset = std::ranges::find(kAnchorPresets, name, &AnchorPreset::name);
  if (preset != std::end(kAnchorPresets)) return SetAnchors({preset->minX, preset->minY}, {preset->maxX, preset->maxY});
  if (name.find_first_of("0123456789") == name.npos) throw FormatError(fmt::format("there is no anchor \"{}\"", name));
  const Vec2 point = FromJson<Vec2>(name);
  SetAnchors(point, point);
  if (!_pivot) _pivot = Vec2(0.5f);
}

void RectTransform::SetNudge(int axis, float offset) {
  _nudge[axis] = offset;
  object->position[axis] = _origin[axis] + offset;
}

Vec2 RectTransform::Size() {
  RebuildLayout();
  return _size;
}

Rect RectTransform::LocalRect() {
  RebuildLayout();
  return PlacedRect();
}

Rect RectTransform::PlacedRect() const {
  const Vec2 pivot = Pivot();
  return {-pivot.x * _size.x, -pivot.y * _size.y, _size.x, _size.y};
}

void RectTransform::SetSize(Vec2 size) {
  SetWidth(size.x);
  SetHeight(size.y);
}

void RectTransform::SetWidth(float points) { SetLength(width, points); }

void RectTransform::SetHeight(float points) { SetLength(height, points); }

void RectTransform::SetLength(Length& length, float points) {
  if (length == Length::Fixed(points)) return;
  length = Length::Fixed(points);
  Invalidate();
}

Vec2 RectTransform::AnchoredPosition() const { return Vec2(object->position) - _origin; }

void RectTransform::SetAnchoredPosition(Vec2 position) {
  object->position = Vec3(_origin + position, object->position.z);
}

Vec2 RectTransform::Pivot() const {
  if (_pivot) return *_pivot;
  return IsAnchored() ? (AnchorMin() + AnchorMax()) * 0.5f : Vec2(0.5f);
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
  if (_anchorMin == min && _anchorMax == max) return;
  _anchorMin = min;
  _anchorMax = max;
  Invalidate();
}

bool RectTransform::Stretches(int axis) const { return IsAnchored() && AnchorMin()[axis] != AnchorMax()[axis]; }

void RectTransform::SetSizeDelta(Vec2 delta) {
  width = Stretches(0) ? Length() : Length::Fixed(delta.x);
  height = Stretches(1) ? Length() : Length::Fixed(delta.y);
  _stretchDelta = delta;
  Invalidate();
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
  SetAnchors(AnchorMin(), AnchorMax());
  SetSizeDelta(max - min);
  SetAnchoredPosition(min + (max - min) * Pivot());
}

Vec3 RectTransform::WorldPosition() {
  RebuildLayout();
  return object->WorldPosition();
}

void RectTransform::SetWorldPosition(Vec3 world) {
  RebuildLayout();
  object->SetWorldPosition(world);
}

Vec3 RectTransform::WorldCenter() { return object->LocalToWorld(Vec3(LocalRect().Center(), 0)); }

std::array<Vec3, 4> RectTransform::WorldCorners() {
  const Rect rect = LocalRect();
  return CornersOf(rect, object->WorldMatrix());
}

Ref<Camera> RectTransform::ViewCamera() const {
  const Ref<Canvas> canvas = GetComponentInParent<Canvas>();
  return canvas ? canvas->ViewCamera() : nullptr;
}

Rect RectTransform::ScreenRect() {
  const Rect rect = LocalRect();
  return BoundsOnScreen(rect, object->WorldMatrix(), ViewCamera().Get());
}

Vec2 RectTransform::ScreenToLocal(Vec2 screen) {
  RebuildLayout();
  return ScreenToPlane(screen, object->WorldMatrix(), ViewCamera().Get()).value_or(Vec2(0));
}

void RectTransform::CenterOnScreenPoint(Vec2 screen) {
  const Vec2 local = ScreenToLocal(screen) - PlacedRect().Center();
  object->position += object->rotation * (object->scale * Vec3(local, 0));
}

RectTransform* RectTransform::Of(const Object& object) {
  for (const auto& component : object.RawComponents()) {
    if (auto* rect = ComponentAs<RectTransform>(*component)) return rect;
  }
  return nullptr;
}

RectTransform* RectTransform::ParentRect() const {
  for (const Object* above = object->RawParent(); above; above = above->RawParent()) {
    if (RectTransform* rect = Of(*above)) return rect;
  }
  return nullptr;
}

std::vector<RectTransform*> RectTransform::ChildRects() const {
  std::vector<RectTransform*> rects;
  CollectRects(*object, rects);
  return rects;
}

void RectTransform::OnEnable() { Arrive(); }

void RectTransform::OnDisable() { Invalidate(); }

void RectTransform::OnChildrenChanged() { Invalidate(); }

void RectTransform::OnParentChanged(Keep keep) {
  Arrive();
  if (keep != Keep::World) return;
  const Vec3 kept = object->position;
  RebuildLayout();
  if (!_inFlow) object->position = kept;
}

void RectTransform::OnCloned(const Component& original) {
  const auto& from = static_cast<const RectTransform&>(original);
  object->position = from.object->position;
  _origin = from._origin;
  _stretchDelta = from._stretchDelta;
  _isScrollContent = from._isScrollContent;
}

}  // namespace engine
