/*
 * Paints stamps and smooth-edged lines into a texture whose pixels the caller also holds as an
 * array, row by row. Stamps go through ForEachStampPixel, which clips them to the target
 * beforehand; lines go through a Pen, which tests each pixel. The brush method reads the array as
 * the unpainted original and records its progress in paintAlphas, while the other methods write
 * array and texture together, so their results build up.
 */
#include "game/surgery/painting/texture_draw.h"

#include "game/surgery/surgery_types.h"

namespace game {
namespace {

// The colour `over` laid on `under` with this coverage. The alpha stays that of `under`.
Color Blend(const Color& under, const Color& over, float coverage) {
  const float rest = 1 - coverage;
  return {under.r * rest + over.r * coverage, under.g * rest + over.g * coverage, under.b * rest + over.b * coverage,
          under.a};
}

// Compares the squared distance over all four channels, which needs no root.
bool SameColor(const Color& a, const Color& b) {
  const float red = a.r - b.r, green = a.g - b.g, blue = a.b - b.b, alpha = a.a - b.a;
  return red * red + green * green + blue * blue + alpha * alpha < kSamePointSquared;
}

// The height follows from the count, and an unfinished last row is dropped: 10 pixels at width 4
// give 4 by 2. A width of 0 gives an empty size, for which nothing is visited.
Vec2i SizeOf(size_t pixelCount, int width) {
  return width > 0 ? Vec2i(width, static_cast<int>(pixelCount) / width) : Vec2i(0);
}

// Calls visit(x, y, stampX, stampY) for each pixel of a stamp around `centre` that falls on the target.
template <class Visit>
void ForEachStampPixel(Vec2i centre, Vec2i stamp, Vec2i target, Visit visit) {
  // Clamping a far-off centre keeps the sums below from overflowing, and the stamp still misses
  // the target. A 4 by 4 stamp at (1,1) has its corner at (-1,-1), so on a large target x runs
  // from 0 to 2 and stampX from 1 to 3.
  const Vec2i corner = glm::clamp(centre, -stamp, target + stamp) - stamp / 2;
  const Vec2i first = glm::max(corner, 0);
  const Vec2i end = glm::min(corner + stamp, target);
  for (int y = first.y; y < end.y; ++y) {
    for (int x = first.x; x < end.x; ++x) visit(x, y, x - corner.x, y - corner.y);
  }
}

// One colour on a texture and its pixel array. Pixels outside them are skipped.
struct Pen {
  void Draw(int x, int y, float coverage) const {
    // Lines may start, end or spread outside the texture, and an x beyond the row would otherwise
    // land in a neighbouring one.
    if (x < 0 || y < 0 || x >= size.x || y >= size.y) return;
    Color& pixel = pixels[y * size.x + x];
    pixel = Blend(pixel, color, coverage);
    texture.SetPixel(x, y, pixel);
  }

  Texture& texture;
  std::span<Color> pixels;
  Vec2i size;
  Color color;
};

// What the error walk along a line starts from.
struct LineWalk {
  LineWalk(int x0, int y0, int x1, int y1)
      : dx(std::abs(x1 - x0)), dy(std::abs(y1 - y0)), sx(x0 < x1 ? 1 : -1), sy(y0 < y1 ? 1 : -1) {}

  // A line that is a single point counts as 1 long, because the coverage is divided by this.
  float Length() const { return dx + dy == 0 ? 1 : glm::length(Vec2(dx, dy)); }

  int dx, dy, sx, sy;
};

}  // namespace

// Lays the treated picture over the original through the brush's alpha. Blending starts from the
// unchanged texPixels, so strokes don't add up: alphas of 0.3 and then 0.6 leave a coverage of
// 0.6, not 0.72.
void TextureDraw::drawTextureInPosWithBrushColors(Texture& texture, int x, int y, std::span<const Color> texPixels,
                                                  std::span<const Color> brushPixels,
                                                  std::span<const Color> drawTexturePixels, int brushWidth,
                                                  int texWidth, std::span<float> paintAlphas) {
  // One index serves all three arrays, so the other two must be at least as long as texPixels.
  if (drawTexturePixels.size() < texPixels.size() || paintAlphas.size() < texPixels.size()) return;
  const auto stamp = [&](int targetX, int targetY, int brushX, int brushY) {
    const int index = targetY * texWidth + targetX;
    const float strength = brushPixels[brushY * brushWidth + brushX].a;
    if (strength <= 0 || strength <= paintAlphas[index]) return;
    const Color& treated = drawTexturePixels[index];
    // Left before the alpha is recorded, so paintAlphas stays 0 where there is nothing to change.
    if (treated.a <= 0 || SameColor(treated, texPixels[index])) return;
    paintAlphas[index] = strength;
    texture.SetPixel(targetX, targetY, Blend(texPixels[index], treated, strength));
  };
  ForEachStampPixel({x, y}, SizeOf(brushPixels.size(), brushWidth), SizeOf(texPixels.size(), texWidth), stamp);
}

void TextureDraw::drawTextureInPosColors(Texture& texture, int x, int y, std::span<Color> texPixels,
                                         std::span<const Color> overTexturePixels, int texWidth, int overTexWidth,
                                         bool rotateX, bool rotateY) {
  const Vec2i overSize = SizeOf(overTexturePixels.size(), overTexWidth);
  const auto stamp = [&](int targetX, int targetY, int overX, int overY) {
    // Mirrors the columns, and rotateY the rows: in a picture 8 wide, column 0 is read from column
    // 7.
    if (rotateX) overX = overSize.x - 1 - overX;
    if (rotateY) overY = overSize.y - 1 - overY;
    const Color& over = overTexturePixels[overY * overTexWidth + overX];
    if (over.a <= 0) return;
    Color& pixel = texPixels[targetY * texWidth + targetX];
    pixel = Blend(pixel, over, over.a);
    texture.SetPixel(targetX, targetY, pixel);
  };
  ForEachStampPixel({x, y}, overSize, SizeOf(texPixels.size(), texWidth), stamp);
}

// Walks from one end to the other, with an error term that tells how far each pixel lies from the
// ideal line; the farther, the fainter. From (0,0) to (3,0) the error stays 3, so four pixels get
// full coverage, and the walk returns at x 3, after drawing it.
void TextureDraw::DrawAALineColors(Texture& texture, int x0, int y0, int x1, int y1, Color col,
                                   std::span<Color> texPixels, int texWidth) {
  const Pen pen{texture, texPixels, SizeOf(texPixels.size(), texWidth), col};
  const LineWalk walk(x0, y0, x1, y1);
  const auto [dx, dy, sx, sy] = walk;
  const int length = static_cast<int>(walk.Length());
  const auto coverage = [length](int error) { return 1 - static_cast<float>(error) / static_cast<float>(length); };
  for (int error = dx - dy;;) {
    pen.Draw(x0, y0, coverage(std::abs(error - dx + dy)));
    // Both tests need the error and x from before the step, as the first branch changes them. On a
    // diagonal both branches run in one turn.
    const int errorBefore = error;
    const int xBefore = x0;
    if (2 * errorBefore >= -dx) {
      if (x0 == x1) return;
      // The pixel beside the line is drawn only if it is less than one pixel away, where its
      // coverage is above zero.
      if (errorBefore + dy < length) pen.Draw(x0, y0 + sy, coverage(errorBefore + dy));
      error -= dy;
      x0 += sx;
    }
    if (2 * errorBefore <= dy) {
      if (y0 == y1) return;
      if (dx - errorBefore < length) pen.Draw(xBefore + sx, y0, coverage(dx - errorBefore));
      error += dx;
      y0 += sy;
    }
  }
}

// Walks as the thin line does, but at each step runs outwards across the line to fill its width.
// Equal ends give a single pixel, whatever the width.
void TextureDraw::DrawAALineWidthColors(Texture& texture, int x0, int y0, int x1, int y1, int wd, Color col,
                                        std::span<Color> texPixels, int texWidth) {
  // An even width is the thin line, and beside it the flank of a wider one.
  const bool even = wd % 2 == 0;
  if (even) {
    DrawAALineColors(texture, x0, y0, x1, y1, col, texPixels, texWidth);
    // A width of 2 becomes 3 and 4 becomes 7, which gives a half width of 2 or 4.
    wd = 2 * wd - 1;
  }
  const Pen pen{texture, texPixels, SizeOf(texPixels.size(), texWidth), col};
  const LineWalk walk(x0, y0, x1, y1);
  const auto [dx, dy, sx, sy] = walk;
  const float length = walk.Length();
  const float halfWidth = std::floor(static_cast<float>(wd + 1) / 2);
  const auto within = [&](int error) { return static_cast<float>(error) < length * halfWidth; };
  const auto coverage = [&](int error) {
    // Full up to one pixel short of the half width, then falling to zero: with a half width of 2,
    // a distance of 1 gives 1, and 1.5 gives 0.5.
    return 1 - std::max(0.0f, static_cast<float>(std::abs(error)) / length - halfWidth + 1);
  };
  for (int error = dx - dy;;) {
    // For an even width the thin line has already drawn the centre.
    if (!even) pen.Draw(x0, y0, coverage(error - dx + dy));
    const int errorBefore = error;
    const int xBefore = x0;
    if (2 * errorBefore >= -dx) {
      // Each row outwards adds dx to the error. Unless the line is flatter than a diagonal, the
      // flank stops at the end point's row.
      for (int flank = errorBefore + dy, y = y0; within(flank) && (y != y1 || dx > dy); flank += dx) {
        y += sy;
        // An even width takes only the flank that crosses the line's longer direction: vertical
        // here for flat lines, horizontal below for steep ones. An odd width takes both.
        if (!even || dx >= dy) pen.Draw(x0, y, coverage(flank));
      }
      if (x0 == x1) return;
      error -= dy;
      x0 += sx;
    }
    if (2 * errorBefore <= dy) {
      for (int flank = dx - errorBefore, x = xBefore; within(flank) && (x != x1 || dx < dy); flank += dy) {
        x += sx;
        if (!even || dx < dy) pen.Draw(x, y0, coverage(flank));
      }
      if (y0 == y1) return;
      error += dx;
      y0 += sy;
    }
  }
}

}  // namespace game
