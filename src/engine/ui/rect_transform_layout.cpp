// How a tree of rectangles is measured and placed. Only what has changed is done again.

#include "engine/graphics/screen.h"
#include "engine/scene/component_cast.h"
#include "engine/scene/world.h"
#include "engine/ui/arrangement.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

// What the layout phase of this frame has to see to.
struct LayoutQueue {
  std::vector<Ref<RectTransform>> roots;
  std::vector<Ref<RectTransform>> arrivals;
  Vec2 screenSize{0};
};

// A rectangle without an enabled Layout shares one default set of rules, so callers always get a
// usable reference.
const LayoutRules& RulesOf(const RectTransform& rect) {
  static const LayoutRules kStack;
  const Ref<Layout> layout = rect.GetComponent<Layout>();
  return layout && layout->IsEnabled() ? *layout : kStack;
}

// Measuring and arranging both filter through this, so an anchored child neither adds to its
// parent's content size nor takes up a slot.
std::vector<RectTransform*> WithoutAnchored(std::vector<RectTransform*> rects) {
  std::erase_if(rects, [](const RectTransform* rect) { return rect->IsAnchored(); });
  return rects;
}

// Widgets on one object share its rectangle, so their extents are combined with Max and not added
// up.
template <class Measure>
Extent LargestOfWidgets(const Object& object, Measure measure) {
  Extent largest;
  for (const auto& component : object.RawComponents()) {
    auto* widget = ComponentAs<Widget>(*component);
    if (widget && widget->IsEnabled()) largest = largest.Max(measure(*widget));
  }
  return largest;
}

}  // namespace

// A parent's size may depend on this one's content, so the dirty mark and the loss of cached
// extents climb to the topmost rectangle. Only that root is queued, and _queued keeps it from
// being queued twice. Before the component has an object there is no tree to mark.
void RectTransform::Invalidate() {
  if (!object) return;
  RectTransform* root = this;
  for (RectTransform* rect = this; rect; rect = rect->ParentRect()) {
    rect->_dirty = true;
    rect->_widthExtent.reset();
    rect->_heightExtent.reset();
    root = rect;
  }
  if (root->_queued) return;
  root->_queued = true;
  Slot<LayoutQueue>().roots.push_back(root);
}

void RectTransform::Arrive() {
  Invalidate();
  if (_arriving) return;
  _arriving = true;
  Slot<LayoutQueue>().arrivals.push_back(this);
}

void RectTransform::LayOutChanged() {
  LayoutQueue& queue = Slot<LayoutQueue>();
  if (queue.screenSize != Screen::Size()) {
    queue.screenSize = Screen::Size();
    // Free sizes and screen canvases are worked out from the screen size, so a change of it makes
    // even switched-off rectangles stale.
    for (const auto& rect : FindObjectsOfType<RectTransform>(Search::IncludeInactive)) rect->Invalidate();
  }
  // The list is emptied before the loop, and _queued is cleared before the rebuild, so an
  // invalidation made during layout queues its root for the next call.
  for (const Ref<RectTransform>& root : std::exchange(queue.roots, {})) {
    if (!root) continue;
    root->_queued = false;
    if (root->IsActiveInHierarchy()) root->RebuildLayout();
  }
  for (const Ref<RectTransform>& rect : std::exchange(queue.arrivals, {})) {
    if (!rect) continue;
    rect->_arriving = false;
    // Puts a newcomer that a row, column or grid placed back at its scene offset, undoing moves
    // made since it was placed. One that is still dirty has not been laid out and is skipped.
    if (rect->_inFlow && !rect->_dirty) rect->SetAnchoredPosition(rect->_nudge);
  }
}

// The calls climb to the root, which lays out downwards; the loops below then run from the top
// down as the calls return. For A > B (off) > C, A passes over B, so B's call has A place B alone,
// and that in turn places C.
void RectTransform::RebuildLayout() {
  RectTransform* parent = ParentRect();
  if (!parent) return LayOutAsRoot();
  parent->RebuildLayout();

  // Its parent passes over a rectangle that is switched off; place that as if it were the only child.
  for (const Object* above = object.Get(); above != parent->object.Get(); above = above->RawParent()) {
    if (!above->IsActiveSelf()) return parent->PlaceChildren({this});
  }
}

float RectTransform::Limit(int axis, float length) const {
  // The minimum wins where the two conflict: with minSize 50 and maxSize 40, a length of 45 gives
  // 50.
  return std::max(minSize[axis], std::min(length, maxSize[axis]));
}

Extent RectTransform::ContentWidth() {
  const Extent own = LargestOfWidgets(*object, [](Widget& widget) { return widget.MeasureWidth(); });
  return own.Max(Arrangement(RulesOf(*this), WithoutAnchored(ChildRects())).Width());
}

Extent RectTransform::ContentHeight(float forWidth) {
  const Extent own = LargestOfWidgets(*object, [&](Widget& widget) { return widget.MeasureHeight(forWidth); });
  return own.Max(Arrangement(RulesOf(*this), WithoutAnchored(ChildRects())).Height(forWidth));
}

Extent RectTransform::WidthExtent() {
  // A fixed width skips both the measuring and the limits of minSize and maxSize.
  if (width.kind == Length::Kind::Fixed) return Extent::Exactly(width.value);
  if (!_widthExtent) {
    const Extent content = ContentWidth();
    _widthExtent = Extent{Limit(0, content.least), Limit(0, content.snug), Limit(0, content.natural)};
  }
  return *_widthExtent;
}

Extent RectTransform::HeightExtent(float forWidth) {
  if (height.kind == Length::Kind::Fixed) return Extent::Exactly(height.value);
  // Only the height for the last width asked about is kept, since wrapped content may be taller
  // when narrower. Another width measures again.
  if (!_heightExtent || _heightMeasuredAt != forWidth) {
    const Extent content = ContentHeight(forWidth);
    _heightExtent = Extent{Limit(1, content.least), Limit(1, content.snug), Limit(1, content.natural)};
    _heightMeasuredAt = forWidth;
  }
  return *_heightExtent;
}

void RectTransform::MakeScrollContent() {
  _isScrollContent = true;
  Invalidate();
}

void RectTransform::LayOutAsRoot() {
  const Object* holder = object->RawParent();
  // A clean root that hangs under another object goes on, because a screen canvas takes its scale
  // and rotation from that object, which may have changed without making the layout dirty.
  if (!_dirty && !holder) return;
  const Ref<Canvas> canvas = GetComponent<Canvas>();
  if (!canvas || !canvas->IsScreenSpace()) {
    if (_dirty) Place(_origin, FreeSize(Screen::Size()), false);
    return;
  }

  // A screen canvas covers the screen, wherever the object that holds it may be.
  if (holder) {
    const Vec3 scale = holder->WorldScale();
    // Cancels the holder's scale, so 2 becomes 0.5. A zero scale has no inverse and is left alone.
    if (scale.x != 0 && scale.y != 0) object->scale = Vec3(1 / scale.x, 1 / scale.y, 1);
    object->SetWorldRotation(kNoRotation);
  }
  // The position is that of the pivot: on a 1000 by 500 screen a pivot of (0.5, 0.5) lies at (500,
  // 250). Taking _origin from the result means that Place finds it unchanged and does not move the
  // object again.
  object->SetWorldPosition(Vec3(Screen::Size() * Pivot(), 0));
  _origin = object->position;
  Place(_origin, Screen::Size(), false);
}

// The size of a rectangle that no layout places. What follows its content stays within the screen, unless it scrolls.
Vec2 RectTransform::FreeSize(Vec2 area) {
  // The x axis has to come first, because the height is measured for the width just found.
  Vec2 size(0);
  for (int axis : {0, 1}) {
    const Length& given = LengthAlong(axis);
    if (given.kind == Length::Kind::Percent) {
      size[axis] = Limit(axis, area[axis] * given.value / 100);
    } else if (given.kind == Length::Kind::Auto && Stretches(axis)) {
      // With 400 points of room, anchors at 0.25 and 0.75 and a delta of -20, this gives 400 * 0.5
      // - 20 = 180. A large negative delta stops at zero.
      size[axis] = std::max(0.0f, Limit(axis, area[axis] * (AnchorMax() - AnchorMin())[axis] + _stretchDelta[axis]));
    } else {
      const Extent extent = axis == 0 ? WidthExtent() : HeightExtent(size.x);
      const float screen = Screen::Size()[axis] - margin.Along(axis);
      const bool fillsView = _isScrollContent && given.kind == Length::Kind::Auto;
      // Automatic scroll content 200 long in a view of 300 becomes 300, while content of 500 stays
      // 500. Elsewhere a natural 500 on a screen with 400 free is cut to 400, but never below the
      // least extent.
      size[axis] = _isScrollContent ? std::max(extent.natural, fillsView ? area[axis] : 0)
                                    : std::max(extent.least, std::min(extent.natural, screen));
    }
  }
  return size;
}

void RectTransform::PlaceByAnchors(const Rect& parent) {
  const Rect area = margin.Inside(parent);
  // The pivot picks a point between the anchors: anchors 0.25 and 0.75 with pivot 0.5 give the
  // middle of the area.
  Place(area.Min() + glm::mix(AnchorMin(), AnchorMax(), Pivot()) * area.Size(), FreeSize(area.Size()), false);
}

void RectTransform::Place(Vec2 origin, Vec2 size, bool inFlow) {
  // Read before _origin changes, since the anchored position is measured from it. This carries a
  // tween's offset along when the layout moves the object.
  const Vec2 offset = inFlow && _arriving ? _nudge : AnchoredPosition();
  if (origin != _origin || (inFlow && _arriving)) {
    _origin = origin;
    SetAnchoredPosition(offset);
  }
  _inFlow = inFlow;
  // A clean rectangle of unchanged size ends the descent here, which spares its whole subtree.
  if (!_dirty && size == _size) return;
  // Must be stored before the children are placed, because they are arranged within it.
  _size = size;
  PlaceChildren(ChildRects());
  _dirty = false;
}

void RectTransform::PlaceChildren(const std::vector<RectTransform*>& children) {
  if (children.empty()) return;
  const Rect rect = PlacedRect();
  for (RectTransform* child : children) {
    if (child->IsAnchored()) child->PlaceByAnchors(rect);
  }

  const LayoutRules& rules = RulesOf(*this);
  const std::vector<RectTransform*> items = WithoutAnchored(children);
  const std::vector<Rect> slots = Arrangement(rules, items).Arrange(_size);
  for (size_t i = 0; i < items.size(); ++i) {
    const Rect& slot = slots[i];
    // Slots count y down from the top, while rectangles count it up. With rect.y -50, height 100,
    // slot.y 10 and slot height 20, the lower edge is at 20.
    const Vec2 lowerLeft(rect.x + slot.x, rect.y + rect.height - slot.y - slot.height);
    // A stack does not count as flow, so a child arriving in one keeps its own offset.
    items[i]->Place(lowerLeft + slot.Size() * items[i]->Pivot(), slot.Size(),
                    rules.direction != LayoutDirection::Stack);
  }
}

}  // namespace engine
