/*
 * Paints a picture or, without one, a box in the colour its scene gave, and tells the layout what
 * size the picture asks for. Both ways of painting turn the image's fields into a style for the
 * draw list. Partly filled rounded bars and boxes with a lip are reshaped here first, since they
 * need another rectangle or a second box.
 */
#include "engine/ui/image.h"

#include "engine/graphics/material.h"

namespace engine {
namespace {

// A greyed button also pales, so that it differs from one that is merely quiet.
constexpr float kPaleness = 0.42f;

float Fraction(float amount) { return amount > 0 ? std::min(amount, 1.0f) : 0; }

Fill::Method ToFillMethod(FillMethod method) {
  // Indexed by `FillMethod`, so the order here must follow that enum.
  constexpr Fill::Method kMethods[] = {Fill::Method::Left, Fill::Method::Right,     Fill::Method::Bottom,
                                       Fill::Method::Top,  Fill::Method::Clockwise, Fill::Method::Anticlockwise};
  return kMethods[static_cast<int>(method)];
}

// The filled part of a bar's box.
Rect FilledPart(Rect rect, Fill fill) {
  const bool across = fill.method == Fill::Method::Left || fill.method == Fill::Method::Right;
  // A reference into the copy of the rectangle, so that one calculation serves both directions. A
  // bar 200 wide at 0.25 keeps 50; filled from the right, it also moves by 150.
  float& length = across ? rect.width : rect.height;
  const float filled = length * fill.amount;
  if (fill.method == Fill::Method::Right) rect.x += length - filled;
  if (fill.method == Fill::Method::Top) rect.y += length - filled;
  length = filled;
  return rect;
}

}  // namespace

void Image::Describe(Fields& fields) {
  Graphic::Describe(fields);
  fields.Property<PicturePtr>(
      "picture", [this] { return _picture; }, [this](PicturePtr picture) { SetPicture(std::move(picture)); });
  FIELDS(fields, fit, fillAmount, fillMethod, flipX, radius, gradient, horizontalGradient, border, borderColor, shadow,
         shadowColor, lip);
}

Extent Image::MeasureWidth() {
  if (!_picture || fit == ImageFit::Slice) return {};
  const Vec2 size = _picture->Size();
  const Length& height = GetRect()->height;
  // A fixed height settles the width: a 200 by 100 picture at height 50 is 100 wide.
  if (height.kind == Length::Kind::Fixed && size.y > 0) return Extent::Exactly(height.value * size.x / size.y);
  return {0, size.x / 2, size.x};
}

Extent Image::MeasureHeight(float width) {
  if (!_picture || fit == ImageFit::Slice || _picture->Size().x <= 0) return {};
  const Vec2 size = _picture->Size();
  const Length::Kind kind = GetRect()->width.kind;
  const bool widthGiven = kind == Length::Kind::Fixed || kind == Length::Kind::Percent;
  // A width that was set may enlarge the picture, any other may not: for 200 by 100 in a width of
  // 300 the height is 150 or 100.
  const float height = (widthGiven ? width : std::min(width, size.x)) * size.y / size.x;
  return {0, height / 2, height};
}

void Image::SetPicture(PicturePtr picture) {
  // A picture of the same size leaves the layout valid, which keeps frequent swaps cheap. Setting
  // or removing one does not.
  const bool sameSize = picture && _picture && picture->Size() == _picture->Size();
  _picture = std::move(picture);
  if (!sameSize) Invalidate();
}

void Image::SetNativeSize() {
  if (_picture) GetRect()->SetSize(_picture->Size());
}

bool Image::IsOpaque() const {
  if (color.a < 0.97f || fillAmount < 1) return false;
  if (_picture) return fit == ImageFit::Cover;
  return _colorGiven && (!gradient || gradient->a >= 0.97f);
}

void Image::PaintContent(DrawList& list, const Rect& rect) {
  if (rect.IsEmpty() || Fraction(fillAmount) == 0) return;
  if (_picture) {
    PaintPicture(list, rect);
  } else if (_colorGiven) {
    PaintBox(list, rect);
  }
}

void Image::PaintPicture(DrawList& list, const Rect& rect) const {
  PictureStyle style{.color = color,
                     .sliced = fit == ImageFit::Slice,
                     .preserveAspect = fit == ImageFit::Contain,
                     .flipX = flipX,
                     .cornerRadius = radius.x,
                     .fill = {ToFillMethod(fillMethod), Fraction(fillAmount)}};
  if (fit == ImageFit::Cover) {
    // The axis that needs the larger stretch shows whole and the other is cropped evenly. A square
    // picture in 200 by 100 has stretches in the ratio 2 to 1, so the scale is (1, 0.5) and the
    // offset (0, 0.25): the middle half of its height.
    const Vec2 stretch = rect.Size() / _picture->Size();
    style.uvScale = stretch / std::max(stretch.x, stretch.y);
    style.uvOffset = (1.0f - style.uvScale) / 2.0f;
  }
  if (material) {
    // Comes after the crop, so that the material's scale and offset add to it and are not
    // overwritten.
    style.uvScale *= material->mainTextureScale;
    style.uvOffset += material->mainTextureOffset;
    style.blend = material->blend;
  }
  list.DrawPicture(*_picture, rect, style);
}

void Image::PaintBox(DrawList& list, Rect rect) const {
  BoxStyle style{.color = color,
                 .horizontalGradient = horizontalGradient,
                 .radius = radius,
                 .borderWidth = border,
                 .borderColor = borderColor,
                 .fill = {ToFillMethod(fillMethod), Fraction(fillAmount)}};
  // The gradient fades with the colour: 0.8 at a colour alpha of 0.5 gives 0.4. A wholly clear
  // colour counts as 1, so that a box can run from nothing into its gradient.
  if (gradient) style.gradientTo = gradient->WithAlpha(gradient->a * (color.a > 0 ? color.a : 1));
  if (shadow > 0) {
    style.shadowColor = shadowColor.WithAlpha(shadowColor.a * color.a);
    style.shadowBlur = shadow;
    style.shadowOffset = {0, -shadow * 0.35f};
  }
  const bool linear = fillMethod != FillMethod::Clockwise && fillMethod != FillMethod::Anticlockwise;
  // Here the rectangle itself is shortened and the fill set to 1, so that the rounding follows the
  // filled part.
  if (linear && style.fill.amount < 1 && radius != Vec4(0)) {
    const Rect filled = FilledPart(rect, style.fill);
    style.fill.amount = 1;
    // A bar's moving end is round. Shorter than it is thick, it is cut straight, so that its start keeps to the
    // track's.
    if (std::min(filled.width, filled.height) < std::min(rect.width, rect.height)) {
      // A 200 by 20 bar at 5% is 10 long, less than its thickness, so the full box is drawn
      // through a clip. At 50% it is 100 long and is drawn as a shorter box.
      list.PushClip(filled);
      list.DrawBox(rect, style);
      return list.PopClip();
    }
    rect = filled;
  }

  if (lip > 0) {
    if (list.grey) style.color = Mix(color, Color::White().WithAlpha(color.a), kPaleness);
    // The darker box takes the full height and keeps the shadow. The face is drawn over it, `lip`
    // shorter at the bottom: 56 of 60 for a lip of 4. Its own shadow is cleared, or it would fall
    // on the lip.
    BoxStyle under = style;
    under.color = style.gradientTo.value_or(style.color) * Color{0.74f, 0.76f, 0.78f, 1};
    under.gradientTo.reset();
    list.DrawBox(rect, under);
    style.shadowColor = Color::Clear();
    rect = Insets{.bottom = lip}.Inside(rect);
  }
  list.DrawBox(rect, style);
}

}  // namespace engine
