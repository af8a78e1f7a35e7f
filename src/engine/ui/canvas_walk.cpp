/*
 * Walks the object tree below a canvas and hands what shows there to virtual hooks. The matrix,
 * look and flags travel down in a `Place` that is passed by value, so what an object changes
 * reaches its children but not its siblings. A derived walk decides what to do with each visit:
 * `WidgetMap` records widgets in its constructor and `TopAt` later searches that record. Clips are
 * a stack that the hooks open and close around the children.
 */
#include "engine/ui/canvas_walk.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/scene/component_cast.h"

namespace engine {
namespace {

// Most widgets are only moved, which is much cheaper than a product of matrices.
Mat4 Within(const Mat4& parent, const Object& object) {
  const Mat4 local = object.LocalMatrix();
  const float* l = &local[0].x;
  if (l[0] != 1 || l[5] != 1 || l[10] != 1 || l[1] != 0 || l[4] != 0 || l[2] != 0 || l[6] != 0) return parent * local;
  Mat4 moved = parent;
  float* m = &moved[0].x;
  // Adds the child's offset along the parent's axes: a parent at x = 10 with scale 2 and a child
  // at x = 5 give 10 + 2 * 5 = 20. The parent's axes and bottom row stay as they are, so the
  // parent must be affine.
  for (int row = 0; row < 3; ++row) m[12 + row] += m[row] * l[12] + m[4 + row] * l[13] + m[8 + row] * l[14];
  return moved;
}

// Scales about the rectangle's centre, not the object's origin: at 0.9 a width of 100 loses 5 on
// either side.
Mat4 Swollen(const Mat4& toWorld, const Rect& rect, float swell) {
  const Vec3 center(rect.Center(), 0);
  return glm::translate(glm::scale(glm::translate(toWorld, center), Vec3(swell, swell, 1)), -center);
}

// What the objects above a canvas pass on to it.
CanvasWalk::Place PlaceAbove(const Canvas& canvas) {
  CanvasWalk::Place place;
  // Starts at the parent because `WalkObject` reads the canvas's own object; starting there would
  // apply its group twice.
  const Object* holder = canvas.object->RawParent();
  if (holder) place.toWorld = holder->WorldMatrix();
  for (const Object* above = holder; above; above = above->RawParent()) {
    if (const auto group = above->GetComponent<CanvasGroup>(); group && group->IsEnabled())
      group->AdjustLook(place.look);
    if (const auto outer = above->GetComponent<Canvas>()) place.exclusive |= outer->exclusive;
  }
  return place;
}

}  // namespace

std::array<Vec3, 4> CornersOf(const Rect& rect, const Mat4& toWorld) {
  const auto at = [&](float x, float y) { return Vec3(toWorld * Vec4(x, y, 0, 1)); };
  const Vec2 max = rect.Max();
  return {at(rect.x, rect.y), at(rect.x, max.y), at(max.x, max.y), at(max.x, rect.y)};
}

Rect BoundsOnScreen(const Rect& rect, const Mat4& toWorld, const Camera* camera) {
  // Inverted limits, so that the first corner replaces both. A turned rectangle gets the upright
  // box around it: a square of side 100 turned by 45 degrees gives about 141.
  Vec2 min(std::numeric_limits<float>::max());
  Vec2 max = -min;
  for (const Vec3& corner : CornersOf(rect, toWorld)) {
    const Vec2 point = camera ? camera->WorldToScreenPoint(corner) : corner;
    min = glm::min(min, point);
    max = glm::max(max, point);
  }
  return Rect::FromCorners(min, max);
}

std::optional<Vec2> ScreenToPlane(Vec2 screen, const Mat4& toWorld, const Camera* camera) {
  if (camera) return camera->ScreenPointOnPlane(screen, toWorld);
  const float* m = &toWorld[0].x;
  // The determinant of the x and y axes. Near zero the plane is flattened to a line and no point
  // can be found. With scale 2 and an origin at x = 10, screen x = 30 gives 20 * 2 / 4 = 10.
  const float area = m[0] * m[5] - m[4] * m[1];
  if (std::abs(area) < 1e-6f) return std::nullopt;
  const float x = screen.x - m[12];
  const float y = screen.y - m[13];
  return Vec2((x * m[5] - y * m[4]) / area, (y * m[0] - x * m[1]) / area);
}

void CanvasWalk::Walk(Canvas& canvas) {
  // The layout must be settled first, since the walk reads placed rectangles.
  canvas.object->GetOrAddComponent<RectTransform>()->RebuildLayout();
  WalkObject(*canvas.object, PlaceAbove(canvas), canvas);
}

void CanvasWalk::WalkObject(const Object& object, Place place, const Canvas& top) {
  if (!object.ActiveFlag() || object.hidden) return;

  const RectTransform* rect = nullptr;
  // Children get a swell through the matrix they inherit; were the number passed on as well, they
  // would be scaled twice.
  place.look.swell = 1;
  // A first pass settles the look before anything is visited, so the order of components on an
  // object does not matter to it.
  for (const auto& component : object.RawComponents()) {
    if (const auto* found = ComponentAs<RectTransform>(*component)) {
      rect = found;
    } else if (const auto* widget = ComponentAs<Widget>(*component)) {
      if (widget->IsActiveAndEnabled()) widget->AdjustLook(place.look);
    } else if (const auto* canvas = ComponentAs<Canvas>(*component)) {
      // A disabled inner canvas hides all below it, and one with an order of its own does not
      // belong in this walk. `top` is exempt, or its own `overrideSorting` would end its walk at
      // once.
      if (canvas != &top && (!canvas->IsEnabled() || canvas->overrideSorting)) return;
      place.look.takesTaps &= canvas->takesTaps;
      place.exclusive |= canvas->exclusive;
    }
  }
  // Other walks go on, as a transparent widget can still stop taps.
  if (_drawing && place.look.alpha <= 0) return;

  place.toWorld = Within(place.toWorld, object);
  place.rect = rect ? rect->PlacedRect() : Rect();
  // Only for drawing, so that the area that takes a tap does not change while a control is
  // pressed.
  if (_drawing && place.look.swell != 1) place.toWorld = Swollen(place.toWorld, place.rect, place.look.swell);
  for (const auto& component : object.RawComponents()) {
    if (component.get() == rect || !component->IsActiveAndEnabled()) continue;
    if (auto* widget = ComponentAs<Widget>(*component)) {
      VisitWidget(*widget, place);
    } else if (auto* renderer = ComponentAs<Renderer>(*component); renderer && !renderer->IsContainer()) {
      VisitRenderer(*renderer, place);
    }
  }

  const bool clips = rect && rect->clip;
  // Begun after the object's own widgets, so the clip holds for its children alone. Nothing may
  // return between the two calls, or the stack is left unbalanced.
  if (clips) BeginClip(place);
  for (const Object* child : object.RawChildren()) WalkObject(*child, place, top);
  if (clips) EndClip();
}

bool WidgetMap::Entry::Contains(Vec2 screen) const {
  if (!clip.Contains(screen)) return false;
  const std::optional<Vec2> local = ScreenToPlane(screen, place.toWorld, camera);
  return local && place.rect.Contains(*local);
}

Rect WidgetMap::Entry::Bounds() const { return BoundsOnScreen(place.rect, place.toWorld, camera); }

WidgetMap::WidgetMap() {
  for (const DrawStep& step : DrawOrder(true)) {
    auto* canvas = dynamic_cast<Canvas*>(step.renderer);
    if (!canvas) continue;
    _camera = step.camera;
    // A fresh stack for each canvas, with the whole visible area at its base, so that `back()`
    // always has something to give.
    _clips = {_camera ? _camera->PixelRect() : Rect::FromCorners(Vec2(0), Screen::Size())};
    Walk(*canvas);
  }
}

const WidgetMap::Entry* WidgetMap::TopAt(Vec2 screen) const {
  // Entries lie back to front, so the first hit from the end is the topmost. The pointer is good
  // only as long as the map lives.
  for (auto entry = _entries.rbegin(); entry != _entries.rend(); ++entry) {
    if (entry->catchesTaps && entry->Contains(screen)) return &*entry;
  }
  return nullptr;
}

void WidgetMap::VisitWidget(Widget& widget, const Place& place) {
  _entries.push_back({&widget, place, _camera, _clips.back(), place.look.takesTaps && widget.CatchesTaps()});
}

void WidgetMap::BeginClip(const Place& place) {
  // Nested clips can only shrink: 0 to 100 within 50 to 200 leaves 50 to 100.
  _clips.push_back(_clips.back().Intersection(BoundsOnScreen(place.rect, place.toWorld, _camera)));
}

void WidgetMap::EndClip() { _clips.pop_back(); }

}  // namespace engine
