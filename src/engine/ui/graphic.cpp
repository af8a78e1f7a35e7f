/*
 * Gives coloured widgets their common painting steps and a colour fade that runs as a routine.
 * `Paint` culls and greys before it leaves the content to the derived class. `_fadeTarget` is set
 * only while a fade is under way, so that disabling can finish it.
 */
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
        _colorGiven = true;
      });
  FIELDS(fields, grey, raycastTarget, material);
}

void Graphic::Paint(DrawList& list, const Rect& rect) {
  if (!list.IsVisible(Rect::FromCorners(rect.Min() - kOverhang, rect.Max() + kOverhang))) return;
  list.grey |= grey || (material && material->IsGrey());
  PaintContent(list, rect);
}

void Graphic::CrossFadeColor(Color target, float seconds) {
  // The old fade must stop first, or two routines would write `color` in turn.
  _fade.Stop();
  _fadeTarget.reset();
  if (seconds > 0 && IsActiveInHierarchy()) {
    _fade = StartRoutine(Fade(target, seconds));
  } else {
    color = target;
  }
}

Routine Graphic::Fade(Color target, float seconds) {
  // Starts from the present colour, so a fade that replaces another does not jump. After 0.2 of
  // 0.5 seconds it is 0.4 of the way.
  const Color from = color;
  _fadeTarget = target;
  for (float elapsed = 0; elapsed < seconds;) {
    co_await NextFrame();
    elapsed += Time().unscaledDelta;
    color = Mix(from, target, std::min(1.0f, elapsed / seconds));
  }
  color = target;
  _fadeTarget.reset();
}

void Graphic::OnDisable() {
  Widget::OnDisable();
  // Jumps to the end, so that the colour is not left halfway. The target is passed by value and
  // outlives the reset inside.
  if (_fadeTarget) CrossFadeColor(*_fadeTarget, 0);
}

void Graphic::OnCloned(const Component& original) { _colorGiven = static_cast<const Graphic&>(original)._colorGiven; }

}  // namespace engine
