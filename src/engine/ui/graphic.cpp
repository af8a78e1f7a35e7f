#include "engine/ui/graphic.h"

#include "engine/graphics/material.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Shadows and outlines reach this far beyond a rectangle.
constexpr float kOverhang = 32;

}  // namespace

void Graphic::Describe(Fields& fields) {
  Widget::Describe(fields);
  fields.Property<Color>(
      "color", [this] { return color; },
      [this](Color given) {
        color = given;
        colorGiven_ = true;
      });
  FIELDS(fields, grey, raycastTarget, material);
}

void Graphic::Paint(DrawList& list, const Rect& rect) {
  if (!list.IsVisible(Rect::FromCorners(rect.Min() - kOverhang, rect.Max() + kOverhang))) return;
  list.grey |= grey || (material && material->IsGrey());
  PaintContent(list, rect);
}

void Graphic::CrossFadeColor(Color target, float seconds) {
  fade_.Stop();
  fadeTarget_.reset();
  if (seconds > 0 && IsActiveInHierarchy()) {
    fade_ = StartRoutine(Fade(target, seconds));
  } else {
    color = target;
  }
}

Routine Graphic::Fade(Color target, float seconds) {
  const Color from = color;
  fadeTarget_ = target;
  for (float elapsed = 0; elapsed < seconds;) {
    co_await NextFrame();
    elapsed += Time().unscaledDelta;
    color = Mix(from, target, std::min(1.0f, elapsed / seconds));
  }
  color = target;
  fadeTarget_.reset();
}

void Graphic::OnDisable() {
  Widget::OnDisable();
  if (fadeTarget_) CrossFadeColor(*fadeTarget_, 0);
}

void Graphic::OnCloned(const Component& original) { colorGiven_ = static_cast<const Graphic&>(original).colorGiven_; }

}  // namespace engine
