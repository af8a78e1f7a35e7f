/*
 * Draws a tree of widgets and renderers through a walk, and answers which canvas, camera and
 * sorting apply to a nested canvas. Those answers come from climbing the parents on each call, so
 * they follow changes to the tree.
 */
#include "engine/ui/canvas.h"

#include "engine/base/slot.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/draw_list.h"
#include "engine/input/input.h"
#include "engine/ui/canvas_walk.h"

namespace engine {
namespace {

class Painter final : public CanvasWalk {
 public:
  explicit Painter(DrawList& list) : _list(list) { _drawing = true; }

 private:
  void VisitWidget(Widget& widget, const Place& place) override {
    Enter(place);
    widget.Paint(_list, place.rect);
  }
  void VisitRenderer(Renderer& renderer, const Place& place) override {
    Enter(place);
    renderer.Draw(_list);
  }
  void BeginClip(const Place& place) override {
    Enter(place);
    _list.PushClip(place.rect);
  }
  void EndClip() override { _list.PopClip(); }

  // Sets all three values every time, so nothing carries over from the item drawn before.
  void Enter(const Place& place) {
    _list.SetTransform(place.toWorld);
    _list.tint = Color::White().WithAlpha(place.look.alpha);
    _list.grey = place.look.grey;
  }

  DrawList& _list;
};

}  // namespace

void Canvas::Describe(Fields& fields) {
  Renderer::Describe(fields);
  FIELDS(fields, renderMode, overrideSorting, takesTaps, exclusive);
  fields.Optional("worldCamera", worldCamera);
  // Giving an order also turns on the canvas's own sorting.
  fields.Property<int>("order", nullptr, [this](int order) {
    sortingOrder = order;
    overrideSorting = true;
  });
}

Canvas* Canvas::OuterCanvas() const {
  // Starts at the parent, or the search would find this canvas itself.
  const Object* parent = object->RawParent();
  return parent ? parent->GetComponentInParent<Canvas>().Get() : nullptr;
}

Ref<Canvas> Canvas::RootCanvas() const {
  const Canvas* outer = OuterCanvas();
  return outer ? outer->RootCanvas() : const_cast<Canvas*>(this);
}

Ref<Camera> Canvas::ViewCamera() const {
  const Ref<Canvas> root = RootCanvas();
  if (root->renderMode != RenderMode::World) return nullptr;
  if (root->worldCamera) return root->worldCamera;
  for (const DrawStep& step : DrawOrder(true)) {
    if (step.renderer == root.Get()) return step.camera;
  }
  return Camera::Main();
}

void Canvas::Draw(DrawList& list) {
  Painter(list).Walk(*this);
  // The list outlives this walk, so the last item's tint and grey must not reach what is drawn
  // next.
  list.tint = Color::White();
  list.grey = false;
}

bool Canvas::IsScreenSpace() const { return RootCanvas()->renderMode != RenderMode::World; }

bool Canvas::IsDrawnElsewhere() const {
  // Without its own sorting, a nested canvas is left to the outer one.
  if (OuterCanvas() && !overrideSorting) return true;
  for (const Canvas* canvas = this; canvas; canvas = canvas->OuterCanvas()) {
    if (!canvas->IsEnabled()) return true;
    if (canvas->renderMode == RenderMode::Camera && canvas->worldCamera && !canvas->worldCamera->IsActiveAndEnabled()) {
      return true;
    }
  }
  return false;
}

void Canvas::OnEnable() {
  Renderer::OnEnable();
  object->GetOrAddComponent<RectTransform>()->Invalidate();
  // Remembers what was counted, so that changing `exclusive` while enabled cannot unbalance the
  // count.
  _capturing = exclusive;
  if (_capturing) ++Slot<Input>().captures;
}

void Canvas::OnDisable() {
  Renderer::OnDisable();
  if (_capturing) --Slot<Input>().captures;
  _capturing = false;
}

void CanvasGroup::Describe(Fields& fields) {
  Widget::Describe(fields);
  FIELDS(fields, alpha, interactable, blocksRaycasts, greyed);
}

void CanvasGroup::AdjustLook(Look& look) const {
  // Groups only take away: an alpha of 0.5 on a look already at 0.5 gives 0.25, and neither grey
  // nor blocked taps can be undone. `interactable` is read by `Selectable::IsInteractable`
  // instead.
  look.alpha *= std::clamp(alpha, 0.0f, 1.0f);
  look.grey |= greyed;
  look.takesTaps &= blocksRaycasts;
}

}  // namespace engine
