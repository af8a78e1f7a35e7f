#pragma once

#include "engine/graphics/text.h"
#include "engine/ui/graphic.h"

namespace engine {

// A label. It asks for the room that its text needs; given less, it wraps and then shrinks.
class Text : public Graphic {
 public:
  Text();
  void Describe(Fields& fields) override;
  Extent MeasureWidth() override;
  Extent MeasureHeight(float width) override;

  const std::string& GetText() const { return _text; }
  void SetText(std::string text);
  // The localization term last given; setting one shows its translation.
  const std::string& Term() const { return _term; }
  void SetTerm(std::string term);
  void SetFontSize(float size);

  // How the text comes out in its rectangle.
  struct Setting {
    float fontSize = 0;
    Rect bounds;  // In the object's space.
    bool overflows = false;
  };
  Setting CurrentSetting();

  // Face, size, spacing, outline and shadow; its colour and alignment are not used. Call Invalidate() after changing
  // anything here that takes room.
  TextStyle font;
  Align align = Align::Auto;  // Auto: centred in a stack or a centred column, otherwise left.
  Align valign = Align::Center;
  bool alignByGeometry = false;  // Aligns the glyphs' own outline in place of the font's lines.
  bool wrap = true;
  bool shrink = true;
  float minFontSize = 0;  // 0: two thirds of the size.

 protected:
  void PaintContent(DrawList& list, const Rect& rect) override;
  void OnCloned(const Component& original) override;

 private:
  float SmallestSize() const;
  float UnbreakableWidth();
  TextStyle StyleForWidth(float width);
  TextStyle StyleIn(Vec2 box);
  TextAlign ResolvedAlign() const;
  Vec2 GeometryShift(const TextStyle& style, float width) const;

  std::string _text;
  std::string _term;
  // The font size that fits, and what it was worked out for.
  float _fittedSize = 0;
  Vec2 _fittedBox{-1};
  float _fittedFrom = 0;
};

// While enabled, colours the text on its object from top to bottom.
class TextGradient : public Component {
 public:
  void Describe(Fields& fields) override;

  Color top{1, 0.8f, 0.25f, 1};
  Color bottom{0.93f, 0.5f, 0.08f, 1};
};

}  // namespace engine
