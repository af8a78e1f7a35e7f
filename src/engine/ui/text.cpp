/*
 * Measures a label, fits it to its rectangle and draws it. Widths are measured from the text
 * alone, heights for a given width, and both also report how far shrinking could reduce them.
 * Painting and CurrentSetting() share StyleIn(), which picks the font size for a box and remembers
 * it, so that what is reported matches what is drawn. SetText() discards the remembered fit, and
 * like SetFontSize() it has the layout done again.
 */
#include "engine/ui/text.h"

#include "engine/assets/localization.h"
#include "engine/base/text.h"
#include "engine/graphics/draw_list.h"
#include "engine/ui/layout.h"

namespace engine {
namespace {

// A localization term in a scene, which the content check looks up.
struct TermName {
  std::string name;
};

// A line of the font is taller than its letters, so a box may be this much lower than the lines before they shrink.
constexpr float kLineLeeway = 0.2f;

}  // namespace

template <>
struct Codec<TermName> {
  // A type of its own lets the reader also report the name to the context, as a use of a "text".
  static void Read(const Json& json, TermName& term, FieldContext& context) {
    term.name = json.AsString();
    context.Uses("text", term.name);
  }
};

Text::Text() { raycastTarget = false; }

void Text::Describe(Fields& fields) {
  Graphic::Describe(fields);
  fields.Property<std::string>(
      "text", [this] { return _text; }, [this](std::string text) { SetText(std::move(text)); });
  fields.Property<TermName>("term", nullptr, [this](TermName term) { SetTerm(std::move(term.name)); });
  // The size goes through its setter so that a change has the layout done again; the font fields
  // added below are bound directly.
  fields.Property<float>("fontSize", [this] { return font.size; }, [this](float size) { SetFontSize(size); });
  fields.Add("font", font.font);
  fields.Add("bold", font.bold);
  fields.Add("italic", font.italic);
  fields.Add("richText", font.richText);
  fields.Add("lineSpacing", font.lineSpacing);
  fields.Add("letterSpacing", font.letterSpacing);
  fields.Add("maxLines", font.maxLines);
  fields.Add("outline", font.outlineWidth);
  fields.Add("outlineColor", font.outlineColor);
  fields.Add("shadowOffset", font.shadowOffset);
  fields.Add("shadowColor", font.shadowColor);
  FIELDS(fields, align, valign, alignByGeometry, wrap, shrink, minFontSize);
}

void Text::SetText(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  // No real box has a negative size, so the next StyleIn() is sure to fit the new text.
  _fittedBox = Vec2(-1);
  Invalidate();
}

void Text::SetTerm(std::string term) {
  // The translation is looked up before the term is moved away. SetText() leaves _term alone, so a
  // text set directly afterwards does not clear it.
  SetText(term.empty() ? "" : Translate(term));
  _term = std::move(term);
}

void Text::SetFontSize(float size) {
  if (font.size == size) return;
  font.size = size;
  Invalidate();
}

float Text::SmallestSize() const {
  if (!shrink) return font.size;
  // Without a minFontSize, size 30 may shrink to 20 and size 25 to 17, which is 16.67 rounded up.
  // The outer min keeps a minFontSize above the font size from enlarging the text.
  return std::min(font.size, minFontSize > 0 ? minFontSize : std::ceil(font.size * 2 / 3));
}

// The width below which wrapping no longer helps.
float Text::UnbreakableWidth() {
  const float whole = MeasureText(_text, font).size.x;
  if (!wrap || _text.find(' ') == _text.npos) return whole;
  std::string longest;
  // The word with the most bytes stands for the widest, which takes one measurement instead of one
  // for each word. Line breaks separate words as spaces do, and rich text is stripped first so
  // that its tags do not count as letters.
  for (std::string& word : Split(Replace(font.richText ? StripRichText(_text) : _text, "\n", " "), ' ')) {
    if (word.size() > longest.size()) longest = std::move(word);
  }
  return std::min(whole, MeasureText(longest, font).size.x);
}

Extent Text::MeasureWidth() {
  if (_text.empty()) return {};
  const float unbreakable = UnbreakableWidth();
  const float natural = MeasureText(_text, font).size.x;
  if (font.maxLines > 0 && wrap) return {0, unbreakable, natural};
  // The first value is the width at the smallest size with 2 to spare: a word 90 wide at size 30
  // that may shrink to 20 gives 62. Without shrinking, the min brings it back to the full width.
  return {std::min(unbreakable, unbreakable * SmallestSize() / font.size + 2), unbreakable, natural};
}

Extent Text::MeasureHeight(float width) {
  const TextStyle style = StyleForWidth(width);
  // An empty text is measured as a space, so the label keeps the height of a line. A width of 0
  // stands for no wrapping, hence the floor of 1 when wrapping is on.
  const float height = MeasureText(_text.empty() ? " " : _text, style, wrap ? std::max(width, 1.0f) : 0).size.y;
  return {height * SmallestSize() / style.size, height, height};
}

// The style at the size where no word has to be broken.
TextStyle Text::StyleForWidth(float width) {
  TextStyle style = font;
  const float unbreakable = _text.empty() ? 0 : UnbreakableWidth();
  // A longest word 120 wide at size 30 in a width of 100 gives size 25, unless SmallestSize() is
  // larger. An excess of up to half a unit is let through without shrinking.
  if (unbreakable > width + 0.5f) style.size = std::max(SmallestSize(), std::floor(font.size * width / unbreakable));
  return style;
}

TextStyle Text::StyleIn(Vec2 box) {
  // Another box or another font size calls for a new fit. The alignment is not remembered, since
  // it depends on the parent's layout, and is worked out at each call.
  if (box != _fittedBox || font.size != _fittedFrom) {
    const TextStyle widest = StyleForWidth(box.x);
    // The box is widened by 0.5, and at size 30 it is also taken as 6 higher than it is.
    _fittedSize = FitTextSize(_text, widest, box + Vec2(0.5f, widest.size * kLineLeeway), wrap, SmallestSize());
    _fittedBox = box;
    _fittedFrom = font.size;
  }
  TextStyle style = font;
  style.size = _fittedSize;
  style.align = ResolvedAlign();
  return style;
}

TextAlign Text::ResolvedAlign() const {
  Align resolved = align;
  if (resolved == Align::Auto) {
    const RectTransform* rect = RectTransform::Of(*object);
    // An anchored rectangle, or one whose parent has no layout, counts as being in a stack and is
    // centred.
    const RectTransform* parent = rect && !rect->IsAnchored() ? rect->ParentRect() : nullptr;
    const Ref<Layout> layout = parent ? parent->GetComponent<Layout>() : nullptr;
    const LayoutDirection direction = layout ? layout->direction : LayoutDirection::Stack;
    resolved = direction == LayoutDirection::Row || direction == LayoutDirection::Column ? Align::Start : Align::Center;
    if (layout && (layout->align == Align::Center || layout->align == Align::End)) resolved = layout->align;
    // A row means that a layout was found through rect, so rect is not null here. A label that
    // grows in a row starts at the left even if the row is centred.
    if (direction == LayoutDirection::Row && rect->grow > 0) resolved = Align::Start;
  }
  if (resolved == Align::Center) return TextAlign::Center;
  return resolved == Align::End ? TextAlign::Right : TextAlign::Left;
}

Vec2 Text::GeometryShift(const TextStyle& style, float width) const {
  if (!alignByGeometry) return Vec2(0);
  const TextMetrics metrics = MeasureText(_text, style, wrap ? width + 0.5f : 0);
  // The cast relies on TextAlign being numbered left 0, centre 1, right 2, which gives the shares
  // 0, 0.5 and 1 that CurrentSetting() also uses.
  const Vec2 share(static_cast<float>(style.align) / 2, 1 - ShareBefore(valign));
  return (metrics.size - metrics.ink.Size()) * share - metrics.ink.Min();
}

Text::Setting Text::CurrentSetting() {
  const Rect rect = GetRect()->LocalRect();
  const TextStyle style = StyleIn(rect.Size());
  const Vec2 size = MeasureText(_text, style, wrap ? rect.width + 0.5f : 0).size;
  const float across = style.align == TextAlign::Left ? 0 : style.align == TextAlign::Center ? 0.5f : 1;
  const Vec2 corner =
      rect.Min() + (rect.Size() - size) * Vec2(across, 1 - ShareBefore(valign)) + GeometryShift(style, rect.width);
  // The word's width is known at the font's own size and is scaled to the fitted one: 120 at size
  // 30 is 80 at size 20. The margins here and below keep rounding and the leeway of StyleIn() from
  // counting as overflow.
  const bool breaksWords = wrap && font.maxLines == 0 && UnbreakableWidth() * style.size / font.size > rect.width + 3;
  return {style.size, Rect::FromCorners(corner, corner + size),
          breaksWords || size.x > rect.width + 2 || size.y > rect.height + style.size * kLineLeeway + 1};
}

void Text::PaintContent(DrawList& list, const Rect& rect) {
  if (_text.empty() || color.a <= 0) return;
  TextStyle style = StyleIn(rect.Size());
  style.color = color.WithAlpha(1);
  // An enabled gradient replaces the label's colour, but the label's alpha still fades it through
  // the tint below.
  if (const Ref<TextGradient> gradient = GetComponent<TextGradient>(); gradient && gradient->IsEnabled()) {
    style.color = gradient->top;
    style.gradientTo = gradient->bottom;
  }
  // Fading by the tint keeps the rasterised text, and takes its outline along.
  list.tint.a *= color.a;
  const Vec2 corner = rect.Min() + GeometryShift(style, rect.width);
  // A quarter unit on either side gives the 0.5 of extra width that the text was fitted with, so
  // that lines break at the same places.
  list.DrawText(_text, style, {corner.x - 0.25f, corner.y, rect.width + 0.5f, rect.height}, wrap, ShareBefore(valign));
}

void Text::OnCloned(const Component& original) {
  Graphic::OnCloned(original);
  // The term is described without a getter, so it is copied here by hand.
  _term = static_cast<const Text&>(original)._term;
}

void TextGradient::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, top, bottom);
}

}  // namespace engine
