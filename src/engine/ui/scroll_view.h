#pragma once

#include "engine/ui/pointer.h"

namespace engine {

class Scrollbar;

// Shows part of its content, which is dragged or wheeled, glides on, and springs back from beyond its ends.
class ScrollView : public Widget, public DragHandler {
 public:
  void Describe(Fields& fields) override;
  Extent MeasureWidth() override;
  Extent MeasureHeight(float width) override;
  bool CatchesTaps() const override { return true; }
  bool AcceptsDrag(Vec2 direction) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  bool OnWheel(float notches) override;

  // The content's parent, which clips it.
  Ref<RectTransform> Viewport() const;
  // From (0, 0), the bottom left of the content, to (1, 1), its top right.
  Vec2 NormalizedPosition();
  void SetNormalizedPosition(Vec2 position);
  float VerticalNormalizedPosition() { return NormalizedPosition().y; }
  void SetHorizontalNormalizedPosition(float position) { SetNormalized(0, position); }
  void SetVerticalNormalizedPosition(float position) { SetNormalized(1, position); }
  // How far the view is from the content's left and top edges, and how far it can go. Scrolling right makes the
  // content's anchored x negative; scrolling down makes its y positive.
  Vec2 Offset();
  void SetOffset(Vec2 offset);
  Vec2 Range();
  // Centres the view on something in the content, as far as the ends allow.
  void ScrollTo(Ref<RectTransform> target);
  void StopMovement() { _velocity = Vec2(0); }

  Ref<RectTransform> content;
  bool horizontal = false;
  bool vertical = true;
  // Off, the content stops dead at its ends.
  bool elastic = true;
  // With the normalized position, late in each frame in which the content has moved.
  Event<Vec2> onValueChanged;

 protected:
  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  virtual Vec2 ContentSize();
  // Moves the content while nobody holds it.
  virtual void Glide(float seconds);

  bool Scrolls(int axis) const { return axis == 0 ? horizontal : vertical; }

  Vec2 _velocity{0};  // Of the offset.

 private:
  void Prepare();
  void SetNormalized(int axis, float position);

  bool _prepared = false;
  bool _dragging = false;
  Vec2 _dragStart{0};
  Vec2 _offsetAtDragStart{0};
  Vec2 _lastOffset{0};
};

// Shows where a scroll view is, while there is anything to scroll, and can be dragged.
class Scrollbar : public Widget, public DragHandler {
 public:
  void Describe(Fields& fields) override;
  void Paint(DrawList& list, const Rect& rect) override;
  bool CatchesTaps() const override;
  void OnDrag(const PointerEvent& event) override;

  // The view's normalized position along the bar: 0 is the left or the bottom.
  float Value() const;
  void SetValue(float value);

  Ref<ScrollView> view;
  Color color{0.38f, 0.47f, 0.55f, 0.45f};
  float thickness = 6;

 private:
  int Axis() const { return view->vertical ? 1 : 0; }
  float ThumbLength(float track) const;
};

}  // namespace engine
