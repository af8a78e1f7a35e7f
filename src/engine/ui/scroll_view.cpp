/*
 * Scrolls by moving the content's object within its parent rectangle, the viewport. Dragging, the
 * wheel, gliding and normalized positions all work on one offset, measured from the content's left
 * and top edges, which Offset reads back from the object's position and SetOffset writes. Prepare
 * has to anchor the content before it is measured or moved, so the measuring and reading methods
 * call it themselves. A late update glides the content unless it is held, then reports any
 * movement. The scrollbar keeps no position of its own and reads and sets the view's.
 */
#include "engine/ui/scroll_view.h"

#include "engine/graphics/draw_list.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// A view gives up room before anything beside it does, down to this length.
constexpr float kSnugLength = 96;
constexpr float kPointsPerNotch = 72;
// The share of its speed that gliding content keeps after a second.
constexpr float kGlideRetention = 0.06f;
// In points per second on one axis; anything slower stops.
constexpr float kSlowestGlide = 8;
// How quickly content beyond its end comes back, per second.
constexpr float kSpringRate = 14;
constexpr float kShortestThumb = 32;

// How far content follows a drag beyond its end.
float Resist(float overshoot, float viewLength) {
  if (viewLength <= 0) return 0;
  // The result nears viewLength but never reaches it, and keeps the sign of the overshoot. In a
  // view of 200, an overshoot of 100 shows as about 43.
  return std::copysign(viewLength * (1 - 1 / (std::abs(overshoot) * 0.55f / viewLength + 1)), overshoot);
}

// Content 500 long reports 0 at least, 96 snug and 500 natural, so a layout short of room can
// shrink the view without limit.
Extent Scrolling(const Extent& content) { return {0, std::min(content.natural, kSnugLength), content.natural}; }

}  // namespace

void ScrollView::Describe(Fields& fields) {
  Widget::Describe(fields);
  FIELDS(fields, content, horizontal, vertical, elastic, onValueChanged);
}

void ScrollView::OnCreate() { Prepare(); }

// Hangs the content from the edge that it starts at, unless its scene anchored it.
void ScrollView::Prepare() {
  // Runs once, at the first call that finds content, so content assigned after creation is still
  // prepared.
  if (!content || _prepared) return;
  _prepared = true;
  // A vertical view spans its content along the top edge, a horizontal one along the left edge,
  // and one that does both pins it to the top left corner.
  if (!content->IsAnchored()) content->SetAnchors({0, vertical ? 1 : 0}, {horizontal ? 0 : 1, 1});
  content->MakeScrollContent();
  Viewport()->clip = true;
}

Extent ScrollView::MeasureWidth() {
  if (!content) return {};
  Prepare();
  const Extent extent = content->WidthExtent() + content->margin.Along(0);
  return horizontal ? Scrolling(extent) : extent;
}

Extent ScrollView::MeasureHeight(float width) {
  if (!content) return {};
  Prepare();
  // Content whose left and right anchors coincide does not stretch with the view, so it may be
  // wider. If it is naturally 500 wide in a view of 300, its height is measured for 500.
  const bool ownWidth = content->AnchorMin().x == content->AnchorMax().x;
  const float contentWidth = std::max(width - content->margin.Along(0), ownWidth ? content->WidthExtent().natural : 0);
  const Extent extent = content->HeightExtent(contentWidth) + content->margin.Along(1);
  return vertical ? Scrolling(extent) : extent;
}

Ref<RectTransform> ScrollView::Viewport() const { return content->ParentRect(); }

// Includes the object's scale, so enlarged content scrolls further.
Vec2 ScrollView::ContentSize() { return content->Size() * Vec2(content->object->scale); }

Vec2 ScrollView::Range() {
  Prepare();
  const Vec2 beyond = ContentSize() - content->margin.Inside(Viewport()->LocalRect()).Size();
  // An excess of half a point or less counts as none, so a rounding remainder does not make a view
  // scrollable.
  return {horizontal && beyond.x > 0.5f ? beyond.x : 0, vertical && beyond.y > 0.5f ? beyond.y : 0};
}

Vec2 ScrollView::Offset() {
  Prepare();
  // LocalRect brings the layout up to date, so it comes before PlacedRect and the position, which
  // are read as they stand.
  const Rect own = content->LocalRect();
  const Rect view = content->margin.Inside(Viewport()->PlacedRect());
  const Vec2 topLeft = Vec2(content->object->position) + Vec2(own.x, own.Max().y) * Vec2(content->object->scale);
  return {horizontal ? view.x - topLeft.x : 0, vertical ? topLeft.y - view.Max().y : 0};
}

// Moves by the difference, which keeps whatever the layout or anchors contributed. It does not
// clamp, because an elastic drag goes beyond the ends on purpose.
void ScrollView::SetOffset(Vec2 offset) {
  const Vec2 change = offset - Offset();
  if (horizontal) content->object->position.x -= change.x;
  if (vertical) content->object->position.y += change.y;
}

Vec2 ScrollView::NormalizedPosition() {
  const Vec2 range = Range();
  const Vec2 offset = Offset();
  // The offset grows downwards but the normalized y grows upwards: 50 of a range of 200 gives
  // 0.75. With nothing to scroll the result is the left and top, (0, 1).
  return {range.x > 0 ? offset.x / range.x : 0, range.y > 0 ? 1 - offset.y / range.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  SetNormalized(0, position.x);
  SetNormalized(1, position.y);
}

void ScrollView::SetNormalized(int axis, float position) {
  // Written so that NaN fails the comparison and becomes 0.
  position = position > 0 ? std::min(position, 1.0f) : 0;
  Vec2 offset = Offset();
  offset[axis] = Range()[axis] * (axis == 0 ? position : 1 - position);
  _velocity[axis] = 0;
  SetOffset(offset);
}

void ScrollView::ScrollTo(Ref<RectTransform> target) {
  const Vec2 offset = Offset();
  const Ref<RectTransform> view = Viewport();
  const Vec2 away = Vec2(view->object->WorldToLocal(target->WorldCenter())) - view->PlacedRect().Center();
  StopMovement();
  // A target 80 below the view's centre has away.y -80, which adds 80 to the offset.
  SetOffset(glm::clamp(offset + Vec2(away.x, -away.y), Vec2(0), Range()));
}

bool ScrollView::AcceptsDrag(Vec2 direction) {
  if (horizontal && vertical) return true;
  if (Scrolls(std::abs(direction.x) > std::abs(direction.y) ? 0 : 1)) return true;
  // A drag across the direction of scrolling is left to a view around this one, if there is any.
  const Ref<Object> parent = object->Parent();
  return !parent || !parent->GetComponentInParent<ScrollView>();
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
  _dragging = true;
  _velocity = Vec2(0);
  _offsetAtDragStart = Offset();
  // Starts from where the pointer was before this event's movement, so that movement still counts.
  _dragStart = Viewport()->ScreenToLocal(event.position - event.delta);
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (!_dragging) return;
  const Ref<RectTransform> view = Viewport();
  const Vec2 moved = view->ScreenToLocal(event.position) - _dragStart;
  // Worked out from the start of the drag, not from the last frame, so resistance is not applied
  // on top of earlier resistance.
  const Vec2 wanted = _offsetAtDragStart + Vec2(-moved.x, moved.y);
  Vec2 offset = glm::clamp(wanted, Vec2(0), Range());
  if (elastic) offset += Vec2(Resist(wanted.x - offset.x, view->Width()), Resist(wanted.y - offset.y, view->Height()));

  const Vec2 before = Offset();
  SetOffset(offset);
  const float seconds = Time().unscaledDelta;
  // Smooths the speed over several frames: at 60 frames a second each one counts for a third, and
  // from 0.05 seconds up it replaces the old speed.
  if (seconds > 0) _velocity = glm::mix(_velocity, (Offset() - before) / seconds, std::min(1.0f, seconds * 20));
}

void ScrollView::OnEndDrag(const PointerEvent&) { _dragging = false; }

bool ScrollView::OnWheel(float notches) {
  const Vec2 range = Range();
  // The wheel moves a view sideways only when it has nothing to scroll vertically.
  const int axis = range.y > 0 ? 1 : 0;
  if (range[axis] == 0) return false;
  Vec2 offset = Offset();
  offset[axis] -= notches * kPointsPerNotch;
  StopMovement();
  SetOffset(glm::clamp(offset, Vec2(0), range));
  return true;
}

void ScrollView::Glide(float seconds) {
  const Vec2 range = Range();
  const Vec2 before = Offset();
  Vec2 offset = before + _velocity * seconds;
  for (int axis : {0, 1}) {
    const float end = std::clamp(offset[axis], 0.0f, range[axis]);
    const float overshoot = offset[axis] - end;
    // Exponential decay gives the same path at different frame rates. An overshoot of 50 shrinks
    // to about 12 in 0.1 seconds.
    const float remaining = elastic ? overshoot * std::exp(-kSpringRate * seconds) : 0;
    offset[axis] = std::abs(remaining) < 0.25f ? end : end + remaining;
    // Within the ends half a second leaves about a quarter of the speed; beyond them it dies away
    // much faster, so the spring wins.
    _velocity[axis] *= overshoot == 0 ? std::pow(kGlideRetention, seconds) : std::exp(-2 * kSpringRate * seconds);
    if (std::abs(_velocity[axis]) < kSlowestGlide) _velocity[axis] = 0;
  }
  if (offset != before) SetOffset(offset);
}

void ScrollView::OnLateUpdate() {
  if (!_dragging) Glide(Time().unscaledDelta);
  const Vec2 offset = Offset();
  // _lastOffset stays as it was after a tiny step, so slow movement adds up until it is reported.
  if (glm::distance(offset, _lastOffset) < 0.01f) return;
  _lastOffset = offset;
  onValueChanged(NormalizedPosition());
}

void ScrollView::OnDisable() {
  Widget::OnDisable();
  // A drag cut off here stays ignored until the next OnBeginDrag.
  _dragging = false;
  StopMovement();
}

void Scrollbar::Describe(Fields& fields) {
  Widget::Describe(fields);
  FIELDS(fields, view, color, thickness);
}

float Scrollbar::ThumbLength(float track) const {
  const float shown = view->Viewport()->Size()[Axis()];
  // With 200 shown, a range of 600 and a track of 200, the thumb is 50 long. The track's length is
  // the last limit, so a very short bar is filled rather than overrun.
  return std::min(track, std::max(kShortestThumb, track * shown / (shown + view->Range()[Axis()])));
}

void Scrollbar::Paint(DrawList& list, const Rect& rect) {
  if (!CatchesTaps()) return;
  const int axis = Axis();
  Vec2 size(thickness);
  size[axis] = ThumbLength(rect.Size()[axis]);
  Vec2 share(0.5f);
  // An elastic view can be beyond its ends, but the thumb stays on the bar.
  share[axis] = std::clamp(Value(), 0.0f, 1.0f);
  const Vec2 corner = rect.Min() + (rect.Size() - size) * share;
  list.DrawBox(Rect::FromCorners(corner, corner + size), {.color = color, .radius = Vec4(thickness)});
}

bool Scrollbar::CatchesTaps() const { return view && view->Range()[Axis()] > 0; }

void Scrollbar::OnDrag(const PointerEvent& event) {
  const int axis = Axis();
  const Rect rect = GetRect()->LocalRect();
  const float thumb = ThumbLength(rect.Size()[axis]);
  // Centres the thumb on the pointer: 100 along a bar of 200 with a thumb of 50 gives (100 - 25) /
  // 150 = 0.5.
  SetValue((GetRect()->ScreenToLocal(event.position)[axis] - rect.Min()[axis] - thumb / 2) /
           (rect.Size()[axis] - thumb));
}

float Scrollbar::Value() const { return view->NormalizedPosition()[Axis()]; }

void Scrollbar::SetValue(float value) {
  // Has to choose the same axis as Axis(), where vertical wins if the view scrolls both ways.
  if (view->vertical) {
    view->SetVerticalNormalizedPosition(value);
  } else {
    view->SetHorizontalNormalizedPosition(value);
  }
}

}  // namespace engine
