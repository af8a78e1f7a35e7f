#pragma once

#include "engine/scene/object.h"
#include "engine/ui/measures.h"

namespace engine {

class Camera;

// The rectangle of an interface object. Its parent's layout places it, unless it is anchored; either way it lies at
// its anchored position from there, so moving the object or tweening it is safe. Coordinates are y up.
//
// Whatever reads a size or a place here brings the layout up to date first. `object->position` does not: in the frame
// that made or changed the object, use WorldPosition and SetWorldPosition of this class.
class RectTransform final : public Component {
 public:
  void Describe(Fields& fields) override;

  Vec2 Size();
  float Width() { return Size().x; }
  float Height() { return Size().y; }
  // The rectangle in the object's own space, whose origin is the pivot.
  Rect LocalRect();
  // These fix the size, which then no longer follows the content.
  void SetSize(Vec2 size);
  void SetWidth(float points);
  void SetHeight(float points);

  // The pivot's offset from where the layout or the anchors put it.
  Vec2 AnchoredPosition() const;
  void SetAnchoredPosition(Vec2 position);
  Vec2 Pivot() const;

  // Anchors are fractions of the parent's rectangle; setting one takes this out of its parent's layout.
  bool IsAnchored() const { return _anchorMin || _anchorMax; }
  Vec2 AnchorMin() const { return _anchorMin.value_or(Vec2(0)); }
  Vec2 AnchorMax() const { return _anchorMax.value_or(Vec2(1)); }
  void SetAnchors(Vec2 min, Vec2 max);
  // The size beyond the span of the anchors: without stretching anchors, the size itself.
  void SetSizeDelta(Vec2 delta);
  // Puts the lower left and upper right corners at these offsets from the anchors. SetOffsets({}, {}) fills them.
  void SetOffsets(Vec2 min, Vec2 max);

  Vec3 WorldPosition();
  void SetWorldPosition(Vec3 world);
  Vec3 WorldCenter();
  // Bottom left, top left, top right, bottom right.
  std::array<Vec3, 4> WorldCorners();
  // The upright bounds in screen points. On a screen canvas world points are screen points; on a world canvas the
  // canvas's camera converts.
  Rect ScreenRect();
  // A screen point in the object's own space; (0, 0) if the rectangle is seen edge on.
  Vec2 ScreenToLocal(Vec2 screen);
  // Moves this so that its centre lies on a screen point.
  void CenterOnScreenPoint(Vec2 screen);

  // Lays out now whatever has changed in this tree; it happens by itself before drawing.
  void RebuildLayout();
  // Says that the content, or one of the fields below, has changed.
  void Invalidate();

  Length width;
  Length height;
  Vec2 minSize{0};
  Vec2 maxSize{100000};
  // Its share of the spare room of the row or column that it is in.
  float grow = 0;
  // Overrides the parent's alignment across a row or column, or both ways in a stack or a cell.
  Align self = Align::Auto;
  Insets margin;
  // Children are drawn and tapped only inside this rectangle.
  bool clip = false;

  // For layouts and widgets. An axis is 0 for x and 1 for y.
  static RectTransform* Of(const Object& object);
  RectTransform* ParentRect() const;
  // The rectangles of the children that are switched on, looking through objects that have none.
  std::vector<RectTransform*> ChildRects() const;
  const Length& LengthAlong(int axis) const { return axis == 0 ? width : height; }
  float Limit(int axis, float length) const;
  Extent WidthExtent();
  Extent HeightExtent(float forWidth);
  // The rectangle as last laid out.
  Rect PlacedRect() const;
  // Makes this the content of a scroll view: as large as it likes, and at least as large as its parent.
  void MakeScrollContent();
  // Lays out every tree that has changed; the frame loop calls it.
  static void LayOutChanged();

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnChildrenChanged() override;
  void OnParentChanged(Keep keep) override;
  void OnCloned(const Component& original) override;

 private:
  void SetAnchorPreset(std::string_view name);
  void SetLength(Length& length, float points);
  void SetNudge(int axis, float offset);
  bool Stretches(int axis) const;
  Ref<Camera> ViewCamera() const;
  Extent ContentWidth();
  Extent ContentHeight(float forWidth);
  void Arrive();
  void LayOutAsRoot();
  Vec2 FreeSize(Vec2 area);
  void PlaceByAnchors(const Rect& parent);
  void Place(Vec2 origin, Vec2 size, bool inFlow);
  void PlaceChildren(const std::vector<RectTransform*>& children);

  std::optional<Vec2> _anchorMin;
  std::optional<Vec2> _anchorMax;
  std::optional<Vec2> _pivot;
  Vec2 _stretchDelta{0};
  Vec2 _nudge{0};  // The offset that the scene gave.
  bool _isScrollContent = false;

  Vec2 _origin{0};  // The object's position at an anchored position of zero.
  Vec2 _size{0};
  bool _inFlow = false;
  bool _arriving = false;  // New to its parent in this frame: a row, column or grid overrules its position.
  bool _dirty = true;
  bool _queued = false;
  std::optional<Extent> _widthExtent;
  std::optional<Extent> _heightExtent;
  float _heightMeasuredAt = 0;
};

// The rectangle of an object, or of the object of a component; null if it has none.
template <class T>
Ref<RectTransform> RectOf(const Ref<T>& node) {
  return node->template GetComponent<RectTransform>();
}

}  // namespace engine
