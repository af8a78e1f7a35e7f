#include "game/surgery/painting/texture_draw.h"

namespace game {
namespace {

constexpr Color kRed{1, 0, 0, 1};

// A white square to paint on.
class TextureDrawTest : public testing::Test {
 protected:
  static constexpr int kSize = 32;

  TextureDrawTest() { texture.SetPixels(pixels); }

  void Brush(int x, int y, float strength) {
    const std::vector<Color> brush(8 * 8, Color::Black().WithAlpha(strength));
    TextureDraw::drawTextureInPosWithBrushColors(texture, x, y, pixels, brush, target, 8, kSize, alphas);
  }
  void Line(int x0, int y0, int x1, int y1, int width) {
    TextureDraw::DrawAALineWidthColors(texture, x0, y0, x1, y1, width, kRed, pixels, kSize);
  }
  float Redness(int x, int y) const { return 1 - texture.GetPixel(x, y).g; }
  int Painted() const {
    return static_cast<int>(std::ranges::count_if(texture.GetPixels(), [](Color each) { return each.g < 1; }));
  }

  Texture texture{kSize, kSize};
  std::vector<Color> pixels = std::vector<Color>(kSize * kSize, Color::White());
  std::vector<Color> target = std::vector<Color>(kSize * kSize, kRed);
  std::vector<float> alphas = std::vector<float>(kSize * kSize);
};

TEST_F(TextureDrawTest, ABrushIsCutAtTheEdges) {
  Brush(-40, 5, 1);
  Brush(5, std::numeric_limits<int>::max(), 1);
  EXPECT_EQ(Painted(), 0);
  Brush(0, 0, 1);
  Brush(kSize, kSize, 1);
  EXPECT_EQ(Painted(), 2 * 4 * 4);
}

TEST_F(TextureDrawTest, APixelShowsTheStrongestBrushSoFar) {
  for (const auto& [strength, shown] : {std::pair(0.5f, 0.5f), {0.5f, 0.5f}, {0.25f, 0.5f}, {0.75f, 0.75f}}) {
    Brush(10, 10, strength);
    EXPECT_NEAR(Redness(10, 10), shown, 0.01f);
  }
  EXPECT_EQ(pixels[10 * kSize + 10], Color::White());
}

TEST_F(TextureDrawTest, NothingIsCoveredWhereTheTargetIsClearOrUnchanged) {
  target[0] = Color::Clear();
  target[1] = Color::White();
  Brush(0, 0, 1);
  EXPECT_THAT(std::span(alphas).first(3), testing::ElementsAre(0, 0, 1));
}

TEST_F(TextureDrawTest, OverlaysAccumulateAndMirror) {
  const std::vector<Color> bottomLeft{kRed.WithAlpha(0.5f), Color::Clear(), Color::Clear(), Color::Clear()};
  for (const auto& [mirrorX, mirrorY] : {std::pair(false, false), {false, false}, {true, false}, {false, true}}) {
    TextureDraw::drawTextureInPosColors(texture, 5, 5, pixels, bottomLeft, kSize, 2, mirrorX, mirrorY);
  }
  EXPECT_NEAR(Redness(4, 4), 0.75f, 0.01f);
  EXPECT_NEAR(Redness(5, 4), 0.5f, 0.01f);
  EXPECT_NEAR(Redness(4, 5), 0.5f, 0.01f);
  EXPECT_EQ(Redness(5, 5), 0);
}

TEST_F(TextureDrawTest, WidthsTwoAndThreeFillTheSameRows) {
  for (const int width : {1, 2, 3}) {
    const int row = 8 * width;
    Line(0, row, 20, row, width);
    EXPECT_EQ(Redness(20, row), 1) << width;
    EXPECT_EQ(Redness(20, row - 1), width > 1 ? 1 : 0) << width;
  }
  EXPECT_EQ(Painted(), 5 * 21);
}

TEST_F(TextureDrawTest, ALineIsClippedAndMayBeOnePixel) {
  Line(3, 3, 3, 3, 3);
  EXPECT_EQ(Painted(), 1);
  Line(-50, 20, 90, 20, 1);
  Line(-9, -70, -2, 70, 1);
  EXPECT_EQ(Painted(), 1 + kSize);
}

}  // namespace
}  // namespace game
