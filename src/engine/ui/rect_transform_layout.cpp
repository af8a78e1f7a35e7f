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

const LayoutRules& RulesOf(const RectTransform& rect) {
  static const LayoutRules kStack;
  const Ref<Layout> layout = rect.GetComponent<Layout>();
  return layout && layout->IsEnabled() ? *layout : kStack;
}

std::vector<RectTransform*> WithoutAnchored(std::vector<RectTransform*> rects) {
  std::erase_if(rects, [](const RectTransform* rect) { return rect->IsAnchored(); });
  return rects;
}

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

void RectTransform::Invalidate() {
  if (!object) return;
  RectTransform* root = this;
  for (RectTransform* rect = this; rect; rect = rect->ParentRect()) {
    rect->dirty_ = true;
    rect->widthExtent_.reset();
    rect->heightExtent_.reset();
    root = rect;
  }
  if (!std::exchange(root->queued_, true)) Slot<LayoutQueue>().roots.push_back(root);
}

void RectTransform::Arrive() {
  Invalidate();
  if (!std::exchange(arriving_, true)) Slot<LayoutQueue>().arrivals.push_back(this);
}

void RectTransform::LayOutChanged() {
  LayoutQueue& queue = Slot<LayoutQueue>();
  if (std::exchange(queue.screenSize, Screen::Size()) != Screen::Size()) {
    for (const auto& rect : FindObjectsOfType<RectTransform>(Search::IncludeInactive)) rect->Invalidate();
  }
  for (const Ref<RectTransform>& root : std::exchange(queue.roots, {})) {
    if (!root) continue;
    root->queued_ = false;
    if (root->IsActiveInHierarchy()) root->RebuildLayout();
  }
  for (const Ref<RectTransform>& rect : std::exchange(queue.arrivals, {})) {
    if (!rect) continue;
    rect->arriving_ = false;
    if (rect->inFlow_ && !rect->dirty_) rect->SetAnchoredPosition(rect->nudge_);
  }
}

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
  if (width.kind == Length::Kind::Fixed) return Extent::Exactly(width.value);
  if (!widthExtent_) {
    const Extent content = ContentWidth();
    widthExtent_ = Extent{Limit(0, content.least), Limit(0, content.snug), Limit(0, content.natural)};
  }
  return *widthExtent_;
}

Extent RectTransform::HeightExtent(float forWidth) {
  if (height.kind == Length::Kind::Fixed) return Extent::Exactly(height.value);
  if (!heightExtent_ || heightMeasuredAt_ != forWidth) {
    const Extent content = ContentHeight(forWidth);
    heightExtent_ = Extent{Limit(1, content.least), Limit(1, content.snug), Limit(1, content.natural)};
    heightMeasuredAt_ = forWidth;
  }
  return *heightExtent_;
}

void RectTransform::MakeScrollContent() {
  isScrollContent_ = true;
  Invalidate();
}

void RectTransform::LayOutAsRoot() {
  const Object* holder = object->RawParent();
  if (!dirty_ && !holder) return;
  const Ref<Canvas> canvas = GetComponent<Canvas>();
  if (!canvas || !canvas->IsScreenSpace()) {
    if (dirty_) Place(origin_, FreeSize(Screen::Size()), false);
    return;
  }

  // A screen canvas covers the screen, wherever the object that holds it may be.
  if (holder) {
    const Vec3 scale = holder->WorldScale();
    if (scale.x != 0 && scale.y != 0) object->scale = Vec3(1 / scale.x, 1 / scale.y, 1);
    object->SetWorldRotation(kNoRotation);
  }
  object->SetWorldPosition(Vec3(Screen::Size() * Pivot(), 0));
  origin_ = object->position;
  Place(origin_, Screen::Size(), false);
}

// The size of a rectangle that no layout places. What follows its content stays within the screen, unless it scrolls.
Vec2 RectTransform::FreeSize(Vec2 area) {
  Vec2 size(0);
  for (int axis : {0, 1}) {
    const Length& given = LengthAlong(axis);
    if (given.kind == Length::Kind::Percent) {
      size[axis] = Limit(axis, area[axis] * given.value / 100);
    } else if (given.kind == Length::Kind::Auto && Stretches(axis)) {
      size[axis] = std::max(0.0f, Limit(axis, area[axis] * (AnchorMax() - AnchorMin())[axis] + stretchDelta_[axis]));
    } else {
      const Extent extent = axis == 0 ? WidthExtent() : HeightExtent(size.x);
      const float screen = Screen::Size()[axis] - margin.Along(axis);
      const bool fillsView = isScrollContent_ && given.kind == Length::Kind::Auto;
      size[axis] = isScrollContent_ ? std::max(extent.natural, fillsView ? area[axis] : 0)
                                    : std::max(extent.least, std::min(extent.natural, screen));
    }
  }
  return size;
}

void RectTransform::PlaceByAnchors(const Rect& parent) {
  const Rect area = margin.Inside(parent);
  Place(area.Min() + glm::mix(AnchorMin(), AnchorMax(), Pivot()) * area.Size(), FreeSize(area.Size()), false);
}

void RectTransform::Place(Vec2 origin, Vec2 size, bool inFlow) {
  const Vec2 offset = inFlow && arriving_ ? nudge_ : AnchoredPosition();
  if (origin != origin_ || (inFlow && arriving_)) {
    origin_ = origin;
    SetAnchoredPosition(offset);
  }
  inFlow_ = inFlow;
  if (!dirty_ && size == size_) return;
  size_ = size;
  PlaceChildren(ChildRects());
  dirty_ = false;
}

void RectTransform::PlaceChildren(const std::vector<RectTransform*>& children) {
  if (children.empty()) return;
  const Rect rect = PlacedRect();
  for (RectTransform* child : children) {
    if (child->IsAnchored()) child->PlaceByAnchors(rect);
  }

  const LayoutRules& rules = RulesOf(*this);
  const std::vector<RectTransform*> items = WithoutAnchored(children);
  const std::vector<Rect> slots = Arrangement(rules, items).Arrange(size_);
  for (size_t i = 0; i < items.size(); ++i) {
    const Rect& slot = slots[i];
    const Vec2 lowerLeft(rect.x + slot.x, rect.y + rect.height - slot.y - slot.height);
    items[i]->Place(lowerLeft + slot.Size() * items[i]->Pivot(), slot.Size(),
                    rules.direction != LayoutDirection::Stack);
  }
}

}  // namespace engine
