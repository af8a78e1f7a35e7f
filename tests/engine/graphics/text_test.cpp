/*
 * Checks the text functions on plain strings: removing tags, splitting text into coloured runs,
 * measuring and wrapping lines, fitting a size and drawing glyphs.
 */
#include "engine/graphics/rasterizer.h"
#include "support/graphics_fixture.h"

namespace engine {
namespace {

using TextTest = GraphicsFixture;

constexpr std::string_view kSentence = "The ward on the second floor has no free beds left";

TEST_F(TextTest, OnlyRealTagsAreTakenOut) {
  // Tag names match in any case, a closing tag without an opening one is dropped, and unknown tags
  // stay as text.
  const std::pair<const char*, const char*> cases[] = {
      {"<color=#ff000080>a</color><b>b</b><SIZE=20>c</size>", "abc"},
      {"a</color></b>b", "ab"},
      {"<color=nonsense>a</color>", "a"},
      {"1 < 2 <i>& 3 > 2</i>", "1 < 2 & 3 > 2"},
      {"<name> <> <b", "<name> <> <b"},
      {"a\xff", "a\uFFFD"},
  };
  for (const auto& [source, plain] : cases) EXPECT_EQ(StripRichText(source), plain);
  EXPECT_EQ(RichText::Parse("<b>a</b>", false).text, "<b>a</b>");
}

TEST_F(TextTest, ColoursNest) {
  const RichText text = RichText::Parse("<color=#ff0000>a<color=#00ff00>b</color>c</color>d");
  ASSERT_EQ(text.runs.size(), 4u);
  EXPECT_EQ(text.runs[1].color, (Color{0, 1, 0, 1}));
  EXPECT_EQ(text.runs[2].color, (Color{1, 0, 0, 1}));
  EXPECT_FALSE(text.runs[3].color);
}

TEST_F(TextTest, WrappingAtTheMeasuredWidthKeepsTheLines) {
  for (const float width : {0.0f, 120.0f, 200.0f, 333.0f}) {
    // A width of 0 means no limit. The second call wraps at the width the first one found, where a
    // small rounding error would push a word onto another line.
    const TextMetrics first = MeasureText(kSentence, {}, width);
    EXPECT_EQ(first.lines > 1, width > 0);
    EXPECT_EQ(MeasureText(kSentence, {}, first.size.x).lines, first.lines) << width;
  }
  EXPECT_EQ(MeasureText(kSentence, {.maxLines = 2}, 120).lines, 2);
}

TEST_F(TextTest, FittingShrinksUntilNoWordIsBroken) {
  const TextStyle large{.size = 40};
  const float size = FitTextSize("Physiotherapy", large, {150, 200}, true, 10);
  EXPECT_EQ(MeasureText("Physiotherapy", {.size = size}, 150).lines, 1);
  // One unit larger no longer fits, so the size found is the largest to within a unit.
  EXPECT_GT(MeasureText("Physiotherapy", {.size = size + 1}).size.x, 150);
  EXPECT_EQ(FitTextSize("Bed", large, {150, 200}, true, 10), 40);
  EXPECT_EQ(FitTextSize(kSentence, large, {10, 10}, true, 12), 12);
}

TEST_F(TextTest, TransparentGlyphsKeepTheirPlaceAndHideTheirOutline) {
  const TextStyle style{.outlineWidth = 2};
  const std::string half = "WWWW<color=#00000000>WWWW</color>";
  EXPECT_NEAR(MeasureText(half, style).size.x, MeasureText("WWWWWWWW", style).size.x, 0.01f);

  const Bitmap bitmap = rasterizer::DrawText(RichText::Parse(half), style, 0, 0, 200, 30);
  int rightmostInk = 0;
  for (int x = 0; x < bitmap.width; ++x) {
    for (int y = 0; y < bitmap.height; ++y) rightmostInk = bitmap.At(x, y).a > 0 ? x : rightmostInk;
  }
  // All eight letters would reach about twice as far, so ink near 100 belongs to the four visible
  // ones.
  EXPECT_NEAR(rightmostInk, 100, 6);
}

}  // namespace
}  // namespace engine
